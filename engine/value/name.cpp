/*
 * Keeps one copy of each distinct text in a set whose elements stay at their address when it
 * grows, so equal texts share a pointer.
 */
#include "engine/value/name.h"

#include <unordered_set>

namespace engine {

const std::string& Name::Kept(std::string_view text) {
  static std::unordered_set<std::string>& all =
      *new std::unordered_set<std::string>;  // names outlive statics
  static const std::string& none = *all.emplace().first;
  return text.empty() ? none : *all.emplace(text).first;
}

}  // namespace engine
