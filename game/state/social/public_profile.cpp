/*
 * Collects the account's level, campaign progress, stars, ships, drones and avatar from their
 * managers into one request and sends it without using the answer.
 */
#include "game/state/social/public_profile.h"

#include "game/net/session/ask.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/player_level.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/social/avatars.h"
#include "protocol/messages/profile.h"

namespace game::social {

// Values are read at the moment of the call, so call it after a change has been stored. A level
// other than 0 goes out as given.
void CreatePushProfilerLevel(int level) {
  const drones::PlayerDroneDataManager& hangar = *drones::PlayerDroneDataManager::Instance();
  Ask(protocol::RequestPushProfiler{
      .lv = level != 0 ? level : progress::PlayerLevelAndExpManager::GetCurrentLevel(),
      .w = progress::LevelDataRuntime::MaxLevelNormal(),
      .str = progress::LevelDataRuntime::StarTotal(),
      .sp = ShipDataManager::GetAllShipLv(),
      .a = AvatarManager::avaID(),
      .fS = ShipDataManager::GetFavShipIndex().value,
      .dr = hangar.GetAllDroneLevels(),
      .drE = hangar.GetAllShipEquipDrone()});
}

}  // namespace game::social
