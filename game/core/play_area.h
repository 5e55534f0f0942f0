// The battle's play area: what the camera shows of the world, and a fifth of its width beyond each side,
// where enemies and drops may still live. A component on a frame that covers the battle's screen measures it
// when it starts, and again when the screen changes its height.
#pragma once

#include "engine/ui/frame.h"
#include "game/core/singletons.h"

namespace game {

using engine::Rect;
using engine::Vec2;
using engine::Vec3;

class UIPosToWorld : public engine::Component {
 public:
  static constexpr int kOrder = -100;  // before everything that reads the area in its own Start

  // All zero before a battle's area has started.
  struct Area {
    std::array<Vec3, 4> corners;  // lower left, upper left, upper right, lower right; z is 0
    float width = 0, height = 0;  // visible
    float yMax = 0, yMin = 0;
    float extraWidth = 0;  // margin beyond each side
    Rect worldRect;        // with the extra width
  };
  static const Area& Get() { return Measured(); }
  static bool Exists() { return Get().width > 0; }

  void Start() override;
  void ReCalculateWorldRect() { Measure(false); }  // the extra width stays

  // --- Random spawn positions ---
  static Vec3 RandomInTop(float offset = 0);  // on the upper edge
  static Vec3 RandomHalfTop(float offset = 0);
  static float RandomDropYHalfBottom(float from = 0);
  static Vec3 RandomOutsideHalfTop(float offset);  // just outside the area, above the middle

  // --- Tests and limits ---
  static bool IsInsideScreen(Vec3 position, float sub = 0) { return IsInsideScreen(position, sub, sub); }
  static bool IsInsideScreen(Vec3 position, float subX, float subY);  // with the edges moved inwards
  static bool IsInsideScreen2(Vec3 position) { return IsInsideScreen(position, 0.5f); }
  static bool IsInsideScreen3(Vec3 position) { return IsInsideScreen(position, 0.7f); }
  static void Claim(Vec3& position, Vec2 offset);  // clamps it into the area
  static void Claim(Vec2& position, Vec2 offset);
  // The band in which enemies roam, lower left first, clockwise: shares of the width cut off left and right,
  // and of the height counted down from the top.
  static std::array<Vec3, 4> GetAreaEnemyFly(Vec3 offset, float range);

  // --- Relative places: -1 to 1 across the area with its extra width ---
  static Vec2 RelativeToWorldPosition(Vec2 relative);
  static Vec2 WorldToRelativePosition(Vec2 world);
  static Vec2 ClampInsideArea(const Rect& relativeArea, Vec2 worldPosition);

 private:
  static Area& Measured();
  void Measure(bool extraToo);
  Vec3 middle;  // of its frame, at the start
};

}  // namespace game
