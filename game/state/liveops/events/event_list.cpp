/*
 * Keeps the list of running events that the home announces. ShowRunningEvent refreshes the time of
 * an event that is already listed, and otherwise raises AddToEventList, whose handler AddEvent
 * appends it. Two entries are the same event when their enum values match. The list is emptied
 * when the home is created, so events have to be offered after that moment.
 */
#include "game/state/liveops/events/event_list.h"

#include "engine/asset/config.h"
#include "engine/object/scoped.h"
#include "game/core/time/time_texts.h"

namespace game::liveops {

DESCRIBE(EventDetailSO, eventName, eventDescription, event, eventType, eventIcon, hotEvent);

namespace {
const home::AtMoment emptyEventList(home::Moment::Created,
                                    [](home::Hub&) { EventListManager::Get().sos.clear(); });
}  // namespace

const EventDetailSO& EventDetailSO::Load(const std::string& name) {
  return engine::Config<EventDetailSO>("EventDetail/" + name);
}

EventListManager& EventListManager::Get() {
  static engine::Scoped<EventListManager> manager(engine::Scope::Account);
  return *manager;
}

// The pointer leads into sos, so a later push_back or clear makes it invalid: use it at once and
// don't keep it.
RunningEvent* EventListManager::Find(EventDetailSO::Event event) {
  const auto found =
      std::ranges::find_if(sos, [&](const RunningEvent& listed) { return listed.so.event == event; });
  return found == sos.end() ? nullptr : &*found;
}

bool EventListManager::CheckHaveHotEvent() const {
  // An endless event reads as -1 seconds, not 0, so it hasn't ended and still counts here.
  return std::ranges::any_of(
      sos, [](const RunningEvent& listed) { return listed.so.hotEvent && !listed.HasEnded(); });
}

void EventListManager::AddEvent(const RunningEvent& running) {
  if (!Find(running.so.event)) sos.push_back(running);
}

void ShowRunningEvent(home::Hub& hub, std::optional<home::Entry> button, const RunningEvent& running) {
  if (button) {
    hub.ShowButton(*button, true);
    // The lambda holds its own copy of open, because running is only a reference and may be gone
    // by the time of the click.
    hub.OnClick(*button, {&hub.Owner(), [open = running.open] { open(); }});
  }
  // For a listed event only secondsLeft is replaced; its texts, type and open stay as first
  // listed.
  EventListManager& list = EventListManager::Get();
  if (RunningEvent* listed = list.Find(running.so.event))
    listed->secondsLeft = running.secondsLeft;
  else
    list.AddToEventList.Raise(running);
}

void NoteDaysLeft(home::Hub& hub, home::Entry button, int64_t secondsLeft) {
  hub.SetNote(button, TimeExtension::ConvertSecondToDayStringOnly(static_cast<int>(secondsLeft)));
}

}  // namespace game::liveops
