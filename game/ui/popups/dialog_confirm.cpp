#include "game/ui/popups/dialog_confirm.h"

namespace game {

namespace {
constexpr const char kKey[] = "dialogconfirm";
}

void DialogConfirm::Ask(const std::string& title, const std::string& content, Answers answers) {
  CanvasPopup::instance()->Show<DialogConfirm>(kKey, [=](DialogConfirm& dialog) {
    dialog.ShowConfirmYesNo(title, content, answers.yes, answers.no);
    if (!answers.clickBG) dialog.ClearBackgroundBtnEvent();
  });
}

void DialogConfirm::Tell(const std::string& title, const std::string& content, Action read) {
  CanvasPopup::instance()->Show<DialogConfirm>(
      kKey, [=](DialogConfirm& dialog) { dialog.ShowConfirmOk(title, content, read); });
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
void DialogConfirm::AnswersWith(engine::Button& button, Action action) {
  button.onClick.Add(this, [this, action] {
    CloseByBackSystem();
    if (!IsOpen() && action) action();
  });
}

void DialogConfirm::ShowConfirmYesNo(const std::string& strTitle, const std::string& strContent,
                                     Action callBackYes, Action callBackNo) {
  Fill(strTitle, strContent, true);
  AnswersWith(*btnYes, std::move(callBackYes));
  AnswersWith(*btnNo, std::move(callBackNo));
  OpenPopup(200, 0.15f);
}

void DialogConfirm::ShowConfirmOk(const std::string& strTitle, const std::string& strContent,
                                  Action callBackOK) {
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
