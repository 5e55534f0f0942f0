// A configuration for a single talent that is unlocked and then upgraded level by level. The tree's talents
// have no levels; theirs is TalentConfigAsset.
#pragma once

#include "engine/draw/picture.h"
#include "game/state/chapter/talents/talent_type.h"

namespace game::chapter {

enum class TalentCostType { None, Gem, Gold, TalentCore };
ENUM_NAMES(TalentCostType, None, Gem, Gold, TalentCore);

struct SkillUnlock {
  TalentCostType costType = TalentCostType::None;
  int cost = 0;
};
struct LevelUpgrade {
  float value = 0;
  TalentCostType costType = TalentCostType::None;
  int cost = 0, core = 0;
};

struct TalentConfig {
  TalentType talentType = TalentType::None;
  int pointReq = 0;
  SkillUnlock priceUnlock;
  std::vector<LevelUpgrade> levelUpgrades;  // by level; entry 0 is not read
  TalentType talentReqs = TalentType::None;
  engine::PictureRef sprTalent;
  std::string strName, strDes;

  float GetCurrentValue(int level) const { return level < 1 ? 0 : levelUpgrades.at(level).value; }
  static bool isTalentNoti() { return false; }
};

}  // namespace game::chapter
