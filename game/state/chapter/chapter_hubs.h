// The events through which the chapter mode's screens and managers talk, and the few values that they share.
//
//   ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::OpenChest, 10);
#pragma once

#include "engine/event/event.h"
#include "engine/math/vec.h"
#include "engine/value/enum_names.h"

namespace game::chapter {

enum class MissionType {
  Login,
  PlayChapter,
  BuyItemDailyShop,
  EnhanceItem,
  OpenChest,
  ClaimPatrol,
  QuickPatrol,
  GetEnergy,
  Purchase,
  JoinDailyChallenge,
  PlayDailyEvent,
  MergeItem,
  DefeatEnemy,
  DefeatBoss,
  ClearDailyChallenge
};
ENUM_NAMES(MissionType, Login, PlayChapter, BuyItemDailyShop, EnhanceItem, OpenChest, ClaimPatrol,
           QuickPatrol, GetEnergy, Purchase, JoinDailyChallenge, PlayDailyEvent, MergeItem, DefeatEnemy,
           DefeatBoss, ClearDailyChallenge);
enum class ShopGroup { PackChapter, DailyShop, SGradleSupplies, SupplyBox, Gem, Gold };
ENUM_NAMES(ShopGroup, PackChapter, DailyShop, SGradleSupplies, SupplyBox, Gem, Gold);

// The tabs of the home screen, from left to right.
enum HomeTab { kShopTab, kGearTab, kHomeTab, kTrialsTab, kTalentsTab };

struct ChapterVelmOther {
  engine::Event<int> evtChangeTabHome;               // the tab that is shown now
  engine::Event<int> evtOpenTabByEvent;              // the tab that is asked for
  engine::Event<ShopGroup> evtOpenTabShopByEvent;    // where the shop is to scroll
  engine::Event<int, int, int> evtShowDialogArena;   // a trial's chapter index, difficulty and status
  engine::Event<MissionType, int> evtPushMission;    // progress, and how much
  engine::Event<const std::string&> evtMissonClaim;  // the id of the mission that was claimed

  static ChapterVelmOther& Hubs();

  // Around a price that the player can't pay.
  static constexpr const char *redColorText = "<color=#CC423B>", *endColorTag = "</color>";
  // The colors of a locked trial, and of the three difficulties.
  static constexpr engine::Color ColorBlack{0, 0, 0}, ColorArenaSurDiff{0, 138 / 255.f, 1},
      ColorArenaConquerDiff{49 / 255.f, 249 / 255.f, 224 / 255.f},
      ColorArenaApexDiff{236 / 255.f, 156 / 255.f, 70 / 255.f};
  // In the preferences: when the game was last seen running.
  static constexpr const char* lasttimeonline = "lasttimeonline";
};

namespace ChapterExtension {
// For counters: 9999, 10k, 12k3.
std::string ToStringNumber(int value);
}  // namespace ChapterExtension

}  // namespace game::chapter
