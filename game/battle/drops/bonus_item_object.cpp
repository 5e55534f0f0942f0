/*
 * Moves falling pickups, turns a touch into a bonus, and hides pickups during a pause. StartSpawn
 * readies an instance, Step lets it fall or steers it along its pull, and Touched leads to
 * ApplyBonusToPlayer, which gives the bonus at most once per spawn. Each subclass supplies
 * GiveBonus; its result decides whether the object is deactivated at once or, like the bomb, lives
 * on and does that itself. HiddenItems remembers just the pickups it hid, so Show leaves the
 * others alone.
 */
#include "game/battle/drops/bonus_item_object.h"

#include "engine/collision/contact.h"
#include "engine/object/pool.h"
#include "engine/particles/effect.h"
#include "engine/ui/fade_group.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/run_stats.h"
#include "game/battle/field/ship_powers.h"
#include "game/core/game_event_manager.h"
#include "game/state/chapter/talents/talent_manager.h"

namespace game {

using namespace engine;

DESCRIBE(BonusItemObject, itemType, speedFlyDown, positionYDisappear, enableMagnetic, pull, vfxCollect,
         sfxCollect);
DESCRIBE(BonusItemObjectHeal, useHealPercentage, healPercentage, healAmount, vfxCollectIntensify);
DESCRIBE(BonusItemObjectLevelUpBullet, isSuper);
DESCRIBE(BonusItemObjectMagnet, magneticDuration);
DESCRIBE(BonusItemObjectBomb, bombExplosions, delayExplode, vfxCountdown, sfxCountdown);

void HiddenItems::Hide(SceneObject& item) {
  auto* pickup = item.Get<Hideable>();
  if (pickup->Hidden()) return;  // whoever hid it shows it
  pickup->Hide(true);
  items.emplace_back(&item);
}

void HiddenItems::HideAllOf(const TemplateRef& pickup) {
  for (SceneObject* item : PoolOf(*pickup).All()) {
    if (item->IsActive()) Hide(*item);
  }
}

void HiddenItems::Show() {
  // The list is emptied before the first pickup is shown, and one that was destroyed while hidden
  // is skipped through its LifeRef.
  for (const LifeRef<SceneObject>& item : std::exchange(items, {})) {
    if (item) item->Get<Hideable>()->Hide(false);
  }
}

void BonusItemObject::StartSpawn(engine::Callback<DropBoosterType> onCollected) {
  callbackOnCollected = std::move(onCollected);
  // Must come before Hide(false): Hide keeps a used pickup unseen, so a reused instance would stay
  // invisible if the flag were still set.
  velocity = {}, used = false;
  pull.Begin();
  Hide(false);
}

void BonusItemObject::Hide(bool on) {
  hidden = on;
  object->GetOrAdd<FadeGroup>().Show(!on && !used);
}

void BonusItemObject::Step() {
  if (hidden || StandsStill()) return;
  Vec3 at = object->WorldPosition();
  if (at.y < positionYDisappear) return VanishOnOutsideScreen();
  // Read before Draws, so that Grow runs only if the pull was already flying when this step began.
  const bool flew = pull.flies;
  if (enableMagnetic && pull.Draws(at)) {
    velocity = pull.Steer(at, velocity);
    if (flew) pull.Grow();
  } else {
    velocity = pull.Towards(velocity, {0, -speedFlyDown});
  }
  object->SetWorldPosition(at + velocity * Clock::kTick);
}

void BonusItemObject::Touched(const Contact& contact) {
  if (hidden || !Ship() || Ship()->IsDead() || !contact.object.IsBelow(Ship()->Object())) return;
  ApplyBonusToPlayer();
}

void BonusItemObject::ApplyBonusToPlayer() {
  // The exchange stands last, so a call without a ship or on an inactive pickup does not use it
  // up. A second touch finds the flag set and gives nothing.
  if (!Ship() || !object->IsActive() || std::exchange(used, true)) return;
  sfxCollect.PlaySound();
  if (vfxCollect) Spawn(*vfxCollect, {.parent = &Ship()->Object(), .position = Vec3{0, 0, -1}});
  Hide(false);  // what is used is not seen, even if it lives on
  const bool usedUp = GiveBonus();
  if (TellsWhenCollected()) callbackOnCollected(itemType);
  if (usedUp) Disappear();
}

IBonusEffects* BonusItemObject::EffectsOnShip() { return Ship()->Object().Get<IBonusEffects>(); }

bool BonusItemObjectHeal::GiveBonus() {
  const float amount = useHealPercentage ? healPercentage : healAmount;
  const float talent = useHealPercentage ? 0 : chapter::TalentBonus(chapter::TalentType::Restoration);
  const float byGear = DropBonusManager::Exists() ? DropBonusManager::Instance()->HealMultiplier : 1;
  // During a run HealAmount alone decides, without talent or gear. Otherwise a flat 100 with a
  // talent of 20 and gear of 1.5 heals 180, and a share of 0.2 becomes 0.3. The talent is a flat
  // amount, so it is not added to a share.
  const float healed = RunStats() ? RunStats()->HealAmount(amount) : (amount + talent) * byGear;
  if (IShipPowers* ship = ShipPowers()) {
    useHealPercentage ? ship->ChangeHealthCurrentByRatio(healed) : ship->ChangeHealthCurrent(healed);
    if (RunStats()) ship->ChangeHealthCurrent(RunStats()->HealPickupBonus());
  }
  if (IBonusEffects* effects = EffectsOnShip()) effects->PlayHealEffect(vfxCollectIntensify);
  return true;
}

bool BonusItemObjectLevelUpBullet::GiveBonus() {
  IShipPowers* ship = ShipPowers();
  if (IBonusEffects* effects = EffectsOnShip())
    isSuper ? effects->PlaySuperEffect() : effects->PlayLevelUpBulletEffect();
  if (isSuper) {
    if (ship) ship->StartSuperMode();
    return true;
  }
  if (ship && ship->HasGuns()) ship->LevelBullUp(1);
  // Raised even if there is no ship or it has no guns; only the super variant returns before this.
  GameEventManager::TriggerEvent(EventString::TakenExpBooster);
  return true;
}

bool BonusItemObjectMagnet::GiveBonus() {
  if (IShipPowers* ship = ShipPowers()) ship->ActivateMagnet(magneticDuration);
  return true;
}

bool BonusItemObjectBomb::GiveBonus() {
  // Stops Step from moving the pickup or removing it below the screen while the countdown carries
  // it. Returning false keeps the object active until CountDown deactivates it.
  isDenoting = true;
  Run(CountDown());
  return false;
}

Routine BonusItemObjectBomb::CountDown() {
  const LifeRef<SceneObject> ship = &Ship()->Object();
  sfxCountdown.PlaySound();
  if (vfxCountdown && delayExplode > 0) {
    SceneObject& shown = Spawn(*vfxCountdown, {.parent = &*ship, .position = Vec3{0, 0, -1}});
    // A delay of 2 gives a pace of 0.5, which stretches the effect to two seconds. The test for a
    // positive delay also keeps this from dividing by zero.
    shown.Get<Effect>()->SetPace(1 / delayExplode);  // the effect is drawn to last one second
  }
  // If the ship is gone, the bomb waits out the delay where it last was and explodes there. With
  // no delay the loop is skipped.
  for (float left = delayExplode; left > 0; left -= Time().delta) {
    if (ship) object->SetWorldPosition(ship->WorldPosition());
    co_await NextTick();
  }
  for (const TemplateRef& explosion : bombExplosions) Spawn(*explosion, {.inWorld = object->WorldPosition()});
  Disappear();
}

}  // namespace game
