/*
 * Pays out energy in two ways, for gems at once or for a video with a pause after it. Both end in
 * the same grant, which shows the reward, reports it, raises the deed and adds the energy. The
 * time of the last video is kept as text in the preferences, and the pause is worked out from it.
 */
#include "game/state/shop/energy/energy_refill.h"

#include "engine/file/preferences.h"
#include "game/core/constants.h"
#include "game/core/time/network_clock.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/ask.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/state/shop/store/shop_deeds.h"
#include "protocol/messages/reports.h"

namespace game::shop::EnergyRefill {
namespace {

constexpr char keyCountDown[] = "keyCountDownVideoEnergy";

void Grant(int energy, const protocol::EnergyPack& pack) {
  InAppManager::ShowPopupRewardAsync(RewardItem::Energy, energy);
  Report(pack, Reports::RoundOfToday());
  deeds::Raise(deeds::EnergyRefilled{});
  CurrencyDataSystem::ChangeCurrency(RewardItem::Energy, energy);
}

}  // namespace

bool BuyWithGems(int price) {
  if (!CurrencyDataSystem::isBuyAvailbleByCrystal(price)) return false;
  CurrencyDataSystem::ChangeGem(-price, ConsumeGemPos::BUY_ENERGY);
  Grant(kByGems, {0});
  return true;
}

void GrantForVideo() {
  engine::Prefs().Set(keyCountDown, TimeFromToGoogle::Instance()->TimeGoogle().Text(Const::timeParseFormat));
  Grant(kByVideo, {1});
}

bool HasWatchedVideo() { return engine::Prefs().Has(keyCountDown); }

// Ask HasWatchedVideo first, as there is no time to parse before the first video. 120 seconds
// after one, 180 are left.
int SecondsToVideo() {
  const auto watched = DateTime::Parse(engine::Prefs().Text(keyCountDown), Const::timeParseFormat);
  return TimeFromToGoogle::Instance()->PauseLeft(kVideoPause, watched);
}

}  // namespace game::shop::EnergyRefill
