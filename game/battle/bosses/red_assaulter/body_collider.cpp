#include "engine/collision/contact.h"
#include "game/battle/enemies/entity/enemy_entity.h"

namespace game::bosses {
namespace {

// Beside a collider below a boss: what touches it, touches the boss.
class BossBodyCollider : public Component {
 public:
  void Touching(const engine::Contact& contact) override {
    object->GetAbove<EnemyEntity>()->Touching(contact);
  }
};
DESCRIBE(BossBodyCollider);

}  // namespace
}  // namespace game::bosses
