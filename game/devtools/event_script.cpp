// Raises named events at their times, so that one can look at what answers them:
//
//   "EventScript": { "events": [{ "at": 1, "name": "SGPUI" }, { "at": 2, "name": "KE", "number": 5 }] }
#include "game/core/game_event_manager.h"

namespace game {

using namespace engine;

struct ScriptedEvent {
  float at = 0;  // real seconds
  std::string name;
  std::optional<int> number;
};
DESCRIBE(ScriptedEvent, at, name, number);

class EventScript : public Component {
 public:
  std::vector<ScriptedEvent> events;

  void Start() override { Run(Play()); }

 private:
  Routine Play() {
    float now = 0;
    for (const ScriptedEvent& event : events) {
      co_await RealSeconds(event.at - now);
      now = event.at;
      if (event.number) {
        GameEventManager::TriggerIntEvent(event.name, *event.number);
      } else {
        GameEventManager::TriggerEvent(event.name);
      }
    }
  }
};
DESCRIBE(EventScript, events);

}  // namespace game
