/*
 * Builds the one Settings object when it is first asked for, in layers: the defaults of the
 * struct, then settings.json, then two environment variables, so that a later layer wins over an
 * earlier one.
 */
#include "game/data/settings.h"

#include <cstdlib>

#include "engine/file/files.h"
#include "engine/object/class_info.h"
#include "engine/object/scoped.h"
#include "engine/value/log.h"

namespace game {

DESCRIBE(Settings, gate, clock, country, googlePeople, googleKey, googleClientId, facebookGraph, adsKey,
         adsRVId, adsIntId, adsBannerId, deletionWord, developerIds, preferencesKey, communityApp,
         communityLink, communityPackage, videoChannel, twitterApp, twitterLink, supportMail, storePage);

namespace {

struct Read : Settings {
  Read() {
    static constexpr char kFile[] = "settings.json";
    // Without a text from the file the defaults stay, and nothing is logged. An exception while
    // parsing or reading becomes a warning, so a broken file doesn't keep the game from starting.
    try {
      if (const std::optional<std::string> text = engine::ReadFile(kFile))
        engine::ReadKindly<Settings>(*this, engine::Json::Parse(*text, kFile));
    } catch (const std::exception& e) {
      engine::LogWarning("the settings are ignored: " + std::string(e.what()));
    }
    // Whoever starts the game together with a server tells it where that is, and how it deletes accounts.
    if (const char* told = std::getenv("STARVEIL_GATE")) gate = told;
    // Only an unset variable leaves the value as it was: one that is set but empty replaces it
    // with an empty text.
    if (const char* told = std::getenv("STARVEIL_DELETION_WORD")) deletionWord = told;
  }
};

}  // namespace

Settings& TheSettings() {
  static engine::Scoped<Read> settings(engine::Scope::App);
  return *settings;
}

}  // namespace game
