// The lucky spin's screen: the normal and the mythic wheel side by side. A prize is the player's before its
// wheel starts, so the screen keeps it out of what it shows until the wheel stands.
#include "engine/value/format.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/liveops/spin/spin_base.h"
#include "game/net/login/login.h"
#include "game/net/session/web_socket_manager.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/rewards/shop_choice.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/top_bar/tips.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/kit/widgets/spin_bar.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::liveops {

// The spin buttons lead to PayAndSpin, directly or after a video. It checks the payment, takes the
// finished result from LuckySpin and runs Play. While Play runs, UpdateUI subtracts unseenPrizes
// from the balances and turnsToCome from the mythic count; a filled unseenPrizes also blocks
// another spin.
class SpinController : public SpinBase {
  using enum SpinType;
  using Payment = LuckySpin::Payment;
  using Refusal = LuckySpin::Refusal;
  using Wording = engine::Wording;

 public:
  Ref<PrizeWheel> mythSpinPanel;
  Ref<engine::Frame> spinsTabsRect;
  Ref<engine::SceneObject> preventMythSpin,
      btns;  // of the mythic page, which takes no touch before the start
  Ref<BasePopupUI> infoPanel, infoMythPanel;
  Ref<engine::FadeGroup> spinCombo;
  Ref<engine::SceneObject> cloneDes, clonePos;  // the ten results' places, and the parent of their cells
  engine::TemplateRef comboCellLook, oddsLook;

  void SpinBtn() { PayAndSpin(SpinNormal, Payment::Ticket); }
  void FreeSpinBtn() { PayAndSpin(SpinNormal, Payment::Free); }
  void AdSpinBtn() { WatchVideo(SpinNormal); }
  void GemSpinBtn() { PayAndSpin(SpinNormal, Payment::Gems); }
  void SpinCommon() { PayAndSpin(SpinNormal, Payment::None); }
  void MythTicketSpin() { PayAndSpin(SpinMyth, Payment::Ticket); }
  void MythGemSpin() { PayAndSpin(SpinMyth, Payment::Gems); }
  void MythGem10Spin() { PayAndSpin(SpinMyth, Payment::TenForGems); }
  void MythSpinAd() { WatchVideo(SpinMyth); }
  void ShowInfo() { ShowOdds(*infoPanel, SpinNormal); }
  void ShowMythInfo() { ShowOdds(*infoMythPanel, SpinMyth); }
  void OnBtnLockMysticClick() { ToastManager::Refuse(engine::Texts::Of("spin-myth-locked")); }
  void ResetSpin() { SpinManager::ResetSpin(); }
  void ClaimProgress(SpinType wheel, int index) {
    // The status is asked again at the click, so a chest that is not reached or already taken does
    // nothing.
    if (SpinManager::GetRewardProgressStatus(wheel, index) != SpinManager::ProgressStatus::Claimable) return;
    kit::ClaimFlow::Claim({.rewards = {SpinManager::ProgressReward(wheel, index)},
                           .dialog = kit::ClaimFlow::Dialog::Bigger,
                           .taken = {this, [=] { SpinManager::MarkProgressClaimed(wheel, index); }}});
    // Marking waits for the flow's taken callback. If that comes later than this call, the refresh
    // of each second shows it.
    UpdateUI();
  }

  // The page that has slid out is switched off.
  void ShowTab(int tab) {
    const SpinType wheel = static_cast<SpinType>(tab);
    // The page has to be on before the strip moves, or it would slide in unseen.
    Page(wheel).Show("", true);
    // A fresh Progress has -1 spins, which matches no real count, so the UpdateUI that follows
    // sets the bar again.
    shownProgress[tab] = {};
    UpdateUI();
    // The strip moves left by one screen width per tab: with a width of 1080, tab 1 rests at -1080
    // and tab 0 at 0.
    engine::Tween(spinsTabsRect)
        .To(engine::kAnchoredX, -tab * Get<engine::Frame>()->Width(), 0.5f)
        .InRealTime()
        .OnEnd(this, [this, wheel] { Page(wheel == SpinNormal ? SpinMyth : SpinNormal).Show("", false); });
  }

  void Created() override {
    SpinBase::Created();
    for (const SpinType wheel : {SpinNormal, SpinMyth}) {
      WheelOf(wheel)->Fill(LuckySpin::Gifts(wheel));
      // The capture copies the index and then raises it, so each chest button keeps its own
      // number.
      for (int index = 0; const auto& button : Page(wheel).Get<kit::ProgressBarSpin>().rewardButtons)
        button->onClick.Add(this, [this, wheel, reward = index++] { ClaimProgress(wheel, reward); });
    }
    Page(SpinNormal).SetText("Gems", engine::Format("{0:N0}", LuckySpin::kSpinCostGem));
    Page(SpinMyth).SetText("Gems", engine::Format("{0:N0}", LuckySpin::kSpinMythCostGem));
    Page(SpinMyth).SetText("Ten", engine::Format("{0:N0}", LuckySpin::kTenSpinsCostGem));
    Page(SpinMyth).Show("Locked", LuckySpin::IsMythLocked());
  }
  void Start() override {
    preventMythSpin->SetActive(false);
    btns->SetActive(true);
    // The mythic page waits one width to the right, just where the slide of ShowTab brings it into
    // view.
    Page(SpinMyth).Get<engine::Frame>().SetAnchoredPosition({Get<engine::Frame>()->Width(), 0});
    Page(SpinMyth).Show("", false);
  }
  // The caller's first number is replaced by 0, and timeAppear is passed on. Declaring this
  // overload hides the base's others, so the using line brings them back.
  void OpenPopup(float, float timeAppear) override { SpinBase::OpenPopup(0, timeAppear); }
  using SpinBase::OpenPopup;
  void Opened() override {
    UpdateUI();
    // The cooldown texts are computed anew in UpdateUI, so they move only as often as this
    // repeats.
    Every(1, &SpinController::UpdateUI, engine::TimeKind::Real);
  }

 private:
  kit::View Page(SpinType wheel) const {
    return spinsTabsRect->object->Find(wheel == SpinNormal ? "NormalPage" : "MythPage");
  }
  Ref<PrizeWheel> WheelOf(SpinType wheel) const {
    return wheel == SpinNormal ? skeletalPanel : mythSpinPanel;
  }

  // --- What it shows ---

  int Seen(RewardItem kind, int owned) const {
    // The owned number already includes the prizes. With 130 gems owned and prizes of 50 and 30
    // unseen, it gives 50.
    for (const rewards::RewardBonus& prize : unseenPrizes)
      owned -= prize.rewardItem == kind ? prize.amount : 0;
    return owned;
  }

  void UpdateUI() {
    const int tickets = Seen(RewardItem::SpinTicket, SpinManager::SpinTicket());
    const int mythTickets = Seen(RewardItem::MythSpinTicket, SpinManager::MythSpinTicket());
    const kit::View header = &kit::View(object).Find("Corner"), normal = Page(SpinNormal);
    header.SetText("Tickets", engine::Format("x{0}", tickets));
    header.SetText("Balance", engine::Format("{0:N0}", Seen(RewardItem::Gem, CurrencyDataSystem::Gem())));

    // Below 1 the free spin is ready and hides the video and gem buttons; gems are offered only
    // without a ticket. With 40 seconds left and no ticket the page shows Video, Gems and Note;
    // with two tickets it shows Video, Ticket and Note.
    const int freeIn = SpinManager::Cd();
    normal.Show("Free", freeIn < 1);
    normal.Show("Video", freeIn >= 1);
    normal.Show("Gems", freeIn >= 1 && tickets < 1);
    normal.Show("Ticket", tickets > 0);
    normal.SetText("Ticket", engine::Format("{0}/1", tickets));
    normal.Show("Note", freeIn >= 1);
    normal.SetText("Note", Wording::Key("spin-next-free", Clock(freeIn)));
    ShowVideoButton(SpinNormal, SpinManager::CdAdBtn());
    ShowProgress(SpinNormal, SpinManager::SpinTimesInOneDay(SpinNormal));

    // A purchase of ten is counted in full before its first turn. With 12 spins today and 9 turns
    // to come this gives 3, so the bar and the remaining number move turn by turn.
    const int mythSpins = std::max(0, SpinManager::SpinTimesInOneDay(SpinMyth) - turnsToCome);
    Page(SpinMyth).SetText("Ticket", engine::Format("{0}/1", mythTickets));
    using enum Payment;
    // WhyNot yields a reason when the payment would be refused, so each button is grey on the same
    // rule that PayAndSpin applies to the click.
    for (const auto& [button, payment] : {std::pair("Ticket", Ticket), {"Gems", Gems}, {"Ten", TenForGems}})
      engine::GreyOut(Page(SpinMyth).Find(button), LuckySpin::WhyNot(SpinMyth, payment) ? 1 : 0);
    Page(SpinMyth).SetText(
        "Note", Wording::Key("spin-remaining", std::max(0, LuckySpin::kMythSpinsADay - mythSpins)));
    ShowVideoButton(SpinMyth, SpinManager::CdAdMysticBtn());
    ShowProgress(SpinMyth, mythSpins);
  }

  // The second that has begun is not counted.
  static std::string Clock(int seconds) {
    // 90 gives 01 : 29 and 1 gives 00 : 00. The texts made here are shown only while at least one
    // second is left.
    return engine::Format("{0:D2} : {1:D2}", (seconds - 1) / 60, (seconds - 1) % 60);
  }

  void ShowVideoButton(SpinType wheel, int cooldown) const {
    const kit::View button = &Page(wheel).Find("Video");
    const bool isReady = cooldown < 1;
    button.Get<engine::Button>().SetInteractable(isReady);
    button.SetText("Text", (isReady ? engine::Texts::Of("kit-free") : Clock(cooldown)) + " <sprite=4>");
    button.Get<kit::Badge>().Show(isReady);
    button.Show("Waiting", !isReady);
  }

  // Setting the bar starts its chests' pulse anew, so it is left alone while nothing has changed.
  void ShowProgress(SpinType wheel, int spins) {
    using Status = kit::ProgressBarSpin::Status;
    Progress now{.spins = spins};
    for (int index = 0; index < std::ssize(now.statuses); ++index) {
      // The manager's status already counts the whole ten. While turns are to come, a chest that
      // needs 5 spins stays NotReached as long as only 3 are shown, even if it could be claimed by
      // then.
      const bool isToCome =
          turnsToCome > 0 && wheel == SpinMyth && spins < SpinManager::kProgressSpins[index];
      // The cast carries the number over, so both status enums have to keep the same order.
      now.statuses[index] = isToCome
                                ? Status::NotReached
                                : static_cast<Status>(SpinManager::GetRewardProgressStatus(wheel, index));
    }
    // The new state is stored in the same step that returns the old one, which leaves nothing to
    // update after the comparison.
    if (std::exchange(shownProgress[static_cast<int>(wheel)], now) != now)
      Page(wheel).Get<kit::ProgressBarSpin>().Set(now.spins, now.statuses);
  }

  void ShowOdds(BasePopupUI& panel, SpinType wheel) const {
    engine::SceneObject& grid = kit::View(panel.object).Find("Odds");
    // Starts at the number of cells the grid has, so only the first opening builds them. Their
    // gifts and percentages are set once and not refreshed later.
    for (int slot = static_cast<int>(grid.Children().size()); slot < kWheelSlots; ++slot) {
      const kit::View cell = &Clone(*oddsLook, {.parent = &grid});
      cell.Get<kit::ItemInfoIcon>().Set(LuckySpin::Gifts(wheel).at(slot));
      cell.SetText("Percent", engine::Wording::Key(
                                  "percent", engine::Format("{0:N2}", LuckySpin::PercentOf(wheel, slot))));
    }
    panel.OpenPopup();
  }

  // --- Paying ---

  void WatchVideo(SpinType wheel) {
    using services::VideoPosOls;
    // Asked before the video, since the payment is not checked until PayAndSpin runs after it.
    if (!RequireOnline()) return;
    services::TrackingManager::Instance()->SpinSelect("Video");
    services::AdsManager::Instance()->ShowVideoAds(
        wheel == SpinNormal ? VideoPosOls::Spin : VideoPosOls::SpinMystic,
        {this, [this, wheel] { PayAndSpin(wheel, Payment::Video); }});
  }

  void PayAndSpin(SpinType wheel, Payment payment) {
    // The list is filled from the start of Play until the rewards have been shown, so a further
    // click or a finished video is ignored in between.
    if (!unseenPrizes.empty()) return;
    if (const auto refusal = LuckySpin::WhyNot(wheel, payment)) return SayWhy(wheel, *refusal);
    // The result is complete before the wheel moves. Play holds it by shared pointer, which keeps
    // it alive across its waits.
    Run(Play(wheel, LuckySpin::Spin(wheel, payment)));
  }

  void SayWhy(SpinType wheel, Refusal refusal) {
    const auto say = [](const char* key) { ToastManager::Refuse(engine::Texts::Of(key)); };
    switch (refusal) {
      case Refusal::Offline:
        return SayOffline();
      case Refusal::NoTicket:
        return say(wheel == SpinNormal ? "spin-no-ticket" : "spin-no-myth-ticket");
      case Refusal::CoolingDown:
        // A refusal for the cooldown gets no toast; the refreshed page shows the time that is
        // left.
        return UpdateUI();
      case Refusal::NoSpinsLeft:
        return say("spin-none-left");
      case Refusal::NoGems:
        // Only the normal wheel offers the way to the shop when gems are missing; the mythic one
        // just says so.
        if (wheel == SpinMyth) return say("spin-no-gem");
        return CanvasPopup::instance()->ShowDialogConfirm(
            Wording::Key("hangar-more-gem"), Wording::Key("spin-buy-gems"),
            {this, [] { CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{}); }});
    }
  }

  // --- Turning ---

  engine::Routine Play(SpinType wheel, std::shared_ptr<const SpinResult> result) {
    const bool isCombo = result->slots.size() > 1;
    // The strip of results belongs to the mythic wheel. A single mythic spin hides it, and a
    // normal spin leaves it as it is.
    if (wheel == SpinMyth)
      isCombo ? UIExtension::ShowCanvas(spinCombo.Get()) : UIExtension::HideCanvas(spinCombo.Get());
    // Both fields have to be set before the first UpdateUI below, or the balances and the count
    // would give the prizes away.
    unseenPrizes = result->prizes;
    turnsToCome = static_cast<int>(result->slots.size());
    std::vector<engine::Token> noClicks;  // a new one for each turn, since the block times out
    for (int turn = 0; turn < std::ssize(result->slots); ++turn) {
      // Earlier tokens are kept until the last turn, so there is no gap between one turn's block
      // and the next.
      noClicks.push_back(PreventClick().Ask(this));
      // Lowered before the turn, so the spin that is now turning counts as made.
      --turnsToCome;
      UpdateUI();
      co_await Spin(WheelOf(wheel), result->slots[turn]);
      // The slots and prizes of a result run in parallel: prizes[turn] is what lies on
      // slots[turn].
      if (isCombo) Collect(turn, result->prizes[turn], mythSpinPanel->Slot(result->slots[turn]));
      co_await engine::RealSeconds(isCombo ? 0.7f : 0.5f);
    }
    for (engine::SceneObject* place : cloneDes->Children()) place->SetActive(false);
    // Loops over a copy of the list, because destroying a cell may change the parent's own list.
    for (engine::SceneObject* cell : std::vector(clonePos->Children())) Destroy(*cell);
    noClicks.clear();
    // The waiting overlay is raised only if the reply is still out when the wheel stands. The
    // token is held until Play ends.
    const engine::Token overlay =
        result->came.Ended() ? engine::Token() : WebSocketManager::Get().ShowWaiting();
    co_await kit::ClaimFlow::ShowWhatComes(result->came);
    // Cleared only after the reward show, so until then the balances leave the prizes out and
    // PayAndSpin refuses a new spin.
    unseenPrizes.clear();
    UpdateUI();
  }

  // The prize flies from under the pointer to its place in the row of ten.
  void Collect(int turn, const rewards::RewardBonus& prize, const engine::SceneObject& from) const {
    // There has to be a place for each turn, or at() throws.
    engine::SceneObject& place = *cloneDes->Children().at(turn);
    place.SetActive(true);
    engine::SceneObject& cell = Clone(*comboCellLook, {.parent = clonePos.Get()});
    cell.Get<kit::ItemInfoIcon>()->Set(prize);
    // The flight uses world positions, because the cell hangs under another parent than the
    // wheel's slot and the place it flies to.
    engine::Tween(cell)
        .InWorld()
        .From(from.WorldPosition())
        .MoveTo(place.WorldPosition(), 0.35f)
        .Ease(engine::Ease::InOutBack)
        .InRealTime();
  }

  // What a bar was last set with. ShowProgress compares it as a whole, so a change of spins or of
  // one status is enough to set the bar again.
  struct Progress {
    int spins = -1;
    std::array<kit::ProgressBarSpin::Status, 3> statuses{};
    bool operator==(const Progress&) const = default;
  };
  // ShowProgress and ShowTab use the wheel's enum value as the index, so the two wheels have to be
  // 0 and 1.
  Progress shownProgress[2];  // by wheel
  rewards::Rewards unseenPrizes;
  int turnsToCome = 0;  // of ten spins that are counted already
};
DESCRIBE(SpinController, mythSpinPanel, spinsTabsRect, preventMythSpin, btns, infoPanel, infoMythPanel,
         spinCombo, cloneDes, clonePos, comboCellLook, oddsLook, SpinBtn, FreeSpinBtn, AdSpinBtn, GemSpinBtn,
         SpinCommon, MythTicketSpin, MythGemSpin, MythGem10Spin, MythSpinAd, ShowInfo, ShowMythInfo,
         OnBtnLockMysticClick, ResetSpin, ShowTab);

// Both wheels' videos have to be off cooldown; one alone does not raise the notice.
static const kit::TopBarTipManager::Ready spinNotice(kit::TipGoType::Spin, [] {
  return SpinManager::CdAdBtn() <= 0 && SpinManager::CdAdMysticBtn() <= 0;
});

}  // namespace game::liveops
