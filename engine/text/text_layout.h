// Where each glyph and icon of a text stands. Lengths are in interface units, y upwards.
//
//   TextLayout layout;
//   layout.Shape(text, look);                     which glyphs; needs no size
//   layout.Place({-100, -20, 200, 40}, look);     lines, alignment, shrinking
#pragma once

#include "engine/text/fonts.h"
#include "engine/text/line_breaks.h"
#include "engine/text/rich_text.h"
#include "engine/value/enum_names.h"

namespace engine {

enum class TextAlign { Left, Center, Right };
ENUM_NAMES(TextAlign, Left, Center, Right);
enum class TextLevel { Top, Middle, Bottom };
ENUM_NAMES(TextLevel, Top, Middle, Bottom);
// What happens to a text that is larger than its rectangle.
enum class Overflow { Show, Cut, Shrink, ShrinkThenCut };
ENUM_NAMES(Overflow, Show, Cut, Shrink, ShrinkThenCut);

struct TextLook {
  float size = 32;  // of an em
  bool bold = false;
  bool rich = true;
  bool wrap = true;  // lines end at the rectangle's side
  TextAlign align = TextAlign::Center;
  TextLevel level = TextLevel::Middle;
  Overflow overflow = Overflow::Show;
  float smallest = 20;  // Shrink stops here: smaller letters can't be read on a phone
  float lineSpacing = 1;
  const IconSheet* icons = nullptr;

  friend bool operator==(const TextLook&, const TextLook&) = default;
};

struct PlacedGlyph {
  FontFace* face;  // none: an icon
  uint32_t glyph;
  float x, y, size;  // of the pen; of an icon its lower left corner
  int character, span;
  float width = 0, height = 0;  // of an icon
};

class TextLayout {
 public:
  void Shape(std::string_view text, const TextLook& look);
  void Place(const Rect& area, const TextLook& look);
  // The text's size when wrapped to that width, 0 for no limit.
  Vec2 Measure(float width, const TextLook& look);

  std::vector<PlacedGlyph> glyphs;  // after Place
  Rect covered;
  int Characters() const { return static_cast<int>(text.characters.size()); }
  const std::vector<TextSpan>& Spans() const { return text.spans; }

  // For carets: the place before a character, at the line's foot, and the character nearest to a place.
  struct CaretPlace {
    Vec2 foot;
    float height;
  };
  CaretPlace CaretAt(int character) const;
  int CharacterAt(Vec2 place) const;

 private:
  struct Run {  // characters of one font, direction and span
    int begin, end, span;
    FontFace* face;  // none: an icon
    uint8_t level;
    int firstGlyph, lastGlyph;
  };
  struct Line {
    int begin, end;  // without blanks at its end
    int next;        // where the next one begins
    float width, height;
    bool cut = false;
    Vec2 foot = {};  // lower left, set by Place
  };
  struct Piece {  // of a run, in one line
    const Run* run;
    int begin, end;
  };

  bool ShapeDigits(std::string_view from, const TextLook& look);
  void FindFaces(const TextLook& look);
  void FindRuns();
  void ShapeRun(Run& run, float size);
  float SizeOf(const Run& run, const TextLook& look) const;
  // False if a word had to be split.
  bool BreakLines(float width, const TextLook& look, float scale);
  float HeightOf(const Line& line, const TextLook& look, float scale) const;
  Vec2 Extent() const;
  void Shrink(const Rect& area, const TextLook& look);
  void Refine(float width, const TextLook& look);
  void Cut(const Rect& area, const TextLook& look);
  // From left to right, as they are seen. Valid until the next call.
  const std::vector<Piece>& PiecesOf(const Line& line) const;
  void PlaceLine(Line& line, const TextLook& look);

  RichText text;
  std::vector<LineBreak> breaks;
  std::vector<uint8_t> levels;
  std::vector<FontFace*> faces;
  std::vector<Run> runs;
  std::vector<ShapedGlyph> shaped;
  std::vector<float> advances;  // of each character, at its size
  std::vector<Line> lines;
  std::vector<float> places;  // of each character's left side, after Place
  float scale = 1;
  bool runsLeft = false;
};

}  // namespace engine
