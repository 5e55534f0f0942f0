// The newbie event's button on the fleet's home.
#include "game/net/login/login.h"
#include "game/net/session/ask.h"
#include "game/state/liveops/events/event_list.h"
#include "game/state/liveops/newbie/newbie_event_manager.h"
#include "game/ui/kit/still_here.h"

namespace game::liveops {
namespace {

void OnNewbieEventClick() {
  if (!RequireOnline()) return;
  home::Hub::Now()->Owner().Run(kit::ShowWhenRead(Ask(protocol::GetNewbie{}), "ShowNewbieEventPopUp"));
}

const ToldSeconds& NewbieSecondsLeft() { return NewbieEventManager::Get().EndTimeSecond; }
void ShowNewbieBadge() { home::SetBadge(home::Entry::Newbie, NewbieEventManager::Get().HaveNoti()); }

engine::Routine ShowNewbieWhenKnown(home::Hub& hub) {
  co_await engine::Until([] { return NewbieSecondsLeft() != -1; });
  ShowNewbieBadge();
  NewbieEventManager::Get().UpdateNoti.Add(&hub.Owner(), &ShowNewbieBadge);
  NoteDaysLeft(hub, home::Entry::Newbie, NewbieSecondsLeft());
  if (NewbieEventManager::Get().EventFinish != 0) co_return;
  ShowRunningEvent(hub, home::Entry::Newbie,
                   {EventDetailSO::Load("NewbieEvent"), NewbieSecondsLeft(), &OnNewbieEventClick});
}

const home::AtMoment readNewbieNotice(home::Moment::Enabled,
                                      [](home::Hub&) { Ask(protocol::GetNotiNewbie{}); });
const home::AtMoment readNewbie(home::Moment::NewbieEvent, [](home::Hub& hub) {
  if (NewbieEventManager::IsOffered()) hub.Owner().Run(ShowNewbieWhenKnown(hub));
  NewbieEventManager::Read();
});
const home::AtMoment dropNewbie(home::Moment::Left,
                                [](home::Hub&) { NewbieEventManager::Get().ClearCache(); });

}  // namespace

}  // namespace game::liveops
