#include "engine/run/run.h"

#include <SDL2/SDL.h>
#include <malloc.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "engine/collision/collisions.h"
#include "engine/draw/screen.h"
#include "engine/event/guard.h"
#include "engine/input/touch_script.h"
#include "engine/input/window.h"
#include "engine/net/traffic.h"
#include "engine/object/game.h"
#include "engine/platform/device.h"
#include "engine/run/arguments.h"
#include "engine/run/pace.h"
#include "engine/sound/sounds.h"
#include "engine/ui/touch.h"
#include "engine/value/log.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

double Now() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Files that the user named are looked at before anything starts.
TouchScript ReadTouches(const std::string& file) {
  if (file.empty()) return {};
  try {
    const std::optional<std::string> text = ReadFile(file);
    if (!text) throw WrongArgument("there is no file " + file);
    return TouchScript(*text, file);
  } catch (const std::runtime_error& e) {
    throw WrongArgument(e.what());
  }
}
void CheckPicture(const std::string& file) {
  if (file.empty()) return;
  if (fs::path(file).extension() != ".png") throw WrongArgument(file + " is no name for a picture: FILE.png");
  const fs::path folder = fs::absolute(file).parent_path();
  if (!fs::is_directory(folder)) throw WrongArgument("there is no folder " + folder.string());
}

// Without a display SDL would draw into nothing, which is right only if somebody asks for it.
void CheckDisplay(const std::string& instead) {
  const char* asked = std::getenv("SDL_VIDEODRIVER");
  const bool opens = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
  const bool intoNothing = opens && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
  if (!opens || (intoNothing && (!asked || !*asked))) throw WrongArgument("there is no display. " + instead);
}

GameOptions OptionsFor(const Arguments& arguments, const Program& program) {
  GameOptions options{.assets = program.assets,
                      .data = arguments.data,
                      .level = arguments.level,
                      .offline = arguments.offline,
                      .popup = arguments.popup,
                      .account = arguments.account};
  const bool repeats = arguments.headless || !arguments.touch.empty();
  if (!repeats) options.manualClock.reset();
  const uint64_t fresh = repeats ? 1 : std::chrono::system_clock::now().time_since_epoch().count();
  options.seed = arguments.seed.value_or(fresh);
  return options;
}

class Loop {
 public:
  Loop(const Arguments& arguments, const Program& program, TouchScript script)
      : arguments(arguments),
        program(program),
        script(std::move(script)),
        game(OptionsFor(arguments, program)) {
    screen = &game.Add<Screen>(ScreenOptions{.window = !arguments.headless});
    input = &Input::Get();
    game.Add<Collisions>();
    Touches& touches = game.Add<Touches>();
    touches.sound.Add(&touches,
                      [](const std::string& clip) { Audio().Play(clip, {.group = SoundGroup::UI}); });
    if (screen->HasWindow()) window.emplace(*input);
    // What the last scene has freed goes back to the system. That takes up to 40 ms, so it is done while the
    // loading screen still covers all.
    game.scenes.loaded.Add(screen, [](const std::string&) { malloc_trim(0); });
  }

  int Run() {
    if (!arguments.headless && !window) return 1;  // the screen has said why
    if (program.prepare) program.prepare(game);
    Open(arguments.scene.empty() ? program.scene : arguments.scene);
    Pace pace(Now());
    while (!game.Quits() && (arguments.ticks == 0 || ticks < arguments.ticks)) {
      if (window) {
        WaitFor(pace);
      } else if (Traffic::IsAnswerDue()) {
        std::this_thread::sleep_for(std::chrono::duration<double>(kTick));
      }
      Tick();
    }
    if (arguments.picture.empty()) return 0;
    return screen->SavePicture(arguments.picture) ? 0 : 1;
  }

 private:
  static constexpr double kTick = Pace::kTick;

  void Open(const std::string& scene) {
    try {
      Templates::Get().Build(Name(), Templates::Get().ResolvedScene(scene));
    } catch (const std::exception& e) {
      throw WrongArgument(e.what());
    }
    Scenes::Get().Load(scene);
  }

  void WaitFor(Pace& pace) {
    const int ticksAPicture = 60 / std::clamp(Device::Get().picturesASecond, 1, 60);
    const Pace::Step step = pace.Next(Now(), screen->PaintSeconds(), ticksAPicture);
    std::this_thread::sleep_for(std::chrono::duration<double>(step.sleep));
    screen->late = !step.paints;
  }

  void Tick() {
    ++ticks;
    const bool wasPaused = input->Paused();
    script.Feed(ticks, *input);
    if (window) window->Feed(input->Paused() ? kTick : 0);
    if (!input->Paused()) return game.Tick();
    if (!wasPaused) Files::Get().Finish();  // the system may end a paused app without a word
    if (Time().manual) Time().manual->utc = Time().manual->utc + TimeSpan::Seconds(kTick);
  }

  const Arguments& arguments;
  const Program& program;
  TouchScript script;
  Game game;
  Screen* screen;
  Input* input;
  std::optional<WindowInput> window;
  int64_t ticks = 0;  // also those in which the app is away
};

// Large blocks, such as a picture's pixels, go back to the system when they are freed. By default the C
// library keeps them for each thread that ever read one: 180 MB at home.
void ReturnFreedMemory() {
  mallopt(M_MMAP_THRESHOLD, 256 * 1024);
  mallopt(M_ARENA_MAX, 2);
}

// For developers: whose call a crash ended.
[[maybe_unused]] void TellOfCrash(int) {
  std::signal(SIGSEGV, SIG_DFL);  // it crashes again on return, for a debugger or a core file
  alarm(2);                       // the heap may be locked: better no words than no end
  const auto& running = RunningCalls::All();
  const Referable* owner = running.empty() ? nullptr : running.back();
  std::fprintf(stderr, "starveil: crashed in %s; a null pointer, perhaps from Get<...>()?\n",
               owner ? owner->Describe().c_str() : "the engine");
}

}  // namespace

int Run(const std::vector<std::string>& words, const Program& program) {
#if STARVEIL_DEV && !__has_feature(address_sanitizer)
  std::signal(SIGSEGV, TellOfCrash);
#endif
  OpenStandardStreams();
  ReturnFreedMemory();
  try {
    const Arguments arguments = ReadArguments(words);
    if (!arguments.scene.empty() && program.hasScene && !program.hasScene(arguments.scene))
      throw WrongArgument("this build has no scene '" + arguments.scene + "'");
    TouchScript script = ReadTouches(arguments.touch);
    CheckPicture(arguments.picture);
    if (!arguments.headless) CheckDisplay(program.withoutDisplay);
    return Loop(arguments, program, std::move(script)).Run();
  } catch (const WrongArgument& e) {
    std::fprintf(stderr, "starveil: %s\n", e.what());
    return 2;
  } catch (const std::exception& e) {
    LogError(e.what());
    return 1;
  }
}

}  // namespace engine
