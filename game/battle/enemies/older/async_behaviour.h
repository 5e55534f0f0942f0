// Base of components whose routines also end while only the component is disabled, not its object.
#pragma once

#include "engine/object/component.h"

namespace game {

class AsyncBehaviour : public engine::Component {
 public:
  bool isAsync = false;  // while it is enabled

  void Enabled() override { isAsync = true; }
  void Disabled() override { isAsync = false, StopRoutines(); }
};

}  // namespace game
