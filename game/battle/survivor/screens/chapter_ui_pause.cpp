/*
 * Opens and closes the pause menu and holds the game still meanwhile: Show asks for the tokens on
 * time and on the ship, and Leave ends them after the fade. The flag isShown lets an opening be
 * left only once, by Resume or by GoHome, while asks tells whether the question about going home
 * is open.
 */
#include "game/battle/survivor/screens/chapter_ui_pause.h"

#include "game/app/loading.h"
#include "game/battle/field/holds.h"
#include "game/battle/survivor/offers/skill_views.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/fx/sound_manager.h"
#include "game/state/chapter/chapter_saving_manager.h"
#include "game/ui/kit/view.h"
#include "game/ui/notices/second_tap.h"

namespace game {

using namespace engine;

DESCRIBE(ChapterUiPause, mainCg, confirmExit, music, damageStatisticPopUp, Show, Resume, AskHome, DeclineHome,
         GoHome, SwitchMusic);

void ChapterUiPause::Show() {
  if (std::exchange(isShown, true)) return;
  // A menu opened again during its fade still has Leave under way, which would end the holds and
  // switch the object off under the player.
  leaving.Stop();
  asks = false;
  still = Time().scale.Ask(0);
  object->SetActive(true);
  UIExtension::HideImmedialyCanvas(confirmExit.Get());
  // Hidden at once before it is shown, so that the fade starts from nothing even if the last one
  // was cut short.
  UIExtension::HideImmedialyCanvas(mainCg.Get());
  UIExtension::ShowCanvas(mainCg.Get());
  music->Show(SoundManager::GetMusicPref() != 0);
  shipStands = DisableMove().Ask();
  BackSystem::Instance()->Push(*this);
}

void ChapterUiPause::Close(ClosedBy) {
  if (!asks && !damageStatisticPopUp->IsShown()) return Resume();
  asks ? DeclineHome() : damageStatisticPopUp->Hide();
  // Only the upper layer was closed and the menu is still open, so it registers for the next back
  // key. Resuming returns earlier and skips this.
  BackSystem::Instance()->Push(*this);
}

void ChapterUiPause::Resume() {
  if (!std::exchange(isShown, false)) return;
  BackSystem::Remove(*this);
  leaving = Run(Leave());
}

Routine ChapterUiPause::Leave() {
  UIExtension::HideCanvas(mainCg.Get());
  // Time is still held at 0 here, so a wait on game time would not end.
  co_await RealSeconds(0.2f);
  still.End();
  shipStands.End();
  object->SetActive(false);
}

void ChapterUiPause::AskHome() {
  asks = true;
  kit::View(confirmExit->object)
      .SetText("Lost", chapter::GoldGivenUp(ChapterGameplayManager::Instance()->Gold));
  UIExtension::ShowCanvas(confirmExit.Get());
  ExpectSecondTap();
}

void ChapterUiPause::DeclineHome() {
  asks = false;
  UIExtension::HideCanvas(confirmExit.Get());
  ExpectSecondTap();
}

void ChapterUiPause::GoHome() {
  if (!std::exchange(isShown, false)) return;
  BackSystem::Remove(*this);
  chapter::ChapterSavingManager::ClearPlayingData();
  LoadSceneManager::LoadScene(SceneName::Home, true);
}

void ChapterUiPause::SwitchMusic(bool on) { SoundManager::SetMusicPref(on); }

}  // namespace game
