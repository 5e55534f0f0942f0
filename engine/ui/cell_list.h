// A virtualized list in a scroll view: it makes cells only for what is visible.
//
//   list->onFill.Add(this, &Ranking::Fill);      void Fill(SceneObject* cell, int index)
//   list->SetCount(5000);
#pragma once

#include "engine/object/template.h"
#include "engine/ui/scroll_view.h"

namespace engine {

class CellList : public Component {
 public:
  using Requires = Frame;
  TemplateRef cell;            // what cells are copies of,
  Ref<SceneObject> prototype;  // or an object below the content, which is switched off
  Vec2 size{600, 120}, spacing;
  int columns = 1;
  Vec4 padding;  // left, bottom, right, top
  Event<SceneObject*, int> onFill;

  void SetCount(int to);
  int Count() const { return count; }
  void FillAgain();                      // raises onFill again, after the data has changed
  SceneObject* CellOf(int index) const;  // nullptr while it is out of sight
  void ScrollTo(int index, bool atOnce = false);

  void Created() override;
  void LateUpdate() override { ShowVisible(); }

 private:
  struct Cell {
    Ref<SceneObject> object;
    int index;  // -1: spare
  };
  void ShowVisible();
  Vec2 PlaceOf(int index) const;  // its upper left corner, downwards

  std::vector<Cell> cells;
  int count = 0, first = 0, past = 0;
};

}  // namespace engine
