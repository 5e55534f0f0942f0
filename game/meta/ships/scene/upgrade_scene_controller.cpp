/*
 * Starts the hangar and passes its news on to the tabs. At the start it asks for the equipment if
 * needed, waits for it within limits, selects the saved ship, and then has the page open its tab.
 * Equipment changes are raised again as the hangar's own events, so displays need to listen in one
 * place. Displays that follow the shown ship read it from the carousel, which therefore has to
 * hear of a selection before they do.
 */
#include "game/meta/ships/scene/upgrade_scene_controller.h"

#include "game/app/progress.h"
#include "game/core/game_event_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/ships/scene/upgrade_ui_controller.h"
#include "game/meta/ships/showroom/showroom.h"
#include "game/net/login/login.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/ship_upgrade.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

DESCRIBE(UpgradeSceneController, showroom);

ShipIndex UpgradeSceneController::CurrentShip() const { return ShipIndex(showroom->CurrentSlideIndex); }

ShipIndex UpgradeSceneController::playerSavedShipIndex() {
  return UpgradeSceneManager::Get().LastShipIndexSelected.Clamped();
}

void UpgradeSceneController::Created() {
  OSingeton::Created();
  // The first listener, since the others read the carousel's current ship.
  OnSelectedShipClick.Add(showroom.Get(), &SpaceshipShowroom::Select);
  // Equipment counts as a change to the ship, so what follows the shown ship is redrawn.
  EquipmentEvents().loadoutChanged.Add(this, [this](ShipNumber) { OnUpgradeSuccess.Raise(); });
  EquipmentEvents().upgraded.Add(this, [this](const ItemData&) { OnChangeMaterialSuccess.Raise(); });
}

void UpgradeSceneController::Enabled() {
  CampaignLevel = CampaignProgress::Get().Next();
  ApplyLocalResourceToCurrencyManager();
  CurrencyDataSystem::OnCurrencyChange().Add(this,
                                             &UpgradeSceneController::ApplyLocalResourceToCurrencyManager);
}

void UpgradeSceneController::Disabled() {
  // Pairs with the Add in Enabled; the currency event does not belong to this scene and goes on
  // without it.
  CurrencyDataSystem::OnCurrencyChange().Remove(this,
                                                &UpgradeSceneController::ApplyLocalResourceToCurrencyManager);
  OnUpgradeBtnClick.Clear();
  OnSelectedShipClick.Clear();
}

void UpgradeSceneController::ApplyLocalResourceToCurrencyManager() {
  // Stones are numbered from 1 and the array from 0, so stones[0] counts stone 1 and stones[9]
  // stone 10.
  for (int i = 0; i < std::ssize(stones); ++i) stones[i] = CurrencyDataSystem::GetStone(i + 1);
}

engine::Routine UpgradeSceneController::AwaitEquipment() {
  constexpr float kLongestWait = 6;
  const double until = engine::Time().time + kLongestWait;
  // Looks again each tick. Callers are not told which condition ended the wait, so they must cope
  // with equipment that is not there.
  while (!EquipmentWSExtension::IsFetchedItems() && Login::Get().IsOnline() && engine::Time().time <= until)
    co_await engine::NextTick();
}

engine::Routine UpgradeSceneController::StartUp() {
  if (!EquipmentWSExtension::IsFetchedItems() && Login::Get().IsOnline())
    EquipmentWSExtension::CreateFetchItemReq(Overlay::None);
  co_await engine::EndOfFrame();
  co_await AwaitEquipment();
  // Comes before MyStart, so the tab opens with the right ship already on the stage.
  OnSelectedShipClick.Raise(playerSavedShipIndex());
  UpgradeUIController::Instance()->MyStart();
  UpdateNoti.Raise();
  GameEventManager::TriggerEvent(KtCommonDatas::RefreshSlotsUI);
}

bool UpgradeSceneController::CheckResources(RewardItem type, int amount, bool showMessages) {
  // FirstLacking finds nothing when the amount is covered. The messages flag affects the dialog,
  // not the answer.
  const bool isEnough = !ShipUpgrades::FirstLacking({{type, amount}});
  if (!isEnough && showMessages) OfferShop(type);
  return isEnough;
}

void UpgradeSceneController::OfferShop(RewardItem lacking) {
  using rewards::ShopChoice;
  const int ship = CurrentShip().value;
  std::string key = "hangar-more-stone";
  // The shown ship picks the shelf, not the stone that is lacking: ship 2 gives entry 0, ship 4
  // gives 1 and ship 6 gives 2. Gems and gold replace the whole choice below.
  ShopChoice place{.tab = ShopChoice::kStones, .entry = (ship >= 3) + (ship >= 5)};
  if (lacking == RewardItem::Gem) key = "hangar-more-gem", place = {ShopChoice::kCrystals};
  if (lacking == RewardItem::Gold) key = "hangar-more-gold", place = {ShopChoice::kGold};
  CanvasPopup::instance()->ShowDialogConfirm(
      engine::Wording::Key(key), engine::Wording::Key(key + "-text"),
      {this, [place] { CanvasPopup::instance()->Show("ShowDialogIAP", place); }});
}

void FollowsShownShip::Created() {
  UpgradeSceneController& scene = *UpgradeSceneController::Instance();
  scene.OnSelectedShipClick.Add(this, [this](ShipIndex) { Refresh(); });
  scene.OnUpgradeSuccess.Add(this, &FollowsShownShip::Refresh);
  scene.OnUnlockShipSuccess.Add(this, &FollowsShownShip::Refresh);
  CurrencyDataSystem::OnCurrencyChange().Add(this, &FollowsShownShip::Refresh);
  GameEventManager::StartListening(KtCommonDatas::RefreshSlotsUI, this, &FollowsShownShip::Refresh);
}

void FollowsShownShip::Refresh() {
  // Currency and slot events can arrive when there is no hangar; then nothing is drawn.
  if (const auto scene = UpgradeSceneController::Instance()) Show(scene->CurrentShip());
}

}  // namespace game::ships
