// Banners that announce what comes: a wave, a boss. They play when they are asked to, and take themselves
// away.
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/mask.h"

namespace game {

using engine::FadeGroup;
using engine::Frame;
using engine::Ref;

// A band across the screen that opens, blinks and closes.
class GameplayWarning : public engine::Component {
 public:
  bool playOnEnable = false;
  float playDelay = 0;
  Ref<FadeGroup> canvasGroup;  // the part that blinks
  Ref<Frame> redStripe;        // runs from begin to last meanwhile
  float begin = -400, last = 400;

  void Play();
  void Enabled() override;

 private:
  engine::Routine Announce();
  engine::RunningRoutine running;
};

// The boss warning: the band widens, the word slams down, the screen reddens, the music stops and comes back
// as the boss's.
class GameplayWarningBoss : public engine::Component {
 public:
  std::vector<Ref<engine::Image>> imgsThatDoFade;
  Ref<engine::Label> warningTxt;
  Ref<Frame> redStripe;
  float begin = -400, last = 400;
  Ref<engine::Mask> rectMask;
  Ref<engine::Image> gotHurtRedImg;  // its own red vignette, apart from the low-health one

  void Play2();
  void ResetToDefault();
  void Created() override;

 private:
  static constexpr float kSoft = 1500;  // edges so soft that nothing is seen
  engine::Routine Announce();
  void PlayBossMusic();
  float oriWidth = 0;
  std::vector<engine::Color> oriAlpha;
  engine::RunningRoutine running;
};

// Plays the banners on the battle's warning events.
class WarningsOfBattle : public engine::Component {
 public:
  Ref<GameplayWarning> normalWarning;
  Ref<GameplayWarningBoss> bossWarning;
  void Created() override;

 private:
  void ShowNormal() { normalWarning->Play(); }
  void ShowBoss() { bossWarning->Play2(); }
};

}  // namespace game
