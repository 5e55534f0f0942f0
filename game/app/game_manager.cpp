#include "game/app/game_manager.h"

#include "engine/platform/device.h"
#include "game/app/progress.h"
#include "game/data/currency/currency_data.h"

namespace game {

namespace {
struct Facts {
  GameState state = GameState::InUI;
};
engine::Scoped<Facts> facts(engine::Scope::App);
engine::Scoped<CampaignProgress> progress(engine::Scope::Account);
}  // namespace

CampaignProgress& CampaignProgress::Get() { return *progress; }
GameState& GameManager::GameStateCurrent() { return facts->state; }
int& GameManager::LastEnergyConsume() { return CurrencyDataSystem::LastEnergyConsume(); }

std::string GameManager::GetDailyChallengeName(DailyChallengeType type) {
  static const char* const names[] = {"Golden Station", "Gem Station", "Infinity Station",
                                      "Material Station"};
  const size_t index = static_cast<size_t>(type);
  return index < std::size(names) ? names[index] : "";
}

std::map<std::string, int> GameManager::BattleCosts(bool decreaseShipTK) const {
  std::map<std::string, int> costs;
  const auto& chosen = boosterUsingList;
  if (std::find(chosen.begin(), chosen.end(), BoosterType::Power) != chosen.end()) costs["powerB"] = -1;
  if (decreaseShipTK && shipUsing >= 2 && shipUsing <= 10)
    costs["ship" + std::to_string(shipUsing) + "TK"] = -1;
  return costs;
}

void GameManager::Created() {
  TSingleton::Created();
  if (const int asked = engine::App().options.level; asked > 0) LevelPlay = asked;
  engine::Device::Get().picturesASecond = 60;
  awake = engine::Device::Get().keepAwake.Ask();
}
DESCRIBE(GameManager, AppVersion, LevelPlay, trialModePlay, modePlay, shipUsing);

void KtSetGameState::Start() { GameManager::GameStateCurrent() = state; }
DESCRIBE(KtSetGameState, state, isAutoReconnect);

}  // namespace game
