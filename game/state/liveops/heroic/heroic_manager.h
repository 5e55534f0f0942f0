// Heroic mode: a ladder of stages, a pass with a free and a paid reward for each, and two leaderboards.
// Stages count from 1.
//
// The game grants the pass and its rewards itself, and reports them until the server lists them.
#pragma once

#include "engine/event/event.h"
#include "game/data/ship_id.h"
#include "game/state/rewards/reward_bonus.h"
#include "protocol/messages/passes.h"

namespace game::liveops {

// assets/config/Heroic/HeroicMap.json
struct HeroicMap {
  std::vector<engine::Vec2> columns;                 // each stage's place on the map: across, and in depth
  engine::OrderedMap<std::string, int> shipRequire;  // by stage, the index of the ship that must fly it

  static const HeroicMap& Get();
  std::optional<ShipIndex> ShipOf(int stage) const;
};

// What "ShowPrepareHeroic" is opened with.
struct HeroicChoice {
  int level = 1;
};

enum class HeroicTrack { Free, Paid };

struct HeroicBoard {
  std::optional<std::vector<protocol::HeroicLeaderBoardData>>
      entries;  // best first; none before the first reply
  protocol::HeroicLeaderBoardData me;
};

class HeroicManager : public engine::Referable {
 public:
  static HeroicManager& Get();  // the open account's

  engine::Event<> UpdateUI;       // a reply has brought the pass's state
  engine::Event<> boardsChanged;  // a reply has brought a leaderboard
  HeroicBoard globalLeaderBoard, countryLeaderBoard;

  static int Stage();  // the highest that is cleared; also known offline
  static int EnergyToPlay(int stage) { return (stage - 1) / 10 + 5; }
  static void RecordWin(int stage, float seconds);  // only the next stage counts

  static int Rows();
  static const rewards::Rewards& RewardOf(int stage, HeroicTrack track);
  bool Active() const { return data.a; }
  bool IsClaimed(int stage, HeroicTrack track) const;
  bool CanClaim(int stage, HeroicTrack track) const;
  bool AreRewardsWaiting() const;
  void ClaimReward(int stage, HeroicTrack track);  // records it; the claim flow grants

  void GrantPass();  // it was paid for

  // --- Replies ---
  void Setup(const protocol::HeroicData& told);
  void GetGlobal(const protocol::HeroicRespondGlobalArr& told) { Take(told, globalLeaderBoard); }
  void GetCountry(const protocol::HeroicRespondGlobalArr& told) { Take(told, countryLeaderBoard); }

 private:
  void Take(const protocol::HeroicRespondGlobalArr& told, HeroicBoard& board);
  void Take(const protocol::SaveHeroicReward& change);
  void Save(const protocol::SaveHeroicReward& change);

  protocol::HeroicData data;  // the server's, and what it has yet to list
  bool isKnown = false;
};

}  // namespace game::liveops
