// Plays a skeleton's animations by name and says how long they take, so that attacks can be timed by them.
//
//   const float length = animation->PlayAnimation("die", { .onComplete = {this, &Moth::Burst} });
//
// A call's follow-ups (the return to "idle", onComplete, the emptied track, in this order) happen whenever
// any animation of the skeleton completes, at every cycle of a looping one, until the next call. A callback
// that must run only once needs its own guard.
#pragma once

#include "engine/skeleton/skeleton.h"

namespace game {

using engine::Name;
using engine::Routine;

struct PlayHow {
  bool resetToIdle = false;
  int track = 0;
  float speed = 1;
  bool setEmptyTrackWhenDone = false;
  engine::Callback<> onComplete = {};
  // Whether the animation loops. If not set, its entry in the component's data decides, which must then
  // exist.
  std::optional<bool> isLoop = {};
};

class SkeletalAnimationCustom : public engine::Component {
 public:
  struct AnimationData {
    Name name;
    bool isLoop = false;
  };
  std::vector<AnimationData> animDatas;  // what it may play

  // Returns the length at speed 1; 0, with a log line, if it can't be played.
  float PlayAnimation(Name animName, const PlayHow& how = {});
  void AddAnimation(Name animName, std::optional<bool> loop = {}, int track = 0, float delay = 0);

  // For the caller to run on an object of its own.
  Routine PlayAnimationAndClearTrack(Name animName, bool isClearTrack, int trackIndex, float speed = 1);
  struct AnimRuntimeData {
    Name animName;
    float duration = -1;  // of a looping one; -1 is its own length
  };
  Routine PlayMultiAnim(int trackIndex, float delay, engine::Callback<> onDoneAction,
                        std::vector<AnimRuntimeData> anims);

  bool HaveAnim(Name animName) const;
  float GetTimeAnim(Name animName) const;
  Name GetAnimCurrent() const { return Skeleton().Playing(0); }  // empty if there is none
  bool IsIdleAnim() const { return GetAnimCurrent() == "idle"; }
  void SetEmptyTrack(int track, float mixDuration = engine::Skeleton::kMixOut) {
    Skeleton().Fade(track, mixDuration);
  }
  void SetSkin(Name skin) { Skeleton().SetSkin(skin); }
  void Setup(engine::SkeletonRef data) { Skeleton().SetSkeleton(data); }

  void Pause() { Skeleton().speed = 0; }
  void Unpause() { Skeleton().speed = 1; }
  void PauseInDuration(float duration);  // a newer one replaces it
  void DoIdle();

 private:
  engine::Skeleton& Skeleton() const { return *object->Get<engine::Skeleton>(); }
  const AnimationData* Find(Name name) const;
  void IdleAnim();  // once, when something completes
  Routine Stand(float duration);

  engine::RunningRoutine pause;
};

}  // namespace game
