/*
 * Runs FriBidi's Unicode bidirectional algorithm on one paragraph, but first looks for a character
 * that may run leftwards. If there is none, it returns with the levels at 0 and allocates nothing.
 */
#include "engine/text/direction.h"

#include <fribidi.h>

#include <algorithm>

namespace engine {
namespace {
bool MayRunLeft(char32_t c) {
  return (c >= 0x590 && c < 0x900) || (c >= 0x200F && c <= 0x202E) || (c >= 0x2066 && c <= 0x2069) ||
         (c >= 0xFB1D && c < 0xFE00) || (c >= 0xFE70 && c < 0xFF00) || (c >= 0x10800 && c < 0x11000);
}
}  // namespace

bool FindDirections(std::u32string_view paragraph, uint8_t* levels) {
  const int length = static_cast<int>(paragraph.size());
  std::fill_n(levels, length, uint8_t{0});
  if (std::none_of(paragraph.begin(), paragraph.end(), MayRunLeft)) return false;
  const auto* text = reinterpret_cast<const FriBidiChar*>(paragraph.data());
  std::vector<FriBidiCharType> types(length);
  std::vector<FriBidiBracketType> brackets(length);
  std::vector<FriBidiLevel> found(length);
  fribidi_get_bidi_types(text, length, types.data());
  fribidi_get_bracket_types(text, length, types.data(), brackets.data());
  // ON leaves the choice to the first character with a strong direction. The call writes its
  // decision back here, and the return value is read from it.
  FriBidiParType direction = FRIBIDI_PAR_ON;
  if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, found.data()))
    return false;
  std::copy(found.begin(), found.end(), levels);
  return FRIBIDI_IS_RTL(direction);
}

}  // namespace engine
