// Bonus pickups: they fall, fly to a ship nearby and take effect when they touch it.
//
// A pause hides them: they are not seen, don't move and touch nothing, but they stay active, with their
// routines and timers.
#pragma once

#include "engine/object/template.h"
#include "engine/object/world.h"
#include "game/battle/drops/falling_motion.h"
#include "game/battle/field/bonus_effects.h"
#include "game/battle/field/drops.h"
#include "game/fx/sound_fx.h"

namespace game {

using engine::TemplateRef;

// Interface of pickups that a pause hides.
class Hideable {
 public:
  virtual ~Hideable() = default;
  virtual void Hide(bool on) = 0;
  virtual bool Hidden() const = 0;
};

// Pickups that were hidden together, to be shown again together.
class HiddenItems {
 public:
  template <class Pickup>
  void Hide() {
    for (Pickup* item : engine::Objects().FindAll<Pickup>()) Hide(*item->object);
  }
  void HideAllOf(const TemplateRef& pickup);  // its pooled instances
  void Show();

 private:
  void Hide(SceneObject& item);
  std::vector<engine::LifeRef<SceneObject>> items;
};

class BonusItemObject : public Component, public Hideable {
 public:
  DropBoosterType itemType = DropBoosterType::Power;
  float speedFlyDown = 3;
  float positionYDisappear = -10;
  bool enableMagnetic = true;
  Pull pull;
  // For bonuses that the ship's own IBonusEffects does not show.
  TemplateRef vfxCollect;
  SoundFxToPlay sfxCollect;

  void StartSpawn(engine::Callback<DropBoosterType> onCollected = {});
  void Hide(bool on) override;
  bool Hidden() const override { return hidden; }
  void ApplyBonusToPlayer();  // as if the ship had touched it
  virtual void VanishOnOutsideScreen() { Disappear(); }
  void Disappear() { object->SetActive(false); }

  void Step() override;
  void Touched(const engine::Contact& contact) override;

 protected:
  // Returns true if the pickup is used up.
  virtual bool GiveBonus() = 0;
  virtual bool StandsStill() const { return false; }
  virtual bool TellsWhenCollected() const { return true; }
  static IBonusEffects* EffectsOnShip();  // nullptr on a ship that shows nothing

 private:
  engine::Callback<DropBoosterType> callbackOnCollected;
  Vec2 velocity;
  bool hidden = false, used = false;
};

class BonusItemObjectHeal : public BonusItemObject {
 public:
  bool useHealPercentage = true;
  float healPercentage = 0.2f;  // share of the ship's maximum health
  float healAmount = 100;
  float vfxCollectIntensify = 1;  // 0 to 1

 protected:
  bool GiveBonus() override;
};

// A power-up: one gun level and some experience, or with `isSuper` a period of super mode.
class BonusItemObjectLevelUpBullet : public BonusItemObject {
 public:
  bool isSuper = false;

 protected:
  bool GiveBonus() override;
  bool TellsWhenCollected() const override { return false; }
};

class BonusItemObjectMagnet : public BonusItemObject {
 public:
  float magneticDuration = 10;

 protected:
  bool GiveBonus() override;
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
  bool GiveBonus() override;
  bool StandsStill() const override { return isDenoting; }

 private:
  engine::Routine CountDown();
  bool isDenoting = false;
};

}  // namespace game
