/*
 * Tints the backdrop through two global material colors, fill and additive. The sky has its own
 * colors, and components can lay tints over them with Hold until they call LetGo or cease to
 * exist. Changes to either meet in Fade, which works out the resulting goal and starts a tween
 * only if that goal is new. Resets bypass the fading and write the globals directly.
 */
#include "game/battle/backdrop/bg_fade_color.h"

#include "game/app/game_manager.h"
#include "game/core/time/wait_for_second_cache.h"
#include "game/core/util/random_utility.h"

namespace game {

using namespace engine;

DESCRIBE(BlendColor, FromColor, ToColor);
DESCRIBE(BGFadeColor, blendColors, resetColor);

namespace {

const Name kFillName("_GFillColor"), kAdditiveName("_GAddColor");
// Tweens with this mask move red, green and blue and leave alpha alone.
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
  // A dying object must not touch the colors, which are global.
  if (object->Dying()) return;
  if (resetColor) {
    ResetToOriginColor();
  } else {
    // Takes over the tint already in the globals. Current, own and goal colors start equal, so the
    // first Fade compares with what is on screen.
    fill = ownFill = goalFill = Materials::Globals().ColorOf(kFillName, kFill);
    additive = ownAdditive = goalAdditive = Materials::Globals().ColorOf(kAdditiveName, kAdditive);
  }
  // Guarantees at least one pair, so that the index drawn below is valid in RandomCampaignColor.
  if (blendColors.empty()) blendColors.push_back({Color(1, 1, 1, 0), Color(1, 1, 1, 0)});
  blendColorIndex = Rules().Below(static_cast<int>(blendColors.size()));
}

void BGFadeColor::Write(Color newFill, Color newAdditive) {
  fill = newFill, additive = newAdditive;
  Materials::Globals().Set(kFillName, fill);
  Materials::Globals().Set(kAdditiveName, additive);
}

void BGFadeColor::SetFillColorDark(Color to) {
  // Only the three color channels are divided and passed on; the alpha of the argument is not
  // used.
  FadeFillToColor({to.r / DARK_EFFECT_VALUE, to.g / DARK_EFFECT_VALUE, to.b / DARK_EFFECT_VALUE}, 0);
}

void BGFadeColor::ResetToOriginColor() {
  tints.clear();
  StopRoutines();
  // Running tweens must end before the write, or they would go on changing the colors. The goals
  // are reset as well; otherwise a later fade to the old goal would look like no change and be
  // skipped.
  TweensOf(*this).End();
  ownFill = goalFill = kFill, ownAdditive = goalAdditive = kAdditive;
  Write(kFill, kAdditive);
}

void BGFadeColor::ResetToOriginColorStatic() {
  Materials::Globals().Set(kFillName, kFill);
  Materials::Globals().Set(kAdditiveName, kAdditive);
}

void BGFadeColor::FadeFillToColor(Color newColor, float duration, float delay) {
  // The own color changes only once the delay is over. Under a held tint with a fill it stays
  // hidden, and shows when that tint is let go.
  const auto fade = [=, this] { ownFill = newColor, Fade(duration); };
  ComponentExtension::WaitToDo(*this, fade, delay);
}

void BGFadeColor::FadeAdditiveToColor(Color newColor, float duration, float delay) {
  const auto fade = [=, this] { ownAdditive = newColor, Fade(duration); };
  ComponentExtension::WaitToDo(*this, fade, delay);
}

void BGFadeColor::Hold(Component* holder, const SkyTint& tint, float duration) {
  const Ref<BGFadeColor> sky = Instance();
  if (!sky) return;
  // A holder has one tint at most. Holding again moves it to the end, where it counts as the
  // newest.
  std::erase_if(sky->tints, [&](const Held& held) { return held.holder == holder; });
  sky->tints.push_back({holder, tint, duration});
  sky->Fade(duration);
}

void BGFadeColor::LetGo(const Component* holder, float duration) {
  const Ref<BGFadeColor> sky = Instance();
  // Without a tint from this holder nothing is erased, and no fade starts.
  if (sky && std::erase_if(sky->tints, [&](const Held& held) { return held.holder == holder; }))
    sky->Fade(duration);
}

void BGFadeColor::Update() {
  // A holder that is gone reads as null. One such tint is removed per tick, and it fades out over
  // the duration it was held with.
  const auto left = std::ranges::find_if(tints, [](const Held& held) { return !held.holder; });
  if (left == tints.end()) return;
  const float duration = left->duration;
  tints.erase(left);
  Fade(duration);
}

// To what the newest tints say. A color that goes there already keeps its pace.
void BGFadeColor::Fade(float duration) {
  Color toFill = ownFill, toAdditive = ownAdditive;
  // Later tints override earlier ones, separately for each color: if the first sets only fill and
  // the second only additive, both show.
  for (const Held& held : tints) {
    toFill = held.tint.fill.value_or(toFill);
    toAdditive = held.tint.additive.value_or(toAdditive);
  }
  if (std::exchange(goalFill, toFill) != toFill) Tween(this).To(kFillColor, toFill, duration);
  // In PVP only the fill fades. The additive goal is left as it was, so the first Fade outside PVP
  // still notices the difference.
  if (GameManager::Instance()->modePlay == GamePlayMode::PVP) return;
  if (std::exchange(goalAdditive, toAdditive) != toAdditive)
    Tween(this).To(kAdditiveColor, toAdditive, duration);
}

void BGFadeColor::RandomCampaignColor() {
  // The pair was drawn once in Created; each call picks a new point between its two colors, then
  // darkens it. Halfway between 0.2 and 0.6 is 0.4, before the division.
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
