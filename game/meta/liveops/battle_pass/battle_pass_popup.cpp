// The battle pass's screen, its rows, and the panel that sells the premium pass.
#include "game/core/time/time_texts.h"
#include "game/data/currency/currency_data.h"
#include "game/net/login/login.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/rewards/reward_draws.h"
#include "game/state/rewards/reward_looks.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/kit/arrivals_shown.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/key_or_text.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"
#include "game/ui/popups/widgets/small_widgets.h"

namespace game::liveops {
using BattlePassManager::Track;
using engine::Wording;

// Runs the battle pass screen: a list with a row for each level, the hints at mythical rewards,
// the purchase of a single level, and the panel that sells the premium pass. What is drawn comes
// from the manager's state, and its update event leads to Set, which repaints the header and
// refreshes the rows. A touched slot checks lock, claim and connection in turn before the claim
// flow starts. Rows count from zero and levels from one, so index + 1 is the level throughout.
class BattlePassActivePopUp : public BasePopupUI {
 public:
  void Opened() override {
    shop::InAppManager::GetPrice(kit::View(object).Get<engine::Label>("Buy"), shop::ShopID::battlepass);
  }
  void Buy() {
    // A pass that is already paid is not bought again. The panel closes either way, without
    // waiting for the purchase to end.
    if (!BattlePassManager::Now().isPaid) shop::InAppManager::PurchaseProduct(shop::ShopID::battlepass);
    ClosePopup();
  }
};
DESCRIBE(BattlePassActivePopUp, Buy);

// A hint at a level whose premium reward is a mythical item.
class MythItemBattlePassUI : public engine::Component {
 public:
  Ref<engine::Image> itemImg;
  Ref<engine::Label> itemLvAndNameTxt;
  int index = 0;  // of its row

  void Created() override {
    // The index must be set before creation, since the picture and text are filled in once here.
    // Index 4 reads the premium reward of level 5.
    itemImg->picture = rewards::IconOf(BattlePassManager::RewardOf(index + 1, Track::Paid).rewardItem);
    itemLvAndNameTxt->SetText(Wording::Key("pass-myth", index + 1));
  }
};
DESCRIBE(MythItemBattlePassUI, itemImg, itemLvAndNameTxt, index);

// One level, with its free and its premium slot.
class EachBattlePassReward : public engine::Component {
 public:
  // Raised when the premium slot of level 1 is touched while it is locked.
  engine::Event<> onWantsPass;

  void Show(int shownLevel) {
    // Set first, because IsReached and ShowSlot below read the member and not the parameter.
    level = shownLevel;
    const kit::View row(object);
    row.SetText("Number", std::to_string(level));
    row.SetPicture("Marker", IsReached() ? "passes/hexagon_paid" : "passes/hexagon_locked");
    row.Get<engine::Image>("Rail").color = engine::Palette::Of(IsReached() ? "coin" : "other");
    ShowSlot(&row.Find("Free"), Track::Free);
    ShowSlot(&row.Find("Paid"), Track::Paid);

    // Levels are sold one at a time: at level 7 the row of level 8 carries the button, and it is
    // hidden while a level is being bought.
    const bool isNext = level == BattlePassManager::Now().level + 1;
    row.Show("BuyLevel", isNext && !BattlePassManager::IsBuyingLevel());
    if (isNext)
      row.SetText("BuyLevel", engine::Format("{0:N0}<sprite=3>", BattlePassManager::PriceOfOneLv()));
  }

 private:
  bool IsReached() const { return BattlePassManager::Now().level >= level; }
  bool IsEmpty(Track track) const {
    return BattlePassManager::RewardOf(level, track).rewardItem == RewardItem::none;
  }
  // The free track needs the level alone; the premium track needs the level and the paid pass.
  bool IsLocked(Track track) const {
    return !IsReached() || (track == Track::Paid && !BattlePassManager::Now().isPaid);
  }

  void ShowSlot(kit::View slot, Track track) {
    const bool canClaim = BattlePassManager::CanClaim(level, track);
    // A slot without a reward has nothing to claim, so it counts as claimed once unlocked. On an
    // unpaid pass at level 5, an empty free slot of level 3 is shaded as claimed, while an empty
    // premium one still shows its lock.
    const bool isClaimed = BattlePassManager::IsClaimed(level, track) || (IsEmpty(track) && !IsLocked(track));
    slot.SetPicture({}, canClaim ? "kit/card_ready" : track == Track::Paid ? "kit/card_own" : "kit/card");
    slot.Show("Reward", !IsEmpty(track));
    slot.Show("Crest", IsEmpty(track));
    if (!IsEmpty(track)) slot.Get<kit::ItemInfoIcon>("Reward").Set(BattlePassManager::RewardOf(level, track));
    slot.Show("Rays", canClaim);
    slot.Get<kit::Badge>("Badge").Show(canClaim);
    slot.Show("Shade", isClaimed);
    slot.Show("Claimed", isClaimed);
    slot.Show("Lock", IsLocked(track));
    // The track is fixed in the handler, but the level is read at the touch, so a row that was
    // shown again for another level acts on that one.
    slot.OnClick({}, {this, [this, track] { Touch(track); }});
  }

  void Touch(Track track) {
    const auto say = [](const char* key) { ToastManager::Refuse(engine::Texts::Of(key)); };
    // While locked, the premium slot of level 1 asks for the pass instead of giving a refusal
    // toast.
    if (track == Track::Paid && level == 1) return IsLocked(track) ? onWantsPass.Raise() : void();
    // A slot that is reached and still locked can lack nothing but the paid pass, hence the two
    // texts.
    if (IsLocked(track)) return say(IsReached() ? "pass-get-first" : "pass-locked");
    if (BattlePassManager::IsClaimed(level, track)) return say("pass-claimed");
    if (!RequireOnline() || BattlePassManager::MustAwaitSeason()) return;
    if (!BattlePassManager::CanClaim(level, track)) return;

    const auto [kind, amount] = BattlePassManager::RewardOf(level, track);
    const auto record =
        track == Track::Free ? &BattlePassManager::ClaimFreeReward : &BattlePassManager::ClaimPaidReward;
    // Nothing is marked as claimed in this method. That is left to the taken callback, so a flow
    // that never gets there leaves the slot claimable.
    kit::ClaimFlow::Claim(
        {.rewards = {{rewards::GetRewardItem(kind), amount}},
         .reason = kind == RewardItem::Gem ? ConsumeGemPos::BATTLE_PASS_REWARD : ConsumeGemPos::NONE,
         .server = kit::ClaimFlow::Server::MustHear,
         .taken = {this, [this, record] { record(level); }}});
  }

  int level = 1;
};
DESCRIBE(EachBattlePassReward, onWantsPass);

class BattlePassPopUp : public BasePopupUI {
 public:
  Ref<BasePopupUI> activePopUp, infoPopUp;
  Ref<AutoScrollAtStart> autoScroll;
  std::vector<Ref<MythItemBattlePassUI>> mythItemsInfo;  // three; one is shown at a time
  std::vector<float> offsets{300, 300, -600, 0};         // how far above the screen their rows count as seen

  void Opened() override {
    BattlePassManager::UpdateUI().Add(this, &BattlePassPopUp::Set);
    // The list gets its row maker before Set runs, because Set ends by refreshing the rows.
    Rows().Show(BattlePassManager::Levels(),
                {this, [](kit::View row, int index) { row.Get<EachBattlePassReward>().Show(index + 1); }});
    Set();
    Run(Arrive());
  }

  void Set() {
    const BattlePassManager::State& pass = BattlePassManager::Now();
    const kit::View parts(object);
    const std::string look = pass.isPaid ? "paid" : "free";
    parts.SetText("Level", std::to_string(pass.level));
    parts.SetText("SeasonName", kit::KeyOrText(pass.seasonName));
    parts.SetText("Season", Wording::Key("pass-season", pass.season));
    parts.SetText("Days", Wording::Key("pass-ends", TimeExtension::Days(pass.remainingDays)));
    parts.Get<kit::ProgressBar>("Points").Set(pass.point, BattlePassManager::MaxBpExp);
    parts.SetPicture("Head", pass.isPaid ? "kit/banner_amber" : "kit/banner_violet");
    parts.SetPicture("Wings", "passes/wings_" + look);
    parts.SetPicture("Hexagon", "passes/hexagon_" + look);
    parts.SetText("Kind", engine::Wording::Key(pass.isPaid ? "fleet-pass" : "pass-free"));
    parts.Get<engine::Label>("Kind").color = engine::Palette::Of(pass.isPaid ? "coin" : "accent");
    parts.Show("Activate", !pass.isPaid);
    parts.Show("Active", pass.isPaid);
    Rows().Refresh();
  }

  void ShowActivePopUp() { activePopUp->OpenPopup(0, 0.5f); }
  void ShowInfoPopUp() { infoPopUp->OpenPopup(0, 0.5f); }
  void OnNextMyth1BtnClick(int indexOfMyth) {
    // Stops two rows before the mythical one, so that it comes into view with its neighbors. Index
    // 29 aims at 27, but where LastTopRow is 25 the list goes to 25.
    autoScroll->TweenPosition(std::min(mythItemsInfo.at(indexOfMyth)->index - 2, LastTopRow()), false, 0.3f);
  }

  void OnPassOneLvClick() {
    // Both are taken at the click: the price is the one the dialog names, and the season is
    // compared once the player confirms.
    const int price = BattlePassManager::PriceOfOneLv(), season = BattlePassManager::Now().season;
    if (CurrencyDataSystem::Gem() < price) return ToastManager::Refuse(engine::Texts::Of("pass-no-gems"));
    const auto buy = [this, season] {
      // The season may change while the dialog is open. The consent was for a level of the old
      // one, so the whole question starts again with the new price.
      if (season != BattlePassManager::Now().season) return OnPassOneLvClick();  // asks for another level
      if (!kit::ClaimFlow::Begin(kit::ClaimFlow::Server::MustHear) || BattlePassManager::MustAwaitSeason())
        return;
      BattlePassManager::BuyPassOneLv();
      Rows().Refresh();
    };
    CanvasPopup::instance()->ShowDialogConfirm(Wording::Key("fleet-pass"),
                                               Wording::Key("pass-buy-level", price), {this, buy});
  }

  // The first match wins. The first mythical row in view brings the hint for the second; the
  // second or third row on the screen brings the hint for the third. A second row that lies above
  // the screen, within its offset, brings its own hint back. With no match the hint stays as it
  // was.
  void Update() override {
    if (IsMythRowSeen(0, offsets.at(0))) return ShowHint(1);
    if (IsMythRowSeen(1, 0) || IsMythRowSeen(2, 0)) return ShowHint(2);
    if (IsMythRowSeen(1, offsets.at(1))) ShowHint(1);
  }

 private:
  kit::List& Rows() const { return kit::View(object).Get<kit::List>("Rows"); }
  float RowGap() const { return std::abs(autoScroll->gapDistance); }
  int LastTopRow() const {
    // The furthest scroll counted in rows, rounded up so that the end stays reachable: 1050 with a
    // gap of 100 gives 11, where 10 would stop short.
    return static_cast<int>(std::ceil(Rows().cells->Get<engine::ScrollView>()->Furthest().y / RowGap()));
  }

  engine::Routine Arrive() {
    // Level 12 gives row 10, which shows level 11, so the current level comes second from the top.
    // Low levels are held at 0, high ones at 30 and at the end of the list.
    autoScroll->SetPosition(std::min(std::clamp(BattlePassManager::Now().level - 2, 0, 30), LastTopRow()),
                            false);
    co_await engine::RealSeconds(0.5f);
    // With the flag set the routine ends here, so neither the offer nor VisitedBattlePass follows.
    if (BattlePassManager::Now().firstVisitSeason) co_return;
    co_await engine::Until(&kit::IsFree<BattlePassPopUp>);
    // Read after the waits, as the pass may have been bought meanwhile.
    if (!BattlePassManager::Now().isPaid) ShowActivePopUp();
    BattlePassManager::VisitedBattlePass();
  }

  // The list makes only the rows in its window, so the place is worked out.
  bool IsMythRowSeen(int myth, float margin) const {
    constexpr float kBelowList = 120;
    engine::Frame& screen = *Get<engine::Frame>();
    const auto corners = screen.Corners();
    // Corners and screen height are in different scales; this is the size of one screen unit in
    // corner units. If the corners span 10 and the height is 2000, it is 0.005, and a list top 9
    // above the bottom edge lies at 1800. With a gap of 200, row 4 then has its top at 1000.
    const float unit = (corners[3].y - corners[0].y) / screen.Height();
    const float top = (autoScroll->rect->Corners()[3].y - corners[0].y) / unit -
                      static_cast<float>(mythItemsInfo.at(myth)->index) * RowGap();
    // The row's lower edge must clear the strip at the bottom, while its top may pass the upper
    // limit by the margin. On a height of 2000, a margin of 300 accepts tops up to 2420.
    return top - RowGap() >= kBelowList && top <= kBelowList + screen.Height() + margin;
  }
  void ShowHint(size_t shown) {
    for (size_t myth = 0; myth < mythItemsInfo.size(); ++myth)
      mythItemsInfo[myth]->object->SetActive(myth == shown);
  }
};
DESCRIBE(BattlePassPopUp, activePopUp, infoPopUp, autoScroll, mythItemsInfo, offsets, Set, ShowActivePopUp,
         ShowInfoPopUp, OnNextMyth1BtnClick, OnPassOneLvClick);

}  // namespace game::liveops
