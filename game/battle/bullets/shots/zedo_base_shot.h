// Shots: components that fire volleys of bullets, `Shot()` one at a time. The base takes bullets from the
// pool, equips, launches and releases them, and plays the muzzle; a pattern says where they fly, see
// zedo_pattern_shot.h.
//
//   shot->bulletNum = 5, shot->bulletSpeed = 4;
//   shot->Shot();                                nothing is fired while the ship is dead
#pragma once

#include "engine/clip/clip_player.h"
#include "engine/object/math_values.h"
#include "engine/particles/effect.h"
#include "engine/sound/sound_source.h"
#include "engine/tween/tweens.h"
#include "game/battle/bullets/shots/zedo_bullet.h"

namespace game {

class MGAnimFire;
class MGRecoilController;
class ZedoBaseShot;
class ZedoShotCtrl;

// Implemented by an attack that fires through a recoil controller and may forbid the recoil.
class IAllowRecoil {
 public:
  virtual ~IAllowRecoil() = default;
  virtual bool AllowRecoil() const = 0;
};

// A hook that post-processes each bullet after the shot has set its damage.
class MGZedoBulletProcessor : public Component {
 public:
  virtual void Process(SceneObject& bullet, ZedoBaseShot& shot) = 0;
};

class ZedoBaseShot : public Component {
 public:
  // --- What it fires ---
  engine::TemplateRef bulletTemplate;
  int bulletNum = 1;
  float bulletSpeed = 5;
  float accelerationSpeed = 0, accelerationTurn = 0;  // gained in a second
  float acceTurnFlipChance = 0;  // chance that a volley reverses accelerationTurn for good
  float minSpeed = 0;            // 0: any
  bool usePauseAndResume = false;
  float pauseTime = 0, resumeTime = 0;
  bool resetOnResume = false;
  bool initialPooling = true;  // prewarms the pool for the first volley
  float damage = 0;            // 0 keeps the bullet's own damage
  float damageScale = 1;
  Ref<MGZedoBulletProcessor> bulletProcessor;
  std::optional<float> vertDesOffset;  // how far beyond the area its bullets fly, see EBull
  bool hasVisualContainer = false;
  float visualTurnSpin = 0;
  bool scaleBullets = false;  // they grow to `bulletScale`
  Vec3 bulletScale{1, 1, 1};
  float scaleBulletTime = 0;
  int maxBounces = 0;  // 0 keeps the bullet's own value
  bool hasExplosiveBullet = false;
  int expBullNumOverride = 0;
  std::vector<float> expBulletDelay;

  // --- When a bullet's time is over ---
  bool useAutoRelease = true;
  float autoReleaseTime = 10, autoReleaseTimeMax = 0;  // random between them if the second is larger
  bool shrinkOnRelease = false;
  Ref<engine::Effect> fxReleaseBullet;
  engine::TemplateRef templateReleaseBullet;
  bool impactUsesReleaseFx = false;           // it also shows where the bullet hits
  std::vector<engine::Name> acReleaseBullet;  // one of these sounds

  // --- When and from where ---
  bool shootOnEnable = false, delayedShootOnEnable = false;
  float betweenDelayMult = 1;  // stretches all waits of a volley
  Ref<SceneObject> shotOrigin;
  bool useOriginRotation = false, snapMuzzleToOrigin = false, snapShotToOrigin = false;
  Vec3 shotRandomRotationRange, shotRandomRotationOri;
  bool useShotRandomRotationOri = true;

  // --- What is seen and heard ---
  engine::TemplateRef templateMuzzleFlash;
  Ref<SceneObject> muzzleContainer;
  Ref<engine::Effect> muzzleFlash;
  std::vector<Ref<engine::Effect>> muzzleFlashSubs;
  bool eachBulletHasFx = false;              // else once a volley
  std::vector<engine::Name> shotAudioClips;  // a random one; if empty, shotAudioClip, else shotAudio
  engine::Name shotAudioClip;
  Ref<engine::SoundSource> shotAudio;
  float shotAudioMinGap = 0;  // seconds between two plays of shotAudio
  Ref<engine::ClipPlayer> anim;
  std::string firingAnim, finishFiringAnim;
  Ref<MGAnimFire> animFire;
  Ref<SceneObject> gunPivot;  // turns with the bullets
  float pivotSyncSpeed = 10;
  Ref<SceneObject> tBarrel;  // kicked back
  Vec3 barrelRecoilDir{0, 0.2f, 0}, barrelOriPos;
  float barrelRecoilDur = 0.2f;
  Ref<MGRecoilController> recoilCtrl;
  float recoilDistance = 0;
  bool recoilOneTimeUseTween = false;
  float recoilTweenTime = 0.25f;

  // --- Events ---
  engine::Event<ZedoBullet*> onGetBullet, onDisableBullet;
  engine::Event<SceneObject*> onReleaseBullet;  // with the release effect, if there is one
  Ref<SceneObject> callbackReceiver;  // callbackMethod is called on its components when a volley ends
  std::string callbackMethod;

  // --- Speed and homing of all later volleys; multipliers never add up ---
  bool canSetSpdMult = true, updateHomingMult = false;
  float homingMult = 1, speedMult = 1;
  virtual void SetSpeedMult(float to);
  virtual void SetHomingMult(float to) { homingMult = to; }

  virtual void Shot();
  void Shot(SceneObject& origin);
  void CancelShot();
  virtual void SetDamage(int to) { damage = static_cast<float>(to); }
  void ApplyDamageScale(float baseDamage) { damage = damageScale * baseDamage; }
  bool shooting = false;  // a volley is being fired
  bool Shooting() const { return shooting; }
  ZedoShotCtrl* ShotCtrl();
  void SetShotCtrl(ZedoShotCtrl* to);
  ZedoUtil::AXIS Axis();  // of its controller
  float ZAngle() const { return object->WorldAngle(); }
  void Release(ZedoBullet& bullet);
  Ref<ZedoBullet> lastBullet;

  // --- For patterns: ActualShot of the base comes first, FinishedShot last ---
  virtual void ActualShot();
  ZedoBullet* GetBullet(Vec3 position, Quat rotation, bool forceInstantiate = false);
  void ShotBullet(ZedoBullet* bullet, BulletLaunch how);  // with the shot's accelerations and pauses
  void AutoReleaseBullet(SceneObject& bullet);
  void FinishedShot();
  virtual void PlayFx();

  void Created() override;
  void Enabled() override;
  void LateUpdate() override;
  void Disabled() override { shooting = false; }

 private:
  void InitMuzzle();
  void PlaySound();
  void BarrelRecoil();
  void OnDisableBullet(ZedoBullet* bullet) { onDisableBullet.Raise(bullet); }
  engine::Routine ShootNextTick();

  Ref<ZedoShotCtrl> shotCtrl;
  Quat defaultPivot;
  float oriBulletSpeed = -1;
  double audioUntil = 0;
};

}  // namespace game
