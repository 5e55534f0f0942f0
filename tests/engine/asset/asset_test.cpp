/*
 * Tries loading, configuration, the check of assets and downloads on small files that the tests
 * write into a temporary folder. SetUp writes three songs, one of them malformed, and starts a
 * game on that folder. The tests then move the game on with Tick and Run instead of waiting, and
 * Singer records what its loads bring.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/asset/asset_ref.h"
#include "engine/asset/check.h"
#include "engine/asset/config.h"
#include "engine/asset/downloads.h"
#include "engine/object/game.h"
#include "engine/value/log.h"

using namespace engine;

namespace {

// A kind of asset of this test: a song of whole numbers.
struct Song {
  std::vector<int> notes;
};
// Raised before parsing, so a failed read counts too. SetUp sets it back, and a test compares it
// to tell a shared asset from one that was read again.
int songsRead = 0;
// A song's key is its path below the folder without the ending: songs/high/high.song is
// "high/high".
const AssetKind<Song> songs{{
    .folder = "songs",
    .ending = ".song",
    .read =
        [](const AssetFile& file) {
          ++songsRead;
          return std::make_shared<const Song>(Song{ReadAs<std::vector<int>>(file.Parse())});
        },
}};

struct Skill {
  int power = 1;
  AssetRef<Song> song;
  ConfigRef<Skill> next;
};
DESCRIBE(Skill, power, song, next);

struct Singer : Component {
  AssetRef<Song> song;
  std::vector<std::string> heard;
  void Hear(const Asset<Song>& song) {
    // A load that failed calls back with an empty asset, which must be checked before its notes
    // are counted.
    heard.push_back(song ? std::to_string(song->notes.size()) : "nothing");
  }
  Routine Sing(std::string key) {
    const Loading<Song> load = LoadAsset<Song>(key);
    // The result tells whether the load succeeded; the notes may be read only then.
    const bool there = co_await load;
    heard.push_back(there ? "sang " + std::to_string(load->notes[0]) : "silence");
  }
};
DESCRIBE(Singer, song);

struct AssetsTest : testing::Test {
  // The process id keeps test runs that go on at the same time out of each other's files.
  std::string folder = testing::TempDir() + "starveil-assets-" + std::to_string(getpid());
  // Optional, so that a test can end the game and start another on the same folders, as after a
  // restart.
  std::optional<Game> game;

  void Write(const std::string& name, const std::string& text) {
    std::filesystem::create_directories(std::filesystem::path(folder + "/" + name).parent_path());
    std::ofstream(folder + "/" + name) << text;
  }
  void Start() { game.emplace(GameOptions{.assets = folder, .data = folder + "-data"}); }
  void SetUp() override {
    songsRead = 0;
    Write("songs/low.song", "[1, 2]");
    Write("songs/high/high.song", "[7, 8, 9]");
    // The break puts the mistake on the second line, which the tests expect to find in the
    // message.
    Write("songs/torn.song", "[7,\n x");
    Start();
  }
  void TearDown() override {
    // The game ends while its folders still exist.
    game.reset();
    std::filesystem::remove_all(folder);
    std::filesystem::remove_all(folder + "-data");
  }
};

TEST_F(AssetsTest, EveryoneGetsTheSameAssetAtItsTick) {
  const Loading<Song> first = LoadAsset<Song>("low"), second = LoadAsset<Song>("low");
  const Asset<Song> atOnce = LoadNow<Song>("low");
  EXPECT_FALSE(first.Ended());
  EXPECT_TRUE(LoadAsset<Song>("low", When::Now).Ended());
  // LoadNow has read the song by now, yet the earlier loads keep their tick: after three ticks
  // they are still open, and the fourth ends both.
  for (int i = 0; i < 3; ++i) {
    game->Tick();
    EXPECT_FALSE(first.Ended());
  }
  game->Tick();
  EXPECT_TRUE(first.Ended() && second.Ended());
  EXPECT_EQ(first.Get(), atOnce);
  EXPECT_EQ(second.Get(), atOnce);
  EXPECT_EQ(*LoadNow<std::string>("songs/low.song"), "[1, 2]");
  // The keys come from the files' names, sorted, so "torn" is among them although it can't be
  // read.
  EXPECT_EQ(AssetKeys<Song>(), (std::vector<std::string>{"high/high", "low", "torn"}));
  EXPECT_EQ(AssetKeys<Song>("high"), std::vector<std::string>{"high/high"});

  const int before = songsRead;
  // The loads and atOnce above still hold the song, so it isn't forgotten and the next LoadNow
  // doesn't raise songsRead.
  Assets::Get().ForgetUnused();
  LoadNow<Song>("low");
  EXPECT_EQ(songsRead, before) << "it is still held here";
}

TEST_F(AssetsTest, AFailureIsToldAndNotRemembered) {
  LogCapture log;
  const Loading<Song> torn = LoadAsset<Song>("torn"), missing = LoadAsset<Song>("missing", When::Now);
  EXPECT_TRUE(missing.Ended());
  EXPECT_FALSE(missing);
  game->Run(5);
  EXPECT_FALSE(torn);
  EXPECT_NE(torn.Error().find("torn.song:2"), std::string::npos) << torn.Error();
  EXPECT_EQ(log.Count(LogLevel::Warning), 2);
  // Where LoadAsset reports a failure through its result and a warning, LoadNow throws. As the
  // failure isn't kept, the corrected file is read by the next call.
  EXPECT_THROW(LoadNow<Song>("torn"), JsonError);
  Write("songs/torn.song", "[7]");
  EXPECT_EQ(LoadNow<Song>("torn")->notes[0], 7);
}

TEST_F(AssetsTest, ALoadEndsWithTheLifeThatAskedForIt) {
  LogCapture log;
  Singer& singer = MakeObject("singer").Add<Singer>();
  singer.Keep(singer.Sing("low"));
  singer.Keep(singer.Sing("missing"));
  LoadAsset<Song>("low", {&singer, &Singer::Hear});
  LoadAsset<Song>("torn", {&singer, &Singer::Hear});
  game->Run(6);
  // Sorted, because the order in which loads end isn't tested. "2" is the count of notes in low
  // and "sang 1" its first note; torn gives "nothing" and missing "silence".
  std::sort(singer.heard.begin(), singer.heard.end());
  EXPECT_EQ(singer.heard, (std::vector<std::string>{"2", "nothing", "sang 1", "silence"}));

  const auto source = Templates::Get().Build("singer", Json::Parse(R"({"Singer": {}})"));
  SceneObject& pooled = Spawn(*source);
  LoadAsset<Song>("low", {pooled.Get<Singer>(), &Singer::Hear});
  // Switching the object off ends its life and the next Spawn hands out the same object, so the
  // load asked for before must not reach it. Of the two that follow, LatestLoad lets the second
  // replace the first, and high/high has three notes.
  pooled.SetActive(false);
  EXPECT_EQ(&Spawn(*source), &pooled);
  LatestLoad<Song> latest;
  latest.Load("low", {pooled.Get<Singer>(), &Singer::Hear});
  latest.Load("high/high", {pooled.Get<Singer>(), &Singer::Hear});
  game->Run(6);
  EXPECT_EQ(pooled.Get<Singer>()->heard, std::vector<std::string>{"3"}) << "only the newest, of this life";
  Destroy(pooled);
  game->Tick();
}

TEST_F(AssetsTest, ConfigurationIsStrictAndRefersToItsOwnKind) {
  Write("config/Skill.json", R"({"power": 3, "next": "skills/better", "song": "low"})");
  Write("config/skills/better.json", R"({"class": "Skill", "power": 9})");
  // The unknown member "pover" must make the config fail instead of leaving power at its default.
  Write("config/skills/odd.json", R"({"class": "Skill", "pover": 9})");
  EXPECT_EQ(Config<Skill>().next->power, 9);
  EXPECT_EQ(Config<Skill>().next, ConfigRef<Skill>("skills/better"));
  // The addresses are equal, so both ways lead to one shared object.
  EXPECT_EQ(&Config<Skill>("skills/better"), &*Config<Skill>().next);
  EXPECT_EQ(Config<Skill>().song, AssetRef<Song>("low"));
  EXPECT_THROW(Config<Skill>("skills/odd"), JsonError);
  Write("config/skills/best.json", R"({"extends": "Skill", "class": "Skill", "power": 10})");
  // A config that extends itself must end in an error, not in endless reading. In best above,
  // power 10 replaces the 3 of Skill while the song "low" is taken over.
  Write("config/skills/own.json", R"({"extends": "skills/own"})");
  EXPECT_EQ(Config<Skill>("skills/best").power, 10);
  EXPECT_EQ(Config<Skill>("skills/best").song, AssetRef<Song>("low"));
  EXPECT_THROW(Config<Skill>("skills/own"), JsonError);
  EXPECT_THROW(Config<Downloads::Script>("skills/better"), std::runtime_error);
}

TEST_F(AssetsTest, TheCheckTellsEveryMistakeWithItsPlace) {
  const auto clean = CheckAssets();
  // The one mistake is the malformed song of SetUp, which stays in the expected list below.
  ASSERT_EQ(clean.size(), 1u);
  Write("config/Skill.json", "{\"power\": \"much\",\n\"next\": \"none\",\n\"song\": \"lost\"}");
  Write("templates/a.json",
        "{\"Singer\": {\"song\": \"lost\",\n\"volume\": 1},\n\"Dancer\": {},\n\"angle\": []}");
  // This template and the scene Hall extend a.json, but its mistakes are expected just once, under
  // its own name.
  Write("templates/b.json", "{\"extends\": \"a\",\n\"variants\": {\"loud\": {\n\"Singer\": {\"tone\": 1}}}}");
  Write("templates/c.json", "{\"extends\": \"d\"}");
  Write("scenes/Hall.json", "{\"children\": {\"Door\": {\"extends\": \"a\",\n\"colour\": 1}}}");
  Write("other/table.json", "{\"a\": 1,\n\"a\": 2}");
  const std::string expected[] = {
      "config/Skill.json:1:", "config/Skill.json:2:", "config/Skill.json:3:", "other/table.json:2:",
      "scenes/Hall.json:2:",  "songs/torn.song:2:",   "templates/a.json:1:",  "templates/a.json:2:",
      "templates/a.json:3:",  "templates/a.json:4:",  "templates/b.json:3:",  "templates/c.json:1:",
  };
  std::vector<std::string> found = CheckAssets();
  // Sorted to stand in the order of the expected list; then each pair is compared by path and
  // line, not by the wording that follows.
  std::sort(found.begin(), found.end());
  ASSERT_EQ(found.size(), std::size(expected)) << testing::PrintToString(found);
  for (size_t i = 0; i < found.size(); ++i) {
    EXPECT_TRUE(found[i].starts_with(folder + "/" + expected[i])) << found[i] << " for " << expected[i];
  }
}

TEST_F(AssetsTest, ADownloadPlaysFailsAndIsRemembered) {
  Write("downloads.json", R"({"Chapter2": {"bytes": 1000, "seconds": 0.5, "fails": 1}})");
  EXPECT_EQ(PendingBytes("Chapter2"), 1000);
  EXPECT_EQ(PendingBytes("Chapter9"), -1);
  std::shared_ptr<const Download> download = Fetch("Chapter2");
  // While a download is under way, a second Fetch joins it instead of starting another.
  EXPECT_EQ(Fetch("Chapter2"), download);
  game->Run(10);
  EXPECT_GT(download->progress, 0.2f);
  game->Run(10);
  EXPECT_TRUE(download->Ended());
  EXPECT_FALSE(download->done.Ok());
  EXPECT_FALSE(download->failure.empty());
  // The entry allows for one failure, so this new attempt after the failed one must succeed.
  download = Fetch("Chapter2");
  game->Run(32);
  EXPECT_TRUE(download->done.Ok());
  EXPECT_EQ(download->progress, 1);
  // The new game uses the same data folder, where the finished download is remembered: no bytes
  // are pending, and Fetch succeeds within one tick.
  game.reset();
  Start();
  EXPECT_EQ(PendingBytes("Chapter2"), 0);
  download = Fetch("Chapter2");
  game->Tick();
  EXPECT_TRUE(download->done.Ok());
}

}  // namespace
