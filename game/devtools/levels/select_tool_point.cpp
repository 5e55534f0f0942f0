/*
 * Turns a point of the map into an icon and reads the icon's place back as a point, with the
 * coordinates rounded to whole numbers.
 */
#include "game/devtools/levels/select_tool_point.h"

namespace game::devtools {

DESCRIBE(MovedByFinger);
DESCRIBE(SelectToolPoint, levelType, icons);

void SelectToolPoint::Setup(const progress::PointData& point) {
  levelType = point.Type();
  engine::Image& icon = *Get<engine::Image>();
  // at() throws if icons is too short for this type.
  icon.picture = icons.at(static_cast<size_t>(levelType));
  icon.SetNaturalSize();
  icon.Get<engine::Frame>()->SetAnchoredPosition(point.Place());
}

progress::PointData SelectToolPoint::Data() const {
  const engine::Vec2 place = Get<engine::Frame>()->AnchoredPosition();
  return {std::round(place.x), std::round(place.y), static_cast<int>(levelType)};
}

}  // namespace game::devtools
