/*
 * Ties the ship's parts together and decides what happens to it as a whole. Hits go to
 * PlayerHealth, which reports back what was taken and when the ship dies; this class then answers
 * with effects, blocks and events. Moving, firing and being hurt are held back by tokens, so
 * several causes can overlap and each ends only its own. Death can be undone by Revival, while a
 * win is final and rules out dying. Battle events arrive only between Enabled and Disabled.
 */
#include "game/battle/player/player.h"

#include "engine/collision/contact.h"
#include "engine/tween/tween.h"
#include "game/app/game_manager.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/run_stats.h"
#include "game/core/game_event_manager.h"
#include "game/core/util/effects.h"
#include "game/core/util/motion.h"
#include "game/state/ships/kt_formulas.h"
#include "game/state/ships/ship_data_manager.h"

namespace game {

using engine::Ease;
using engine::Seconds;
using engine::Tween;
using ParticleSystemExtension::PlayIfExisted;
using ParticleSystemExtension::StopIfExisted;

DESCRIBE(Player, canDie, model, shieldEff, trailFX, transitionFX, bombFX, shakeSign, shieldExpEff, dieFX,
         reviveFX, vfxCollideEnemyBody, vfxHit, flyWinClip, bombClip, sfxDie, shakeHit, shakeDie);

namespace {

bool HasOneHp() { return GameManager::Instance()->modePlay == GamePlayMode::Survivor1HP; }

// A run and its trials, heroic stages and PvP battles set the ship's health themselves.
bool UsesShipStats() {
  const GamePlayMode mode = GameManager::Instance()->modePlay;
  return !IsRun(mode) && mode != GamePlayMode::Heroic && mode != GamePlayMode::PVP;
}

void Show(const engine::Ref<SceneObject>& part, bool on) {
  if (part) part->SetActive(on);
}

}  // namespace

void Player::Created() {
  OSingeton::Created();
  // Makes this object the one that Ship() returns, which the look components use to find the gun.
  Ship() = this;
  Health = Get<PlayerHealth>();
  playerController = Get<PlayerController>();
  AttackComp = Get<PlayerAttack>();
  playerMagnetField = object->GetBelow<PlayerMagneticField>(true);
  vFxBonusOnPlayer = Get<EffectBonusOnPlayer>();
  playerCoinCollector = Get<PlayerItemCollectorEffect>();
  Health->DieAction.Add(this, &Player::Die);
  Health->OnTakedHit.Add(this, &Player::Hit);
  if (HasOneHp()) Health->ChangeHealthMax(1);
  WarpBegan().Add(this, &Player::BeginWarp);
  WarpEnded().Add(this, &Player::EndWarp);
}

void Player::Enabled() {
  GameEventManager::StartListening(KtCommonDatas::LastBossDied, this, &Player::OutliveLastBoss);
  GameEventManager::StartListening(KtCommonDatas::LevelEnterWin, this, &Player::BeginWin);
  GameEventManager::StartListening(KtCommonDatas::LevelWin, this, &Player::FlyOut);
}
// Has to mirror Enabled event for event, or a disabled ship would still be called.
void Player::Disabled() {
  GameEventManager::StopListening(KtCommonDatas::LastBossDied, this, &Player::OutliveLastBoss);
  GameEventManager::StopListening(KtCommonDatas::LevelEnterWin, this, &Player::BeginWin);
  GameEventManager::StopListening(KtCommonDatas::LevelWin, this, &Player::FlyOut);
}

void Player::Start() {
  if (UsesShipStats()) {
    playerController->ChangeShipAction.Add(this, &Player::TakeShipStats);
    // The listener covers later changes; this call covers the ship already in use.
    TakeShipStats(AttackComp->typeShip);
  }
  if (RunStats() && IsRun(GameManager::Instance()->modePlay)) {
    RunStats()->shipChanged.Add(this, &Player::TakeRunStats);
    TakeRunStats();
  }
  // Read after the stats are applied, so that it holds the maximum the battle really starts with.
  Health->OriHealthMax = Health->HealthMax();
}

void Player::GiveUpHullAndGun() {
  // The token is kept and not given back here, and HasGuns reads it. The model has to be told
  // before its own Start, which would otherwise show the hull.
  unarmed = AttackComp->Block();
  model->showsHull = false;
}

void Player::TakeShipStats(ShipIndex ship) {
  ChangeShipMaxHp(ship);
  ChangeShipArmor(ship);
}

void Player::TakeRunStats() {
  // A value of 0 or less keeps the maximum as it is, while the armor is set either way.
  if (RunStats()->InitHP() > 0) Health->ChangeHealthMax(RunStats()->InitHP());
  Health->SetArmor(RunStats()->Armor());
}

void Player::Update() { Adverse.Tick(engine::Time().delta); }

// --- Hits ---

void Player::Touched(const engine::Contact& contact) {
  if (contact.object.tag != "Ebull" || !TakesDamage()) return;
  auto* source = contact.object.GetBelow<IGetDamage>();
  if (!source) return;
  const auto damage = static_cast<float>(source->GetDamage());
  // The source's burst has the last word on whether this contact hurts.
  if (source->burst.Hurts(damage)) Health->TakeDamage(damage);
}

void Player::TakeHit(float damage) {
  if (damage > 0) Health->TakeDamage(damage);
}

void Player::TakeHitInCollision(float damage) {
  // Asks only whether the ship is dead, not whether it is shielded, unlike Touched.
  if (isDie) return;
  TakedHitInCollisionAction.Raise();
  Health->TakeDamage(damage);
  ShowHit(vfxCollideEnemyBody, nextCollisionEffect);
}

void Player::Hit(float taken) {
  if (taken <= 0 || isDie) return;
  model->Flash();
  shakeHit.StartShake();
  ShowHit(vfxHit, nextHitEffect);
}

// A beam hurts in every tick: an effect for each would hide the ship.
void Player::ShowHit(const engine::TemplateRef& effect, double& nextTime) {
  // Allows one effect per quarter second: after one at 10.0, a hit at 10.1 shows none and one at
  // 10.25 does. Body collisions and other hits keep separate times, so neither silences the other.
  if (!effect || engine::Time().time < nextTime) return;
  nextTime = engine::Time().time + 0.25;
  Spawn(*effect, {.inWorld = object->WorldPosition()});
}

void Player::ChangeShipMaxHp(ShipIndex ship) {
  // Checked again here because a change of ship would otherwise lift the single hit point.
  Health->ChangeHealthMax(HasOneHp() ? 1 : KtFormulas::GetShipHPMax(ship.Number()));
}
void Player::ChangeShipArmor(ShipIndex ship) {
  Health->SetArmor(HasOneHp() ? 0 : static_cast<float>(ShipDataManager::GetShipArmor(ship)));
}

// --- The shield lasts until the latest end that was asked for ---

void Player::EnableShield(float seconds) {
  SoundManager::PlaySoundFx("ShipActiveShield");
  const double now = engine::Time().time;
  // Shorter requests don't cut a longer one: 5 seconds asked at 10 last until 15, and 1 more asked
  // at 12 changes nothing. Listeners are then told 3, the time still left, with fractions cut off.
  shieldUntil = std::max(shieldUntil, now + seconds);
  Show(shieldEff, true);
  StartShieldAction.Raise(static_cast<int>(std::max(seconds, static_cast<float>(shieldUntil - now))));
  // A running routine reads the new end by itself; a second one would break the shield twice.
  if (!shield.Running()) shield = Run(Shield());
}

engine::Routine Player::Shield() {
  constexpr float kBreaking = 0.35f;  // it still holds while it breaks
  // Lives as long as the routine, so the ship stays untouchable through every round of the loop
  // and the breaking.
  const engine::Token safe = untouchable.Ask();
  // Asked again after the breaking, because a new shield may have come meanwhile. If one ends at
  // 15 and 2 seconds are asked at 15.2, the loop goes on to 17.2 without a gap in protection.
  while (engine::Time().time < shieldUntil) {
    co_await engine::Until([this] { return engine::Time().time >= shieldUntil; });
    Show(shieldEff, false);
    if (shieldExpEff) Spawn(*shieldExpEff, {.parent = object, .position = Vec3{}});
    co_await Seconds(kBreaking);
  }
}

// --- Death and return ---

void Player::Die() {
  // Keeps a second death from taking new tokens and raising the events twice, and a won battle
  // from being lost.
  if (isDie || won) return;
  isDie = true;
  // Both tokens are kept for Revival, which gives them back.
  standsStill = DisableMove().Ask();
  holdsFire = AttackComp->Block();
  playerMagnetField->DeactivateField();
  model->Break();
  sfxDie.PlaySound();
  shakeDie.StartShake();
  if (dieFX) Spawn(*dieFX, {.inWorld = object->WorldPosition()});
  VibrateManager::Vibrate(1);
  // Leaves time for the death to be seen before rescue is offered.
  After(0.75f, &Player::AskForRescue);
  DieAction.Raise();
  outcomeChanged.Raise();
}

void Player::AskForRescue() {
  if (isDie) GameEventManager::TriggerEvent(KtCommonDatas::ShowSaveMeUI);
}

void Player::Revival(float ofMax) {
  if (!isDie) return;
  // Cleared before the events below, so that their listeners find a living ship.
  isDie = false;
  // A revival within the 0.75 seconds would otherwise be followed by the offer.
  Cancel(&Player::AskForRescue);
  standsStill.End();
  AttackComp->Unblock(holdsFire);
  Health->Revival(ofMax);
  model->Restore();
  if (reviveFX) Spawn(*reviveFX, {.parent = object, .position = Vec3{}});
  EnableShield(kShieldAfterRevival);
  ReviveAction.Raise();
  outcomeChanged.Raise();
}

// --- The end of a battle ---

std::optional<bool> Player::Outcome() const {
  // Counts as won from the last boss's death on, without waiting for the win event. A dead ship
  // falls back to the default answer.
  return isLastBossDead && !isDie ? std::optional(true) : IShip::Outcome();
}

void Player::OutliveLastBoss() {
  isLastBossDead = true;
  // Bullets still in flight can no longer spoil the win.
  DisableTakeDmg();
  outcomeChanged.Raise();
}

void Player::BeginWin() {
  if (isDie || won) return;
  // From here on, Die returns at once.
  won = true;
  DisableTakeDmg();
  playerMagnetField->ActivateField(1);
}

void Player::FlyOut() {
  // Makes sure the win has begun even if its own event didn't come first; otherwise it does
  // nothing.
  BeginWin();
  // A dead ship hasn't won and stays. The token turns away a second call, which would start
  // another flight.
  if (!won || standsStill) return;
  standsStill = DisableMove().Ask();
  holdsFire = AttackComp->Block();
  PlayIfExisted(trailFX.Get());
  flyWinClip.PlaySound();
  // Both moves are measured from this height: from 2 it dips to 1 in 1.25 seconds, then climbs to
  // 17 in one more.
  const float y = object->Position().y;
  engine::Sequence()
      .Append(Tween(object).MoveYTo(y - 1, 1.25f).Ease(Ease::InOutSine))
      .Append(Tween(object).MoveYTo(y + 15, 1).Ease(Ease::OutQuart))
      .Call(this, &Player::HasFlownOut);
}

void Player::HasFlownOut() {
  if (GameManager::Instance()->modePlay == GamePlayMode::TryNow)
    GameManager::Instance()->TryNowEndCallback.Raise();
}

// --- What ails it ---

void Player::SetIceAdverseEffect(float duration) {
  if (isDie) return;
  // Start and end callbacks undo each other, slowing and freezing together. Ice has nothing to do
  // in between, hence the trigger time of 0 and the empty callback.
  Adverse.SetAdverseData(AdverseEffect::Ice, duration, 0,
                         {this, [this] { playerController->StartSlowMove(), model->Freeze(true); }}, {},
                         {this, [this] { playerController->EndSlowMove(), model->Freeze(false); }});
}

void Player::SetPoisonAdverseEffect(float duration, float triggerTime, engine::Callback<> onTrigger) {
  if (isDie) return;
  // Only the look is switched here; what the poison does at each trigger is up to the caller's
  // callback.
  Adverse.SetAdverseData(AdverseEffect::Poison, duration, triggerTime,
                         {this, [this] { model->Poison(true); }}, std::move(onTrigger),
                         {this, [this] { model->Poison(false); }});
}

// --- Shows ---

void Player::ShowBombFX() {
  Show(bombFX, true);
  bombClip.PlaySound();
}

void Player::ShowTransitionFX() { PlayIfExisted(transitionFX.Get()); }

// It trembles and holds its fire while the sky races past.
void Player::BeginWarp(Warp warp) {
  // Kept apart from holdsFire, so that the end of a warp doesn't give back the block of a death or
  // a flight out.
  warps = AttackComp->Block();
  ShowTransitionFX();
  PlayIfExisted(trailFX.Get());
  Tween(model->object).ShakePosition(0.05f, warp.Length(), {.vibrato = 25, .fadeOut = false});
}
void Player::EndWarp() {
  AttackComp->Unblock(warps);
  StopIfExisted(transitionFX.Get());
  StopIfExisted(trailFX.Get());
}

void Player::AddShakeable(engine::Callback<float> handler) {
  playerController->onShake.Add(std::move(handler));
  ShowShakeSign(true);
}
void Player::RemoveShakeable(const engine::Referable* owner) {
  playerController->onShake.RemoveOwner(owner);
  // Other owners may still be listening, so the sign goes by the count that remains.
  ShowShakeSign(playerController->onShake.Count() > 0);
}
void Player::ShowShakeSign(bool on) { Show(shakeSign, on); }

}  // namespace game
