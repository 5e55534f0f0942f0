// The shared yes/no confirmation and OK notice. CanvasPopup opens them:
//
//   CanvasPopup::instance()->ShowDialogConfirm("Leave battle?", "The run is lost.", {this, &Pause::Leave});
//   CanvasPopup::instance()->ShowDialogConfirmOK("Well done", "Chapter one is behind you.");
#pragma once

#include "engine/ui/label.h"
#include "game/ui/popups/base_popup.h"
#include "game/ui/popups/popup_arguments.h"

namespace game {

struct Confirmation {
  engine::Wording title = {}, content = {};
  bool isQuestion = true;  // off: it has OK only, which calls `yes`
  bool clickBG = true;     // a touch beside it closes it without an answer
  engine::Callback<> yes = {}, no = {};
};

class DialogConfirm : public BasePopupUI, public Takes<Confirmation> {
 public:
  Ref<engine::Label> labelTitle, labelContent;
  Ref<engine::Button> btnYes, btnNo, btnOk;

  void SetUp(const Confirmation& asked) override;
  void ClosePopup() override;

 private:
  void AnswersWith(engine::Button& button, engine::Callback<> action);
};

}  // namespace game
