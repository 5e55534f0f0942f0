// Restarts the game without leaving the process: after a log-out, or an unrecoverable session error.
//
//   KtSceneSystem::RestartGame(ShowInfoWhenRestartType::Popup, "Please login again.");
//
// The account's state is dropped, persistent objects are recreated, and the first screen after it shows the
// message.
#pragma once

#include "game/app/scene_names.h"

namespace game {

enum class ShowInfoWhenRestartType { None, Toast, Popup };

class ClearSceneControl : public engine::Component {
 public:
  std::vector<std::string> keepObjectNames;  // persistent root objects that survive the restart

  struct Message {
    ShowInfoWhenRestartType showType = ShowInfoWhenRestartType::None;
    std::string bufferStr;
  };
  static void SetBuffer(ShowInfoWhenRestartType type, std::string text);
  static void ClearBuffer() { SetBuffer(ShowInfoWhenRestartType::None, {}); }
  static const Message& Buffer();

  void Start() override { Run(Clear()); }

 private:
  engine::Routine Clear();
};

namespace KtSceneSystem {
void RestartGame(ShowInfoWhenRestartType type = ShowInfoWhenRestartType::None, std::string text = {});
}

}  // namespace game
