// The bar above the menus: "kit/top_bar". Its counters look after themselves; this shows a tip or a notice in
// a bubble under it, and the panel with all tips.
#pragma once

#include "engine/event/token.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/ui/kit/top_bar/tips.h"

namespace game::kit {

// While anybody holds a token of it, the bar is faint and takes no touches.
engine::Block& PreventClickTopBar();

class TopBarControl : public engine::Component {
 public:
  struct TipIcon {
    engine::PictureRef picture;
    std::vector<int> tips;
  };

  engine::Ref<engine::FadeGroup> canvasGroup;  // the whole bar
  engine::Ref<engine::Frame> tipRect, bigScrollview;
  engine::Ref<engine::FadeGroup> tipCg, bigTipCg;  // what the bubble shows: one tip, or all
  engine::Ref<engine::Label> tipTxt, allNoticeTxt;
  engine::Ref<engine::Image> tipImg;
  engine::Ref<engine::SceneObject> fakeGoBtn, bigBlack;
  float tipTweenTime = 0.75f;
  std::vector<TipIcon> tipIcons;
  std::vector<engine::PictureRef> noticeIcons;
  bool greets = true;  // with a tip or a notice, a second after its start

  static engine::Ref<TopBarControl> Instance();  // the newest; none in a scene without a bar

  void ShowTopBarTipAndNotice();  // at most one in five minutes, and none to beginners
  void OnGoBtnClick();
  void ShowBigTip();
  void CloseBigTip() { DoBigTipAnim(false); }
  void ResetTip();
  void DoTipAnim(bool open);
  void DoBigTipAnim(bool open);
  void SetCG(bool show);

  void Created() override;
  void Start() override;
  void LateUpdate() override;

 private:
  void ShowInBubble(const TopBarTipManager::Tip& tip);
  engine::PictureRef IconOf(const TopBarTipManager::Tip& tip) const;
  engine::Routine CloseSoon();
  engine::Routine Pause();

  TipGoType go = TipGoType::None;
  bool allowShowTip = true, isPrevented = false;
  engine::Token backLock;
};

}  // namespace game::kit
