/*
 * Gives the device a lasting id and implements the desktop's side through SDL and a few system
 * files. The constructor settles the id before DesktopDevice fills in model, system and language.
 * Without a window the SDL calls are skipped and the recorded values serve instead, so headless
 * runs work too.
 */
#include "engine/platform/device.h"

#include <SDL2/SDL.h>

#include <fstream>
#include <random>

#include "engine/file/load_checked.h"
#include "engine/object/game.h"

namespace engine {
namespace {

constexpr char kAppVersion[] = "1.0.0";
constexpr size_t kKept = 100;  // of what is remembered for tests and tools

bool HasWindow() { return SDL_WasInit(SDL_INIT_VIDEO) != 0; }

// Runs that repeat draw it from their seed.
std::string NewId() {
  std::random_device real;
  std::string id;
  for (int i = 0; i < 32; ++i)
    id += "0123456789abcdef"[(Time().manual ? App().showRandom.Bits() >> 8 : real()) % 16];
  return id;
}

// Gives the rest of the first line that starts with the key and has more after it, without quotes:
// PRETTY_NAME="Some 1" becomes Some 1. An empty key takes the first line that is not empty; an
// unreadable file gives `other`.
std::string FirstLine(const char* file, std::string_view key, const char* other) {
  std::ifstream in(file);
  for (std::string line; std::getline(in, line);) {
    if (line.starts_with(key) && line.size() > key.size()) {
      line.erase(0, key.size());
      std::erase(line, '"');
      return line;
    }
  }
  return other;
}

}  // namespace

Device& Device::Get() { return Exists() ? Service::Get() : App().Add<DesktopDevice>(); }

// All that was played offline is kept under the id, so it stands in two files, and each restores the other.
Device::Device() : reach(App().options.offline ? Reach::None : Reach::Local) {
  id = Prefs().Text("device id");
  Save spare("", {{"device", 1}});
  std::string spareId;
  LoadChecked(spare, [&](const Save::Parts& parts) { spareId = parts.Find("device")->data.Text(); });
  // The preferences win over the spare, and the spare over a new id.
  if (id.empty()) id = spareId.empty() ? NewId() : spareId;
  Prefs().Set("device id", id);
  if (id != spareId) spare.Store({{"device", id}});
}

// Reachable() changes at once, the event follows by timer. Each event carries its own value, so
// two quick changes are both reported.
void Device::SetReach(Reach now) {
  if (now == reach) return;
  reach = now;
  Timers::Get().After(0, Callback<>(this, [this, now] { reachChanged.Raise(now); }), TimeKind::Real);
}

DesktopDevice::DesktopDevice() {
  appVersion = kAppVersion;
  model = "Desktop";
  system = "Linux";
  language = "en";
  country = "US";
  App().On(Phase::AfterPicture, Callback<>(this, &DesktopDevice::Tick));
  if (Time().manual) return;  // such runs are the same on every machine
  model = FirstLine("/sys/devices/virtual/dmi/id/product_name", "", "Desktop");
  system = FirstLine("/etc/os-release", "PRETTY_NAME=", "Linux");
  const char* lang = std::getenv("LANG");  // "de_AT.UTF-8"
  const std::string locale = lang ? lang : "";
  // Values such as "C" or "C.UTF-8" name no country and leave "en" and "US" in place.
  if (locale.size() < 5 || locale[2] != '_') return;
  language = locale.substr(0, 2);
  country = locale.substr(3, 2);
}

void DesktopDevice::Tick() {
  // Without a window `awake` stays as it was, so a request made early takes effect once there is
  // one.
  if (keepAwake.On() == awake || !HasWindow()) return;
  awake = !awake;
  awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void DesktopDevice::Vibrate(Vibration pattern) {
  vibrations.push_back(pattern);
  if (vibrations.size() > kKept) vibrations.erase(vibrations.begin());
}

std::string DesktopDevice::Clipboard() const {
  if (!HasWindow()) return clipboard;
  char* text = SDL_GetClipboardText();
  const std::string copy = text ? text : "";
  // SDL allocated the text, so it is copied first and then given back to SDL.
  SDL_free(text);
  return copy;
}
void DesktopDevice::SetClipboard(const std::string& text) {
  clipboard = text;
  if (HasWindow()) SDL_SetClipboardText(text.c_str());
}

bool DesktopDevice::Open(const std::string& address) {
  const bool known =
      address.starts_with("https://") || address.starts_with("http://") || address.starts_with("mailto:");
  // Other schemes are refused before they are recorded or reach SDL.
  if (!known) return false;
  opened.push_back(address);
  if (opened.size() > kKept) opened.erase(opened.begin());
  return !HasWindow() || SDL_OpenURL(address.c_str()) == 0;
}

}  // namespace engine
