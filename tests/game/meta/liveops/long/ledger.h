// What a player should own: the balances at the start, and every reward and price that was shown since.
#pragma once

#include <map>

#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/liveops/spin/spin_manager.h"
#include "game/state/rewards/claim.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/ships/equipment/inventory.h"

namespace game::liveops {

// Keeps a second set of books, fed by what was shown to the player, and compares it with what the
// game says is owned. Open takes the balances and thereby fixes which lines exist; gains and
// prices then move the expected amounts, and Differences reports where the two disagree. All
// bookings pass through one place that ignores kinds without a line, so callers may hand over
// whole reward lists.
class Ledger {
 public:
  // Replaces earlier bookings, so call it when all opening gifts have arrived.
  void Open() { expected = Owned(); }

  void Gain(const rewards::Rewards& shown, int times = 1) {
    for (const auto& [kind, amount] : shown) Book(LineOf(kind), amount * times);
  }
  void Pay(const rewards::Rewards& price) { Gain(price, -1); }
  void GainItems(int count) { Book("items", count); }
  void GainInChapter(const std::string& currency, int amount) { Book("chapter " + currency, amount); }
  // Gifts other than currency are passed over, as no line follows them.
  void GainInChapter(const rewards::GiftData& gift) {
    if (gift.giftType == rewards::GiftType::Currency)
      GainInChapter(engine::NameOf(gift.currencyType), gift.currencyNum);
  }

  // Empty if all is there. A difference is told once.
  std::string Differences() {
    std::string told;
    for (const auto& [line, owned] : Owned()) {
      // The exchange puts the real balance in place of the expected one and returns the old value.
      // With 100 expected and 130 owned it tells 30; the next call starts from 130. A shortage
      // comes out negative.
      const int more = owned - std::exchange(expected[line], owned);
      if (more != 0) told += line + ": " + std::to_string(more) + " more than shown; ";
    }
    return told;
  }

 private:
  using Lines = std::map<std::string, int>;
  using enum RewardItem;

  // Stones and recipes are one line each, since a reward may leave their kind to chance.
  static std::string LineOf(RewardItem kind) {
    // Equipment of whatever kind is counted together, as the inventory is compared by size.
    if (rewards::CheckIsEquipment(kind)) return "items";
    if (kind == TalentCore) return "chapter TalentCore";
    const std::string name = engine::NameOf(kind);
    return name.starts_with("Stone") ? "stones" : name.starts_with("Recipe") ? "recipes" : name;
  }
  // Energy has no line: it grows with the time.
  void Book(const std::string& line, int amount) {
    // Asks before it adds, since indexing a map would create the line.
    if (expected.contains(line)) expected[line] += amount;
  }

  static Lines Owned() {
    Lines owned{{"items", static_cast<int>(ships::InventoryRuntimeManager::GetAllItems().size())},
                {"ChaosCore", CurrencyDataSystem::ChaosCore()},
                {"KeyRare", ships::ChestManager::ChestRareCount()},
                {"KeyMyth", ships::ChestManager::ChestMythCount()},
                {"SpinTicket", SpinManager::SpinTicket()},
                {"MythSpinTicket", SpinManager::MythSpinTicket()}};
    for (const RewardItem kind : {Gold, Gem, RepairTool, ReviveItem, D_Gear, Zarn_Food, RecipeWeapon,
                                  RecipeEnergy, RecipeArmor, RecipeChip, RecipeWing})
      owned[LineOf(kind)] += CurrencyDataSystem::GetCurrency(kind);
    using namespace BoosterDataSystem;
    owned.insert({{"Power", PowerNumber()},
                  {"Super", SuperNumber()},
                  {"Bomb", BombNumber()},
                  {"Shield", ShieldNumber()}});
    for (int stone = 1; stone <= 10; ++stone) owned["stones"] += CurrencyDataSystem::GetStone(stone);
    using rewards::CurrencyType;
    for (const auto currency : {CurrencyType::Gold, CurrencyType::Crystal, CurrencyType::TalentCore})
      owned["chapter " + engine::NameOf(currency)] = chapter::ChapterCurrency::Get(currency);
    return owned;
  }

  Lines expected;
};

}  // namespace game::liveops
