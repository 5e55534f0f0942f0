/*
 * Gives special enemies' projectiles and beams their behaviour: eggs that burst at a random height
 * or on touch, bombs that warn before they go off, acid that poisons or burns, and a beam's
 * picture. Each component restarts its state or timers in Enabled, so an object can be switched
 * off and used again. Damage to the ship goes through HurtShipIn for areas, or through a poison
 * effect for the acid bullet; the beam here only draws.
 */
#include "game/battle/enemies/special/projectiles.h"

#include "engine/draw/properties.h"
#include "engine/tween/tween.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"
#include "game/fx/sound_manager.h"

namespace game {

using engine::Probe;
using engine::Seconds;
using engine::Tween;

DESCRIBE(Egg, explosion, rorateTarget, rotateSpeed, shotHard, shotCrazy, Explode);
DESCRIBE(ExplodeBullet, renderer, fishEyeUvAmount);
DESCRIBE(AxitBullet);
DESCRIBE(AxitMovingPool, trailParticle, mainParticle, collider);
DESCRIBE(AxitPool, radius, dmg, timeOut);
DESCRIBE(Laser);

// --- The falling egg ---

void Egg::Enabled() {
  const engine::Rect view = SpecialEnemyHelper::View();
  allow = true;
  // For a view 10 high with its bottom at -5, the egg bursts somewhere between -4 and 0.
  posYToExplode = view.y + Rules().Range(1.f, view.height / 2);
}

void Egg::Update() {
  // The turn below is a fixed amount per tick and not scaled by time, so a pause has to be caught
  // here.
  if (!allow || engine::Time().Paused()) return;
  if (rorateTarget) rorateTarget->SetAngle(rorateTarget->Angle() + rotateSpeed);
  if (object->WorldPosition().y <= posYToExplode) Run(Burst());
}

engine::Routine Egg::Burst() {
  // Cleared before the wait, or Update would start another burst on each tick of the 0.1 seconds
  // that the egg stays active.
  allow = false;
  Explode();
  co_await Seconds(0.1f);
  object->SetActive(false);
}

void Egg::Explode() {
  const int damage = Get<BulletEnemy>()->damage;
  SoundManager::PlaySoundFx("Teleport", 0.5f);
  SpecialEnemyHelper::Show(explosion, object->WorldPosition());
  const TrialModePlay difficulty = GameManager::Instance()->trialModePlay;
  for (const auto& [shot, from] :
       {std::pair{shotHard, TrialModePlay::HARD}, {shotCrazy, TrialModePlay::CRAZY}}) {
    // This relies on the order of the difficulty values: CRAZY fires both shots, HARD only the
    // first. A shot that is not set is skipped.
    if (!shot || difficulty < from) continue;
    shot->SetDamage(damage);
    shot->Shot();
  }
  SpecialEnemyHelper::HurtShipIn(Probe::Circle(object->WorldPosition().XY(), 1), static_cast<float>(damage));
}

// --- The swelling bomb ---

void ExplodeBullet::Enabled() {
  // Undoes what an earlier use left behind, as the swelling ends at scale 1.25.
  object->SetScale(1);
  SetShake(false);
  cor = Run(Delay());
}

engine::Routine ExplodeBullet::Delay() {
  constexpr float kWarns = 1.5f;
  co_await Seconds(0.1f);
  // Read only after the short wait, so values given to the bullet right after it was enabled still
  // count. With fewer than two values there is no warning.
  const std::vector<float>& delays = Get<MGEBull>()->explodeDelayRange;
  if (delays.size() < 2) co_return;
  // With 4 as the second value it waits 2.5 seconds more, swells for 1.5 and trembles in the last
  // 0.75. At 1.5 or less the swelling starts at once.
  if (delays[1] > kWarns) co_await Seconds(delays[1] - kWarns);
  Tween(object).ScaleTo(1.25f, kWarns).Ease(engine::Ease::InOutQuad);
  co_await engine::NextTick();
  co_await Seconds(kWarns / 2);
  SetShake(true);
  Tween(renderer).To(engine::MaterialFloat("_BulgeAmount"), fishEyeUvAmount, kWarns / 2).Id("ExplodeBullet");
}

void ExplodeBullet::Disabled() {
  BrinBullet::Disabled();
  if (!engine::App().Closing()) SoundManager::PlaySoundFx("Teleport", 0.5f);
}

// A haze costs a copy of the picture, so it is drawn only while it trembles.
void ExplodeBullet::SetShake(bool on) {
  renderer->SetEnabled(on);
  // Set to zero either way, so the tween that follows switching it on starts from an undistorted
  // picture.
  renderer->own.Set("_BulgeAmount", 0.f);
}

// --- Acid ---

void AxitBullet::Touched(const Contact& contact) {
  if (contact.object.tag != "Player" || !Ship()) return;
  // Divided as a float, so 10 damage gives about 3.33 a tick and not 3. The callback holds its own
  // copy, as the poison can outlast the bullet.
  const float tick = static_cast<float>(object->GetAbove<BulletEnemy>()->damage) / 3;
  Ship()->SetPoisonAdverseEffect(3, 1, {&Ship()->Object(), [tick] { Ship()->TakeHit(tick); }});
}

void AxitMovingPool::DoJumpMoveTo(Vec3 des, float time) {
  Tween(object).InWorld().JumpTo(des.XY(), 0.5f, 1, time).OnEnd(this, [this] { SetLanded(true); });
}

void AxitMovingPool::SetLanded(bool landed) {
  trailParticle->SetActive(!landed);
  mainParticle->SetActive(landed);
  collider->SetEnabled(landed);
}

void AxitPool::Enabled() {
  // The interval belongs with the 10 passed to TickDamage in Check: ten checks a second share out
  // one second's damage, so change both together.
  Every(0.1f, &AxitPool::Check, engine::TimeKind::Game, 0);
  After(timeOut, &AxitPool::Dry);
}

void AxitPool::Check() {
  SpecialEnemyHelper::HurtShipIn(Probe::Circle(object->WorldPosition().XY(), radius / 2),
                                 SpecialEnemyHelper::TickDamage(dmg, 10));
}

// --- The beam ---

void Laser::Created() {
  line = Get<engine::Line>();
  sprite = Get<engine::Sprite>();
  SetScroll(1);
}

void Laser::Enabled() {
  // Places the line at once, so it does not show its old points before the first regular update.
  Update();
  if (!sprite) return;
  Tween(sprite)
      .To(&engine::Sprite::color, engine::Color{1, 0, 0}, 0.2f)
      .Ease(engine::Ease::Linear)
      .BackAndForth();
}

void Laser::Disabled() {
  if (!sprite) return;
  // The blinking ends before the colour is reset, or it could write over the default colour.
  engine::TweensOf(*sprite).End();
  sprite->color = {};
}

void Laser::SetEndLaserPoint(Vec3 to) {
  // The line's points are in the object's own space: it starts at the origin, and the world
  // position is converted.
  if (line) line->points = {Vec3{}, object->ToLocal(to)};
}

void Laser::SetScroll(float picturesASecond) {
  if (line) line->scroll = picturesASecond;
}

}  // namespace game
