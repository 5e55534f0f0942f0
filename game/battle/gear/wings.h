// Wings in battle. The ship wears the wing that its type carries, and that wing acts when super mode starts
// or ends.
#pragma once

#include <map>

#include "engine/object/template.h"
#include "game/battle/player/look/ship_animation.h"
#include "game/battle/player/player.h"
#include "game/state/ships/wings.h"

namespace game::gear {

// A wing acts while its object is active. This class is that of a ship without a wing, and only spreads.
class WingEntity : public Component {
 public:
  static constexpr float SuperTime = 6;  // seconds of super mode, from the first ship change on

  ships::WingType wingType = ships::WingType::WingBase;
  engine::TemplateRef effect;  // shown on the ship when the wing acts
  SoundFxToPlay sound;

  virtual void StartWing();  // counts a use
  virtual void EndWing();

  void Created() override;
  void Enabled() override;
  void Disabled() override;

 protected:
  virtual void FollowSuperMode();
  void Show();

  engine::Ref<PlayerController> controller;
  float specialValue = 0;  // of the level that it had when the battle began

 private:
  void Spread(float scale);

  float restScale = 1;
};

class WingGameplayManager : public OSingeton<WingGameplayManager> {
 public:
  std::vector<engine::TemplateRef> wingRefs;  // by wing type

  void ChangeWingBasedOnShip(ShipIndex ship);
  void Wear(ships::WingType wing);
  ships::WingType CurrentWing() const { return currentWing; }
  bool Ready() const { return !wingAnims.empty(); }

  void Start() override;

 private:
  WingAnimation& Place(ships::WingType wing);

  std::map<ships::WingType, engine::Ref<WingAnimation>> wingAnims;
  ships::WingType currentWing = ships::WingType::WingBase;
  ShipIndex firstShip;
};

}  // namespace game::gear
