// How far the rich account has come: through the campaign and all chapters.
#include "game/core/constants.h"
#include "game/data/account/data_manager.h"
#include "game/data/keys.h"
#include "game/devtools/rich/rich_account.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/chapter/talents/talent_config.h"
#include "game/state/progress/boss_mode/boss_mode_manager.h"
#include "game/state/progress/level_data_runtime.h"

namespace game {
namespace {

// Written as numbers, so that nobody celebrates eighty first wins.
const RichShare wholeCampaign([] {
  Numbers stars;
  for (int level = 1; level <= KtCommonDatas::MAX_LEVEL_CLAIM; ++level) {
    if (progress::LevelDataRuntime::GetPassedLevel(level) < 3) stars["pL" + std::to_string(level)] = 3;
  }
  if (!stars.Empty()) DataManager::SendSetDataAsync(stars);
  progress::LevelDataRuntime::RefreshMaxLevelAndStarTotal();
  TopUp("Level", 80);
  const char* arenaAnnounced = "FPV";
  for (const char* announced : {Const::keyShopUnlocked, Const::keyBattlePassUnlocked, arenaAnnounced})
    TopUp(announced, 1);
});

// With stars still to win and rewards still to take.
const RichShare bossesAndHeroicStages([] {
  for (int boss = 0; boss < progress::BossModeManager::TotalBoss; ++boss)
    TopUp("BMPL" + std::to_string(boss), 3 - boss / 6);
  TopUp("dD", 21);
});

const RichShare allChapters([] {
  using chapter::CurrencyType;
  chapter::PlayerDataManager& player = *chapter::PlayerDataManager::Instance();
  for (int next = player.GetChapterPass() + 1; next <= chapter::kPlayableChapters; ++next)
    player.SetChapterPass(next);
  player.MarkPassTold();
  if (player.GetLevelAndExp().level < chapter::kTreeLevels) {  // as far as the talents reach
    player.AddExp(500'000);
    player.UpdateLevelRewarded();
  }
  for (const auto& [currency, amount] : {std::pair(CurrencyType::Gold, 9'876'540),
                                         {CurrencyType::Crystal, 98'760},
                                         {CurrencyType::Energy, 999},
                                         {CurrencyType::TalentCore, 999}}) {
    const int lacking = amount - chapter::ChapterCurrency::Get(currency);
    if (lacking > 0) chapter::ChapterCurrency::Change(currency, lacking);
  }
});

}  // namespace
}  // namespace game
