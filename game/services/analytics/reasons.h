// Why something was earned, spent or unlocked, as analytics names it.
#pragma once

#include "engine/value/enum_names.h"

namespace game::services {

enum class EarnGoldPos {
  Campaign,
  IAP,
  DailyQuest,
  DailyGift,
  GoldExchange,
  FreeGoldVideo,
  BossMode,
  Spin,
  Chest,
  DailyVideo,
  DoubleGold,
  BonusGold
};
// Has to keep step with the enumeration: EarnGold sends the text that NameOf finds for the reason.
ENUM_NAMES(EarnGoldPos, Campaign, IAP, DailyQuest, DailyGift, GoldExchange, FreeGoldVideo, BossMode, Spin,
           Chest, DailyVideo, DoubleGold, BonusGold);

enum class SpendGoldPos { UpgradeShip, BuyBooster, BuyShip, SaveMe, Spin, ShipTK, UpgradeEquipment };
// SpendGold sends these names as SpendGoldPos.
ENUM_NAMES(SpendGoldPos, UpgradeShip, BuyBooster, BuyShip, SaveMe, Spin, ShipTK, UpgradeEquipment);

enum class EarnGemPos {
  Achivement,
  Campaign,
  IAP,
  DailyQuest,
  DailyGift,
  FreeGold,
  BossMode,
  Spin,
  Chest,
  DailyVideo
};
// The spelling of Achivement is part of the reported value, so correcting it would split the
// reports.
ENUM_NAMES(EarnGemPos, Achivement, Campaign, IAP, DailyQuest, DailyGift, FreeGold, BossMode, Spin, Chest,
           DailyVideo);

enum class StonePos { Gameplay, RewardLevel, VideoDaily, DailyGift, Spin, Inapp };
// CollectStone sends these names as StonePos, next to the number of stones.
ENUM_NAMES(StonePos, Gameplay, RewardLevel, VideoDaily, DailyGift, Spin, Inapp);

enum class UnlockShipPos { Inapp, Upgrade };
// UnlockShip sends these under a value name that contains the ship's number.
ENUM_NAMES(UnlockShipPos, Inapp, Upgrade);

}  // namespace game::services
