// How a described field of some type is read from data, written and copied. To make a type of your own usable
// as a field, give Value<T> these three operations; enumerations with names, described records, and lists,
// maps and optionals of known types need nothing.
#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/event/ref.h"
#include "engine/math/vec.h"
#include "engine/value/date_time.h"
#include "engine/value/enum_names.h"
#include "engine/value/json.h"
#include "engine/value/name.h"

namespace engine {

class SceneObject;
class Component;
struct ClassInfo;

// The context of deserialization: how strict it is, and references to resolve once all objects exist.
struct Reading {
  bool strict = true;  // an unknown name is an error (templates), or is ignored (levels, saves, messages)
  SceneObject* from = nullptr;  // where references start
  std::vector<std::function<void()>>* later = nullptr;
};

// While a tree is cloned: maps objects inside it to their copies. Objects outside map to themselves.
struct Copying {
  SceneObject* Of(SceneObject* object) const;
  Component* Of(Component* component) const;
  Referable* Of(Referable* referable) const;
  uint32_t round = 0;  // 0: no tree is being cloned
};

template <class T>
ClassInfo& ClassOf();
void ReadFields(const ClassInfo& info, void* to, const Json& from, Reading& reading);
Json WriteFields(const ClassInfo& info, const void* from);
void CopyFields(const ClassInfo& info, void* to, const void* from, const Copying& copying);

// A type without a specialization of Value is a described record, see class_info.h.
template <class T, class = void>
struct Value {
  static void Read(T& to, const Json& from, Reading& reading) {
    ReadFields(ClassOf<T>(), &to, from, reading);
  }
  static Json Write(const T& from) { return WriteFields(ClassOf<T>(), &from); }
  static void Copy(T& to, const T& from, const Copying& copying) {
    CopyFields(ClassOf<T>(), &to, &from, copying);
  }
};

struct ValueType {
  void (*read)(void* to, const Json& from, Reading& reading);
  Json (*write)(const void* from);
  void (*copy)(void* to, const void* from, const Copying& copying);
};

template <class T>
const ValueType& TypeOf() {
  static constexpr ValueType type{
      [](void* to, const Json& from, Reading& reading) {
        Value<T>::Read(*static_cast<T*>(to), from, reading);
      },
      [](const void* from) { return Value<T>::Write(*static_cast<const T*>(from)); },
      [](void* to, const void* from, const Copying& copying) {
        Value<T>::Copy(*static_cast<T*>(to), *static_cast<const T*>(from), copying);
      }};
  return type;
}

// Base for types that are copied by assignment.
template <class T>
struct PlainValue {
  static void Copy(T& to, const T& from, const Copying&) { to = from; }
};

template <>
struct Value<bool> : PlainValue<bool> {
  static void Read(bool& to, const Json& from, Reading&) { to = from.Bool(); }
  static Json Write(bool from) { return from; }
};
template <>
struct Value<int> : PlainValue<int> {
  static void Read(int& to, const Json& from, Reading&) { to = from.Int(); }
  static Json Write(int from) { return from; }
};
template <>
struct Value<int64_t> : PlainValue<int64_t> {
  static void Read(int64_t& to, const Json& from, Reading&) { to = from.Whole(); }
  static Json Write(int64_t from) { return from; }
};
template <>
struct Value<float> : PlainValue<float> {
  static void Read(float& to, const Json& from, Reading&) { to = from.Float(); }
  static Json Write(float from) { return from; }
};
template <>
struct Value<double> : PlainValue<double> {
  static void Read(double& to, const Json& from, Reading&) { to = from.Number(); }
  static Json Write(double from) { return from; }
};
template <>
struct Value<std::string> : PlainValue<std::string> {
  static void Read(std::string& to, const Json& from, Reading&) { to = from.Text(); }
  static Json Write(const std::string& from) { return from; }
};
template <>
struct Value<Name> : PlainValue<Name> {
  static void Read(Name& to, const Json& from, Reading&) { to = from.Text(); }
  static Json Write(Name from) { return from.Text(); }
};
template <>
struct Value<Json> : PlainValue<Json> {
  static void Read(Json& to, const Json& from, Reading&) { to = from; }
  static Json Write(const Json& from) { return from; }
};

// [x, y]; a single number sets all components.
template <>
struct Value<Vec2> : PlainValue<Vec2> {
  static void Read(Vec2& to, const Json& from, Reading& reading);
  static Json Write(Vec2 from) { return Json::List{from.x, from.y}; }
};
template <>
struct Value<Vec3> : PlainValue<Vec3> {
  static void Read(Vec3& to, const Json& from, Reading& reading);  // [x, y] leaves z as it is
  static Json Write(Vec3 from) { return Json::List{from.x, from.y, from.z}; }
};
template <>
struct Value<Vec4> : PlainValue<Vec4> {
  static void Read(Vec4& to, const Json& from, Reading& reading);
  static Json Write(Vec4 from) { return Json::List{from.x, from.y, from.z, from.w}; }
};
// "2026-03-07T21:05:09.12", with Z for universal time and an offset for local time.
template <>
struct Value<DateTime> : PlainValue<DateTime> {
  static void Read(DateTime& to, const Json& from, Reading& reading);
  static Json Write(DateTime from);
};
// "#6FF3FF", "#6FF3FF80", or a name of the palette: "accent", "accent 50%".
template <>
struct Value<Color> : PlainValue<Color> {
  static void Read(Color& to, const Json& from, Reading& reading);
  static Json Write(Color from);
};
// [x, y, width, height]
template <>
struct Value<Rect> : PlainValue<Rect> {
  static void Read(Rect& to, const Json& from, Reading& reading);
  static Json Write(const Rect& from) { return Json::List{from.x, from.y, from.width, from.height}; }
};

// By name; a number also serves where old files have it. Saves and messages hold the number.
int ReadEnum(const EnumTable& names, const Json& from);
template <class E>
struct Value<E, std::enable_if_t<std::is_enum_v<E>>> : PlainValue<E> {
  static void Read(E& to, const Json& from, Reading&) { to = static_cast<E>(ReadEnum(NamesOf<E>(), from)); }
  static Json Write(E from) { return static_cast<int>(from); }
};

template <class T>
struct Value<std::optional<T>> {
  static void Read(std::optional<T>& to, const Json& from, Reading& reading) {
    if (from.IsNull()) return to.reset();
    Value<T>::Read(to.emplace(), from, reading);
  }
  static Json Write(const std::optional<T>& from) { return from ? Value<T>::Write(*from) : Json(); }
  static void Copy(std::optional<T>& to, const std::optional<T>& from, const Copying& copying) {
    if (!from) return to.reset();
    if (!to) to.emplace();
    Value<T>::Copy(*to, *from, copying);
  }
};

// A list, or for long tables of records {"columns": [names], "rows": [[values]]}.
Json RowsAsRecords(const Json& table);
template <class T>
struct Value<std::vector<T>> {
  static void Read(std::vector<T>& to, const Json& from, Reading& reading) {
    if (from.IsMap()) return Read(to, RowsAsRecords(from), reading);
    const Json::List& items = from.Items();
    to.clear();
    to.resize(items.size());  // first, since references are resolved in place later
    for (size_t i = 0; i < items.size(); ++i) {
      if constexpr (std::is_same_v<T, bool>) {
        to[i] = items[i].Bool();
      } else {
        Value<T>::Read(to[i], items[i], reading);
      }
    }
  }
  static Json Write(const std::vector<T>& from) {
    Json::List list;
    for (const auto& item : from) list.push_back(Value<T>::Write(item));
    return list;
  }
  static void Copy(std::vector<T>& to, const std::vector<T>& from, const Copying& copying) {
    if constexpr (std::is_trivially_copyable_v<T> || std::is_same_v<T, bool>) {
      if constexpr (std::is_base_of_v<PlainValue<T>, Value<T>>) {
        to = from;
        return;
      }
    }
    to.resize(from.size());
    for (size_t i = 0; i < from.size(); ++i) Value<T>::Copy(to[i], from[i], copying);
  }
};
template <class T, size_t N>
struct Value<std::array<T, N>> {
  static void Read(std::array<T, N>& to, const Json& from, Reading& reading) {
    if (from.Items().size() != N) throw JsonError(from, "expected " + std::to_string(N) + " values");
    for (size_t i = 0; i < N; ++i) Value<T>::Read(to[i], from.Items()[i], reading);
  }
  static Json Write(const std::array<T, N>& from) {
    Json::List list;
    for (const T& item : from) list.push_back(Value<T>::Write(item));
    return list;
  }
  static void Copy(std::array<T, N>& to, const std::array<T, N>& from, const Copying& copying) {
    for (size_t i = 0; i < N; ++i) Value<T>::Copy(to[i], from[i], copying);
  }
};

// Keys are texts, whole numbers or the names of an enumeration's values.
template <class Key>
Key KeyFromText(const std::string& text, const Json& where) {
  if constexpr (std::is_enum_v<Key>) {
    return static_cast<Key>(ReadEnum(NamesOf<Key>(), Json(text)));
  } else if constexpr (std::is_integral_v<Key>) {
    size_t used = 0;
    long long number = 0;
    try {
      number = std::stoll(text, &used);
    } catch (const std::exception&) {
    }
    if (used == 0 || used != text.size()) throw JsonError(where, "the key '" + text + "' is no whole number");
    return static_cast<Key>(number);
  } else {
    return text;
  }
}
template <class Key>
std::string KeyToText(const Key& key) {
  if constexpr (std::is_enum_v<Key>) {
    return NameOf(key);
  } else if constexpr (std::is_integral_v<Key>) {
    return std::to_string(key);
  } else {
    return key;
  }
}
template <class Key, class T>
struct Value<OrderedMap<Key, T>> {
  static void Read(OrderedMap<Key, T>& to, const Json& from, Reading& reading) {
    to.Clear();
    for (const auto& [key, value] : from.Members()) to[KeyFromText<Key>(key, value)];
    for (const auto& [key, value] : from.Members())
      Value<T>::Read(to[KeyFromText<Key>(key, value)], value, reading);
  }
  static Json Write(const OrderedMap<Key, T>& from) {
    Json::Map map;
    for (const auto& [key, value] : from) map[KeyToText(key)] = Value<T>::Write(value);
    return map;
  }
  static void Copy(OrderedMap<Key, T>& to, const OrderedMap<Key, T>& from, const Copying& copying) {
    to.Clear();
    for (const auto& [key, value] : from) Value<T>::Copy(to[key], value, copying);
  }
};

// A value that may differ by difficulty: one for all, or a list of three.
template <class T>
struct ByDifficulty {
  std::array<T, 3> values{};
  const T& operator[](int difficulty) const { return values[std::clamp(difficulty, 0, 2)]; }
};
template <class T>
struct Value<ByDifficulty<T>> {
  static void Read(ByDifficulty<T>& to, const Json& from, Reading& reading) {
    if (from.IsList() && from.Items().size() == 3)
      return Value<std::array<T, 3>>::Read(to.values, from, reading);
    for (T& value : to.values) Value<T>::Read(value, from, reading);
  }
  static Json Write(const ByDifficulty<T>& from) { return Value<std::array<T, 3>>::Write(from.values); }
  static void Copy(ByDifficulty<T>& to, const ByDifficulty<T>& from, const Copying& copying) {
    Value<std::array<T, 3>>::Copy(to.values, from.values, copying);
  }
};

// Lenient deserialization (unknown names are ignored) and serialization, for saves, messages and level
// files.
template <class T>
void ReadKindly(T& to, const Json& from) {
  Reading reading{.strict = false};
  Value<T>::Read(to, from, reading);
}
template <class T>
T ReadAs(const Json& from) {
  T value{};
  ReadKindly(value, from);
  return value;
}
template <class T>
Json ToJson(const T& from) {
  return Value<T>::Write(from);
}

}  // namespace engine
