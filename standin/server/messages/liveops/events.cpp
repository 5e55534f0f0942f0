// The events for purchases, spent gems, main stages and account levels.
#include "protocol/messages/events.h"

#include "protocol/event_steps.h"
#include "protocol/messages/home.h"
#include "standin/server/handlers.h"
#include "standin/server/messages/home.h"
#include "standin/server/messages/liveops/event_rounds.h"
#include "standin/server/messages/liveops/leftovers.h"
#include "standin/server/messages/liveops/milestones.h"
#include "standin/server/messages/players.h"
#include "standin/server/messages/tally.h"

namespace standin {
namespace {

struct EventCalendar {
  int first = 0, gems = 0, purchases = 0;  // when the first round of each began
  KEPT("eventCalendar", first, gems, purchases);
};

// A new pilot meets one event at a time: these two wait until he has won a stage.
EventRound RoundAfter(Context& c, int stage, int EventCalendar::*began, int daysRunning, int daysResting) {
  int& firstDay = c.Kept<EventCalendar>().*began;
  const bool isDue = firstDay != 0 || WholeNumber(c.account, "pL" + std::to_string(stage), 0) > 0;
  return isDue ? EventRound::Since(c, firstDay, daysRunning, daysResting) : EventRound{};
}

std::vector<int> MilestoneStatuses(const std::vector<int>& claimed, const auto& needs, int have) {
  std::vector<int> statuses;
  for (int i = 0; i < std::ssize(needs); ++i)
    statuses.push_back(MilestoneStatus(claimed, i, have >= needs[i]));
  return statuses;
}
int Reached(const auto& needs, int have) {
  return static_cast<int>(std::ranges::count_if(needs, [have](int need) { return have >= need; }));
}

// Mails what is left of past rounds. Whatever may begin a record anew calls it first. A claim never begins
// one: if it comes late, it counts for the round that the player was last told of.
void EndPastRounds(Context& c);

// --- Purchases ---

constexpr int kPurchaseDays = 10;

struct PurchaseEventRecord {
  int round = 0;
  int dollars = 0;  // paid in this round before the tally began to count them
  std::vector<int> claimed;
  KEPT("purchaseEvent", round, dollars, claimed);
};

EventRound PurchaseRound(Context& c) { return RoundAfter(c, 8, &EventCalendar::purchases, kPurchaseDays, 4); }

int DollarsIn(Context& c, const PurchaseEventRecord& record) {
  return record.dollars + Tally(c, Act::DollarsPaid, record.round, record.round + kPurchaseDays - 1);
}
std::vector<int> PurchaseStatuses(Context& c, const PurchaseEventRecord& record) {
  return MilestoneStatuses(record.claimed, protocol::kPurchaseDollars, DollarsIn(c, record));
}

const Answer<protocol::GetPurchaseEvent> purchaseEventRead([](Context& c, const auto&) {
  EndPastRounds(c);
  const EventRound round = PurchaseRound(c);
  if (!round.isRunning) return protocol::EventPurchaseData{.s = 1};
  const PurchaseEventRecord& record = round.Of(c.Kept<PurchaseEventRecord>());
  return protocol::EventPurchaseData{
      .r = PurchaseStatuses(c, record), .c = DollarsIn(c, record), .e = int64_t{round.secondsLeft} * 1000};
});
const Answer<protocol::ClaimPurchaseEvent> purchaseEventClaimed([](Context& c, const auto& told) {
  PurchaseEventRecord& record = c.Kept<PurchaseEventRecord>();
  ClaimMilestone(record.claimed, PurchaseStatuses(c, record), told.r);
});

// --- Spent gems ---

constexpr std::array kGemsToSpend{100, 300, 1000, 2500, 5000, 8000, 12000, 20000};
constexpr int kGemDays = 7;

struct SpendGemRecord {
  int round = 0;
  std::vector<int> claimed;
  KEPT("spendGemEvent", round, claimed);
};

EventRound GemRound(Context& c) { return RoundAfter(c, 6, &EventCalendar::gems, kGemDays, 3); }

int SpentIn(Context& c, const SpendGemRecord& record) {
  return Tally(c, Act::GemsSpent, record.round, record.round + kGemDays - 1);
}
std::vector<int> GemStatuses(Context& c, const SpendGemRecord& record) {
  return MilestoneStatuses(record.claimed, kGemsToSpend, SpentIn(c, record));
}

const Answer<protocol::GetSpendGemEvent> spendGemEventRead([](Context& c, const auto&) {
  EndPastRounds(c);
  const EventRound round = GemRound(c);
  if (!round.isRunning) return protocol::SpendGemData{.s = 1};
  const SpendGemRecord& record = round.Of(c.Kept<SpendGemRecord>());
  protocol::SpendGemData data{.c = SpentIn(c, record), .e = round.secondsLeft};
  for (int i = 0; const int status : GemStatuses(c, record)) data.r.push_back({status, kGemsToSpend[i++]});
  return data;
});
const Answer<protocol::ClaimSpendGemEvent> spendGemEventClaimed([](Context& c, const auto& told) {
  SpendGemRecord& record = c.Kept<SpendGemRecord>();
  ClaimMilestone(record.claimed, GemStatuses(c, record), told.r);
});

// --- Their end ---

void EndPastRounds(Context& c) {
  BeginDay(c);
  if (PurchaseEventRecord& record = c.Kept<PurchaseEventRecord>(); PurchaseRound(c).IsOver(record)) {
    const int reached = Reached(protocol::kPurchaseDollars, DollarsIn(c, record));
    MailLeftovers(c, "event-purchase", Leftovers(c, "RewardEventPurchase", record.claimed, reached));
  }
  if (SpendGemRecord& record = c.Kept<SpendGemRecord>(); GemRound(c).IsOver(record)) {
    const int reached = Reached(kGemsToSpend, SpentIn(c, record));
    MailLeftovers(c, "event-spend", Leftovers(c, "RewardEventSpendGem", record.claimed, reached));
  }
}
const Overhear<protocol::GetDayLogin> pastRoundsEnded([](Context& c, const auto&) { EndPastRounds(c); });

// --- Main stages and account levels ---

struct ProgressEventRecord {
  std::vector<std::vector<int>> stages{{}, {}, {}}, levels{{}, {}, {}};  // what is claimed, by track
  KEPT("progressEvents", stages, levels);
};

bool HasBought(const Context& c, const char* product) { return WholeNumber(c.account, product, 0) > 0; }

// Beyond the campaign's last stage the count goes on with those passed on hard.
int StagesCounted(const Context& c) {
  constexpr int kCampaignStages = 80;
  int passed = 0, passedOnHard = 0;
  for (int level = 1; level <= kCampaignStages; ++level) {
    const int stars = WholeNumber(c.account, "pL" + std::to_string(level), 0);
    if (stars >= 1) passed = level;
    if (stars >= 2) passedOnHard = level;
  }
  return passed < kCampaignStages ? passed : passed + passedOnHard;
}
std::vector<int> StageStatuses(Context& c, int tab) {
  return MilestoneStatuses(c.Kept<ProgressEventRecord>().stages.at(tab), protocol::kRewardRequired[tab],
                           StagesCounted(c));
}

const Answer<protocol::GetMainStageEvent> mainStageEventRead([](Context& c, const auto&) {
  const auto has = [&](int tab) { return HasBought(c, protocol::kMainStageProducts[tab]); };
  return protocol::MainStageData{.c = StagesCounted(c),
                                 .p1 = has(0),
                                 .p2 = has(1),
                                 .p3 = has(2),
                                 .r1 = StageStatuses(c, 0),
                                 .r2 = StageStatuses(c, 1),
                                 .r3 = StageStatuses(c, 2)};
});
const Answer<protocol::ClaimMainStageReward> mainStageEventClaimed([](Context& c, const auto& told) {
  const std::array indices{told.r1, told.r2, told.r3};
  for (int tab = 0; tab < 3; ++tab) {
    if (!indices[tab]) continue;
    Require(HasBought(c, protocol::kMainStageProducts[tab]));
    ClaimMilestone(c.Kept<ProgressEventRecord>().stages.at(tab), StageStatuses(c, tab), *indices[tab]);
  }
});

int AccountLevel(const Context& c) { return WholeNumber(c.account, "Level", 1); }
std::vector<int> LevelStatuses(Context& c, int track) {
  return MilestoneStatuses(c.Kept<ProgressEventRecord>().levels.at(track), protocol::kLevelRequired,
                           AccountLevel(c));
}

const Answer<protocol::GetEventUserLevel> userLevelEventRead([](Context& c, const auto&) {
  return protocol::UserLevelData{.c = AccountLevel(c),
                                 .r0 = LevelStatuses(c, 0),
                                 .r1 = LevelStatuses(c, 1),
                                 .p1 = HasBought(c, protocol::kUserLevelProducts[0]),
                                 .r2 = LevelStatuses(c, 2),
                                 .p2 = HasBought(c, protocol::kUserLevelProducts[1])};
});
const Answer<protocol::ClaimEventUserLevel> userLevelEventClaimed([](Context& c, const auto& told) {
  const std::array indices{told.r0, told.r1, told.r2};
  for (int track = 0; track < 3; ++track) {
    if (!indices[track]) continue;
    Require(track == 0 || HasBought(c, protocol::kUserLevelProducts[track - 1]));
    ClaimMilestone(c.Kept<ProgressEventRecord>().levels.at(track), LevelStatuses(c, track), *indices[track]);
  }
});

}  // namespace

EventRound EventRound::Now(Context& c, int daysRunning, int daysResting) {
  return Since(c, c.Kept<EventCalendar>().first, daysRunning, daysResting);
}

EventRound EventRound::Since(Context& c, int& firstDay, int daysRunning, int daysResting) {
  if (firstDay == 0 || firstDay > c.Today()) firstDay = c.Today();
  const int first = c.Today() - (c.Today() - firstDay) % (daysRunning + daysResting);
  const int64_t left = (first + daysRunning) * TimeSpan::kDay - c.LocalNow().ticks;
  return {first, first + daysRunning - 1, left > 0, static_cast<int>(left / TimeSpan::kSecond)};
}

}  // namespace standin
