// The ribbons that a swung blade leaves behind. Both stay where they were laid, however their object moves.
#pragma once

#include <deque>

#include "engine/draw/mesh.h"
#include "engine/math/gradient.h"
#include "game/fx/trails/growing_ring_buffer.h"

namespace game {

namespace CatmullRom {
// The uniform segment from p0 (t = 0) to p1 (t = 1), with the neighbors c0 and c1.
engine::Vec3 Sample(engine::Vec3 c0, engine::Vec3 p0, engine::Vec3 p1, engine::Vec3 c1, float t);
}  // namespace CatmullRom

// A smooth ribbon between the blade's two ends: where the blade turns fast, rows are put in between the
// ticks. The picture's left edge lies at the blade, its upper edge at the top end.
class StickWeaponTrailEffect : public engine::MeshDrawer {
 public:
  float duration = 0.2f;       // seconds that a snapshot stays
  float degreeResolution = 1;  // of turning, for each extra row; at least 1
  engine::Ref<engine::SceneObject> top, bottom;
  bool emitting = true;  // without it the ribbon vanishes at once

  void Clear() { stickshotBuffer.Clear(); }

  void Disabled() override { Clear(); }
  void LateUpdate() override;

 private:
  struct Stickshot {
    double timeStamp = 0;
    engine::Vec3 center, radius;  // the ends are center + radius and center - radius
  };

  void AddRows(int from);
  void AddRow(engine::Vec3 center, engine::Vec3 radius);

  GrowingRingBuffer<Stickshot> stickshotBuffer;
};

// A ribbon of cross-sections, each a set of points fixed on the blade. The newest follows the blade until
// that has moved far enough to start another.
class SwordTrailRenderer : public engine::MeshDrawer {
 public:
  bool emitting = true;  // without it nothing more is laid, and the ribbon ages out
  float time = 2;        // seconds that a cross-section stays
  float minDistance = 0.1f;
  std::vector<engine::Vec3> anchorOffsets{{0, 0}, {0, 1}};
  std::vector<float> anchorTexMapVs{0, 1};                   // one for each anchor
  std::vector<engine::Color> verticalColors{{}, {0, 0, 0}};  // one for each anchor
  engine::Gradient horizontalGradient;                       // over a cross-section's life

  void Clear() { isClear = true; }  // it restarts at the next update

  void Enabled() override { Clear(); }
  void LateUpdate() override;

 private:
  struct SectionData {
    std::vector<engine::Vec3> point;
    double timeGenerated = 0;
  };

  void FollowBlade();
  void StartSection();
  void BuildMesh();

  std::deque<SectionData> sections;  // oldest first
  engine::Vec3 prevSectionCenterPosition;
  bool isClear = true;
};

}  // namespace game
