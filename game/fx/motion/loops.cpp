// Small components that let their object swing, pulse, fade or drift without any code of the screen's.
#include "engine/object/game.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/properties.h"
#include "game/core/play_area.h"

namespace game {

using engine::Component;
using engine::Frame;
using engine::Ref;
using engine::Tween;

namespace {
engine::RunningTween BackAndForthForEver(Tween&& tween) {
  return tween.Ease(engine::Ease::Linear).BackAndForth();
}
}  // namespace

// Its tween runs while it is enabled, and stops where it is.
class TweensWhileEnabled : public Component {
 public:
  void Disabled() override { tween.End(); }

 protected:
  engine::RunningTween tween;
};

// Wanders around one fixed point of its parent.
class VelmRandomMoveUI : public TweensWhileEnabled {
 public:
  float range = 0;
  float speed = 1;  // seconds for a move
  int delay = 0;    // milliseconds

  void Enabled() override { Run(Wander()); }
  void Disabled() override {
    StopRoutines();
    TweensWhileEnabled::Disabled();
  }

 private:
  engine::Routine Wander() {
    constexpr Vec2 kRoot{-86, 220};
    co_await engine::RealSeconds(static_cast<float>(delay) / 1000);
    do {
      engine::Random& random = engine::App().showRandom;
      const Vec2 target = kRoot + Vec2{random.Range(-range, range), random.Range(-range, range)};
      tween = Tween(Get<Frame>()).To(engine::kAnchored, target, std::max(speed, 0.01f));
    } while (co_await tween);
  }
};
DESCRIBE(VelmRandomMoveUI, range, speed, delay);

// Up and down along its own upper side, in world units.
class KtLoopMoveYUI : public Component {
 public:
  float radius = 0, speed = 0;
  bool isRight = true;  // on its way up

  void Start() override { originY = object->WorldPosition().y; }
  void Update() override {
    const Vec3 now =
        object->WorldPosition() + object->Up() * ((isRight ? speed : -speed) * engine::Time().delta);
    object->SetWorldPosition(now);
    if (isRight ? now.y >= originY + radius : now.y <= originY - radius) isRight = !isRight;
  }

 private:
  float originY = 0;
};
DESCRIBE(KtLoopMoveYUI, radius, speed, isRight);

// Drifts until it is well below the play area; then it is switched off, or begins again above it.
class KtMoveCommon : public Component {
 public:
  Vec3 direct;
  Vec2 speed;  // least and most
  bool resetPos = false;
  float offset = 17.5f;

  void Enabled() override { drawnSpeed = engine::App().showRandom.Range(speed.x, speed.y); }
  void Update() override {
    const Vec3 now = object->WorldPosition() + direct * (drawnSpeed * engine::Time().delta);
    object->SetWorldPosition(now);
    if (now.y > UIPosToWorld::Get().yMin - offset) return;
    if (!resetPos) return object->SetActive(false);
    const Vec3 top = UIPosToWorld::RandomInTop();
    object->SetWorldPosition({top.x, top.y + offset, now.z});
  }

 private:
  float drawnSpeed = 0;
};
DESCRIBE(KtMoveCommon, direct, speed, resetPos, offset);

namespace velmar {
// Swings to the left and back while it is enabled, each time from where it stands.
class TweenLoopX : public TweensWhileEnabled {
 public:
  float tweenX = 0, duration = 0.5f;
  void Enabled() override {
    tween = BackAndForthForEver(Tween(Get<Frame>()).By(engine::kAnchoredX, -tweenX, duration));
  }
};
DESCRIBE(TweenLoopX, tweenX, duration);
}  // namespace velmar

class TweenLoopY : public Component {
 public:
  float tweenY = 0, duration = 0.5f;
  void Start() override {
    BackAndForthForEver(Tween(Get<Frame>()).By(engine::kAnchoredY, -tweenY, duration));
  }
};
DESCRIBE(TweenLoopY, tweenY, duration);

class TweenLoopSizeDelta : public Component {
 public:
  Vec2 size;
  float duration = 0.5f;
  void Start() override { BackAndForthForEver(Tween(Get<Frame>()).To(engine::kSize, size, duration)); }
};
DESCRIBE(TweenLoopSizeDelta, size, duration);

// Pulses, also in a pause.
class LoopScale : public TweensWhileEnabled {
 public:
  float timeScale = 0.1f;  // seconds for half a pulse
  void Enabled() override {
    object->SetScale(1.15f);
    tween = Tween(object).ScaleTo(1, timeScale).BackAndForth().InRealTime();
  }
};
DESCRIBE(LoopScale, timeScale);

class FadeLoopImage : public TweensWhileEnabled {
 public:
  Ref<engine::Image> img;
  float endValue = 0, timeFade = 1;
  void Enabled() override {
    tween = BackAndForthForEver(Tween(img).To(engine::kSpriteAlpha, endValue, timeFade));
  }
};
DESCRIBE(FadeLoopImage, img, endValue, timeFade);

class RotateZUI : public TweensWhileEnabled {
 public:
  Ref<Frame> rect;
  float endValue = 0, timeFade = 1;  // degrees, seconds
  void Enabled() override { tween = BackAndForthForEver(Tween(rect->object).TurnTo(endValue, timeFade)); }
};
DESCRIBE(RotateZUI, rect, endValue, timeFade);

// Fades the image beside it between two opacities.
class KtFadeImage : public Component {
 public:
  float minVal = 0, maxVal = 1, time = 1;
  bool isRightFade = false;  // the next fade goes to minVal

  void Start() override { Fade(); }

 private:
  void Fade() {
    const float to = std::exchange(isRightFade, !isRightFade) ? minVal : maxVal;
    Tween(Get<engine::Image>())
        .To(engine::kSpriteAlpha, to, std::max(time, 0.01f))
        .OnEnd(this, &KtFadeImage::Fade);
  }
};
DESCRIBE(KtFadeImage, minVal, maxVal, time, isRightFade);

class KtScaleFromTo : public Component {
 public:
  float from = 0, to = 1, duration = 0.3f;
  void Enabled() override {
    object->SetScale(from);
    Tween(object).ScaleTo(to, duration);
  }
};
DESCRIBE(KtScaleFromTo, from, to, duration);

class FormatNumberTextUI : public Component {
 public:
  int numb = 0;
  void Start() override { Get<engine::Label>()->SetText(engine::Format("{0:N0}", numb)); }
};
DESCRIBE(FormatNumberTextUI, numb);

}  // namespace game
