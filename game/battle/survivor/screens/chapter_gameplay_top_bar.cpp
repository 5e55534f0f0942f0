/*
 * Keeps the strip in step with the run: events say when something has changed, and the handlers
 * read the present number from the run's manager. The clock is polled once a second instead. A
 * level-up takes the experience bar over: LevelUp raises isLeveling and starts a looping shine,
 * UpdateExpBar holds back meanwhile, and ResetLevelBar hands the bar back once a skill is picked.
 */
#include "game/battle/survivor/screens/chapter_gameplay_top_bar.h"

#include "engine/draw/properties.h"
#include "engine/tween/tween.h"
#include "game/battle/field/event_names.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/battle/survivor/run/event_names.h"
#include "game/battle/survivor/run/item_drop_manager_base.h"
#include "game/core/game_event_manager.h"
#include "game/core/time/time_texts.h"
#include "game/core/ui/ui_extension.h"

namespace game {

using namespace engine;

DESCRIBE(ChapterGameplayTopBar, GoldRect, GoldTxt, EnemyKilledTxt, LevelTxt, TimeTxt, ExpSlider);

namespace {
ChapterGameplayManager& TheRun() { return *ChapterGameplayManager::Instance(); }
}  // namespace

void ChapterGameplayTopBar::Created() {
  using Bar = ChapterGameplayTopBar;
  GameEventManager::StartListening(EventString::GoldCounted, this, &Bar::GoldPunchScale);
  GameEventManager::StartListening(EventString::Kill, this, &Bar::UpdateEnemyKilled);
  GameEventManager::StartListening(EventString::Experience, this, &Bar::UpdateExpBar);
  GameEventManager::StartListening(EventString::LevelUp, this, &Bar::LevelUp);
  GameEventManager::StartListening(EventString::SkillPicked, this, &Bar::ResetLevelBar);
  GameEventManager::StartListening(EventString::ShowUI, this, &Bar::Show);
  GameEventManager::StartListening(KtCommonDatas::ShowGameplayUI, this, &Bar::Show);
  GameEventManager::StartListening(EventString::HideUI, this, &Bar::Hide);
  UIExtension::HideImmedialyCanvas(Get<FadeGroup>());
}

void ChapterGameplayTopBar::Start() {
  ItemDropManagerBase::Instance()->destintion = GoldRect;
  UpdateTimeTxt();
  Every(1, &ChapterGameplayTopBar::UpdateTimeTxt);
  LevelTxt->SetText(std::to_string(TheRun().Level));
  ExpSlider->SetFilled(TheRun().LevelProgress());
  UpdateEnemyKilled();
}

void ChapterGameplayTopBar::UpdateTimeTxt() {
  TimeTxt->SetText(TimeExtension::ConvertSecondToMS(TheRun().Time));
}

void ChapterGameplayTopBar::GoldPunchScale() {
  Tween(GoldRect).PunchScale(0.1f, 0.2f);
  GoldTxt->SetText(engine::Format("{0:N0}", TheRun().Gold));
}

void ChapterGameplayTopBar::UpdateEnemyKilled() {
  EnemyKilledTxt->SetText(engine::Format("{0:N0}", TheRun().EnemyKilled));
}

void ChapterGameplayTopBar::UpdateExpBar() {
  // Experience gained during the shine is not lost to the bar: ResetLevelBar calls this again, and
  // the progress is read afresh.
  if (!isLeveling) Tween(ExpSlider).To(&Image::filled, TheRun().LevelProgress(), 0.2f).InRealTime();
}

void ChapterGameplayTopBar::LevelUp() {
  isLeveling = true;
  // A fill still moving from the last gain would otherwise go on writing over the full bar.
  TweensOf(*ExpSlider).End();
  ExpSlider->SetFilled(1);
  LevelTxt->SetText(std::to_string(TheRun().Level));
  ExpSlider->material = MaterialRef("RainBowUnscaled");
  rainbow = Tween(ExpSlider)
                .To(MaterialFloat("_TimeValue"), 10, 3)
                .From(0.f)
                .Ease(Ease::Linear)
                .Loop()
                .InRealTime();
}

void ChapterGameplayTopBar::ResetLevelBar() {
  isLeveling = false;
  // The shine loops, so it is ended before its material goes; still running, it would keep writing
  // _TimeValue.
  rainbow.End();
  ExpSlider->material = {};
  ExpSlider->own.Clear();
  // The bar grows from empty to what already counts towards the next level, for example from 0 to
  // 0.3. UpdateExpBar would do nothing here if isLeveling were still true.
  ExpSlider->SetFilled(0);
  UpdateExpBar();
}

void ChapterGameplayTopBar::Show() { UIExtension::ShowCanvas(Get<FadeGroup>()); }
void ChapterGameplayTopBar::Hide() { UIExtension::HideCanvas(Get<FadeGroup>()); }

}  // namespace game
