/*
 * Measures what a camera shake, a fading veil and a recoloured effect really do to the objects
 * they work on. Shakes are judged by the farthest distance the camera reached since the last
 * reading, so a reading is often taken and thrown away to begin a clean span. The veil is followed
 * through its alpha, which is bound by reference and thus always current.
 */
#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/object/template.h"
#include "game/fx/shake.h"
#include "game/fx/vfx_control.h"

using namespace game;

namespace {

struct Shows : testing::Test {
  engine::Game game;
  std::vector<std::unique_ptr<engine::SceneObject>> sources;
  engine::SceneObject& Make(const char* json) {
    sources.push_back(engine::Templates::Get().Build("thing", engine::Json::Parse(json)));
    return Clone(*sources.back());
  }
  void Seconds(float seconds) { game.Run(static_cast<int>(std::lround(seconds * 60))); }
};

// Where the camera stands when the picture is drawn.
struct Eye : engine::Component {
  float farthest = 0;
  void LateUpdate() override { farthest = std::max(farthest, Length(object->WorldPosition())); }
  // Reading also resets, so the next value covers just the time since this call.
  float Take() { return std::exchange(farthest, 0.f); }
};

TEST_F(Shows, TheStrongerShakeShows) {
  Eye& eye = Make(R"({ "Camera": {} })").Add<Eye>();
  game.Tick();
  ShakingConfig{.duration = 0.5f, .strength = 0.4f}.StartShake();
  Seconds(0.1f);
  const float large = eye.Take();
  EXPECT_GT(large, 0.1f);
  // Neither thirty default shakes nor a preset may push aside the stronger one, which has 0.4 s
  // left here.
  for (int i = 0; i < 30; ++i) ShakingConfig().StartShake(), DoShakeCamera(0);
  Seconds(0.1f);
  EXPECT_GT(eye.Take(), 0.15f) << "small ones do not end it";
  Seconds(0.5f);
  eye.Take();
  // Thirty at once must stay below 0.15, so they show the strength of one and not a sum.
  for (int i = 0; i < 30; ++i) ShakingConfig().StartShake();
  Seconds(0.2f);
  EXPECT_LT(eye.Take(), 0.15f) << "and do not add up";
  Seconds(0.5f);
  eye.Take();
  DoShakeCamera(2);
  // A negative number ends the shake that is running.
  DoShakeCamera(-1);
  Seconds(0.5f);
  EXPECT_EQ(eye.Take(), 0);
  // Unlike the configured shake above, a preset gives way to a weaker preset. After 0.3 s the weak
  // one is over, so any movement later would come from the first.
  DoShakeCamera(2);
  DoShakeCamera(0);
  Seconds(0.3f);
  eye.Take();
  Seconds(0.4f);
  EXPECT_EQ(eye.Take(), 0) << "a preset takes the place of a stronger one";
}

TEST_F(Shows, AVeilFadesAsQuicklyAndDenselyAsAsked) {
  engine::SceneObject& object = Make(R"({ "active": false, "Canvas": {}, "Frame": {}, "FadeGroup": {},
      "EffectOverlayFade": { "canvasGroup": ".", "maxOpacity": 0.8 } })");
  EffectOverlayFade& veil = *object.Get<EffectOverlayFade>();
  const float& alpha = object.Get<engine::FadeGroup>()->alpha;
  // The density scales maxOpacity: 0.8 * 0.5 gives the 0.4 expected below.
  veil.SetUpMetric(2, 0.5f);
  veil.Activate();
  EXPECT_EQ(alpha, 0);
  int ended = 0;
  veil.FadeInOut(0.2f, {&game, [&] { ++ended; }});
  Seconds(0.3f);
  EXPECT_FLOAT_EQ(alpha, 0.4f);
  veil.FadeIn();
  Seconds(2);
  EXPECT_EQ(ended, 0) << "a new fade ends the old one without a word";
  veil.Deactivate();
  // The pause holds the fade that Deactivate began, so alpha is still above 0 a second later.
  // After the resume it runs to its end and switches the object off.
  veil.HideOnPause();
  Seconds(1);
  EXPECT_GT(alpha, 0);
  veil.ShowOnResume();
  Seconds(0.5f);
  EXPECT_EQ(alpha, 0);
  EXPECT_FALSE(object.IsActive());
}

TEST_F(Shows, AnotherHueKeepsHowStrongAndBrightAColourIs) {
  engine::SceneObject& object = Make(R"({ "Effect": {}, "TessarVfxControl": {},
      "ParticleEmitter": { "color": "#8080FF80", "colorOverLife": [[0, "#8080FF"], [1, "#FFFFFF80"]] } })");
  // #8080FF has half saturation and full brightness, which in red is (1, 0.5, 0.5). White has no
  // saturation and therefore stays white. The gradient keeps its alpha, 0x80 or about 0.5, while
  // the start colour's becomes 1.
  object.Get<TessarVfxControl>()->SetColor({1, 0, 0});
  const engine::Gradient& colors = object.Get<engine::ParticleEmitter>()->colorOverLife;
  EXPECT_NEAR(colors.At(0).r, 1, 0.01f);
  EXPECT_NEAR(colors.At(0).g, 0.5f, 0.01f);
  EXPECT_NEAR(colors.At(0).b, 0.5f, 0.01f);
  EXPECT_NEAR(colors.At(1).g, 1, 0.01f);
  EXPECT_NEAR(colors.At(1).a, 0.5f, 0.01f);
  EXPECT_EQ(object.Get<engine::ParticleEmitter>()->color.At(0).a, 1) << "a new particle is opaque";
}

}  // namespace
