// Ship 5's laser: a beam up to the first enemy, which hurts it at a fixed rate, and volleys from side
// barrels.
#include "engine/collision/collisions.h"
#include "engine/draw/line.h"
#include "engine/particles/effect.h"
#include "engine/sound/sound_source.h"
#include "game/battle/field/enemy_facts.h"
#include "game/battle/field/meteorite_facts.h"
#include "game/battle/player/weapons/ship_gun_barrel.h"
#include "game/battle/player/weapons/ship_weapon.h"
#include "game/core/constants.h"
#include "game/core/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"
#include "game/state/ships/kt_formulas.h"

namespace game {

using engine::Tween;

class Ship5Attack : public ShipWeapon {
 public:
  float critRatio = 5;    // percent
  float laserSpeed = 30;  // how quickly the beam's end follows
  float timeDmgCD = 0.2f;
  engine::Ref<SceneObject> laserTrans;  // the beam's points are in its space
  std::vector<engine::Ref<engine::Line>> lines;
  engine::Ref<engine::Effect> startEffs, endEffs;  // at the muzzle, and where the beam hits
  float xRangeOrigin = 0.1f;                       // half the width that hits, at scale 1
  std::array<int, 17> subBulletNums{};             // pairs of side barrels, by power
  std::vector<ShipGunBarrel> leftGuns, rightGuns;
  float subBulletSpeed = 15, subBulletTimeCD = 2;
  engine::Ref<engine::SoundSource> audioSource;
  Name laserClip, laserSuperClip;
  float volume = 1, volumeSuper = 1;

  void Fire() override { started = true; }

  void RefreshBulletByLevel(int level) override {
    subBulletTimeCD = KtFormulas::kShip5SubBulletTimeCD.at(level);
    mainDamage = DamageTick() * 10 * ShipDamage(ShipIndex(4), OrSuper(level));
    for (ShipGunBarrel& gun : leftGuns) gun.Setup(mainDamage * 0.5f, subBulletSpeed, 1);
    for (ShipGunBarrel& gun : rightGuns) gun.Setup(mainDamage * 0.5f, subBulletSpeed, 1);
    beamScale = KtFormulas::kShip5BullMainScale[level];
    if (isFire) WidenTo(beamScale, 0);
    Tween(startEffs->object).ScaleTo(beamScale * muzzleSize, 1);
    endEffs->object->SetScale(impactSize * KtFormulas::kShip5ExpEffScale[level]);
  }
  void RefreshBulletByCurrentLevel() override {
    RefreshBulletByLevel(IsOwnSuper() ? kSuperLevel : ShipDataRuntimeProvider::PowerCurrent());
  }
  void RefreshWhenSuper() override { BeginRearm(); }
  void RefreshWhenEndSuper() override { BeginRearm(); }

  void Created() override {
    ShipWeapon::Created();
    muzzleSize = startEffs->object->Scale().x;
    impactSize = endEffs->object->Scale().x;
    subLaserTimeCDRuntime = Rules().Range(0.f, subBulletTimeCD);
    WarpBegan().Add(this, [this](Warp) { inWarp = true; });
    WarpEnded().Add(this, [this] { inWarp = false; });
    GameEventManager::StartListening(EventString::PausedGameplay, this, &Ship5Attack::OpenPause);
    GameEventManager::StartListening(EventString::ResumedGameplay, this, &Ship5Attack::ClosePause);
  }

  void Enabled() override {
    started = static_cast<bool>(shipComp);  // a wingman says when it is in place
    isFire = false;
    SetEnd({});
    ShipWeapon::Enabled();
  }

  void Update() override {
    const bool allowed = started && !IsBlocked() && !inWarp && !rearm.Running();
    if (allowed != isFire) allowed ? EnableLaser() : DisableLaser();
    if (!isFire || engine::Time().Paused()) return;
    Scan();
    FireSideVolley();
  }

  void LateUpdate() override {
    const float seconds = engine::Time().delta;
    if (isFire) SetEnd(currentHitPos + (targetHitPos - currentHitPos) * std::min(1.f, seconds * laserSpeed));
    if (timeDmgCDRuntime > 0) timeDmgCDRuntime -= seconds;
    if (subLaserTimeCDRuntime > 0) subLaserTimeCDRuntime -= seconds;
  }

 private:
  float DamageTick() const { return IsOwnSuper() ? timeDmgCD / 1.5f : timeDmgCD; }
  float LoopVolume() const { return IsOwnSuper() ? volumeSuper : volume; }

  void EnableLaser() {
    isFire = true;
    Cancel(&Ship5Attack::ResetEnd);
    RefreshBulletByCurrentLevel();
    startEffs->Play();
    audioSource->clip = IsOwnSuper() ? laserSuperClip : laserClip;
    audioSource->Play();
    FadeLoop(LoopVolume(), 0.5f);
  }

  void DisableLaser() {  // its lens goes on glowing
    isFire = false;
    WidenTo(0, 0.2f);
    After(0.2f, &Ship5Attack::ResetEnd);
    FadeLoop(0, 0.35f);
  }

  void DisableFire() override {
    started = false;
    OpenPause();
  }

  // The beam goes out when super mode starts or ends, and comes back with its new strength.
  void BeginRearm() {
    rearm.Stop();
    rearm = Run(Rearm());
  }
  Routine Rearm() {
    co_await engine::Seconds(0.25f);
    RefreshBulletByCurrentLevel();
    co_await engine::Seconds(0.6f);
  }

  // Three rays, in the middle and at both edges: the lowest hit ends the beam, the earlier ray if they tie.
  void Scan() {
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
    targetHitPos = {0, std::max(0.f, end.y - laserTrans->WorldPosition().y) / laserTrans->WorldScale().y};
    if (!chosen) return;
    endEffs->object->SetWorldPosition(end);
    if (!endEffs->Playing() || engine::Time().tick % 3 == 0) endEffs->Play();
    Burn(*chosen.collider->object, end);
  }

  void Burn(SceneObject& touched, Vec3 at) {
    auto* target = touched.Get<ITakeDamage>();
    if (!target || timeDmgCDRuntime > 0 || target->IsBlockDamage()) return;
    timeDmgCDRuntime = DamageTick();
    const float damage = Hit(*target, mainDamage, critRatio / 100, at).damage;
    if (touched.Awake() && touched.Get<IMeteorite>() && !touched.Get<IEnemy>())
      target->TakedDamageOnEntity(damage * 0.5f);
  }

  void FireSideVolley() {
    if (subLaserTimeCDRuntime > 0) return;
    subLaserTimeCDRuntime = subBulletTimeCD;
    const int pairs =
        ShipDataRuntimeProvider::IsSuper() ? 3 : subBulletNums.at(ShipDataRuntimeProvider::PowerCurrent());
    for (int i = 0; i < pairs; ++i) {
      leftGuns.at(i).Fire();
      rightGuns.at(i).Fire();
    }
  }

  void SetEnd(Vec3 to) {
    currentHitPos = to;
    for (const auto& line : lines) line->points.at(1) = to;
  }
  void ResetEnd() { SetEnd({}); }
  void WidenTo(float factor, float seconds) {
    for (const auto& line : lines)
      Tween(line).To(&engine::Band::widthFactor, factor, seconds).Ease(engine::Ease::Linear);
  }

  // The sound switch acts on the loop through its sound group.
  void FadeLoop(float to, float seconds) { Tween(audioSource).To(engine::kSourceVolume, to, seconds); }
  void OpenPause() { audioSource->Stop(); }
  void ClosePause() {
    if (isFire && object->Awake()) audioSource->Play();
  }

  bool started = false, inWarp = false, isFire = false;
  engine::RunningRoutine rearm;
  float timeDmgCDRuntime = 0, subLaserTimeCDRuntime = 0;
  float mainDamage = 0;  // of one tick
  float beamScale = 1, muzzleSize = 1, impactSize = 1;
  Vec3 targetHitPos, currentHitPos;
};
DESCRIBE(Ship5Attack, critRatio, laserSpeed, timeDmgCD, laserTrans, lines, startEffs, endEffs, xRangeOrigin,
         subBulletNums, leftGuns, rightGuns, subBulletSpeed, subBulletTimeCD, audioSource, laserClip,
         laserSuperClip, volume, volumeSuper);

}  // namespace game
