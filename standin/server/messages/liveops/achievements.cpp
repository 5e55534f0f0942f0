// Achievements. The game counts and names the targets; the server keeps the highest count it was told, and
// moves on to the next milestone when a single push claims one that is reached.
#include "protocol/messages/achievements.h"

#include "standin/server/handlers.h"

namespace standin {
namespace {

struct AchievementRecords {
  std::vector<protocol::AchievementRespData> all;  // by index; empty for a new account
  KEPT("achievements", all);
};

protocol::AchievementRespData StoreAchievement(Context& c, const protocol::AchievementStoreReqData& told,
                                               bool mayClaim) {
  constexpr int kAchievements = 27, kMilestones = 6, kClaimable = 1, kClaimed = 2;
  Require(told.i >= 0 && told.i < kAchievements && std::ssize(told.m) == kMilestones, Status::InvalidParam);
  auto& all = c.Kept<AchievementRecords>().all;
  while (std::ssize(all) <= told.i) all.push_back({.i = static_cast<int>(all.size())});

  protocol::AchievementRespData& kept = all[told.i];
  kept.c = std::max(kept.c, told.c);
  kept.m = told.m;
  const auto isReached = [&] { return kept.cm < kMilestones && kept.c > 0 && kept.c >= kept.m[kept.cm]; };
  if (mayClaim && told.s == kClaimed && isReached()) ++kept.cm;
  kept.s = kept.cm == kMilestones ? kClaimed : isReached() ? kClaimable : 0;
  return kept;
}

const Answer<protocol::ReadAchievement> achievementsRead([](Context& c, const auto&) {
  return protocol::AchievementRespArr{Context::Peek<AchievementRecords>(c.account).all};
});
const Answer<protocol::PushOneAchievement> achievementPushed([](Context& c, const auto& told) {
  return protocol::AchievementResp{StoreAchievement(c, told.d, true)};
});
const Answer<protocol::PushListAchievement> achievementsPushed([](Context& c, const auto& told) {
  for (const auto& one : told.arr) StoreAchievement(c, one, false);
});

}  // namespace
}  // namespace standin
