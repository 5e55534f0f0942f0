// An enemy bullet's hit behavior. The ship takes the bullet's GetDamage when they touch; this component
// decides what then happens to the bullet.
#pragma once

#include "engine/collision/contact.h"
#include "engine/object/template.h"
#include "game/battle/field/damage.h"

namespace game {

using engine::Contact;
using engine::Ref;

class BulletEnemy : public Component, public ISetDamage, public IGetDamage, public IAffectedByBoosterBomb {
 public:
  int damage = 1;
  Ref<SceneObject> impactPoint;  // where its hit is shown; else a little behind it
  Ref<engine::Collider> col;     // its own, if none is set
  float stayCheckFreqency = 0;   // seconds between hits while it stays inside; 0: one hit
  bool disableOnHit = true, disableColOnly = false;
  float colAutoDisableTime = 0;  // seconds that it can hit; 0: always
  engine::TemplateRef hitEff;
  bool usingFlyPoolForHitEff = false;  // an effect of its own for every hit
  bool impactUsesBulletScale = false, impactUsesBulletRotation = false;

  void SetDamage(int to) override { damage = to; }
  int GetDamage() override { return damage; }
  void OnBoosterBombExplodeHit() override { object->SetActive(false); }
  virtual void Hit(const Contact& contact);
  void SetHitEff(const engine::TemplateRef& to) { hitEff = to; }
  void SpawnHitEff();

  void Created() override;
  void Enabled() override;
  void Touched(const Contact& contact) override { Hit(contact); }
  void Touching(const Contact& contact) override;

 private:
  void SwitchOffCollider();
  engine::Vec3 ImpactPoint() const;
  double nextStayCheck = 0;
};

// The damage that a template gives a bullet.
class DamageBase : public Component {
 public:
  enum class DamageType { Bullet };

  float damage = 0;
  DamageType damageType = DamageType::Bullet;  // stored only
};
ENUM_NAMES(DamageBase::DamageType, Bullet);

// Falls down the screen, or belongs to a pattern bullet, and despawns outside the play area.
class EBull : public DamageBase {
 public:
  static constexpr float limitY = 14, limitX = 8;

  float speed = 0;  // 0: something else moves it
  bool canPierceShield = false;
  float vertDesOffset = 0, horiDesOffset = 0;  // how much farther it may fly
  float floorDestroyDelay = 0;
  Ref<SceneObject> visualContainer;

  float SideLimit() const { return limitX + horiDesOffset; }
  float HeightLimit() const { return limitY + vertDesOffset; }
  static bool IsOutside(engine::Vec3 at, float side, float height) {
    return std::abs(at.x) >= side || at.y <= -height || at.y >= height + 2;
  }

  void DestroyByDestroyer() { HitFlore(); }
  void HitFlore() { object->SetActive(false); }
  void Enabled() override;
  void Touched(const Contact& contact) override;

 private:
  engine::Routine Fall();
  engine::Routine HitFloreLater();
};

}  // namespace game
