// The page of touches: every finger with its number, place and way.
#include "engine/draw/line.h"
#include "engine/input/input.h"
#include "engine/object/pool.h"
#include "engine/ui/label.h"

namespace game {

using namespace engine;

// Shows every finger in two independent ways. Update asks the input for its fingers each frame and
// moves one mark for each finger id, while the two handlers that Start adds send each press and
// release to Tell, which spawns a ripple and logs a line. A mark is cloned when its id first
// appears, then hidden and used again for the same id.
class FingerPaint : public Component {
 public:
  TemplateRef mark, ripple;
  Ref<Label> events;

  void Start() override {
    Input& input = Input::Get();
    input.down.Add(this, &FingerPaint::Down);
    input.up.Add(this, &FingerPaint::Up);
  }
  void Update() override {
    // With all marks hidden first, a finger that has gone needs no handling: only those found
    // below are shown again.
    for (const auto& [id, shown] : marks) {
      if (shown) shown->SetActive(false);
    }
    for (const Finger& finger : Input::Get().Fingers()) {
      if (finger.cameUp) continue;
      Ref<SceneObject>& shown = marks[finger.id];
      // Cloned inactive, so it appears only when its place, line and text are set.
      if (!shown) shown = &Clone(*mark, {.parent = object, .active = false});
      shown->SetWorldPosition(Vec3(finger.InWorld()));
      Line& way = *shown->FindBelow("Way")->Get<Line>();
      way.points = {Vec3(finger.FromInWorld()), Vec3(finger.InWorld())};
      shown->FindBelow("Text")->Get<Label>()->SetText(
          Format("{0}: {1:0}, {2:0}", finger.id + 1, finger.place.x, finger.place.y));
      shown->SetActive(true);
    }
  }

 private:
  void Down(const Finger& finger) { Tell("down", finger); }
  void Up(const Finger& finger) { Tell(finger.cancelled ? "called off" : "up", finger); }
  void Tell(const char* what, const Finger& finger) {
    Spawn(*ripple, {.inWorld = Vec3(finger.InWorld())});
    lines.push_back(
        Format("finger {0} {1} at {2:0}, {3:0}", finger.id + 1, what, finger.place.x, finger.place.y));
    // Each call adds one line, so dropping one is enough: the seventh pushes out the first.
    if (lines.size() > 6) lines.erase(lines.begin());
    std::string all;
    for (const std::string& line : lines) all += line + "<br>";
    events->SetText(all);
  }

  std::map<int, Ref<SceneObject>> marks;
  std::vector<std::string> lines;
};
DESCRIBE(FingerPaint, mark, ripple, events);

}  // namespace game
