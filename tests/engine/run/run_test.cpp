/*
 * Calls the engine's Run with command-line words and checks its status, its error text and what it
 * leaves on disk. Diary is put into a scene by JSON and writes what reaches it into a static list,
 * with the second on the game's clock. Running gives each test a fresh folder, which serves for
 * data, assets and touch files.
 */
#include "engine/run/run.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/input/input.h"
#include "engine/object/game.h"
#include "engine/run/arguments.h"

using namespace engine;

namespace {

namespace fs = std::filesystem;
using Words = std::vector<std::string>;

// Writes down what happens to it.
struct Diary : Component {
  void Start() override {
    App().paused.Add(this, [this](bool paused) { Tell(paused ? "paused" : "back"); });
    App().quitting.Add(this, [] { Files::Get().Write("diary", "saved"); });
  }
  void Update() override {
    const Input& input = Input::Get();
    if (input.pointer.wentDown) Tell("down at " + std::to_string(int(input.pointer.place.y)));
    // The number drawn from the app's random source makes the seed show in the story.
    if (input.BackReleased()) Tell("back key, luck " + std::to_string(App().random.Below(1'000'000)));
  }
  void Tell(const std::string& what) {
    story.push_back(std::to_string(Time().Utc().Second()) + " s: " + what);
  }
  // Static, as the component is gone when Run returns; the test empties it before each run.
  static inline std::vector<std::string> story;
};
DESCRIBE(Diary);

struct Running : testing::Test {
  fs::path folder = fs::temp_directory_path() / ("starveil-run-" + std::to_string(getpid()));
  void SetUp() override { fs::create_directories(folder); }
  void TearDown() override { fs::remove_all(folder); }
  std::string Write(const std::string& name, const std::string& text) {
    std::ofstream(folder / name) << text;
    return folder / name;
  }
};

TEST_F(Running, WrongWordsAreRefusedInOneLineWithStatus2) {
  const std::string touches = Write("bad.touch", "1 jump\n");
  const struct {
    Words words;
    const char* message;
  } cases[] = {
      {{"--sceen", "x"}, "there is no '--sceen'; there are --release, --scene NAME, "},
      {{"--ticks", "many"}, "--ticks takes a whole number from 1, not 'many'"},
      {{"--level", "0"}, "--level takes a whole number from 1"},
      {{"--seed"}, "--seed needs a value: --seed N"},
      {{"--touch", touches}, "bad.touch:1: expected TICK"},
      {{"--touch", "/no/such"}, "there is no file /no/such"},
      {{"--picture", "/no/such.png"}, "there is no folder /no"},
      {{"--scene", "NoSuchScene"}, "NoSuchScene"},
      {{"--scene", "Empty"}, "this build has no scene 'Empty'"},
  };
  for (const auto& c : cases) {
    // Good words come first, so a refusal must come from those of the case.
    Words words{"--headless", "--ticks", "1", "--data", folder};
    words.insert(words.end(), c.words.begin(), c.words.end());
    testing::internal::CaptureStderr();
    // NoSuchScene passes this question and fails only when it is looked for, while Empty is
    // refused by the answer itself.
    const int status =
        engine::Run(words, {.hasScene = [](const std::string& name) { return name != "Empty"; }});
    const std::string said = testing::internal::GetCapturedStderr();
    EXPECT_EQ(status, 2) << said;
    EXPECT_NE(said.find(c.message), std::string::npos) << said;
    EXPECT_EQ(std::count(said.begin(), said.end(), '\n'), 1) << said;
  }
}

TEST_F(Running, WithoutADisplayItEndsAtOnceWithWhatToTryThere) {
  if (fs::exists("/dev/dri")) GTEST_SKIP() << "SDL finds a screen without a window system";
  // These stay unset for the whole process, which the other tests here bear because they run
  // headless.
  for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY", "SDL_VIDEODRIVER"}) unsetenv(name);
  setenv("XDG_RUNTIME_DIR", folder.c_str(), 1);  // Wayland's library complains without it
  testing::internal::CaptureStderr();
  const int status = engine::Run({"--data", folder}, {.withoutDisplay = "Try this."});
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "starveil: there is no display. Try this.\n");
  EXPECT_EQ(status, 2);
}

TEST_F(Running, ARunFollowsItsTouchesRepeatsFromItsSeedAndSavesAtItsEnd) {
  fs::create_directories(folder / "scenes");
  Write("scenes/Tale.json", R"({"children": {"Writer": {"Diary": {}}}})");
  // The first number is the tick. The back at 500 lies after quit, so a run that went on would
  // write a fifth line.
  const std::string touches = Write(
      "tale.touch", "60 down 360 100\n61 up 360 100\n120 pause\n360 resume\n420 back\n480 quit\n500 back\n");
  const std::string picture = folder / "last.png";
  const auto run = [&](const char* seed) {
    Diary::story.clear();
    EXPECT_EQ(engine::Run(
                  {"--headless", "--data", folder, "--touch", touches, "--seed", seed, "--picture", picture},
                  {.scene = "Tale", .assets = folder}),
              0);
    return Diary::story;
  };
  const std::vector<std::string> first = run("5");
  ASSERT_EQ(first.size(), 4u);
  // The touch file counts y from the top and the pointer from the bottom: 1280 - 100 = 1180.
  EXPECT_EQ(first[0], "1 s: down at 1180");
  // Seconds are cut to whole ones, and a pause is told before its own tick's time is counted: 119
  // ticks make 1.98 s, so 1.
  EXPECT_EQ(first[1], "1 s: paused");
  EXPECT_EQ(first[2], "5 s: back") << "time goes on while the app is away";
  EXPECT_EQ(ReadFile(folder / "diary"), "saved");
  EXPECT_TRUE(FileExists(picture));
  // The same seed and touches must repeat every line; another seed changes the number behind luck.
  EXPECT_EQ(run("5"), first);
  EXPECT_NE(run("6"), first);
}

}  // namespace
