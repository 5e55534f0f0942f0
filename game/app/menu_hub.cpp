/*
 * Serves the menus with account data, random rewards, configurations and a shared clock. Login
 * values go into the current account's assets, so the static readers need no instance of the hub.
 * The instance reads the network clock, loads the configurations and only then starts a timer,
 * whose tick raises the per-second event and saves the time played when the minute changes. Ship
 * and boss lookups read the menu configuration at each call.
 */
#include "game/app/menu_hub.h"

#include "engine/asset/config.h"
#include "engine/value/text.h"
#include "game/app/game_manager.h"
#include "game/app/hub.h"
#include "game/core/time/network_clock.h"
#include "game/core/util/random_utility.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_helpers.h"
#include "game/data/account/data_manager.h"
#include "game/data/keys.h"
#include "protocol/record.h"

namespace game {

using engine::Json;

DESCRIBE(VelmOther, matBorderTalent, matBorderTalentMainLine);

const std::array<VelmOther::Rarity, 6> VelmOther::kRarities{{
    {"Common", "common"},
    {"Rare", "rare"},
    {"Epic", "epic"},
    {"Mythical", "mythical"},
    {"Unique", "unique"},
    {"Legendary", "legendary"},
}};

Color VelmOther::Rarity::Fill() const { return engine::Palette::Of(std::string("fill.") + paletteName); }
std::string VelmOther::Rarity::Hex() const {
  // The color's JSON form is a text; its first seven characters are "#" and six digits, and
  // anything after them, such as alpha, is cut off.
  return engine::ToJson(engine::Palette::Of(std::string("text.") + paletteName)).Text().substr(0, 7);
}

// --- The rest of the account's data ---

void VelmOther::ReadAsset(const Json& data) {
  // Checked before the loop, so a reply of the wrong shape leaves the assets as they were. Keys
  // that a valid map does not mention also keep their values.
  if (!data.IsMap()) throw std::invalid_argument("error when convert read data, it is no map");
  for (const auto& [key, value] : data.Members()) AddAsset(key, value);
}

void VelmOther::AddAsset(const std::string& key, const Json& data) {
  AccountData& account = AccountData::Now();
  account.assets[key] = data;
  account.Changed();
}

std::string VelmOther::GetAsset(const std::string& key) {
  const Json::Map& assets = AccountData::Now().assets;
  const Json* found = assets.Find(key);
  // A text comes back bare, without JSON quotes; any other value comes back as written JSON.
  if (found) return found->IsText() ? found->Text() : found->Write();
  // While the account has no assets at all, any key reads as "0". Once there are some, only the
  // empty key and "a" still do when missing.
  if (key.empty() || key == "a" || assets.Empty()) return "0";
  throw std::out_of_range("the server has told nothing of '" + key + "'");
}

int VelmOther::GetAssetInt(const std::string& key, int defaultInt) {
  const Json* found = AccountData::Now().assets.Find(key);
  // The default stands in for a missing key only, not for a text that fails to parse.
  if (!found) return defaultInt;
  return found->IsText() ? engine::ParseInt(found->Text()).value() : protocol::Bounded(found->Number());
}

// --- Draws ---

std::map<RewardItem, int> VelmOther::GetRecipeRandom(int recipeCount) {
  static const std::array kinds{RewardItem::RecipeArmor, RewardItem::RecipeChip, RewardItem::RecipeEnergy,
                                RewardItem::RecipeWeapon};
  std::map<RewardItem, int> recipes;
  // A kind gets its entry at its first draw, so kinds that were not drawn are absent and the
  // counts add up to recipeCount. Zero draws give an empty map.
  for (int i = 0; i < recipeCount; ++i) ++recipes[Rules().Pick(kinds)];
  return recipes;
}

std::pair<std::vector<RewardItem>, std::vector<int>> VelmOther::GetStoneRandom(int stoneCount) {
  // The weights add up to 100, so each reads as a percentage: 17 for the first stone, 8 for the
  // last.
  static constexpr std::array<float, 8> kWeights{17, 16, 14, 13, 12, 11, 9, 8};
  std::pair<std::vector<RewardItem>, std::vector<int>> stones;
  auto& [kinds, counts] = stones;
  for (int i = 0; i < stoneCount; ++i) {
    const int stone = RandomUtility::GetWeightedRandomIndex(kWeights);
    // The drawn index is an offset from Stone1, so the eight stones must stay consecutive in
    // RewardItem, in the order of the weights.
    const RewardItem kind = static_cast<RewardItem>(static_cast<int>(RewardItem::Stone1) + stone);
    const auto found = std::find(kinds.begin(), kinds.end(), kind);
    // The two vectors run in parallel, in order of first draw: indexes 2, 0, 2 give the kinds
    // Stone1+2 and Stone1 with the counts 2 and 1.
    if (found == kinds.end()) kinds.push_back(kind), counts.push_back(0);
    ++counts[std::find(kinds.begin(), kinds.end(), kind) - kinds.begin()];
  }
  return stones;
}

// --- The clock ---

void VelmOther::Created() {
  TSingleton::Created();
  // Set before the timer starts; with the initial -1 the first tick would take any minute for a
  // new one.
  minute = TimeFromToGoogle::Instance()->Now().Minute();
  InitWithoutConnect();
  Every(1, &VelmOther::Second, engine::TimeKind::Real);
}

void VelmOther::Second() {
  onHandleCoutingSecond.Raise();
  // One reading serves both the exchange and the comparison. From 12:00:59 to 12:01:00 the
  // exchange yields 0, which differs from 1. The minute is updated even if isDayReq() is false, so
  // a save skipped then is not made up for later.
  const engine::DateTime now = TimeFromToGoogle::Instance()->Now();
  // During a login the player is still away: the offline reward is for the time since the last one.
  if (std::exchange(minute, now.Minute()) != now.Minute() && VelmManager::isDayReq()) SaveTime();
}

void VelmOther::SaveTime() { TimeExtension::NoteTime(Const::keyLastTimePlayToRewardOffline); }

void VelmOther::AddEventCounting(engine::SceneObject& object, std::function<void()> call) {
  std::erase_if(counting, [](const auto& one) { return !one; });
  // A second call is dropped, not swapped in; to change it, remove the object first.
  if (std::any_of(counting.begin(), counting.end(), [&](const auto& one) { return one == &object; })) return;
  counting.push_back(&object);
  onHandleCoutingSecond.Add(&object, std::move(call));
}

void VelmOther::RemoveEventCounting(engine::SceneObject& object) {
  // Both lists must lose the object: an entry left in counting would make a later AddEventCounting
  // return early, without a call.
  std::erase_if(counting, [&](const auto& one) { return one == &object; });
  onHandleCoutingSecond.RemoveOwner(&object);
}

void VelmOther::InitWithoutConnect() {
  for (const char* key :
       {"BombBooster", "PowerBooster", "ShieldBooster", "SuperBooster", "ShipDamageBooster"}) {
    const BoosterDataSO& booster = LoadSO<BoosterDataSO>(key);
    // Keyed by the type inside the configuration, not by its file name. The map holds pointers, so
    // the configurations must outlive it.
    dictBooster[booster.boosterType] = &booster;
  }
  starRequireGameModeSO = &LoadSO<StarRequireGameModeSO>("StarRequireGameModeSO");
  recipeSO = &LoadSO<RecipeSO>("RecipeConfig");
  spriteSO = &LoadSO<SpriteSO>("SpriteSO");
}

// --- Ships and bosses ---

int VelmOther::GetEnegyByShipIndex(ShipIndex ship) {
  // Indexes run from 0 to 7; at() throws for any other.
  return std::array{5, 5, 5, 6, 6, 7, 8, 8}.at(ship.value);
}
int VelmOther::GetEnegyByShipUsing() {
  return std::array{5, 5, 6, 6, 7, 7, 8, 8}.at(GameManager::Instance()->ShipUsingIndex().value);
}

void VelmOther::GetShipSkeletonData(ShipIndex ship, engine::Skeleton& skeleton) {
  for (const ShipsAsset& one : engine::Config<MenuFigures>().ships) {
    // Matches the ship's number, not its index. If none matches, the skeleton is left untouched.
    if (static_cast<int>(one.eName) == ship.Number().value) return one.GetShipSData(skeleton);
  }
  engine::LogError("-----------GetShipSkeletonData Not Ship: " + std::to_string(ship.Number().value));
}
void VelmOther::GetBossSkeletonData(BossName boss, engine::Skeleton& skeleton) {
  engine::Config<MenuFigures>().Boss(boss).GetBossSData(skeleton);
}
const std::string& VelmOther::GetBossName(BossName boss) {
  return engine::Config<MenuFigures>().Boss(boss).name;
}

}  // namespace game
