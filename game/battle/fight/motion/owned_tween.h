// A tween that belongs to the routine that waits for it: where the routine is stopped, the tween ends too.
//
//   co_await Owned(Tween(body).InWorld().MoveTo(lane, 0.5f));
#pragma once

#include "engine/tween/tween.h"

namespace game::fight {

class [[nodiscard]] Owned {
 public:
  explicit Owned(engine::RunningTween tween) : tween(std::move(tween)) {}
  Owned(const Owned&) = delete;
  ~Owned() { tween.End(); }

  friend engine::EndOfOutcome operator co_await(const Owned& owned) { return operator co_await(owned.tween); }

 private:
  engine::RunningTween tween;
};

}  // namespace game::fight
