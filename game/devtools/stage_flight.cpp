/*
 * Flies one stage with a chosen mode, level, ship and pilot, and keeps a record of how it went.
 * Begin prepares the account and GameManager, then makes a StageFlight that outlives the scene
 * change and loads the battle. Game events open turns and report the end, while Update measures
 * time and health in between. TestStage takes the choice from the environment, waits for the end
 * and logs the record as one line.
 */
#include "game/devtools/stage_flight.h"

#include <numeric>

#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "engine/object/template.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/kills.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/player/player.h"
#include "game/core/game_event_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/stages/tutorial_manager.h"
#include "game/state/ships/ship_data_manager.h"

namespace game {

DESCRIBE(StageFlight);

namespace {
// The campaign stages that whoever flies this has won.
int StagesWonBefore(const StageChoice& choice) {
  // Heroic level 3 counts as 10 stages won and level 14 as 14; page 3 of the daily challenge gives
  // 20; any other mode at level 5 gives 4.
  constexpr int kStagesBeforeHeroic = 10, kStagesOnPage = 10;
  switch (choice.mode) {
    case GamePlayMode::Heroic:
      return std::max(choice.level, kStagesBeforeHeroic);
    case GamePlayMode::DailyChallenge:  // its level is a page of the map
      return (choice.level - 1) * kStagesOnPage;
    default:
      return choice.level - 1;
  }
}
}  // namespace

StageFlight& StageFlight::Begin(const StageChoice& choice) {
  GameManager& next = *GameManager::Instance();
  next.modePlay = choice.mode;
  next.LevelPlay = choice.level;
  next.trialModePlay = choice.difficulty;
  // Must come before the calls below, which ask ShipUsingIndex for the ship to unlock and level.
  next.LendShip(ShipNumber(choice.ship));
  if (!ShipDataManager::GetShipUnlock(next.ShipUsingIndex()))
    ShipDataManager::UnlockShip(next.ShipUsingIndex());
  ShipDataManager::SetShipLv(next.ShipUsingIndex(), choice.shipLevel);
  if (choice.mode != GamePlayMode::Tutorial)  // no pilot waits for a lesson in steering
    progress::TutorialManager::SetTutTemp(progress::TutMode::Move);

  namespace Levels = progress::LevelDataRuntime;
  for (int level = 1; level <= StagesWonBefore(choice); ++level) {
    // Stages without a result get 1; a better result from earlier stays.
    if (Levels::GetPassedLevel(level) == 0)
      Levels::SynchronizedLevelProcessData("pL" + std::to_string(level), 1);
  }

  engine::SceneObject& made =
      engine::Clone(*engine::TemplateRef("gallery/parts/stage_flight#" + engine::NameOf(choice.pilot)));
  // Without this, the scene loaded next would take the new object away with the old scene.
  engine::App().scenes.Keep(made);
  // Relies on the order of the enum: BombMaster and all modes after it use the side mode scene.
  const bool isSideMode = choice.mode >= GamePlayMode::BombMaster;
  engine::App().scenes.Load(isSideMode ? "NEW_Gameplay_SubGameMode" : "NEW_Gameplay");
  StageFlight& flight = *made.Get<StageFlight>();
  flight.choice = choice;
  if (isSideMode)
    GameEventManager::StartListening(KtCommonDatas::EnterLevel, &flight, &StageFlight::TurnBegan);
  return flight;
}

void StageFlight::Created() {
  GameEventManager::StartListening(KtCommonDatas::EnterTurn, this, &StageFlight::TurnBegan);
  GameEventManager::StartListening(KtCommonDatas::LevelEnterWin, this, &StageFlight::Won);
  GameEventManager::StartListening(KtCommonDatas::ShowLose, this, &StageFlight::Lost);
  EnemyKilled().Add(this, [this](IEnemy*, Vec3) { ++kills; });
}

// Starts a new entry at 0; Update keeps writing to the last one, so earlier turns keep their final
// time.
void StageFlight::TurnBegan() {
  enteredTurn = engine::Time().time;
  turnSeconds.push_back(0);
}

void StageFlight::Update() {
  IShipPowers* ship = ShipPowers();
  // Before the first turn there is no entry, and back() on an empty vector is undefined.
  if (!ship || IsOver() || turnSeconds.empty()) return;
  // Measured anew from the start of the turn, so rounding errors don't add up from tick to tick.
  turnSeconds.back() = static_cast<int>(std::lround(engine::Time().time - enteredTurn));
  // The upper bound is the lowest share so far, so the value can fall but never rise: 0.8, 0.5 and
  // then 0.9 leave 0.5. It is taken before the immortal pilot heals, or his damage would not show.
  leastHealth = std::clamp(ship->HealthCurrent() / ship->HealthMax(), 0.f, leastHealth);
  died = Ship()->IsDead();
  if (choice.pilot != PilotKind::immortal) return;
  Player::Instance()->canDie = false;  // many shots of one tick take more than there is to heal
  if (ship->HealthCurrent() < ship->HealthMax()) ship->ChangeHealthCurrentByRatio(1);
}

int StageFlight::Seconds() const { return std::accumulate(turnSeconds.begin(), turnSeconds.end(), 0); }

std::string StageFlight::Line() const {
  std::string turns;
  for (const int seconds : turnSeconds) turns += " " + std::to_string(seconds);
  // A win goes before a death, and anything else is told as stuck. The health share is cut, not
  // rounded: 0.457 becomes 45 %.
  return engine::Format("{0} {1} {2}: {3} after {4} s, {5} kills, least health {6} %; turns{7}",
                        engine::NameOf(choice.mode), choice.level, engine::NameOf(choice.difficulty),
                        won    ? "won"
                        : died ? "died"
                               : "stuck",
                        Seconds(), kills, static_cast<int>(leastHealth * 100), turns);
}

class TestStage : public engine::Component {
 public:
  static constexpr int kStuckAfter = 960;  // seconds

  void Start() override {
    StageChoice choice{.level = std::max(engine::App().options.level, 1)};
    Ask("MODE", choice.mode), Ask("DIFFICULTY", choice.difficulty), Ask("PILOT", choice.pilot);
    Ask("SHIP", choice.ship), Ask("SHIP_LEVEL", choice.shipLevel);
    // The routine below runs on this object and has to survive the scene that Begin loads.
    engine::App().scenes.Keep(*object);
    Run(Tell(StageFlight::Begin(choice)));
  }

 private:
  template <class T>
  static void Ask(const char* variable, T& value) {
    const char* text = std::getenv(variable);
    // An enum is given as a bare name and wrapped as a JSON string; other values are parsed, so
    // SHIP_LEVEL=12 becomes a number. An unset variable leaves the default.
    if (text) value = engine::ReadAs<T>(std::is_enum_v<T> ? engine::Json(text) : engine::Json::Parse(text));
  }

  // Holds a reference across its waits, so the flight must outlive it; Begin keeps the object
  // through scene changes.
  static engine::Routine Tell(const StageFlight& flight) {
    // Seconds adds up turns, so time before the first turn does not count towards the limit.
    co_await engine::Until([&] { return flight.IsOver() || flight.Seconds() > kStuckAfter; });
    engine::LogInfo(flight.Line());
    if (!engine::Screen::Get().HasWindow()) engine::App().Quit();
  }
};
DESCRIBE(TestStage);

}  // namespace game
