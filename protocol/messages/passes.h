// The battle pass, and the heroic mode's pass and rankings.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct BattlePassData {
  int e = 0, p = 0, l = 0;
  std::vector<int> b, f;
  bool a = false;
  std::string n;
  int i = 0;
  bool w = false;
  FIELDS(e, p, l, b, f, a, n, i, w);
};
struct GetBattlePass {
  REQUEST("d4", kFlat, BattlePassData);
};
// Holds only what has changed.
struct SaveBattlePass {
  static constexpr bool kIsListed = true;
  std::optional<int> l, p;  // level and points
  std::optional<bool> a;    // the pass was bought
  std::optional<int> f, b;  // the level whose free or paid reward was claimed
  std::optional<bool> w;    // the season's screen was visited
  REQUEST("d5", kIdData, Nothing, l, p, a, f, b, w);
};

struct HeroicData {
  std::vector<int> p, f;
  int s = 0;
  bool a = false;
  FIELDS(p, f, s, a);
};
struct GetHeroicReward {
  REQUEST("dF", kFlat, HeroicData);
};
// Holds one of the three.
struct SaveHeroicReward {
  static constexpr bool kIsListed = true;
  static constexpr const char* kPass = "heroicpass";
  std::optional<std::string> a;  // kPass: it was bought
  std::optional<int> p, f;       // the stage whose paid or free reward was claimed
  REQUEST("dG", kDataId, HeroicData, a, p, f);
};
struct HeroicRewardSaved {  // its reply, as the game reports without waiting
  PUSH("dG", HeroicData);
};

struct HeroicStage {
  bool cheat = false;
  int s = 0;
  int64_t t = 0;
  FIELDS(cheat, s, t);
};
struct SaveHeroicStage {
  HeroicStage d;  // the stage won, and its time
  REPORT("dE", kFlatId, d);
};

struct HeroicLeaderBoardData {
  int a = 0;
  std::string c;
  int t = 0;
  std::string id;
  int l = 0;
  std::string n;
  int s = 0, r = 0;
  FIELDS(a, c, t, id, l, n, s, r);
};
struct HeroicRespondGlobalArr {
  std::vector<HeroicLeaderBoardData> arr;
  HeroicLeaderBoardData ue;  // the player's own row
  FIELDS(arr, ue);
};
struct GetRankingGlobal {
  REQUEST("dA", kFlat, HeroicRespondGlobalArr);
};
struct GetRankingCountry {
  REQUEST("dB", kFlat, HeroicRespondGlobalArr);
};

}  // namespace protocol
