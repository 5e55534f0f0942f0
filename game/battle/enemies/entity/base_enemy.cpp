/*
 * Joins a regular enemy to its attack, its look and an element effect. Setup hands the level's
 * damage to the attack, lets the base place the enemy, then spawns the element there and links it
 * to the attack and to the kill. Disabled lets go of the effect, so the enemy's next life starts
 * without one.
 */
#include "game/battle/enemies/entity/base_enemy.h"

#include "engine/collision/contact.h"
#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/battle/bullets/plain/blasts.h"
#include "game/battle/enemies/attack/enemy_attack.h"
#include "game/battle/enemies/elements/element_effects.h"
#include "game/battle/enemies/entity/enemy_look.h"
#include "game/fx/vfx_control.h"

namespace game {

DESCRIBE(BaseEnemy, specialEff, elementEffects, explosion);

void BaseEnemy::Created() {
  EnemyEntity::Created();
  attack = Get<EnemyAttack>();
  look = Get<EnemyLook>();
}

void BaseEnemy::Enabled() {
  EnemyEntity::Enabled();
  ShowEntity();
}

void BaseEnemy::Disabled() {
  EnemyEntity::Disabled();
  if (specialEff) specialEff->SetActive(false);
  // An effect that is on its own outlives this enemy and must not be switched off here.
  if (element && !element->IsOnItsOwn()) element->Disable();
  element = nullptr;
}

void BaseEnemy::Setup(std::shared_ptr<const EnemyData> data, engine::Callback<EnemyEntity*> onDisappeared) {
  const EnemyBaseData& base = data->baseData;
  if (attack) attack->damage = base.damage;  // first: a path may begin with an attack
  EnemyEntity::Setup(std::move(data), std::move(onDisappeared));
  SetupElement(base);
}

void BaseEnemy::SetupElement(const EnemyBaseData& base) {
  const auto kind = static_cast<size_t>(base.element);
  // Kind 0, or one past the list, means no element; kind 1 takes the first template.
  if (kind < 1 || kind > elementEffects.size()) return;
  try {
    element =
        engine::Spawn(*elementEffects[kind - 1], {.inWorld = object->WorldPosition()}).Get<ElementEffect>();
    element->Setup(*this, base.extendDatas, static_cast<float>(base.damage));
  } catch (const std::exception& e) {
    return engine::LogError("Error when get Element Effect: " + Describe() + ": " + e.what());
  }
  // Heard on a kill; at the end of a path Disabled switches the effect off instead.
  onDieByKillAction.Add(element.Get(), &ElementEffect::Killed);
  if (attack) attack->SetElementAction(static_cast<ElementEnemy>(kind), base.extendDatas, element.Get());
}

void BaseEnemy::TouchBody(const engine::Contact& contact) {
  if (state == EnemyState::Die) return;
  // The hit raises events that may end this life, and a pooled enemy reused since then must not
  // die for it.
  const LifeRef<BaseEnemy> thisLife = this;
  EnemyEntity::TouchBody(contact);
  if (thisLife && contact.object.tag == "Player") Die();
}

void BaseEnemy::FinishDeath() {
  const Vec3 at = object->WorldPosition();
  if (dieType == DieType::Explosion) {
    if (explosion && attack) engine::Spawn(*explosion, {.inWorld = at}).Get<KtExplosion>()->Setup(*attack);
    KtVfxRuntime::ShowEnemyExplosionFX(at);
  } else {
    KtVfxRuntime::ShowEnemyDieFX(at);
  }
  object->SetActive(false);
}

void BaseEnemy::Freeze(float time) {
  if (look) look->Freeze(time);
}

}  // namespace game
