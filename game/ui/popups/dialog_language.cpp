#include "game/ui/popups/dialog_language.h"

#include "engine/file/files.h"
#include "engine/ui/label.h"

namespace game {

using engine::Texts;

namespace {
constexpr const char kKept[] = "language";
}  // namespace

void DialogLanguage::Restore() {
  if (const std::string code = engine::Prefs().Text(kKept); !code.empty()) Texts::Get().SetLanguage(code);
}

void DialogLanguage::Choose(const std::string& code) {
  if (Texts::Get().SetLanguage(code)) engine::Prefs().Set(kKept, code);
}

void DialogLanguage::Created() {
  for (const std::string& code : Texts::Get().Languages()) {
    engine::SceneObject& made = Clone(*button, {.parent = list.Get()});
    made.Find("Text")->Get<engine::Label>()->SetText(*Texts::Get().FindIn(code, "language"));
    made.Get<engine::Button>()->onClick.Add(this, [this, code] { Choose(code), ShowChosen(); });
    marks.emplace_back(code, made.Find("Chosen")->Get<engine::Image>());
  }
  ShowChosen();
}

void DialogLanguage::ShowChosen() {
  for (const auto& [code, mark] : marks) mark->object->SetActive(code == Texts::Get().Language());
}

DESCRIBE(DialogLanguage, list, button);

}  // namespace game
