// A button. What data binds to onClick stays when code clears its listeners.
#pragma once

#include "engine/ui/pressable.h"

namespace engine {

class Button : public Pressable {
 public:
  Event<> onClick;

 protected:
  void Act() override { onClick.Raise(); }
};

}  // namespace engine
