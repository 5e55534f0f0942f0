// A point in a draft of the campaign map, which can be dragged.
#pragma once

#include "engine/ui/image.h"
#include "game/devtools/levels/moved_by_finger.h"
#include "game/state/progress/campaign/map_data.h"

namespace game::progress {
ENUM_NAMES(LevelType, Normal, MiniBoss, Boss, BlackHole, DailyChallenge);
}

namespace game::devtools {

class SelectToolPoint : public MovedByFinger {
 public:
  progress::LevelType levelType = progress::LevelType::Normal;
  std::vector<engine::PictureRef> icons;  // one for every type

  void Setup(const progress::PointData& point);
  progress::PointData Data() const;

  void Start() override { Setup(Data()); }
};

}  // namespace game::devtools
