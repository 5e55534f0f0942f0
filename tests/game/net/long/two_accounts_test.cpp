// Two accounts on one device, a thousand steps, and a game and a server that are killed at any moment.
//
// Every step pays some gold and leaves a mark of its own in the same write. In the end each mark that was
// ever known to be on the disk stands once in its own account, none stands twice or in the other one, and the
// gold is the sum of the marks.
#include <gtest/gtest.h>
#include <sys/wait.h>

#include <csignal>
#include <set>

#include "engine/math/random.h"
#include "engine/platform/device.h"
#include "engine/value/log.h"
#include "standin/server/stand_in.h"
#include "tests/game/net/player.h"

using namespace game;

namespace {

constexpr int kSteps = 1000;

// The result lies between 1 and 97: step 0 pays 1, and step 1 pays 1 + 7919 % 97 = 63. Differing
// sums let the gold show which marks it belongs to.
int PaidBy(int step) { return 1 + step * 7919 % 97; }
std::string MarkOf(int step) { return "step" + std::to_string(step); }

// What a game tells before it is killed.
struct Word {
  enum Kind { Paid, Kept, Wrong } kind;
  // With Paid this is the step just paid. With Kept and Wrong it is the next one to pay, as it has
  // been raised by then.
  int step;
  bool facebook;  // whose account it was
};

bool IsFacebook() {
  return AccountInfomation::GetConnect() == static_cast<int>(AccountInfomation::ConnectStatus::Facebook);
}

// A mark that stands twice counts twice here, so a double payment leaves the sum equal to the
// gold. The check for a value of 1 at the end of the test finds that case.
double SumOfMarks(const Json::Map& numbers) {
  double sum = 0;
  for (const auto& [key, value] : numbers) {
    if (key.starts_with("step")) sum += value.Number() * PaidBy(std::stoi(key.substr(4)));
  }
  return sum;
}
double GoldIn(const Json::Map& numbers) {
  const Json* gold = numbers.Find("gold");
  return gold ? gold->Number() : 0;
}

// Plays until it is killed or has done its steps.
void Play(const std::string& folder, const std::string& gate, int life, int step, int end, int tell,
          int seed) {
  // Takes the step by reference, so it sends the current one. So small a write to a pipe is
  // atomic, and a kill leaves the reader no half word.
  const auto say = [&](Word::Kind kind) {
    const Word word{kind, step, IsFacebook()};
    if (write(tell, &word, sizeof word) != sizeof word) _exit(2);
  };
  engine::Random random(static_cast<uint64_t>(life) + 1 + 1000 * static_cast<uint64_t>(seed));
  Player player(folder, gate, life);
  Login& login = Login::Get();
  auto& device = static_cast<engine::DesktopDevice&>(engine::Device::Get());
  const auto check = [&] {
    if (GoldIn(AccountData::Now().numbers) != SumOfMarks(AccountData::Now().numbers)) say(Word::Wrong);
  };
  const auto run = [&](int ticks, auto until) {
    for (; ticks > 0 && !until(); --ticks) {
      player.game.Tick();
      usleep(200);
    }
  };
  // What the life before left on the disk has to add up even before the first login.
  check();
  login.Again();
  while (step < end) {
    run(random.Below(40), [] { return false; });
    const int what = random.Below(100);
    // Of a hundred draws 80 pay, 10 save, 3 switch the network and 7 change the account, the last
    // only while online. Only a payment moves the step on.
    if (what < 80) {
      DataManager::SendChangeDataAsync(
          Numbers{{"gold", static_cast<double>(PaidBy(step))}, {MarkOf(step), 1}});
      say(Word::Paid);
      ++step;
    } else if (what < 90) {
      AccountData::Now().Keep();
      // Must come before the word Kept, which the parent takes as proof that the payments told so
      // far in this life are on the disk.
      engine::Files::Get().Finish();
      say(Word::Kept);
    } else if (what < 93) {
      device.SetReach(device.Online() ? engine::Reach::None : engine::Reach::Local);
    } else if (login.IsOnline()) {
      // Read before the log out, which is waited for until no login data is left.
      const bool wasFacebook = IsFacebook();
      login.CreateForceLogout();
      run(1000, [&] { return !AccountInfomation::HaveLoginData(); });
      wasFacebook ? login.AsGuest() : login.WithFacebook();
      run(1000, [&] { return !login.Busy(); });
    }
    check();
  }
}

// Returns once the child has sent its port, so the gate is known by then. The first start passes
// port 0 and learns the port; later starts pass that port again, as the players' gate holds it.
pid_t StartServer(const std::string& file, int port, int life, int* chosen) {
  int pipes[2];
  EXPECT_EQ(pipe(pipes), 0);
  const pid_t child = fork();
  if (child == 0) {
    standin::StandIn server({.accounts = file, .port = port, .seed = static_cast<uint64_t>(life)});
    server.Behave({.seconds = 0.001f, .drop = 0.02f, .twice = 0.1f, .late = 0.1f});
    // Scheme, loopback address and colon take 17 characters; stoi then reads the digits up to the
    // slash.
    const int own = std::stoi(server.Gate().substr(17));
    if (write(pipes[1], &own, sizeof own) != sizeof own) _exit(2);
    while (true) pause();
  }
  // Without this the read below would wait forever if the child died before it wrote.
  close(pipes[1]);
  EXPECT_EQ(read(pipes[0], chosen, sizeof *chosen), static_cast<ssize_t>(sizeof *chosen));
  close(pipes[0]);
  return child;
}
// SIGKILL cannot be caught, so no destructor saves anything. The wait makes sure the process is
// gone before a successor takes over its files or port.
void Kill(pid_t child) {
  kill(child, SIGKILL);
  waitpid(child, nullptr, 0);
}

TEST(TwoAccounts, LoseNothingAndArePaidOnceWhateverIsKilled) {
  const TestFolder device("device"), disk("server");
  const std::string file = disk.path + "/accounts.json";
  std::filesystem::create_directories(disk.path);
  const int seed = testing::UnitTest::GetInstance()->random_seed();
  engine::Random random(static_cast<uint64_t>(seed) + 11);
  int port = 0;
  pid_t server = StartServer(file, 0, 0, &port);
  const std::string gate = "http://127.0.0.1:" + std::to_string(port) + "/r1/gate/res";

  std::set<int> paid, kept;
  std::set<int> byFacebook;
  int step = 0, lives = 0;
  for (; step < kSteps; ++lives) {
    int pipes[2];
    ASSERT_EQ(pipe(pipes), 0);
    const pid_t player = fork();
    if (player == 0) {
      close(pipes[0]);
      Play(device.path, gate, lives, step, kSteps, pipes[1], seed);
      _exit(0);
    }
    // Has to happen before StartServer forks. A server that inherited this end would keep the pipe
    // open, and the reading loop below would not see its end.
    close(pipes[1]);
    usleep(50'000 + random.Below(900'000));
    if (random.Chance(0.4f)) {
      Kill(server);
      if (random.Chance(0.5f)) usleep(random.Below(200'000));
      server = StartServer(file, port, lives, &port);
      usleep(random.Below(300'000));
    }
    Kill(player);
    std::set<int> inThisLife;
    Word word;
    while (read(pipes[0], &word, sizeof word) == sizeof word) {
      EXPECT_NE(word.kind, Word::Wrong) << "the gold is not the sum of the marks at step " << word.step;
      if (word.kind == Word::Kept) {
        // Covers just the steps told earlier in this same life. Steps of a life killed before its
        // next Kept may be lost, and stay in paid alone.
        kept.insert(inThisLife.begin(), inThisLife.end());
      } else if (word.kind == Word::Paid) {
        inThisLife.insert(word.step);
        if (word.facebook) byFacebook.insert(word.step);
        step = word.step + 1;
      }
    }
    close(pipes[0]);
    paid.merge(inThisLife);
    ++step;  // one more may have been paid without a word
  }
  Kill(server);

  // Runs in this process on the old file and port, without the drops and delays of the earlier
  // servers.
  standin::StandIn last({.accounts = file, .port = port});
  std::map<bool, Json::Map> numbers;
  for (const bool facebook : {false, true}) {
    Player player(device.path, gate, lives++);
    Login& login = Login::Get();
    ASSERT_TRUE(player.GoOnline());
    if (IsFacebook() != facebook) {
      // The changes of the first account have to reach the server before the log out.
      ASSERT_TRUE(player.Settled());
      login.CreateForceLogout();
      ASSERT_TRUE(TickUntil([&] { return !AccountInfomation::HaveLoginData(); }));
      facebook ? login.WithFacebook() : login.AsGuest();
      ASSERT_TRUE(TickUntil([&] { return login.IsOnline(); }));
    }
    ASSERT_TRUE(player.Settled());
    numbers[facebook] = AccountData::Now().numbers;
    last.With([&](standin::Accounts& accounts) {
      for (const auto& [key, value] : accounts.Find(AccountData::Now().id)->numbers) {
        const Json* shown = numbers[facebook].Find(key);
        EXPECT_TRUE(shown && shown->Number() == value) << key;
      }
    });
  }
  int found = 0;
  for (const bool facebook : {false, true}) {
    EXPECT_EQ(GoldIn(numbers[facebook]), SumOfMarks(numbers[facebook]));
    for (const auto& [key, value] : numbers[facebook]) {
      if (!key.starts_with("step")) continue;
      ++found;
      EXPECT_EQ(value.Number(), 1) << key << " was paid twice";
      const int of = std::stoi(key.substr(4));
      // A step paid without a word is not in paid, so its account is unknown and not checked.
      EXPECT_TRUE(!paid.contains(of) || byFacebook.contains(of) == facebook)
          << key << " is in the wrong account";
      kept.erase(of);
    }
  }
  // The message is built only on failure, so begin() is not read from an empty set.
  EXPECT_TRUE(kept.empty()) << kept.size() << " steps were lost, the first is " << *kept.begin();
  std::printf("%d lives, %zu steps paid, %d arrived, %d of them in the second account\n", lives, paid.size(),
              found, numbers[true].Size());
}

}  // namespace
