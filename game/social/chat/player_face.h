// The avatar in a row of the chat or of a friend list: "social/chat/face".
#pragma once

#include "engine/ui/image.h"
#include "game/ui/kit/view.h"

namespace game::social {

// A touch opens the profile. Rows are used again, so a picture that comes late is dropped.
class PlayerFace : public engine::Component {
 public:
  void Setup(const std::string& userId, int avatar);
  void ShowProfile();

 private:
  std::string id;
};

}  // namespace game::social
