// Shows the messages of login, session, ads and saves to the player, in any scene.
#pragma once

#include "game/core/singletons.h"
#include "game/net/login/login.h"
#include "game/ui/notices/waiting.h"

namespace game {

class SessionVoice : public OSingeton<SessionVoice> {
 public:
  engine::Ref<NoteLoginUIPopup> note;

  void Tell(const LoginNews& news);
  void Note(const std::string& text, engine::Callback<> closed = {}) {
    note->SetNote(text, false, std::move(closed));
  }

  void Start() override;

 private:
  engine::Routine TellOfOrders();
  engine::Routine TellOfDamagedSaves();
  engine::Routine TellOfFullDisk();
  bool MayNote() const;  // an open one is read first
  engine::RunningRoutine tellingOfOrders;
};

}  // namespace game
