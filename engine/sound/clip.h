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
  double begins = -1000;   // when it last started playing
  int begun = 0;           // play count
  Mixer::Samples samples;  // once decoded, and only where there is a device

  Clip(Name name, std::string path);
  // Long clips are decoded on a thread and freed after use.
  bool Long() const { return length > 8; }
  // Decodes the clip if need be. False while decoding, and for a broken clip, which is logged.
  bool Ready();
  bool Decoding() const { return decoding.valid(); }
  void Release();  // frees the samples of a clip that nobody plays

 private:
  struct Decoded {
    Mixer::Samples samples;
    std::string fault;
  };
  static Decoded Decode(const std::string& path);  // touches no clip, so a thread may run it
  bool DecodingHasEnded() const;

  std::future<Decoded> decoding;
};

}  // namespace engine
