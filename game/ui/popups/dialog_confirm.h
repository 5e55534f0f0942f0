// The shared question and the shared notice. CanvasPopup opens them:
//
//   CanvasPopup::instance()->ShowDialogConfirm("Leave battle?", "The run is lost.", {this, &Pause::Leave});
//   CanvasPopup::instance()->ShowDialogConfirmOK("Well done", "Chapter one is behind you.");
#pragma once

#include "engine/ui/label.h"
#include "game/ui/popups/base_popup.h"

namespace game {

class DialogConfirm : public BasePopupUI {
 public:
  Ref<engine::Label> labelTitle, labelContent;
  Ref<engine::Button> btnYes, btnNo, btnOk;

  void ShowConfirmYesNo(const std::string& strTitle, const std::string& strContent,
                        engine::Callback<> callBackYes, engine::Callback<> callBackNo);
  void ShowConfirmOk(const std::string& strTitle, const std::string& strContent,
                     engine::Callback<> callBackOK);
  void ClosePopup() override;

 private:
  void Fill(const std::string& title, const std::string& content, bool isQuestion);
  void AnswersWith(engine::Button& button, engine::Callback<> action);
};

}  // namespace game
