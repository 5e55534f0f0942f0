// An interned string, compared by pointer: names, tags, labels.
#pragma once

#include <string>
#include <string_view>

namespace engine {

// Holds a pointer to the single kept copy of its text, which makes copying cheap and comparing two
// names a pointer comparison. The pointer is never null: a default name points to the kept empty
// text.
class Name {
 public:
  Name() : text(&Kept("")) {}
  Name(std::string_view text) : text(&Kept(text)) {}
  Name(const std::string& text) : Name(std::string_view(text)) {}
  Name(const char* text) : Name(std::string_view(text)) {}

  const std::string& Text() const { return *text; }
  bool Empty() const { return text->empty(); }

  friend bool operator==(Name a, Name b) { return a.text == b.text; }
  // Compares characters, so that a lookup by plain text does not add that text to the kept set.
  friend bool operator==(Name a, std::string_view b) { return *a.text == b; }
  friend bool operator==(Name a, const std::string& b) { return *a.text == b; }
  friend bool operator==(Name a, const char* b) { return *a.text == b; }

 private:
  static const std::string& Kept(std::string_view text);
  const std::string* text;
};

}  // namespace engine
