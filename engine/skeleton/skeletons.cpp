/*
 * Keeps the skeleton data loaded so far and drives the enabled skeletons and bone followers
 * through each tick. The animation phase advances those that aren't manual and raises their
 * events; the layout phase then arranges every enabled skeleton, manual ones included, before the
 * followers read its bones. Skeletons and followers enter and leave the lists as they are enabled
 * and disabled.
 */
#include "engine/skeleton/skeletons.h"

#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {

Skeletons& Skeletons::Made() { return Exists() ? Get() : App().Add<Skeletons>(); }

Skeletons::Skeletons() {
  App().On(Phase::Animation, Callback<>(this, &Skeletons::Animate));
  App().On(Phase::Layout, Callback<>(this, &Skeletons::Place));
  // The picture blends from _Black where it is dark to color where it is bright: 0.25 with color 1
  // and _Black 0.4 gives 0.25 + 0.75 * 0.4 = 0.55.
  Materials::DefineShader("black_tint", R"(
uniform vec4 _Black;
vec4 Shade(vec2 uv, vec4 color, vec4 effects) {
  vec4 c = Picture(uv);
  return Affected(vec4(c.rgb * color.rgb + (1.0 - c.rgb) * _Black.rgb, c.a * color.a), effects);
}
)");
  blackTint.shader = "black_tint";
}

const SkeletonData& Skeletons::Find(Name name) {
  Asset<SkeletonData>& data = known[name.Text()];
  if (data) return *data;
  try {
    data = LoadNow<SkeletonData>(name.Text());
  } catch (const std::exception& e) {
    LogError(e.what());
    // The placeholder is cached like real data, so a broken file is logged once and not read
    // again.
    data = std::make_shared<SkeletonData>(SkeletonData::Broken());
  }
  return *data;
}
const SkeletonData& SkeletonRef::operator*() const { return Skeletons::Made().Find(name); }

void Skeletons::Animate() {
  // Remove only nulls its place, so indices hold during the loop; the gaps are closed here, before
  // it starts.
  std::erase(skeletons, nullptr);
  for (size_t i = 0; i < skeletons.size(); ++i) {  // events may switch others on and off
    Skeleton* skeleton = skeletons[i];
    if (!skeleton || skeleton->manual) continue;
    skeleton->Advance(skeleton->clock == TimeKind::Game ? Time().delta : Clock::kTick);
  }
}

void Skeletons::Place() {
  for (Skeleton* skeleton : skeletons) {
    if (!skeleton) continue;
    skeleton->Arrange();
    skeleton->tracks.seen = true;
  }
  std::erase(followers, nullptr);
  for (BoneFollower* follower : followers) follower->Follow();
}

// --- Followers ---

DESCRIBE(BoneFollower, skeleton, bone, offset, turns, grows);

void BoneFollower::Enabled() {
  if (!skeleton) skeleton = object->GetAbove<Skeleton>();
  Skeletons::Made().Add(this);
}
void BoneFollower::Disabled() { Skeletons::Get().Remove(this); }

void BoneFollower::Follow() {
  const Bone* followed = skeleton ? skeleton->FindBone(bone) : nullptr;
  if (!followed) return;
  const Flat& at = followed->InSkeleton();
  const Vec2 place = at.origin + offset;
  const float angle = AngleOf(at.x);
  const SceneObject& carrier = *skeleton->object;
  // A direct child can take the bone's place as its own position and keep its z; others go through
  // the world.
  if (object->Parent() == &carrier) {
    object->SetPosition({place, object->Position().z});
    if (turns) object->SetAngle(angle);
  } else {
    object->SetWorldPosition(carrier.ToWorld(place));
    if (turns) object->SetWorldRotation(carrier.WorldRotation() * Quat::Angle(angle));
  }
  // The lengths of the bone's axes are its scale: an axis of (0, 2) gives 2.
  if (grows) object->SetScale({Length(at.x), Length(at.y), 1});
}

}  // namespace engine
