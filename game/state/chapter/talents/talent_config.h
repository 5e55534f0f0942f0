// The talent tree as designers set it, in assets/config/TalentSO.json. It has two tracks, each unlocked in
// order: sub talents for gold, three on each tree level, and main talents for talent cores.
#pragma once

#include "engine/draw/picture.h"
#include "engine/text/texts.h"
#include "game/state/chapter/talents/talent_type.h"

namespace game::chapter {

constexpr int kTreeLevels = 50, kSubTalentsPerLevel = 3, kSubTalents = kTreeLevels * kSubTalentsPerLevel;

constexpr int TreeLevelOfSubTalent(int talentIndex) { return talentIndex / kSubTalentsPerLevel + 1; }

struct SubTalentConfig {
  TalentType talentType = TalentType::None;
  int value = 0, cost = 0;
};
struct MainTalentConfig {
  int index = 0;
  int level = 0;  // its tree level, which is also the adventure level that it needs
  TalentType talentType = TalentType::None;
  int cost = 0;
  int amount = 0;  // what it gives in battle, in percent
};
// The texts of a type of sub talents. `effect` is a text key whose {0} is the talent's value.
struct SubTalentValueConfig {
  TalentType talentType = TalentType::None;
  engine::Wording effect, des;
};
// `effect` and `desc` are a main talent's. `effect` is a text key whose {0} is its amount.
struct TalentIcon {
  TalentType talentType = TalentType::None;
  engine::PictureRef ttureTalentOff, ttureTalentOn;
  engine::Wording name, effect, desc;
};

struct TalentConfigAsset {
  engine::PictureRef ttureBoderTalentMain, ttureBoderTalentSub, ttureBGTalentMain, ttureBGTalentSub;
  std::vector<TalentIcon> talentDescriptions;
  std::vector<MainTalentConfig> talentConfigsMain;
  std::vector<SubTalentValueConfig> talentSubValueConfigs;
  // Lists with a space between their entries.
  std::string typeSubTalents, valueSubTalents, costSubTalents, costMainTalents;

  std::vector<SubTalentConfig> dictSubTalent;  // by index

  // Reads the lists. Throws std::invalid_argument if one is too short or holds something else.
  void ConvertData();

  // Asking for a type or index that is not configured throws std::out_of_range.
  bool isTalentMain(TalentType type) const;
  const MainTalentConfig& GetMainTalentConfig(TalentType type) const;
  int GetMainTalentIndexByType(TalentType type) const { return GetMainTalentConfig(type).index; }
  const MainTalentConfig& GetMainTalentConfigMainByIndex(int index) const {
    return talentConfigsMain.at(index);
  }
  MainTalentConfig GetMainTalentConfigByLevel(int level) const;  // all zero if that level has none
  bool isMainTalentByTalentLevel(int level) const { return GetMainTalentConfigByLevel(level).level != 0; }
  int GetTalentLevelMainPreviousNode(int level) const;  // 3 for the first main talent

  const SubTalentConfig& GetSubTalentConfig(int index) const { return dictSubTalent.at(index); }
  int GetSubTalentValueByType(TalentType type, int index) const;  // 0 if it is of another type
  int GetSubTalentTotalValueByType(TalentType type, int unlocked) const;

  const engine::PictureRef& GetTalentIconOff(TalentType type) const { return IconOf(type).ttureTalentOff; }
  const engine::PictureRef& GetTalentIconOn(TalentType type) const { return IconOf(type).ttureTalentOn; }
  const engine::Wording& GetTalentName(TalentType type) const { return IconOf(type).name; }
  const engine::Wording& GetDescripstion(TalentType type) const;
  engine::Wording GetEffect(TalentType type, int index) const;
  engine::Wording GetTitleByTalentType(TalentType type) const;  // "None" for one that is not in the tree

 private:
  const TalentIcon& IconOf(TalentType type) const;
};

}  // namespace game::chapter
