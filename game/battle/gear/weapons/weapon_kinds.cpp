// The four kinds of equipment weapons. Their numbers are in templates/gear/.
#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/battle/bullets/plain/blasts.h"
#include "game/battle/gear/rocket.h"
#include "game/battle/gear/weapons/base_weapon_ship.h"
#include "game/battle/player/ship_data_runtime_provider.h"
#include "game/battle/player/weapons/ship_gun_barrel.h"

namespace game::gear {

using engine::Routine;
using engine::Seconds;
using engine::TemplateRef;

namespace {

// Shared by the bomb and the cannon. The radius and damage are written after Spawn, so those in
// the template don't count.
void SetOffBlast(const TemplateRef& explosion, Vec3 at, float radius, float damage) {
  KtCircleRaycast& blast = *Spawn(*explosion, {.inWorld = at}).Get<KtCircleRaycast>();
  blast.alwayShowCritText = true;
  blast.radius = radius;
  blast.damage = damage;
}

}  // namespace

// Four volleys of scattered bullets.
class GunWeaponShip : public BaseWeaponShip {
 public:
  std::vector<ShipGunBarrel> guns;

  void Created() override {
    // The barrels get a quarter of the ship's damage, worked out once at creation: 100 gives 25.
    // Rarity does not change it, but raises the number of bullets in Fire.
    for (ShipGunBarrel& gun : guns) gun.Setup(ShipDataRuntimeProvider::DmgCurrent() * 0.25f);
  }

  Routine Fire() override {
    // Handed to each barrel in each of the four volleys: 8 for Mythical and Unique, 12 for
    // Legendary, 16 for Immortal.
    const int maxBullet = 4 * (GetIndexByRarity() + 1);
    Show();
    // The animation times come from the first launcher; a weapon without launchers waits 0
    // seconds.
    co_await Seconds(GetShowAnimTime());
    for (int volley = 0; volley < 4; ++volley) {
      Shoot(true);
      for (ShipGunBarrel& gun : guns) gun.FireRandomInsideTime(maxBullet);
      co_await Seconds(GetFireAnimTime());
    }
    Hide();
  }
};
DESCRIBE(GunWeaponShip, guns);

// One to three pairs of seeking rockets.
class RocketWeaponShip : public BaseWeaponShip {
 public:
  ByRarity damageRatio{};
  TemplateRef rocket;

  void Setup(const ships::ItemData& item) override {
    BaseWeaponShip::Setup(item);
    SetSkin(item.rarity);
  }

  void Update() override {
    if (IsScanDue()) RefreshEnemy();
  }
  // PickEnemy leaves out the last of several, so 11 found enemies give 10 to choose from.
  void RefreshEnemy() { enemyList = ScanEnemies(11); }

  Routine Fire() override {
    // The manager has already restarted the cooldown, so with no enemy in the list this firing is
    // lost and the next try comes a full cooldown later.
    if (enemyList.empty()) co_return;
    Show();
    co_await Seconds(GetShowAnimTime());
    // Worked out once, so all rockets of one firing do the same damage even if the ship's damage
    // changes between rounds.
    const float damage = Damage(damageRatio);
    // Mythical and Unique fire 1 round, Legendary 2 and Immortal 3, with one rocket from each
    // launcher per round.
    for (int round = 0; round < std::max(1, GetIndexByRarity()); ++round) {
      Shoot();
      for (const auto& launcher : weapons) {
        Rocket& launched =
            *Spawn(*rocket, {.angle = 0, .inWorld = launcher->object->WorldPosition()}).Get<Rocket>();
        launched.Setup(damage);
        // Drawn separately for each rocket, so two may seek the same enemy. Update can replace the
        // list while this routine waits, and later rounds then draw from the new one.
        launched.SetTarget(PickEnemy(enemyList));
      }
      co_await Seconds(GetFireAnimTime());
    }
    Hide();
  }

 private:
  // As of the last scan; an entry may have lost its enemy since then.
  std::vector<engine::LifeRef<SceneObject>> enemyList;
};
DESCRIBE(RocketWeaponShip, damageRatio, rocket);

// Marks an enemy's place and drops a bomb on it from above the screen.
class BombWeaponShip : public BaseWeaponShip {
 public:
  ByRarity timeCDs{}, damageRatio{};
  float radius = 1;
  TemplateRef triggerFX;
  std::array<TemplateRef, 4> bombs, explosions;  // by rarity

  void Setup(const ships::ItemData& item) override {
    BaseWeaponShip::Setup(item);
    // Needs the rarity that the base Setup has just stored. The manager asks for the cooldown only
    // after Setup.
    timeCD = timeCDs[GetIndexByRarity()];
  }

  void Update() override {
    if (IsScanDue()) RefreshEnemy();
  }
  // The target is chosen at the scan, not at the firing, and each scan may choose another.
  void RefreshEnemy() { target = PickEnemy(ScanEnemies(20)); }

  Routine Fire() override {
    if (!target) co_return;
    // The place is copied before the wait, so the bomb does not follow an enemy that moves on.
    const Vec3 at = target->WorldPosition();
    Spawn(*triggerFX, {.inWorld = at});
    // Held by a LifeRef because the bomb may be gone by the end of its fall, which is why it is
    // tested before it is switched off. For an enemy at (2, 3) it starts at (2, 13) and falls 10
    // units in one second.
    const engine::LifeRef<SceneObject> bomb =
        &Spawn(*bombs[GetIndexByRarity()], {.inWorld = at + Vec3{0, 10}});
    co_await engine::Tween(bomb).MoveTo(at, 1).Ease(engine::Ease::Linear);
    // The damage is that of the impact, not of the launch.
    SetOffBlast(explosions[GetIndexByRarity()], at, radius, Damage(damageRatio));
    if (bomb) bomb->SetActive(false);
    fireSound.PlaySound();
  }

 private:
  engine::Ref<SceneObject> target;  // if it is shot down, the bomb falls where it was
};
DESCRIBE(BombWeaponShip, timeCDs, damageRatio, radius, triggerFX, bombs, explosions);

// A shell from each barrel, which explodes where it hits.
class CannonWeaponShip : public BaseWeaponShip {
 public:
  SoundFxToPlay expClip;
  ByRarity timeCDs{}, damageRatio{};
  float radiusExp = 1;
  std::vector<ShipGunBarrel> guns;
  TemplateRef explosion;

  void Setup(const ships::ItemData& item) override {
    BaseWeaponShip::Setup(item);
    timeCD = timeCDs[GetIndexByRarity()];
    // The base Setup must come first, since Damage picks its ratio by the stored rarity. The
    // barrels keep the damage of this moment, while the blast works its own out again when a shell
    // hits.
    for (ShipGunBarrel& gun : guns)
      gun.Setup(Damage(damageRatio), {.onInteractiveAction = {this, &CannonWeaponShip::SpawnExplosionEff}});
    SetSkin(item.rarity);
  }

  Routine Fire() override {
    Show();
    co_await Seconds(GetShowAnimTime());
    Shoot();
    for (ShipGunBarrel& gun : guns) gun.Fire();
    co_await Seconds(GetFireAnimTime());
    Hide();
  }

 private:
  // Called through the barrels' onInteractiveAction, once Setup has bound it.
  void SpawnExplosionEff(Vec3 at) {
    SetOffBlast(explosion, at, radiusExp, Damage(damageRatio));
    expClip.PlaySound();
  }
};
DESCRIBE(CannonWeaponShip, expClip, timeCDs, damageRatio, radiusExp, guns, explosion);

}  // namespace game::gear
