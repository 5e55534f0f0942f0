/*
 * Finds points in the view, turns objects towards a target, hurts the ship through a probe, and
 * spawns or switches objects. The functions keep nothing between calls. FindRandomNear() tests its
 * draws through CheckOutsideScreen(), which rests on View(), so a change to the view moves the
 * places found as well.
 */
#include "game/battle/enemies/special/special_enemy_helper.h"

#include "engine/collision/collisions.h"
#include "engine/draw/camera.h"
#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/constants.h"
#include "game/core/play_area.h"
#include "game/core/util/geometry.h"
#include "game/core/util/motion.h"
#include "game/core/util/random_utility.h"
#include "game/fx/shake.h"
#include "game/fx/sound_manager.h"

namespace game::SpecialEnemyHelper {

Rect View() {
  if (const engine::Camera* camera = engine::Camera::Main()) return camera->View();
  return Rect::Around({}, {UIPosToWorld::Get().width, UIPosToWorld::Get().height});
}

bool CheckOutsideScreen(Vec3 point) {
  const Rect view = View();
  const Vec2 away = point.XY() - view.Center();
  return std::abs(away.x) < view.width / 2 && std::abs(away.y) < view.height / 2;
}

Vec3 FindRandomNear(Vec3 center, float xRange, float /*yRange*/) {
  constexpr int kDraws = 32;
  for (int draw = 0; draw < kDraws; ++draw) {
    const Vec3 candidate = center + Vec3(Rules().OnCircle(xRange));
    if (CheckOutsideScreen(candidate)) return candidate;
  }
  // Reached after 32 misses, and not tested itself. For a center at (4, 0), a view around (0, 0)
  // and a range of 3 it gives (1, 0).
  return center + Vec3(Normalized(View().Center() - center.XY()) * xRange);
}

engine::RunningTween RotateToPlayer(SceneObject& object, Vec3 target, float duration) {
  const Vec2 way = (target - object.WorldPosition()).XY();
  return engine::Tween(object).TurnTo(MathExtension::AngleDownTo(way), duration);
}

void TurnTowards(SceneObject& object, Vec3 target, float share) {
  // The share is per call and not scaled by time, so without this the turn would go on in a pause.
  if (engine::Time().Paused()) return;
  const float facing = MathExtension::AngleDownTo((target - object.WorldPosition()).XY());
  // With a gap of 80 degrees and a share of 0.25 it turns by 20, then by 15: it slows down as it
  // closes in.
  object.SetWorldAngle(engine::LerpAngle(object.WorldAngle(), facing, engine::Clamp01(share)));
}

bool HurtShipIn(const engine::Probe& probe, float damage) {
  if (!Ship() || engine::Time().Paused() || !engine::Colliders().First(probe, Layers::PlayerPhysic()))
    return false;
  Ship()->TakeHit(damage);
  return true;
}

SceneObject* Show(const engine::TemplateRef& effect, Vec3 at) {
  if (!effect || engine::App().Closing()) return nullptr;
  return &engine::Spawn(*effect, {.angle = effect->Angle(), .inWorld = at});
}

void Explode(SceneObject& enemy, const engine::TemplateRef& effect, engine::Name sound) {
  // The effect is an object of its own, so switching the enemy off below doesn't end it.
  Show(effect, enemy.WorldPosition());
  enemy.SetActive(false);
  DoShakeCamera(0);
  VibrateManager::Vibrate(1);
  SoundManager::PlaySoundFx(sound, 1);
}

void Switch(const std::vector<engine::Ref<SceneObject>>& objects, bool on) {
  for (const engine::Ref<SceneObject>& object : objects) {
    if (object) object->SetActive(on);
  }
}

}  // namespace game::SpecialEnemyHelper
