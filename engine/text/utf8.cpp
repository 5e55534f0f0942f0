/*
 * Converts between UTF-8 bytes and code points, one character at a time. ToCharacters and ToText
 * just repeat the single-character functions, and no state is kept between calls except the
 * caller's `place`. Each decoding step moves on by at least one byte, so the loop ends on any
 * input.
 */
#include "engine/text/utf8.h"

namespace engine {

// `place` must be below the text's size. A refused sequence costs only its first byte: E2 82 at
// the end of a text gives U+FFFD twice.
char32_t NextCharacter(std::string_view text, size_t& place) {
  const auto first = static_cast<unsigned char>(text[place++]);
  if (first < 0x80) return first;
  const int more = first >= 0xF0 && first < 0xF5   ? 3
                   : first >= 0xE0 && first < 0xF0 ? 2
                   : first >= 0xC2 && first < 0xE0 ? 1
                                                   : 0;
  if (more == 0) return 0xFFFD;
  char32_t character = first & (0x3F >> more);
  size_t at = place;
  for (int i = 0; i < more; ++i, ++at) {
    if (at >= text.size() || (text[at] & 0xC0) != 0x80) return 0xFFFD;
    character = character << 6 | (text[at] & 0x3F);
  }
  // Indexed by `more`, the least value that needs so many further bytes. E0 80 80 decodes to 0,
  // below 0x800, and is refused as overlong.
  static constexpr char32_t kLeast[] = {0, 0x80, 0x800, 0x10000};
  const bool surrogate = character >= 0xD800 && character < 0xE000;
  if (character < kLeast[more] || surrogate || character > 0x10FFFF) return 0xFFFD;
  place = at;
  return character;
}

std::u32string ToCharacters(std::string_view text) {
  std::u32string characters;
  characters.reserve(text.size());
  for (size_t place = 0; place < text.size();) characters += NextCharacter(text, place);
  return characters;
}

void AddCharacter(std::string& to, char32_t c) {
  const auto add = [&to](char32_t byte) { to += static_cast<char>(byte); };
  if (c < 0x80) {
    add(c);
  } else if (c < 0x800) {
    add(0xC0 | c >> 6), add(0x80 | (c & 0x3F));
  } else if (c < 0x10000) {
    add(0xE0 | c >> 12), add(0x80 | (c >> 6 & 0x3F)), add(0x80 | (c & 0x3F));
  } else {
    add(0xF0 | c >> 18), add(0x80 | (c >> 12 & 0x3F)), add(0x80 | (c >> 6 & 0x3F)), add(0x80 | (c & 0x3F));
  }
}

std::string ToText(std::u32string_view characters) {
  std::string text;
  for (const char32_t character : characters) AddCharacter(text, character);
  return text;
}

}  // namespace engine
