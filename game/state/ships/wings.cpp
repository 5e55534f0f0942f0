/*
 * Reads and writes the account's wings: two lists, owned and carried, stored as numbers separated
 * by blanks, and a level and a use count for each wing. Reading a list parses the stored text
 * anew, and a change writes the whole list back. In the carried list the position is the ship's
 * index; in the owned list it is the order of collecting.
 */
#include "game/state/ships/wings.h"

#include "engine/asset/config.h"
#include "engine/object/scoped.h"
#include "engine/text/texts.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/data/account/data_manager.h"
#include "game/data/account/rising_values.h"

namespace game::ships {

DESCRIBE(WingSO, wingType, wingName, itemTier, cp, specialValue, superTimeBasedOnLevel, costGemEvolve,
         costRecipeEvolve, timeUseToNextLevel, wingSpriteIcon, wingSkeleton);

std::string WingSO::GetDescriptionString(int wingLevel) const {
  if (wingType == WingType::WingBase) return "";
  std::vector<std::string> values;
  // At wing level 2 the first two values are green and the last two grey.
  for (int i = 0; i < kLevels; ++i)
    values.push_back(
        engine::Format("<color={0}>{1}</color>", wingLevel > i ? "green" : "grey", specialValue[i]));
  return engine::Texts::Of("wing-" + engine::NameOf(wingType) + "-about", engine::Join(values, "/"));
}

namespace WingManager {
namespace {

constexpr char kWingsCarried[] = "DWE", kWingsOwned[] = "DWO";

std::string WingUsesKey(WingType wing) { return "WU" + std::to_string(static_cast<int>(wing)); }

// The numbers of a stored list. One that is no wing is left empty, with one warning for each such text.
std::vector<std::optional<WingType>> StoredWings(const char* key) {
  static engine::Scoped<engine::OrderedMap<std::string, std::string>> warnedOf(engine::Scope::Account);
  const std::string text = DataManager::GetDataString(key);
  std::vector<std::optional<WingType>> wings;
  for (const std::string& word : engine::Words(text)) {
    const std::optional<int> value = engine::ParseInt(word);
    const bool isWing = value && engine::NamesOf<WingType>().Find(*value);
    // A word that is no wing keeps its place, because in the carried list the place is the ship.
    // From 0 9 3 the ship at index 2 still gets WingHeal, and the one at index 1 gets WingBase.
    wings.push_back(isWing ? std::optional(static_cast<WingType>(*value)) : std::nullopt);
    // The exchange stores the new text and returns the old one, so reading the same list again
    // stays quiet.
    if (!isWing && std::exchange((*warnedOf)[key], text) != text)
      engine::LogWarning(engine::Format("what is no wing is dropped from {0}", key));
  }
  return wings;
}

std::string WingsAsText(const Wings& wings) {
  std::vector<std::string> numbers;
  for (const WingType wing : wings) numbers.push_back(std::to_string(static_cast<int>(wing)));
  return engine::Join(numbers, " ");
}

}  // namespace

const WingSO* GetWingSO(WingType type) {
  const std::string* name = engine::NamesOf<WingType>().Find(static_cast<int>(type));
  // The configuration is named after the enumerator, as in WingSO/WingHeal, so renaming one means
  // renaming the other.
  return name ? &engine::Config<WingSO>("WingSO/" + *name) : nullptr;
}

std::string WingLevelKey(WingType wing) { return "WL" + std::to_string(static_cast<int>(wing)); }
int GetWingLevel(WingType wing) {
  // Bounded so that level - 1 is a valid index into a wing's `cp`, whatever number is stored.
  return std::clamp(DataManager::GetDataInt(WingLevelKey(wing), 1), 1, WingSO::kLevels);
}
int GetTimeUseWing(WingType wing) { return DataManager::GetDataInt(WingUsesKey(wing)); }

void IncreaseWingLevel(WingType wing) {
  const int level = GetWingLevel(wing);
  if (wing != WingType::WingBase && level < WingSO::kLevels) SendGainAsync(WingLevelKey(wing), 1, 1);
}

void IncreaseTimeUseWing(WingType wing) {
  if (wing != WingType::WingBase) DataManager::SendChangeDataAsync(WingUsesKey(wing), 1);
}

Wings GetListWingOwned() {
  Wings owned;
  for (const std::optional<WingType> wing : StoredWings(kWingsOwned)) {
    if (wing) owned.push_back(*wing);
  }
  return owned;
}

Wings GetListWingUsing() {
  Wings carried;
  for (const std::optional<WingType> wing : StoredWings(kWingsCarried))
    carried.push_back(wing.value_or(WingType::WingBase));
  // Pads a short or empty list with WingBase, the enum's zero value, so that it can be indexed by
  // any ship below kShipCount.
  if (carried.size() < kShipCount) carried.resize(kShipCount);
  return carried;
}

Wings GetListWingNotUsing() {
  Wings free = GetListWingOwned();
  for (const WingType wing : GetListWingUsing()) {
    if (const auto found = std::ranges::find(free, wing); found != free.end()) free.erase(found);
  }
  return free;
}

WingType GetWingUsingOnShip(ShipIndex ship) {
  return ship.Exists() ? GetListWingUsing()[ship.value] : WingType::WingBase;
}

int GetWingCpByShipIndex(ShipIndex ship) {
  const WingType wing = GetWingUsingOnShip(ship);
  return wing == WingType::WingBase ? 0 : GetWingSO(wing)->cp[GetWingLevel(wing) - 1];
}

void CollectWing(WingType wing) {
  Wings owned = GetListWingOwned();
  if (std::ranges::count(owned, wing) > 0) return;
  owned.push_back(wing);
  DataManager::SendSetDataStringAsync(kWingsOwned, WingsAsText(owned));
}

void EquipWing(WingType wing, ShipIndex ship, bool saveNow) {
  Wings carried = GetListWingUsing();
  carried.at(ship.value) = wing;
  // Changes the value without telling the server; SaveListWingUsing then reads the list again and
  // sends it. With `saveNow` false, several changes can thus go out as one.
  DataManager::SetData(kWingsCarried, WingsAsText(carried));
  if (saveNow) SaveListWingUsing();
}

void SwapWing(ShipIndex from, ShipIndex to) {
  Wings carried = GetListWingUsing();
  // Swapping with a ship that has no wing moves the wing, since WingBase is an entry like any
  // other.
  std::swap(carried.at(from.value), carried.at(to.value));
  DataManager::SendSetDataStringAsync(kWingsCarried, WingsAsText(carried));
}

void SaveListWingUsing() {
  DataManager::SendSetDataStringAsync(kWingsCarried, WingsAsText(GetListWingUsing()));
}

}  // namespace WingManager
}  // namespace game::ships
