// The page of shaders.
#include "engine/draw/properties.h"

namespace game {

using namespace engine;

// Moves one property of the drawer's material up and down.
class MaterialSweep : public Component {
 public:
  std::string property;
  float from = 0, to = 1, seconds = 1;

  void Start() override {
    Tween(Get<Drawer>())
        .To(MaterialFloat(property), to, seconds)
        .From(from)
        .Ease(Ease::InOutSine)
        .BackAndForth();
  }
};
DESCRIBE(MaterialSweep, property, from, to, seconds);

}  // namespace game
