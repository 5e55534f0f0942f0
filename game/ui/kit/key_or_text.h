// A text that comes from the server or a setting. Where it is the key of one of the game's own texts, it is
// shown in the player's language; any other is shown as it came.
#pragma once

#include "engine/text/texts.h"

namespace game::kit {

inline engine::Wording KeyOrText(const std::string& text) {
  return engine::Texts::Get().Find(text) ? engine::Wording::Key(text) : engine::Wording(text);
}

}  // namespace game::kit
