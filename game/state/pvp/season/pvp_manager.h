// The player's standing in the arena, as the server last told it: the season with its pass, and today's
// points with their rewards. A season that is over must be claimed and reset before the next can be played.
#pragma once

#include "engine/event/event.h"
#include "engine/time/routine.h"
#include "game/net/session/ask.h"
#include "game/state/liveops/events/told_seconds.h"
#include "game/state/pvp/season/ranks.h"
#include "game/state/rewards/reward_bonus.h"
#include "game/state/shop/store/shop_id.h"
#include "protocol/messages/pvp_season.h"

namespace game::pvp {

// The season pass: each track has one reward for each rank. The later two are sold for real money.
enum class Track { Normal, Plus, Premium };
ENUM_NAMES(Track, Normal, Plus, Premium);
inline constexpr std::array kTracks{Track::Normal, Track::Plus, Track::Premium};
inline constexpr std::array kPaidTracks{Track::Plus, Track::Premium};
inline shop::ShopID ProductOf(Track paid) {
  return paid == Track::Plus ? shop::ShopID::arenaplus : shop::ShopID::arenapremium;
}

enum class DailyStatus { Locked, Claimable, Claimed };

struct ArenaStanding {
  struct TrackState {
    bool active = false;      // it was bought
    int rewardIndexCap = -1;  // the highest rank that the last claim paid
    bool endSeasonClaimStatus = false;
  };

  int totalPoint = 0, totalWin = 0, totalLose = 0;
  int oldPoint = 0;                     // of the season that is over
  int rewardSeason = 0, seasonNow = 0;  // the player's, and the server's
  int64_t endTime = -1;                 // milliseconds that were left at the read; -1 before it
  std::array<TrackState, kTracks.size()> tracks{};

  bool getDailyDataSuccess = false;
  int dailyPoint = 0;
  std::array<bool, protocol::kArenaDailyMilestones.size()> dailyRewardStatus{};
};

class PvPManager : public ArenaStanding, public engine::Referable {
 public:
  static constexpr const auto& DailyPointMileStone = protocol::kArenaDailyMilestones;
  static constexpr std::array BpRewardPoint{100, 100, 100, 200, 200, 200, 300, 300, 300, 400};
  static constexpr int kDailyRewards = static_cast<int>(DailyPointMileStone.size());

  engine::Event<> resetSeasonEvent, claimAllEvent;
  engine::Event<Track> buyEvent;
  engine::Event<> passConfirmed;  // the server has heard of a bought pass
  engine::Event<> dayTold;        // the day's points and rewards
  // These outlast the reads.
  int streak = 0;                // wins in a row, or negative: losses
  liveops::ToldSeconds turnsIn;  // until the server's season ends

  static PvPManager& Get();  // the open account's
  PvPManager();

  void Fetch() const;  // asks for what is missing
  void ClearCache() { static_cast<ArenaStanding&>(*this) = {}; }
  bool GetRankingDataSuccess() const { return endTime != -1; }
  static engine::Routine WaitGetDailyDataSuccess();
  static engine::Routine WaitGetRankingDataSuccess();

  // --- The season ---
  void GetSeasonData(const protocol::ArenaSeasonData& told);
  bool CheckSeasonEqual() const { return rewardSeason == seasonNow; }
  bool CheckSeasonEnd() const { return !CheckSeasonEqual(); }
  bool MayPlay() const;  // false also if the season has ended since it was read
  int GetRankIndex() const { return protocol::ArenaRankOf(totalPoint); }
  int GetOldRankIndex() const { return protocol::ArenaRankOf(oldPoint); }
  std::string GetRankName(bool newLine) const { return pvp::GetRankName(GetRankIndex(), newLine); }
  // The points of the player's own season, whether it runs or is over.
  int PointsShown() const { return CheckSeasonEqual() ? totalPoint : oldPoint; }
  int RankShown() const { return CheckSeasonEqual() ? GetRankIndex() : GetOldRankIndex(); }

  // --- The pass ---
  static rewards::RewardBonus SeasonReward(Track track, int rankIndex);
  const TrackState& Of(Track track) const { return tracks[static_cast<int>(track)]; }
  bool Owns(Track track) const { return track == Track::Normal || Of(track).active; }
  // Whether the store or the server still decides about a pass or a new season, which would end a pass that
  // is on its way. The player sees that he must wait.
  static bool MustAwaitAnswer();
  // Marks a paid pass, and orders it until the server has confirmed it, also in later runs.
  void Buy(Track paid);
  bool CheckClaimedAll() const { return std::ranges::any_of(tracks, &TrackState::endSeasonClaimStatus); }
  bool AllowShowResetBtn() const { return CheckSeasonEnd() && CheckClaimedAll(); }
  // Pays the tracks that the server grants, each once. If the reply is lost, the next read of the season
  // does.
  Asked<protocol::ClaimEndSeason> ClaimSeason(Overlay overlay = Overlay::Shown);
  void ClaimAll(const protocol::ClaimAllArenaEndSeason& told);
  void ResetToNewSeason();  // also on the server

  // --- The day ---
  void GetDailyData(const protocol::ArenaRewardStruct& told);
  static rewards::RewardBonus DailyArenaReward(int index);
  DailyStatus ProcessStatus(int index) const;
  bool HasDailyRewardWaiting() const;
  // What a claim pays: the reward with its stones or recipes drawn, then the battle pass's points.
  static rewards::Rewards ProcessReward(int index);
  // Tells the server, marks it and adds the battle pass's points. The caller grants ProcessReward.
  void ClaimDailyReward(int index);

  // The server's arithmetic, for whoever wants the day's points ahead of its reply.
  void Win1v1() { CalculatePoint(true); }
  void Lose1v1() { CalculatePoint(false); }
  void CalculatePoint(bool win);
  static int GetBasePointIndex() { return protocol::kArenaBand; }
  void ClearDaily();  // at midnight

  // --- For the replies ---
  void PassConfirmed();

 private:
  void BeginSeason();
  TrackState& StateOf(Track track) { return tracks[static_cast<int>(track)]; }
  void TakeTrack(Track track, int lastRank, rewards::Rewards& prize);
  void Pay(const rewards::Rewards& prize);
  void ClaimLatePass();
};

// Goes to the lobby, whose loading screen stays until the season and the day are known.
void LoadScenePvPRoom();

}  // namespace game::pvp
