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

bool EventListManager::CheckHaveHotEvent() const {
  return std::ranges::any_of(sos, [](const RunningEvent& listed) { return listed.so.hotEvent; });
}

void EventListManager::AddEvent(const RunningEvent& running) {
  const auto isSame = [&](const RunningEvent& listed) { return listed.so.event == running.so.event; };
  if (std::ranges::none_of(sos, isSame)) sos.push_back(running);
}

void ShowRunningEvent(home::Hub& hub, std::optional<home::Entry> button, const RunningEvent& running) {
  if (button) {
    hub.ShowButton(*button, true);
    hub.OnClick(*button, {&hub.Owner(), [open = running.open] { open(); }});
  }
  EventListManager& list = EventListManager::Get();
  const auto isSame = [&](const RunningEvent& listed) { return listed.so.event == running.so.event; };
  const auto found = std::ranges::find_if(list.sos, isSame);
  found == list.sos.end() ? list.AddToEventList.Raise(running)
                          : void(found->secondsLeft = running.secondsLeft);
}

void NoteDaysLeft(home::Hub& hub, home::Entry button, int64_t secondsLeft) {
  hub.SetNote(button, TimeExtension::ConvertSecondToDayStringOnly(static_cast<int>(secondsLeft)));
}

}  // namespace game::liveops
