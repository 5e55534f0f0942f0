// Bonuses that fall, fly to a ship nearby and do it good when they touch it.
//
// A pause hides them: they are not seen, don't move and touch nothing, but they keep their life and what
// waits in it.
#pragma once

#include "engine/object/template.h"
#include "game/battle/drops/falling_motion.h"
#include "game/battle/field/drops.h"
#include "game/fx/sound_fx.h"

namespace game {

using engine::TemplateRef;

// Whatever a pause hides.
class Hideable {
 public:
  virtual ~Hideable() = default;
  virtual void Hide(bool on) = 0;
};

class BonusItemObject : public Component, public Hideable {
 public:
  DropBoosterType itemType = DropBoosterType::Power;
  float speedFlyDown = 3;
  float positionYDisappear = -10;
  bool enableMagnetic = true;
  Pull pull;
  TemplateRef vfxCollect;  // on the ship
  float vfxScale = 1;
  SoundFxToPlay sfxCollect;

  void StartSpawn();
  void Hide(bool on) override;
  bool Hidden() const { return hidden; }

  void Step() override;
  void Touched(const engine::Contact& contact) override;

 protected:
  // What it does for the ship. True: it is used up.
  virtual bool ApplyBonusToPlayer() = 0;
  virtual bool StandsStill() const { return false; }
  void Disappear() { object->SetActive(false); }

 private:
  Vec2 velocity;
  bool hidden = false, used = false;
};

class BonusItemObjectHeal : public BonusItemObject {
 public:
  bool useHealPercentage = true;
  float healPercentage = 0.2f;  // share of the ship's greatest health
  float healAmount = 100;

 protected:
  bool ApplyBonusToPlayer() override;
};

// The ship grows stronger: by a level of its guns and some experience, or for a while beyond all levels.
class BonusItemObjectLevelUpBullet : public BonusItemObject {
 public:
  bool isSuper = false;

 protected:
  bool ApplyBonusToPlayer() override;
};

class BonusItemObjectMagnet : public BonusItemObject {
 public:
  float magneticDuration = 10;

 protected:
  bool ApplyBonusToPlayer() override;
};

// Rides unseen on the ship for a moment, then goes off there.
class BonusItemObjectBomb : public BonusItemObject {
 public:
  std::vector<TemplateRef> bombExplosions;
  float delayExplode = 1;
  TemplateRef vfxCountdown;
  SoundFxToPlay sfxCountdown;

  void Disabled() override { isDenoting = false; }

 protected:
  bool ApplyBonusToPlayer() override;
  bool StandsStill() const override { return isDenoting; }

 private:
  engine::Routine CountDown();
  bool isDenoting = false;
};

}  // namespace game
