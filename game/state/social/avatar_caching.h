// The picture of a player's social account. One that came is kept; one that failed is asked for again.
#pragma once

#include "engine/draw/picture.h"
#include "engine/event/callback.h"

namespace game::social::KtAvatarCaching {

// Asks the service that `avatarIndex` stands for; empty if that has none or
// can't be reached. Any other index gives one of the six built-in faces.
void Get(const std::string& userId, int avatarIndex, engine::Callback<engine::PictureRef> then);

}  // namespace game::social::KtAvatarCaching
