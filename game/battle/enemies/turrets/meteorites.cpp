/*
 * Sends meteorites across the screen and hands them to turrets as hosts. GetBongkeFree() clones
 * one and then waits on the shared list `gobBongkes`. Each meteorite's Cross() puts it on that
 * list once it is well inside and takes it off again as it leaves. A claim also takes it off,
 * while the meteorite itself flies on.
 */
#include "game/battle/enemies/turrets/meteorites.h"

#include "engine/object/template.h"
#include "engine/object/world.h"
#include "engine/time/clock.h"
#include "game/core/util/random_utility.h"

namespace game {

DESCRIBE(MeteoriteBongkeManager);
DESCRIBE(MeteoriteBongkeController, speedMove, scaleBongke, look);

engine::Routine MeteoriteBongkeManager::GetBongkeFree(Bongke& claimed) {
  const engine::TemplateRef look("enemies/turrets/meteoritebongke" + std::to_string(Rules().Below(kLooks)));
  engine::Clone(*look);
  const engine::Ref<MeteoriteBongkeManager> hosts = Instance();
  while (hosts->gobBongkes.empty()) co_await engine::NextTick();
  // No tick passes between finding an entry and erasing it, so two waiting turrets can't claim the
  // same meteorite.
  claimed = hosts->gobBongkes.front();
  hosts->gobBongkes.erase(hosts->gobBongkes.begin());
}

void MeteoriteBongkeManager::AddBongkeOnScreen(float scale, engine::SceneObject& host) {
  gobBongkes.insert(gobBongkes.begin(), {scale, &host});
}

void MeteoriteBongkeManager::RemoveBongkeOnScreen(const engine::SceneObject& host) {
  // Finds nothing if the meteorite was claimed or has already left the list, which is harmless.
  std::erase_if(gobBongkes, [&](const Bongke& free) { return free.trBongke.Get() == &host; });
}

void MeteoriteBongkeController::Enabled() {
  speedRotate = Rules().Range(-5.f, 5.f);
  const engine::Vec2 entry{Rules().Below(2) == 1 ? 5.f : -5.f, static_cast<float>(Rules().Range(-4, 4))};
  object->SetWorldPosition(entry);
  director = Normalized(-entry);
  Run(Cross());
}

void MeteoriteBongkeController::Update() {
  const float delta = engine::Time().delta;
  object->SetAngle(object->Angle() + speedRotate * delta);
  // The direction is read in the object's own axes, so its spin bends the way: 5 degrees a second
  // make 50 in ten seconds.
  const engine::Vec3 way = object->Right() * director.x + object->Up() * director.y;
  object->SetWorldPosition(object->WorldPosition() + way * (speedMove * delta));
  constexpr float kFades = 0.4f;  // units
  // Opaque up to 4.6 from the middle, half faded at 4.8, gone at 5.
  if (look) look->color.a = engine::Clamp01((5 - std::abs(object->WorldPosition().x)) / kFades);
}

void MeteoriteBongkeController::Disabled() {
  if (MeteoriteBongkeManager::instanceExists())
    MeteoriteBongkeManager::Instance()->RemoveBongkeOnScreen(*object);
}

engine::Routine MeteoriteBongkeController::Cross() {
  const auto inside = [this](float x, float y) {
    return std::abs(object->WorldPosition().x) < x && std::abs(object->WorldPosition().y) < y;
  };
  co_await engine::Until([&] { return inside(3.5f, 5); });
  MeteoriteBongkeManager::Instance()->AddBongkeOnScreen(scaleBongke, *object);
  co_await engine::Until([&] { return !inside(3.5f, 5); });
  MeteoriteBongkeManager::Instance()->RemoveBongkeOnScreen(*object);
  // It enters at exactly 5 to the side, which already counts as outside here. Only the earlier
  // wait for the inner bounds keeps it from being destroyed at once.
  co_await engine::Until([&] { return !inside(5, 7); });
  engine::Destroy(*object);
}

}  // namespace game
