// What all skeletons of one kind share: bones, slots, skins and animations, from assets/skeletons/NAME.json,
// which tools/make_skeleton.py makes from a short description. LoadAsset<SkeletonData> reads one ahead.
//
//   { "mix": 0.15,
//     "bones": { "root": {}, "wing": { "parent": "root", "place": [20, 5], "angle": 10, "scale": 1 } },
//     "slots": { "wing": { "bone": "wing", "picture": "ships/azure/left", "color": "#FFFFFF",
//                          "glow": false } },
//     "skins": { "golden": { "wing": "ships/azure_golden/left" } },
//     "animations": { "open": {
//       "length": 0.5,
//       "bones": { "wing": { "angle": [[0, 0, "InOutSine"], [0.5, 30]],
//                            "place": [[0, 0, 0]], "scale": [[0, 1, 1]] } },
//       "slots": { "wing": { "color": [[0, "#FFFFFF00"]], "picture": [[0.2, "ships/azure/broken"]] } },
//       "order": [[0.2, ["wing", "hull"]]],
//       "events": [[0.4, "shoot"]] } } }
//
// Slots are drawn in their order, bones stand after their parents. Lengths are interface units. An
// animation's angles and places are added to the set-up pose, its scales multiply it, its colors and
// pictures replace it. A key's last member says how the value goes to the next key: an ease, "Hold", or
// linearly if it is left out. A bone with "looksAt" turns towards another one; "forward" is the angle of
// what it points with, 90 if left out.
#pragma once

#include "engine/draw/picture.h"
#include "engine/math/ease.h"

namespace engine {

struct BoneData {
  Name name;
  int parent = -1, looksAt = -1;
  float forward = 90;
  Vec2 place = {};
  float angle = 0;
  Vec2 scale{1, 1};
};

struct Region {  // a picture and its place on a bone; none is drawn without a name
  PictureRef picture;
  Vec2 place;
  float angle = 0;
  Vec2 scale{1, 1};
  bool plain = false;  // a white area instead of a picture
};

struct SlotData {
  Name name;
  int bone = 0;
  Region region = {};
  Color color = {};
  bool glow = false;   // additive blending
  Name material = {};  // empty: the skeleton's own
};

struct Skin {
  Name name;
  std::vector<std::pair<int, Region>> regions;  // by slot
};

struct Timeline {
  enum Kind { Angle, Place, Scale, Color, Picture, Kinds };
  struct Key {
    float time;
    Vec4 value;
    Name picture;
    Ease ease = Ease::Linear;
    bool holds = false;
  };
  Kind kind;
  int target;  // bone or slot
  std::vector<Key> keys;

  const Key& KeyAt(float time) const;
  Vec4 At(float time) const;
};

struct Animation {
  Name name;
  float length = 0;
  std::vector<Timeline> timelines = {};
  struct OrderKey {
    float time;
    std::vector<int> slots;
  };
  std::vector<OrderKey> orders = {};
  struct EventKey {
    float time;
    Name name;
  };
  std::vector<EventKey> events = {};  // by time
};

class SkeletonData {
 public:
  static SkeletonData Read(const Json& json);
  static SkeletonData Broken();  // a garish placeholder

  Name name;
  std::vector<BoneData> bones;
  std::vector<SlotData> slots;
  std::vector<Skin> skins;
  std::vector<Animation> animations;
  float mix = 0.15f;  // default cross-fade between animations, in seconds

  // Nullptr or -1 where there is none.
  const Animation* FindAnimation(Name name) const;
  const Skin* FindSkin(Name name) const;
  int FindBone(Name name) const;
  int FindSlot(Name name) const;
};

// A field that names a skeleton: "ships/azure".
struct SkeletonRef {
  Name name;
  explicit operator bool() const { return !name.Empty(); }
  const SkeletonData& operator*() const;  // read at its first use; valid as long as the game
  const SkeletonData* operator->() const { return &**this; }
  friend bool operator==(const SkeletonRef&, const SkeletonRef&) = default;
};
template <>
struct Value<SkeletonRef> : PlainValue<SkeletonRef> {
  static void Read(SkeletonRef& to, const Json& from, Reading&);  // throws if there is no such file
  static Json Write(const SkeletonRef& from) { return from.name.Text(); }
};

}  // namespace engine
