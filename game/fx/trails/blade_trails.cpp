/*
 * Turns a blade's recent motion into a mesh, rebuilt from nothing at each late update. Both
 * ribbons keep their history in world space and convert it to the object's local space as they
 * build, so what is laid stays in place under a moving object. One takes a snapshot per tick and
 * puts curve-sampled rows between them; the other starts a cross-section after some distance and
 * drags the newest along. Expired history goes first, then the blade's present place is recorded,
 * then the rows are joined.
 */
#include "game/fx/trails/blade_trails.h"

#include "engine/object/math_values.h"
#include "engine/time/clock.h"

namespace game {

using engine::Vec3;

DESCRIBE(StickWeaponTrailEffect, duration, degreeResolution, top, bottom, emitting, Clear);
DESCRIBE(SwordTrailRenderer, emitting, time, minDistance, anchorOffsets, anchorTexMapVs, verticalColors,
         horizontalGradient, Clear);

namespace {

float UnsignedAngle(Vec3 a, Vec3 b) {
  return std::atan2(Length(Cross(a, b)), Dot(a, b) + 0.f) * engine::kDegrees;  // + 0: atan2(0, -0) is 180
}

// The mesh's points are rows of equal length; two triangles fill each cell between them.
void JoinRows(engine::Mesh& mesh, int inRow) {
  // With 3 points in a row and 9 in all, `at` runs from 0 to 5 and skips 2 and 5, the ends of
  // rows: 4 cells, the first with corners 0, 1, 4 and 4, 3, 0.
  for (int at = 0; at + inRow < std::ssize(mesh.points); ++at) {
    if (at % inRow == inRow - 1) continue;
    for (const int corner : {0, 1, inRow + 1, inRow + 1, inRow, 0})
      mesh.indices.push_back(static_cast<uint16_t>(at + corner));
  }
}

}  // namespace

Vec3 CatmullRom::Sample(Vec3 c0, Vec3 p0, Vec3 p1, Vec3 c1, float t) {
  // The slope is half of p1 - c0 at p0 and half of c1 - p0 at p1, so neighboring segments meet
  // without a kink.
  const Vec3 square = c0 - 2.5f * p0 + 2 * p1 - 0.5f * c1, cube = 1.5f * (p0 - p1) + 0.5f * (c1 - c0);
  return p0 + t * (0.5f * (p1 - c0) + t * (square + t * cube));
}

// --- The smooth ribbon ---

void StickWeaponTrailEffect::LateUpdate() {
  constexpr int kCountOfPointOnStick = 3;
  const double now = engine::Time().time;
  // Zero while not emitting: all older snapshots go, and the one added below is too few for a
  // mesh. No streak appears when emitting resumes.
  const float kept = emitting ? std::max(duration, 0.f) : 0;
  while (!stickshotBuffer.IsEmpty() && now >= stickshotBuffer[0].timeStamp + kept) stickshotBuffer.Pop();
  const Vec3 high = top->WorldPosition(), low = bottom->WorldPosition();
  stickshotBuffer.Add({now, (high + low) / 2, (high - low) / 2});

  mesh.Clear();
  const int newest = stickshotBuffer.Count() - 1;
  if (newest < 1) return;
  for (int from = 0; from < newest; ++from) AddRows(from);
  AddRow(stickshotBuffer[newest].center, stickshotBuffer[newest].radius);
  const int points = static_cast<int>(mesh.points.size()), segments = points / kCountOfPointOnStick - 1;
  for (int i = 0; i < points; ++i) {
    const int row = i / kCountOfPointOnStick;
    mesh.points[i].uv.x = 1 - static_cast<float>(row) / static_cast<float>(segments);
  }
  JoinRows(mesh, kCountOfPointOnStick);
}

// From one snapshot up to, but not including, the next.
void StickWeaponTrailEffect::AddRows(int from) {
  // Past either end the nearest snapshot stands in for the missing neighbor.
  const auto at = [this](int i) { return stickshotBuffer[std::clamp(i, 0, stickshotBuffer.Count() - 1)]; };
  const Stickshot c0 = at(from - 1), p0 = at(from), p1 = at(from + 1), c1 = at(from + 2);
  const float turn = std::max(UnsignedAngle(p1.center - c0.center, c1.center - p0.center),
                              UnsignedAngle(p0.radius, p1.radius));
  // A turn of 7.5 degrees at a resolution of 2 gives 1 + 4 rows, at t = 0, 0.2, 0.4, 0.6 and 0.8;
  // t = 1 is the next snapshot's own first row.
  const int rows = 1 + static_cast<int>(std::ceil(turn / std::max(degreeResolution, 1.f)));
  for (int row = 0; row < rows; ++row) {
    const float t = static_cast<float>(row) / static_cast<float>(rows);
    AddRow(CatmullRom::Sample(c0.center, p0.center, p1.center, c1.center, t),
           CatmullRom::Sample(c0.radius, p0.radius, p1.radius, c1.radius, t));
  }
}

void StickWeaponTrailEffect::AddRow(Vec3 center, Vec3 radius) {
  for (const float v : {0.f, 0.5f, 1.f})
    mesh.points.push_back({object->ToLocal(center + radius * (2 * v - 1)), {0, v}, {}});
}

// --- The ribbon of cross-sections ---

void SwordTrailRenderer::LateUpdate() {
  if (std::exchange(isClear, false)) {
    sections.clear();
    StartSection();
  }
  while (sections.size() > 1 && engine::Time().time > sections.front().timeGenerated + time)
    sections.pop_front();
  if (emitting) {
    const bool isFar = Distance(prevSectionCenterPosition, object->WorldPosition()) > minDistance;
    sections.size() < 2 || isFar ? StartSection() : FollowBlade();
  }
  BuildMesh();
}

void SwordTrailRenderer::StartSection() {
  prevSectionCenterPosition = object->WorldPosition();
  // The anchors are copied only to give the section its number of points; FollowBlade overwrites
  // them with world positions.
  sections.push_back({anchorOffsets, engine::Time().time});
  FollowBlade();
}

void SwordTrailRenderer::FollowBlade() {
  for (size_t i = 0; i < anchorOffsets.size(); ++i)
    sections.back().point[i] = object->ToWorld(anchorOffsets[i]);
}

// Rows are taken to be as long as anchorOffsets is now, so its length may change only together
// with Clear. A shorter anchorTexMapVs or verticalColors throws.
void SwordTrailRenderer::BuildMesh() {
  mesh.Clear();
  if (sections.size() < 2) return;
  for (const SectionData& section : sections) {
    const float age = engine::Clamp01(static_cast<float>(engine::Time().time - section.timeGenerated) / time);
    for (size_t i = 0; i < section.point.size(); ++i) {
      mesh.points.push_back({object->ToLocal(section.point[i]),
                             {age, anchorTexMapVs.at(i)},
                             verticalColors.at(i) * horizontalGradient.At(age)});
    }
  }
  JoinRows(mesh, static_cast<int>(anchorOffsets.size()));
}

}  // namespace game
