/*
 * Plays the gate as one routine: Setup places both parts and starts Open, which ends the returned
 * outcome once the core has landed.
 */
#include "game/battle/enemies/movement/enemy_appear_effect.h"

#include "engine/tween/tween.h"
#include "game/fx/looks/shared_effects.h"
#include "game/fx/sound_manager.h"

namespace game {

DESCRIBE(EnemyAppearEffect, core, aura, opens);

engine::Outcome EnemyAppearEffect::Setup(Vec3 from, Vec3 target) {
  aura->SetWorldPosition(target);
  core->SetWorldPosition(from);
  engine::Pledge opened;
  // Taken before the pledge moves into the routine.
  const engine::Outcome outcome = opened.Get();
  Run(Open(target, std::move(opened)));
  return outcome;
}

engine::Routine EnemyAppearEffect::Open(Vec3 target, engine::Pledge opened) {
  aura->SetScale(0);
  // Not awaited, so the aura is full after 0.5 of the core's 0.75 seconds.
  engine::Tween(*aura).ScaleTo(1, 0.5f).Ease(engine::Ease::OutBack);
  co_await engine::Tween(*core).InWorld().MoveTo(target.XY(), 0.75f).Ease(engine::Ease::InQuad);
  if (opens) ShowShared(opens, target);
  SoundManager::PlaySoundFx("Teleport", 0.6f, 0.1f);
  opened.End(true);
  co_await engine::Tween(*aura).ScaleTo(0, 0.2f);
  object->SetActive(false);
}

}  // namespace game
