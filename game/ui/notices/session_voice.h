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
  // Shown once those before it have been read, and never over a battle.
  void Note(const std::string& text, engine::Callback<> closed = {}) { notes.push_back({text, closed}); }

  void Start() override;

 private:
  engine::Routine TellOfOrders();
  engine::Routine TellOfDamagedSaves();
  engine::Routine TellOfFullDisk();
  void RefuseForRoom();
  engine::Routine ShowNotes();

  struct Unread {
    std::string text;
    engine::Callback<> closed;
  };
  std::deque<Unread> notes;
  engine::RunningRoutine tellingOfOrders;
  bool knowsOfNoRoom = false;  // he has read that the device is full
  double nextNoRoom = 0;       // real time at which that is worth saying again
};

}  // namespace game
