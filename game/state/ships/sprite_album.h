// A list of pictures. The ships', by index: engine::Config<SpriteAlbumSO>("ships/album").
#pragma once

#include "engine/draw/picture.h"

namespace game::ships {

struct SpriteAlbumSO {
  std::vector<engine::PictureRef> sprites;

  const engine::PictureRef& GetByIndex(int i) const { return sprites.at(i); }
  const std::vector<engine::PictureRef>& GetAll() const { return sprites; }
};

}  // namespace game::ships
