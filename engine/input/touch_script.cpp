/*
 * Reads scripted input once into a list ordered by tick, then plays it into an Input as the ticks
 * pass. The constructor checks each line, so Feed only walks forward from `next`. An event is
 * handed over once; a later call with an earlier tick adds nothing.
 */
#include "engine/input/touch_script.h"

#include <sstream>

#include "engine/draw/camera.h"

namespace engine {

TouchScript::TouchScript(std::string_view text, const std::string& file) {
  using Kind = InputEvent::Kind;
  static const OrderedMap<std::string, Kind> kinds{
      {"down", Kind::Down},   {"move", Kind::Move},     {"up", Kind::Up},    {"back", Kind::Back},
      {"pause", Kind::Pause}, {"resume", Kind::Resume}, {"quit", Kind::Quit}};
  std::istringstream all{std::string(text)};
  std::string one;
  for (int number = 1; std::getline(all, one); ++number) {
    std::istringstream words(one);
    // Blank lines are skipped but still counted, so the number in an error fits the text.
    if ((words >> std::ws).eof()) continue;
    Line line{0, {Kind::Back}};
    std::string word, rest;
    const Kind* kind = words >> line.tick >> word ? kinds.Find(word) : nullptr;
    bool right = kind && line.tick >= 0;
    if (right) {
      line.event.kind = *kind;
      if (word == "down" || word == "move" || word == "up") {
        right = static_cast<bool>(words >> line.event.place.x >> line.event.place.y);
      }
    }
    // A leftover word fails the line too: "5 back 3" throws.
    if (!right || words >> rest) {
      throw std::runtime_error(file + ":" + std::to_string(number) +
                               ": expected TICK down|move|up X Y, or TICK back|pause|resume|quit");
    }
    lines.push_back(std::move(line));
  }
  // Stable, so lines of one tick keep their written order, a down before its up.
  std::stable_sort(lines.begin(), lines.end(), [](const Line& a, const Line& b) { return a.tick < b.tick; });
}

void TouchScript::Feed(int64_t tick, Input& input) {
  for (; next < lines.size() && lines[next].tick <= tick; ++next) {
    InputEvent event = lines[next].event;
    // Turns y upwards: with an aspect of 0.5 the screen is 1440 high, and 100 becomes 1340.
    event.place.y = 720 / Camera::ScreenAspect() - event.place.y;
    input.Add(std::move(event));
  }
}

}  // namespace engine
