/*
 * Moves the ship by the finger's steps in each frame and measures its velocity in the fixed step.
 * The event for the start of play runs FlyIn, which blocks steering until the ship has reached its
 * height, then frees the guns and later reports the end of the intro. Changes of ship, power and
 * super mode are written to PlayerAttack first and announced by events afterwards, so listeners
 * read the new state there. Created has to fetch that component before any of this runs.
 */
#include "game/battle/player/player_controller.h"

#include "engine/input/input.h"
#include "engine/tween/tween.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/battle/field/constants.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/run_stats.h"
#include "game/battle/player/look/ship_animation.h"
#include "game/battle/player/player_attack.h"
#include "game/battle/player/player_health.h"
#include "game/core/game_event_manager.h"
#include "game/core/time/wait_for_second_cache.h"
#include "game/fx/sound_manager.h"
#include "game/state/ships/equipment/loadout.h"

namespace game {

using engine::Finger;
using engine::Seconds;
using engine::Tween;

DESCRIBE(PlayerController, entryHeight, wingAnim, wingSuperTime, IntroShip, StartSuperMode, LevelBullUp,
         DecreaseLevelBull);

void PlayerController::Created() {
  attack = Get<PlayerAttack>();
  allowSpawnEnemies = GameManager::Instance()->modePlay != GamePlayMode::Tutorial;
}

void PlayerController::Enabled() {
  GameEventManager::StartListening(KtCommonDatas::StartPlayLevel, this, &PlayerController::IntroShip);
}
void PlayerController::Disabled() {
  GameEventManager::StopListening(KtCommonDatas::StartPlayLevel, this, &PlayerController::IntroShip);
}

// Those who start with the ship listen by then.
void PlayerController::Start() { After(0.1f, &PlayerController::PreplayShipAnim); }
void PlayerController::TellShip() {
  changeShipEarly.Raise(attack->typeShip);
  ChangeShipAction.Raise(attack->typeShip);
}

// --- Under the finger ---

void PlayerController::Update() {
  TouchMove();
  // The end is compared in each frame, so a renewed super mode only has to move timeEndSuperMode
  // and no timer has to be cancelled.
  if (attack->super && engine::Time().time > timeEndSuperMode) EndSuperMode();
}

Vec2 PlayerController::WithinReach(Vec2 place) {
  return {std::clamp(place.x, -MAX_MOVE_X, MAX_MOVE_X), std::clamp(place.y, -MAX_MOVE_Y, MAX_MOVE_Y)};
}

// Any finger that is held steers, from where it is, so nobody has to lift his thumb after a pause or a screen
// over the battle. It is measured on the glass, where the ship keeps its place under it.
void PlayerController::TouchMove() {
  const bool waits = object->Position().y < -MAX_MOVE_Y;  // below the screen, to fly in
  // Forgetting the finger here matters: the next one held starts a new drag from its own place,
  // and the ship doesn't jump by what the finger moved in the meantime.
  if (waits || !CanMove() || engine::Time().Paused()) return MouseUp();
  const std::vector<Finger>& fingers = engine::Input::Get().Fingers();
  // A finger that went down in this tick doesn't continue the drag even if its id is the same,
  // because lastFinger belongs to the earlier touch.
  const auto steers = [this](const Finger& one) { return one.held && !one.wentDown && one.id == steering; };
  auto finger = std::ranges::find_if(fingers, steers);
  const bool goesOn = finger != fingers.end();
  if (!goesOn) finger = std::ranges::find_if(fingers, &Finger::held);
  if (finger == fingers.end()) return MouseUp();
  if (goesOn) {
    // 100 interface units are one unit of the world. At a slowRatio of 0.5, a finger step of 50
    // moves the ship by 0.25. Sideways the camera takes back its share of the movement, so the
    // step is enlarged: if it followed by 0.2, a step of 1 would become 1.25.
    Vec2 step = (finger->place - lastFinger) / 100 * (1 - slowRatio);
    step.x /= 1 - Const::cameraFollows;
    object->SetPosition(WithinReach(object->Position().XY() + step));
  }
  // A new finger only sets the starting point and moves nothing in its first tick. The place is
  // stored even when WithinReach cut the step short, so a finger that turns back beyond the edge
  // moves the ship at once.
  steering = finger->id;
  lastFinger = finger->place;
}

void PlayerController::Step() {
  constexpr float kPerStep = 60.f / 50;  // strengths were set for 50 steps a second
  const Vec2 at = object->Position().XY();
  const float before = velocity.x;
  // The first step has no earlier place to compare with and counts as standing still. After that,
  // 0.1 units in a step give a velocity of 0.12.
  velocity = hasMoved ? (at - lastPosition) * kPerStep : Vec2{};
  lastPosition = at;
  hasMoved = true;
  // The product is negative only if the direction flipped between two steps: from 0.12 to -0.06
  // raises 0.18. A stop in between makes it 0 and raises nothing.
  if (before * velocity.x < 0) onShake.Raise(std::abs(before - velocity.x));
}

// --- Into the battle ---

void PlayerController::IntroShip() { Run(FlyIn()); }

engine::Routine PlayerController::FlyIn() {
  constexpr float kFlight = 1.133f;
  engine::Token alone = DisableMove().Ask();
  // This is below -MAX_MOVE_Y, where TouchMove takes the ship as waiting, whatever the block says.
  object->SetPosition({object->Position().x, -8});
  co_await Seconds(0.5f);
  if (WaitScene::instanceExists()) WaitScene::Instance()->HideHoldShowLoading();
  SoundManager::PlaySoundFx("ShipStartFly", 2);
  // The music starts on its own 2 seconds later while the flight goes on. The ship may be gone by
  // then, so the reference is tested first.
  CoroutineUtils::PlayCoroutine(
      [battle = engine::Ref<PlayerController>(this)] {
        if (battle) SoundManager::PlayGameplayMusic();
      },
      2);
  co_await Seconds(0.1f);
  isDoneIntroShip = true;
  const double began = engine::Time().time;
  co_await Tween(object).MoveYTo(entryHeight, kFlight);
  alone.End();
  onDoneIntro.Raise();
  // Waits for what is left of 2.5 seconds since takeoff: about 1.37 after a flight of 1.133.
  // Steering is already free during this time, the guns are not.
  co_await Seconds(static_cast<float>(began + 2.5 - engine::Time().time));
  StartAttack();
  GameEventManager::TriggerEvent(KtCommonDatas::ShowGameplayUI);
  // In the tutorial this is false from Created on, so the routine stays here, with the guns
  // already firing, until it is set.
  co_await engine::Until([this] { return allowSpawnEnemies; });
  co_await Seconds(1.5f);
  GameEventManager::TriggerEvent(KtCommonDatas::ShipFinishAnim);
}

void PlayerController::StartAttack() {
  ShipStartAttackAction.Raise();
  attack->Begin();
}

// --- Its type and strength ---

ShipIndex PlayerController::CurrentShipIndex() const { return attack->typeShip; }

void PlayerController::SelectAnimShip(ShipNumber ship) { attack->typeShip = ship.Index(); }

void PlayerController::ChangeShip(ShipIndex typeShip) {
  if (typeShip == attack->typeShip) return;
  attack->ChangeShipAttack(typeShip);
  TellShip();
  PlayerHealth& health = *Get<PlayerHealth>();
  // Compared after TellShip, so a maximum that listeners have changed counts. A full ship gets
  // whole points, 230.4 becoming 230. For others the same value is set again, which still
  // refreshes the display.
  const bool isFull = health.HealthCurrent() == health.HealthMax();
  health.SetHealthCurrent(isFull ? std::trunc(health.HealthMax()) : health.HealthCurrent());
}

void PlayerController::LevelBullUp(int up) {
  if (attack->levelBullet < attack->MaxLevelBullet()) {
    attack->levelBullet = std::min(attack->levelBullet + up, attack->MaxLevelBullet());
    PowerUpAction.Raise(attack->levelBullet);
  }
  // Raised for a pickup at full power too, although PowerUpAction is not.
  ships::ItemEquippedDataManager::RaiseSkill(ships::ItemSkill::RestoreHPWhenPickedPower);
}

void PlayerController::DecreaseLevelBull(int by) {
  if (attack->levelBullet <= 0) return;
  attack->levelBullet = std::max(0, attack->levelBullet - by);
  PowerUpAction.Raise(attack->levelBullet);
}

// Another start while it runs begins its time anew.
void PlayerController::StartSuperMode() {
  // A restart finds super already true and keeps the power stored at the first start. Only a fresh
  // start copies levelBullet.
  if (!std::exchange(attack->super, true)) attack->powerBeforeSuper = attack->levelBullet;
  superTime = wingSuperTime + (RunStats() ? RunStats()->BoosterSuperDuration() : 0);
  timeEndSuperMode = engine::Time().time + superTime;
  startSuperModeEarly.Raise();
  StartSuperModeEvent.Raise();
  GameEventManager::TriggerIntEvent(EventString::ShowSuperUi, 1);
}

void PlayerController::EndSuperMode() {
  // Cleared before the events, so that listeners who ask for Power() get the collected level
  // again.
  attack->super = false;
  endSuperModeEarly.Raise();
  endSuperMode.Raise();
  GameEventManager::TriggerIntEvent(EventString::ShowSuperUi, 0);
}

}  // namespace game
