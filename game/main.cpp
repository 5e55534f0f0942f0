#include "engine/run/run.h"
#include "game/app/kept.h"
#include "game/app/scene_names.h"

#if STARVEIL_DEV
#include "game/devtools/developer_start.h"
#endif

static void Prepare(engine::Game& game) {
  game::PrepareApp(game);
#if STARVEIL_DEV
  game::PrepareDeveloperStart(game);
#endif
}

int main(int argc, char** argv) {
  engine::Program program{.scene = "NEW_Init", .prepare = &Prepare};
  program.withoutDisplay =  // ./play says the same before it builds
      "The pilot flies a minute and leaves a picture with: "
      "./play --headless --scene TestPilot --ticks 3600 --picture flight.png";
#if !STARVEIL_DEV  // it shares its assets with the developer builds, whose test scenes it refuses
  program.hasScene = [](const std::string& name) {
    return engine::FromName<game::SceneName>(name).has_value();
  };
#endif
  return engine::Run({argv + 1, argv + argc}, program);
}
