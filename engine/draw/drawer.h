// Drawers: components that show something. What is drawn later lies above.
//
// Order: sorting layer, then order, then z (far ones first), then age. assets/sorting_layers.json lists the
// layers, lowest first: ["space", "default", "bullets"]. Without that file they lie as they are first named.
//
// Below a SortGroup (a canvas, a boss made of many pieces) the group has its place among the others, and
// inside it things lie by order, then as in the tree. A drawer or group below it that names a sorting layer
// of its own leaves the group and takes its place among the others: so a control rises above a dark layer.
#pragma once

#include "engine/draw/batch.h"
#include "engine/object/component.h"

namespace engine {

class Drawer : public Component {
 public:
  Drawer();
  ~Drawer() override;

  // Appends what it shows, in world coordinates. Called only while some camera sees its bounds.
  virtual void Draw(Batch& batch) = 0;
  // What it may cover in the world, for culling.
  virtual Rect Bounds() const = 0;
  // Called once after creation, to preload its pictures with Pictures::ReadAhead.
  virtual void ReadAhead() const {}

  Name sortingLayer;  // empty: of its group, or "default"
  int order = 0;
  MaterialRef material;
  MaterialProperties own;           // per-drawer overrides of material properties
  Vec4 Value(Name property) const;  // the effective value, overrides included
  // Effects of the standard shader, each 0 to 1; they cost no extra draw call.
  float flash = 0;   // towards white
  float freeze = 0;  // towards ice
  float glow = 0;    // additive blending

  bool Seen() const;         // visible to some camera in the last frame; also when headless
  int PictureOrder() const;  // its draw order in that frame: greater lies above; -1: not seen
  // Raised when Seen() changes, but not when the drawer is disabled. A newly enabled drawer starts unseen.
  Event<bool> seenChanged;

  // Inherited from UI groups above, which set these for all drawers below them, skeletons and particles too.
  float fade = 1;  // multiplies alpha; at 0 nothing is painted, but the drawer counts as seen
  float grey = 0;  // 0 colored, 1 grey
  const MaskArea* clip = nullptr;

 protected:
  // The picture to draw. An untextured area with a custom material gets UVs from 0 to 1, for its shader.
  const Picture& Shown(const PictureRef& picture) const {
    const Picture& shown = *picture;
    return shown.uv.x >= 0 || !material ? shown : Pictures::Area();
  }
  MaterialUse Use(const Picture* picture = nullptr) const {
    return {material.Get(), own.Empty() ? nullptr : &own, clip, picture};
  }

 private:
  friend class Stage;
  int place = 0;  // index in the stage's list
};

class SortGroup : public Component {
 public:
  SortGroup();
  ~SortGroup() override;
  Name sortingLayer;
  int order = 0;
};

}  // namespace engine
