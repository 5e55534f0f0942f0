// Answers the try-now panel's button: the tried drones come back as hostile copies, as by an opponent's card.
#include "game/battle/drones/fleet/drone_hud.h"
#include "game/battle/versus/cards/card_effects.h"

namespace game::versus {
namespace {

// Translates the panel's copies into the same parameters that a card carries, so the hostile
// drones go through the ordinary card effect and need no path of their own.
class TryNowHostileDrones : public Component {
 public:
  using Panel = drones::UIInGameTryDroneSkills;
  Ref<PvpCardEffectControlSendHostileDrone> effectControlSendHostileDrone;

  void Start() override {
    for (Panel* panel : engine::Objects().FindAll<Panel>())
      panel->onSendHostileDrones.Add(this, &TryNowHostileDrones::Send);
  }

 private:
  void Send(const Panel::HostileDrones& copies) {
    CardParams params;
    const auto add = [&](drones::Side side, PvPCardParamType index, PvPCardParamType level) {
      using PvPCardEffectParamHandler::GetParamName;
      const int slot = static_cast<int>(side);
      // A negative index means no drone on that side, and both of its keys are left out. Indexes
      // {4, -1} with levels {12, 0} yield just the left index 4 and the left level 12.
      if (copies.droneIndex[slot] < 0) return;
      params[GetParamName(index)] = static_cast<float>(copies.droneIndex[slot]);
      params[GetParamName(level)] = static_cast<float>(copies.droneLevel[slot]);
    };
    add(drones::Side::Left, PvPCardParamType::DroneIndexLeft, PvPCardParamType::DroneLevelLeft);
    add(drones::Side::Right, PvPCardParamType::DroneIndexRight, PvPCardParamType::DroneLevelRight);
    // The map is a local handed over by address, so the pointer is good only until Send returns.
    effectControlSendHostileDrone->StartApplyEffect({}, &params);
  }
};
DESCRIBE(TryNowHostileDrones, effectControlSendHostileDrone);

}  // namespace
}  // namespace game::versus
