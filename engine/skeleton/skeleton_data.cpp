/*
 * Turns skeleton JSON into SkeletonData, replacing names by list indices and interface units by
 * world units, and samples timelines at a given time. Reading goes from bones to slots, then to
 * skins and animations, because each step looks up names that an earlier one has stored. Input
 * that breaks a rule throws a JsonError at the offending value. The sampling code relies on what
 * the reader guarantees: a stored timeline has at least one key, and its key times strictly rise.
 */
#include "engine/skeleton/skeleton_data.h"

namespace engine {

// --- Looking up ---

namespace {
// A linear search in which the first of several equal names wins. The index is what bones, slots
// and timelines store as a reference.
template <class List>
int PlaceOf(const List& list, Name name) {
  for (size_t i = 0; i < list.size(); ++i) {
    if (list[i].name == name) return static_cast<int>(i);
  }
  return -1;
}
template <class List>
auto FindIn(const List& list, Name name) -> decltype(list.data()) {
  const int place = PlaceOf(list, name);
  return place < 0 ? nullptr : &list[place];
}
}  // namespace

const Animation* SkeletonData::FindAnimation(Name name) const { return FindIn(animations, name); }
const Skin* SkeletonData::FindSkin(Name name) const { return FindIn(skins, name); }
int SkeletonData::FindBone(Name name) const { return PlaceOf(bones, name); }
int SkeletonData::FindSlot(Name name) const { return PlaceOf(slots, name); }

// --- Keys ---

const Timeline::Key& Timeline::KeyAt(float time) const {
  // Starting at 1 makes a time before the first key return that key. With keys at 0, 0.5 and 1,
  // the time 0.5 moves next to 2 and returns the second key. The list must not be empty.
  size_t next = 1;
  while (next < keys.size() && keys[next].time <= time) ++next;
  return keys[next - 1];
}

Vec4 Timeline::At(float time) const {
  const Key& key = KeyAt(time);
  // Nothing to blend: after the last key, while a key holds, and up to the first key the value
  // stands as it is.
  if (&key == &keys.back() || key.holds || time <= key.time) return key.value;
  const Key& next = (&key)[1];
  // The times differ, as ReadKeys refuses equal ones, so this never divides by zero. With linear
  // keys of 0 at time 0 and 30 at 0.5, the time 0.25 gives t = 0.5 and the value 15.
  const float t = Eased(key.ease, (time - key.time) / (next.time - key.time));
  return {Lerp(key.value.x, next.value.x, t), Lerp(key.value.y, next.value.y, t),
          Lerp(key.value.z, next.value.z, t), Lerp(key.value.w, next.value.w, t)};
}

// --- Reading ---

namespace {

constexpr float kUnit = 0.01f;  // an interface unit in the world

// An absent member leaves the target untouched, so the defaults in the structs are the defaults of
// the format.
template <class T>
void ReadIf(T& to, const Json& from, std::string_view key) {
  Reading reading;
  if (const Json* member = from.Find(key)) Value<T>::Read(to, *member, reading);
}

// Turns a misspelled member into an error; ReadIf alone would silently keep the default.
void RefuseUnknown(const Json& json, std::initializer_list<std::string_view> known) {
  for (const auto& [name, value] : json.Members()) {
    if (std::find(known.begin(), known.end(), name) == known.end()) {
      throw JsonError(value, "'" + name + "' means nothing here");
    }
  }
}

int Need(int found, const Json& where, const char* kind) {
  if (found < 0) throw JsonError(where, std::string("there is no ") + kind + " '" + where.Text() + "'");
  return found;
}

// A plain text is short for a region with just a picture. For a slot, the slot's whole JSON is
// passed in, and its other members are left to the caller.
Region ReadRegion(const Json& json) {
  Region region;
  if (json.IsText()) {
    region.picture.name = json.Text();
    return region;
  }
  ReadIf(region.picture.name, json, "picture");
  ReadIf(region.place, json, "at");
  // [20, 5] in the file becomes (0.2, 0.05) in the world.
  region.place = region.place * kUnit;
  ReadIf(region.angle, json, "turned");
  ReadIf(region.scale, json, "size");
  return region;
}

// Reads one animation entirely in its constructor; the caller then moves the result out. The bones
// and slots in data must be complete by then, because names are resolved against them.
class AnimationReader {
 public:
  AnimationReader(const SkeletonData& data, const Json& json) : data(data) {
    RefuseUnknown(json, {"length", "bones", "slots", "order", "events"});
    animation.length = json.At("length").Float();
    // The length is read first because TimeOf checks each key against it. Written as a negation,
    // the test refuses NaN too.
    if (!(animation.length >= 0)) throw JsonError(json.At("length"), "a length can't be below 0");
    EachPart(json, "bones", "bone",
             {{"angle", Timeline::Angle}, {"place", Timeline::Place}, {"scale", Timeline::Scale}});
    EachPart(json, "slots", "slot", {{"color", Timeline::Color}, {"picture", Timeline::Picture}});
    if (const Json* order = json.Find("order")) {
      for (const Json& key : order->Items()) {
        Animation::OrderKey& made = animation.orders.emplace_back();
        made.time = TimeOf(key);
        for (const Json& slot : key.Items().at(1).Items()) {
          made.slots.push_back(Need(data.FindSlot(slot.Text()), slot, "slot"));
        }
      }
    }
    if (const Json* events = json.Find("events")) {
      for (const Json& key : events->Items()) {
        animation.events.push_back({TimeOf(key), Name(key.Items().at(1).Text())});
      }
      // Events may stand in any order in the file. A stable sort keeps those with equal times in
      // the order they were written.
      std::stable_sort(animation.events.begin(), animation.events.end(),
                       [](const auto& a, const auto& b) { return a.time < b.time; });
    }
  }
  Animation animation;

 private:
  using Kinds = std::initializer_list<std::pair<std::string_view, Timeline::Kind>>;

  // Also vouches for the second item, which callers read straight after this call.
  float TimeOf(const Json& key) const {
    if (key.Items().size() < 2) throw JsonError(key, "a key needs its time and a value");
    const float time = key.Items()[0].Float();
    if (time < 0 || time > animation.length) throw JsonError(key, "this time is outside the animation");
    return time;
  }

  void EachPart(const Json& json, std::string_view list, const char* called, Kinds kinds) {
    const Json* parts = json.Find(list);
    if (!parts) return;
    for (const auto& [name, timelines] : parts->Members()) {
      const int target = list == "bones" ? data.FindBone(name) : data.FindSlot(name);
      if (target < 0) throw JsonError(timelines, std::string("there is no ") + called + " '" + name + "'");
      for (const auto& [what, keys] : timelines.Members()) {
        const auto kind =
            std::find_if(kinds.begin(), kinds.end(), [&](const auto& k) { return k.first == what; });
        if (kind == kinds.end()) throw JsonError(keys, std::string("a ") + called + " has no '" + what + "'");
        ReadKeys({kind->second, target, {}}, keys);
      }
    }
  }

  void ReadKeys(Timeline timeline, const Json& keys) {
    for (const Json& json : keys.Items()) {
      Timeline::Key key{TimeOf(json), {}, {}};
      // Equal times are refused as well, since At divides by the distance between two keys.
      if (!timeline.keys.empty() && key.time <= timeline.keys.back().time) {
        throw JsonError(json, "keys stand by time");
      }
      const Json::List& items = json.Items();
      // Counts the items taken by time and value; one more may follow as the ease. [0, 0,
      // "InOutSine"] for an angle uses 2 and has an ease, while [0, 0, 0] for a place uses 3 and
      // stays linear.
      size_t used = 2;
      if (timeline.kind == Timeline::Picture) {
        key.picture = Name(items[1].Text());
      } else if (timeline.kind == Timeline::Color) {
        Reading reading;
        engine::Color color;
        Value<engine::Color>::Read(color, items[1], reading);
        key.value = {color.r, color.g, color.b, color.a};
      } else if (timeline.kind == Timeline::Angle) {
        key.value.x = items[1].Float();
      } else {
        if (items.size() < 3) throw JsonError(json, "x and y are needed");
        // Places are lengths and need converting; scales are factors and don't.
        const float unit = timeline.kind == Timeline::Place ? kUnit : 1;
        key.value = {items[1].Float() * unit, items[2].Float() * unit, 0, 0};
        used = 3;
      }
      if (items.size() > used + 1) throw JsonError(json, "there is something after the ease");
      if (items.size() > used) {
        // "Hold" is tested first because it sets a flag of its own and isn't looked up among the
        // eases.
        key.holds = items[used].Text() == "Hold";
        if (!key.holds) key.ease = static_cast<Ease>(ReadEnum(NamesOf<Ease>(), items[used]));
      }
      timeline.keys.push_back(key);
    }
    // A timeline without keys is dropped here, because KeyAt and At need at least one.
    if (timeline.keys.empty()) return;
    animation.timelines.push_back(std::move(timeline));
  }

  const SkeletonData& data;
};

}  // namespace

SkeletonData SkeletonData::Read(const Json& json) {
  SkeletonData data;
  RefuseUnknown(json, {"mix", "bones", "slots", "skins", "animations"});
  ReadIf(data.mix, json, "mix");
  for (const auto& [name, from] : json.At("bones").Members()) {
    RefuseUnknown(from, {"parent", "place", "angle", "scale", "looksAt", "forward"});
    BoneData bone{.name = name};
    // The bone joins the list only at the end of this round, so parent and looksAt can name
    // earlier bones only. That puts parents before their children and rules out cycles.
    if (const Json* parent = from.Find("parent"))
      bone.parent = Need(data.FindBone(parent->Text()), *parent, "bone");
    if (const Json* to = from.Find("looksAt")) bone.looksAt = Need(data.FindBone(to->Text()), *to, "bone");
    ReadIf(bone.forward, from, "forward");
    ReadIf(bone.place, from, "place");
    bone.place = bone.place * kUnit;
    ReadIf(bone.angle, from, "angle");
    ReadIf(bone.scale, from, "scale");
    data.bones.push_back(bone);
  }
  if (data.bones.empty()) throw JsonError(json, "a skeleton needs a bone");
  for (const auto& [name, from] : json.At("slots").Members()) {
    RefuseUnknown(from, {"bone", "picture", "at", "turned", "size", "color", "glow", "material"});
    SlotData slot{.name = name};
    slot.bone = Need(data.FindBone(from.At("bone").Text()), from.At("bone"), "bone");
    slot.region = ReadRegion(from);
    ReadIf(slot.color, from, "color");
    ReadIf(slot.glow, from, "glow");
    ReadIf(slot.material, from, "material");
    data.slots.push_back(slot);
  }
  if (const Json* skins = json.Find("skins")) {
    for (const auto& [name, regions] : skins->Members()) {
      Skin& skin = data.skins.emplace_back(Skin{name, {}});
      for (const auto& [slot, region] : regions.Members()) {
        const int number = data.FindSlot(slot);
        if (number < 0) throw JsonError(region, "there is no slot '" + slot + "'");
        skin.regions.emplace_back(number, ReadRegion(region));
      }
    }
  }
  if (const Json* animations = json.Find("animations")) {
    for (const auto& [name, from] : animations->Members()) {
      data.animations.push_back(std::move(AnimationReader(data, from).animation));
      // The reader sees only the animation's body; its name is the member's key out here.
      data.animations.back().name = name;
    }
  }
  return data;
}

SkeletonData SkeletonData::Broken() {
  SkeletonData data;
  data.bones.push_back({.name = "root"});
  // Two plain magenta strips on the root bone, turned 45 degrees either way, form a cross that
  // needs no picture file.
  for (const float angle : {45.f, -45.f}) {
    SlotData slot{.name = "mark", .color = Color::Hex(0xFF00FF)};
    slot.region = {{}, {}, angle, {1, 0.2f}, true};
    data.slots.push_back(slot);
  }
  return data;
}

}  // namespace engine
