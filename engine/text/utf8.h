// Characters of texts. What is no valid UTF-8 becomes U+FFFD, so that any bytes may be shown.
#pragma once

#include <string>
#include <string_view>

namespace engine {

// Decodes the character at `place` and advances `place` past it.
char32_t NextCharacter(std::string_view text, size_t& place);
std::u32string ToCharacters(std::string_view text);
void AddCharacter(std::string& to, char32_t character);
std::string ToText(std::u32string_view characters);

}  // namespace engine
