// The revive offer after the ship has died: one revival in a run, for a video or a revive item, within ten
// seconds.
//
// The countdown pauses while a video ad plays, up to a timeout, and while the player is away. An ad result
// that comes after the offer has closed changes nothing.
#pragma once

#include "engine/event/token.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle/survivor/screens/run_popups.h"

namespace game {

using engine::FadeGroup;
using engine::Ref;

class ChapterUiController;

class ChapterSaveMeUi : public engine::Component, public RunPopup {
 public:
  static constexpr float kSeconds = 10, kRevivedBy = 0.5f;  // share of the ship's health
  static constexpr int kGemPrice = 100;

  Ref<FadeGroup> cg;
  Ref<engine::Label> survivalText, countdownTxt, reviveItemTxt;
  Ref<engine::Image> countdownSlider;
  Ref<ChapterUiController> chapterUiController;

  void ShowInTurn() override;
  void WatchVideo();
  void UseReviveItem();
  void PayGems();  // its button is hidden
  void GiveUp();

  void Created() override;

 private:
  enum class State { Hidden, Counting, WaitsForVideo };
  enum class Answer { Revived, RevivedFully, Lost };

  void Register();
  void Watched();
  engine::Routine CountDown();
  void Close(Answer answer);
  engine::Routine Leave(Answer answer);
  engine::Routine Lose();

  State state = State::Hidden;
  engine::Token shipStands, still, backLock;
};

}  // namespace game
