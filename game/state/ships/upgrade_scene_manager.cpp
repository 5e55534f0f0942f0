/*
 * Remembers what the hangar opens on next and runs try-out battles. TryOut fills one battle-scoped
 * record and starts the battle; at its end GoBack sets the hangar's choice, if a tab was given,
 * and loads the scene to return to. The hangar's choice is kept per account.
 */
#include "game/state/ships/upgrade_scene_manager.h"

#include "engine/object/scoped.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/app/progress.h"
#include "game/state/ships/ship_data_manager.h"

namespace game::ships {

DESCRIBE(ShipChoice, shipIndex);
DESCRIBE(WingChoice, wingIndex);

namespace {

// The try-out that is coming or running. It goes when its battle is left or does not come.
struct TryOutBattle : engine::Referable {
  SceneName backTo = SceneName::Home;
  std::optional<Tab> tab;
  engine::Callback<> ended;

  // Called from the destructor so that it runs whenever the record goes away, even if GoBack was
  // not called.
  ~TryOutBattle() override { ended(); }
  void GoBack() {
    if (tab) {
      UpgradeSceneManager& entry = UpgradeSceneManager::Get();
      entry.Set(GameManager::ShipUsingIndex());
      // Has to follow Set, which puts the tab on Spaceship.
      entry.Tab = *tab;
    }
    WaitScene::Instance()->LoadScene(backTo, false, true);
  }
};
engine::Scoped<TryOutBattle> tryOut(engine::Scope::Battle);

}  // namespace

UpgradeSceneManager& UpgradeSceneManager::Get() {
  static engine::Scoped<UpgradeSceneManager> entry(engine::Scope::Account);
  return *entry;
}

void UpgradeSceneManager::Setup() { LastShipIndexSelected = GameManager::Instance()->ShipUsingIndex(); }

void UpgradeSceneManager::Set(ShipIndex ship) {
  LastShipIndexSelected = ship;
  OverrideShipIndex = true;
  Tab = Tab::Spaceship;
}

void UpgradeSceneManager::Reset() {
  Setup();
  OverrideShipIndex = BackToSelectSceneAfter = false;
  Tab = Tab::Inventory;
}

ShipOffer UpgradeSceneManager::IsNewShipAvailable() {
  constexpr std::pair<int, ShipIndex> kOffers[] = {
      {21, ShipIndex(3)}, {31, ShipIndex(4)}, {41, ShipIndex(5)}, {51, ShipIndex(6)}, {61, ShipIndex(7)}};
  const GameManager& setup = *GameManager::Instance();
  // The level just played must be the latest one passed. After a first pass of 21 the next level
  // is 22, and 21 >= 21 holds; when 21 is replayed with 30 next, 21 >= 29 fails.
  const bool isFurthest = setup.LevelPlay >= CampaignProgress::Get().Next() - 1;
  for (const auto& [level, ship] : kOffers) {
    if (isFurthest && level == setup.LevelPlay && !ShipDataManager::GetShipUnlock(ship)) return {ship, true};
  }
  return {setup.ShipUsingIndex(), false};
}

void UpgradeSceneManager::TryOut(ShipIndex ship, SceneName backTo, std::optional<ships::Tab> tab,
                                 engine::Callback<> ended) {
  GameManager& setup = *GameManager::Instance();
  setup.TryNowEndCallback.Remove(&*tryOut, &TryOutBattle::GoBack);  // of a touch just before
  tryOut->backTo = backTo;
  tryOut->tab = tab;
  tryOut->ended = ended;
  setup.modePlay = GamePlayMode::TryNow;
  setup.trialModePlay = TrialModePlay::NORMAL;  // not the last stage's difficulty
  setup.LendShip(ship.Number());
  setup.TryNowEndCallback.Add(&*tryOut, &TryOutBattle::GoBack);
  // Loaded last, when the mode, the ship and the callback are all set.
  WaitScene::Instance()->LoadScene(SceneName::NEW_Gameplay, true, true);
}

}  // namespace game::ships
