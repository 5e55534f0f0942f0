// One file of assets/sounds.
#pragma once

#include <future>

#include "engine/sound/mixer.h"
#include "engine/value/name.h"

namespace engine {

struct Clip {
  Name name;
  std::string path;
  float length = 0;        // seconds; 0 if it is broken, which is a silent clip
  double begins = -1000;   // when it was last begun
  int begun = 0;           // how often
  Mixer::Samples samples;  // once decoded, and only where there is a device
  std::future<void> decoding;

  Clip(Name name, std::string path);
  // Long ones are decoded on a thread and let go after use.
  bool Long() const { return length > 8; }
  // Decodes it if need be. False while that goes on, and for a broken clip, which gets its log line.
  bool Ready();

 private:
  void Decode();
  std::string fault;
};

}  // namespace engine
