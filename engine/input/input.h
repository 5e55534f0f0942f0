// Player input: touches, keys, text entry, and the app being paused and resumed.
//
//   const Finger& finger = Input::Get().pointer;
//   if (finger.held) Steer(finger.InWorld());
//
// The window, a script and a test all hand in the same InputEvents, and each tick takes what came since the
// last one. A touch that came and went in between is seen as both down and up. Places are in interface units
// from the screen's lower left corner, 720 across.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/event/event.h"
#include "engine/event/service.h"
#include "engine/event/token.h"
#include "engine/math/vec.h"
#include "engine/value/enum_names.h"

namespace engine {

struct Finger {
  int id = 0;  // from 0, the smallest that is free
  Vec2 place, from;
  bool wentDown = false, held = false, cameUp = false;  // in this tick
  bool cancelled = false;  // released because the app lost focus: not a click or a fling
  int sender = 0;          // its InputEvent::finger

  Vec2 Pixels() const;                  // of the screen, from the lower left
  Vec2 InWorld(float z = 0) const;      // through the main camera, on the plane of this z
  Vec2 FromInWorld(float z = 0) const;  // where it came down
};

// What an input field does with a key.
enum class EditKey { None, Left, Right, Home, End, Backspace, Delete, Enter, SelectAll, Copy, Cut, Paste };
struct Typed {
  std::string text;  // in UTF-8; empty if it is a key
  EditKey key = EditKey::None;
  bool selects = false;  // with shift
};

enum class KeyboardKind { Text, Number, Email, Password };
ENUM_NAMES(KeyboardKind, Text, Number, Email, Password);

struct InputEvent {
  enum class Kind {
    Down,  // of a finger
    Move,
    Up,
    Cancel,   // releases all fingers and keys
    Wheel,    // of the mouse: `notches` away from the user
    Back,     // the back key came up
    KeyDown,  // `text` names it: "A", "Space"
    KeyUp,
    Type,
    Compose,   // IME composition: `text` is not committed yet
    Keyboard,  // the on-screen keyboard's height is now place.y
    Focus,     // the window gained or lost focus: `on`. Losing it releases all fingers and keys
    Pause,
    Resume,
    Quit,
  } kind;
  int finger = 0;  // any number that stays the same while it is down
  Vec2 place = {};
  std::string text = {};
  Typed typed = {};
  bool on = false;
  int notches = 0;
};

class Input : public Service<Input> {
 public:
  Input();
  static Input& Get();  // created on first use

  // Queues an event for the next tick. Pause, Resume and Quit are handled at once, since no tick may follow.
  void Add(InputEvent event);

  Finger pointer;  // the first finger; others that come while it is down do not change it
  const std::vector<Finger>& Fingers() const {
    return fingers;
  }                                                 // held, or lifted in this tick; oldest first
  bool AnyWentDown() const { return anyWentDown; }  // finger, key or back key, in this tick
  bool BackReleased() const { return backReleased; }
  Event<const Finger&> down, moved, up;  // one by one, as they came
  Event<Vec2, int> wheel;                // the mouse's place in pixels, and notches away from the user

  // For developer tools. False during text entry.
  bool KeyWentDown(std::string_view name) const { return Has(keysDown, name); }
  bool KeyHeld(std::string_view name) const { return Has(keysHeld, name); }

  // An input field asks for the keyboard for as long as it is edited; the newest one gets what is typed.
  Token Type(KeyboardKind kind = KeyboardKind::Text) { return keyboards.Ask(kind); }
  std::optional<KeyboardKind> Typing() const { return keyboards.Now(); }
  Event<const Typed&> typed;  // during text entry, one by one, as it came
  // What an input method (IME) composes is shown after the caret, and typed once it is finished. A touch,
  // a key and turning away finish it too, before anybody hears of them.
  const std::string& Composing() const { return composing; }
  Event<> composingChanged;
  void FinishComposing();
  bool resetsInputMethod = false;                          // by the window, at its next Feed
  float KeyboardHeight() const { return keyboardHeight; }  // on the screen; 0 without one

  bool Paused() const { return isPaused; }  // the app is in the background; see Game::paused
  Event<bool> focused;
  bool IsAway() const { return isPaused || !hasFocus; }  // the player has turned to another window or app
  Event<> turnedAway;  // twice, if the window loses the focus and then hides

 private:
  static bool Has(const std::vector<std::string>& keys, std::string_view name);
  void Tick();
  void TellOfSleep();
  void Take(const InputEvent& event);
  bool RepeatsFinished(const std::string& text);
  void PutDown(const InputEvent& event);
  void LetGo(Finger& finger);
  void LetGoOfAll();
  void Tell(const Finger& finger, Event<const Finger&>& event);

  std::vector<InputEvent> waiting;
  std::vector<Finger> fingers;
  std::vector<std::string> keysDown, keysHeld;
  struct Newest {
    bool operator()(std::optional<KeyboardKind>, std::optional<KeyboardKind>) const { return true; }
  };
  Switch<std::optional<KeyboardKind>, Newest> keyboards;
  std::string composing, finished;
  float keyboardHeight = 0;
  bool anyWentDown = false, backReleased = false, isPaused = false, hasFocus = true;
};

}  // namespace engine
