// Sounds as battle objects carry them in their data, and components that play them.
//
//   "sfxDie": "EnemyDie"
//   "sfxDie": { "randomSounds": ["Hit", "Hit1"], "volume": 0.8, "delayDuplicate": 0.1, "delay": 0.2 }
//
//   sfxDie.PlaySound();       goes on if its owner ends meanwhile
#pragma once

#include "game/fx/sound_manager.h"

namespace game {

struct SoundFxToPlay {
  Name sound;
  std::vector<Name> randomSounds;  // a random one, in place of `sound`
  float volume = 1;
  float delayDuplicate = 0.25f;  // minimum seconds between two plays of the same clip, by anyone
  float delay = 0;

  void PlaySound() const;
};

struct SoundFxGroup {
  std::vector<SoundFxToPlay> sounds;
  void PlaySounds() const {
    for (const SoundFxToPlay& sound : sounds) sound.PlaySound();
  }
};

// Played by number, for what data binds: animation events, buttons.
class SfxPlayer : public engine::Component {
 public:
  std::vector<SoundFxToPlay> sounds;
  void PlaySound(int index) {
    if (index >= 0 && index < static_cast<int>(sounds.size())) sounds[index].PlaySound();
  }
};

// Keeps a sound with its object, for whoever ends it to play.
class SoundClip : public engine::Component {
 public:
  Name audioDie;
};

class KtPlaySfxWhenEnable : public engine::Component {
 public:
  Name sfx;
  float volume = 1;
  int counter = 1;  // how often, one after the other
  float delay = 0;
  void Enabled() override { Run(Play()); }

 private:
  Routine Play();
};

}  // namespace game

template <>
struct engine::Value<game::SoundFxToPlay> : PlainValue<game::SoundFxToPlay> {
  static void Read(game::SoundFxToPlay& to, const Json& from, Reading& reading);  // a name, or a full object
  static Json Write(const game::SoundFxToPlay& from);
};
