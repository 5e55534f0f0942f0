// Shows groups of a screen one after another, each dropping into its place, and hides them again.
#pragma once

#include "engine/ui/fade_group.h"

namespace game {

class UIAppear : public engine::Component {
 public:
  std::vector<engine::Ref<engine::FadeGroup>> cvasComponent;  // in the order in which they come

  // `center` is called when half of them have begun to come, or a third to go.
  void onIn(engine::Callback<> center = {}, engine::Callback<> complete = {});
  void onIn(int index, engine::Callback<> center = {},
            engine::Callback<> complete = {});                // only this one drops
  void onOut(bool isActive, engine::Callback<> center = {});  // one by one if `isActive`, else at once

 private:
  void RememberPlaces();
  void Lift(size_t index);
  engine::Routine ComeIn(engine::Callback<> center, engine::Callback<> complete);
  engine::Routine GoOut(bool oneByOne, engine::Callback<> center);

  std::vector<engine::Vec2> originalPositions;
};

}  // namespace game
