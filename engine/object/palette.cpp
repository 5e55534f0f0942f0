/*
 * Resolves colour text, either hex digits or a palette name with an optional opacity. The palette
 * is filled from its file once, and its entries must be hex themselves, so one name can't refer to
 * another. Find answers malformed or unknown text with an empty optional, which Of turns into an
 * exception.
 */
#include "engine/object/palette.h"

#include <charconv>

#include "engine/file/files.h"
#include "engine/value/json.h"

namespace engine {
namespace {

std::optional<uint32_t> WholeTextAsNumber(std::string_view text, int base) {
  uint32_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, base);
  // Refuses leftovers as in "70x"; empty text, signs and numbers beyond 32 bits fail too.
  if (error != std::errc() || end != text.data() + text.size()) return {};
  return number;
}

std::optional<Color> HexColor(std::string_view text) {
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return {};
  const std::optional<uint32_t> bits = WholeTextAsNumber(text.substr(1), 16);
  if (!bits) return {};
  // With "#FFC93C80" the shift leaves FFC93C, and the low byte gives an alpha of 128 / 255, about
  // 0.5.
  return text.size() == 9 ? Color::Hex(*bits >> 8, (*bits & 255) / 255.f) : Color::Hex(*bits);
}

}  // namespace

Palette::Palette(const std::string& file) {
  const std::optional<std::string> text = ReadFile(file);
  if (!text) return;
  for (const auto& [name, value] : Json::Parse(*text, file).Members()) {
    const std::optional<Color> color = HexColor(value.Text());
    if (!color) throw JsonError(value, "'" + value.Text() + "' is no colour like #6FF3FF");
    colors[name] = *color;
  }
}

std::optional<Color> Palette::Find(std::string_view text) {
  if (text.starts_with('#')) return HexColor(text);
  if (!Exists()) return {};
  const size_t blank = text.find(' ');
  const auto found = Get().colors.find(text.substr(0, blank));
  if (found == Get().colors.end()) return {};
  Color color = found->second;
  if (blank == text.npos) return color;
  // In "night 70%" the blank is at 5 and the size is 9, so 9 - 5 - 2 = 2 characters are parsed:
  // "70".
  const std::optional<uint32_t> percent =
      WholeTextAsNumber(text.substr(blank + 1, text.size() - blank - 2), 10);
  if (!text.ends_with('%') || !percent || *percent > 100) return {};
  // Replaces the alpha of the palette entry instead of multiplying it.
  color.a = static_cast<float>(*percent) / 100;
  return color;
}

Color Palette::Of(std::string_view text) {
  if (const std::optional<Color> color = Find(text)) return *color;
  throw std::out_of_range("the palette has no '" + std::string(text) + "'");
}

}  // namespace engine
