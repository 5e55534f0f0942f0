/*
 * Describes the picture list's one field to the engine.
 */
#include "game/state/ships/sprite_album.h"

#include "engine/object/class_info.h"

namespace game::ships {

DESCRIBE(SpriteAlbumSO, sprites);

}  // namespace game::ships
