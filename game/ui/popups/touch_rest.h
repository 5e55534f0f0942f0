// While a token of it is held, nothing can be pressed. Unlike PreventClick it lets a dialog close by itself,
// as one does right after a purchase.
#pragma once

#include "engine/event/token.h"

namespace game {

engine::Block& TouchRest();

}  // namespace game
