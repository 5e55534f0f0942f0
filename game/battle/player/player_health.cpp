/*
 * Keeps the health between 0 and its maximum. A hit is scaled, offered to AbsorbHit and then taken
 * off through ChangeHealthCurrent, which also serves healing. A dead ship ignores hits, healing
 * and set values; only Revival and ChangeHealthMax still reach its health.
 */
#include "game/battle/player/player_health.h"

#include "engine/object/palette.h"
#include "game/battle/field/damage_numbers.h"
#include "game/battle/field/event_names.h"
#include "game/battle/player/player.h"
#include "game/core/game_event_manager.h"
#include "game/core/util/motion.h"
#include "game/fx/sound_manager.h"

namespace game {

DESCRIBE(PlayerHealth, healthMax);

namespace {
constexpr float kLow = 0.2f;
constexpr int kHeavy = 3;  // vibration
}  // namespace

Player& PlayerHealth::Ship() const { return *Get<Player>(); }

float PlayerHealth::TakedDamageScale() const {
  float scale = 1;
  for (const auto& [id, value] : modifiers) scale *= value;
  return scale;
}

void PlayerHealth::TakeDamage(float damage) {
  Player& ship = Ship();
  if (ship.IsDead()) return;
  const engine::Ref<IDamageNumbers> numbers = DamageNumbers();
  const Vec3 at = object->WorldPosition();
  if (!ship.CanTakeDamage()) {
    if (numbers) numbers->SpawnCustomText("block", engine::Palette::Of("item.common"), at + Vec3{0, 0.75f});
    OnTakedHit.Raise(0);
    return;
  }
  // Modifiers multiply and armor divides: a hit of 100 with a modifier of 0.8 and 60 armor takes
  // 100 * 0.8 / 1.6 = 50.
  float taken = TakedDamageScale() * damage / Hardness();
  if (taken > 0) {
    AbsorbHit.Raise(taken);
    // Listeners got the number by reference and may have used it up. Then health, sound and hurt
    // image are left out.
    if (taken <= 0) return OnTakedHit.Raise(0);
  }
  ChangeHealthCurrent(-taken);
  SoundManager::PlayShipHitSFX();
  GameEventManager::TriggerEvent(KtCommonDatas::ShowHurtImg);
  if (numbers) {
    const Vec2 aside = engine::App().showRandom.InCircle(0.75f);
    // Only the number shown is limited: a loss of 0.4 reads 1, but the health falls by 0.4.
    numbers->SpawnTextDamageShip(static_cast<int>(std::clamp(taken, 1.f, 10000.f)),
                                 at + Vec3{aside.x, std::abs(aside.y)});
  }
  OnTakedHit.Raise(taken);
}

void PlayerHealth::ChangeHealthCurrent(float by) {
  if (Ship().IsDead()) return;
  const bool hadSome = current > 0;
  current = std::clamp(current + by, 0.f, healthMax);
  Changed();
  if (by < 0) Hurt.Raise();
  // Health is read again because Hurt has just run. A ship that can't die stays at 0 without
  // DieAction.
  if (current > 0 || !Ship().canDie) return;
  if (hadSome) VibrateManager::Vibrate(kHeavy);
  DieAction.Raise();
}

void PlayerHealth::ChangeHealthCurrentByRatio(float ofMax) {
  ChangeHealthCurrent(std::trunc(healthMax * ofMax));
}

void PlayerHealth::SetHealthCurrent(float to) {
  if (Ship().IsDead()) return;
  current = std::clamp(to, 0.f, healthMax);
  Changed();
  if (current <= 0) DieAction.Raise();
}

void PlayerHealth::ChangeHealthMax(float to) {
  // 100 of 200 become 150 of 300. If the new maximum is below the present health, the ship is
  // full: 100 of 200 become 80 of 80. Ratio() needs the old maximum, so healthMax is written last.
  current = current > to || current == healthMax ? to : Ratio() * to;
  healthMax = to;
  Changed();
}

void PlayerHealth::Revival(float ofMax) {
  // Written directly, since SetHealthCurrent would refuse a ship that is still dead.
  current = std::min(healthMax * ofMax, healthMax);
  Changed();
}

void PlayerHealth::Changed() {
  GameEventManager::TriggerEvent(KtCommonDatas::UpdateShipHealthUI);
  const bool low = current <= healthMax * kLow;
  if (low && isLow) return;
  isLow = low;
  LowHp.Raise(low);
}

}  // namespace game
