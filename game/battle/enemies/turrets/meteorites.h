// The meteorites on which turrets ride, and the list of those that are free. A `Bongke` is such a host.
#pragma once

#include "engine/draw/sprite.h"
#include "game/core/singletons.h"

namespace game {

struct Bongke {
  float scale = 1;  // of its rider
  engine::LifeRef<engine::SceneObject> trBongke = {};
};

class MeteoriteBongkeManager : public Singleton<MeteoriteBongkeManager> {
 public:
  static constexpr int kLooks = 5;  // templates "meteoritebongke0" and on
  std::vector<Bongke> gobBongkes;   // the newest first

  // Sends a new meteorite on its way and claims the next free one, which may be another.
  // The turret must await this routine, so that the claim ends with the turret.
  static engine::Routine GetBongkeFree(Bongke& claimed);
  void AddBongkeOnScreen(float scale, engine::SceneObject& host);
  void RemoveBongkeOnScreen(const engine::SceneObject& host);
};

// Drifts in from a side, through the middle of the screen in a slow bend, and is destroyed beyond it.
class MeteoriteBongkeController : public engine::Component {
 public:
  float speedMove = 0.4f;
  float scaleBongke = 1;
  engine::Ref<engine::Sprite> look;  // fades at both ends of its way, which a panned camera shows

  void Enabled() override;
  void Update() override;
  void Disabled() override;

 private:
  engine::Routine Cross();
  float speedRotate = 0;  // degrees a second
  engine::Vec2 director;  // turns with it
};

}  // namespace game
