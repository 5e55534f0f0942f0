#include "engine/sound/mixer.h"

#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>

#include "engine/value/log.h"

namespace engine {

namespace {
constexpr int kRate = 44100, kChannels = 64, kBuffer = 1024, kCutMilliseconds = 12;
}

Mixer::Mixer() {
  // Sums stay whole in floats until the limiter has seen them.
  if (Mix_OpenAudioDevice(kRate, AUDIO_F32SYS, 2, kBuffer, nullptr, 0) != 0) {
    LogInfo(std::string("no sound is heard: ") + SDL_GetError());
    return;
  }
  open = true;
  Mix_Init(MIX_INIT_OGG);  // here, since decoding threads may not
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

void Mixer::SetGain(int channel, float gain) {
  if (channel < 0) return;  // -1 would mean all of them
  Mix_Volume(channel, static_cast<int>(std::clamp(gain, 0.f, 1.f) * MIX_MAX_VOLUME + 0.5f));
}

void Mixer::Cut(int channel) {
  if (channel >= 0) Mix_FadeOutChannel(channel, kCutMilliseconds);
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
    if (peak * mixer.quiet > 0.95f) mixer.quiet = 0.95f / peak;
    left *= mixer.quiet;
    right *= mixer.quiet;
  }
}

}  // namespace engine
