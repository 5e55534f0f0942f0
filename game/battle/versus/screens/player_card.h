// Who a player of the match is: avatar, flag and name, and the opponent's combat power.
// assets/templates/versus/player.json.
#pragma once

#include "engine/draw/picture.h"
#include "engine/object/component.h"

namespace game::versus {

class PlayerCard : public engine::Component {
 public:
  void ShowOwn();
  void ShowOpponent();  // nothing while none is known

 private:
  void Show(const std::string& name, const std::string& country);
  void ShowAvatar(engine::PictureRef face);
};

}  // namespace game::versus
