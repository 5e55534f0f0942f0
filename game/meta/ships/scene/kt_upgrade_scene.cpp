/*
 * Leads the player from the upgrade button to the inventory button, then hands over to the
 * inventory through an event. It begins once the loading screen is gone, because the panel points
 * at buttons that must be in place. Each finished step raises the saved step counter and hides the
 * panel, which is cloned once and reused.
 */
#include "game/meta/ships/scene/kt_upgrade_scene.h"

#include "engine/object/world.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/account/event_configs.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/meta/ships/scene/upgrade_ui_controller.h"
#include "game/meta/ships/showroom/showroom.h"
#include "game/net/login/login.h"
#include "game/state/ships/hangar_lesson.h"
#include "game/ui/kit/arrivals_shown.h"

namespace game::ships {

DESCRIBE(KtUpgradeScene, inventoryBtn, upgradeShipBtn, rectContainer, tutCanvasLook, ShowTutEquip);

bool KtUpgradeScene::IsTutorialOn() {
  return KtEventConfigs::Instance()->tutorialType == KtEventConfigs::TutorialType::Equipment;
}

KtTutorialPanel& KtUpgradeScene::GetTutCanvas() {
  if (!tutCanvas) tutCanvas = engine::Clone(*tutCanvasLook).Get<KtTutorialPanel>();
  return *tutCanvas;
}

void KtUpgradeScene::Start() {
  UpgradeUIController::Instance()->OnHideLoadingCanvas.Add(this, [this] {
    Run(ShowTutUpgradeShipAsync());
    // The condition is passed as a function, so it can be asked anew: arrivals wait while a
    // tutorial is on or the menu is busy.
    Run(kit::KeepShowingArrivals([] { return kit::IsMenuFree() && !IsTutorialOn(); }));
  });
}

engine::Routine KtUpgradeScene::ShowTutUpgradeShipAsync() {
  if (!Login::Get().IsOnline()) co_return;
  co_await engine::Seconds(0.2f);
  // Begin is not called when the equipment tutorial is already on.
  if (!IsTutorialOn() && !HangarLesson::Begin()) co_return;
  // The button lies on the ships' tab, and only an owned ship has it.
  UpgradeUIController::Instance()->OnSpaceshipTabClick();
  SpaceshipShowroom& showroom = *UpgradeSceneController::Instance()->showroom;
  if (!showroom.GetCurrentShip().unlocked()) showroom.GoTo(ShipIndex(0));
  // For a player who lacks the price, the button opens an offer, which would stay over the inventory.
  if (!showroom.GetCurrentShip().CheckEnoughResourcesForAction(false)) {
    // The skipped step still counts, so the counter is the same on both ways to the inventory.
    CompleteStep();
    co_return ShowTutSelectInventoryTab();
  }
  GetTutCanvas().Setup(*upgradeShipBtn, {this, [this] {
                                           CompleteStep();
                                           After(0.1f, &KtUpgradeScene::ShowTutSelectInventoryTab);
                                         }});
}

void KtUpgradeScene::ShowTutSelectInventoryTab() {
  // When the equipment tutorial is not on, the lesson ends with the upgrade step.
  if (!IsTutorialOn()) return;
  GetTutCanvas().Setup(*inventoryBtn, {this, [this] { CompleteStep(), ShowTutEquip(); }}, {0, -60});
}

void KtUpgradeScene::ShowTutEquip() {
  if (IsTutorialOn()) onShowTutInventory.Raise();
}

void KtUpgradeScene::CompleteStep() {
  ++KtEventConfigs::Instance()->tutStep;
  GetTutCanvas().Hide();
}

}  // namespace game::ships
