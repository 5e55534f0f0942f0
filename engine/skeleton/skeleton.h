// Skeletons: drawn creatures and ships that move by their bones.
//
//   "Skeleton": { "skeleton": "ships/azure", "animation": "idle" }
//
//   skeleton->Play("action-shoot1", {.track = 1});
//   skeleton->Queue("idle", {.loop = true});
//   skeleton->happened.Add(this, &Turret::Hear);             void Hear(const SkeletonEvent& event)
//   co_await skeleton->Play("open").Done();
//
// They move and raise their events also without a window, and in the interface as in the world. In a tick the
// animation comes first, then what code sets on bones until LateUpdate, then the places in the world and the
// followers. A pooled one begins every life anew, with its first animation.
#pragma once

#include "engine/draw/drawer.h"
#include "engine/skeleton/pose.h"
#include "engine/skeleton/tracks.h"
#include "engine/time/timers.h"

namespace engine {

struct SkeletonEvent {
  Name name;
  TrackEntry& entry;
};

class Skeleton : public Drawer {
 public:
  // At the start; later use the operations below.
  SkeletonRef skeleton;
  Name skin;
  Name animation;   // plays on track 0, in a loop
  float speed = 1;  // of all tracks
  TimeKind clock = TimeKind::Game;
  bool manual = false;   // moves only by Advance
  Color color;           // tints all
  Color black{0, 0, 0};  // what black becomes
  // Shown in place of others: by the picture's name, and by the slot's material ("" is the skeleton's own).
  OrderedMap<std::string, PictureRef> pictures;
  OrderedMap<std::string, MaterialRef> materials;

  Event<const SkeletonEvent&> happened;  // keyed events, of all tracks
  Event<TrackEntry&> completed;          // any entry's end, a looping one's at every cycle

  // An unknown animation is one log line and an entry that ends at once.
  TrackEntry& Play(Name animation, const PlayOptions& options = {});
  // After what plays and waits on that track; at once if nothing does.
  TrackEntry& Queue(Name animation, const PlayOptions& options = {});
  // To nothing, at once or at the end of what plays. This raises no completion.
  void Fade(int track, float mix) { Tracked().Play(&kNothing, {.track = track}, mix); }
  void QueueFade(int track, float mix, float delay = 0) {
    Tracked().Queue(&kNothing, {.track = track, .delay = delay}, mix);
  }
  // To the set-up pose, without mixing.
  void Clear(int track) { Tracked().Clear(track); }
  void ClearAll() { Tracked().ClearAll(); }

  TrackEntry* Current(int track = 0) { return Tracked().Current(track); }
  Name Playing(int track = 0);  // empty: nothing, or it fades
  std::vector<int> UsedTracks() { return Tracked().Used(); }

  bool Has(Name animation) const { return skeleton && skeleton->FindAnimation(animation); }
  float Length(Name animation) const;  // 0 and a log line if there is none
  const SkeletonData& Data() const { return *skeleton; }

  // Begins anew with other data: tracks, bones set by code and listeners added by code are gone.
  void SetSkeleton(SkeletonRef to);
  // Both show in this tick's picture. An unknown skin is a log line.
  void SetSkin(Name to);
  void ResetSlots();  // colours and hiding set by code

  // Nullptr if there is none. They last until the data changes.
  Bone* FindBone(Name name);
  Slot* FindSlot(Name name);
  Vec3 ToWorld(const Bone& bone) const { return object->ToWorld(bone.Position()); }

  // So many seconds on, with events, shown at once.
  void Advance(float seconds);

  void Created() override { Ready(); }
  void Enabled() override;
  void Disabled() override;
  void Draw(Batch& batch) override;
  void ReadAhead() const override;
  Rect Bounds() const override;

 private:
  friend class Skeletons;
  static const Animation kNothing;

  void Ready() {
    if (madeOf != skeleton.name) Make();
  }
  void Make();
  void Restart();
  Tracks& Tracked() {
    Ready();
    changed = true;
    return tracks;
  }
  void Arrange();  // the pose, as it is now
  const Animation& Find(Name animation);
  Flat RegionIn(const Slot& slot, const Picture*& picture) const;

  Name madeOf;  // what the pose was made from
  const SkeletonData* made = nullptr;
  LifeRef<Skeleton> life;
  Tracks tracks;
  Pose pose;
  bool changed = false;  // the tracks, since the pose was worked out
};

// Carries its object along with a bone: a muzzle, a collider, a label.
class BoneFollower : public Component {
 public:
  Ref<Skeleton> skeleton;  // empty: the nearest above
  Name bone;
  Vec2 offset;  // in the skeleton
  bool turns = true, grows = false;

  void Enabled() override;
  void Disabled() override;

 private:
  friend class Skeletons;
  void Follow();
};

}  // namespace engine
