/*
 * Builds a pose from shared skeleton data, moves it by keyed animations and draws it as one
 * textured quad for each visible slot. Advance runs the tracks, writes them into the pose through
 * Arrange and only then raises completions and keyed events. Draw and Bounds read the pose as
 * Arrange last left it. The pose has to be made before it is used; Play, Queue, SetSkin and the
 * bone and slot lookups see to that through Ready, which compares the skeleton's name with madeOf.
 */
#include "engine/skeleton/skeleton.h"

#include "engine/skeleton/skeletons.h"
#include "engine/value/log.h"

namespace engine {

DESCRIBE(Skeleton, skeleton, skin, animation, speed, clock, manual, color, black, pictures, materials,
         completed);

// Has no name and no timelines. Fade and QueueFade play it to mix a track out, and its empty name
// is what Playing then returns.
const Animation Skeleton::kNothing;

// --- Coming and going ---

void Skeleton::Make() {
  // Must be set before Restart: that may call Play, which calls Ready, and with a stale name Ready
  // would call Make again without end.
  madeOf = skeleton.name;
  // Dereferencing loads the data and yields a placeholder if that fails, so made is null only for
  // an empty name.
  made = skeleton ? &*skeleton : nullptr;
  Restart();
}

void Skeleton::Restart() {
  life = this;
  tracks = {};
  pose = {};
  if (!made) return;
  pose.Make(*made, skin.Empty() ? nullptr : made->FindSkin(skin));
  if (!animation.Empty()) Play(animation, {.loop = true});
}

void Skeleton::Enabled() {
  Ready();
  // If Ready had to make the pose, it has set life already. This restarts one whose data is
  // unchanged but whose life is new.
  if (!life) Restart();
  Skeletons::Made().Add(this);
}
void Skeleton::Disabled() {
  Skeletons::Get().Remove(this);
  tracks.seen = false;
}

void Skeleton::SetSkeleton(SkeletonRef to) {
  happened.Clear();
  completed.Clear();
  skeleton = to;
  // Has already asks the new data here. A name it lacks is dropped, or Restart would log an error
  // and play the missing animation.
  if (!Has(animation)) animation = {};
  Make();
}

void Skeleton::SetSkin(Name to) {
  Ready();
  const Skin* found = made && !to.Empty() ? made->FindSkin(to) : nullptr;
  if (made && !found && !to.Empty()) LogError(Describe() + " has no skin '" + to.Text() + "'");
  skin = found ? to : Name();
  if (made) pose.Dress(*made, found);
}

void Skeleton::ResetSlots() {
  for (Slot& slot : pose.slots) slot.color = {}, slot.hidden = false;
}

// --- Playing ---

const Animation& Skeleton::Find(Name wanted) {
  // Static, because track entries keep its address. Its length of 0 is what ends the entry at
  // once.
  static const Animation missing{.name = "missing"};
  Ready();
  const Animation* found = made ? made->FindAnimation(wanted) : nullptr;
  if (found) return *found;
  LogError(Describe() + " has no animation '" + wanted.Text() + "'");
  return missing;
}

TrackEntry& Skeleton::Play(Name wanted, const PlayOptions& options) {
  const Animation& found = Find(wanted);
  return Tracked().Play(&found, options, options.mix.value_or(made ? made->mix : 0));
}
TrackEntry& Skeleton::Queue(Name wanted, const PlayOptions& options) {
  const Animation& found = Find(wanted);
  return Tracked().Queue(&found, options, options.mix.value_or(made ? made->mix : 0));
}

// Reads the tracks directly instead of through Tracked, so that asking doesn't mark the pose as
// changed.
Name Skeleton::Playing(int track) {
  const TrackEntry* entry = tracks.Current(track);
  return entry ? entry->animation->name : Name();
}

float Skeleton::Length(Name wanted) const {
  const Animation* found = skeleton ? skeleton->FindAnimation(wanted) : nullptr;
  if (!found) LogError(Describe() + " has no animation '" + wanted.Text() + "'");
  return found ? found->length : 0;
}

void Skeleton::Advance(float seconds) {
  Ready();
  if (!made) return;
  std::vector<Tracks::Happening> all;
  tracks.Advance(seconds * speed, all);
  changed = true;
  Arrange();  // first, so that muzzles are where they belong when events tell to fire
  for (const Tracks::Happening& one : all) {
    // A happening without an event name reports the end of its entry or of one cycle.
    if (one.event.Empty()) {
      one.entry->Complete();
      completed.Raise(*one.entry);
    } else {
      happened.Raise({one.event, *one.entry});
    }
  }
}

void Skeleton::Arrange() {
  // The tracks are applied once for each change. Applying them again in the layout phase would
  // overwrite what code has set on bones since Advance; Place still has to run, to carry those
  // settings into the skeleton.
  if (std::exchange(changed, false)) tracks.Apply(pose);
  pose.Place();
}

Bone* Skeleton::FindBone(Name name) {
  Ready();
  const int found = made ? made->FindBone(name) : -1;
  return found < 0 ? nullptr : &pose.bones[found];
}
Slot* Skeleton::FindSlot(Name name) {
  Ready();
  const int found = made ? made->FindSlot(name) : -1;
  return found < 0 ? nullptr : &pose.slots[found];
}

// --- Drawing ---

void Skeleton::ReadAhead() const {
  if (!skeleton) return;
  for (const SlotData& slot : skeleton->slots) Pictures::ReadAhead(slot.region.picture.name);
}

// The picture that a slot shows, and where its middle lies in the skeleton.
Flat Skeleton::RegionIn(const Slot& slot, const Picture*& picture) const {
  const Region& region = *slot.region;
  const PictureRef& shown = slot.pictured ? slot.picture : region.picture;
  picture = nullptr;
  if (!slot.hidden && shown) {
    const PictureRef* other = pictures.Empty() ? nullptr : pictures.Find(shown.name.Text());
    // No replacement leaves the slot's own picture, while one that is present but empty hides it:
    // picture then stays null and callers skip the slot.
    if (!other) {
      picture = &*shown;
    } else if (*other) {
      picture = &**other;
    }
  } else if (!slot.hidden && region.plain) {
    picture = &Pictures::White();
  }
  return pose.bones[slot.data->bone].inSkeleton * Flat::Placed(region.place, region.angle, region.scale);
}

void Skeleton::Draw(Batch& batch) {
  const Affine& at = object->InWorld();
  const bool tinted = black.r > 0 || black.g > 0 || black.b > 0;
  MaterialProperties withBlack;
  if (tinted) {
    withBlack = own;
    withBlack.Set("_Black", black);
  }
  for (const int number : pose.order) {
    const Slot& slot = pose.slots[number];
    const Picture* picture;
    const Flat place = RegionIn(slot, picture);
    const Color shown = slot.Shown() * color;
    if (!picture || shown.a <= 0 || fade <= 0) continue;
    MaterialUse use = Use(picture);
    const MaterialRef* other = materials.Empty() ? nullptr : materials.Find(slot.data->material.Text());
    const MaterialRef fromData = slot.data->material;
    if (other) {
      use.material = other->Get();
    } else if (fromData) {
      use.material = fromData.Get();
    }
    if (tinted) {
      // A replacement or slot material keeps its own shader and merely receives _Black; the
      // built-in tint shader steps in where no material is set.
      if (!use.material) use.material = &Skeletons::Get().BlackTint();
      use.own = &withBlack;
    }
    // A picture of 100 by 50 with its pivot at (0.5, 0.5) gets the size (1, 0.5), so low is (-0.5,
    // -0.25) and high is (0.5, 0.25).
    const Vec2 size = picture->size * 0.01f, low = -(size * picture->pivot), high = low + size;
    const Rect& uv = picture->uv;
    const Vec2 corners[4] = {low, {high.x, low.y}, high, {low.x, high.y}};
    // In the order of the corners, with v turned over: the lower corners take uv.y + uv.height.
    const Vec2 places[4] = {
        {uv.x, uv.y + uv.height}, {uv.x + uv.width, uv.y + uv.height}, {uv.x + uv.width, uv.y}, {uv.x, uv.y}};
    const uint32_t packed = Packed(shown.WithAlpha(shown.a * fade));
    Vertex* to = batch.Quads(1, picture->texture, use);
    for (int i = 0; i < 4; ++i) {
      const Vec3 corner = at.Point(Vec3(place.Point(corners[i])));
      to[i] = {corner.x,
               corner.y,
               corner.z,
               places[i].x,
               places[i].y,
               packed,
               {flash, grey, freeze, slot.data->glow ? 1 : glow}};
    }
  }
}

Rect Skeleton::Bounds() const {
  const Affine& at = object->InWorld();
  Vec2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
  for (const Slot& slot : pose.slots) {
    const Picture* picture;
    const Flat place = RegionIn(slot, picture);
    if (!picture) continue;
    const Vec2 size = picture->size * 0.01f, corner = -(size * picture->pivot);
    for (const Vec2 share : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}}) {
      const Vec2 p = at.Point(place.Point(corner + size * share));
      low = {std::min(low.x, p.x), std::min(low.y, p.y)};
      high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
  }
  // Without a visible picture low is still infinite and above high, which gives an empty rectangle
  // instead of an infinite one.
  return low.x > high.x ? Rect{} : Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace engine
