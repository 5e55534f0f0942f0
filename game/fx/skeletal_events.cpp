/*
 * Turns moments of animations into calls. Both sequence listeners start a group through the
 * skeleton's SkeletalAnimManager and count triggers in a Run of their own, fed by the skeleton's
 * events in one and by a routine that watches the clock in the other. Each Start makes a new Run,
 * so an old count never leaks into the next. The components at the end work by themselves: they
 * bind an event to a handler, advance a skeleton in steps, follow a bone or flip pictures.
 */
#include "game/fx/skeletal_events.h"

#include "engine/time/clock.h"

namespace game {

using engine::SkeletonEvent;

DESCRIBE(SkeletalEventsSequenceListener, skeletonAnimation, anim, nameEventShots);
DESCRIBE(SkeletalCustomEventsSequenceListener, skeletonAnimation, anim, animCycleDuration,
         isWaitEndCycleToStop, eventNormalizedTimePoints);
DESCRIBE(MGSkeletalEventListener, eventId, handler, onlyListenWhileActive, skeAnim);
DESCRIBE(AnimEventDistributor, TriggerAnim);
DESCRIBE(SkeletonAnimationOptimize, frameUpdate);
DESCRIBE(VelmisBoneFollow, offset, skeletonAnimation, boneName);
DESCRIBE(VelmisSpriteAnimationByCode, speed, spr, sprRender);

namespace {

// What both listeners count with.
struct Count : engine::Referable {
  Callback<int> onTrigger;
  Callback<> onStopped;
  int limit = 0, count = 0;

  bool Full() const { return limit > 0 && count >= limit; }
  void Trigger() {
    const Callback<int> call = onTrigger;  // a copy: the listener may stop or restart the count
    // The count goes up before the callback runs. With a limit of 3 it is told 0, 1 and 2, and
    // Full() already holds during the last call.
    call(count++);
  }
  void End() {
    onTrigger = {};
    // onStopped is emptied before it is called, so a second End, even from within it, does not
    // call it again.
    std::exchange(onStopped, {})();
  }
};

void PlayGroup(engine::Skeleton& skeleton, const AnimAssetGroupConfig& anim) {
  // Without a manager beside the skeleton nothing is played, but the counting goes on.
  if (auto* manager = skeleton.Get<SkeletalAnimManager>()) manager->PlayAnimGroup(anim);
}

}  // namespace

struct SkeletalEventsSequenceListener::Run : Count, std::enable_shared_from_this<Run> {
  engine::Ref<engine::Skeleton> skeleton;
  std::vector<Name> names;

  void Happened(const SkeletonEvent& event) {
    if (std::find(names.begin(), names.end(), event.name) == names.end()) return;
    // The callback may call Start, which lets go of this Run; the extra reference keeps it alive
    // until the lines below are done.
    const std::shared_ptr<Run> held = shared_from_this();
    Trigger();
    if (Full()) Stop();
  }
  void Stop() {
    if (skeleton) skeleton->happened.RemoveOwner(this);
    End();
  }
};

void SkeletalEventsSequenceListener::Start(Callback<int> onTriggerEvent, Callback<> onStopped, int limit) {
  if (run) {
    // This has to precede Stop, which would otherwise call it through End.
    run->onStopped = {};  // a count that is replaced ends silently
    run->Stop();
  }
  run = std::make_shared<Run>();
  run->onTrigger = std::move(onTriggerEvent);
  run->onStopped = std::move(onStopped);
  run->limit = limit;
  run->skeleton = skeletonAnimation;
  run->names = nameEventShots;
  // Listening begins before the group is played, so an event raised while it starts is counted
  // too.
  skeletonAnimation->happened.Add(run.get(), &Run::Happened);
  PlayGroup(*skeletonAnimation, anim);
}

void SkeletalEventsSequenceListener::Stop() {
  // onStopped may start a new sequence and so replace `run`; the copy keeps the old one alive
  // until End returns.
  if (const std::shared_ptr<Run> held = run) held->Stop();
}

struct SkeletalCustomEventsSequenceListener::Run : Count {
  std::vector<float> times;  // of one cycle, in seconds
  float cycle;
  bool waitsForEnd;
  engine::RunningRoutine routine;
};

void SkeletalCustomEventsSequenceListener::Start(Component& owner, Callback<int> onTriggerEvent,
                                                 Callback<> onStopped, int limit) {
  if (run) run->routine.Stop();
  run = std::make_shared<Run>();
  run->onTrigger = std::move(onTriggerEvent);
  run->onStopped = std::move(onStopped);
  run->limit = limit;
  run->cycle = animCycleDuration / anim.timeScale;
  run->waitsForEnd = isWaitEndCycleToStop;
  // With a duration of 1 second and a timeScale of 2 the cycle is 0.5 seconds, and the point 0.5
  // falls at 0.25.
  for (const float point : eventNormalizedTimePoints) run->times.push_back(run->cycle * point);
  PlayGroup(*skeletonAnimation, anim);
  // A local copy, so that the routine is stored in the Run it belongs to even if a callback has
  // replaced `run` by then.
  const std::shared_ptr<Run> held = run;
  held->routine = owner.Run(Play(held));
}

void SkeletalCustomEventsSequenceListener::Stop() {
  if (!run) return;
  const std::shared_ptr<Run> held = run;
  held->routine.Stop();
  held->End();
}

// A cycle takes a tick at least, so that one without a length does not hang.
engine::Routine SkeletalCustomEventsSequenceListener::Play(std::shared_ptr<Run> run) {
  const auto now = [] { return engine::Time().time; };
  while (true) {
    const double began = now();
    // The points are waited for in the order listed, so they should ascend: of 0.8 and 0.2, the
    // second would trigger right after the first.
    for (const float time : run->times) {
      while (now() < began + time) co_await engine::NextTick();
      run->Trigger();
      if (run->Full()) break;
    }
    // With a cycle of 1 second, points 0.2 and 0.6 and a limit of 3, the last trigger comes at
    // about 1.2 seconds. The sequence ends there, or at about 2 if it waits for the cycle's end.
    const bool ends = run->Full();
    while ((!ends || run->waitsForEnd) && now() < began + run->cycle) co_await engine::NextTick();
    if (ends) break;
    if (now() == began) co_await engine::NextTick();
  }
  run->End();
}

void MGSkeletalEventListener::Setup(engine::Skeleton* skeleton) {
  if (isSetup) return;
  if (skeleton) skeAnim = skeleton;
  if (!skeAnim) skeAnim = Get<engine::Skeleton>();
  if (!skeAnim) return;
  // Set only once a skeleton is found, so that a later Setup or Enabled can try again.
  isSetup = true;
  skeAnim->happened.Add(this, &MGSkeletalEventListener::Happened);
}

void MGSkeletalEventListener::Happened(const SkeletonEvent& event) {
  // The listener stays registered while its object is inactive, so that case is sorted out here.
  if (event.name == eventId && (object->Awake() || !onlyListenWhileActive)) handler.Raise();
}

void SkeletonAnimationOptimize::Update() {
  if (frameCounter++ < frameUpdate) return;
  frameCounter = 0;
  OnUpdate(static_cast<float>(frameUpdate) * engine::Clock::kTick);
}

void VelmisBoneFollow::LateUpdate() {
  if (const engine::Bone* bone = skeletonAnimation->FindBone(boneName))
    object->SetPosition(engine::Vec3(bone->Position() + offset));
}

void VelmisSpriteAnimationByCode::Update() {
  // The check for an empty list also guards the modulo below against zero.
  if (++frame <= speed || spr.empty()) return;
  frame = 0;
  index = (index + 1) % static_cast<int>(spr.size());
  sprRender->picture = spr[index];
}

}  // namespace game
