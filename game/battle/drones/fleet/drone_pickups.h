// What falls for drones: the part that a boss leaves, and the pickup that brings a crafted drone.
#pragma once

#include "engine/collision/body.h"
#include "engine/draw/sprite.h"
#include "game/battle/drops/bonus_item_object.h"
#include "game/battle/field/enemy_facts.h"
#include "game/core/util/effects.h"

namespace game::drones {

// On a boss. It drops the part of this difficulty, unless the player has that.
class BossDropDronePart : public Component {
 public:
  TemplateRef prefabDronePartObject{"drones/part"};
  int droneIndex = -1;

  void TryDropDronePart();

  void Created() override;

 private:
  void OnKill(IEnemy* killed, Vec3 at);
};

// The part counts as found from its boss's death on; collecting it is only seen and heard.
class DronePartObject : public Component {
 public:
  engine::Ref<engine::Body> body;
  engine::Ref<engine::Sprite> spriteRenderer;
  std::vector<engine::Ref<Effect>> particleColorToChange;  // to the drone's color
  engine::Ref<Effect> vfxOnFly;
  TemplateRef vfxCollected;
  SoundFxToPlay sfxCollected;
  float speedFlyDown = 3, positionYDisappear = -10;
  bool enableMagnetic = true;
  Pull pull;
  float durationFlyUp = 0.5f, relativePositionYFlyUp = 0.8f;  // it rises first

  void Spawn(int droneIndex, int partIndex);
  void Disappear() { object->SetActive(false); }

  void Step() override;

 private:
  engine::Routine FlyUp();
  bool isFlyUp = false;
};

class BonusItemObjectDrone : public BonusItemObject {
 public:
  std::vector<float> droneDropRates;  // by drone index; 1 beyond it
  engine::Ref<engine::Sprite> icon;
  int droneToChange = -1;  // drawn among the crafted ones whenever it appears

  void Enabled() override;

 protected:
  bool GiveBonus() override;
};

}  // namespace game::drones
