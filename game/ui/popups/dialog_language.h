// The player's language: all that the game knows, each named in itself. The choice is kept.
#pragma once

#include "engine/object/template.h"
#include "game/ui/popups/base_popup.h"

namespace game {

class DialogLanguage : public BasePopupUI {
 public:
  Ref<engine::SceneObject> list;
  engine::TemplateRef button;

  static void Restore();  // what was chosen in an earlier run
  static void Choose(const std::string& code);

  void Created() override;

 private:
  void ShowChosen();
  std::vector<std::pair<std::string, Ref<engine::Image>>> marks;  // by code
};

}  // namespace game
