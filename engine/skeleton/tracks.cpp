#include "engine/skeleton/tracks.h"

#include "engine/skeleton/pose.h"

namespace engine {

namespace {
constexpr double kSlack = 1e-4f;    // ticks do not add up exactly; a key at 0.5 s belongs to the 30th
constexpr size_t kMostLeaving = 4;  // quick changes mix from no more than these
}  // namespace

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

void Tracks::Take(Track& track, Entry next) {
  if (track.current && track.current->told >= 0) {  // one that never showed leaves nothing to mix from
    track.leaving.push_back(std::move(track.current));
    if (track.leaving.size() > kMostLeaving) {
      track.leaving.erase(track.leaving.begin());
      track.leaving.front()->mix = 0;
    }
  }
  track.current = std::move(next);
}

TrackEntry& Tracks::Play(const Animation* animation, const PlayOptions& options, float mix) {
  Track& track = tracks[options.track];
  track.queue.clear();
  if (track.current) {
    track.current->replaced = true;
    track.current->done.End(false);
  }
  Take(track, Entry(new TrackEntry(animation, options, seen ? mix : 0)));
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
      if (phase > after && phase <= upTo) happened.push_back({entry, event.name});
    }
  };
  if (!entry->loop || length <= 0) {
    pass(from, now);
    if (now >= length && (first || from < length || entry->loop)) happened.push_back({entry, {}});
    return;
  }
  double cycle = first ? 0 : std::floor(from / length);
  if (!first) from -= cycle * length;
  for (; now >= (cycle + 1) * length; ++cycle) {
    pass(from, length);
    happened.push_back({entry, {}});
    if ((cycle + 1) * length >= entry->endsAt - kSlack) return;
    from = -1;
  }
  pass(from, now - cycle * length);
}

void Tracks::Advance(float seconds, std::vector<Happening>& happened) {
  for (auto at = tracks.begin(); at != tracks.end();) {
    Track& track = at->second;
    const Entry current = track.current;
    const Entry next = track.queue.empty() ? nullptr : track.queue.front();
    if (next && next->startsAt < 0) {
      const double end = current->CycleEnd(), mix = next->mix * current->speed;
      next->startsAt = next->delay > 0 ? next->delay : std::max(0., end - mix);
      if (next->delay <= 0) current->endsAt = end;
    }
    for (const Entry& entry : track.leaving) {
      if (!entry->replaced) Run(entry, seconds, happened);
    }
    Run(current, seconds, happened);
    current->mixed += seconds;
    if (current->Weight() >= 1) track.leaving.clear();
    if (next && current->time + kSlack >= next->startsAt) {
      track.queue.pop_front();
      const double late =
          current->speed > 0 ? std::max(0., current->time - next->startsAt) / current->speed : 0;
      next->mixed = static_cast<float>(late);
      Take(track, next);
      Run(next, late, happened);
    } else if (!next && current->Empty() && current->Weight() >= 1) {
      at = tracks.erase(at);
      continue;
    }
    ++at;
  }
}

// --- Showing ---

// An entry that is left counts as much as the later ones leave to it: nothing less where they move the same
// bone, so that a mix never sinks towards the set-up pose.
void Tracks::Apply(Pose& pose) {
  for (const auto& [number, track] : tracks) Begin(pose, *track.current);
  pose.SetUp();
  for (const auto& [number, track] : tracks) {
    const size_t count = track.leaving.size() + 1;  // those that fade out, then the current one
    const auto shown = [&](size_t i) -> const TrackEntry& {
      return i + 1 < count ? *track.leaving[i] : *track.current;
    };
    for (size_t i = 0; i < count; ++i) {
      const TrackEntry& entry = shown(i);
      for (size_t moved = 0; moved < entry.animation->timelines.size(); ++moved) {
        const Timeline& timeline = entry.animation->timelines[moved];
        float share = 1;
        for (size_t later = i + 1; later < count; ++later) {
          if (!shown(later).animation->Moves(timeline.kind, timeline.target))
            share *= 1 - shown(later).Weight();
        }
        ApplyTimeline(pose, entry, moved, share);
      }
      if (entry.Weight() < 0.5f) continue;
      for (const Animation::OrderKey& key : entry.animation->orders) {
        if (key.time <= entry.Phase() + kSlack) pose.order = key.slots;
      }
    }
  }
}

// What a timeline moves: as it is, and as it should be.
Vec4 Tracks::Shown(const Pose& pose, const Timeline& timeline) {
  if (timeline.kind == Timeline::Picture) return {};
  if (timeline.kind == Timeline::Color) {
    const Color& color = pose.slots[timeline.target].animated;
    return {color.r, color.g, color.b, color.a};
  }
  const Bone& bone = pose.bones[timeline.target];
  if (timeline.kind == Timeline::Angle) return {bone.angle};
  const Vec2 pair = timeline.kind == Timeline::Place ? bone.place : bone.scale;
  return {pair.x, pair.y};
}

Vec4 Tracks::Wanted(const Pose& pose, const Timeline& timeline, float time) {
  const Vec4 value = timeline.At(time);
  if (timeline.kind > Timeline::Scale) return value;
  const BoneData& data = *pose.bones[timeline.target].data;
  if (timeline.kind == Timeline::Angle) return {data.angle + value.x};
  if (timeline.kind == Timeline::Place) return {data.place.x + value.x, data.place.y + value.y};
  return {data.scale.x * value.x, data.scale.y * value.y};
}

// Only the step from the pose that was seen to the animation's beginning is mixed, angles by the shorter way.
// What moves from there on counts whole, or a recoil and its flash would be over before they are seen.
void Tracks::Begin(const Pose& pose, TrackEntry& entry) {
  if (entry.Weight() >= 1 || !entry.steps.empty()) return;
  for (const Timeline& timeline : entry.animation->timelines) {
    const Vec4 from = Shown(pose, timeline);
    const Vec4 first = Wanted(pose, timeline, entry.backwards ? entry.animation->length : 0);
    const bool turns = timeline.kind == Timeline::Angle;
    entry.steps.push_back(turns ? Vec4{AngleBetween(first.x, from.x)} : from - first);
  }
}

void Tracks::ApplyTimeline(Pose& pose, const TrackEntry& entry, size_t number, float share) {
  if (share <= 0) return;
  const Timeline& timeline = entry.animation->timelines[number];
  const float time = entry.Phase(), weight = entry.Weight();
  Vec4 to = Wanted(pose, timeline, time);
  if (!entry.steps.empty()) to = to + entry.steps[number] * (1 - weight);
  if (timeline.kind <= Timeline::Scale) {
    Bone& bone = pose.bones[timeline.target];
    if (timeline.kind == Timeline::Angle) {
      bone.angle = LerpAngle(bone.angle, to.x, share);
    } else {
      Vec2& pair = timeline.kind == Timeline::Place ? bone.place : bone.scale;
      pair = Lerp(pair, {to.x, to.y}, share);
    }
    return;
  }
  Slot& slot = pose.slots[timeline.target];
  if (timeline.kind == Timeline::Color) {
    slot.animated = Lerp(slot.animated, Color{to.x, to.y, to.z, to.w}, share);
  } else if (share * weight >= 0.5f) {
    slot.pictured = true;
    slot.picture.Set(timeline.KeyAt(time).picture);
  }
}

}  // namespace engine
