// Callbacks that are timed by animation events.
//
//   SkeletalEventsSequenceListener shots;               in the data: which events count, what to play
//   shots.Start({this, &Drone::Shoot}, {this, &Drone::Rest}, 3);     Shoot(0), Shoot(1), Shoot(2), Rest()
#pragma once

#include "engine/draw/sprite.h"
#include "game/fx/skeletal_anim_manager.h"

namespace game {

using engine::Callback;

// Plays a group and counts the keyed events of its skeleton.
struct SkeletalEventsSequenceListener {
  engine::Ref<engine::Skeleton> skeletonAnimation;
  AnimAssetGroupConfig anim;
  std::vector<Name> nameEventShots;

  // A limit of 0 is none. A sequence that is still running is dropped without its onStopped.
  void Start(Callback<int> onTriggerEvent, Callback<> onStopped = {}, int limitNumEventsTriggered = 0);
  void Stop();  // calls onStopped, once

 private:
  void Happened(const engine::SkeletonEvent& event);
  struct Run;
  std::shared_ptr<Run> run;
};

// The same at fixed shares of a fixed cycle, for animations without keyed events.
struct SkeletalCustomEventsSequenceListener {
  engine::Ref<engine::Skeleton> skeletonAnimation;
  AnimAssetGroupConfig anim;
  float animCycleDuration = 1;
  bool isWaitEndCycleToStop = false;
  std::vector<float> eventNormalizedTimePoints;

  // The sequence belongs to the owner and stops when its object is deactivated.
  void Start(Component& owner, Callback<int> onTriggerEvent, Callback<> onStopped = {},
             int limitNumEventsTriggered = 0);
  void Stop();

 private:
  struct Run;
  std::shared_ptr<Run> run;
  static engine::Routine Play(std::shared_ptr<Run> run);
};

// Binds one keyed event of a skeleton to calls, in data:
//
//   "MGSkeletalEventListener step": { "eventId": "step", "handler": "Feet:KtShakeCamera.ShakeAction" }
class MGSkeletalEventListener : public Component {
 public:
  Name eventId;
  engine::Event<> handler;
  bool onlyListenWhileActive = true;
  engine::Ref<engine::Skeleton> skeAnim;  // default: the Skeleton on its object

  // Begins to listen to this skeleton, or to skeAnim without one. Calling it again adds no second listener.
  void Setup(engine::Skeleton* skeleton = nullptr);
  void Enabled() override { Setup(); }

 private:
  void Happened(const engine::SkeletonEvent& event);
  bool isSetup = false;
};

// Numbered events of clips, for code.
class AnimEventDistributor : public Component {
 public:
  engine::Event<int> onAnimEventTriggered;
  void TriggerAnim(int index) { onAnimEventTriggered.Raise(index); }
};

// Updates a skeleton only every few ticks, to save time where there are very many: so many ticks pass in one
// step, and one more until the next.
class SkeletonAnimationOptimize : public Component {
 public:
  int frameUpdate = 1;
  void OnUpdate(float deltaTime) { Get<engine::Skeleton>()->Advance(deltaTime); }
  void Created() override { Get<engine::Skeleton>()->manual = true; }
  void Update() override;

 private:
  int frameCounter = 0;
};

// Keeps its place below its parent equal to a bone's place in the skeleton. engine::BoneFollower follows the
// bone as it is seen.
class VelmisBoneFollow : public Component {
 public:
  engine::Vec2 offset;
  engine::Ref<engine::Skeleton> skeletonAnimation;
  Name boneName;
  void LateUpdate() override;
};

// A flip-book: each picture stays for `speed` + 1 ticks.
class VelmisSpriteAnimationByCode : public Component {
 public:
  int speed = 5;
  std::vector<engine::PictureRef> spr;
  engine::Ref<engine::Sprite> sprRender;
  void Update() override;

 private:
  int frame = 0, index = 0;
};

}  // namespace game
