// Campaign progress, for rooms below the campaign. The campaign keeps it up to date.
#pragma once

#include "engine/object/scoped.h"

namespace game {

struct CampaignProgress {
  int passed = 0;                          // the highest normal level that was won
  int Next() const { return passed + 1; }  // the one to play
  // The first four stages lead from one to the next, with the map between them; then the fleet has a home.
  bool HasFleetHome() const { return passed >= 4; }

  static CampaignProgress& Get();  // the account's
};

}  // namespace game
