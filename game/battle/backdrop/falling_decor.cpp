/*
 * A spawner drops decoration from templates, each kind on its own countdown, and hands every piece
 * a random speed through ISetSpeed. The pieces then sink by themselves, faster in a warp, and
 * switch themselves off below a limit. That is also what makes room again under a kind's maximum,
 * since only active pieces count.
 */
#include "game/battle/backdrop/falling_decor.h"

#include "engine/object/pool.h"
#include "game/battle/backdrop/bg_manager.h"

namespace game {

using namespace engine;

DESCRIBE(Planet, speed, yDisable, minSize, maxSize);
DESCRIBE(Rock, speed, sprites, isRotate, isRandomSize, minSize, maxSize);
DESCRIBE(FallObject, obj, minSpeed, maxSpeed, minTimeCD, maxTimeCD, initNumber, isRandomAngle,
         maxNumberActive);
DESCRIBE(RandomFallObject, from, to, fallObjs);

namespace {

void Sink(SceneObject& object, float speed, float yDisable) {
  Vec3 at = object.Position();
  at.y -= speed * Time().delta * BGManager::SpeedMultCommon();
  object.SetPosition(at);
  if (at.y < yDisable) object.SetActive(false);
}

}  // namespace

// The size is drawn here, so a planet gets a new one with each drop.
void Planet::SetSpeed(float to) {
  speed = to;
  object->SetScale(App().showRandom.Range(minSize, maxSize));
}

void Planet::Update() { Sink(*object, speed, yDisable); }

void Rock::Enabled() {
  isRotateRight = App().showRandom.Chance(0.49f);
  if (!sprites.empty()) Get<Sprite>()->picture = App().showRandom.Pick(sprites);
  if (isRandomSize) object->SetScale(App().showRandom.Range(minSize, maxSize));
}

void Rock::Update() {
  constexpr float kGone = -25;
  Sink(*object, speed, kGone);
  if (!isRotate) return;
  const float spin = App().showRandom.Range(15.f, 20.f);
  object->SetAngle(object->Angle() + (isRotateRight ? spin : -spin) * Time().delta);
}

void RandomFallObject::Start() {
  for (const FallObject& what : fallObjs) {
    // Entry i belongs to fallObjs[i], so that list must not grow after the start. Drawing from 0
    // spreads out the first drops.
    timeCDs.push_back(App().showRandom.Range(0.f, what.maxTimeCD));
    // The first pieces are spread over the whole height; later ones enter at from.y.
    for (int i = 0; i < what.initNumber; ++i) Drop(what, App().showRandom.Range(from.y, to.y));
  }
}

void RandomFallObject::Update() {
  for (size_t i = 0; i < fallObjs.size(); ++i) {
    const FallObject& what = fallObjs[i];
    timeCDs[i] -= Time().delta;
    if (timeCDs[i] > 0) continue;
    if (what.maxNumberActive > 0 && Active(what) >= what.maxNumberActive) {
      // At the maximum, this kind waits about five seconds before it counts again.
      timeCDs[i] += 5;
    } else {
      Drop(what, from.y);
      timeCDs[i] = App().showRandom.Range(what.minTimeCD, what.maxTimeCD);
    }
  }
}

void RandomFallObject::Drop(const FallObject& what, float y) {
  Placement where{.parent = object, .position = Vec3{App().showRandom.Range(from.x, to.x), y}};
  if (what.isRandomAngle) where.angle = App().showRandom.Range(0.f, 360.f);
  SceneObject& dropped = Spawn(*what.obj, where);
  if (auto* moves = dropped.Get<ISetSpeed>()) {
    moves->SetSpeed(App().showRandom.Range(what.minSpeed, what.maxSpeed));
  }
}

int RandomFallObject::Active(const FallObject& what) const {
  const std::vector<SceneObject*>& all = PoolOf(*what.obj).All();
  return static_cast<int>(std::count_if(all.begin(), all.end(), [this](const SceneObject* one) {
    // The parent check leaves out pieces that other spawners took from the same pool.
    return one->IsActive() && one->Parent() == object;
  }));
}

}  // namespace game
