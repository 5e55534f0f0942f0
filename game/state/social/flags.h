// Countries' flags and names, by their two-letter codes in small letters.
//
//   flag->picture = FlagManager::GetCountryFlag(row.cc);
//
// The build draws the flags and writes their table: tools/art/rewards/flag_art.py.
#pragma once

#include "engine/draw/picture.h"
#include "engine/event/callback.h"

namespace game::social {

// For an editor: a set of flags, and their names in the same order.
struct Flags {
  std::vector<engine::PictureRef> sprites;
  std::vector<std::string> flagIds;
  void GenIds();
};

namespace FlagManager {

inline constexpr const char kUnknown[] = "unknown";  // a code, and its name; it has a flag too

// An empty code means "unknown". A code that the table lacks gives no picture and a log line.
engine::PictureRef GetCountryFlag(const std::string& countryCode);
std::string GetCountryNane(const std::string& countryCode);

// Finds the player's own country: the saved one, else by asking the service of the settings, or the one that
// the preference "countryIpUrl" names. While a look-up is on its way, another call does nothing.
void LoadCountryCode(engine::Callback<> callback = {}, bool isExtra = false);
bool gotCountryCode();
bool GetIsReady();  // a look-up has ended, with or without a country; an `isExtra` one does not count
// "unknown" until a look-up has ended; the code is empty after one without a network.
std::string GetMyContryCode();
std::string GetMyContryName();
engine::PictureRef GetMyContryFlag();

std::string GetSaveCountryCode();
void SaveCountryCode(const std::string& code);
bool IsNetworkAvailable();

}  // namespace FlagManager
}  // namespace game::social
