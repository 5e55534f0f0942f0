// The shop's sections that sell chests: the rare and the mythical chest, and the seasonal set chest.
#include "engine/draw/properties.h"
#include "game/core/time/time_texts.h"
#include "game/net/login/login.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/top_bar/tips.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

using engine::Wording;

// Needs the videos of both chests, so the tip stays away while either one is cooling down.
static const kit::TopBarTipManager::Ready freeChestNotice(kit::TipGoType::Chest, [] {
  return ChestManager::ChestRareAdAvailable() && ChestManager::ChestMythAdAvailable();
});

// What both sections do: check an order, send it, and play its chests one after the other.
class ChestSeller : public engine::Component {
 protected:
  virtual void ShowOutcome() = 0;                // after each opening's request
  virtual void ShowClosed(const ChestOrder&) {}  // after each chest's show
  kit::View Parts() const { return object; }

  // The connection is checked first, so an offline player gets no message about gems or keys.
  static bool Accepts(const ChestOrder& order) {
    if (!RequireOnline()) return false;
    const bool canPay = ChestManager::CanPay(order);
    if (!canPay)
      ToastManager::Refuse(engine::Texts::Of(order.pay == ChestPay::Gem ? "chest-no-gem" : "chest-no-key"));
    return canPay;
  }
  void Sell(const ChestOrder& order) {
    // IsFree comes first, so a click during another opening is dropped without a toast.
    if (IsFree() && Accepts(order)) Run(OpenAndShow(order));
  }
  // The token made here is dropped at once: this only tests whether a claim could begin.
  // OpenAndShow begins its own and holds it.
  bool IsFree() const { return !showing.On() && BeginClaim(); }
  // The order is taken by value, since the routine outlives the temporary that a button handler
  // passes in.
  engine::Routine OpenAndShow(ChestOrder order) {
    const engine::Token claim = BeginClaim();
    co_await ChestManager::Get().Open(order);
    // From here until the routine ends IsFree is false, so no other order of this section starts
    // between two shows.
    const engine::Token busy = showing.Ask();
    ShowOutcome();
    // An empty queue after the request means that no chest came, and it is reported as being
    // offline.
    if (ChestManager::Get().ChestOpenInQueue() == 0) SayOffline();
    // Another purchase's goods may lie over the shop by now.
    const auto isShopFree = [shop = object->GetAbove<BasePopupUI>()] {
      const BackSystem& back = *BackSystem::Instance();
      return back.Top() == shop && !back.isLock();
    };
    // The next show begins while the last one fades, so the shop does not flash up between them.
    while (ChestManager::Get().ChestOpenInQueue() > 0) {
      co_await engine::Until(isShopFree);
      // Set before the popup is shown. Set afterwards, it could overwrite the false of a popup
      // that closed at once, and the wait below would not end.
      isPlaying = true;
      // TakeNextShow has to shorten the queue, since the loop runs until the count is 0.
      const engine::Outcome shown =
          CanvasPopup::instance()->Show("ShowChestOpenPopUp", ChestManager::Get().TakeNextShow(),
                                        {.closed = {this, [this] { isPlaying = false; }}});
      // If the popup cannot be shown the loop stops, and the chests that are left stay in the
      // queue.
      if (!co_await shown) break;
      while (isPlaying) co_await engine::NextTick();
      ShowClosed(order);
    }
  }

 private:
  static engine::Token BeginClaim() { return kit::ClaimFlow::Begin(kit::ClaimFlow::Server::MustHear); }

  engine::Block showing;
  bool isPlaying = false;
};

class ChestPopUpController : public ChestSeller {
 public:
  // Start puts these prices on the buttons and the orders carry the same fields, so the label and
  // the order agree.
  int priceNormalChest = 0, priceMythChest = 0, price10MythChest = 0;

  void OnChestKey1BtnClick() { Sell({ChestBox::Rare, 1, ChestPay::Key}); }
  void OnChestGem1BtnClick() { Sell({ChestBox::Rare, 1, ChestPay::Gem, priceNormalChest}); }
  void OnChestAd1BtnClick() { SellForVideo(ChestBox::Rare, services::VideoPosOls::OpenRareChest); }
  void OnChestKey2BtnClick() { Sell({ChestBox::Mythical, 1, ChestPay::Key}); }
  void OnChestGem2BtnClick() { Sell({ChestBox::Mythical, 1, ChestPay::Gem, priceMythChest}); }
  void OnChestAd2BtnClick() { SellForVideo(ChestBox::Mythical, services::VideoPosOls::OpenMythChest); }
  void OpenMyth10() {
    const ChestOrder order{ChestBox::Mythical, 10, ChestPay::Gem, price10MythChest};
    // Checked once before the question and again by Sell after the answer, since gems or
    // connection may have changed while the dialog was open.
    if (!Accepts(order)) return;
    CanvasPopup::instance()->ShowDialogConfirm(Wording::Key("lbl-notice"),
                                               Wording::Key("chest-confirm-ten", price10MythChest),
                                               {this, [this, order] { Sell(order); }});
  }
  void InfoRare() { CanvasPopup::instance()->Show("ShowChestInfoNormal"); }
  void InfoMyth() { CanvasPopup::instance()->Show("ShowChestInfoMyth"); }
  // The rare chest swaps its key and gem buttons, depending on whether a key is owned. The
  // mythical one keeps its key button in view and greys it out at zero.
  void CheckKeys() {
    const int rareKeys = ChestManager::ChestRareCount();
    Parts().Show("RareChest/Key", rareKeys > 0);
    Parts().Show("RareChest/Gems", rareKeys < 1);
    Parts().SetText("RareChest/Key", engine::Format("{0}/1", rareKeys));
    Parts().SetText("MythChest/Key", engine::Format("{0}/1", ChestManager::ChestMythCount()));
    engine::GreyOut(Parts().Find("MythChest/Key"), ChestManager::ChestMythCount() > 0 ? 0 : 1);
  }
  // Start uses another wording for the same number; this one takes over once a mythical chest's
  // show has closed.
  void UpdateUi() { ShowCounter("chest-open-mythical"); }

  void Start() override {
    Parts().Get<kit::PriceButton>("RareChest/Gems").SetPrice(RewardItem::Gem, priceNormalChest);
    Parts().Get<kit::PriceButton>("MythChest/Gems").SetPrice(RewardItem::Gem, priceMythChest);
    Parts().Get<kit::PriceButton>("OpenTen").SetPrice(RewardItem::Gem, price10MythChest);
    ShowCounter("chest-get-mythical");
  }
  void Enabled() override { Run(CountDown()); }

 private:
  void ShowOutcome() override {
    CheckKeys();
    ShowVideos();
  }
  void ShowClosed(const ChestOrder& order) override {
    // Runs after each chest, so during an order of ten the text is refreshed between the shows.
    if (order.box == ChestBox::Mythical) UpdateUi();
  }
  void ShowCounter(const char* key) {
    Parts().SetText("MythChest/About", Wording::Key(key, ChestManager::Get().ChestsToMythical()));
  }

  void ShowVideos() {
    for (const auto& [name, box] :
         {std::pair{"RareChest", ChestBox::Rare}, {"MythChest", ChestBox::Mythical}}) {
      const kit::View card(&Parts().Find(name));
      const int left = ChestManager::SecondsToVideo(box);
      // The button and the waiting text exclude each other: with 1 second left the text still
      // shows, and at 0 the button does.
      card.Show("Video", left < 1);
      card.Show("FreeIn", left >= 1);
      if (left >= 1)
        card.SetText("FreeIn", Wording::Key("chest-free-in", TimeExtension::ConvertSecondToDHMString(left)));
    }
  }
  // The keys too, since a reply after its time-out still takes one.
  engine::Routine CountDown() {
    for (;;) {
      // ShowOutcome is the refresh after a purchase as well, so the timer and a finished request
      // draw the cards in the same way.
      ShowOutcome();
      co_await engine::RealSeconds(1);
    }
  }

  void SellForVideo(ChestBox box, services::VideoPosOls placement) {
    const ChestOrder order{box, 1, ChestPay::Video};
    // Both checks come before the video. Once it has been watched the order goes straight to
    // OpenAndShow, without passing Accepts again.
    if (IsFree() && Accepts(order))
      services::AdsManager::Instance()->ShowVideoAds(placement,
                                                     {this, [this, order] { Run(OpenAndShow(order)); }});
  }
};
DESCRIBE(ChestPopUpController, priceNormalChest, priceMythChest, price10MythChest, OnChestKey1BtnClick,
         OnChestGem1BtnClick, OnChestAd1BtnClick, OnChestKey2BtnClick, OnChestGem2BtnClick,
         OnChestAd2BtnClick, OpenMyth10, InfoRare, InfoMyth);

// Sells the set chest through the shared selling steps and runs a showcase of its images beside
// it. It does not override ShowClosed, so its text is refreshed after the request and not between
// the shows of a ten.
class ContentSetController : public ChestSeller {
 public:
  // With these defaults ten chests cost 2680 instead of the 3000 for ten single ones.
  int price1 = 300, price10 = 2680;
  std::vector<Ref<engine::Image>> sets;  // the showcase; their material has "_DotFade"

  void OnOpen1BtnClick() { Sell({ChestBox::Set, 1, ChestPay::Gem, price1}); }
  void OnOpen10BtnClick() { Sell({ChestBox::Set, 10, ChestPay::Gem, price10}); }
  void OnInfoBtnClick() { CanvasPopup::instance()->Show("ShowSetWinterChestInfo"); }
  void OnDetailBtnClick() { CanvasPopup::instance()->Show("ShowSetWinterDetailInfo"); }
  void UpdateUI() {
    // Both distances go into one text; isSetOpened only chooses its wording.
    const auto [toMythical, toS] = ChestManager::Get().SetChestsToMythicalAndS();
    Parts().SetText("Guarantee",
                    Wording::Key(ChestManager::Get().isSetOpened ? "chest-set-get" : "chest-set-guaranteed",
                                 toMythical, toS));
  }

  void Start() override {
    Parts().Get<kit::PriceButton>("OpenOne").SetPrice(RewardItem::Gem, price1);
    Parts().Get<kit::PriceButton>("OpenTen").SetPrice(RewardItem::Gem, price10);
    Parts().Get<kit::Countdown>().For(engine::TimeSpan::Seconds(ChestManager::Get().GetData().tE));
  }
  void Enabled() override {
    // Refreshed at each enabling, since the numbers may have changed while the section was off.
    ShowOutcome();
    Run(Showcase());
  }

 private:
  void ShowOutcome() override { UpdateUI(); }

  static engine::RunningTween DotFade(engine::Image& piece, float from, float to) {
    // The start value is written directly as well as given to the tween, so a piece that was just
    // switched on does not appear with an older value before the first step.
    piece.own.Set("_DotFade", from);
    return engine::Tween(piece)
        .From(from)
        .To(engine::MaterialFloat("_DotFade"), to, 1)
        .Ease(engine::Ease::Linear);
  }
  // Each image takes five seconds: one to fade in, three standing, one to fade out. The remainder
  // leads back to the start, so three images run 0, 1, 2, 0. The list needs at least one image,
  // since it is indexed and divided by its size.
  engine::Routine Showcase() {
    for (size_t shown = 0;; shown = (shown + 1) % sets.size()) {
      // Exactly one image is active at a time, and the change happens while the fade value is 0.
      for (size_t i = 0; i < sets.size(); ++i) sets[i]->object->SetActive(i == shown);
      co_await DotFade(*sets[shown], 0, 4);
      co_await engine::RealSeconds(3);
      co_await DotFade(*sets[shown], 4, 0);
    }
  }
};
DESCRIBE(ContentSetController, price1, price10, sets, OnOpen1BtnClick, OnOpen10BtnClick, OnInfoBtnClick,
         OnDetailBtnClick);

}  // namespace game::ships
