// The run's screen: its popups' order, the banners of its end, the super mode's time, and the way to the
// pause.
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "game/app/back_system.h"
#include "game/battle/hud/battle_hud.h"
#include "game/battle/survivor/screens/run_popups.h"

namespace game {

using engine::FadeGroup;
using engine::Image;
using engine::Ref;
using engine::SceneObject;

class ChapterUiPause;

// A ring that empties.
struct SuperGob {
  Ref<FadeGroup> MainCg;
  Ref<Image> Slider;

  void Cooldown(float seconds) const;
};

class ChapterUiController : public BattleHud, public RunPopups, public Closable {
 public:
  SuperGob superUi;
  Ref<SceneObject> winUiTxt, loseUiTxt;
  Ref<ChapterUiPause> pausePanel;
  std::vector<Ref<SceneObject>> gobNeedToDisable;  // on in the first tick only, to begin listening

  void OnPauseBtnClick() { Pause(); }
  void Close(ClosedBy) override;  // the back key pauses
  bool HasEnded() const override { return ended; }

  void Created() override;
  void Start() override;
  void Destroyed() override { BackSystem::Remove(*this); }

 private:
  engine::Routine SwitchListenersOff();
  bool IsAsking() const override;
  void ShowPause() override;
  void ShowSuperEffect(int runs);
  void SetWinText() { End(winUiTxt); }
  void SetLoseText() { End(loseUiTxt); }
  void End(const Ref<SceneObject>& banner);
  engine::Routine ShowBanner(Ref<SceneObject> banner);
  bool ended = false;
};

}  // namespace game
