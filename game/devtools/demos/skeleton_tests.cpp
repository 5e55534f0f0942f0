// Try a skeleton's animations, bones and slots from a template. The gallery's page "Skeleton tests" has them.
#include "engine/skeleton/skeleton.h"

namespace game::devtools {

using namespace engine;

// A name's place in the list is its track: mainAnim 0, attackAnim 1, expAnim 2, and subAttackAnim
// from 3 up. An empty name is skipped but keeps its number, so without attackAnim, expAnim still
// plays on track 2.
struct SkeletonAnimTest : Component {
  Name mainAnim, attackAnim, expAnim;
  std::vector<Name> subAttackAnim;

  void Start() override {
    std::vector<Name> byTrack{mainAnim, attackAnim, expAnim};
    byTrack.insert(byTrack.end(), subAttackAnim.begin(), subAttackAnim.end());
    for (int track = 0; track < std::ssize(byTrack); ++track) {
      if (!byTrack[track].Empty()) Get<Skeleton>()->Play(byTrack[track], {.track = track, .loop = true});
    }
  }
};
DESCRIBE(SkeletonAnimTest, mainAnim, attackAnim, expAnim, subAttackAnim);

// Hides a bone by scaling it to nothing, once at the start. A name the skeleton lacks changes
// nothing.
struct SkeletonDisableBoneTest : Component {
  Name boneName;

  void Start() override {
    if (Bone* bone = Get<Skeleton>()->FindBone(boneName)) bone->SetScale({0, 0});
  }
};
DESCRIBE(SkeletonDisableBoneTest, boneName);

// Gives one colour to the named slots at the start and passes over names that are not found.
struct SkeletonSlotColorTest : Component {
  std::vector<Name> slotNames;
  Color color;

  void Start() override {
    for (const Name& name : slotNames) {
      if (Slot* slot = Get<Skeleton>()->FindSlot(name)) slot->color = color;
    }
  }
};
DESCRIBE(SkeletonSlotColorTest, slotNames, color);

struct TestedAnimation {
  Name name;
  bool isLoop = false;
};
DESCRIBE(TestedAnimation, name, isLoop);

struct MinibossAnimationTester : Component {
  std::vector<TestedAnimation> anims;  // by track

  void Play() {
    Skeleton& skeleton = *Get<Skeleton>();
    for (int track = 0; track < std::ssize(anims); ++track) {
      const auto& [name, isLoop] = anims[track];
      // Whatever this track plays already goes on, and later entries keep their own tracks.
      if (name.Empty()) continue;
      skeleton.Play(name, {.track = track, .loop = isLoop});
      // A single run is followed by a fade of a quarter second, so its last pose does not stay on
      // the track. A loop has no end to fade after.
      if (!isLoop) skeleton.QueueFade(track, 0.25f);
    }
  }
};
DESCRIBE(MinibossAnimationTester, anims, Play);

}  // namespace game::devtools
