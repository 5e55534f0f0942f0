// A level's point in a draft of the campaign map.
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/state/progress/campaign/map_data.h"

namespace game::progress {
ENUM_NAMES(LevelType, Normal, MiniBoss, Boss, BlackHole, DailyChallenge);
}

namespace game::devtools {

using namespace engine;

class SelectToolPoint : public Component {
 public:
  progress::LevelType levelType = progress::LevelType::Normal;
  std::vector<PictureRef> icons;  // one for every type

  void Setup(Vec2 pos, progress::LevelType type) {
    levelType = type;
    levelIcon->picture = icons.at(static_cast<size_t>(type));
    levelIcon->SetNaturalSize();
    Get<Frame>()->SetAnchoredPosition(pos);
  }
  void Created() override { levelIcon = Get<Image>(); }
  void Start() override { Setup(Get<Frame>()->AnchoredPosition(), levelType); }

 private:
  Ref<Image> levelIcon;
};
DESCRIBE(SelectToolPoint, levelType, icons);

}  // namespace game::devtools
