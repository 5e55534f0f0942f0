// The events that are running, as the fleet's home announces them. Its ticker and the list dialog show them.
//
//   ShowRunningEvent(hub, home::Entry::Purchase, {EventDetailSO::Load("PurchaseEvent"), secondsLeft, &Open});
#pragma once

#include "engine/text/texts.h"
#include "game/app/new_day.h"
#include "game/state/liveops/events/told_seconds.h"
#include "game/state/progress/home/home_hub.h"

namespace game::liveops {

// assets/config/EventDetail/
struct EventDetailSO {
  enum class Event { Newbie, Purchase, SpendGem, UserLevel, MainStage, HLW, Noel };
  enum class EventType { Limited, Special, Progress };

  engine::Wording eventName, eventDescription;
  Event event = Event::Newbie;
  EventType eventType = EventType::Limited;
  std::string eventIcon;
  bool hotEvent = false;  // it stands in the list's top section

  static const EventDetailSO& Load(const std::string& name);
};
ENUM_NAMES(EventDetailSO::Event, Newbie, Purchase, SpendGem, UserLevel, MainStage, HLW, Noel);
ENUM_NAMES(EventDetailSO::EventType, Limited, Special, Progress);

struct RunningEvent {
  EventDetailSO so;
  ToldSeconds secondsLeft;
  std::function<void()> open;  // what its button on the home screen does

  bool HasEnded() const { return secondsLeft == 0; }
};

class EventListManager : public engine::Referable {
 public:
  static EventListManager& Get();
  EventListManager() { AddToEventList.Add(this, &EventListManager::AddEvent); }

  engine::Event<const RunningEvent&> AddToEventList;
  std::vector<RunningEvent> sos;  // each once; every visit of the home screen begins with none

  RunningEvent* Find(EventDetailSO::Event event);
  bool CheckHaveHotEvent() const;

 private:
  void AddEvent(const RunningEvent& running);
};

// Events begin and end at midnight: the home offers them when it opens, and on each new day.
template <engine::Routine (*kOffer)(home::Hub&)>
void OfferEachDay(home::Hub& hub) {
  const auto offer = [&hub] { hub.Owner().Run(kOffer(hub)); };
  offer();
  NewDay().Add(&hub.Owner(), offer);
}

// Lists the event, and shows its button if it has one.
void ShowRunningEvent(home::Hub& hub, std::optional<home::Entry> button, const RunningEvent& running);

// Shows on an event's button how many days it still runs.
void NoteDaysLeft(home::Hub& hub, home::Entry button, int64_t secondsLeft);

}  // namespace game::liveops
