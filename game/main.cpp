#include "engine/run/run.h"
#include "game/app/kept.h"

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
  return engine::Run({argv + 1, argv + argc}, {.scene = "NEW_Init", .prepare = &Prepare});
}
