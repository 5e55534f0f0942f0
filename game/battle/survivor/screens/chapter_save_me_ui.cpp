/*
 * Runs the revive offer as a small state machine: an event queues the popup, ShowInTurn stops time
 * and starts the countdown, and the first answer closes it. The buttons work only in Counting, and
 * Close moves to Hidden, which also ends the countdown. Tokens hold the ship, the time scale and
 * the back key until Leave ends them, except that a lost run keeps the ship held.
 */
#include "game/battle/survivor/screens/chapter_save_me_ui.h"

#include "engine/input/input.h"
#include "game/app/back_system.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/holds.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/battle/survivor/screens/chapter_ui_controller.h"
#include "game/core/game_event_manager.h"
#include "game/core/time/time_texts.h"
#include "game/core/ui/ui_extension.h"
#include "game/services/ads/chapter_ads_manager.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/ships/materials.h"
#include "game/ui/kit/view.h"
#include "game/ui/notices/toasts.h"

namespace game {

using namespace engine;
using rewards::OtherMaterial;
using services::ChapterAdsManager;

DESCRIBE(ChapterSaveMeUi, cg, survivalText, countdownTxt, reviveItemTxt, countdownSlider, chapterUiController,
         WatchVideo, UseReviveItem, PayGems, GiveUp);

void ChapterSaveMeUi::Created() {
  GameEventManager::StartListening(EventString::ShowSaveMeUI, this, &ChapterSaveMeUi::Register);
  UIExtension::HideImmedialyCanvas(cg.Get());
  ChapterAdsManager::Instance();  // a video is to be loaded by the time the ship dies
}

void ChapterSaveMeUi::Register() { chapterUiController->RegisterToQueue(*this); }

void ChapterSaveMeUi::ShowInTurn() {
  // Asked before the check below, so that the ship is also held when there is no offer and the run
  // is lost directly.
  shipStands = DisableMove().Ask();
  if (ChapterGameplayManager::Instance()->hasRevived) {
    chapterUiController->DeregisterFromQueue(*this);
    Run(Lose());
    return;
  }
  state = State::Counting;
  still = Time().scale.Ask(0);
  backLock = BackSystem::Instance()->lock.Ask();
  const int time = ChapterGameplayManager::Instance()->Time;
  survivalText->SetText(Wording::Key("run-survival-time", TimeExtension::ConvertSecondToMS(time)));
  const int items = ships::BrinMaterialData::GetMaterial(OtherMaterial::ReviveItem);
  reviveItemTxt->SetText(Format("{0}/1", items));
  GreyOut(kit::View(object).Find("Item"), items > 0 ? 0 : 1);
  UIExtension::ShowCanvas(cg.Get());
  Run(CountDown());
}

Routine ChapterSaveMeUi::CountDown() {
  {
    // The token lives as long as this block, so clicks are blocked for half a second, and the ten
    // seconds begin only afterwards.
    const Token noClicks = PreventClick().Ask();  // the thumb still steers
    co_await RealSeconds(0.5f);
  }
  float left = kSeconds;
  while (left > 0 && state != State::Hidden) {
    // Counts from 9 down to 0: with 10 seconds left the label says 9, and with 0.4 left ceil gives
    // 1 and the label says 0.
    countdownTxt->SetText(std::to_string(static_cast<int>(std::ceil(left)) - 1));
    countdownSlider->SetFilled(left / kSeconds);
    co_await NextTick();
    // Once the ad is no longer showing, the countdown goes on from where it stopped.
    if (state == State::WaitsForVideo && !ChapterAdsManager::Instance()->ShowingAd()) state = State::Counting;
    if (state == State::Counting && !Input::Get().IsAway())
      left -= Clock::kTick;  // real time may have leapt ahead
  }
  // The loop also ends when an answer has set Hidden; without this check that answer would be
  // followed by a loss.
  if (state != State::Hidden) Close(Answer::Lost);
}

void ChapterSaveMeUi::WatchVideo() {
  if (state != State::Counting) return;
  state = State::WaitsForVideo;
  ChapterAdsManager::Instance()->ShowVideoAds(services::VideoPos::SaveMe, {this, &ChapterSaveMeUi::Watched});
}

void ChapterSaveMeUi::Watched() {
  // Takes Counting as well as WaitsForVideo, because the countdown may have resumed before the
  // result arrives.
  if (state != State::Hidden) Close(Answer::Revived);
}

void ChapterSaveMeUi::UseReviveItem() {
  if (state != State::Counting) return;
  if (!ships::BrinMaterialData::CheckEnoughMaterial(OtherMaterial::ReviveItem, 1))
    return ToastManager::Refuse(Texts::Of("run-no-revive-item"));
  // Nothing waits between paying and Close, and Close leaves Counting, so a second tap cannot
  // spend another item.
  ships::BrinMaterialData::ChangeMaterial(OtherMaterial::ReviveItem, -1);
  Close(Answer::RevivedFully);
}

void ChapterSaveMeUi::PayGems() {
  if (state != State::Counting) return;
  if (chapter::ChapterCurrency::Get(rewards::CurrencyType::Crystal) < kGemPrice)
    return ToastManager::Refuse(Texts::Of("run-no-gems"));
  chapter::ChapterCurrency::Change(rewards::CurrencyType::Crystal, -kGemPrice);
  Close(Answer::RevivedFully);
}

void ChapterSaveMeUi::GiveUp() {
  if (state == State::Counting) Close(Answer::Lost);
}

void ChapterSaveMeUi::Close(Answer answer) {
  // Comes first, because the buttons, the countdown and Watched all go by this state.
  state = State::Hidden;
  if (answer != Answer::Lost) {
    ChapterGameplayManager::Instance()->hasRevived = true;
    // A video brings the ship back with 0.5 of its health, an item or gems with all of it.
    if (IShipPowers* ship = ShipPowers()) ship->Revival(answer == Answer::Revived ? kRevivedBy : 1);
  }
  Run(Leave(answer));
}

Routine ChapterSaveMeUi::Leave(Answer answer) {
  UIExtension::HideCanvas(cg.Get());
  // The time scale is still held at 0, so the fade has to be waited for in real time.
  co_await RealSeconds(0.2f);
  still.End(), backLock.End();
  chapterUiController->DeregisterFromQueue(*this);
  if (answer == Answer::Lost) {
    Run(Lose());
  } else {
    shipStands.End();
  }
  GameEventManager::TriggerEvent(EventString::OnRevive);
}

Routine ChapterSaveMeUi::Lose() {
  GameEventManager::TriggerEvent(KtCommonDatas::LevelEnterLose);
  // This wait runs on game time, so Leave must have ended its hold on the time scale before it
  // starts Lose.
  co_await Seconds(1.5f);
  GameEventManager::TriggerEvent(KtCommonDatas::LevelLose);
}

}  // namespace game
