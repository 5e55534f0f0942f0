// The dialogs that the fleet's home opens by itself, one after another: late rewards, offers, the offline
// reward, unlock notices and the arena's introduction. The sequence belongs to the visit, and ends with it.
#include "game/home/guide/home_dialogs.h"

#include "engine/file/preferences.h"
#include "game/app/hub.h"
#include "game/data/account/data_manager.h"
#include "game/data/keys.h"
#include "game/net/login/login.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/shop/free/offline_reward.h"
#include "game/state/shop/offers/offer_packs.h"
#include "game/ui/kit/arrivals_shown.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::home {
namespace {
using engine::Routine;
using shop::InappPackReqManager;
using shop::ShopID;

// Without this pause a wait could look at the home before the new dialog is up, find it free and
// go on to the next one.
constexpr float kAfterShow = 0.5f;  // real seconds
constexpr int kShopFromLevel = 6;

// The count outlives a visit because it is held in the App scope, which lets the sequence tell the
// first opening of the home from later ones.
struct HomeVisits {
  int sceneHomeOpenTime = 0;
};
engine::Scoped<HomeVisits> visits(engine::Scope::App);

// Both must hold: another front in view keeps the dialogs back even when the menu itself is free.
bool IsHomeFree() { return FrontInView() == Front::Fleet && kit::IsMenuFree(); }

// When the home is free already, this goes straight on without suspending.
Routine TWaitBackSystemFree() {
  if (!IsHomeFree()) co_await engine::Until(&IsHomeFree);
}

Routine UntilDialogIsClosed() {
  co_await engine::RealSeconds(kAfterShow);
  co_await TWaitBackSystemFree();
}

// The conditions are awaited in turn and not held together: the player may be offline again by the
// time the packs are available, so CheckShowPack asks once more.
Routine TWaitContidion() {
  co_await engine::Until([] { return Login::Get().IsOnline(); });
  co_await engine::Until([] { return BackSystem::Instance()->isBackSystemFree(); });
  co_await engine::Until([] { return InappPackReqManager::Instance()->getAvail(); });
}

// --- Offers ---

void OfferToStopOffers() {
  if (!ToggleShowOneTimePerDay::IsWanted()) CanvasPopup::instance()->gobToggleDisplyAgain->Show();
}

// CheckShowPack opens the dialog as part of its check, so the toggle and the wait for closing
// follow only if it returned true.
Routine TShowPack() {
  co_await TWaitBackSystemFree();
  if (!CheckShowPack()) co_return;
  OfferToStopOffers();
  co_await UntilDialogIsClosed();
}

Routine TShowPiggy() {
  co_await TWaitBackSystemFree();
  if (CheckShowPiggy()) co_await UntilDialogIsClosed();
}

Routine TShowFrozenPack() {
  co_await TWaitBackSystemFree();
  if (!InappPackReqManager::Instance()->isFrozenPackHeaderSessionShow()) co_return;
  // A dialog that was not shown ends the step here, so the toggle doesn't appear without one.
  if (!co_await CanvasPopup::instance()->Show("ShowDialogFrozenPackInHome")) co_return;
  co_await engine::RealSeconds(0.1f);
  OfferToStopOffers();
  co_await UntilDialogIsClosed();
}

Routine TShowDialogOfflineReward() {
  co_await TWaitBackSystemFree();
  if (!GetDailogOfflineRewardShowHomeAvailble()) co_return;
  // The name goes into the set only once a reward is on offer, so a check that finds none doesn't
  // use up the single showing. A second insert returns false and ends the step.
  if (!ShownInVisit().insert("DialogOfflineReward").second) co_return;
  CheckShowDialogOfflineReward();
  co_await UntilDialogIsClosed();
}

// --- Unlock notices ---

// Its tutorial opens a rare chest, so it waits for a key.
bool IsShopNoticeDue() {
  // With the highest level at 5 the notice is not due; at 6 it is, given a rare chest and a key
  // value still 0.
  return ships::ChestManager::ChestRareCount() >= 1 && DataManager::GetDataInt(Const::keyShopUnlocked) == 0 &&
         progress::LevelDataRuntime::MaxLevelNormal() >= kShopFromLevel;
}

Routine TShowDialogUnlockingShop() {
  Tutorial& tutorial = VelmManager::Instance()->tutorial;
  tutorial.StartTutorialShop();
  // The outcome is kept and awaited later, so the account key is sent without waiting for the
  // dialog. If the dialog doesn't show, the tutorial started above is ended again.
  const engine::Outcome shown = CanvasPopup::instance()->Show("ShowDialogShopUnlocking");
  DataManager::SendSetDataAsync(Const::keyShopUnlocked, 1);
  if (!co_await shown) tutorial.EndTutorialShop();
}

Routine ShowBattlePassNoticeIfDue() {
  constexpr char kShownOnDevice[] = "battleUnlock";
  // Either mark is enough to suppress the notice: the account's value or the one kept on this
  // device. Both are written before the dialog is asked for.
  if (DataManager::GetDataInt(Const::keyBattlePassUnlocked) != 0 || engine::Prefs().Has(kShownOnDevice))
    co_return;
  engine::Prefs().Set(kShownOnDevice, 1);
  engine::Prefs().Flush();
  DataManager::SendSetDataAsync(Const::keyBattlePassUnlocked, 1);
  co_await CanvasPopup::instance()->Show("ShowDialogBattlePassUnlocking");
}

// One of them; the other waits until the home is opened anew.
Routine ShowUnlockNotice() {
  co_await TWaitBackSystemFree();
  // The shop goes first when both notices are due.
  if (IsShopNoticeDue())
    co_await TShowDialogUnlockingShop();
  else
    co_await ShowBattlePassNoticeIfDue();
}

Routine IntroduceArena() {
  constexpr char kIntroduced[] = "FPV";
  constexpr int kLastStageBefore = 20;
  co_await TWaitBackSystemFree();
  // The default of -1 tells a value that was never stored from a stored one, 0 included.
  if (DataManager::GetDataInt(kIntroduced, -1) != -1) co_return;
  // Stage 20 is still too early; from 21 on the arena is introduced.
  if (progress::LevelDataRuntime::MaxLevelNormal() <= kLastStageBefore) co_return;
  DataManager::SendSetDataAsync(kIntroduced, 1);
  CanvasPopup::instance()->Show("ShowPvpNewPopUp");
  co_await UntilDialogIsClosed();
}

Routine CheckShowPackInHome() {
  // Counted before the first wait, so a visit that ends early still counts, and the next one skips
  // the offers.
  const bool isFirstVisit = ++visits->sceneHomeOpenTime == 1;
  co_await kit::ShowArrivals(&IsHomeFree);
  co_await TWaitContidion();
  if (isFirstVisit && !ToggleShowOneTimePerDay::IsWanted()) {
    co_await TShowPack();
    co_await TShowPiggy();
    co_await TShowFrozenPack();
  }
  // The toggle belongs to the offers alone; it is hidden here so that it doesn't stay on beside
  // the dialogs that follow.
  CanvasPopup::instance()->gobToggleDisplyAgain->Hidden();
  co_await TShowDialogOfflineReward();
  co_await ShowUnlockNotice();
  co_await IntroduceArena();
  co_await kit::KeepShowingArrivals(&IsHomeFree);
}

const AtMoment automaticDialogs(Moment::Opened, [](Hub& hub) { hub.Owner().Run(CheckShowPackInHome()); });

}  // namespace

// True means that a dialog was asked for; the outcome of Show is not looked at.
bool CheckShowPack() {
  if (!Login::Get().IsOnline()) return false;
  const ShopID pack = InappPackReqManager::Instance()->GetPackShowHome();
  // The range relies on the order of ShopID: what stands between starterpack1 and bosspack2 is
  // taken to have a dialog here.
  if (pack < ShopID::starterpack1 || pack > ShopID::bosspack2)
    return false;  // the others have no dialog here
  CanvasPopup::instance()->Show(
      shop::ShipSoldBy(pack) ? "ShowDialogStarterPackInHome" : "ShowDialogZarnPackInHome",
      shop::OfferChoice{pack});
  return true;
}

bool CheckShowPiggy() { return false; }

bool GetDailogOfflineRewardShowHomeAvailble() { return shop::OfflineReward::MinutesOnOffer() > 0; }

// The minutes are read anew and not checked, so callers first ask
// GetDailogOfflineRewardShowHomeAvailble.
void CheckShowDialogOfflineReward() {
  CanvasPopup::instance()->Show("ShowDialogOfflineReward",
                                shop::OfflineReward{shop::OfflineReward::MinutesOnOffer()});
}

}  // namespace game::home
