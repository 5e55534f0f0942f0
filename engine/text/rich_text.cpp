/*
 * Reads a UTF-8 text once and splits it into characters and spans of one look. Open tags lie on
 * three stacks, for color, size and bold, so a closing tag brings back what held before, and tags
 * of different kinds may overlap. A tag opens no span itself: it sets `changed`, and the next
 * character starts one from the tops of the stacks. So tags with nothing between them leave no
 * empty span.
 */
#include "engine/text/rich_text.h"

#include <charconv>

#include "engine/object/palette.h"
#include "engine/text/utf8.h"

namespace engine {
namespace {

struct NamedColor {
  std::string_view name;
  unsigned rgb;
};
constexpr NamedColor kColors[] = {
    {"white", 0xFFFFFF},  {"black", 0x000000}, {"grey", 0x9AA3C0},   {"gray", 0x9AA3C0}, {"red", 0xFF4F5E},
    {"green", 0x3DDC84},  {"blue", 0x5B8CFF},  {"yellow", 0xFFE14D}, {"gold", 0xFFC93C}, {"orange", 0xFF8A3C},
    {"purple", 0xB57BFF}, {"pink", 0xFF9EC4},  {"cyan", 0x6FF3FF},
};

bool ReadColor(std::string_view text, Color& to) {
  // The palette is asked first, so a name in it wins over the same one in the table.
  if (const std::optional<Color> color = Palette::Find(text)) return to = *color, true;
  for (const NamedColor& color : kColors) {
    if (color.name == text) return to = Color::Hex(color.rgb), true;
  }
  return false;
}

bool ReadSize(std::string_view text, float& to) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), to);
  // The number must fill the whole value: "40px" is refused, as are 0 and anything above 1000.
  return error == std::errc() && end == text.data() + text.size() && to > 0 && to <= 1000;
}

std::string_view Unquoted(std::string_view text) {
  // A lone quote is both first and last character, hence the minimum of two.
  const bool quoted = text.size() >= 2 && (text[0] == '"' || text[0] == '\'') && text.back() == text[0];
  return quoted ? text.substr(1, text.size() - 2) : text;
}

class Parser {
 public:
  explicit Parser(const IconSheet* icons) : icons(icons) {}

  RichText Parse(std::string_view text) {
    result.characters.reserve(text.size());
    for (size_t place = 0; place < text.size();) {
      if (text[place] == '<') {
        // A mark is short; this also keeps a long text of many '<' quick.
        const size_t end = text.substr(place, 64).find('>');
        // `end` counts from the '<': for <b> it is 2, the mark is one character long, and `place`
        // moves on by 3. If Mark refuses it, the '<' is added as text and the rest follows as
        // usual.
        if (end != text.npos && Mark(text.substr(place + 1, end - 1))) {
          place += end + 1;
          continue;
        }
      }
      Add(NextCharacter(text, place));
    }
    // An empty text, or one of tags alone, still gets a span, since the layout reads the first one
    // unasked.
    if (result.spans.empty()) result.spans.push_back({});
    return std::move(result);
  }

 private:
  // Returns whether the mark was understood. One that is refused changes nothing.
  bool Mark(std::string_view mark) {
    if (mark == "br") return Add('\n'), true;
    if (mark == "b") return bold.push_back(true), changed = true;
    if (mark == "/b") return Close(bold);
    if (mark == "/color") return Close(colors);
    if (mark == "/size") return Close(sizes);
    const size_t equals = mark.find('=');
    if (equals == mark.npos) return false;
    const std::string_view name = mark.substr(0, equals), value = Unquoted(mark.substr(equals + 1));
    if (name == "color") {
      Color color;
      return ReadColor(value, color) && (colors.push_back(color), changed = true);
    }
    if (name == "size") {
      float size = 0;
      return ReadSize(value, size) && (sizes.push_back(size), changed = true);
    }
    if (name != "sprite" && name != "sprite name" && name != "sprite index") return false;
    // A number is looked up as a key just like a name, not as a position in the sheet.
    const PictureRef* icon = icons ? icons->Find(std::string(value)) : nullptr;
    if (!icon) return false;
    // Set here so that the icon starts a span, which back() then is, and again below so that the
    // next character doesn't join it.
    changed = true;
    Add(RichText::kIcon);
    result.spans.back().icon = &**icon;
    return changed = true;
  }

  // One that closes nothing is passed over.
  template <class T>
  bool Close(std::vector<T>& open) {
    if (!open.empty()) open.pop_back();
    return changed = true;
  }

  void Add(char32_t character) {
    if (changed) {
      TextSpan span{.begin = static_cast<int>(result.characters.size())};
      if (!colors.empty()) span.colored = true, span.color = colors.back();
      if (!sizes.empty()) span.size = sizes.back();
      span.bold = !bold.empty();
      result.spans.push_back(std::move(span));
      changed = false;
    }
    result.characters += character;
  }

  const IconSheet* icons;
  RichText result;
  std::vector<Color> colors;
  std::vector<float> sizes;
  std::vector<bool> bold;
  bool changed = true;
};

}  // namespace

RichText ParseRichText(std::string_view text, const IconSheet* icons) { return Parser(icons).Parse(text); }
// One span of default values: the label's own color and size hold throughout.
RichText PlainText(std::string_view text) { return {ToCharacters(text), {{}}}; }

}  // namespace engine
