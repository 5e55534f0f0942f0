/*
 * Finds a face for each character along the language's fallback order, opens a font file when its
 * face is first asked for, and draws a glyph once, into a shelf of an atlas page. A list or file
 * that can't be read is logged and leaves faces without a font, whose characters become boxes,
 * instead of an exception. Faces, pages and drawn glyphs are only added while the service lives,
 * and none moves in memory once made except the Page records, so layouts may hold pointers to
 * faces and textures.
 */
#include "engine/text/fonts.h"

#include "engine/file/files.h"
#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {

DESCRIBE(FontEntry, regular, bold, number, spacing);
DESCRIBE(FontList, fonts, order);

namespace {

// Width and height of an atlas page in pixels. A field larger than this gets no place and stays
// unseen.
constexpr int kPage = 2048;

// Effects: how far the edge moves outwards and how soft it is, both in ems; glow. The texture's alpha is the
// distance, see GlyphField: 24 pixels of its page from end to end.
constexpr const char* kLetterShader = R"(
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  float distance = (Picture(uv).a - 0.5) * 0.4 + effects.x;
  vec2 across = dFdx(uv) / PixelSize, up = dFdy(uv) / PixelSize;
  float pixel = sqrt(max(abs(across.x * up.y - across.y * up.x), 1e-6)) / 60.0;
  float edge = clamp(distance / max(pixel, effects.y) + 0.5, 0.0, 1.0);
  color.a *= effects.y > pixel ? edge * edge * (3.0 - 2.0 * edge) : edge;
  adds = max(adds, effects.w);
  return color;
}
)";

// What stands for a character that no font has: a hollow box.
GlyphField Box() {
  constexpr float kPixels = GlyphField::kPixels;
  constexpr float kWidth = 0.5f, kHeight = 0.7f, kLine = 0.05f;
  GlyphField field;
  field.left = -GlyphField::kReach;
  field.top = kHeight + GlyphField::kReach;
  field.width = static_cast<int>((kWidth + 2 * GlyphField::kReach) * kPixels);
  field.height = static_cast<int>((kHeight + 2 * GlyphField::kReach) * kPixels);
  for (int y = 0; y < field.height; ++y) {
    for (int x = 0; x < field.width; ++x) {
      // How far the pixel's center lies beyond the box's outer rectangle on each axis, negative
      // within it. The larger of the two decides.
      const float acrossX = std::abs(field.left + (x + 0.5f) / kPixels - kWidth / 2) - kWidth / 2;
      const float acrossY = std::abs(field.top - (y + 0.5f) / kPixels - kHeight / 2) - kHeight / 2;
      const float outside = std::max(acrossX, acrossY);
      // The line fills the outermost 0.05 ems of the rectangle. Folding the distance around the
      // line's middle gives it two edges: `inside` is 0.025 in the middle, 0 at the rim, and -0.05
      // at a depth of 0.1.
      const float inside = kLine / 2 - std::abs(outside + kLine / 2);
      field.distances.push_back(static_cast<uint8_t>(Clamp01(0.5f + inside / GlyphField::kReach / 2) * 255));
    }
  }
  return field;
}

}  // namespace

Fonts& Fonts::Get() { return Exists() ? Service::Get() : App().Add<Fonts>(); }

Fonts::Fonts(std::string folder) : folder(std::move(folder)) {
  letterMaterial.shader = "letters";
  Materials::DefineShader("letters", kLetterShader);
  // The parameter of the same name has been moved from, hence the member.
  const std::string path = this->folder + "/fonts.json";
  try {
    const std::optional<std::string> text = ReadFile(path);
    if (!text) throw std::runtime_error(path + " is missing");
    Reading reading;
    Value<FontList>::Read(list, Json::Parse(*text, path), reading);
  } catch (const std::exception& e) {
    LogError(std::string("there are no fonts: ") + e.what());
    // Drops what was read before the failure, so that no half list is used.
    list = {};
    broken = true;
  }
  // Order falls back on this entry without a check, and First takes its front. So it must exist
  // and hold at least one name, even after a failed read.
  if (!list.order.Find(std::string()) || list.order[""].empty()) list.order[""] = {""};
}

const std::vector<std::string>& Fonts::Order() const {
  const std::vector<std::string>* order = list.order.Find(language);
  return order && !order->empty() ? *order : *list.order.Find(std::string());
}

FontFace& Fonts::Face(const std::string& name, bool bold) {
  std::unique_ptr<FontFace>& face = faces[bold ? name + "+" : name];
  if (face) return *face;
  // Stored before the file is tried: a font that fails stays here without one and is neither
  // opened nor logged again.
  face = std::make_unique<FontFace>();
  const FontEntry* entry = list.fonts.Find(name);
  face->spacing = entry ? entry->spacing : 1;
  face->bold = bold;
  if (entry) {
    const std::string path = folder + "/" + (bold && !entry->bold.empty() ? entry->bold : entry->regular);
    try {
      face->own = std::make_unique<Font>(path, entry->number);
    } catch (const std::exception& e) {
      LogError("the font " + path + " can't be used: " + e.what());
      broken = true;
    }
  }
  // Null for a name that isn't listed or a file that failed. Find then passes over this face.
  face->font = face->own.get();
  return *face;
}

FontFace& Fonts::Find(char32_t character, bool bold, FontFace* before) {
  if (before && before->font && before->font->Has(character)) return *before;
  const std::vector<std::string>& order = Order();
  for (const std::string& name : order) {
    FontFace& face = Face(name, bold);
    if (face.font && face.font->Has(character)) return face;
  }
  // Once a list or font has failed, that error is in the log already, and characters missing after
  // it are not reported one by one.
  if (std::find(missing.begin(), missing.end(), character) == missing.end() && !broken) {
    missing.push_back(character);
    char code[16];
    std::snprintf(code, sizeof code, "U+%04X", static_cast<unsigned>(character));
    LogWarning(std::string("no font has the character ") + code);
  }
  return Face("", bold);
}

const DrawnGlyph& Fonts::Drawn(FontFace& face, uint32_t glyph) {
  // The entry is made before drawing, so a blank is remembered too and not rendered again.
  // References to it stay valid while the map grows.
  const auto [at, isNew] = face.drawn.try_emplace(glyph);
  // TextLayout gives glyph 0 to each character without a font, so one box for each such face is
  // enough.
  if (isNew) at->second = Place(face.font ? face.font->Draw(glyph) : Box());
  return at->second;
}

// Shelves: rows as high as the first glyph in them, filled from the left.
DrawnGlyph Fonts::Place(const GlyphField& field) {
  if (field.width == 0 || field.width > kPage || field.height > kPage) return {};
  const auto fit = [&](Page& page) -> Page::Shelf* {
    for (Page::Shelf& shelf : page.shelves) {
      // Taken only if the glyph fills more than three quarters of the shelf's height: a shelf of
      // 64 takes heights from 49 to 64. Lower ones would waste too much of it.
      if (field.height <= shelf.height && field.height * 4 > shelf.height * 3 &&
          shelf.used + field.width <= kPage) {
        return &shelf;
      }
    }
    // Rounded up to a multiple of 8, so that slightly taller glyphs can share the shelf: 61 opens
    // one of 64.
    const int height = (field.height + 7) / 8 * 8;
    if (page.used + height > kPage) return nullptr;
    page.shelves.push_back({page.used, height, 0});
    page.used += height;
    return &page.shelves.back();
  };
  // Only the newest page is tried; room left on earlier ones stays empty.
  Page::Shelf* shelf = pages.empty() ? nullptr : fit(pages.back());
  if (!shelf) {
    pages.push_back({std::make_unique<Texture>(kPage, kPage, Texture::Kind::Coverage), {}, 0});
    // Can't fail: the height is at most kPage, itself a multiple of 8, so rounding doesn't lift it
    // above an empty page.
    shelf = fit(pages.back());
  }
  Texture* texture = pages.back().texture.get();
  texture->Write(shelf->used, shelf->top, field.width, field.height, field.distances.data());
  const float pixel = 1.f / kPage, em = 1.f / GlyphField::kPixels;
  DrawnGlyph drawn;
  drawn.page = texture;
  drawn.uv = {shelf->used * pixel, shelf->top * pixel, field.width * pixel, field.height * pixel};
  const float height = field.height * em;
  // The field's top is measured upwards from the pen, while `area` starts at the lower edge.
  drawn.area = {field.left, field.top - height, field.width * em, height};
  shelf->used += field.width;
  return drawn;
}

}  // namespace engine
