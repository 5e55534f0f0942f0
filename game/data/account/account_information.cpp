/*
 * Keeps track of who is logged in, which id is played and under which name it is saved. The login
 * reply lies in the preferences; Stored() parses it on first need into the one Known object, and
 * CurrentID(), Token() and Urls() answer from there. Clearing Known::read makes the next of these
 * calls parse again, which is how a new or removed login takes effect. PlayedID() and SaveID()
 * combine the result with the noted guest ids. The country comes from a separate web request.
 */
#include "game/data/account/account_information.h"

#include "engine/net/http.h"
#include "engine/object/game.h"
#include "engine/platform/device.h"
#include "engine/platform/sign_in.h"
#include "engine/value/text.h"
#include "game/core/time/time_texts.h"
#include "game/data/account/data_manager.h"
#include "game/data/files/encrypted_preferences.h"
#include "game/data/settings.h"

namespace game::AccountInfomation {
namespace {

using engine::Json;
using engine::Prefs;

constexpr char kLoginData[] = "_loginData", kConnect[] = "_connectWith", kCountry[] = "_country",
               kTimezone[] = "_timezone";
constexpr char kGuest[] = "_guestId", kFirstGuest[] = "_firstGuestId";

struct Known : engine::Referable {
  bool read = false;  // whether id, token and urls were read from the stored login
  std::string id, token, name, country;
  std::vector<std::string> urls;
  engine::PictureRef avatar;
  engine::Pledge lookup;

  // An ended lookup means that none is running; left open, the first request would never be sent.
  Known() : country(Prefs().Text(kCountry)) { lookup.End(false); }
  void HearCountry(const engine::HttpReply& reply) {
    try {
      if (!reply.Ok()) throw std::runtime_error(reply.error);
      SetCountryAndTimezone(Json::Parse(reply.body).At("country").Text(), TimeExtension::GetTimezoneOffset());
      Prefs().Set(kCountry, country);
      Prefs().Set(kTimezone, Timezone());
      Prefs().Flush();
      lookup.End(true);
    } catch (const std::exception&) {
      engine::LogError("error when get ip information");
      // Ended on failure too, or no later call could try again.
      lookup.End(false);
    }
  }
};
Known& All() {
  static engine::Scoped<Known> known(engine::Scope::App);
  return *known;
}

// Constructing it is the validity check: a missing field, an empty id or an empty url list throws,
// while an empty token passes.
struct LoginAnswer {
  std::string id, token;
  std::vector<std::string> urls;
  explicit LoginAnswer(const std::string& text) {
    const Json json = Json::Parse(text);
    const Json& data = json.At("data");
    id = data.At("id").Text();
    token = data.At("token").Text();
    for (const Json& url : data.At("wsUrls").Items()) urls.push_back(url.Text());
    if (id.empty() || urls.empty()) throw std::runtime_error("the login's answer is not complete");
  }
};

Known& Stored() {
  Known& known = All();
  // Set before parsing, so an unreadable login is tried and logged once, not on every question.
  if (std::exchange(known.read, true)) return known;
  known.id.clear(), known.token.clear(), known.urls.clear();
  const std::optional<std::string> text = GetLoginData();
  if (!text) {
    engine::LogInfo(GetConnect() == -1 ? "You not have connect! Nobody has logged in on this device"
                                       : "Fail when get login DataS! None are stored");
    return known;
  }
  try {
    // Parsed into a separate object first, so a failure leaves all three fields empty rather than
    // half filled.
    LoginAnswer answer(*text);
    known.id = std::move(answer.id);
    known.token = std::move(answer.token);
    known.urls = std::move(answer.urls);
  } catch (const std::exception&) {  // its message might quote the text
    engine::LogWarning("Error when parse ID: the stored login can't be read");
  }
  return known;
}

}  // namespace

bool HaveLoginData() { return Prefs().Has(kLoginData); }
std::optional<std::string> GetLoginData() {
  if (!HaveLoginData()) return {};
  const std::string stored = Prefs().Text(kLoginData);
  return MGCryptography::Decrypt(stored).value_or(stored);  // it may also be stored in the clear
}
std::string IdIn(const std::string& loginData) { return LoginAnswer(loginData).id; }
void SetLoginData(const std::string& loginData) {
  // Throws before anything is stored, so a broken reply can't replace a good login.
  const LoginAnswer whole(loginData);
  Prefs().Set(kLoginData, MGCryptography::Encrypt(loginData));
  Prefs().Flush();
  RefreshUserData();
}
void RemoveLoginData() {
  Prefs().Delete(kLoginData);
  All().read = false;
}

void RefreshUserData() {
  All().read = false;
  if (!HaveLoginData()) engine::LogInfo("Fail when refresh new user data! No login is stored");
}

void SetConnect(ConnectStatus connect) {
  Prefs().Set(kConnect, static_cast<int>(connect));
  Prefs().Flush();
}
int GetConnect() { return Prefs().Int(kConnect, -1); }
ConnectStatus GetConnectStatus() {
  // With nothing stored this gives GPS, where GetConnect() gives -1 and so tells the cases apart.
  return static_cast<ConnectStatus>(Prefs().Int(kConnect, static_cast<int>(ConnectStatus::GPS)));
}
std::string GetConnectStr() {
  const std::string* name = engine::NamesOf<ConnectStatus>().Find(GetConnect());
  return name ? *name : "Guest";
}
void RemoveConnectInfo() {
  Prefs().Delete(kConnect);
  All().read = false;
  // Reading the login again doesn't touch name and avatar, so they are cleared by hand.
  All().name.clear();
  All().avatar = {};
}

std::string CurrentID() {
  std::string& id = Stored().id;
  if (id.empty()) {
    const engine::SignedIn& service = engine::SignIn::Get().State("GPS");
    // The fallback is written into Known through the reference, so it stays until the login is
    // read again, even if the service signs in meanwhile.
    id = service.in && GetConnect() == -1 ? service.id : engine::Device::Get().id;
  }
  return id;
}
std::string PlayedID() {
  // The urls are tested and not the id, since CurrentID() fills an empty id even without a login.
  const bool isLoggedIn = !Stored().urls.empty();
  return isLoggedIn ? CurrentID() : Prefs().Text(kGuest, engine::Device::Get().id);
}
std::string SaveID() {
  const std::string played = PlayedID();
  // If the device is D1 and the first guest G7, G7 is saved as D1, while a later G9 is saved as
  // G9.
  return played == Prefs().Text(kFirstGuest) ? engine::Device::Get().id : played;
}
bool IsGuest(const std::string& id) { return Prefs().Text(kGuest) == id; }
void NoteGuest(const std::string& id) { Prefs().Set(kGuest, id); }
void NoteFirstGuest(const std::string& id) { Prefs().Set(kFirstGuest, id); }
std::string Token() { return Stored().token; }
std::string ForceNewToken() {
  // No request is sent: the token is taken again from the stored login.
  All().read = false;
  return Token();
}
std::vector<std::string> Urls() { return Stored().urls; }

// A name that the player has chosen holds over the login's.
std::string Username() {
  const std::string chosen = DataManager::GetDataString("userName");
  return chosen.empty() ? All().name : chosen;
}
void SetUsername(const std::string& name) { All().name = name; }

std::string Country() {
  const Known& known = All();
  // The reply may come later, so an empty text can be returned; a later call then finds the
  // country.
  if (known.country.empty()) GetAndSetCountryAndTimezone();
  return known.country;
}
engine::Outcome GetAndSetCountryAndTimezone() {
  Known& known = All();
  const std::string& service = TheSettings().country;
  // One lookup at a time: while one runs, callers share its outcome.
  if (known.lookup.Get().Ended() && !service.empty()) {
    known.lookup = engine::Pledge();
    engine::Send({.url = service, .timeLimit = 10}, {&known, &Known::HearCountry});
  }
  return known.lookup.Get();
}
int Timezone() { return TimeFromToGoogle::Instance()->zone; }
void SetCountryAndTimezone(const std::string& country, int timezone) {
  All().country = engine::Lower(country);
  TimeFromToGoogle::Instance()->zone = timezone;
}

engine::PictureRef& Avatar() { return All().avatar; }

int GetAvatarIndex() {
  // The raw number is used, so a missing connection, -1, ends in the default.
  switch (GetConnect()) {
    case static_cast<int>(ConnectStatus::Facebook):
      return kFacebookAvatar;
    case static_cast<int>(ConnectStatus::Google):
      return kGoogleAvatar;
    case static_cast<int>(ConnectStatus::Apple):
      return kAppleAvatar;
    default:
      return 0;
  }
}

}  // namespace game::AccountInfomation
