/*
 * Turns the game mode and level into a list of map templates and clones each one that exists below
 * the manager's own object. The scroll speed is one static number that the moving parts multiply
 * in, so a warp speeds them all up by changing it alone. Both the warp event and direct callers
 * change it through MultSpeed, which keeps a single routine running. Separately, a component fades
 * the sky's fill color on listed levels.
 */
#include "game/battle/backdrop/bg_manager.h"

#include "engine/value/log.h"
#include "game/battle/backdrop/battle_field_layer.h"
#include "game/battle/backdrop/bg_fade_color.h"
#include "game/core/util/random_utility.h"

namespace game {

using namespace engine;

DESCRIBE(MapByChapter, Maps);
DESCRIBE(BGManager, bgBattle, levelModeMapRefs, bossModeMapRefs, rescuePilotMapRefs, chapterMapRefs);
DESCRIBE(LevelFixedData, level, blendColor, mapIndex, musicIndex);
DESCRIBE(FixedMapAndMusic, fixedLevels);

namespace {

constexpr int kLevelsInGroup = 20;

using Maps = std::vector<TemplateRef>;
Maps AnyOf(const Maps& maps) {
  if (maps.empty()) return {};
  return {maps[Rules().Below(static_cast<int>(maps.size()))]};
}
// Two different ones, if there are two.
Maps TwoOf(const Maps& maps) {
  Maps left = maps;
  // Two maps or fewer come back in their listed order, without a random draw; only a longer list
  // is shuffled and cut.
  if (left.size() > 2) Rules().Shuffle(left);
  if (left.size() > 2) left.resize(2);
  return left;
}

}  // namespace

Maps BGManager::MapsFor(GamePlayMode mode, int level) const {
  const auto inGroup = [this](int group) -> Maps {
    const bool known = group >= 0 && group < static_cast<int>(levelModeMapRefs.size());
    return known ? AnyOf(levelModeMapRefs[group].Maps) : Maps();
  };
  switch (mode) {
    case GamePlayMode::Chapter:
    case GamePlayMode::Trial:
      if (level < 1 || level > static_cast<int>(chapterMapRefs.size())) return {};
      return {chapterMapRefs[level - 1]};
    case GamePlayMode::Campaign:
    case GamePlayMode::Survivor1HP:
      // Levels 1 to 20 give group 0, and level 21 gives (21 - 1) / 20 = 1. Level 0 needs its own
      // check, since -1 / 20 is cut to 0 and would pass as the first group.
      return level < 1 ? Maps() : inGroup((level - 1) / kLevelsInGroup);
    case GamePlayMode::DailyChallenge:
      return inGroup(Rules().Below(static_cast<int>(levelModeMapRefs.size())));
    case GamePlayMode::TryNow:
      return inGroup(0);
    case GamePlayMode::Tutorial:
      if (levelModeMapRefs.empty() || levelModeMapRefs[0].Maps.empty()) return {};
      return {levelModeMapRefs[0].Maps[0]};
    case GamePlayMode::BossMode:
    case GamePlayMode::ProtectStation:
    case GamePlayMode::BombMaster:
      return AnyOf(bossModeMapRefs);
    case GamePlayMode::Heroic:
      return TwoOf(bossModeMapRefs);
    case GamePlayMode::RescuePilot:
      return AnyOf(rescuePilotMapRefs);
    case GamePlayMode::PVP:
      return {};
  }
  return {};
}

void BGManager::Created() {
  Singleton::Created();
  speed = 1;
  WarpBegan().Add(this, &BGManager::Race);
  const Ref<GameManager> chosen = GameManager::Instance();
  for (const TemplateRef& map : MapsFor(chosen->modePlay, chosen->LevelPlay)) LoadMapByRef(map);
}

void BGManager::LoadMapByRef(const TemplateRef& map) {
  // A missing template is logged and skipped, so the other maps of the list still load.
  if (!Templates::Get().Exists(map.Key())) return LogError("Error when load map " + map.Key());
  Show(map);
}

void BGManager::Show(TemplateRef map) {
  SceneObject& shown = Clone(*map, {.parent = object});
  // The first layer found stays, so a second map, as in Heroic, doesn't replace it, nor does any
  // map replace one set beforehand.
  if (!bgBattle) bgBattle = shown.GetBelow<BattleFieldLayer>();
}

void BGManager::MultSpeed(float newSpeed, float transitionTime, float duration) {
  // The old routine has to stop first, or it would wake up later and roll the speed back to 1 in
  // the middle of the new change.
  changing.Stop();
  changing = Run(ChangeSpeed(newSpeed, transitionTime, duration));
}

Routine BGManager::ChangeSpeed(float newSpeed, float transitionTime, float duration) {
  const auto set = [](float to) { speed = to; };
  if (bgBattle) bgBattle->EnableTransition();
  Tween(this).Roll(speed, newSpeed, transitionTime, set).Id("speed").Ease(Ease::OutQuint);
  // The roll above isn't awaited, so the wait covers it too: with 0.5 and 1, the speed is reached
  // at 0.5 s, the way back starts at 1.5 s and ends at 2 s.
  co_await Seconds(transitionTime + duration);
  if (bgBattle) bgBattle->DisableTransition();
  Tween(this).Roll(speed, 1.f, transitionTime, set).Id("speed").Ease(Ease::OutQuint);
}

void FixedMapAndMusic::Start() {
  const Ref<GameManager> chosen = GameManager::Instance();
  if (!IsRun(chosen->modePlay)) return;
  const Ref<BGFadeColor> tint = BGFadeColor::Instance();
  for (const LevelFixedData& fixed : fixedLevels) {
    if (fixed.level == chosen->LevelPlay && tint) tint->FadeFillToColor(fixed.blendColor, 0.1f);
  }
}

}  // namespace game
