#include "game/state/chapter/talents/talent_manager.h"

namespace game::chapter {

DESCRIBE(TalentManager);

int TalentManager::GetTalentValue(TalentType type) const {
  if (isTalentMain(type)) return unlocked.Has(type) ? kUnlocked : 0;
  return GetTalentAmount(type);
}

int TalentManager::GetTalentAmount(TalentType type) const {
  const int* amount = unlocked.Find(type);
  return amount ? *amount : 0;
}

}  // namespace game::chapter
