/*
 * Turns the designers' talent data into tables and answers questions about them. ConvertData must
 * run first, because it fills the sub talents and the main talents' costs from text lists. Lookups
 * then go by type, index or tree level, and those by type pass through RowOfTalent. Texts come
 * from different tables for main and sub talents, so GetEffect and GetDescripstion first ask which
 * kind a type is.
 */
#include "game/state/chapter/talents/talent_config.h"

#include <sstream>

#include "engine/object/class_info.h"
#include "game/state/chapter/talents/talent_levels.h"

namespace game::chapter {

DESCRIBE(SkillUnlock, costType, cost);
DESCRIBE(LevelUpgrade, value, costType, cost, core);
DESCRIBE(TalentConfig, talentType, pointReq, priceUnlock, levelUpgrades, talentReqs, sprTalent, strName,
         strDes);
DESCRIBE(MainTalentConfig, index, level, talentType, cost, amount);
DESCRIBE(SubTalentValueConfig, talentType, effect, des);
DESCRIBE(TalentIcon, talentType, ttureTalentOff, ttureTalentOn, name, effect, desc);
DESCRIBE(TalentConfigAsset, ttureBoderTalentMain, ttureBoderTalentSub, ttureBGTalentMain, ttureBGTalentSub,
         talentDescriptions, talentConfigsMain, talentSubValueConfigs, typeSubTalents, valueSubTalents,
         costSubTalents, costMainTalents);

template <class Row>
static const Row& RowOfTalent(const std::vector<Row>& rows, TalentType type) {
  // A missing type makes the position equal to the size, and at() turns that into
  // std::out_of_range.
  return rows.at(std::ranges::find(rows, type, &Row::talentType) - rows.begin());
}

void TalentConfigAsset::ConvertData() {
  // The lists are read in step: the nth type, value and cost make up sub talent n. Entries beyond
  // the needed count are ignored.
  std::istringstream types(typeSubTalents), values(valueSubTalents), costs(costSubTalents),
      cores(costMainTalents);
  // 50 levels of three talents, so 150 entries are required.
  dictSubTalent.resize(kSubTalents);
  for (SubTalentConfig& talent : dictSubTalent) {
    std::string name;
    types >> name;
    // An unknown name becomes None and is refused below, just like a list that has run out.
    talent.talentType = engine::FromName<TalentType>(name).value_or(TalentType::None);
    if (talent.talentType == TalentType::None || !(values >> talent.value && costs >> talent.cost))
      throw std::invalid_argument("a sub talent lacks its type, value or cost");
  }
  for (MainTalentConfig& talent : talentConfigsMain) {
    // Costs are matched by position, so the order of talentConfigsMain must be that of the cost
    // list.
    if (!(cores >> talent.cost)) throw std::invalid_argument("a main talent lacks its cost");
  }
}

bool TalentConfigAsset::isTalentMain(TalentType type) const {
  return std::ranges::count(talentConfigsMain, type, &MainTalentConfig::talentType) > 0;
}

const MainTalentConfig& TalentConfigAsset::GetMainTalentConfig(TalentType type) const {
  return RowOfTalent(talentConfigsMain, type);
}

MainTalentConfig TalentConfigAsset::GetMainTalentConfigByLevel(int level) const {
  const auto found = std::ranges::find(talentConfigsMain, level, &MainTalentConfig::level);
  // Returned by value because a level without a main talent has no row to refer to. Its level of 0
  // is what isMainTalentByTalentLevel tests.
  return found == talentConfigsMain.end() ? MainTalentConfig() : *found;
}

int TalentConfigAsset::GetTalentLevelMainPreviousNode(int level) const {
  constexpr int kFootOfMainTrack = 3;
  const int index = GetMainTalentConfigByLevel(level).index;
  // The index doubles as a position in the list: index 2 answers with the level of row 1. A level
  // without a main talent has index 0 too, and so also gets 3.
  return index == 0 ? kFootOfMainTrack : talentConfigsMain.at(index - 1).level;
}

int TalentConfigAsset::GetSubTalentValueByType(TalentType type, int index) const {
  const SubTalentConfig& talent = GetSubTalentConfig(index);
  return talent.talentType == type ? talent.value : 0;
}

int TalentConfigAsset::GetSubTalentTotalValueByType(TalentType type, int unlocked) const {
  int total = 0;
  // `unlocked` is a count, so 4 covers indexes 0 to 3: the first tree level and one talent of the
  // second. Counts above 150 are cut to the table's size.
  for (int index = 0; index < std::min(unlocked, kSubTalents); ++index)
    total += GetSubTalentValueByType(type, index);
  return total;
}

engine::Wording TalentConfigAsset::GetEffect(TalentType type, int index) const {
  // A main talent ignores `index`. For a sub talent, an index of another type puts 0 into the
  // text.
  if (isTalentMain(type))
    return engine::Wording::Key(IconOf(type).effect.Text(), GetMainTalentConfig(type).amount);
  return engine::Wording::Key(RowOfTalent(talentSubValueConfigs, type).effect.Text(),
                              GetSubTalentValueByType(type, index));
}

const engine::Wording& TalentConfigAsset::GetDescripstion(TalentType type) const {
  return isTalentMain(type) ? IconOf(type).desc : RowOfTalent(talentSubValueConfigs, type).des;
}

engine::Wording TalentConfigAsset::GetTitleByTalentType(TalentType type) const {
  // The count comes first because GetTalentName would throw for a type without an icon row.
  return std::ranges::count(talentDescriptions, type, &TalentIcon::talentType) ? GetTalentName(type) : "None";
}

const TalentIcon& TalentConfigAsset::IconOf(TalentType type) const {
  return RowOfTalent(talentDescriptions, type);
}

}  // namespace game::chapter
