#include "game/battle/field/kills.h"

#include "engine/object/scoped.h"

namespace game {

engine::Event<IEnemy*, Vec3>& EnemyKilled() {
  static engine::Scoped<engine::Event<IEnemy*, Vec3>> killed(engine::Scope::App);
  return *killed;
}

}  // namespace game
