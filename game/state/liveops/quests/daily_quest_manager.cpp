/*
 * Keeps the daily and weekly quests of the open account, one entry per mode in the arrays for
 * state, quests and chests. Replies pass through Apply, which fits them to the config table,
 * replaces the mode's state and then adds back what was done here but is missing in the reply.
 * Deeds on the home screen reach SetQuestInsideHome through listeners set in the constructor.
 * Claims add points, which may open chests. A new day empties everything, and counting then does
 * nothing until the next reply.
 */
#include "game/state/liveops/quests/daily_quest_manager.h"

#include "engine/asset/config.h"
#include "game/app/new_day.h"
#include "game/core/time/network_clock.h"
#include "game/net/session/ask_until_told.h"
#include "game/net/session/orders.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/rewards/reward_draws.h"
#include "game/state/shop/daily_store/daily_shop_manager.h"
#include "game/state/shop/store/shop_deeds.h"
#include "protocol/messages/drones.h"
#include "protocol/messages/reports.h"

namespace game::liveops {

DESCRIBE(QuestTable::Quest, text, icon, goal, points, passPoints, go, counts, onTrust);
DESCRIBE(QuestTable, quests, chests);

namespace {

// Indexed by IndexOf, so the rows must keep the order of DailyQuest.
constexpr struct {
  const char *quests, *chests;
} kQuestModes[] = {{"DailyGift/DailyQuests", "DailyGift/DailyQuestReward"},
                   {"DailyGift/WeeklyQuests", "DailyGift/WeeklyReward"}};

int64_t SecondsLeft(DailyQuest mode) {
  const DateTime end =
      mode == DailyQuest::Daily ? Reports::Today() + TimeSpan::Days(1) : Reports::EndOfWeek();
  // Whole seconds, with the fraction cut off: 90.7 seconds left give 90.
  return (end - TimeFromToGoogle::Instance()->Now()).ticks / TimeSpan::kSecond;
}

const OnReply<protocol::GetDailyQuest> dailyQuestsRead([](const auto&, const auto& told) {
  // A reply that does not tell of today is dropped, so that it can't refill the lists with an
  // earlier day's counts.
  if (Requests::Get().TellsOfToday()) DailyQuestManager::Get().GetData(told);
});
const OnReply<protocol::GetWeeklyQuest> weeklyQuestsRead([](const auto&, const auto& told) {
  if (Requests::Get().TellsOfToday()) DailyQuestManager::Get().GetWeeklyData(told);
});
const ReadEachDay<protocol::GetDailyQuest> newQuests;
// ClearCache empties both modes on a new day, so the weekly list has to be read again too, even
// within the same week.
const ReadEachDay<protocol::GetWeeklyQuest> newWeeksQuests;
// Energy packs and drone upgrades are here beside the claims because Apply completes daily quests
// from their reports.
const ReadIfUnlisted<protocol::ClaimDailyQuest, protocol::ClaimDailyQuestReward, protocol::EnergyPack,
                     protocol::UpgradeDrone>
    dailyReports([] { AskUntilTold(protocol::GetDailyQuest{}); });
const ReadIfUnlisted<protocol::ClaimWeeklyQuest, protocol::ClaimWeeklyReward> weeklyClaims([] {
  AskUntilTold(protocol::GetWeeklyQuest{});
});
// The video counts once the server has replied to it, not when it was watched.
const OnReply<protocol::DailyVideo> dailyVideoCounted([](const auto&, const auto&) {
  DailyQuestManager::Get().SetQuestInsideHome(QuestInHome::WatchDailyVideo);
});
// Quests by their places in the daily and the weekly list.
constexpr int kEnergyOfDay = 8, kDroneOfDay = 10, kDailyVideoOfWeek = 5;
// Whether the server has counted a video shows in the weekly quest.
const OrderKind<protocol::DailyVideo> dailyVideos(
    "dailyVideo", {.what = OrderFor::Claim,
                   .done =
                       [](const auto& order) {
                         if (!order.reply) DailyQuestManager::Read();
                       },
                   .trace = [](const auto&) -> Json {
                     const std::vector<int>& counts =
                         DailyQuestManager::Get().GetCurrentCount(DailyQuest::Weekly);
                     // Before the first weekly reply there is no count to compare, hence the empty
                     // value.
                     return counts.empty() ? Json() : Json(counts[kDailyVideoOfWeek]);
                   },
                   .read = []() -> engine::Outcome { return Ask(protocol::GetWeeklyQuest{}); }});

}  // namespace

DailyQuestManager& DailyQuestManager::Get() {
  static engine::Scoped<DailyQuestManager> manager(engine::Scope::Account);
  return *manager;
}

DailyQuestManager::DailyQuestManager() {
  const auto count = [this](auto& deed, QuestInHome action) {
    deed.Add(this, [this, action](const auto&) { SetQuestInsideHome(action); });
  };
  deeds::On<deeds::ChestOpened>().Add(this, [this](const deeds::ChestOpened& opened) {
    // Opening ten chests at once counts as ten for the weekly quest.
    for (int chest = 0; chest < opened.count; ++chest) SetQuestInsideHome(QuestInHome::OpenChest);
  });
  count(deeds::On<deeds::DailyStoreUsed>(), QuestInHome::PurchaseDailyStore);
  count(deeds::On<deeds::EnergyRefilled>(), QuestInHome::WatchEnergy);
  count(deeds::On<deeds::Purchase>(), QuestInHome::PurchaseIAP);
  NewDay().Add(this, &DailyQuestManager::ClearCache);
}

int DailyQuestManager::IndexOf(DailyQuest mode) {
  // The result indexes arrays of two, so a value cast from some other number must stop here.
  if (mode != DailyQuest::Daily && mode != DailyQuest::Weekly) throw std::invalid_argument("mode");
  return static_cast<int>(mode);
}

// --- Tables ---

const std::vector<QuestTable::Quest>& DailyQuestManager::GetQuests(DailyQuest mode) {
  return engine::Config<QuestTable>(kQuestModes[IndexOf(mode)].quests).quests;
}
const std::vector<int>& DailyQuestManager::GetRewardPointRequired(DailyQuest mode) {
  // The chests' thresholds stand in the quests' table; their contents come from the separate file
  // that GetSoReward loads.
  return engine::Config<QuestTable>(kQuestModes[IndexOf(mode)].quests).chests;
}
const rewards::SO_RewardEndBonus& DailyQuestManager::GetSoReward(DailyQuest mode) {
  return engine::Config<rewards::SO_RewardEndBonus>(kQuestModes[IndexOf(mode)].chests);
}

engine::Wording DailyQuestManager::GetDescription(int quest, DailyQuest mode) {
  const QuestTable::Quest& row = GetQuests(mode).at(quest);
  return engine::Wording::Key(row.text, row.goal);
}

rewards::Rewards DailyQuestManager::DrawChest(int chest, DailyQuest mode) {
  // A copy, so that the draw leaves the shared config as it is. Each random entry becomes one kind
  // for its whole amount: 5 random stones turn into 5 of a single kind. Another call draws anew,
  // so whoever shows and pays a chest must keep one result.
  rewards::Rewards contents = GetSoReward(mode).GetBonus().at(chest).level;
  for (auto& [item, amount] : contents) {
    if (item == RewardItem::StoneRandom) item = rewards::RandomStoneGreater(1).front().rewardItem;
    if (item == RewardItem::RecipeRandom) item = rewards::RandomRecipeGreater(1).front().rewardItem;
  }
  return contents;
}

// --- The server's view ---

void DailyQuestManager::Read() {
  AskUntilTold(protocol::GetDailyQuest{});
  AskUntilTold(protocol::GetWeeklyQuest{});
}

// Lists of another length are fitted to the table, so that every row can read its entry.
void DailyQuestManager::Apply(protocol::DailyQuestData told, DailyQuest mode) {
  const int index = IndexOf(mode);
  // If the table has 16 rows and 14 are told, the last two read as 0.
  told.q.resize(GetQuests(mode).size());
  told.c.resize(GetQuests(mode).size());
  told.r.resize(GetRewardPointRequired(mode).size());
  states[index] = told;
  quests[index].Setup(told.q, SecondsLeft(mode));
  chests[index].Setup(told.r, SecondsLeft(mode));
  // State and chests must be set before this, since AddPoints changes both. If the server tells 40
  // points and misses a claim worth 10, the total becomes 50 and a chest that needs 50 opens.
  for (int quest = 0; quest < std::ssize(told.q); ++quest) {
    // It was claimed here, and the server has not heard of it yet.
    if (quests[index][quest] != ClaimTrack::StatusOf(told.q[quest])) AddPoints(quest, mode);
  }
  const bool isDaily = mode == DailyQuest::Daily;
  // This has to follow the loop above: completing a quest first would make its status differ from
  // the told one, and the loop would give its points without a claim.
  if (isDaily) {
    CompleteUncounted<protocol::EnergyPack>(kEnergyOfDay);
    CompleteUncounted<protocol::UpgradeDrone>(kDroneOfDay);
  }
  (isDaily ? Ready1 : Ready2) = true;
  (isDaily ? UpdateDaily : UpdateWeekly).Raise();
}

// Completes the quest if its deed was reported today, but is missing in what the server has told.
template <class Done>
void DailyQuestManager::CompleteUncounted(int dailyQuest) {
  // If the server has counted the deed at all, its count stands and no report is used.
  const bool isCounted = GetCurrentCount(DailyQuest::Daily).at(dailyQuest) > 0;
  const auto isSettled = [=](const Done&, int64_t day) {
    return isCounted || day != Reports::RoundOfToday();
  };
  // Several reports of one deed still complete the quest just once.
  if (!Unlisted<Done>(isSettled).empty()) Complete(dailyQuest);
}

void DailyQuestManager::ClearCache() {
  // With both flags down, AreQuestsKnown is false until both replies have come again.
  Ready1 = Ready2 = false;
  states = {};
  for (ClaimTrack& track : quests) track.Clear();
  for (ClaimTrack& track : chests) track.Clear();
}

bool DailyQuestManager::GetNoti(DailyQuest mode) const {
  return GetQuestStatus(mode).Count(ClaimTrack::Status::Claimable) > 0 ||
         GetRewardStatus(mode).Count(ClaimTrack::Status::Claimable) > 0;
}

// --- Claims ---

void DailyQuestManager::AddPoints(int quest, DailyQuest mode) {
  // A reference into the state, so the sum is stored as well. From 20 points, a quest worth 10
  // gives 30, which reaches the chests that need 10 and 30 but not one that needs 50.
  int& points = states[IndexOf(mode)].p += GetQuests(mode)[quest].points;
  for (int chest = 0; const int need : GetRewardPointRequired(mode)) {
    if (points >= need) chests[IndexOf(mode)].Reach(chest);
    ++chest;
  }
}

bool DailyQuestManager::ClaimQuest(int quest, DailyQuest mode) {
  // Claim changes the track, so the connection is tested before it.
  if (!WebSocketManager::Get().ConnectReady() || !quests[IndexOf(mode)].Claim(quest)) return false;
  // Must be taken before AddPoints, which overwrites the old total.
  LastDailyPoint = GetCurrentPoint(mode);
  AddPoints(quest, mode);
  (mode == DailyQuest::Daily ? UpdateDaily : UpdateWeekly).Raise();
  // Given here and not in AddPoints, because Apply calls that again for the same claim.
  BattlePassManager::IncreaseBpPoint(GetQuests(mode)[quest].passPoints, true);
  return true;
}

bool DailyQuestManager::ClaimReward(int chest, DailyQuest mode) {
  ClaimTrack& track = chests[IndexOf(mode)];
  if (!WebSocketManager::Get().ConnectReady() || !track.Claim(chest)) return false;
  (mode == DailyQuest::Daily ? UpdateDaily : UpdateWeekly).Raise();
  return true;
}

// --- What is done on the home screen ---

void DailyQuestManager::SetQuestInsideHome(QuestInHome action) {
  using enum DailyQuest;
  // The numbers are places in the quest lists. Complete finishes a daily quest at one deed, while
  // CountOne adds a single step towards the goal.
  switch (action) {
    case QuestInHome::OpenChest:
      return Complete(3), CountOne(3, Weekly);
    case QuestInHome::WatchDailyVideo:
      return CountOne(4, Daily), CountOne(kDailyVideoOfWeek, Weekly);
    case QuestInHome::PurchaseDailyStore:
      return Complete(5), CountOne(4, Weekly);
    case QuestInHome::WatchEnergy:
      return Complete(kEnergyOfDay);
    case QuestInHome::PurchaseIAP:
      return Complete(12);
  }
}

void DailyQuestManager::CountOne(int quest, DailyQuest mode) {
  std::vector<int>& counts = states[IndexOf(mode)].c;
  // Equality makes Reach run only at the step that meets the goal: with goal 5, going from 4 to 5
  // reaches it, and 6 just counts on.
  if (!counts.empty() && ++counts[quest] == GetQuests(mode)[quest].goal) quests[IndexOf(mode)].Reach(quest);
}

void DailyQuestManager::Complete(int dailyQuest) {
  ClaimTrack& daily = quests[IndexOf(DailyQuest::Daily)];
  std::vector<int>& counts = states[IndexOf(DailyQuest::Daily)].c;
  // A claimed quest is left alone, so a repeated deed can't make it claimable again.
  if (counts.empty() || daily[dailyQuest] == ClaimTrack::Status::Claimed) return;
  // Set to the goal and not raised by one, so repeats change nothing.
  counts[dailyQuest] = GetQuests(DailyQuest::Daily)[dailyQuest].goal;
  daily.Reach(dailyQuest);
}

// Tells the server of the daily videos.
class DailyVideoCounter : public engine::Component {
 public:
  void Created() override {
    // Only places the order. The quests move when the reply comes, through dailyVideoCounted.
    deeds::On<deeds::DailyVideoWatched>().Add(
        this, [](const deeds::DailyVideoWatched&) { dailyVideos.Place({}, {}, {}, Overlay::None); });
  }
};
DESCRIBE(DailyVideoCounter);

}  // namespace game::liveops
