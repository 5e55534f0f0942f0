// The newbie event. It begins on the day of an account's first login. Each quest counts from that day to the
// seventh, so the targets rise from day to day.
#include "protocol/messages/events.h"
#include "protocol/newbie_quests.h"
#include "standin/server/handlers.h"
#include "standin/server/messages/liveops/milestones.h"
#include "standin/server/messages/tally.h"

namespace standin {
namespace {
using protocol::kNewbieChestPoints;
using protocol::kNewbieQuestDays;
using protocol::NewbieQuest;

// A first day of 0 means that the event has not begun. Claims are kept as indices, while progress
// is worked out anew from the tally.
struct NewbieRecord {
  int firstDay = 0;
  std::array<std::vector<int>, kNewbieQuestDays> quests;  // claimed, by day
  std::vector<int> chests;
  KEPT("newbie", firstDay, quests, chests);
};

// In the order of protocol::NewbieQuestAt.
const std::vector<int> kNewbieTargets[kNewbieQuestDays] = {
    {1, 25, 2, 5, 2, 4, 6, 2, 1, 1, 50, 1},
    {1, 70, 10, 8, 10, 1, 1, 5, 2, 3, 150, 2},
    {1, 130, 16, 13, 3, 2, 1, 8, 3, 6, 300, 4},
    {1, 200, 22, 16, 5, 4, 2, 11, 4, 10, 450, 6},
    {1, 280, 28, 19, 7, 6, 3, 14, 5, 14, 650, 9},
    {1, 370, 35, 22, 9, 8, 4, 17, 6, 18, 850, 12},
    {1, 470, 42, 25, 12, 10, 5, 20, 7, 24, 1100, 1500, 15, 20}};

// Without an act to count, the progress is 0, unless the quest is PassStage, which reads the
// campaign instead. Points go toward the chests.
struct NewbieRule {
  std::optional<Act> counts;
  int points = 0, gems = 0;
};
// In the order of NewbieQuest.
constexpr NewbieRule kNewbieRules[] = {
    {Act::Login, 20, 10},       {Act::EnergySpent, 25, 5},    {Act::CampaignPlayed, 25, 5},
    {std::nullopt, 30, 10},     {Act::BossModePlayed, 25, 5}, {Act::HeroicPlayed, 25, 5},
    {Act::ItemsFused, 30, 10},  {Act::ShipUpgraded, 25, 5},   {Act::TalentUnlocked, 10, 5},
    {Act::ItemUpgraded, 25, 5}, {Act::GemsGained, 20, 5},     {Act::ChestOpened, 25, 10}};

// Whichever caller comes first starts the event today, so even asking whether it is over begins it
// for a new account.
NewbieRecord& NewbieOf(Context& c) {
  NewbieRecord& record = c.Kept<NewbieRecord>();
  if (record.firstDay == 0) record.firstDay = c.Today();
  return record;
}
// Counts from 0 on the first day; a clock set back before that day also gives 0.
int NewbieDay(Context& c) { return std::max(0, c.Today() - NewbieOf(c).firstDay); }
// Quest days are 0 to 6. Day 7 is still not over, which leaves one more day for claims.
bool IsNewbieOver(Context& c) { return NewbieDay(c) > kNewbieQuestDays; }

// The day and index must name an existing quest, because the optional is dereferenced unchecked.
// NewbieState passes those of the target table.
protocol::NewbieQuestData NewbieQuestState(Context& c, int day, int index) {
  const NewbieRecord& record = NewbieOf(c);
  const NewbieQuest kind = *protocol::NewbieQuestAt(day, index);
  const NewbieRule& rule = kNewbieRules[static_cast<int>(kind)];
  const int target = kNewbieTargets[day][index];
  // A login quest counts from its own day, otherwise the first login would fulfil all of them at
  // once. With first day 100, that of day 2 counts from 102, the other tallied quests from 100,
  // and all of them end with 106.
  const int from = record.firstDay + (kind == NewbieQuest::Login ? day : 0);
  const int count = kind == NewbieQuest::PassStage ? CampaignLevelPassed(c)
                    : rule.counts ? Tally(c, *rule.counts, from, record.firstDay + kNewbieQuestDays - 1)
                                  : 0;
  // The progress shown stops at the target: a count of 40 for a target of 25 is told as 25.
  return {.p = rule.points,
          .c = std::min(count, target),
          .s = MilestoneStatus(record.quests[day], index, count >= target),
          .m = target,
          .g = rule.gems};
}

protocol::NewbieData NewbieState(Context& c) {
  // The lists stay empty once the event is over, and the claim handlers refuse claims because of
  // that.
  if (IsNewbieOver(c)) return {.d = kNewbieQuestDays, .s = 1};
  protocol::NewbieData state{.d = NewbieDay(c)};
  // Days to come are left out. On the extra day 7 the limit of 6 keeps the loop inside the table.
  for (int day = 0; day <= std::min(state.d, kNewbieQuestDays - 1); ++day) {
    auto& quests = state.q.emplace_back();
    for (int index = 0; index < std::ssize(kNewbieTargets[day]); ++index) {
      quests.push_back(NewbieQuestState(c, day, index));
      // Points come from claimed quests, not from those merely reached, so this must run before
      // the chests are judged.
      if (quests.back().s == protocol::kQuestClaimed) state.p += quests.back().p;
    }
  }
  for (int index = 0; const int need : kNewbieChestPoints)
    state.r.push_back({need, MilestoneStatus(NewbieOf(c).chests, index++, state.p >= need)});
  return state;
}

const LoginValue newbieRuns("d[", [](Context& c) { return IsNewbieOver(c) ? 0 : 1; });

const Answer<protocol::GetNewbie> newbieRead([](Context& c, const auto&) { return NewbieState(c); });

const Answer<protocol::GetNotiNewbie> newbieNoticeRead([](Context& c, const auto&) {
  const protocol::NewbieData state = NewbieState(c);
  // The added 1 is the extra day for claims. With first day 100 the end is the start of day 108,
  // when IsNewbieOver turns true.
  const int64_t end = (NewbieOf(c).firstDay + kNewbieQuestDays + 1) * TimeSpan::kDay;
  const int64_t left = std::max<int64_t>(0, end - c.LocalNow().ticks) / TimeSpan::kSecond;
  protocol::NewbieNoti notice{.d = state.d, .e = static_cast<int>(left), .s = state.s};
  // Names each day with at least one claimable quest, and below each claimable chest, by index.
  for (int day = 0; day < std::ssize(state.q); ++day) {
    if (std::ranges::count(state.q[day], protocol::kQuestClaimable, &protocol::NewbieQuestData::s) > 0)
      notice.q.push_back(day);
  }
  for (int chest = 0; chest < std::ssize(state.r); ++chest) {
    if (state.r[chest].s == protocol::kQuestClaimable) notice.r.push_back(chest);
  }
  return notice;
});

const Answer<protocol::SaveNewbieQuest> newbieQuestClaimed([](Context& c, const auto& told) {
  const protocol::NewbieData state = NewbieState(c);
  // Checked before the indexing in the next line, so that a day or index without a quest does not
  // reach the lists.
  Require(protocol::NewbieQuestAt(told.d, told.i).has_value(), Status::InvalidParam);
  // A day that has not begun is missing from the list and is refused. So is a repeated claim,
  // whose status is no longer claimable.
  Require(told.d < std::ssize(state.q) && state.q[told.d][told.i].s == protocol::kQuestClaimable);
  NewbieOf(c).quests[told.d].push_back(told.i);
});

const Answer<protocol::SaveNewbieReward> newbieChestClaimed([](Context& c, const auto& told) {
  const protocol::NewbieData state = NewbieState(c);
  // After the event there are no chests in the state, so each index fails here.
  Require(told.r >= 0 && told.r < std::ssize(state.r), Status::InvalidParam);
  Require(state.r[told.r].s == protocol::kQuestClaimable);
  NewbieOf(c).chests.push_back(told.r);
});

}  // namespace
}  // namespace standin
