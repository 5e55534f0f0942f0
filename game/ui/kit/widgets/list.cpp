/*
 * Drives a CellList: it hands each row to `fill`, fits the cells to the width and swaps the rows
 * for a notice when there are none. Show stores `fill` before it sets the count, since rows are
 * filled through it. Refresh keeps the stored one, so Show has to come first.
 */
#include "game/ui/kit/widgets/list.h"

#include "engine/tween/tween.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/properties.h"

namespace game::kit {

using engine::FadeGroup;
using engine::Frame;
using engine::SceneObject;

void List::Created() {
  // Reads the member `fill` at each call, so this one listener also serves what a later Show
  // passes.
  cells->onFill.Add(this, [this](SceneObject* row, int index) {
    row->name = "Row" + std::to_string(index);
    fill(View(row), index);
  });
  // The cell width depends on the frame's, so a new size needs the same count set again.
  Get<Frame>()->resized.Add(this, [this] { SetRows(Count()); });
}

void List::Show(size_t count, Fill with) {
  fill = std::move(with);
  cells->Get<engine::ScrollView>()->ScrollTo({}, true);
  Refresh(count);
  MoveRowsIn();
}

void List::Refresh(size_t count) {
  if (count == 0) return ShowInstead(empty);
  for (const auto& state : {empty, offline}) state->SetActive(false);
  SetRows(count);
}

void List::ShowInstead(const engine::Ref<SceneObject>& state) {
  // Leaves a count of 0, so a Refresh without a count then shows `empty`; arriving data has to
  // bring its own count.
  SetRows(0);
  for (const auto& one : {empty, offline}) one->SetActive(one == state);
}

void List::SetRows(size_t count) {
  const float columns = static_cast<float>(cells->columns);
  const float width = cells->Get<Frame>()->Width() - cells->padding.x - cells->padding.z;
  // Shares out what padding and gaps leave: 320 wide with 3 columns and gaps of 10 gives (320 -
  // 20) / 3 = 100 each. The height stays the prototype's.
  cells->size = {(width - cells->spacing.x * (columns - 1)) / columns,
                 cells->prototype->Get<Frame>()->size.y};
  cells->SetCount(static_cast<int>(count));
}

void List::MoveRowsIn() {
  constexpr float kSeconds = 0.22f, kRowAfterRow = 0.035f;
  for (int index = 0; SceneObject* row = cells->CellOf(index); ++index) {
    // The whole-number division gives cells side by side the same delay: in 2 columns, index 4 and
    // 5 are both in row 2 and wait 0.07 seconds.
    const float delay = kRowAfterRow * static_cast<float>(index / cells->columns);
    FadeGroup& group = row->GetOrAdd<FadeGroup>();
    // Hides the row at once, without relying on the delayed tween for it.
    group.alpha = 0;
    engine::Tween(group).From(0.f).To(&FadeGroup::alpha, 1, kSeconds).Delay(delay).InRealTime();
    engine::Tween(row->Get<Frame>()).From(0.9f).To(engine::kZoom, 1, kSeconds).Delay(delay).InRealTime();
  }
}

DESCRIBE(List, cells, empty, offline);

}  // namespace game::kit
