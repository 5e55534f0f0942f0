/*
 * Moves a content frame behind a window by drag, coasting, wheel or travel to a target. Scrolled
 * derives the distance from where the frames really are and Put writes a new one back, so a move
 * made by other code is simply taken over. In each tick Update acts on `moves`: it measures the
 * speed of a drag, or steps a travel or coast and puts the result. LookAround runs last, because
 * it overwrites `last`, which the drag's speed is measured from.
 */
#include "engine/ui/scroll_view.h"

#include "engine/time/clock.h"

namespace engine {

DESCRIBE(ScrollView, content, horizontal, vertical, scrolls, snaps, page, onScroll, onDragEnd, onPage, Stop,
         SetScrolls, ShowPage);

namespace {

constexpr float kCoastsOn = 0.08f;    // what is left of the speed after a second
constexpr float kFlick = 250;         // units a second that turn a page
constexpr float kAtRest = 8;          // slower is standing
constexpr float kArrived = 0.5f;      // nearer is there
constexpr float kTravelTime = 0.11f;  // about a third of the time until it is there
constexpr float kNotch = 160;         // units for a notch of the mouse wheel, unless it turns pages

// A critically damped spring.
float Approach(float from, float to, float& velocity) {
  const float omega = 2 / kTravelTime, x = omega * Clock::kTick;
  // Approximates exp(-x). The caller's velocity is changed in place and must point the same way as
  // from and to.
  const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  const float way = from - to, pull = (velocity + omega * way) * Clock::kTick;
  velocity = (velocity - omega * pull) * decay;
  return to + (way + pull) * decay;
}

// Beyond an edge the content follows more and more slowly.
float Resisted(float beyond, float window) {
  // Stays below the window's size: 200 beyond the edge of a window of 400 shows as about 86. The
  // early 0 avoids 0 / 0 in an empty window.
  return beyond == 0 ? 0 : std::copysign((1 - 1 / (std::abs(beyond) * 0.55f / window + 1)) * window, beyond);
}

}  // namespace

// --- Where the content is. Scrolled counts to the right and down, as one reads. ---

Vec2 ScrollView::Scrolled() {
  const Rect window = Get<Frame>()->Area(), all = content->Area();
  const Vec3 place = content->object->Position() * 100;
  const Vec3 scale = content->object->Scale();
  // Compares left edges and top edges: a window starting at -200 over content starting at -260 is
  // scrolled by 60.
  return {window.x - (place.x + all.x * scale.x), place.y + all.Max().y * scale.y - window.Max().y};
}

Vec2 ScrollView::Furthest() {
  const Vec2 window = Get<Frame>()->Size();
  const Vec3 scale = content->object->Scale();
  const Vec2 all = content->Size() * scale.XY();
  // Content smaller than the window gives 0, which holds it at the left and top.
  return {std::max(0.f, all.x - window.x), std::max(0.f, all.y - window.y)};
}

Vec2 ScrollView::Legal(Vec2 scrolled) {
  const Vec2 furthest = Furthest();
  return {std::clamp(scrolled.x, 0.f, furthest.x), std::clamp(scrolled.y, 0.f, furthest.y)};
}

void ScrollView::Put(Vec2 scrolled) {
  const Vec2 by = scrolled - Scrolled();
  // Frames count y upwards, so the signs differ: scrolling on by 50 lowers the anchored x by 50
  // but raises y by 50.
  content->SetAnchoredPosition(content->AnchoredPosition() +
                               Vec2{horizontal ? -by.x : 0, vertical ? by.y : 0});
}

// --- Pages ---

Vec2 ScrollView::PageStep() {
  const Vec2 window = Get<Frame>()->Size();
  // The minimum of 1 keeps PageAt from dividing by 0 while the window has no size.
  return {page.x > 0 ? page.x : std::max(1.f, window.x), page.y > 0 ? page.y : std::max(1.f, window.y)};
}
Vec2 ScrollView::PageAt(Vec2 scrolled) {
  const Vec2 step = PageStep();
  return {std::round(scrolled.x / step.x), std::round(scrolled.y / step.y)};
}
// A window of 400 over 1200 of content scrolls to 800 at most, which is page 2 counted from 0, so
// there are 3.
int ScrollView::PageCount() { return NumberOf(PageAt(Furthest())) + 1; }
void ScrollView::ShowPage(int number) {
  const float to = static_cast<float>(number);
  ScrollTo(PageStep() * Vec2{horizontal ? to : 0, horizontal ? 0 : to});
}

// --- What moves it ---

void ScrollView::Stop() { velocity = {}, moves = Moves::No; }

void ScrollView::ScrollTo(Vec2 scrolled, bool atOnce) {
  target = Legal(scrolled);
  velocity = {};
  moves = atOnce ? Moves::No : Moves::Travels;
  if (atOnce) Put(target);
}

void ScrollView::Enabled() {
  if (!content) return;
  for (Frame* frame : {Get<Frame>(), content.Get()})
    frame->resized.Add(this, [this] {
      // ScrollTo clamps its goal, so passing the present place travels to the nearest edge.
      if (moves == Moves::No && Scrolled() != Legal(Scrolled())) ScrollTo(Scrolled());
    });
}
void ScrollView::Disabled() {
  Get<Frame>()->resized.RemoveOwner(this);
  if (content) content->resized.RemoveOwner(this);
  // No more ticks will finish the movement, so a travel jumps to its target and anything else to
  // within the edges.
  if (moves != Moves::No && content) Put(Legal(moves == Moves::Travels ? target : Scrolled()));
  Stop();
}

bool ScrollView::Grasped(const Touch&) {
  // Has to be read before Stop clears the velocity.
  const bool wasFast = moves != Moves::No && Length(velocity) > kFlick;
  if (scrolls && moves != Moves::No) Stop();
  return scrolls && wasFast;
}

bool ScrollView::TakesDrag(Vec2 way) {
  if (!scrolls || !content) return false;
  return std::abs(way.x) > std::abs(way.y) ? horizontal : vertical;
}

void ScrollView::DragBegan(const Touch&) {
  moves = Moves::Dragged;
  velocity = {};
  // `pulled` follows the finger without resistance; starting each step from the resisted place
  // would apply the resistance again and again.
  pulled = last = Scrolled();
  began = PageAt(pulled);
}

void ScrollView::Dragged(const Touch& touch) {
  const Vec3 scale = object->WorldScale();
  pulled += Vec2{-touch.moved.x / scale.x, touch.moved.y / scale.y} * 100;
  const Vec2 legal = Legal(pulled), window = Get<Frame>()->Size(), beyond = pulled - legal;
  Put(legal + Vec2{Resisted(beyond.x, window.x), Resisted(beyond.y, window.y)});
}

void ScrollView::DragEnded(const Touch&) {
  moves = Moves::Coasts;
  if (snaps) {
    // A flick goes one page on, a slow drag to the nearest.
    Vec2 to = PageAt(Scrolled());
    // Velocity is the content's, so moving left at -600 adds a page. If the drag already reached
    // another page, the flick adds none.
    if (std::abs(velocity.x) > kFlick && to.x == began.x) to.x -= std::copysign(1.f, velocity.x);
    if (std::abs(velocity.y) > kFlick && to.y == began.y) to.y += std::copysign(1.f, velocity.y);
    const Vec2 speed = velocity;
    ScrollTo(to * PageStep());
    // ScrollTo cleared the speed; with it restored, the spring takes over at the finger's pace.
    velocity = speed;
  }
  onDragEnd.Raise();
}

bool ScrollView::Wheeled(Vec2 notches) {
  if (!scrolls || !content) return false;
  const Vec2 furthest = Furthest();
  const bool goes = notches.x != 0 ? horizontal && furthest.x > 0 : vertical && furthest.y > 0;
  if (!goes || moves == Moves::Dragged) return goes;
  // Starting from the target lets quick notches add up: two from 0 aim at 320, however far the
  // first has come.
  const Vec2 from = moves == Moves::Travels ? target : Scrolled(), speed = velocity;
  const bool hasPages = snaps || page != Vec2{};
  const Vec2 to = Legal(hasPages ? (PageAt(from) + notches) * PageStep() : from + notches * kNotch);
  if (Dot(to - from, notches) < kArrived) {  // at its end: the page around it goes on
    for (const SceneObject* at = object->Parent(); at; at = at->Parent()) {
      ScrollView* around = at->Get<ScrollView>();
      if (around && around->On() && around->Wheeled(notches)) break;
    }
    return true;
  }
  ScrollTo(to);
  velocity = speed;
  return true;
}

void ScrollView::Update() {
  if (!content) return;
  if (moves == Moves::No && velocity != Vec2{}) moves = Moves::Coasts;  // somebody gave it a push
  const Vec2 at = Scrolled();
  if (moves == Moves::Dragged) {
    const Vec2 way = at - last;
    // Blends in 35% of this tick's speed, so that one uneven tick doesn't decide a flick.
    velocity = Lerp(velocity, Vec2{-way.x, way.y} / Clock::kTick, 0.35f);
  } else if (moves != Moves::No) {
    const Vec2 goal = moves == Moves::Travels ? target : Legal(at);
    Vec2 speed{-velocity.x, velocity.y}, now = at;
    for (float Vec2::*axis : {&Vec2::x, &Vec2::y}) {
      // A coast inside the edges has its goal where it is and rolls freely; beyond an edge the
      // spring pulls it back.
      if (moves == Moves::Travels || goal.*axis != at.*axis) {
        now.*axis = Approach(at.*axis, goal.*axis, speed.*axis);
      } else {
        now.*axis += speed.*axis * Clock::kTick;
        // The factors of one second multiply to kCoastsOn: a speed of 1000 falls to 80.
        speed.*axis *= std::pow(kCoastsOn, Clock::kTick);
      }
    }
    if (!horizontal) speed.x = 0, now.x = at.x;
    if (!vertical) speed.y = 0, now.y = at.y;
    velocity = {-speed.x, speed.y};
    // For a coast the end is its own place once inside the edges, so there only the speed decides
    // when it stops.
    const Vec2 end = moves == Moves::Travels ? target : Legal(now);
    const Vec2 left{horizontal ? end.x - now.x : 0, vertical ? end.y - now.y : 0};
    if (Length(velocity) < kAtRest && Length(left) < kArrived) {
      now = end;
      Stop();
    }
    Put(now);
  }
  LookAround();
}

// Whoever moved the content, listeners hear of it.
void ScrollView::LookAround() {
  const Vec2 at = Scrolled();
  if (at == last) return;
  last = at;
  onScroll.Raise();
  // Clamped first, so that pulling beyond an edge doesn't report a page that isn't there.
  const int now = NumberOf(PageAt(Legal(at)));
  if (now == shownPage) return;
  shownPage = now;
  onPage.Raise(now);
}

}  // namespace engine
