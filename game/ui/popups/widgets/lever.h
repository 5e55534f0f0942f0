// The on/off lever of settings: a knob that slides, on a track that lights up.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/frame.h"

namespace game {

class LeverButtonUI : public engine::Component {
 public:
  engine::Ref<engine::Frame> core;  // the knob
  float xBoundPos = 36;             // how far it goes from the middle
  engine::Ref<engine::Image> borderImg;
  std::vector<engine::PictureRef> borderSprites;  // on, off
  engine::Ref<engine::Button> btn;                // whoever owns the lever listens to it
  bool IsOn = true;

  void Setup(bool isOff);
  void Switch() { Setup(IsOn); }
  void Switch(bool lastStatus) { Show(!lastStatus); }  // the look only

 private:
  void Show(bool on);
};

// The three levers of the settings, which a battle's pause has too. Their owner derives from it.
class SoundLevers {
 public:
  std::array<engine::Ref<LeverButtonUI>, 3> levelButtonUIs;  // sounds, music, vibration

  void LoadDataInSound();  // shows what is on
  void TurnOffSound();     // or on again, as the next two
  void TurnOffMusic();
  void TurnOffVibrate();
};

}  // namespace game
