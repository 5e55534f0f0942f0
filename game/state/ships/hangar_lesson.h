// The lesson that leads a new player into the hangar after stage 4, to an upgrade and his first equipment.
// Once due, it is given when a stage is won or the hangar is opened, until he has been through it.
//
//   if (HangarLesson::Begin()) PointAt(*upgradeButton);       KtEventConfigs knows its steps
#pragma once

#include "engine/object/component.h"

namespace game::ships {

class HangarLesson : public engine::Component {
 public:
  static bool Begin();  // false if none is due, or it can't be given now
  static void SetGiven();

  void Created() override;
};

}  // namespace game::ships
