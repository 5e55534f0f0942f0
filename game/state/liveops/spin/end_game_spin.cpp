/*
 * Decides after a stage whether the bonus wheel is offered, and draws and grants its prize. Offers
 * leaves its answer in the account's session through SpinManager, so that the next stage knows
 * whether a spin was just given. Spin takes the fixed slot of the first free spin or lets
 * SlotOfDraw turn a random number into one, then claims that slot's entry of the table from Gifts.
 */
#include "game/state/liveops/spin/end_game_spin.h"

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "game/data/account/account_data.h"
#include "game/data/account/data_manager.h"
#include "game/state/liveops/spin/lucky_spin.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/rewards/reward_tables.h"

namespace game::liveops {

DESCRIBE(SpinEndGameChoice, type);

namespace EndGameSpin {
namespace {
constexpr char kFreeSpinUsed[] = "FTSEG";
constexpr int kSlotOfFreeSpin = 3;
}  // namespace

bool Offers(const progress::StageResult& result, int roll) {
  if (result.level <= 4) return false;
  // Either the last stage brought an offer or the day's spins are used up. Raising the flag here
  // ends the pause with this stage, so the next one may get an offer if spins are left.
  if (!SpinManager::GetAllowShowSpinEndGame()) {
    SpinManager::SetAllowSpinEndGame(true);
    return false;
  }
  // Of the rolls 0 to 99, a win is lucky on 21 to 55 (35 in 100) and a defeat on 0 to 20 (21 in
  // 100).
  const bool isLucky = result.won ? roll > 20 && roll <= 55 : roll <= 20;
  // With level 10 just played and 11 the highest, the offer comes whatever the roll.
  const bool isNewestBoss =
      result.level % 5 == 0 && progress::LevelDataRuntime::MaxLevelNormal() == result.level + 1;
  SpinManager::SetAllowSpinEndGame(!isLucky && !isNewestBoss);
  return isLucky || isNewestBoss;
}

engine::Ref<engine::Component>& Instance() {
  static engine::Scoped<engine::Ref<engine::Component>> popup(engine::Scope::App);
  return *popup;
}

bool IsFirstTime() { return DataManager::GetDataInt(kFreeSpinUsed) == 0; }

const rewards::Rewards& Gifts(SpinEndGameType type) {
  constexpr std::array kTables{"Spin/SpinEndGame", "Spin/SpinEndGameTypeStone",
                               "Spin/SpinEndGameTypeEquipment"};
  const auto index = static_cast<size_t>(type);
  // A negative number becomes a huge index in the cast, so this one test catches both ends.
  if (index >= kTables.size()) throw std::invalid_argument("no such end-of-match spin");
  return engine::Config<rewards::SO_ListReward>(kTables[index]).listReward;
}

int SlotOfDraw(SpinEndGameType type, float draw) {
  // The highest draw of each slot; the last slot has the rest, and 0.
  static constexpr std::array<float, kWheelSlots - 1> normal{9.4f,  18.8f, 24.5f, 32,    39.5f, 45.2f, 50.9f,
                                                             54.7f, 60.4f, 69.8f, 79.2f, 84.9f, 92.4f},
      stone{9.5f, 18.2f, 26.2f, 33.4f, 39.8f, 45.5f, 50.4f, 54.6f, 64.1f, 72.8f, 80.8f, 88, 94.4f};
  const auto& bounds = type == SpinEndGameType::Normal ? normal : stone;
  if (draw <= 0 || type == SpinEndGameType::Equipment) return kWheelSlots - 1;
  // The first bound that is not below the draw gives the slot. On the normal wheel 9.4 is still
  // slot 0 and 9.5 is slot 1; above 92.4 the search ends past all 13 bounds, which is slot 13.
  return static_cast<int>(std::ranges::lower_bound(bounds, draw) - bounds.begin());
}

Result Spin(SpinEndGameType type) {
  Result result{.slot = kSlotOfFreeSpin, .granted = {}};
  if (IsFirstTime()) {
    SpinManager::ChangeSpinEndGameRemain(-1);
    DataManager::SendSetDataAsync(kFreeSpinUsed, 1);
  } else {
    result.slot = SlotOfDraw(type, engine::App().random.Range(0.f, 100.f));
  }
  // The wheels that can be spun hold no equipment, so the claim ends within the call.
  const auto keep = [&result](const rewards::Claimed& claimed) {
    result.granted = claimed.counted;
    rewards::Arrivals::Add(claimed);
  };
  rewards::Claim({Gifts(type).at(result.slot)}, ConsumeGemPos::NONE, {&AccountData::Now(), keep});
  return result;
}

}  // namespace EndGameSpin
}  // namespace game::liveops
