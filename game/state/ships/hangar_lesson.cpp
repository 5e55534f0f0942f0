/*
 * Keeps one number of the account that tells whether the lesson is due: the first pass of level 4
 * sets it, and SetGiven clears it. Begin only reads it and puts the shared tutorial state at its
 * first step, so a lesson that was broken off can begin again.
 */
#include "game/state/ships/hangar_lesson.h"

#include "game/app/hub.h"
#include "game/data/account/data_manager.h"
#include "game/data/account/event_configs.h"
#include "game/net/login/login.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/equipment/inventory.h"

namespace game::ships {

namespace {
constexpr char kDue[] = "hangarLesson";
}

void HangarLesson::Created() {
  progress::LevelDataRuntime::eventPassLevelFirstTime().Add(this, [](int level) {
    if (level == 4) DataManager::SendSetDataAsync(kDue, 1);
  });
}

bool HangarLesson::Begin() {
  // With no items the lesson stays due and waits for the first one.
  if (DataManager::GetDataInt(kDue) == 0 || !Login::Get().IsOnline() ||
      InventoryRuntimeManager::GetAllItems().empty())
    return false;
  VelmManager::Instance()->tutorial.isTutorial = true;
  KtEventConfigs::Instance()->tutorialType = KtEventConfigs::TutorialType::Equipment;
  KtEventConfigs::Instance()->tutStep = 0;
  return true;
}

void HangarLesson::SetGiven() {
  if (DataManager::GetDataInt(kDue) != 0) DataManager::SendSetDataAsync(kDue, 0);
}
DESCRIBE(HangarLesson);

}  // namespace game::ships
