// The pause menu, with the skills that are owned and their damage: the player resumes, or goes home after a
// confirmation.
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/toggle.h"
#include "game/app/back_system.h"

namespace game {

using engine::FadeGroup;
using engine::Ref;

class DamageStatisticPopUp;

class ChapterUiPause : public engine::Component, public Closable {
 public:
  Ref<FadeGroup> mainCg, confirmExit;
  Ref<engine::Toggle> music;
  Ref<DamageStatisticPopUp> damageStatisticPopUp;

  void Show();
  void Resume();
  void AskHome();
  void DeclineHome();
  void GoHome();
  void SwitchMusic(bool on);

  void Close(ClosedBy) override;
  void Destroyed() override { BackSystem::Remove(*this); }

 private:
  engine::Routine Leave();
  engine::RunningRoutine leaving;  // its fade; pausing again ends it
  engine::Token shipStands, still;
  bool isShown = false, asks = false;
};

}  // namespace game
