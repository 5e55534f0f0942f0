/*
 * Plays clips for a component and enters it as the source of each voice, by which Gain finds its
 * volume and End the voices to stop.
 */
#include "engine/sound/sound_source.h"

#include "engine/object/class_info.h"

namespace engine {

DESCRIBE(SoundSource, clip, volume, loop, playsAtOnce, fade, group, Play, Stop, FadeOut);

void SoundSource::Play() {
  if (own) own->Stop();
  own = Audio().Play(clip, {.fade = fade, .loop = loop, .group = group});
  if (own) own->source = this;
}

Ref<Voice> SoundSource::PlayOnce(Name clip, float volume) {
  const Ref<Voice> voice = Audio().Play(clip, {.volume = volume, .group = group});
  if (voice) voice->source = this;
  return voice;
}

void SoundSource::Stop() { End(0); }

void SoundSource::End(float fade) {
  // Without this check Audio() would create the service just to stop nothing.
  if (!Sounds::Exists()) return;
  for (const auto& voice : Audio().voices) {
    if (voice->source == this) voice->Stop(fade);
  }
}

}  // namespace engine
