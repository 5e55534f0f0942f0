// The shared question, and the shared notice.
//
//   DialogConfirm::Ask("Leave battle?", "The run is lost.", {.yes = {this, &Pause::Leave}});
//   DialogConfirm::Tell("Connection", "The server is being looked after.");
#pragma once

#include "engine/ui/label.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

class DialogConfirm : public BasePopupUI {
 public:
  Ref<engine::Label> labelTitle, labelContent;
  Ref<engine::Button> btnYes, btnNo, btnOk;

  struct Answers {
    engine::Callback<> yes = {}, no = {};
    bool clickBG = true;  // a touch beside it closes it without an answer
  };
  static void Ask(const std::string& title, const std::string& content, Answers answers);
  static void Tell(const std::string& title, const std::string& content, engine::Callback<> read = {});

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
