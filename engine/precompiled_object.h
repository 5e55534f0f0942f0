// The precompiled header for all rooms above engine/object: the core engine headers.
#pragma once

#include "engine/precompiled.h"

#include "engine/object/game.h"
