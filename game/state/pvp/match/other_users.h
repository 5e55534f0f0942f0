// Where the records of other players enter: each value is brought into its range here.
#pragma once

#include "game/state/pvp/match/pvp_config.h"

namespace game::pvp {

UserInfoData ConvertToBaseInfo(const protocol::UserShipData& user);
// None without a lineup.
std::optional<OtherUserPvPRuntimeData> ConvertToRuntimeData(const protocol::UserShipData& user);

void SetHealth(OtherUserPvPRuntimeData& of, int slot, const PerSlot& health);  // at most its maxima
int PowerInRange(int power);
int SuperSecondsInRange(int seconds);

}  // namespace game::pvp
