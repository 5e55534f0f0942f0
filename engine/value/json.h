// A JSON value. Whole numbers are exact to 64 bits, members keep their order, and every value read from a
// text knows its line.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/value/ordered_map.h"

namespace engine {

class Json;

// Text that is not JSON, or a value that is not what it should be. The message names file and line.
struct JsonError : std::runtime_error {
  JsonError(int source, int line, const std::string& what);
  JsonError(const Json& where, const std::string& what);
  int line;
};

// Collects JSON errors: while one exists, readers record an error here and go on, so that a check can report
// all of them.
class JsonMistakes {
 public:
  JsonMistakes() : outer(std::exchange(current, this)) {}
  ~JsonMistakes() { current = outer; }
  JsonMistakes(const JsonMistakes&) = delete;

  // Runs `call` and records its JsonError; without a collector the error propagates.
  template <class Call>
  static void Gather(Call&& call) {
    if (!current) return call();
    try {
      call();
    } catch (const JsonError& e) {
      current->all.push_back(e.what());
    }
  }
  std::vector<std::string> all;

 private:
  static inline thread_local JsonMistakes* current = nullptr;
  JsonMistakes* outer;
};

class Json {
 public:
  using List = std::vector<Json>;
  using Map = OrderedMap<std::string, Json>;
  enum class Kind { Null, Bool, Whole, Number, Text, List, Map };

  Json() = default;
  Json(std::nullptr_t) {}
  Json(bool value) : data(value) {}
  Json(int value) : data(int64_t{value}) {}
  Json(int64_t value) : data(value) {}
  Json(double value) : data(value) {}
  Json(float value);  // by its shortest text, so that 0.1f is written 0.1
  Json(const char* value) : data(std::string(value)) {}
  Json(std::string value) : data(std::move(value)) {}
  Json(std::string_view value) : data(std::string(value)) {}
  Json(List value) : data(std::move(value)) {}
  Json(Map value) : data(std::move(value)) {}

  // Comments, trailing commas and duplicate keys are errors. `file` is named in messages.
  static Json Parse(std::string_view text, std::string_view file = {});
  // On one line, or indented by so many blanks. Whole numbers have no fraction.
  std::string Write(int indent = -1) const;

  Kind Type() const { return static_cast<Kind>(data.index()); }
  bool IsNull() const { return Type() == Kind::Null; }
  bool IsBool() const { return Type() == Kind::Bool; }
  bool IsNumber() const { return Type() == Kind::Whole || Type() == Kind::Number; }
  bool IsWhole() const { return Type() == Kind::Whole; }
  bool IsText() const { return Type() == Kind::Text; }
  bool IsList() const { return Type() == Kind::List; }
  bool IsMap() const { return Type() == Kind::Map; }

  // These throw JsonError if the value is of another type. A number with a fraction is no whole one.
  bool Bool() const;
  int64_t Whole() const;
  int Int() const;  // also throws on overflow
  double Number() const;
  float Float() const { return static_cast<float>(Number()); }
  const std::string& Text() const;
  const List& Items() const&;
  const Map& Members() const&;
  List& Items() &;  // a null becomes an empty list
  Map& Members() &;
  List Items() && { return std::move(Items()); }  // so that a loop may run over Parse(..).Items()
  Map Members() && { return std::move(Members()); }

  // Members of a map. Find gives nullptr where there is none, so absent and null are told apart.
  const Json* Find(std::string_view key) const;
  const Json& At(std::string_view key) const;
  Json& operator[](std::string_view key) { return Members()[std::string(key)]; }
  void Add(Json item) { Items().push_back(std::move(item)); }

  // The member's text, or `other` if there is no such member; a wrong type still throws.
  std::string TextOr(std::string_view key, std::string_view other) const;

  // A text holds 8.0 as 8: they are equal.
  friend bool operator==(const Json& a, const Json& b) {
    return a.IsNumber() && b.IsNumber() && a.Type() != b.Type() ? a.Number() == b.Number() : a.data == b.data;
  }

  // Its line in the source text; 0 for a value made in code.
  int line = 0;
  int source = 0;  // its file's number

 private:
  std::variant<std::monostate, bool, int64_t, double, std::string, List, Map> data;
};

}  // namespace engine
