/*
 * Describes PictureSwitch, whose code is all in its header.
 */
#include "engine/ui/picture_switch.h"

namespace engine {

DESCRIBE(PictureSwitch, pictures, state, Set);

}  // namespace engine
