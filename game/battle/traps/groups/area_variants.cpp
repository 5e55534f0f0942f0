// What the area spawners write on each trap of their kind.
#include "game/battle/traps/groups/emitting_spawners.h"
#include "game/battle/traps/kinds/emp.h"
#include "game/battle/traps/kinds/star_fall.h"
#include "game/core/util/numbers.h"

namespace game::traps {

// Every field has to be written before SetUp, whose last argument starts the trap at once. The
// cell's place in the grid, the second parameter of SpawnTrap, plays no part here.
class TrapGroupAreaSpawnerEMP : public TrapGroupAreaSpawner {
 public:
  TemplateRef prefabEMP;
  float explodeRadius = 1, durationNotify = 1, durationHaltPlayerShoot = 0;
  float speedAffectNotifyDuration = 1, difficultyAffectRadius = 1, difficultyAffectHaltShootDuration = 1;

 private:
  TrapBase& SpawnTrap(const Order& order, Vec2) override {
    auto& mine = Take<TrapEMP>(prefabEMP, order);
    mine.explodeRadius = explodeRadius * ByDifficulty(difficultyAffectRadius);
    // Speed divides the notice while difficulty multiplies the radius and the halt: a speed factor
    // of 2 cuts a notice of 1 to 0.5.
    mine.durationNotify = durationNotify / BySpeed(speedAffectNotifyDuration);
    mine.durationHaltPlayerShoot = durationHaltPlayerShoot * ByDifficulty(difficultyAffectHaltShootDuration);
    // The second argument ends up in the record's timeMove, which therefore carries the order's
    // speed here.
    TrapData record = RecordFor(order, order.speed);
    // The trap's angle lies a quarter turn behind the order's heading: heading 0 becomes -90.
    record.angle -= 90;
    mine.SetUp(record, order.onDisappeared, true);
    return mine;
  }
};
DESCRIBE(TrapGroupAreaSpawnerEMP, prefabEMP, explodeRadius, durationNotify, durationHaltPlayerShoot,
         speedAffectNotifyDuration, difficultyAffectRadius, difficultyAffectHaltShootDuration);

class TrapGroupAreaSpawnerStarFall : public TrapGroupAreaSpawner {
 public:
  TemplateRef prefabTrap;
  float durationNotify = 3, flyDistance = 5, explodeRadius = 1, starAreaRadius = 2;
  float timeFallStart = 1, timeFallStep = 1;
  int numStarFallSteps = 10, numStarsFallEachStep = 1;
  float speedAffectDurationNotify = 1, difficultyAffectExplodeRadius = 1, difficultyAffectStarAreaRadius = 1;
  float speedAffectFallTime = 1, difficultyAffectNumSteps = 1, difficultyAffectNumFallEachSteps = 1;

 private:
  TrapBase& SpawnTrap(const Order& order, Vec2) override {
    auto& meteor = Take<TrapBossStarFall>(prefabTrap, order);
    meteor.delayFly = durationNotify / BySpeed(speedAffectDurationNotify);
    meteor.flyDistance = flyDistance;
    meteor.explodeRadius = explodeRadius * ByDifficulty(difficultyAffectExplodeRadius);
    // Selects the round area, the one whose radius is set next.
    meteor.isUseRectangleStarArea = false;
    meteor.circleStarAreaRadius = starAreaRadius * ByDifficulty(difficultyAffectStarAreaRadius);
    // Both fall times shrink by the same speed factor, so their ratio stays as configured.
    meteor.timeFallStart = timeFallStart / BySpeed(speedAffectFallTime);
    meteor.timeFallStep = timeFallStep / BySpeed(speedAffectFallTime);
    // Scaled as a float and rounded only at the end, so that a small factor isn't lost: 10 steps
    // at 1.26 become 13.
    meteor.numStarFallSteps =
        Rounded(ByDifficulty(difficultyAffectNumSteps) * static_cast<float>(numStarFallSteps));
    meteor.numStarsFallEachStep =
        Rounded(ByDifficulty(difficultyAffectNumFallEachSteps) * static_cast<float>(numStarsFallEachStep));
    // It starts back along its heading, so that it lands on the cell.
    const Vec2 start = order.position + engine::Direction(order.heading + 90) * flyDistance;
    // RecordFor fills in the cell itself, which the next line replaces with the start. With
    // heading 0 and a flyDistance of 5, Direction(90) points straight up, so the flight begins 5
    // above the cell.
    TrapData record = RecordFor(order, order.speed);
    record.pos = {start.x, start.y, 0};
    // Has to equal the distance used for the start, or the meteor would end short of the cell or
    // beyond it.
    record.distanceAttack = flyDistance;
    meteor.SetUp(record, order.onDisappeared, true);
    return meteor;
  }
};
DESCRIBE(TrapGroupAreaSpawnerStarFall, prefabTrap, durationNotify, flyDistance, explodeRadius, starAreaRadius,
         timeFallStart, timeFallStep, numStarFallSteps, numStarsFallEachStep, speedAffectDurationNotify,
         difficultyAffectExplodeRadius, difficultyAffectStarAreaRadius, speedAffectFallTime,
         difficultyAffectNumSteps, difficultyAffectNumFallEachSteps);

}  // namespace game::traps
