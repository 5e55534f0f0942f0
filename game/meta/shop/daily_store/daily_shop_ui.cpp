/*
 * Draws the daily store's cards and takes orders from them, and holds back the dialog
 * "ShowDialogIAP" until the store's data is there. A card keeps no copy of its offer: it looks it
 * up by slot in DailyShopManager whenever it needs it, and redraws when that manager reports a
 * change. A priced slot goes from Buy through a question to Confirmed and Request, a free one from
 * Watch to Request or through a video to Order. Both ways end in Daily::RequestBuySlot, whose
 * answer ShowWhatComes waits for.
 */
#include "game/meta/shop/daily_store/daily_shop_ui.h"

#include "game/core/time/network_clock.h"
#include "game/meta/shop/free/day_widgets.h"
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/rewards/reward_looks.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/shop/daily_store/daily_shop_manager.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/key_or_text.h"
#include "game/ui/kit/still_here.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::shop {

namespace Daily = DailyShopManager;

class DailyShopBtn : public engine::Component {
 public:
  int slot = 0;

  void Buy() {
    // isItemAvail() is true once the slot has nothing more to give: RefresStatus then shows "Done"
    // and hides "Buy".
    if (Offer().isItemAvail()) return;
    // The goods are noted while the question is put, so that Confirmed can tell whether the slot
    // still holds what the player agreed to.
    CanvasPopup::instance()->ShowDialogConfirm(
        engine::Wording::Key("shop-notice"), engine::Wording::Key("daily-store-confirm"),
        {this, [this, goods = GoodsShown()] { Run(Confirmed(goods)); }});
  }
  void Watch() {
    // The first use of a free slot asks for no video, and neither does an order whose gems are
    // still due.
    if (Offer().iBuyTime == 0 || Daily::AreGemsDue()) return Request();  // without a video
    if (Offer().isItemAvail() || Daily::GetCoundown() >= 1) return;
    if (!RequireOnline()) return;
    // The video's callback is Order and not Request, so a line lost during the video does not keep
    // the order from being placed.
    services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::DailyShop,
                                                   {this, &DailyShopBtn::Order});
  }

  void RefresStatus() {
    const kit::View card(object);
    ShowGoods(card);
    card.SetPicture({}, Offer().isItemAvail() ? "kit/card_done" : "kit/card");
    card.Show("Done", Offer().isItemAvail());
    card.Show("Buy", !Offer().isItemAvail());
    if (Offer().buyType == BuyType::Custome1) return ShowFreeUses(card);
    card.Get<kit::PriceButton>("Buy").SetPrice(Offer().Currency(), Offer().cost);
    card.Show("Buy/Icon", false);  // here the currency stands behind the price
    card.SetText("Buy/Text", engine::Format("{0:N0}<size=38><sprite={1}></size>", Offer().cost,
                                            Offer().buyType == BuyType::Gem ? 1 : 0));
  }

  void Created() override { Daily::Changed().Add(this, &DailyShopBtn::RefresStatus); }
  void Start() override { RefresStatus(); }
  void Update() override {
    if (Offer().buyType != BuyType::Custome1) return;
    const bool isReady = Daily::GetCoundown() < 1;
    // The picture is set only when readiness flips, not on each frame. As looksReady starts true,
    // a card that rests from the beginning is switched off by its first Update.
    if (std::exchange(looksReady, isReady) != isReady)
      kit::View(object).SetPicture("Buy", isReady ? "ui/button_yes" : "ui/button_off");
  }

 private:
  // The reference is fetched anew at each use. Don't hold it across a co_await, as the slot may
  // hold another offer by then.
  const DailyShopReward& Offer() const { return Daily::GetSlotConfig(slot); }

  std::pair<ItemType, std::string> GoodsShown() const {  // a recipe's type, an item's id
    return {Offer().eRecipeName, Offer().itemData.value_or(ships::ItemData()).id};
  }

  engine::Routine Confirmed(std::pair<ItemType, std::string> goods) {
    // Waits until the store is not about to change, then checks everything again, since the slot
    // may have been used or refilled after the question was put. Changed goods are refused before
    // the price is looked at, so the player doesn't pay for something else.
    co_await WaitFor([] { return !Daily::MayChange(); });
    if (Offer().isItemAvail() || !RequireOnline()) co_return;
    if (goods != GoodsShown() || Daily::MayChange())
      ToastManager::Refuse(engine::Texts::Of("daily-store-refused"));
    else if (Offer().IsAffordable())
      Request();
    else
      ToastManager::Refuse(engine::Texts::Of("daily-store-no-" + engine::NameOf(Offer().Currency())));
  }
  void Request() {
    if (RequireOnline()) Order();
  }
  void Order() {
    if (const auto asked = Daily::RequestBuySlot(slot)) Run(ShowWhatComes(*asked));
    RequireOnline();  // the line may have ended during a video: then its gems come after the next login
  }
  engine::Routine ShowWhatComes(Asked<protocol::RequestBuyDailyShop> bought) {
    // An answer whose s is not 0 counts as a refusal. If no answer came, nothing is said here.
    co_await kit::ClaimFlow::ShowWhatComes(bought);
    if (bought && bought->s != 0) ToastManager::Refuse(engine::Texts::Of("daily-store-refused"));
  }

  void ShowGoods(kit::View card) const {
    // In the order of eRecipeName, which counts from 1: the value 3 takes index 2,
    // "lbl-armorrecipe". A new kind of recipe needs its name here at the matching place.
    constexpr const char* kRecipeNames[] = {"lbl-weaponrecipe", "lbl-energyrecipe", "lbl-armorrecipe",
                                            "lbl-chiprecipe", "lbl-wingrecipe"};
    const auto goods = Offer().Goods();
    const auto& item = Offer().itemData;
    card.Show("Goods", goods.has_value());
    card.Show("Item", item.has_value());
    if (item) {
      card.Get<kit::EquipmentUiInfo>("Item").Setup(*item);
      card.SetText("Name", kit::KeyOrText(ships::EquipmentDataSOProvider::GetItemNameStr(item->name)));
    } else if (goods) {
      const bool isRecipe = Offer().dailyShopRewardType == DailyShopRewardType::Recipe;
      card.Get<kit::ItemInfoIcon>("Goods").Set(*goods);
      // Copied into the click handler, which runs long after this method has returned.
      const kit::ItemInfoChoice about{goods->rewardItem};
      card.OnClick("Goods",
                   {object, [about] { CanvasPopup::instance()->Show("ShowDialogItemInfo", about); }});
      card.SetText("Name", isRecipe
                               ? engine::Wording::Key(kRecipeNames[static_cast<int>(Offer().eRecipeName) - 1])
                               : rewards::GetRewardName(goods->rewardItem));
    }
  }

  void ShowFreeUses(kit::View card) const {
    const bool isResting = Daily::GetCoundown() >= 1;
    // Shows the uses left: with iBuyMax 5 and iBuyTime 2 the text gets 3. The icon appears from
    // the second use on, in step with Watch, which gives the first one without a video.
    card.SetText("Buy/Text", engine::Wording::Key("daily-store-free", Offer().iBuyMax - Offer().iBuyTime));
    card.Show("Buy/Icon", Offer().iBuyTime > 0);
    card.Get<kit::Badge>("Badge").Show(!Offer().isItemAvail());
    card.Show("Rest", isResting);
    if (isResting) card.Get<kit::Countdown>("Rest").For(TimeSpan::Seconds(Daily::GetCoundown()));
  }

  bool looksReady = true;
};
DESCRIBE(DailyShopBtn, slot, Buy, Watch, RefresStatus);

void DailyShopUI::Created() { Daily::Changed().Add(this, &DailyShopUI::ShowRefreshTime); }

void DailyShopUI::Init() {
  // Only the cards are drawn by hand here. On later changes they redraw themselves through their
  // own listeners.
  for (DailyShopBtn* card : object->AllBelow<DailyShopBtn>()) card->RefresStatus();
  ShowRefreshTime();
}

void DailyShopUI::ShowRefreshTime() {
  const kit::View page(object);
  page.Show("Refresh", Daily::GetTargetTime() > TimeFromToGoogle::Instance()->Now());
  auto& left = page.Get<kit::Countdown>("Refresh");
  left.format = &RefreshText;
  left.Until(Daily::GetTargetTime());
}
DESCRIBE(DailyShopUI, ShowRefreshTime);

namespace {
// Holds the shop back until the day's store has been read.
engine::Routine OpenWithDailyStore(std::function<void()> goOn) {
  // Taken before the wait, so that it can tell afterwards whether the opening is still wanted.
  const kit::StillHere stillHere("ShowDialogIAP");
  if (!Daily::IsInitialized()) Daily::Init();
  co_await WaitFor(&Daily::IsInitialized);
  if (!stillHere()) co_return;
  // Asked once more after the wait: without a store, goOn is not called, the shop stays closed and
  // SayOffline runs instead.
  Daily::IsInitialized() ? goOn() : SayOffline();
}
// The name must match the one given to CanvasPopup's Show, or the shop opens without this wait.
const BeforeShow dailyStoreRead("ShowDialogIAP",
                                [](auto goOn) { CanvasPopup::instance()->Run(OpenWithDailyStore(goOn)); });
}  // namespace

}  // namespace game::shop
