// Where a video is offered. The names go to the ad service and into analytics.
#pragma once

#include "engine/value/enum_names.h"

namespace game::services {

// Outside the chapter mode.
enum class VideoPosOls {
  SaveMe,
  Spin,
  ShopGold,
  DoubleGold,
  BonusGold,
  DailyGiftx2,
  GetEnergy,
  DailyVideo,
  SpecialItem,
  Unknown,
  OfflineReward,
  DailyShop,
  OnlineReward,
  OpenRareChest,
  OpenMythChest,
  PlayDailyChallenge,
  MysticDaily,
  DailyVideoHandOfMidas,
  DailyVideoBooster,
  DailyVideoStone,
  DailyVideoRecipe,
  DailyVideoLuckyEquip,
  Chest10Stars,
  RepairShip,
  BuyBooster,
  BossModeReward,
  Login7Days,
  SpinEndGame,
  SpinMystic,
  MysticWeekly,
  MysticMonthly,
  DailyVideoDgear,
  AutoPlay,
  SpinEndGameTypeStone,
  SpinEndGameTypeEquipment,
  DCSurvival,
  DcProtect
};
// Repeats the 37 enumerators above, so a new placement belongs in both lists. AdsManager passes
// NameOf's text to the ad service, which makes renaming a placement a change to what is reported.
ENUM_NAMES(VideoPosOls, SaveMe, Spin, ShopGold, DoubleGold, BonusGold, DailyGiftx2, GetEnergy, DailyVideo,
           SpecialItem, Unknown, OfflineReward, DailyShop, OnlineReward, OpenRareChest, OpenMythChest,
           PlayDailyChallenge, MysticDaily, DailyVideoHandOfMidas, DailyVideoBooster, DailyVideoStone,
           DailyVideoRecipe, DailyVideoLuckyEquip, Chest10Stars, RepairShip, BuyBooster, BossModeReward,
           Login7Days, SpinEndGame, SpinMystic, MysticWeekly, MysticMonthly, DailyVideoDgear, AutoPlay,
           SpinEndGameTypeStone, SpinEndGameTypeEquipment, DCSurvival, DcProtect);

// In the chapter mode.
enum class VideoPos { SaveMe, ShopGold, GetEnergy, DailyShop, OpenRareChest, OpenMythChest, RerollSkill };
// Six of these seven names also stand in VideoPosOls, but with other numbers: ShopGold is 1 here
// and 2 there, GetEnergy 2 here and 6 there. A cast from one enumeration to the other would
// therefore name the wrong placement; RerollSkill has no counterpart at all.
ENUM_NAMES(VideoPos, SaveMe, ShopGold, GetEnergy, DailyShop, OpenRareChest, OpenMythChest, RerollSkill);

}  // namespace game::services
