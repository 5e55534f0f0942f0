// The current pose of one skeleton: its bones and slots.
#pragma once

#include "engine/math/transform.h"
#include "engine/skeleton/skeleton_data.h"

namespace engine {

// A 2D affine transform: p -> x * p.x + y * p.y + origin.
struct Flat {
  Vec2 x{1, 0}, y{0, 1}, origin;
  static Flat Placed(Vec2 place, float angle, Vec2 scale);
  Vec2 Point(Vec2 p) const { return x * p.x + y * p.y + origin; }
  Vec2 Back(Vec2 p) const;  // the inverse of Point; 0 if the matrix is singular
  friend Flat operator*(const Flat& a, const Flat& b) {
    return {a.x * b.x.x + a.y * b.x.y, a.x * b.y.x + a.y * b.y.y, a.Point(b.origin)};
  }
};

// A bone. Values that code sets override all animations until Release.
class Bone {
 public:
  const BoneData* data;
  bool hidden = false;  // with its child bones and slots

  // In the skeleton, in world units.
  Vec2 Position() const { return ownPosition ? *ownPosition : inSkeleton.origin; }
  void SetPosition(Vec2 to) { ownPosition = to; }
  // In its parent bone.
  float Angle() const { return ownAngle ? *ownAngle : angle; }
  void SetAngle(float degrees) { ownAngle = degrees; }
  Vec2 Scale() const { return ownScale ? *ownScale : scale; }
  void SetScale(Vec2 to) { ownScale = to; }
  void Release() { ownPosition = {}, ownAngle = {}, ownScale = {}; }

  const Flat& InSkeleton() const { return inSkeleton; }

 private:
  friend struct Pose;
  friend class Tracks;
  friend class Skeleton;
  Vec2 place, scale;
  float angle;
  Flat inSkeleton;
  std::optional<Vec2> ownPosition, ownScale;
  std::optional<float> ownAngle;
};

class Slot {
 public:
  const SlotData* data;
  bool hidden = false;
  std::optional<Color> color;  // set by code, in place of the animated one

  Color Shown() const { return color ? *color : animated; }

 private:
  friend struct Pose;
  friend class Tracks;
  friend class Skeleton;
  Color animated;
  const Region* region;  // of the skin
  PictureRef picture;    // that an animation shows instead
  bool pictured = false;
};

struct Pose {
  std::vector<Bone> bones;
  std::vector<Slot> slots;
  std::vector<int> order;  // in which slots are drawn

  void Make(const SkeletonData& data, const Skin* skin);
  void Dress(const SkeletonData& data, const Skin* skin);
  void SetUp();  // resets animated values to the set-up pose
  void Place();  // computes the bones' transforms in skeleton space
};

}  // namespace engine
