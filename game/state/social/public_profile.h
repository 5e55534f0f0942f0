// What other players see of this account: level, campaign, ships, drones and avatar.
#pragma once

namespace game::social {

// Sends it to the server; offline nothing happens. Level 0 stands for the account's own.
void CreatePushProfilerLevel(int level = 0);

}  // namespace game::social
