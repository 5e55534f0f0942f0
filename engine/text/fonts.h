// The game's fonts and their glyph atlas. Created on first use.
//
// assets/fonts/fonts.json lists them, and for each language the fallback order. The build copies the files
// beside it.
#pragma once

#include "engine/draw/material.h"
#include "engine/draw/texture.h"
#include "engine/event/service.h"
#include "engine/math/vec.h"
#include "engine/text/font.h"
#include "engine/value/ordered_map.h"

namespace engine {

// A glyph in the atlas. `area` is in ems from the pen.
struct DrawnGlyph {
  Texture* page = nullptr;  // none: nothing to see, like a blank
  Rect uv, area;
};

class FontFace {
 public:
  const Font* font;  // none: all its characters are boxes
  float spacing;     // line height factor
  bool bold;

 private:
  friend class Fonts;
  std::unique_ptr<Font> own;
  std::unordered_map<uint32_t, DrawnGlyph> drawn;
};

struct FontEntry {
  std::string regular, bold;
  int number = 0;  // in a file with several fonts
  float spacing = 1;
};
struct FontList {
  OrderedMap<std::string, FontEntry> fonts;
  OrderedMap<std::string, std::vector<std::string>> order;
};

class Fonts : public Service<Fonts> {
 public:
  explicit Fonts(std::string folder = "assets/fonts");
  static Fonts& Get();

  // Font fallback: the face that has a character. `before` is preferred, so that a word stays in one font.
  FontFace& Find(char32_t character, bool bold, FontFace* before = nullptr);
  FontFace& First(bool bold) { return Face(Order().front(), bold); }
  const DrawnGlyph& Drawn(FontFace& face, uint32_t glyph);

  // Sets the language code ("vi"), which picks the fallback order and the shaping.
  void SetLanguage(const std::string& to) { language = to; }
  const std::string& Language() const { return language; }

  // Draws letters out of their distance fields.
  const Material& LetterMaterial() const { return letterMaterial; }

  // Counters of label work, for tests. None grows while nothing changes.
  struct Counts {
    int shaped = 0, laidOut = 0, built = 0;
  };
  Counts counts;

 private:
  struct Page {
    std::unique_ptr<Texture> texture;
    struct Shelf {
      int top, height, used;
    };
    std::vector<Shelf> shelves;
    int used = 0;
  };

  const std::vector<std::string>& Order() const;
  FontFace& Face(const std::string& name, bool bold);
  DrawnGlyph Place(const GlyphField& field);

  std::string folder, language;
  Material letterMaterial;
  FontList list;
  std::unordered_map<std::string, std::unique_ptr<FontFace>> faces;  // by name, bold ones with a plus
  std::vector<Page> pages;
  std::vector<char32_t> missing;  // characters in no font; each is logged once
  bool broken = false;
};

}  // namespace engine
