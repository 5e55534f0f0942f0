// One object holds everything that runs. A test makes one, ticks it and drops it.
//
//   Game game({.assets = "tests/assets"});
//   game.Load("Arena");
//   game.Run(60);
#pragma once

#include <mutex>

#include "engine/file/preferences.h"
#include "engine/math/random.h"
#include "engine/object/layers.h"
#include "engine/object/palette.h"
#include "engine/object/scenes.h"
#include "engine/object/scoped.h"
#include "engine/object/template.h"
#include "engine/time/clock.h"

namespace engine {

struct GameOptions {
  std::string assets = "assets";
  std::string data = {};  // where saves and preferences live; without it nothing is kept
  uint64_t seed = 1;
  std::optional<Clock::Manual> manualClock = Clock::Manual();
  int level = 0;         // where to begin, if somebody asked for it
  bool offline = false;  // as if there were no network
  std::string popup = {},
              account = {};  // developers: a dialog to open at the start, a prepared account to play
};

// A tick's phases, in their order. Higher rooms add their callbacks with Game::On.
enum class Phase {
  Touches,     // player input
  HandOver,    // calls queued by other threads
  Collisions,  // bodies move, pairs are found, contact callbacks run
  Routines,    // delays, then routines
  Tweens,
  Animation,  // skeletons, clips, particles and their events
  Jobs,       // this tick's jobs
  Layout,     // bones that code sets, bone followers, interface
  Picture,
  AfterPicture,
  Count,
};

// One function of the ordered start-up table.
struct StartUpStep {
  const char* name;
  void (*run)();
};

class Game : public Service<Game> {
 public:
  explicit Game(GameOptions options = {});
  ~Game() override;

  void Tick();
  void Run(int ticks) {
    for (int i = 0; i < ticks; ++i) Tick();
  }
  // Ticks until the scene is there. Throws if it can't be loaded.
  void Load(const std::string& scene);

  // Adds a service of an upper room. Services end in the opposite order, after all objects.
  template <class T, class... Args>
  T& Add(Args&&... args) {
    auto made = std::make_unique<T>(std::forward<Args>(args)...);
    T& service = *made;
    services.push_back(std::move(made));
    return service;
  }
  // Registers a callback for every tick. Callbacks of one phase run in the order of registration.
  void On(Phase phase, Callback<> call) { phases[static_cast<int>(phase)].push_back(std::move(call)); }

  // Thread-safe: queues a call for the main thread. Calls run in order in the next HandOver phase.
  void HandOver(std::function<void()> call);
  // Runs in this tick's job phase, or the next one's.
  void Job(Callback<> job) { jobs.push_back(std::move(job)); }
  // A routine that lasts as long as the program.
  RunningRoutine Keep(Routine routine) { return routines.Start(std::move(routine), nullptr, Lasts::Program); }

  void Quit() { quits = true; }
  bool Quits() const { return quits; }
  bool Closing() const { return world.Closing(); }

  const GameOptions options;
  Random random, showRandom;  // for gameplay, and for visuals: sparks never change a run
  Event<bool> paused;         // the app went to the background or the device to sleep, or came back
  Event<> quitting;
  std::vector<StartUpStep> beforeFirstScene, afterFirstScene;  // in their order; each runs once

  Scopes scopes;
  Clock clock;
  Routines routines;
  Timers timers;
  Files files;
  Preferences preferences;
  World world;
  Layers layers;
  Palette palette;
  Templates templates;
  Scenes scenes;

 private:
  void Do(Phase phase);
  void StartUp(std::vector<StartUpStep>& steps);

  std::vector<std::unique_ptr<ServiceBase>> services;
  std::vector<Callback<>> phases[static_cast<int>(Phase::Count)];
  std::vector<Callback<>> jobs;
  std::mutex handOverLock;
  std::vector<std::function<void()>> handedOver;
  bool quits = false;
};

inline Game& App() { return Game::Get(); }

}  // namespace engine
