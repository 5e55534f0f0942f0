/*
 * Separate widgets that share no state: they inset, scale, scroll, grey out, copy or page what
 * their fields point to. Those with buttons connect them once, in Created or Start, and the
 * sliding ones move in real time.
 */
#include "game/ui/popups/widgets/small_widgets.h"

#include "engine/draw/screen.h"
#include "engine/platform/device.h"
#include "engine/tween/tween.h"
#include "engine/ui/properties.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

using engine::Frame;
using engine::Tween;

engine::Routine NotchFix::Inset() {
  co_await engine::NextTick();
  co_await engine::Seconds(0.1f);
  const engine::Screen& screen = engine::Screen::Get();
  Frame& frame = *Get<Frame>();
  // The anchor is a share of the screen's height: 2200 usable of 2400 gives about 0.917. The zero
  // offset then lays the edge exactly on it.
  frame.SetAnchors({frame.anchors.min, {1, screen.SafeArea().height / screen.Size().y}});
  frame.SetOffsets(frame.LowerOffset(), {});
}
DESCRIBE(NotchFix);

void HorizontalSnapFocus::Created() { list = object->GetAbove<engine::ScrollView>(); }
void HorizontalSnapFocus::Update() {
  const float to = list->Page() == object->Index() ? scaleFocus : scaleUnfocus;
  // Each tick covers a share of what is left, so the change slows down towards its end: at speed
  // 0.1, from 0.5 to 2, the scale goes to 0.65, then 0.785.
  targetScale->SetScale(Lerp(targetScale->Scale(), engine::Vec3{to, to, to}, engine::Clamp01(speed)));
}
DESCRIBE(HorizontalSnapFocus, targetScale, speed, scaleFocus, scaleUnfocus);

// Counted from the place at creation, not the current one, so repeated calls don't add up: from 0,
// with a gap of 100, multiplier 3 gives 300 upwards.
void AutoScrollAtStart::SetPosition(int multiplier, bool scrollUp) {
  rect->SetAnchoredPosition({0, PlaceOf(multiplier, scrollUp)});
}
void AutoScrollAtStart::TweenPosition(int multiplier, bool scrollUp, float time) {
  Tween(rect).To(engine::kAnchoredY, PlaceOf(multiplier, scrollUp), time).InRealTime();
}
DESCRIBE(AutoScrollAtStart, rect, gapDistance);

void KtGrayScale::SetGrayScale(bool on) {
  for (const Ref<engine::Image>& image : targetUI) engine::GreyOut(*image->object, on);
}
DESCRIBE(KtGrayScale, targetUI, SetGrayScale);

void CopyToClipBoardButton::Created() {
  Get<engine::Button>()->onClick.Add(this, &CopyToClipBoardButton::Copy);
}
void CopyToClipBoardButton::Copy() {
  ToastManager::Show(engine::Texts::Of("kit-copied"));
  if (text) engine::Device::Get().SetClipboard(text->Words());
  // Comes second, so it overwrites what the label has just put there.
  if (inputField) engine::Device::Get().SetClipboard(inputField->text);
}
DESCRIBE(CopyToClipBoardButton, text, inputField);

void SetSSPopUp::Start() {
  Frame& canvas = *CanvasPopup::instance()->object->Get<Frame>();
  // Each cell is as large as the popup canvas, so moving by one width shows exactly the next
  // slide.
  gridLayoutGroup->SetCell(canvas.Size());
  width = canvas.Width();
  right->onClick.Add(this, [this] { Turn(1); });
  left->onClick.Add(this, [this] { Turn(-1); });
  ShowButtons();
}
void SetSSPopUp::Turn(int by) {
  // The move below is relative to where the content stands. A quick second press must therefore
  // finish the running slide first, or the slides would stay off by the rest of it.
  engine::TweensOf(*targetTween).Complete();
  currentSlideIndex += by;
  ShowButtons();
  Tween(targetTween).By(engine::kAnchoredX, -by * width, 0.25f).InRealTime();
}
void SetSSPopUp::ShowButtons() {
  // Turn doesn't check the index; hiding the buttons at the ends keeps it in range. With 4 slides,
  // right goes at index 3 and left at 0.
  right->object->SetActive(currentSlideIndex < slides - 1);
  left->object->SetActive(currentSlideIndex > 0);
}
DESCRIBE(SetSSPopUp, gridLayoutGroup, targetTween, right, left, slides);

}  // namespace game
