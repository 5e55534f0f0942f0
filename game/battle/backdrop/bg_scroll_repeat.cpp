// An image of the interface whose picture scrolls along with the background. Its material is "scroll".
#include "game/battle/backdrop/bg_manager.h"
#include "game/battle/backdrop/sky.h"
#include "game/fx/looks/colors.h"

namespace game {

class UIBgScrollRepeat : public ScrollsWithSky {
 public:
  engine::Vec2 direction;  // pictures in a tick, at speed 1

  void Update() override {
    offset += direction * (speed * BGManager::SpeedMultCommon());
    SetPictureOffset(*Get<engine::Drawer>(), offset);
  }

 private:
  engine::Vec2 offset;
};
DESCRIBE(UIBgScrollRepeat, direction);

}  // namespace game
