#include "game/battle/enemies/damage/health_bar.h"

#include "engine/time/clock.h"

namespace game {

DESCRIBE(BaseHealthBar, Show, Hide, SetValue, NextLayer);
DESCRIBE(EnemyHealthBar, core, back, timeShowDefault, isAutoHide);

namespace {
constexpr float kFills = 0.1f, kComes = 0.15f, kGoes = 0.2f;  // seconds
}  // namespace

void EnemyHealthBar::Created() { offset = object->Position(); }

void EnemyHealthBar::Enabled() {
  timeShow = timeShowDefault;
  leaves = false;
  LateUpdate();
}
void EnemyHealthBar::Disabled() {
  value = shown = 1;
  alpha = 0;
  moved = {};
}

void EnemyHealthBar::SetValue(float ratio) {
  value = std::clamp(ratio, 0.f, 1.f);
  fillSpeed = std::abs(value - shown) / kFills;
  if (value <= 0) return Hide();
  // A full one has nothing to tell.
  if (value < 1 || !isAutoHide) Show();
}

void EnemyHealthBar::Show() {
  timeShow = timeShowDefault;
  leaves = false;
  object->SetActive(true);
}
void EnemyHealthBar::Hide() { leaves = true; }

void EnemyHealthBar::LateUpdate() {
  const float delta = engine::Time().delta;
  timeShow -= delta;
  if (isAutoHide && timeShow <= 0) leaves = true;
  alpha = engine::MoveTowards(alpha, leaves ? 0.f : 1.f, delta / (leaves ? kGoes : kComes));
  shown = engine::MoveTowards(shown, value, delta * fillSpeed);
  if (core) core->filled = shown, core->color.a = alpha;
  if (back) back->color.a = alpha;
  if (const SceneObject* enemy = object->Parent()) {
    object->SetWorldRotation({});
    object->SetWorldPosition(enemy->WorldPosition() + offset + moved);
  }
  if (leaves && alpha <= 0) object->SetActive(false);
}

}  // namespace game
