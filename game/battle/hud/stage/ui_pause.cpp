/*
 * Runs the pause panel as a small state machine. ShowPauseUI() leads from Playing or Resuming to
 * Paused, HidePauseUI() to Resuming, and the end of Resume() back to Playing; the way out leads
 * from Paused to Leaving. The token "still" keeps time at 0 throughout, so the slides and waits
 * here run in real time. Start() puts the panel on the back key's stack, and Close() puts it there
 * again after a press.
 */
#include "game/battle/hud/stage/ui_pause.h"

#include "engine/tween/tween.h"
#include "game/core/constants.h"
#include "game/core/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/core/util/motion.h"
#include "game/fx/sound_manager.h"
#include "game/state/progress/level_data_runtime.h"

namespace game {

DESCRIBE(UIPause, levelButtonUIs, childPausePanel, cdTxt, levelInfotxt, canvasGroup, mainMenuBtn,
         OnMainMenuBtnClick, ShowPauseUI, HidePauseUI, PlaySound, TurnOffSound, TurnOffMusic, TurnOffVibrate,
         SaveAllDataHomeBtnClick);

void UIPause::Start() {
  mainMenuBtn->SetActive(progress::LevelDataRuntime::MaxLevelNormal() > 3);
  cdTxt->object->SetActive(false);
  WriteStageLine();
  BackSystem::Instance()->Push(*this);
}

void UIPause::WriteStageLine() {
  const GameManager& battle = *GameManager::Instance();
  const std::string difficulty =
      engine::Texts::Of("result-difficulty-" + engine::NameOf(battle.trialModePlay));
  switch (battle.modePlay) {
    case GamePlayMode::Campaign:
      return levelInfotxt->SetText(engine::Wording::Key("result-stage", battle.LevelPlay, difficulty));
    case GamePlayMode::BossMode:
      // Whole division turns levels into boss numbers: level 15 is boss 3.
      return levelInfotxt->SetText(engine::Wording::Key("result-boss", battle.LevelPlay / 5, difficulty));
    case GamePlayMode::Heroic:
      return levelInfotxt->SetText(engine::Wording::Key("stage-paused-heroic", battle.LevelPlay));
    case GamePlayMode::DailyChallenge:
      return levelInfotxt->SetText(GameManager::GetDailyChallengeName(battle.dailyChallengeType));
    default:
      return levelInfotxt->object->SetActive(false);
  }
}

// --- In and out ---

void UIPause::Close(ClosedBy by) {
  if (by == ClosedBy::Code) return;
  // Pushed again before anything else, so that the next press comes here too.
  BackSystem::Instance()->Push(*this);
  // During the countdown the key raises onBackKey as well, so it can pause again.
  state == State::Paused ? HidePauseUI() : onBackKey.Raise();
}

// Just above the screen.
float UIPause::AwayY() const {
  // Half of both heights: with a screen of 1920 and a panel of 800 the center goes to 1360, its
  // lower edge to 960, the top of the screen.
  return (canvasGroup->Get<engine::Frame>()->Height() + childPausePanel->Height()) / 2;
}

engine::RunningTween UIPause::Slide(float y) {
  return engine::Tween(childPausePanel)
      .To(engine::kAnchoredY, y, 0.5f)
      .Ease(engine::Ease::InOutBack)
      .InRealTime();
}

void UIPause::ShowPauseUI() {
  if (state == State::Paused || state == State::Leaving) return;
  // A pause during the countdown stops Resume(); otherwise it would run on and start time under
  // the open panel.
  resuming.Stop();
  cdTxt->object->SetActive(false);
  still = engine::Time().scale.Ask(0);
  LoadDataInSound();
  UIExtension::ShowImmedialyCanvas(canvasGroup.Get());
  // Coming from Resuming, the panel slides back from wherever it is instead of jumping up first.
  if (state == State::Playing) childPausePanel->SetAnchoredPosition({0, AwayY()});
  Slide(0);
  PlaySound();
  // The event goes out only from Playing. After a broken-off countdown no ResumedGameplay was
  // raised, so the listeners are still paused.
  if (std::exchange(state, State::Paused) == State::Playing)
    GameEventManager::TriggerEvent(EventString::PausedGameplay);
}

void UIPause::HidePauseUI() {
  if (state != State::Paused) return;
  state = State::Resuming;
  resuming = Run(Resume());
  PlaySound();
}

engine::Routine UIPause::Resume() {
  co_await Slide(AwayY());
  cdTxt->object->SetActive(true);
  // Each number takes 0.25 + 0.75 = 1 second, so with the slide the battle goes on 3.5 seconds
  // after the click.
  for (int n = 3; n > 0; --n) {
    cdTxt->SetText(std::to_string(n));
    cdTxt->object->SetScale(3);
    co_await engine::Tween(cdTxt->object).ScaleTo(1, 0.25f).InRealTime();
    co_await engine::RealSeconds(0.75f);
  }
  cdTxt->object->SetActive(false);
  UIExtension::HideImmedialyCanvas(canvasGroup.Get(), true);
  // Time is released and the state set before the event, so a listener that pauses at once gets a
  // full new pause.
  still.End();
  state = State::Playing;
  PlaySound();  // a click tells that the battle goes on
  GameEventManager::TriggerEvent(EventString::ResumedGameplay);
}

void UIPause::SaveAllDataHomeBtnClick() {
  if (state != State::Paused) return;
  // Nothing leads out of Leaving: a second click, a resume and a new pause all return early. Time
  // stays at 0, as the token isn't ended here.
  state = State::Leaving;
  Run(Leave());
}

engine::Routine UIPause::Leave() {
  co_await engine::RealSeconds(0.1f);
  OnMainMenuBtnClick.Raise();
}

void UIPause::PlaySound() { SoundManager::PlaySoundUI(GAMESTATE::SOUND_CLICK); }

engine::Routine UIPause::DelayPlaySound() {
  co_await engine::EndOfFrame();
  PlaySound();
}

}  // namespace game
