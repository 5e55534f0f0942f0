// A state of a clip player: curves that move described fields, and events, over its length.
//
//   { "seconds": 0.5, "loops": true,
//     "moves": { "Door.angle": [[0, 0], [0.5, 90]], "Lamp:Sprite.color.a": "InQuad" },
//     "events": [[0.2, "Fire"], [0.4, "Ring", 3], [0.5, 1]] }
#pragma once

#include "engine/object/math_values.h"
#include "engine/object/scene_object.h"

namespace engine {

// An animation event: calls the named operation on the components of the ClipPlayer's object, with its
// argument if it has one. With a number instead of a name it raises ClipPlayer::signaled.
struct ClipEvent {
  float time = 0;
  std::string call;
  int number = 0;
  Argument argument;
};
template <>
struct Value<ClipEvent> : PlainValue<ClipEvent> {
  static void Read(ClipEvent& to, const Json& from, Reading&);
  static Json Write(const ClipEvent& from);
};

struct ClipState {
  float seconds = 0;  // 0: until its last key or event
  bool loops = false;
  float speed = 1;
  std::string speedFrom;                 // a parameter that multiplies the speed
  std::string next;                      // the state that follows its end
  OrderedMap<std::string, Curve> moves;  // see engine/tween/number_field.h
  std::vector<ClipEvent> events;

  float Length() const;
};

}  // namespace engine
