/*
 * Gives gold in steps that are counted in the account's data. StartOverOnNewDay sets the counter
 * back once a day, CurrentStep reads the step from it, and Take pays that step and raises it. The
 * reward depends on the step, so it must be read before the counter moves on.
 */
#include "game/state/shop/store/gold_exchange.h"

#include "game/data/account/account_helpers.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/services/ads/video_notices.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/shop/store/in_app_manager.h"

namespace game::shop::GoldExchange {

constexpr char keyIndexGoldExchange[] = "kige", keyLastTimeShowVideoGoldExchange[] = "kltwvggs";

void StartOverOnNewDay() {
  if (TimeExtension::IsNotedToday(keyLastTimeShowVideoGoldExchange)) return;
  DataManager::SendSetDataAsync(keyIndexGoldExchange, 0);
  TimeExtension::NoteToday(keyLastTimeShowVideoGoldExchange);
}

Step CurrentStep() {
  // The counter keeps rising while the step stays: after five takes it is 5, which still means
  // Gems.
  return static_cast<Step>(std::clamp(DataManager::GetDataInt(keyIndexGoldExchange), 0, 2));
}

int GoldReward() {
  // The division drops the remainder, so the reward grows at every fifth level: level 23 gives
  // 3000 + 200 * 4 = 3800.
  return CurrentStep() == Step::Free ? 1500 : 3000 + 200 * (progress::LevelDataRuntime::MaxLevelNormal() / 5);
}

bool Take(int gemCost) {
  const Step step = CurrentStep();
  const bool costsGems = step == Step::Gems;
  // Checked before anything is changed, so that a refusal leaves gold, gems and counter as they
  // were.
  if (costsGems && !CurrencyDataSystem::isBuyAvailbleByCrystal(gemCost)) return false;
  const int gold = GoldReward();
  CurrencyDataSystem::ChangeGold(gold);
  services::TrackingManager::Instance()->EarnGold(
      costsGems ? services::EarnGoldPos::GoldExchange : services::EarnGoldPos::FreeGoldVideo, gold);
  if (costsGems) CurrencyDataSystem::ChangeGem(-gemCost, ConsumeGemPos::SHOP_EXCHANGEGOLD);
  InAppManager::ShowPopupRewardAsync(RewardItem::Gold, gold);
  DataManager::SendSetDataAsync(keyIndexGoldExchange, DataManager::GetDataInt(keyIndexGoldExchange) + 1);
  if (step == Step::Video) TimeExtension::NoteToday(services::kGoldVideoDay);
  return true;
}

}  // namespace game::shop::GoldExchange
