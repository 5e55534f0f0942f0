/*
 * Turns a layout's glyphs and icons into textured quads once, then writes them into a batch as
 * often as they are drawn. Build copies places, texture parts and tag colors and groups the
 * letters by texture. Draw walks over the letters up to three times, for shadow, outline and face,
 * and puts the icons on top. Paint and the number of shown characters come in only at Draw, so
 * changing them needs no new Build.
 */
#include "engine/text/text_mesh.h"

namespace engine {
namespace {

// Corners go lower left, lower right, upper right, upper left. The place's y grows upwards but v
// downwards, so the upper corners get uv.y and the lower ones uv.y + uv.height.
void PutQuad(Vertex* to, const Affine& at, const Rect& area, const Rect& uv, uint32_t color,
             const float (&effects)[4]) {
  for (int i = 0; i < 4; ++i) {
    const bool right = i == 1 || i == 2, up = i >= 2;
    const Vec2 corner{area.x + (right ? area.width : 0), area.y + (up ? area.height : 0)};
    const Vec3 place = at.Point(Vec3{corner.x, corner.y, 0});
    Vertex& vertex = to[i];
    vertex.x = place.x, vertex.y = place.y, vertex.z = place.z;
    vertex.u = uv.x + (right ? uv.width : 0);
    vertex.v = uv.y + (up ? 0 : uv.height);
    vertex.color = color;
    std::copy_n(effects, 4, vertex.effects);
  }
}

// What the standard shader does to pictures, done to plain colors.
Color Affected(Color c, const TextPaint& paint) {
  // The target takes over the alpha of c, so these effects move only red, green and blue.
  const auto towards = [&c](Color to, float share) { c = Lerp(c, to.WithAlpha(c.a), share); };
  if (paint.grey > 0) {
    const float luma = 0.299f * c.r + 0.587f * c.g + 0.114f * c.b;
    towards(Lerp(Color{0.01f, 0.02f, 0.07f}, Color{0.72f, 0.75f, 0.88f}, luma), paint.grey);
  }
  if (paint.freeze > 0) towards({0.6f, 0.85f, 1}, paint.freeze);
  if (paint.flash > 0) towards({1, 1, 1}, paint.flash);
  c.a *= paint.fade;
  return c;
}

}  // namespace

void TextMesh::Build(const TextLayout& layout) {
  Fonts& fonts = Fonts::Get();
  ++fonts.counts.built;
  letters.clear();
  icons.clear();
  for (const PlacedGlyph& placed : layout.glyphs) {
    const TextSpan& span = layout.Spans()[placed.span];
    Quad quad{nullptr, {}, {}, placed.size, placed.character, span.colored, span.color};
    if (span.icon && !placed.face) {
      quad.texture = span.icon->texture;
      quad.uv = span.icon->uv;
      quad.area = {placed.x, placed.y, placed.width, placed.height};
      icons.push_back(quad);
      continue;
    }
    const DrawnGlyph& drawn = fonts.Drawn(*placed.face, placed.glyph);
    if (!drawn.page) continue;
    quad.texture = drawn.page;
    quad.uv = drawn.uv;
    // The glyph's area is in ems from the pen: an x of 0.1 at size 40 lies 4 units to its right.
    quad.area = {placed.x + drawn.area.x * placed.size, placed.y + drawn.area.y * placed.size,
                 drawn.area.width * placed.size, drawn.area.height * placed.size};
    letters.push_back(quad);
  }
  // DrawLayer needs the letters of one texture side by side. std::less orders unrelated pointers,
  // which a plain < does not guarantee.
  std::stable_sort(letters.begin(), letters.end(),
                   [](const Quad& a, const Quad& b) { return std::less<>()(a.texture, b.texture); });
}

void TextMesh::Draw(Batch& batch, const Affine& at, const TextPaint& paint, int shown,
                    const MaterialUse& material) const {
  if (paint.color.a * paint.fade <= 0) return;
  if (paint.shadowColor.a > 0) {
    DrawLayer(batch, at, paint, shown, material,
              {&paint.shadowColor, paint.shadowOffset, paint.outline, paint.shadowSoftness});
  }
  if (paint.outline > 0)
    DrawLayer(batch, at, paint, shown, material, {&paint.outlineColor, {}, paint.outline, 0});
  DrawLayer(batch, at, paint, shown, material, {nullptr, {}, 0, 0});

  // Icons keep their own colors and take only the paint's alpha. Their effects go along in the
  // vertices, while letters use those slots for growth and softness and so get theirs through
  // Affected.
  const uint32_t tint = Packed({1, 1, 1, paint.color.a * paint.fade});
  for (const Quad& icon : icons) {
    if (icon.character >= shown) continue;
    PutQuad(batch.Quads(1, icon.texture, {nullptr, nullptr, material.clip}), at, icon.area, icon.uv, tint,
            {paint.flash, paint.grey, paint.freeze, paint.glow});
  }
}

void TextMesh::DrawLayer(Batch& batch, const Affine& at, const TextPaint& paint, int shown,
                         const MaterialUse& material, const Layer& layer) const {
  for (size_t i = 0; i < letters.size();) {
    const Texture* page = letters[i].texture;
    size_t end = i;
    int count = 0;
    for (; end < letters.size() && letters[end].texture == page; ++end)
      count += letters[end].character < shown;
    // The count must follow the same test as the loop below, which fills exactly that many quads.
    // With none shown the pointer stays null and is never written to.
    Vertex* to = count > 0 ? batch.Quads(count, page, material) : nullptr;
    for (; i < end; ++i) {
      const Quad& letter = letters[i];
      if (letter.character >= shown) continue;
      Color color = letter.colored ? letter.color : paint.color;
      if (letter.colored) color.a *= paint.color.a;
      // Alphas multiply: a shadow of 0.5 under a letter of 0.5 gets 0.25, before the fade.
      if (layer.color) color = layer.color->WithAlpha(layer.color->a * color.a);
      const Rect area{letter.area.x + layer.offset.x * letter.size,
                      letter.area.y + layer.offset.y * letter.size, letter.area.width, letter.area.height};
      PutQuad(to, at, area, letter.uv, Packed(Affected(color, paint)),
              {layer.grow, layer.softness, 0, paint.glow});
      to += 4;
    }
  }
}

}  // namespace engine
