/*
 * Keeps a pool of cells for the rows in view and hands them from index to index as the content
 * scrolls. ShowVisible turns the scroll offset into a half-open range of indices, frees the cells
 * that left it and fills the newcomers through onFill. SetCount sizes the content, and FillAgain
 * forgets which cell shows what, so that the whole view is filled anew.
 */
#include "engine/ui/cell_list.h"

#include "engine/object/world.h"

namespace engine {

DESCRIBE(CellList, cell, prototype, size, spacing, columns, padding, onFill, FillAgain);

void CellList::Created() {
  if (prototype) prototype->SetActive(false);
}

Vec2 CellList::PlaceOf(int index) const {
  const Vec2 place{static_cast<float>(index % columns), static_cast<float>(index / columns)};
  return Vec2{padding.x, padding.w} + place * (size + spacing);
}

void CellList::SetCount(int to) {
  count = std::max(0, to);
  const int rows = (count + columns - 1) / columns;
  // The gap below the last row is taken off: 10 items in 3 columns make 4 rows, and 120 high with
  // 10 between them they need 4 * 130 - 10 = 510, plus padding.
  const float height = padding.w + padding.y + static_cast<float>(rows) * (size.y + spacing.y) - spacing.y;
  Get<ScrollView>()->content->SetHeight(std::max(0.f, height));
  FillAgain();
}

void CellList::FillAgain() {
  // No real range starts at -1, so ShowVisible cannot take its early return.
  first = past = -1;
  for (Cell& one : cells) one.index = -1;
  ShowVisible();
}

SceneObject* CellList::CellOf(int index) const {
  for (const Cell& one : cells) {
    if (one.index == index) return one.object.Get();
  }
  return nullptr;
}

void CellList::ScrollTo(int index, bool atOnce) {
  ScrollView& view = *Get<ScrollView>();
  const float middle = PlaceOf(index).y + size.y / 2 - Get<Frame>()->Height() / 2;
  view.ScrollTo({0, middle}, atOnce);
  ShowVisible();
}

void CellList::ShowVisible() {
  ScrollView& view = *Get<ScrollView>();
  if (!view.content) return;
  const float from = view.Scrolled().y - padding.w, step = size.y + spacing.y;
  const auto row = [&](float y) { return static_cast<int>(std::floor(y / step)); };
  const int nowFirst = std::clamp(row(from) * columns, 0, count);
  // The row cut by the lower edge counts too: with steps of 130, scrolled by 300 in a view 600
  // high, rows 2 to 6 show, so past is 7 in one column.
  const int nowPast = std::clamp((row(from + Get<Frame>()->Height()) + 1) * columns, nowFirst, count);
  if (nowFirst == first && nowPast == past) return;
  first = nowFirst, past = nowPast;
  for (Cell& one : cells) {
    if (one.index < first || one.index >= past) one.index = -1;
  }
  for (int index = first; index < past; ++index) {
    if (CellOf(index)) continue;
    auto spare = std::find_if(cells.begin(), cells.end(), [](const Cell& one) { return one.index < 0; });
    if (spare == cells.end()) {
      const SceneObject& source = cell ? *cell : *prototype;
      cells.push_back({&Clone(source, {.parent = view.content->object, .active = true}), -1});
      spare = cells.end() - 1;
    }
    spare->index = index;
    SceneObject& object = *spare->object;
    object.SetActive(true);
    Frame& frame = *object.Get<Frame>();
    frame.SetAnchors(Anchors::At({0, 1}));
    frame.SetSize(size);
    const Vec2 place = PlaceOf(index);
    // The position is that of the pivot: in the middle of a 600 by 120 cell it adds 300 to the
    // right and 60 down.
    frame.SetAnchoredPosition(Vec2{place.x, -place.y} + Vec2{frame.pivot.x, frame.pivot.y - 1} * size);
    onFill.Raise(&object, index);
  }
  // Spares go dark only now, so a cell that was reused above is not switched off in between.
  for (const Cell& one : cells) {
    if (one.index < 0 && one.object) one.object->SetActive(false);
  }
}

}  // namespace engine
