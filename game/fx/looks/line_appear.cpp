#include "engine/draw/properties.h"
#include "engine/tween/tween.h"

namespace game {

// Lets the line beside it shoot out from its first point, widen and take its colour.
class LineRendererAppearAnim : public engine::Component {
 public:
  bool useGradientAnim = true, useWidthAnim = true, useLengthAnim = true;
  engine::Gradient colorGradient;
  engine::Easing easeWidth, easeLength;
  float seconds = 0.3f;

  void Appear() {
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
    for (int i = 1; useLengthAnim && i < std::ssize(line.points); ++i)
      all.Insert(0, engine::Tween(line)
                        .From(line.points[0])
                        .To(engine::LinePoint(i), line.points[i], seconds)
                        .Ease(easeLength));
    sequenceAnim = all.Start();
  }

 private:
  engine::RunningTween sequenceAnim;
};
DESCRIBE(LineRendererAppearAnim, useGradientAnim, useWidthAnim, useLengthAnim, colorGradient, easeWidth,
         easeLength, seconds, Appear);

}  // namespace game
