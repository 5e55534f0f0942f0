/*
 * Keeps open popups on a stack and turns a back press into closing the top one, or into leaving
 * the screen when the stack is empty. Update polls the input and Pop does the work, as it does for
 * ButtonBack once its queued actions have run out. Entries are references that can become null
 * while still on the stack, so code that reads them checks first. While isLock() holds, Pop does
 * nothing.
 */
#include "game/app/back_system.h"

#include "engine/input/input.h"
#include "engine/object/scoped.h"
#include "game/app/loading.h"
#include "game/app/progress.h"
#include "game/core/game_event_manager.h"

namespace game {

using engine::LogInfo;
using engine::Ref;

namespace {
std::string NameOf(const Ref<Closable>& popup) {
  // Closable itself offers no object name, so the name is reached through Component, with a fixed
  // word for a popup that is none.
  const auto* component = dynamic_cast<engine::Component*>(popup.Get());
  return component ? component->object->name.Text() : "popup";
}
}  // namespace

engine::Block& PreventClick() {
  static engine::Scoped<engine::Block> block(engine::Scope::App);
  return *block;
}

void BackSystem::Update() {
  // The exchange stores the new state and returns the old one, so a line is logged only when the
  // lock changes.
  if (const bool now = isLock(); std::exchange(wasLocked, now) != now)
    LogInfo(now ? "lock back True" : "lock back False");
  if (engine::Input::Get().BackReleased()) Pop(ClosedBy::Player);
}

void BackSystem::Push(Closable& popup) {
  // Removing it first keeps a popup on the stack at most once; pushing it again moves it to the
  // top.
  Remove(popup);
  popUpStack.push_back(&popup);
  LogInfo("<color=yellow>push: </color>" + NameOf(popUpStack.back()));
}

void BackSystem::Remove(Closable& popup) {
  // Without an existing BackSystem there is no stack to search, so the call does nothing.
  if (!Exists()) return;
  std::erase_if(instance->popUpStack, [&](const Ref<Closable>& one) { return one == &popup; });
}

void BackSystem::DropDead() {
  // Takes off one dead entry at most, and only from the top; those further down stay until they
  // get there.
  if (!popUpStack.empty() && !popUpStack.back()) popUpStack.pop_back();
}

int BackSystem::getPopupAliveCount() const {
  return static_cast<int>(
      std::count_if(popUpStack.begin(), popUpStack.end(), [](const auto& one) { return !!one; }));
}

Closable* BackSystem::Top() const {
  // Searches from the newest entry down, skipping dead ones.
  const auto top =
      std::find_if(popUpStack.rbegin(), popUpStack.rend(), [](const auto& one) { return !!one; });
  return top == popUpStack.rend() ? nullptr : top->Get();
}

void BackSystem::Pop(ClosedBy by) {
  if (isLock()) return;
  if (popUpStack.empty()) return LeaveScreen();
  if (const Ref<Closable> top = popUpStack.back()) {
    // A top popup that refuses also shields those below it: nothing is closed.
    if (!top->CanClose()) return;
    LogInfo("<color=yellow>pop: </color>" + NameOf(top));
    // The popup leaves the stack before Close runs, so that anything Close pushes lands on top and
    // is not taken off by this line. The local reference keeps it reachable after the pop.
    popUpStack.pop_back();
    top->Close(by);
    onHandleClosePopup.Raise();
  } else {
    LogInfo("BasePopupUI in this step is null! It was destroyed without leaving the back stack");
    DropDead();
  }
  DropDead();
}

void BackSystem::CloseAllPopup() {
  // What opens while others close stays, and so does what refuses.
  for (size_t left = popUpStack.size(); left > 0 && !isLock() && !popUpStack.empty(); --left) Pop();
}

void BackSystem::LeaveScreen() {
  using enum SceneName;
  if (KtSceneSystem::IsScene(Home) || KtSceneSystem::IsScene(NEW_Login)) {
    // A press that raises the count to 1 only asks; one that finds it at 1 makes it 2 and quits.
    if (++tapCountForQuit > 1) return engine::App().Quit();
    onAskToQuit.Raise();
    After(1, &BackSystem::ForgetTaps, engine::TimeKind::Real);
  } else if (KtSceneSystem::IsScene(Upgrade)) {
    WaitScene::Instance()->LoadScene(CampaignProgress::Get().HasFleetHome() ? Home : NEW_SelectLevel);
  } else if (KtSceneSystem::IsScene(NEW_SelectLevel) ||
             (KtSceneSystem::IsScene(PvP_Room) && CampaignProgress::Get().passed >= 5)) {
    WaitScene::Instance()->LoadScene(Home);
  }
}

DESCRIBE(BackSystem, onHandleClosePopup, onAskToQuit, ClosePopup, CloseAllPopup);

void ButtonBack::Created() {
  // A button that is already set is kept; Get is only the fallback.
  if (!button) button = Get<engine::Button>();
  button->onClick.Add(this, &ButtonBack::OnClickButton);
}

void ButtonBack::OnClickButton() {
  if (otherQueueActions.empty()) return BackSystem::Instance()->Pop(ClosedBy::Player);
  // Each click runs one queued action instead of Pop. It is moved out and taken off the queue
  // before the call, so the action may change the queue itself.
  const engine::Callback<> next = std::move(otherQueueActions.front());
  otherQueueActions.pop_front();
  next();
}

DESCRIBE(ButtonBack, button);

}  // namespace game
