/*
 * Sets up the engine's parts, drives them through the fixed phases of a tick and takes them down
 * in order. Other threads reach the main thread through HandOver, whose queue is the only state
 * here under a lock.
 */
#include "engine/object/game.h"

namespace engine {

Game::Game(GameOptions given)
    : options(std::move(given)),
      random(options.seed),
      showRandom(options.seed ^ 0x9E3779B97F4A7C15u),
      clock(options.manualClock),
      files(options.data),
      layers(options.assets + "/layers.json"),
      palette(options.assets + "/palette.json"),
      templates(options.assets) {
  On(Phase::HandOver, {&files, &Files::Deliver});
  On(Phase::AfterPicture, {&preferences, &Preferences::Flush});
}

// Handlers of `quitting` still find the scenes and services. Services go last, newest first, so a
// later one may use an earlier one until its end.
Game::~Game() {
  const World::ClosingNow closing(world);
  quitting.Raise();
  routines.EndAll();
  scenes.CloseAll();
  scopes.End(Scope::App);
  templates.Forget();
  while (!services.empty()) services.pop_back();
}

void Game::Do(Phase phase) {
  std::vector<Callback<>>& calls = phases[static_cast<int>(phase)];
  // By index, because a callback may register another for this phase; that one still runs in the
  // same pass.
  for (size_t i = 0; i < calls.size(); ++i) calls[i]();
}

void Game::StartUp(std::vector<StartUpStep>& steps) {
  // The list is emptied before the steps run, so later calls find nothing to repeat.
  for (const StartUpStep& step : std::exchange(steps, {})) Guarded(this, step.name, step.run);
}

void Game::HandOver(std::function<void()> call) {
  const std::lock_guard lock(handOverLock);
  handedOver.push_back(std::move(call));
}

void Game::Tick() {
  clock.Advance();
  Do(Phase::Touches);
  std::vector<std::function<void()>> handed;
  {
    const std::lock_guard lock(handOverLock);
    // The calls run after the lock is released, so one of them may call HandOver itself; that call
    // waits for the next tick.
    handed.swap(handedOver);
  }
  for (const std::function<void()>& call : handed) Guarded(this, "a handed over call", call);
  Do(Phase::HandOver);
  world.StartAll();
  if (!clock.Paused()) {
    world.StepAll();
    Do(Phase::Collisions);
    routines.Step();
  }
  // The steps may have brought new components, which must start before their first update.
  world.StartAll();
  world.UpdateAll();
  timers.Tick();
  Do(Phase::Routines);
  routines.Tick();
  Do(Phase::Tweens);
  Do(Phase::Animation);
  world.LateUpdateAll();
  // A job added by a job goes into the emptied list and runs in the next tick.
  for (const Callback<>& job : std::exchange(jobs, {})) job();
  Do(Phase::Jobs);
  Do(Phase::Layout);
  Do(Phase::Picture);
  routines.FrameEnd();
  Do(Phase::AfterPicture);
  world.EndDying();
  if (scenes.WillChange()) StartUp(beforeFirstScene);
  if (scenes.Change()) StartUp(afterFirstScene);
}

void Game::Load(const std::string& scene) {
  const std::shared_ptr<SceneLoad> load = scenes.Load(scene);
  while (!load->done.Ended()) Tick();
  if (!load->done.Ok()) throw std::runtime_error("the scene '" + scene + "' can't be loaded");
}

}  // namespace engine
