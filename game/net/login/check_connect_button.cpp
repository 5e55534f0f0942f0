// Beside a button that needs the network: says so when there is none.
#include "engine/platform/device.h"
#include "engine/ui/button.h"
#include "game/net/login/login.h"

namespace game {

class CheckConnectBtnUI : public engine::Component {
 public:
  void Created() override { Get<engine::Button>()->onClick.Add(this, &CheckConnectBtnUI::CheckConnect); }
  void CheckConnect() {
    if (!engine::Device::Get().Online()) SayOffline();
  }
};
DESCRIBE(CheckConnectBtnUI);

}  // namespace game
