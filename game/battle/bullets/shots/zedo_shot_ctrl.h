// Plays a list of shots one after another, with a wait after each. It begins by itself, but in a pooled
// object, such as an enemy, only in the first life: set "startOnEnable" there.
//
//   "ZedoShotCtrl": { "startOnAwakeDelay": 0.5,
//     "shotList": [ { "shotObj": "Fan:ZedoNwayShot", "afterDelay": 1 },
//                   { "shotObj": "Ring:ZedoCircleShot", "afterDelay": 0.5, "maxAfterDelay": 2 } ] }
#pragma once

#include "game/battle/bullets/shots/zedo_base_shot.h"
#include "game/core/util/random_utility.h"

namespace game {

struct ShotInfo {
  Ref<ZedoBaseShot> shotObj;
  float afterDelay = 0, maxAfterDelay = 0;  // random between them if the second is above 0
  std::string animName;                     // a state of the controller's animation
  Ref<SceneObject> moveTo;                  // where the shot goes after it has fired
};

class ZedoShotCtrl : public Component {
 public:
  std::vector<ShotInfo> shotList;
  bool loop = true;
  bool atRandom = false;  // shuffled: each once before any repeats
  bool startOnAwake = true, startOnEnable = false;
  float startOnAwakeDelay = 1, startOnEnableDelay = 1, startDelay = 0;
  bool checkMove = false;  // first waits until its object has arrived
  bool canStartWhileShooting = true;
  bool deactivateOnFinish = false;
  float globalAfterDelay = -1;  // replaces all afterDelays, unless it is below 0
  float shotDelayMult = 1, shotDelayMultMult = 1, shotDelayMult_mgboss = 1;
  std::array<float, 2> randomRotationAtShot{};  // range of a random rotation at every start, if neither is 0
  ZedoUtil::AXIS axisMove = ZedoUtil::AXIS::X_AND_Y;
  Ref<engine::ClipPlayer> anim;
  std::vector<Ref<SceneObject>> moveToPoints;  // for shots without a place of their own
  bool randomMoveToPoint = true, rotateOnMoveTo = true;
  bool isShotRoutinePaused = false;  // holds before the next shot

  void StartShotRoutine();
  virtual void StopShotRoutine();  // volleys that have begun go on
  void SetDamageForShotList(int damage);
  void SetShoot(const ZedoShotCtrl& as);
  bool Shooting() const { return shooting; }

  void Created() override;
  void Start() override;
  void Enabled() override;
  void Disabled() override { shooting = false; }

 protected:
  bool shooting = false;

 private:
  engine::Routine StartAfter(float seconds, bool onPatternClock);
  engine::Routine Play();
  bool CanPlay() const;  // logs what is missing
  void Fire(const ShotInfo& info);
  MGProcRandom<Ref<SceneObject>> points;
};

// Implemented by the component that moves a controller's object, for `checkMove`.
class IArrives {
 public:
  virtual ~IArrives() = default;
  virtual float SecondsToArrival() const = 0;
};

// Starts a random one of its controllers, several times in a row.
class RandomBullCtrl : public Component {
 public:
  std::vector<Ref<ZedoShotCtrl>> shotCtrls;
  int times = 2;   // set by the boss that fires through it
  int damage = 0;  // a third of the boss's goes to each shot
  void Shot();
  void Created() override;

 private:
  engine::Routine Fire(Ref<ZedoShotCtrl> controller);
};

}  // namespace game
