#include "game/battle/field/hit.h"

#include "engine/object/scoped.h"
#include "game/battle/field/constants.h"
#include "game/core/util/random_utility.h"

namespace game {

engine::Ref<IHitModifiers>& HitModifiers() {
  static engine::Scoped<engine::Ref<IHitModifiers>> modifiers(engine::Scope::Battle);
  return *modifiers;
}

float TakeDamageUtility::ApplyCritAndShowDamageText(float damage, float critRate, Vec3 position) {
  const float plain = std::max(damage, 0.f);
  const engine::Ref<IHitModifiers> run = HitModifiers();
  if (!run) return plain;
  const engine::Ref<IDamageNumbers> numbers = DamageNumbers();
  // Halves go to the even number.
  const auto whole = [](float value) { return static_cast<int>(std::lrint(value)); };
  if (Rules().Unit() >= run->CritRateModifier(critRate)) {
    if (numbers) numbers->SpawnTextDamage(whole(plain), position + Vec3{0, 0.35f});
    return plain;
  }
  const float critical =
      std::max(run->CritDamageModifier(damage), std::max(damage * KtCommonDatas::CRIT_DMG_DEFAULT, 0.f));
  if (numbers) {
    const Vec3 aside = engine::App().showRandom.InSphere(0.35f).XY();
    numbers->SpawnCritTextDamage(whole(critical), position + Vec3{0, 0.5f} + aside);
  }
  return critical;
}

}  // namespace game
