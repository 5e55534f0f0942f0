// Lists of actions that run every frame, every second of game time, or after every frame. Anybody may add to
// them at any time; they run while a host exists, which stays when scenes change.
#pragma once

#include "game/core/singletons.h"

namespace game {

class QEvent : public engine::Component {
 public:
  template <class T, class Call>
  static void AddActionPerSecond(T* owner, Call call) {
    Lists().perSecond.Add(owner, call);
  }
  template <class T, class Call>
  static void RemoveActionPerSecond(T* owner, Call call) {
    Lists().perSecond.Remove(owner, call);
  }
  template <class T, class Call>
  static void AddActionPerFrame(T* owner, Call call) {
    Lists().perFrame.Add(owner, call);
  }
  template <class T, class Call>
  static void RemoveActionPerFrame(T* owner, Call call) {
    Lists().perFrame.Remove(owner, call);
  }
  template <class T, class Call>
  static void AddActionLastFrame(T* owner, Call call) {
    Lists().lastFrame.Add(owner, call);
  }
  template <class T, class Call>
  static void RemoveActionLastFrame(T* owner, Call call) {
    Lists().lastFrame.Remove(owner, call);
  }
  static void Create();  // creates the host unless there is one
  // Raised after a scene has been loaded, with its name.
  static engine::Event<const std::string&>& evtSceneLoad() { return Lists().sceneLoad; }

  void Created() override;
  void Update() override;
  void LateUpdate() override;

 private:
  struct All {
    engine::Event<> perSecond, perFrame, lastFrame;
    engine::Event<const std::string&> sceneLoad;
    engine::Ref<QEvent> host;
  };
  static All& Lists();
  float gathered = 0;  // game time since the last second
};

// Jobs whose callbacks run after this frame, in the order in which the jobs ran.
namespace QJobs {
void Create();
void PushJob(std::function<void()> excute, std::function<void()> callback = {});
// For other threads: the callback runs on the main thread, after a frame.
void AddCallBack(std::function<void()> callback);
}  // namespace QJobs

}  // namespace game
