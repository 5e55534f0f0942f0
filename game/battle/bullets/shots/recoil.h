// What guns do when they fire: kicks that ease back, and firing animations.
#pragma once

#include "engine/clip/clip_player.h"
#include "engine/tween/tweens.h"
#include "game/battle/bullets/shots/zedo_services.h"

namespace game {

// Recoil for every shot below it that has no recoil controller of its own. Kicks of one tick add up.
class MGRecoilController : public Component {
 public:
  Vec3 oriPos;  // where it rests, in its parent
  float recoilRecoverSpeed = 1;
  Ref<SceneObject> recoilContainer;  // itself, if none is set
  bool allowRecoil = true;           // as IAllowRecoil above says; used by MGRecoilController2

  void Recoil(Vec3 kick) { recoilDir += kick; }
  SceneObject& Container() { return recoilContainer ? *recoilContainer : *object; }
  void Created() override;
  void LateUpdate() override;

 protected:
  Vec3 recoilDir;
};

// Eases back only while the attack allows recoil.
class MGRecoilController2 : public MGRecoilController {
 public:
  float recoilUp = 0.05f;  // stored only

  void LateUpdate() override {
    if (allowRecoil || recoilDir != Vec3()) MGRecoilController::LateUpdate();
  }
};

// Plays one state on several ClipPlayers.
class MGSimpleAnimGroup : public Component {
 public:
  std::vector<Ref<engine::ClipPlayer>> anims;
  void Play(std::string state);
};

class MGAnimBase : public Component {
 public:
  bool loop = false;
  int loops = 0;            // how often Play repeats
  Ref<SceneObject> target;  // itself, if none is set

  void Play();
  virtual void Stop(bool) {}
  void Created() override;

 protected:
  virtual void PlayOnce();
  int loopsLeft = 0;
};

// A firing animation and a kick of one or two parts.
class MGAnimFire : public MGAnimBase {
 public:
  Ref<engine::ClipPlayer> anim;
  Ref<MGSimpleAnimGroup> animGroup;
  std::string animId, animFirePostfix = "_Fire";
  Vec3 from, to;
  float duration = 1, shotDelayMult = 1;
  Ref<SceneObject> targetSub;
  Vec3 fromSub, toSub;

  void Recoil();
  void Stop(bool kill) override;

 protected:
  void PlayOnce() override;

 private:
  void OnCompleteTween();
  engine::RunningTween main, sub;
  bool isPlaying = false;
};

}  // namespace game
