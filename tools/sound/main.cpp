// Makes the game's sounds and music: those that are named, or all that are missing. See tools/make_sounds.sh.
//
// They are kept as Ogg in the repository, since making all takes a minute. sox writes them.
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "tools/sound/piece.h"

using namespace synth;

int main(int count, char** words) {
  if (count < 2) return std::puts("make_sounds FOLDER [NAME...]"), 2;
  const std::string folder = words[1];
  const std::vector<std::string> wanted(words + 2, words + count);
  int failed = 0;
  std::setbuf(stdout, nullptr);
  for (const Piece& piece : Pieces::All()) {
    const std::string ogg = folder + "/" + piece.name + ".ogg";
    const bool named = std::find(wanted.begin(), wanted.end(), piece.name) != wanted.end();
    if (wanted.empty() ? std::filesystem::exists(ogg) : !named) continue;
    Stereo sound = piece.make();
    const bool music = sound.Seconds() > 30;
    if (!music) HighPass(sound, 28);           // narrow pulses lean to one side, which clicks at both ends
    for (int round = 0; round < 3; ++round) {  // bending peaks makes it quieter, so once more
      const float now = music ? Loudness(sound) : LoudestMoment(sound);
      Master(sound, std::pow(10.f, (piece.loud - now) / 20));
    }
    const std::string wave = std::filesystem::temp_directory_path() / (piece.name + ".wav");
    WriteWave(sound, wave);
    failed += std::system(("sox -D " + wave + " -C " + (music ? "4" : "3") + " " + ogg).c_str()) != 0;
    std::printf("%-16s %6.2f s  %6.1f LUFS  peak %.2f  %4ju KB\n", piece.name.c_str(), sound.Seconds(),
                music ? Loudness(sound) : LoudestMoment(sound), Peak(sound),
                static_cast<uintmax_t>(std::filesystem::file_size(ogg) / 1024));
    std::filesystem::remove(wave);
  }
  return failed;
}
