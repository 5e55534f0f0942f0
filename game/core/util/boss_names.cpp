/*
 * Finds a boss's name in the player's language by a key made from the English name, and writes it
 * in capitals for titles. The capitals are made on whole characters, because in UTF-8 a letter
 * outside ASCII takes several bytes.
 */
#include "game/core/util/boss_names.h"

#include "engine/text/texts.h"
#include "engine/text/utf8.h"
#include "engine/value/text.h"

namespace game {
namespace {

// Of the letters that the names use, Latin, Vietnamese and Cyrillic.
char32_t Capital(char32_t c) {
  const auto isIn = [c](char32_t first, char32_t last) { return c >= first && c <= last; };
  // In these three ranges a small letter lies 32 above its capital; the division sign sits among
  // them but is no letter.
  if (isIn('a', 'z') || (isIn(U'à', U'þ') && c != U'÷') || isIn(U'а', U'я')) return c - 32;
  if (c == U'ё') return U'Ё';
  if (c == U'ư') return U'Ư';
  // Here capitals are even and their small letters follow, so clearing the lowest bit gives the
  // capital: U+0101 becomes U+0100. The gap between the first two ranges holds letters paired the
  // other way round.
  const bool isPaired = isIn(U'Ā', U'ķ') || isIn(U'Ŋ', U'ŷ') || isIn(U'Ơ', U'ơ') || isIn(U'Ạ', U'ỹ');
  return isPaired ? c & ~char32_t{1} : c;
}

}  // namespace

std::string NameOfBoss(const std::string& english) {
  // " Red Falcon " looks for "boss-RED FALCON".
  const std::string* name = engine::Texts::Get().Find("boss-" + engine::Upper(engine::Trim(english)));
  return name ? *name : english;
}

std::string TitleOfBoss(const std::string& english) {
  std::u32string title = engine::ToCharacters(NameOfBoss(english));
  for (char32_t& letter : title) letter = Capital(letter);
  return engine::ToText(title);
}

}  // namespace game
