/*
 * Runs a dialog from its opening to its end. The opening variants meet in Open, which stacks the
 * popup if asked, shows it and binds its closing controls; DoOpenAnim then slides the panel in
 * where a variant wants that. A close comes through ClosePopup or, when the object is switched
 * off, through Disabled. Both reach Closed, where isOpen makes sure that the callbacks run once
 * per close, while Leave keeps the object active until the closing animation is over.
 */
#include "game/ui/popups/base_popup.h"

#include "engine/ui/touch.h"
#include "game/core/constants.h"
#include "game/core/ui/ui_extension.h"
#include "game/fx/sound_manager.h"
#include "game/ui/notices/second_tap.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

using engine::Ease;
using engine::Tween;

static constexpr float kShrunk = 0.9f;  // how large a panel is as it comes and goes

// Runs at each opening, so parts that are already known are kept. A template may lack the
// backdrop, panel or close button, which is why their users test for null.
void BasePopupUI::FindParts() {
  if (!rawBackground) rawBackground = object->Find("Backdrop");
  if (!mainCG) mainCG = &object->GetOrAdd<engine::FadeGroup>();
  if (engine::SceneObject* panel = object->Find("Panel"); panel && !rectPopup)
    rectPopup = panel->Get<Frame>();
  if (engine::SceneObject* close = object->FindBelow("Close"); close && !closeBtn)
    closeBtn = close->Get<engine::Button>();
}

void BasePopupUI::OpenPopup(float from, float timeAppear) {
  yFrom = from;
  Open(Stacked::Yes);
  DoOpenAnim(timeAppear);
}

void BasePopupUI::OpenPopupWithTarget(float from, float timeAppear, float yTarget) {
  yTo = yTarget;
  // Pushed here because the call below opens it unstacked.
  BackSystem::Instance()->Push(*this);
  OpenPopupWithoutPushStack(from, timeAppear);
}

void BasePopupUI::OpenPopupWithoutMove(float) { Open(Stacked::Yes); }

void BasePopupUI::OpenPopupWithoutPushStack(float from, float timeAppear) {
  yFrom = from;
  Open(Stacked::No);
  DoOpenAnim(timeAppear);
}

void BasePopupUI::Open(Stacked stacked) {
  FindParts();
  if (stacked == Stacked::Yes) BackSystem::Instance()->Push(*this);
  engine::TweensOf(*this).Complete();  // what subclasses move
  // When a popup is reopened during its closing animation, Leave is still waiting and would switch
  // it off again.
  leaving.Stop();
  // OpenPopupWithoutMove skips DoOpenAnim, so without this its panel would come back at 0.9 of its
  // size.
  if (rectPopup) Tween(rectPopup).To(engine::kZoom, 1, 0).InRealTime();  // the last close shrank it
  if (!isOpen) SoundManager::PlaySound("popup_open");
  isOpen = true;
  closing = ClosedBy::Code;
  UIExtension::ShowCanvas(mainCG.Get());
  object->SetActive(true);
  BindControls();
  // Without one of the registry's dark layers below it, it is set off by its own lighter shade.
  if (engine::SceneObject* shade = object->Find("Shade")) shade->SetActive(dim == DimLayer::None);
  if (CanvasPopup::Exists()) CanvasPopup::instance()->PopupOpened();
  ExpectSecondTap();
  Opened();
}

void BasePopupUI::DoOpenAnim(float timeAppear) {
  if (!rectPopup) return;
  const float x = rectPopup->AnchoredPosition().x;
  rectPopup->SetAnchoredPosition({x, yFrom});
  Tween(rectPopup).To(engine::kAnchoredY, yTo, timeAppear).InRealTime();
  Tween(rectPopup).From(kShrunk).To(engine::kZoom, 1, Const::timeUIScale).Ease(Ease::OutBack).InRealTime();
}

void BasePopupUI::BindControls() {
  const auto bind = [this](engine::Event<>& click) {
    // Open may run on a popup that is already open. Removing the listener first keeps it from
    // being bound twice.
    click.Remove(this, &BasePopupUI::CloseByBackSystem);
    click.Add(this, &BasePopupUI::CloseByBackSystem);
  };
  if (closeBtn) bind(closeBtn->onClick);
  if (rawBackground) bind(rawBackground->GetOrAdd<engine::TouchEvents>().onClick);
}

void BasePopupUI::ClearBackgroundBtnEvent() {
  if (rawBackground) rawBackground->GetOrAdd<engine::TouchEvents>().onClick.Clear();
}

// It closes itself, whatever lies on top of the back stack.
void BasePopupUI::CloseByBackSystem() {
  engine::LogInfo("close " + object->Describe());
  BackSystem& back = *BackSystem::Instance();
  if (back.isLock() || !CanClose()) return;
  BackSystem::Remove(*this);
  Close(ClosedBy::Player);
  back.onHandleClosePopup.Raise();
}

void BasePopupUI::Close(ClosedBy by) {
  closing = by;
  ClosePopup();
}

void BasePopupUI::ClosePopup() {
  if (!isOpen) return;
  engine::TweensOf(*this).Complete();
  ClearBackgroundBtnEvent();
  if (closeBtn) closeBtn->onClick.Clear();
  SoundManager::PlaySound("popup_close");
  UIExtension::HideCanvas(mainCG.Get(), disappearTime);
  if (rectPopup) {
    Tween(rectPopup).To(engine::kAnchoredY, yFrom, disappearTime).InRealTime();
    Tween(rectPopup).To(engine::kZoom, kShrunk, disappearTime).InRealTime();
  }
  leaving = Run(Leave());
  // Runs now and not after the animation, so IsOpen is already false while the panel still moves.
  // When Leave switches the object off later, Disabled calls Closed again, which then returns at
  // once.
  Closed();
}

engine::Routine BasePopupUI::Leave() {
  co_await engine::RealSeconds(disappearTime);
  DisablePopup();
}

void BasePopupUI::Closed() {
  if (!std::exchange(isOpen, false)) return;
  closedBy = closing;
  BackSystem::Remove(*this);
  if (CanvasPopup::Exists()) CanvasPopup::instance()->onDisablePopUp();
  ExpectSecondTap();
  // Taken out before the calls run, so a callback that reopens the popup and uses WhenClosed
  // registers for the next close, not this one.
  const std::vector<engine::Callback<>> calls = std::exchange(atNextClose, {});
  onCloseAction.Raise();
  for (const engine::Callback<>& call : calls) call();
}

void BasePopupUI::Disabled() {
  if (mainCG) UIExtension::HideImmedialyCanvas(mainCG.Get());
  if (engine::Objects().Closing()) return BackSystem::Remove(*this);
  // Still open here means that ClosePopup didn't run, so no earlier cause may be reported.
  closing = isOpen ? ClosedBy::Code : closing;
  Closed();  // somebody switched it off
  if (destroyOnDisable) Destroy(*object);
}

DESCRIBE(BasePopupUI, rawBackground, mainCG, closeBtn, rectPopup, yFrom, yTo, disappearTime, destroyOnDisable,
         staysOverScenes, onCloseAction, ClosePopup, CloseByBackSystem);

void PopUpBase::Show(engine::Callback<> callback, engine::Callback<> closeCallback) {
  if (callback) callback();
  OpenPopupWithoutMove(0);
  if (closeCallback) CloseAction.push_back(std::move(closeCallback));
}

void PopUpBase::ClosePopup() {
  if (!IsOpen()) return;
  BasePopupUI::ClosePopup();
  // A copy is walked, since an action may call Show, which appends to CloseAction.
  for (const engine::Callback<>& action : std::vector(CloseAction)) action();
}
DESCRIBE(PopUpBase);

}  // namespace game
