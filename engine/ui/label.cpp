/*
 * Turns a text and its style into a mesh and draws it, repeating a stage only when its input has
 * changed. Read shapes the words, Settle places them in the frame's area and Draw builds the mesh;
 * a stage that runs clears the flag of the one after it. Inputs are compared at each use, so a
 * field written directly shows up in the next drawing, while Changed is what makes the frame's
 * layout measure the label again.
 */
#include "engine/ui/label.h"

#include "engine/object/class_info.h"

namespace engine {

DESCRIBE(Label, text, style, size, color, outline, outlineColor, align, level, rich, wrap, overflow, smallest,
         shown);

namespace {
constexpr float kUnit = 0.01f;  // an interface unit in the world
constexpr float kWidestOutline = 0.15f;
}  // namespace

void Label::SetText(const Wording& to) {
  if (text == to) return;
  text = to;
  Changed();
}

void Label::SetSize(float to) {
  if (size == to) return;
  size = to;
  Changed();
}

void Label::Changed() {
  if (Frame* frame = Get<Frame>()) frame->Changed();
}

void Label::Created() {
  // A label without a frame has no layout to mark; it meets a new language through the round that
  // Read compares.
  if (Get<Frame>()) Texts::Get().changed.Add(this, &Label::Changed);
}

void Label::Enabled() {
  // readRound stays 0 until the first Read, so a label that was never measured marks nothing.
  if (readRound != 0 && readRound != Texts::Get().Round()) Changed();
}

TextLook Label::Look() const {
  const TextStyle& look = TextStyles::Find(style);
  // Shrink never starts below its own floor: a size of 20 with a smallest of 24 is shaped at 24.
  return {.size = overflow == Overflow::Shrink ? std::max(Size(), smallest) : Size(),
          .bold = look.bold,
          .rich = rich,
          .wrap = wrap,
          .align = align,
          .level = level,
          .overflow = overflow,
          .smallest = smallest,
          .lineSpacing = look.lineSpacing,
          .icons = &look.icons};
}

void Label::Read() const {
  const int round = Texts::Get().Round();
  const TextLook look = Look();
  // The round is compared as well because the same Wording gives other words in another language.
  if (isShaped && readRound == round && look == shaped && readText == text) return;
  readText = text;
  readRound = round;
  words = text.Now();
  shaped = look;
  layout.Shape(words, look);
  liked.clear();
  isShaped = true;
  isPlaced = false;
}

Rect Label::Area() const {
  Frame* frame = Get<Frame>();
  return frame ? frame->Area() : Rect{};
}

void Label::Settle() const {
  Read();
  const Rect area = Area();
  if (isPlaced && area == placedIn) return;
  placedIn = area;
  layout.Place(area, shaped);
  isPlaced = true;
  isBuilt = false;
}

Vec2 Label::PreferredSize(float width) {
  Read();
  // Without wrapping the width has no influence, so all requests share the cache entry for 0.
  if (!wrap) width = 0;
  for (const Liked& known : liked) {
    if (known.width == width) return known.size;
  }
  isPlaced = false;  // lines are broken anew for this
  // At most four sizes are kept: a fifth width empties the list first.
  if (liked.size() > 3) liked.clear();
  liked.push_back({width, layout.Measure(width, shaped)});
  return liked.back().size;
}

Rect Label::Bounds() const {
  Settle();
  const float around = shaped.size * GlyphField::kReach;
  const Rect& covered = layout.covered;
  const Vec2 corners[] = {{covered.x - around, covered.y - around},
                          {covered.x + covered.width + around, covered.y - around},
                          {covered.x + covered.width + around, covered.y + covered.height + around},
                          {covered.x - around, covered.y + covered.height + around}};
  // All four corners are transformed, since under a rotation any of them can be the outermost.
  const Affine& world = object->InWorld();
  Vec2 low = world.Point(corners[0] * kUnit), high = low;
  for (const Vec2 corner : corners) {
    const Vec2 at = world.Point(corner * kUnit);
    low = {std::min(low.x, at.x), std::min(low.y, at.y)};
    high = {std::max(high.x, at.x), std::max(high.y, at.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Label::Draw(Batch& batch) {
  Settle();
  if (!isBuilt) mesh.Build(layout);
  isBuilt = true;
  const TextStyle& look = TextStyles::Find(style);
  TextPaint paint{.color = color,
                  .outline = std::clamp(outline.value_or(look.outline), 0.f, kWidestOutline),
                  .outlineColor = outlineColor.value_or(look.outlineColor),
                  .shadowColor = look.shadowColor,
                  .shadowOffset = look.shadowOffset,
                  .shadowSoftness = look.shadowSoftness,
                  .fade = fade,
                  .flash = flash,
                  .grey = grey,
                  .freeze = freeze,
                  .glow = glow};
  Affine at = object->InWorld();
  // The mesh is in interface units, so the axes shrink by 100: a text 300 wide covers 3 world
  // units at scale 1.
  at.x = at.x * kUnit, at.y = at.y * kUnit;
  MaterialUse use = Use();
  if (!use.material) use.material = &Fonts::Get().LetterMaterial();
  // The small addend keeps a product that rounding left at 2.9999 from losing its third character.
  const int characters = shown >= 1 ? INT_MAX : static_cast<int>(shown * layout.Characters() + 0.001f);
  mesh.Draw(batch, at, paint, characters, use);
}

}  // namespace engine
