// The home screen's bar of five tabs: assets/templates/chapter/home.json. The tabs' panels lie on one strip,
// which slides by one width at each change. All panels stay active; they hear evtChangeTabHome.
#pragma once

#include "engine/tween/tween.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/state/chapter/chapter_hubs.h"

namespace game::chapter {

struct TabButtonHome {
  engine::Ref<engine::SceneObject> button;  // a "chapter/parts/tab_button"
  engine::PictureRef sprOn, sprOff;
  engine::Ref<engine::Frame> rect;  // its panel

  void SetIcon(bool isCurrent) const;
  void BlockRaycast(bool isShown) const { rect->Get<engine::FadeGroup>()->Show(isShown); }
};

class ChapterHomeTabUI : public engine::Component {
 public:
  std::vector<TabButtonHome> tabButtonHomes;
  engine::Ref<engine::Frame> rectTabParent;  // the strip

  void SelectTab(int nexTabIndex);
  void SetBadge(int tab, bool on) const;  // something waits there

  void Start() override;

 private:
  engine::Routine Open(bool wasRunDamaged);
  void onComplete();
  static bool IsLocked(int tab);

  int currentTabIndex = kHomeTab;
  engine::Vec2 initRectPosition{-1440, 0};  // where the strip is going
  engine::Vec2 initTabPosition{1800, 0};    // the place on the strip that is on the screen then
};

}  // namespace game::chapter
