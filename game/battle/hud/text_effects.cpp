// Two effects for a label on the same object.
#include "engine/object/game.h"
#include "engine/object/math_values.h"
#include "engine/ui/label.h"

namespace game {

// Its alpha rises and falls between two values.
class KtFlickerText : public engine::Component {
 public:
  engine::FloatRange range{0, 1};
  float speed = 1;  // alpha a second

  void Update() override {
    float& alpha = Get<engine::Label>()->color.a;
    alpha = range.Clamp(alpha + (isRight ? speed : -speed) * engine::Time().delta);
    if (alpha == (isRight ? range.to : range.from)) isRight = !isRight;
  }

 private:
  bool isRight = true;  // it rises
};
DESCRIBE(KtFlickerText, range, speed);

// It turns white and fades by a hundredth each tick.
class FadeText : public engine::Component {
 public:
  void Update() override {
    engine::Color& color = Get<engine::Label>()->color;
    if (color.a > 0) color = {1, 1, 1, std::max(color.a - 0.01f, 0.f)};
  }
};
DESCRIBE(FadeText);

}  // namespace game
