// Rings of bullets that fly from the wrecks of some enemies: slowly at first, then faster and faster.
#pragma once

#include "engine/object/template.h"
#include "engine/time/routine.h"
#include "game/battle/field/damage.h"
#include "game/core/singletons.h"

namespace game {

class KtGunCommon : public Singleton<KtGunCommon> {
 public:
  std::vector<engine::TemplateRef> bullets;  // by gun number

  struct MoveData {
    Vec2 direct;  // a unit vector
    float speed = 0;
    float timelife = 3;     // seconds until it is gone
    float timeCounter = 0;  // seconds in the air; it speeds up with them
  };

  void Gun(int index, int number, float speed, float damage, Vec3 pos, float delay);
  // Flies an object as such a bullet, from where it is.
  void AddMoveData(SceneObject& bullet, const MoveData& moveData);
  void Update() override;
  int Count() const { return static_cast<int>(flights.size()); }

 private:
  engine::Routine Fire(int index, int number, float speed, float damage, Vec3 pos, float delay);
  struct Flight {
    engine::LifeRef<SceneObject> bullet;
    Vec3 at;
    MoveData way;
  };
  std::vector<Flight> flights;
};

// A bullet of KtGunCommon. The ship reads the damage from it.
class KtForwardBullet : public Component,
                        public IGetDamage,
                        public ISetDamage,
                        public IAffectedByBoosterBomb {
 public:
  float timeLife = 3;  // stored only

  void SetDamage(int to) override { damage = to; }
  int GetDamage() override { return damage; }
  void OnBoosterBombExplodeHit() override { object->SetActive(false); }
  void Enabled() override { burst.Join(object->WorldPosition().XY()); }
  void Touched(const engine::Contact& contact) override;

 private:
  int damage = 0;
};

// A bullet that speeds up in the same way, but moves itself, along its own heading.
class KtForwardMoveBullet : public Component {
 public:
  float speed = 0;

  void Setup(float withSpeed) { speed = withSpeed, age = 0; }
  void Update() override;

 private:
  float age = 0;
};

}  // namespace game
