/*
 * Turns the statuses that the server tells into a row and lays the claims made here over it. Setup
 * replaces the row, works out the round's end and then marks as claimed what the server has not
 * listed yet. Claim reports a reward with that end, by which a later Setup tells whether the claim
 * still counts.
 */
#include "game/state/liveops/claims/claim_track.h"

#include "engine/asset/config.h"
#include "game/core/time/network_clock.h"
#include "game/state/rewards/reward_tables.h"

namespace game::liveops {
namespace {

// A round ends at a midnight of the player's, wherever he has flown by then.
int64_t LocalSecond() { return TimeFromToGoogle::Instance()->Now().ticks / engine::TimeSpan::kSecond; }

// A slow reply makes an end seem later, by less than this.
constexpr int64_t kTolerance = 60;

}  // namespace

int64_t RoundEnd(int64_t secondsLeft) {
  // A negative time left puts the end about 68 years away.
  return LocalSecond() + (secondsLeft < 0 ? INT32_MAX : secondsLeft) - kTolerance;
}
// Two reads of one round differ by their delays: with the true end at 10000, delays of 2 and 50
// seconds give 9942 and 9990. That is within the tolerance, so the round is not taken for a later
// one.
bool IsRoundOver(int64_t roundEnd, int64_t toldEnd) {
  return LocalSecond() >= roundEnd && toldEnd > roundEnd + kTolerance;
}

const rewards::Rewards& EventRewards(const std::string& table, int entry) {
  return engine::Config<rewards::SO_RewardEndBonus>(table).GetBonus().at(entry).level;
}

ClaimTrack::Status ClaimTrack::StatusOf(int told) {
  return told == 1 || told == 2 ? Status(told) : Status::NotMet;
}

ClaimTrack::Status ClaimTrack::operator[](int index) const {
  return index >= 0 && index < std::ssize(statuses) ? statuses[index] : Status::NotMet;
}

int ClaimTrack::Count(Status status) const { return static_cast<int>(std::ranges::count(statuses, status)); }

void ClaimTrack::Setup(const std::vector<int>& told, int64_t secondsLeft) {
  statuses.clear();
  for (const int status : told) statuses.push_back(StatusOf(status));
  roundEnd = RoundEnd(secondsLeft);

  const auto isSettled = [this](int index, int64_t round) {
    return (*this)[index] == Status::Claimed || IsRoundOver(round, roundEnd);
  };
  for (const int index : unlisted(isSettled)) {
    // A claim of another track in the same message comes as -1 and is passed over.
    if (index >= 0 && index < std::ssize(statuses)) statuses[index] = Status::Claimed;
  }
}

void ClaimTrack::Reach(int index) {
  if (index >= 0 && index < std::ssize(statuses) && statuses[index] == Status::NotMet)
    statuses[index] = Status::Claimable;
}

bool ClaimTrack::Claim(int index) {
  if (!CanClaim(index)) return false;
  statuses[index] = Status::Claimed;
  report(index, roundEnd);
  return true;
}

}  // namespace game::liveops
