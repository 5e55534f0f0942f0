// Records that travel as JSON. One line names the fields, which are the keys, in the order in which they are
// written:
//
//   struct Gift {
//     std::string n;
//     int v = 0;
//     FIELDS(n, v);
//     bool Valid() const { return v >= 0; }      if there is more to check than types
//   };
//   const Gift gift = Read<Gift>(json);          Write(gift) is the way back
//
// A field is a bool, int, int64_t, float, double, text, enumeration (as its number), Json or record, or an
// optional, vector, array or OrderedMap of those. An empty optional is left out. Reading gives a complete
// value or throws JsonError: what is missing or null keeps its default, unknown keys pass, an array is filled
// up or cut to its size, and a wrong type, a number that does not fit or a record that is not Valid is
// refused. An int is Bounded (below).
#pragma once

#include <array>
#include <optional>

#include "engine/value/enum_names.h"
#include "engine/value/json.h"
#include "engine/value/text.h"

#define FIELDS(...)                                                                    \
  template <class Self, class Visit>                                                   \
  static void EachField([[maybe_unused]] Self& self, [[maybe_unused]] Visit&& visit) { \
    EACH(FIELDS_VISIT_, self, __VA_ARGS__)                                             \
  }                                                                                    \
  static_assert(true)
#define FIELDS_VISIT_(Self, Field) visit(#Field, Self.Field);

namespace protocol {

using engine::Json;
using engine::JsonError;
using engine::OrderedMap;

// A count from outside: at most a hundred million, either way, so that callers can add and multiply it.
inline int Bounded(double count) {
  constexpr double kMost = 100'000'000;
  return static_cast<int>(std::clamp(count, -kMost, kMost));
}

// A reply of which nothing is read, whatever it holds.
struct Nothing {};

namespace detail {
template <class T, template <class...> class Of>
constexpr bool kIs = false;
template <template <class...> class Of, class... Args>
constexpr bool kIs<Of<Args...>, Of> = true;
template <class T>
constexpr bool kIsArray = false;
template <class T, size_t N>
constexpr bool kIsArray<std::array<T, N>> = true;

// Tables hold an enumeration's name, messages its number. Without ENUM_NAMES any number passes.
template <class E>
E ReadEnum(const Json& from) {
  if constexpr (requires { EnumNames(E{}); }) {
    const engine::EnumTable& names = engine::NamesOf<E>();
    const std::optional<int> value = from.IsText() ? names.Find(from.Text()) : from.Int();
    if (!value || !names.Find(*value)) throw JsonError(from, "expected a " + names.type);
    return static_cast<E>(*value);
  } else {
    return static_cast<E>(from.Int());
  }
}

template <class Key>
Key ReadKey(const std::string& text) {
  if constexpr (std::is_same_v<Key, std::string>) {
    return text;
  } else {
    const std::optional<int> number = engine::ParseInt(text);
    if constexpr (std::is_enum_v<Key>) return ReadEnum<Key>(number ? Json(*number) : Json(text));
    if (!number) throw JsonError(0, 0, "a key is no whole number");
    return static_cast<Key>(*number);
  }
}
}  // namespace detail

template <class T>
T Read(const Json& from) {
  T to{};
  if constexpr (std::is_same_v<T, Json>) {
    to = from;
  } else if constexpr (requires { T::EachField(to, [](const char*, auto&) {}); }) {
    if (!from.IsNull()) {
      const Json::Map& members = from.Members();
      T::EachField(to, [&]<class Field>(const char* key, Field& field) {
        if (const Json* value = members.Find(key); value && !value->IsNull()) field = Read<Field>(*value);
      });
    }
    if constexpr (requires { to.Valid(); }) {
      if (!to.Valid()) throw JsonError(from, "a value is missing or out of range");
    }
  } else if (std::is_same_v<T, Nothing> || from.IsNull()) {
    return to;
  } else if constexpr (std::is_same_v<T, bool>) {
    to = from.Bool();
  } else if constexpr (std::is_same_v<T, int>) {
    to = Bounded(from.Int());
  } else if constexpr (std::is_same_v<T, int64_t>) {
    to = from.Whole();
  } else if constexpr (std::is_floating_point_v<T>) {
    if (std::abs(from.Number()) > std::numeric_limits<T>::max())
      throw JsonError(from, "the number is too large");
    to = static_cast<T>(from.Number());
  } else if constexpr (std::is_same_v<T, std::string>) {
    to = from.Text();
  } else if constexpr (std::is_enum_v<T>) {
    to = detail::ReadEnum<T>(from);
  } else if constexpr (detail::kIs<T, std::optional>) {
    to = Read<typename T::value_type>(from);
  } else if constexpr (detail::kIs<T, std::vector>) {
    for (const Json& item : from.Items()) to.push_back(Read<typename T::value_type>(item));
  } else if constexpr (detail::kIsArray<T>) {
    const Json::List& items = from.Items();
    for (size_t i = 0; i < to.size() && i < items.size(); ++i) to[i] = Read<typename T::value_type>(items[i]);
  } else if constexpr (detail::kIs<T, OrderedMap>) {
    using Entry = typename T::Entry;
    for (const auto& [key, value] : from.Members()) {
      if (!value.IsNull())
        to[detail::ReadKey<decltype(Entry::key)>(key)] = Read<decltype(Entry::value)>(value);
    }
  } else {
    static_assert(std::is_same_v<T, Nothing>, "a record names its FIELDS");
  }
  return to;
}

template <class T>
Json Write(const T& from) {
  if constexpr (std::is_same_v<T, Nothing>) {
    return Json::Map();
  } else if constexpr (std::is_enum_v<T>) {
    return static_cast<int>(from);
  } else if constexpr (detail::kIs<T, std::optional>) {
    return from ? Write(*from) : Json();
  } else if constexpr (detail::kIs<T, std::vector> || detail::kIsArray<T>) {
    Json::List list;
    for (const typename T::value_type& item : from) list.push_back(Write(item));
    return list;
  } else if constexpr (detail::kIs<T, OrderedMap>) {
    Json::Map map;
    for (const auto& [key, value] : from) {
      const Json name = Write(key);
      map[name.IsText() ? name.Text() : name.Write()] = Write(value);
    }
    return map;
  } else if constexpr (std::is_constructible_v<Json, T>) {
    return from;
  } else {
    Json::Map map;
    T::EachField(from, [&](const char* key, const auto& field) {
      if (Json value = Write(field); !value.IsNull()) map[key] = std::move(value);
    });
    return map;
  }
}

}  // namespace protocol
