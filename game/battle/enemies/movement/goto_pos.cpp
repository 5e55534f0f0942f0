/*
 * Flies objects to a target with tweens. In KtGotoPos, Setup must come first, since it stores the
 * target and the callback that Goto and Disable use; the end of the jump leads into Disable.
 * KtGotoPosAndAction sets off within Setup itself.
 */
#include "game/battle/enemies/movement/goto_pos.h"

#include "game/core/util/random_utility.h"

namespace game {

DESCRIBE(KtGotoPos);
DESCRIBE(KtGotoPosAndAction, actions);

void KtGotoPos::Setup(engine::Vec3 pos, engine::Callback<engine::Vec3> onArrival) {
  lastPos = pos;
  onComplete = std::move(onArrival);
  object->SetActive(false);
}

void KtGotoPos::Goto() {
  object->SetActive(true);
  engine::Tween(object)
      .InWorld()
      .JumpTo(lastPos.XY(), 1, 1, Rules().Range(0.15f, 0.75f))
      .OnEnd(this, &KtGotoPos::Disable);
}

void KtGotoPos::Disable() {
  // Called before hiding, so the listener still finds the object active.
  onComplete(lastPos);
  object->SetActive(false);
}

// Unlike Disable, this does not call onComplete.
engine::Routine KtGotoPos::DisableIE() {
  co_await engine::Seconds(0.25f);
  object->SetActive(false);
}

void KtGotoPosAndAction::Setup(engine::Vec3 pos, float time, engine::Ease ease,
                               engine::Callback<> onDoneMove) {
  engine::Tween(object).InWorld().MoveTo(pos, time).Ease(ease).OnEnd(this, [this, onDoneMove] {
    if (onDoneMove) return onDoneMove();
    actions.Raise();
  });
}

}  // namespace game
