// Layout groups (rows, columns and grids): they place their active child frames. Switched off, they leave
// everything where it is.
#pragma once

#include "engine/ui/layout.h"

namespace engine {

class ArrangerBase : public Component, public Arranger, public Measured {
 public:
  using Requires = Frame;
  Vec4 padding;                         // left, bottom, right, top
  Anchors align = Anchors::At({0, 1});  // where the children lie if there is room: "topLeft", "center"

  void Arrange(Frame& frame) final;

  void Enabled() override { Get<Frame>()->Changed(); }
  void Disabled() override;

 protected:
  virtual void Place(const std::vector<Frame*>& children, Vec2 size) = 0;
  std::vector<Frame*> Children() const;
  void Put(Frame& child, Vec2 upperLeft, Vec2 size, Vec2 outer) const;

 private:
  bool closing = false;
};

// One after another: a Row from the left, a Column from the top.
class Stack : public ArrangerBase {
 public:
  float spacing = 0;
  bool fits = false;      // each child gets the length it prefers; else it keeps its own
  bool fills = false;     // each child gets the line's full breadth
  bool reversed = false;  // the last one first

  void SetSpacing(float to);
  float PreferredWidth() override;
  float PreferredHeight(float width) override;

 protected:
  virtual bool IsUpright() const = 0;
  void Place(const std::vector<Frame*>& children, Vec2 size) override;

 private:
  Vec2 SizeOf(const Frame& child, Vec2 inner) const;
};
class Row : public Stack {
 public:
  bool IsUpright() const override { return false; }
};
class Column : public Stack {
 public:
  bool IsUpright() const override { return true; }
};

// Cells of one size, row after row.
class Grid : public ArrangerBase {
 public:
  Vec2 cell{100, 100}, spacing;
  int columns = 0;  // 0: as many as fit

  void SetCell(Vec2 to);
  void SetSpacing(Vec2 to);
  float PreferredWidth() override;
  float PreferredHeight(float width) override;

 protected:
  void Place(const std::vector<Frame*>& children, Vec2 size) override;

 private:
  int Columns(float width) const;
};

}  // namespace engine
