/*
 * Fills the cards of the offer packs, sells their products and takes the cards away again.
 * SetInfoShop stores whether the pack can be bought, shows goods and prices, and ties the button
 * to ClickBuy, where each kind of card sets its own conditions. The purchase goes through
 * InAppManager, which calls back into Paid before the goods are granted. Paid then counts the
 * pack, hides the card, closes the dialog or refreshes the row, depending on the card. Any count
 * made there must come before a row is rechecked, because the row reads the offers again.
 */
#include "game/meta/shop/offers/pack_buttons.h"

#include "engine/platform/device.h"
#include "engine/tween/tween.h"
#include "engine/ui/properties.h"
#include "game/core/time/time_texts.h"
#include "game/core/ui/ui_extension.h"
#include "game/meta/shop/offers/pack_carousels.h"
#include "game/state/shop/store/products.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/base_popup.h"

namespace game::shop {

namespace {
std::string HoursMinutesSeconds(TimeSpan left) { return left.Text("hh:mm:ss"); }

void LogBuyDone(const std::string& stage, ShopID pack) {
  engine::LogInfo("Buy Done==================" + stage + " onOutForBuy: " + engine::NameOf(pack));
}

// Not through the back stack, which is locked while the store is busy.
void CloseDialogOf(const engine::Component& part) {
  // With no popup above the part, nothing happens.
  if (BasePopupUI* dialog = part.object->GetAbove<BasePopupUI>()) dialog->ClosePopup();
}
}  // namespace

void ShowPackOn(kit::View parts, ShopID pack, ShopID crossedOut) {
  parts.Get<kit::RewardRow>("Goods").Show(ContentsOfPack(pack));
  InAppManager::GetPrice(parts.Get<engine::Label>("Buy"), pack);
  parts.Show("Was", crossedOut != ShopID::None);
  // None names no product, so no price is asked for it.
  if (crossedOut != ShopID::None) InAppManager::GetPrice(parts.Get<engine::Label>("Was"), crossedOut);
}

// Stores the flag before anything is drawn, since the button's picture and later ClickBuy both
// depend on it.
void BaseInappPackButton::SetInfoShop(bool canBeBought) {
  isBuyAvail = canBeBought;
  UIExtension::Appear(cvg());
  ShowPackOn(object, shopReal, shopFake);
  const kit::View card(object);
  card.OnClick("Buy", {this, &BaseInappPackButton::ClickBuy});
  // The button looks off but stays connected, so that ClickBuy can still tell the player what is
  // missing.
  card.SetPicture("Buy", isBuyAvail ? "ui/button_gold" : "ui/button_off");
  if (const int boss = ZarnIndexOf(shopReal); boss >= 0)
    card.SetText("Title", VelmUtil::GetPackNameByIndex(boss));
}

// Leaves at once, without a tween. The smaller scale stays on the hidden card until
// PackCarousel::onInit sets it back to 1.
void BaseInappPackButton::onOutForQuitTab() {
  UIExtension::DisAppearNow(cvg());
  object->SetScale(0.9f);
  object->SetActive(false);
}

bool BaseInappPackButton::HasInternet() {
  if (engine::Device::Get().Online()) return true;
  engine::LogInfo("Error. Check internet connection! A pack can't be bought");
  ToastManager::Refuse(engine::Texts::Of("network-needed-to-buy"));
  return false;
}

// The callback goes straight to Paid without reading the result. A card that must tell a cancel
// from a failure passes a callback for the end instead, as the daily sale does.
void BaseInappPackButton::Purchase(ShopID product) {
  InAppManager::PurchaseProduct(product, {this, [this](ShopID, PurchaseCallBack) { Paid(); }});
}

// A card on a dialog of its own has no carousel above it, and the call does nothing.
void BaseInappPackButton::RecheckCarousel() const {
  if (PackCarousel* carousel = object->GetAbove<PackCarousel>()) carousel->RecheckPackActive();
}

// The next card moves up meanwhile. The carousel looks at the offers once this one is gone, since the grant
// has counted the pack by then.
void BaseInappPackButton::ShrinkAway(float seconds) {
  // Stops further taps on the button while the card shrinks.
  cvg().interactable = false;
  engine::Frame& frame = *Get<engine::Frame>();
  // The full size is remembered before the tween starts and restored once the card is off, so it
  // can't be seen jumping back. Without this the card would return with no size at the next
  // set-up.
  const auto gone = [this, &frame, size = frame.Size()] {
    object->SetActive(false);
    frame.SetSize(size);
    RecheckCarousel();
  };
  engine::Tween(object).ScaleTo(0, seconds).InRealTime();
  engine::Tween(frame).To(engine::kSize, {}, seconds).InRealTime().OnEnd(this, gone);
}

// Fades and shrinks at the same time, and switches the card off after the 0.2 seconds of the
// scaling.
void BaseInappPackButton::FadeAway() {
  UIExtension::DisAppear(cvg());
  engine::Tween(object).ScaleTo(0.9f, 0.2f).OnEnd(this, [this] { object->SetActive(false); });
}
DESCRIBE(BaseInappPackButton, shopReal, shopFake);

class InappStarterPackButton : public BaseInappPackButton {
 public:
  void ClickBuy() override {
    if (HasInternet()) Purchase(shopReal);
  }

 protected:
  // Counted first, because ShrinkAway ends in a recheck of the row. The "End" line is logged while
  // the card has only begun to shrink.
  void Paid() override {
    CountPurchase();
    LogBuyDone("Start", shopReal);
    ShrinkAway(0.1f);
    LogBuyDone("End", shopReal);
  }
};
DESCRIBE(InappStarterPackButton);

class InappZarnPackButton : public BaseInappPackButton {
 public:
  // A locked pack names the level it needs, but only for indexes 0 to 5. From index 6 on a tap on
  // a locked card does nothing.
  void ClickBuy() override {
    constexpr int kPacksThatExplain = 6;
    if (isBuyAvail) return Purchase(shopReal);
    if (const int boss = ZarnIndexOf(shopReal); boss < kPacksThatExplain)
      ToastManager::Refuse(engine::Texts::Of("offers-require-boss", kZarnPacks[boss].level));
  }
  void onOutForQuitTab() override { FadeAway(); }

 protected:
  // There is no CountPurchase here, so the recheck after 0.2 seconds relies on the grant having
  // counted the pack by then.
  void Paid() override {
    UIExtension::DisAppear(cvg());
    ShrinkAway(0.2f);
  }
};
DESCRIBE(InappZarnPackButton);

// --- Cards on a dialog of their own, which a purchase closes ---

class InappZarnPackInHomeButton : public BaseInappPackButton {
 public:
  void ClickBuy() override {
    // The order matters: while the pack is locked the connection isn't checked, and no message
    // about it appears.
    if (isBuyAvail && HasInternet()) Purchase(shopReal);
  }

 protected:
  void Paid() override {
    CountPurchase();
    FadeAway();
    CloseDialogOf(*this);
  }
};
DESCRIBE(InappZarnPackInHomeButton);

class InappStarterPackInHomeButton : public BaseInappPackButton {
 public:
  void ClickBuy() override {
    if (isBuyAvail && HasInternet()) Purchase(shopReal);
  }

 protected:
  // The card is used after its dialog has been told to close, so it must outlive that call. The
  // pack is counted last.
  void Paid() override {
    LogOpenPopups("before");
    CloseDialogOf(*this);
    LogOpenPopups("after");
    UIExtension::DisAppearNow(cvg());
    object->SetActive(false);
    CountPurchase();
  }

 private:
  static void LogOpenPopups(const std::string& when) {
    const int open = BackSystem::Instance()->getPopupAliveCount();
    engine::LogInfo("Starter pack bought, popups " + when + " closing: " + std::to_string(open));
  }
};
DESCRIBE(InappStarterPackInHomeButton);

// --- Stone packs: shopFake is the same pack at its full price ---

void InappStonePackButton::SetInfoShop(bool canBeBought) {
  BaseInappPackButton::SetInfoShop(canBeBought);
  if (isPackLoss) StoneFlashSale::StartIfDue(shopReal);
  ShowSale();
}

// During a sale the button shows the price of shopReal with shopFake crossed out. Otherwise it
// shows shopFake with nothing crossed out. The result is kept in isFlashSale, so that ClickBuy
// buys the product whose price is on the button.
void InappStonePackButton::ShowSale() {
  const int secondsLeft = StoneFlashSale::SecondsLeft(shopReal);
  isFlashSale = secondsLeft > 0;
  ShowPackOn(object, isFlashSale ? shopReal : shopFake, isFlashSale ? shopFake : ShopID::None);
  const kit::View card(object);
  card.Show("Left", isFlashSale);
  card.Get<kit::Countdown>("Left").format = &HoursMinutesSeconds;
  if (isFlashSale) card.Get<kit::Countdown>("Left").For(TimeSpan::Seconds(secondsLeft));
}

void InappStonePackButton::ClickBuy() {
  if (HasInternet()) Purchase(isFlashSale ? shopReal : shopFake);
}

// The pack is counted as shopReal even if it was bought at full price. The card isn't shrunk, so
// the row is rechecked directly.
void InappStonePackButton::Paid() {
  CountPurchase();
  LogBuyDone("Start", shopReal);
  RecheckCarousel();
  LogBuyDone("End", shopReal);
}
DESCRIBE(InappStonePackButton, ShowSale);

// --- Daily sales: their dialog closes when the day is over ---

class InappDailySalePackButton : public BaseInappPackButton {
 public:
  void ClickBuy() override {
    // Uses the callback for the end of the purchase in place of Purchase, so Ended hears of
    // failures too.
    if (isBuyAvail) InAppManager::PurchaseProduct(shopReal, {}, {this, &InappDailySalePackButton::Ended});
  }
  void onOutForQuitTab() override {
    UIExtension::HideCanvas(&cvg(), 0.1f);
    engine::Tween(object).ScaleTo(0.9f, 0.1f).OnEnd(this, [this] { object->SetActive(false); });
  }
  void EndSale() { CloseDialogOf(*this); }

  // The time is taken anew whenever the card is enabled, so a card opened late in the day starts
  // from what is really left.
  void Enabled() override {
    auto& left = kit::View(object).Get<kit::Countdown>("Left");
    left.format = &HoursMinutesSeconds;
    left.For(TimeSpan::Seconds(VelmUtil::GetSecondsToEndDay()));
  }

 protected:
  void Paid() override { CountPurchase(); }

 private:
  // Success leads to Paid, a cancel by the player passes silently, and anything else shows the
  // message.
  void Ended(PurchaseCallBack result) {
    if (result.success) return Paid();
    if (!result.cancel) ToastManager::Refuse(engine::Texts::Of("shop-payment-failed"));
  }
};
DESCRIBE(InappDailySalePackButton, EndSale);

class InappDailySalePackInHomeButton : public InappDailySalePackButton {
 public:
  void ClickBuy() override {
    if (isBuyAvail) Purchase(shopReal);
  }
  // Closing hangs on the purchase event and not on Paid, which merely counts. Another pack's sale,
  // or one that arrives while this card is off, is ignored.
  void Created() override {
    InAppManager::Events().handleBuyPack.Add(this, [this](ShopID sold) {
      if (sold != shopReal || !On()) return;
      FadeAway();
      EndSale();
    });
  }
};
DESCRIBE(InappDailySalePackInHomeButton);

}  // namespace game::shop
