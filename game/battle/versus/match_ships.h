// The player's three ships in a match. It stands on the ship's object, gives it the health that the room
// knows, lets the next ship of the lineup take over from a lost one, and tells the room of all that.
#pragma once

#include "game/battle/player/player.h"
#include "game/state/pvp/match/match_events.h"

namespace game::versus {

class MatchShips : public Component {
 public:
  float takeOverTime = 0.6f;  // seconds; less than the ship waits before it asks for a rescue

  int ShipPvPCurrent() const { return slot; }
  void Tell(pvp::OwnShip& own) const;  // all but the wave
  engine::Event<> shipLost;

  void Created() override;
  void Start() override;

 private:
  engine::Routine Launch();
  void SendIncreasePowerToOtherUser(int power);
  void SendUsingSuperToOtherUser();
  void LoseShip();
  void RepeatDeath();
  void TakeOver();
  void OnResult(bool won);

  engine::Ref<Player> player;
  int slot = 0;
  bool isLaunched = false, isChanging = false;
  engine::Token safe;  // before the start, and after the result
};

}  // namespace game::versus
