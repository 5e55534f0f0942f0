// Moves an object along a Catmull-Rom spline through other objects, and draws the spline.
#include "engine/draw/line.h"
#include "game/battle/enemies/paths/waypoint_follower.h"

namespace game::devtools {

using namespace engine;

// Adds up the frame times and turns them into a segment and a fraction of it, from which On asks
// for a point between four neighbouring controls. The controls' places are read anew each frame,
// so moving one bends the path and the line at once.
class PathTest : public Component {
 public:
  Ref<SceneObject> obj;
  std::vector<Ref<SceneObject>> controlPointsList;
  Ref<Line> line;
  float duration = 4;  // of a lap
  float timeTotal = 0;
  bool isLooping = true;  // else it rests at the end of the last segment

  void Update() override {
    const int count = Count();
    if (count < 2 || duration <= 0) return;
    timeTotal += Time().delta;
    const float along = timeTotal * static_cast<float>(count) / duration;
    // The motion starts at control 1, not 0. With 4 controls, a duration of 4 and a time of 2.5,
    // along is 2.5: segment 3, halfway from control 3 to control 0.
    const int segment = static_cast<int>(along) + 1;
    const bool isOver = !isLooping && segment >= count;
    obj->SetWorldPosition(isOver ? On(count - 1, 1) : On(segment % count, along - std::floor(along)));
    if (line) DrawSpline();
  }

 private:
  int Count() const { return static_cast<int>(controlPointsList.size()); }
  // Adding the count first keeps the index from being negative: of 4 controls, -1 gives 3.
  Vec3 Control(int index) const { return controlPointsList[(index + Count()) % Count()]->WorldPosition(); }
  Vec3 On(int segment, float t) const {
    return WaypointFollower::GetPoint(
        {Control(segment - 1), Control(segment), Control(segment + 1), Control(segment + 2)}, t);
  }

  void DrawSpline() {
    const int first = isLooping ? 0 : 1, past = isLooping ? Count() : Count() - 2;
    line->points = {Control(first)};
    for (int segment = first; segment < past; ++segment) {
      // Leaves out 0, since the segment before has ended there.
      for (const float t : {0.2f, 0.4f, 0.6f, 0.8f, 1.f}) line->points.push_back(On(segment, t));
    }
  }
};
DESCRIBE(PathTest, obj, controlPointsList, line, duration, timeTotal, isLooping);

}  // namespace game::devtools
