// The page of the play area: hundreds of pooled drifters appear at its spawn edges, cross it and go back to
// their pool where it ends.
#include "game/core/play_area.h"
#include "engine/draw/line.h"
#include "engine/ui/label.h"
#include "game/core/pools/tessar_object_pool.h"
#include "game/core/util/join.h"
#include "game/core/util/random_utility.h"

namespace game {

using namespace engine;

// On each Update, AreaShow takes four drifters from the shared pool, two of each template, and
// Send gives them a place, a flight and an angle. From then on AreaDrifter moves itself and hands
// its object back once it is past the bottom or the sides. Send sets flight and angle anew at each
// start, because a pooled drifter may still have those of an earlier trip.
class AreaDrifter : public Component {
 public:
  Vec2 flight;
  void Update() override {
    object->SetPosition(object->Position() + Vec3(flight * Time().delta));
    const Vec3 at = object->WorldPosition();
    const UIPosToWorld::Area& area = UIPosToWorld::Get();
    // The top isn't tested, since drifters come in from there. With a width of 8 and an extraWidth
    // of 1, one is gone when it is more than 4 + 1 + 0.6 = 5.6 units to either side.
    const bool gone = at.y < area.yMin || std::abs(at.x) > area.width / 2 + area.extraWidth + 0.6f;
    if (gone) TessarObjectPool::Instance()->ReleaseSceneObject(object);
  }
};
DESCRIBE(AreaDrifter);

class AreaShow : public Component {
 public:
  TemplateRef fromTop, fromSides;
  Ref<Line> seen, counted;  // what the camera shows, and what still counts
  Ref<Label> count;

  void Start() override {
    const UIPosToWorld::Area& area = UIPosToWorld::Get();
    Outline(*seen, Rect::Around({}, {area.width, area.height}));
    Outline(*counted, area.worldRect);
    TessarObjectPool::Instance()->PrePooling(&*fromTop, 100, 5);
  }
  void Update() override {
    for (int i = 0; i < 2; ++i) {
      Send(*fromTop, UIPosToWorld::RandomInTop(0.2f));
      Send(*fromSides, UIPosToWorld::RandomOutsideHalfTop(0.5f));
    }
    count->SetText(JoinString(TessarObjectPool::Instance()->GetActivePooledObjectCount(), " in flight, ",
                              TessarObjectPool::Instance()->CountSpawnedObjects(&*fromTop) +
                                  TessarObjectPool::Instance()->CountSpawnedObjects(&*fromSides),
                              " ever made"));
  }

 private:
  static void Outline(Line& line, const Rect& rect) {
    // A closed line joins its last point to the first, so four corners make the whole frame.
    line.closed = true;
    line.points = {rect.Min(), Vec2{rect.Max().x, rect.y}, rect.Max(), Vec2{rect.x, rect.Max().y}};
  }
  static void Send(const SceneObject& source, Vec3 from) {
    SceneObject* drifter = TessarObjectPool::Instance()->GetSceneObject(&source, from, {});
    const Vec2 target = Rules().InCircle(1.5f);
    const Vec2 way = Normalized(target - from.XY());
    // The way is brought to length 1 before the speed is applied, so a drifter that starts far
    // from its target is no faster than a near one.
    drifter->Get<AreaDrifter>()->flight = way * Rules().Range(1.f, 2.5f);
    // A flight straight down has the angle -90 and so gives 0: the picture is drawn facing down.
    drifter->SetWorldAngle(AngleOf(way) + 90);
  }
};
DESCRIBE(AreaShow, fromTop, fromSides, seen, counted, count);

}  // namespace game
