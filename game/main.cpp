#include "engine/run/run.h"
#include "game/app/kept.h"

int main(int argc, char** argv) {
  return engine::Run({argv + 1, argv + argc}, {.scene = "NEW_Init", .prepare = &game::PrepareApp});
}
