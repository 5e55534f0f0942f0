/*
 * Builds a button for each offered language when the dialog is created and keeps the language
 * together with its mark. A press changes the language and then sets all marks again, as each
 * opening does, since the language may have changed in between.
 */
#include "game/ui/popups/dialog_language.h"

namespace game {

using services::LanguageSetting;
using services::LocalizeManager;

void DialogLanguage::Created() {
  for (const LanguageSetting language : services::OfferedLanguages()) {
    engine::SceneObject& made = Clone(*button, {.parent = list.Get()});
    made.name = engine::Name(engine::NameOf(language));
    // Read from the button's own language, not the current one. The result is used unchecked, so
    // each offered language needs this text.
    made.Find("Text")->Get<engine::Label>()->SetText(
        *engine::Texts::Get().FindIn(CodeOf(language), "language"));
    made.Get<engine::Button>()->onClick.Add(this, [this, language] { SelectLanguage(language); });
    marks.emplace_back(language, made.Find("Chosen"));
  }
}

void DialogLanguage::SelectLanguage(LanguageSetting language) {
  LocalizeManager::ChangeLanguage(language);
  ShowChosen();
}

void DialogLanguage::ShowChosen() {
  for (const auto& [language, mark] : marks) mark->SetActive(language == LocalizeManager::lang());
}

DESCRIBE(DialogLanguage, list, button);

}  // namespace game
