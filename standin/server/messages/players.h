// Players as others see them: real accounts, and made-up ones that fill chat, friend lists and boards.
#pragma once

#include "standin/server/context.h"

namespace standin {

inline constexpr size_t kLongestPublicName = 64;

struct PublicPlayer {
  std::string id, name, country;
  int avatar = 0, level = 1;
};

struct MadeUpPlayer : PublicPlayer {
  int index = 0;  // 0 is the strongest
  // How far they have come of `most` stages, stars or points: at least 1.
  int ShareOf(int most) const;
};

// The same at every call, strongest first. Every third one lives in the asking player's country.
std::vector<MadeUpPlayer> MadeUpPlayers(const Context& c);
std::optional<MadeUpPlayer> FindMadeUp(const Context& c, const std::string& id);

std::string LoginName(const Account& account);    // a guest is called after their id
PublicPlayer PublicFace(const Account& account);  // a name that the player chose holds over the login's
std::optional<PublicPlayer> FindPlayer(const Context& c, const std::string& id);  // of either kind

// One of the account's numbers, from 0 to a million; `other` if it has none.
int WholeNumber(const Account& account, const std::string& key, int other);
// The first `most` characters of UTF-8.
std::string FirstCharacters(const std::string& text, size_t most);

}  // namespace standin
