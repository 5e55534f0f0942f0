// Drawers: components that show something. What is drawn later lies above.
//
// Order: sorting layer, then order, then z (far ones first), then age. Below a SortGroup (a canvas, a boss
// made of many pieces) the group has its place among the others, and inside it things lie as in the tree.
#pragma once

#include "engine/draw/batch.h"
#include "engine/object/component.h"

namespace engine {

class Drawer : public Component {
 public:
  // Appends what it shows, in world coordinates.
  virtual void Draw(Batch& batch) = 0;
  // What it may cover in the world, for culling.
  virtual Rect Bounds() const = 0;

  Name sortingLayer;  // empty: of its group, or the default one
  int order = 0;
  bool Seen() const { return seen; }  // by some camera, in the last picture; also without a window
  Event<bool> seenChanged;

  // What groups above hand down: the interface sets these for all drawers below it, skeletons and particles
  // too.
  float fade = 1;  // multiplies alpha
  float grey = 0;  // 0 coloured, 1 grey
  const Clip* clip = nullptr;

 protected:
  bool seen = false;
};

class SortGroup : public Component {
 public:
  Name sortingLayer;
  int order = 0;
};

}  // namespace engine
