#include "engine/sound/mixer.h"

#include <SDL_mixer.h>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/value/log.h"

namespace engine {

namespace {
constexpr int kRate = 44100, kChannels = 64, kBuffer = 1024, kCutMilliseconds = 12;
constexpr float kPeak = 0.89f;  // leaves what comes after us 1 dB of room

// A piece of music that plays. The sound thread reads it.
class Music {
 public:
  Music(const std::string& path, bool loop) : loop(loop) {
    if (ov_fopen(path.c_str(), &file) != 0) throw std::runtime_error("it is no Ogg Vorbis sound");
    const vorbis_info* info = ov_info(&file, -1);
    if (info->rate == kRate && info->channels == 2) return;
    ov_clear(&file);
    throw std::runtime_error("music has two channels and 44100 samples a second");
  }
  ~Music() { ov_clear(&file); }

  int64_t Length() { return ov_pcm_total(&file, -1); }

  // Past the end of a piece that does not loop, `to` keeps its silence.
  void Read(float* to, int count) {
    for (int failures = 0; count > 0 && failures < 3;) {
      float** sides = nullptr;
      const int read = static_cast<int>(ov_read_float(&file, &sides, count, nullptr));
      for (int i = 0; i < read; ++i) *to++ = sides[0][i], *to++ = sides[1][i];
      count -= std::max(read, 0);
      failures = read > 0 ? 0 : failures + 1;
      if (read == 0 && (!loop || ov_pcm_seek(&file, 0) != 0)) return;
    }
  }

 private:
  OggVorbis_File file;
  bool loop;
};

}  // namespace

Mixer::Mixer() {
  // Sums stay whole in floats until the limiter has seen them.
  if (Mix_OpenAudioDevice(kRate, AUDIO_F32SYS, 2, kBuffer, nullptr, 0) != 0) {
    LogInfo(std::string("no sound is heard: ") + SDL_GetError());
    return;
  }
  open = true;
  Mix_Init(MIX_INIT_OGG);
  Mix_AllocateChannels(kChannels);
  Mix_SetPostMix(&Mixer::Limit, this);
}

Mixer::~Mixer() {
  if (!open) return;
  Mix_HaltChannel(-1);
  Mix_SetPostMix(nullptr, nullptr);
  Mix_CloseAudio();
}

Mixer::Samples Mixer::Decode(const std::string& bytes, std::string& fault) {
  Mix_Chunk* chunk = Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1);
  if (!chunk) fault = Mix_GetError();
  return chunk ? Samples(chunk, [](void* all) { Mix_FreeChunk(static_cast<Mix_Chunk*>(all)); }) : nullptr;
}

int Mixer::Play(const Samples& samples, bool loop, float gain) {
  const int channel = Mix_PlayChannel(-1, static_cast<Mix_Chunk*>(samples.get()), loop ? -1 : 0);
  SetGain(channel, gain);
  return channel;
}

// Its channel plays silence, which an effect replaces by the music.
int Mixer::Stream(const std::string& path, bool loop, float gain) {
  static float silence[2 * kBuffer];
  static Mix_Chunk chunk{0, reinterpret_cast<Uint8*>(silence), sizeof silence, MIX_MAX_VOLUME};
  auto music = std::make_unique<Music>(path, loop);
  const int repeats = static_cast<int>(music->Length() / kBuffer);
  const int channel = Mix_PlayChannel(-1, &chunk, loop ? -1 : repeats);
  if (channel < 0) return channel;
  SetGain(channel, gain);
  Mix_RegisterEffect(
      channel,
      [](int, void* to, int bytes, void* music) {
        static_cast<Music*>(music)->Read(static_cast<float*>(to),
                                         bytes / static_cast<int>(2 * sizeof(float)));
      },
      [](int, void* music) { delete static_cast<Music*>(music); }, music.release());
  return channel;
}

void Mixer::SetGain(int channel, float gain) {
  if (channel < 0) return;  // -1 would mean all of them
  Mix_Volume(channel, static_cast<int>(std::clamp(gain, 0.f, 1.f) * MIX_MAX_VOLUME + 0.5f));
}

void Mixer::Cut(int channel) {
  if (channel < 0) return;  // -1 would mean all of them
  const bool fades = Mix_FadeOutChannel(channel, kCutMilliseconds) > 0;
  if (!fades) Mix_HaltChannel(channel);  // a silent loop would keep its channel for ever
}

void Mixer::Pause(bool on) { on ? Mix_Pause(-1) : Mix_Resume(-1); }

// Many explosions at once get quieter together instead of cracking: down at once, up again in about half a
// second.
void Mixer::Limit(void* self, unsigned char* bytes, int length) {
  Mixer& mixer = *static_cast<Mixer*>(self);
  float* samples = reinterpret_cast<float*>(bytes);
  const int frames = length / static_cast<int>(2 * sizeof(float));
  for (int i = 0; i < frames; ++i) {
    float& left = samples[2 * i];
    float& right = samples[2 * i + 1];
    const float peak = std::max(std::abs(left), std::abs(right));
    mixer.quiet += (1 - mixer.quiet) * (1.f / (0.2f * kRate));
    if (peak * mixer.quiet > kPeak) mixer.quiet = kPeak / peak;
    left *= mixer.quiet;
    right *= mixer.quiet;
  }
}

}  // namespace engine
