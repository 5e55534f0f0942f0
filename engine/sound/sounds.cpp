/*
 * Keeps the list of voices and times them by real time, not by the device, so that they also end
 * where there is none. Play checks the gap, makes room and adds a voice; Begin gives it a channel
 * once it is due. Tick then moves times and fades, sets the gains and is where voices leave the
 * list.
 */
#include "engine/sound/sounds.h"

#include <cmath>

#include "engine/sound/clip.h"
#include "engine/sound/cue.h"
#include "engine/sound/sound_source.h"

namespace engine {

namespace {
constexpr int kMostOfOne = 6, kMost = 48;
constexpr float kSilent = -80;

// In shares of full loudness per second: 2 seconds give 0.5. Without a fade the speed is so high
// that one tick completes it.
float FadeSpeed(float seconds) { return seconds > 0 ? 1 / seconds : 1e6f; }
}  // namespace

Voice::Voice(Clip& file, const SoundHow& how)
    : clip(file.name),
      volume(how.volume),
      file(file),
      group(how.group),
      loop(how.loop),
      time(-std::max(0.f, how.delay)),
      faded(how.fade > 0 ? 0 : 1),
      fadeSpeed(FadeSpeed(how.fade)) {}

float Voice::Gain() const {
  const float level = Sounds::Get().Level(group);
  if (level <= kSilent) return 0;
  // A sine, so that two pieces that fade over are as loud together as each alone.
  const float own = volume * (source ? source->volume : 1) * std::sin(faded * 1.5707963f);
  // Decibels to a factor: -20 gives 0.1.
  return own * std::pow(10.f, level / 20);
}

void Voice::Stop(float fade) {
  fadeSpeed = -FadeSpeed(fade);
  // Marks it for Tick to remove. Erasing it here would upset StopAll and others, which call this
  // while they walk through the voices.
  if (fade <= 0) ended = true;
}

Sounds::Sounds() : lastReal(Time().realTime) {
  if (!App().options.manualClock) {
    mixer = std::make_unique<Mixer>();
    if (!mixer->Open()) mixer.reset();
  }
  App().On(Phase::AfterPicture, Callback<>(this, &Sounds::Tick));
  App().paused.Add({this, &Sounds::Background});
}

Sounds::~Sounds() {
  // Before the clips, since each voice holds a reference to its clip.
  voices.clear();
  clips.clear();  // before the device: what is decoded belongs to it
}

Clip& Sounds::Find(Name clip) {
  std::unique_ptr<Clip>& known = clips[clip.Text()];
  if (!known) known = std::make_unique<Clip>(clip, App().options.assets + "/sounds/" + clip.Text() + ".ogg");
  return *known;
}

float Sounds::Length(Name clip) { return Find(clip).length; }

void Sounds::Prepare(Name clip) {
  Clip& found = Find(clip);
  if (mixer) found.Prepare();
}

int Sounds::Begun(Name clip) { return Find(clip).begun; }

int Sounds::Playing(Name clip) const {
  return static_cast<int>(
      std::count_if(voices.begin(), voices.end(), [&](const auto& voice) { return voice->clip == clip; }));
}

Ref<Voice> Sounds::Play(Name name, const SoundHow& how) {
  if (name.Empty()) return {};
  Clip& clip = Find(name);
  if (clip.length == 0) return {};
  const double begins = now + std::max(0.f, how.delay);
  // Measured between beginnings, delays included, and either one may be the earlier. With a gap of
  // 0.05 and a last beginning at 10, a play at 10.03 is refused.
  if (how.gap > 0 && std::abs(begins - clip.begins) < how.gap) return {};
  clip.begins = begins;
  ++clip.begun;
  MakeRoom(clip);
  voices.push_back(std::unique_ptr<Voice>(new Voice(clip, how)));
  Begin(*voices.back());
  return voices.back().get();
}

Ref<Voice> Sounds::Play(const Cue& cue) {
  if (cue.clips.empty()) return {};
  for (const Name clip : cue.clips) {  // one of the set stands for all
    if (cue.gap > 0 && std::abs(now + cue.delay - Find(clip).begins) < cue.gap) return {};
  }
  return Play(App().showRandom.Pick(cue.clips), cue);
}

void Sounds::StopAll(SoundGroup group) {
  for (const auto& voice : voices) {
    if (voice->group == group) voice->Stop();
  }
}

void Sounds::Music(Name clip, float fade) {
  // The same piece is started anew if it is already fading out.
  if (music && !music->Stops() && music->clip == clip) return;
  if (music) music->Stop(fade);
  music = Play(clip, {.fade = fade, .loop = true, .group = SoundGroup::BGM});
}

// Loops stay: they belong to somebody who still counts on them.
void Sounds::MakeRoom(const Clip& clip) {
  Voice* oldest = nullptr;
  Voice* oldestOfClip = nullptr;
  int all = 0, ofClip = 0;
  for (const auto& voice : voices) {
    if (voice->loop || voice->ended) continue;
    ++all;
    // The list is oldest first, so the first match is the oldest. Six of one clip make the seventh
    // stop the first of them; the limit for all is looked at if that one is not reached.
    if (!oldest) oldest = voice.get();
    if (&voice->file != &clip) continue;
    ++ofClip;
    if (!oldestOfClip) oldestOfClip = voice.get();
  }
  if (ofClip >= kMostOfOne) {
    oldestOfClip->Stop();
  } else if (all >= kMost) {
    oldest->Stop();
  }
}

void Sounds::Begin(Voice& voice) {
  // Tick calls this for each voice, so one that is delayed or found all channels taken is tried
  // again.
  if (mixer && !paused.On() && voice.channel < 0 && voice.time >= 0)
    voice.channel = voice.file.Play(*mixer, voice.loop, voice.Gain());
}

void Sounds::Background(bool on) {
  background = on ? paused.Ask() : Token();
  if (on) Hold();  // no tick comes until the app is back
}

void Sounds::Hold() {
  if (!paused.On() && !standing) return;
  standing = paused.On();
  if (mixer) mixer->Pause(standing);
}

void Sounds::Tick() {
  // Uses standing as it was before Hold, so a tick that ends a pause counts no time. lastReal
  // moves on even in a pause, or its whole length would be added afterwards.
  const double passed = standing ? 0 : Time().realTime - lastReal;
  lastReal = Time().realTime;
  Hold();
  if (standing) return;
  now += passed;
  for (const auto& voice : voices) {
    voice->time += passed;
    Begin(*voice);
    if (voice->time >= 0) {
      voice->faded = std::clamp(voice->faded + voice->fadeSpeed * static_cast<float>(passed), 0.f, 1.f);
    }
    const bool over = !voice->loop && voice->time >= voice->file.length;
    const bool cut = !over && (voice->ended || (voice->Stops() && voice->faded == 0));
    if (mixer && cut) mixer->Cut(voice->channel);  // that of one that is over may play another voice
    if (mixer && !cut && !over) mixer->SetGain(voice->channel, voice->Gain());
    // The length turns 0 when decoding or streaming fails in Begin; such a voice is dropped at
    // once.
    voice->ended = over || cut || voice->file.length == 0;
  }
  std::erase_if(voices, [](const auto& voice) { return voice->ended; });
}

}  // namespace engine
