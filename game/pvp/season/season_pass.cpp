// The season pass: a row for each rank with the rewards of three tracks, and the dialog that sells two of
// them.
#include "game/core/time/time_texts.h"
#include "game/net/login/login.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/kit/arrivals_shown.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"
#include "game/ui/popups/global_ui.h"
#include "game/ui/popups/widgets/small_widgets.h"

namespace game::pvp {

// "popups/pvpSeason". A track's parts bear its name.
class RankingPvpSeasonPopUp : public BasePopupUI {
 public:
  void Created() override {
    PvPManager& season = PvPManager::Get();
    season.claimAllEvent.Add(this, &RankingPvpSeasonPopUp::UpdateUI);
    season.passConfirmed.Add(this, &RankingPvpSeasonPopUp::UpdateUI);
    // A bought track and a new season refresh only the rows here. For the new season
    // BeginNewSeason calls UpdateUI itself, after the list has scrolled back.
    season.buyEvent.Add(this, [this](Track) { Ranks().Refresh(); });
    season.resetSeasonEvent.Add(this, [this] { Ranks().Refresh(); });
  }

  void Opened() override {
    Ranks().Show(kRanks, {this, &RankingPvpSeasonPopUp::FillRank});
    UpdateUI();
    // The badge marks a paid track that the player does not own. It is set when the popup opens,
    // not in UpdateUI, so a refresh does not bring it back after the packs dialog was opened.
    for (const Track paid : kPaidTracks) Heading(paid).Get<kit::Badge>().Show(!PvPManager::Get().Owns(paid));
    // Starts one row before the player's rank: at rank 4 the list is set to row 3, and the rank
    // below stays in view.
    Ranks().Get<AutoScrollAtStart>()->SetPosition(PvPManager::Get().RankShown() - 1, true);
    for (kit::ItemInfoIcon* icon : Ranks().object->AllBelow<kit::ItemInfoIcon>()) icon->FadeIn();
    Run(kit::KeepShowingArrivals(&kit::IsFree<RankingPvpSeasonPopUp>));
  }

  void OnClaimAllBtnClick() { Run(ClaimAll()); }
  void OnResetBtnClick() { Run(BeginNewSeason()); }

  void OnInfoPurchasePackBtnClick() {
    CanvasPopup::instance()->Show("ShowPvpSeasonPacks");
    for (const Track paid : kPaidTracks) Heading(paid).Get<kit::Badge>().Show(false);
  }

  void UpdateUI() {
    const PvPManager& season = PvPManager::Get();
    Parts().Show("Buttons", season.CheckSeasonEnd());
    // One condition drives both buttons in opposite ways, so one of them is on and the other off.
    Parts().Show("ClaimAll", !season.AllowShowResetBtn());
    Parts().Show("NewSeason", season.AllowShowResetBtn());
    // A season that has run out may leave a negative rest; -5000 is treated as 0.
    const std::string left =
        TimeExtension::ConvertMilisecondToDHMString(std::max<int64_t>(season.endTime, 0));
    Parts().SetText("Status", season.CheckSeasonEnd() ? engine::Wording::Key("arena-season-over")
                                                      : engine::Wording::Key("arena-season-ends", left));
    Parts().SetText("Banner/Headline", GetRankName(season.RankShown()));
    Parts().SetPicture("Banner/Hero", GetRankBadge(season.RankShown()));
    for (const Track paid : kPaidTracks) Heading(paid).Show("Owned", season.Owns(paid));
    Ranks().Refresh();
  }

 private:
  kit::View Parts() const { return object; }
  kit::List& Ranks() const { return Parts().Get<kit::List>("Ranks"); }
  kit::View Heading(Track track) const { return &Parts().Find("Tracks/" + engine::NameOf(track)); }

  // Ranks are compared with the one shown: at rank 3, row 3 gets the highlighted card, row 4 and
  // those after it are covered, and rows 0 to 2 stay plain and open.
  void FillRank(kit::View row, int rank) {
    const PvPManager& season = PvPManager::Get();
    row.SetPicture({}, rank == season.RankShown() ? "kit/card_ready" : "kit/card");
    row.Show("Cover", rank > season.RankShown());
    row.SetPicture("Badge", GetRankBadge(rank));
    row.SetText("Rank", GetRankName(rank, true));
    row.Get<engine::Label>("Rank").color = ColorStatic::Instance()->RankingColors.at(rank).Color;
    row.SetText("Points", engine::Format("{0:N0}", ArenaRankPointRequired[rank]));
    for (const Track track : kTracks) {
      const kit::View cell = &row.Find(engine::NameOf(track));
      cell.Get<kit::ItemInfoIcon>().Set(PvPManager::SeasonReward(track, rank));
      // A cell is marked when its rank was reached by the old rank and its track was claimed at
      // the season's end. With an old rank of 3 that can be rows 0 to 3, but not row 4. Once the
      // season no longer counts as ended, only an owned track keeps the mark.
      cell.Show("Claimed", rank <= season.GetOldRankIndex() && season.Of(track).endSeasonClaimStatus &&
                               (season.CheckSeasonEnd() || season.Owns(track)));
      // The normal track is not for sale, so it has neither a lock nor an active state.
      if (track == Track::Normal) continue;
      cell.Show("Locked", !season.Owns(track));
      cell.Show("Active", season.Owns(track));
    }
  }

  // The reply pays.
  engine::Routine ClaimAll() {
    // The token is held in a variable so that the claim lasts until the answer is in. If it is
    // empty, nothing is sent.
    const engine::Token claim = kit::ClaimFlow::Begin(kit::ClaimFlow::Server::MustHear);
    if (claim) co_await PvPManager::Get().ClaimSeason();
  }

  engine::Routine BeginNewSeason() {
    constexpr float kSeconds = 1.5f;
    // Here Begin is only a check, as its token is gone at the end of the condition. The block on
    // clicks below covers the wait instead.
    if (!kit::ClaimFlow::Begin(kit::ClaimFlow::Server::MustHear) || PvPManager::MustAwaitAnswer()) co_return;
    PvPManager::Get().ResetToNewSeason();
    // Both buttons go at once and not with the next UpdateUI, which comes only after the scroll.
    // That last call decides what is shown in the new season.
    Parts().Show("ClaimAll", false);
    Parts().Show("NewSeason", false);
    Ranks().Get<AutoScrollAtStart>()->TweenPosition(0, true, kSeconds);
    const engine::Token clicksOff = PreventClick().Ask();
    co_await engine::Seconds(kSeconds);
    UpdateUI();
  }
};
DESCRIBE(RankingPvpSeasonPopUp, OnClaimAllBtnClick, OnResetBtnClick, OnInfoPurchasePackBtnClick, UpdateUI);

// "popups/pvpSeasonPacks"
class SeasonPacksPopUp : public BasePopupUI {
 public:
  void OnBtnPurchase1() { Run(Purchase(Track::Plus)); }
  void OnBtnPurchase2() { Run(Purchase(Track::Premium)); }

  void Created() override { PvPManager::Get().passConfirmed.Add(this, &SeasonPacksPopUp::ShowOwned); }

  void Opened() override {
    constexpr size_t kGoodsShown = 5;
    for (const Track paid : kPaidTracks) {
      rewards::Rewards totals;
      // The card advertises what the whole track pays, so the rewards of all ranks go into one
      // list.
      for (int rank = 0; rank < kRanks; ++rank) rewards::AddUp(totals, PvPManager::SeasonReward(paid, rank));
      // Cuts the list to five entries. The min matters for a shorter one: three entries stay
      // three, where a plain resize would add two blank ones.
      totals.resize(std::min(totals.size(), kGoodsShown));
      Card(paid).Get<kit::RewardRow>().Show(totals);
      shop::InAppManager::GetPrice(Card(paid).Get<engine::Label>("Buy"), ProductOf(paid));
    }
    ShowOwned();
    Run(kit::KeepShowingArrivals(&kit::IsFree<SeasonPacksPopUp>));
  }

 private:
  kit::View Card(Track paid) const { return &kit::View(object).Find(engine::NameOf(paid)); }

  // Runs when the dialog opens and again on passConfirmed, so a purchase turns Buy into Owned
  // while the dialog is still open.
  void ShowOwned() {
    for (const Track paid : kPaidTracks) {
      Card(paid).Show("Buy", !PvPManager::Get().Owns(paid));
      Card(paid).Show("Owned", PvPManager::Get().Owns(paid));
    }
  }

  engine::Routine Purchase(Track paid) {
    // Ownership is tested first, so an owner's tap ends silently and does not bring up the offline
    // message.
    if (PvPManager::Get().Owns(paid) || !RequireOnline() || PvPManager::MustAwaitAnswer()) co_return;
    // Held until IsBuying turns false, so no second purchase can be tapped meanwhile. How the
    // purchase ended is not read here; the card changes through passConfirmed.
    const engine::Token clicksOff = PreventClick().Ask();
    shop::InAppManager::PurchaseProduct(ProductOf(paid));
    while (shop::Purchases::Instance()->IsBuying()) co_await engine::NextTick();
  }
};
DESCRIBE(SeasonPacksPopUp, OnBtnPurchase1, OnBtnPurchase2);

}  // namespace game::pvp
