/*
 * Plays animations by name on the skeleton of its own object and times follow-ups by them.
 * PlayAnimation hangs these on the skeleton's `completed` event with this component as owner, and
 * the next call takes them off again. The two playing routines wait out the animations' lengths
 * instead. Pause, Unpause and the timed standstill all write the skeleton's one speed, so the last
 * writer wins.
 */
#include "game/fx/skeletal_animation_custom.h"

#include "engine/value/log.h"

namespace game {

using engine::Seconds;
using AnimationData = SkeletalAnimationCustom::AnimationData;

DESCRIBE(AnimationData, name, isLoop);
DESCRIBE(SkeletalAnimationCustom, animDatas, Pause, Unpause, PauseInDuration, DoIdle);

// A name needs both an entry in animDatas and an animation in the skeleton. The result points into
// animDatas and holds only until that list changes.
const AnimationData* SkeletalAnimationCustom::Find(Name name) const {
  for (const AnimationData& data : animDatas) {
    if (data.name == name && Skeleton().Has(name)) return &data;
  }
  return nullptr;
}

bool SkeletalAnimationCustom::HaveAnim(Name animName) const { return Find(animName) != nullptr; }

float SkeletalAnimationCustom::GetTimeAnim(Name animName) const {
  if (Find(animName)) return Skeleton().Length(animName);
  engine::LogError("Can't play this animation: " + animName.Text() + " of " + object->Describe());
  return 0;
}

float SkeletalAnimationCustom::PlayAnimation(Name animName, const PlayHow& how) {
  engine::Skeleton& skeleton = Skeleton();
  // This comes before the check, so even a call that then fails drops the follow-ups of the one
  // before.
  skeleton.completed.RemoveOwner(this);
  const AnimationData* data = Find(animName);
  // The condition asks whether isLoop is set, not whether it is true. If set, the skeleton's
  // having the animation is enough; if not, an entry is needed, because `data` is read below.
  if (how.isLoop ? !skeleton.Has(animName) : !data) {
    engine::LogInfo("Can't play this animation: " + animName.Text() + " of " + object->Describe());
    return 0;
  }
  const bool loops = how.isLoop ? *how.isLoop : data->isLoop;
  skeleton.Play(animName, {.track = how.track, .loop = loops, .speed = how.speed});
  if (how.resetToIdle && !loops) skeleton.completed.Add(this, &SkeletalAnimationCustom::IdleAnim);
  if (how.onComplete) skeleton.completed.Add(this, [tell = how.onComplete](auto&) { tell(); });
  if (how.setEmptyTrackWhenDone)
    skeleton.completed.Add(this, [this, track = how.track](auto&) { SetEmptyTrack(track); });
  return skeleton.Length(animName);
}

void SkeletalAnimationCustom::IdleAnim() {
  // It takes itself off first: "idle" loops, and each completed cycle would otherwise start it
  // anew.
  Skeleton().completed.Remove(this, &SkeletalAnimationCustom::IdleAnim);
  DoIdle();
}

void SkeletalAnimationCustom::DoIdle() { Skeleton().Play("idle", {.loop = true}); }

void SkeletalAnimationCustom::AddAnimation(Name animName, std::optional<bool> loop, int track, float delay) {
  const AnimationData* data = Find(animName);
  // A name without an entry is queued all the same, and does not loop unless the caller says so.
  Skeleton().Queue(animName, {.track = track, .loop = loop.value_or(data && data->isLoop), .delay = delay});
}

Routine SkeletalAnimationCustom::PlayAnimationAndClearTrack(Name animName, bool isClearTrack, int trackIndex,
                                                            float speed) {
  Skeleton().Play(animName, {.track = trackIndex, .speed = speed});
  if (!isClearTrack) co_return;
  // An animation of 2 seconds at speed 2 is waited for 1 second. A speed of 0 or less clears the
  // track without a wait, which also avoids dividing by zero.
  co_await Seconds(speed > 0 ? Skeleton().Length(animName) / speed : 0);
  SetEmptyTrack(trackIndex);
}

Routine SkeletalAnimationCustom::PlayMultiAnim(int trackIndex, float delay, engine::Callback<> onDoneAction,
                                               std::vector<AnimRuntimeData> anims) {
  if (delay > 0) co_await Seconds(delay);
  SetEmptyTrack(trackIndex);
  for (size_t i = 0; i < anims.size(); ++i) {
    const AnimationData* data = Find(anims[i].animName);
    if (!data) {
      engine::LogError("Can't play this animation: " + anims[i].animName.Text() + " of " +
                       object->Describe());
      co_return;
    }
    const bool loops = data->isLoop;
    Skeleton().Play(data->name, {.track = trackIndex, .loop = loops});
    // The last animation is not waited for: onDoneAction comes as it starts. With an empty list it
    // comes right after the delay, and after an unknown name not at all.
    if (i + 1 == anims.size()) break;
    const float own = Skeleton().Length(data->name);
    co_await Seconds(loops && anims[i].duration != -1 ? anims[i].duration : own);
  }
  onDoneAction();
}

void SkeletalAnimationCustom::PauseInDuration(float duration) {
  // Ending the old routine sets the speed back to 1. Done after the new pause had begun, that
  // would undo it.
  pause.Stop();
  if (object->Awake()) pause = Run(Stand(duration));
}

Routine SkeletalAnimationCustom::Stand(float duration) {
  struct Standstill {  // ends with the routine, so that no pooled object comes back standing still
    engine::Ref<engine::Skeleton> skeleton;
    ~Standstill() {
      if (skeleton) skeleton->speed = 1;
    }
  } standstill{&Skeleton()};
  Pause();
  co_await Seconds(duration);
}

}  // namespace game
