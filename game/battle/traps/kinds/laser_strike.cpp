/*
 * Plays a strike as one routine of two phases, first the warning and then the beam, each drawn by
 * its own LaserStateConfig. The collider is on only during the second phase, so the marked lane
 * does no harm before that. Disabled puts both looks and the collider out, whatever phase was
 * reached.
 */
#include "game/battle/traps/kinds/laser_strike.h"

#include "engine/object/pool.h"
#include "game/battle/field/danger_zone.h"

namespace game::traps {

DESCRIBE(LaserStateConfig, enableSceneObject, line, widthMultiplier, widthCurve, alphaCurve, sfxOnStart,
         baseWidth);
DESCRIBE(TrapLaserStrike, width, notifyState, durationNotify, shootState, durationShoot, shootShaking,
         prefabEffectAfterShoot, collider);

// Without a line this does nothing, so Deactivate may be called on a look that has none.
void LaserStateConfig::Show(bool shown) const {
  if (!line) return;
  if (enableSceneObject) return line->object->SetActive(shown);
  line->SetEnabled(shown);
}

void LaserStateConfig::Activate(float width) {
  Show(true);
  // UpdateLook below works from this width, so it must be set first. Drawing progress 0 at once
  // keeps the end of an earlier run from showing.
  baseWidth = width;
  // The zone takes a radius, so a lane 2 wide gets 1.
  if (auto* danger = line->Get<DangerZone>()) danger->radius = width / 2;
  sfxOnStart.PlaySound();
  UpdateLook(0);
}

void LaserStateConfig::UpdateLook(float progress) const {
  UpdateWidth(progress);
  UpdateAlpha(progress);
}

void LaserStateConfig::UpdateWidth(float progress) const {
  constexpr float kInterfaceUnits = 100;
  // A width of 1.5 with a multiplier of 1 and a curve value of 0.5 gives 75. The multiplier alters
  // only the look, not the collider.
  line->width = widthMultiplier * baseWidth * widthCurve(progress) * kInterfaceUnits;
}

void TrapLaserStrike::SetUp(const TrapData& data, TrapCallback onDisabled, bool start) {
  TrapGeneralBase::SetUp(data, std::move(onDisabled), false);
  if (HasBlock(data, 0, FLOAT_NUM_PARAMS)) {
    width = data.paramsFloat[FLOAT_WIDTH];
    durationNotify = data.paramsFloat[FLOAT_NOTIFY_DURATION];
    durationShoot = data.paramsFloat[FLOAT_SHOOT_DURATION];
  }
  Place(data);
  collider->SetEnabled(false);
  if (start) StartMove();
}

void TrapLaserStrike::StartMove() {
  collider->SetEnabled(false);
  Run(Strike());
}

Routine TrapLaserStrike::Strike() {
  currentState = State::NOTIFY;
  co_await PlayPhase(notifyState, durationNotify);
  currentState = State::SHOOT;
  // The beam runs along x, so its width is the collider's y; it is set before the collider goes
  // on, so that no old width counts.
  collider->size.y = width;
  collider->SetEnabled(true);
  TessarCameraExtension::ShakePosition(nullptr, shootShaking);
  co_await PlayPhase(shootState, durationShoot);
  collider->SetEnabled(false);
  if (prefabEffectAfterShoot)
    engine::Spawn(*prefabEffectAfterShoot,
                  {.angle = object->WorldAngle(), .inWorld = object->WorldPosition()});
  Explosion();
}

// It lasts at least one tick.
Routine TrapLaserStrike::PlayPhase(LaserStateConfig& look, float seconds) {
  const double start = engine::Time().time;
  look.Activate(width);
  while (true) {
    co_await engine::NextTick();
    const auto passed = static_cast<float>(engine::Time().time - start);
    // Leaving before the division means that a length of 0 never divides. With 0.5 seconds and
    // ticks of 0.2, the look is drawn at 0.4 and 0.8, then the phase ends.
    if (passed >= seconds) break;
    look.UpdateLook(passed / seconds);
  }
  look.Deactivate();
}

void TrapLaserStrike::Disabled() {
  currentState = State::NONE;
  notifyState.Deactivate();
  shootState.Deactivate();
  if (collider) collider->SetEnabled(false);
  TrapGeneralBase::Disabled();
}

}  // namespace game::traps
