// What the test scenes of skills and drones shoot at.
#include "engine/object/pool.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/entity/enemy_health.h"

namespace game {
namespace {

// Enemies that stand still, and are put back every second.
class DummyCrowd : public Component {
 public:
  engine::TemplateRef dummy;
  std::vector<Vec2> places;
  float dummyHealth = 1500;

  void Start() override {
    dummies.resize(places.size());
    Every(1, &DummyCrowd::Refill, engine::TimeKind::Game, 0);
  }
  void Disabled() override {
    for (const engine::LifeRef<SceneObject>& one : dummies) {
      if (one) one->SetActive(false);
    }
  }

 private:
  void Refill() {
    for (size_t i = 0; i < places.size(); ++i) {
      if (dummies[i]) continue;
      dummies[i] = &engine::Spawn(*dummy);
      dummies[i]->SetWorldPosition(places[i]);
      dummies[i]->Get<EnemyEntity>()->Health()->Setup(dummyHealth);
    }
  }

  std::vector<engine::LifeRef<SceneObject>> dummies;
};
DESCRIBE(DummyCrowd, dummy, places, dummyHealth);

}  // namespace
}  // namespace game
