/*
 * Shows single tips and notices in a bubble at the top bar, and all tips in a large panel. Both
 * use tipRect and differ in its height and in the canvas group that is visible, so each path first
 * hides the other's group. Routines time the bubble: one closes it after three seconds, another
 * holds back the next for five minutes. The panel locks the back stack while it is open. ResetTip
 * returns the views to rest and frees the lock, at creation and whenever a scene is left.
 */
#include "game/ui/kit/top_bar/top_bar.h"

#include "engine/draw/screen.h"
#include "game/app/progress.h"
#include "game/core/ui/ui_extension.h"
#include "game/state/rewards/shop_choice.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::kit {

using TopBarTipManager::Tip;

namespace {
engine::Scoped<engine::Block> topBarBlock(engine::Scope::App);
engine::Scoped<Ref<TopBarControl>> newestTopBar(engine::Scope::App);

// The ease overshoots, but a frame can't be lower than nothing.
engine::Tween TweenHeight(Frame& frame, float to, float seconds) {
  static const engine::Property<Frame, float> kHeight{
      "height", [](Frame& of) { return of.Height(); },
      [](Frame& of, float high) { of.SetHeight(std::max(0.f, high)); }};
  return std::move(engine::Tween(frame).To(kHeight, to, seconds).Ease(engine::Ease::InOutBack));
}
}  // namespace

engine::Block& PreventClickTopBar() { return *topBarBlock; }

Ref<TopBarControl> TopBarControl::Instance() { return *newestTopBar; }

void TopBarControl::Created() {
  *newestTopBar = this;
  engine::App().scenes.leaving.Add(this, &TopBarControl::ResetTip);
  ResetTip();
}

void TopBarControl::Start() {
  if (greets) After(1, &TopBarControl::ShowTopBarTipAndNotice);
}

void TopBarControl::LateUpdate() {
  // The wide plate is for all tips; one tip has a narrow one, which leaves the screen's side buttons free.
  tipRect->Get<engine::Image>()->color.a = tipCg->alpha > 0 ? 0 : std::min(1.f, tipRect->Height() / 60);
  // The rest runs only when the block has changed, so what others do to the group in between isn't
  // overwritten in each frame.
  if (isPrevented == PreventClickTopBar().On()) return;
  isPrevented = !isPrevented;
  UIExtension::ShowCanvasNotGob(canvasGroup.Get());
  if (!isPrevented) return;
  canvasGroup->Show(false);
  // A blocked bar stays faintly visible.
  canvasGroup->alpha = 0.1f;
}

void TopBarControl::SetCG(bool show) { UIExtension::SetCanvasGroup(canvasGroup.Get(), show); }

void TopBarControl::ResetTip() {
  // Comes first, since a tween that is still running would change the height again after it is set
  // to 0.
  engine::TweensOf(*tipRect).End();
  tipRect->SetHeight(0);
  UIExtension::HideImmedialyCanvas(tipCg.Get());
  UIExtension::HideImmedialyCanvas(bigTipCg.Get(), true);
  bigBlack->SetActive(false);
  backLock.End();
}

// --- The bubble ---

void TopBarControl::ShowTopBarTipAndNotice() {
  constexpr int kLastBeginnersLevel = 5, kTipsInHundred = 71;
  // Levels 1 to 5 show no bubble. The lock is held while all tips are open, and a bubble would
  // then shrink their panel.
  if (CampaignProgress::Get().Next() <= kLastBeginnersLevel || backLock) return;
  UIExtension::HideImmedialyCanvas(bigTipCg.Get(), true);
  if (allowShowTip) {
    // Below(100) gives 0 to 99, so 0 to 70 choose a tip and 71 to 99 a notice.
    const bool isTip = engine::App().showRandom.Below(100) < kTipsInHundred;
    if (const std::optional<Tip> tip =
            isTip ? TopBarTipManager::GetTipString() : TopBarTipManager::GetNoticeString())
      ShowInBubble(*tip);
  }
  Run(CloseSoon());
}

void TopBarControl::ShowInBubble(const Tip& tip) {
  go = tip.go;
  tipTxt->SetText(tip.text);
  tipImg->picture = IconOf(tip);
  // Without a picture the image is hidden, and the text stands alone.
  tipImg->object->SetActive(static_cast<bool>(tipImg->picture));
  fakeGoBtn->SetActive(go != TipGoType::None);
  DoTipAnim(true);
  Run(Pause());
}

engine::PictureRef TopBarControl::IconOf(const Tip& tip) const {
  // For a notice the index is a place in noticeIcons, and one beyond its end gives no picture. For
  // a tip it is looked up in the lists of tipIcons, where the first match wins.
  if (tip.go != TipGoType::None)
    return tip.index < std::ssize(noticeIcons) ? noticeIcons[tip.index] : engine::PictureRef();
  for (const TipIcon& icon : tipIcons) {
    if (std::ranges::count(icon.tips, tip.index)) return icon.picture;
  }
  return {};
}

engine::Routine TopBarControl::CloseSoon() {
  co_await engine::Seconds(3);
  DoTipAnim(false);
}

engine::Routine TopBarControl::Pause() {
  // If StopRoutines comes during the wait, this stays false. That is how touching a tip away
  // silences the bar.
  allowShowTip = false;
  co_await engine::Seconds(300);
  allowShowTip = true;
}

void TopBarControl::OnGoBtnClick() {
  DoTipAnim(false);
  CanvasPopup& popups = *CanvasPopup::instance();
  switch (go) {
    case TipGoType::None:
      return StopRoutines();  // whoever touches a tip away gets no more from this bar
    case TipGoType::Chest:
      return void(popups.Show("ShowDialogIAP", rewards::ShopChoice{rewards::ShopChoice::kChests}));
    case TipGoType::Spin:
      return void(popups.Show("ShowSpinPopUp"));
    case TipGoType::DailyVideo:
      return void(popups.Show("ShowDialogRewardVideo"));
  }
}

void TopBarControl::DoTipAnim(bool open) {
  constexpr float kLine = 42;  // fits between the bar and what screens have below it
  TweenHeight(*tipRect, open ? kLine : 0, tipTweenTime);
  open ? UIExtension::ShowCanvas(tipCg.Get(), tipTweenTime)
       : UIExtension::HideCanvas(tipCg.Get(), tipTweenTime);
}

// --- All tips ---

// The tips lock the back stack, so a dialog that opens over them could never be closed.
static engine::Routine CloseUnderDialog(TopBarControl& bar) {
  // Counted when the tips open, so dialogs that were already there don't close them.
  const int dialogs = BackSystem::Instance()->getPopupAliveCount();
  while (bar.bigBlack->IsActive()) {
    // Closing turns bigBlack off, which also ends this loop.
    if (BackSystem::Instance()->getPopupAliveCount() > dialogs) bar.CloseBigTip();
    co_await engine::NextTick();
  }
}

void TopBarControl::ShowBigTip() {
  allNoticeTxt->SetText(TopBarTipManager::GetAllTipString());
  // CloseSoon may still be waiting from a bubble, and would shrink the panel, which uses the same
  // tipRect.
  StopRoutines();
  UIExtension::HideImmedialyCanvas(tipCg.Get());
  DoBigTipAnim(true);
}

void TopBarControl::DoBigTipAnim(bool open) {
  // Assigning an empty token gives the lock back.
  backLock = open ? BackSystem::Instance()->lock.Ask() : engine::Token();
  bigBlack->SetActive(open);
  // A screen 1100 high gives a panel of 600 and a scroll view of 500 within it.
  const float screen = engine::Screen::Get().Size().y, height = screen - screen / 2.2f;
  TweenHeight(*bigScrollview, open ? height - 100 : 0, 1);
  engine::Tween panel = TweenHeight(*tipRect, open ? height : 0, 1);
  if (open) {
    // The text appears only once the panel has its full height.
    panel.OnEnd(this, [this] { UIExtension::ShowCanvas(bigTipCg.Get(), 1); });
    // Must come after bigBlack is turned on, or the loop would end at once.
    Run(CloseUnderDialog(*this));
  } else {
    UIExtension::HideCanvas(bigTipCg.Get(), 1, 0, true);
  }
}

DESCRIBE(TopBarControl::TipIcon, picture, tips);
DESCRIBE(TopBarControl, canvasGroup, tipRect, bigScrollview, tipCg, bigTipCg, tipTxt, allNoticeTxt, tipImg,
         fakeGoBtn, bigBlack, tipTweenTime, tipIcons, noticeIcons, greets, ShowTopBarTipAndNotice,
         OnGoBtnClick, ShowBigTip, CloseBigTip, SetCG);

}  // namespace game::kit
