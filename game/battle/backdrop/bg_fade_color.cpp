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
    fill = ownFill = goalFill = Materials::Globals().ColorOf(kFillName, kFill);
    additive = ownAdditive = goalAdditive = Materials::Globals().ColorOf(kAdditiveName, kAdditive);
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
  ownFill = {to.r / DARK_EFFECT_VALUE, to.g / DARK_EFFECT_VALUE, to.b / DARK_EFFECT_VALUE};
  if (!tints.empty()) return;
  fillFade.End();
  SetFillColor(goalFill = ownFill);
}

void BGFadeColor::ResetToOriginColor() {
  tints.clear();
  fillFade.End(), additiveFade.End();
  ownFill = goalFill = kFill, ownAdditive = goalAdditive = kAdditive;
  Write(kFill, kAdditive);
}

void BGFadeColor::ResetToOriginColorStatic() {
  Materials::Globals().Set(kFillName, kFill);
  Materials::Globals().Set(kAdditiveName, kAdditive);
}

void BGFadeColor::FadeFillToColor(Color newColor, float duration, float delay) {
  ownFill = newColor;
  Fade(duration, delay);
}

void BGFadeColor::FadeAdditiveToColor(Color newColor, float duration, float delay) {
  ownAdditive = newColor;
  Fade(duration, delay);
}

void BGFadeColor::Hold(Component* holder, const SkyTint& tint, float duration, float delay) {
  std::erase_if(tints, [&](const Held& held) { return held.holder == holder; });
  tints.push_back({holder, tint, duration});
  Fade(duration, delay);
}

void BGFadeColor::LetGo(const Component* holder, float duration, float delay) {
  if (std::erase_if(tints, [&](const Held& held) { return held.holder == holder; })) Fade(duration, delay);
}

void BGFadeColor::Update() {
  const auto left = std::ranges::find_if(tints, [](const Held& held) { return !held.holder; });
  if (left == tints.end()) return;
  const float duration = left->duration;
  tints.erase(left);
  Fade(duration);
}

// To what the newest tints say. A color that goes there already keeps its pace.
void BGFadeColor::Fade(float duration, float delay) {
  Color toFill = ownFill, toAdditive = ownAdditive;
  for (const Held& held : tints) {
    toFill = held.tint.fill.value_or(toFill);
    toAdditive = held.tint.additive.value_or(toAdditive);
  }
  const auto go = [&](RunningTween& fade, Color& goal, Color to, const Property<BGFadeColor, Color>& color) {
    if (std::exchange(goal, to) == to) return;
    fade.End();
    fade = Tween(this).To(color, to, duration).Delay(std::max(delay, 0.f));
  };
  go(fillFade, goalFill, toFill, kFillColor);
  if (GameManager::Instance()->modePlay != GamePlayMode::PVP)
    go(additiveFade, goalAdditive, toAdditive, kAdditiveColor);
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
