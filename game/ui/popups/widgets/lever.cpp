/*
 * Slides a lever's knob to the side of its state, and turns the stored sound, music and vibration
 * settings over. Each change is stored first, and then all three levers are set from what is
 * stored.
 */
#include "game/ui/popups/widgets/lever.h"

#include "engine/tween/tween.h"
#include "engine/ui/properties.h"
#include "game/core/util/motion.h"
#include "game/fx/sound_manager.h"

namespace game {

// Takes the off state, which is why Switch() can pass IsOn as it is: true comes in, IsOn becomes
// false, and the knob goes from 36 to -36.
void LeverButtonUI::Setup(bool isOff) {
  IsOn = !isOff;
  Show(IsOn);
}

void LeverButtonUI::Show(bool on) {
  const float x = on ? xBoundPos : -xBoundPos;
  // A lever that isn't awake gets its place without a slide.
  engine::Tween(core).To(engine::kAnchoredX, x, object->Awake() ? 0.15f : 0).InRealTime();
  if (borderSprites.size() == 2) borderImg->picture = borderSprites[on ? 0 : 1];
}

DESCRIBE(LeverButtonUI, core, xBoundPos, borderImg, borderSprites, btn, IsOn);

// --- Sounds, music, vibration ---

void SoundLevers::LoadDataInSound() {
  levelButtonUIs.at(0)->Setup(!SoundManager::GetSoundPref());
  levelButtonUIs.at(1)->Setup(!SoundManager::GetMusicPref());
  levelButtonUIs.at(2)->Setup(!VibrateManager::AllowVibrate());
}

void SoundLevers::TurnOffSound() {
  SoundManager::SetSoundPref(!SoundManager::GetSoundPref());
  LoadDataInSound();
}

void SoundLevers::TurnOffMusic() {
  SoundManager::SetMusicPref(!SoundManager::GetMusicPref());
  LoadDataInSound();
}

void SoundLevers::TurnOffVibrate() {
  VibrateManager::AllowVibrate() = !VibrateManager::AllowVibrate();
  LoadDataInSound();
}

}  // namespace game
