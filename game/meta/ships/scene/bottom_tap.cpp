/*
 * Moves the light along the tab bar, swaps the tabs' icons and chooses which bottom bar is
 * visible. Tabs count from 0 while the buttons start with the back button, so tab 0 belongs to
 * button 1.
 */
#include "game/meta/ships/scene/bottom_tap.h"

#include "game/core/ui/ui_extension.h"

namespace game::ships {

DESCRIBE(BottomTap, layer, btns, icons, offs, ons, Choose);
DESCRIBE(UpgradeBottomTap, bottoms, SetShowBottom, SetCG, InventoryClickEvent);

engine::Routine BottomTap::Arrange() {
  constexpr float kBackButton = 120;
  Light(0);
  // With a width of 720 and four buttons, each tab gets (720 - 120) / 3 = 200.
  layer->SetSize({(Get<engine::Frame>()->Width() - kBackButton) / (btns.size() - 1), kBackButton});
  // Choose reads the buttons' world positions, so the layout has to settle first.
  co_await engine::EndOfFrame();
  Choose(0);
}

void BottomTap::Choose(int tab) {
  const float x = btns.at(tab + 1)->Get<engine::Frame>()->WorldArea().Center().x;
  engine::Tween(layer->object).InWorld().MoveXTo(x, 0.15f).Ease(engine::Ease::Linear);
  Light(tab);
}

void BottomTap::Light(int tab) {
  for (int i = 0; i < std::ssize(icons); ++i) icons[i]->picture = i == tab ? ons[i] : offs[i];
}

void UpgradeBottomTap::SetShowBottom(BottomFor which) {
  bottomFor = which;
  for (int i = 0; i < std::ssize(bottoms); ++i)
    i == static_cast<int>(which) ? UIExtension::ShowCanvas(bottoms[i].Get())
                                 : UIExtension::HideCanvas(bottoms[i].Get());
}

void UpgradeBottomTap::SetCG(bool show) {
  engine::FadeGroup* bar = Get<engine::FadeGroup>();
  show ? UIExtension::ShowCanvas(bar) : UIExtension::HideCanvas(bar);
}

}  // namespace game::ships
