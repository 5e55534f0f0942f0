// The ship's visuals. It shows the model of the ship in use and changes it when that changes, and lets it
// lean into its way, recoil, flash, freeze and break.
#pragma once

#include "engine/object/template.h"
#include "game/battle/field/damage.h"
#include "game/data/ship_id.h"

namespace game {

class PlayerAttack;
class PlayerController;
class ShipAnimation;

class ShipModel : public Component {
 public:
  std::vector<engine::TemplateRef> ships;  // by type, from 0
  engine::TemplateRef superEndFX;
  // Status effects, active while their state lasts.
  engine::Ref<SceneObject> superEff, iceEff, poisonEff;
  float fullBank = 0.16f;  // units in 1/50 s at which it leans as far as it can

  bool showsHull = true;  // off before it starts: only what ails it is seen

  void Show(ShipIndex type);
  void Flash();
  void Freeze(bool on);
  void Poison(bool on);
  void Break();
  void Restore();

  void Created() override;
  void Start() override;
  void Update() override;

 private:
  void Change(ShipIndex type);
  void Fired();
  void SetSuper(bool on);
  void BeginSuper() { SetSuper(true); }
  void EndSuper();
  void Hide();

  engine::Ref<PlayerController> controller;
  engine::Ref<PlayerAttack> attack;
  std::vector<engine::Ref<SceneObject>> made;  // by type
  engine::Ref<ShipAnimation> shown;
  ShipIndex shownType{-1};
  float bank = 0, flash = 0, cold = 0, venom = 0;
  bool frozen = false, poisoned = false, broken = false;
};

}  // namespace game
