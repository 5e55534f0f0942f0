// Patterns: shots that lay out their bullets by a rule. All share one loop:
//
//   passes > lines > ways       the ways of a line leave in one tick, a pause lies between lines,
//                               a rest follows every pass
//
// A subclass says how many of each there are, and where one bullet flies:
//
//   class Fan : public ZedoPatternShot {
//     int ways = 3;
//     Volley Begin() override { return {.bullets = bulletNum, .ways = ways}; }
//     bool Lay(const Place& at, Laid& bullet) override {
//       bullet.angle = 180 + 10 * at.way;
//       return true;
//     }
//   };
#pragma once

#include "game/battle/bullets/shots/zedo_base_shot.h"

namespace game {

class ZedoPatternShot : public ZedoBaseShot {
 public:
  // For subclasses that aim or home: the first object with the tag, unless a target is given.
  bool setTargetFromTag = true;
  engine::Name targetTagName{"Player"};
  Ref<SceneObject> targetTransform;

  void ActualShot() override;
  virtual float* Center() { return nullptr; }  // the angle that aiming sets, see lock_on.h
  SceneObject* Target();
  float AngleToTarget();

 protected:
  struct Volley {
    int bullets = 0;  // in one pass
    int ways = 1;     // in one line
    float pause = 0;  // between lines
    int passes = 1;
    float rest = 0;          // after each pass; not stretched
    bool linesGoOn = false;  // a pass continues the last one's unfinished line
    bool overlaps = false;   // does not wait for the last volley's end
  };
  // The position of one bullet in the volley.
  struct Place {
    int pass = 0, index = 0;          // the bullet's number in its pass
    int line = 0, way = 0, ways = 1;  // its line, and its place among the line's ways
    bool First() const { return pass == 0 && index == 0; }
    bool BeginsLine() const { return way == 0 && index > 0; }
  };
  struct Laid : BulletLaunch {
    Vec3 offset;                     // from the shot
    SceneObject* carrier = nullptr;  // the bullet's parent
  };

  // Describes the volley. Called before validation, so also for a volley that is then refused.
  virtual Volley Begin() = 0;
  // Validation: the names of invalid settings for the log, like "BulletNum or BulletSpeed"; nullptr if it
  // may fire.
  virtual const char* Missing(const Volley& volley) const;
  virtual bool Lay(const Place& at, Laid& bullet) = 0;  // false leaves a gap
  virtual int Ways(int /*line*/, const Volley& volley) { return volley.ways; }
  virtual float Pause(const Volley& volley) { return volley.pause; }
  virtual void PassEnded() {}  // after its rest

  // The bullet speed. Exactly 10 stands for a random speed from 6 to 10, which the shot then keeps.
  float DrawnSpeed();
  // The base angle of a fan around `center`: with an even number of ways none lies on the center.
  static float FanBase(float center, float between, int ways) {
    return ways % 2 == 0 ? center - between / 2 : center;
  }

 private:
  engine::Routine Fire(Volley volley);
};

// Division that gives 0 instead of dividing by zero.
constexpr float Share(float whole, int parts) { return parts > 0 ? whole / static_cast<float>(parts) : 0; }
constexpr int WholeShare(int whole, int parts) { return parts > 0 ? whole / parts : 0; }

}  // namespace game
