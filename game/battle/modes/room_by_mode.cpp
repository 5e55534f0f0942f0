// A place in the battle scene that a run and a stage fill differently:
//
//   "Screens": { "RoomByMode": { "run": "battle/screens", "stage": "stage/screens" } }
//
// The template of the played mode takes the place of this object, and its name; without one the place stays
// empty.
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "game/app/game_manager.h"

namespace game {

class RoomByMode : public engine::Component {
 public:
  engine::TemplateRef run;    // in a chapter or trial
  engine::TemplateRef stage;  // in every other mode

  void Created() override {
    const engine::TemplateRef& room = IsRun(GameManager::Instance()->modePlay) ? run : stage;
    if (room) engine::Clone(*room, {.parent = object->Parent()}).name = object->name;
    engine::Destroy(*object);
  }
};
DESCRIBE(RoomByMode, run, stage);

}  // namespace game
