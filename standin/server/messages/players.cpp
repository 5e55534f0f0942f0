/*
 * Turns accounts into what other players may see of them, and makes up a fixed set of further
 * players by arithmetic on their index. Nothing about the made-up ones is stored, so a lookup by
 * id builds them all again. FindPlayer tries the real accounts first and then these.
 */
#include "standin/server/messages/players.h"

#include "standin/server/messages/home.h"

namespace standin {
namespace {
constexpr int kMadeUpCount = 48, kFirstMadeUpId = 90001;  // real ids are higher
}  // namespace

// Falls with the square of the distance from the top: of 45, index 0 gets 45, index 24 gets 11 and
// index 47 gets 1, raised from 0. The 64-bit `lead` keeps the product from overflowing.
int MadeUpPlayer::ShareOf(int most) const {
  const int64_t lead = kMadeUpCount - index;
  return std::max(1, static_cast<int>(most * lead * lead / (kMadeUpCount * kMadeUpCount)));
}

std::vector<MadeUpPlayer> MadeUpPlayers(const Context& c) {
  constexpr const char* kFirst[] = {"Nova", "Iron", "Void", "Solar", "Night", "Astro", "Ember", "Zero"};
  constexpr const char* kLast[] = {"Hawk", "Rider", "Fox", "Ace", "Drift", "Wing", "Storm"};
  constexpr const char* kCountries[] = {"us", "jp", "de", "br", "kr", "fr", "vn", "gb", "id", "es", "th"};
  std::vector<MadeUpPlayer> all(kMadeUpCount);
  for (int i = 0; i < kMadeUpCount; ++i) {
    MadeUpPlayer& one = all[i];
    one.index = i;
    one.id = std::to_string(kFirstMadeUpId + i);
    // Eight first and seven last names share no factor, so the pairs repeat only after 56 players
    // and all 48 names differ.
    one.name = std::string(kFirst[i % std::size(kFirst)]) + kLast[i % std::size(kLast)];
    one.country = i % 3 == 1 ? c.account.country : kCountries[i % std::size(kCountries)];
    one.avatar = 10 + i * 5 % 6;
    // Needs `index` set above, as ShareOf reads it.
    one.level = 8 + one.ShareOf(45) + i % 5;
  }
  return all;
}

std::optional<MadeUpPlayer> FindMadeUp(const Context& c, const std::string& id) {
  for (const MadeUpPlayer& one : MadeUpPlayers(c)) {
    if (one.id == id) return one;
  }
  return {};
}

std::string LoginName(const Account& account) {
  return account.name.empty() ? "Pilot" + account.id : account.name;
}

PublicPlayer PublicFace(const Account& account) {
  const std::string* chosen = account.texts.Find("userName");
  const std::string name = chosen && !chosen->empty() ? *chosen : LoginName(account);
  const auto profile = Context::Peek<PublicProfile>(account).pushed;
  return {.id = account.id,
          .name = FirstCharacters(name, kLongestPublicName),
          .country = account.country,
          .avatar = profile ? profile->a : 0,
          .level = WholeNumber(account, "Level", 1)};
}

std::optional<PublicPlayer> FindPlayer(const Context& c, const std::string& id) {
  if (const Account* account = c.Everybody().Find(id)) return PublicFace(*account);
  return FindMadeUp(c, id);
}

int WholeNumber(const Account& account, const std::string& key, int other) {
  const double* found = account.numbers.Find(key);
  return found ? static_cast<int>(std::clamp(*found, 0., 1e6)) : other;
}

std::string FirstCharacters(const std::string& text, size_t most) {
  // Bytes of the form 10xxxxxx continue a character, so the cut falls only before a new one and
  // never splits it. Two characters of "aéb" are three bytes.
  for (size_t at = 0; at < text.size(); ++at) {
    const bool continues = (static_cast<unsigned char>(text[at]) & 0xC0) == 0x80;
    if (!continues && most-- == 0) return text.substr(0, at);
  }
  return text;
}

}  // namespace standin
