// One font file: its character coverage, text shaping and glyph rendering.
//
// Lengths are in ems, so that they hold at every size. Glyphs are drawn as distance fields: each pixel tells
// how far it is from the outline. One field serves all sizes, outline widths and soft shadows.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct ShapedGlyph {
  uint32_t glyph;
  int character;  // the first one that it stands for
  float advance, x, y;
};

struct GlyphField {
  static constexpr int kPixels = 60;     // an em
  static constexpr float kReach = 0.2f;  // ems from the outline to the field's ends: 0 outside, 255 inside

  int width = 0, height = 0;
  float left = 0, top = 0;         // of its upper left corner from the pen
  std::vector<uint8_t> distances;  // rows from the top
};

class Font {
 public:
  // One of the fonts in a file. Throws std::runtime_error if it can't be read.
  Font(const std::string& path, int number);
  ~Font();

  bool Has(char32_t character) const;
  // Glyphs from left to right. `text` holds one script and direction; `first` is its place in the whole text.
  void Shape(std::u32string_view text, int first, bool rightToLeft, const std::string& language,
             std::vector<ShapedGlyph>& to) const;
  // The fast path without shaping, for digits and signs, which neither join nor kern.
  ShapedGlyph Plain(char character) const { return plain[static_cast<int>(character)]; }
  GlyphField Draw(uint32_t glyph) const;
  float CapitalHeight() const { return capitalHeight; }

 private:
  struct Parts;
  std::unique_ptr<Parts> parts;
  ShapedGlyph plain[128];
  float capitalHeight = 0.7f;
};

}  // namespace engine
