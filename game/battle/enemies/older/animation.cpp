/*
 * Plays animations in sequence on a skeleton, in two ways. SkeletalAnimation runs a routine that
 * starts each one and waits out its length, while EnemyAnimation plays a state and at once queues
 * its successors until one loops.
 */
#include "game/battle/enemies/older/animation.h"

namespace game::older {

DESCRIBE(SkeletalAnimation, skeleton, StopAnim, ClearAllAnim);
DESCRIBE(EnemyAnimation, skeleton, loops, next);

void SkeletalAnimation::PlayAnim(std::vector<Name> anims, const How& how) {
  // A request whose first animation already holds the track is dropped, so repeated calls do not
  // restart it.
  if (anims.empty() || anims.size() > 2 || skeleton->Playing(how.track) == anims[0]) return;
  cor = Run(Play(std::move(anims), how));
}

engine::Routine SkeletalAnimation::Play(std::vector<Name> anims, How how) {
  for (const Name& anim : anims) {
    skeleton->Play(anim, {.track = how.track, .loop = how.loop, .speed = how.timeScale});
    co_await engine::Seconds(GetAnimDuration(anim));
  }
  // What has taken the track meanwhile keeps it.
  if (!how.loop && how.setEmpty && skeleton->Playing(how.track) == anims.back()) skeleton->Fade(how.track);
}

bool EnemyAnimation::Loops(Name state) const {
  return state == "idle" || std::ranges::find(loops, state) != loops.end();
}

void EnemyAnimation::Enter(Name state, std::optional<float> mix) {
  skeleton->Play(state, {.loop = Loops(state), .mix = mix});
  // The bound ends chains that run in a circle: with two entries, at most three states are queued.
  for (int steps = 0; !Loops(state) && steps <= next.Size(); ++steps) {
    const Name* named = next.Find(state.Text());
    // Measured before state changes, as the successor waits for the present one to finish.
    const float length = Length(state);
    state = named ? *named : Name("idle");
    skeleton->Queue(state, {.loop = Loops(state), .delay = length});
  }
}

}  // namespace game::older
