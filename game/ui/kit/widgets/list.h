// A scrolling list or grid that stamps its rows from data and makes only the visible ones: "kit/list".
//
//   "Mails": { "extends": "kit/list", "empty": { "key": "mail-none" }, "row": { "extends": "ui/card", ... }
//   }
//
//   list->Show(mails.size(), {this, &Mailbox::Fill});      void Fill(kit::View row, int index)
//
// In a screen or a large dialog the list takes all free height; elsewhere its Frame sets the height.
//
// Rows are used again, so `fill` sets everything that differs between them. A row is as high as its template
// and shares the list's width with the other columns. It is named after its entry: "Row0", "Row1".
#pragma once

#include "engine/ui/cell_list.h"
#include "game/ui/kit/view.h"

namespace game::kit {

class List : public engine::Component {
 public:
  using Fill = engine::Callback<View, int>;

  engine::Ref<engine::CellList> cells;
  engine::Ref<engine::SceneObject> empty, offline;  // what stands in place of rows

  void Show(size_t count, Fill fill);  // from the top, and the rows move in
  void Refresh() { Refresh(Count()); }
  void Refresh(size_t count);  // the data has changed; the list stays where it was scrolled to
  void ShowWaiting() { ShowInstead(offline); }  // until the server has told; offline it can log in
  void ScrollTo(int index, bool atOnce = false) { cells->ScrollTo(index, atOnce); }
  int Count() const { return cells->Count(); }

  void Created() override;

 private:
  void ShowInstead(const engine::Ref<engine::SceneObject>& state);
  void SetRows(size_t count);
  void MoveRowsIn();

  Fill fill;
};

}  // namespace game::kit
