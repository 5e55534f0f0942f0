/*
 * Keeps flags of 0 or 1 in the device's preferences. The battle's hints also have a copy in
 * memory, which is loaded from the preferences once and from then on changed by SetTutTemp alone.
 * After SetTutFinish the stored flags are therefore 1, while GetTutTemp may still return 0 in the
 * same run.
 */
#include "game/state/progress/stages/tutorial_manager.h"

#include "engine/file/preferences.h"
#include "game/app/home_setup.h"
#include "game/app/hub.h"
#include "game/services/analytics/tracking_manager.h"

namespace game::progress::TutorialManager {

namespace {

using engine::Prefs;

// Indexed by the value of TutMode, so the order must match the enum's.
constexpr std::array kHintKeys{"First_Time_Tut_Move", "First_Time_Tut_Heal", "First_Time_Tut_Power",
                               "First_Time_Tut_Super", "First_Time_Tut_Ship"};
// Indexed by PrepareTut in the same way: TutLv12Ship, the fourth, is stored under
// "First_Lv12_Booster".
constexpr std::array kPrepareKeys{"First_Lv4_Booster", "First_Lv7_Booster", "First_Lv10_Booster",
                                  "First_Lv12_Booster", "First_Lv12_Booster2"};
constexpr const char kFirstLose[] = "First_Time_Lose";

struct HintsOfThisRun {
  std::array<int, kHintKeys.size()> begun;
  HintsOfThisRun() {
    for (size_t i = 0; i < begun.size(); ++i) begun[i] = Prefs().Int(kHintKeys[i], 0);
  }
};
engine::Scoped<HintsOfThisRun> hints(engine::Scope::App);

}  // namespace

bool IsFinished() { return Prefs().Int(Tut, 0) != 0; }

void SetTutFinish() {
  Prefs().Set(Tut, 1);
  for (const char* key : kHintKeys) Prefs().Set(key, 1);
  FirstTimeLogin::SetFirstTimeLogin();
  BrinHomeSetup::SetupByTut();
  services::TrackingManager::Instance()->CompleteTutorial();
}

int GetTutStat(TutMode tut) { return Prefs().Int(kHintKeys.at(static_cast<size_t>(tut)), 0); }
int GetTutTemp(TutMode tut) { return hints->begun.at(static_cast<size_t>(tut)); }

void SetTutTemp(TutMode tut) {
  // This checked access must stay first: it throws for an unknown hint before the unchecked index
  // below is reached.
  hints->begun.at(static_cast<size_t>(tut)) = 1;
  // Moving isn't stored here, so a guided battle that was broken off begins with that hint again
  // in the next run.
  if (tut != TutMode::Move) Prefs().Set(kHintKeys[static_cast<size_t>(tut)], 1);
}

int GetTutStat(PrepareTut tut) { return Prefs().Int(kPrepareKeys.at(static_cast<size_t>(tut)), 0); }
void SetTut(PrepareTut tut) { Prefs().Set(kPrepareKeys.at(static_cast<size_t>(tut)), 1); }

int FirstLose() { return Prefs().Int(kFirstLose, 0); }
void SetFirstLose() { Prefs().Set(kFirstLose, 1); }

}  // namespace game::progress::TutorialManager
