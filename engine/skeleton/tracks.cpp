/*
 * Plays animations on numbered tracks and turns them into a pose. Play and Queue put entries on a
 * track; Advance moves their times, switches to the next of the queue and gathers events in a list
 * for the caller; Apply then writes the pose. All tracks share one cross-fade, which MixIn starts
 * and Apply works off. Advance and Show rely on each track in the map having a current entry.
 */
#include "engine/skeleton/tracks.h"

#include "engine/skeleton/pose.h"

namespace engine {

namespace {
constexpr double kSlack = 1e-4f;  // ticks do not add up exactly; a key at 0.5 s belongs to the 30th

Vec4 Values(const Color& color) { return {color.r, color.g, color.b, color.a}; }
}  // namespace

// A loop wraps, anything else is held between 0 and the length. With length 2 and time 4.5 a loop
// gives 0.5, or 1.5 when it runs backwards.
float TrackEntry::Phase() const {
  const double length = animation->length;
  if (length <= 0) return 0;
  const double forward = loop ? time - std::floor(time / length) * length : std::clamp(time, 0., length);
  return static_cast<float>(backwards ? length - forward : forward);
}

void TrackEntry::Complete() {
  if (!loop) done.End(true);
  completed.Raise();
}

// The time at which its present cycle ends.
double TrackEntry::CycleEnd() const {
  const double length = animation->length;
  if (!loop || length <= 0) return std::max(time, length);
  return length * (1 + std::floor((time + kSlack) / length));
}

// --- Playing ---

TrackEntry* Tracks::Current(int track) const {
  const auto found = tracks.find(track);
  return found == tracks.end() ? nullptr : found->second.current.get();
}

std::vector<int> Tracks::Used() const {
  std::vector<int> used;
  for (const auto& [number, track] : tracks) used.push_back(number);
  return used;
}

// A later, shorter mix does not cut short the one that runs.
void Tracks::MixIn(const TrackEntry& next) {
  if (!seen) mixLeft = 0;
  if (!seen || next.mix <= 0) return;
  // Empty steps make the next Apply measure anew. mix is set along with mixLeft so that the share
  // starts at 1; next.mixed takes off what a late start has used up.
  steps.clear();
  mixLeft = mix = std::max(mixLeft, next.mix - next.mixed);
}

TrackEntry& Tracks::Play(const Animation* animation, const PlayOptions& options, float mix) {
  Track& track = tracks[options.track];
  track.queue.clear();
  if (track.current) track.current->done.End(false);
  track.current = Entry(new TrackEntry(animation, options, mix));
  MixIn(*track.current);
  return *track.current;
}

TrackEntry& Tracks::Queue(const Animation* animation, const PlayOptions& options, float mix) {
  Track& track = tracks[options.track];
  if (!track.current) return Play(animation, options, mix);
  track.queue.push_back(Entry(new TrackEntry(animation, options, mix)));
  return *track.queue.back();
}

// --- Time ---

// Moves an entry on and gathers what lies on its way, cycle by cycle.
void Tracks::Run(const Entry& entry, double seconds, std::vector<Happening>& happened) {
  const Animation& animation = *entry->animation;
  const double length = animation.length;
  // told is the last time plus one slack, so a time nobody touched passes this test. Set back to 0
  // it becomes -1, and events at phase 0 are raised again.
  if (entry->time < entry->told - 2 * kSlack) entry->told = entry->time > 0 ? entry->time : -1;  // set back
  entry->time = std::max(0., entry->time + seconds * entry->speed);
  const bool first = entry->told < 0;
  const double now = entry->time + kSlack;
  double from = std::exchange(entry->told, now);
  if (entry->Empty() || from >= entry->endsAt) return;
  const auto pass = [&](double after, double upTo) {
    const size_t count = animation.events.size();
    for (size_t i = 0; i < count; ++i) {
      const Animation::EventKey& event = animation.events[entry->backwards ? count - 1 - i : i];
      const double phase = entry->backwards ? length - event.time : event.time;
      // Open below and closed above, so that passes which adjoin raise an event once.
      if (phase > after && phase <= upTo) happened.push_back({entry, event.name});
    }
  };
  if (!entry->loop || length <= 0) {
    pass(from, now);
    // Testing from reports the end once, though the time runs on. A loop of no length reports it
    // at each run.
    if (now >= length && (first || from < length || entry->loop)) happened.push_back({entry, {}});
    return;
  }
  double cycle = first ? 0 : std::floor(from / length);
  if (!first) from -= cycle * length;
  // With length 1, from 0.8 and now 2.3, this passes 0.8 to 1, then one whole cycle; 0 to 0.3 is
  // left for the last pass. Going on from -1 includes an event at phase 0.
  for (; now >= (cycle + 1) * length; ++cycle) {
    pass(from, length);
    happened.push_back({entry, {}});
    // The next entry has taken over here, so events of a further cycle must not be raised.
    if ((cycle + 1) * length >= entry->endsAt - kSlack) return;
    from = -1;
  }
  pass(from, now - cycle * length);
}

void Tracks::Advance(float seconds, std::vector<Happening>& happened) {
  mixLeft -= seconds;
  for (auto at = tracks.begin(); at != tracks.end();) {
    Track& track = at->second;
    const Entry current = track.current;
    const Entry next = track.queue.empty() ? nullptr : track.queue.front();
    if (next && next->startsAt < 0) {
      // The mix is in seconds but startsAt in the current entry's own time, hence the speed: end
      // 2, mix 0.3 and speed 2 give 1.4. It is fixed once, when the entry heads the queue.
      const double end = current->CycleEnd(), mix = next->mix * current->speed;
      next->startsAt = next->delay > 0 ? next->delay : std::max(0., end - mix);
      if (next->delay <= 0) current->endsAt = end;
    }
    for (const Entry& entry : track.leaving) Run(entry, seconds, happened);
    Run(current, seconds, happened);
    current->mixed += seconds;
    const bool isMixedIn = current->mixed >= current->mix;
    if (isMixedIn) track.leaving.clear();
    if (next && current->time + kSlack >= next->startsAt) {
      track.queue.pop_front();
      // Turns the entry's own time back into seconds: 0.1 past the start at speed 2 is 0.05 late.
      const double late =
          current->speed > 0 ? std::max(0., current->time - next->startsAt) / current->speed : 0;
      next->mixed = static_cast<float>(late);
      track.leaving.push_back(std::exchange(track.current, next));
      MixIn(*next);
      Run(next, late, happened);
    } else if (!next && current->Empty() && isMixedIn) {
      // An empty animation has now faded the track out. erase gives the track after it, so ++at
      // must be skipped.
      at = tracks.erase(at);
      continue;
    }
    ++at;
  }
}

// --- Showing ---

// A change of animations mixes only the step from the pose that was seen to where the new one begins. What
// moves from there on counts whole, or a recoil and its flash would be over before they are seen.
void Tracks::Apply(Pose& pose) {
  if (mixLeft > 0 && steps.empty()) {
    // A step is the last pose less the one in which the new entry stands at its first phase. From
    // 30 to 10 it is 20; with half the mix left and the animation now at 14, the bone is put at
    // 24.
    const Pose seenPose = pose;
    Show(pose, true);
    for (size_t i = 0; i < pose.bones.size(); ++i) {
      const Bone &from = seenPose.bones[i], &to = pose.bones[i];
      steps.push_back({from.place - to.place, from.scale - to.scale, AngleBetween(to.angle, from.angle)});
    }
    colorSteps.clear();
    for (size_t i = 0; i < pose.slots.size(); ++i)
      colorSteps.push_back(Values(seenPose.slots[i].animated) - Values(pose.slots[i].animated));
  }
  Show(pose, false);
  for (const auto& [number, track] : tracks) track.current->shown = track.current->Phase();
  if (mixLeft <= 0) return;
  const float share = std::min(mixLeft / mix, 1.f);
  for (size_t i = 0; i < steps.size(); ++i) {
    pose.bones[i].place += steps[i].place * share;
    pose.bones[i].scale += steps[i].scale * share;
    pose.bones[i].angle += steps[i].angle * share;
  }
  for (size_t i = 0; i < colorSteps.size(); ++i) {
    const Vec4 now = Values(pose.slots[i].animated) + colorSteps[i] * share;
    pose.slots[i].animated = {now.x, now.y, now.z, now.w};
  }
}

void Tracks::Show(Pose& pose, bool asSeen) const {
  // The map goes by ascending number and a timeline sets its value instead of adding to it, so a
  // higher track overrides a lower one.
  pose.SetUp();
  for (const auto& [number, track] : tracks) {
    const TrackEntry& entry = *track.current;
    const Animation& animation = *entry.animation;
    const float time = asSeen ? entry.shown : entry.Phase();
    for (const Timeline& timeline : animation.timelines) ApplyTimeline(pose, timeline, time);
    for (const Animation::OrderKey& key : animation.orders) {
      if (key.time <= time + kSlack) pose.order = key.slots;
    }
  }
}

void Tracks::ApplyTimeline(Pose& pose, const Timeline& timeline, float time) {
  const Vec4 value = timeline.At(time);
  // Up to Scale the target is the index of a bone, beyond it that of a slot. Values are relative
  // to the bone's data, so they do not pile up from tick to tick.
  if (timeline.kind <= Timeline::Scale) {
    Bone& bone = pose.bones[timeline.target];
    const BoneData& data = *bone.data;
    if (timeline.kind == Timeline::Angle) {
      bone.angle = data.angle + value.x;
    } else if (timeline.kind == Timeline::Place) {
      bone.place = data.place + Vec2{value.x, value.y};
    } else {
      bone.scale = data.scale * Vec2{value.x, value.y};
    }
    return;
  }
  Slot& slot = pose.slots[timeline.target];
  if (timeline.kind == Timeline::Color) {
    slot.animated = {value.x, value.y, value.z, value.w};
  } else {
    slot.pictured = true;
    slot.picture.Set(timeline.KeyAt(time).picture);
  }
}

}  // namespace engine
