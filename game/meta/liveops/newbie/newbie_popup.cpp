// The newbie event's screen: the point bar with its eight chests, a tab for each day, and that day's quests.
#include "game/app/loading.h"
#include "game/app/popup_wait.h"
#include "game/core/time/time_texts.h"
#include "game/meta/liveops/parts/milestone_rows.h"
#include "game/meta/liveops/quests/quest_parts.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/liveops/newbie/newbie_event_manager.h"
#include "game/state/rewards/shop_choice.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::liveops {
using engine::Wording;
using kit::ClaimFlow;
using protocol::kNewbieChestPoints;
using protocol::kNewbieQuestDays;

// Turns the state in NewbieEventManager into chests, day tabs and quest rows. Opened draws it and,
// if the day is still unknown, asks the server and draws again. ShowDay orders one day's quests
// and hands each row a day and an index, with which the row looks up its quest. A row's claim goes
// to the manager first and then to the popup, which animates the new total. Meanwhile `barPoints`
// and `shownPoints` hold what is on screen and may lag behind the manager's total.
class NewbiesEventPopUp : public BasePopupUI {
 public:
  Ref<kit::ChestRow> chests;
  Ref<kit::Tabs> days;
  Ref<kit::List> list;
  Ref<engine::Label> timeLeft;
  engine::TemplateRef point;       // that flies to the bar
  std::vector<int> specialChests;  // each holds one prize, which a touch describes

  void Created() override { CloseAtMidnight(*this); }  // another day's quests have begun
  void Opened() override {
    shownPoints = barPoints = Event().TotalPoint;
    ShowChests();
    // Comes after ShowChests, because it moves the chests that stand on the track by then.
    ArrangeChests();
    timeLeft->SetText(Event().Day < kNewbieQuestDays
                          ? Wording::Key("newbie-time-left", TimeExtension::ConvertSecondToDHMString(
                                                                 std::max<double>(0, Event().EndTimeSecond)))
                          : Wording::Key("newbie-collect-only"));
    // Days count from zero. An unknown day, below zero, opens the first tab, and a day past the
    // end opens the last. On day 2 the tabs 0 to 2 are open, and tab 3 is locked with the number
    // 4.
    const int today = std::clamp(Event().Day, 0, kNewbieQuestDays - 1);
    for (int day = 0; day < kNewbieQuestDays; ++day) {
      days->SetLock(day, day > today ? std::optional(Wording::Key("newbie-locked", day + 1)) : std::nullopt);
      BadgeOf(day).Show(day <= today && Event().HasNotiOn(day));
    }
    days->Choose(today);
    if (Event().Day < 0) Run(OpenOnceTold());
  }

  void ShowDay(int day);

  // A chest that isn't reached shows its contents instead of refusing the touch. A claimable one
  // is marked in the manager once the prize is taken, and then all chests are redrawn.
  void OnChestClaimCLicked(int chest) {
    const rewards::Rewards& contents = NewbieEventManager::ChestRewards(chest);
    const ClaimTrack::Status status = Event().RewardStatus[chest];
    if (status == ClaimTrack::Status::NotMet) return Preview(chest, contents);
    if (status != ClaimTrack::Status::Claimable)
      return ToastManager::Refuse(engine::Texts::Of("newbie-claimed"));
    ClaimEventPrize(contents, {this, [=, this] { Event().ClaimReward(chest), ShowChests(); }});
  }

  // The bar moves at once; the number waits for the flying points.
  void ClaimEachQuest(int points) {
    // The total must already include `points`, as the number starts from their difference. With 30
    // points of a total of 80 it rolls from 50 to 80.
    const int total = Event().TotalPoint;
    AllowChests(false);
    engine::Tween(this)
        .Roll(std::max(barPoints, SegmentStart(total)), static_cast<float>(total), 0.2f,
              &NewbiesEventPopUp::ShowBar)
        .OnEnd(this, [this] { ShowChests(), AllowChests(true); });
    engine::Tween(this)
        .Roll(total - points, total, 1, &NewbiesEventPopUp::ShowNumber)
        .Delay(0.75f)
        .OnEnd(this, [this] { AllowChests(true); });
  }

  // From there to the bar, once a dialog that the claim may have opened has closed.
  void SendPoints(engine::Vec2 from) {
    const auto fly = [this, from] {
      const PointFlight flight{*point, *object, from, kit::View(chests->object).Find("Points")};
      for (int i = 0; i < 5; ++i) flight.Fly(0.75f, static_cast<float>(i) * 0.1f);
    };
    Run(BrinUtil::DelayWhenClosePopUp(BackSystem::Instance()->getPopupAliveCount(), fly));
  }

 private:
  static NewbieEventManager& Event() { return NewbieEventManager::Get(); }
  kit::Badge& BadgeOf(int day) const { return kit::View(days->object).Get<kit::Badge>(days->tabs[day].name); }

  engine::Routine OpenOnceTold() {
    // Draws again only if the day is known now, or Opened would ask again without end.
    if (co_await AskUntilTold(protocol::GetNewbie{}) && Event().Day >= 0) Opened();
  }

  void Preview(int chest, const rewards::Rewards& contents) const {
    CanvasPopup& popups = *CanvasPopup::instance();
    // A special chest describes its first prize alone, so its contents mustn't be empty.
    if (std::ranges::count(specialChests, chest) > 0)
      popups.Show("ShowDialogItemInfo", kit::ItemInfoChoice{contents.front().rewardItem});
    else
      popups.Show("ShowDialogRewardInfo", kit::RewardsShown{.rewards = contents});
  }

  // --- The bar has a segment of the same length before each chest ---

  static int SegmentOf(float points) {
    // The search leaves out the last chest, so points beyond every goal still give the last
    // segment and not an index past the end. Points equal to a goal belong to the segment that
    // ends there.
    return static_cast<int>(
        std::lower_bound(kNewbieChestPoints.begin(), kNewbieChestPoints.end() - 1, points) -
        kNewbieChestPoints.begin());
  }
  static float SegmentStart(float points) {
    const int segment = SegmentOf(points);
    return segment == 0 ? 0 : static_cast<float>(kNewbieChestPoints[segment - 1]);
  }
  // Segments look equally long although their points differ. With goals of 20 and 50, 35 points
  // fill the first segment and half of the second, which is 1.5 of 8 or 0.1875. `barPoints` is
  // kept so that a redraw or the next claim goes on from here.
  void ShowBar(float points) {
    barPoints = points;
    const int segment = SegmentOf(points);
    const float start = SegmentStart(points);
    chests->bar->SetShare((segment + (points - start) / (kNewbieChestPoints[segment] - start)) /
                          NewbieEventManager::kChests);
  }
  void ShowNumber(int points) {
    shownPoints = points;
    chests->total->SetText(engine::Format("{0:N0}", points));
  }

  void ShowChests() {
    std::vector<kit::ChestRow::Chest> marks;
    for (int chest = 0; chest < NewbieEventManager::kChests; ++chest) {
      // Until the server has told a chest's goal, the built-in one is used.
      const int told = Event().RewardPointRequired[chest];
      marks.push_back({told > 0 ? told : kNewbieChestPoints[chest],
                       Event().RewardStatus[chest] == ClaimTrack::Status::Claimed});
    }
    chests->Set(Event().TotalPoint, std::move(marks));
    // The row goes by the points; here the status says whether a chest glows.
    for (int chest = 0; engine::SceneObject * made : chests->track->Children()) {
      const bool isClaimable = Event().RewardStatus.CanClaim(chest++);
      kit::View(made).Show("Ready", isClaimable);
      kit::View(made).Show("Still", !isClaimable);
    }
    // Draws the values last shown and not the total, so a redraw doesn't overtake a number that is
    // still waiting to roll.
    ShowBar(barPoints);
    ShowNumber(shownPoints);
  }
  // Eight are too many for one line, so they stand below and above the bar in turn.
  void ArrangeChests() const {
    // The first chest stands at -82 with its plate and text shifted by 51, the second at 82 with
    // them shifted by -51, so these always lie on the bar's side of the chest.
    for (float side = -1; engine::SceneObject * chest : chests->track->Children()) {
      chest->Get<engine::Frame>()->SetAnchoredPosition({0, 82 * side});
      const kit::View view(chest);
      for (const char* part : {"Plate", "Need"})
        view.Get<engine::Frame>(part).SetAnchoredPosition({0, -51 * side});
      side = -side;
    }
  }
  void AllowChests(bool on) const {
    for (engine::Button* chest : chests->track->AllBelow<engine::Button>()) chest->interactable = on;
  }

  int shownPoints = 0;
  float barPoints = 0;
};
DESCRIBE(NewbiesEventPopUp, chests, days, list, timeLeft, point, specialChests, ShowDay, OnChestClaimCLicked);

// The home and the map read the event before they open it, and may hear that it is over.
const BeforeShow newbieAsked("ShowNewbieEventPopUp", [](const auto& goOn) {
  // Only a finished event is refused; an unknown state passes, and the popup then asks by itself.
  if (NewbieEventManager::Get().EventFinish == kEventOver)
    return ToastManager::Refuse(engine::Texts::Of("event-over"));
  goOn();
});

// A row of the list. It keeps nothing of its quest but the day and the index.
class EachNewbieEventQuest : public engine::Component {
 public:
  void SetDayBelongAndQuestIndex(int day, int quest) {
    dayBelong = day, questIndexAfterDay = quest;
    Parts().SetText("Name", NewbieEventManager::Get().GetQuestName(day, quest));
    Parts().SetText("Points/Amount", std::to_string(Quest().rewardPoint));
    Parts().Get<kit::ItemInfoIcon>("Reward").Set({RewardItem::Gem, Quest().rewardGem});
    ShowCount(Parts(), Quest().counter, Quest().required);
    ShowState();
  }

  void OnClaimBtnClick() {
    if (!ClaimFlow::Begin(ClaimFlow::Server::MustHear)) return;
    // Must succeed before anything moves: ClaimEachQuest reads the total that this has raised.
    if (!NewbieEventManager::Get().ClaimQuest(dayBelong, questIndexAfterDay)) return;
    NewbiesEventPopUp& popup = *object->GetAbove<NewbiesEventPopUp>();
    popup.ClaimEachQuest(Quest().rewardPoint);
    popup.SendPoints(MiddleOf(Parts().Find("Points/Icon")));
    ShowState();
  }

  void OnGoBtnClick() {
    using enum protocol::NewbieQuest;
    constexpr int kResourcesTab = 4;
    // The popup closes before the next screen opens, whatever the kind of quest.
    object->GetAbove<NewbiesEventPopUp>()->CloseByBackSystem();
    switch (KindOf()) {
      case ConsumeEnergy:
      case PassStage:
      case PlayCampaign:
        return GoToLevels(GamePlayMode::Campaign);
      case PlayBossMode:
        return GoToLevels(GamePlayMode::BossMode);
      case PlayHeroic:
        return GoToLevels(GamePlayMode::Heroic);
      case UpgradeTalent:
        return void(CanvasPopup::instance()->Show("ShowDialogTalent"));
      case UpgradeShip:
        return GoToHangar(ships::Tab::Spaceship);
      case UpgradeEquipment:
      case FuseEquipment:
        return GoToHangar(ships::Tab::Inventory);
      case OpenChest:
        return GoToShop(kResourcesTab);
      case ObtainGems:
        return GoToShop(rewards::ShopChoice::kCrystals);
      case Login:
        return;
    }
  }

 private:
  void ShowState() const {
    using State = kit::ClaimButton::State;
    // The login quest gets no go button while it is open, since OnGoBtnClick has no place to lead
    // to.
    const bool isLogin = KindOf() == protocol::NewbieQuest::Login;  // nothing leads there
    ShowMilestone(Parts(), ClaimTrack::StatusOf(Quest().status), isLogin ? State::NotYet : State::Go);
  }
  protocol::NewbieQuest KindOf() const {
    // A place without a known quest counts as a login, and so leads nowhere either.
    return protocol::NewbieQuestAt(dayBelong, questIndexAfterDay).value_or(protocol::NewbieQuest::Login);
  }
  kit::View Parts() const { return object; }
  const NewbieEventManager::Quest& Quest() const {
    // Looks the quest up at each call, so a list that was read anew is used at once. A missing day
    // or index throws.
    return NewbieEventManager::Get().Quests.at(dayBelong).at(questIndexAfterDay);
  }

  int dayBelong = 0, questIndexAfterDay = 0;
};
DESCRIBE(EachNewbieEventQuest, OnClaimBtnClick, OnGoBtnClick);

// A claimable quest moves to the second place, the login to the first; a claimed one moves to the end.
void NewbiesEventPopUp::ShowDay(int day) {
  BadgeOf(day).Show(false);
  Event().SelectDay(day);
  // The day's quests haven't arrived yet.
  if (day >= std::ssize(Event().Quests)) return list->ShowWaiting();

  const std::vector<NewbieEventManager::Quest>& quests = Event().Quests[day];
  std::vector<int> order;
  for (int quest = 0; quest < std::ssize(quests); ++quest) order.push_back(quest);
  for (int quest = 0; quest < std::ssize(quests); ++quest) {
    if (quests[quest].status == protocol::kQuestOpen) continue;
    std::erase(order, quest);
    const bool isClaimable = quests[quest].status == protocol::kQuestClaimable;
    // Quest 0 goes to the front and others behind whichever is first. Of four quests with 2 and 3
    // claimable, the order becomes 0, 2, 1, 3 and then 0, 3, 2, 1.
    order.insert(isClaimable ? order.begin() + std::min(quest, 1) : order.end(), quest);
  }
  // `order` is copied into the callback, because rows can be filled after this method has
  // returned.
  list->Show(order.size(), {this, [day, order](kit::View row, int place) {
                              row.Get<EachNewbieEventQuest>().SetDayBelongAndQuestIndex(day, order[place]);
                            }});
}

}  // namespace game::liveops
