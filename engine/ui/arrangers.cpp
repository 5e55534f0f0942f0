/*
 * Measures and places the child frames of rows, columns and grids. Arrange gathers the children
 * that count and hands them to Place, which works from the upper left corner and leaves it to Put
 * to turn that into positions from below. PreferredWidth and PreferredHeight tell how much room
 * the same children would like; in a Stack they share SizeOf with Place, so that measuring and
 * placing follow the same rules.
 */
#include "engine/ui/arrangers.h"

#include "engine/object/world.h"
#include "engine/ui/fitter.h"

namespace engine {

DESCRIBE(ArrangerBase, padding, align);
DESCRIBE(Stack, spacing, fits, fills, reversed, SetSpacing);
DESCRIBE(Row);
DESCRIBE(Column);
DESCRIBE(Grid, cell, spacing, columns);

// --- What they share ---

// What is not yet placed is, before it stays as it is.
void ArrangerBase::Disabled() {
  if (Objects().Closing() || !object->Awake()) return;
  // Arrange does nothing for a disabled arranger unless this is set, so it is up just while the
  // frame settles.
  closing = true;
  Get<Frame>()->Settle();
  closing = false;
}

std::vector<Frame*> ArrangerBase::Children() const {
  std::vector<Frame*> frames;
  for (const SceneObject* child : object->Children()) {
    const LayoutItem* item = child->Get<LayoutItem>();
    if (!child->IsActive() || (item && item->ignored)) continue;
    if (Frame* frame = child->Get<Frame>()) frames.push_back(frame);
  }
  return frames;
}

void ArrangerBase::Arrange(Frame& frame) {
  if (IsEnabled() || closing) Place(Children(), frame.Size());
}

void ArrangerBase::Put(Frame& child, Vec2 upperLeft, Vec2 size, Vec2 outer) const {
  // In an outer height of 100, a child 30 high and 10 from the top has its lower edge at 60.
  child.PlaceAt({upperLeft.x, outer.y - upperLeft.y - size.y}, size, outer);
}

// --- Rows and columns ---

void Stack::SetSpacing(float to) {
  if (spacing == to) return;
  spacing = to;
  Get<Frame>()->Changed();
}

Vec2 Stack::SizeOf(const Frame& child, Vec2 inner) const {
  const bool upright = IsUpright();
  Vec2 size = child.size;
  // The breadth comes first, because a column's preferred height depends on the width set here.
  // The fitter comes last and so has the final word.
  if (fills) (upright ? size.x : size.y) = upright ? inner.x : inner.y;
  if (fits && !upright) size.x = engine::PreferredWidth(*child.object);
  if (fits && upright) size.y = engine::PreferredHeight(*child.object, size.x);
  if (const SizeFitter* fitter = child.Get<SizeFitter>()) size = fitter->Fit(size);
  return size;
}

float Stack::PreferredWidth() {
  const bool upright = IsUpright();
  float width = 0;
  const std::vector<Frame*> children = Children();
  for (const Frame* child : children) {
    // The line's breadth isn't known yet, so each child's own preferred width stands in for it;
    // with `fills`, a column is then as wide as its widest child.
    const float own = SizeOf(*child, {engine::PreferredWidth(*child->object), 0}).x;
    width = upright ? std::max(width, own) : width + own;
  }
  if (!upright && !children.empty()) width += spacing * static_cast<float>(children.size() - 1);
  return width + padding.x + padding.z;
}

float Stack::PreferredHeight(float width) {
  const bool upright = IsUpright();
  float height = 0;
  const std::vector<Frame*> children = Children();
  for (const Frame* child : children) {
    const Vec2 inner{width - padding.x - padding.z,
                     fills && !upright ? engine::PreferredHeight(*child->object, 0) : 0};
    const float own = SizeOf(*child, inner).y;
    height = upright ? height + own : std::max(height, own);
  }
  if (upright && !children.empty()) height += spacing * static_cast<float>(children.size() - 1);
  return height + padding.y + padding.w;
}

void Stack::Place(const std::vector<Frame*>& children, Vec2 outer) {
  const bool upright = IsUpright();
  const Vec2 inner = outer - Vec2{padding.x + padding.z, padding.y + padding.w};
  std::vector<Vec2> sizes;
  float length = children.empty() ? 0 : spacing * static_cast<float>(children.size() - 1), shares = 0;
  for (const Frame* child : children) {
    sizes.push_back(SizeOf(*child, inner));
    float& own = upright ? sizes.back().y : sizes.back().x;
    if (const LayoutItem* item = child->Get<LayoutItem>(); item && item->share > 0) {
      shares += item->share;
      // Its size holds the share of the last layout, which must not count again.
      if (!fits) own = std::max(0.f, upright ? item->height : item->width);
    }
    length += own;
  }
  // What is left over, or, if negative, what is lacking.
  float left = (upright ? inner.y : inner.x) - length;
  // Shares divide the room left: 200 with shares 1 and 3 adds 50 and 150. Nothing then remains for
  // the alignment to move.
  if (shares > 0 && left > 0) {
    for (size_t i = 0; i < children.size(); ++i) {
      const LayoutItem* item = children[i]->Get<LayoutItem>();
      if (item) (upright ? sizes[i].y : sizes[i].x) += left * item->share / shares;
    }
    left = 0;
  }
  // Children that yield shrink in order, each down to 0 before the next gives way: lacking 50, the
  // first with 30 gives all of it and the second 20.
  for (size_t i = 0; i < children.size() && left < 0; ++i) {
    const LayoutItem* item = children[i]->Get<LayoutItem>();
    if (!item || !item->yields) continue;
    float& own = upright ? sizes[i].y : sizes[i].x;
    const float given = std::min(own, -left);
    own -= given, left += given;
  }
  // Alignment counts from below, places from above.
  const Vec2 share{align.min.x, 1 - align.min.y};
  // `left` is still negative if too little was yielded; centered children then stick out equally
  // at both ends, while those aligned to the start stick out at the far end only.
  float along = left * (upright ? share.y : share.x);
  for (size_t n = 0; n < children.size(); ++n) {
    // Only the order of placing turns round; `sizes` stays in the children's order.
    const size_t i = reversed ? children.size() - 1 - n : n;
    const Vec2 size = sizes[i];
    const Vec2 at =
        upright ? Vec2{(inner.x - size.x) * share.x, along} : Vec2{along, (inner.y - size.y) * share.y};
    Put(*children[i], at + Vec2{padding.x, padding.w}, size, outer);
    along += (upright ? size.y : size.x) + spacing;
  }
}

// --- Grids ---

void Grid::SetCell(Vec2 to) {
  cell = to;
  Get<Frame>()->Changed();
}
void Grid::SetSpacing(Vec2 to) {
  spacing = to;
  Get<Frame>()->Changed();
}

int Grid::Columns(float width) const {
  if (columns > 0) return columns;
  // The last column needs no gap after it, so one is added to the room: 320 wide with cells of 100
  // and spacing 10 gives 330 / 110 = 3. The small addend keeps rounding from making that 2. At
  // least 1 is returned, as callers divide by it.
  const float room = width - padding.x - padding.z + spacing.x;
  return std::max(1, static_cast<int>(room / std::max(1.f, cell.x + spacing.x) + 1e-3f));
}

float Grid::PreferredWidth() {
  // Without a set number of columns, the grid would like all its children in one row.
  const int count = columns > 0 ? columns : static_cast<int>(Children().size());
  return padding.x + padding.z + static_cast<float>(count) * (cell.x + spacing.x) -
         (count > 0 ? spacing.x : 0);
}

float Grid::PreferredHeight(float width) {
  // Rounds up: 7 children, 3 across, make (7 + 2) / 3 = 3 rows.
  const int across = Columns(width), rows = (static_cast<int>(Children().size()) + across - 1) / across;
  return padding.y + padding.w + static_cast<float>(rows) * (cell.y + spacing.y) - (rows > 0 ? spacing.y : 0);
}

void Grid::Place(const std::vector<Frame*>& children, Vec2 outer) {
  const int count = static_cast<int>(children.size()), across = Columns(outer.x);
  // With fewer children than columns only the cells in use are aligned, so 2 children in a grid of
  // 5 columns can still be centered.
  const int rows = (count + across - 1) / across, widest = std::min(across, count);
  const Vec2 step = cell + spacing;
  const Vec2 inner = outer - Vec2{padding.x + padding.z, padding.y + padding.w};
  const Vec2 used = Vec2{static_cast<float>(widest), static_cast<float>(rows)} * step - spacing;
  const Vec2 start = Vec2{padding.x, padding.w} + (inner - used) * Vec2{align.min.x, 1 - align.min.y};
  for (int i = 0; i < count; ++i) {
    // Child 4 with 3 across lands in column 1 of row 1, both counted from 0.
    const Vec2 place{static_cast<float>(i % across), static_cast<float>(i / across)};
    Put(*children[i], start + place * step, cell, outer);
  }
}

}  // namespace engine
