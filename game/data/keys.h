// Keys of the account's data that several rooms read. A key of one feature stands in that feature's room.
#pragma once

#include "game/core/constants.h"
#include "game/data/ship_id.h"

namespace game {

namespace Const {
inline constexpr const char timelastchangeenergy[] = "tlce";
inline constexpr const char keyLastTimePlayToRewardOffline[] = "ltpltro";
inline constexpr const char keySecondsOnlineTime[] = "ksot";
inline constexpr const char keyIndexSecondsOnlineTimeNew[] = "kisotn";
inline constexpr const char keyDayOnlineTimeReward[] = "kdotr";
inline constexpr const char keyFrozenShowFirstTime[] = "kfsft";
inline constexpr const char keyFrozenShowStartTime[] = "kfsst";
inline constexpr const char keyprofileavatarid[] = "kpai";
inline constexpr const char keyFirstIAPReward[] = "kfir";
inline constexpr const char keyTalentUnlocked[] = "ktlu";
inline constexpr const char keyBattlePassUnlocked[] = "kbpu";
inline constexpr const char keyTutClickEventList[] = "ktcel";
inline constexpr const char keyNotiForUnlockNewAvatar[] = "knfuna";
inline constexpr const char keyIgnoreDialogHeadGame[] = "kidhg";  // a preference of the device
inline constexpr const char ShipSelected[] = "shse";
inline constexpr const char keyShopUnlocked[] = "ksul";
inline std::string ShipLevel(ShipIndex ship) { return "SL" + std::to_string(ship.value); }
}  // namespace Const

}  // namespace game
