#include "game/battle/field/run_stats.h"

#include "engine/object/scoped.h"

namespace game {

engine::Ref<IRunStats>& RunStats() {
  static engine::Scoped<engine::Ref<IRunStats>> stats(engine::Scope::Battle);
  return *stats;
}

}  // namespace game
