// A row of rewards whose statuses the server keeps. What is claimed here counts at once and is reported; it
// stays claimed whatever the next reads say.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/net/session/reports.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::liveops {

// How an event as a whole stands.
constexpr int kEventUnknown = -1, kEventRunning = 0, kEventOver = 1;

class ClaimTrack {
 public:
  enum class Status { NotMet, Claimable, Claimed };
  static Status StatusOf(int told);

  ClaimTrack() = default;  // without rewards
  // `index` is the field in which a claim names its reward; the first one is number `first` there.
  template <class Message, class Index>
  explicit ClaimTrack(Index Message::*index, int first = 0)
      : report([=](int reward, int64_t round) {
          Message claim;
          claim.*index = reward + first;
          Report(claim, round);
        }),
        unlisted([=](const IsSettled& isSettled) {
          // A claim of another track may leave the field empty.
          const auto rewardOf = [=](const Message& claim) {
            return std::optional<int>(claim.*index).value_or(first - 1) - first;
          };
          const auto isOver = [&](const auto& claim, int64_t round) {
            return isSettled(rewardOf(claim), round);
          };
          std::vector<int> rewards;
          for (const Message& claim : Unlisted<Message>(isOver)) rewards.push_back(rewardOf(claim));
          return rewards;
        }) {}

  Status operator[](int index) const;  // NotMet for one that the server has not told
  int Count(Status status) const;
  bool CanClaim(int index) const { return (*this)[index] == Status::Claimable; }

  // `secondsLeft` of an event that begins again after its end: its claims are forgotten then.
  void Setup(const std::vector<int>& told, int64_t secondsLeft = -1);
  void Clear() { statuses.clear(); }
  void Reach(int index);  // one that was not met becomes claimable
  bool Claim(int index);  // records and reports it; the claim flow grants. False unless it was claimable

 private:
  using IsSettled = std::function<bool(int index, int64_t round)>;

  std::function<void(int index, int64_t round)> report;
  std::function<std::vector<int>(const IsSettled&)> unlisted;
  std::vector<Status> statuses;
  int64_t roundEnd = 0;
};

// Marks that are saved for one round of an event name its end, in seconds. With a negative time left it has
// none.
int64_t RoundEnd(int64_t secondsLeft);
// The server tells of a later round, which ends at `toldEnd`.
bool IsRoundOver(int64_t roundEnd, int64_t toldEnd);

// An entry of a reward table in assets/config/.
const rewards::Rewards& EventRewards(const std::string& table, int entry);

}  // namespace game::liveops
