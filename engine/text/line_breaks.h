// Where lines may end.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

enum class LineBreak : uint8_t {
  Never,   // inside a letter with its marks
  Forced,  // only where a word is longer than the line
  Allowed,
  Must,
};

// For each character, what may follow it. Chinese and Japanese break between nearly all characters but those
// of a katakana word, Thai before the vowels that open a syllable, all others at blanks and hyphens.
void FindLineBreaks(std::u32string_view text, std::vector<LineBreak>& to);

}  // namespace engine
