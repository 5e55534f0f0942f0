// Daily and weekly quests. Counts come from the tally, so only the claims are kept. Weeks begin on Monday.
#include "protocol/messages/quests.h"

#include "standin/server/handlers.h"
#include "standin/server/messages/home.h"
#include "standin/server/messages/liveops/milestones.h"
#include "standin/server/messages/tally.h"

namespace standin {
namespace {

// A quest is measured by the tally of the act in `counts`. With `onTrust` a claim passes even
// while the tally is short of the goal.
struct QuestRule {
  int goal = 0, points = 0;
  Act counts{};
  bool onTrust = false;
  FIELDS(goal, points, counts, onTrust);
};
struct QuestRules {
  std::vector<QuestRule> quests;
  std::vector<int> chests;
  FIELDS(quests, chests);
};

// `firstDay` is also the day from which the tally is summed, so moving it restarts the counts
// along with the claims. `quests` and `chests` hold indices into the rules' lists, so reordering
// the table would give old claims to other quests.
struct PeriodClaims {
  int firstDay = 0;
  std::vector<int> quests, chests;
  FIELDS(firstDay, quests, chests);
};
struct QuestClaims {
  PeriodClaims day, week;
  KEPT("quests", day, week);
};

// The day or week that the player was last told of.
class QuestPeriod {
 public:
  static QuestPeriod Day(Context& c) {
    return {c, "DailyQuests", c.Kept<QuestClaims>().day, c.Kept<LoginDays>().last};
  }
  static QuestPeriod Week(Context& c) {
    // Whole division rounds down to a multiple of 7: days 19999 to 20005 all give 19999, and 20006
    // starts the next week.
    return {c, "WeeklyQuests", c.Kept<QuestClaims>().week, c.Kept<LoginDays>().last / 7 * 7};
  }

  protocol::DailyQuestData State() const {
    protocol::DailyQuestData state;
    for (int index = 0; const QuestRule& quest : rules.quests) {
      state.c.push_back(Tally(c, quest.counts, claims.firstDay));
      state.q.push_back(MilestoneStatus(claims.quests, index++, state.c.back() >= quest.goal));
      // Only claimed quests give points, so a quest that is merely reached doesn't yet help
      // towards a chest.
      if (state.q.back() == protocol::kQuestClaimed) state.p += quest.points;
    }
    // Has to follow the quests, since it needs the full sum: two claimed quests of 20 points reach
    // a chest that needs 40, but not one that needs 60.
    for (int index = 0; const int need : rules.chests)
      state.r.push_back(MilestoneStatus(claims.chests, index++, state.p >= need));
    return state;
  }
  void ClaimQuest(int index) const {
    Require(index >= 0 && index < std::ssize(rules.quests), Status::InvalidParam);
    const int status = State().q[index];
    // A claimed quest fails both halves, so it can't be claimed twice, on trust or not.
    Require(status == protocol::kQuestClaimable ||
            (status == protocol::kQuestOpen && rules.quests[index].onTrust));
    claims.quests.push_back(index);
  }
  void ClaimChest(int index) const {
    Require(index >= 0 && index < std::ssize(rules.chests), Status::InvalidParam);
    Require(State().r[index] == protocol::kQuestClaimable);
    claims.chests.push_back(index);
  }

 private:
  QuestPeriod(Context& c, const std::string& table, PeriodClaims& claims, int firstDay)
      : c(c), rules(c.Table<QuestRules>("DailyGift/" + table)), claims(claims) {
    // Writes through the reference into the kept claims. Only a later period clears them; an equal
    // or earlier first day leaves them as they are.
    if (firstDay > claims.firstDay) claims = {.firstDay = firstDay};
  }

  Context& c;
  const QuestRules& rules;
  PeriodClaims& claims;
};

const AnswerOfToday<protocol::GetDailyQuest> dailyQuestsRead([](Context& c, const auto&) {
  return QuestPeriod::Day(c).State();
});
const Answer<protocol::ClaimDailyQuest> dailyQuestClaimed([](Context& c, const auto& told) {
  QuestPeriod::Day(c).ClaimQuest(told.q);
});
const Answer<protocol::ClaimDailyQuestReward> dailyChestClaimed([](Context& c, const auto& told) {
  QuestPeriod::Day(c).ClaimChest(told.r);
});
const AnswerOfToday<protocol::GetWeeklyQuest> weeklyQuestsRead([](Context& c, const auto&) {
  return QuestPeriod::Week(c).State();
});
const Answer<protocol::ClaimWeeklyQuest> weeklyQuestClaimed([](Context& c, const auto& told) {
  QuestPeriod::Week(c).ClaimQuest(told.q);
});
const Answer<protocol::ClaimWeeklyReward> weeklyChestClaimed([](Context& c, const auto& told) {
  QuestPeriod::Week(c).ClaimChest(told.r);
});

}  // namespace
}  // namespace standin
