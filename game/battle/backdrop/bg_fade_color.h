// The background's tint: a multiplied color with a contrast, and an additive color. Bosses and skills fade
// them:
//
//   BGFadeColor::Instance()->FadeFillToColor(Color::Hex(0x8A3040), 0.5f);
#pragma once

#include "engine/draw/material.h"
#include "engine/tween/tween.h"
#include "game/core/singletons.h"

namespace game {

using engine::Color;

struct BlendColor {
  Color FromColor, ToColor;
};

class BGFadeColor : public OSingeton<BGFadeColor> {
 public:
  static constexpr float DARK_EFFECT_VALUE = 1.85f;
  // Defaults; a fill alpha of 0.5 is neutral contrast.
  static constexpr Color kFill{1, 1, 1, 0.5f}, kAdditive{0, 0, 0, 1};

  std::vector<BlendColor> blendColors;  // pairs, of which a campaign level takes one
  bool resetColor = true;
  int blendColorIndex = 0;

  // The color setters ignore the given alpha; the alphas are set by SetContrast and SetAdditiveMultiplier.
  Color GetFillColor() const { return fill; }
  void SetFillColor(Color to) { Write(to.WithAlpha(fill.a), additive); }
  void SetFillColorDark(Color to);  // a darker shade of this color
  Color GetAdditiveColor() const { return additive; }
  void SetAdditiveColor(Color to) { Write(fill, to.WithAlpha(additive.a)); }
  float Contrast() const { return fill.a; }
  void SetContrast(float to) { Write(fill.WithAlpha(to), additive); }
  float AdditiveMultiplier() const { return additive.a; }
  void SetAdditiveMultiplier(float to) { Write(fill, additive.WithAlpha(to)); }

  void ResetToOriginColor() { Write(kFill, kAdditive); }
  static void ResetToOriginColorStatic();  // safe without an instance
  // A new fade of one color ends the one that runs.
  void FadeFillToColor(Color newColor, float duration, float delay = -1);
  void FadeAdditiveToColor(Color newColor, float duration, float delay = -1);
  void RandomCampaignColor();

  void Created() override;
  void Disabled() override { ResetToOriginColor(); }

 private:
  void Write(Color newFill, Color newAdditive);
  Color fill = kFill, additive = kAdditive;
};

}  // namespace game
