// The back key, and what is open for it to close.
//
//   BackSystem::Instance()->Push(*this);               when a popup opens
//   const Token still = BackSystem::Instance()->lock.Ask();    nothing closes until the token ends
//
// The back key, close buttons and backdrops all take this way. With nothing open it leaves the screen for
// "Home", or quits when pressed twice there.
#pragma once

#include "engine/event/token.h"
#include "engine/ui/button.h"
#include "game/core/singletons.h"

namespace game {

// While anybody holds a token of it, nothing can be touched and the back key is locked; for 15 s at most.
engine::Block& PreventClick();

enum class ClosedBy { Code, Player };

// What can lie on the stack.
class Closable {
 public:
  virtual bool CanClose() const { return true; }  // false: the press is spent, and all stays as it is
  virtual void Close(ClosedBy by) = 0;

 protected:
  ~Closable() = default;
};

class BackSystem : public TSingleton<BackSystem> {
 public:
  engine::Block lock;                  // while anybody asks, back does nothing
  engine::Event<> onHandleClosePopup;  // something was closed by the back action
  engine::Event<> onAskToQuit;         // the first press where nothing is left to close

  // One that lies there already comes to the top.
  void Push(Closable& popup);
  void Remove(Closable& popup);  // it closed by itself
  void Pop(ClosedBy by = ClosedBy::Code);
  void ClosePopup() { Pop(); }
  void CloseAllPopup();  // stops at a lock
  void ClearAllStack() { stack.clear(); }

  bool isLock() const { return lock.On() || PreventClick().On(); }

  bool isBackSystemFree() const { return getPopupAliveCount() == 0; }
  bool CheckPopUpStackClear() const { return isBackSystemFree(); }
  int getPopupAliveCount() const;
  Closable* Top() const;
  bool Has(const Closable& popup) const;

  void Update() override;

 private:
  void LeaveScreen();
  void ForgetTaps() { tapCountForQuit = 0; }
  void DropDead();

  std::vector<engine::Ref<Closable>> stack;  // the newest last
  int tapCountForQuit = 0;
};

// A popup's back button. Queued actions each stand in for one press.
class ButtonBack : public engine::Component {
 public:
  engine::Ref<engine::Button> button;  // none: the one beside it
  void AddOtherAction(engine::Callback<> action) { OtherQueueActions.push_back(std::move(action)); }
  void Created() override;
  void OnClickButton();

 private:
  std::deque<engine::Callback<>> OtherQueueActions;
};

}  // namespace game
