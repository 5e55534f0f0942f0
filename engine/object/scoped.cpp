/*
 * Finds and ends the values of Scoped objects, kept in one list in order of creation.
 */
#include "engine/object/scoped.h"

namespace engine {

std::shared_ptr<void>* Scopes::Find(const void* owner) {
  for (Entry& entry : entries) {
    if (entry.owner == owner) return &entry.value;
  }
  return nullptr;
}

void Scopes::End(Scope scope) {
  for (size_t i = entries.size(); i-- > 0;) {
    // Destroying a value may itself shrink the list, so the index is checked again.
    if (i >= entries.size() || entries[i].scope > scope) continue;
    const Entry ended = std::move(entries[i]);  // its end may look at others
    entries.erase(entries.begin() + static_cast<std::ptrdiff_t>(i));
  }
}

}  // namespace engine
