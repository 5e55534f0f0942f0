// String helpers: splitting, trimming, parsing numbers, URL escaping, base64 and hex.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// "a,,b" has three parts, an empty text one.
std::vector<std::string> Split(std::string_view text, std::string_view separator);
// Splits at whitespace; no part is empty.
std::vector<std::string> Words(std::string_view text);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string_view Trim(std::string_view text);  // a part of the given text
std::string Replace(std::string_view text, std::string_view what, std::string_view with);
std::string Lower(std::string_view text);  // letters a to z only
std::string Upper(std::string_view text);

// The whole text must be a number, with nothing around it. nullopt if it is not, or on overflow.
std::optional<int> ParseInt(std::string_view text);
std::optional<int64_t> ParseWhole(std::string_view text);
std::optional<double> ParseNumber(std::string_view text);
// Lenient parsing: allows surrounding whitespace, a plus and thousands commas. Returns `other` on failure.
double NumberIn(std::string_view text, double other = 0);

// Everything but letters, digits and -_.~ becomes %XX; a blank is %20.
std::string UrlEscape(std::string_view text);
std::string UrlUnescape(std::string_view text);  // also reads + as a blank, as forms have it

// Base64 and hex. Decoding returns nullopt for malformed text.
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);
std::string ToHex(std::string_view bytes);  // lower case
std::optional<std::string> FromHex(std::string_view text);

}  // namespace engine
