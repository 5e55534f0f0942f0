/*
 * Works out what the player's hits are worth, with critical hits changed by the registered
 * modifiers. Either the bullet rolls through RollWhenArmed or the target through
 * ApplyCritAndShowDamageText, and DoTargetsRoll decides which, so that no hit is rolled twice.
 */
#include "game/battle/field/hit.h"

#include "engine/object/scoped.h"
#include "game/battle/field/constants.h"
#include "game/battle/field/run_stats.h"
#include "game/core/util/numbers.h"
#include "game/core/util/random_utility.h"

namespace game {

void HitModifierList::Add(engine::Ref<IHitModifiers> holder) {
  // Adding a holder again moves it to the end instead of applying it twice.
  Remove(holder.Get());
  holders.push_back(std::move(holder));
}

void HitModifierList::Remove(const IHitModifiers* holder) {
  std::erase_if(holders, [holder](const auto& one) { return !one || one.Get() == holder; });
}

float HitModifierList::CritRate(float critRate) const {
  // The order of adding matters: from 0.05, one holder that adds 0.1 and then one that doubles
  // give 0.3, the other way round 0.2.
  for (const auto& holder : holders) {
    if (holder) critRate = holder->CritRateModifier(critRate);
  }
  return critRate;
}

float HitModifierList::CritDamage(float damage) const {
  // Taken from the damage before the chain, so no modifier can push a critical hit below the
  // default one.
  const float least = damage * KtCommonDatas::CRIT_DMG_DEFAULT;
  for (const auto& holder : holders) {
    if (holder) damage = holder->CritDamageModifier(damage);
  }
  return std::max(damage, least);
}

float HitModifierList::ShieldBreakChance() const {
  float chance = 0;
  for (const auto& holder : holders) {
    if (holder) chance += holder->ShieldBreakChance();
  }
  return chance;
}

bool HitModifierList::KillsAtOnce(const IEnemy& enemy) const {
  return std::ranges::any_of(holders, [&](const auto& one) { return one && one->KillsAtOnce(enemy); });
}

HitModifierList& HitModifiers() {
  static engine::Scoped<HitModifierList> modifiers(engine::Scope::Battle);
  return *modifiers;
}

bool TakeDamageUtility::DoTargetsRoll() { return static_cast<bool>(RunStats()); }

float TakeDamageUtility::RollWhenArmed(float damage) {
  constexpr float kChance = 0.05f;
  const float chance = HitModifiers().CritRate(kChance), critical = HitModifiers().CritDamage(damage);
  // True only if the chain raised the chance above 5% or the damage above the default critical
  // hit.
  const bool isAddedTo = chance > kChance || critical > damage * KtCommonDatas::CRIT_DMG_DEFAULT;
  return !DoTargetsRoll() && isAddedTo && Rules().Chance(chance) ? critical : damage;
}

float TakeDamageUtility::ApplyCritAndShowDamageText(float damage, float critRate, Vec3 position) {
  const float plain = std::max(damage, 0.f);
  const HitModifierList& modifiers = HitModifiers();
  // Leaves before any roll or number, as the bullet may have rolled already.
  if (!DoTargetsRoll()) return plain;
  const engine::Ref<IDamageNumbers> numbers = DamageNumbers();
  if (Rules().Unit() >= modifiers.CritRate(critRate)) {
    if (numbers) numbers->SpawnTextDamage(Rounded(plain), position + Vec3{0, 0.35f});
    return plain;
  }
  const float critical = modifiers.CritDamage(plain);
  if (numbers) {
    const Vec3 aside = engine::App().showRandom.InSphere(0.35f).XY();
    numbers->SpawnCritTextDamage(Rounded(critical), position + Vec3{0, 0.5f} + aside);
  }
  return critical;
}

}  // namespace game
