// The setup of the next battle, which menus write and the battle reads, and whether a battle is running.
//
//   GameManager::Instance()->modePlay = GamePlayMode::Campaign;
//   GameManager::Instance()->LevelPlay = 12;
//   WaitScene::Instance()->LoadScene(SceneName::NEW_Gameplay, true);
#pragma once

#include "engine/event/token.h"
#include "engine/value/enum_names.h"
#include "game/core/singletons.h"
#include "game/data/currency/booster_type.h"
#include "game/data/ship_id.h"

namespace game {

// The numeric values are saved and sent to the server.
enum class GamePlayMode {
  Chapter,
  Trial,
  Campaign,
  Tutorial,
  TryNow,
  BossMode,
  Heroic,
  DailyChallenge,
  PVP,
  BombMaster,
  Survivor1HP,
  ProtectStation,
  RescuePilot,
};
ENUM_NAMES(GamePlayMode, Chapter, Trial, Campaign, Tutorial, TryNow, BossMode, Heroic, DailyChallenge, PVP,
           BombMaster, Survivor1HP, ProtectStation, RescuePilot);
// A run of the chapter mode. All other modes are the fleet's.
constexpr bool IsRun(GamePlayMode mode) {
  return mode == GamePlayMode::Chapter || mode == GamePlayMode::Trial;
}
enum class TrialModePlay { NORMAL, HARD, CRAZY };
ENUM_NAMES(TrialModePlay, NORMAL, HARD, CRAZY);
enum class DailyChallengeType { Gold, Gem, Stone, Recipe };
ENUM_NAMES(DailyChallengeType, Gold, Gem, Stone, Recipe);
enum class GameState { InUI, InGameplay };
ENUM_NAMES(GameState, InUI, InGameplay);

class GameManager : public TSingleton<GameManager> {
 public:
  int AppVersion = 1;  // the build's number, as the server wants it
  int LevelPlay = 1;
  TrialModePlay trialModePlay = TrialModePlay::NORMAL;
  GamePlayMode modePlay = GamePlayMode::Chapter;
  DailyChallengeType dailyChallengeType = DailyChallengeType::Gold;
  std::vector<BoosterType> boosterUsingList;
  engine::Event<> TryNowEndCallback;
  int LoseStreak = 0;

  // The next or running battle's ship: the player's choice, unless the battle brings one of its own.
  static ShipNumber ShipUsing();
  static ShipIndex ShipUsingIndex() { return ShipUsing().Index(); }
  static ShipNumber ChosenShip();         // the first one, if the account has lost the chosen one
  static void LendShip(ShipNumber ship);  // until the battle is left

  static constexpr bool isFirstTimeLogin = true;
  static GameState& GameStateCurrent();
  static int& LastEnergyConsume();  // energy taken by the latest spending
  static std::string GetDailyChallengeName(DailyChallengeType type);

  void ResetBoosterUsing() { boosterUsingList.clear(); }
  // Takes the ship's ticket if asked to. Boosters leave the stock when they take effect.
  void DecreaseBoosterData(bool decreaseShipTK) const;

  void Created() override;
  void Update() override;

 private:
  GamePlayMode modeBefore = modePlay;
  engine::Token awake;
};

// Sets the GameState (menus or battle) when its scene starts.
class KtSetGameState : public engine::Component {
 public:
  GameState state = GameState::InUI;
  bool isAutoReconnect = true;
  void Start() override;
};

}  // namespace game
