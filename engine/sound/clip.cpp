/*
 * Finds out how long a sound is from the ends of its file, and plays it. Short clips are decoded
 * whole at the first Prepare or Play, long ones are streamed. Any failure goes through Break,
 * whose length of 0 keeps later calls from trying again.
 */
#include "engine/sound/clip.h"

#include <cstdint>
#include <fstream>
#include <stdexcept>

#include "engine/file/files.h"
#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {

namespace {

// Lowest byte first, so it starts at the highest: 44 AC 00 00 in hex gives 44100. The cast keeps
// bytes above 127 from turning negative.
uint64_t Number(const std::string& bytes, size_t at, int size) {
  if (at + size > bytes.size()) throw std::runtime_error("it ends too early");
  uint64_t value = 0;
  for (int i = size - 1; i >= 0; --i) value = value << 8 | static_cast<uint8_t>(bytes[at + i]);
  return value;
}

// An Ogg file is a row of pages; the last one says how many samples lie before its end.
float LengthOf(const std::string& bytes) {
  const size_t head = bytes.find("\x01vorbis");
  const size_t last = bytes.rfind("OggS");
  if (bytes.compare(0, 4, "OggS") != 0 || head == std::string::npos || last == 0)
    throw std::runtime_error("it is no Ogg Vorbis sound");
  // The rate follows 7 bytes of mark, 4 of version and 1 of channels; the sample count follows the
  // page's mark, version and flags.
  const uint64_t rate = Number(bytes, head + 12, 4), samples = Number(bytes, last + 6, 8);
  if (rate == 0 || samples == 0 || samples / rate > 3600)
    throw std::runtime_error("it has no sensible length");
  return static_cast<float>(static_cast<double>(samples) / static_cast<double>(rate));
}

// The first and the last page of an Ogg file, and some more: reading all of a piece of music would stall a
// tick.
std::string EndsOf(const std::string& path) {
  // The longest page is 27 bytes of header, 255 of segment table and 255 * 255 of data. A file of
  // 300 bytes gives a head of 300 and no tail.
  constexpr std::streamoff kHead = 512, kLongestPage = 65'307;
  std::ifstream file(path, std::ios::binary | std::ios::ate);
  if (!file || !FileExists(path)) throw std::runtime_error("there is no such sound");
  const std::streamoff size = file.tellg();
  const std::streamoff head = std::min(size, kHead), tail = std::min(size - head, kLongestPage);
  std::string bytes(head + tail, '\0');
  file.seekg(0).read(bytes.data(), head);
  file.seekg(size - tail).read(bytes.data() + head, tail);
  return bytes;
}

}  // namespace

Clip::Clip(Name name, std::string path) : name(name), path(std::move(path)) {
  try {
    // The member, because the parameter of the same name has been moved from.
    length = LengthOf(EndsOf(this->path));
  } catch (const std::exception& e) {
    Break(e.what());
  }
}

void Clip::Break(const std::string& fault) {
  LogError(path + ": " + fault);
  length = 0;
}

void Clip::Prepare() {
  if (!takes.empty() || length == 0 || IsMusic()) return;
  const std::string stem = path.substr(0, path.rfind('.'));
  std::string file = path, fault;
  do {
    const Mixer::Samples take = Mixer::Decode(ReadFile(file).value_or(""), fault);
    // One broken take silences the whole clip, even if others were decoded before it.
    if (!take) return Break(fault);
    takes.push_back(take);
    // After the first take the size is 1, so NAME_2 comes next. The first number without a file
    // ends the search.
    file = stem + "_" + std::to_string(takes.size() + 1) + ".ogg";
  } while (FileExists(file));
}

int Clip::Play(Mixer& mixer, bool loop, float gain) {
  Prepare();
  if (length == 0) return -1;
  if (!takes.empty()) return mixer.Play(App().showRandom.Pick(takes), loop, gain);
  try {
    return mixer.Stream(path, loop, gain);
  } catch (const std::exception& e) {
    Break(e.what());
    return -1;
  }
}

}  // namespace engine
