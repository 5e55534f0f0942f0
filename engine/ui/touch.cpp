/*
 * Turns raw finger and wheel input into calls on the Touchables of the object that was hit. Under
 * ranks the Catchers at a place; from the topmost, TouchablesFrom climbs the parents and gives a
 * chain, nearest first, which a finger keeps from coming down until it lifts. Press, drag and long
 * press are dealt out along that chain, while a second list, over, follows where the finger is
 * now. Since callbacks may change the list of fingers, handlers work on copies and look a finger
 * up again by its id.
 */
#include "engine/ui/touch.h"

#include "engine/collision/collider.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/object/game.h"
#include "engine/ui/canvas.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/mask.h"

namespace engine {

DESCRIBE(TouchEvents, drags, onPress, onRelease, onClick, onLongPress, onEnter, onLeave, onDragBegin, onDrag,
         onDragEnd);
DESCRIBE(TouchArea);

// --- Who is under the finger ---

Vec2 OnPlaneOf(const SceneObject& object, Vec2 screen) {
  const Canvas* canvas = nullptr;
  for (const SceneObject* at = &object; at; at = at->Parent()) {
    // No break here: the outermost canvas above the object decides on the camera.
    if (const Canvas* found = at->Get<Canvas>()) canvas = found;
  }
  const Camera* camera = canvas && canvas->camera ? canvas->camera.Get() : Camera::Main();
  if (camera) return camera->ScreenToPlane(screen, object.WorldPosition().z).XY();
  const float width = Screen::Exists() ? static_cast<float>(Screen::Get().Width()) : 720;
  // Without a camera the screen counts as 7.2 world units wide, with the origin in its middle: at
  // 1080 pixels, x = 1080 gives 540 * 7.2 / 1080 = 3.6.
  return (screen - Vec2{width, width / Camera::ScreenAspect()} / 2) * (7.2f / width);
}

namespace {

// The place in the last picture of what shows the object; -1 if nothing does.
int PictureOrder(const SceneObject& object) {
  int highest = -1;
  for (const Component* component : object.Components()) {
    const Drawer* drawer = const_cast<Component*>(component)->As<Drawer>();
    if (drawer && drawer->On()) highest = std::max(highest, drawer->PictureOrder());
  }
  return highest;
}
// An area without a picture lies right behind what is in it.
int AreaOrder(const SceneObject& object) {
  // The object's own picture decides; failing that, the lowest order found below it. Children at 5
  // and 8 give 5, and the picture at 5 still wins the tie in Under, because drawn hits sort before
  // areas.
  const int own = PictureOrder(object);
  if (own >= 0) return own;
  int lowest = -1;
  for (const SceneObject* child : object.Children()) {
    const int order = AreaOrder(*child);
    if (order >= 0 && (lowest < 0 || order < lowest)) lowest = order;
  }
  return lowest;
}

int DepthInTree(const SceneObject& object) { return object.Parent() ? DepthInTree(*object.Parent()) + 1 : 0; }

bool MasksShow(const SceneObject& object, Vec2 inWorld) {
  // Starts at the parent, so a mask doesn't clip touches on its own object.
  for (const SceneObject* at = object.Parent(); at; at = at->Parent()) {
    Mask* mask = at->Get<Mask>();
    if (mask && !mask->Shows(inWorld)) return false;
  }
  return true;
}

std::vector<Ref<Touchable>> TouchablesFrom(SceneObject* object) {
  std::vector<Ref<Touchable>> chain;
  for (; object; object = object->Parent()) {
    for (Component* component : object->Components()) {
      Touchable* touchable = component->As<Touchable>();
      if (touchable && component->On() && component->Started()) chain.push_back(touchable);
    }
  }
  return chain;
}

std::vector<Ref<Touchable>> TouchablesAt(Vec2 place) {
  const std::vector<SceneObject*> under = Touches::Get().Under(place);
  return under.empty() ? std::vector<Ref<Touchable>>() : TouchablesFrom(under.front());
}

bool IsOn(const Ref<Touchable>& touchable) {
  // Touchable is no Component, so the cast goes across to the other base of the same object.
  return touchable && dynamic_cast<const Component*>(touchable.Get())->On();
}

}  // namespace

std::vector<SceneObject*> Touches::Under(Vec2 place) const {
  struct Hit {
    int order;
    bool drawn;
    int depth;  // of two areas around the same pictures, the inner one is on top
    int id;
    SceneObject* object;
    bool operator<(const Hit& other) const {  // topmost first, then the oldest
      // The ids are swapped between the sides, so that the smaller id comes first while the other
      // keys sort from high to low.
      return std::tie(order, drawn, depth, other.id) > std::tie(other.order, other.drawn, other.depth, id);
    }
  };
  std::vector<Hit> hits;
  hits.reserve(8);
  Objects().Each<Catcher>([&](Catcher& catcher, Component& component) {
    SceneObject& object = *component.object;
    const Vec2 inWorld = OnPlaneOf(object, place);
    if (!component.On() || !catcher.Catches(inWorld) || !CatchesTouches(object) ||
        !MasksShow(object, inWorld)) {
      return;
    }
    const bool drawn = component.As<Drawer>() != nullptr;
    const int order = drawn ? PictureOrder(object) : AreaOrder(object);
    // A drawer with order -1 isn't shown and can't be hit. An area without any picture stays in
    // the list with -1, behind all that is drawn.
    if (order >= 0 || !drawn) hits.push_back({order, drawn, DepthInTree(object), component.Id(), &object});
  });
  std::sort(hits.begin(), hits.end());
  std::vector<SceneObject*> objects;
  objects.reserve(hits.size());
  for (const Hit& hit : hits) objects.push_back(hit.object);
  return objects;
}

bool Touches::IsOverInterface(Vec2 place) const {
  const std::vector<SceneObject*> under = Under(place);
  // Only the topmost hit counts: an object outside any canvas that lies over the interface gives
  // false.
  return !under.empty() && under.front()->GetAbove<Canvas>();
}

// --- What a finger does ---

Touches::Touches() {
  App().On(Phase::Touches, Callback<>(this, &Touches::Tick));
  Input& input = Input::Get();
  input.down.Add(this, [this](const engine::Finger& finger) { Down(finger.id, finger.Pixels()); });
  input.moved.Add(this, [this](const engine::Finger& finger) { Move(finger.id, finger.Pixels()); });
  input.up.Add(this, [this](const engine::Finger& finger) {
    finger.cancelled ? Cancel(finger.id) : Up(finger.id, finger.Pixels());
  });
  input.wheel.Add(this, &Touches::Wheel);
}

Touches::Finger* Touches::Find(int finger) {
  for (Finger& one : fingers) {
    if (one.id == finger) return &one;
  }
  return nullptr;
}

Touch Touches::For(const Finger& finger, Touchable& to) const {
  const SceneObject& object = *dynamic_cast<Component&>(to).object;
  Touch touch;
  touch.finger = finger.id;
  touch.screen = finger.place;
  touch.inWorld = OnPlaneOf(object, finger.place);
  // Measured from told, the place at the last Dragged, and not from the previous move. Both ends
  // are projected on the receiver's own plane.
  touch.moved = touch.inWorld - OnPlaneOf(object, finger.told);
  touch.from = OnPlaneOf(object, finger.began);
  touch.seconds = static_cast<float>(Time().realTime - finger.since);
  return touch;
}

void Touches::Tell(const Finger& finger, const Ref<Touchable>& to, const char* what,
                   void (Touchable::*call)(const Touch&)) {
  if (!IsOn(to)) return;
  const Touch touch = For(finger, *to);
  Guarded(dynamic_cast<Component*>(to.Get()), what, [&] { (*to.*call)(touch); });
}

bool Touches::Ask(const Finger& finger, const Ref<Touchable>& to, const char* what,
                  bool (Touchable::*call)(const Touch&)) {
  if (!IsOn(to)) return false;
  const Touch touch = For(finger, *to);
  bool answer = false;
  Guarded(dynamic_cast<Component*>(to.Get()), what, [&] { answer = (*to.*call)(touch); });
  return answer;
}

void Touches::Down(int finger, Vec2 place) {
  // Ends a touch that still has this id, so that no two entries share one.
  Cancel(finger);
  if (block.On()) return;
  const std::vector<SceneObject*> under = Under(place);
  Finger now;
  now.id = finger;
  now.began = now.place = now.told = place;
  now.since = Time().realTime;
  if (!under.empty()) now.chain = TouchablesFrom(under.front());
  bool taken = false;
  // The |= doesn't short-circuit: the whole chain hears of the finger, even after one has returned
  // true. A single true then leaves the touch without a press.
  for (const Ref<Touchable>& one : now.chain) taken |= Ask(now, one, "Grasped", &Touchable::Grasped);
  for (const Ref<Touchable>& one : now.chain) {
    if (!taken && !now.pressed && IsOn(one) && one->TakesPress()) now.pressed = one;
  }
  // Stored before Pressed is told, so that a callback can already find and cancel this finger. The
  // copy in now stays valid for the call.
  fingers.push_back(now);
  Tell(now, now.pressed, "Pressed", &Touchable::Pressed);
  if (Finger* still = Find(finger)) ToOver(*still, now.chain);
}

// Callbacks may begin, end or cancel touches, so that what is known of a finger is looked up after each.
void Touches::ToOver(Finger& finger, std::vector<Ref<Touchable>> now) {
  // The reference may dangle once a callback alters fingers, so over is set first and both loops
  // use only this copy and the list passed by value.
  const Finger before = finger;
  finger.over = now;
  const auto has = [](const std::vector<Ref<Touchable>>& list, const Ref<Touchable>& one) {
    return std::find(list.begin(), list.end(), one) != list.end();
  };
  for (const Ref<Touchable>& one : before.over) {
    if (!has(now, one)) Tell(before, one, "Left", &Touchable::Left);
  }
  for (const Ref<Touchable>& one : now) {
    if (!has(before.over, one)) Tell(before, one, "Entered", &Touchable::Entered);
  }
}

void Touches::Move(int id, Vec2 place) {
  Finger* finger = Find(id);
  if (!finger || finger->place == place) return;
  finger->place = place;
  ToOver(*finger, TouchablesAt(place));
  if (finger = Find(id); !finger) return;
  if (!finger->dragged) {
    const Vec2 way = place - finger->began;
    const float unit = Screen::Exists() ? Screen::Get().Width() / 720.f : 1;
    // The threshold grows with the screen: at 1080 pixels wide a unit is 1.5 pixels, so a drag
    // starts from 18.
    if (Length(way) < kDragFrom * unit) return;
    for (const Ref<Touchable>& one : finger->chain) {
      if (finger->dragged || !IsOn(one) || !one->TakesDrag(way)) continue;
      finger->dragged = one;
    }
    // Nobody wanted this direction. The press goes on, and the next move asks again with the whole
    // way from where the finger came down.
    if (!finger->dragged) return;
    const Finger now = *finger;
    // If the same component has both press and drag, it keeps the press: it will get Released at
    // the end, but no Clicked.
    if (now.pressed != now.dragged) {
      finger->pressed = nullptr;
      Tell(now, now.pressed, "Cancelled", &Touchable::Cancelled);
    }
    Tell(now, now.dragged, "DragBegan", &Touchable::DragBegan);
  }
  if (finger = Find(id); !finger) return;
  const Finger now = *finger;
  // The copy was taken just before, so Dragged still measures from the old told. The first Dragged
  // therefore covers the whole way since the finger came down.
  finger->told = place;
  Tell(now, now.dragged, "Dragged", &Touchable::Dragged);
}

void Touches::Up(int id, Vec2 place) {
  // The last stretch counts as a move first, and may itself begin a drag and so rule out the
  // click.
  Move(id, place);
  // Something may have come over the control while the finger rested on it.
  if (Finger* resting = Find(id)) ToOver(*resting, TouchablesAt(place));
  const Finger* found = Find(id);
  if (!found) return;
  const Finger finger = *found;
  // Removed before any callback, so that one which cancels or reuses this id can't end the same
  // touch twice. The calls below need only the copy.
  std::erase_if(fingers, [id](const Finger& one) { return one.id == id; });
  Tell(finger, finger.dragged, "DragEnded", &Touchable::DragEnded);
  Tell(finger, finger.pressed, "Released", &Touchable::Released);
  const bool isOn = std::find(finger.over.begin(), finger.over.end(), finger.pressed) != finger.over.end();
  if (isOn && !finger.dragged && !finger.answered) {
    // What a click opens covers the other controls only in the next picture.
    for (const Finger& other : std::vector<Finger>(fingers)) {
      if (other.pressed && !other.dragged) Cancel(other.id);
    }
    Tell(finger, finger.pressed, "Clicked", &Touchable::Clicked);
  }
  for (const Ref<Touchable>& one : finger.over) Tell(finger, one, "Left", &Touchable::Left);
}

void Touches::Cancel(int id) {
  const Finger* found = Find(id);
  if (!found) return;
  const Finger finger = *found;
  std::erase_if(fingers, [id](const Finger& one) { return one.id == id; });
  // A drag's owner gets the same DragEnded as after a normal lift; only the pressed one hears that
  // the touch was cancelled.
  Tell(finger, finger.pressed, "Cancelled", &Touchable::Cancelled);
  Tell(finger, finger.dragged, "DragEnded", &Touchable::DragEnded);
  for (const Ref<Touchable>& one : finger.over) Tell(finger, one, "Left", &Touchable::Left);
}

void Touches::Wheel(Vec2 place, int notches) {
  if (block.On()) return;
  const std::vector<Ref<Touchable>> under = TouchablesAt(place);
  // Input counts notches away from the user, Wheeled counts them down or right: one notch away
  // asks for (0, -1), then (-1, 0).
  const float onwards = static_cast<float>(-notches);
  // Where no list goes up and down, the wheel turns one that goes sideways.
  for (const Vec2 way : {Vec2{0, onwards}, Vec2{onwards, 0}}) {
    if (std::ranges::any_of(under, [&](const Ref<Touchable>& one) { return one->Wheeled(way); })) return;
  }
}

void Touches::Tick() {
  const auto isLong = [](const Finger& finger) {
    return !finger.dragged && !finger.held && Time().realTime - finger.since >= kLongPress;
  };
  // Spares the copy below in the usual case that no finger is due. While a block is on, all
  // fingers are cancelled here, including those that were down before it.
  if (!block.On() && std::ranges::none_of(fingers, isLong)) return;
  for (const Finger& finger : std::vector<Finger>(fingers)) {
    if (block.On()) {
      Cancel(finger.id);
    } else if (isLong(finger)) {
      HoldLong(finger);
    }
  }
}

// The nearest that answers has the press from now on.
void Touches::HoldLong(const Finger& finger) {
  Find(finger.id)->held = true;
  for (const Ref<Touchable>& one : finger.chain) {
    if (!Ask(finger, one, "HeldLong", &Touchable::HeldLong)) continue;
    // The new owner is set before the old one hears Cancelled. It will get Released, but answered
    // prevents a click. If nobody answers, the press stays as it was and may still end in a click.
    if (Finger* still = Find(finger.id)) still->answered = true, still->pressed = one;
    if (one != finger.pressed) Tell(finger, finger.pressed, "Cancelled", &Touchable::Cancelled);
    return;
  }
}

// --- For data ---

bool TouchEvents::HeldLong(const Touch&) {
  onLongPress.Raise();
  // Consumes the press only if something listens; otherwise a long press still ends in a click.
  return onLongPress.Count() > 0 || !onLongPress.bound.empty();
}

bool TouchArea::Catches(Vec2 inWorld) {
  // The first kind of shape found decides alone: a frame, then colliders, then the pictures below.
  if (Frame* frame = Get<Frame>()) return frame->Contains(inWorld);
  const std::vector<Collider*> colliders = object->GetAll<Collider>();
  for (Collider* collider : colliders) {
    if (collider->On() && collider->Contains(inWorld)) return true;
  }
  // Colliders that are all off still count as the shape, so nothing is hit then and the pictures
  // aren't tried.
  if (!colliders.empty()) return false;
  for (const Drawer* drawer : object->AllBelow<Drawer>()) {
    if (drawer->On() && drawer->Bounds().Contains(inWorld)) return true;
  }
  return false;
}

}  // namespace engine
