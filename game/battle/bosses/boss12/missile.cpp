/*
 * Drives a missile through one of two coroutines, and the warning that goes before a strike.
 * SetUpMetric has to come first, since both ways of flying read the shared config and the speed.
 * StartFly and StartAimShoot each put the missile in place, which arms it, and then run their
 * routine. A touch on the ship can end either flight early. Turning the object off is the common
 * end, and Disabled then clears what the flight left behind.
 */
#include "game/battle/bosses/boss12/missile.h"

#include "engine/draw/properties.h"
#include "engine/object/pool.h"
#include "game/battle/field/ship_facts.h"

namespace game::bosses {

DESCRIBE(Boss12MissileTargetNotification, rendererSmallCrosshair, rendererLargeCrosshair, lineDirectionFrom,
         lineCountdown, durationShowSprite, durationCountdown, countdownStartDistance, easeBlinkSprite,
         sfxStartNotify);
DESCRIBE(Boss12Missile::GeneralConfig, prefabVfxStartFly, prefabVfxTurnFly, sfxStartFly, offsetToTurningPoint,
         offsetToVanishPoint, durationToTurningPoint, durationToVanishPoint, easeMoveToTurningPoint,
         easeMoveToVanishPoint, prefabTargetNotification, prefabVfxExplode, distanceStartFromShootEnd,
         durationShoot, easeShoot, explodeRadius, explodeCheckLayer, sfxStartShoot, sfxExplode,
         shakeOnExplode, levelIncreaseRatePerDifficulty, bulletDamageScale, bulletNumEachLevel,
         bulletBaseSpeedEachLevel);
DESCRIBE(Boss12Missile, shooter, trail, delayDeactive);

// Plays one after the other, so Strike can wait for the whole warning. At the default times it
// takes 1 + 1 + 1 = 3 seconds at speed 1, and 1.5 at speed 2.
RunningTween Boss12MissileTargetNotification::StartNotify(Vec2 position, Vec2 fromDirection,
                                                          bool isShootBulletAfterExplode, float speed) {
  // The last warning left these at full alpha, and the blinks below need to start from nothing.
  for (const Ref<Sprite>& sprite :
       {rendererSmallCrosshair, rendererLargeCrosshair, lineDirectionFrom, lineCountdown})
    sprite->color.a = 0;
  object->SetWorldPosition({position, object->WorldPosition().z});
  // Up points back to where the missile waits, so the countdown mark starts on its side. For a
  // strike straight down, (0, -1), the angle is 90 - 90 = 0.
  object->SetWorldAngle(AngleOf(-fromDirection) - 90);
  lineCountdown->object->SetPosition({0, countdownStartDistance, 0});
  sfxStartNotify.PlaySound();

  const auto blinkIn = [&](const Ref<Sprite>& sprite) -> Tween {
    return Tween(sprite).To(kSpriteAlpha, 1, durationShowSprite / speed).Ease(easeBlinkSprite);
  };
  Tween steps = Sequence().Append(blinkIn(rendererSmallCrosshair));
  // Joined to the small crosshair, so the ring's warning costs no extra time.
  if (isShootBulletAfterExplode) steps.Join(blinkIn(rendererLargeCrosshair));
  const float countdown = durationCountdown / speed;
  return steps.Append(blinkIn(lineDirectionFrom))
      .Append(Tween(lineCountdown).MoveYTo(0.5f, countdown).Ease(Ease::Linear))
      .Join(Tween(lineCountdown).To(kSpriteAlpha, 1, countdown).Ease(Ease::OutExpo));
}

void Boss12Missile::SetUpMetric(float newDamage, float newSpeed, float newDifficulty,
                                SharedConfig newConfig) {
  damage = newDamage, speed = newSpeed, difficulty = newDifficulty;
  config = std::move(newConfig);
}

void Boss12Missile::StartFly(Vec2 startPosition, Vec2 turningPoint, Vec2 vanishPoint) {
  Place(startPosition, turningPoint - startPosition);
  Run(Fly(turningPoint, vanishPoint));
}

Routine Boss12Missile::Fly(Vec2 turningPoint, Vec2 vanishPoint) {
  ShowEffect(config->prefabVfxStartFly);
  config->sfxStartFly.PlaySound();
  const float seconds = config->durationToTurningPoint / speed;
  // Not awaited: it runs beside the move below with the same time and ease, so the missile faces
  // its second leg just as it gets to the turning point.
  Tween(object)
      .InWorld()
      .TurnTo(AngleOf(vanishPoint - turningPoint) - 90, seconds)
      .Ease(config->easeMoveToTurningPoint);
  co_await Tween(object).InWorld().MoveTo(turningPoint, seconds).Ease(config->easeMoveToTurningPoint);
  trail->emitting = true;
  ShowEffect(config->prefabVfxTurnFly);
  co_await Tween(object)
      .InWorld()
      .MoveTo(vanishPoint, config->durationToVanishPoint / speed)
      .Ease(config->easeMoveToVanishPoint);
  object->SetActive(false);
}

void Boss12Missile::StartAimShoot(Vec2 shootEndPosition, Vec2 shootFromDirection,
                                  engine::Callback<Boss12Missile*> onExploded) {
  callbackOnExploded = std::move(onExploded);
  const Vec2 direction = Normalized(shootFromDirection);
  // An end of (0, 0), a direction of (0, -1) and a distance of 5 put it at (0, 5).
  Place(shootEndPosition - direction * config->distanceStartFromShootEnd, direction);
  Run(Strike(shootEndPosition, direction));
}

Routine Boss12Missile::Strike(Vec2 end, Vec2 direction) {
  targetNotification = Spawn(*config->prefabTargetNotification).Get<Boss12MissileTargetNotification>();
  co_await Owned(
      targetNotification->StartNotify(end, direction, config->CheckIsShootBullet(difficulty), speed));
  config->sfxStartShoot.PlaySound();
  trail->emitting = true;
  co_await Tween(object).InWorld().MoveTo(end, config->durationShoot).Ease(config->easeShoot);
  Explode();
  co_await Seconds(delayDeactive);
  object->SetActive(false);
}

void Boss12Missile::Explode() {
  // Cleared first, so the missile that lingers for delayDeactive can't also hit by touch.
  isFlying = false;
  HideWarning();
  config->sfxExplode.PlaySound();
  config->shakeOnExplode.StartShake();
  ShowEffect(config->prefabVfxExplode);
  BlastShip(object->WorldPosition().XY(), config->explodeRadius, config->explodeCheckLayer, damage);
  // The same level test chose the large crosshair, so warning and ring agree. Level 2 by default
  // gives 8 bullets at 1.2 times the speed and a quarter of the damage. The speed list must reach
  // as far as the count list.
  if (const std::optional<size_t> level = config->BulletLevel(difficulty)) {
    FireRing(*shooter, config->bulletNumEachLevel[*level],
             speed * config->bulletBaseSpeedEachLevel.at(*level), damage * config->bulletDamageScale);
  }
  callbackOnExploded(this);
  StopTrail();
}

void Boss12Missile::Touched(const Contact& contact) {
  if (!isFlying || contact.object.tag != "Player") return;
  if (Ship()) Ship()->TakeHit(std::trunc(damage));
  ShowEffect(config->prefabVfxExplode);
  // Told before the object goes off, because Disabled empties the callback.
  callbackOnExploded(this);
  object->SetActive(false);
}

// Dropping the callback keeps a cancelled strike silent and stops a later flight from reporting to
// an old attack.
void Boss12Missile::Disabled() {
  isFlying = false;
  callbackOnExploded = {};
  HideWarning();
}

void Boss12Missile::Place(Vec2 at, Vec2 heading) {
  object->SetWorldPosition({at, object->WorldPosition().z});
  object->SetWorldAngle(AngleOf(heading) - 90);
  // Cleared after the jump, so no streak is drawn from the place where it last was.
  StopTrail();
  isFlying = true;
}

void Boss12Missile::ShowEffect(const TemplateRef& effect) const {
  if (effect) Spawn(*effect, {.inWorld = object->WorldPosition()});
}

void Boss12Missile::HideWarning() {
  // A launch has no warning, and a strike comes here twice, from Explode and from Disabled.
  if (targetNotification) targetNotification->HideNotify();
}

void Boss12Missile::StopTrail() {
  trail->Clear();
  trail->emitting = false;
}

}  // namespace game::bosses
