// Runs the stand-in server alone, or for as long as a program that plays with it; see --help.
#include <fcntl.h>
#include <sys/file.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <thread>

#include "engine/file/cipher.h"
#include "engine/file/files.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "standin/server/stand_in.h"

namespace {

constexpr char kHelp[] = R"(Stands in for Starveil's server, on this machine only.

  standin [SWITCHES]                  until it is ended; prints the gate's address
  standin [SWITCHES] -- PROGRAM ...   while the program runs, which finds that address in STARVEIL_GATE

  --accounts FILE   where accounts are kept (starveil-standin/accounts.json in the user's data folder)
  --assets FOLDER   the game's assets, whose tables it reads (assets)
  --port N          8137, or any free one if that is taken
  --seed N          of what it draws: chests, drops, lost messages (1)
  --seconds N       until a reply goes out
  --drop SHARE      of messages and replies that are lost, from 0 to 1
  --twice SHARE     of replies that come twice
  --late SHARE      of replies that are overtaken by later ones
  --status N        with which the gate refuses everybody: 5 too old, 6 banned, 9 maintenance
  --help

The last five can be changed while it runs: curl -d 'drop=0.2&seconds=0.5' http://127.0.0.1:8137/behave
If another stand-in keeps the accounts already, the program plays on that one, which stays until all its programs
have ended. Each game needs a data folder of its own. Accounts are deleted only with the "deletionWord" of
settings.json. Without one the stand-in draws its own, which only its programs learn, in STARVEIL_DELETION_WORD.
)";

// A non-empty XDG_DATA_HOME wins over HOME. With HOME=/home/u alone the result is
// /home/u/.local/share/starveil-standin/accounts.json; with neither it lies below the working
// directory.
std::string AccountsFile() {
  const char* home = std::getenv("HOME");
  const char* data = std::getenv("XDG_DATA_HOME");
  const std::string folder =
      data && *data ? std::string(data) : std::string(home ? home : ".") + "/.local/share";
  return folder + "/starveil-standin/accounts.json";
}

// If settings.json is missing, can't be parsed or has no word, eight random bytes in hexadecimal
// follow a fixed prefix, so the word differs from run to run.
std::string DeletionWord() {
  std::string word;
  try {
    if (const std::optional<std::string> text = engine::ReadFile("settings.json"))
      word = engine::Json::Parse(*text).TextOr("deletionWord", "");
  } catch (const std::exception&) {  // the game tells what is wrong with the file
  }
  return word.empty() ? "delAccUser" + engine::ToHex(engine::RandomBytes(8)) : word;
}

// What a program is told of the stand-in that it plays on.
struct Access {
  // Neither may hold a line break: Announce joins them with one, and KeepersAccess accepts exactly
  // two lines.
  std::string gate, deletionWord;
};

// How stand-ins of one accounts file meet. The one that keeps the accounts locks FILE.lock and writes its
// Access there, for this user alone; everybody who plays holds a shared lock on FILE.players. The system
// frees both however a program ends.
class Meeting {
 public:
  explicit Meeting(const std::string& accounts) : gateFile(accounts + ".lock") {
    // Made absolute first, since a bare name such as a.json has an empty parent path.
    std::filesystem::create_directories(std::filesystem::absolute(accounts).parent_path());
    players = OpenLock(accounts + ".players");
    keeper = OpenLock(gateFile);
    // Must come before BecomeKeeper. A keeper that is ending holds this lock exclusively, so a
    // newcomer waits here instead of joining a server that is about to vanish.
    flock(players, LOCK_SH);  // waits for a keeper that is just ending
  }

  // IsHeld takes a free lock as it asks, so true means that this process stays the keeper until it
  // ends. Emptying the file drops an earlier keeper's lines, which newcomers could take for the
  // current address.
  bool BecomeKeeper() { return !IsHeld(keeper) && ftruncate(keeper, 0) == 0; }
  void Announce(const Access& access) {
    const std::string lines = access.gate + "\n" + access.deletionWord;
    if (write(keeper, lines.data(), lines.size()) < 0)
      std::fprintf(stderr, "standin: other games can't join: %s: %s\n", gateFile.c_str(),
                   std::strerror(errno));
  }
  Access KeepersAccess() const {  // empty if it tells nothing, since its disk is full for instance
    // A hundred tries 50 ms apart give the keeper about five seconds to open its server and call
    // Announce. Sleeping before the first read also leaves it time to empty the file of old lines.
    for (int i = 0; i < 100; ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(50));
      const std::vector<std::string> lines = engine::Split(engine::ReadFile(gateFile).value_or(""), "\n");
      if (lines.size() == 2) return {lines[0], lines[1]};
    }
    return {};
  }
  void WaitForOtherPlayers() {
    // The keeper's own shared lock is no obstacle, as flock converts it. Once the lock is
    // exclusive, newcomers wait in the constructor until this process ends.
    if (!IsHeld(players)) return;
    std::fprintf(stderr, "standin: stays for the other games\n");
    flock(players, LOCK_EX);
  }

 private:
  // Whether somebody else holds the lock; if not, it is taken. Some file systems have no locks.
  static bool IsHeld(int lock) { return flock(lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; }
  static int OpenLock(const std::string& file) {
    const int handle = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (handle < 0) throw std::runtime_error(file + ": " + std::strerror(errno));
    return handle;
  }

  const std::string gateFile;
  int players, keeper;  // open to the end
};

constexpr int kPort = 8137;  // unless it is taken

// Works on a copy of the options, so after a second try on port 0, where the system picks a free
// port, the real address is known from Gate() alone. Any failure leads to that try; if its cause
// remains, the second exception reaches the caller.
std::unique_ptr<standin::StandIn> Open(standin::StandIn::Options options, bool anyPort) {
  try {
    return std::make_unique<standin::StandIn>(options);
  } catch (const std::exception&) {
    if (!anyPort) throw;
    options.port = 0;
    return std::make_unique<standin::StandIn>(options);
  }
}

// The handler reads it, hence a type that a signal can't catch half written. Play sets it before
// installing PassOn.
volatile sig_atomic_t child = 0;
void PassOn(int signal) {
  if (child) kill(child, signal);
}

// Gives its status.
int Play(char** program, const Access& access) {
  setenv("STARVEIL_GATE", access.gate.c_str(), 1);
  setenv("STARVEIL_DELETION_WORD", access.deletionWord.c_str(), 1);
  const pid_t parent = getpid();
  const pid_t made = fork();
  if (made == 0) {
    prctl(PR_SET_PDEATHSIG, SIGTERM);
    // If the parent died before prctl, no signal would ever come; getppid then names another
    // process and the program isn't started.
    if (getppid() == parent) execvp(program[0], program);
    std::fprintf(stderr, "standin: %s: %s\n", program[0], std::strerror(errno));
    // Unlike exit, this neither runs the exit handlers nor flushes the output buffers that the
    // child copied from its parent.
    _exit(127);
  }
  child = made;
  for (const int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, PassOn);
  int status = 0;
  while (waitpid(made, &status, 0) < 0 && errno == EINTR) {
  }
  for (const int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, SIG_DFL);
  // A program that returns 3 gives 3; one ended by SIGTERM, which is 15, gives 128 + 15 = 143, as
  // in a shell.
  return WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
}

int Run(int argc, char** argv) {
  standin::StandIn::Options options{
      .accounts = AccountsFile(), .port = kPort, .deletionWord = DeletionWord()};
  standin::Behaviour behaviour;
  int i = 1;
  // Switches go in pairs of name and value. For "standin --port 0 -- game x", i steps from 1 to 3,
  // finds "--" there, and the program starts at argv[4].
  for (; i < argc && std::strcmp(argv[i], "--") != 0; i += 2) {
    const std::string name = argv[i], value = i + 1 < argc ? argv[i + 1] : "";
    const double number = engine::NumberIn(value, -1);
    // The test for "--" also protects substr, which throws for a name shorter than two characters.
    float* const share = name.starts_with("--") ? behaviour.Find(name.substr(2)) : nullptr;
    if (name == "--help") {
      std::fputs(kHelp, stdout);
      return 0;
    } else if (name == "--accounts" && !value.empty()) {
      options.accounts = value;
    } else if (name == "--assets" && !value.empty()) {
      options.assets = value;
    } else if (name == "--port" && number >= 0 && number < 65536) {
      options.port = static_cast<int>(number);
    } else if (name == "--seed" && number >= 0 && number < 1e18) {
      options.seed = static_cast<uint64_t>(number);
    } else if (share && number >= 0) {
      *share = static_cast<float>(number);
    } else {
      std::fprintf(stderr, "standin: '%s %s' is wrong; --help lists the switches\n", name.c_str(),
                   value.c_str());
      return 2;
    }
  }
  // The list ends with the null pointer that closes argv, as execvp requires. A "--" with nothing
  // after it counts as no program.
  char** const program = i + 1 < argc ? argv + i + 1 : nullptr;

  Meeting meeting(options.accounts);
  if (!meeting.BecomeKeeper()) {
    const Access access = meeting.KeepersAccess();
    if (access.gate.empty())
      std::fprintf(stderr, "standin: the one that keeps these accounts doesn't say where it listens\n");
    else
      std::fprintf(stderr, "standin: the one at %s keeps these accounts; its switches hold\n",
                   access.gate.c_str());
    return program ? Play(program, access) : 1;
  }
  const std::unique_ptr<standin::StandIn> server = Open(options, options.port == kPort);
  // Set before the address is announced, so that programs that join meet the chosen behaviour from
  // their first message.
  server->Behave(behaviour);
  const Access access{server->Gate(), options.deletionWord};
  meeting.Announce(access);
  if (program) {
    const int status = Play(program, access);
    meeting.WaitForOtherPlayers();
    return status;
  }
  std::printf("%s\n", server->Gate().c_str());
  // Into a pipe or file the line would stay in the buffer, since the loop below never returns.
  std::fflush(stdout);
  while (true) pause();
}

}  // namespace

// Ends with the program's own status if one was played, else with 0 after --help, 2 for a wrong
// switch and 1 for other failures.
int main(int argc, char** argv) {
  engine::OpenStandardStreams();
  try {
    return Run(argc, argv);
  } catch (const std::exception& e) {
    std::fprintf(stderr, "standin: %s\n", e.what());
    return 1;
  }
}
