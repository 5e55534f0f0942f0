/*
 * Runs the ring of orbs from the ship change to the blast. SetSkillRuntime switches the ring off
 * and on, and its Enabled lays out as many orbs as pieces are worn. An orb that touches an enemy
 * hides, spawns an explosion and counts down to its return. The explosion strikes once, in its
 * first Update.
 */
#include "game/battle/gear/winter_wyvern.h"

#include "engine/collision/collisions.h"
#include "engine/collision/contact.h"
#include "engine/object/pool.h"
#include "game/battle/field/enemy_facts.h"
#include "game/battle/player/ship_data_runtime_provider.h"
#include "game/core/constants.h"
#include "game/state/ships/equipment/loadout.h"

namespace game::gear {

DESCRIBE(WinterWyvernExplosion, radius);
DESCRIBE(WinterWyvernOrb, explosion, effObject);
DESCRIBE(WinterWyvernSkill, radius);
DESCRIBE(SetSkillRuntime, winterOrbRef);

void WinterWyvernExplosion::Update() {
  constexpr size_t kMostHit = 10;
  constexpr float kFreeze = 3;
  // The blast waits for Update because the orb calls Setup only after Spawn. Disabled clears the
  // flag, so an object that is used again can strike again.
  if (std::exchange(isTrigger, true)) return;
  std::vector<engine::LifeRef<SceneObject>> found;
  const auto area = engine::Probe::Circle(object->WorldPosition().XY(), radius);
  for (const engine::Hit& hit : engine::Colliders().All(area, Layers::EnemyPhysic())) {
    if (found.size() < kMostHit) found.push_back(hit.collider->object);
  }
  for (const engine::LifeRef<SceneObject>& enemy : found) {
    // The enemies are collected first and tested here, since damage to one may have removed
    // another.
    if (!enemy || !enemy->GetAbove<IEnemy>()) continue;
    if (auto* freezes = enemy->Get<ITakedElementalEffect>()) freezes->ApplyFreeze(kFreeze);
    if (auto* takes = enemy->Get<ITakeDamage>()) takes->TakedDamageOnEntity(dmg);
  }
}

void WinterWyvernOrb::Touching(const engine::Contact& contact) {
  // Contact can last for many ticks; isHide limits it to one blast until the orb is back.
  if (isHide || contact.object.tag != "enemy" || ShipDataRuntimeProvider::IsDie()) return;
  Hide(true);
  timeRevive = 8;
  Spawn(*explosion, {.inWorld = object->WorldPosition()})
      .Get<WinterWyvernExplosion>()
      ->Setup(4 * ShipDataRuntimeProvider::DmgCurrent());
}

void WinterWyvernOrb::Update() {
  // Only effObject is switched off, not the orb itself, so this count goes on while it is hidden.
  if (isHide && (timeRevive -= engine::Time().delta) <= 0) Hide(false);
}

void WinterWyvernSkill::Enabled() {
  Arrange(ships::ItemEquippedDataManager::EquipmentSetNumber(ships::EquipmentSetName::WinterWyvern));
}

void WinterWyvernSkill::Arrange(int orbs) {
  for (int i = 0; i < 4; ++i) {
    SceneObject& orb = *object->Children().at(i);
    // Spaced evenly from the top: three orbs stand at 90, 210 and 330 degrees, and a radius of 120
    // becomes 1.2. With 0 orbs the test keeps the division from being reached.
    if (i < orbs) orb.SetPosition(engine::Direction(90 + 360.f * i / orbs) * (radius / 100));
    orb.SetActive(i < orbs);
  }
}

void SetSkillRuntime::Start() {
  Player::Instance()->playerController->ChangeShipAction.Add(this, &SetSkillRuntime::ChangeShip);
}

// Switched off and on, the ring counts the pieces of the new ship.
void SetSkillRuntime::ChangeShip(ShipIndex) {
  if (winterOrbGO) winterOrbGO->SetActive(false);
  if (ships::ItemEquippedDataManager::HaveSkillBySet(ships::SkillSetEquipmentName::WinterWyvernSkill1))
    ShowRing();
}

WinterWyvernSkill& SetSkillRuntime::ShowRing() {
  if (!winterOrbGO) winterOrbGO = &Clone(*winterOrbRef, {.parent = object, .position = Vec3{}});
  winterOrbGO->SetActive(true);
  return *winterOrbGO->Get<WinterWyvernSkill>();
}

}  // namespace game::gear
