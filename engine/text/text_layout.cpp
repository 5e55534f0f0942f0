/*
 * Turns a text into placed glyphs and caret positions. Shape comes first: it finds breaks,
 * directions and faces, and cuts the text into runs that are shaped whole. Place then needs only
 * those results, so a text can be placed in another area without shaping it again; it chooses a
 * scale, breaks lines, cuts or balances them and sets the glyphs. CaretAt and CharacterAt read
 * what the last Place left. `shaped` is in ems, `advances` in the look's size before scaling, and
 * `breaks`, `levels`, `faces`, `advances` and `places` have one entry for each character.
 */
#include "engine/text/text_layout.h"

#include "engine/text/direction.h"

namespace engine {
namespace {

constexpr float kLineHeight = 1.2f;  // ems
constexpr float kIconHeight = 1.15f;
constexpr float kIconGap = 0.08f;  // on both sides
constexpr float kBoxWidth = 0.6f;  // of a character that no font has

bool IsWhitespace(char32_t c) { return c == ' ' || c == '\n' || c == '\t' || c == 0x200B || c == 0x3000; }
// Japanese has no blanks: a phrase mostly ends with hiragana, and the next begins with something else.
bool IsHiragana(char32_t c) { return c > 0x3040 && c < 0x30A0; }
// In 私は走る a line may well end after は, where hiragana gives way to another script, but not after 私
// or 走.
bool IsPause(char32_t before, char32_t after) {
  return IsWhitespace(before) || (IsHiragana(before) && !IsHiragana(after)) ||
         std::u32string_view(U"、。，；！？…").find(before) != std::u32string_view::npos;
}
// Latin letters and the marks on them: a word of these keeps to one font.
bool IsLatin(char32_t c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= 0xC0 && c < 0x370) ||
         (c >= 0x1E00 && c < 0x1F00);
}
bool IsCyrillicOrArabic(char32_t c) { return (c >= 0x400 && c < 0x530) || (c >= 0x620 && c < 0x64B); }
// Whether the blank at `i` comes after a word of up to three letters, mostly one that leads to the next:
// "of", "für", "à la", but not "HP".
bool FollowsSmallWord(std::u32string_view text, int i) {
  if (i > 0 && text[i - 1] >= 'A' && text[i - 1] <= 'Z') return false;
  int first = i;
  while (first > 0 && (IsLatin(text[first - 1]) || IsCyrillicOrArabic(text[first - 1]))) --first;
  // The word must begin the text or follow whitespace: the t of "don't" is no small word.
  return first < i && i - first <= 3 && (first == 0 || IsWhitespace(text[first - 1]));
}
// These go with the letter before them.
bool Follows(char32_t c) {
  return IsWhitespace(c) || (c >= 0x300 && c < 0x370) || (c >= 0x200B && c <= 0x200F);
}
// Asks for another form of the character before it, and is never seen itself.
bool IsVariationSelector(char32_t c) { return c >= 0xFE00 && c <= 0xFE0F; }

}  // namespace

void TextLayout::Shape(std::string_view from, const TextLook& look) {
  ++Fonts::Get().counts.shaped;
  runs.clear();
  shaped.clear();
  runsLeft = false;
  // The quick way fills the same arrays, so Place needs no case for it.
  if (ShapeDigits(from, look)) return;
  text = look.rich ? ParseRichText(from, look.icons) : PlainText(from);
  FindLineBreaks(text.characters, breaks);
  const std::u32string_view all = text.characters;
  levels.resize(all.size());
  for (size_t begin = 0; begin < all.size();) {
    // A paragraph includes its newline. Without one, find gives npos and min brings it back to the
    // last character: "ab\nc" becomes 0 to 3 and 3 to 4.
    const size_t end = std::min(all.find(U'\n', begin), all.size() - 1) + 1;
    // One paragraph that runs left is enough to set this for the whole text.
    runsLeft |= FindDirections(all.substr(begin, end - begin), &levels[begin]);
    begin = end;
  }
  FindFaces(look);
  FindRuns();
  // ShapeRun adds to these, so they must start at 0.
  advances.assign(all.size(), 0);
  for (Run& run : runs) ShapeRun(run, SizeOf(run, look));
}

// The quick way for numbers, of which a battle shows hundreds at once.
bool TextLayout::ShapeDigits(std::string_view from, const TextLook& look) {
  // '<' is not among these, so a text that passes can't hold a tag and `look.rich` needs no check.
  if (from.empty() || from.size() > 16 || from.find_first_not_of("0123456789+-.,%") != from.npos)
    return false;
  FontFace& face = Fonts::Get().First(look.bold);
  if (!face.font) return false;
  const int length = static_cast<int>(from.size());
  text.characters.assign(from.begin(), from.end());
  text.spans.assign(1, {});
  // Forced, so that a number is torn only where it is wider than the line.
  breaks.assign(length, LineBreak::Forced);
  levels.assign(length, 0);
  advances.resize(length);
  for (int i = 0; i < length; ++i) {
    ShapedGlyph glyph = face.font->Plain(from[i]);
    glyph.character = i;
    advances[i] = glyph.advance * look.size;
    shaped.push_back(glyph);
  }
  // One run over the whole text. Each character has exactly one glyph, so both ranges go from 0 to
  // `length`.
  runs.push_back({0, length, 0, &face, 0, 0, length});
  return true;
}

void TextLayout::FindFaces(const TextLook& look) {
  const std::u32string& all = text.characters;
  Fonts& fonts = Fonts::Get();
  faces.resize(all.size());
  size_t span = 0;
  for (size_t i = 0; i < all.size(); ++i) {
    while (span + 1 < text.spans.size() && text.spans[span + 1].begin <= static_cast<int>(i)) ++span;
    const bool bold = look.bold || text.spans[span].bold;
    // Where a span starts, nothing is taken over from the character before, as its weight may
    // differ.
    const bool first = i == 0 || text.spans[span].begin == static_cast<int>(i);
    if (text.spans[span].icon) {
      // A null face marks an icon from here on. Its character is not Latin, so the second loop
      // skips it before it would read the face.
      faces[i] = nullptr;
    } else if (all[i] < ' ' || IsVariationSelector(all[i])) {
      // These don't go through Find, so they neither cause a warning nor, inside a span, split a
      // run.
      faces[i] = !first && faces[i - 1] ? faces[i - 1] : &fonts.First(bold);
    } else {
      faces[i] = &fonts.Find(all[i], bold, !first && Follows(all[i]) ? faces[i - 1] : nullptr);
    }
  }
  // A word with a letter that the usual font lacks takes all its letters from the other one.
  for (size_t i = 1; i < all.size(); ++i) {
    if (!IsLatin(all[i]) || !IsLatin(all[i - 1]) || faces[i] == faces[i - 1] || !faces[i]->font ||
        faces[i]->bold != faces[i - 1]->bold) {
      continue;
    }
    // In "Việt", with a usual font that lacks ệ, this is how the t follows: its own face can't
    // draw the ệ before it, so it takes that letter's face.
    if (!faces[i]->font->Has(all[i - 1])) {
      faces[i] = faces[i - 1];
      continue;
    }
    if (faces[i - 1]->font && faces[i - 1]->font->Has(all[i])) {
      faces[i] = faces[i - 1];
      continue;
    }
    // The face before lacks this letter, so the word's earlier letters change over instead: from ệ
    // back to i and V. It stops at the word's start, at another weight or at a letter that the new
    // face lacks.
    for (size_t back = i; back-- > 0 && IsLatin(all[back]) && faces[back]->bold == faces[i]->bold &&
                          faces[i]->font->Has(all[back]);) {
      faces[back] = faces[i];
    }
  }
}

void TextLayout::FindRuns() {
  const int length = Characters();
  int span = 0;
  for (int i = 0; i < length; ++i) {
    // A newline ends its run, so it can only be a run's last character. ShapeRun counts on that.
    bool starts =
        i == 0 || faces[i] != faces[i - 1] || levels[i] != levels[i - 1] || text.characters[i - 1] == '\n';
    while (span + 1 < static_cast<int>(text.spans.size()) && text.spans[span + 1].begin <= i)
      ++span, starts = true;
    if (starts) runs.push_back({i, i, span, faces[i], levels[i], 0, 0});
    runs.back().end = i + 1;
  }
}

float TextLayout::SizeOf(const Run& run, const TextLook& look) const {
  // Unscaled; whoever needs the size on screen multiplies by `scale`.
  const float own = text.spans[run.span].size;
  return own > 0 ? own : look.size;
}

void TextLayout::ShapeRun(Run& run, float size) {
  run.firstGlyph = static_cast<int>(shaped.size());
  if (const Picture* icon = text.spans[run.span].icon) {
    // An icon twice as wide as high takes 2 * 1.15 + 2 * 0.08 = 2.46 ems. One without a height
    // counts as square.
    const float width = icon->size.y > 0 ? icon->size.x / icon->size.y : 1;
    shaped.push_back({0, run.begin, width * kIconHeight + 2 * kIconGap, kIconGap, 0});
  } else if (!run.face->font) {
    for (int i = run.begin; i < run.end; ++i) {
      if (IsVariationSelector(text.characters[i])) continue;
      shaped.push_back({0, i, IsWhitespace(text.characters[i]) ? 0.3f : kBoxWidth, 0, 0});
    }
  } else {
    // The newline is kept from the font, which might draw something for it, and its advance stays
    // 0.
    const bool ends = text.characters[run.end - 1] == '\n';
    const std::u32string_view own(text.characters.data() + run.begin, run.end - run.begin - ends);
    if (!own.empty()) run.face->font->Shape(own, run.begin, run.level & 1, Fonts::Get().Language(), shaped);
  }
  run.lastGlyph = static_cast<int>(shaped.size());
  // A character can have several glyphs, so their advances are summed.
  for (int i = run.firstGlyph; i < run.lastGlyph; ++i)
    advances[shaped[i].character] += shaped[i].advance * size;
  // Letters drawn as one share its width, so that a caret finds its place between them.
  for (int i = run.begin; i < run.end;) {
    int next = i + 1;
    // An advance of 0 after a Forced break means that the character went into the glyph before. A
    // mark has Never there and keeps its 0; a newline has 0 too, but is no part of a letter.
    while (next < run.end && advances[next] == 0 && text.characters[next] != '\n' &&
           breaks[next - 1] == LineBreak::Forced) {
      ++next;
    }
    // A line must not end inside the shared glyph. Cut and CharacterAt heed this as well.
    for (int k = i + 1; k < next; ++k) breaks[k - 1] = LineBreak::Never;
    // A ligature "ffi" of 18 pixels gives each of its letters 6.
    const float share = advances[i] / (next - i);
    for (int k = i; k < next; ++k) advances[k] = share;
    i = next;
  }
}

// Fills each line with as much as fits; a width of 0 breaks at newlines alone. Returns false if a
// line grew too wide before any allowed break, which is how Shrink and Refine notice a torn word.
bool TextLayout::BreakLines(float width, const TextLook& look, float to) {
  scale = to;
  lines.clear();
  const int length = Characters();
  bool whole = true;
  int begin = 0;
  // Runs once for an empty text too, so that there is a line for the caret.
  do {
    Line line{.begin = begin, .end = length, .next = length, .width = 0, .height = 0};
    float used = 0;
    int allowed = -1, forced = -1;
    for (int i = begin; i < length; ++i) {
      if (breaks[i] == LineBreak::Must) {
        // The newline belongs to the line, but lies behind its visible end.
        line.end = i, line.next = i + 1;
        break;
      }
      used += advances[i] * scale;
      // Whitespace may hang over, since it is trimmed below. A line's first character stays
      // however wide it is, or `begin` would never move on. The 0.01 absorbs rounding.
      if (width > 0 && used > width + 0.01f && i > begin && !IsWhitespace(text.characters[i])) {
        whole &= allowed >= 0;
        const int last = allowed >= 0 ? allowed : forced;
        if (last >= 0) {
          // With characters of 10 and a width of 35, "ab cd" overflows at c with 40. The break
          // after the blank was noted, so the next line begins at c, and trimming ends this one
          // after b.
          line.end = line.next = last + 1;
          break;
        }
      }
      // Noted only after the width test: a break behind a character counts only if that character
      // still fits.
      if (breaks[i] == LineBreak::Allowed) allowed = i;
      if (breaks[i] == LineBreak::Forced) forced = i;
    }
    while (line.end > line.begin && IsWhitespace(text.characters[line.end - 1])) --line.end;
    // `used` may include blanks and characters beyond the break, so the width is summed again.
    for (int i = line.begin; i < line.end; ++i) line.width += advances[i] * scale;
    line.height = HeightOf(line, look, scale);
    lines.push_back(line);
    begin = line.next;
  } while (begin < length);
  // A caret after the last line's end stands in a line of its own.
  if (length > 0 && breaks[length - 1] == LineBreak::Must) {
    lines.push_back(
        {.begin = length, .end = length, .next = length, .width = 0, .height = kLineHeight * look.size * to});
  }
  return whole;
}

float TextLayout::HeightOf(const Line& line, const TextLook& look, float scale) const {
  float height = 0;
  for (const Run& run : runs) {
    // An empty line is treated as one character long, so that the run of its newline gives its
    // height.
    if (run.begin >= std::max(line.end, line.begin + 1) || run.end <= line.begin) continue;
    height = std::max(height, SizeOf(run, look) * (run.face ? run.face->spacing : 1));
  }
  return (height > 0 ? height : look.size) * kLineHeight * look.lineSpacing * scale;
}

Vec2 TextLayout::Extent() const {
  Vec2 extent;
  for (const Line& line : lines) extent = {std::max(extent.x, line.width), extent.y + line.height};
  return extent;
}

Vec2 TextLayout::Measure(float width, const TextLook& look) {
  // Overwrites `lines` and `scale`; a Place must follow before glyphs and carets agree with them
  // again.
  BreakLines(width, look, 1);
  return Extent();
}

// The largest size at which everything fits and no word is torn. A line that would become too small for it is
// broken instead, where there is room.
void TextLayout::Shrink(const Rect& area, const TextLook& look) {
  bool wraps = look.wrap;
  // Each try rebuilds `lines` and sets `scale`, so what was tried last is what stands. It reads
  // `wraps` by reference and follows the change below.
  const auto fits = [&](float scale) {
    const bool whole = BreakLines(wraps ? area.width : 0, look, scale);
    const Vec2 extent = Extent();
    return whole && extent.x <= area.width + 0.01f && extent.y <= area.height + 0.01f;
  };
  if (fits(1)) return;
  float size = look.size;  // of the smallest letters
  for (const Run& run : runs) size = std::min(size, SizeOf(run, look));
  // The scale at which the smallest letters reach the limit: letters of 40 with a limit of 10 give
  // 0.25. It is never above 1, so nothing is enlarged.
  float low = std::min(1.f, look.smallest / size), high = 1;
  if (!wraps && !fits(low)) {
    wraps = true;
    // If wrapping doesn't help at the smallest size either, the lines stay unbroken.
    wraps = fits(low);
  }
  // Seven halvings leave 1/128 of the range. `low` is the largest scale known to fit, or the limit
  // if none did.
  for (int i = 0; i < 7; ++i) {
    const float middle = (low + high) / 2;
    (fits(middle) ? low : high) = middle;
  }
  // The last try may have been one that didn't fit, so the lines are built once more.
  fits(low);
}

// Of the ways to break a text into as many lines: ends them where a reader pauses, not inside a Chinese or
// Thai word nor, if possible, after a small word, and makes them about equally long, so that no last word
// stands alone.
void TextLayout::Refine(float width, const TextLook& look) {
  const std::vector<Line> asFound = lines;
  const std::vector<LineBreak> all = breaks;
  // As many lines as before, and no word torn.
  const auto fits = [&](float to) { return BreakLines(to, look, scale) && lines.size() == asFound.size(); };
  const auto balance = [&](bool keepsSmallWords) {
    // Each attempt starts from the original breaks, as the one before may have lowered some.
    breaks = all;
    for (int i = 0; i + 1 < Characters(); ++i) {
      const bool isPause = IsPause(text.characters[i], text.characters[i + 1]) &&
                           !(keepsSmallWords && FollowsSmallWord(text.characters, i));
      // A poor break becomes Forced. BreakLines then reports its use as a torn word, and `fits`
      // rejects that width.
      if (breaks[i] == LineBreak::Allowed && !isPause) breaks[i] = LineBreak::Forced;
    }
    if (!fits(width)) return false;
    // Looks for the narrowest width that still gives as many lines, which evens them out: lines of
    // 100 and 20 may both come near 60.
    float narrow = 0, wide = Extent().x;
    for (int i = 0; i < 7; ++i) {
      const float middle = (narrow + wide) / 2;
      (fits(middle) ? wide : narrow) = middle;
    }
    // The last width tried may have failed; `wide` is the narrowest one that held.
    return BreakLines(wide, look, scale);
  };
  const bool hasSmallWords = Fonts::Get().Language() != "vi";  // there each syllable stands apart
  // First without endings after small words, then with them. If neither works, the lines from
  // before return, since the tries have overwritten them.
  if (!(hasSmallWords && balance(true)) && !balance(false)) lines = asFound;
  // CharacterAt and the next Place need the breaks as Shape left them.
  breaks = all;
}

// Drops what is too much and ends the last line that is left with dots.
void TextLayout::Cut(const Rect& area, const TextLook& look) {
  float height = 0;
  size_t kept = 0;
  // The first line stays even if it is too high for the area.
  while (kept < lines.size() && (kept == 0 || height + lines[kept].height <= area.height + 0.01f))
    height += lines[kept++].height;
  // This line may be narrow enough itself, but has to show that more followed.
  if (kept < lines.size()) lines[kept - 1].cut = true;
  lines.resize(kept);
  const Font* font = Fonts::Get().First(look.bold).font;
  const float dots = font ? 3 * font->Plain('.').advance * look.size * scale : 0;
  for (Line& line : lines) {
    if (!line.cut && line.width <= area.width + 0.01f) continue;
    line.cut = true;
    // Makes room for the dots, then goes on past blanks and never parts a letter from its marks.
    // With letters of 10, dots of 12 and an area of 100, a line of 110 shrinks to 80 and ends at
    // 92 with its dots.
    while (line.end > line.begin &&
           (line.width + dots > area.width || IsWhitespace(text.characters[line.end - 1]) ||
            breaks[line.end - 1] == LineBreak::Never)) {
      line.width -= advances[--line.end] * scale;
    }
    line.width += dots;
  }
}

void TextLayout::Place(const Rect& area, const TextLook& look) {
  ++Fonts::Get().counts.laidOut;
  glyphs.clear();
  places.assign(Characters(), 0);
  // Without both a width and a height there is nothing to fit into, and the text keeps its full
  // size.
  const bool bounded = area.width > 0 && area.height > 0;
  const bool shrinks = look.overflow == Overflow::Shrink || look.overflow == Overflow::ShrinkThenCut;
  const bool isCut = look.overflow == Overflow::Cut || look.overflow == Overflow::ShrinkThenCut;
  if (bounded && shrinks) {
    Shrink(area, look);
  } else {
    BreakLines(look.wrap ? area.width : 0, look, 1);
  }
  if (bounded && isCut) Cut(area, look);
  // Refine builds lines anew, which would lose the `cut` marks and the shortened ends.
  if (lines.size() > 1 && !isCut) Refine(area.width, look);
  const Vec2 extent = Extent();
  const float across = static_cast<int>(look.align) / 2.f;
  // Screens are not mirrored for right-to-left texts. So these keep their place, beside an icon for instance,
  // and only their lines begin below each other at the right.
  const float within = runsLeft && look.align == TextAlign::Left ? 1 : across;
  const float down = static_cast<int>(look.level) / 2.f;
  // y runs upwards: this is the text's upper edge, and each line takes its height off before it is
  // placed.
  float y = area.y + area.height - (area.height - extent.y) * down;
  // The box around all lines is aligned in the area first; each line is then aligned inside that
  // box.
  covered = {area.x + (area.width - extent.x) * across, y - extent.y, extent.x, extent.y};
  for (Line& line : lines) {
    y -= line.height;
    line.foot = {covered.x + (covered.width - line.width) * within, y};
    PlaceLine(line, look);
  }
}

// Right-to-left text has an odd level, what stands in it a higher one: from the highest level down, each
// stretch is turned round.
const std::vector<TextLayout::Piece>& TextLayout::PiecesOf(const Line& line) const {
  // Shared by all layouts of a thread: the result holds only until the next call.
  static thread_local std::vector<Piece> pieces;
  pieces.clear();
  int highest = 0;
  for (const Run& run : runs) {
    if (run.begin >= line.end || run.end <= line.begin) continue;
    pieces.push_back({&run, std::max(run.begin, line.begin), std::min(run.end, line.end)});
    highest = std::max<int>(highest, run.level);
  }
  // Pieces of levels 1, 2, 1: at level 2 the middle one is turned by itself, which moves nothing;
  // at level 1 all three are, so the last stands leftmost.
  for (int level = highest; level > 0; --level) {
    for (size_t i = 0; i < pieces.size(); ++i) {
      const size_t first = i;
      while (i < pieces.size() && pieces[i].run->level >= level) ++i;
      std::reverse(pieces.begin() + first, pieces.begin() + i);
    }
  }
  return pieces;
}

void TextLayout::PlaceLine(Line& line, const TextLook& look) {
  const std::vector<Piece>& pieces = PiecesOf(line);
  float largest = 0;
  for (const Piece& piece : pieces) largest = std::max(largest, SizeOf(*piece.run, look) * scale);

  FontFace& usual = Fonts::Get().First(look.bold);
  const float capitals = usual.font ? usual.font->CapitalHeight() : 0.7f;
  const float base = line.foot.y + line.height / 2 - capitals * largest / 2;
  float x = line.foot.x;
  const auto addDots = [&] {
    if (!line.cut || !usual.font) return;
    const ShapedGlyph dot = usual.font->Plain('.');
    for (int i = 0; i < 3; ++i) {
      glyphs.push_back({&usual, dot.glyph, x, base, look.size * scale, line.end, 0});
      x += dot.advance * look.size * scale;
    }
  };
  // A text that runs left ends at the left, so its dots come first and push the rest to the right.
  if (runsLeft) addDots();
  for (const Piece& piece : pieces) {
    const Run& run = *piece.run;
    const float size = SizeOf(run, look) * scale;
    float at = x;
    for (int i = run.firstGlyph; i < run.lastGlyph; ++i) {
      const ShapedGlyph& glyph = shaped[i];
      // A run that continues on another line keeps all its glyphs in one range; only those of this
      // piece are wanted here.
      if (glyph.character < piece.begin || glyph.character >= piece.end) continue;
      // An icon has no baseline of its own and is centered on the capitals' height.
      const float y = run.face ? base + glyph.y * size : base + (capitals - kIconHeight) * size / 2;
      glyphs.push_back({run.face, glyph.glyph, at + glyph.x * size, y, size, glyph.character, run.span});
      if (!run.face)
        glyphs.back().width = (glyph.advance - 2 * kIconGap) * size,
        glyphs.back().height = kIconHeight * size;
      at += glyph.advance * size;
    }
    const bool left = run.level & 1;
    for (int i = 0; i < piece.end - piece.begin; ++i) {
      // The font gives glyphs from left to right, but characters stay in reading order. In a
      // right-to-left piece the last one is therefore leftmost.
      const int character = left ? piece.end - 1 - i : piece.begin + i;
      places[character] = x;
      x += advances[character] * scale;
    }
  }
  if (!runsLeft) addDots();
  // They get places though nothing is drawn, so that a caret can stand there. In a cut line the
  // dropped characters are among them.
  for (int i = line.end; i < line.next; ++i) {  // blanks at its end
    places[i] = x;
    x += advances[i] * scale;
  }
}

TextLayout::CaretPlace TextLayout::CaretAt(int character) const {
  if (lines.empty()) return {};
  size_t at = 0;
  while (at + 1 < lines.size() && lines[at + 1].begin <= character) ++at;
  const Line& line = lines[at];
  float x = line.foot.x;
  if (character < line.next) {
    // The caret stands before the character: at its left edge, or at its right one where the text
    // runs left.
    x = places[character] + (levels[character] & 1 ? advances[character] * scale : 0);
  } else if (character > line.begin) {
    // Behind the last character there is none to stand before, so the far side of the previous one
    // is taken: one at 30 with a width of 10 gives 40.
    x = places[character - 1] + (levels[character - 1] & 1 ? 0 : advances[character - 1] * scale);
  }
  return {{x, line.foot.y}, line.height};
}

int TextLayout::CharacterAt(Vec2 place) const {
  if (lines.empty()) return 0;
  // Stops at the first line whose foot is not above the point. Points above or below the text get
  // the first or last line.
  size_t at = 0;
  while (at + 1 < lines.size() && place.y < lines[at].foot.y) ++at;
  const Line& line = lines[at];
  // The place at `next` already belongs to the following line. Only the last line also offers the
  // one behind its final character.
  const int last = at + 1 < lines.size() ? line.next - 1 : line.next;
  int nearest = line.begin;
  float distance = INFINITY;
  // Compares the caret places themselves, since in mixed directions they don't grow steadily with
  // the index.
  for (int i = line.begin; i <= last; ++i) {
    if (i > line.begin && i < Characters() && breaks[i - 1] == LineBreak::Never) continue;
    const float away = std::abs(CaretAt(i).foot.x - place.x);
    if (away < distance) distance = away, nearest = i;
  }
  return nearest;
}

}  // namespace engine
