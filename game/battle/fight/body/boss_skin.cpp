// Lets a template's event change the skin of the skeleton beside it: Model:BossSkin.Wear("bare").
#include "engine/skeleton/skeleton.h"

namespace game::fight {
namespace {

class BossSkin : public engine::Component {
 public:
  void Wear(const std::string& skin) { Get<engine::Skeleton>()->SetSkin(engine::Name(skin)); }
};
DESCRIBE(BossSkin, Wear);

}  // namespace
}  // namespace game::fight
