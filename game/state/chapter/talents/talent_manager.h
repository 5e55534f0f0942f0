// The player's talents, and what they are worth. They belong to the device and are saved at each unlock.
//
//   const int armor = TalentManager::Instance()->GetTalentValue(TalentType::Protection);
#pragma once

#include "game/app/hub.h"
#include "game/state/chapter/talents/talent_config.h"

namespace game::chapter {

// Both tracks unlock in order, so two counts describe the whole tree.
struct TalentDynamicData {
  int dS = 0, dM = 0;  // unlocked sub talents and main talents

  bool isSubTalentUnlocked(int index) const { return index < dS; }
  bool isSubTalentParentUnlocked(int index) const { return index - 1 < dS; }
  bool isTalentMainUnlocked(int index) const { return index < dM; }
  bool isMainTalentParentUnlocked(int index) const { return index - 1 < dM; }
  void UnlockTalentSub() { ++dS; }
  void UnlockTalentMain() { ++dM; }
  void Default() { *this = {}; }
};

class TalentManager : public TSingleton<TalentManager>, public AccountFeature {
 public:
  static constexpr int kUnlocked = -1;
  using TalentEvent = engine::Event<TalentType, int>;  // with the talent's index in its track
  using ShowInfoEvent = engine::Event<TalentType>;

  TalentEvent talentUpgradedEvent;
  ShowInfoEvent onHandleTalentInfoEvent;  // is never raised: a tap on a node opens its dialog

  const TalentConfigAsset& Config() const { return talentConfig; }
  const TalentDynamicData& Data() const { return talentDynamicData; }

  // For sub talents the sum of the unlocked ones, for a main talent kUnlocked or 0.
  int GetTalentValue(TalentType type) const;
  // The same, but an unlocked main talent gives its configured amount, which is a percentage.
  int GetTalentAmount(TalentType type) const;
  int CountUnlocked(TalentType type) const;
  int GetTotalSubTalentUnlockLevel() const { return talentDynamicData.dS; }
  static int GetTalentCoreCostWithLevelTree(int treeLevel) { return treeLevel % 5 == 0 ? 1 : 0; }
  static int GetTalentCP() { return 0; }  // talents add nothing to the combat power

  // A talent is available when it is the next of its track, its level is reached and its price can be paid.
  bool isTalentSubUnlockAvail(int index) const;
  bool isTalentSubUnlockAvailIgnoreGold(int index) const;
  bool isTalentMainUnlockAvail(int index) const;
  bool isTalentMainUnlockAvailIgnoreTalentCore(int index) const;
  bool isNoti() const { return isTalentSubUnlockAvail(Data().dS) || isTalentMainUnlockAvail(Data().dM); }

  // Pays for an available talent and unlocks it. For any other it answers false and changes nothing.
  bool CreateRequestUnlockTalent(TalentType type, int index);

  // From a log-out to the next login no talent counts and none is available. The save keeps them.
  void Init() override;
  void UserLogOutEvent() override;
  void Created() override;

 private:
  TalentConfigAsset talentConfig;
  TalentDynamicData talentDynamicData;
  bool isLoaded = false;
};

// For battle formulas: the talent's amount, or 0 where there is no manager.
float TalentBonus(TalentType type);

}  // namespace game::chapter
