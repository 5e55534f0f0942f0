// Names of an enumeration's values, written once beside it:
//
//   enum class TrialMode { Normal, Hard, Crazy };
//   ENUM_NAMES(TrialMode, Normal, Hard, Crazy);
//
// These names are keys of assets and saves, and product ids.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/value/each.h"

namespace engine {

struct EnumTable {
  struct Entry {
    std::string name;
    int value;
  };
  std::string type;
  std::vector<Entry> entries;  // as declared

  // Exact case. None if there is no such name or value.
  std::optional<int> Find(std::string_view name) const {
    for (const Entry& entry : entries) {
      if (entry.name == name) return entry.value;
    }
    return {};
  }
  const std::string* Find(int value) const {
    for (const Entry& entry : entries) {
      if (entry.value == value) return &entry.name;
    }
    return nullptr;
  }
};

template <class E>
const EnumTable& NamesOf() {
  return EnumNames(E{});  // found by argument-dependent lookup
}
// Its number as text if the value has no name.
template <class E>
std::string NameOf(E value) {
  const std::string* name = NamesOf<E>().Find(static_cast<int>(value));
  return name ? *name : std::to_string(static_cast<int>(value));
}
template <class E>
std::optional<E> FromName(std::string_view name) {
  const std::optional<int> value = NamesOf<E>().Find(name);
  return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
}
template <class E>
std::vector<E> AllValues() {
  std::vector<E> values;
  for (const EnumTable::Entry& entry : NamesOf<E>().entries) values.push_back(static_cast<E>(entry.value));
  return values;
}

}  // namespace engine

#define ENUM_NAMES(Type, ...)                                                             \
  inline const ::engine::EnumTable& EnumNames(Type) {                                     \
    static const ::engine::EnumTable table{#Type, {EACH(ENUM_NAME_, Type, __VA_ARGS__)}}; \
    return table;                                                                         \
  }                                                                                       \
  static_assert(true)
#define ENUM_NAME_(Type, Value) {#Value, static_cast<int>(Type::Value)},
