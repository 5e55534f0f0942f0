/*
 * Runs the home screen: it moves between the tabs and, after loading, tells the player what has
 * happened, one dialog after another. SelectTab changes the index and the target positions at once
 * and starts the slide; onComplete then announces the tab that is current at that time. Open is a
 * routine beside this, which claims the level reward, shows the waiting dialogs in a fixed order
 * and then keeps watching for arrivals. Its dialogs wait until the home screen is in view with
 * nothing open over it.
 */
#include "game/meta/chapter/home/chapter_home_tab_ui.h"

#include "engine/ui/properties.h"
#include "game/core/constants.h"
#include "game/fx/sound_manager.h"
#include "game/state/chapter/arrivals.h"
#include "game/state/chapter/chapter_saving_manager.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/chapter/profile_rewards.h"
#include "game/state/chapter/run_result.h"
#include "game/state/chapter/run_start.h"
#include "game/state/progress/home/home_hub.h"
#include "game/ui/kit/arrivals_shown.h"
#include "game/ui/kit/dialogs/rewards_shown.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::chapter {

using engine::Tween;

DESCRIBE(TabButtonHome, button, sprOn, sprOff, rect);
DESCRIBE(ChapterHomeTabUI, tabButtonHomes, rectTabParent, SelectTab);

void TabButtonHome::SetIcon(bool isCurrent) const {
  const kit::View parts(button.Get());
  parts.Get<engine::Image>("Icon").picture = isCurrent ? sprOn : sprOff;
  parts.Show("Selected", isCurrent);
}

void ChapterHomeTabUI::Start() {
  for (int tab = 0; tab < std::ssize(tabButtonHomes); ++tab) {
    tabButtonHomes[tab].SetIcon(tab == currentTabIndex);
    tabButtonHomes[tab].BlockRaycast(tab == currentTabIndex);
  }
  // This comes before the check for a damaged run and before Open, which later asks whether a run
  // is still held.
  SettleDecidedRun();
  Run(Open(ChapterSavingManager::GiveUpDamagedRun()));
}

// Waits for the dialog to close, but only if it did open. After a failed opening the routine goes
// on at once.
static engine::Routine UntilClosed(engine::Outcome opened) {
  if (co_await opened) co_await engine::Until(&kit::IsNothingOpen);
}

// A lesson of the fleet may wait for the player's return: it holds nothing back here.
static bool IsHomeFree() { return home::FrontInView() == home::Front::Chapter && kit::IsNothingOpen(); }
// All waiting arrivals go into one dialog. The result tells the caller whether there was anything
// to show.
static bool ShowNextArrivals() {
  if (Arrivals::All().empty()) return false;
  CanvasPopup::instance()->Show("ShowChapterDialogReward", kit::GiftsShown{Arrivals::All()});
  return true;
}

engine::Routine ChapterHomeTabUI::Open(bool wasRunDamaged) {
  const auto levelReward = ClaimLevelReward();  // before he can start the next run
  ChapterVelmOther::Hubs().evtOpenTabByEvent.Add(this, &ChapterHomeTabUI::SelectTab);
  co_await engine::RealSeconds(0.2f);
  // The panels get their first evtChangeTabHome here. If the player has already changed the tab,
  // the end of that slide raises it instead.
  if (currentTabIndex == kHomeTab) onComplete();
  co_await engine::RealSeconds(0.1f);
  for (int tab = 0; tab < std::ssize(tabButtonHomes); ++tab)
    kit::View(tabButtonHomes[tab].button.Get()).Show("Lock", IsLocked(tab));
  co_await engine::RealSeconds(1);
  co_await engine::Until(&IsHomeFree);
  if (wasRunDamaged) ToastManager::Refuse(engine::Texts::Of("run-damaged"), 2.5f);
  if (!levelReward.empty())
    co_await UntilClosed(
        CanvasPopup::instance()->Show("ShowDialogLevelReward", kit::GiftsShown{levelReward}));
  co_await kit::ShowArrivals(&IsHomeFree, &ShowNextArrivals);
  if (PlayerDataManager::Instance()->IsPassUntold()) {
    co_await UntilClosed(CanvasPopup::instance()->Show("ShowChapterUnlocked"));
    PlayerDataManager::Instance()->MarkPassTold();  // only now: a game that ends before tells it again
  }
  // The name goes into the set only when the first two conditions hold, and insert succeeds just
  // once for it. So the offer to continue comes at most once in a visit, even if this screen is
  // built again.
  if (ChapterSavingManager::GetPlayingData().HoldsRun() && !IsRunStarting() &&
      home::ShownInVisit().insert("ContinuePlayingPopUp").second)
    CanvasPopup::instance()->Show("ShowContinuePlayingPopUp");
  for (;;) {  // at once, since the shop leaves its goods to this
    co_await engine::Until([] { return !Arrivals::All().empty(); });
    co_await kit::ShowArrivals(&IsHomeFree, &ShowNextArrivals);
  }
}

bool ChapterHomeTabUI::IsLocked(int tab) {
  return tab == kTrialsTab && PlayerDataManager::Instance()->GetChapterPass() < 1;
}

// The strip moves by one width however far apart the tabs are, and the next panel is put where the
// strip will stop. From the first state, a tab to the right moves the strip from -1440 to -2160
// and the place from 1800 to 2520. The two x values always add up to 360. Both are targets and not
// current positions, so a change in the middle of a slide still ends on a whole width.
void ChapterHomeTabUI::SelectTab(int nexTabIndex) {
  constexpr float kPanelWidth = 720;
  if (nexTabIndex == currentTabIndex) return;
  if (IsLocked(nexTabIndex)) return ToastManager::Refuse(engine::Texts::Of("home-trials-locked"));

  // The access is checked, so a wrong index throws before any state has changed.
  const TabButtonHome& next = tabButtonHomes.at(nexTabIndex);
  tabButtonHomes[currentTabIndex].SetIcon(false);
  const float slide = currentTabIndex < nexTabIndex ? -kPanelWidth : kPanelWidth;
  initRectPosition.x += slide;
  initTabPosition.x -= slide;
  currentTabIndex = nexTabIndex;

  // After quick changes another panel may still lie in that place.
  for (const TabButtonHome& tab : tabButtonHomes) {
    if (std::abs(tab.rect->AnchoredPosition().x - initTabPosition.x) < 1) tab.BlockRaycast(false);
  }
  next.rect->SetAnchoredPosition(initTabPosition);
  // This must follow the loop above, which may have switched off this very panel if it already lay
  // there.
  next.BlockRaycast(true);
  Tween(rectTabParent)
      .To(engine::kAnchoredX, initRectPosition.x, 0.3f)
      .OnEnd(this, &ChapterHomeTabUI::onComplete);
  SoundManager::PlaySoundUI(GAMESTATE::SOUND_CLICK);
}

// Sets every tab from the current index, and so also switches off the panel that was left, which
// had to stay visible during the slide.
void ChapterHomeTabUI::onComplete() {
  ChapterVelmOther::Hubs().evtChangeTabHome.Raise(currentTabIndex);
  for (int tab = 0; tab < std::ssize(tabButtonHomes); ++tab) {
    const bool isCurrent = tab == currentTabIndex;
    tabButtonHomes[tab].SetIcon(isCurrent);
    tabButtonHomes[tab].BlockRaycast(isCurrent);
    Tween(kit::View(tabButtonHomes[tab].button.Get()).Find("Icon")).ScaleTo(isCurrent ? 1.3f : 1, 0.1f);
  }
}

void ChapterHomeTabUI::SetBadge(int tab, bool on) const {
  kit::View(tabButtonHomes.at(tab).button.Get()).Get<kit::Badge>("Badge").Show(on);
}

}  // namespace game::chapter
