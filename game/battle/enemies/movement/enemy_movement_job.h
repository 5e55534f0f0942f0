// Moves all enemies: along paths, after the ship, and by what pushes, slows and freezes them. Their flights
// stand in plain arrays, and one loop a tick runs through them.
//
//   const Outcome arrives = EnemyMovementJob::Instance()->AddMoveData(*object, way, 3);
//   const bool there = co_await arrives;      false: it was called off, or flies another way now
//
// An enemy has one flight at a time, and none outlives the life it was made for.
#pragma once

#include "engine/event/ref.h"
#include "game/battle/enemies/movement/point_data.h"
#include "game/battle/field/damage.h"
#include "game/core/singletons.h"

namespace game {

using engine::Outcome;

class EnemyMovementJob : public OSingeton<EnemyMovementJob> {
 public:
  // Starts a flight along a path, after a short delay or at once. Linear: at a constant speed from point to
  // point. An enemy that is flying already goes on during that delay, then breaks off and stops for a moment.
  Outcome AddMoveData(SceneObject& enemy, PointData way, float duration, bool isMoveLinearType = false,
                      bool atOnce = false);
  // Starts a chase. It never stops at the ship: it flies through and turns back.
  Outcome AddChaseData(SceneObject& enemy, float speed, float seconds);
  void RemoveMoveData(SceneObject& enemy);   // whichever flight it has
  void RemoveChaseData(SceneObject& enemy);  // only a chase

  // An enemy in flight feels only the oldest of these effects, while the
  // time of the others runs out too. An enemy at rest feels every push.
  void Freeze(SceneObject& enemy, float duration);
  void Slow(SceneObject& enemy, float duration, float ratio);
  void AddForce(SceneObject& enemy, Vec2 force, float duration);

  void Update() override;
  int Count() const { return static_cast<int>(flights.size()); }

 private:
  enum class Kind : uint8_t { Rests, Flies, Chases };
  struct Flight {
    Kind kind = Kind::Rests;
    bool linear = false, over = false;
    float wait = 0, time = 0, duration = 0;
    float speed = 0;  // of a chase
    Vec3 at;
    double restsSince = 0;  // when a flight was called off or a chase ended; 0: neither
  };
  struct Effect {
    float seconds = 0;          // left
    float slow = 0;             // share of its speed that the enemy loses; 1 freezes it
    std::optional<Vec2> force;  // of a push
    Vec2 Push() const;          // of one tick
  };
  struct Next {  // a flight that was asked for during another one
    PointData way;
    float duration = 0;
    bool linear = false;
    float wait = 0;
    engine::Pledge arrives;
  };
  struct Flyer {
    engine::LifeRef<SceneObject> enemy;
    int id = 0;
    PointData way;
    engine::Pledge arrives;
    std::optional<Next> next;     // none while it rests
    std::vector<Effect> effects;  // the oldest first
  };

  int PlaceOf(SceneObject& enemy);  // its index; adds an entry if it has none
  int Find(const SceneObject& enemy) const;
  Outcome Begin(int place, Kind kind, engine::Pledge arrives = {});
  void BeginNext(int place);
  engine::Routine ShowStart(engine::LifeRef<SceneObject> enemy);
  void RemoveByIndex(int place);
  void Affect(SceneObject& enemy, const Effect& effect);
  static void Fly(Flight& flight, const PointData& way, const Effect& effect, float delta);
  void Chase(Flight& flight, const Effect& effect, float delta) const;
  static bool PushBack(Flight& flight, const PointData& way, const Effect& effect, float delta);
  void WakeIdle();
  engine::Routine Wake(engine::LifeRef<SceneObject> enemy);

  // Parallel arrays.
  std::vector<Flight> flights;
  std::vector<Flyer> flyers;
  std::unordered_map<int, int> places;  // index by the enemy's id; lookup only
  Vec3 ship;
};

}  // namespace game
