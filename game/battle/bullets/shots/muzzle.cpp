// What is seen and heard of a shot at its muzzle.
#include "engine/tween/tween.h"
#include "game/battle/bullets/shots/recoil.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"
#include "game/core/util/effects.h"
#include "game/fx/sound_manager.h"

namespace game {

void ZedoBaseShot::InitMuzzle() {
  // A flash that is already set wins over the template, so a second call makes no second one.
  if (muzzleFlash || !templateMuzzleFlash) return;
  SceneObject* const parent = muzzleContainer ? muzzleContainer.Get() : object;
  SceneObject& made = engine::Clone(*templateMuzzleFlash,
                                    {.parent = parent, .position = Vec3(), .angle = 0.f, .active = false});
  muzzleFlash = made.GetBelow<engine::Effect>(true);
}

void ZedoBaseShot::PlayFx() {
  ParticleSystemExtension::PlayIfExisted(muzzleFlash.Get());
  for (const Ref<engine::Effect>& effect : muzzleFlashSubs)
    ParticleSystemExtension::PlayIfExisted(effect.Get());
  PlaySound();
  // Either the controller collects the kick and eases it back in its LateUpdate, or a single tween
  // moves the container. The tween is left out where each bullet has its own effects, since it
  // would start anew with every bullet.
  if (recoilCtrl && recoilDistance != 0) {
    if (!recoilOneTimeUseTween) {
      recoilCtrl->Recoil(object->Up() * recoilDistance);
    } else if (!eachBulletHasFx) {
      SceneObject& container = recoilCtrl->Container();
      const Vec3 to = container.WorldPosition() + container.Up() * recoilDistance;
      engine::Tween(container).InWorld().MoveTo(to, recoilTweenTime).Ease(engine::Ease::OutBack);
    }
  }
  if (tBarrel) {
    BarrelRecoil();
  } else if (animFire) {
    animFire->Recoil();
  }
  if (anim && !firingAnim.empty()) anim->Play(firingAnim);
}

// The first source that is set wins: the list, the single clip, then the shot's own audio. Only
// the last keeps a minimum gap: with 0.1, a shot at 1.00 sounds, one at 1.05 is silent and one at
// 1.15 sounds again.
void ZedoBaseShot::PlaySound() {
  if (!shotAudioClips.empty()) {
    SoundManager::PlaySoundFx(shotAudioClips);
  } else if (!shotAudioClip.Empty()) {
    SoundManager::PlaySoundFx(shotAudioClip);
  } else if (shotAudio && engine::Time().time >= audioUntil) {
    shotAudio->Play();
    audioUntil = engine::Time().time + shotAudioMinGap;
  }
}

void ZedoBaseShot::BarrelRecoil() {
  // Jumps from the rest position and not from where the barrel is now, so fast shots don't push it
  // further and further.
  tBarrel->SetPosition(barrelOriPos + barrelRecoilDir);
  engine::Tween(tBarrel).MoveTo(barrelOriPos, barrelRecoilDur);
}

}  // namespace game
