// Battles that were finished offline. They are sent to the server at the next login, each once.
#pragma once

#include "game/data/account/changes.h"
#include "game/data/ship_id.h"

namespace game {

// One finished battle, in the server's format.
struct LocalDataCachedMsg {
  ShipNumber shipUsing{1};
  int level = 1;
  int mode = 0, difficult = 0;  // GamePlayMode, TrialModePlay
  bool isWin = false;
  int duration = 0, goldCollect = 0;  // seconds
  int64_t timeCreated = 0;            // when it began
};

namespace TotalDataCachedMsg {
void AddMessage(const LocalDataCachedMsg& play);
std::vector<LocalDataCachedMsg> GetMsgList();
inline bool HasMsgCached() { return !GetMsgList().empty(); }
}  // namespace TotalDataCachedMsg

}  // namespace game
