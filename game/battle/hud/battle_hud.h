// What the HUDs of all battles share: the rule for when a battle may stand still. No fight but an arena match
// goes on while its player has turned to another window or app.
#pragma once

#include "engine/object/component.h"

namespace game {

class BattleHud : public engine::Component {
 public:
  virtual bool HasEnded() const = 0;
  void Pause();  // unless the outcome is known: whoever left then would not be paid

  void Created() override;

 protected:
  virtual void ShowPause() = 0;
  virtual bool IsAsking() const { return false; }  // an offer or a video has stopped the time already
  virtual void PauseIfAway();

 private:
  bool MayPause() const;
};

}  // namespace game
