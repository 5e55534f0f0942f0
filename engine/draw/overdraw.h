// Overdraw: how many times a picture paints each pixel of the screen, on average. Bloom is not counted.
#pragma once

#include "engine/draw/stage.h"

namespace engine {

float OverdrawOf(const Stage& stage);

}  // namespace engine
