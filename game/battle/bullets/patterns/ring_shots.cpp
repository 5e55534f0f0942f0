/*
 * Lays full rings, rings with a gap, and patterns read from text. A ring has as many ways as
 * bullets, so a single line closes the circle. Each Lay works out the angle from the bullet's
 * place alone and returns false where a gap belongs, so gaps don't shift the other bullets.
 * ZedoPaintShot turns its text into `rows` in Begin, and both Ways and Lay depend on them until
 * the volley ends.
 */
#include "game/battle/bullets/patterns/ring_shots.h"

#include "game/core/util/random_utility.h"

namespace game {

DESCRIBE(ZedoCircleShot, useRandomAngle, useLocalAngle, homingAngleSpeed);
DESCRIBE(ZedoHoleCircleShot, holeCenterAngle, holeSize, useLocalAngle);
DESCRIBE(BrinBhCircleHoleRandom, holeSize, loopDelay, loopTimes);
DESCRIBE(ZedoPaintShot, paintDataText, paintCenterAngle, betweenAngle, nextLineDelay);
DESCRIBE(ZedoRandomSpreadMultiShot);

bool ZedoCircleShot::Lay(const Place& at, Laid& bullet) {
  // Chosen once per volley, because a new angle for each bullet would break the even spacing. A
  // random angle takes precedence over the shot's own.
  if (at.First())
    firstAngle = useRandomAngle ? static_cast<float>(Rules().Below(360)) : useLocalAngle ? ZAngle() : 0;
  bullet.angle = firstAngle + Share(360, bulletNum) * at.index;
  bullet.homing = homingAngleSpeed != 0;
  if (bullet.homing) {
    bullet.homingTarget = Target();
    bullet.homingAngleSpeed = homingAngleSpeed * homingMult;
  }
  return true;
}

namespace {
// The ends belong to the hole. It does not go on past 0 or 360.
bool InHole(float angle, float center, float size) {
  // With center 180 and size 20 the hole runs from 170 to 190. A ring of 36 bullets, 10 degrees
  // apart, loses those at 170, 180 and 190.
  return angle >= center - size / 2 && angle <= center + size / 2;
}
}  // namespace

ZedoPatternShot::Volley ZedoHoleCircleShot::Begin() {
  // Lay compares this with ring angles that start at 0 and stay below 360, so the center is
  // brought into the same range first.
  holeCenterAngle = ZedoUtil::Get360Angle(holeCenterAngle);
  return {.bullets = bulletNum, .ways = bulletNum, .overlaps = true};
}
bool ZedoHoleCircleShot::Lay(const Place& at, Laid& bullet) {
  bullet.angle = Share(360, bulletNum) * at.index;
  const float turned = useLocalAngle ? engine::AngleBetween(0, ZAngle()) : 0;
  return !InHole(bullet.angle, holeCenterAngle + turned, holeSize);
}

ZedoPatternShot::Volley BrinBhCircleHoleRandom::Begin() {
  return {.bullets = bulletNum, .ways = bulletNum, .passes = loopTimes, .rest = loopDelay, .overlaps = true};
}
bool BrinBhCircleHoleRandom::Lay(const Place& at, Laid& bullet) {
  // Tests the index and not First(), so each pass draws a hole of its own, up to 45 degrees to
  // either side of 180.
  if (at.index == 0) holeCenterAngle = Rules().Range(135.f, 225.f);
  bullet.angle = Share(360, bulletNum) * at.index;
  return !InHole(bullet.angle, holeCenterAngle, holeSize);
}

std::vector<std::vector<int>> ZedoPaintShot::LoadPaintData() const {
  std::vector<std::vector<int>> painted;
  for (const std::string& line : paintDataText) {
    // An empty line adds no row and so no pause. A line of spaces does add one, made of gaps only.
    if (line.empty() || line[0] == '#') continue;
    std::vector<int>& row = painted.emplace_back();
    for (const char cell : line) row.push_back(cell == '*');
  }
  const auto isBlank = [](const std::string& line) { return line.empty(); };
  // Text that holds nothing but "#" lines gives no rows either, but no warning.
  if (!paintDataText.empty() && std::all_of(paintDataText.begin(), paintDataText.end(), isBlank))
    engine::LogWarning(Describe() + ": Cannot load paint data because PaintDataText file is empty.");
  std::reverse(painted.begin(), painted.end());
  return painted;
}

ZedoPatternShot::Volley ZedoPaintShot::Begin() {
  // A running volley still indexes `rows` by line and way, so the text is read again only between
  // volleys.
  if (!shooting) rows = LoadPaintData();
  size_t cells = 0;
  // Gaps count too, since Lay is asked about each cell and turns the gaps down itself.
  for (const std::vector<int>& row : rows) cells += row.size();
  return {.bullets = static_cast<int>(cells), .pause = nextLineDelay};
}
const char* ZedoPaintShot::Missing(const Volley&) const {
  return bulletSpeed <= 0 || paintDataText.empty() ? "BulletSpeed or PaintDataText" : nullptr;
}
int ZedoPaintShot::Ways(int line, const Volley&) {
  // Past the last row, or without rows, a width of 1 is given instead of an index out of range.
  return line < static_cast<int>(rows.size()) ? static_cast<int>(rows[line].size()) : 1;
}
bool ZedoPaintShot::Lay(const Place& at, Laid& bullet) {
  // The first row to fly sets the left edge for all rows, which keeps the columns aligned. Five
  // columns 3 degrees apart give left = 6, so around 180 they fly at 174, 177, 180, 183 and 186.
  const int columns = static_cast<int>(rows[0].size());
  const float left =
      betweenAngle * static_cast<float>(columns / 2) + (columns % 2 == 0 ? betweenAngle / 2 : 0);
  bullet.angle = paintCenterAngle - left + betweenAngle * static_cast<float>(at.way);
  return rows[at.line][at.way] == 1;
}

}  // namespace game
