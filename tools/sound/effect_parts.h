// What short sounds are put together from: Made(0.5f, Slide{...}, Rush{...}, Chime{...}).
#pragma once

#include "tools/sound/instruments.h"
#include "tools/sound/piece.h"

namespace synth {

// Turns a few numbers into stereo sound: parts that write themselves into a shared buffer, and
// helpers that mix, echo and loop it. Made creates the buffer and lets its parts play into it, and
// InRoom or Loop then works on the finished mix. Slide and Rush stretch with take.tail and shift
// with take.pitch, while Chime follows the pitch alone. This one noise source is shared by the
// source files that include the header.
inline Noise noise;

// A tone that slides, through a filter that slides with it.
struct Slide {
  // Designated initializers must follow the order of these fields. from and to must be above zero,
  // because the slide uses their ratio.
  float from, to, seconds;
  float curve = 3;     // how soon it is there
  float pulse = 0.5f;  // 0 a saw, 1 a sine
  float bright = 5;    // the filter, in multiples of the pitch
  float attack = 0.002f, drive = 0;
  float at = 0, loud = 0.4f, width = 0.3f;

  void Play(Stereo& out) const {
    Oscillator tone[2];
    Filter filter[2];
    const float length = seconds * take.tail;
    for (size_t i = 0; i < length * kRate; ++i) {
      const float t = static_cast<float>(i) / kRate, way = t / length;
      // The exponent runs from 0 to 1, so the slide starts at from and ends at to. With curve 3 it
      // has covered 82 percent of the interval at half time. A curve of 0 would divide zero by
      // zero.
      const float pitch =
          take.pitch * from * std::pow(to / from, (1 - std::exp(-curve * way)) / (1 - std::exp(-curve)));
      // The fall runs from the first sample, so an attack longer than length / 3.2 is overtaken
      // before it is complete. It ends near 0.04, and the last twelfth takes that down to zero to
      // avoid a click.
      const float level =
          std::min(1.f, t / attack) * std::exp(-3.2f * way) * std::min(1.f, (1 - way) * 12) * loud;
      float heard[2];
      for (int side = 0; side < 2; ++side) {
        const float off = pitch * (1 + (side ? 0.006f : -0.006f) * width);
        float x = pulse >= 1  ? tone[side].Sine(off)
                  : pulse > 0 ? tone[side].Pulse(off, pulse)
                              : tone[side].Saw(off);
        // A sine has no overtones to cut, so bright does nothing when pulse is 1.
        if (pulse < 1) x = filter[side].Low(x, pitch * bright, 0.3f);
        heard[side] = (drive > 0 ? Drive(x, drive) : x) * level;
      }
      out.Put(static_cast<size_t>(at * kRate) + i, heard[0], heard[1]);
    }
  }
};

// Rushing air or fire: noise through a moving filter.
struct Rush {
  float from, to, seconds;
  float resonance = 0.2f;
  bool low = true;  // else a band
  float attack = 0.002f, fall = 3.5f, drive = 0;
  float at = 0, loud = 0.5f;

  void Play(Stereo& out) const {
    Filter filter[2];
    const float length = seconds * take.tail;
    for (size_t i = 0; i < length * kRate; ++i) {
      const float t = static_cast<float>(i) / kRate, way = t / length,
                  cutoff = take.pitch * from * std::pow(to / from, way);
      // The fall waits for the attack here, unlike in Slide, so a slow swell reaches its full
      // height.
      const float level = std::min(1.f, t / attack) * std::exp(-fall * std::max(0.f, t - attack) / length) *
                          std::min(1.f, (1 - way) * 10) * loud;
      float heard[2];
      for (Filter& one : filter) {
        one.Step(noise(), cutoff, resonance);
        const float x = low ? one.low : one.band;
        // The address gives the side, 0 or 1.
        heard[&one - filter] = (drive > 0 ? Drive(x * 2, drive) : x) * level;
      }
      out.Put(static_cast<size_t>(at * kRate) + i, heard[0], heard[1]);
    }
  }
};

template <class... Parts>
Stereo Made(float seconds, const Parts&... parts) {
  Stereo out(seconds * take.tail);
  (parts.Play(out), ...);
  return out;
}

inline Stereo InRoom(Stereo dry, float seconds, float amount) {
  Stereo room = Room(dry, seconds);
  dry.Add(room, amount);
  const float length = dry.Seconds();
  return dry.Each([&](float& l, float& r, float t) {
    // The length is read after the room is added, so the fade covers the last twelfth of a second
    // of the mix.
    const float end = std::min(1.f, (length - t) * 12);
    l *= end, r *= end;
  });
}

inline Stereo Explosion(float size) {  // 0.3 small to 2 a boss
  const float seconds = 0.5f + size * 0.75f;
  Stereo out(seconds + size * 0.6f);
  Rush{.from = 7000,
       .to = 90,
       .seconds = seconds,
       .resonance = 0.1f,
       .fall = 4.5f,
       .drive = 1.6f,
       .loud = 0.55f}
      .Play(out);
  Rush{.from = 2600,
       .to = 300,
       .seconds = seconds * 0.8f,
       .resonance = 0.4f,
       .low = false,
       .fall = 5,
       .drive = 2.5f,
       .loud = 0.35f}
      .Play(out);
  Slide{.from = 190 - 35 * size,
        .to = 32,
        .seconds = seconds * 0.8f,
        .curve = 4,
        .pulse = 1,
        .drive = 2.2f,
        .loud = 0.95f}
      .Play(out);
  for (int n = 0; n < static_cast<int>(size * 7); ++n) {  // what flies apart
    // Stretches noise from -1 to 1 over 0.05 s to 0.05 + 0.6 * seconds, so a piece starts before
    // the blast ends and its loudness below stays positive.
    const float at = 0.05f + seconds * 0.6f * (noise() * 0.5f + 0.5f);
    Rush{.from = 5000,
         .to = 700,
         .seconds = 0.07f,
         .resonance = 0.5f,
         .low = false,
         .at = at,
         .loud = 0.25f * (1 - at / seconds)}
        .Play(out);
  }
  return InRoom(std::move(out), 0.7f + size * 0.6f, 0.3f);
}

// Strikes notes one after another, or together when step is 0. Some effects fill the fields by
// position, so a new order would change their sound without an error.
struct Chime {
  std::vector<float> notes;
  float step, ring = 0.5f;
  float ratio = 2, bend = 1.2f;
  float at = 0, loud = 0.3f;

  void Play(Stereo& out) const {
    const Metal bell{.ratio = ratio,
                     .bend = bend,
                     .bendFades = 0.12f,
                     .second = 3,
                     .loudness = {0.001f, ring, 0, ring * 0.6f},
                     .gain = loud};
    // Notes count in semitones, so a pitch factor becomes an offset: 2 gives 12.
    const float higher = 12 * std::log2(take.pitch);
    for (size_t n = 0; n < notes.size(); ++n)
      bell.Play(out,
                {at + static_cast<float>(n) * step, ring * 0.8f, notes[n] + higher, 1, n % 2 ? 0.2f : -0.2f});
  }
};

// Its end flows into its beginning.
inline Stereo Loop(const Stereo& in, float fade) {
  // The sizes are unsigned, so fade must be shorter than the sound.
  const size_t over = static_cast<size_t>(fade * kRate), size = in.Size() - over;
  Stereo out;
  out.Resize(size);
  for (size_t i = 0; i < size; ++i) {
    // Sine and cosine keep the power even across the blend. The first sample is in[size], which
    // follows the last one, in[size - 1].
    const float way = std::min(1.f, static_cast<float>(i) / static_cast<float>(over)),
                in1 = std::sin(way * kPi / 2), out1 = std::cos(way * kPi / 2);
    out.left[i] = in.left[i] * in1 + (i < over ? in.left[size + i] * out1 : 0);
    out.right[i] = in.right[i] * in1 + (i < over ? in.right[size + i] * out1 : 0);
  }
  return out;
}

}  // namespace synth
