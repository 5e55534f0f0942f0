// One in each scene: asks the device for 60 pictures a second.
#include "engine/platform/device.h"
#include "game/core/singletons.h"

namespace game {

class ScreenEdgeBox : public OSingeton<ScreenEdgeBox> {
 public:
  void Start() override { engine::Device::Get().picturesASecond = 60; }
};
DESCRIBE(ScreenEdgeBox);

}  // namespace game
