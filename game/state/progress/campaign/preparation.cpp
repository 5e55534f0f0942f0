/*
 * Answers what a battle's difficulty and boosters require, from the shared catalogs, and carries
 * out booster purchases against the player's gems.
 */
#include "game/state/progress/campaign/preparation.h"

#include "game/app/menu_hub.h"
#include "game/data/account/account_helpers.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/data/keys.h"

namespace game::progress {
namespace {
// The enumerator's own name is part of the key, so renaming one loses today's note for it.
std::string BoosterVideoKey(BoosterType type) { return std::string(engine::NameOf(type)) + "buywatch"; }
}  // namespace

DESCRIBE(LevelChoice, level);
DESCRIBE(BoosterChoice, boosterType);

int StarsRequired(int level, TrialModePlay mode) {
  // Levels count from 1 but the table from 0. NORMAL needs no stars.
  const StarLevelRequire& gates =
      VelmOther::Instance()->starRequireGameModeSO->GetStarRequireByLevel(level - 1);
  return mode == TrialModePlay::NORMAL ? 0
         : mode == TrialModePlay::HARD ? gates.hardRequire
                                       : gates.crazyRequire;
}

const BoosterDataSO& BoosterData(BoosterType type) { return *VelmOther::Instance()->dictBooster.at(type); }

bool BuyBooster(BoosterType type) {
  const int cost = BoosterData(type).pricex1;
  // Checked before either change, so a refusal leaves nothing half done. Having exactly the price
  // is enough.
  if (CurrencyDataSystem::Gem() < cost) return false;
  CurrencyDataSystem::ChangeCurrency(RewardItem::Gem, -cost);
  BoosterDataSystem::ChangeBoosterNumber(type, 1);
  return true;
}

bool IsBoosterVideoUsed(BoosterType type) { return TimeExtension::IsNotedToday(BoosterVideoKey(type)); }
void UseBoosterVideo(BoosterType type) { TimeExtension::NoteToday(BoosterVideoKey(type)); }

}  // namespace game::progress
