/*
 * Swaps materials on the skeleton by list index, fades a flash on a drawer after costly hits and
 * hands a boss's tint to the background. A timed swap is an ordinary override followed by a
 * routine that takes it off again. The damage callback merely arms the hit flash; LateUpdate does
 * the fading and writes the result to the drawer.
 */
#include "game/battle/fight/body/boss_looks.h"

#include "game/battle/backdrop/bg_fade_color.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/core/time/wait_for_second_cache.h"

namespace game::fight {

using namespace engine;

DESCRIBE(MiniBossCustomMaterialRuntime::CustomMaterial, originMaterial, replaceMaterial);
DESCRIBE(MiniBossCustomMaterialRuntime, customMaterials, ApplyOverrideMaterial, RemoveOverrideMaterial,
         StopFlash);
DESCRIBE(MiniBossMaterialChanger);
DESCRIBE(BossHitFlash, body, strength, seconds);
DESCRIBE(MiniBossTintBackgroundColor, delay, fadeDuration, fillColor, additiveColor, StartApply,
         SampleOriginTint);

void MiniBossCustomMaterialRuntime::ApplyOverrideMaterial(int index) {
  if (!Has(index)) return;
  // A removal still pending from an earlier Flash would otherwise take this material off too soon.
  StopFlash();
  Get<Skeleton>()->materials[customMaterials[index].originMaterial] = customMaterials[index].replaceMaterial;
}

void MiniBossCustomMaterialRuntime::RemoveOverrideMaterial(int index) {
  if (!Has(index)) return;
  StopFlash();
  Get<Skeleton>()->materials.Remove(customMaterials[index].originMaterial);
}

void MiniBossCustomMaterialRuntime::Flash(int index, float duration) {
  if (!Has(index)) return;
  ApplyOverrideMaterial(index);
  flash = Run(RemoveAfter(index, duration));
}

Routine MiniBossCustomMaterialRuntime::RemoveAfter(int index, float duration) {
  co_await Seconds(duration);
  RemoveOverrideMaterial(index);
}

void BossHitFlash::Start() {
  if (!body) body = object->GetBelow<Skeleton>(true);
  Get<EnemyEntity>()->onAttackedAction2.Add(this, &BossHitFlash::Hit);
}

void BossHitFlash::Hit(float damage) {
  // Hits during a running flash are ignored, so the fade is not restarted midway.
  if (damage > 0 && left <= 0) left = 1;
}

void BossHitFlash::LateUpdate() {
  if (left <= 0) return;
  left = std::max(0.f, left - Time().delta / seconds);
  // The square makes the light drop fast and then trail off: at strength 0.22, halfway through
  // gives 0.22 * 0.25 = 0.055. The frame in which left reaches 0 still writes, which leaves the
  // drawer unlit.
  body->flash = strength * left * left;
}

void MiniBossTintBackgroundColor::StartApply() {
  // Captures only this, so isOrigin and the colors count as they are when it runs, not when
  // StartApply is called.
  const auto apply = [this] {
    EnemyEntity* boss = object->GetAbove<EnemyEntity>();
    isOrigin ? BGFadeColor::LetGo(boss, fadeDuration)
             : BGFadeColor::Hold(boss, {fillColor, additiveColor}, fadeDuration);
  };
  ComponentExtension::WaitToDo(*this, apply, delay);
}

}  // namespace game::fight
