// What all sounds are made of: oscillators, filters, envelopes, rooms.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <string>
#include <vector>

namespace synth {

constexpr int kRate = 44100;
constexpr float kPi = 3.14159265f;

inline float Frequency(float midi) { return 440 * std::pow(2.f, (midi - 69) / 12); }

struct Stereo {
  std::vector<float> left, right;

  explicit Stereo(float seconds = 0) { Resize(static_cast<size_t>(seconds * kRate)); }
  void Resize(size_t size) { left.resize(size), right.resize(size); }
  size_t Size() const { return left.size(); }
  float Seconds() const { return static_cast<float>(Size()) / kRate; }
  void Put(size_t at, float l, float r) {
    if (at < Size()) left[at] += l, right[at] += r;
  }
  void PutAt(size_t at, float value, float pan) {  // pan -1 to 1
    Put(at, value * std::sqrt((1 - pan) / 2) * 1.414f, value * std::sqrt((1 + pan) / 2) * 1.414f);
  }
  void Add(const Stereo& other, float gain = 1, size_t at = 0) {
    for (size_t i = 0; i < other.Size() && at + i < Size(); ++i) {
      left[at + i] += other.left[i] * gain;
      right[at + i] += other.right[i] * gain;
    }
  }
  template <class Function>
  Stereo& Each(Function change) {  // change(left, right, seconds)
    for (size_t i = 0; i < Size(); ++i) change(left[i], right[i], static_cast<float>(i) / kRate);
    return *this;
  }
};

// Repeatable noise, -1 to 1.
struct Noise {
  uint32_t state = 22222;
  float operator()() {
    state = state * 1664525 + 1013904223;
    return static_cast<float>(static_cast<int32_t>(state)) / 2147483648.f;
  }
};

// Saw and pulse with rounded corners, so that high notes stay clean.
struct Oscillator {
  float phase = 0;
  float Advance(float frequency) {
    const float step = frequency / kRate;
    phase += step;
    if (phase >= 1) phase -= 1;
    return step;
  }
  static float Corner(float t, float step) {
    if (t < step) return t /= step, t + t - t * t - 1;
    if (t > 1 - step) return t = (t - 1) / step, t * t + t + t + 1;
    return 0;
  }
  float Saw(float frequency) {
    const float step = Advance(frequency);
    return 2 * phase - 1 - Corner(phase, step);
  }
  float Pulse(float frequency, float width = 0.5f) {
    const float step = Advance(frequency);
    const float other = phase + 1 - width >= 1 ? phase - width : phase + 1 - width;
    return (phase < width ? 1.f : -1.f) + Corner(phase, step) - Corner(other, step);
  }
  float Sine(float frequency) { return Advance(frequency), std::sin(2 * kPi * phase); }
  float Triangle(float frequency) { return Advance(frequency), 4 * std::abs(phase - 0.5f) - 1; }
};

// A state-variable filter: low, band and high at once.
struct Filter {
  float low = 0, band = 0, high = 0, s1 = 0, s2 = 0;
  void Step(float in, float cutoff, float resonance = 0.2f) {
    const float g = std::tan(kPi * std::clamp(cutoff, 15.f, 18000.f) / kRate), k = 2 - 1.95f * resonance;
    const float a = 1 / (1 + g * (g + k));
    const float v3 = in - s2, v1 = a * s1 + a * g * v3, v2 = s2 + g * v1;
    s1 = 2 * v1 - s1, s2 = 2 * v2 - s2;
    low = v2, band = v1 * k, high = in - k * v1 - v2;
  }
  float Low(float in, float cutoff, float resonance = 0.2f) { return Step(in, cutoff, resonance), low; }
  float Band(float in, float cutoff, float resonance = 0.2f) { return Step(in, cutoff, resonance), band; }
  float High(float in, float cutoff, float resonance = 0.2f) { return Step(in, cutoff, resonance), high; }
};

// Level at `t` of a note that is held for `held` seconds.
struct Envelope {
  float attack, decay, sustain, release;
  float At(float t, float held) const {
    const auto down = [&](float s) {
      return s < attack ? s / attack : sustain + (1 - sustain) * std::exp(-4 * (s - attack) / decay);
    };
    return t < held ? down(t) : down(held) * std::exp(-5 * (t - held) / release);
  }
  float Length(float held) const { return held + release * 1.2f; }
};

inline float Drive(float x, float amount) {
  return std::tanh(x * amount) / std::tanh(std::max(amount, 0.01f));
}

// Echoes that go from side to side.
Stereo Echo(const Stereo& in, float seconds, float feedback, float cutoff);
// A large soft room: only what it adds.
Stereo Room(const Stereo& in, float seconds, float cutoff = 5000);
void HighPass(Stereo& all, float cutoff);

// How loud people find it, in LUFS: the whole, or its loudest 0.4 seconds.
float Loudness(const Stereo& all);
float LoudestMoment(const Stereo& all);
float Peak(const Stereo& all);
// Brings it to a loudness; what would stick out above the peak is bent softly.
void Master(Stereo& all, float gain, float peak = 0.89f);

void WriteWave(const Stereo& all, const std::string& path);

}  // namespace synth
