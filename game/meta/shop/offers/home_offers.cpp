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
  // Both handlers end in CheckReShowPackInHome. The first filters by pack, while the second
  // ignores the id it gets, as any frozen pack purchase changes the layout.
  void Start() override {
    InAppManager::Events().handleBuyPack.Add(this, &HomeOfferButtons::ListnerBuyPack);
    InAppManager::Events().handleBuyPackFrozen.Add(this, [this](ShopID) { CheckReShowPackInHome(); });
    LayOut();  // what the home has opened with stays where it is
  }

  // LayOut has to come first: it hides or shows the buttons and sets each frame's resting place.
  // The slide below then takes the frame's current y as its target and starts from 100.
  void CheckReShowPackInHome() {
    LayOut();
    const kit::View parts(object);
    FadeGroup& market = parts.Get<FadeGroup>("BlackMarket");
    UIExtension::DisAppearNow(market);
    UIExtension::Appear(market);
    for (const char* corner : {"FrameBotRight", "FrameBotLeft"}) {
      Frame& frame = parts.Get<Frame>(corner);
      engine::Tween(frame).To(engine::kAnchoredY, frame.AnchoredPosition().y, 0.5f).From(100.f);
    }
  }

 private:
  static constexpr engine::Vec2 kUpperPlace{82.8f, -49}, kLowerPlace{82.8f, -140};

  // Reads the offers afresh and may be called again at any time. Running routines are stopped
  // before new ones replace them, so two countdowns never write the same note.
  void LayOut() {
    const InappPackReqManager& offers = *InappPackReqManager::Instance();
    const bool hasMarket = MysticShopManager::IsOpen();
    const bool hasFrozenPack = offers.isFrozenPackBuyAvail();
    const kit::View parts(object);
    parts.Show("FrameBotRight", hasMarket || hasFrozenPack);
    parts.Show("FrozenPack", hasFrozenPack);
    parts.Show("BlackMarket", hasMarket);

    const auto isOnSale = [](ButtonPackStatus sale) { return sale.isActive && sale.isBuyAvail; };
    // The check for the day's end is started only with the market open and at least one daily sale
    // both active and still buyable.
    if (hasMarket && std::ranges::any_of(offers.GetDailySaleIndexActive(), isOnSale)) {
      dailySale.Stop();
      dailySale = Run(CheckAtDaysEnd());
    }
    frozenPack.Stop();
    if (hasFrozenPack) frozenPack = Run(CountDownFrozenPack());

    // With both buttons on, the frozen pack sits at y -49 and the market 91 below it at -140, and
    // the right frame rises from 203 to 295 to make room. A button on its own takes the upper
    // place.
    const bool isStacked = hasMarket && hasFrozenPack;
    parts.Get<Frame>("FrozenPack").SetAnchoredPosition(kUpperPlace);
    parts.Get<Frame>("BlackMarket").SetAnchoredPosition(isStacked ? kLowerPlace : kUpperPlace);
    parts.Get<Frame>("FrameBotRight").SetAnchoredPosition({-140, isStacked ? 295.f : 203.f});
    parts.Get<Frame>("FrameBotLeft").SetAnchoredPosition({140, 203});
  }

  // A purchase outside this list leaves the buttons as they are.
  void ListnerBuyPack(ShopID pack) {
    using enum ShopID;
    for (const ShopID known : {starterpack1, starterpack2, starterpack3, dailysale1, dailysale2}) {
      if (pack == known) CheckReShowPackInHome();
    }
  }

  // The day's end is fixed as a moment at the start and compared with the clock each second. The
  // wait comes before the comparison, so even with no seconds left the layout is redone a second
  // later, not at once.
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
      // The time left is asked for again on each pass instead of being counted down here, so late
      // wake-ups don't add up to an error.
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
  // Below 7 the button stays hidden. From 7 on it shows until the reward is claimed, and the badge
  // appears only in the Unclaimed state.
  hub.ShowButton(home::Entry::FirstPurchase,
                 state != InAppManager::FirstPurchase::Claimed &&
                     progress::LevelDataRuntime::GetLevelPassNormal() >= kFirstPurchaseFrom);
  home::SetBadge(home::Entry::FirstPurchase, state == InAppManager::FirstPurchase::Unclaimed);
  // GetOrAdd keeps a repeated Offers moment from attaching a second component, which would answer
  // each purchase twice.
  hub.Owner().object->GetOrAdd<HomeOfferButtons>();
});

}  // namespace
}  // namespace game::shop
