// The back key, and the back stack of open popups that it closes.
//
//   BackSystem::Instance()->Push(*this);               when a popup opens
//   const Token still = BackSystem::Instance()->lock.Ask();    nothing closes until the token ends
//
// The back key, close buttons and backdrops all go through this stack. With nothing open it leaves the
// screen for "Home", or quits when pressed twice there.
#pragma once

#include "engine/event/token.h"
#include "engine/ui/button.h"
#include "game/core/singletons.h"

namespace game {

// While any token of it is held, touches and the back key are blocked; for 15 s at most.
engine::Block& PreventClick();

enum class ClosedBy { Code, Player };

// Interface of whatever can be on the back stack.
class Closable {
 public:
  virtual bool CanClose() const { return true; }  // false: the back press is swallowed
  virtual void Close(ClosedBy by) = 0;

 protected:
  ~Closable() = default;
};

class BackSystem : public TSingleton<BackSystem> {
 public:
  engine::Block lock;                  // while anybody holds a token of it, back does nothing
  engine::Event<> onHandleClosePopup;  // something was closed by the back action
  engine::Event<> onAskToQuit;         // the first back press with nothing left to close

  // A popup that is already on the stack moves to the top.
  void Push(Closable& popup);
  static void Remove(Closable& popup);  // for a popup that closed by itself, or ends with its scene
  void Pop(ClosedBy by = ClosedBy::Code);
  void ClosePopup() { Pop(); }
  void CloseAllPopup();  // stops at a lock
  void ClearAllStack() { popUpStack.clear(); }

  bool isLock() const { return lock.On() || PreventClick().On(); }

  bool isBackSystemFree() const { return getPopupAliveCount() == 0; }
  bool CheckPopUpStackClear() const { return isBackSystemFree(); }
  int getPopupAliveCount() const;
  Closable* Top() const;

  void Update() override;

 private:
  void LeaveScreen();
  void ForgetTaps() { tapCountForQuit = 0; }
  void DropDead();  // the topmost entry, if its popup is gone

  std::vector<engine::Ref<Closable>> popUpStack;  // the newest last
  int tapCountForQuit = 0;
  bool wasLocked = false;
};

// A popup's back button. Each queued action replaces one press.
class ButtonBack : public engine::Component {
 public:
  engine::Ref<engine::Button> button;  // default: the Button on its object
  void AddOtherAction(engine::Callback<> action) { otherQueueActions.push_back(std::move(action)); }
  void Created() override;
  void OnClickButton();

 private:
  std::deque<engine::Callback<>> otherQueueActions;
};

}  // namespace game
