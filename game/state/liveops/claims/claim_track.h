// A row of rewards whose statuses the server keeps, and whose claims it does not answer.
// A read that still offers what was claimed here makes the report go out again.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/state/rewards/reward_bonus.h"
#include "game/state/rewards/unlisted_claims.h"

namespace game::liveops {

// Of an event as a whole.
constexpr int kEventUnknown = -1, kEventRunning = 0, kEventOver = 1;

class ClaimTrack {
 public:
  enum class Status { NotMet, Claimable, Claimed };
  static Status StatusOf(int told);

  ClaimTrack(const std::string& name, std::function<void(int index)> report)
      : unlisted(name), report(std::move(report)) {}

  Status operator[](int index) const;  // NotMet for one that the server has not told
  int Count(Status status) const;
  bool CanClaim(int index) const { return (*this)[index] == Status::Claimable; }
  bool IsUnlisted(int index) const;  // claimed here, and no read has listed it yet

  // `secondsLeft` of an event that begins again after its end: its claims are forgotten then.
  void Setup(const std::vector<int>& told, int64_t secondsLeft = -1);
  void Clear() { statuses.clear(); }
  void Reach(int index);  // one that was not met becomes claimable, unless it was claimed here already
  bool Claim(int index);  // records and reports it; the claim flow grants. False unless it was claimable

 private:
  void ReportLost();
  void Report(int index);

  const rewards::UnlistedClaims<> unlisted;
  const std::function<void(int)> report;
  std::vector<Status> statuses;
  int64_t roundEnd = 0;
};

// Marks that are saved for one round of an event name its end, in seconds. With a negative time left it has
// none.
int64_t RoundEnd(int64_t secondsLeft);
bool IsRoundOver(int64_t roundEnd);

// An entry of a reward table in assets/config/.
const rewards::Rewards& EventRewards(const std::string& table, int entry);

}  // namespace game::liveops
