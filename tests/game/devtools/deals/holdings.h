// What a player has, as one table of numbers.
#pragma once

#include "engine/value/text.h"
#include "game/data/account/account_data.h"
#include "game/data/currency/currency_data.h"
#include "game/state/rewards/claim.h"
#include "game/state/ships/equipment/inventory.h"
#include "standin/server/messages/tally.h"
#include "tests/game/online.h"

namespace game::deals {

using Holdings = std::map<std::string, double>;
inline constexpr double kSome = std::numeric_limits<double>::infinity();  // a gain that is drawn

inline Holdings operator+(Holdings all, const Holdings& more) {
  for (const auto& [name, amount] : more) all[name] += amount;
  return all;
}

// The account's numbers by their keys, and sums of what may be drawn: "items", "item levels", "item
// rarities", "stones" and "recipes".
inline Holdings Owned() {
  Holdings owned;
  for (const auto& [key, value] : AccountData::Now().numbers) {
    owned[key] += value.Number();
    if (key.starts_with("Stone")) owned["stones"] += value.Number();
    if (key.starts_with("recipe")) owned["recipes"] += value.Number();
  }
  for (const ships::Item* item : ships::InventoryRuntimeManager::GetAllItems()) {
    ++owned["items"];
    owned["item levels"] += item->data.level;
    owned["item rarities"] += static_cast<int>(item->data.rarity);
  }
  return owned;
}

// The name in Holdings; empty for what is not owned there.
inline std::string NameOf(RewardItem item) {
  using enum RewardItem;
  static const std::map<RewardItem, std::string> names{{Gold, "gold"},
                                                       {Gem, "crystal"},
                                                       {Energy, "energy"},
                                                       {StoneRandom, "stones"},
                                                       {RecipeRandom, "recipes"},
                                                       {RecipeWeapon, "recipeW"},
                                                       {RecipeEnergy, "recipeCE"},
                                                       {RecipeArmor, "recipeA"},
                                                       {RecipeChip, "recipeC"},
                                                       {RecipeWing, "recipeWing"},
                                                       {KeyRare, "CR"},
                                                       {KeyMyth, "CM"},
                                                       {ChaosCore, "co"},
                                                       {D_Gear, "DGEAR"},
                                                       {ReviveItem, "RVI"},
                                                       {SpinTicket, "SpinTicket"},
                                                       {MythSpinTicket, "MST"},
                                                       {Power, "powerB"},
                                                       {Super, "superB"},
                                                       {Shield, "shieldB"},
                                                       {Bomb, "bombB"}};
  if (rewards::CheckIsEquipment(item)) return "items";
  if (const auto found = names.find(item); found != names.end()) return found->second;
  const std::string name = engine::NameOf(item);
  return name.starts_with("Stone") ? name : "";
}
// What these rewards are in Holdings.
inline Holdings Worth(const rewards::Rewards& rewards, int times = 1) {
  Holdings worth;
  for (const auto& [item, amount] : rewards) {
    if (const std::string name = NameOf(item); !name.empty()) worth[name] += amount * times;
  }
  return worth;
}

// Sets the balances to exactly this price, on both sides.
inline void GivePrice(TestServer& server, const rewards::Rewards& price) {
  for (const auto& [name, amount] : Worth(price)) server.Give(name, amount);
}

// As a screen's claim flow takes a prize.
inline void TakePrize(const rewards::Rewards& prize, const std::function<void()>& mark) {
  mark();
  rewards::Claim(prize, ConsumeGemPos::NONE);
}

// What the server keeps of the account under a path like "quests/day/quests": a number, a switch as 0 or 1,
// or a list's length. 0 if there is none.
inline double KeptBy(TestServer& server, const std::string& path) {
  double value = 0;
  server.AsPlayer([&](standin::Context& c) {
    const engine::Json features = c.account.features;
    const engine::Json* at = &features;
    for (const std::string& name : engine::Split(path, "/")) {
      const std::optional<int> index = at->IsList() ? engine::ParseInt(name) : std::nullopt;
      at = !index ? at->Find(name) : *index < std::ssize(at->Items()) ? &at->Items()[*index] : nullptr;
      if (!at) return;
    }
    if (at->IsList()) value = static_cast<double>(at->Items().size());
    if (at->IsBool()) value = at->Bool();
    if (at->IsNumber()) value = at->Number();
  });
  return value;
}

// How often the server has counted it, for quests and events.
inline auto CountedAs(standin::Act act) {
  return [=](TestServer& server) {
    Holdings marks;
    server.AsPlayer([&](standin::Context& c) { marks["counted"] = standin::Tally(c, act); });
    return marks;
  };
}

}  // namespace game::deals
