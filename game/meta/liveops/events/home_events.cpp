// The events on the fleet's home: each is read when the screen opens, and gets its button and its place in
// the list if it runs. The newbie event does the same in its own folder.
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/liveops/events/limited_events.h"
#include "game/state/liveops/events/progress_events.h"
#include "game/state/liveops/seasonal/halloween_event_manager.h"
#include "game/state/progress/player_level.h"
#include "game/ui/kit/still_here.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::liveops {
namespace {
using home::Entry;
using home::Hub;
using home::Moment;

// An event that has ended since its button was shown does not open.
engine::Routine OpenEventWhenRead(auto read, const char* popup, bool (*isRunning)()) {
  // Made before the wait and asked after it, together with the outcome of the read. If it says no,
  // neither the popup nor a toast follows.
  const kit::StillHere stillHere(popup);
  if (!stillHere(bool(co_await read))) co_return;
  // Tested after the read, so that it judges the state just received and not the one the button
  // was shown with.
  if (!isRunning()) co_return ToastManager::Refuse(engine::Texts::Of("event-over"));
  CanvasPopup::instance()->Show(popup);
}

// --- Purchases ---

bool PurchaseEventRuns() { return EventPurchaseManager::Get().eventStatus == kEventRunning; }

void OnPurchaseEventClick() {
  if (!RequireOnline()) return;
  // The request is made at the click, and its answer is awaited in a routine that the hub's owner
  // runs.
  const auto read = Ask(protocol::GetPurchaseEvent{}, Overlay::Shown);
  Hub::Now()->Owner().Run(OpenEventWhenRead(read, "ShowEventPurchasePopUp", &PurchaseEventRuns));
}

// Waits for the server's answer before it decides. An event that does not run loses its button;
// one that runs is passed on with its details, end time and click handler.
engine::Routine OfferPurchaseEvent(Hub& hub) {
  co_await AskUntilTold(protocol::GetPurchaseEvent{});
  if (!PurchaseEventRuns()) co_return hub.ShowButton(Entry::Purchase, false);
  ShowRunningEvent(
      hub, Entry::Purchase,
      {EventDetailSO::Load("PurchaseEvent"), EventPurchaseManager::Get().endTime, &OnPurchaseEventClick});
}

// --- Spent gems ---

bool SpendGemEventRuns() { return EventSpendGemManager::Get().eventStatus == kEventRunning; }

void OnEventSpendGemClick() {
  if (!RequireOnline()) return;
  const auto read = Ask(protocol::GetSpendGemEvent{}, Overlay::Shown);
  Hub::Now()->Owner().Run(OpenEventWhenRead(read, "ShowEventSpendGem", &SpendGemEventRuns));
}

// Kept apart from the offer, which is repeated by day: adding the handler there would add it again
// each time.
void KeepSpendGemBadge(Hub& hub) {
  EventSpendGemManager::Get().SetNoti.Add(&hub.Owner(), [](bool on) { home::SetBadge(Entry::SpendGem, on); });
}

engine::Routine OfferSpendGemEvent(Hub& hub) {
  NoteDaysLeft(hub, Entry::SpendGem, EventSpendGemManager::Get().endTimeSecond);  // also offline
  // Read before the wait, since the answer changes it. The overlay covers the screen when nothing
  // is known yet; otherwise the known state stands while the read goes on.
  const bool isKnown = EventSpendGemManager::Get().eventStatus != kEventUnknown;
  co_await AskUntilTold(protocol::GetSpendGemEvent{}, isKnown ? Overlay::None : Overlay::Shown);
  const EventSpendGemManager& gems = EventSpendGemManager::Get();
  // Noted a second time, as the answer may have moved the end.
  NoteDaysLeft(hub, Entry::SpendGem, gems.endTimeSecond);
  if (!SpendGemEventRuns()) co_return hub.ShowButton(Entry::SpendGem, false);
  ShowRunningEvent(hub, Entry::SpendGem,
                   {EventDetailSO::Load("SpendGemEvent"), gems.endTimeSecond, &OnEventSpendGemClick});
}

// --- Main stages ---

bool MainStageEventRuns() { return EventMainStageManager::Get().eventActive != kEventOver; }

void OnEventMainStageClick() {
  if (!RequireOnline()) return;
  // Cleared before the request, so that the popup does not open on what an earlier read left
  // behind.
  EventMainStageManager::Get().ClearCache();
  const auto read = Ask(protocol::GetMainStageEvent{}, Overlay::Shown);
  Hub::Now()->Owner().Run(OpenEventWhenRead(read, "ShowEventMainCampaign", &MainStageEventRuns));
}

// This event has neither an entry of its own nor an end time to pass on, so there is no button to
// hide when it is over.
engine::Routine OfferMainStageEvent(Hub& hub) {
  co_await AskUntilTold(protocol::GetMainStageEvent{});
  if (MainStageEventRuns())
    ShowRunningEvent(hub, std::nullopt, {EventDetailSO::Load("MainStageEvent"), {}, &OnEventMainStageClick});
}

// --- Account levels ---

void OnEventUserLevelClick() {
  // Opens without another read, unlike the other events; being online is enough.
  if (RequireOnline()) CanvasPopup::instance()->Show("ShowEventUserLevel");
}

engine::Routine OfferUserLevelEvent(Hub& hub) {
  constexpr int kFirstLevel = 5, kAllClaimed = 2;
  co_await AskUntilTold(protocol::GetEventUserLevel{}, Overlay::Shown);
  // Level 4 gets no offer, level 5 does. Both tests follow the read, because the claimed state
  // comes from the server.
  if (progress::PlayerLevelAndExpManager::GetCurrentLevel() < kFirstLevel) co_return;
  if (EventUserLevelManager::Get().active == kAllClaimed) co_return;
  ShowRunningEvent(hub, Entry::UserLevel,
                   {EventDetailSO::Load("UserLevelEvent"), {}, &OnEventUserLevelClick});
}

// --- The season ---

bool SeasonRuns() { return HalloweenEventManager::Get().eventStatus == kEventRunning; }
// Any other type is treated as Christmas, both for the button and for the popup.
bool IsHalloween() { return HalloweenEventManager::Get().type == HalloweenEventType::Hlw; }

void ClickSeasonalEvent() {
  if (!RequireOnline()) return;
  // Chosen before the new read, from the type that is held at the click.
  const char* popup = IsHalloween() ? "ShowHalloweenPopUp" : "ShowChristmasPopUp";
  Hub::Now()->Owner().Run(
      OpenEventWhenRead(HalloweenEventManager::Get().Read(Overlay::Shown), popup, &SeasonRuns));
}

// Sets both badges, because the handler is added before the read that settles which of the two
// buttons is used.
void KeepSeasonBadge(Hub& hub) {
  HalloweenEventManager::Get().UpdateNoti.Add(&hub.Owner(), [](bool on) {
    home::SetBadge(Entry::Halloween, on);
    home::SetBadge(Entry::Christmas, on);
  });
}

engine::Routine OfferSeasonalEvent(Hub& hub) {
  co_await HalloweenEventManager::Get().ReadUntilTold();
  // Chosen after the read, since the type may come with it.
  const Entry button = IsHalloween() ? Entry::Halloween : Entry::Christmas;
  if (!SeasonRuns()) co_return hub.ShowButton(button, false);
  const HalloweenEventManager& season = HalloweenEventManager::Get();
  ShowRunningEvent(hub, button, {season.EventSO(), season.endTimeSecond, &ClickSeasonalEvent});
}

template <engine::Routine (*kOffer)(Hub&)>
void OfferOnHome(Hub& hub) {
  // As a template argument the offer becomes part of a plain function that fits the table below.
  // It runs once for the moment, where OfferEachDay repeats by day.
  hub.Owner().Run(kOffer(hub));
}
// For gems and the season the badge handler stands before the offer, so that it is already
// listening when the offer's read brings news.
const home::AtMoment offerEvents[] = {{Moment::PurchaseEvent, &OfferEachDay<OfferPurchaseEvent>},
                                      {Moment::SpendGemEvent, &KeepSpendGemBadge},
                                      {Moment::SpendGemEvent, &OfferEachDay<OfferSpendGemEvent>},
                                      {Moment::MainStageEvent, &OfferOnHome<OfferMainStageEvent>},
                                      {Moment::UserLevelEvent, &OfferOnHome<OfferUserLevelEvent>},
                                      {Moment::SeasonalEvent, &KeepSeasonBadge},
                                      {Moment::SeasonalEvent, &OfferEachDay<OfferSeasonalEvent>}};

// Leaving the home clears what was read for these three events. The main stage event is cleared at
// its click instead.
const home::AtMoment forgetEvents(Moment::Left, [](Hub&) {
  EventPurchaseManager::Get().ClearCache();
  EventUserLevelManager::Get().ClearCache();
  EventSpendGemManager::Get().ClearCache();
});

}  // namespace
}  // namespace game::liveops
