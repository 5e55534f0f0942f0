/*
 * Turns JSON text into a tree of Json values and back, and gives typed access to it with errors
 * that name the place. In Json::Parse the library's parser walks the text through Reader, which
 * counts lines in a Place, and calls Builder, which puts each value into the tree with its line
 * and source number. Failures are thrown as JsonError, which gets the file's name back from
 * Sources. Json::Write goes the other way, with Writer calling itself for lists and maps.
 */
#include "engine/value/json.h"

#include <charconv>
#include <iterator>
#include <limits>
#include <mutex>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

// Files by number. Other threads parse too.
class Sources {
 public:
  // Gives a file one number for good: its index in names, which only grows. Number 0 is the empty
  // name, which JsonError takes for no file.
  static int NumberOf(std::string_view file) {
    const std::lock_guard guard(lock);
    const auto [at, isNew] = numbers.emplace(file, static_cast<int>(names.size()));
    if (isNew) names.emplace_back(file);
    return at->second;
  }
  // Returns a copy, since another thread's parse may move the names as soon as the lock is gone.
  static std::string NameOf(int number) {
    const std::lock_guard guard(lock);
    return names[number];
  }

 private:
  static inline std::mutex lock;
  static inline std::vector<std::string> names{""};
  static inline std::unordered_map<std::string, int> numbers{{"", 0}};
};

constexpr size_t kDeepest = 256;  // outside input must not exhaust the stack

// Walks the text and counts its lines.
struct Place {
  int line = 1;
  char last = 0;
};
// Copies of a Reader share one Place, so the count goes on whichever copy is stepped. That suits a
// single walk only: going over the same text again would count its lines twice.
class Reader {
 public:
  using iterator_category = std::input_iterator_tag;
  using value_type = char;
  using difference_type = std::ptrdiff_t;
  using pointer = const char*;
  using reference = const char&;

  Reader(const char* at, Place* place) : at(at), place(place) {}
  reference operator*() const { return *at; }
  Reader& operator++() {
    place->last = *at;
    if (*at++ == '\n') ++place->line;
    return *this;
  }
  Reader operator++(int) {
    Reader before = *this;
    ++*this;
    return before;
  }
  bool operator==(const Reader& other) const { return at == other.at; }
  bool operator!=(const Reader& other) const { return at != other.at; }

 private:
  const char* at;
  Place* place;
};

class Builder : public nlohmann::json_sax<nlohmann::json> {
 public:
  Builder(Place& place, int source) : place(place), source(source) {}
  Json root;

  bool null() override { return Put(Json()); }
  bool boolean(bool value) override { return Put(value); }
  bool number_integer(number_integer_t value) override { return Put(int64_t{value}, true); }
  bool number_unsigned(number_unsigned_t value) override {
    if (value > static_cast<uint64_t>(std::numeric_limits<int64_t>::max())) return Put(double(value), true);
    return Put(static_cast<int64_t>(value), true);
  }
  bool number_float(number_float_t value, const string_t&) override { return Put(value, true); }
  bool string(string_t& value) override { return Put(std::move(value)); }
  bool binary(binary_t&) override { return false; }
  bool start_object(size_t) override { return Open(Json::Map()); }
  bool start_array(size_t) override { return Open(Json::List()); }
  bool end_object() override { return Close(); }
  bool end_array() override { return Close(); }
  bool key(string_t& value) override {
    if (open.back()->Members().Has(value))
      throw JsonError(source, place.line, "the key '" + value + "' stands twice");
    next = std::move(value);
    return true;
  }
  bool parse_error(size_t, const std::string&, const nlohmann::detail::exception& e) override {
    std::string what = e.what();
    // Cuts off the library's own prefix up to the first colon, as the place is added anew.
    if (const size_t colon = what.find(": "); colon != std::string::npos) what = what.substr(colon + 2);
    throw JsonError(source, place.line, what);
  }

 private:
  // A number's end is only seen in the character after it.
  bool Put(Json value, bool lookedAhead = false) {
    value.line = place.line - (lookedAhead && place.last == '\n');
    value.source = source;
    Where() = std::move(value);
    return true;
  }
  bool Open(Json container) {
    if (open.size() == kDeepest) throw JsonError(source, place.line, "nested too deep");
    container.line = place.line;
    container.source = source;
    Json& where = Where();
    where = std::move(container);
    open.push_back(&where);
    return true;
  }
  bool Close() {
    open.pop_back();
    return true;
  }
  // Makes room for the next value and returns it: the root, the member named by the last key, or a
  // new item at the end of the innermost list.
  Json& Where() {
    if (open.empty()) return root;
    if (open.back()->IsMap()) return open.back()->Members()[next];
    open.back()->Items().emplace_back();
    return open.back()->Items().back();
  }

  Place& place;
  int source;
  // Containers not yet closed, innermost last. The pointers hold because a parent gets a new
  // member only after its child is closed and taken off here.
  std::vector<Json*> open;
  std::string next;
};

[[noreturn]] void WrongType(const Json& json, const char* wanted) {
  // These stand in the order of Json::Kind, whose value is the index.
  static constexpr const char* kNames[] = {"null",   "true or false", "a whole number", "a number",
                                           "a text", "a list",        "a map"};
  throw JsonError(json,
                  std::string("expected ") + wanted + ", found " + kNames[static_cast<int>(json.Type())]);
}

class Writer {
 public:
  explicit Writer(int indent) : indent(indent) {}
  std::string text;

  void Value(const Json& json, int depth) {
    switch (json.Type()) {
      case Json::Kind::Null:
        return Add("null");
      case Json::Kind::Bool:
        return Add(json.Bool() ? "true" : "false");
      case Json::Kind::Whole:
        return Number(json.Whole());
      case Json::Kind::Number: {
        const double value = json.Number();
        if (!std::isfinite(value)) return Add("null");
        // Whole values go out as integers, as to_chars would shorten 100000.0 to 1e+05. The limit
        // keeps the cast in range.
        const bool whole = value == std::floor(value) && std::abs(value) < 1e15;
        return whole ? Number(static_cast<int64_t>(value)) : Number(value);
      }
      case Json::Kind::Text:
        return Text(json.Text());
      case Json::Kind::List:
        return All('[', ']', json.Items(), depth, [&](const Json& item) { Value(item, depth + 1); });
      case Json::Kind::Map:
        return All('{', '}', json.Members(), depth, [&](const Json::Map::Entry& entry) {
          Text(entry.key);
          Add(':');
          if (indent >= 0) Add(' ');
          Value(entry.value, depth + 1);
        });
    }
  }

 private:
  void Add(char c) { text += c; }
  void Add(std::string_view part) { text += part; }
  template <class T>
  void Number(T value) {
    char digits[32];
    text.append(digits, std::to_chars(digits, digits + sizeof digits, value).ptr);
  }

  void Text(const std::string& value) {
    Add('"');
    for (const char c : value) Sign(c);
    Add('"');
  }
  void Sign(char c) {
    static constexpr char kHex[] = "0123456789abcdef";
    // The two run side by side: a sign in kSpecial is escaped with the letter at the same place in
    // kLetters.
    static constexpr std::string_view kSpecial = "\"\\\n\r\t", kLetters = "\"\\nrt";
    if (const size_t special = kSpecial.find(c); special != kSpecial.npos) {
      Add('\\');
      Add(kLetters[special]);
    } else if (static_cast<unsigned char>(c) < 0x20) {
      // The test above goes by unsigned char because char may be signed, and UTF-8 bytes above 127
      // would then count as control characters. Byte 31 is written as 001f after the u.
      Add("\\u00");
      Add(kHex[c >> 4]);
      Add(kHex[c & 15]);
    } else {
      Add(c);
    }
  }

  template <class Range, class Write>
  void All(char open, char close, const Range& range, int depth, Write write) {
    Add(open);
    bool first = true;
    for (const auto& item : range) {
      if (!first) Add(',');
      first = false;
      NewLine(depth + 1);
      write(item);
    }
    if (!first) NewLine(depth);
    Add(close);
  }
  void NewLine(int depth) {
    if (indent >= 0) Add('\n' + std::string(static_cast<size_t>(depth * indent), ' '));
  }

  const int indent;
};

}  // namespace

JsonError::JsonError(int source, int line, const std::string& what)
    : std::runtime_error((source ? Sources::NameOf(source) + ":" : "line ") + std::to_string(line) + ": " +
                         what),
      line(line) {}
JsonError::JsonError(const Json& where, const std::string& what)
    : std::runtime_error(where.line ? JsonError(where.source, where.line, what).what() : what),
      line(where.line) {}

// Goes by way of the shortest decimal text, so 0.1f is held as 0.1 and not as 0.10000000149, and
// is written that way too.
Json::Json(float value) {
  char text[32];
  const char* end = std::to_chars(text, text + sizeof text, value).ptr;
  double exact = value;
  std::from_chars(text, end, exact);
  data = exact;
}

Json Json::Parse(std::string_view text, std::string_view file) {
  Place place;
  Builder builder(place, Sources::NumberOf(file));
  // The parser would take it for the end, and overlook what follows.
  if (text.find('\0') != text.npos) throw JsonError(Sources::NumberOf(file), 1, "there is a NUL byte in it");
  // The result isn't looked at, since Builder throws on bad text.
  nlohmann::json::sax_parse(Reader(text.data(), &place), Reader(text.data() + text.size(), &place), &builder);
  return std::move(builder.root);
}

std::string Json::Write(int indent) const {
  Writer writer(indent);
  writer.Value(*this, 0);
  return std::move(writer.text);
}

bool Json::Bool() const {
  if (!IsBool()) WrongType(*this, "true or false");
  return std::get<bool>(data);
}
int64_t Json::Whole() const {
  if (IsWhole()) return std::get<int64_t>(data);
  if (Type() == Kind::Number) {
    const double value = std::get<double>(data);
    // 3.0 passes as 3. The limit lies just below 2 to the 63rd, about 9.22e18, so the cast can't
    // overflow.
    if (value == std::floor(value) && std::abs(value) < 9.2e18) return static_cast<int64_t>(value);
  }
  WrongType(*this, "a whole number");
}
int Json::Int() const {
  const int64_t value = Whole();
  if (value != static_cast<int>(value)) throw JsonError(*this, std::to_string(value) + " is too large here");
  return static_cast<int>(value);
}
double Json::Number() const {
  if (IsWhole()) return static_cast<double>(std::get<int64_t>(data));
  if (Type() != Kind::Number) WrongType(*this, "a number");
  return std::get<double>(data);
}
const std::string& Json::Text() const {
  if (!IsText()) WrongType(*this, "a text");
  return std::get<std::string>(data);
}
const Json::List& Json::Items() const& {
  if (!IsList()) WrongType(*this, "a list");
  return std::get<List>(data);
}
const Json::Map& Json::Members() const& {
  if (!IsMap()) WrongType(*this, "a map");
  return std::get<Map>(data);
}
Json::List& Json::Items() & {
  // A null becomes a list on first use, so a tree can be filled without setting its kind first.
  // The type check is left to the const version.
  if (IsNull()) data = List();
  return const_cast<List&>(std::as_const(*this).Items());
}
Json::Map& Json::Members() & {
  if (IsNull()) data = Map();
  return const_cast<Map&>(std::as_const(*this).Members());
}

const Json* Json::Find(std::string_view key) const { return Members().Find(key); }
const Json& Json::At(std::string_view key) const {
  if (const Json* found = Find(key)) return *found;
  throw JsonError(*this, "'" + std::string(key) + "' is missing");
}

// The other text is used only for a missing key; a value of another kind, null too, throws.
std::string Json::TextOr(std::string_view key, std::string_view other) const {
  const Json* found = Find(key);
  return found ? found->Text() : std::string(other);
}

}  // namespace engine
