// Listeners to touches of any object.
#pragma once

#include "engine/ui/touch.h"

namespace game::MGUtils {

// AddTriggerListener uses these values as indices: the first five into its touch events, the last
// three into its drag events. A new or moved value needs the same change in those arrays.
enum class TriggerKind {
  PointerDown,
  PointerUp,
  PointerClick,
  PointerEnter,
  PointerExit,
  BeginDrag,
  Drag,
  EndDrag
};

inline void AddTriggerListener(engine::SceneObject& target, TriggerKind kind, engine::Callback<> callback) {
  engine::TouchEvents& events = target.GetOrAdd<engine::TouchEvents>();
  const auto index = static_cast<size_t>(kind);
  engine::Event<>* const touches[] = {&events.onPress, &events.onRelease, &events.onClick, &events.onEnter,
                                      &events.onLeave};
  if (index < std::size(touches)) return touches[index]->Add(std::move(callback));
  engine::Event<const engine::Touch*>* const drags[] = {&events.onDragBegin, &events.onDrag,
                                                        &events.onDragEnd};
  events.drags = true;
  // Drag is 6, so 6 - 5 picks drags[1], onDrag. The lambda drops the touch, which the callback
  // doesn't take, and the listener keeps the callback's owner.
  drags[index - std::size(touches)]->Add(callback.Owner(), [callback](const engine::Touch*) { callback(); });
}

}  // namespace game::MGUtils
