/*
 * Runs an enemy's shield, which can go up and down in a cycle, wear out under damage or stay up
 * for a set time. Setup picks the type and its numbers, and Put switches the collider, the picture
 * and the entity's isShielded together. Hits come in through Touched or CatchHit, and Wear turns
 * them into steps that end in BreakShield. LateUpdate draws the shield and takes it down if it
 * stays up too long.
 */
#include "game/battle/enemies/damage/enemy_shield.h"

#include "engine/collision/contact.h"
#include "engine/value/log.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/field/hit.h"
#include "game/core/util/random_utility.h"
#include "game/fx/looks/shared_effects.h"

namespace game {

DESCRIBE(EnemyShieldBase, rend, coll, vfxHit, vfxBreak, sfxBreak, ShowShield, HideShield, ActiveShield,
         BreakShield);

namespace {
constexpr float kLongest = 20;  // seconds: no shield is up longer at a stretch
}  // namespace

// The search starts at the parent, which must exist. It may find no entity, so later uses check
// for null.
void EnemyShieldBase::Created() { entity = object->Parent()->GetAbove<EnemyEntity>(); }

void EnemyShieldBase::Disabled() {
  Cancel(&EnemyShieldBase::PutDown);
  Put(false);
  type = MakeShieldType::Null;
}

void EnemyShieldBase::Setup(MakeShieldType newType, const Floats& numbers) {
  // A cycle or a timed PutDown left from the previous setup would otherwise switch the new shield.
  cycle.Stop();
  Cancel(&EnemyShieldBase::PutDown);
  type = newType;
  configs = numbers;
  state = ShieldDamageState::ONE;
  if (type == MakeShieldType::Null) return object->SetActive(false);
  if (configs.empty() && type == MakeShieldType::HaveCooldown) return ShowShield();  // which refuses it
  if (configs.empty() && type == MakeShieldType::ByDamage)
    return Refuse("=========Error when refresh shield===============");
  // Missing numbers count as 0. The first is the strength of a ByDamage shield, but the seconds
  // down of a HaveCooldown one; the second is the seconds up. So {5, 8} means 8 seconds up, then 5
  // down.
  const auto config = [&](size_t i) { return i < configs.size() ? configs[i] : 0; };
  left = std::floor(config(0));
  object->SetActive(true);
  Put(true);
  if (type == MakeShieldType::HaveCooldown) cycle = Run(Cycle(config(0), config(1)));
}

engine::Routine EnemyShieldBase::Cycle(float down, float upSeconds) {
  while (true) {
    co_await engine::Seconds(upSeconds);
    HideShield();
    co_await engine::Seconds(down);
    ShowShield();
  }
}

void EnemyShieldBase::Put(bool on) {
  if (entity) entity->isShielded = on;
  up = on;
  // Every switch restarts the count towards kLongest, so it covers one stretch and not the sum of
  // several.
  upFor = 0;
  if (coll) coll->SetEnabled(on);
  if (!on && rend) rend->SetEnabled(false);
  if (on && rend) rend->SetEnabled(true), grown = 0;
}

void EnemyShieldBase::Refuse(const char* why) {
  engine::LogInfo(why + (" " + object->Root().Describe()));
  object->SetActive(false);
}

void EnemyShieldBase::ShowShield() {
  configs.empty() ? Refuse("=========Error when show shield===============") : Put(true);
}
void EnemyShieldBase::HideShield() {
  configs.empty() ? Refuse("=========Error when hide shield===============") : Put(false);
}

void EnemyShieldBase::ActiveShield(float onTime) {
  object->SetActive(true);
  // A new call replaces the running time instead of adding to it: 5 seconds asked for at second 3
  // last until second 8.
  Cancel(&EnemyShieldBase::PutDown);
  Put(true);
  After(onTime, &EnemyShieldBase::PutDown);
}

void EnemyShieldBase::BreakShield() {
  // Keeps the effect and the sound from playing for a shield that is already down.
  if (!up) return;
  if (vfxBreak) ShowShared(vfxBreak, object->WorldPosition());
  sfxBreak.PlaySound();
  Put(false);
}

void EnemyShieldBase::Touched(const engine::Contact& contact) {
  if (!up || contact.object.tag != "bull") return;
  auto* bullet = contact.object.Get<IBulletInfo>();
  if (!bullet) return;
  const Vec3 at = contact.object.WorldPosition();
  ShowHit(at);
  // Read before OnInteractive, so that nothing this call does to the bullet can change the amount.
  const float damage = bullet->GetDamage();
  bullet->OnInteractive(at);
  // This chance applies to every type of shield. When it hits, the damage is not worn off and the
  // entity is not reported to the bullet.
  if (MathExtension::IsRandomRight(HitModifiers().ShieldBreakChance())) return BreakShield();
  if (type != MakeShieldType::ByDamage) return;
  Wear(damage);
  if (entity) bullet->OnInteractiveWithEntity(*entity);
}

void EnemyShieldBase::CatchHit(float damage, Vec3 at) {
  if (!up) return;
  ShowHit(at);
  if (type == MakeShieldType::ByDamage) Wear(damage);
}

void EnemyShieldBase::ShowHit(Vec3 at) {
  flash = 1;
  if (vfxHit) ShowShared(vfxHit, at, 0.5f);
}

// One step a hit, however hard.
void EnemyShieldBase::Wear(float damage) {
  left -= damage;
  const float share = left / configs[0];
  // With a strength of 100, a single hit of 500 only leads to TWO; the next two hits, however
  // weak, lead to THREE and to the break. A shield thus withstands at least two hits, unless
  // chance breaks it.
  if (state == ShieldDamageState::ONE && share <= 0.6f) {
    state = ShieldDamageState::TWO;
  } else if (state == ShieldDamageState::TWO && share <= 0.3f) {
    state = ShieldDamageState::THREE;
  } else if (share <= 0 && state == ShieldDamageState::THREE) {
    state = ShieldDamageState::FOUR;
    BreakShield();
  }
}

void EnemyShieldBase::LateUpdate() {
  if (!up) return;
  const float delta = engine::Time().delta;
  upFor += delta;
  if (upFor > kLongest) {
    engine::LogInfo("==========Error shield immortal=============== " + object->Root().Describe());
    return HideShield();
  }
  // The flash of a hit fades within a seventh of a second, and a raised shield grows in within a
  // fifth.
  flash = std::max(0.f, flash - delta * 7);
  grown = std::min(1.f, grown + delta * 5);
  if (!rend) return;
  // Weaker and redder with every step.
  const float worn = static_cast<float>(state) / 3;
  const engine::Color whole = engine::Color::Hex(0x6FF3FF), broken = engine::Color::Hex(0xFF5A7A);
  rend->color = engine::Lerp(whole, broken, worn).WithAlpha((0.75f - 0.25f * worn) * grown);
  rend->flash = flash;
  // OutBack overshoots the full size briefly before it settles, and a fresh hit swells the shield
  // by 8 percent.
  rend->object->SetScale(engine::Eased(engine::Ease::OutBack, grown) * (1 + 0.08f * flash));
}

}  // namespace game
