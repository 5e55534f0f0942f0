// The tab bar at the screen's foot: a back button, then tabs under a light that slides to the chosen one.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "engine/value/enum_names.h"

namespace game::ships {

class BottomTap : public engine::Component {
 public:
  engine::Ref<engine::Frame> layer;               // the light
  std::vector<engine::Ref<engine::Button>> btns;  // the first is no tab
  std::vector<engine::Ref<engine::Image>> icons;  // by tab
  std::vector<engine::PictureRef> offs, ons;

  void Choose(int tab);  // the light and the icons; it opens nothing
  void Start() override { Run(Arrange()); }

 private:
  engine::Routine Arrange();
  void Light(int tab);
};

enum class BottomFor { Main, Fusion, Recycling, Renew, MergeStone };
ENUM_NAMES(BottomFor, Main, Fusion, Recycling, Renew, MergeStone);

// The hangar's, which the crafting screens may swap for a bar of their own.
class UpgradeBottomTap : public BottomTap {
 public:
  std::vector<engine::Ref<engine::FadeGroup>> bottoms;  // by BottomFor
  BottomFor bottomFor = BottomFor::Main;

  void SetShowBottom(BottomFor which);
  void SetCG(bool show);
  void InventoryClickEvent() { Choose(1); }
  const std::vector<engine::Ref<engine::Button>>& GetBtns() const { return btns; }
};

}  // namespace game::ships
