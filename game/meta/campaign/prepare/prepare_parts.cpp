/*
 * Builds the pieces that the prepare popups share: cells that pick boosters, the purchase popup,
 * the choice of a ship, and the tutorial pointer. A tap on an unlocked cell toggles a booster that
 * is owned, and otherwise opens "ShowBuyPopup" with a PrepareOffer. That popup takes the currency
 * and hands the count to buyDoneAction, so whoever made the offer adds the goods itself. Cells and
 * the ship list also listen for changes of stock and redraw from the stored numbers.
 */
#include "game/meta/campaign/prepare/prepare_parts.h"

#include "engine/tween/tween.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/campaign/play/booster_offer.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/rewards/runtime_data.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/top_bar/top_bar.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"
#include "game/ui/popups/highlight.h"

namespace game::campaign {

DESCRIBE(PrepareOffer, sprite, pricex1, pricex5, isGold, decs);
DESCRIBE(ShipTicketChoice);
DESCRIBE(BoosterCellPrepareUI, boosterType, ClickAction, ClickActionExtendForSupper);
DESCRIBE(PrepareHint, lockDelay);

// --- Booster cells ---

void BoosterCellPrepareUI::Created() {
  kit::View(object).Get<engine::Image>("Icon").picture = progress::BoosterData(boosterType).sprite;
  BoosterDataSystem::OnChangeBoosterNumber().Add(this, &BoosterCellPrepareUI::RefreshUI);
}

int BoosterCellPrepareUI::GetBoosterNumber(BoosterType type) {
  // The comparison leans on the order of the enum: types up to Shield have a count. The -1 for
  // others fails the "> 0" tests of this class, so such a cell can't be chosen.
  if (type <= BoosterType::Shield) return BoosterDataSystem::BoosterNumber(type);
  engine::LogError("Error when get booster number of " + engine::NameOf(type));
  return -1;
}

// The flag may outlive the stock: when the last one is used, the cell reads as not chosen although
// isSelected stays true.
bool BoosterCellPrepareUI::IsSelected() const { return isSelected && GetBoosterNumber(boosterType) > 0; }
bool BoosterCellPrepareUI::IsLocked() const {
  return progress::LevelDataRuntime::MaxLevelNormal() < progress::BoosterData(boosterType).levelUnlock;
}

void BoosterCellPrepareUI::RefreshUI() {
  const kit::View parts(object);
  // The bool counts as 0 or 1, so with three owned a chosen cell shows x2. The stock itself is
  // unchanged.
  parts.SetText("Amount", engine::Format("x{0}", GetBoosterNumber(boosterType) - IsSelected()));
  parts.Show("Chosen", IsSelected());
  parts.Show("Lock", IsLocked());
}

void BoosterCellPrepareUI::ClickAction() {
  if (IsLocked()) return;
  if (GetBoosterNumber(boosterType) > 0) return ClickActionExtendForSupper();
  const BoosterDataSO& booster = progress::BoosterData(boosterType);
  CanvasPopup::instance()->Show("ShowBuyPopup", PrepareOffer{boosterType,
                                                             booster.sprite,
                                                             booster.pricex1,
                                                             booster.pricex5,
                                                             false,
                                                             engine::Wording::Key(booster.decs),
                                                             {this, &BoosterCellPrepareUI::IncreaseNumber}});
}

void BoosterCellPrepareUI::ClickActionExtendForSupper() {
  // Built on IsSelected(), not on the flag, so a flag left over from an empty stock counts as not
  // chosen.
  isSelected = !IsSelected() && GetBoosterNumber(boosterType) > 0;
  RefreshUI();
}

void BoosterCellPrepareUI::IncreaseNumber(int bought) {
  // Set before the stock changes, so that a redraw set off by the change already shows the cell as
  // chosen. Five bought from an empty stock show as x4.
  isSelected = true;
  BoosterDataSystem::ChangeBoosterNumber(boosterType, bought);
  RefreshUI();
}

std::vector<BoosterType> GetBoosterUsingList(const engine::SceneObject& popup) {
  std::vector<BoosterType> chosen;
  for (const BoosterCellPrepareUI* cell : popup.AllBelow<BoosterCellPrepareUI>()) {
    if (cell->IsSelected()) chosen.push_back(cell->boosterType);
  }
  return chosen;
}

// --- Hints ---

engine::Routine PrepareHint::PointAt(progress::PrepareTut hint, engine::Ref<engine::SceneObject> button) {
  // End during this pause stops the routine while isShown is still false, so it doesn't try to
  // close a highlight that never came up.
  co_await engine::Seconds(0.5f);
  isShown = true;
  const auto pressed = [this, hint] { progress::TutorialManager::SetTut(hint), End(); };
  TutorialHighlight::Instance()->ShowTutorialAtOnce(*button, {this, pressed});
  // A press within this delay stops the routine through End, so the locks below are not taken
  // after the hint is over.
  if (lockDelay > 0) co_await engine::Seconds(lockDelay);
  backLock = BackSystem::Instance()->lock.Ask();
  topBarLock = kit::PreventClickTopBar().Ask();
}

void PrepareHint::End() {
  // Stopped first, or the routine could take the locks after they are released below. End runs on
  // a press and again when the component is disabled; the exchange lets only the first call close
  // the highlight.
  waiting.Stop();
  if (std::exchange(isShown, false) && !engine::Objects().Closing())
    TutorialHighlight::Instance()->EndTutorialWithLastStep();
  backLock.End();
  topBarLock.End();
}

// Sells one or five of a booster or a ship's ticket.
class BuyPopupUI : public BasePopupUI, public Takes<PrepareOffer> {
 public:
  void SetUp(const PrepareOffer& shown) override {
    offer = shown;
    const kit::View parts(object);
    parts.Get<engine::Image>("Goods/Icon").picture = offer.sprite;
    parts.SetText("About", offer.decs);
    const auto showPrice = [&](const char* button, int price) {
      parts.Get<kit::PriceButton>(button).SetPrice(Currency(), price);
      parts.SetText(std::string(button) + "/Price", engine::Format("x{0}", price));
    };
    showPrice("BuyOne", offer.pricex1);
    showPrice("BuyFive", offer.pricex5);
    parts.Show("Video", offer.boosterType.has_value());
    if (!offer.boosterType) return;
    parts.Get<BoosterVideoOffer>("Video").LoadUI(*offer.boosterType);
  }

  void Buyx1BtnEvent() { Buy(1, offer.pricex1); }
  void Buyx5Event() { Buy(5, offer.pricex5); }
  void Watched() { offer.buyDoneAction(1), ClosePopup(); }
  void ResetAngle() { engine::Tween(kit::View(object).Find("BuyOne")).TurnTo(0, 0.1f); }

 private:
  RewardItem Currency() const { return offer.isGold ? RewardItem::Gold : RewardItem::Gem; }

  void Buy(int count, int price) {
    if (!IsOpen()) return;
    // The exact price is enough: 10 gems buy at a price of 10, while 9 bring the toast and leave
    // the popup open.
    if (CurrencyDataSystem::GetCurrency(Currency()) < price)
      return ToastManager::Refuse(engine::Texts::Of(offer.isGold ? "prepare-no-gold" : "prepare-no-gem"));
    CurrencyDataSystem::ChangeCurrency(Currency(), -price);
    // Gold is asked only for ship tickets, hence the fixed position; boosters cost gems.
    if (offer.isGold) services::TrackingManager::Instance()->SpendGold(services::SpendGoldPos::ShipTK, price);
    offer.buyDoneAction(count);
    ClosePopup();
  }

  PrepareOffer offer;
};
DESCRIBE(BuyPopupUI, Buyx1BtnEvent, Buyx5Event, Watched, ResetAngle);

// Ships 2 to 8, each flown for a ticket. A ship without tickets shows their price, which sells them.
class SelectShipPopupUI : public BasePopupUI, public Takes<ShipTicketChoice> {
 public:
  // Gold for one ticket, element 0 for the first cell. Both lists need an element for each cell,
  // as at() fails on a shorter one.
  std::vector<int> costShipUnlock, costShipLock;
  Ref<engine::SceneObject> shipCells;

  void SetUp(const ShipTicketChoice& asked) override {
    choice = asked;
    SetShips();
    constexpr auto kHint = progress::PrepareTut::TutLv12Ship2;
    if (GameManager::Instance()->LevelPlay == 2 && progress::TutorialManager::GetTutStat(kHint) == 0)
      Get<PrepareHint>()->Begin(kHint, *shipCells->Children().front());
  }

  void Created() override {
    BasePopupUI::Created();
    // Redraws the open list after a purchase, when a cell has to swap its price for the amount.
    BoosterDataSystem::OnChangeShipTicketNumber().Add(this, &SelectShipPopupUI::SetShips);
  }

  void SetShips() {
    for (int index = 1; engine::SceneObject * made : shipCells->Children()) {
      // A child's place decides its ship: the third child is index 3 and takes element 2 of the
      // price list.
      const ShipIndex ship(index++);
      const int tickets = BoosterDataSystem::GetShipTicket(ship.Number());
      const int price =
          (ShipDataManager::GetShipUnlock(ship) ? costShipUnlock : costShipLock).at(ship.value - 1);
      const kit::View cell(made);
      cell.Get<engine::Image>("Icon").picture = rewards::KtRuntimeManager::GetShipData(ship).icon;
      cell.SetText("Amount", tickets > 0 ? engine::Format("x{0}", tickets) : "");
      cell.Show("Price", tickets < 1);
      cell.Get<kit::PriceButton>("Price").SetPrice(RewardItem::Gold, price);
      cell.OnClick({}, {this, [=, this] { Choose(ship.Number()); }});
      cell.OnClick("Price", {this, [=, this] { Offer(ship, price); }});
    }
  }

 private:
  void Choose(ShipNumber ship) {
    if (BoosterDataSystem::GetShipTicket(ship) < 1) return;
    choice.chosen(ship);
    ClosePopup();
  }

  void Offer(ShipIndex ship, int price) {
    const auto bought = [ship](int count) { BoosterDataSystem::ChangeShipTicket(ship.Number(), count); };
    // The empty booster type replaces the default Power, which hides the video button. Five
    // tickets bring no discount: at 300 each they cost 1500.
    CanvasPopup::instance()->Show("ShowBuyPopup",
                                  PrepareOffer{{},
                                               rewards::KtRuntimeManager::GetShipData(ship).icon,
                                               price,
                                               5 * price,
                                               true,
                                               ShipDataManager::GetShipNameTxt(ship),
                                               {this, bought}});
  }

  ShipTicketChoice choice;
};
DESCRIBE(SelectShipPopupUI, costShipUnlock, costShipLock, shipCells);

}  // namespace game::campaign
