/*
 * Builds a skeleton's pose and computes where its bones are. Make links bones and slots to their
 * data, then resets and places them. After any change to bone values, Place must run again to
 * bring the transforms up to date.
 */
#include "engine/skeleton/pose.h"

namespace engine {

Flat Flat::Placed(Vec2 place, float angle, Vec2 scale) {
  const Vec2 way = Direction(angle);
  return {way * scale.x, Vec2{-way.y, way.x} * scale.y, place};
}

Vec2 Flat::Back(Vec2 p) const {
  // The area is zero if an axis is, as for hidden bones. With x (2, 0), y (0, 4) and origin 0, the
  // point (6, 8) gives 24 / 8 = 3 and 16 / 8 = 2.
  const float area = Cross(x, y);
  if (area == 0) return {};
  const Vec2 from = p - origin;
  return {Cross(from, y) / area, Cross(x, from) / area};
}

void Pose::Make(const SkeletonData& data, const Skin* skin) {
  bones.assign(data.bones.size(), {});
  slots.assign(data.slots.size(), {});
  for (size_t i = 0; i < bones.size(); ++i) bones[i].data = &data.bones[i];
  Dress(data, skin);
  SetUp();
  Place();
}

// Slots point into `data` and `skin`, so both must outlive the pose or the next Dress.
void Pose::Dress(const SkeletonData& data, const Skin* skin) {
  for (size_t i = 0; i < slots.size(); ++i) {
    slots[i].data = &data.slots[i];
    slots[i].region = &data.slots[i].region;
  }
  if (!skin) return;
  for (const auto& [slot, region] : skin->regions) slots[slot].region = &region;
}

void Pose::SetUp() {
  for (Bone& bone : bones) {
    bone.place = bone.data->place;
    bone.angle = bone.data->angle;
    bone.scale = bone.data->scale;
  }
  order.resize(slots.size());
  for (size_t i = 0; i < slots.size(); ++i) {
    slots[i].animated = slots[i].data->color;
    slots[i].pictured = false;
    order[i] = static_cast<int>(i);
  }
}

void Pose::Place() {
  for (Bone& bone : bones) {
    // Parents must come before their children in `bones`, or this reads a transform from the
    // previous Place.
    const Flat parent = bone.data->parent < 0 ? Flat{} : bones[bone.data->parent].inSkeleton;
    const Vec2 place = bone.ownPosition ? parent.Back(*bone.ownPosition) : bone.place;
    float turned = bone.Angle();
    if (bone.data->looksAt >= 0) {
      const Vec2 to = parent.Back(bones[bone.data->looksAt].inSkeleton.origin) - place;
      // A target almost on the bone gives no usable direction, so the bone keeps its angle.
      if (LengthSquared(to) > 1e-8f) turned += AngleOf(to) - bone.data->forward;
    }
    // Zero scale collapses a hidden bone, and its children with it.
    bone.inSkeleton = parent * Flat::Placed(place, turned, bone.hidden ? Vec2{} : bone.Scale());
  }
}

}  // namespace engine
