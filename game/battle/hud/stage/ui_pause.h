// The pause of a stage: a panel with the stage's name, three switches and the way out. Time stands from
// ShowPauseUI until the panel has left and 3, 2, 1 is counted. It holds the back key while the stage lasts.
#pragma once

#include "engine/tween/tween.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/label.h"
#include "game/app/back_system.h"
#include "game/ui/popups/widgets/lever.h"

namespace game {

class UIPause : public engine::Component, public Closable, public SoundLevers {
 public:
  engine::Ref<engine::Frame> childPausePanel;
  engine::Ref<engine::Label> cdTxt, levelInfotxt;
  engine::Ref<engine::FadeGroup> canvasGroup;
  engine::Ref<engine::SceneObject> mainMenuBtn;
  engine::Event<> OnMainMenuBtnClick;
  engine::Event<> onBackKey;  // while the panel is away; on the panel that key resumes

  void ShowPauseUI();
  void HidePauseUI();
  void PlaySound();
  engine::Routine DelayPlaySound();
  void SaveAllDataHomeBtnClick();
  void LeaveBackKey() { BackSystem::Remove(*this); }

  void Close(ClosedBy by) override;
  void Start() override;
  void Destroyed() override { LeaveBackKey(); }

 private:
  enum class State { Playing, Paused, Resuming, Leaving };
  engine::Routine Resume();
  engine::Routine Leave();
  float AwayY() const;
  engine::RunningTween Slide(float y);
  void WriteStageLine();

  State state = State::Playing;
  engine::Token still;
  engine::RunningRoutine resuming;
};

}  // namespace game
