// The sound device. Only this room sees it.
#pragma once

#include <memory>
#include <string>

namespace engine {

class Mixer {
 public:
  Mixer();  // a log line says if there is no device
  ~Mixer();
  bool Open() const { return open; }

  // A fully decoded clip; null if the bytes are broken.
  using Samples = std::shared_ptr<void>;
  static Samples Decode(const std::string& bytes, std::string& fault);

  // Gives the channel, or -1 where all are taken.
  int Play(const Samples& samples, bool loop, float gain);
  // The same for music, which is decoded while it plays: as samples a piece would take 30 MB. Throws
  // std::runtime_error for a broken file.
  int Stream(const std::string& path, bool loop, float gain);
  void SetGain(int channel, float gain);
  void Cut(int channel);  // stops with a very short fade, to avoid a click
  void Pause(bool on);

 private:
  static void Limit(void* self, unsigned char* bytes, int length);
  bool open = false;
  float quiet = 1;  // the limiter's gain
};

}  // namespace engine
