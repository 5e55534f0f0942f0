// Listeners to touches of any object.
#pragma once

#include "engine/ui/touch.h"

namespace game::MGUtils {

enum class TriggerKind { PointerDown, PointerUp, PointerClick, PointerEnter, PointerExit };

inline void AddTriggerListener(engine::SceneObject& target, TriggerKind kind, engine::Callback<> callback) {
  engine::TouchEvents& events = target.GetOrAdd<engine::TouchEvents>();
  engine::Event<>* const all[] = {&events.onPress, &events.onRelease, &events.onClick, &events.onEnter,
                                  &events.onLeave};
  all[static_cast<int>(kind)]->Add(std::move(callback));
}

}  // namespace game::MGUtils
