#include "engine/input/input.h"

#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/object/game.h"

namespace engine {
namespace {

constexpr float kAcross = 720;  // interface units

Vec2 ToPixels(Vec2 place) { return Screen::Exists() ? place * (Screen::Get().Width() / kAcross) : place; }

Vec2 ToWorld(Vec2 place, float z) {
  if (const Camera* camera = Camera::Main()) return camera->ScreenToPlane(ToPixels(place), z).XY();
  return (place - Vec2{kAcross, kAcross / Camera::ScreenAspect()} / 2) / 100;
}

}  // namespace

Vec2 Finger::Pixels() const { return ToPixels(place); }
Vec2 Finger::InWorld(float z) const { return ToWorld(place, z); }
Vec2 Finger::FromInWorld(float z) const { return ToWorld(from, z); }

Input& Input::Get() { return Exists() ? Service::Get() : App().Add<Input>(); }
Input::Input() {
  App().On(Phase::Touches, Callback<>(this, &Input::Tick));
  App().paused.Add(this, [this](bool now) {
    isPaused = now;
    if (now) turnedAway.Raise();
  });
}

bool Input::Has(const std::vector<std::string>& keys, std::string_view name) {
  return std::find(keys.begin(), keys.end(), name) != keys.end();
}

void Input::Add(InputEvent event) {
  using Kind = InputEvent::Kind;
  TellOfSleep();
  const bool pauses = event.kind == Kind::Pause;
  if (event.kind == Kind::Quit) {
    App().Quit();
  } else if (!pauses && event.kind != Kind::Resume) {
    waiting.push_back(std::move(event));
  } else if (pauses != isPaused) {
    if (pauses) waiting.push_back({Kind::Cancel});
    App().paused.Raise(pauses);
  }
}

// A computer doesn't say that its lid is closed. Once it is awake, the app was paused since it fell asleep,
// and listeners hear of the pause at the time of its begin.
void Input::TellOfSleep() {
  constexpr TimeSpan kShortest = TimeSpan::Seconds(1);  // it is the difference of two clocks, which varies
  const TimeSpan slept = Time().TakeSleep();
  if (slept < kShortest || isPaused) return;
  Time().putBack = slept;
  Add({InputEvent::Kind::Pause});
  Time().putBack = {};
  Add({InputEvent::Kind::Resume});
}

void Input::Tick() {
  TellOfSleep();
  std::erase_if(fingers, [](const Finger& finger) { return !finger.held; });
  for (Finger& finger : fingers) finger.wentDown = false;
  pointer.wentDown = pointer.cameUp = false;
  keysDown.clear();
  anyWentDown = backReleased = false;
  for (const InputEvent& event : std::exchange(waiting, {})) Take(event);
}

void Input::Take(const InputEvent& event) {
  using Kind = InputEvent::Kind;
  const auto finger = std::find_if(fingers.begin(), fingers.end(),
                                   [&](const Finger& one) { return one.held && one.sender == event.finger; });
  const bool known = finger != fingers.end();
  switch (event.kind) {
    case Kind::Down:
      if (known) return;
      FinishComposing();
      return PutDown(event);
    case Kind::Move:
      if (!known) return;
      finger->place = event.place;
      return Tell(*finger, moved);
    case Kind::Up:
      if (!known) return;
      finger->place = event.place;
      return LetGo(*finger);
    case Kind::Cancel:
      return LetGoOfAll();
    case Kind::Wheel:
      return wheel.Raise(ToPixels(event.place), event.notches);
    case Kind::Back:
      backReleased = anyWentDown = true;
      return;
    case Kind::KeyDown:
      anyWentDown = true;
      if (Typing() && event.text.size() == 1) finished.clear();  // a letter follows
      if (Typing() || Has(keysHeld, event.text)) return;
      keysDown.push_back(event.text);
      keysHeld.push_back(event.text);
      return;
    case Kind::KeyUp:
      std::erase(keysHeld, event.text);
      return;
    case Kind::Type:
      if (event.typed.key != EditKey::None) {
        FinishComposing();  // the input method has left this key to the field
      } else {
        composing.clear();
        if (RepeatsFinished(event.typed.text)) return;
      }
      if (Typing()) typed.Raise(event.typed);
      return;
    case Kind::Compose:
      if (!event.text.empty()) finished.clear();
      if (Typing()) composing = event.text;
      return composingChanged.Raise();
    case Kind::Keyboard:
      keyboardHeight = event.place.y;
      return;
    case Kind::Focus:
      hasFocus = event.on;
      if (!event.on) LetGoOfAll();  // the window doesn't hear of it when they lift
      focused.Raise(event.on);
      if (!event.on) turnedAway.Raise();
      return;
    case Kind::Pause:
    case Kind::Resume:
    case Kind::Quit:
      return;
  }
}

void Input::FinishComposing() {
  if (composing.empty()) return;
  resetsInputMethod = true;
  finished = std::exchange(composing, {});
  typed.Raise({.text = finished});
}

// Many input methods type what they had composed as they are reset: in parts if it is long, and perhaps only
// when the next text entry begins. What follows a letter's key or another composition is new.
bool Input::RepeatsFinished(const std::string& text) {
  if (!finished.starts_with(text)) finished.clear();
  if (finished.empty()) return false;
  finished.erase(0, text.size());
  return true;
}

void Input::PutDown(const InputEvent& event) {
  int id = 0;
  while (std::any_of(fingers.begin(), fingers.end(), [&](const Finger& one) { return one.id == id; })) ++id;
  fingers.push_back({.id = id,
                     .place = event.place,
                     .from = event.place,
                     .wentDown = true,
                     .held = true,
                     .sender = event.finger});
  anyWentDown = true;
  if (!pointer.held) pointer.id = id;
  Tell(fingers.back(), down);
}

void Input::LetGo(Finger& finger) {
  finger.held = false;
  finger.cameUp = true;
  Tell(finger, up);
}

void Input::LetGoOfAll() {
  FinishComposing();
  keysHeld.clear();
  backReleased = false;  // a window lets go of its keys as it loses the focus
  for (Finger& one : fingers) {
    one.cancelled = one.held;
    if (one.held) LetGo(one);
  }
}

void Input::Tell(const Finger& finger, Event<const Finger&>& event) {
  if (finger.id == pointer.id) {
    const bool cameUp = pointer.cameUp;
    pointer = finger;
    pointer.cameUp |= cameUp;
  }
  event.Raise(finger);
}

}  // namespace engine
