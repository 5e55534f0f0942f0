#include "game/ui/popups/dialog_confirm.h"

#include "game/ui/popups/canvas_popup.h"

namespace game {

namespace {
constexpr const char kKey[] = "dialogconfirm";
}

void CanvasPopup::ShowDialogConfirm(const std::string& title, const std::string& content,
                                    engine::Callback<> cbYes, engine::Callback<> cbNo, bool clickBG) {
  const auto setUp = [=](DialogConfirm& dialog) {
    dialog.ShowConfirmYesNo(title, content, cbYes, cbNo);
    if (!clickBG) dialog.ClearBackgroundBtnEvent();
  };
  Show<DialogConfirm>(kKey, {this, setUp});
}

void CanvasPopup::ShowDialogConfirmOK(const std::string& title, const std::string& content,
                                      engine::Callback<> cbYes) {
  const auto setUp = [=](DialogConfirm& dialog) { dialog.ShowConfirmOk(title, content, cbYes); };
  Show<DialogConfirm>(kKey, {this, setUp});
}

void DialogConfirm::Fill(const std::string& title, const std::string& content, bool isQuestion) {
  labelTitle->SetText(title);
  labelContent->SetText(content);
  btnYes->object->SetActive(isQuestion);
  btnNo->object->SetActive(isQuestion);
  btnOk->object->SetActive(!isQuestion);
  for (const Ref<engine::Button>& button : {btnYes, btnNo, btnOk}) button->onClick.Clear();
}

// It answers once, and only if it may close now.
void DialogConfirm::AnswersWith(engine::Button& button, engine::Callback<> action) {
  button.onClick.Add(this, [this, action] {
    CloseByBackSystem();
    if (!IsOpen()) action();
  });
}

void DialogConfirm::ShowConfirmYesNo(const std::string& strTitle, const std::string& strContent,
                                     engine::Callback<> callBackYes, engine::Callback<> callBackNo) {
  Fill(strTitle, strContent, true);
  AnswersWith(*btnYes, std::move(callBackYes));
  AnswersWith(*btnNo, std::move(callBackNo));
  OpenPopup(200, 0.15f);
}

void DialogConfirm::ShowConfirmOk(const std::string& strTitle, const std::string& strContent,
                                  engine::Callback<> callBackOK) {
  Fill(strTitle, strContent, false);
  AnswersWith(*btnOk, std::move(callBackOK));
  OpenPopup(200, 0.15f);
}

void DialogConfirm::ClosePopup() {
  for (const Ref<engine::Button>& button : {btnYes, btnNo, btnOk}) button->onClick.Clear();
  BasePopupUI::ClosePopup();
}

DESCRIBE(DialogConfirm, labelTitle, labelContent, btnYes, btnNo, btnOk);

}  // namespace game
