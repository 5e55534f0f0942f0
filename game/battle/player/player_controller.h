// Flies the ship: in at the start of a battle, then under the finger. On the screen it keeps its distance to
// the finger, so that a thumb never hides it, and follows within the same frame. It also controls the ship
// type, the power of its guns and super mode.
#pragma once

#include "engine/event/token.h"
#include "engine/object/component.h"
#include "game/battle/field/damage.h"
#include "game/battle/field/holds.h"
#include "game/data/ship_id.h"

namespace game {

class PlayerAttack;
class WingAnimation;

class PlayerController : public Component {
 public:
  static constexpr float MAX_MOVE_X = 4.5f, MAX_MOVE_Y = 6.4f;  // how far from the middle
  static constexpr float TIME_CHECK_NOT_MOVING = 0.2f;
  static Vec2 WithinReach(Vec2 place);  // the nearest one to which it can fly

  float entryHeight = -3.5f;  // where it comes to rest
  engine::Ref<WingAnimation> wingAnim;
  float wingSuperTime = 7;  // of its wing, in seconds

  engine::Event<> onDoneIntro, ShipStartAttackAction;
  engine::Event<ShipIndex> ChangeShipAction;
  engine::Event<ShipIndex> changeShipEarly;  // just before the change, for what the new weapon depends on
  engine::Event<int> PowerUpAction;          // the new level
  engine::Event<> startSuperModeEarly, StartSuperModeEvent, endSuperModeEarly, endSuperMode;
  engine::Event<float> onShake;  // it turned from one side to the other, with this strength

  bool CanMove() const { return !DisableMove().On(); }  // a block also ends a drag
  void TouchMove();                                     // one tick of the drag
  void MouseUp() { steering.reset(); }
  void StartSlowMove() { slowRatio = 0.5f; }
  void EndSlowMove() { slowRatio = 0; }
  Vec2 Velocity() const { return velocity; }  // units it moved in 1/50 s

  bool isDoneIntroShip = false;  // it flies in, or has done so
  bool allowSpawnEnemies = true;

  // The developer panel flips these. With the first its pilot flies the ship; the second is only stored.
  bool IsAIHandle = false, IsOldMoveType = false;
  void IntroShip();
  void StartAttack();

  ShipIndex CurrentShipIndex() const;
  void PreplayShipAnim() { TellShip(); }  // for the ship that the battle starts with
  void SelectAnimShip(ShipNumber ship);   // only sets the type, and raises no event
  void ChangeShip(ShipIndex typeShip);
  // Wing and drones follow ChangeShipAction, so these change nothing.
  void ChangeWing() {}
  void ChangeDrone() {}
  void LevelBullUp(int up);
  void DecreaseLevelBull(int by);
  void StartSuperMode();
  void EndSuperMode();
  float SuperTime() const { return superTime; }

  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Start() override;
  void Step() override;
  void Update() override;

 private:
  engine::Routine FlyIn();
  void TellShip();

  engine::Ref<PlayerAttack> attack;
  std::optional<int> steering;  // the finger that drags it
  Vec2 lastFinger;              // on the screen, in interface units
  float slowRatio = 0;          // share of the movement that is lost
  Vec2 velocity, lastPosition;
  bool hasMoved = false;  // lastPosition is known
  float superTime = 0;
  double timeEndSuperMode = 0;
};

}  // namespace game
