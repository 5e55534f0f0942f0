// The language picker: lists all languages, each in its own name. The choice is saved.
#pragma once

#include "engine/object/template.h"
#include "game/services/texts/localize_manager.h"
#include "game/ui/popups/base_popup.h"

namespace game {

class DialogLanguage : public BasePopupUI {
 public:
  Ref<engine::SceneObject> list;
  engine::TemplateRef button;

  void Created() override;
  void Opened() override { ShowChosen(); }
  void SelectLanguage(services::LanguageSetting language);

 private:
  void ShowChosen();
  std::vector<std::pair<services::LanguageSetting, Ref<engine::SceneObject>>> marks;
};

}  // namespace game
