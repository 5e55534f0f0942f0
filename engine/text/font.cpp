/*
 * Opens one font in two libraries over the same bytes: FreeType rasterizes glyphs, HarfBuzz shapes
 * text and tells metrics. The constructor also fills a table of the 128 ASCII characters, so that
 * Plain calls neither. FreeType measures in pixels and HarfBuzz in font units; both are divided
 * into ems before they leave. Shape and Draw are const, yet they work in one shared buffer and one
 * FreeType glyph slot, so calls on the same Font must not overlap.
 */
#include "engine/text/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ot.h>
#include <hb.h>

#include <cmath>
#include <stdexcept>

#include "engine/text/distance_field.h"

namespace engine {
namespace {

// FreeType, as long as any font is open.
std::shared_ptr<FT_LibraryRec_> Library() {
  static std::weak_ptr<FT_LibraryRec_> kept;
  std::shared_ptr<FT_LibraryRec_> library = kept.lock();
  if (library) return library;
  FT_Library made = nullptr;
  if (FT_Init_FreeType(&made) != 0) throw std::runtime_error("FreeType does not start");
  // The deleter travels with the pointer: whichever font drops the last share ends FreeType.
  library.reset(made, FT_Done_FreeType);
  kept = library;
  return library;
}

template <class T, void (*End)(T*)>
struct Ender {
  void operator()(T* one) const { End(one); }
};
template <class T, void (*End)(T*)>
using Held = std::unique_ptr<T, Ender<T, End>>;

}  // namespace

// The destructor's body closes the FreeType face first; then the members go from last to first. So
// the file's bytes and the library outlive the face, which reads from both as long as it is open.
struct Font::Parts {
  std::shared_ptr<FT_LibraryRec_> library = Library();
  Held<hb_blob_t, hb_blob_destroy> file;
  Held<hb_face_t, hb_face_destroy> face;
  Held<hb_font_t, hb_font_destroy> font;
  Held<hb_buffer_t, hb_buffer_destroy> buffer{hb_buffer_create()};
  FT_Face drawn = nullptr;
  float units = 1000;  // an em

  ~Parts() {
    if (drawn) FT_Done_Face(drawn);
  }
};

Font::Font(const std::string& path, int number) : parts(std::make_unique<Parts>()) {
  Parts& p = *parts;
  p.file.reset(hb_blob_create_from_file_or_fail(path.c_str()));
  if (!p.file) throw std::runtime_error("there is no such file");
  unsigned size = 0;
  const char* bytes = hb_blob_get_data(p.file.get(), &size);
  // If only the pixel size fails, the face is already open. The throw destroys `parts`, and that
  // closes it.
  if (FT_New_Memory_Face(p.library.get(), reinterpret_cast<const FT_Byte*>(bytes), size, number, &p.drawn) !=
          0 ||
      FT_Set_Pixel_Sizes(p.drawn, 0, GlyphField::kPixels) != 0) {
    throw std::runtime_error("it is no font that can be read");
  }
  p.face.reset(hb_face_create(p.file.get(), number));
  // No scale is set, so HarfBuzz answers in font units: at 2048 to an em an advance of 1024
  // becomes 0.5.
  p.font.reset(hb_font_create(p.face.get()));
  p.units = static_cast<float>(hb_face_get_upem(p.face.get()));

  hb_position_t height = 0;
  if (hb_ot_metrics_get_position(p.font.get(), HB_OT_METRICS_TAG_CAP_HEIGHT, &height) && height > 0) {
    capitalHeight = height / p.units;
  }
  for (int i = 0; i < 128; ++i) {
    hb_codepoint_t glyph = 0;
    // A character that the font lacks leaves glyph 0, the font's own sign for a missing one.
    hb_font_get_nominal_glyph(p.font.get(), i, &glyph);
    plain[i] = {glyph, 0, hb_font_get_glyph_h_advance(p.font.get(), glyph) / p.units, 0, 0};
  }
}

Font::~Font() = default;

bool Font::Has(char32_t character) const {
  hb_codepoint_t glyph = 0;
  return hb_font_get_nominal_glyph(parts->font.get(), character, &glyph);
}

void Font::Shape(std::u32string_view text, int first, bool rightToLeft, const std::string& language,
                 std::vector<ShapedGlyph>& to) const {
  hb_buffer_t* buffer = parts->buffer.get();
  hb_buffer_clear_contents(buffer);
  const int length = static_cast<int>(text.size());
  hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(text.data()), length, 0, length);
  hb_buffer_set_language(buffer, hb_language_from_string(language.c_str(), -1));
  // Guesses the script from the text. It guesses a direction too, so the caller's must be set
  // after it.
  hb_buffer_guess_segment_properties(buffer);
  hb_buffer_set_direction(buffer, rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_shape(parts->font.get(), buffer, nullptr, 0);
  unsigned count = 0;
  const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  for (unsigned i = 0; i < count; ++i) {
    // A cluster is the index in `text` of the first character that the glyph stands for; `first`
    // moves it into the whole text. Several glyphs may share one, and a ligature leaves its later
    // characters without any.
    to.push_back({glyphs[i].codepoint, first + static_cast<int>(glyphs[i].cluster),
                  places[i].x_advance / parts->units, places[i].x_offset / parts->units,
                  places[i].y_offset / parts->units});
  }
}

GlyphField Font::Draw(uint32_t glyph) const {
  GlyphField field;
  constexpr float kPixels = GlyphField::kPixels;
  constexpr int kReach = static_cast<int>(GlyphField::kReach * kPixels + 0.5f);
  // Out of the drawn letter, not its curves: those of some letters overlap.
  if (FT_Load_Glyph(parts->drawn, glyph, FT_LOAD_NO_HINTING | FT_LOAD_RENDER) != 0) return field;
  const FT_GlyphSlot slot = parts->drawn->glyph;
  const FT_Bitmap& bitmap = slot->bitmap;
  // A blank comes back with a width of 0, which Fonts::Place turns into a glyph without a page.
  if (bitmap.width == 0 || bitmap.pixel_mode != FT_PIXEL_MODE_GRAY) return field;
  field.width = static_cast<int>(bitmap.width) + 2 * kReach;
  field.height = static_cast<int>(bitmap.rows) + 2 * kReach;
  // The margin moves the corner outwards: with a reach of 12 pixels, a bitmap 3 pixels right of
  // the pen starts at (3 - 12) / 60 = -0.15 ems.
  field.left = (slot->bitmap_left - kReach) / kPixels;
  field.top = (slot->bitmap_top + kReach) / kPixels;
  field.distances = DistanceField(bitmap.buffer, bitmap.width, bitmap.rows, bitmap.pitch, kReach);
  return field;
}

}  // namespace engine
