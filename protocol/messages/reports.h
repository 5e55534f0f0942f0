// What the player has done, from which the server counts quests and events. In all of them e is the energy
// spent, and ke, kb and kc are the enemies, bosses and captains killed.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct StagePlayed {
  int l = 0;  // the level; of the heroic mode, the stage's index plus one
  int s = 0;  // 0 lost; won: the difficulty plus one, in the heroic mode 1
  int e = 0, ke = 0, kb = 0;
  FIELDS(l, s, e, ke, kb);
};
struct EndCampMode {
  StagePlayed d;
  REPORT("as1", kFlatId, d);
};
struct EndBossMode {
  StagePlayed d;
  REPORT("as2", kFlatId, d);
};
struct TestHeroicMode {
  StagePlayed d;
  REPORT("as3", kFlatId, d);
};
struct PlayDailyChallenge {
  int e = 0, ke = 0, kb = 0;
  REPORT("as5", kDataId, e, ke, kb);
};
struct AutoPlayCampaign {
  int l = 0, s = 0, e = 0;  // s is the difficulty itself
  REPORT("as8", kDataId, l, s, e);
};
struct PlayArena {
  int e = 0, ke = 0, kc = 0, kb = 0;
  REPORT("as9", kDataId, e, ke, kc, kb);
};

struct UpgradeShip {
  int i = 0;  // its index
  REPORT("as4", kDataId, i);
};
struct Spin {
  REPORT("as6", kFlatId);
};
struct EnergyPack {
  static constexpr bool kIsListed = true;  // by the daily quests
  int i = 0;                               // its position: 0 for gems, 1 for a video
  REPORT("seb", kData, i);
};

}  // namespace protocol
