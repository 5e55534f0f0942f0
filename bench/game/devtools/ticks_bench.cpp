// The dearest tick of any battle and of any dialog's first opening, in milliseconds of processor time and
// without painting. Each case starts a new game, so that nothing is cached by an earlier one.
// STARVEIL_CASE=TEXT plays only the cases whose names contain it, and prints each.
#include "bench/bench.h"
#include "bench/game/devtools/timed_game.h"
#include "engine/value/format.h"
#include "game/devtools/stage_flight.h"
#include "game/state/pvp/match/pvp_ws_extension.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {
namespace {

constexpr double kTickMilliseconds = 1000. / 60;

struct TimedCase {
  std::string name;
  std::function<std::vector<float>()> play;  // gives the costs of its ticks
};

// What a busy machine adds to a tick, it rarely adds again at the same moment of a second run. The server's
// answers may shift that moment a little.
void KeepLeast(std::vector<float>& costs, const std::vector<float>& again) {
  constexpr int kShift = 10;
  for (int tick = 0; tick < std::ssize(costs) && tick < std::ssize(again); ++tick) {
    const auto from = again.begin() + std::max(tick - kShift, 0);
    const auto past = again.begin() + std::min<int>(tick + kShift, again.size());
    costs[tick] = std::min(costs[tick], *std::max_element(from, past));
  }
}

double WorstTick(const std::vector<TimedCase>& cases) {
  constexpr int kRepeats = 2;
  const char* only = std::getenv("STARVEIL_CASE");
  double worst = 0;
  std::string where;
  for (const auto& [name, play] : cases) {
    if (only && name.find(only) == name.npos) continue;
    std::vector<float> costs = play();
    for (int i = 0; i < kRepeats && std::ranges::max(costs) > kTickMilliseconds; ++i)
      KeepLeast(costs, play());
    const auto dearest = std::ranges::max_element(costs);
    const std::string line = engine::Format("  {0:F1} ms: {1}, tick {2} of {3}", *dearest, name,
                                            dearest - costs.begin(), costs.size());
    if (only || *dearest > kTickMilliseconds) std::puts(line.c_str()), std::fflush(stdout);
    if (*dearest > worst) worst = *dearest, where = line;
  }
  std::printf("  the worst of %zu cases:%s\n", cases.size(), where.c_str());
  return worst;
}

// To the end or for so many seconds, and then through the result's entrance.
TimedCase StageCase(StageChoice choice, float seconds) {
  const auto play = [choice, seconds] {
    TimedGame timed;
    timed.Enter(SceneName::Home);
    timed.costs.clear();
    const StageFlight& flight = StageFlight::Begin(choice);
    timed.Enter(choice.mode >= GamePlayMode::BombMaster ? SceneName::NEW_Gameplay_SubGameMode
                                                        : SceneName::NEW_Gameplay);
    timed.Until([&] { return flight.IsOver(); }, seconds);
    timed.Seconds(12);
    return timed.costs;
  };
  return {engine::Format("{0} {1} {2}, ship {3}", NameOf(choice.mode), choice.level,
                         NameOf(choice.difficulty), choice.ship),
          play};
}

std::vector<float> PlayTimedMatch() {
  TimedGame timed;
  timed.Enter(SceneName::PvP_Room);
  timed.game.Load("TestArena");
  timed.costs.clear();
  if (!timed.Until([] { return KtSceneSystem::IsScene(SceneName::NEW_Gameplay_PvP); }, 60))
    throw std::runtime_error("no match begins");
  Clone(*engine::Templates::Get().Build("Pilot", engine::Json::Parse(R"({"Pilot": {}})")));
  timed.Until([] { return pvp::PvPWSExtension::State().isEndedGame; }, 330);
  timed.Seconds(8);
  return timed.costs;
}

BENCH(WorstBattleTick, kTickMilliseconds) {
  using enum GamePlayMode;
  std::vector<TimedCase> cases{{"PVP", &PlayTimedMatch}};
  const auto add = [&](GamePlayMode mode, int level, float seconds,
                       TrialModePlay difficulty = TrialModePlay::NORMAL) {
    const int ship = cases.size() % 8 + 1;  // each in turn
    cases.push_back(StageCase({mode, level, difficulty, ship, 10, PilotKind::immortal}, seconds));
  };
  for (const GamePlayMode mode : {Tutorial, TryNow, Trial, DailyChallenge}) add(mode, 1, 90);
  for (const GamePlayMode mode : {BombMaster, Survivor1HP, ProtectStation, RescuePilot}) add(mode, 40, 120);
  for (const int level : {3, 28, 53}) add(Campaign, level, 300);
  add(Campaign, 80, 300, TrialModePlay::CRAZY);
  add(Heroic, 45, 200);
  for (int level = 5; level <= 80; level += 5) add(BossMode, level, 120, TrialModePlay::CRAZY);
  for (const int level : {1, 2, 3}) add(Chapter, level, 20 * 60);
  for (const GamePlayMode lost : {Campaign, Chapter})
    cases.push_back(
        StageCase({.mode = lost, .level = lost == Chapter ? 3 : 70, .pilot = PilotKind::still}, 200));
  return WorstTick(cases);
}

std::vector<float> OpenTimedDialog(const std::string& name, const std::string& language) {
  TimedGame timed(language);
  timed.Enter(SceneName::Home);
  timed.Seconds(0.5f);
  timed.costs.clear();
  const engine::Outcome shown = CanvasPopup::instance()->ShowSample(name);
  timed.Seconds(2);
  if (!shown.Ok()) throw std::runtime_error(name + " does not open");
  return timed.costs;
}

// Also in the language with the most glyphs to make.
BENCH(WorstDialogTick, kTickMilliseconds) {
  std::vector<std::string> names;
  {
    const engine::Game forItsTables;
    for (const PopupFacts& facts : PopupTable::All()) {
      if (!facts.key.empty()) names.push_back(facts.name);
    }
  }
  std::vector<TimedCase> cases;
  for (const std::string language : {"en", "zh"}) {
    for (const std::string& name : names)
      cases.push_back({name + " in " + language, [=] { return OpenTimedDialog(name, language); }});
  }
  return WorstTick(cases);
}

}  // namespace
}  // namespace game
