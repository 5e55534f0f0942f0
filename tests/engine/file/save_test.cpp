/*
 * Puts files and saves through kills, full disks, blocked names and damage, and checks that what
 * is read back is one complete set. A `Save` hands its parts to the living `Files`, so one has to
 * exist before anything is stored or loaded. Writes are queued and can be read at once, while
 * `Finish` waits for the disk and tells whether it took them. On disk a set passes through `.new`
 * files and a list in `sets`, and the file it replaces stays as `.old`. The tests lay out such
 * remains by hand to begin in the middle of an interrupted save. Preferences, standard streams and
 * the cipher follow at the end.
 */
#include "engine/file/save.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <future>

#include "engine/file/cipher.h"
#include "engine/file/preferences.h"
#include "engine/math/random.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "tests/engine/file/full_disk.h"

using namespace engine;

namespace {

struct Kept : testing::Test {
  // The process number keeps test runs that go on at the same time out of each other's folders.
  std::string folder = testing::TempDir() + "starveil-" + std::to_string(getpid());
  std::string At(const std::string& name) const { return folder + "/" + name; }
  const std::string killed = folder + "-killed";  // a copy, as a killed game leaves it
  void SetUp() override {
    for (const std::string& one : {folder, killed}) std::filesystem::remove_all(one);
  }
  void TearDown() override { SetUp(); }

  // The game's two kinds that must agree.
  Save Pair(int userVersion = 2) { return Save("ada", {{"user", userVersion}, {"bag", 1}}); }
  static OrderedMap<std::string, Json> Both(int value) {
    return {{"user", value}, {"bag", Json::Map{{"items", value}}}};
  }
  // Gives the number that both parts hold, or 0 if there is no save to load. The tests therefore
  // count their values from 1.
  int Loaded(Save save) {
    const std::optional<Save::Parts> parts = save.Load();
    if (!parts) return 0;
    const int user = parts->Find("user")->data.Int();
    EXPECT_EQ(parts->Find("bag")->data.At("items").Int(), user) << "both are of one set";
    return user;
  }
};

// A child saves rising numbers until it is killed at some moment, then the parent looks at what is
// left. Forty rounds go on in the same folder, so each also starts from what the kill before it
// has left.
TEST_F(Kept, AKilledProcessLosesNoFinishedSave) {
  Random random(7);
  for (int round = 0; round < 40; ++round) {
    int pipes[2];
    ASSERT_EQ(pipe(pipes), 0);
    // This `Files` lives only inside the lambda. The folder can be used by one at a time, so it
    // has to be free again before the child opens it.
    const int before = round == 0 ? 0 : [&] {
      Files files(folder);
      return Loaded(Pair());
    }();
    const pid_t child = fork();
    if (child == 0) {
      Files files(folder);
      Save save = Pair();
      for (int i = before + 1;; ++i) {
        OrderedMap<std::string, Json> parts = Both(i);
        // The size changes from save to save, 977 bytes for 1 and 804 for 52, so that the kills
        // hit different stages of writing.
        parts["bag"]["ballast"] = std::string(i * 977 % 50000, 'x');
        {
          // What is written while this lives belongs to one set. The block ends before `Finish`,
          // so the set is complete by then.
          const Files::Together set;
          save.Store(parts);
          files.Write("purse", std::to_string(i));
        }
        files.Finish();
        // Reported only once the disk is done, so each number the parent reads stands for a
        // finished save. The pipe keeps the numbers after the child is dead.
        if (write(pipes[1], &i, sizeof i) != sizeof i) _exit(1);
      }
    }
    usleep(2000 + random.Below(12000));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    // The parent's own writing end has to go first, or the loop below would wait forever: `read`
    // reports the end only when no writer is left.
    close(pipes[1]);
    int finished = before;
    // Ends with the last number reported, or still with `before` if the child came to none.
    while (read(pipes[0], &finished, sizeof finished) == sizeof finished) {
    }
    close(pipes[0]);
    LogCapture log;
    Files files(folder);
    const int found = Loaded(Pair());
    EXPECT_GE(found, finished);
    // If 17 was reported last, 18 may have reached the disk just before the kill cut off its
    // report. 19 can't, as it is begun only after that report.
    EXPECT_LE(found, finished + 1);
    EXPECT_EQ(files.Read("purse").value_or("0"), std::to_string(found)) << "it is of the same set";
    EXPECT_EQ(Loaded(Pair()), found) << "and again";
    EXPECT_TRUE(log.Lines().empty()) << log.Lines()[0].text;
  }
}

TEST_F(Kept, WhatFindsNoRoomStaysDueUntilThereIsSome) {
  // Optional, so that it can be closed further down while the disk is full.
  std::optional<Files> files(folder);
  Save save = Pair();
  save.Store(Both(1));
  EXPECT_TRUE(files->Finish());
  LogCapture log;
  Outcome stored;
  {
    const FullDisk full;
    stored = save.Store(Both(2));
    for (const char* bytes : {"a", "b"}) files->Write("replay", bytes);
    EXPECT_FALSE(files->Finish());
    files->Deliver();
    EXPECT_TRUE(!stored.Ended() && files->IsStuck());
    // Nothing has reached the disk, so this comes from the queue, where the later of two writes to
    // a name counts.
    EXPECT_EQ(files->Read("replay"), "b");
    EXPECT_EQ(Loaded(Pair()), 2);
    save.Store(Both(3));
  }
  // Waits up to ten seconds, 100 times 0.1. `Deliver` is called, but nothing new is written, so
  // the retry has to come from `Files` itself.
  for (int i = 0; i < 100 && files->IsStuck(); ++i) usleep(100'000), files->Deliver();
  EXPECT_FALSE(files->IsStuck()) << "nobody has asked for another try";
  EXPECT_TRUE(stored.Ok());
  // Several writes have failed, but the trouble is told once.
  EXPECT_EQ(log.Count(LogLevel::Warning), 1);
  {
    const FullDisk full;
    save.Store(Both(4));
    // Closing can't wait for room without end, so the fourth save is given up, and the third has
    // to be whole after that.
    files.reset();
  }
  files.emplace(folder);
  EXPECT_EQ(Loaded(Pair()), 3);
  EXPECT_EQ(files->Read("replay"), "b");
}

TEST_F(Kept, ASaveIsReadWhileTheDiskIsStillWritingIt) {
  Files files(folder);
  Save save = Pair();
  save.Store(Both(1));
  EXPECT_TRUE(files.Finish());
  // Opening a named pipe for writing blocks until somebody opens it for reading. This holds the
  // disk's work at a known point for as long as the test needs.
  const std::string pipe = At(save.FileOf("bag") + ".new");  // whoever writes it waits for a reader
  ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
  save.Store(Both(2));
  std::promise<void> loaded;
  std::future<int> reader = std::async(std::launch::async, [&] {
    // The time limit is for a load that waits for the disk: the pipe is then opened after all, and
    // the test fails instead of hanging.
    loaded.get_future().wait_for(std::chrono::seconds(10));
    return open(pipe.c_str(), O_RDONLY);
  });
  EXPECT_EQ(Loaded(Pair()), 2);
  Pair().Store(Both(3));
  EXPECT_EQ(Loaded(Pair()), 3);
  EXPECT_TRUE(std::filesystem::exists(pipe)) << "it has waited for the disk";
  loaded.set_value();
  const int end = reader.get();
  EXPECT_TRUE(files.Finish()) << "what a pipe can't keep is written again";
  // Closed only after `Finish`, since writing to a pipe without a reader raises SIGPIPE.
  close(end);
  EXPECT_EQ(Loaded(Pair()), 3);
}

TEST_F(Kept, ASetThatAKilledGameLeftAndThatFindsNoPlaceYetIsOnTheDisk) {
  std::filesystem::create_directories(At("sets"));
  // A file can't be moved onto a folder, so `bag.new` can't take its final name. Its content is
  // complete, though, and so it counts as stored.
  std::filesystem::create_directories(At("bag/in the way"));
  std::ofstream(At("bag.new")) << "5";
  std::ofstream(At("sets/1")) << "=bag\n";
  Files files(folder);
  EXPECT_EQ(files.Read("bag"), "5");
  EXPECT_TRUE(files.Stored("bag").Ended());
}

TEST_F(Kept, ASetWaitsForAnInterruptedOneThatHoldsAFileOfIts) {
  std::filesystem::create_directories(At("sets"));
  const auto blocked = {"chest", "key", "key.old"};
  for (const char* name : blocked) std::filesystem::create_directories(At(name) + "/in the way");
  // Set 1 is half done: `bag` has been moved, and `chest.new` waits behind a folder. The new set
  // holds `bag` as well, so it has to wait for set 1 although its own `key` is blocked too.
  std::ofstream(At("bag")) << "5";  // has its place already
  std::ofstream(At("chest.new")) << "1";
  std::ofstream(At("sets/1")) << "=bag\n=chest\n";
  Files(folder).WriteSet({{"key", "2"}, {"bag", "6"}});
  for (const char* name : blocked) std::filesystem::remove_all(At(name));
  // A fresh `Files`, as after a restart, has to sort out both sets now that the folders are gone.
  EXPECT_TRUE(Files(folder).Finish()) << "two that wait for each other";
}

TEST_F(Kept, OfTwoInterruptedSetsThatShareAFileTheEarlierOneGoesFirst) {
  std::filesystem::create_directories(At("sets"));
  std::ofstream(At("bag")) << "4";
  std::ofstream(At("sets/9")) << "-bag\n=chest\n";
  // As text "10" comes before "9", so the sets have to be ordered by number. Both name `bag`, and
  // the last word on it belongs to set 10.
  std::ofstream(At("sets/10")) << "=bag\n=key\n";
  for (const char* name : {"bag.new", "chest.new", "key.new"}) std::ofstream(At(name)) << "5";
  Files files(folder);
  EXPECT_TRUE(files.Finish()) << "they wait for each other";
  for (const char* name : {"bag", "chest", "key"}) EXPECT_EQ(files.Read(name), "5") << name;
}

TEST_F(Kept, ADamagedPredecessorTakesNoGoodOneWithItThatIsOnItsWay) {
  LogCapture log;
  for (const bool isFull : {false, true}) {
    SCOPED_TRACE(isFull);
    std::filesystem::remove_all(folder);
    Files files(folder);
    Save save = Pair();
    // `Finish` after each keeps the two apart on the disk: 2 is current, and 1 is its predecessor
    // in `.old`.
    for (const int value : {1, 2}) save.Store(Both(value)), files.Finish();
    std::ofstream(At(save.FileOf("bag") + ".old")) << "rot";
    std::optional<FullDisk> full;
    // Two ways to hold up the third save: no room at all, or 50 MB ahead of it in the queue.
    isFull ? void(full.emplace()) : void(files.Write("replay", std::string(50'000'000, 'x')));
    save.Store(Both(3));  // waits for room, or for the other file
    EXPECT_EQ(Loaded(Pair()), 3);
    full.reset();
    files.Finish();
    std::ofstream(At(save.FileOf("bag"))) << "rot";
    // With the third one damaged, the second has to be there as its predecessor. It must have
    // replaced the rotten `.old`, not have been dropped along with it.
    EXPECT_EQ(Loaded(Pair()), 2);
  }
}

TEST_F(Kept, ASetThatCannotTakeItsPlaceDoesSoOnceItCanAlsoAfterAKill) {
  LogCapture log;
  Files files(folder);
  Save save = Pair();
  save.Store(Both(1));
  EXPECT_TRUE(files.Finish());
  const std::string obstacle = save.FileOf("bag") + ".old";
  // A folder with something in it can't be replaced by a file, so the current `bag` can't step
  // back to `.old` and the new one can't move in.
  std::filesystem::create_directories(At(obstacle + "/folder"));
  save.Store(Both(2));
  EXPECT_FALSE(files.Finish());
  // The copy shows the disk as a kill at this moment would leave it: the second set is written but
  // not in place.
  std::filesystem::copy(folder, killed, std::filesystem::copy_options::recursive);
  save.Store(Both(3));
  EXPECT_FALSE(files.Finish());
  EXPECT_EQ(Loaded(Pair()), 3);

  // A list that makes no sense must not keep the good set beside it from being completed.
  std::ofstream(killed + "/sets/damaged") << "\n";
  std::filesystem::remove_all(killed + "/" + obstacle);
  std::filesystem::remove_all(At(obstacle));
  {
    // The newest `Files` serves the saves, so this load reads the copy. After the block the first
    // one is in charge again.
    Files next(killed);
    EXPECT_EQ(Loaded(Pair()), 2);
  }
  EXPECT_TRUE(files.Finish());
  EXPECT_EQ(Loaded(Pair()), 3);
}

TEST_F(Kept, WhatCannotBeReadIsSetAsideAndTheSetBeforeCounts) {
  // The text stays well-formed and only a number differs, so parsing alone wouldn't notice it.
  const auto damage = [](const std::string& text) { return Replace(text, "\"data\":2", "\"data\":9"); };
  const auto cut = [](const std::string& text) { return text.substr(0, text.size() / 2); };
  const auto empty = [](const std::string&) { return std::string(); };
  const std::function<std::string(const std::string&)> harms[] = {damage, cut, empty};
  for (const auto& harm : harms) {
    std::filesystem::remove_all(folder);
    LogCapture log;
    Files files(folder);
    Save save = Pair();
    const std::string user = save.FileOf("user");
    for (int i : {1, 2}) save.Store(Both(i)), files.Finish();
    const std::string harmed = harm(*files.Read(user));
    files.Write(user, harmed);
    // The bag of set 2 is intact, but it goes back to 1 together with the user, because the two
    // must agree.
    EXPECT_EQ(Loaded(Pair()), 1);
    EXPECT_EQ(files.Read(user + ".damaged"), harmed);
    EXPECT_EQ(log.Count(LogLevel::Warning), 2) << "the damaged one, and the one that went with it";
    EXPECT_EQ(Loaded(Pair()), 1);
    Pair().Store(Both(3));
    EXPECT_EQ(Loaded(Pair()), 3);
  }
}

TEST_F(Kept, OlderSavesAreReadButNotNewerOnesOrAnotherAccounts) {
  LogCapture log;
  Files files(folder);
  Save("ada", {{"user", 2}}).Store({{"user", 5}});
  const std::optional<Save::Parts> grown = Pair(3).Load();
  ASSERT_TRUE(grown) << "the game has learnt a kind since";
  // The version that was stored is handed out, not the 3 the game has now, so that the caller can
  // tell old data.
  EXPECT_EQ(grown->Find("user")->version, 2);
  EXPECT_FALSE(grown->Has("bag"));
  // The name must not work as a path that leads to the file of "ada".
  EXPECT_FALSE(Save("../ada", {{"user", 2}}).Load());
  EXPECT_TRUE(log.Lines().empty());
  EXPECT_FALSE(Save("ada", {{"user", 1}}).Load()) << "written by a newer game";
  EXPECT_TRUE(log.Has("newer"));
}

TEST_F(Kept, AllAccountsCanBeDeletedButNotWhatTheDeviceHasSaved) {
  for (const std::string& where : {folder, std::string()}) {
    Files files(where);
    Save ben("ben", {{"user", 1}}), device("", {{"user", 1}});
    Pair().Store(Both(1));
    Pair().Store(Both(2));  // the first set is still there, should this one be damaged
    ben.Store({{"user", 3}});
    device.Store({{"user", 4}});
    // Removing just the current files wouldn't do, since loading would then fall back on the set
    // before.
    Save::DeleteAccounts();
    EXPECT_FALSE(Pair().Load() || ben.Load());
    EXPECT_TRUE(device.Load());
  }
}

TEST_F(Kept, FilesAreSeenBeforeTheyAreWritten) {
  for (const std::string& where : {folder, std::string()}) {
    Files files(where);
    for (int i = 0; i < 100; ++i) files.Write("deep/down/log", std::to_string(i));
    EXPECT_EQ(files.Read("deep/down/log"), "99");
    EXPECT_TRUE(files.Finish());
    EXPECT_EQ(files.Read("deep/down/log"), "99");
    files.Remove("deep/down/log");
    EXPECT_FALSE(files.Exists("deep/down/log"));
  }
}

TEST_F(Kept, PreferencesLastAndBelongToTheAppAlone) {
  {
    Files files(folder);
    // Declared after `files` and so destroyed before it, while there is still somebody to write
    // for it.
    Preferences prefs;
    prefs.Set("music", 0.5f);
    prefs.Set("language", "en");
    prefs.Set("days", 3);
    prefs.Set("gone", 1);
    prefs.Delete("gone");
  }
  Files files(folder);
  Preferences prefs;
  EXPECT_EQ(prefs.Float("music"), 0.5f);
  EXPECT_EQ(prefs.Float("days"), 3);
  EXPECT_EQ(prefs.Text("language"), "en");
  // The value is a text, so asking for a number gives the default.
  EXPECT_EQ(prefs.Int("language", 7), 7);
  EXPECT_FALSE(prefs.Has("gone"));
  const auto all = std::filesystem::perms::group_all | std::filesystem::perms::others_all;
  EXPECT_EQ(std::filesystem::status(At("saves/device/preferences.json")).permissions() & all,
            std::filesystem::perms::none);
}

// Ends with what keeps an unprivileged user from reading the bag.
[[noreturn]] void ReadBagAsSomebodyElse(const std::string& folder) {
  // Root may read anything, so the rights are given up first. It runs in the child of
  // `EXPECT_EXIT`, which leaves the test itself its rights. Code 2 tells a failed change of user
  // from the expected 1.
  if (getuid() == 0 && setuid(65534) != 0) _exit(2);
  try {
    Files(folder).Read("bag");
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s", e.what());
    _exit(1);
  }
  _exit(0);
}

TEST_F(Kept, WhoCannotHaveTheSavesIsToldWhyAndLeavesThemAsTheyAre) {
  std::filesystem::create_directories(folder);
  std::ofstream(At("bag")) << "5";
  const testing::ExitedWithCode failed(1);
  // From here each step takes away one obstacle and sets up the next: an unreadable file, a folder
  // that can't be written to, a file in place of the folder, and a folder in use.
  chmod(At("bag").c_str(), 0);
  chmod(folder.c_str(), 0777);
  EXPECT_EXIT(ReadBagAsSomebodyElse(folder), failed, "/bag can't be read: Permission denied");
  chmod(folder.c_str(), 0555);
  EXPECT_EXIT(ReadBagAsSomebodyElse(folder), failed, "nothing can be saved in .*: Permission denied");
  EXPECT_EXIT(ReadBagAsSomebodyElse(At("bag")), failed, "nothing can be saved in .*: Not a directory");
  chmod(folder.c_str(), 0777);
  const Files other(folder);
  EXPECT_EXIT(ReadBagAsSomebodyElse(folder), failed, "are in use; --data DIR plays a second game");
}

TEST(StandardStreams, AreOpenBeforeAnyFileIs) {
  const auto begin = [] {
    for (const int stream : {0, 1, 2}) close(stream);
    OpenStandardStreams();
    // `open` gives the lowest free number. If one of the three were still closed, a save could
    // become stream 2, and error messages would be written into it.
    _exit(open("/dev/null", O_RDONLY) > 2 ? 0 : 1);
  };
  EXPECT_EXIT(begin(), testing::ExitedWithCode(0), "");
}

TEST(Cipher, BringsBackWhatItHid) {
  const std::string key = *FromHex("603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4");
  const std::string vector = *FromHex("000102030405060708090a0b0c0d0e0f");
  const std::string block = *FromHex("6bc1bee22e409f96e93d7e117393172a");
  EXPECT_EQ(ToHex(Encrypt(block, key, vector)).substr(0, 32), "f58c4c04d6e5f1ba779eabfb5f7bfbd6");
  // The sizes lie around the block of 16 bytes, where the padding changes, and include the empty
  // text.
  for (int size : {0, 15, 16, 17, 1000}) {
    const std::string text = RandomBytes(size);
    EXPECT_EQ(Decrypt(Encrypt(text, key, vector), key, vector), text);
  }
  // 14 bytes can't come from a cipher that writes blocks of 16.
  EXPECT_FALSE(Decrypt("no whole block", key, vector));
  EXPECT_EQ(ToHex(Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  // Two digits don't come from the bytes: the version, here 8, and the variant, whose top bits 10
  // turn f into b.
  EXPECT_EQ(ToUuid(std::string(16, '\xFF')), "ffffffff-ffff-8fff-bfff-ffffffffffff");
}

}  // namespace
