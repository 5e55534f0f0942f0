// Captain 23's electric balls and the lightning between them.
#pragma once

#include "engine/collision/collider.h"
#include "engine/draw/line.h"

namespace game::captains {

// Lightning that stays between two objects.
class LineElectricCaptain23 : public engine::Component {
 public:
  engine::Ref<engine::EdgeCollider> edgeCollider2D;
  std::vector<engine::Ref<engine::Line>> lineRenderers;  // one over the other; each scrolls by itself

  void AddLinePos(std::array<engine::Ref<engine::SceneObject>, 2> ends);
  void Update() override;

 private:
  std::array<engine::Ref<engine::SceneObject>, 2> v;
};

}  // namespace game::captains
