/*
 * Fills the shared confirmation dialog and passes on its answer. Both forms use one record: a
 * question shows yes and no, a plain message only OK, which runs the `yes` callback. Closing by
 * backdrop or back key runs neither callback.
 */
#include "game/ui/popups/dialog_confirm.h"

#include "game/ui/popups/canvas_popup.h"

namespace game {

using engine::Wording;

void CanvasPopup::ShowDialogConfirm(const Wording& title, const Wording& content, engine::Callback<> cbYes,
                                    engine::Callback<> cbNo, bool clickBG) {
  Show("ShowDialogConfirm",
       Confirmation{.title = title, .content = content, .clickBG = clickBG, .yes = cbYes, .no = cbNo});
}

void CanvasPopup::ShowDialogConfirmOK(const Wording& title, const Wording& content,
                                      engine::Callback<> cbYes) {
  Show("ShowDialogConfirmOK",
       Confirmation{.title = title, .content = content, .isQuestion = false, .yes = cbYes});
}

void DialogConfirm::SetUp(const Confirmation& asked) {
  labelTitle->SetText(asked.title);
  labelContent->SetText(asked.content);
  btnYes->object->SetActive(asked.isQuestion);
  btnNo->object->SetActive(asked.isQuestion);
  btnOk->object->SetActive(!asked.isQuestion);
  AnswersWith(*btnYes, asked.yes);
  AnswersWith(*btnNo, asked.no);
  AnswersWith(*btnOk, asked.yes);
  // Opened here and not left to Present, because opening binds the backdrop, and the line below
  // can only unbind it afterwards.
  OpenPopup(200, 0.15f);
  if (!asked.clickBG) ClearBackgroundBtnEvent();
}

// An answer counts even while the back key is locked or another dialog is newer. Closing removes the
// listeners, so it counts once.
void DialogConfirm::AnswersWith(engine::Button& button, engine::Callback<> action) {
  button.onClick.Clear();
  button.onClick.Add(this, [this, action] {
    if (BackSystem::Instance()->Top() == this) CloseByBackSystem();
    // CloseByBackSystem does nothing while the back system is locked, so the dialog is then closed
    // directly. The action comes last and finds it closed.
    if (IsOpen()) Close(ClosedBy::Player);
    action();
  });
}

void DialogConfirm::ClosePopup() {
  // The buttons stay visible during the closing animation, and the base class clears only the
  // backdrop and close button.
  for (const Ref<engine::Button>& button : {btnYes, btnNo, btnOk}) button->onClick.Clear();
  BasePopupUI::ClosePopup();
}

DESCRIBE(Confirmation, title, content, isQuestion, clickBG);
DESCRIBE(DialogConfirm, labelTitle, labelContent, btnYes, btnNo, btnOk);

}  // namespace game
