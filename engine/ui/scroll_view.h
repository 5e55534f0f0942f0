// A scroll view. Its frame is the viewport, which a Mask on the same object may clip.
//
// It moves its content only after a finger, a Scroll call or a change of size, so that code may tween the
// content's place as well. It runs in real time, since popups scroll in a pause.
#pragma once

#include "engine/ui/frame.h"
#include "engine/ui/touch.h"

namespace engine {

class ScrollView : public Component, public Touchable {
 public:
  using Requires = Frame;
  Ref<Frame> content;
  bool horizontal = false, vertical = true;
  bool scrolls = true;  // false: fingers don't move it
  bool snaps = false;   // comes to rest at whole pages
  Vec2 page;            // page size; 0: the viewport's size
  Event<> onScroll;     // the content has moved
  Event<> onDragEnd;
  Event<int> onPage;  // the nearest page has changed

  Vec2 velocity;  // of the content, in interface units a second; may be written
  void Stop();

  // The scroll offset from the start, and its maximum.
  Vec2 Scrolled();
  Vec2 Furthest();
  void ScrollTo(Vec2 scrolled, bool atOnce = false);
  int Page() const { return shownPage; }
  int PageCount();
  void ShowPage(int number);  // animated

  void SetScrolls(bool on) { scrolls = on; }

  void Enabled() override;
  void Disabled() override;
  void Update() override;
  bool Grasped(const Touch&) override;
  bool TakesDrag(Vec2 way) override;
  void DragBegan(const Touch&) override;
  void Dragged(const Touch& touch) override;
  void DragEnded(const Touch&) override;
  bool Wheeled(Vec2 notches) override;

 private:
  enum class Moves { No, Dragged, Coasts, Travels };
  Vec2 PageStep();
  Vec2 PageAt(Vec2 scrolled);
  int NumberOf(Vec2 page) const { return static_cast<int>(std::lround(horizontal ? page.x : page.y)); }
  Vec2 Legal(Vec2 scrolled);
  void Put(Vec2 scrolled);
  void LookAround();

  Moves moves = Moves::No;
  Vec2 pulled, target,
      last;    // Scroll offsets: the finger's without edge resistance, the destination, and the last tick's.
  Vec2 began;  // the page where the drag began
  int shownPage = 0;
};

}  // namespace engine
