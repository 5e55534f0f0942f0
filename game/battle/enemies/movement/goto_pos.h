// Components that fly a thrown object to its place.
#pragma once

#include "engine/object/math_values.h"
#include "engine/tween/tween.h"

namespace game {

// Waits hidden, jumps to its place, tells of it and hides again.
class KtGotoPos : public engine::Component {
 public:
  void Setup(engine::Vec3 pos, engine::Callback<engine::Vec3> onArrival);
  void Goto();
  void Disable();               // tells of its place and hides, as it does when it arrives
  engine::Routine DisableIE();  // hides it after a quarter of a second

 private:
  engine::Callback<engine::Vec3> onComplete;
  engine::Vec3 lastPos;
};

class KtGotoPosAndAction : public engine::Component {
 public:
  engine::Event<> actions;  // on arrival, unless the caller has a call of its own

  void Setup(engine::Vec3 pos, float time, engine::Ease ease, engine::Callback<> onDoneMove = {});
};

}  // namespace game
