/*
 * Teaches the player by hints and slows the battle while one speaks. A hint's Teach routine starts
 * when its object is enabled, and switching that object off ends it, whether it was shown or
 * skipped: Disabled then gives back the holds on ship and clock and, for the move hint, lets the
 * waves come. Spoken hints go through the controller, which asks for a slower time scale, has the
 * panel type the text and resumes after five real seconds or once the speaking hint is disabled.
 * The boss's words take the same path, started by TutorialBossBeaten.
 */
#include "game/battle/modes/tutorial/tutorial_gameplay.h"

#include "engine/input/input.h"
#include "engine/object/world.h"
#include "engine/tween/tween.h"
#include "engine/ui/label.h"
#include "game/battle/drops/bonus_item_object.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/holds.h"
#include "game/battle/field/tutorial_boss.h"
#include "game/battle/hud/stage/gameplay_ui_manager.h"
#include "game/battle/player/player.h"
#include "game/battle/player/player_attack.h"
#include "game/battle/player/player_controller.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/canvas_popup.h"
#include "game/ui/popups/dialog_confirm.h"

namespace game {

namespace TutorialManager = progress::TutorialManager;

namespace {

void LetWavesCome() {
  if (const auto enemies = EnemyManager::Instance()) enemies->canSpawnEnemy = true;
  if (const auto ship = Player::Instance()) ship->playerController->allowSpawnEnemies = true;
}

}  // namespace

// Places the hint for moving in every battle, until the guided battle has been finished once.
class TutInstantiate : public engine::Component {
 public:
  engine::TemplateRef hint;

  void Start() override {
    if (TutorialManager::GetTutStat(TutMode::Move) != 0) return LetWavesCome();
    // Stays so until LetWavesCome, which the move hint calls when it is disabled, so that hint has
    // to be switched off for enemies to come.
    EnemyManager::Instance()->canSpawnEnemy = false;
    engine::Clone(*hint, {.parent = object});
  }
};

DESCRIBE(TutInstantiate, hint);
DESCRIBE(TutorialGameplayPanel, canvasGroupAI, canvasGroupBoss);
DESCRIBE(TutorialGameplayController, tutParent, btnSkipTut, tutPrefab, healHint, SkipTutorial);
DESCRIBE(TutorialGameplayObject, tutMode, hand, tutTxt, tutPar, glowValue, time);

// --- The speech panel ---

void TutorialGameplayPanel::SetTutTxt(TutMode mode) {
  HideCanvas();
  if (mode == TutMode::Heal) Say(*canvasGroupAI, engine::Texts::Of("tutorial-heal"));
}

void TutorialGameplayPanel::SetTutTxtBoss() {
  HideCanvas();
  Say(*canvasGroupBoss, engine::Texts::Of("tutorial-boss"));
}

void TutorialGameplayPanel::HideCanvas() {
  UIExtension::HideImmedialyCanvas(canvasGroupAI.Get());
  UIExtension::HideImmedialyCanvas(canvasGroupBoss.Get());
}

void TutorialGameplayPanel::Say(engine::FadeGroup& bubble, const std::string& text) {
  UIExtension::ShowImmedialyCanvas(&bubble);
  bubble.catchesTouches = false;  // the finger goes on steering
  engine::Label& chatTxt = kit::View(bubble.object).Get<engine::Label>();
  chatTxt.SetText("");
  // Counts bytes, not letters, so a cut inside a UTF-8 letter moves on past its continuation
  // bytes: a two-byte letter cut after its first byte is shown whole. The text is captured by
  // value because the tween outlives this call.
  const auto type = [&chatTxt, text](int bytes) {
    while (bytes < std::ssize(text) && (text[bytes] & 0xC0) == 0x80) ++bytes;  // to the letter's end
    chatTxt.SetText(text.substr(0, bytes));
  };
  // In game time, the scale of 0.35 would stretch this half second to about 1.4.
  engine::Tween(chatTxt)
      .Roll(0, static_cast<int>(text.size()), 0.5f, type)
      .Ease(engine::Ease::Linear)
      .InRealTime()
      .Id("TutText");
}

// --- The controller ---

void TutorialGameplayController::Start() {
  if (GameManager::Instance()->modePlay != GamePlayMode::Tutorial) return;
  kit::View(GameplayUiManager::Instance()->ingameUI->object).Show("PauseButton", false);
  btnSkipTut->SetActive(false);
  TutorialBossBeaten().Add(this, [this] {
    PassInTutModeBoss();
    holdsFire = Player::Instance()->AttackComp->Block();
  });
  Run(HintAtFirstHeart());
}

// Looks at the pickups on the field every 0.2 seconds and ends at the first heart, so one run
// places at most one hint.
engine::Routine TutorialGameplayController::HintAtFirstHeart() {
  for (;;) {
    co_await engine::Seconds(0.2f);
    for (const BonusItemObject* pickup : engine::Objects().FindAll<BonusItemObject>()) {
      if (pickup->itemType != DropBoosterType::Healing) continue;
      engine::Clone(*healHint, {.parent = pickup->object});
      co_return;
    }
  }
}

TutorialGameplayPanel& TutorialGameplayController::Panel() {
  if (!tut) tut = engine::Clone(*tutPrefab, {.parent = tutParent.Get()}).Get<TutorialGameplayPanel>();
  return *tut;
}

void TutorialGameplayController::PassInTutMode(TutMode mode) {
  SetPause(true);
  Panel().SetTutTxt(mode);
  // The hints compare this with their own mode when disabled, so that one hint does not cut off
  // the speech of another.
  currentTutMode = mode;
  DropBonusManager::Instance()->ShowHiddenActiveItems();
}

void TutorialGameplayController::PassInTutModeBoss() {
  SetPause(true);
  Panel().SetTutTxtBoss();
  DropBonusManager::Instance()->ShowHiddenActiveItems();
}

void TutorialGameplayController::SetPause(bool slow) {
  if (slow) {
    slowed = engine::Time().scale.Ask(0.35f);
    delayResume = Run(ResumeLater());
  } else {
    // Without the stop, the countdown would call Resume a second time. The event is raised even if
    // nothing was slowed.
    delayResume.Stop();
    Resume();
  }
}

engine::Routine TutorialGameplayController::ResumeLater() {
  // Real seconds, because five seconds of game time at a scale of 0.35 would last about 14.
  co_await engine::RealSeconds(5);
  Resume();
}

void TutorialGameplayController::Resume() {
  ForceResume();
  ResumeFromTut.Raise();
}

// Leaves the countdown of ResumeLater running, so ResumeFromTut still comes when that runs out.
void TutorialGameplayController::ForceResume() {
  slowed.End();
  if (tut) tut->HideCanvas();
}

void TutorialGameplayController::SkipTutorial() {
  const Confirmation question{.title = engine::Wording::Key("tutorial-skip"),
                              .content = engine::Wording::Key("tutorial-skip-ask"),
                              .yes = {this, [] { GameEventManager::TriggerEvent(KtCommonDatas::LevelWin); }}};
  asking = engine::Time().scale.Ask(0);
  // The slow motion of a hint that was speaking does not come back.
  const auto answered = [this] { asking.End(), slowed.End(); };
  CanvasPopup::instance()->Show("dialogconfirm", question, {.closed = {this, answered}});
}

// --- A hint ---

void TutorialGameplayObject::Enabled() {
  ShowParts(false);
  Run(Teach());
}

void TutorialGameplayObject::ShowParts(bool shown) {
  for (const auto& part : {hand, tutTxt, tutPar}) {
    if (part) part->SetActive(shown);
  }
}

engine::Routine TutorialGameplayObject::Teach() {
  using engine::Ease;
  // Waits a tick, so that the object is not switched off from within its own Enabled.
  co_await engine::NextTick();
  if (progress::LevelDataRuntime::MaxLevelNormal() > 1 || TutorialManager::GetTutTemp(tutMode) == 1) {
    object->SetActive(false);
    co_return;
  }
  const bool isMove = tutMode == TutMode::Move;
  if (isMove) {
    clockStands = ControlTime().Ask();
    if (GameManager::Instance()->modePlay == GamePlayMode::Tutorial) shipStands = DisableMove().Ask();
  }
  TutorialManager::SetTutTemp(tutMode);
  co_await engine::Seconds(1);
  // Ends the slow motion of an earlier hint before this one may ask for its own.
  TutorialGameplayController::Instance()->SetPause(false);
  co_await engine::Until([] { return Player::Instance()->playerController->isDoneIntroShip; });
  if (isMove)
    co_await engine::Seconds(2);
  else
    TutorialGameplayController::Instance()->PassInTutMode(tutMode);

  // A finger held while the game is paused does not count as steering.
  const auto isTouched = [] { return engine::Input::Get().pointer.held && !engine::Time().Paused(); };
  if (isMove && isTouched()) co_return object->SetActive(false);  // the hint would only flash up
  shipStands.End();
  ShowParts(true);
  if (tutPar) engine::Tween(tutPar).ScaleTo(glowValue, time).Ease(Ease::Linear).InRealTime().BackAndForth();
  // A spoken hint stays until its object is switched off from elsewhere.
  if (!isMove) co_return;
  // Swings to the mirrored x and back, such as from -1.5 to 1.5, so a hand placed at 0 would not
  // move.
  engine::Tween(hand).MoveXTo(-hand->Position().x, 1).Ease(Ease::Linear).InRealTime().BackAndForth();
  co_await engine::Until(isTouched);
  object->SetActive(false);
}

void TutorialGameplayObject::Disabled() {
  for (const auto& part : {hand, tutPar}) {
    if (part) engine::TweensOf(*part).End();
  }
  shipStands.End(), clockStands.End();
  // currentTutMode starts as Move, so the move hint passes this test even if no hint has spoken
  // yet.
  if (TutorialGameplayController::Exists() &&
      TutorialGameplayController::Instance()->currentTutMode == tutMode)
    TutorialGameplayController::Instance()->ForceResume();
  if (tutMode == TutMode::Move) LetWavesCome();
}

}  // namespace game
