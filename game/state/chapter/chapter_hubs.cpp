/*
 * Holds the one shared set of chapter events and shortens large numbers for counters.
 */
#include "game/state/chapter/chapter_hubs.h"

#include "engine/object/scoped.h"

namespace game::chapter {

ChapterVelmOther& ChapterVelmOther::Hubs() {
  static engine::Scoped<ChapterVelmOther> hubs(engine::Scope::App);
  return *hubs;
}

std::string ChapterExtension::ToStringNumber(int value) {
  if (value <= 9999) return std::to_string(value);
  // Cut off, not rounded: 12999 gives 12k9, and 10050 gives 10k.
  const int hundreds = value % 1000 / 100;
  return std::to_string(value / 1000) + "k" + (hundreds > 0 ? std::to_string(hundreds) : "");
}

}  // namespace game::chapter
