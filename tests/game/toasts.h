// Whether one of the toasts that are shown says a text.
#pragma once

#include "engine/object/world.h"
#include "game/ui/notices/toasts.h"

namespace game {

inline bool ToastSays(const std::string& text) {
  return std::ranges::any_of(engine::Objects().FindAll<ToastObj>(),
                             [&](ToastObj* toast) { return toast->text->Words() == text; });
}

}  // namespace game
