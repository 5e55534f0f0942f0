// Base of all dialogs: opening, closing and the back stack.
//
//   class GiftPopup : public BasePopupUI {
//     void Opened() override { ...fill it... }       with arguments: popup_arguments.h
//   };
//
// Its template extends "kit/dialog" or "kit/screen", whose parts it finds by their names. Backdrop and
// close button close it, the back key what is on top of the back stack. Everything moves in real time.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/frame.h"
#include "game/app/back_system.h"

namespace game {

using engine::Ref;

enum class DimLayer { None, Front, Behind };
ENUM_NAMES(DimLayer, None, Front, Behind);

class BasePopupUI : public engine::Component, public Closable {
 public:
  // References left empty are found by name (Backdrop, Panel, Close); mainCG is the popup's own FadeGroup.
  Ref<engine::SceneObject> rawBackground;
  Ref<engine::FadeGroup> mainCG;
  Ref<engine::Button> closeBtn;
  Ref<engine::Frame> rectPopup;
  float yFrom = 200, yTo = 0;  // where the panel slides from, and to
  float disappearTime = 0.15f;
  bool destroyOnDisable = false;
  bool staysOverScenes = false;  // off: a change of scene closes it

  engine::Event<> onCloseAction;       // once for each time it closes
  ClosedBy closedBy = ClosedBy::Code;  // the last time
  engine::Callback<> OnCloseAction;    // for subclasses
  bool isCache = false;                // CanvasPopup caches it
  DimLayer dim = DimLayer::None;       // the dim layer that CanvasPopup shows below it

  bool IsShow() const { return mainCG && mainCG->alpha > 0; }
  bool IsOpen() const { return isOpen; }  // false from the moment it begins to close

  void SetBasePopup(bool cached) { isCache = cached; }
  virtual void Init() {}    // called on a preloaded popup, before its first activation
  virtual void Opened() {}  // at every opening, once its object is active
  void WhenClosed(engine::Callback<> call) { atNextClose.push_back(std::move(call)); }  // once

  virtual void OpenPopup() { OpenPopup(yFrom, 0.15f); }
  virtual void OpenPopup(float from, float timeAppear);
  virtual void OpenPopupWithTarget(float from, float timeAppear, float yTarget);
  virtual void OpenPopupWithoutMove(float timeAppear);
  virtual void OpenPopupWithoutPushStack(float from, float timeAppear);
  virtual void DoOpenAnim(float timeAppear);
  virtual void ClosePopup();
  virtual void DisablePopup() { object->SetActive(false); }  // called after the closing animation
  virtual void CloseByBackSystem();
  void ClearBackgroundBtnEvent();  // a touch beside the panel no longer closes it

  void Close(ClosedBy by) final;
  void Disabled() override;

 protected:
  void FindParts();

 private:
  enum class Stacked { No, Yes };
  void Open(Stacked stacked);
  void BindControls();
  void Closed();  // runs once for each close, whatever caused it
  engine::Routine Leave();

  bool isOpen = false;
  std::vector<engine::Callback<>> atNextClose;
  ClosedBy closing = ClosedBy::Code;
  engine::RunningRoutine leaving;
};

// Popups that are shown with callbacks and without a slide.
class PopUpBase : public BasePopupUI {
 public:
  engine::Callback<> OnHideCallback;  // for subclasses
  // Every close callback ever passed to Show; all run at each close.
  std::vector<engine::Callback<>> CloseAction;
  virtual void Show(engine::Callback<> callback = {}, engine::Callback<> closeCallback = {});
  void ClosePopup() override;
};

}  // namespace game
