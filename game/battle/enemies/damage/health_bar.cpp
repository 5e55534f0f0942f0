/*
 * Runs two kinds of enemy health bar. For both, SetValue is the way in: it restarts the time on
 * show, or hides the bar at zero, and the update of each frame counts that time down. The first
 * switches its container on and off at once, while the mini bar eases its fill and opacity towards
 * their targets.
 */
#include "game/battle/enemies/damage/health_bar.h"

#include "engine/time/clock.h"

namespace game {

DESCRIBE(BaseHealthBar, Show, Hide, SetValue, NextLayer);
DESCRIBE(EnemyHealthBar, container, core, autoHideWhenStart, timeShowDefault);
DESCRIBE(EnemyHealthBarMini, core, back, drawsWhole, showTimeOrigin, isAutoHide, keepRotationZero);

void EnemyHealthBar::Start() {
  timeShow = timeShowDefault;
  if (autoHideWhenStart) Hide();
}

void EnemyHealthBar::Update() {
  // Cancels the turn of the direct parent: at 30 degrees the bar gets -30 and stays level.
  if (const SceneObject* part = object->Parent()) object->SetAngle(-part->Angle());
  if (!container->IsActive()) return;
  timeShow -= engine::Time().delta;
  if (timeShow <= 0) Hide();
}

void EnemyHealthBar::SetValue(float ratio) {
  if (ratio <= 0) return Hide();
  timeShow = timeShowDefault;
  core->filled = ratio;
  Show();
}

namespace {
constexpr float kFills = 0.1f, kComes = 0.15f, kGoes = 0.2f;  // seconds
}  // namespace

void EnemyHealthBarMini::Created() { offset = object->Position(); }

void EnemyHealthBarMini::Enabled() {
  showTime = showTimeOrigin;
  leaves = false;
  // Places and colours the bar at once, so that it does not appear for a frame where it was last.
  LateUpdate();
}
void EnemyHealthBarMini::Disabled() {
  // The next use starts with a full, transparent bar.
  value = shown = 1;
  alpha = 0;
  moved = {};
}

void EnemyHealthBarMini::SetValue(float ratio) {
  value = std::clamp(ratio, 0.f, 1.f);
  // Any change takes the same time: from 1 to 0.4 the speed is 0.6 / 0.1 = 6 per second, which
  // arrives after 0.1 s.
  fillSpeed = std::abs(value - shown) / kFills;
  if (value <= 0) return Hide();
  Show();
}

void EnemyHealthBarMini::Show() {
  showTime = showTimeOrigin;
  leaves = false;
  object->SetActive(true);
}
void EnemyHealthBarMini::Hide() { leaves = true; }

void EnemyHealthBarMini::LateUpdate() {
  const float delta = engine::Time().delta;
  showTime -= delta;
  if (isAutoHide && showTime <= 0) leaves = true;
  alpha = engine::MoveTowards(alpha, leaves ? 0.f : 1.f, delta / (leaves ? kGoes : kComes));
  shown = engine::MoveTowards(shown, value, delta * fillSpeed);
  const float opacity = drawsWhole || shown < 1 ? alpha : 0;
  if (core) core->filled = shown, core->color.a = opacity;
  if (back) back->color.a = opacity;
  if (const SceneObject* enemy = object->Parent()) {
    keepRotationZero ? object->SetAngle(0) : object->SetWorldRotation({});
    object->SetWorldPosition(enemy->WorldPosition() + offset + moved);
  }
  // Switched off only once it has faded out, as LateUpdate has to run for the fade.
  if (leaves && alpha <= 0) object->SetActive(false);
}

}  // namespace game
