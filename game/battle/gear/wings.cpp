/*
 * Puts the right wing on the ship and lets it act on super mode. WingGameplayManager keeps one
 * inactive copy per wing type and, when the ship changes, switches the worn one off and the new
 * one on. Switching on hooks a WingEntity to the controller's events, and switching off unhooks
 * it. The subclasses add their effect to StartWing or EndWing and call the base version, which
 * spreads or folds the wing.
 */
#include "game/battle/gear/wings.h"

#include "engine/object/pool.h"
#include "engine/object/world.h"
#include "engine/tween/tween.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/state/ships/kt_formulas.h"

namespace game::gear {

using ships::WingType;
namespace WingManager = ships::WingManager;

DESCRIBE(WingEntity, wingType, effect, sound);
DESCRIBE(WingGameplayManager, wingRefs);

void WingEntity::Created() {
  controller = object->GetAbove<PlayerController>();
  // Levels count from 1 and the table from 0. Level 0 is read as 1, and one above kLevels as the
  // highest.
  const int level = std::clamp(WingManager::GetWingLevel(wingType), 1, ships::WingSO::kLevels);
  specialValue = static_cast<float>(WingManager::GetWingSO(wingType)->specialValue[level - 1]);
  restScale = object->Scale().x;
}

void WingEntity::Enabled() {
  // A wing that was switched off while spread would otherwise come back enlarged.
  object->SetScale(restScale);
  FollowSuperMode();
}

void WingEntity::FollowSuperMode() {
  // Both methods are virtual, so the handlers of a subclass run through these same entries.
  controller->StartSuperModeEvent.Add(this, &WingEntity::StartWing);
  controller->endSuperMode.Add(this, &WingEntity::EndWing);
}

void WingEntity::Disabled() {
  if (!controller) return;
  // Covers the early events too, so it also undoes the hooks of a subclass that follows those
  // instead.
  for (auto* event : {&controller->startSuperModeEarly, &controller->StartSuperModeEvent,
                      &controller->endSuperModeEarly, &controller->endSuperMode})
    event->RemoveOwner(this);
}

void WingEntity::StartWing() {
  Spread(1.5f);
  WingManager::IncreaseTimeUseWing(wingType);
}

void WingEntity::EndWing() { Spread(1); }

void WingEntity::Show() {
  Spawn(*effect, {.parent = controller->object, .position = Vec3{}});
  sound.PlaySound();
}

void WingEntity::Spread(float scale) {
  // Measured from the resting scale, not the present one, so repeated calls don't add up: 0.8
  // spreads to 1.2 and folds back to 0.8.
  engine::Tween(object).ScaleTo(restScale * scale, 0.35f).Ease(engine::Ease::OutBack);
}

// --- What each does: frost, a shield, repairs, rage ---

class Wing1 : public WingEntity {
 public:
  void EndWing() override {
    WingEntity::EndWing();
    EnemyManager::FreezeAllEnemy(specialValue);
    Show();
  }
};
DESCRIBE(Wing1);

class Wing2 : public WingEntity {
 public:
  void StartWing() override {
    WingEntity::StartWing();
    Ship()->EnableShield(specialValue);
    Show();
  }
};
DESCRIBE(Wing2);

class Wing3 : public WingEntity {
 public:
  void EndWing() override {
    WingEntity::EndWing();
    const Player& ship = *Player::Instance();
    // The wing folds in any case, but a dead ship gets no health from it.
    if (ship.IsDead()) return;
    // specialValue is a percentage of the maximum: at 100 of 200 health, a value of 15 brings the
    // ship to 130.
    ship.Health->SetHealthCurrent(ship.HealthCurrent() + ship.HealthMax() * specialValue / 100);
    ship.vFxBonusOnPlayer->PlayHealEffect(0.5f);
  }
};
DESCRIBE(Wing3);

// Its bonus must be in place before the guns hear of super mode, and gone before they hear of its end.
class Wing4 : public WingEntity {
 public:
  void StartWing() override {
    WingEntity::StartWing();
    KtFormulas::DmgMultiplyByWing() = specialValue;
    Show();
  }
  void EndWing() override {
    WingEntity::EndWing();
    KtFormulas::DmgMultiplyByWing() = 0;
  }
  void Disabled() override {
    // The multiplier is shared state outside this object. If the wing is taken off during super
    // mode, its EndWing is no longer called, and the bonus would stay.
    KtFormulas::DmgMultiplyByWing() = 0;
    WingEntity::Disabled();
  }

 private:
  void FollowSuperMode() override {
    controller->startSuperModeEarly.Add(this, &Wing4::StartWing);
    controller->endSuperModeEarly.Add(this, &Wing4::EndWing);
  }
};
DESCRIBE(Wing4);

// --- Which wing is worn ---

void WingGameplayManager::Start() {
  PlayerController& controller = *Player::Instance()->playerController;
  firstShip = controller.CurrentShipIndex();
  // Made whatever the player owns, because the tutorial wears it. Nothing is worn yet; that waits
  // for changeShipEarly.
  Place(WingType::WingBase);
  for (const WingType wing : WingManager::GetListWingUsing()) Place(wing);
  controller.changeShipEarly.Add(this, &WingGameplayManager::ChangeWingBasedOnShip);
}

WingAnimation& WingGameplayManager::Place(WingType wing) {
  // The lookup adds an empty entry for a new type, which is filled below; a later call finds the
  // same wing again.
  engine::Ref<WingAnimation>& placed = wingAnims[wing];
  if (!placed) {
    SceneObject& made = Clone(*wingRefs.at(static_cast<size_t>(wing)), {.parent = object, .active = false});
    placed = made.Get<WingAnimation>();
  }
  return *placed;
}

void WingGameplayManager::ChangeWingBasedOnShip(ShipIndex ship) {
  const bool isTutorial = GameManager::Instance()->modePlay == GamePlayMode::Tutorial;
  Wear(isTutorial ? WingType::WingBase : WingManager::GetWingUsingOnShip(ship));
  // Set on the first change to another ship; coming back to the first one does not undo it here.
  if (ship != firstShip) Player::Instance()->playerController->wingSuperTime = WingEntity::SuperTime;
}

void WingGameplayManager::Wear(WingType wing) {
  engine::Ref<WingAnimation>& worn = Player::Instance()->playerController->wingAnim;
  WingAnimation& next = Place(wing);
  // Two ships may carry the same wing; it then stays on and is not started again.
  if (worn.Get() == &next) return;
  // The old wing goes first, so that its hooks and any bonus are gone before the next one is
  // switched on.
  if (worn) worn->object->SetActive(false);
  worn = &next;
  currentWing = wing;
  next.object->SetActive(true);
  next.StartWing();
}

}  // namespace game::gear
