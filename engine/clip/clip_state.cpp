/*
 * Reads and writes clip events as short JSON lists and works out how long a clip lasts. The JSON
 * type of the parts decides whether an event is a call or a number and which type its argument
 * has.
 */
#include "engine/clip/clip_state.h"

namespace engine {

void Value<ClipEvent>::Read(ClipEvent& to, const Json& from, Reading&) {
  const Json::List& parts = from.Items();
  if (parts.size() < 2 || parts.size() > 3) {
    throw JsonError(from, "an event is [time, operation], [time, operation, argument] or [time, number]");
  }
  // Clears what the target held, or an old call would hide a new number.
  to = {};
  to.time = parts[0].Float();
  if (parts[1].IsText()) {
    to.call = parts[1].Text();
  } else {
    to.number = parts[1].Int();
  }
  if (parts.size() < 3) return;
  const Json& argument = parts[2];
  if (argument.IsBool()) {
    to.argument = argument.Bool();
  } else if (argument.IsWhole()) {
    to.argument = argument.Int();
  } else if (argument.IsNumber()) {
    to.argument = argument.Float();
  } else {
    to.argument = argument.Text();
  }
}

Json Value<ClipEvent>::Write(const ClipEvent& from) {
  Json::List parts{from.time, from.call.empty() ? Json(from.number) : Json(from.call)};
  if (const auto* flag = std::get_if<bool>(&from.argument)) parts.push_back(*flag);
  if (const auto* whole = std::get_if<int>(&from.argument)) parts.push_back(*whole);
  if (const auto* number = std::get_if<float>(&from.argument)) parts.push_back(*number);
  if (const auto* text = std::get_if<std::string>(&from.argument)) parts.push_back(*text);
  return parts;
}

float ClipState::Length() const {
  // A given length wins even over longer curves. Otherwise a curve ending at 1.2 and an event at
  // 1.5 give 1.5; with neither it is 0, which ClipPlayer does not loop.
  if (seconds > 0) return seconds;
  float last = 0;
  for (const auto& [field, curve] : moves) last = std::max(last, curve.End());
  for (const ClipEvent& event : events) last = std::max(last, event.time);
  return last;
}

DESCRIBE(ClipState, seconds, loops, speed, speedFrom, next, moves, events);

}  // namespace engine
