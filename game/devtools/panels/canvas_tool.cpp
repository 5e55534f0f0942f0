// The chapter mode's developer panel, behind the button "T": one group for the home and one for a run.
#include "game/app/game_manager.h"
#include "game/battle/field/event_names.h"
#include "game/battle/survivor/run/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/devtools/panels/panel.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/liveops/daily/day_manager.h"

namespace game::devtools {

using namespace engine;

// The scene decides which group is active, while the button "T" switches the parent of both. The
// actions for a run mostly raise the events that the battle itself listens to, or drop a booster;
// those for the home change the player's stock directly.
class CanvasTool : public Panel {
 public:
  Ref<SceneObject> safeArea;  // holds both groups
  Ref<SceneObject> canvasToolGameplay, canvasToolHome;
  std::vector<Ref<SceneObject>> allCanvas;  // hidden at every change of scene

  // Only the parent is switched, so the group chosen by EnterScene is still the active one when
  // the panel opens again.
  void OnBtnTClick() { safeArea->SetActive(!safeArea->IsActive()); }
  void EnterScene(const std::string& scene) override {
    StopRoutines();  // an outcome is not meant for the next battle
    // Hiding comes before showing, so a group that is also listed in allCanvas ends up visible. In
    // a scene other than the two below, neither group is activated here.
    for (const Ref<SceneObject>& one : allCanvas) one->SetActive(false);
    if (scene == "NEW_Gameplay") canvasToolGameplay->SetActive(true);
    if (scene == "Home") canvasToolHome->SetActive(true);
  }

  // --- A run ---
  void Win() { Run(Winning()); }
  // Raises the same pair of events as a defeat, but records nothing afterwards, unlike Win.
  void Lose() { Run(Ending(KtCommonDatas::LevelEnterLose, KtCommonDatas::LevelLose)); }
  void Super() { Drop(DropBoosterType::Super, {}); }
  void DropExp() { Drop(DropBoosterType::Power, {}); }
  void DropHeal() { Drop(DropBoosterType::Healing, {}); }
  void CanTakeDamage() { ToggleCanTakeDamage(); }
  void LevelUp() { GameEventManager::TriggerEvent(EventString::TestLevelUp); }

  // --- The home ---
  void NextDay() { liveops::DayManager::NextDay(); }
  void PlusEnergy() { chapter::ChapterCurrency::Change(chapter::CurrencyType::Energy, 10); }
  void PlusTalentCore() { chapter::ChapterCurrency::Change(chapter::CurrencyType::TalentCore, 1); }
  void PlusGold() { chapter::ChapterCurrency::Change(chapter::CurrencyType::Gold, 10'000); }
  void PlusGem() { chapter::ChapterCurrency::Change(chapter::CurrencyType::Crystal, 1000); }
  void PlusRecipe(chapter::EItemType type) { chapter::EquipmentManager::Instance()->ChangeRecipe(type, 50); }

 private:
  // Raises the first event at once and the second 1.5 seconds later. Both names are kept as bare
  // pointers across the wait, so they must outlive it; the callers pass constants.
  static Routine Ending(const char* begins, const char* ends) {
    GameEventManager::TriggerEvent(begins);
    co_await Seconds(1.5f);
    GameEventManager::TriggerEvent(ends);
  }

  // Awaits the whole ending before it records the result, so a change of scene during the 1.5
  // seconds stops it and no progress is saved.
  static Routine Winning() {
    co_await Ending(KtCommonDatas::LevelEnterWin, KtCommonDatas::LevelWin);
    const GameManager& played = *GameManager::Instance();
    chapter::PlayerDataManager& player = *chapter::PlayerDataManager::Instance();
    if (played.modePlay == GamePlayMode::Trial) {
      // The arena's levels are stored from zero: a win on level 3 is recorded under 2, together
      // with the difficulty played. SetChapterPass below takes the level unchanged.
      player.SetArenaModeStatus(played.LevelPlay - 1, static_cast<int>(played.trialModePlay),
                                chapter::ArenaStatus::Cleared);
    }
    if (played.modePlay == GamePlayMode::Chapter) player.SetChapterPass(played.LevelPlay);
  }
};
DESCRIBE(CanvasTool, safeArea, canvasToolGameplay, canvasToolHome, allCanvas, OnBtnTClick, Win, Lose, Super,
         DropExp, DropHeal, CanTakeDamage, LevelUp, NextDay, PlusEnergy, PlusTalentCore, PlusGold, PlusGem,
         PlusRecipe);

}  // namespace game::devtools
