// What plays on a skeleton: numbered tracks, each with a present animation and a queue. Higher tracks lie
// over lower ones.
#pragma once

#include "engine/event/event.h"
#include "engine/skeleton/skeleton_data.h"
#include "engine/time/routine.h"

namespace engine {

struct Pose;

struct PlayOptions {
  int track = 0;
  bool loop = false;
  float speed = 1;
  std::optional<float> mix = {};  // cross-fade in seconds; by default the skeleton's
  bool backwards = false;
  // For Queue: seconds after the previous entry began. 0: at the end of its present cycle, less the mix.
  float delay = 0;
};

// One animation on a track. Hold it only through a Ref.
class TrackEntry : public Referable {
 public:
  const Animation* animation;  // one without a name fades its track out
  int track;
  bool loop, backwards;
  float speed;
  float mix;        // seconds
  double time = 0;  // since it began, over all cycles, in its own seconds; may be set

  // Raised at its end, of a looping one at every cycle's end. Not raised for an entry that was replaced.
  Event<> completed;
  // co_await skeleton->Play("open").Done();   false if it was replaced or cleared
  const Outcome& Done() { return done.Get(); }

  bool Empty() const { return animation->name.Empty(); }
  float Phase() const;  // the time within the animation
  void Complete();

 private:
  friend class Tracks;
  TrackEntry(const Animation* animation, const PlayOptions& options, float mix)
      : animation(animation),
        track(options.track),
        loop(options.loop),
        backwards(options.backwards),
        speed(options.speed),
        mix(mix),
        delay(options.delay),
        shown(backwards ? animation->length : 0) {}
  double CycleEnd() const;

  float delay;
  float shown;               // the phase that is seen; at first the one it begins with
  double startsAt = -1;      // in the time of the one before
  double endsAt = INFINITY;  // when the next in the queue has taken over
  float mixed = 0;           // seconds since it began to mix in
  double told = -1;          // up to here its events were raised
  Pledge done;
};

class Tracks {
 public:
  // An event of an animation, or without a name the end of a cycle.
  struct Happening {
    std::shared_ptr<TrackEntry> entry;
    Name event;
  };

  TrackEntry& Play(const Animation* animation, const PlayOptions& options, float mix);
  TrackEntry& Queue(const Animation* animation, const PlayOptions& options, float mix);
  TrackEntry* Current(int track) const;
  std::vector<int> Used() const;

  void Advance(float seconds, std::vector<Happening>& happened);
  void Apply(Pose& pose);  // in place of the last one, from which it mixes

  bool seen = false;  // until then there is no pose to mix from

 private:
  using Entry = std::shared_ptr<TrackEntry>;
  struct Track {
    Entry current;
    std::deque<Entry> queue;
    std::vector<Entry> leaving;  // which still raise events while the next of the queue mixes in
  };
  struct Step {
    Vec2 place, scale;
    float angle = 0;
  };
  void MixIn(const TrackEntry& next);
  static void Run(const Entry& entry, double seconds, std::vector<Happening>& happened);
  void Show(Pose& pose, bool asSeen) const;
  static void ApplyTimeline(Pose& pose, const Timeline& timeline, float time);

  std::map<int, Track> tracks;
  float mix = 0, mixLeft = 0;    // seconds
  std::vector<Step> steps;       // of the bones, from the present pose to the one that was seen before it
  std::vector<Vec4> colorSteps;  // of the slots
};

}  // namespace engine
