// A sound as data gives it: "hit", or one of several chosen at random:
//
//   "hitSound": { "clips": ["hit", "hit_heavy"], "volume": 0.8, "gap": 0.05 }
#pragma once

#include "engine/object/class_info.h"
#include "engine/sound/sounds.h"

namespace engine {

struct Cue : SoundHow {
  std::vector<Name> clips;
  explicit operator bool() const { return !clips.empty(); }
};

template <>
struct Value<Cue> : PlainValue<Cue> {
  static void Read(Cue& to, const Json& from, Reading& reading);
  static Json Write(const Cue& from);
};

}  // namespace engine
