/*
 * Checks voices, gaps, music, pauses, sources and cues, first by counting game ticks and asking
 * voices for their gain, then by reading the samples that were put out. A Ref to a voice turns
 * false once the voice is over, which is how the tests see an end. The tests with a device play
 * something, wait until the written file has grown far enough and take the peak of a stretch of
 * it.
 */
#include <gtest/gtest.h>

#include <SDL.h>

#include <filesystem>
#include <fstream>

#include "engine/object/template.h"
#include "engine/sound/cue.h"
#include "engine/sound/sound_source.h"
#include "engine/value/log.h"

using namespace engine;

namespace {

// Rounds to the nearest tick, so 0.15 s gives 9 even if the product falls just short of it.
int Ticks(float seconds) { return static_cast<int>(seconds * 60 + 0.5f); }

struct Sound : testing::Test {
  Game game;
  // Declared after the game, so the built original is destroyed before it. Make hands out a clone.
  std::unique_ptr<SceneObject> made;
  SceneObject& Make(const char* json) {
    made = Templates::Get().Build("speaker", Json::Parse(json));
    return Clone(*made);
  }
};

TEST_F(Sound, OneShotsLastAsLongAsTheirClip) {
  const float length = Audio().Length("explosion_small");
  EXPECT_NEAR(length, 0.9f, 0.02f);
  const Ref<Voice> now = Audio().Play("explosion_small"),
                   later = Audio().Play("explosion_small", {.delay = 0.5f});
  // 0.9 s are 54 ticks: the voice lives at 52 and is gone at 56. The delayed one needs 0.5 + 0.9
  // s, or 84 ticks, and is gone at 86.
  game.Run(Ticks(length) - 2);
  EXPECT_TRUE(now);
  game.Run(4);
  EXPECT_FALSE(now);
  EXPECT_TRUE(later);
  game.Run(Ticks(0.5f));
  EXPECT_FALSE(later);
  EXPECT_EQ(Audio().Begun("explosion_small"), 2);
}

TEST_F(Sound, TheSameClipKeepsItsGapAndTheOldestMakesRoom) {
  EXPECT_TRUE(Audio().Play("hit_heavy", {.gap = 0.05f}));
  EXPECT_FALSE(Audio().Play("hit_heavy", {.gap = 0.05f}));
  EXPECT_TRUE(Audio().Play("shot_heavy", {.gap = 0.05f})) << "another clip does not wait";
  // The gap of 0.05 s is 3 ticks, so after 4 the clip may sound again.
  game.Run(4);
  const Ref<Voice> second = Audio().Play("hit_heavy", {.gap = 0.05f});
  EXPECT_TRUE(second);
  for (int i = 0; i < 30; ++i) Audio().Play("hit_heavy");
  game.Tick();
  EXPECT_LE(Audio().Playing("hit_heavy"), 8);
  EXPECT_FALSE(second);
  EXPECT_EQ(Audio().Playing("shot_heavy"), 1);
}

TEST_F(Sound, MusicFadesOverAndGoesOnForever) {
  Audio().Music("home", 1);
  game.Run(Ticks(100));
  const Ref<Voice> home = Audio().music;
  ASSERT_TRUE(home) << "it is 80 seconds long";
  Audio().Music("home", 1);
  EXPECT_EQ(Audio().music, home) << "the same piece goes on";
  EXPECT_FLOAT_EQ(home->Gain(), 1);

  Audio().Music("boss", 1);
  game.Run(Ticks(0.5f));
  const Ref<Voice> boss = Audio().music;
  // Half way, both stand near the root of 0.5, about 0.71, and not at 0.5, so that their powers
  // add up to 1.
  EXPECT_NEAR(home->Gain(), 0.7f, 0.05f);
  EXPECT_NEAR(boss->Gain(), 0.7f, 0.05f);
  game.Run(Ticks(0.6f));
  EXPECT_FALSE(home);
  EXPECT_FLOAT_EQ(boss->Gain(), 1);

  Audio().SetLevel(SoundGroup::BGM, -20);
  // -20 dB is a factor of 10^(-20/20) = 0.1. At -80 the gain is exactly 0, not 0.0001.
  EXPECT_NEAR(boss->Gain(), 0.1f, 0.001f);
  Audio().SetLevel(SoundGroup::BGM, -80);
  EXPECT_EQ(boss->Gain(), 0);
  Audio().Music({}, 0);
  game.Tick();
  EXPECT_EQ(Audio().Playing(), 0);
}

TEST_F(Sound, APauseStopsTimeForAll) {
  const Ref<Voice> shot = Audio().Play("shot_heavy");
  Token pause = Audio().paused.Ask();
  game.paused.Raise(true);
  game.Run(Ticks(5));
  // The token and the paused game each hold the sound, so ending one is not enough. None of these
  // 6 s counts towards the clip, which ends between 0.3 and 0.6 s of running time.
  pause.End();
  game.Run(Ticks(1));
  EXPECT_TRUE(shot) << "the program is still in the background";
  game.paused.Raise(false);
  game.Run(Ticks(0.3f));
  EXPECT_TRUE(shot);
  game.Run(Ticks(0.3f));
  EXPECT_FALSE(shot);
}

TEST_F(Sound, WhatBelongsToAnObjectEndsWithIt) {
  SceneObject& ship =
      Make(R"({"SoundSource": {"clip": "laser", "loop": true, "volume": 0.5, "playsAtOnce": true}})");
  SoundSource& laser = *ship.Get<SoundSource>();
  const Ref<Voice> over = laser.PlayOnce("lose", 0.5f);
  const Ref<Voice> other = Audio().Play("lose");
  game.Run(Ticks(3));
  EXPECT_TRUE(laser.IsPlaying());
  // The source's volume times the shot's own: 0.5 * 0.5. A later change of volume reaches voices
  // that already play.
  EXPECT_FLOAT_EQ(over->Gain(), 0.25f);
  laser.volume = 1;
  EXPECT_FLOAT_EQ(over->Gain(), 0.5f);
  ship.SetActive(false);
  game.Tick();
  EXPECT_FALSE(laser.IsPlaying());
  EXPECT_FALSE(over);
  EXPECT_TRUE(other);
  ship.SetActive(true);
  EXPECT_TRUE(laser.IsPlaying());
}

TEST_F(Sound, ACueChoosesOneOfItsClips) {
  Cue cue = ReadAs<Cue>(Json::Parse(R"({"clips": ["hit", "coin"], "gap": 0.1, "group": "UI"})"));
  EXPECT_TRUE(Audio().Play(cue));
  EXPECT_FALSE(Audio().Play(cue)) << "the gap is the set's, whichever clip is next";
  // Nine ticks lie between plays, more than the 6 of the gap, so the gap refuses none of them.
  for (int i = 0; i < 40; ++i) game.Run(Ticks(0.15f)), Audio().Play(cue);
  EXPECT_GT(Audio().Begun("hit"), 5);
  EXPECT_GT(Audio().Begun("coin"), 5);
  cue = ReadAs<Cue>(Json("button"));
  EXPECT_TRUE(Audio().Play(cue));
}

TEST(BrokenSound, IsOneLineAndSilence) {
  const std::string folder = testing::TempDir() + "broken_assets";
  std::filesystem::create_directories(folder + "/sounds");
  std::ofstream(folder + "/sounds/torn.ogg") << "OggS and then nothing of use";
  const LogCapture log;
  Game game({.assets = folder});
  for (int i = 0; i < 3; ++i) {
    EXPECT_FALSE(Audio().Play("torn"));
    EXPECT_FALSE(Audio().Play("missing"));
    game.Tick();
  }
  EXPECT_EQ(log.Count(LogLevel::Error), 2);
  EXPECT_TRUE(log.Has("torn.ogg"));
  EXPECT_TRUE(log.Has("missing.ogg"));
}

// SDL's driver that writes to a file stands for the loudspeaker, and for time: it takes what it can get.
struct SoundDevice : testing::Test {
  static constexpr size_t kSecond = 2 * 44100;  // samples
  const std::string heard = testing::TempDir() + "heard.raw";
  // SDL reads these when it opens the device, so they are set before a test makes its Game.
  SoundDevice() {
    SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
    SDL_setenv("SDL_DISKAUDIOFILE", heard.c_str(), 1);
    SDL_setenv("SDL_DISKAUDIODELAY", "0", 1);
  }
  ~SoundDevice() override { std::filesystem::remove(heard); }

  size_t Heard() const { return std::filesystem::file_size(heard) / sizeof(float); }
  void Wait(size_t samples) const {
    for (const size_t past = Heard() + samples; Heard() < past;) SDL_Delay(1);
  }
  // Positions are in samples, not bytes, and from must not exceed past. What the file does not
  // hold yet stays 0.
  std::vector<float> Samples(size_t from, size_t past) const {
    std::vector<float> samples(past - from);
    std::ifstream file(heard, std::ios::binary);
    file.seekg(static_cast<std::streamoff>(from * sizeof(float)));
    file.read(reinterpret_cast<char*>(samples.data()),
              static_cast<std::streamsize>(samples.size() * sizeof(float)));
    return samples;
  }
  float Peak(size_t from, size_t past) const {
    float highest = 0;
    for (const float sample : Samples(from, past)) highest = std::max(highest, std::abs(sample));
    return highest;
  }
  // The device runs on while the game still reads the first clip; on a busy machine that takes it seconds.
  size_t Begin() const {
    const std::vector<float> samples = Samples(0, Heard());
    return static_cast<size_t>(std::ranges::find_if(samples, [](float s) { return s != 0; }) -
                               samples.begin());
  }
};

TEST_F(SoundDevice, HearsWhatPlaysAndMusicBeginsAgain) {
  size_t musicEnds = 0;
  {
    Game game({.manualClock = std::nullopt});
    Audio().Music("home", 0);
    Audio().Play("explosion_large");
    musicEnds = static_cast<size_t>(Audio().Length("home") * kSecond);
    Wait(musicEnds + 5 * kSecond);
  }
  // The game has ended, so the file no longer grows while it is read.
  EXPECT_LE(Peak(0, Heard()), 0.9f) << "the limiter holds it";
  const size_t begin = Begin();
  EXPECT_GT(Peak(begin, begin + kSecond), 0.1f);
  EXPECT_GT(Peak(begin + 10 * kSecond, begin + 12 * kSecond), 0.05f) << "the music alone";
  EXPECT_GT(Peak(begin + musicEnds + kSecond, begin + musicEnds + 4 * kSecond), 0.05f)
      << "from its beginning again";
}

TEST_F(SoundDevice, HearsAnExplosionAfterManySilentLoopsAndNothingWhileTheAppIsAway) {
  Game game({.manualClock = std::nullopt});
  const auto peakSince = [&](size_t from) {
    Wait(2 * kSecond);
    return Peak(from, Heard());
  };
  Audio().SetLevel(SoundGroup::BGM, -80);
  // Each turn starts another piece without a fade. If silent pieces kept their channels, 70 of
  // them could leave none for the explosion.
  for (int i = 0; i < 70; ++i) {
    Audio().Music(i % 2 ? "home" : "boss", 0);
    game.Tick();
  }
  const size_t before = Heard();
  Audio().Play("explosion_small");
  EXPECT_GT(peakSince(before), 0.1f);
  Audio().SetLevel(SoundGroup::BGM, 0);
  game.Tick();
  EXPECT_GT(peakSince(Heard()), 0.05f) << "music is switched on again";

  const Ref<Voice> music = Audio().music;
  music->Stop(0.2f);
  game.paused.Raise(true);  // no tick comes until the app is back
  // Longer than the fade of 0.2 s, so the voice would be over at the next tick if the time away
  // counted.
  SDL_Delay(300);
  EXPECT_EQ(peakSince(Heard() + kSecond / 10), 0);
  game.paused.Raise(false);
  game.Tick();
  EXPECT_TRUE(music) << "it fades on from where it was";
  EXPECT_GT(peakSince(Heard()), 0.05f);
}

TEST_F(SoundDevice, HearsMusicThatTakesTheChannelOfAJingle) {
  Game game({.manualClock = std::nullopt});
  const Ref<Voice> jingle = Audio().Play("button");
  SDL_Delay(300);  // the next scene loads, and the jingle ends meanwhile
  Wait(kSecond);
  // No tick has come since Play, so the game still holds the voice although its sound is over. Its
  // fade must not silence the music that takes the channel.
  jingle->Stop(0.1f);
  Audio().Music("home", 0.1f);
  game.Tick();
  SDL_Delay(200);
  game.Tick();
  const size_t from = Heard();
  Wait(2 * kSecond);
  EXPECT_GT(Peak(from, Heard()), 0.05f);
}

TEST_F(SoundDevice, HearsOneOrAnotherTakeOfASound) {
  const std::string folder = testing::TempDir() + "takes";
  std::filesystem::create_directories(folder + "/sounds");
  const auto copy = [&](const char* from, const char* to) {
    std::filesystem::copy_file(std::string("assets/sounds/") + from, folder + "/sounds/" + to,
                               std::filesystem::copy_options::overwrite_existing);
  };
  copy("hit_crystal.ogg", "crack.ogg");
  copy("hurt.ogg", "crack_2.ogg");
  int loud = 0;
  {
    Game game({.assets = folder, .manualClock = std::nullopt});
    Audio().Prepare("crack");
    for (int i = 0; i < 20; ++i) {
      const size_t from = Heard();
      Audio().Play("crack");
      Wait(kSecond);
      loud += Peak(from, Heard()) > 0.4f;
    }
  }
  // A peak of 0.4 tells the two takes apart. If each comes half the time, fewer than 3 or more
  // than 17 loud ones in 20 happen about 4 times in 10,000 runs.
  EXPECT_GT(loud, 2);
  EXPECT_LT(loud, 18);
}

}  // namespace
