/*
 * Holds one entry for each active kind of effect, counts its times down in Tick and runs its
 * callbacks.
 */
#include "game/battle/player/ship_adverse_effect.h"

namespace game {

bool ShipAdverseEffect::Has(AdverseEffect kind) const {
  return std::any_of(AdverseDataList.begin(), AdverseDataList.end(),
                     [&](const AdverseData& one) { return one.adverseEffect == kind; });
}

void ShipAdverseEffect::SetAdverseData(AdverseEffect kind, float duration, float triggerTime,
                                       const Callback<>& onEnter, Callback<> onTrigger, Callback<> onExit) {
  // Raised before the list changes: for a new kind, Has is still false in a listener.
  set.Raise(kind, duration);
  for (AdverseData& one : AdverseDataList) {
    if (one.adverseEffect != kind) continue;
    // The new duration replaces the old one even if it is shorter. The first source's callbacks
    // and trigger time stay, and onEnter isn't called again.
    one.duration = duration;
    return;
  }
  AdverseDataList.push_back({kind, duration, triggerTime, std::move(onTrigger), std::move(onExit)});
  onEnter();
}

// One at most ends in a tick; those before it wait for the next.
void ShipAdverseEffect::Tick(float seconds) {
  for (size_t i = AdverseDataList.size(); i-- > 0;) {
    AdverseData& one = AdverseDataList[i];
    one.duration -= seconds;
    one.triggerTimeRuntime -= seconds;
    if (one.duration <= 0) {
      // Copied and erased before the call, so the callback may apply the same kind anew.
      const Callback<> onExit = one.OnExitEffect;
      AdverseDataList.erase(AdverseDataList.begin() + static_cast<long>(i));
      return onExit();
    } else if (one.triggerTimeRuntime <= 0 && one.OnTriggerEffect) {
      one.triggerTimeRuntime = one.triggerTime;
      // A copy, because the callback may add an effect, and a growing vector would move the entry
      // that holds it.
      const Callback<> onTrigger = one.OnTriggerEffect;
      onTrigger();
    }
  }
}

}  // namespace game
