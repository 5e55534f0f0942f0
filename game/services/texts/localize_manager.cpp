/*
 * Translates between the language numbers kept in the preferences and the codes by which
 * engine::Texts knows its languages, and puts a readable fallback where a key has no text. Init
 * restores the saved choice, ChangeLanguage replaces it, and both then renew the static text.
 */
#include "game/services/texts/localize_manager.h"

#include "game/core/constants.h"

namespace game::services {

DESCRIBE(LocalizeManager);

namespace {
constexpr char kChosenLanguage[] = "language";
}

// kCodes must keep the order of LanguageSetting, whose numbers begin at 1: Chinese is 6 and reads
// kCodes[5], "zh".
std::string CodeOf(LanguageSetting language) {
  static constexpr std::array kCodes{"en", "vi", "fr", "de", "pt", "zh", "ko",
                                     "ja", "es", "id", "ru", "it", "th", "ar"};
  const int number = static_cast<int>(language);
  return number >= 1 && number <= std::ssize(kCodes) ? kCodes[number - 1] : "";
}

std::vector<LanguageSetting> OfferedLanguages() {
  const std::vector<std::string> codes = engine::Texts::Get().Languages();
  std::vector<LanguageSetting> offered = engine::AllValues<LanguageSetting>();
  std::erase_if(offered, [&](LanguageSetting one) { return std::ranges::count(codes, CodeOf(one)) == 0; });
  return offered;
}

void LocalizeManager::Init() {
  if (const int chosen = engine::Prefs().Int(kChosenLanguage, -1); chosen != -1)
    engine::Texts::Get().SetLanguage(CodeOf(static_cast<LanguageSetting>(chosen)));
  SetStaticText();
}

LanguageSetting LocalizeManager::lang() {
  for (const LanguageSetting language : engine::AllValues<LanguageSetting>()) {
    if (CodeOf(language) == engine::Texts::Get().Language()) return language;
  }
  return LanguageSetting::English;
}

bool LocalizeManager::ChangeLanguage(LanguageSetting to) {
  // Nothing is saved unless the switch succeeds, and the static text is read after it so as to be
  // in the new language.
  if (!engine::Texts::Get().SetLanguage(CodeOf(to))) return false;
  SetStaticText();
  engine::Prefs().Set(kChosenLanguage, static_cast<int>(to));
  engine::Prefs().Flush();
  return true;
}

void LocalizeManager::SetStaticText() { Const::CONGRATULATION = GetTextLocalize("lbl-congratulation"); }

std::string LocalizeManager::Read(const engine::Wording& key) {
  if (!engine::Texts::Get().Find(key.Text())) return "No define.";
  const std::string text = key.Now();
  return text.find_first_not_of(" \t\r\n") == text.npos ? "No Define." : text;
}

std::string LocalizeManager::Write(engine::Label& label, const engine::Wording& key) {
  const std::string text = Read(key);
  // A fallback differs from key.Now() and is written as plain text; otherwise the label gets the
  // key itself.
  label.SetText(text == key.Now() ? key : engine::Wording(text));
  return text;
}

}  // namespace game::services
