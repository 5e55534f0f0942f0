// Small work on texts that the standard library leaves to everybody.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// "a,,b" has three parts, an empty text one.
std::vector<std::string> Split(std::string_view text, std::string_view separator);
// Splits where there is any blank, and has no empty parts.
std::vector<std::string> Words(std::string_view text);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string_view Trim(std::string_view text);  // a part of the given text
std::string Replace(std::string_view text, std::string_view what, std::string_view with);
std::string Lower(std::string_view text);  // letters a to z only
std::string Upper(std::string_view text);

// The whole text must be a number, with nothing around it. Nothing if it is none or does not fit.
std::optional<int> ParseInt(std::string_view text);
std::optional<int64_t> ParseWhole(std::string_view text);
std::optional<double> ParseNumber(std::string_view text);
// Kindly: blanks around it, a plus and commas between thousands pass, and what is no number gives `other`.
double NumberIn(std::string_view text, double other = 0);

// Everything but letters, digits and -_.~ becomes %XX; a blank is %20.
std::string UrlEscape(std::string_view text);
std::string UrlUnescape(std::string_view text);  // also reads + as a blank, as forms have it

// Bytes as text. Reading gives nothing if the text is not of that form.
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);
std::string ToHex(std::string_view bytes);  // small letters
std::optional<std::string> FromHex(std::string_view text);

}  // namespace engine
