/*
 * Writes log lines in a developer's color, followed by the call stack, if that developer is
 * switched on. The list of developers is shared state with the scope of the app, and it is filled
 * on first use, so a caller need not load anything before logging.
 */
#include "game/devtools/mg_debug.h"

#include "engine/object/scoped.h"
#include "engine/value/call_stack.h"
#include "engine/value/log.h"
#include "game/core/outside/mg_extension_methods.h"
#include "game/data/files/encrypted_preferences.h"

namespace game {
namespace {

struct Developer {
  std::string hex;
  engine::Color color = {};
  bool on = true;
};
struct Developers {
  std::vector<Developer> all;  // by id; empty until they are read
};
Developers& Known() {
  static engine::Scoped<Developers> known(engine::Scope::App);
  return *known;
}

}  // namespace

void MGDebug::LoadSettings(bool useDefault) {
  static constexpr const char* kColors[] = {"CCCCCC", "FF004F", "FFAE00", "77F80D", "FF00AE", "00ABFF"};
  std::vector<Developer>& all = Known().all;
  // A filled list is kept, so after a call with true the defaults stay in force for later log
  // lines.
  if (!useDefault && !all.empty()) return;
  all.clear();
  for (const DevId dev : engine::AllValues<DevId>()) {
    // The list's size serves as the index: DEV2 comes third, finds two entries and gets FFAE00. A
    // new DevId therefore needs a color here.
    Developer developer{kColors[all.size()]};
    if (!useDefault) {
      developer.hex = MGEncryptedData::GetString("LogColor_" + engine::NameOf(dev), developer.hex);
      developer.on = MGEncryptedData::GetInt("LogEnabled_" + engine::NameOf(dev), 1) > 0;
    }
    developer.color = MGExtensionMethods::ToColor(developer.hex);
    all.push_back(std::move(developer));
  }
}

void MGDebug::Log(DevId dev, const std::string& text) {
  LoadSettings(false);
  const Developer& developer = Known().all.at(static_cast<size_t>(dev));
  if (developer.on)
    engine::LogInfo("<color=#" + developer.hex + ">" + text + "</color>\n\n" + engine::CallStack());
}

void MGDebug::LogError(const std::string&, const std::string&) { LoadSettings(false); }

}  // namespace game
