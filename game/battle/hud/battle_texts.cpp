/*
 * Shows two short-lived texts over a battle. When the gameplay UI is shown, the title takes level,
 * difficulty and mode from the GameManager, picks its two lines by mode, and runs one routine that
 * opens and closes the band. The wave text follows each EnterTurn event and reads its number from
 * the enemy manager. Both are switched off through their fade group until their event comes.
 */
#include "game/battle/hud/battle_texts.h"

#include "engine/asset/config.h"
#include "engine/tween/tween.h"
#include "engine/value/log.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/util/boss_names.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/rewards/reward_tables.h"

namespace game {

using namespace engine;

DESCRIBE(GameplayStartLevelTextUI, levelText, modeText, cg, ShowOfBattle);
DESCRIBE(WaveTextUI, cg, waveText, allowShow);

std::string BossNameOfStage(int level) {
  const std::vector<std::string>& bosses = Config<rewards::SO_Boss>("BossName").bossesName;
  // Bosses come every five levels, and the list counts from zero: level 12 gives 12 / 5 = 2, so
  // index 1. Levels 1 to 4 give 0 and are lifted to the first boss; levels past the end keep the
  // last one. The list must hold at least one name, since the upper bound may not fall below 1.
  return TitleOfBoss(bosses[std::clamp(level / 5, 1, static_cast<int>(bosses.size())) - 1]);
}

void GameplayStartLevelTextUI::Created() {
  GameEventManager::StartListening(KtCommonDatas::ShowGameplayUI, this,
                                   &GameplayStartLevelTextUI::ShowOfBattle);
  cg->Show(false);
}

void GameplayStartLevelTextUI::ShowOfBattle() {
  const Ref<GameManager> chosen = GameManager::Instance();
  Show(chosen->LevelPlay, chosen->trialModePlay, chosen->modePlay);
}

void GameplayStartLevelTextUI::Show(int level, TrialModePlay difficulty, GamePlayMode mode) {
  switch (mode) {
    // Returns before the routine starts, so the try-out gets no title at all.
    case GamePlayMode::TryNow:
      return cg->Show(false);
    case GamePlayMode::Chapter:
    case GamePlayMode::Trial:
      levelText->SetText(Wording::Key("run-chapter-title", level));
      // Levels count from 1, planets from 0.
      modeText->SetText(chapter::PlayerDataManager::Planets().Planet(level - 1).name);
      break;
    case GamePlayMode::Campaign:
      levelText->SetText(Wording::Key("txt-stagex", level));
      modeText->SetText(Wording::Key("result-difficulty-" + NameOf(difficulty)));
      break;
    case GamePlayMode::BossMode:
      levelText->SetText(Wording::Key("stage-boss", level / 5));
      modeText->SetText(BossNameOfStage(level));
      break;
    case GamePlayMode::DailyChallenge:
      levelText->SetText(Wording::Key("station-list-" + NameOf(GameManager::Instance()->dailyChallengeType)));
      modeText->SetText("");
      break;
    case GamePlayMode::Heroic:
      levelText->SetText(Wording::Key("heroic-title", level));
      modeText->SetText("");
      break;
    case GamePlayMode::Tutorial:
      levelText->SetText("");
      modeText->SetText(Wording::Key("stage-welcome"));
      break;
    default:  // it keeps its last texts
#ifdef STARVEIL_DEV
      LogInfo(Format("no title for {0} {1}", NameOf(difficulty), NameOf(mode)));
#endif
      break;
  }
  for (const Ref<Label>& line : {levelText, modeText})  // one that stands alone is centered
    line->object->SetActive(!line->Words().empty());
  Run(ComeAndGo());
}

// The fades are not awaited, so they run along with the scaling. The whole takes 0.4 + 1.5 + 0.3 =
// 2.2 seconds and leaves the band flat and clear, ready for the next run.
Routine GameplayStartLevelTextUI::ComeAndGo() {
  cg->interactable = cg->catchesTouches = false;
  object->SetScale({1, 0, 1});
  Tween(cg).To(&FadeGroup::alpha, 1, 0.2f);
  co_await Tween(object).ScaleTo({1, 1, 1}, 0.4f);
  co_await Seconds(1.5f);
  Tween(cg).To(&FadeGroup::alpha, 0, 0.3f);
  co_await Tween(object).ScaleTo({1, 0, 1}, 0.3f);
}

void WaveTextUI::Created() {
  // The enemy manager counts the wave on the same event, and hears it later.
  GameEventManager::StartListening(KtCommonDatas::EnterTurn, this,
                                   [this] { After(0, &WaveTextUI::UpdateWaveText); });
  cg->Show(false);
}

void WaveTextUI::UpdateWaveText() {
  // The index counts from zero: index 6 reads as wave 7.
  waveText->SetText(Wording::Key("run-wave", EnemyManager::Instance()->GetTurnCurrentIndex() + 1));
  // The words are already changed by now. If the text is still on screen from the wave before, it
  // shows the new number in place, and no second fade starts to fight the first over alpha.
  if (!allowShow || cg->alpha > 0) return;
  Sequence()
      .Append(Tween(cg).To(&FadeGroup::alpha, 1, 0.2f))
      .Wait(1.2f)
      .Append(Tween(cg).To(&FadeGroup::alpha, 0, 0.4f));
}

}  // namespace game
