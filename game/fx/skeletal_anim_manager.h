// Plays groups of animations on a skeleton. Which track an animation has, and whether it loops, is laid out
// once; a group then names what plays now, and tracks that it does not use fade out.
//
//   "SkeletalAnimManager": {
//     "trackAssetGroups": [
//       { "animConfigs": [{ "animAsset": "idle", "isLoop": true }, { "animAsset": "die" }] },
//       { "animConfigs": [{ "animAsset": "shoot" }] }],
//     "animIdle": { "animations": ["idle"] } }
//
//   manager->PlayAnimGroup(attack);    manager->DoIdle();
//
// It serves in the interface as well as in the world.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "game/core/util/random_utility.h"

namespace game {

using engine::Component;
using engine::Name;

struct AnimAssetGroupConfig {
  float timeScale = 1;
  std::vector<Name> animations;
};

// Animations with explicit tracks, for skeletons without a SkeletalAnimManager.
struct SingleSkeletalAnimConfig {
  Name anim;
  int trackIndex = 0;
  bool isLoop = false;
  std::vector<Name> rndAnims;  // one of them in place of `anim`, never the same twice in a row

  Name Pick() const;
  mutable MGProcRandom<Name> picker = {};
};
struct TessarSkeletalAnimStack {
  float timeScale = 1;
  std::vector<SingleSkeletalAnimConfig> animStack;
};
namespace SkeletonAnimationExtension {
// `addEmpty`: what does not loop fades out at its end.
void PlayAnimStack(engine::Skeleton& skeleton, const TessarSkeletalAnimStack& stack, bool addEmpty = false);
void ClearLoopAnimations(engine::Skeleton& skeleton, const TessarSkeletalAnimStack& stack);
void ClearAllLoopAnimations(engine::Skeleton& skeleton);  // all tracks
}  // namespace SkeletonAnimationExtension

enum class PlayAnimGroupMode { REPLACE, ADDITIVE };  // what becomes of tracks that a group does not use

class SkeletalAnimManager : public Component {
 public:
  struct AnimAssetConfig {
    Name animAsset;
    bool isLoop = false;
  };
  struct TrackAssetGroup {
    std::string name;  // a label for designers
    std::vector<AnimAssetConfig> animConfigs;
  };

  std::vector<TrackAssetGroup> trackAssetGroups;  // by track
  float defaultMixDuration = 0.2f;
  bool isAutoSetup = true;  // else its owner calls SetupAnimDict
  AnimAssetGroupConfig animIdle;

  // An empty group changes nothing. What already plays goes on.
  void PlayAnimGroup(const AnimAssetGroupConfig& group, PlayAnimGroupMode mode = PlayAnimGroupMode::REPLACE);
  void AppendAnim(const AnimAssetGroupConfig& group);  // after what plays now
  void DoIdle() { PlayAnimGroup(animIdle); }
  void ClearAll();
  void SetupAnimDict();  // reads the layout

  void Created() override {
    if (isAutoSetup) SetupAnimDict();
  }

 private:
  struct Place {
    int track;
    bool isLoop;
  };
  // Calls play(animation, place) for the first animation of each track that the group has.
  template <class Play>
  std::vector<bool> Each(const AnimAssetGroupConfig& group, Play play);

  engine::Ref<engine::Skeleton> skeleton;
  std::unordered_map<std::string, Place> places;  // by animation name; lookup only
  std::vector<bool> filled;                       // tracks that it has put something on
};

}  // namespace game
