// What hurts the ship by touching it, beside bullets; and what shapes such contacts. All of it is armed anew
// whenever its object is switched on.
#pragma once

#include "engine/collision/contact.h"
#include "game/battle/field/damage.h"

namespace game {

using engine::Contact;
using engine::Ref;

enum class TakeDamageType { OneShot, ByTime };
ENUM_NAMES(TakeDamageType, OneShot, ByTime);

// At every entry, or every so many seconds while the ship is inside.
class KtShipTakeDamage : public Component, public ISetDamage {
 public:
  int damage = 0;
  TakeDamageType takeDamageType = TakeDamageType::OneShot;
  float delay = 0;            // before damage by time begins
  float timeCD = 0;           // between two hits by time
  float bossDmgRatio = 0.1f;  // of a boss's damage, see ApplyBossDmg

  void SetDamage(int to) override { damage = to; }
  void ApplyBossDmg(float bossBaseDmg);
  void Enabled() override;
  void Touched(const Contact& contact) override;
  void Touching(const Contact& contact) override;

 private:
  double next = 0;
};

// Once, with the damage of the object that it is on.
class CollWithShip : public Component {
 public:
  Ref<engine::Collider> coll;
  engine::Event<> onHit;
  void Created() override;
  void Enabled() override { coll->SetEnabled(true); }
  void Touched(const Contact& contact) override;
};

// All the time, so much a second.
class CollWithShipContinuously : public Component {
 public:
  Ref<engine::Collider> coll;
  engine::Event<> onContact;
  void Created() override;
  void Enabled() override;
  void Touched(const Contact& contact) override { Touching(contact); }
  void Touching(const Contact& contact) override;

 private:
  float damageAccumulated = 0;
};

// An enemy that rams the ship: both lose what it hits with.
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

// Its collider works only after a while.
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

// The way that a bullet has flown hurts too.
class TrailDmgBullet : public Component {
 public:
  void Enabled() override;
  void Disabled() override { CancelAll(); }

 private:
  void Check();
  engine::Vec2 spawnPos;
};

}  // namespace game
