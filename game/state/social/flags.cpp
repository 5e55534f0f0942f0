/*
 * Finds flags and names in a country table and works out the player's own country. LoadCountryCode
 * takes the saved code or asks a web service, and both ways finish in EndLookUp, which updates the
 * shared ownCountry before it calls back. The GetMy functions read that state, so they give
 * "unknown" until a look-up has ended.
 */
#include "game/state/social/flags.h"

#include "engine/asset/assets.h"
#include "engine/net/http.h"
#include "engine/object/scoped.h"
#include "engine/platform/device.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/data/files/encrypted_preferences.h"
#include "game/data/settings.h"

namespace game::social {

void Flags::GenIds() {
  flagIds.clear();
  // The last part of the path is the code: "Flags/de" gives "de".
  for (const engine::PictureRef& sprite : sprites)
    flagIds.push_back(engine::Split(sprite.name.Text(), "/").back());
}

namespace FlagManager {

namespace {

// Of [{"name", "code"}]; the first entry of a code counts.
struct CountryTable {
  engine::OrderedMap<std::string, std::string> names;  // by code
};
std::shared_ptr<const CountryTable> ReadCountries(const engine::AssetFile& file) {
  const auto table = std::make_shared<CountryTable>();
  const engine::Json countries = file.Parse();
  for (const engine::Json& country : countries.Items()) {
    const std::string& code = country.At("code").Text();
    if (!table->names.Find(code)) table->names[code] = country.At("name").Text();
  }
  return table;
}
const engine::AssetKind<CountryTable> countryTables{
    {.folder = "art/Flags", .ending = ".json", .read = &ReadCountries, .kept = true}};

// Null if the table lacks the code. The result points into the table, so it is good only while
// that stays loaded.
const std::string* FindCountryName(const std::string& code) {
  return engine::LoadNow<CountryTable>("dataFlag")->names.Find(code);
}

// Empty if the reply names none.
std::string CountryIn(const engine::HttpReply& reply) {
  try {
    // Lowered because the table's codes are in small letters: "DE" becomes "de".
    return reply.Ok() ? engine::Lower(engine::Json::Parse(reply.body).At("country").Text()) : "";
  } catch (const engine::JsonError&) {
    // A body that is not JSON counts as naming no country, so the look-up still ends and calls
    // back.
    return "";
  }
}

struct OwnCountry : engine::Referable {
  std::string code = kUnknown;
  // Once true, isKnown and isReady stay true; a later look-up that finds nothing does not take
  // them back.
  bool isLookingUp = false, isKnown = false, isReady = false;

  void EndLookUp(const std::string& found, engine::Callback<> callback, bool isExtra) {
    code = found;
    // Cleared before the callback, which may therefore start another look-up and already reads the
    // new code.
    isLookingUp = false;
    isReady = isReady || !isExtra;
    isKnown = isKnown || !found.empty();
    engine::LogInfo("LoadCountryCode DONE: " + found);
    callback();
  }
};
engine::Scoped<OwnCountry> ownCountry(engine::Scope::App);

}  // namespace

engine::PictureRef GetCountryFlag(const std::string& countryCode) {
  const std::string code = countryCode.empty() ? kUnknown : countryCode;
  engine::PictureRef flag;
  // The table is asked first, so a picture is named only for a code that it lists.
  if (FindCountryName(code)) {
    flag.Set(engine::Name("Flags/" + code));
  } else {
    // Cut to 16 bytes and escaped, so that a long or odd code can't flood or break the log line.
    engine::LogInfo("countryCode does not exit = " + engine::UrlEscape(code.substr(0, 16)));
  }
  return flag;
}

std::string GetCountryNane(const std::string& countryCode) {
  const std::string* name = FindCountryName(countryCode);
  return name ? *name : kUnknown;
}

void LoadCountryCode(engine::Callback<> callback, bool isExtra) {
  // Tests and sets the flag in one step. A call that comes during a look-up returns here, and its
  // callback is not called.
  if (std::exchange(ownCountry->isLookingUp, true)) return;
  engine::LogInfo("LoadCountryCode START");
  std::string url = MGEncryptedData::GetString("countryIpUrl");
  if (url.empty()) url = TheSettings().country;
  const std::string saved = GetSaveCountryCode();
  // With a saved code, no address or no network there is nothing to ask, and the callback runs
  // before this function returns. In the last two cases the code becomes empty.
  if (!saved.empty() || url.empty() || !IsNetworkAvailable())
    return ownCountry->EndLookUp(saved, callback, isExtra);

  // An unreadable reply is not saved, so the next look-up asks again.
  const auto hear = [callback, isExtra](const engine::HttpReply& reply) {
    const std::string code = CountryIn(reply);
    // Later look-ups find this and don't ask the service again.
    if (!code.empty()) SaveCountryCode(code);
    ownCountry->EndLookUp(code.empty() ? kUnknown : code, callback, isExtra);
  };
  engine::Send({.url = url, .timeLimit = 10, .sizeLimit = 64 * 1024}, {&*ownCountry, hear});
}

bool gotCountryCode() { return ownCountry->isKnown; }
bool GetIsReady() { return ownCountry->isReady; }
std::string GetMyContryCode() { return ownCountry->code; }
// An empty code after an offline look-up still shows as "unknown" here and in the flag.
std::string GetMyContryName() { return GetCountryNane(ownCountry->code); }
engine::PictureRef GetMyContryFlag() { return GetCountryFlag(ownCountry->code); }

std::string GetSaveCountryCode() { return MGEncryptedData::GetString("countryCode"); }
void SaveCountryCode(const std::string& code) { MGEncryptedData::SetString("countryCode", code, true); }
bool IsNetworkAvailable() { return engine::Device::Get().Online(); }

}  // namespace FlagManager
}  // namespace game::social
