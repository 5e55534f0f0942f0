// The wingman: a second ship that flies in, follows the nearest enemy from side to side, fires at the
// player's power, and leaves after a while.
//
//   ShipRoster()->CallShipSupport(ShipNumber(5));
#pragma once

#include "engine/tween/tween.h"
#include "game/battle/field/ship_roster.h"
#include "game/battle/player/look/ship_animation.h"
#include "game/battle/player/weapons/ship_weapon.h"

namespace game {

class ShipSupportController : public Component {
 public:
  static constexpr float TIMELIFE_DEFAULT = 9;

  std::vector<engine::TemplateRef> shipReferences;  // models, by ship index
  engine::Ref<SceneObject> shipContainer, trailFX;
  float moveSpeed = 4;
  Vec2 lengthClaimp{0.3f, 1.5f};  // shortest and longest steering step

  void CallShipSupport(ShipNumber ship);  // starts over if a wingman is out
  ShipIndex ShipSupportIndex() const { return index; }
  ShipAnimation& Model() const { return *models[index.value]; }
  IShipAttack* ShipAttackComp() const { return Model().Get<IShipAttack>(); }  // ships 5 to 8 have one

  void Update() override;

 private:
  Routine Visit();
  void ShowModel();
  void ChooseTarget();
  float NextStep();
  void PickPoint();
  float StepTowards(float x) const;

  ShipIndex index;
  std::array<engine::Ref<ShipAnimation>, kShipCount> models;
  engine::RunningRoutine visit;
  engine::RunningTween flight;
  bool isAIHandle = false;  // it steers
  engine::LifeRef<SceneObject> targetCurrent;
  std::optional<float> wanderTo;  // an x, while it has no target
  float timeIdle = 0, bank = 0;
  float timeCheckNotMoving = 0;
};

// The wingman's main gun, for ships 1 to 4. It fires from the moment it is called until it is gone.
class ShipSupportAttack : public Component {
 public:
  void EnableAttack();     // starts the model's own weapon, if it has one
  void DisableAttack() {}  // it fires on as it leaves

  void Enabled() override { powerCurrent = ShipDataRuntimeProvider::PowerCurrent(); }
  void Update() override;

 private:
  int powerCurrent = 0;
  float sec = 0;  // since the last volley
};

// On the player's ship: changes it, and keeps its one wingman, which is made at the first call.
class PlayerRoster : public Component, public IShipRoster {
 public:
  engine::TemplateRef wingman;

  ShipIndex CurrentShipIndex() const override { return object->Get<PlayerController>()->CurrentShipIndex(); }
  void ChangeShip(ShipIndex ship) override { Get<PlayerController>()->ChangeShip(ship); }
  void CallShipSupport(ShipNumber ship) override;

 private:
  engine::Ref<ShipSupportController> shipSupport;
};

}  // namespace game
