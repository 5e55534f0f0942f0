#include "game/state/progress/player_level.h"

#include "game/app/game_manager.h"
#include "game/data/account/data_manager.h"
#include "game/data/deeds.h"

namespace game::progress {

namespace {

// From `level` on each level needs `step` more than the one before.
struct ExpBand {
  int level, exp, step;
};
constexpr ExpBand kExpBands[] = {{89, 2450, 50}, {59, 1240, 40}, {39, 630, 30}, {19, 220, 20}, {1, 30, 10}};

// Only the gain is cached, so what the server tells at a login can't be overwritten with an older state.
engine::Scoped<int> unsavedExp(engine::Scope::Account);

void StoreLevel(int level, int exp) {
  *unsavedExp = 0;
  DataManager::SendSetDataAsync({{"Level", static_cast<double>(level)}, {"Exp", static_cast<double>(exp)}});
}

}  // namespace

int PlayerLv::PlayerExpTotalEachLv(int level) {
  level = std::clamp(level, 1, kLastLevel - 1);
  const ExpBand& band =
      *std::ranges::find_if(kExpBands, [&](const ExpBand& one) { return one.level <= level; });
  return band.exp + band.step * (level - band.level);
}

namespace PlayerLevelAndExpManager {

int GetCurrentLevel() { return std::clamp(DataManager::GetDataInt("Level", 1), 1, PlayerLv::kLastLevel); }
int GetCurrentExp() { return std::max(DataManager::GetDataInt("Exp"), 0); }

namespace {
int ExpStillNeeded() {
  return PlayerLv::PlayerExpTotalEachLv(GetCurrentLevel()) - GetCurrentExp() - *unsavedExp;
}
}  // namespace

bool CheckOverheadLevel(int exp) {
  return GetCurrentLevel() < PlayerLv::kLastLevel && exp >= ExpStillNeeded();
}

int IncreaseExp(int exp) {
  if (GameManager::Instance()->modePlay == GamePlayMode::Tutorial) return 0;
  if (!CheckOverheadLevel(exp)) {
    const int gain = std::min(exp, ExpStillNeeded());  // at the last level the bar fills and stays full
    *unsavedExp += gain;
    return gain;
  }
  StoreLevel(GetCurrentLevel() + 1, exp - ExpStillNeeded());
  deeds::Raise(deeds::AccountLevelReached{.level = GetCurrentLevel()});
  return exp;
}

void SaveLevelAndExpData() { StoreLevel(GetCurrentLevel(), GetCurrentExp() + *unsavedExp); }

}  // namespace PlayerLevelAndExpManager
}  // namespace game::progress
