// The hangar's page: the stage with the ship, and below it one of three tabs. A tab's root is switched on
// while it is open; it is as high as the rest of the screen, or as its Column wants, and then the page
// scrolls.
#pragma once

#include "engine/particles/effect.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/scroll_view.h"
#include "game/core/singletons.h"
#include "game/meta/ships/scene/bottom_tap.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "game/ui/kit/widgets/marks.h"

namespace game::ships {

class UpgradeUIController : public OSingeton<UpgradeUIController> {
 public:
  struct Page {
    engine::Ref<engine::SceneObject> root;
    std::vector<engine::Ref<engine::FadeGroup>> groups;  // seen with this tab
    float posY = 0;                                      // of the blue light
  };
  std::array<Page, 3> pages;  // by Tab
  engine::Ref<engine::ScrollView> fatherScrollRect;
  engine::Ref<engine::Frame> stage, tabsRect, blue;
  engine::Ref<engine::FadeGroup> topCg;
  engine::Ref<engine::SceneObject> leftCells, rightCells, leftDrone, rightDrone;
  engine::Ref<engine::Effect> parUnlock;
  engine::Ref<kit::Badge> notiSpaceshipBottom;
  engine::Ref<UpgradeBottomTap> bottomTab;

  engine::Event<> OnHideLoadingCanvas;  // the scene is laid out and can be used
  engine::Event<Tab> onTabOpened;

  static Tab& TabCurrent();

  void MyStart();
  void OnSpaceshipTabClick() { Open(Tab::Spaceship); }
  void OnInventoryTabClick() { Open(Tab::Inventory); }
  void OnDroneTabClick() { Open(Tab::Drone); }
  void OnInventoryNoScroll() { ShowPage(Tab::Inventory); }
  void OnWingCellClick();  // to the inventory's end, where the wings are
  void MoveUI(bool withCells);
  void RebuildSize();  // after the screen's or a tab's height has changed
  void SetNotiSpaceshipBottom();

  void OnUnlockShipClick();
  void OnUnlockIapClick();
  void UnlockCommon();

  void StatInfo();
  void OnInfoShipDamagedClick();
  void BtnBackToSelectLevel();

  void Created() override;

 private:
  engine::Routine FinishStart();
  void ReleaseLoadingScreen();
  void Open(Tab tab);
  void ShowPage(Tab tab);
  void ScrollPage(float to);

  float stageHeight = 0;  // on the shortest screen
};

}  // namespace game::ships
