/*
 * Sets single edges of a frame, leaving its other offsets as they were, and the color of emitters.
 */
#include "game/core/util/objects.h"

namespace game {

void MGExtensionMethods::SetTop(engine::Frame& frame, float value) {
  // The upper offset is negated, so an inset of 10 is stored as -10.
  frame.SetOffsets(frame.LowerOffset(), {frame.UpperOffset().x, -value});
}
void MGExtensionMethods::SetBottom(engine::Frame& frame, float value) {
  frame.SetOffsets({frame.LowerOffset().x, value}, frame.UpperOffset());
}

void MGExtensionMethods::SetStartColor(engine::ParticleEmitter& emitter, engine::Color color,
                                       bool withChildren) {
  if (!withChildren) return void(emitter.color = engine::Gradient(color));
  // On this path exactly the emitters that AllBelow returns are recolored.
  for (engine::ParticleEmitter* below : emitter.object->AllBelow<engine::ParticleEmitter>()) {
    below->color = engine::Gradient(color);
  }
}

}  // namespace game
