#include "game/state/ships/upgrade_scene_manager.h"

#include "engine/object/scoped.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/app/progress.h"
#include "game/state/ships/ship_data_manager.h"

namespace game::ships {

DESCRIBE(ShipChoice, shipIndex);
DESCRIBE(WingChoice, wingIndex);

// Kept over the scenes of a try-out. It gives the player's own ship back as soon as a menu is there again.
class ShipTryOut : public TSingleton<ShipTryOut> {
 public:
  void Begin(ShipIndex ship, SceneName scene, std::optional<Tab> opensOn, engine::Callback<> atEnd) {
    GameManager& setup = *GameManager::Instance();
    End();
    own = setup.shipUsing;
    backTo = scene;
    tab = opensOn;
    ended = atEnd;
    startedIn = engine::App().scenes.ActiveName();
    setup.modePlay = GamePlayMode::TryNow;
    setup.trialModePlay = TrialModePlay::NORMAL;  // not the last stage's difficulty
    setup.shipUsing = ship.Number();
    setup.TryNowEndCallback.Add(this, &ShipTryOut::GoBack);
    WaitScene::Instance()->LoadScene(SceneName::NEW_Gameplay, true, true);
  }

  void Created() override {
    TSingleton::Created();
    WaitScene::Instance()->onFailed.Add(this, [this](const std::string&) { startedIn.clear(); });
  }
  void Update() override {
    if (!own) return;
    const std::string& scene = engine::App().scenes.ActiveName();
    if (IsBattle(scene)) {
      startedIn.clear();
    } else if (scene != startedIn) {
      End();
    }
  }

 private:
  void GoBack() {
    if (tab) {
      UpgradeSceneManager& entry = UpgradeSceneManager::Get();
      entry.Set(GameManager::Instance()->ShipUsingIndex());
      entry.Tab = *tab;
    }
    WaitScene::Instance()->LoadScene(backTo, false, true);
    End();
  }
  void End() {
    if (!own) return;
    GameManager::Instance()->shipUsing = *std::exchange(own, {});
    GameManager::Instance()->TryNowEndCallback.Remove(this, &ShipTryOut::GoBack);
    ended();
  }

  std::optional<ShipNumber> own;
  SceneName backTo = SceneName::Home;
  std::optional<Tab> tab;
  engine::Callback<> ended;
  std::string startedIn;  // the scene, until the battle has come or failed to
};
DESCRIBE(ShipTryOut);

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
  const bool isFurthest = setup.LevelPlay >= CampaignProgress::Get().Next() - 1;
  for (const auto& [level, ship] : kOffers) {
    if (isFurthest && level == setup.LevelPlay && !ShipDataManager::GetShipUnlock(ship)) return {ship, true};
  }
  return {setup.ShipUsingIndex(), false};
}

void UpgradeSceneManager::TryOut(ShipIndex ship, SceneName backTo, std::optional<ships::Tab> tab,
                                 engine::Callback<> ended) {
  ShipTryOut::Instance()->Begin(ship, backTo, tab, ended);
}

}  // namespace game::ships
