/*
 * Sizes, plays and fades the effects that the weapon controls. The circle's fade is apart from the
 * slash effects: Play leaves it alone, and `hidden` records which way it last went.
 */
#include "game/battle/player/weapons/ship8_effects.h"

namespace game {

using engine::Tween;

DESCRIBE(SlashFindingShip8Config, vfxs, circle, showCircleDelay);
DESCRIBE(SuperVFXShip8Config, magicCircleVFX, particleSystems, SetTime, Play);

void SlashFindingShip8Config::SetSize(float size) {
  Tween(vfxs.at(0)->object).ScaleTo(engine::Vec3{10 * size, 10 * size, 1}, 0.5f);
  Tween(circle->object).ScaleTo(engine::Vec3{kCircleScale * size, kCircleScale * size, 1}, 0.5f);
}

void SlashFindingShip8Config::Play() {
  for (const auto& effect : vfxs) effect->Play();
}

void SlashFindingShip8Config::ShowCircle() {
  hidden = false;
  FadeCircle(0.15f, 0.5f, showCircleDelay);
}
void SlashFindingShip8Config::HideCircle() {
  hidden = true;
  FadeCircle(0, 0.1f, 0);
}

void SlashFindingShip8Config::FadeCircle(float to, float seconds, float delay) {
  // The running fade ends first, or two would write the circle's colour at once.
  fade.End();
  fade = Tween(circle).To(&engine::Sprite::color, circle->color.WithAlpha(to), seconds).Delay(delay);
}

void SlashFindingShip8Config::Disabled() {
  // Marked as hidden along with the clear colour, so the next SetCircle(false) sees a change and
  // fades the circle in again.
  hidden = true;
  fade.End();
  if (circle) circle->color.a = 0;
}

void SuperVFXShip8Config::SetTime(float seconds) {
  magicCircleVFX->SetLife(seconds);
  // The particle systems get half the time of the magic circle: 4 seconds for 8.
  for (const auto& effect : particleSystems) effect->SetSeconds(seconds * 0.5f);
}

void SuperVFXShip8Config::Play() {
  magicCircleVFX->Play();
  for (const auto& effect : particleSystems) effect->Play();
}

}  // namespace game
