/*
 * Keeps balances as numbers under string keys of DataManager and routes a RewardItem to the
 * function or key that belongs to it. ChangeCurrency tries the built-in kinds one after another
 * and turns to the registered RewardHandlers last. The functions for single currencies send the
 * change and then raise their events; those for gold, stones and energy first ask Suffices and do
 * nothing if it refuses. GetCurrency and CheckEnoughCurrency look items up in the same tables, but
 * know fewer of them.
 */
#include "game/data/currency/currency_data.h"

#include <map>

#include "engine/object/scoped.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "game/data/account/account_helpers.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/booster_data.h"
#include "game/data/deeds.h"
#include "game/data/keys.h"

namespace game {
namespace {

// The map is made on first use, because static RewardHandlers in other source files may register
// before the globals of this one are constructed.
std::map<RewardItem, const RewardHandler*>& Handlers() {
  static std::map<RewardItem, const RewardHandler*> all;
  return all;
}

// Its place in a row of items, from 1; 0 if it is none of them.
int PlaceIn(RewardItem first, RewardItem last, RewardItem item) {
  // Counts on the enumerators from first to last being consecutive: Stone3 is two after Stone1 and
  // gives 3.
  return item < first || item > last ? 0 : static_cast<int>(item) - static_cast<int>(first) + 1;
}
int StoneOf(RewardItem item) { return PlaceIn(RewardItem::Stone1, RewardItem::Stone10, item); }

struct Recipe {
  RewardItem item;
  ItemType type;
  const char* key;
};
constexpr Recipe kRecipes[] = {{RewardItem::RecipeWeapon, ItemType::Weapon, "recipeW"},
                               {RewardItem::RecipeEnergy, ItemType::CoreEnergy, "recipeCE"},
                               {RewardItem::RecipeArmor, ItemType::Armor, "recipeA"},
                               {RewardItem::RecipeChip, ItemType::Chip, "recipeC"},
                               {RewardItem::RecipeWing, ItemType::Wing, "recipeWing"}};
// Part is a pointer to a member, &Recipe::item or &Recipe::type, so one search serves both
// directions. The result points into the constant table and is null if nothing matches.
template <class Part, class Value>
const Recipe* FindRecipe(Part part, Value value) {
  const auto found = std::find_if(std::begin(kRecipes), std::end(kRecipes),
                                  [&](const Recipe& one) { return one.*part == value; });
  return found == std::end(kRecipes) ? nullptr : found;
}

// Items that are a number of the account and nothing more.
struct Plain {
  RewardItem item;
  const char* key;
  bool isRead, isCost;  // whether GetCurrency and CheckEnoughCurrency know it
};
// The flags narrow what the readers admit to: D_Gear can be read but not checked as a cost, and
// KeyRare gives 0 and false, although ChangeCurrency changes both.
constexpr Plain kPlain[] = {
    {RewardItem::RepairTool, "RPT", true, true},   {RewardItem::D_Gear, "DGEAR", true, false},
    {RewardItem::Zarn_Food, "ZarnF", true, false}, {RewardItem::ReviveItem, "RVI", true, true},
    {RewardItem::KeyRare, "CR", false, false},     {RewardItem::KeyMyth, "CM", false, false}};
const Plain* FindPlain(RewardItem item) {
  const auto found =
      std::find_if(std::begin(kPlain), std::end(kPlain), [&](const Plain& one) { return one.item == item; });
  return found == std::end(kPlain) ? nullptr : found;
}

// Reward lists may show these, but there is nothing to own: placeholders, effects within a battle, and what
// only the server or a feature of its own hands out.
constexpr RewardItem kOnlyShown[] = {
    RewardItem::none,        RewardItem::Health,    RewardItem::ChestRandom, RewardItem::RandomBooster,
    RewardItem::HandOfMidas, RewardItem::ChaosCore, RewardItem::WingBase,    RewardItem::ReviveItemUI,
    RewardItem::BP_POINT,    RewardItem::DronePart};

struct Local {
  int lastEnergyConsume = 0;
};
engine::Scoped<Local> local(engine::Scope::App);

}  // namespace

// The map keeps the address of this object and nothing takes it out again, so a handler has to
// live as long as items are granted, as a static one does. A second handler for the same item
// throws and leaves the first registered.
RewardHandler::RewardHandler(RewardItem item, std::function<void(int)> grant) : grant(std::move(grant)) {
  if (!Handlers().emplace(item, this).second)
    throw std::logic_error(engine::NameOf(item) + " is granted by two rooms");
}
const RewardHandler* RewardHandler::Of(RewardItem item) {
  const auto found = Handlers().find(item);
  return found == Handlers().end() ? nullptr : found->second;
}

namespace CurrencyDataSystem {

using DataManager::GetDataInt;
using DataManager::SendChangeDataAsync;

namespace {

// The value is the signed change, not a price: with a balance of 30, -30 leaves 0 and passes,
// while -50 would leave -20 and fails.
bool Suffices(const std::string& key, int value) { return DataManager::GetDataNumber(key) + value >= 0; }

}  // namespace

int& LastEnergyConsume() { return local->lastEnergyConsume; }

int Gold() { return GetDataInt("gold"); }
int Gem() { return GetDataInt("crystal"); }
int Energy() { return GetDataInt("energy"); }
int ChaosCore() { return GetDataInt("co"); }
int RepairTool() { return GetDataInt("RPT"); }
std::string STONE(int number) { return "Stone" + std::to_string(number); }
int GetStone(int number) { return GetDataInt(STONE(number)); }
int GetRecipe(ItemType type) {
  const Recipe* recipe = FindRecipe(&Recipe::type, type);
  return recipe ? GetDataInt(recipe->key) : 0;
}

void SetChaosCore(int value) {
  DataManager::SetLocalData("co", value);
  chaosCoreChangeListner().Raise(value);
}

// Takes the cost as a positive number, so 3 is sent as -3. The balance is not checked here; that
// is up to the caller.
void PayChaosCores(int cost) {
  SendChangeDataAsync("co", -cost);
  chaosCoreChangeListner().Raise(ChaosCore());
}

void ChangeGold(int value) {
  engine::LogInfo(engine::Format("gold {0} changes by {1}", Gold(), value));
  // A refusal is silent: nothing is sent, no event is raised and nothing is returned. Whoever must
  // know beforehand asks CheckEnoughCurrency.
  if (!Suffices("gold", value)) return;
  SendChangeDataAsync("gold", value);
  OnSuccessChangeGold(value);
}
void OnSuccessChangeGold(int value) {
  goldChangeListner().Raise(value);
  OnCurrencyChange().Raise();
}

void ChangeGem(int value, ConsumeGemPos pos) {
  DataManager::SendChangeGemAsync(value, pos);
  // Only spending counts as a deed, and its amount is made positive: a change of -50 is raised as
  // 50.
  if (value < 0) deeds::Raise(deeds::GemsSpent{-value, pos});
  crystalChangeListner().Raise(value);
  OnCurrencyChange().Raise();
}

void ChangeStone(int number, int value) {
  const std::string key = STONE(number);
  if (!Suffices(key, value)) return;
  SendChangeDataAsync(key, value);
  stoneChangeListner().Raise(number, value);
  OnCurrencyChange().Raise();
}
void ChangeStone(RewardItem stone, int value) { ChangeStone(std::max(StoneOf(stone), 1), value); }

int RecoveredEnergy() {
  const double points =
      TimeExtension::SinceNoted(Const::timelastchangeenergy).TotalSeconds() / kSecondsPerEnergy;
  // 750 seconds make 2.5 points, cut to 2, and with 29 of 30 energy only 1 of them fits. The limit
  // is applied while the number is still a double, so a very long absence can't overflow the int.
  // Energy above the maximum leaves room for 0, not for a negative number.
  return static_cast<int>(std::min<double>(points, std::max(0, VelmUtil::GetMaxEneryCollec() - Energy())));
}

void ChangeEnergy(int value) {
  const int change = RecoveredEnergy() + value;  // NoteTime below begins its time anew
  // When the change is refused, the time is not noted either, so the points that have come back
  // stay available. With 10 energy, 2 recovered and a value of -5, the change is -3 and leaves 7.
  if (!Suffices("energy", change)) return;
  SendChangeDataAsync("energy", change);
  TimeExtension::NoteTime(Const::timelastchangeenergy);
  energyChangeListner().Raise(change);
  // Remembers the cost alone, 5 in that example, and not the 3 by which the balance fell.
  if (value < 0) LastEnergyConsume() = -value;
}
void SetEnergy(int value) {
  DataManager::SendSetDataAsync("energy", value);
  // Recovery starts again from here; otherwise the time before would add points on top of the
  // value just set.
  TimeExtension::NoteTime(Const::timelastchangeenergy);
  energyChangeListner().Raise(value);
}

void ChangeRepice(ItemType type, int value) {
  const Recipe* recipe = FindRecipe(&Recipe::type, type);
  if (!recipe || value == 0) return;
  SendChangeDataAsync(recipe->key, value);
  OnChangeRecipeListener().Raise(type, value);
}

void ChangeCurrency(RewardItem item, int value, ConsumeGemPos pos) {
  if (item == RewardItem::Gold) return ChangeGold(value);
  if (item == RewardItem::Gem) return ChangeGem(value, pos);
  if (item == RewardItem::Energy) return ChangeEnergy(value);
  if (StoneOf(item)) return ChangeStone(item, value);
  if (const int ship = PlaceIn(RewardItem::Ticket1, RewardItem::Ticket10, item))
    return BoosterDataSystem::ChangeShipTicket(ShipNumber(ship), value);
  // Boosters are matched by name: an item spelled like an enumerator of BoosterType, such as Bomb,
  // is that booster. Renaming one of the two enumerators alone breaks the match.
  if (const std::optional<BoosterType> booster = engine::FromName<BoosterType>(engine::NameOf(item)))
    return BoosterDataSystem::ChangeBoosterNumber(*booster, value);
  if (const Recipe* recipe = FindRecipe(&Recipe::item, item)) return ChangeRepice(recipe->type, value);
  if (const Plain* plain = FindPlain(item)) {
    SendChangeDataAsync(plain->key, value);
    // Read after sending, so that it tells of the balance after the change. A debt is only logged;
    // the change stands.
    const bool isOwed = GetDataInt(plain->key) < 0;
    if (item == RewardItem::KeyRare && isOwed)
      engine::LogError("Chest Rare < 0 after " + std::to_string(value));
    if (item == RewardItem::KeyMyth && isOwed)
      engine::LogError("Chest Myth < 0 after " + std::to_string(value));
    return;
  }
  // Handlers come last, so one registered for an item that is dealt with above would not be called
  // from here.
  if (const RewardHandler* handler = RewardHandler::Of(item)) return handler->grant(value);
  if (!IsOnlyShown(item)) engine::LogError("no room grants " + engine::NameOf(item));
}

bool IsOnlyShown(RewardItem item) { return std::ranges::count(kOnlyShown, item) > 0; }

int GetCurrency(RewardItem item) {
  if (item == RewardItem::Gold) return Gold();
  if (item == RewardItem::Gem) return Gem();
  // The display-only item shows the balance of the real one.
  if (item == RewardItem::ReviveItemUI) item = RewardItem::ReviveItem;
  if (const int stone = StoneOf(item)) return GetStone(stone);
  if (const Recipe* recipe = FindRecipe(&Recipe::item, item)) return GetDataInt(recipe->key);
  const Plain* plain = FindPlain(item);
  return plain && plain->isRead ? GetDataInt(plain->key) : 0;
}

bool CheckEnoughCurrency(RewardItem item, int value) {
  if (item == RewardItem::Gold) return Suffices("gold", value);
  if (item == RewardItem::Gem) return Suffices("crystal", value);
  if (item == RewardItem::Energy) return Suffices("energy", value);
  if (const int stone = StoneOf(item)) return Suffices(STONE(stone), value);
  if (const Recipe* recipe = FindRecipe(&Recipe::item, item)) return Suffices(recipe->key, value);
  const Plain* plain = FindPlain(item);
  // Whatever is in none of the tables, ship tickets and boosters included, counts as not
  // affordable, even for a value of 0.
  return plain && plain->isCost && Suffices(plain->key, value);
}

}  // namespace CurrencyDataSystem
}  // namespace game
