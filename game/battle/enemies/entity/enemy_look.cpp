/*
 * Moves an enemy's body on each late update by sine waves, a steady spin and a lean that follows
 * its sideways speed; the object's own position is only read. Flash and Freeze merely set values,
 * which LateUpdate counts down and shows. Ice halts the motion, while a flash goes on fading.
 */
#include "game/battle/enemies/entity/enemy_look.h"

#include "engine/object/game.h"

namespace game {

DESCRIBE(EnemyLook, body, sway, swayPace, rock, rockPace, spin, breathe, breathePace, lean, kick, whitens);
DESCRIBE(EnemyBaseSpecialColor, glow, golden, freeze);

namespace {
constexpr float kFlashSeconds = 0.12f, kThawSeconds = 0.3f, kRound = 2 * engine::kPi;
}  // namespace

void EnemyLook::Enabled() {
  // Those of one kind don't all move alike.
  time = engine::App().showRandom.Unit() * 10;
  flash = frozen = leaning = turned = 0;
  lastX = object->WorldPosition().x;
  if (body) body->flash = body->freeze = 0;
}

void EnemyLook::Flash() { flash = 1; }

void EnemyLook::Freeze(float seconds) { frozen = std::max(frozen, seconds); }

void EnemyLook::LateUpdate() {
  const float delta = engine::Time().delta;
  if (!body || delta == 0) return;
  flash = std::max(0.f, flash - delta / kFlashSeconds);
  body->flash = flash * whitens;
  // Measured even while frozen, so that lastX stays current and a thaw shows no false burst of
  // speed.
  const float x = object->WorldPosition().x;
  const float sideways = (x - std::exchange(lastX, x)) / delta;
  if (frozen > 0) {  // stands as it was caught
    frozen -= delta;
    body->freeze = std::min(1.f, frozen / kThawSeconds);
    return;
  }
  body->freeze = 0;
  time += delta;
  turned += spin * delta;
  // Closes a share of the gap each frame, 0.2 at a delta of 0.025; the cap of 1 prevents
  // overshooting on long frames.
  leaning += (std::clamp(-sideways * lean, -35.f, 35.f) - leaning) * std::min(1.f, delta * 8);
  const auto wave = [&](float pace) { return std::sin(time * pace * kRound); };
  SceneObject& at = *body->object;
  at.SetPosition(Vec3{sway.x * wave(swayPace.x), sway.y * wave(swayPace.y)});
  at.SetAngle(turned + leaning + rock * wave(rockPace));
  const float breath = wave(breathePace), pressed = 1 - kick * flash;
  at.SetScale(Vec3{(1 + breathe.x * breath) * pressed, (1 + breathe.y * breath) * pressed, 1});
}

}  // namespace game
