/*
 * Lets a line appear by its color, width and length, each of them optional. The chosen tweens all
 * start at time 0 of one sequence and last equally long.
 */
#include "game/fx/looks/line_appear.h"

namespace game {

void LineRendererAppearAnim::Appear() {
  // An earlier run is completed before the line is read, since its present width and points become
  // the new targets; half-grown ones would stay.
  sequenceAnim.Complete();
  engine::Line& line = *Get<engine::Line>();
  engine::Tween all = engine::Sequence();
  if (useGradientAnim) {
    all.Insert(0, engine::Tween(line).Roll(0.f, 1.f, seconds, [this, &line](float share) {
      line.color = colorGradient.At(share);
    }));
  }
  if (useWidthAnim)
    all.Insert(0, engine::Tween(line)
                      .From(0.f)
                      .To(&engine::Band::widthFactor, line.widthFactor, seconds)
                      .Ease(easeWidth));
  // Each later point starts at the first one, so a line with fewer than two points has nothing to
  // grow.
  for (int i = 1; useLengthAnim && i < std::ssize(line.points); ++i)
    all.Insert(0, engine::Tween(line)
                      .From(line.points[0])
                      .To(engine::LinePoint(i), line.points[i], seconds)
                      .Ease(easeLength));
  sequenceAnim = all.Start();
}

DESCRIBE(LineRendererAppearAnim, useGradientAnim, useWidthAnim, useLengthAnim, colorGradient, easeWidth,
         easeLength, seconds, Appear);

}  // namespace game
