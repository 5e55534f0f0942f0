// Texts that other players wrote, made safe to show, and the hot keys that stand for emoji.
#pragma once

#include <string>
#include <vector>

namespace game::social {

constexpr size_t kLongestShownName = 32;

// The first `most` characters as valid UTF-8, without control characters and changes of writing direction.
// Tags stay as they are: show it in a label that is not rich.
std::string CleanText(std::string_view text, size_t most = kLongestShownName);
bool IsBlank(std::string_view text);  // it shows nothing
// The clean name, or "user" and the beginning of the id where that shows nothing.
std::string PlayerName(std::string_view name, std::string_view id, size_t most = kLongestShownName);
// A rich label shows the result as `text` was written, tags included.
std::string WithoutMarkup(std::string text);

struct HotKeyChat {
  std::string key;        // what is typed and sent: ":)"
  std::string replace;    // what is shown: "<sprite name=smile>"
  std::string removeKey;  // what is left of that when its last character is deleted
};
using HotKeys = std::vector<HotKeyChat>;

std::string WithKeys(const HotKeys& hotKeys, std::string text);
std::string WithDisplayForms(const HotKeys& hotKeys, std::string text);
std::string WithoutBrokenForm(const HotKeys& hotKeys, std::string text);  // after the player has deleted

std::string ReplaceLightSendStr(const HotKeys& hotKeys, const std::string& text);
// For a rich label. The hot keys' emoji are the only markup in it.
std::string ReplaceLightReceiveStr(const HotKeys& hotKeys, const std::string& text);

}  // namespace game::social
