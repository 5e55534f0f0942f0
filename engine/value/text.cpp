/*
 * Byte-wise string helpers that build on each other: Replace is Split and Join, number parsing
 * goes through ParseAs, and URL escaping uses the hex functions. Letter case and blanks are
 * decided by ASCII ranges and fixed tables, not by the locale. Parsers and decoders report bad
 * input through an empty optional, so an empty decoded string is a valid result.
 */
#include "engine/value/text.h"

#include <charconv>

namespace engine {
namespace {

constexpr std::string_view kBlanks = " \t\r\n\f\v";
constexpr std::string_view kHexDigits = "0123456789abcdef";
constexpr std::string_view kBase64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

template <class T>
std::optional<T> ParseAs(std::string_view text) {
  T value{};
  const char* end = text.data() + text.size();
  const auto read = std::from_chars(text.data(), end, value);
  // from_chars stops at the first character it cannot use, so "12a" parses 12 but leaves the
  // pointer before the end and is refused. It takes a leading minus but no plus.
  if (text.empty() || read.ec != std::errc() || read.ptr != end) return {};
  return value;
}

int HexDigit(char c) {
  // Capitals are folded to lower case by adding 32, since the table has only lower case digits.
  const size_t at = kHexDigits.find(c >= 'A' && c <= 'F' ? static_cast<char>(c + 32) : c);
  return at == kHexDigits.npos ? -1 : static_cast<int>(at);
}

}  // namespace

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string> parts;
  while (true) {
    // An empty separator would be found at position 0 without end; here it gives the whole text as
    // one part.
    const size_t end = separator.empty() ? text.npos : text.find(separator);
    parts.emplace_back(text.substr(0, end));
    if (end == text.npos) return parts;
    text.remove_prefix(end + separator.size());
  }
}

std::vector<std::string> Words(std::string_view text) {
  std::vector<std::string> words;
  // Trimming before each round makes the rest start with a non-blank, so the word cut off has at
  // least one character.
  for (text = Trim(text); !text.empty(); text = Trim(text)) {
    const size_t end = std::min(text.find_first_of(kBlanks), text.size());
    words.emplace_back(text.substr(0, end));
    text.remove_prefix(end);
  }
  return words;
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
  std::string out;
  for (size_t i = 0; i < parts.size(); ++i) {
    if (i > 0) out += separator;
    out += parts[i];
  }
  return out;
}

std::string_view Trim(std::string_view text) {
  const size_t first = text.find_first_not_of(kBlanks);
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
  // Matches are taken from left to right and inserted text is not searched again: "aaa" with "aa"
  // replaced by "b" gives "ba".
  return what.empty() ? std::string(text) : Join(Split(text, what), with);
}

std::string Lower(std::string_view text) {
  std::string out(text);
  // Bytes outside A to Z pass unchanged, which keeps UTF-8 sequences intact.
  for (char& c : out) c = c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
  return out;
}
std::string Upper(std::string_view text) {
  std::string out(text);
  for (char& c : out) c = c >= 'a' && c <= 'z' ? static_cast<char>(c - 32) : c;
  return out;
}

std::optional<int> ParseInt(std::string_view text) { return ParseAs<int>(text); }
std::optional<int64_t> ParseWhole(std::string_view text) { return ParseAs<int64_t>(text); }
std::optional<double> ParseNumber(std::string_view text) {
  if (text.find_first_not_of("+-.0123456789eE") != text.npos) return {};  // "inf" is no number here
  return ParseAs<double>(text);
}
double NumberIn(std::string_view text, double other) {
  text = Trim(text);
  // The plus is removed because from_chars refuses it. Commas are dropped wherever they stand:
  // "+1,250.5" gives 1250.5, and "1,2" gives 12.
  if (text.starts_with('+')) text.remove_prefix(1);
  return ParseNumber(Replace(text, ",", "")).value_or(other);
}

std::string UrlEscape(std::string_view text) {
  std::string out;
  for (const char c : text) {
    // strchr also finds the terminating zero of its list, so without the test of c a zero byte
    // would be left unescaped.
    if ((c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
        (c && std::strchr("-_.~", c))) {
      out += c;
    } else {
      out += '%' + Upper(ToHex({&c, 1}));
    }
  }
  return out;
}
std::string UrlUnescape(std::string_view text) {
  std::string out;
  for (size_t i = 0; i < text.size(); ++i) {
    const std::optional<std::string> byte = text[i] == '%' ? FromHex(text.substr(i + 1, 2)) : std::nullopt;
    // A % at the very end decodes an empty text to an empty string, hence the size check.
    // Incomplete or malformed escapes are copied as they stand.
    if (byte && byte->size() == 1) {
      out += *byte;
      i += 2;
    } else {
      out += text[i] == '+' ? ' ' : text[i];
    }
  }
  return out;
}

std::string ToBase64(std::string_view bytes) {
  std::string out;
  for (size_t i = 0; i < bytes.size(); i += 3) {
    uint32_t three = 0;
    // Missing bytes of the last group count as zero. "M" gives 0x4D0000, whose first two groups of
    // six bits are 19 and 16; n real bytes need n + 1 characters, so the result is "TQ==".
    for (size_t k = 0; k < 3; ++k) three = three << 8 | (i + k < bytes.size() ? uint8_t(bytes[i + k]) : 0);
    for (size_t k = 0; k < 4; ++k) out += i + k <= bytes.size() ? kBase64[three >> (18 - 6 * k) & 63] : '=';
  }
  return out;
}
std::optional<std::string> FromBase64(std::string_view text) {
  if (text.size() % 4 != 0) return {};
  const size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
  text.remove_suffix(padding);
  std::string out;
  uint32_t bits = 0;
  int count = 0;
  for (const char c : text) {
    const size_t value = kBase64.find(c);
    if (value == kBase64.npos) return {};
    bits = bits << 6 | static_cast<uint32_t>(value);
    count += 6;
    // Each time eight bits are pending, the top eight become a byte. "TQ" gives 12 bits, of which
    // 77 is written as "M" and the last four are dropped. An = before the padding is not in the
    // table and fails above.
    if (count >= 8) out += static_cast<char>(bits >> (count -= 8) & 255);
  }
  return out;
}

std::string ToHex(std::string_view bytes) {
  std::string out;
  for (const char c : bytes) {
    // char may be signed; without the cast a byte from 0x80 up could give a negative index.
    out += kHexDigits[uint8_t(c) >> 4];
    out += kHexDigits[uint8_t(c) & 15];
  }
  return out;
}
std::optional<std::string> FromHex(std::string_view text) {
  // An even length also guarantees that text[i + 1] exists in the loop.
  if (text.size() % 2 != 0) return {};
  std::string out;
  for (size_t i = 0; i < text.size(); i += 2) {
    const int high = HexDigit(text[i]), low = HexDigit(text[i + 1]);
    if (high < 0 || low < 0) return {};
    out += static_cast<char>(high << 4 | low);
  }
  return out;
}

}  // namespace engine
