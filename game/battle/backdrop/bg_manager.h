// The battle's background: picks a map for the mode and level, and controls its scroll speed.
//
//   BGManager::Instance()->MultSpeed(15, 0.5f, 1);      a warp: there in 0.5 s, for 1 s, and back
#pragma once

#include "engine/object/template.h"
#include "engine/tween/tween.h"
#include "game/app/game_manager.h"
#include "game/battle/field/warp.h"
#include "game/core/singletons.h"

namespace game {

using engine::TemplateRef;

class BattleFieldLayer;

struct MapByChapter {
  std::vector<TemplateRef> Maps;
};

class BGManager : public Singleton<BGManager> {
 public:
  engine::Ref<BattleFieldLayer> bgBattle;  // default: the map's, once it is loaded
  std::vector<MapByChapter> levelModeMapRefs;
  std::vector<TemplateRef> bossModeMapRefs, rescuePilotMapRefs;
  std::vector<TemplateRef> chapterMapRefs;  // one for each level

  // What every moving part of the background multiplies its own speed by.
  static float SpeedMultCommon() { return speed; }

  // Changes the scroll speed for a while. A new call replaces the running one and ends at the normal speed.
  void MultSpeed(float newSpeed, float transitionTime, float duration);
  void LoadMapByRef(const TemplateRef& map);
  // The maps that belong to a battle, the lowest first.
  std::vector<TemplateRef> MapsFor(GamePlayMode mode, int level) const;

  void Created() override;
  void Destroyed() override { speed = 1; }

 private:
  void Race(Warp warp) { MultSpeed(15, warp.enter, warp.hold * 0.9f); }
  engine::Routine ChangeSpeed(float newSpeed, float transitionTime, float duration);
  void Show(TemplateRef map);
  static inline float speed = 1;
  engine::RunningRoutine changing;
};

// Tints chosen levels of the chapter.
struct LevelFixedData {
  int level = 0;
  engine::Color blendColor;
  int mapIndex = 0, musicIndex = 0;  // carried along; map and music are chosen as for any level
};
class FixedMapAndMusic : public engine::Component {
 public:
  std::vector<LevelFixedData> fixedLevels;
  void Start() override;
};

}  // namespace game
