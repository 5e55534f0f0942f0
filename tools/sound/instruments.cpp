/*
 * Renders notes and drum strokes sample by sample and mixes them into a track that the caller
 * owns. A player turns its start time into a sample position, then runs oscillators or noise
 * through filters, shapes the result with decays and puts it on the two sides. Oscillators,
 * filters and phases are local to a call, so overlapping notes share just the track and one noise
 * source.
 */
#include "tools/sound/instruments.h"

namespace synth {

namespace {
// One source for all players here, so the noise a stroke gets depends on what was rendered before
// it.
Noise noise;
// Rounds to the nearest sample. A start before zero, such as -0.01 s, becomes the first sample,
// since a negative float must not be cast to size_t.
size_t Place(float at) { return static_cast<size_t>(std::max(0.f, at) * kRate + 0.5f); }
}  // namespace

// Needs at least one voice, since the sum is divided by the root of their number. A note that
// outlasts the track is cut at its end.
void Analog::Play(Stereo& track, const Note& note, float brighter) const {
  std::vector<Oscillator> sides[2];
  for (auto& side : sides) {
    side.resize(voices);
    // Scattered start phases from 0 to 1 keep the voices from starting as one sharp peak.
    for (Oscillator& one : side) one.phase = noise() * 0.5f + 0.5f;
  }
  Oscillator low;
  Filter filters[2];
  const float base = Frequency(note.midi);
  const size_t start = Place(note.at), count = static_cast<size_t>(loudness.Length(note.held) * kRate);
  for (size_t i = 0; i < count && start + i < track.Size(); ++i) {
    const float t = static_cast<float>(i) / kRate;
    // Vibrato at 5.2 Hz grows from nothing to its full depth over the first half second.
    const float shake = vibrato * std::min(1.f, t * 2) * std::sin(2 * kPi * 5.2f * t);
    const float level = loudness.At(t, note.held) * note.loud;
    // By the defaults a middle C starts two octaves open, at 3600 Hz, and is down to about 964 Hz
    // after closes seconds, as exp(-3) leaves 5% of the opening. A note an octave higher gets 1.41
    // times the cutoff.
    const float open =
        cutoff * brighter * std::sqrt(base / 261.6f) * std::exp2(opens * std::exp(-3 * t / closes));
    // Taken once per sample, outside the loop over sides: a second call would advance the phase
    // twice and raise the sine an octave.
    const float deep = sub > 0 ? sub * low.Sine(base / 2) : 0;
    float heard[2];
    for (int side = 0; side < 2; ++side) {
      float sum = 0;
      for (int n = 0; n < voices; ++n) {
        // Runs from -0.5 to 0.5 across the voices. A single voice gets 0, which also avoids a
        // division by zero.
        const float spread = voices > 1 ? static_cast<float>(n) / static_cast<float>(voices - 1) - 0.5f : 0;
        // With two voices, detune 10 and width 1, the left side gets -6.3 and 3.7 cents and the
        // right -3.7 and 6.3.
        const float off = detune * (spread + (side ? 0.13f : -0.13f) * width) + shake;
        const float pitch = base * std::exp2(off / 1200);
        sum += pulse > 0 ? sides[side][n].Pulse(pitch, pulse) : sides[side][n].Saw(pitch);
      }
      // Detuned voices add up roughly as the root of their number, so more of them do not make the
      // note much louder.
      float out = filters[side].Low(sum / std::sqrt(static_cast<float>(voices)), open, resonance) + deep;
      // Comes before the loudness curve, so the grit stays the same while the note fades.
      if (drive > 0) out = Drive(out, drive);
      heard[side] = out * level * gain;
    }
    const float middle = (heard[0] + heard[1]) / 2;
    // Width 0 puts the middle on both sides, 1 leaves them as they are, and more than 1 pushes
    // them apart.
    const float l = middle + (heard[0] - middle) * width, r = middle + (heard[1] - middle) * width;
    // Pan lowers the far side and leaves the near one: 0.35 gives 0.65 left and 1 right. Beyond -1
    // or 1 the far side would turn over.
    track.Put(start + i, l * std::min(1.f, 1 - note.pan), r * std::min(1.f, 1 + note.pan));
  }
}

void Metal::Play(Stereo& track, const Note& note) const {
  const float base = Frequency(note.midi);
  const size_t start = Place(note.at), count = static_cast<size_t>(loudness.Length(note.held) * kRate);
  // High notes are thinner and shorter, as struck things are.
  const float thin = std::min(1.f, 520 / base);
  for (size_t i = 0; i < count && start + i < track.Size(); ++i) {
    const float t = static_cast<float>(i) / kRate;
    const float bent = bend * (0.4f + 0.6f * thin) * std::exp(-t / bendFades);
    const float level = loudness.At(t, note.held) * note.loud * gain;
    // The two sides are about two cents apart, so they drift slowly against each other and the
    // tone seems to turn.
    const auto pair = [&](float off) {
      const float phase = 2 * kPi * base * off * t;
      return std::sin(phase + bent * std::sin(phase * ratio)) +
             0.35f * std::sin(phase * second + bent * 0.3f * std::sin(phase * 7));
    };
    track.Put(start + i, pair(0.9994f) * level * std::min(1.f, 1 - note.pan),
              pair(1.0006f) * level * std::min(1.f, 1 + note.pan));
  }
}

void Kick(Stereo& track, float at, float loud, float low, float punch) {
  const size_t start = Place(at);
  float phase = 0;
  Filter click;
  for (size_t i = 0; i < kRate * 0.42f; ++i) {
    const float t = static_cast<float>(i) / kRate;
    const float pitch = low + 190 * punch * std::exp(-t / 0.016f) + 55 * std::exp(-t / 0.06f);
    // The pitch changes, so the phase is summed step by step; multiplying the current pitch by t
    // would bend it wrongly. With the defaults it falls from 291 Hz towards 46.
    phase += pitch / kRate;
    float out =
        Drive(std::sin(2 * kPi * phase), 1.8f) * std::exp(-t / 0.13f) * (t > 0.36f ? (0.42f - t) / 0.06f : 1);
    out += click.High(noise(), 2500) * 0.35f * std::exp(-t / 0.004f);
    track.Put(start + i, out * loud * 0.8f, out * loud * 0.8f);
  }
}

void Snare(Stereo& track, float at, float loud, float tone) {
  const size_t start = Place(at);
  Filter wires[2], body[2];
  float phase = 0;
  for (size_t i = 0; i < kRate * 0.32f; ++i) {
    const float t = static_cast<float>(i) / kRate;
    phase += (tone + 120 * std::exp(-t / 0.012f)) / kRate;
    const float drum = std::sin(2 * kPi * phase) * std::exp(-t / 0.06f) * 0.55f;
    float heard[2];
    for (int side = 0; side < 2; ++side) {
      // Separate noise and filters on each side make the rattle wide, while the drum itself stays
      // in the middle.
      const float rush = body[side].Low(wires[side].High(noise(), 1400, 0.2f), 9500, 0.1f);
      heard[side] =
          Drive(drum + rush * (0.55f * std::exp(-t / 0.085f) + 0.4f * std::exp(-t / 0.012f)), 1.3f) * loud *
          0.5f;
    }
    track.Put(start + i, heard[0], heard[1]);
  }
}

void Clap(Stereo& track, float at, float loud) {
  const size_t start = Place(at);
  Filter tone[2];
  for (size_t i = 0; i < kRate * 0.3f; ++i) {
    const float t = static_cast<float>(i) / kRate;
    // Three short bursts come at 0, 9 and 18 ms; this is the longer tail, which the comparison
    // holds at zero until 27 ms.
    float level = 0.55f * std::exp(-std::max(0.f, t - 0.027f) / 0.07f) * (t > 0.027f);
    for (const float hand : {0.f, 0.009f, 0.018f})
      level += t >= hand ? std::exp(-(t - hand) / 0.004f) * 0.7f : 0;
    track.Put(start + i, tone[0].Band(noise(), 1700, 0.5f) * level * loud * 0.6f,
              tone[1].Band(noise(), 1850, 0.5f) * level * loud * 0.6f);
  }
}

void Hat(Stereo& track, float at, float loud, float seconds, float pan) {
  const size_t start = Place(at);
  Oscillator plates[4];
  Filter thin, thinner;
  constexpr float kPitches[4] = {3150, 4370, 5410, 6790};
  // Here seconds is the time of decay, not the length: after five times that, less than 1% is
  // left.
  for (size_t i = 0; i < kRate * seconds * 5; ++i) {
    const float t = static_cast<float>(i) / kRate;
    float sum = noise() * 0.8f;
    for (int n = 0; n < 4; ++n) sum += plates[n].Pulse(kPitches[n]) * 0.16f;
    const float out = thinner.High(thin.High(sum, 7500, 0.1f), 6000, 0.1f) * std::exp(-t / seconds) *
                      std::min(1.f, t * 2000);
    track.PutAt(start + i, out * loud * 0.22f, pan);
  }
}

void Tom(Stereo& track, float at, float loud, float midi, float pan) {
  const size_t start = Place(at);
  float phase = 0;
  Filter skin;
  const float base = Frequency(midi);
  for (size_t i = 0; i < kRate * 0.6f; ++i) {
    const float t = static_cast<float>(i) / kRate;
    // Starts at 1.9 times the note's pitch and settles on it.
    phase += base * (1 + 0.9f * std::exp(-t / 0.035f)) / kRate;
    const float out = Drive(std::sin(2 * kPi * phase), 1.4f) * std::exp(-t / 0.15f) +
                      skin.Band(noise(), 900, 0.2f) * 0.5f * std::exp(-t / 0.02f);
    track.PutAt(start + i, out * loud * 0.5f * std::min(1.f, (0.6f - t) * 20), pan);
  }
}

void Crash(Stereo& track, float at, float loud, float seconds) {
  const size_t start = Place(at);
  Filter thin[2], air[2];
  // 1.6 times seconds is five decays of 0.32 times seconds; the last quarter second also fades to
  // silence.
  for (size_t i = 0; i < kRate * seconds * 1.6f; ++i) {
    const float t = static_cast<float>(i) / kRate;
    const float level = (std::exp(-t / (seconds * 0.32f)) * 0.8f + std::exp(-t / 0.03f) * 0.5f) *
                        std::min(1.f, (seconds * 1.6f - t) * 4);
    for (int side = 0; side < 2; ++side) {
      const float out =
          air[side].Low(thin[side].High(noise(), 3600, 0.1f), 11000 - 3000 * std::min(1.f, t), 0) * level *
          loud * 0.2f;
      // Puts one side at a time with silence on the other, which relies on Put adding to the
      // track.
      track.Put(start + i, side ? 0 : out, side ? out : 0);
    }
  }
}

void Boom(Stereo& track, float at, float loud) {
  const size_t start = Place(at);
  float phase = 0;
  Filter dust[2];
  for (size_t i = 0; i < kRate * 2.6f; ++i) {
    const float t = static_cast<float>(i) / kRate;
    phase += (34 + 70 * std::exp(-t / 0.07f)) / kRate;
    const float deep =
        Drive(std::sin(2 * kPi * phase), 2) * std::exp(-t / 0.55f) * std::min(1.f, (2.6f - t) * 4);
    const float level = std::exp(-t / 0.3f) * 0.5f;
    track.Put(start + i, (deep + dust[0].Low(noise(), 900 * std::exp(-t * 2) + 90) * level) * loud * 0.6f,
              (deep + dust[1].Low(noise(), 900 * std::exp(-t * 2) + 90) * level) * loud * 0.6f);
  }
}

void Rise(Stereo& track, float at, float seconds, float loud) {
  const size_t start = Place(at);
  Filter wind[2];
  Oscillator tone;
  for (size_t i = 0; i < kRate * seconds; ++i) {
    const float t = static_cast<float>(i) / kRate, way = t / seconds;
    // Climbs from 350 Hz to about 6400 and grows with the square of the way, then closes in the
    // last 25 ms. The peak thus falls just before at + seconds, where the new part should begin.
    const float cutoff = 350 * std::exp2(4.2f * way), level = way * way * std::min(1.f, (seconds - t) * 40);
    const float sing = tone.Saw(110 * std::exp2(2 * way)) * 0.12f;
    for (int side = 0; side < 2; ++side) {
      const float out = wind[side].Band(noise() + sing, cutoff, 0.55f) * level * loud * 0.32f;
      track.Put(start + i, side ? 0 : out, side ? out : 0);
    }
  }
}

}  // namespace synth
