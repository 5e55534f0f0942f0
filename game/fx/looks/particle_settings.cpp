/*
 * Pushes configured colors and run times onto lists of particle emitters. The color setters work
 * when they are enabled with isAutoSet on, while SetDuration starts a countdown that Update runs
 * off.
 */
#include "game/fx/looks/particle_settings.h"

#include "engine/object/game.h"
#include "game/core/util/objects.h"

namespace game {

void KtSetMainColorPS::SetColorRuntime(engine::Color to) {
  // Kept in the field, so a later enabling with isAutoSet applies this color again.
  color = to;
  for (const auto& emitter : pss) MGExtensionMethods::SetStartColor(*emitter, color);
}

void KtSetMainColorPS::Enabled() {
  if (isAutoSet) SetColorRuntime(color);
}

DESCRIBE(KtSetMainColorPS, pss, color, isAutoSet);

void KtSetPSColorSequense::Enabled() {
  if (!isAutoSet) return;
  for (const Part& part : parts) MGExtensionMethods::SetStartColor(*part.ps, part.color);
}

DESCRIBE_AS("ColoredEmitter", KtSetPSColorSequense::Part, ps, color);
DESCRIBE(KtSetPSColorSequense, parts, isAutoSet);

void KtSetPSDuration::SetDuration(float duration, bool isActive) {
  for (const auto& emitter : pss) {
    emitter->seconds = duration;
    emitter->Play();
  }
  if (isActive) object->SetActive(true);
  // A duration of 2 with a disableOffset of 0.5 switches the object off after 2.5 seconds.
  timelife = disableOffset + duration;
}

void KtSetPSDuration::Update() {
  timelife -= engine::Time().delta;
  if (timelife <= 0) object->SetActive(false);
}

DESCRIBE(KtSetPSDuration, pss, disableOffset);

}  // namespace game
