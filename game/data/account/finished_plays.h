// Battles that were finished offline. The server hears of them at the next login, each once.
#pragma once

#include "game/data/account/changes.h"
#include "game/data/ship_id.h"

namespace game {

// As the server takes it.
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
