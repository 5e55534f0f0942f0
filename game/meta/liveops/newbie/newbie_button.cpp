// The newbie event's button on the fleet's home.
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/liveops/events/event_list.h"
#include "game/state/liveops/newbie/newbie_event_manager.h"
#include "game/ui/kit/still_here.h"

namespace game::liveops {
namespace {

// Keeps the newbie event's button on the home hub up to date and opens the event from it. The
// constants at the end tie the work to the hub's moments: a notice is asked for when it is
// enabled, the button is offered at the event's moment, and the cache is cleared on leaving. A
// click needs a connection and reads the event before the popup is shown.
void OnNewbieEventClick() {
  if (!RequireOnline()) return;
  home::Hub::Now()->Owner().Run(
      kit::ShowWhenRead(Ask(protocol::GetNewbie{}, Overlay::Shown), "ShowNewbieEventPopUp"));
}

void ShowNewbieBadge() { home::SetBadge(home::Entry::Newbie, NewbieEventManager::Get().HaveNoti()); }

engine::Routine OfferNewbieEvent(home::Hub& hub) {
  NoteDaysLeft(hub, home::Entry::Newbie, NewbieEventManager::Get().EndTimeSecond);  // also offline
  NewbieEventManager::Read();
  // The answer itself isn't looked at; what follows goes by the manager's state.
  co_await AskUntilTold(protocol::GetNotiNewbie{});
  const NewbieEventManager& event = NewbieEventManager::Get();
  ShowNewbieBadge();
  NoteDaysLeft(hub, home::Entry::Newbie, event.EndTimeSecond);
  if (event.EventFinish != kEventRunning) co_return hub.ShowButton(home::Entry::Newbie, false);
  ShowRunningEvent(hub, home::Entry::Newbie,
                   {EventDetailSO::Load("NewbieEvent"), event.EndTimeSecond, &OnNewbieEventClick});
}

const home::AtMoment readNewbieNotice(home::Moment::Enabled,
                                      [](home::Hub&) { Ask(protocol::GetNotiNewbie{}); });
const home::AtMoment readNewbie(home::Moment::NewbieEvent, [](home::Hub& hub) {
  if (!NewbieEventManager::IsOffered()) return NewbieEventManager::Read();
  // Subscribes before the offer starts, so that news arriving meanwhile already reaches the badge.
  NewbieEventManager::Get().UpdateNoti.Add(&hub.Owner(), &ShowNewbieBadge);
  OfferEachDay<OfferNewbieEvent>(hub);
});
const home::AtMoment dropNewbie(home::Moment::Left,
                                [](home::Hub&) { NewbieEventManager::Get().ClearCache(); });

}  // namespace

}  // namespace game::liveops
