/*
 * Lays frames out lazily. Changes mark frames and raise a shared count; the next read calls
 * Settle, which places the topmost changed frame on the way to the root and works down from there.
 * Place resolves anchors, size and pivot against the parent's drawn size, adopts moves made
 * directly on the object, and then moves the object. Setters such as SetAnchors settle and adopt
 * those moves first, so that they write over current numbers.
 */
#include "engine/ui/frame.h"

#include "engine/object/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/fitter.h"
#include "engine/ui/layout.h"

namespace engine {

DESCRIBE(Frame, anchors, pivot, position, size, margins, laidAt, resized, Changed);

constexpr float kUnits = 100;  // interface units in one world unit

namespace {
// While frames are placed, reading a place gives what is known so far.
bool placing = false;
// While this lives, Settle returns at once, so an arranger can read sizes without starting a
// layout inside the layout. The flag also falls when an exception leaves the scope.
struct Placing {
  Placing() { placing = true; }
  ~Placing() { placing = false; }
};
}  // namespace

// --- What has changed ---

void Frame::Created() { object->placer = this; }
void Frame::Destroyed() { object->placer = nullptr; }

void Frame::Enabled() {
  Mark();
  if (Frame* parent = Parent(); parent && parent->DependsOnChildren()) parent->Changed();
}
void Frame::Disabled() {
  if (Objects().Closing()) return;
  if (Frame* parent = Parent(); parent && parent->DependsOnChildren()) parent->Changed();
}

void Frame::Mark() {
  changed = true;
  object->PlaceLater();
  Layout& layout = Layouts();
  // A higher count makes the settledAt of other frames stale too, so their next read searches for
  // changes again.
  ++layout.marks;
  if (object->Awake()) layout.changed.push_back(this);
}

void Frame::Changed() {
  Mark();
  // Goes up only as long as each parent takes its size or arrangement from its children; the first
  // that does not ends the chain.
  for (Frame* at = Parent(); at && at->DependsOnChildren(); at = at->Parent()) at->Mark();
}

bool Frame::DependsOnChildren() const { return object->Get<Arranger>() || object->Get<SizeFitter>(); }

void Frame::ChildrenChanged() {
  if (DependsOnChildren()) Changed();
}

void Frame::ParentChanged(KeepPlace keep) {
  // Place will then work out size and position from where the object stands, instead of moving the
  // object to them.
  keepsPlace = keep == KeepPlace::World;
  Mark();
}

// --- Laying out ---

Frame* Frame::TopmostChanged() {
  Frame* top = nullptr;
  Frame* root = this;
  for (SceneObject* at = object; at; at = at->Parent()) {
    Frame* frame = at->Get<Frame>();
    if (!frame) continue;
    root = frame;
    // Overwritten on the way up, so the highest changed frame remains.
    if (frame->changed) top = frame;
  }
  if (Canvas* canvas = root->Get<Canvas>(); canvas && canvas->FillView(*root)) top = root;
  return top;
}

void Frame::Settle() {
  if (placing) return;
  const Layout& layout = Layouts();
  if (layout.atRest && settledAt == layout.marks) return;
  // Place goes down only into children that changed or whose parent was resized or got another
  // pivot. A changed frame below an unchanged one is thus found in a later round of the loop.
  const Placing now;
  while (Frame* top = TopmostChanged()) top->Place();
  settledAt = layout.marks;
}

void Frame::Place() {
  changed = false;
  ++Layouts().placed;
  const Frame* parent = Parent();
  const Vec2 outer = parent ? parent->drawn : Vec2{};
  // With a parent drawn 720 wide, anchors from 0 to 1 span 720, and a size of -40 is drawn as 680.
  const Vec2 span = (anchors.max - anchors.min) * outer;
  TakeMargins();
  const Vec2 at = object->Position().XY();
  const bool isPlaced =
      keepsPlace || (isNew && at != laidAt.value_or(Vec2{}));  // somebody said where it goes
  if (!isNew) TakeMoves();
  // The drawn size survives the new parent: 200 drawn over a span of 500 becomes a size of -300.
  if (keepsPlace) size = drawn - span;
  // The fitter works on drawn sizes, so the span is added for it and taken off again.
  if (SizeFitter* fitter = Get<SizeFitter>()) size = fitter->Fit(size + span) - span;
  const bool resizes = drawn != size + span;
  // Children hang from this frame's pivot, so a new pivot shifts them even at the same size.
  const bool all = resizes || drawnPivot != pivot;
  drawn = size + span;
  drawnPivot = pivot;
  // In a parent 720 wide with its pivot in the middle, anchors at the right edge give 720 * (1 -
  // 0.5) = 360.
  if (parent) hangsAt = outer * (anchors.min + (anchors.max - anchors.min) * pivot - parent->pivot);
  // Needs the new hangsAt: an object at 3 world units with hangsAt 100 gets position 200.
  if (isPlaced) position = at * kUnits - hangsAt;
  keepsPlace = isNew = false;
  MoveObject();
  if (resizes && (resized.Count() > 0 || !resized.bound.empty())) Layouts().resized.push_back(this);
  PlaceChildren(all);
}

void Frame::PlaceChildren(bool all) {
  // Comes first, because PlaceAt marks the children that the loop below then places.
  for (Arranger* arranger : object->GetAll<Arranger>()) arranger->Arrange(*this);
  for (SceneObject* child : object->Children()) {
    Frame* frame = child->Get<Frame>();
    if (!frame || !(all || frame->changed)) continue;
    if (child->IsActive()) {
      frame->Place();
    } else {
      frame->changed = true;  // until it wakes or somebody asks
      child->PlaceLater();
    }
  }
}

void Frame::PlaceAt(Vec2 lowerLeft, Vec2 drawnSize, Vec2 parentSize) {
  TakeMargins();
  const Anchors upperLeft = Anchors::At({0, 1});
  // From the lower left corner to the upper left anchor: a child 50 high at 100 in a parent 500
  // high, pivot in the middle, gets 100 + 25 - 500 = -375.
  const Vec2 from = lowerLeft + pivot * drawnSize - Vec2{0, parentSize.y};
  const Vec2 at = object->Position().XY();
  // An unchanged place leaves the child unmarked, so arranging again does not lay out its subtree.
  if (laidAt == at && !changed && anchors == upperLeft && size == drawnSize && position == from) return;
  anchors = upperLeft;
  size = drawnSize;
  position = from;
  // Discards a move made on the object: TakeMoves will find no difference to adopt.
  laidAt = at;
  changed = true;
  keepsPlace = false;
}

void Frame::TakeMargins() {
  if (!margins) return;
  const Vec4 m = *margins;
  margins.reset();
  // Left 10 and right 30 with the pivot in the middle give size -40 and position 5 - 15 = -10. An
  // axis that is not stretched keeps its numbers.
  if (anchors.min.x != anchors.max.x) size.x = -m.x - m.z, position.x = m.x * (1 - pivot.x) - m.z * pivot.x;
  if (anchors.min.y != anchors.max.y) size.y = -m.y - m.w, position.y = m.y * (1 - pivot.y) - m.w * pivot.y;
}

void Frame::TakeMoves() {
  const Vec2 at = object->Position().XY();
  if (!laidAt || at == *laidAt) return;
  position += (at - *laidAt) * kUnits;
  laidAt = at;
}

void Frame::MoveObject() {
  const Vec3 at = object->Position();
  laidAt = (hangsAt + position) / kUnits;
  if (at.XY() != *laidAt) object->SetPosition({*laidAt, at.z});
}

// --- Reading and writing ---

void Frame::SetSize(Vec2 to) {
  Settle();
  // The span stays out of it: size -40 drawn as 680 and asked to be 600 becomes -120, and 720 -
  // 120 is 600.
  SetSizeBeyondAnchors(size + to - drawn);
}

void Frame::SetSizeBeyondAnchors(Vec2 to) {
  TakeMargins();
  if (size == to) return;
  size = to;
  Changed();
}

Vec2 Frame::AnchoredPosition() {
  Settle();
  TakeMoves();
  return position;
}

// Moving a frame changes nothing else, so its object moves at once.
void Frame::SetAnchoredPosition(Vec2 to) {
  Settle();
  TakeMoves();
  position = to;
  const Placing now;
  MoveObject();
}

void Frame::SetOffsets(Vec2 lower, Vec2 upper) {
  SetSizeBeyondAnchors(upper - lower);
  SetAnchoredPosition(lower + pivot * (upper - lower));
}

void Frame::SetAnchors(const Anchors& to) {
  Settle();
  TakeMoves();
  if (anchors == to) return;
  anchors = to;
  Changed();
}

void Frame::SetPivot(Vec2 to) {
  Settle();
  TakeMoves();
  if (pivot == to) return;
  pivot = to;
  Changed();
}

Rect Frame::LocalArea() {
  const Rect area = Area();
  return {area.x / kUnits, area.y / kUnits, area.width / kUnits, area.height / kUnits};
}

std::array<Vec3, 4> Frame::Corners() {
  const Rect area = LocalArea();
  const Affine& place = object->InWorld();
  return {place.Point(Vec3(area.Min())), place.Point(Vec3(area.Max().x, area.y)),
          place.Point(Vec3(area.Max())), place.Point(Vec3(area.x, area.Max().y))};
}

Rect Frame::WorldArea() {
  const std::array<Vec3, 4> corners = Corners();
  Vec2 min = corners[0].XY(), max = min;
  for (const Vec3 corner : corners) {
    min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
    max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
  }
  return {min.x, min.y, max.x - min.x, max.y - min.y};
}

bool Frame::Contains(Vec2 inWorld) {
  for (const SceneObject* at = object; at; at = at->Parent()) {
    if (!at->placer || at->placer->zoom == 1) continue;
    const Vec2 center = at->WorldPosition().XY();
    // Moves the point with each zoom on the way up, about that object's place: at zoom 1.5 a point
    // 2 units away goes to 3. The test then comes out as it would without the zoom.
    inWorld = center + (inWorld - center) * at->placer->zoom;
  }
  return LocalArea().Contains(object->ToLocal(Vec3(inWorld)).XY());
}

}  // namespace engine
