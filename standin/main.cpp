// Runs the stand-in server alone, or for as long as a program that plays with it:
//
//   standin --port 9000 --accounts FILE --seconds 0.2 --drop 0.05
//   standin [...] -- build/dev/starveil --scene Home
//
// A program finds the gate's address in STARVEIL_GATE.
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

#include "engine/value/text.h"
#include "standin/server/stand_in.h"

namespace {

std::string AccountsFile() {
  const char* home = std::getenv("HOME");
  const char* data = std::getenv("XDG_DATA_HOME");
  const std::string folder =
      data && *data ? std::string(data) : std::string(home ? home : ".") + "/.local/share";
  return folder + "/starveil-standin/accounts.json";
}

// One server writes a file; a second one only reads it.
bool MayWrite(const std::string& file) {
  std::error_code ignored;
  std::filesystem::create_directories(std::filesystem::path(file).parent_path(), ignored);
  const int handle = open((file + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);  // held to the end
  return handle >= 0 && flock(handle, LOCK_EX | LOCK_NB) == 0;
}

constexpr int kPort = 8137;  // unless it is taken

std::unique_ptr<standin::StandIn> Open(standin::StandIn::Options options, bool anyPort) {
  try {
    return std::make_unique<standin::StandIn>(options);
  } catch (const std::exception&) {
    if (!anyPort) throw;
    options.port = 0;
    return std::make_unique<standin::StandIn>(options);
  }
}

volatile sig_atomic_t child = 0;
void PassOn(int signal) {
  if (child) kill(child, signal);
}

// Gives its status.
int Play(char** program, const std::string& gate) {
  setenv("STARVEIL_GATE", gate.c_str(), 1);
  const pid_t parent = getpid();
  const pid_t made = fork();
  if (made == 0) {
    prctl(PR_SET_PDEATHSIG, SIGTERM);
    if (getppid() == parent) execvp(program[0], program);
    std::fprintf(stderr, "standin: %s: %s\n", program[0], std::strerror(errno));
    _exit(127);
  }
  child = made;
  for (const int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, PassOn);
  int status = 0;
  while (waitpid(made, &status, 0) < 0 && errno == EINTR) {
  }
  return WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
}

int Run(int argc, char** argv) {
  standin::StandIn::Options options{.accounts = AccountsFile(), .port = kPort};
  standin::Behaviour behaviour;
  int i = 1;
  for (; i < argc && std::strcmp(argv[i], "--") != 0; i += 2) {
    const std::string name = argv[i], value = i + 1 < argc ? argv[i + 1] : "";
    const float number = static_cast<float>(engine::NumberIn(value, -1));
    float* const share = name == "--seconds"  ? &behaviour.seconds
                         : name == "--drop"   ? &behaviour.drop
                         : name == "--twice"  ? &behaviour.twice
                         : name == "--late"   ? &behaviour.late
                         : name == "--status" ? &behaviour.status
                                              : nullptr;
    if (name == "--accounts" && !value.empty()) {
      options.accounts = value;
    } else if (name == "--port" && number >= 0 && number < 65536) {
      options.port = static_cast<int>(number);
    } else if (share && number >= 0) {
      *share = number;
    } else {
      std::fprintf(
          stderr,
          "standin: '%s' is wrong; there are --port N, --accounts FILE, --seconds N, and shares from 0 to "
          "1: --drop N, --twice N, --late N; --status N of the gate\n",
          name.c_str());
      return 2;
    }
  }
  options.keeps = MayWrite(options.accounts);
  if (!options.keeps) {
    std::fprintf(stderr, "standin: another one keeps %s; what happens here ends with this one\n",
                 options.accounts.c_str());
  }
  const std::unique_ptr<standin::StandIn> server = Open(options, options.port == kPort);
  server->Behave(behaviour);
  if (i + 1 < argc) return Play(argv + i + 1, server->Gate());
  std::printf("%s\n", server->Gate().c_str());
  std::fflush(stdout);
  while (true) pause();
}

}  // namespace

int main(int argc, char** argv) {
  try {
    return Run(argc, argv);
  } catch (const std::exception& e) {
    std::fprintf(stderr, "standin: %s\n", e.what());
    return 1;
  }
}
