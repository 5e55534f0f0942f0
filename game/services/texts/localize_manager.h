// The player's language, and texts by key. A thin front on engine::Texts, which holds every language's table
// and writes labels anew when the language changes.
//
//   LocalizeManager::ChangeLanguage(LanguageSetting::Vietnamese);
//   LocalizeManager::GetTextLocalize("lbl-wave", 12)
#pragma once

#include "engine/ui/label.h"
#include "game/core/singletons.h"

namespace game::services {

// Their numbers are stored.
enum class LanguageSetting {
  English = 1,
  Vietnamese,
  French,
  Germany,
  Portuguese,
  Chinese,
  Korean,
  Japanese,
  Spanish,
  Indonesian,
  Russian,
  Italian,
  Thai,
  SaudiArabia
};
ENUM_NAMES(LanguageSetting, English, Vietnamese, French, Germany, Portuguese, Chinese, Korean, Japanese,
           Spanish, Indonesian, Russian, Italian, Thai, SaudiArabia);

std::string CodeOf(LanguageSetting language);     // "en"; empty for a number that is no language
std::vector<LanguageSetting> OfferedLanguages();  // those that have texts

class LocalizeManager : public Singleton<LocalizeManager> {
 public:
  // Goes back to the language that was chosen in an earlier run. Without one it is English.
  static void Init();
  static LanguageSetting lang();
  // Keeps the choice. False if there are no texts in that language: nothing changes then.
  static bool ChangeLanguage(LanguageSetting to);

  // "No define." for an unknown key, "No Define." for a blank text.
  template <class... With>
  static std::string GetTextLocalize(const std::string& key, const With&... with) {
    return Read(engine::Wording::Key(key, with...));
  }
  // The same on a label, which follows the language with its latest key.
  template <class... With>
  static std::string TextLocalize(engine::Label& label, const std::string& key, const With&... with) {
    return Write(label, engine::Wording::Key(key, with...));
  }
  static std::string Write(engine::Label& label, const engine::Wording& key);

  static void SetStaticText();  // writes Const::CONGRATULATION in the current language

  void Created() override { Init(); }

 private:
  static std::string Read(const engine::Wording& key);
};

// The chapter mode's screens share the language and its texts.
using ChapterLocalize = LocalizeManager;

}  // namespace game::services
