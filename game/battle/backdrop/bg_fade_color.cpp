#include "game/battle/backdrop/bg_fade_color.h"

#include "game/app/game_manager.h"
#include "game/core/util/random_utility.h"

namespace game {

using namespace engine;

DESCRIBE(BlendColor, FromColor, ToColor);
DESCRIBE(BGFadeColor, blendColors, resetColor);

namespace {

const Name kFillName("_GFillColor"), kAdditiveName("_GAddColor");
constexpr unsigned kWithoutAlpha = axes::kX | axes::kY | axes::kZ;

const Property<BGFadeColor, Color> kFillColor{"fill", [](BGFadeColor& tint) { return tint.GetFillColor(); },
                                              [](BGFadeColor& tint, Color to) { tint.SetFillColor(to); },
                                              kWithoutAlpha};
const Property<BGFadeColor, Color> kAdditiveColor{
    "additive", [](BGFadeColor& tint) { return tint.GetAdditiveColor(); },
    [](BGFadeColor& tint, Color to) { tint.SetAdditiveColor(to); }, kWithoutAlpha};

}  // namespace

void BGFadeColor::Created() {
  OSingeton::Created();
  if (object->Dying()) return;
  if (resetColor) {
    ResetToOriginColor();
  } else {
    fill = Materials::Globals().ColorOf(kFillName, kFill);
    additive = Materials::Globals().ColorOf(kAdditiveName, kAdditive);
  }
  if (blendColors.empty()) blendColors.push_back({Color(1, 1, 1, 0), Color(1, 1, 1, 0)});
  blendColorIndex = Rules().Below(static_cast<int>(blendColors.size()));
}

void BGFadeColor::Write(Color newFill, Color newAdditive) {
  fill = newFill, additive = newAdditive;
  Materials::Globals().Set(kFillName, fill);
  Materials::Globals().Set(kAdditiveName, additive);
}

void BGFadeColor::SetFillColorDark(Color to) {
  SetFillColor({to.r / DARK_EFFECT_VALUE, to.g / DARK_EFFECT_VALUE, to.b / DARK_EFFECT_VALUE});
}

void BGFadeColor::ResetToOriginColorStatic() {
  Materials::Globals().Set(kFillName, kFill);
  Materials::Globals().Set(kAdditiveName, kAdditive);
}

void BGFadeColor::FadeFillToColor(Color newColor, float duration, float delay) {
  Tween(this).To(kFillColor, newColor, duration).Delay(std::max(delay, 0.f));
}

void BGFadeColor::FadeAdditiveToColor(Color newColor, float duration, float delay) {
  if (GameManager::Instance()->modePlay == GamePlayMode::PVP) return;
  Tween(this).To(kAdditiveColor, newColor, duration).Delay(std::max(delay, 0.f));
}

void BGFadeColor::RandomCampaignColor() {
  const BlendColor& pair = blendColors[blendColorIndex];
  SetFillColorDark(Lerp(pair.FromColor, pair.ToColor, Rules().Unit()));
}

// In a scene that must not inherit the background's tint from the one before.
class GlobalShaderManager : public engine::Component {
 public:
  void ResetAllGlobal() { BGFadeColor::ResetToOriginColorStatic(); }
  void Start() override { ResetAllGlobal(); }
};
DESCRIBE(GlobalShaderManager, ResetAllGlobal);

}  // namespace game
