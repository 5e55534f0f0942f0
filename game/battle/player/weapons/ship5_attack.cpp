/*
 * Each frame compares whether the beam may burn with whether it is lit, so a fire block, a warp or
 * a change of super mode puts it out and it relights by itself. While it burns, Update finds its
 * end and deals the damage; LateUpdate then moves the drawn end there and runs both timers down.
 * The side volleys share the beam's conditions and strength, but do not need it to hit anything.
 */
#include "game/battle/player/weapons/ship5_attack.h"

#include "engine/collision/collisions.h"
#include "game/battle/field/catches_hits.h"
#include "game/battle/field/enemy_facts.h"
#include "game/battle/field/meteorite_facts.h"
#include "game/core/constants.h"
#include "game/core/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"
#include "game/state/ships/kt_formulas.h"

namespace game {

using engine::Tween;

DESCRIBE(Ship5Attack, critRatio, laserSpeed, timeDmgCD, laserTrans, lines, startEffs, endEffs, xRangeOrigin,
         subBulletNums, leftGuns, rightGuns, subBulletSpeed, subBulletTimeCD, audioSource, laserClip,
         laserSuperClip, volume, volumeSuper);

void Ship5Attack::Created() {
  ShipWeapon::Created();
  muzzleSize = startEffs->object->Scale().x;
  impactSize = endEffs->object->Scale().x;
  subLaserTimeCDRuntime = Rules().Range(0.f, subBulletTimeCD);
  WarpBegan().Add(this, [this](Warp) { inWarp = true; });
  WarpEnded().Add(this, [this] { inWarp = false; });
  GameEventManager::StartListening(EventString::PausedGameplay, this, &Ship5Attack::OpenPause);
  GameEventManager::StartListening(EventString::ResumedGameplay, this, &Ship5Attack::ClosePause);
}

void Ship5Attack::Enabled() {
  started = static_cast<bool>(shipComp);  // a wingman says when it is in place
  // Cleared before the base call, which refreshes the power and would widen a beam still marked as
  // lit.
  isFire = false;
  SetEnd({});
  ShipWeapon::Enabled();
}

void Ship5Attack::Update() {
  const bool allowed = started && !IsBlocked() && !inWarp && !rearm.Running();
  if (allowed != isFire) allowed ? LightBeam() : PutOutBeam();
  if (!isFire || engine::Time().Paused()) return;
  Scan();
  FireSideVolley();
}

void Ship5Attack::LateUpdate() {
  const float seconds = engine::Time().delta;
  // Covers a share of the gap: at speed 30 a frame of 1/60 second closes half of it. From 1/30
  // second on the cap makes the end land on its target instead of overshooting.
  if (isFire) SetEnd(currentHitPos + (targetHitPos - currentHitPos) * std::min(1.f, seconds * laserSpeed));
  if (timeDmgCDRuntime > 0) timeDmgCDRuntime -= seconds;
  if (subLaserTimeCDRuntime > 0) subLaserTimeCDRuntime -= seconds;
}

// --- Power ---

void Ship5Attack::RefreshBulletByLevel(int level) {
  subBulletTimeCD = KtFormulas::kShip5SubBulletTimeCD.at(level);
  const float stronger = IsOwnSuper() ? 1.35f : 1;  // makes up for the time without a beam
  // Damage per tick, scaled by the tick's length. With timeDmgCD at 0.2 a normal tick deals 0.2 *
  // 10 = 2 times the ship's damage; in super mode it is 1.35 * 0.133 * 10 = 1.8 times, but 1.5
  // times as often.
  mainDamage = stronger * DamageTick() * 10 * ShipDamage(ShipIndex(4), OrSuper(level));
  for (ShipGunBarrel& gun : leftGuns) gun.Setup(mainDamage * 0.5f, subBulletSpeed, 1);
  for (ShipGunBarrel& gun : rightGuns) gun.Setup(mainDamage * 0.5f, subBulletSpeed, 1);
  beamScale = KtFormulas::kShip5BullMainScale[level];
  if (isFire && !rearm.Running()) WidenTo(beamScale, 0);
  Tween(startEffs->object).ScaleTo(beamScale * muzzleSize, 1);
  endEffs->object->SetScale(impactSize * KtFormulas::kShip5ExpEffScale[level]);
}

// The beam goes out when super mode starts or ends, and comes back with its new strength.
void Ship5Attack::BeginRearm() {
  rearm.Stop();
  rearm = Run(Rearm());
}
// Update keeps the beam out while this runs, 0.85 seconds in all. The refresh waits until the beam
// has narrowed, and LightBeam repeats it on the return.
Routine Ship5Attack::Rearm() {
  co_await engine::Seconds(0.25f);
  RefreshBulletByCurrentLevel();
  co_await engine::Seconds(0.6f);
}

// --- The beam ---

void Ship5Attack::DisableLaser() {
  started = false;
  if (isFire) PutOutBeam();
}

void Ship5Attack::DisableFire() {
  DisableLaser();
  OpenPause();
}

void Ship5Attack::LightBeam() {
  // Set before the refresh, which widens only a lit beam. Without the cancel, relighting within
  // 0.2 seconds of going out would let the pending reset pull the end back to zero.
  isFire = true;
  Cancel(&Ship5Attack::ResetEnd);
  RefreshBulletByCurrentLevel();
  startEffs->Play();
  audioSource->clip = IsOwnSuper() ? laserSuperClip : laserClip;
  audioSource->Play();
  FadeLoop(LoopVolume(), 0.5f);
}

void Ship5Attack::PutOutBeam() {  // its lens goes on glowing
  isFire = false;
  WidenTo(0, 0.2f);
  After(0.2f, &Ship5Attack::ResetEnd);
  FadeLoop(0, 0.35f);
}

// Three rays, in the middle and at both edges: the lowest hit ends the beam, the earlier ray if they tie.
void Ship5Attack::Scan() {
  const Vec3 from = object->WorldPosition();
  const float top = UIPosToWorld::Get().yMax;
  Vec3 end{from.x, top + 2};
  engine::Hit chosen;
  for (const float side : {0.f, 1.f, -1.f}) {
    const float x = from.x + side * xRangeOrigin * beamScale;
    if (from.y >= top) break;
    const engine::Hit hit =
        engine::Colliders().First(engine::Probe::Line({x, from.y}, {x, top}), Layers::EnemyAndTrapMask());
    if (!hit || hit.point.y >= end.y) continue;
    chosen = hit;
    end.y = hit.point.y;
  }
  // World height turned into laserTrans's space: an end at 8, with laserTrans at 2 and a scale of
  // 2, gives 3. A hit below laserTrans gives 0.
  targetHitPos = {0, std::max(0.f, end.y - laserTrans->WorldPosition().y) / laserTrans->WorldScale().y};
  if (!chosen) return;
  endEffs->object->SetWorldPosition(end);
  if (!endEffs->Playing() || engine::Time().tick % 3 == 0) endEffs->Play();
  Burn(*chosen.collider->object, end);
}

void Ship5Attack::Burn(SceneObject& touched, Vec3 at) {
  if (timeDmgCDRuntime > 0) return;
  auto* target = touched.Get<ITakeDamage>();
  auto* shield = touched.Get<ICatchesHits>();
  if (!shield && (!target || target->IsBlockDamage())) return;
  // Reached only with something to hurt, so a blocked target uses up no tick. LateUpdate stops
  // counting once the timer is at or below zero, so less than a frame is carried over: from -0.01,
  // a tick of 0.2 waits 0.19.
  timeDmgCDRuntime += DamageTick();  // what a tick is late counts for the next one
  if (shield) return shield->CatchHit(mainDamage, at);
  const float damage = Hit(*target, mainDamage, critRatio / 100, at).damage;
  if (touched.Awake() && touched.Get<IMeteorite>() && !touched.Get<IEnemy>())
    target->TakedDamageOnEntity(damage * 0.5f);
}

void Ship5Attack::SetEnd(Vec3 to) {
  currentHitPos = to;
  for (const auto& line : lines) line->points.at(1) = to;
}
void Ship5Attack::WidenTo(float factor, float seconds) {
  for (const auto& line : lines)
    Tween(line).To(&engine::Band::widthFactor, factor, seconds).Ease(engine::Ease::Linear);
}

// --- Side barrels ---

void Ship5Attack::FireSideVolley() {
  if (subLaserTimeCDRuntime > 0) return;
  subLaserTimeCDRuntime = subBulletTimeCD;
  // Both lists need as many barrels as the largest count here, so at least three for super mode;
  // at() throws beyond the end.
  const int pairs =
      ShipDataRuntimeProvider::IsSuper() ? 3 : subBulletNums.at(ShipDataRuntimeProvider::PowerCurrent());
  for (int i = 0; i < pairs; ++i) {
    leftGuns.at(i).Fire();
    rightGuns.at(i).Fire();
  }
}

// --- Sound. Its switch acts on the loop through its sound group ---

void Ship5Attack::FadeLoop(float to, float seconds) {
  Tween(audioSource).To(engine::kSourceVolume, to, seconds);
}
void Ship5Attack::ClosePause() {
  if (isFire && object->Awake()) audioSource->Play();
}

}  // namespace game
