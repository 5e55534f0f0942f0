// Contact damage to the ship, other than bullets, and related helpers. All of it is re-armed whenever its
// object is activated.
#pragma once

#include "engine/collision/contact.h"
#include "game/battle/field/damage.h"

namespace game {

using engine::Contact;
using engine::Ref;

enum class TakeDamageType { OneShot, ByTime };
ENUM_NAMES(TakeDamageType, OneShot, ByTime);

// Damages the ship on every entry, or periodically while it is inside.
class KtShipTakeDamage : public Component, public ISetDamage {
 public:
  int damage = 0;
  TakeDamageType takeDamageType = TakeDamageType::OneShot;
  float delay = 0;            // seconds before the periodic damage begins
  float timeCD = 0;           // seconds between two periodic hits
  float bossDmgRatio = 0.1f;  // of a boss's damage, see ApplyBossDmg

  void SetDamage(int to) override { damage = to; }
  void ApplyBossDmg(float bossBaseDmg);
  void Enabled() override;
  void Touched(const Contact& contact) override;
  void Touching(const Contact& contact) override;

 private:
  double next = 0;
};

// Damages the ship once, by the damage of the object that it is on.
class CollWithShip : public Component {
 public:
  Ref<engine::Collider> coll;
  engine::Event<> onHit;
  void Created() override;
  void Enabled() override { coll->SetEnabled(true); }
  void Touched(const Contact& contact) override;
};

// Damages the ship continuously, at a rate per second.
class CollWithShipContinuously : public Component {
 public:
  Ref<engine::Collider> coll;
  Ref<IGetDamage> damageSource;  // default: the one on its own object
  engine::Event<> onContact;
  void Created() override;
  void Enabled() override;
  void Touched(const Contact& contact) override { Touching(contact); }
  void Touching(const Contact& contact) override;

 private:
  float damageAccumulated = 0;
};

// An enemy that rams the ship: both take the enemy's damage.
class KtTriggerWithShip : public Component {
 public:
  float timeCD = 0.2f;  // between two hits while they touch
  void Created() override;
  void Enabled() override { next = 0; }
  void Touched(const Contact& contact) override;
  void Touching(const Contact& contact) override;

 private:
  void Exchange();
  double next = 0;
};

// Enables its collider after a delay.
class KtDelayColl2D : public Component {
 public:
  float delay = 0;
  Ref<engine::Collider> coll;
  void Created() override;
  void Enabled() override { Run(Wait()); }

 private:
  engine::Routine Wait();
};

enum class BlockEntity { Player, Enemy };
ENUM_NAMES(BlockEntity, Player, Enemy);

// Swallows the player's bullets, if it is an enemy's.
class KtBlockBullet : public Component {
 public:
  BlockEntity blockEntity = BlockEntity::Player;
  void Touched(const Contact& contact) override;
};

// An area that hurts again and again until it is gone.
class OnTriggerTickingDmg : public Component {
 public:
  void Init(float parentDmg, float radius, float repeatRate, float disableTime);
  void Disabled() override { CancelAll(); }

 private:
  void Tick();
  void Leave() { object->SetActive(false); }
  float dmg = 0, searched = 0;
};

// Also deals damage along the line that the bullet has flown.
class TrailDmgBullet : public Component {
 public:
  void Enabled() override;
  void Disabled() override { CancelAll(); }

 private:
  void Check();
  engine::Vec2 spawnPos;
};

}  // namespace game
