/*
 * Opens the hangar's tabs, fits the page to the screen and handles the unlocking of ships. MyStart
 * takes the tab asked for by the previous scene, and a tick later the page is opened, the loading
 * screen released and the listeners told that the scene is usable. Opening a tab switches roots
 * and groups, moves the light and the side cells, and then measures the page again. Both ways of
 * unlocking, by price and through the store, end in the same celebration.
 */
#include "game/meta/ships/scene/upgrade_ui_controller.h"

#include "engine/ui/arrangers.h"
#include "engine/ui/properties.h"
#include "game/app/loading.h"
#include "game/core/ui/ui_extension.h"
#include "game/fx/sound_manager.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/meta/ships/showroom/showroom.h"
#include "game/net/login/login.h"
#include "game/state/progress/map_suggestion.h"
#include "game/state/ships/ship_upgrade.h"
#include "game/state/shop/ship_products.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

DESCRIBE_AS("HangarPage", UpgradeUIController::Page, root, groups, posY);
DESCRIBE(UpgradeUIController, pages, fatherScrollRect, stage, tabsRect, blue, topCg, leftCells, rightCells,
         leftDrone, rightDrone, parUnlock, notiSpaceshipBottom, bottomTab, OnSpaceshipTabClick,
         OnInventoryTabClick, OnDroneTabClick, OnInventoryNoScroll, OnWingCellClick, OnUnlockShipClick,
         OnUnlockIapClick, StatInfo, OnInfoShipDamagedClick, BtnBackToSelectLevel);

namespace {
constexpr float kPageSeconds = 0.25f;
}

// Static, so the open tab outlives this controller; MyStart overwrites it each time the hangar
// starts.
Tab& UpgradeUIController::TabCurrent() {
  static engine::Scoped<Tab> tab(engine::Scope::App);
  return *tab;
}

void UpgradeUIController::Created() {
  OSingeton::Created();
  // Taken before the first resize. RebuildSize starts from this height each time, so repeated
  // calls do not add up.
  stageHeight = stage->size.y;
  fatherScrollRect->Get<engine::Frame>()->resized.Add(this, &UpgradeUIController::RebuildSize);
  UpgradeSceneController::Instance()->UpdateNoti.Add(this, &UpgradeUIController::SetNotiSpaceshipBottom);
  // A fallback for a slow start: after six seconds the loading screen goes even if FinishStart has
  // not run. Otherwise FinishStart cancels it.
  After(6, &UpgradeUIController::ReleaseLoadingScreen);
}

void UpgradeUIController::ReleaseLoadingScreen() { WaitScene::Instance()->HideHoldShowLoading(); }

void UpgradeUIController::MyStart() {
  TabCurrent() = UpgradeSceneManager::Get().Tab;
  UIExtension::ShowCanvas(topCg.Get());
  Run(FinishStart());
}

engine::Routine UpgradeUIController::FinishStart() {
  co_await engine::NextTick();  // the tab bar has placed itself
  Open(TabCurrent());
  Cancel(&UpgradeUIController::ReleaseLoadingScreen);
  ReleaseLoadingScreen();
  OnHideLoadingCanvas.Raise();
  // Comes last, so the saved choices can still be read while the tab opens and the listeners run.
  UpgradeSceneManager::Get().Reset();
}

// --- Tabs ---

void UpgradeUIController::Open(Tab tab) {
  ShowPage(tab);
  ScrollPage(0);
  engine::Tween(blue).To(engine::kAnchoredY, pages[static_cast<int>(tab)].posY, kPageSeconds);
}

void UpgradeUIController::ShowPage(Tab tab) {
  TabCurrent() = tab;
  const Page& shown = pages[static_cast<int>(tab)];
  for (const Page& page : pages) {
    page.root->SetActive(&page == &shown);
    for (const auto& group : page.groups) {
      // A group that the new tab also uses is left alone here, so it is not hidden just to be
      // shown again.
      if (!std::ranges::count(shown.groups, group)) UIExtension::HideCanvas(group.Get());
    }
  }
  for (const auto& group : shown.groups) UIExtension::ShowCanvas(group.Get());
  bottomTab->Choose(static_cast<int>(tab));
  MoveUI(tab != Tab::Drone);
  RebuildSize();
  onTabOpened.Raise(tab);
}

void UpgradeUIController::MoveUI(bool withCells) {
  const auto slide = [](engine::SceneObject& left, engine::SceneObject& right, bool isShown) {
    // Shown pairs stand at 0; hidden ones move 2 world units outwards, the left to -2 and the
    // right to 2.
    const float away = isShown ? 0 : 2;
    engine::Tween(left).InWorld().MoveXTo(-away, 0.5f);
    engine::Tween(right).InWorld().MoveXTo(away, 0.5f);
  };
  slide(*leftCells, *rightCells, withCells);
  slide(*leftDrone, *rightDrone, !withCells);
}

// The stage takes half of what a tall screen has to spare.
void UpgradeUIController::RebuildSize() {
  constexpr float kShortestWindow = 1048;
  const float window = fatherScrollRect->Get<engine::Frame>()->Height();
  // With a window of 1248 the stage grows by (1248 - 1048) / 2 = 100. At 1048 or less it keeps its
  // own height.
  stage->SetHeight(stageHeight + std::max(0.f, window - kShortestWindow) / 2);
  // The tab fills what the stage leaves. If 548 is left and the column wants 800, the tab becomes
  // 800 high and the page scrolls.
  float height = window - stage->Height();
  if (auto* column = pages[static_cast<int>(TabCurrent())].root->Get<engine::Column>())
    height = std::max(height, column->PreferredHeight(tabsRect->Width()));
  tabsRect->SetHeight(height);
}

void UpgradeUIController::ScrollPage(float to) {
  // Momentum from the player's swipe would pull against the tween.
  fatherScrollRect->Stop();
  engine::Tween(fatherScrollRect->content).To(engine::kAnchoredY, to, kPageSeconds);
}

void UpgradeUIController::OnWingCellClick() {
  // Opening the tab the usual way would also scroll to the top. This call has measured the page by
  // the time its furthest point is read below.
  OnInventoryNoScroll();
  ScrollPage(fatherScrollRect->Furthest().y);
}

void UpgradeUIController::SetNotiSpaceshipBottom() {
  notiSpaceshipBottom->Show(std::ranges::any_of(kAllShips, &ShipUpgrades::QualifyToUnlock));
}

// --- Unlocking ---

void UpgradeUIController::OnUnlockShipClick() {
  if (!RequireOnline()) return;
  EachShipInShowroom& slot = UpgradeSceneController::Instance()->showroom->GetCurrentShip();
  // Checked before paying, so the refusal can name the level that has to be passed.
  if (!ShipUpgrades::IsStagePassed(slot.shipIndex))
    return ToastManager::Refuse(
        engine::Texts::Of("hangar-pass-to-unlock", slot.GetShipSOUpgrade().levelUnlock));
  if (slot.UnlockShip()) UnlockCommon();
}

void UpgradeUIController::OnUnlockIapClick() {
  // Remembered at the click, because the player may turn the carousel before the store answers.
  const ShipIndex ship = UpgradeSceneController::Instance()->CurrentShip();
  const auto ended = [this, ship](shop::PurchaseCallBack result) {
    if (!result.success) return;
    SpaceshipShowroom& showroom = *UpgradeSceneController::Instance()->showroom;
    showroom.GoTo(ship);  // the store may have taken its time
    showroom.GetCurrentShip().AnnounceUnlock();
    UnlockCommon();
  };
  shop::ShipProducts::PurchaseProduct(ship, {this, ended});
}

void UpgradeUIController::UnlockCommon() {
  UpgradeSceneController& scene = *UpgradeSceneController::Instance();
  // Selecting the same ship again makes the listeners redraw it as unlocked.
  scene.OnSelectedShipClick.Raise(scene.CurrentShip());
  parUnlock->object->SetActive(true);
  parUnlock->Play();
  SoundManager::PlaySoundUI("UnlockShipSuccess");
  ShipDataManager::SetFavShip(scene.CurrentShip());
}

// --- Ways out ---

void UpgradeUIController::StatInfo() { CanvasPopup::instance()->Show("ShowStatInfo"); }

void UpgradeUIController::OnInfoShipDamagedClick() {
  CanvasPopup::instance()->Show("ShowShipDamagedInfo",
                                ShipChoice{UpgradeSceneController::Instance()->CurrentShip()});
}

void UpgradeUIController::BtnBackToSelectLevel() {
  // Set before the scene is loaded, so the level map can find it when it opens.
  progress::IsSuggestSelectLevel() = true;
  WaitScene::Instance()->LoadScene(SceneName::NEW_SelectLevel, false, true);
}

}  // namespace game::ships
