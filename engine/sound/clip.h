// A sound of assets/sounds: NAME.ogg. One that is heard often has more takes, NAME_2.ogg and so on, and each
// time chance plays one of them.
#pragma once

#include "engine/sound/mixer.h"
#include "engine/value/name.h"

namespace engine {

struct Clip {
  Name name;
  std::string path;
  float length = 0;                   // seconds; 0 if it is broken, which is a silent clip
  double begins = -1000;              // when it last started playing
  int begun = 0;                      // play count
  std::vector<Mixer::Samples> takes;  // once decoded, and only where there is a device

  Clip(Name name, std::string path);
  bool IsMusic() const { return length > 8; }  // decoded while it plays
  void Prepare();                              // decodes what is no music
  // Gives the channel, or -1. What can't be played is logged once.
  int Play(Mixer& mixer, bool loop, float gain);

 private:
  void Break(const std::string& fault);
};

}  // namespace engine
