/*
 * Processes and measures whole stereo buffers and writes them as wave files. Echo and Room return
 * only what they add, so the caller mixes it in, as Song::Mix does, while HighPass and Master
 * change their buffer. Both loudness meters use the same weighted blocks. Filters start from
 * silence at each call, so a sound has to be passed in one piece.
 */
#include "tools/sound/synth.h"

#include <array>
#include <fstream>

namespace synth {

Stereo Echo(const Stereo& in, float seconds, float feedback, float cutoff) {
  Stereo out;
  out.Resize(in.Size());
  const size_t delay = static_cast<size_t>(seconds * kRate);
  Filter tone[2];
  for (size_t i = delay; i < in.Size(); ++i) {
    // Each side repeats what the other one said.
    const size_t from = i - delay;
    // The filter sits inside the feedback, so each repeat is duller. A 1 on the right alone comes
    // back on the left as 0.7, then on the right as 0.7 * feedback, before filtering.
    out.left[i] =
        tone[0].Low(in.left[from] * 0.3f + in.right[from] * 0.7f + out.right[from] * feedback, cutoff, 0);
    out.right[i] = tone[1].Low(in.left[from] * 0.2f + out.left[from] * feedback, cutoff, 0);
  }
  return out;
}

// Eight delay lines that feed each other through a reflection, each a little duller every time round.
Stereo Room(const Stereo& in, float seconds, float cutoff) {
  // In samples, about 32 to 101 ms; different lengths keep the repeats from falling together.
  constexpr std::array<int, 8> kLengths{1423, 1801, 2137, 2557, 2963, 3469, 3907, 4451};
  std::array<std::vector<float>, 8> lines;
  std::array<size_t, 8> places{};
  std::array<float, 8> gains{}, dull{};
  for (size_t n = 0; n < 8; ++n) {
    lines[n].resize(kLengths[n]);
    // Brings every line down by 60 dB after `seconds`, whatever its length: for 2 s the longest
    // keeps about 0.71 a round, the shortest 0.89.
    gains[n] = std::pow(0.001f, static_cast<float>(kLengths[n]) / kRate / seconds);
  }
  const float keep = std::exp(-2 * kPi * cutoff / kRate);
  std::vector<float> before(static_cast<size_t>(0.022f * kRate));
  std::vector<float> beforeRight = before;
  Stereo out;
  out.Resize(in.Size());
  for (size_t i = 0; i < in.Size(); ++i) {
    float& l = before[i % before.size()];
    float& r = beforeRight[i % before.size()];
    // Copies what was stored 22 ms ago before the next line overwrites it through the references.
    const float left = l, right = r;
    l = in.left[i], r = in.right[i];
    float heard[8], sum = 0;
    // All lines are read before any is written, because each needs the sum of all eight.
    for (size_t n = 0; n < 8; ++n) {
      dull[n] = lines[n][places[n]] * (1 - keep) + dull[n] * keep;
      heard[n] = dull[n] * gains[n];
      sum += heard[n];
    }
    for (size_t n = 0; n < 8; ++n) {
      // The 0.25 is 2 / 8: with it the reflection keeps the energy, and only gains and dulling
      // make the room fade. Another number of lines needs another factor.
      lines[n][places[n]] = (n % 2 ? right : left) * 0.5f + heard[n] - sum * 0.25f;
      places[n] = (places[n] + 1) % lines[n].size();
    }
    out.left[i] = heard[0] + heard[2] - heard[4] + heard[6];
    out.right[i] = heard[1] - heard[3] + heard[5] + heard[7];
  }
  return out;
}

void HighPass(Stereo& all, float cutoff) {
  Filter l, r;
  all.Each([&](float& left, float& right, float) {
    left = l.High(left, cutoff, 0.3f), right = r.High(right, cutoff, 0.3f);
  });
}

namespace {

// The ear's weighting of ITU-R BS.1770 at 44.1 kHz: a shelf above 1.5 kHz, then less bass.
struct Ear {
  struct Section {
    double b0, b1, b2, a1, a2, z1 = 0, z2 = 0;
    double operator()(double x) {
      const double y = b0 * x + z1;
      // z1 takes the old z2, so it has to be set first.
      z1 = b1 * x - a1 * y + z2;
      z2 = b2 * x - a2 * y;
      return y;
    }
  };
  Section shelf{1.5308412300503478, -2.6509799951547297, 1.1690790799215869, -1.6636551132560204,
                0.7125954280732254};
  Section bass{1, -2, 1, -1.9891696736297957, 0.9891990357870394};
  double operator()(double x) { return bass(shelf(x)); }
};

// Mean squares of blocks of 0.4 s, four a block length.
std::vector<double> Blocks(const Stereo& all) {
  Ear left, right;
  const size_t hop = kRate / 10;
  // One more for the unfinished hop at the end; its missing part counts as silence.
  std::vector<double> hops(all.Size() / hop + 1);
  for (size_t i = 0; i < all.Size(); ++i) {
    const double l = left(all.left[i]), r = right(all.right[i]);
    hops[i / hop] += (l * l + r * r) / static_cast<double>(hop);
  }
  std::vector<double> blocks;
  // Taking at least 4 before subtracting avoids a wrap below zero and always gives one block. One
  // second has 11 hops and so 8 blocks.
  for (size_t i = 0; i < std::max<size_t>(hops.size(), 4) - 3; ++i) {
    double sum = 0;
    for (size_t n = i; n < std::min(i + 4, hops.size()); ++n) sum += hops[n];
    blocks.push_back(sum / 4);
  }
  return blocks;
}

// The floor makes silence about -120.7 instead of minus infinity, so gains derived from it stay
// finite.
float Lufs(double square) { return static_cast<float>(-0.691 + 10 * std::log10(std::max(square, 1e-12))); }

}  // namespace

float Loudness(const Stereo& all) {
  const std::vector<double> blocks = Blocks(all);
  double gate = std::pow(10, (-70 + 0.691) / 10);
  double mean = 0;
  // The first round drops blocks up to -70 LUFS, the second those 10 dB or more below the first
  // mean. Blocks of 0.1 and 0.001 average 0.0505, so the second round keeps only 0.1. If nothing
  // passes the first, the gate becomes 0 and all but silence counts.
  for (int round = 0; round < 2; ++round) {  // quiet parts don't count
    double sum = 0;
    int count = 0;
    for (const double block : blocks) {
      if (block > gate) sum += block, ++count;
    }
    mean = count ? sum / count : 0;
    gate = mean / 10;
  }
  return Lufs(mean);
}

float LoudestMoment(const Stereo& all) {
  const std::vector<double> blocks = Blocks(all);
  // No gate here; Blocks never returns an empty list, so there is a maximum.
  return Lufs(*std::max_element(blocks.begin(), blocks.end()));
}

float Peak(const Stereo& all) {
  float peak = 0;
  for (size_t i = 0; i < all.Size(); ++i)
    peak = std::max({peak, std::abs(all.left[i]), std::abs(all.right[i])});
  return peak;
}

void Master(Stereo& all, float gain, float peak) {
  const float knee = peak * 0.6f;
  const auto bend = [&](float x) {
    const float size = std::abs(x);
    // Up to 60% of the peak only the gain acts. Above, the curve goes on with the same slope and
    // nears the peak: with 0.89, a 1 becomes about 0.84.
    return size <= knee ? x
                        : std::copysign(knee + (peak - knee) * std::tanh((size - knee) / (peak - knee)), x);
  };
  all.Each([&](float& l, float& r, float) { l = bend(l * gain), r = bend(r * gain); });
}

void WriteWave(const Stereo& all, const std::string& path) {
  std::ofstream file(path, std::ios::binary);
  // Writes the lowest bytes first, as the format wants, on a little-endian machine.
  const auto number = [&](uint32_t value, int size) {
    file.write(reinterpret_cast<const char*>(&value), size);
  };
  const uint32_t bytes = static_cast<uint32_t>(all.Size() * 4);
  file << "RIFF", number(36 + bytes, 4), file << "WAVEfmt ", number(16, 4), number(1, 2), number(2, 2);
  number(kRate, 4), number(kRate * 4, 4), number(4, 2), number(16, 2), file << "data", number(bytes, 4);
  std::vector<int16_t> samples(all.Size() * 2);
  const auto whole = [](float x) {
    // Clamped first, so that the result fits 16 bits.
    return static_cast<int16_t>(std::lround(std::clamp(x, -1.f, 1.f) * 32767));
  };
  for (size_t i = 0; i < all.Size(); ++i)
    samples[2 * i] = whole(all.left[i]), samples[2 * i + 1] = whole(all.right[i]);
  file.write(reinterpret_cast<const char*>(samples.data()), bytes);
}

}  // namespace synth
