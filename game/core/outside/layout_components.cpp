/*
 * Fits frames, grids and scales to the screen or to neighboring frames, and shows which button or
 * tab is chosen. Some components compute once when created or started, so a later change of the
 * screen does not reach them. Others poll through a shared base class, or react when their frame
 * is resized. The tab classes change when something calls them.
 */
#include "game/core/outside/layout_components.h"

#include "engine/draw/screen.h"
#include "game/core/ui/ui_extension.h"

namespace game {

namespace {
Vec2 ScreenSize() {
  const engine::Screen& screen = engine::Screen::Get();
  return Vec2(screen.Width(), screen.Height());
}
}  // namespace

void KtDynamicBtn::Entered(const engine::Touch&) {
  // Each axis takes its sign from the original scale: -1 becomes -1.08 at the default rate.
  object->SetScale({std::copysign(saleRate, originScale.x), std::copysign(saleRate, originScale.y), 1});
}
DESCRIBE(KtDynamicBtn, saleRate);

void LooksAround::Update() {
  if (engine::Time().tick % 10 == 0) Look();
}

void KtGridLayerUIExtension::Look() {
  engine::Grid& grid = *Get<engine::Grid>();
  int active = 0;
  for (const engine::SceneObject* child : object->Children()) active += child->IsActive();
  // With the default of 5, four active children align at 0 and five at 0.5; inactive ones do not
  // count.
  const engine::Anchors align = engine::Anchors::At({active >= minNumber ? 0.5f : 0, 1});
  // Without this return the frame would be marked as changed at each look.
  if (grid.align == align) return;
  grid.align = align;
  Get<Frame>()->Changed();
}
DESCRIBE(KtGridLayerUIExtension, minNumber);

void KtHeightOtherRectByMainRect::Start() {
  // Read before `Fit` is registered, because `Fit` overwrites the height that serves as the limit.
  maxHeightOtherRect = otherHeight->SizeBeyondAnchors().y;
  Get<Frame>()->resized.Add(this, &KtHeightOtherRectByMainRect::Fit);
}
void KtHeightOtherRectByMainRect::Fit() {
  const float own = Get<Frame>()->SizeBeyondAnchors().y;
  // With a limit of 300 and an offset of 20, an own height of 200 gives 220; from 300 on the other
  // frame keeps its last height.
  if (own < maxHeightOtherRect)
    otherHeight->SetSizeBeyondAnchors({otherHeight->SizeBeyondAnchors().x, own + yOffset});
}
DESCRIBE(KtHeightOtherRectByMainRect, otherHeight, yOffset);

void KtSetGridUIByScreen::Start() {
  const Vec2 screen = ScreenSize();
  // Width and height scale separately: a cell of 100 x 100 made for 720 x 1280 becomes 150 x 200
  // on 1080 x 2560.
  layout->SetCell({cellSizeDefault.x * screen.x / screenSizeDefault.x,
                   cellSizeDefault.y * screen.y / screenSizeDefault.y});
}
DESCRIBE(KtSetGridUIByScreen, cellSizeDefault, screenSizeDefault, layout);

void KtSetGridUIByScreenRatio::Created() {
  const Vec2 screen = ScreenSize();
  // The tolerance absorbs odd pixel counts. 1080 x 1920 gives 0.5625 and the first size, 1080 x
  // 2160 gives 0.5 and the second, 1080 x 2340 gives about 0.46 and the last.
  const auto isAbout = [ratio = screen.x / screen.y](float other) { return std::abs(ratio - other) < 0.01f; };
  const float size = isAbout(9 / 16.f) ? sizeDefault1 : isAbout(1 / 2.f) ? sizeDefault2 : sizeDefaultOther;
  Get<engine::Grid>()->SetCell({size, size});
}
DESCRIBE(KtSetGridUIByScreenRatio, sizeDefault1, sizeDefault2, sizeDefaultOther);

void KtSetHeightByOtherUI::Look() {
  Frame& frame = *Get<Frame>();
  frame.SetSizeBeyondAnchors({frame.SizeBeyondAnchors().x, heightDefault + otherRect->Height() * mutiply});
}
DESCRIBE(KtSetHeightByOtherUI, otherRect, heightDefault, mutiply);

void KtSetOffsetRectByParentAndHeight::Look() {
  constexpr float kGap = 75;
  Frame& frame = *Get<Frame>();
  // A height of 100 and an offset of 0 give -125; a taller frame moves further down.
  frame.SetAnchoredPosition({offset.x, offset.y - frame.Height() / 2 - kGap});
}
DESCRIBE(KtSetOffsetRectByParentAndHeight, offset);

void KtSetScaleByScreenSize::Start() {
  const Vec2 screen = ScreenSize();
  object->SetScale(object->Scale() * (scale * screen.x / screen.y));
}
DESCRIBE(KtSetScaleByScreenSize, scale);

DESCRIBE(KtShowOnAppleDevice);

void KtTabUI::SetActive(bool isActive) {
  // Set before the event is raised, so that listeners already read the new state.
  IsActive = isActive;
  (isActive ? OnActiveEvent : OnDeactiveEvent).Raise();
}
DESCRIBE(KtTabUI, OnActiveEvent, OnDeactiveEvent, SetActive);

void KtBtnGroupDynamicSize::ActionABtn(int tabIndex) {
  constexpr float kSeconds = 0.25f;
  if (tabIndex == tabCurrent) return;
  tabCurrent = tabIndex;
  // `btnRects` sets the count, so `texts` and `btnImgs` need at least as many entries, in the same
  // order.
  for (int i = 0; i < static_cast<int>(btnRects.size()); ++i) {
    const bool chosen = i == tabIndex;
    engine::Tween(btnRects[i]).To(engine::kSize, {chosen ? maxWidthBtn : minWidthBtn, height}, kSeconds);
    UITextExtension::TweenFontSize(*texts[i], chosen ? maxTextSize : minTextSize, kSeconds);
    btnImgs[i]->picture = btnSprites[chosen ? 0 : 1];
    btnImgs[i]->color = btnColors[chosen ? 0 : 1];
  }
}
DESCRIBE(KtBtnGroupDynamicSize, btnRects, texts, btnImgs, btnSprites, btnColors, maxWidthBtn, minWidthBtn,
         height, maxTextSize, minTextSize, ActionABtn);

}  // namespace game
