// The main gun of ships 1 to 4. It fires by itself, one volley after the other, in a pattern that grows with
// its power. Ships 5 to 8 have weapons of their own, which read power, super mode and blocks here.
#pragma once

#include "engine/event/token.h"
#include "game/battle/field/damage.h"
#include "game/battle/player/ship_gun.h"
#include "game/data/ship_id.h"

namespace game {

class PlayerAttack : public Component {
 public:
  static constexpr int SUPER_LEVEL_BULL = 16;

  ShipIndex typeShip;
  int levelBullet = 0;  // the power that was collected
  bool super = false;
  int powerBeforeSuper = 0;

  // Blocks firing until the token ends. The gun fires only while no token is held.
  engine::Token Block();
  void Unblock(engine::Token& token);
  void DisableAttack() { disabled.push_back(Block()); }
  void DisableAttack(float duration);
  void EnableAttack();                                   // takes back one DisableAttack
  bool IsDisabled() const { return !disabled.empty(); }  // the character of a run has only this block
  void Begin();                                          // lifts the initial fire block
  int BlockFireCounter() const { return blocks.Count(); }
  engine::Event<int> OnBlockChangeAction;

  // Switches to this ship, with its equipment. The power that the equipment adds is given once a battle.
  void ChangeShipAttack(ShipIndex ship);
  int MaxLevelBullet() const;
  bool IsCurrentShipFullPower() const { return levelBullet >= MaxLevelBullet(); }
  int Power() const { return super ? SUPER_LEVEL_BULL : levelBullet; }
  int GetLevelPower(ShipNumber ship) const;  // the ship's level
  float GetDamage() const;                   // the base of other weapons' damage

  engine::Event<> fired;

  void Created() override;
  void Update() override;

 private:
  engine::Block blocks;
  engine::Token beforeStart;
  std::vector<engine::Token> disabled;
  std::array<bool, kShipCount> gotStartPower{};
  float sec = 0;  // since the last volley
};

}  // namespace game
