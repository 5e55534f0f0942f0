// Which quest stands where in the newbie event, and what its chests need. Targets and rewards come with the
// server's reply.
#pragma once

#include <array>
#include <optional>

namespace protocol {

enum class NewbieQuest {
  Login,
  ConsumeEnergy,
  PlayCampaign,
  PassStage,
  PlayBossMode,
  PlayHeroic,
  FuseEquipment,
  UpgradeShip,
  UpgradeTalent,
  UpgradeEquipment,
  ObtainGems,
  OpenChest,
};

inline constexpr int kNewbieQuestDays = 7;  // one more day follows, for collecting only
inline constexpr std::array kNewbieChestPoints{100, 200, 300, 500, 700, 1000, 1300, 1600};

// Both count from 0. None for a day or a quest that there is not.
constexpr std::optional<NewbieQuest> NewbieQuestAt(int day, int quest) {
  using enum NewbieQuest;
  constexpr std::array kFirst{Login, ConsumeEnergy, PlayCampaign};
  constexpr std::array<std::array<NewbieQuest, 4>, 3> kByDay{
      {{PlayCampaign, PassStage, PassStage, PassStage},
       {PassStage, PassStage, PlayBossMode, PlayHeroic},
       {PassStage, PlayBossMode, PlayHeroic, FuseEquipment}}};
  constexpr std::array kLater{UpgradeShip, UpgradeTalent, UpgradeEquipment, ObtainGems, OpenChest};

  const bool isLastDay = day == kNewbieQuestDays - 1;
  if (day < 0 || day >= kNewbieQuestDays || quest < 0 || quest >= (isLastDay ? 14 : 12)) return {};
  if (quest < 3) return kFirst[quest];
  if (quest < 7) return kByDay[day < 2 ? day : 2][quest - 3];
  if (isLastDay && quest >= 11) return quest == 11 ? ObtainGems : OpenChest;
  return kLater[quest - 7];
}

}  // namespace protocol
