// Makes the game's sounds and music: those that are named, or all that are missing. See tools/make_sounds.sh.
//
// They are kept as Ogg in the repository, since making all takes a minute. sox writes them.
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "tools/sound/piece.h"

using namespace synth;

namespace {

bool Make(const Piece& piece, const std::string& name, const std::string& ogg) {
  Stereo sound = piece.make();
  const bool music = sound.Seconds() > 30;
  if (!music) HighPass(sound, 28);           // narrow pulses lean to one side, which clicks at both ends
  for (int round = 0; round < 3; ++round) {  // bending peaks makes it quieter, so once more
    const float now = music ? Loudness(sound) : LoudestMoment(sound);
    Master(sound, std::pow(10.f, (piece.loud - now) / 20));
  }
  const std::string wave = std::filesystem::temp_directory_path() / (name + ".wav");
  WriteWave(sound, wave);
  const bool written =
      std::system(("sox -D " + wave + " -C " + (music ? "4" : "3") + " " + ogg).c_str()) == 0;
  std::filesystem::remove(wave);
  if (!written) return false;
  std::printf("%-16s %6.2f s  %6.1f LUFS  peak %.2f  %4ju KB\n", name.c_str(), sound.Seconds(),
              music ? Loudness(sound) : LoudestMoment(sound), Peak(sound),
              static_cast<uintmax_t>(std::filesystem::file_size(ogg) / 1024));
  return true;
}

}  // namespace

int main(int count, char** words) {
  if (count < 2) return std::puts("make_sounds FOLDER [NAME...]"), 2;
  const std::string folder = words[1];
  const std::vector<std::string> wanted(words + 2, words + count);
  constexpr Take kTakes[] = {{1, 1},        {0.955f, 1.2f}, {1.045f, 0.85f},
                             {1.02f, 1.3f}, {0.975f, 0.9f}, {1.055f, 1.1f}};
  int failed = 0;
  std::setbuf(stdout, nullptr);
  for (const Piece& piece : Pieces::All()) {
    const bool named = std::find(wanted.begin(), wanted.end(), piece.name) != wanted.end();
    for (int n = 0; n < piece.takes; ++n) {
      const std::string name = piece.name + (n ? "_" + std::to_string(n + 1) : "");
      const std::string ogg = folder + "/" + name + ".ogg";
      if (wanted.empty() ? std::filesystem::exists(ogg) : !named) continue;
      take = kTakes[n];
      failed += !Make(piece, name, ogg);
    }
    take = {};
  }
  return failed;
}
