// The background's tint: a multiplied color with a contrast, and an additive color. The scene has its own:
//
//   sky->FadeFillToColor(Color::Hex(0xC8FFE0), 0.5f);
//
// Bosses and skills hold another for a while, and need to know of nobody else's:
//
//   BGFadeColor::Hold(this, {.fill = Color::Hex(0x40304C)}, 0.1f);    BGFadeColor::LetGo(this, 0.25f);
#pragma once

#include "engine/draw/material.h"
#include "engine/tween/tween.h"
#include "game/core/singletons.h"

namespace game {

using engine::Color;

struct BlendColor {
  Color FromColor, ToColor;
};

struct SkyTint {
  std::optional<Color> fill, additive;  // what is left out stays as it is
};

class BGFadeColor : public OSingeton<BGFadeColor> {
 public:
  static constexpr float DARK_EFFECT_VALUE = 1.85f;
  // Defaults; a fill alpha of 0.5 is neutral contrast.
  static constexpr Color kFill{1, 1, 1, 0.5f}, kAdditive{0, 0, 0, 1};

  std::vector<BlendColor> blendColors;  // pairs, of which a campaign level takes one
  bool resetColor = true;
  int blendColorIndex = 0;

  // What is seen now. The color setters are for fades, and ignore the given alpha; the alphas are set by
  // SetContrast and SetAdditiveMultiplier.
  Color GetFillColor() const { return fill; }
  void SetFillColor(Color to) { Write(to.WithAlpha(fill.a), additive); }
  Color GetAdditiveColor() const { return additive; }
  void SetAdditiveColor(Color to) { Write(fill, to.WithAlpha(additive.a)); }
  float Contrast() const { return fill.a; }
  void SetContrast(float to) { Write(fill.WithAlpha(to), additive); }
  float AdditiveMultiplier() const { return additive.a; }
  void SetAdditiveMultiplier(float to) { Write(fill, additive.WithAlpha(to)); }

  // --- The scene's own colors ---
  void ResetToOriginColor();               // nobody holds a tint any more
  static void ResetToOriginColorStatic();  // safe without an instance
  void SetFillColorDark(Color to);         // a darker shade of this color
  void FadeFillToColor(Color newColor, float duration, float delay = -1);
  void FadeAdditiveToColor(Color newColor, float duration, float delay = -1);
  void RandomCampaignColor();

  // --- Tints over them, of which the newest is seen. One ends at the latest with its holder's life ---
  // Both are safe without an instance.
  static void Hold(engine::Component* holder, const SkyTint& tint, float duration);
  static void LetGo(const engine::Component* holder, float duration);

  void Created() override;
  void Update() override;
  void Disabled() override { ResetToOriginColor(); }

 private:
  struct Held {
    engine::LifeRef<engine::Component> holder;
    SkyTint tint;
    float duration;
  };
  void Fade(float duration);
  void Write(Color newFill, Color newAdditive);

  std::vector<Held> tints;  // the newest last
  Color ownFill = kFill, ownAdditive = kAdditive;
  Color goalFill = kFill, goalAdditive = kAdditive;  // of the last fades
  Color fill = kFill, additive = kAdditive;
};

}  // namespace game
