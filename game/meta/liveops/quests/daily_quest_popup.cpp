// The quest window: a page of daily quests, one of weekly quests, and the achievements.
#include "game/app/loading.h"
#include "game/core/ui/ui_extension.h"
#include "game/core/util/motion.h"
#include "game/meta/liveops/parts/milestone_rows.h"
#include "game/meta/liveops/quests/quest_parts.h"
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/liveops/achievements/achievement_manager.h"
#include "game/state/liveops/quests/daily_quest_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/shop_choice.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::liveops {
using kit::ClaimFlow;

// One mode's page: the point bar with its chests, above the quests.
class DailyQuestMain : public engine::Component {
 public:
  DailyQuest type = DailyQuest::Daily;
  Ref<kit::ChestRow> chests;
  Ref<kit::List> list;
  engine::TemplateRef point;  // that flies to the bar

  // Draws what is known at once, then waits if a read is under way or no counts are held.
  // ShowOnceTold calls this method again after the reply, so the page is drawn afresh from the new
  // data.
  void Enabled() override {
    Setup(), ListQuests();
    const bool isBeingRead = type == DailyQuest::Daily ? IsBeingRead<protocol::GetDailyQuest>()
                                                       : IsBeingRead<protocol::GetWeeklyQuest>();
    if (isBeingRead || Quests().GetCurrentCount(type).empty()) Run(ShowOnceTold());
  }
  // Leaving the page can cut the count short, so the click block is given back here as well as in
  // AllowClicksAfter.
  void Disabled() override { countUp.End(), noClicks.End(); }

  void Setup() {
    // Takes the points as they are, with no counting up. ClaimedOneQuest is the path that animates
    // them.
    shownPoints = Quests().GetCurrentPoint(type);
    UpdateUi();
  }
  void UpdateUi() {
    std::vector<kit::ChestRow::Chest> marks;
    int reached = 0;  // a chest is open by its status, whatever the points are
    // Thresholds and statuses are walked side by side, so both must have the same order. As
    // `reached` keeps the last match, thresholds must rise: with 20, 40 and 60, and statuses
    // claimed, claimable and not met, it ends at 40.
    for (int chest = 0; const int need : Thresholds()) {
      const ClaimTrack::Status status = Quests().GetRewardStatus(type)[chest++];
      if (status != ClaimTrack::Status::NotMet) reached = need;
      marks.push_back({need, status == ClaimTrack::Status::Claimed});
    }
    chests->Set(reached, std::move(marks));
    ShowPoints();
  }

  // A tap on a chest does one of three things by its status: a closed one shows its contents, a
  // claimable one is claimed, and a claimed one does nothing.
  void ClaimChest(int chest) {
    const ClaimTrack::Status status = Quests().GetRewardStatus(type)[chest];
    if (status == ClaimTrack::Status::NotMet) {
      const rewards::Rewards& contents = DailyQuestManager::GetSoReward(type).GetBonus().at(chest).level;
      CanvasPopup::instance()->Show("ShowDialogRewardInfo", kit::RewardsShown{.rewards = contents});
    }
    if (status != ClaimTrack::Status::Claimable) return;
    // The contents are drawn before the claim starts, so the flow gets settled rewards. The chest
    // is marked as claimed only in `taken`, so a claim that doesn't get that far leaves its status
    // alone.
    ClaimFlow::Claim({.rewards = DailyQuestManager::DrawChest(chest, type),
                      .server = ClaimFlow::Server::MustHear,
                      .taken = {this, [=, this] { Quests().ClaimReward(chest, type); }}});
    UpdateUi();
  }

  // The bar counts up while points fly to it from there.
  void ClaimedOneQuest(engine::Vec2 from) {
    // Clicks stay blocked until the count ends, so no second claim can start a count over this
    // one.
    noClicks = PreventClick().Ask();
    const auto step = [this](int value) {
      shownPoints = value;
      // Below the first threshold only the number and the bar are rewritten; from there on the
      // chests are redrawn too. With a first threshold of 20, a count from 10 to 30 redraws them
      // from 20 on.
      value >= Thresholds().front() ? UpdateUi() : ShowPoints();
    };
    // The quest must already be claimed in the manager, because the count runs to the manager's
    // current points. EachDailyQuestUI claims first and calls this afterwards.
    countUp = BrinUtil::TweenInt(*this, Quests().LastDailyPoint, Quests().GetCurrentPoint(type), step, 0.5f);
    Run(AllowClicksAfter(countUp));
    Run(SendPoints(from));
  }

 private:
  static DailyQuestManager& Quests() { return DailyQuestManager::Get(); }
  const std::vector<int>& Thresholds() const { return DailyQuestManager::GetRewardPointRequired(type); }

  void ShowPoints() {
    chests->total->SetText(engine::Format("{0:N0}", shownPoints));
    // The bar's full length stands for the last threshold: 30 points with a last threshold of 100
    // fill 0.3 of it. The list of thresholds must not be empty.
    chests->bar->SetShare(static_cast<float>(shownPoints) / static_cast<float>(Thresholds().back()));
  }

  engine::Routine ShowOnceTold() {
    list->ShowWaiting();
    const engine::RunningRoutine reading = type == DailyQuest::Daily
                                               ? AskUntilTold(protocol::GetDailyQuest{})
                                               : AskUntilTold(protocol::GetWeeklyQuest{});
    // Only a true answer redraws the page, through Enabled, which checks again whether the counts
    // have come.
    if (co_await reading) Enabled();
  }
  void ListQuests();

  engine::Routine AllowClicksAfter(engine::RunningTween tween) {
    co_await tween;
    noClicks.End();
  }
  engine::Routine SendPoints(engine::Vec2 from) {
    // Seven copies leave 0.07 seconds apart and fly for 0.25 each. The first lands at about 0.25
    // seconds and the last at about 0.67, shortly after the half-second count has ended.
    for (int sent = 0; sent < 7; ++sent) {
      PointFlight{*point, *object->Parent(), from, kit::View(chests->object).Find("Points")}.Fly(0.25f);
      co_await engine::Seconds(0.07f);
    }
  }

  engine::Routine TweenIn(Ref<FadeGroup> row, int place) {
    row->alpha = 0;
    // Lower rows wait longer, so the list comes in from the top: place 0 starts after 0.1 seconds,
    // place 3 after 0.25.
    co_await engine::Seconds(static_cast<float>(place + 2) * 0.05f);
    // The row may have been destroyed during the wait, so the reference is tested before it is
    // used.
    if (!row) co_return;
    // A row that was scrolled away meanwhile is a spare now, which must stay off.
    row->object->IsActive() ? void(UIExtension::PushIn(*row)) : void(row->alpha = 1);
  }

  // The number on the bar now. It trails the manager's points while a count runs.
  int shownPoints = 0;
  engine::RunningTween countUp;
  // Held while clicks are blocked; ending it allows them again.
  engine::Token noClicks;
};
DESCRIBE(DailyQuestMain, type, chests, list, point, Setup, UpdateUi, ClaimChest);

// A row of the list. It keeps nothing of its quest but the index.
class EachDailyQuestUI : public engine::Component {
 public:
  void Show(DailyQuest mode, int quest) {
    // Both are stored before anything is drawn, since UpdateUi and the two click handlers find the
    // quest through them.
    type = mode, index = quest;
    Parts().SetPicture("Sign/Icon", DailyQuestManager::GetQuests(type).at(index).icon);
    Parts().SetText("Name", DailyQuestManager::GetDescription(index, type));
    Parts().SetText("Points/Amount", engine::Format("x{0}", DailyQuestManager::GetPointReward(type)[index]));
    Parts().SetText("PassPoints/Amount",
                    engine::Format("x{0}", DailyQuestManager::GetPointRewardBP(type)[index]));
    UpdateUi();
  }

  void UpdateUi() {
    const DailyQuestManager& quests = DailyQuestManager::Get();
    const ClaimTrack::Status status = quests.GetQuestStatus(type)[index];
    const int total = DailyQuestManager::GetMilestone(type)[index];
    const std::vector<int>& counts = quests.GetCurrentCount(type);  // empty from midnight to the next reply
    // A quest whose goal is met shows a full bar whatever its count says, so an empty list of
    // counts can't set it back. With a goal of 5, a claimed quest shows 5; an unmet one shows its
    // count, or 0 while there are none.
    const int amount = status != ClaimTrack::Status::NotMet ? total : counts.empty() ? 0 : counts[index];
    Parts().Get<kit::ProgressBar>("Bar").Set(amount, total);
    ShowMilestone(Parts(), status);
  }

  void OnClaimBtnClick() {
    // Two gates come before any redraw: the claim flow must be able to begin, and the manager must
    // accept the quest. If either refuses, the row and the points stay as they were.
    if (!ClaimFlow::Begin(ClaimFlow::Server::MustHear)) return;
    if (!DailyQuestManager::Get().ClaimQuest(index, type)) return;
    UpdateUi();
    // Only this row is redrawn, then the page animates the points from this row's own icon to the
    // bar.
    object->GetAbove<DailyQuestMain>()->ClaimedOneQuest(MiddleOf(Parts().Find("Points/Icon")));
  }

  void OnGoBtnClick() {
    constexpr int kMiscellaneousTab = 2;
    CanvasPopup& popups = *CanvasPopup::instance();
    const GoDestination go = DailyQuestManager::GetGo(type).at(index);
    const Ref<home::Hub> hub = home::Hub::Now();
    // On the home screen the hub hides the quests; elsewhere the window closes itself. Either way
    // this comes before the destination opens, so a new popup isn't shown under the quests.
    hub ? hub->HideQuest() : object->GetAbove<BasePopupUI>()->CloseByBackSystem();
    switch (go) {
      case GoDestination::SelectLevelScene:
        return WaitScene::Instance()->LoadScene(SceneName::NEW_SelectLevel);
      case GoDestination::Energy:
        return void(popups.Show("ShowDialogBuyEnergy"));
      case GoDestination::None:
      case GoDestination::OpenChest:
        return GoToShop(rewards::ShopChoice::kChests);
      case GoDestination::DailyStore:
        return GoToShop(kMiscellaneousTab);
      case GoDestination::DailyVideo:
        return void(popups.Show("ShowDialogRewardVideo"));
      case GoDestination::Heroic:
        return GoToLevels(GamePlayMode::Heroic);
      case GoDestination::BossMode:
        return GoToLevels(GamePlayMode::BossMode);
      case GoDestination::Upgrade:
        return GoToHangar(ships::Tab::Spaceship);
      case GoDestination::Equipment:
        return GoToHangar(ships::Tab::Inventory);
      case GoDestination::Drones:
        return GoToHangar(ships::Tab::Drone);
      case GoDestination::Pvp:
        // This mode is entered through the hub, so away from the home screen the tap only closes
        // the window.
        return hub ? hub->ClickPvPMode() : void();
      case GoDestination::Purchase:
        return GoToShop(rewards::ShopChoice::kCrystals);
    }
    // Reached only by a value that no case names. The window has been closed by then.
    throw std::out_of_range("go");
  }

 private:
  kit::View Parts() const { return object; }

  DailyQuest type = DailyQuest::Daily;
  int index = 0;
};
DESCRIBE(EachDailyQuestUI, UpdateUi, OnClaimBtnClick, OnGoBtnClick);

// Each claimable quest moves to the top and each claimed one to the end. A claim leaves its row in place.
void DailyQuestMain::ListQuests() {
  const ClaimTrack& statuses = Quests().GetQuestStatus(type);
  std::vector<int> order, claimed;
  // The loop runs over the counts, so while they are empty the list has no rows.
  for (int quest = 0; quest < std::ssize(Quests().GetCurrentCount(type)); ++quest) {
    if (statuses.CanClaim(quest))
      order.insert(order.begin(), quest);
    else
      (statuses[quest] == ClaimTrack::Status::Claimed ? claimed : order).push_back(quest);
  }
  order.insert(order.end(), claimed.begin(), claimed.end());

  // The callback holds its own copy of the order, because rows are also filled later, after this
  // method has returned. Until the next ListQuests a place therefore keeps meaning the same quest.
  list->Show(order.size(), {this, [this, order](kit::View row, int place) {
                              row.Get<EachDailyQuestUI>().Show(type, order[place]);
                            }});
  // Stops at the first place without a cell, so only rows that have one now get the entrance.
  for (int place = 0; SceneObject* row = list->cells->CellOf(place); ++place) {
    engine::TweensOf(*row->Get<FadeGroup>()).End();  // the list's own entrance
    // Completed, not just ended, so that the row stands at its final place before its own entrance
    // starts.
    engine::TweensOf(*row->Get<Frame>()).Complete();
    Run(TweenIn(row->Get<FadeGroup>(), place));
  }
}

class DailyQuestPopUp : public BasePopupUI {
 public:
  Ref<kit::Tabs> tabs;
  Ref<SceneObject> warningInternet;

  void Created() override {
    AchievementManager::UpdateAchievements().Add(this, &DailyQuestPopUp::SetNotiAchievement);
    DailyQuestManager::Get().UpdateDaily.Add(this, &DailyQuestPopUp::SetNotiQuest);
    DailyQuestManager::Get().UpdateWeekly.Add(this, &DailyQuestPopUp::SetNotiWeekly);
    CloseAtMidnight(*this);  // its quests are yesterday's
  }
  void Opened() override {
    Run(WatchInternet());
    // The subscriptions report changes only, so each badge is set once from the present state.
    SetNotiQuest(), SetNotiWeekly(), SetNotiAchievement();
    tabs->Choose(0);
  }

  // The tabs have turned the other pages off.
  void ShowTab(int index) {
    SceneObject& page = *tabs->tabs.at(index).page;
    // The page starts invisible and fades in over 0.2 seconds. `index` must be a valid place in
    // the tabs, or at() throws.
    page.Get<FadeGroup>()->alpha = 0;
    UIExtension::ShowCanvas(page.Get<FadeGroup>(), 0.2f);
    for (engine::ScrollView* list : page.AllBelow<engine::ScrollView>()) list->ScrollTo({}, true);
  }

  void SetNotiQuest() { ShowBadge("Daily", DailyQuestManager::Get().GetNoti(DailyQuest::Daily)); }
  void SetNotiWeekly() { ShowBadge("Weekly", DailyQuestManager::Get().GetNoti(DailyQuest::Weekly)); }
  void SetNotiAchievement() { ShowBadge("Achievements", AchievementManager::GetNoti()); }
  void CheckInternet() { warningInternet->SetActive(!Login::Get().IsOnline()); }

 private:
  // `tab` is the name of the badge's object below the tabs, so it must match the layout.
  void ShowBadge(const char* tab, bool on) { kit::View(tabs->object).Get<kit::Badge>(tab).Show(on); }

  engine::Routine WatchInternet() {
    while (true) {
      // Checks before it waits, so the warning is right as soon as the window opens and at most
      // about a second late afterwards.
      CheckInternet();
      co_await engine::Seconds(1);
    }
  }
};
DESCRIBE(DailyQuestPopUp, tabs, warningInternet, ShowTab, SetNotiQuest, SetNotiWeekly, SetNotiAchievement,
         CheckInternet);

}  // namespace game::liveops
