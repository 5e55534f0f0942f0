// The asset check of assets/texts: each key stands in one file, in all languages, with the same placeholders.
#include <set>

#include "engine/asset/kind.h"
#include "engine/text/texts.h"

namespace engine {
namespace {

// The numbers of the arguments that a text uses: "0" of {0} and of {0:N0}.
std::set<std::string> PlaceholdersOf(const std::string& text) {
  std::set<std::string> found;
  for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 2)) {
    if (text[at + 1] != '{') found.insert(text.substr(at + 1, text.find_first_of(":}", at) - at - 1));
  }
  return found;
}

void CheckTranslations(const std::string& key, const Json& translations, const std::string& file) {
  const Texts& texts = Texts::Get();
  const auto refuse = [&](const Json& where, const std::string& why) {
    throw JsonError(where, "the text '" + key + "' " + why);
  };
  if (texts.FileOf(key) != file) refuse(translations, "also stands in " + texts.FileOf(key));
  const std::vector<std::string> languages = texts.Languages();
  for (const std::string& code : languages) {
    const Json* text = translations.Find(code);
    if (!text || text->Text().empty()) refuse(translations, "has no translation '" + code + "'");
  }
  const std::string& english = translations.At("en").Text();
  bool translated = false;
  for (const auto& [code, text] : translations.Members()) {
    if (std::ranges::count(languages, code) == 0) refuse(text, "has the unknown language '" + code + "'");
    if (PlaceholdersOf(text.Text()) != PlaceholdersOf(english))
      refuse(text, "has other placeholders in '" + code + "' than in English");
    translated |= text.Text() != english;
  }
  // Names and patterns like "{0} / {1}" may be the same everywhere; sentences may not.
  const auto startsWord = [](char before, char letter) {
    return before == ' ' && letter >= 'a' && letter <= 'z';
  };
  if (!translated && std::ranges::adjacent_find(english, startsWord) != english.end())
    refuse(translations, "is English in all languages");
}

const AssetCheck textsCheck("texts/", [](const AssetFile& file) {
  const Json all = file.Parse();
  for (const auto& entry : all.Members())
    JsonMistakes::Gather([&] { CheckTranslations(entry.key, entry.value, file.path); });
});

}  // namespace
}  // namespace engine
