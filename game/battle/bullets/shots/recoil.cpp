/*
 * Moves the parts of a gun when it fires. A controller gives itself to the shots below it when it
 * is created; they hand it kicks, which its LateUpdate applies and then eases away. MGAnimFire
 * instead plays clips and tweens its parts from one position to another, and repeats itself
 * through the end of its main tween.
 */
#include "game/battle/bullets/shots/recoil.h"

#include "engine/tween/tween.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"

namespace game {

DESCRIBE(MGRecoilController, oriPos, recoilRecoverSpeed, recoilContainer);
DESCRIBE(MGRecoilController2, recoilUp);
DESCRIBE(MGSimpleAnimGroup, anims, Play);
DESCRIBE(MGAnimBase, loop, loops, target, Play, Stop);
DESCRIBE(MGAnimFire, anim, animGroup, animId, animFirePostfix, from, to, duration, shotDelayMult, targetSub,
         fromSub, toSub, Recoil);

void MGRecoilController::Created() {
  for (ZedoBaseShot* shot : object->AllBelow<ZedoBaseShot>(true)) {
    if (!shot->recoilCtrl) shot->recoilCtrl = this;
  }
}

void MGRecoilController::LateUpdate() {
  SceneObject& container = Container();
  if (recoilDir != Vec3()) {
    // The kick is taken and cleared in one go, so it counts once; easing back starts in the next
    // tick without a kick.
    container.SetWorldPosition(container.WorldPosition() + std::exchange(recoilDir, {}));
  } else if (container.Position() != oriPos) {
    container.SetPosition(
        Lerp(container.Position(), oriPos, engine::Clamp01(engine::Time().delta * recoilRecoverSpeed)));
  }
}

void MGSimpleAnimGroup::Play(std::string state) {
  for (const Ref<engine::ClipPlayer>& player : anims) {
    if (player) player->Play(state);
  }
}

void MGAnimBase::Created() {
  if (!target) target = object;
}
void MGAnimBase::Play() {
  loopsLeft = loops;
  PlayOnce();
}
void MGAnimBase::PlayOnce() {
  // With loops at 2 it plays twice, with 0 once. A negative count is not reduced, so it goes on
  // until it is stopped.
  if (loopsLeft > 0) --loopsLeft;
}

void MGAnimFire::PlayOnce() {
  MGAnimBase::PlayOnce();
  // Ends the running tweens first; Stop also clears isPlaying, so that is set after it.
  Stop(true);
  isPlaying = true;
  Recoil();
}

void MGAnimFire::Recoil() {
  if (anim && !animId.empty()) anim->Play(animId + animFirePostfix);
  if (animGroup) animGroup->Play(animId + animFirePostfix);
  const float seconds = duration * shotDelayMult;
  if (to != from) {
    target->SetPosition(from);
    // Only this tween leads to a repeat, so equal `from` and `to` play once.
    main = engine::Tween(target).MoveTo(to, seconds).OnEnd(this, &MGAnimFire::OnCompleteTween);
  }
  if (!targetSub) return;
  targetSub->SetPosition(fromSub);
  sub = engine::Tween(targetSub).MoveTo(toSub, seconds);
}

void MGAnimFire::OnCompleteTween() {
  // A shot calls Recoil directly and leaves isPlaying alone, so its kick does not start a loop.
  if ((loop || loopsLeft != 0) && isPlaying) PlayOnce();
}
void MGAnimFire::Stop(bool kill) {
  if (kill) main.End(), sub.End();
  isPlaying = false;
}

}  // namespace game
