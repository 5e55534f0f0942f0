/*
 * Makes players' texts fit to show and translates between typed hot keys and emoji markup.
 * CleanText is the base for names and sent texts. On the way out display forms become keys again,
 * and on the way in foreign tags are broken up before the keys become markup.
 */
#include "game/state/social/chat/player_texts.h"

#include "engine/object/component.h"
#include "engine/text/rich_text.h"
#include "engine/text/utf8.h"
#include "engine/value/text.h"
#include "protocol/messages/chat.h"

namespace game::social {
namespace {

bool IsControlCharacter(char32_t c) {
  // Line breaks and tabs count too, so a cleaned text is a single line. The upper ranges hold line
  // separators and the characters that embed, override or isolate a writing direction.
  return c < 0x20 || (c >= 0x7F && c <= 0x9F) || (c >= 0x2028 && c <= 0x202E) ||
         (c >= 0x2066 && c <= 0x2069) || c == engine::RichText::kIcon;
}

// Spaces, joiners and fillers.
constexpr std::pair<char32_t, char32_t> kShowNothing[] = {
    {0, ' '},          {0x7F, 0xA0},     {0xAD, 0xAD},     {0x034F, 0x034F},   {0x061C, 0x061C},
    {0x115F, 0x1160},  {0x17B4, 0x17B5}, {0x180B, 0x180F}, {0x2000, 0x200F},   {0x2028, 0x202F},
    {0x205F, 0x206F},  {0x2800, 0x2800}, {0x3000, 0x3000}, {0x3164, 0x3164},   {0xFE00, 0xFE0F},
    {0xFEFF, 0xFEFF},  {0xFFA0, 0xFFA0}, {0xFFF9, 0xFFFB}, {0x1BCA0, 0x1BCA3}, {0x1D173, 0x1D17A},
    {0xE0000, 0xE0FFF}};

void ReplaceEach(std::string& text, const std::string& from, const std::string& to) {
  // An empty text is found at every position, so the loop would not end.
  if (from.empty()) return;
  // Goes on behind what was put in. WithoutMarkup needs this, as its replacement begins with the
  // character it replaces.
  for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size())
    text.replace(at, from.size(), to);
}

}  // namespace

DESCRIBE(HotKeyChat, key, replace, removeKey);

std::string CleanText(std::string_view text, size_t most) {
  std::u32string clean;
  // The limit counts kept characters, not bytes, and removed ones don't use it up.
  for (size_t place = 0; place < text.size() && clean.size() < most;) {
    if (const char32_t c = engine::NextCharacter(text, place); !IsControlCharacter(c)) clean += c;
  }
  return engine::ToText(clean);
}

bool IsBlank(std::string_view text) {
  // True for an empty text as well, which PlayerName relies on.
  return std::ranges::all_of(engine::ToCharacters(text), [](char32_t c) {
    return std::ranges::any_of(kShowNothing,
                               [c](const auto& range) { return c >= range.first && c <= range.second; });
  });
}

std::string PlayerName(std::string_view name, std::string_view id, size_t most) {
  const std::string clean = CleanText(name, most);
  // A blank name with the id "12345678" becomes "user12345".
  return IsBlank(clean) ? "user" + CleanText(id, 5) : clean;
}

std::string WithoutMarkup(std::string text) {
  ReplaceEach(text, "<", "<</b>");  // a closing tag that closes nothing is not shown, and splits any other
  return text;
}

std::string WithKeys(const HotKeys& hotKeys, std::string text) {
  for (const HotKeyChat& hotKey : hotKeys) ReplaceEach(text, hotKey.replace, hotKey.key);
  return text;
}

std::string WithDisplayForms(const HotKeys& hotKeys, std::string text) {
  for (const HotKeyChat& hotKey : hotKeys) ReplaceEach(text, hotKey.key, hotKey.replace);
  return text;
}

std::string WithoutBrokenForm(const HotKeys& hotKeys, std::string text) {
  for (const HotKeyChat& hotKey : hotKeys) {
    const size_t at = text.rfind(hotKey.removeKey), length = hotKey.removeKey.size();
    // A closing bracket within the next two characters means that the form is still whole. Only
    // the last occurrence of each removeKey is tested, and the first broken one ends the search.
    if (at != text.npos && text.substr(at + length, 2).find('>') == text.npos) return text.erase(at, length);
  }
  return text;
}

std::string ReplaceLightSendStr(const HotKeys& hotKeys, const std::string& text) {
  // Keys come first, so an emoji counts towards the limit with its short key, not its long markup.
  return CleanText(WithKeys(hotKeys, text), protocol::kLongestChatText);
}

std::string ReplaceLightReceiveStr(const HotKeys& hotKeys, const std::string& text) {
  // In the other order the hot keys' own markup would be broken up too.
  return WithDisplayForms(hotKeys, WithoutMarkup(text));
}

}  // namespace game::social
