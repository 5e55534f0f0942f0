// The battle pass, and the heroic mode's pass and rankings.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct BattlePassData {
  int e = 0, p = 0, l = 0;  // days left, points, level
  std::vector<int> b, f;    // the levels whose paid and whose free reward was claimed
  bool a = false;           // the pass was bought
  std::string n;            // the season's name
  int i = 0;                // and its number
  bool w = false;           // its screen was visited
  FIELDS(e, p, l, b, f, a, n, i, w);
};
struct GetBattlePass {
  REQUEST("d4", kFlat, BattlePassData);
};
// Holds only what has changed.
struct SaveBattlePass {
  static constexpr bool kIsListed = true, kCountsLate = true;
  std::optional<int> l, p;  // level and points
  std::optional<bool> a;    // the pass was bought
  std::optional<int> f, b;  // the level whose free or paid reward was claimed
  std::optional<bool> w;    // the season's screen was visited
  REQUEST("d5", kIdData, Nothing, l, p, a, f, b, w);
};

struct HeroicData {
  std::vector<int> p, f;  // the stages whose paid and whose free reward was claimed
  int s = 0;              // the highest stage won
  bool a = false;         // the pass was bought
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
  bool cheat = false;  // from the developers' panel
  int s = 0;           // the stage
  int64_t t = 0;       // milliseconds that it took
  FIELDS(cheat, s, t);
};
struct SaveHeroicStage {
  HeroicStage d;
  REPORT("dE", kFlatId, d);
};

struct HeroicLeaderBoardData {
  int a = 0;         // avatar
  std::string c;     // country
  int t = 0;         // milliseconds that the highest stage took
  std::string id;    // the account's
  int l = 0;         // account level
  std::string n;     // name
  int s = 0, r = 0;  // the highest stage; the rank, from 1, in the player's own row only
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
