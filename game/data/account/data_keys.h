// Keys of the account's data that several rooms use. More of them are in game/data/keys.h.
#pragma once

namespace game::DBF {

inline constexpr const char TID[] = "tId";               // a reply's transaction id, never an account value
inline constexpr const char FIRST_LOGIN[] = "FTL";       // 1 once the player is no longer new
inline constexpr const char LAST_DAY[] = "LastDayPlay";  // when the account has begun its last day
inline constexpr const char LAST_DAY_BEGAN[] = "lastDayBegan";  // the same in universal time
inline constexpr const char POWER_BOOSTER[] = "powerB", SUPER_BOOSTER[] = "superB",
                            SHIELD_BOOSTER[] = "shieldB", BOMB_BOOSTER[] = "bombB",
                            SHIP_DAMAGE_BOOSTER[] = "shipdamageB";
inline constexpr const char SHIP_TK[] = "ship{0}TK";  // tickets of ships 2 to 10
// Campaign levels on which a diamond enemy or a golden turn has appeared, joined by "-".
inline constexpr const char DIAMOND_ENEMY[] = "diamondE", GOLD_ENEMY_TURN[] = "goldT";
inline constexpr const char DAILY_CHALLENGE[] = "DC";  // followed by 1 to 10
// Reserved for counts of drops. Nothing is stored under them yet.
inline constexpr const char EQUIPMENT_DROP[] = "equipmentDRT", EQUIPMENT_DROP_HEROIC[] = "herociEquipmentDRT",
                            RECIPE_DROP[] = "recipeDRT", RECIPE_DROP_HEROIC[] = "heroicRecipeDRT";

}  // namespace game::DBF
