/*
 * Changes the particle emitters of an effect and animates the width of a line. The setters and the
 * player take their emitters from one shared filter, which decides whether objects below the
 * effect take part.
 */
#include "game/core/outside/kt_extensions.h"

#include "engine/tween/tween.h"

namespace game {

namespace {
std::vector<engine::ParticleEmitter*> EmittersOf(Effect& effect, bool withChildren) {
  std::vector<engine::ParticleEmitter*> emitters = effect.Emitters();
  std::erase_if(emitters, [&](const engine::ParticleEmitter* one) {
    // The effect's own emitter stays even while its object is inactive; one below stays if
    // `withChildren` is set and its object is active.
    return one->object != effect.object && !(withChildren && one->object->IsActive());
  });
  return emitters;
}
}  // namespace

void KtGlobalExtendsionMethod::SetLoopPS(Effect& effect, bool isLoop, bool withChildren) {
  for (auto* emitter : EmittersOf(effect, withChildren)) emitter->loops = isLoop;
}
void KtGlobalExtendsionMethod::SetDuration(Effect& effect, float seconds, bool withChildren) {
  for (auto* emitter : EmittersOf(effect, withChildren)) emitter->seconds = seconds;
}
void KtGlobalExtendsionMethod::SetStartTimelife(Effect& effect, float seconds, bool withChildren) {
  for (auto* emitter : EmittersOf(effect, withChildren)) emitter->life = seconds;
}

void KtGlobalExtendsionMethod::PlayPSs(const std::vector<engine::Ref<Effect>>& effects) {
  for (const engine::Ref<Effect>& effect : effects) {
    if (!effect->object->IsActive()) {
      effect->object->SetActive(true);
      effect->Clear();  // waking began its children too
    }
    // Played after the clearing, so that the own emitter starts afresh and the children stay
    // still.
    for (auto* emitter : EmittersOf(*effect, false)) emitter->Play();
  }
}

void KtGlobalExtendsionMethod::SetWidthLRByTime(engine::Line& line, float newWidth, float duration,
                                                engine::Ease ease, float delay) {
  // Both widths travel as one vector, so a single tween moves them together: a line of widths 2
  // and 4 sent to 3 ends even.
  static const engine::Property<engine::Line, Vec2> kWidths{
      "widths",
      [](engine::Line& l) {
        return Vec2{l.StartWidth(), l.EndWidth()};
      },
      [](engine::Line& l, Vec2 to) { l.SetWidths(to.x, to.y); }};
  engine::Tween(line).To(kWidths, {newWidth, newWidth}, duration).Ease(ease).Delay(delay);
}

}  // namespace game
