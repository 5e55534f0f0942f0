// The orbs of the WinterWyvern set: one for each worn piece circles the ship, bursts in a freezing blast when
// an enemy touches it, and comes back.
#pragma once

#include "engine/object/template.h"
#include "game/battle/player/player.h"

namespace game::gear {

class WinterWyvernExplosion : public Component {
 public:
  float radius = 1.5f;

  void Setup(float damage) { dmg = damage; }

  void Update() override;
  void Disabled() override { isTrigger = false; }

 private:
  float dmg = 0;
  bool isTrigger = false;  // it has acted in this life
};

class WinterWyvernOrb : public Component {
 public:
  engine::TemplateRef explosion;
  engine::Ref<SceneObject> effObject;  // what is seen of it

  void Enabled() override { Hide(false); }
  void Update() override;
  void Touching(const engine::Contact& contact) override;

 private:
  void Hide(bool on) { effObject->SetActive(!(isHide = on)); }

  bool isHide = false;
  float timeRevive = 0;
};

// The ring; its first four children are the orbs.
class WinterWyvernSkill : public Component {
 public:
  float radius = 120;  // in interface units

  void Arrange(int orbs);

  void Enabled() override;
};

// Shows the ring on a ship that wears enough of the set.
class SetSkillRuntime : public Component {
 public:
  engine::TemplateRef winterOrbRef;

  WinterWyvernSkill& ShowRing();

  void Start() override;

 private:
  void ChangeShip(ShipIndex);

  engine::Ref<SceneObject> winterOrbGO;
};

}  // namespace game::gear
