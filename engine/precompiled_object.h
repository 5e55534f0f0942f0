// For all rooms above engine/object: what each of their files needs of the engine's heart.
#pragma once

#include "engine/precompiled.h"

#include "engine/object/game.h"
