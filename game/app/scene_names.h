// The game's scenes, and the ways to change to one at once. With a loading screen: loading.h.
#pragma once

#include "engine/object/game.h"
#include "engine/value/enum_names.h"

namespace game {

enum class SceneName {
  NEW_Login,
  LoadStart,  // decides where to go
  Home,
  NEW_SelectLevel,
  Upgrade,
  NEW_Gameplay,
  ClearScene,  // a restart passes through it
  Intro,
  NEW_Init,  // the first one
  PvP_Room,
  NEW_Gameplay_PvP,
  NEW_Gameplay_SubGameMode,
};
ENUM_NAMES(SceneName, NEW_Login, LoadStart, Home, NEW_SelectLevel, Upgrade, NEW_Gameplay, ClearScene, Intro,
           NEW_Init, PvP_Room, NEW_Gameplay_PvP, NEW_Gameplay_SubGameMode);

inline bool IsBattle(std::string_view scene) { return scene.starts_with("NEW_Gameplay"); }
inline bool IsMenu(std::string_view scene) {
  using enum SceneName;
  constexpr SceneName kMenus[] = {NEW_Login, Home, NEW_SelectLevel, Upgrade, PvP_Room};
  return std::ranges::count(kMenus, scene, [](SceneName menu) { return engine::NameOf(menu); }) > 0;
}

namespace KtSceneSystem {
inline bool IsScene(SceneName scene) { return engine::App().scenes.ActiveName() == engine::NameOf(scene); }
inline void LoadScene(const std::string& scene) { engine::App().scenes.Load(scene); }
inline void LoadScene(SceneName scene) { LoadScene(std::string(engine::NameOf(scene))); }
inline void LoadAddressableScene(const std::string& key) { LoadScene(key); }
}  // namespace KtSceneSystem

}  // namespace game
