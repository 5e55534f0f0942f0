// The ship of the running battle, for equipment and weapons that need its numbers only.
#pragma once

#include "game/battle/player/player.h"

namespace game::ShipDataRuntimeProvider {

constexpr int MAX_POWER = PlayerAttack::SUPER_LEVEL_BULL;

inline const PlayerAttack& Gun() { return *Player::Instance()->AttackComp; }
inline bool IsSuper() { return Gun().super; }
inline int PowerCurrent() { return Gun().levelBullet; }
inline ShipNumber ShipCurrent() { return Gun().typeShip.Number(); }
inline bool IsDie() { return Player::Instance()->IsDead(); }
inline float DmgCurrent() { return Gun().GetDamage(); }

}  // namespace game::ShipDataRuntimeProvider
