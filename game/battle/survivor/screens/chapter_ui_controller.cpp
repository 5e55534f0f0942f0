/*
 * Links the run's screen to the events around it: the super mode's ring, the banner of a win or a
 * loss, and the back key, which leads to the pause. Both endings go through End, which acts once
 * and clears the popup queue before its banner plays. The controller registers with BackSystem at
 * the start and again whenever the back key has reached it.
 */
#include "game/battle/survivor/screens/chapter_ui_controller.h"

#include "engine/tween/tween.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/survivor/screens/chapter_ui_pause.h"
#include "game/core/game_event_manager.h"
#include "game/core/time/time_control.h"
#include "game/core/ui/ui_extension.h"
#include "game/services/ads/chapter_ads_manager.h"

namespace game {

using namespace engine;

DESCRIBE(SuperGob, MainCg, Slider);
DESCRIBE(ChapterUiController, superUi, winUiTxt, loseUiTxt, pausePanel, gobNeedToDisable, OnPauseBtnClick);

void ChapterUiController::Created() {
  BattleHud::Created();
  using Ui = ChapterUiController;
  GameEventManager::StartListeningIntEvent(EventString::ShowSuperUi, this, &Ui::ShowSuperEffect);
  GameEventManager::StartListening(KtCommonDatas::LevelEnterWin, this, &Ui::SetWinText);
  GameEventManager::StartListening(KtCommonDatas::LevelEnterLose, this, &Ui::SetLoseText);
}

void ChapterUiController::Start() {
  BackSystem::Instance()->Push(*this);
  Run(SwitchListenersOff());
}

Routine ChapterUiController::SwitchListenersOff() {
  co_await EndOfFrame();
  for (const Ref<SceneObject>& listener : gobNeedToDisable) listener->SetActive(false);
}

void ChapterUiController::Close(ClosedBy) {
  // Registers anew before pausing, because the pause panel registers itself when it is shown and
  // has to come after this entry.
  BackSystem::Instance()->Push(*this);
  Pause();
}

bool ChapterUiController::IsAsking() const {
  return Showing() || services::ChapterAdsManager::Instance()->ShowingAd();
}

void ChapterUiController::ShowPause() { pausePanel->Show(); }

void SuperGob::Cooldown(float seconds) const {
  Tween(Slider).To(&Image::filled, 0, seconds).Ease(Ease::Linear);
}

void ChapterUiController::ShowSuperEffect(int runs) {
  // Only 1 turns the ring on; any other number hides it.
  if (runs != 1) return UIExtension::HideCanvas(superUi.MainCg.Get(), 0.2f, 0, true);
  superUi.MainCg->object->SetActive(true);
  UIExtension::ShowImmedialyCanvas(superUi.MainCg.Get());
  // Cooldown empties the ring from its present fill, so it has to be full first.
  superUi.Slider->SetFilled(1);
  const IShipPowers* ship = ShipPowers();
  superUi.Cooldown(ship ? ship->SuperTime() : 7);
}

void ChapterUiController::End(const Ref<SceneObject>& banner) {
  // The first ending wins: a loss announced after a win finds the flag set and shows no second
  // banner.
  if (std::exchange(ended, true)) return;
  TimeControl::Instance()->StepBack();
  ClearQueue();
  Run(ShowBanner(banner));
}

Routine ChapterUiController::ShowBanner(Ref<SceneObject> banner) {
  banner->SetActive(true);
  // The banner unfolds for 0.5 seconds, stays for 0.5 and folds up for 0.5. These 1.5 seconds
  // equal the wait between LevelEnterLose and LevelLose in the revive screen, so a longer banner
  // would run into the summary.
  banner->SetScale({1, 0, 1});
  co_await Tween(banner).ScaleTo({1, 1, 1}, 0.5f).Ease(Ease::OutBack);
  co_await Seconds(0.5f);
  co_await Tween(banner).ScaleTo({1, 0, 1}, 0.5f);
  banner->SetActive(false);
}

}  // namespace game
