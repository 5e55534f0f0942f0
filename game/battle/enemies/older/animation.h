// The two ways in which enemies of the older generation play their skeletons.
#pragma once

#include "engine/skeleton/skeleton.h"

namespace game::older {

using engine::Name;
using engine::Ref;

// By track, for enemies that lay one animation over another.
class SkeletalAnimation : public engine::Component {
 public:
  struct How {
    bool loop = false;
    float timeScale = 1;
    int track = 0;
    bool setEmpty = false;  // the track is emptied after what does not loop
  };
  Ref<engine::Skeleton> skeleton;

  // Does nothing if the track already plays the animation, or the first of a list of one or two.
  void PlayAnim(Name anim, const How& how) { PlayAnim(std::vector{anim}, how); }
  void PlayAnim(std::vector<Name> anims, const How& how);
  void StopAnim() { cor.Stop(); }  // what is playing goes on, but what was to follow it never starts
  void ClearAllAnim() { skeleton->ClearAll(); }
  float GetAnimDuration(Name animName) const { return skeleton->Length(animName); }

 private:
  engine::Routine Play(std::vector<Name> anims, How how);
  engine::RunningRoutine cor;
};

// As states that follow each other on track 0: each one leads on to the next until one loops.
//
//   "EnemyAnimation": { "skeleton": "Body", "loops": ["hold"], "next": { "transform": "hold" } }
class EnemyAnimation : public engine::Component {
 public:
  Ref<engine::Skeleton> skeleton;
  std::vector<Name> loops;                     // beside "idle"
  engine::OrderedMap<std::string, Name> next;  // where none is named it is "idle"

  void PlayAnim(Name trigger) { Enter(trigger, std::nullopt); }
  void PlayInstance(Name state) { Enter(state, 0.f); }  // without mixing
  void SetBool(Name state, bool value) { PlayAnim(value ? state : Name("idle")); }
  float Length(Name state) const { return skeleton->Length(state); }

 private:
  void Enter(Name state, std::optional<float> mix);
  bool Loops(Name state) const;
};

}  // namespace game::older
