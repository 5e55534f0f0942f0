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

// Zero means that the event has not begun for this account; LastRound fills it in.
struct EventCalendar {
  int gems = 0, purchases = 0;  // when the first round of each began
  KEPT("eventCalendar", gems, purchases);
};

// With needs of 100, 300 and 1000, a count of 350 and index 0 claimed, the result is claimed,
// claimable, open.
std::vector<int> MilestoneStatuses(const std::vector<int>& claimed, const auto& needs, int have) {
  std::vector<int> statuses;
  for (int i = 0; i < std::ssize(needs); ++i)
    statuses.push_back(MilestoneStatus(claimed, i, have >= needs[i]));
  return statuses;
}

// --- Purchases and spent gems ---

// Of the round that the player was last told of. A claim that comes late still counts for it.
struct SpendingRecord {
  // The first day of the round, which also identifies it. Zero stands for no round yet, and IsOver
  // relies on that.
  int round = 0;
  // SpendGemEvent does not list this among its kept fields, so there it stays zero.
  int dollars = 0;  // paid in this round before the tally began to count them
  std::vector<int> claimed;
};
// The constants are what the templates below need to know of an event. Ten days running and four
// resting make a cycle of fourteen.
struct PurchaseEvent : SpendingRecord {
  KEPT("purchaseEvent", round, dollars, claimed);
  static constexpr Act kCounted = Act::DollarsPaid;
  static constexpr std::array kMilestones = protocol::kPurchaseDollars;
  static constexpr int kDaysRunning = 10, kDaysResting = 4, kAfterStage = 8;
  // A pointer to a member, so that LastRound can work on the calendar field of either event.
  static constexpr auto kFirstDay = &EventCalendar::purchases;
  static constexpr const char *kTitle = "event-purchase", *kRewards = "RewardEventPurchase";
};
struct SpendGemEvent : SpendingRecord {
  KEPT("spendGemEvent", round, claimed);
  static constexpr Act kCounted = Act::GemsSpent;
  // These must stay in rising order, as RoundNow searches them with upper_bound.
  static constexpr std::array kMilestones{100, 300, 1000, 2500, 5000, 8000, 12000, 20000};
  static constexpr int kDaysRunning = 7, kDaysResting = 3, kAfterStage = 6;
  static constexpr auto kFirstDay = &EventCalendar::gems;
  static constexpr const char *kTitle = "event-spend", *kRewards = "RewardEventSpendGem";
};

template <class Event>
int SpentIn(Context& c) {
  // Counts the days of the recorded round, not of today's. A purchase round that began on day 100
  // covers days 100 to 109.
  const Event& event = c.Kept<Event>();
  return event.dollars + Tally(c, Event::kCounted, event.round, event.round + Event::kDaysRunning - 1);
}
template <class Event>
std::vector<int> StatusesOf(Context& c) {
  return MilestoneStatuses(c.Kept<Event>().claimed, Event::kMilestones, SpentIn<Event>(c));
}

// A new pilot meets one event at a time, so these two wait until he has won a stage.
template <class Event>
EventRound LastRound(Context& c) {
  int& firstDay = c.Kept<EventCalendar>().*Event::kFirstDay;
  // The empty round returned here is not running and has day 0 as its first, so RoundNow neither
  // mails nor starts anything.
  if (firstDay == 0 && WholeNumber(c.account, "pL" + std::to_string(Event::kAfterStage), 0) == 0) return {};
  // A first day that lies in the future means the clock went back; the cycle then begins anew
  // today.
  if (firstDay == 0 || firstDay > c.Today()) firstDay = c.Today();
  // For purchases, 33 days after the first day is day 5 of a cycle, so the round began five days
  // ago. On days 10 to 13 the round has already ended, and Since reports it as not running.
  const int day = (c.Today() - firstDay) % (Event::kDaysRunning + Event::kDaysResting);
  return EventRound::Since(c, c.Today() - day, Event::kDaysRunning);
}

// For whatever tells the player of a round. What is left of the one before is mailed.
template <class Event>
EventRound RoundNow(Context& c) {
  const EventRound round = LastRound<Event>(c);
  SpendingRecord& record = c.Kept<Event>();
  // True in the resting days as well as in a later round, so leftovers are mailed by whichever
  // request comes first after the end.
  if (round.IsOver(record)) {
    // The distance to the first milestone above the sum is the number reached: 1000 gems give 3,
    // because an exact hit counts.
    const auto next = std::ranges::upper_bound(Event::kMilestones, SpentIn<Event>(c));
    const int reached = next - Event::kMilestones.begin();
    // Leftovers marks the rows as claimed, so another call during the resting days finds nothing
    // more to mail.
    MailLeftovers(c, Event::kTitle, Leftovers(c, Event::kRewards, record.claimed, reached));
  }
  // This wipes the claims and the dollars of an earlier round, so it has to come after the
  // mailing, which still needs them.
  if (round.isRunning) round.Of(record);
  return round;
}
// Runs on the day's login too, so an old round is settled even if the player does not open the
// event.
const Overhear<protocol::GetDayLogin> pastRoundsEnded([](Context& c, const auto&) {
  RoundNow<PurchaseEvent>(c), RoundNow<SpendGemEvent>(c);
});

const AnswerOfToday<protocol::GetPurchaseEvent> purchaseEventRead([](Context& c, const auto&) {
  const EventRound round = RoundNow<PurchaseEvent>(c);
  if (!round.isRunning) return protocol::EventPurchaseData{.s = 1};
  // The time left is in milliseconds here, while the gem event's reply gives it in seconds.
  return protocol::EventPurchaseData{.r = StatusesOf<PurchaseEvent>(c),
                                     .c = SpentIn<PurchaseEvent>(c),
                                     .e = int64_t{round.secondsLeft} * 1000};
});
// It does not go through RoundNow, which could mail the old round's rewards and clear its record
// before the late claim is counted.
const Answer<protocol::ClaimPurchaseEvent> purchaseEventClaimed([](Context& c, const auto& told) {
  ClaimMilestone(c.Kept<PurchaseEvent>().claimed, StatusesOf<PurchaseEvent>(c), told.r);
});

const AnswerOfToday<protocol::GetSpendGemEvent> spendGemEventRead([](Context& c, const auto&) {
  const EventRound round = RoundNow<SpendGemEvent>(c);
  if (!round.isRunning) return protocol::SpendGemData{.s = 1};
  protocol::SpendGemData data{.c = SpentIn<SpendGemEvent>(c), .e = round.secondsLeft};
  // Each status is paired with the gems it needs; the index runs along with the loop over the
  // statuses.
  for (int i = 0; const int status : StatusesOf<SpendGemEvent>(c))
    data.r.push_back({status, SpendGemEvent::kMilestones[i++]});
  return data;
});
const Answer<protocol::ClaimSpendGemEvent> spendGemEventClaimed([](Context& c, const auto& told) {
  ClaimMilestone(c.Kept<SpendGemEvent>().claimed, StatusesOf<SpendGemEvent>(c), told.r);
});

// --- Main stages and account levels ---

struct ProgressEventRecord {
  // Three empty lists from the start, so that at() finds each track in a new account.
  std::vector<std::vector<int>> stages{{}, {}, {}}, levels{{}, {}, {}};  // what is claimed, by track
  KEPT("progressEvents", stages, levels);
};

bool HasBought(const Context& c, const char* product) { return WholeNumber(c.account, product, 0) > 0; }

// Beyond the campaign's last stage the count goes on with those passed on hard.
int StagesCounted(const Context& c) {
  // Both values are the highest level with enough stars, not the number of levels. All 80 passed
  // and level 12 on hard give 92; with level 79 as the highest passed, the hard ones add nothing.
  constexpr int kCampaignStages = 80;
  int passed = 0, passedOnHard = 0;
  for (int level = 1; level <= kCampaignStages; ++level) {
    const int stars = WholeNumber(c.account, "pL" + std::to_string(level), 0);
    if (stars >= 1) passed = level;
    if (stars >= 2) passedOnHard = level;
  }
  return passed < kCampaignStages ? passed : passed + passedOnHard;
}
// Statuses ignore whether the tab was bought; the reply tells that apart, and the claim checks it.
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
  // One message may claim in several tabs. A tab without an index is skipped, and each claimed one
  // needs its own purchase.
  for (int tab = 0; tab < 3; ++tab) {
    if (!indices[tab]) continue;
    Require(HasBought(c, protocol::kMainStageProducts[tab]));
    ClaimMilestone(c.Kept<ProgressEventRecord>().stages.at(tab), StageStatuses(c, tab), *indices[tab]);
  }
});

int AccountLevel(const Context& c) { return WholeNumber(c.account, "Level", 1); }
// The three tracks share one list of required levels and differ only in what is claimed.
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
    // Track 0 is free, so the products are shifted by one: track 1 needs product 0, and track 2
    // needs product 1.
    Require(track == 0 || HasBought(c, protocol::kUserLevelProducts[track - 1]));
    ClaimMilestone(c.Kept<ProgressEventRecord>().levels.at(track), LevelStatuses(c, track), *indices[track]);
  }
});

}  // namespace
}  // namespace standin
