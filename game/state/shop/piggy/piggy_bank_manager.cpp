/*
 * Turns the experience of won stages into gems, up to the current tier's maximum, and pays them
 * out when a piggy product is delivered. The tier and the gems are two numbers in the account's
 * data, and both are clamped when read. A delivery runs PayPiggyGems first and BuyPiggyCallBack
 * after it, because the second moves the tier on and so changes what currGem() returns. Gem
 * changes go through SetPiggyGems, which also passes the new fill to the end screens.
 */
#include "game/state/shop/piggy/piggy_bank_manager.h"

#include "engine/tween/tween.h"
#include "game/data/account/data_manager.h"
#include "game/data/account/rising_values.h"
#include "game/data/currency/currency_data.h"
#include "game/net/login/login.h"
#include "game/state/progress/stages/end_offers.h"
#include "game/state/shop/store/in_app_manager.h"

namespace game::shop {
namespace {

constexpr char kPiggyTier[] = "PigI", kPiggyGems[] = "PigG";
constexpr auto& piggyPacks = PiggyConfig::piggyPacks;
constexpr int kLastPiggyTier = std::size(piggyPacks) - 1, kFirstPiggyGems = piggyPacks[0].gemMin;

int NextPiggyTier() { return std::min(PiggyBankManager::pigIndex() + 1, kLastPiggyTier); }

void TellEndScreens() {
  progress::PiggyBankFill& fill = progress::PiggyBankFill::OfAccount();
  fill.current = PiggyBankManager::currGem();
  fill.max = PiggyBankManager::GetConfig().gemMax;
  fill.expToPiggyEarn = PiggyBankManager::expToPiggyEarn;
}

// May be above what the tier holds: each device stops there, but their gains add up.
int StoredPiggyGems() { return DataManager::GetDataInt(kPiggyGems, kFirstPiggyGems); }

// The difference is taken from the stored number, not from the clamped one. With 520 stored in a
// tier that ends at 500, a target of 600 sends 80; counting from 500 would send 100 and leave 620.
void SetPiggyGems(int gems) {
  SendGainAsync(kPiggyGems, gems - StoredPiggyGems(), kFirstPiggyGems);
  TellEndScreens();
}

void PayPiggyGems(ShopID) {
  const int gems = PiggyBankManager::currGem();
  InAppManager::ShowPopupRewardAsync(RewardItem::Gem, gems);
  CurrencyDataSystem::ChangeCurrency(RewardItem::Gem, gems, ConsumeGemPos::IAP_PIGGYBANK);
}

const ProductGrant piggyGrant({ShopID::piggy1, ShopID::piggy2, ShopID::piggy3, ShopID::piggy4}, &PayPiggyGems,
                              &PiggyBankManager::BuyPiggyCallBack);

}  // namespace

int PiggyBankManager::pigIndex() {
  return std::clamp(DataManager::GetDataInt(kPiggyTier), 0, kLastPiggyTier);
}
int PiggyBankManager::currGem() {
  const PiggyPack& tier = GetConfig();
  return std::clamp(StoredPiggyGems(), tier.gemMin, tier.gemMax);
}
const PiggyPack& PiggyBankManager::GetConfig() { return piggyPacks[pigIndex()]; }
const PiggyPack& PiggyBankManager::GetNextConfig() { return piggyPacks[NextPiggyTier()]; }

void PiggyBankManager::Start() {
  deeds::On<deeds::StageEnded>().Add(this, &PiggyBankManager::StageEnded);
  Login::Get().ended.Add(this, [](bool) { TellEndScreens(); });  // the server may know better
}

void PiggyBankManager::Init() {
  isCollecting = isFlagShowAnimPiggyEarn = true;
  lastGem = 0;
  TellEndScreens();
  engine::LogInfo("==Init PiggyBankManager Done==");
}

void PiggyBankManager::UserLogOutEvent() { isCollecting = false; }

// A stage that ends between a logout and the next Init fills nobody's bank.
void PiggyBankManager::StageEnded(const deeds::StageEnded& stage) {
  if (isCollecting && stage.won) EarnExp(stage.exp);
}

void PiggyBankManager::BuyPiggy(ShopID sku) { InAppManager::PurchaseProduct(sku); }

void PiggyBankManager::BuyPiggyCallBack(ShopID) {
  DataManager::SendSetDataAsync(kPiggyTier, NextPiggyTier());
  // GetConfig() must already see the tier written above: leaving the first tier, the bank restarts
  // at 600. In the last tier it restarts at 3000 each time.
  SetPiggyGems(GetConfig().gemMin);
}

void PiggyBankManager::EarnExp(int exp) {
  if (exp < 1 || isPiggyBankFull()) return;
  isFlagShowAnimPiggyEarn = true;
  // What exceeds the tier is lost: 480 gems and 10 experience make 530, of which 500 are kept.
  SetPiggyGems(std::min(GetConfig().gemMax, currGem() + exp * expToPiggyEarn));
}

void PiggyBankManager::ReloadCurrentGem() {
  if (isPiggyBankFull()) SetPiggyGems(GetConfig().gemMin);
}

#if STARVEIL_DEV
void PiggyBankManager::Test() { SetPiggyGems(300); }
#endif

void PiggyBankManager::UpdateLastGem(engine::Callback<int> step, engine::Callback<> done) {
  // lastGem follows each step, so a count that is broken off goes on later from the number last
  // shown.
  engine::Tween(this)
      .Roll(lastGem, currGem(), 0.5f, [this, step](int gems) { step(lastGem = gems); })
      .InRealTime()
      .OnEnd(this, [this, done] {
        lastGem = currGem();
        done();
      });
}
DESCRIBE(PiggyBankManager);

}  // namespace game::shop
