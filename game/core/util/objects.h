// Small changes of frames and emitters.
#pragma once

#include "engine/particles/effect.h"
#include "engine/ui/frame.h"

namespace game::MGExtensionMethods {

void SetTop(engine::Frame& frame, float value);  // the inset of an edge
void SetBottom(engine::Frame& frame, float value);
void SetStartColor(engine::ParticleEmitter& emitter, engine::Color color, bool withChildren = false);

}  // namespace game::MGExtensionMethods
