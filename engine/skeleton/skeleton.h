// Skeletal animation of creatures and ships.
//
//   "Skeleton": { "skeleton": "ships/azure", "animation": "idle" }
//
//   skeleton->Play("action-shoot1", {.track = 1});
//   skeleton->Queue("idle", {.loop = true});
//   skeleton->happened.Add(this, &Turret::Hear);             void Hear(const SkeletonEvent& event)
//   co_await skeleton->Play("open").Done();
//
// They move and raise their events also without a window, and in the interface as in the world. In a tick
// the animation comes first, then what code sets on bones until LateUpdate, then the places in the world and
// the followers. A pooled one begins every life anew, with its first animation.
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
  // Initial values; to change them later use the operations below.
  SkeletonRef skeleton;
  Name skin;
  Name animation;   // plays on track 0, in a loop
  float speed = 1;  // of all tracks
  TimeKind clock = TimeKind::Game;
  bool manual = false;   // moves only by Advance
  Color color;           // tints all
  Color black{0, 0, 0};  // dark color of the two-color tint
  // Replacements: pictures by their name, materials by the slot's material ("" is the skeleton's own).
  OrderedMap<std::string, PictureRef> pictures;
  OrderedMap<std::string, MaterialRef> materials;

  Event<const SkeletonEvent&> happened;  // keyed events, of all tracks
  Event<TrackEntry&> completed;          // any entry's end, a looping one's at every cycle

  // An unknown animation is logged and returns an entry that ends at once.
  TrackEntry& Play(Name animation, const PlayOptions& options = {});
  // Plays after the track's current and queued animations; at once if there are none.
  TrackEntry& Queue(Name animation, const PlayOptions& options = {});
  // These end a pose: they mix a track out, or all, now or after what plays. This raises no completion.
  static constexpr float kMixOut = 0.15f;
  void Fade(int track, float mix = kMixOut) { Tracked().Play(&kNothing, {.track = track}, mix); }
  void ClearAll(float mix = kMixOut) {
    if (mix <= 0) tracks = {};  // with what still mixes in
    for (const int track : UsedTracks()) Fade(track, mix);
  }
  void QueueFade(int track, float mix = kMixOut, float delay = 0) {
    Tracked().Queue(&kNothing, {.track = track, .delay = delay}, mix);
  }
  void Clear(int track) { Fade(track, 0); }  // at once

  TrackEntry* Current(int track = 0) { return Tracked().Current(track); }
  Name Playing(int track = 0);  // empty if nothing plays or the track fades out
  std::vector<int> UsedTracks() { return Tracked().Used(); }

  bool Has(Name animation) const { return skeleton && skeleton->FindAnimation(animation); }
  float Length(Name animation) const;  // 0 and a log line if there is none
  const SkeletonData& Data() const { return *skeleton; }

  // Restarts with other skeleton data: tracks, bone overrides and listeners added by code are dropped.
  void SetSkeleton(SkeletonRef to);
  // Both take effect in this tick's frame. An unknown skin is logged.
  void SetSkin(Name to);
  void ResetSlots();  // colors and hiding set by code

  // Nullptr if there is none. The pointers are valid until the skeleton data changes.
  Bone* FindBone(Name name);
  Slot* FindSlot(Name name);
  Vec3 ToWorld(const Bone& bone) const { return object->ToWorld(bone.Position()); }

  // Advances the animation by hand, raises its events and updates the pose at once.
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
  void Arrange();  // computes the current pose
  const Animation& Find(Name animation);
  Flat RegionIn(const Slot& slot, const Picture*& picture) const;

  Name madeOf;  // what the pose was made from
  const SkeletonData* made = nullptr;
  LifeRef<Skeleton> life;
  Tracks tracks;
  Pose pose;
  bool changed = false;  // dirty flag: tracks changed since the pose was computed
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
