/*
 * Runs the delayed and triggered behaviors that data configures. Most delays are routines started
 * in Enabled, while KtDisableAndEvent counts down in Update. The others subscribe in Created to a
 * drawer or an effect on their own object, and stay idle if it has none.
 */
#include "game/core/behaviours/timed.h"

namespace game {

DESCRIBE(KtOnEnableInvoke, afterTime, onEnable);
DESCRIBE(KtCallEventAfter, afterTime, actions);
DESCRIBE(KtDisableDelay, delay, gos);
DESCRIBE(KtDisableAndEvent, delay, events);
DESCRIBE(KtDisableEvent, disableEvent);
DESCRIBE(KtDisableOutScreen, obj);
DESCRIBE(KtParticleEvent, events);

engine::Routine KtOnEnableInvoke::Wait() {
  co_await engine::Seconds(afterTime);
  onEnable.Raise();
}

engine::Routine KtCallEventAfter::Wait() {
  co_await engine::Seconds(afterTime);
  actions.Raise();
}

engine::Routine KtDisableDelay::Wait() {
  co_await engine::Seconds(delay);
  // Walks a copy, because switching an object off can run code that changes the list.
  for (const auto& one : std::vector(gos)) {
    if (one) one->SetActive(false);
  }
}

void KtDisableAndEvent::Update() {
  // The frame that uses up the time still returns, so the event comes one frame later.
  if (time > 0) {
    time -= engine::Time().delta;
    return;
  }
  events.Raise();
  object->SetActive(false);
}

void KtDisableOutScreen::Created() {
  if (auto* drawer = Get<engine::Drawer>()) drawer->seenChanged.Add(this, &KtDisableOutScreen::Seen);
}
void KtDisableOutScreen::Seen(bool seen) {
  if (!seen && obj && obj->Awake()) obj->SetActive(false);
}

void KtParticleEvent::Created() {
  if (auto* effect = Get<engine::Effect>()) effect->ended.Add(this, &KtParticleEvent::Ended);
}

}  // namespace game
