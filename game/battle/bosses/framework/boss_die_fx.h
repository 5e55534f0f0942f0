// The show of a dying boss: small explosions while it shakes, then a fall and the main explosion, or a flight
// away. At the end its visual root is hidden.
#pragma once

#include "engine/clip/clip_player.h"
#include "game/battle/bosses/framework/enemy_action.h"

namespace game::bosses {

class BossDieFX : public Component {
 public:
  Ref<SceneObject> parent;  // the visual root, which shakes and falls
  float scale = 1;          // of all explosions and their range

  // --- The skeleton ---
  Ref<Skeleton> anim;  // optional
  bool showDieAnim = true;
  Name startAnim, loopAnim;  // without either: "die"
  Name expAnim;              // at the main explosion
  float dieAnimSpeed = 0.255f;
  bool hideAnimOnDonePlaying = false;  // the root goes when expAnim ends, not after postExpDur

  // --- Small explosions ---
  Ref<SceneObject> miniExpFX;  // its scale is their size; none: 1
  float rangeEXP = 0, timeMiniExp = 0;
  bool fallWhileMiniExp = false;

  // --- The fall ---
  TemplateRef mainExpFX;  // begins with the fall, and should burst after preExpDur
  Vec3 moveTo;            // zero: four units down
  float preExpDur = 4, postExpDur = 2;

  // --- Or the flight ---
  bool isFlyAway = false;
  Ref<ClipPlayer> animator;  // optional
  std::string flyAwayAnim = "FlyAway";
  float flyAwayDuration = 5;

  SoundFxToPlay sfxSmallExplosion, sfxPrepareExplosion, sfxMainExplosion;
  SoundFxGroup sfxGroup;  // at the start
  Event<> onEnterShowFXEvents, onExplosion, onShowDoneEvents;

  void Created() override;
  virtual void Show();
  // The short show: no fall, no events, and the root stays.
  void ShowExpTutorial(engine::Callback<> onDone) { Run(EXPTutorial(std::move(onDone))); }

 private:
  Routine EXP();
  Routine EXPTutorial(engine::Callback<> onDone);
  Routine MiniExp();
  Routine FlyAway();
  Routine Fall();
  void BeginMainExplosion();
  void Explode();
  void HideRoot() { parent->SetActive(false); }

  bool hasExploded = false;
};

}  // namespace game::bosses
