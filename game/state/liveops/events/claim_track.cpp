/*
 * Keeps a row of reward statuses and, under the track's name in the account's data, the claims
 * that the server has not listed yet. Setup takes the server's statuses, drops the stored claims
 * that are settled, and marks and reports again those that still show as claimable. Claim stores a
 * claim before it reports it, so that a later Setup can repeat a lost report.
 */
#include "game/state/liveops/events/claim_track.h"

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "game/data/account/account_data.h"
#include "game/state/rewards/reward_tables.h"
#include "protocol/record.h"

namespace game::liveops {
namespace {

struct UnlistedClaim {
  int index = 0;
  int64_t roundEnd = 0;  // 0: the event has no rounds
  FIELDS(index, roundEnd);
};

std::string UnlistedKey(const std::string& track) { return "unlistedClaims." + track; }

std::vector<UnlistedClaim> LoadUnlisted(const std::string& track) {
  const engine::Json* kept = AccountData::Now().assets.Find(UnlistedKey(track));
  return kept ? protocol::Read<std::vector<UnlistedClaim>>(*kept) : std::vector<UnlistedClaim>();
}
void SaveUnlisted(const std::string& track, const std::vector<UnlistedClaim>& claims) {
  AccountData::Now().assets[UnlistedKey(track)] = protocol::Write(claims);
  AccountData::Now().Changed();
}

// In UTC, so that a change of time zone does not move a stored end.
int64_t UtcSecond() { return engine::Time().Utc().ticks / engine::TimeSpan::kSecond; }

}  // namespace

// A minute early, so that a slow reply does not carry a mark into the next round.
int64_t RoundEnd(int64_t secondsLeft) { return UtcSecond() + secondsLeft - 60; }
// With 3600 seconds left at second 10000 the stored end is 13540, and the round counts as over
// from that second on.
bool IsRoundOver(int64_t roundEnd) { return UtcSecond() >= roundEnd; }

const rewards::Rewards& EventRewards(const std::string& table, int entry) {
  return engine::Config<rewards::SO_RewardEndBonus>(table).GetBonus().at(entry).level;
}

ClaimTrack::Status ClaimTrack::operator[](int index) const {
  return index >= 0 && index < std::ssize(statuses) ? statuses[index] : Status::NotMet;
}

int ClaimTrack::Count(Status status) const { return static_cast<int>(std::ranges::count(statuses, status)); }

void ClaimTrack::Setup(const std::vector<int>& told, std::optional<int64_t> secondsLeft) {
  statuses.clear();
  // Numbers out of range are pulled in: -1 becomes 0, and 5 becomes 2.
  for (const int status : told) statuses.push_back(Status(std::clamp(status, 0, 2)));
  roundEnd = secondsLeft ? RoundEnd(*secondsLeft) : 0;

  std::vector<UnlistedClaim> unlisted = LoadUnlisted(name);
  const auto isSettled = [this](const UnlistedClaim& claim) {
    // The test for 0 is needed: taken as a time, 0 is long past, and the claim would be dropped at
    // once.
    return (*this)[claim.index] == Status::Claimed || (claim.roundEnd != 0 && IsRoundOver(claim.roundEnd));
  };
  if (std::erase_if(unlisted, isSettled) > 0) SaveUnlisted(name, unlisted);
  for (const UnlistedClaim& claim : unlisted) {
    // A claim whose reward is not claimable in this read stays stored for the next one. Of two
    // claims for one reward the first marks it, and the second is passed over, so one report goes
    // out.
    if (!CanClaim(claim.index)) continue;
    statuses[claim.index] = Status::Claimed;
    report(claim.index);
  }
}

// Changes only the row in memory; the next Setup replaces it with what the server tells.
void ClaimTrack::Reach(int index) {
  if (index >= 0 && index < std::ssize(statuses) && statuses[index] == Status::NotMet)
    statuses[index] = Status::Claimable;
}

bool ClaimTrack::Claim(int index) {
  if (!CanClaim(index)) return false;
  statuses[index] = Status::Claimed;
  std::vector<UnlistedClaim> unlisted = LoadUnlisted(name);
  unlisted.push_back({index, roundEnd});
  SaveUnlisted(name, unlisted);
  report(index);
  return true;
}

}  // namespace game::liveops
