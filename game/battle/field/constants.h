// Numbers that all of a battle share.
#pragma once

#include "game/core/constants.h"

namespace game {

namespace Const {
inline constexpr float xOut =
    6.4f / 1.7777778f * 1.4f;  // how far a captain's bullet strays, the same on all screens
// The camera goes this share of the ship's way to the side, so on the screen the ship goes only the rest.
inline constexpr float cameraFollows = 0.4f;
}  // namespace Const

namespace KtCommonDatas {
inline constexpr int APPEAR_RATIO_DIAMOND_ENEMY = 3;  // percent for each turn
inline constexpr float TIME_SHIP_FREEZE_ELEMENT = 3;  // seconds
inline constexpr float CRIT_DMG_DEFAULT = 1.5f;
inline constexpr const char BouncingAnimID[] = "_bouncing";
}  // namespace KtCommonDatas

}  // namespace game
