// The offer buttons of the fleet's home: black market, frozen pack, piggy bank and first purchase's reward.
#include "engine/tween/tween.h"
#include "engine/ui/properties.h"
#include "game/core/time/time_texts.h"
#include "game/core/ui/ui_extension.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/shop/mystic/mystic_shop_manager.h"
#include "game/state/shop/offers/offer_packs.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::shop {

// Lays out the two frames in the bottom corners. It joins the hub once the packs are known.
class HomeOfferButtons : public engine::Component {
 public:
  void Start() override {
    InAppManager::Events().handleBuyPack.Add(this, &HomeOfferButtons::ListnerBuyPack);
    InAppManager::Events().handleBuyPackFrozen.Add(this, [this](ShopID) { CheckReShowPackInHome(); });
    CheckReShowPackInHome();
  }

  void CheckReShowPackInHome() {
    const InappPackReqManager& offers = *InappPackReqManager::Instance();
    const bool hasMarket = MysticShopManager::IsOpen();
    const bool hasFrozenPack = offers.isFrozenPackBuyAvail();
    const int packonFrameRight = hasMarket + hasFrozenPack;
    const kit::View parts(object);
    parts.Show("FrameBotRight", packonFrameRight > 0);
    parts.Show("FrozenPack", hasFrozenPack);
    parts.Show("BlackMarket", hasMarket);

    FadeGroup& market = parts.Get<FadeGroup>("BlackMarket");
    UIExtension::DisAppearNow(market);
    if (hasMarket) UIExtension::Appear(market);
    const auto isOnSale = [](ButtonPackStatus sale) { return sale.isActive && sale.isBuyAvail; };
    if (hasMarket && std::ranges::any_of(offers.GetDailySaleIndexActive(), isOnSale)) {
      dailySale.Stop();
      dailySale = Run(CheckAtDaysEnd());
    }
    frozenPack.Stop();
    if (hasFrozenPack) frozenPack = Run(CountDownFrozenPack());

    const bool isStacked = packonFrameRight == 2;
    parts.Get<Frame>("FrozenPack").SetAnchoredPosition(kUpperPlace);
    parts.Get<Frame>("BlackMarket").SetAnchoredPosition(isStacked ? kLowerPlace : kUpperPlace);
    parts.Get<Frame>("PiggyBank").SetAnchoredPosition(kUpperPlace);
    Raise(parts.Get<Frame>("FrameBotRight"), -140, isStacked ? kRisenForTwo : kRisenForOne);
    Raise(parts.Get<Frame>("FrameBotLeft"), 140, kRisenForOne);
  }

 private:
  static constexpr engine::Vec2 kUpperPlace{82.8f, -49}, kLowerPlace{82.8f, -140};
  static constexpr float kRisenForOne = 203, kRisenForTwo = 295;

  void ListnerBuyPack(ShopID pack) {
    using enum ShopID;
    for (const ShopID known : {starterpack1, starterpack2, starterpack3, dailysale1, dailysale2}) {
      if (pack == known) CheckReShowPackInHome();
    }
  }

  static void Raise(Frame& frame, float x, float toY) {
    frame.SetAnchoredPosition({x, 100});
    engine::Tween(frame).To(engine::kAnchoredY, toY, 0.5f);
  }

  engine::Routine CheckAtDaysEnd() {
    const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
    const DateTime end = clock.Now() + TimeSpan::Seconds(VelmUtil::GetSecondsToEndDay());
    do co_await engine::RealSeconds(1);
    while (clock.Now() < end);
    dailySale = {};  // else the check would stop this routine
    CheckReShowPackInHome();
  }

  engine::Routine CountDownFrozenPack() {
    co_await engine::Seconds(0.7f);
    for (;; co_await engine::RealSeconds(1)) {
      const TimeSpan left = TimeSpan::Seconds(InappPackReqManager::Instance()->FrozenPackLeft());
      if (left.ticks == 0) break;
      home::Hub::Now()->SetNote(home::Entry::FrozenPack,
                                engine::Texts::Of("time-days-clock", left.Day(), left.Text("hh:mm:ss")));
    }
    frozenPack = {};  // else the check would stop this routine
    CheckReShowPackInHome();
  }

  engine::RunningRoutine dailySale, frozenPack;
};
DESCRIBE(HomeOfferButtons, CheckReShowPackInHome);

namespace {

const home::AtMoment offerButtons(home::Moment::Offers, [](home::Hub& hub) {
  constexpr int kFirstPurchaseFrom = 7;
  hub.OnClick(home::Entry::FirstPurchase,
              {&hub.Owner(), [] { CanvasPopup::instance()->Show("ShowDialogFirstIAPReward"); }});
  const InAppManager::FirstPurchase state = InAppManager::FirstPurchaseState();
  hub.ShowButton(home::Entry::FirstPurchase,
                 state != InAppManager::FirstPurchase::Claimed &&
                     progress::LevelDataRuntime::GetLevelPassNormal() >= kFirstPurchaseFrom);
  home::SetBadge(home::Entry::FirstPurchase, state == InAppManager::FirstPurchase::Unclaimed);
  hub.Owner().object->GetOrAdd<HomeOfferButtons>();
});

}  // namespace
}  // namespace game::shop
