/*
 * Recolors drawers in two ways: by writing the color of a sprite or label, and by setting
 * properties on the drawer itself for its material. The greying remembers what it replaced and
 * puts it back, while the warning mark returns to plain white and size 1. In the hue sweep a
 * routine sets the turning points and the direction, and the update moves the hue between them.
 */
#include "game/fx/looks/colors.h"

#include "engine/draw/properties.h"
#include "engine/object/game.h"
#include "engine/tween/tween.h"

namespace game {

using engine::Color;
using engine::Drawer;
using engine::Ease;
using engine::Tween;

// Restores first, so that what gets saved is the real look. Going from 0.5 to 1 without that would
// save "grey" as a drawer's own material.
void KtGrayscaleUI::SetValue(float newVal) {
  Restore();
  amount = newVal;
  if (amount <= 0) return;
  for (Drawer* drawer : haveChild ? object->AllBelow<Drawer>(true) : object->GetAll<Drawer>()) {
    // Spares only drawers on the listed object itself; those on objects below it still turn grey.
    if (std::ranges::any_of(excludeChilds, [&](const auto& spared) { return spared == drawer->object; }))
      continue;
    if (engine::Label* text = drawer->As<engine::Label>()) {
      if (haveText) ownColors.emplace_back(text, std::exchange(text->color, {0.65f, 0.65f, 0.65f}));
    } else {
      ownMaterials.emplace_back(drawer, std::exchange(drawer->material, engine::Name("grey")));
      drawer->own.Set("_EffectAmount", amount);
    }
  }
}

// The lists are emptied as they are read, so a second call in a row changes nothing.
void KtGrayscaleUI::Restore() {
  for (const auto& [drawer, material] : std::exchange(ownMaterials, {})) {
    if (!drawer) continue;
    drawer->material = material;
    drawer->own.Clear("_EffectAmount");
  }
  for (const auto& [text, color] : std::exchange(ownColors, {})) {
    if (text) text->color = color;
  }
}

DESCRIBE(KtGrayscaleUI, amount, haveChild, haveText, excludeChilds, SetValue);

void KtHueEffect::Enabled() {
  StopRoutines();
  isRightDirect = false;
  if (isHueShift) Run(TurnRound());
}

// With a loop, a rest of 1 second, a sweep of 2 and the ends 0 and 360, the hue rests at 0, rises
// by 180 a second, rests at 360 and falls again. It can rest because the update clamps it at the
// end.
engine::Routine KtHueEffect::TurnRound() {
  do {
    co_await engine::Seconds(delayTime);
    hue = static_cast<float>(isRightDirect && isLoop ? hueShiftTo : hueShiftFrom);
    isRightDirect = !isRightDirect;
    co_await engine::Seconds(timelife);
  } while (isLoop);
}

// The hue moves towards one end and waits there until the next turn.
void KtHueEffect::Update() {
  if (!isHueShift) return;
  const engine::FloatRange ends(static_cast<float>(hueShiftFrom), static_cast<float>(hueShiftTo));
  const float step = std::abs(ends.to - ends.from) / std::max(timelife, 0.01f) * engine::Time().delta;
  hue = ends.Clamp(isRightDirect || !isLoop ? hue + step : hue - step);
  Get<Drawer>()->own.Set("_HueShift", hue / 360);
}

DESCRIBE(KtHueEffect, delayTime, timelife, isLoop, isHueShift, hueShiftFrom, hueShiftTo);

void KtColorRotateSprite::SetOriginVal(Color color) {
  minVal = std::min({color.r, color.g, color.b});
  maxVal = std::max({color.r, color.g, color.b});
}

void KtColorRotateSprite::Start() {
  Color& color = Get<engine::Sprite>()->color;
  SetOriginVal(color);
  // Only the smallest and the largest channel value survive: {0.2, 0.6, 1} starts as {0.6, 0.2,
  // 1}. Then red falls to 0.2, green rises to 1, blue falls, red rises, green falls and blue
  // rises, which makes a round.
  color = {(minVal + maxVal) / 2, minVal, maxVal, color.a};
}

void KtColorRotateSprite::Update() {
  constexpr float Color::*kChannels[] = {&Color::r, &Color::g, &Color::b};
  float& channel = Get<engine::Sprite>()->color.*kChannels[currentChangeIndex];
  channel = std::clamp(channel + (isUp ? speed : -speed) * engine::Time().delta, minVal, maxVal);
  // The clamp returns the limit itself, so comparing floats exactly works here.
  if (channel != (isUp ? maxVal : minVal)) return;
  isUp = !isUp;
  currentChangeIndex = (currentChangeIndex + 1) % 3;
}

DESCRIBE(KtColorRotateSprite, speed);

void KtOutlineText::Start() {
  if (isAuto) SetOutlineColor();
}

// Leaves the fields as they are: after Setup with another color, SetOutlineRange brings
// outlineColor back.
void KtOutlineText::Apply(Color color, float range) {
  mainText->outlineColor = color;
  mainText->outline = std::clamp(range, 0.f, 0.15f);
}

DESCRIBE(KtOutlineText, outlineColor, outlineRange, mainText, isAuto, SetOutlineColor, SetOutlineRange);

void NotiChangeColorRedWhite::Enabled() {
  constexpr float kFlight = 0.25f;
  // The small addition keeps a quotient just below a whole number, such as 4.99999 for 5, from
  // being cut to 4.
  const int flashes = static_cast<int>(totalTime / loopTime + 1e-4f);
  Tween(Get<engine::Sprite>())
      .To(engine::kSpriteColor, Color{1, 0, 0}, loopTime)
      .Ease(Ease::Linear)
      .BackAndForth(flashes)
      .OnEnd(this, [this] { object->SetActive(false); });
  // Takes the player's position once and doesn't follow it. Without a player the mark flashes
  // where it is.
  if (const engine::SceneObject* player = engine::Objects().FindByTag("Player"))
    Tween(object).InWorld().MoveTo(player->WorldPosition(), kFlight).Ease(Ease::Linear);
  Tween(object).ScaleTo(1.25f, totalTime - kFlight).Delay(kFlight).Ease(Ease::Linear).BackAndForth(flashes);
}

void NotiChangeColorRedWhite::Disabled() {
  engine::TweensOf(*object).End();  // the pulse outlasts the flashes
  engine::TweensOf(*Get<engine::Sprite>()).End();
  Get<engine::Sprite>()->color = {1, 1, 1};
  object->SetScale(1);
}

DESCRIBE(NotiChangeColorRedWhite, totalTime, loopTime);

void KtSetMainColor::Setup(Color color) {
  for (const char* property : {"_Color", "_EmissionColor"}) Get<Drawer>()->own.Set(property, color);
}

DESCRIBE(KtSetMainColor);

void SetPictureOffset(Drawer& drawer, engine::Vec2 offset) {
  const engine::Vec4 now = drawer.Value("_MainTex_ST");
  drawer.own.Set("_MainTex_ST", engine::Vec4{now.x, now.y, offset.x, offset.y});
}

// Worked out from the time itself instead of added up, so frame rate doesn't matter: a speed of
// 0.5 gives an offset of 5 after ten seconds.
void KtScrollMaterial::Update() { SetPictureOffset(*rend, speed * static_cast<float>(engine::Time().time)); }

DESCRIBE(KtScrollMaterial, rend, speed);

}  // namespace game
