/*
 * Answers which ship, mode and state the next or running battle has, and gives the network code
 * the same facts through a table of callbacks. State is kept by lifetime: the game state for the
 * whole app, campaign progress for the account, a lent ship for one battle. A lent ship hides the
 * player's choice until its scope ends. KtSetGameState switches the game state as its scene
 * starts, and the callbacks read it from there.
 */
#include "game/app/game_manager.h"

#include "engine/platform/device.h"
#include "engine/text/texts.h"
#include "engine/value/format.h"
#include "game/app/progress.h"
#include "game/app/scene_names.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/data/keys.h"
#include "game/net/app_facts.h"
#include "game/net/login/login.h"

namespace game {

namespace {
struct Facts {
  GameState state = GameState::InUI;
};
engine::Scoped<Facts> facts(engine::Scope::App);
engine::Scoped<CampaignProgress> progress(engine::Scope::Account);
engine::Scoped<ShipNumber> lentShip(engine::Scope::Battle);

// Assigned during static initialization. The lambdas look up the manager only when called, so it
// need not exist yet.
const AppFacts answers =
    theApp = {.isInBattle = [] { return facts->state == GameState::InGameplay; },
              .isBattleOpen = [] { return IsBattle(engine::App().scenes.ActiveName()); },
              .isPvPMode = [] { return GameManager::Instance()->modePlay == GamePlayMode::PVP; },
              .mayServerBeSilent =
                  [] {
                    return KtSceneSystem::IsScene(SceneName::NEW_Login) ||
                           KtSceneSystem::IsScene(SceneName::NEW_Gameplay);
                  },
              .version = [] { return GameManager::Instance()->AppVersion; }};
}  // namespace

CampaignProgress& CampaignProgress::Get() { return *progress; }
GameState& GameManager::GameStateCurrent() { return facts->state; }
int& GameManager::LastEnergyConsume() { return CurrencyDataSystem::LastEnergyConsume(); }

std::string GameManager::GetDailyChallengeName(DailyChallengeType type) {
  return engine::Texts::Of("station-" + engine::NameOf(type));
}

ShipNumber GameManager::ChosenShip() {
  const ShipNumber chosen(DataManager::GetDataInt(Const::ShipSelected));
  // Exists() is tested first so that Index() is not asked of a number without a ship. A level of 0
  // counts as not owned.
  const bool isOwned = chosen.Exists() && DataManager::GetDataInt(Const::ShipLevel(chosen.Index())) > 0;
  return isOwned ? chosen : ShipNumber(1);
}
ShipNumber GameManager::ShipUsing() { return *lentShip == kNoShip ? ChosenShip() : *lentShip; }
void GameManager::LendShip(ShipNumber ship) { *lentShip = ship; }

void GameManager::DecreaseBoosterData(bool decreaseShipTK) const {
  Numbers costs;  // no boosters: each leaves the stock in the battle, when it takes effect
  // Ship 5 puts -1 under the key formatted with 5. Ship 1 or 11 leaves the costs empty, but they
  // are still sent.
  if (const int ship = ShipUsing().value; decreaseShipTK && ship >= 2 && ship <= 10)
    costs[engine::Format(DBF::SHIP_TK, ship)] = -1;
  DataManager::SendChangeDataAsync(costs, "cd2");
}

void GameManager::Created() {
  TSingleton::Created();
  if (const int asked = engine::App().options.level; asked > 0) LevelPlay = asked;
  engine::Device::Get().picturesASecond = 60;
  awake = engine::Device::Get().keepAwake.Ask();
}

void GameManager::Update() {
  // The exchange stores the new mode while comparing, so each change is logged once.
  if (std::exchange(modeBefore, modePlay) != modePlay)
    engine::LogInfo("Set Modeplay " + engine::NameOf(modePlay));
}
DESCRIBE(GameManager, AppVersion, LevelPlay, trialModePlay, modePlay);

void KtSetGameState::Start() {
  GameManager::GameStateCurrent() = state;
  if (isAutoReconnect && state == GameState::InUI) LightweightLoginProcess::EnterTryLoginAsync();
}
DESCRIBE(KtSetGameState, state, isAutoReconnect);

}  // namespace game
