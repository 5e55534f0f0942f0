// The asset check of assets/texts: each key stands in one file, in all languages, with the same placeholders
// and tags. Only files named *_messages.json hold texts that stay English.
#include <cctype>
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

// The markup of a text, like <color=red> and </color>, in no order: languages put words where they need them.
std::multiset<std::string> TagsOf(const std::string& text) {
  std::multiset<std::string> found;
  for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1))
    found.insert(text.substr(at, text.find('>', at) - at));
  return found;
}

// One word, or a pattern like "{0} / {1}", may be the same in two languages; a phrase is not.
bool IsPhrase(const std::string& text) {
  const auto isLetter = [](unsigned char letter) { return std::isalpha(letter) != 0; };
  for (size_t at = 1; at + 1 < text.size(); ++at) {
    if (text[at] == ' ' && isLetter(text[at - 1]) && isLetter(text[at + 1])) return true;
  }
  return false;
}

// Whether a no-break space stands before each percent sign, or before none, as in "{0} %" and "{0}%".
bool HasPercentsLike(const std::string& sample, const std::string& text) {
  const auto isApart = [](const std::string& in, size_t at) { return in.substr(0, at).ends_with("\u00A0"); };
  for (size_t at = text.find('%', 1); at != text.npos; at = text.find('%', at + 1)) {
    if (isApart(text, at) != isApart(sample, sample.find('%'))) return false;
  }
  return true;
}

void CheckTranslations(const std::string& key, const Json& translations, const std::string& file) {
  const Texts& texts = Texts::Get();
  const auto refuse = [&](const Json& where, const std::string& why) {
    throw JsonError(where, "the text '" + key + "' " + why);
  };
  if (texts.FileOf(key) != file) refuse(translations, "also stands in " + texts.FileOf(key));
  if (translations.IsText()) {
    if (!file.ends_with("_messages.json")) refuse(translations, "is English only");
    if (translations.Text().empty()) refuse(translations, "is empty");
    return;
  }
  const std::vector<std::string> languages = texts.Languages();
  std::string missing;
  for (const std::string& code : languages) {
    const Json* text = translations.Find(code);
    if (!text || text->Text().empty()) missing += " '" + code + "'";
  }
  if (!missing.empty()) refuse(translations, "has no translation" + missing);
  const std::string& english = translations.At("en").Text();
  for (const auto& [code, text] : translations.Members()) {
    if (std::ranges::count(languages, code) == 0) refuse(text, "has the unknown language '" + code + "'");
    if (PlaceholdersOf(text.Text()) != PlaceholdersOf(english))
      refuse(text, "has other placeholders in '" + code + "' than in English");
    if (TagsOf(text.Text()) != TagsOf(english))
      refuse(text, "has other tags in '" + code + "' than in English");
    if (const std::string* percent = texts.FindIn(code, "percent");
        percent && !HasPercentsLike(*percent, text.Text()))
      refuse(text, "has another blank before % than '" + *percent + "' in '" + code + "'");
    if (code != "en" && text.Text() == english && IsPhrase(english))
      refuse(text, "is still English in '" + code + "'");
  }
}

const AssetCheck textsCheck("texts/", [](const AssetFile& file) {
  const Json all = file.Parse();
  for (const auto& entry : all.Members())
    JsonMistakes::Gather([&] { CheckTranslations(entry.key, entry.value, file.path); });
});

}  // namespace
}  // namespace engine
