// The heroic pass and leaderboards, and the tab's buttons that open them.
#include "engine/tween/tween.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/scroll_view.h"
#include "game/meta/campaign/heroic/heroic_ui.h"
#include "game/meta/campaign/heroic/popup_over_map.h"
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/liveops/heroic/heroic_manager.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/state/social/avatars.h"
#include "game/state/social/flags.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/profile/open_profile.h"
#include "game/ui/kit/still_here.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {
using engine::Wording;
using liveops::HeroicManager;
using liveops::HeroicTrack;

DESCRIBE(HeroicUI, ShowHeroicReward, ShowRanking, ShowInfo);

// The holder is a static of the function, so all callers share one event, whichever of them comes
// first.
engine::Event<bool>& HeroicUI::OnShowHeroicAction() {
  static engine::Scoped<engine::Event<bool>> event(engine::Scope::App);
  return *event;
}

// The event reports later changes only, so the badge is also set once by hand.
void HeroicUI::Start() {
  HeroicManager::Get().UpdateUI.Add(this, &HeroicUI::UpdateNoti);
  UpdateNoti();
}

void HeroicUI::ShowHeroicReward() {
  if (RequireOnline())
    Run(kit::ShowWhenRead(Ask(protocol::GetHeroicReward{}, Overlay::Shown), "ShowHeroicRewardPopUp"));
}

// The popup is tied to the global board alone. The country board is asked for beside it and may
// arrive after the popup has opened, in which case ShowBoard shows the list as waiting until
// boardsChanged is raised.
void HeroicUI::ShowRanking() {
  if (!RequireOnline()) return;
  Run(kit::ShowWhenRead(Ask(protocol::GetRankingGlobal{}, Overlay::Shown), "ShowHeroicRankingPopUp"));
  AskUntilTold(protocol::GetRankingCountry{});
}

void HeroicUI::ShowInfo() { CanvasPopup::instance()->Show("ShowHeroicInfo"); }

void HeroicUI::UpdateNoti() {
  kit::View(object).Get<kit::Badge>("Pass").Show(HeroicManager::Get().AreRewardsWaiting());
}

DESCRIBE(PopupOverMap);

// --- The pass ---

class HeroicRewardPopUp : public PopupOverMap {
 public:
  void ShowActivePopUp() { CanvasPopup::instance()->Show("ShowHeroicActivePopUp"); }

  void Opened() override {
    PopupOverMap::Opened();
    HeroicManager::Get().UpdateUI.Add(this, &HeroicRewardPopUp::UpdateUI);
    Rows().Show(HeroicManager::Rows(), {this, &HeroicRewardPopUp::Fill});
    constexpr float kRowGap = 144;
    // Leaves some finished stages in view above the next one. With stage 10 passed the top row is
    // 6, which is stage 7, at 6 * 144 = 864. Early stages stay at the top, and 40 is the lowest
    // row scrolled to.
    const int topRow = std::clamp(HeroicManager::Stage() - 4, 0, 40);
    Rows().cells->Get<engine::ScrollView>()->ScrollTo({0, topRow * kRowGap}, true);
    UpdateUI();
  }
  // Runs at opening, on the manager's event and after a claim. The refresh lets the rows show anew
  // what is claimed and what can be.
  void UpdateUI() {
    const kit::View parts(object);
    parts.Show("Activate", !HeroicManager::Get().Active());
    parts.Show("Active", HeroicManager::Get().Active());
    Rows().Refresh();
  }

 private:
  kit::List& Rows() const { return kit::View(object).Get<kit::List>("Rows"); }

  void Fill(kit::View row, int index) {
    const HeroicManager& heroic = HeroicManager::Get();
    const int stage = index + 1;
    const bool isLocked = heroic.Stage() < stage;
    row.SetText("Number", std::to_string(stage));
    row.SetPicture("Marker", isLocked ? "campaign/pad_locked" : "campaign/pad");
    row.Get<engine::Image>("Rail").color = engine::Palette::Of(isLocked ? "other" : "accent");
    // Marks the first stage not yet passed: with 3 passed that is index 3, the row of stage 4.
    row.Show("LineNext", index == heroic.Stage());
    for (const HeroicTrack track : {HeroicTrack::Free, HeroicTrack::Paid}) {
      const kit::View card(&row.Find(track == HeroicTrack::Free ? "Free" : "Paid"));
      card.SetPicture({}, heroic.CanClaim(stage, track) ? "kit/card_ready" : "kit/card");
      card.Get<kit::RewardRow>("Rewards").Show(heroic.RewardOf(stage, track));
      card.Get<kit::Badge>("Badge").Show(heroic.CanClaim(stage, track));
      // The shade and the lock differ on purpose of meaning: a reached paid card without the pass
      // is locked but not shaded, and a claimed one is shaded but, with the pass, not locked.
      card.Show("Shade", isLocked || heroic.IsClaimed(stage, track));
      card.Show("Claimed", heroic.IsClaimed(stage, track));
      card.Show("Lock", isLocked || (track == HeroicTrack::Paid && !heroic.Active()));
      // Locked and claimed cards take taps as well, since Claim tells the player why nothing can
      // be had. Stage and track are captured by value, as both are gone when the tap comes.
      card.OnClick({}, {this, [=, this] { Claim(stage, track); }});
    }
  }

  // The order gives each refusal its right reason. Once the stage is reached and the reward
  // unclaimed, a CanClaim that still says no is put down to the missing pass. A check moved up
  // would tell players to buy it for the wrong cause.
  void Claim(int stage, HeroicTrack track) {
    const HeroicManager& heroic = HeroicManager::Get();
    if (heroic.Stage() < stage)
      return ToastManager::Refuse(engine::Format(engine::Texts::Of("heroic-complete-stage"), stage));
    if (heroic.IsClaimed(stage, track)) return ToastManager::Refuse(engine::Texts::Of("heroic-claimed"));
    if (!heroic.CanClaim(stage, track))
      return ToastManager::Refuse(engine::Texts::Of("heroic-buy-pass-first"));
    // The claim is entered in the callback handed to the flow and not at the tap. The rows are
    // redrawn after it, so that they already see the new state.
    const auto taken = [=, this] { HeroicManager::Get().ClaimReward(stage, track), UpdateUI(); };
    kit::ClaimFlow::Claim({.rewards = heroic.RewardOf(stage, track),
                           .reason = ConsumeGemPos::HEROIC_CLAIM_REWARD,
                           .server = kit::ClaimFlow::Server::MustHear,
                           .taken = {this, taken}});
  }
};
DESCRIBE(HeroicRewardPopUp, ShowActivePopUp, UpdateUI);

class HeroicActivePopUp : public BasePopupUI {
 public:
  void Opened() override {
    shop::InAppManager::GetPrice(kit::View(object).Get<engine::Label>("Buy"), shop::ShopID::heroicpass);
  }

  // Does nothing if the pass is already active. The popup closes only on a successful purchase, so
  // after a failed or cancelled one the player can try again at once.
  void ActiveHeroic() {
    const auto ended = [this](shop::PurchaseCallBack result) {
      if (result.success) ClosePopup();
    };
    if (!HeroicManager::Get().Active())
      shop::InAppManager::PurchaseProduct(shop::ShopID::heroicpass, {}, {this, ended});
  }
};
DESCRIBE(HeroicActivePopUp, ActiveHeroic);

// --- The leaderboards ---

class EachLeaderBoardHeroicUI : public engine::Component {
 public:
  std::vector<engine::Color> colors;  // of the first three ranks, and of the rest

  void SetupOther(const protocol::HeroicLeaderBoardData& entry, int rank) {
    Setup(entry, rank, engine::Wording::Key("drones-name-level", entry.n, entry.l));
    // Keeps a copy of the id that was asked for. The row may be filled with another entry before
    // the picture comes, and userId then no longer matches.
    const auto arrived = [this, id = entry.id](engine::PictureRef face) {
      if (id == userId) ShowFace(face);  // else the row shows somebody else by now
    };
    social::AvatarManager::GetAvatarOther(entry.id, entry.a, {this, arrived});
  }
  // This row stands outside the list, so its rank comes with the entry and not from a position as
  // in Fill. The picture is at hand and needs no callback.
  void SetupOwn(const protocol::HeroicLeaderBoardData& entry) {
    Setup(entry, entry.r, entry.n);
    ShowFace(social::AvatarManager::GetAvatarCurrent());
  }
  void ShowProfile() {
    if (RequireOnline()) social::CreateRequestReadProfile(userId);
  }

  // The fade is optional: a row without a FadeGroup simply appears.
  void Enabled() override {
    if (auto* fade = Get<engine::FadeGroup>())
      engine::Tween(fade).To(&engine::FadeGroup::alpha, 1, 0.2f).From(0.f);
  }

 private:
  void Setup(const protocol::HeroicLeaderBoardData& entry, int rank, const engine::Wording& name) {
    userId = entry.id;
    const kit::View parts(object);
    // Ranks from 4 on share the last medal and colour: rank 1 gives place 0, rank 7 gives 3. So
    // colors needs four entries, or at() throws. A time of 125000 becomes 125 seconds and shows as
    // 02:05.
    const int place = std::clamp(rank - 1, 0, 3), seconds = entry.t / 1000;
    parts.SetPicture("Medal", "heroic/rank" + std::to_string(place + 1));
    parts.SetText("Rank", std::to_string(rank));
    parts.SetText("Name", name);
    parts.Get<engine::Label>("Name").color = colors.at(place);
    parts.SetText("Stage", std::to_string(entry.s));
    parts.SetText("Time", engine::Format("{0:00}:{1:00}", seconds / 60 % 60, seconds % 60));
    parts.Get<engine::Image>("Flag").picture = social::FlagManager::GetCountryFlag(entry.c);
  }
  void ShowFace(const engine::PictureRef& face) {
    kit::View(object).Get<engine::Image>("Face").picture = face;
  }

  std::string userId;
};
DESCRIBE(EachLeaderBoardHeroicUI, colors, ShowProfile);

class HeroicRankingPopUp : public PopupOverMap {
 public:
  void Opened() override {
    PopupOverMap::Opened();
    HeroicManager::Get().boardsChanged.Add(this, &HeroicRankingPopUp::ShowBoard);
    // Has to come before the first ShowBoard, as this call gives the list its Fill and the later
    // Refresh passes only a count.
    Entries().Show(0, {this, &HeroicRankingPopUp::Fill});  // without the list's entrance: each entry fades in
    kit::View(object).Get<kit::Tabs>("Tabs").Choose(0);
  }

  // The flag is set first because Board, and through it ShowBoard and Fill, picks the leaderboard
  // by it. The scroll goes back to the top so that one board's position doesn't carry over to the
  // other.
  void ShowTab(int tab) {
    isGlobal = tab == 0;
    Entries().ScrollTo(0, true);
    ShowBoard();
  }

 private:
  kit::List& Entries() const { return kit::View(object).Get<kit::List>("Entries"); }
  const liveops::HeroicBoard& Board() const {
    return isGlobal ? HeroicManager::Get().globalLeaderBoard : HeroicManager::Get().countryLeaderBoard;
  }

  void ShowBoard() {
    const kit::View parts(object);
    // No entries at all means that the board hasn't been told yet, unlike an empty list, which is
    // shown with no rows. The own row is hidden until then and filled together with the list.
    parts.Show("Own", Board().entries.has_value());
    if (!Board().entries) return Entries().ShowWaiting();
    parts.Get<EachLeaderBoardHeroicUI>("Own").SetupOwn(Board().me);
    Entries().Refresh(Board().entries->size());
  }

  // The rank is the position in the board: index 0 is rank 1. The first three get the highlighted
  // card.
  void Fill(kit::View row, int index) {
    row.SetPicture({}, index < 3 ? "kit/card_ready" : "kit/card");
    row.Get<EachLeaderBoardHeroicUI>().SetupOther(Board().entries->at(index), index + 1);
  }

  bool isGlobal = true;
};
DESCRIBE(HeroicRankingPopUp, ShowTab);

}  // namespace game::campaign
