// The small things that the server tells after a login: its configuration, which goes to the account's store
// of single values under "gs", and the player's VIP level.
#pragma once

namespace game::VipManager {

// 0 until the server has told them.
int GetVip();
int VipPoint();

}  // namespace game::VipManager
