// Starting anew without leaving the program: after a log-out, or when the session can't be mended.
//
//   KtSceneSystem::RestartGame(ShowInfoWhenRestartType::Popup, "Please login again.");
//
// What belongs to the account ends, what is kept over scenes is made again, and the first screen after it
// shows the message.
#pragma once

#include "game/app/scene_names.h"

namespace game {

enum class ShowInfoWhenRestartType { None, Toast, Popup };

class ClearSceneControl : public engine::Component {
 public:
  std::vector<std::string> keepObjectNames;  // of kept root objects that live on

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
