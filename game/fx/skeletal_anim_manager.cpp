/*
 * Puts animations on a skeleton's tracks in two ways. The extension functions play a stack whose
 * entries carry their own track and loop flag. The manager turns its layout into a map from name
 * to track, in SetupAnimDict, and both PlayAnimGroup and AppendAnim look their groups up in it
 * through Each. `filled` marks the tracks the manager has used, so that a replacing group knows
 * which to fade. SetupAnimDict has to come first, as it also fetches the skeleton and sizes
 * `filled`.
 */
#include "game/fx/skeletal_anim_manager.h"

#include "engine/value/log.h"

namespace game {

using AnimAssetConfig = SkeletalAnimManager::AnimAssetConfig;
using TrackAssetGroup = SkeletalAnimManager::TrackAssetGroup;

DESCRIBE(AnimAssetGroupConfig, timeScale, animations);
DESCRIBE(SingleSkeletalAnimConfig, anim, trackIndex, isLoop, rndAnims);
DESCRIBE(TessarSkeletalAnimStack, timeScale, animStack);
DESCRIBE(AnimAssetConfig, animAsset, isLoop);
DESCRIBE(TrackAssetGroup, name, animConfigs);
DESCRIBE(SkeletalAnimManager, trackAssetGroups, defaultMixDuration, isAutoSetup, animIdle, DoIdle, ClearAll);

// The picker is a member, not a local, because it has to outlive the call to know its last pick;
// being mutable, it can be used from this const method.
Name SingleSkeletalAnimConfig::Pick() const {
  if (rndAnims.empty()) return anim;
  picker.array = rndAnims;
  return picker.GetRandomValue();
}

void SkeletonAnimationExtension::PlayAnimStack(engine::Skeleton& skeleton,
                                               const TessarSkeletalAnimStack& stack, bool addEmpty) {
  skeleton.speed = stack.timeScale;
  for (const SingleSkeletalAnimConfig& one : stack.animStack) {
    skeleton.Play(one.Pick(), {.track = one.trackIndex, .loop = one.isLoop});
    // The fade is queued behind the one-shot just started, so it does not cut that short. Looping
    // entries get none.
    if (!one.isLoop && addEmpty) skeleton.QueueFade(one.trackIndex, 0.25f);
  }
}

void SkeletonAnimationExtension::ClearLoopAnimations(engine::Skeleton& skeleton,
                                                     const TessarSkeletalAnimStack& stack) {
  skeleton.speed = 1;
  for (const SingleSkeletalAnimConfig& one : stack.animStack) {
    if (one.isLoop) skeleton.Fade(one.trackIndex, 0.25f);
  }
}

void SkeletonAnimationExtension::ClearAllLoopAnimations(engine::Skeleton& skeleton) {
  skeleton.speed = 1;
  skeleton.ClearAll();
}

void SkeletalAnimManager::SetupAnimDict() {
  skeleton = Get<engine::Skeleton>();
  places.clear();
  filled.assign(trackAssetGroups.size(), false);
  for (int track = 0; track < static_cast<int>(trackAssetGroups.size()); ++track) {
    for (const AnimAssetConfig& config : trackAssetGroups[track].animConfigs) {
      // A name that is listed twice keeps its first place, since try_emplace does not overwrite.
      if (!places.try_emplace(config.animAsset.Text(), Place{track, config.isLoop}).second)
        engine::LogError(Describe() + " has the animation " + config.animAsset.Text() + " on two tracks");
    }
  }
}

template <class Play>
std::vector<bool> SkeletalAnimManager::Each(const AnimAssetGroupConfig& group, Play play) {
  // With "idle" and "die" on track 0 and "shoot" on track 1, the group {die, idle, shoot} plays
  // "die" and "shoot". "idle" is passed over because its track is taken, as are names outside the
  // layout.
  std::vector<bool> used(filled.size(), false);
  for (const Name animation : group.animations) {
    const auto place = places.find(animation.Text());
    if (place == places.end() || used[place->second.track]) continue;
    used[place->second.track] = filled[place->second.track] = true;
    play(animation, place->second);
  }
  return used;
}

void SkeletalAnimManager::PlayAnimGroup(const AnimAssetGroupConfig& group, PlayAnimGroupMode mode) {
  if (group.animations.empty()) return;
  const std::vector<bool> used = Each(group, [this](Name animation, Place place) {
    // Each has marked the track as used before this return, so an animation that goes on is not
    // faded below either.
    if (skeleton->Playing(place.track) == animation) return;
    skeleton->Play(animation, {.track = place.track, .loop = place.isLoop});
    if (!place.isLoop) skeleton->QueueFade(place.track, defaultMixDuration);
  });
  skeleton->speed = group.timeScale;
  if (mode == PlayAnimGroupMode::ADDITIVE) return;
  for (int track = 0; track < static_cast<int>(filled.size()); ++track) {
    if (used[track] || !filled[track]) continue;
    // Cleared so that the next group does not fade this track again, unless something is put on it
    // in between.
    filled[track] = false;
    skeleton->Fade(track, defaultMixDuration);
  }
}

// Unlike PlayAnimGroup, this leaves the skeleton's speed and the tracks outside the group alone;
// the group's timeScale is not applied.
void SkeletalAnimManager::AppendAnim(const AnimAssetGroupConfig& group) {
  Each(group, [this](Name animation, Place place) {
    skeleton->Queue(animation, {.track = place.track, .loop = place.isLoop});
    if (!place.isLoop) skeleton->QueueFade(place.track, defaultMixDuration);
  });
}

void SkeletalAnimManager::ClearAll() {
  skeleton->speed = 1;
  skeleton->ClearAll();
}

}  // namespace game
