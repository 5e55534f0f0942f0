/*
 * Gathers the shares that other files register through static RichShare objects, and runs them all
 * when GiveAll is called. The shares reach their amounts mostly through the two TopUp functions,
 * which compare with what the account holds and do nothing if it has enough, so a second run
 * changes nothing there.
 */
#include "game/devtools/rich/rich_account.h"

#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"

namespace game {

namespace {
// The list is made on first use, because static shares in other files may register before this
// file's own statics are built.
std::vector<void (*)()>& RichShares() {
  static std::vector<void (*)()> all;
  return all;
}

const RichShare balances([] {
  TopUp(RewardItem::Gold, 9'876'540);
  TopUp(RewardItem::Gem, 98'760);
  CurrencyDataSystem::ChangeEnergy(std::max(0, 999 - CurrencyDataSystem::Energy()));
  for (const RewardItem item : {RewardItem::RecipeArmor, RewardItem::RecipeChip, RewardItem::RecipeEnergy,
                                RewardItem::RecipeWeapon, RewardItem::RecipeWing, RewardItem::RepairTool,
                                RewardItem::D_Gear, RewardItem::Zarn_Food, RewardItem::ReviveItem})
    TopUp(item, 999);
  for (const char* chestKeys : {"CR", "CM"}) TopUp(chestKeys, 99);
  TopUp("co", 9'999);  // chaos cores
  // Counts on the ten stones having consecutive enum values from Stone1 on.
  for (int stone = 0; stone < 10; ++stone)
    TopUp(static_cast<RewardItem>(static_cast<int>(RewardItem::Stone1) + stone), 999);
});
}  // namespace

RichShare::RichShare(void (*give)()) { RichShares().push_back(give); }

void RichShare::GiveAll() {
  // Runs in order of registration, which C++ leaves open between files, so no share may count on
  // another having run.
  for (const auto give : RichShares()) give();
}

void TopUp(RewardItem item, int amount) {
  const int lacking = amount - CurrencyDataSystem::GetCurrency(item);
  if (lacking > 0) CurrencyDataSystem::ChangeCurrency(item, lacking);
}

void TopUp(const std::string& accountKey, int amount) {
  // Writes the amount itself, not the difference as the other TopUp does.
  if (DataManager::GetDataInt(accountKey) < amount) DataManager::SendSetDataAsync(accountKey, amount);
}

}  // namespace game
