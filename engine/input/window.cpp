/*
 * Translates SDL events into InputEvents and keeps SDL's text input in step with what Input asks
 * for. Feed first switches text input on or off, then drains the event queue through Take, which
 * may put a missed mouse press in front before Hand does the translation. Positions end up in
 * units of a screen 720 wide, whether they began as mouse points or as shares of the window. Mouse
 * travel and the right button bypass Input and go to the shared Mouse.
 */
#include "engine/input/window.h"

#include <SDL2/SDL.h>

#include "engine/draw/screen.h"
#include "engine/input/mouse.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;
// Finger ids are masked to 31 bits and so are not negative; -1 cannot collide with one.
constexpr int kMouse = -1;

// From pixels of the window.
Vec2 PlaceOf(Vec2 inWindow) {
  const Screen& screen = Screen::Get();
  return screen.FromWindow(inWindow) * (720.f / screen.Width());
}

// The window counts the mouse in points, of which one may have several pixels.
Vec2 MousePlace(Uint32 windowId, int x, int y) {
  SDL_Window* window = SDL_GetWindowFromID(windowId);
  int points = 1, pixels = 1, high = 0;
  if (window) SDL_GetWindowSize(window, &points, &high), SDL_GL_GetDrawableSize(window, &pixels, &high);
  // With 400 points and 800 pixels across, x = 100 becomes 200 before PlaceOf. Without a window
  // the ratio stays 1.
  return PlaceOf(Vec2{static_cast<float>(x), static_cast<float>(y)} * (static_cast<float>(pixels) / points));
}

InputEvent FingerEvent(const SDL_TouchFingerEvent& event) {
  SDL_Window* window = SDL_GetWindowFromID(event.windowID);
  int width = 0, height = 0;
  if (window) SDL_GL_GetDrawableSize(window, &width, &height);
  const Kind kind = event.type == SDL_FINGERDOWN ? Kind::Down
                    : event.type == SDL_FINGERUP ? Kind::Up
                                                 : Kind::Move;
  // SDL gives finger positions as shares from 0 to 1, so they are scaled by the size in pixels.
  // Masking the id leaves it non-negative when narrowed to int.
  return {kind, static_cast<int>(event.fingerId & 0x7FFFFFFF), PlaceOf({event.x * width, event.y * height})};
}

// Letters count only with Ctrl or the GUI key. Otherwise they are None here, and their text
// arrives as SDL_TEXTINPUT.
EditKey EditKeyOf(const SDL_Keysym& key) {
  const bool control = key.mod & (KMOD_CTRL | KMOD_GUI);
  switch (key.sym) {
    case SDLK_LEFT:
      return EditKey::Left;
    case SDLK_RIGHT:
      return EditKey::Right;
    case SDLK_HOME:
      return EditKey::Home;
    case SDLK_END:
      return EditKey::End;
    case SDLK_BACKSPACE:
      return EditKey::Backspace;
    case SDLK_DELETE:
      return EditKey::Delete;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return EditKey::Enter;
    case SDLK_a:
      return control ? EditKey::SelectAll : EditKey::None;
    case SDLK_c:
      return control ? EditKey::Copy : EditKey::None;
    case SDLK_x:
      return control ? EditKey::Cut : EditKey::None;
    case SDLK_v:
      return control ? EditKey::Paste : EditKey::None;
    default:
      return EditKey::None;
  }
}

// Over any window.
bool IsButtonDown() { return SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK; }

// These keys act on release: Hand drops their key down, repeats included, so holding one gives a
// single Back.
bool IsBack(SDL_Keycode key) { return key == SDLK_ESCAPE || key == SDLK_AC_BACK; }

// Adds nothing for event types it does not list. One key down may add two events, KeyDown and then
// Type.
void Hand(Input& input, const SDL_Event& event) {
  switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      // The right button only sets this flag; it does not become a finger.
      if (event.button.button == SDL_BUTTON_RIGHT) Mouse::Get().rightHeld = event.type == SDL_MOUSEBUTTONDOWN;
      if (event.button.button != SDL_BUTTON_LEFT) return;
      return input.Add({event.type == SDL_MOUSEBUTTONDOWN ? Kind::Down : Kind::Up, kMouse,
                        MousePlace(event.button.windowID, event.button.x, event.button.y)});
    case SDL_MOUSEWHEEL:
      return input.Add({.kind = Kind::Wheel,
                        .place = MousePlace(event.wheel.windowID, event.wheel.mouseX, event.wheel.mouseY),
                        .notches = event.wheel.y});
    case SDL_MOUSEMOTION:
      // SDL counts yrel downwards while travel counts upwards, hence the minus.
      Mouse::Get().travel += Vec2(event.motion.xrel, -event.motion.yrel);
      return input.Add(
          {Kind::Move, kMouse, MousePlace(event.motion.windowID, event.motion.x, event.motion.y)});
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      return input.Add(FingerEvent(event.tfinger));

    case SDL_KEYDOWN: {
      if (IsBack(event.key.keysym.sym)) return;
      // First as a key: the tools must not hear of the Enter that ends a text entry.
      input.Add({.kind = Kind::KeyDown, .text = SDL_GetKeyName(event.key.keysym.sym)});
      const EditKey edit = EditKeyOf(event.key.keysym);
      if (edit == EditKey::None) return;
      return input.Add({.kind = Kind::Type, .typed = {{}, edit, (event.key.keysym.mod & KMOD_SHIFT) != 0}});
    }
    case SDL_KEYUP:
      if (IsBack(event.key.keysym.sym)) return input.Add({Kind::Back});
      return input.Add({.kind = Kind::KeyUp, .text = SDL_GetKeyName(event.key.keysym.sym)});
    case SDL_TEXTINPUT:
      return input.Add({.kind = Kind::Type, .typed = {event.text.text}});
    case SDL_TEXTEDITING:
      return input.Add({.kind = Kind::Compose, .text = event.edit.text});
    case SDL_TEXTEDITING_EXT:
      input.Add({.kind = Kind::Compose, .text = event.editExt.text});
      // SDL leaves this string to the receiver to free, and Add still reads it, so the free comes
      // last.
      return SDL_free(event.editExt.text);

    case SDL_APP_WILLENTERBACKGROUND:
      return input.Add({Kind::Pause});
    case SDL_APP_DIDENTERFOREGROUND:
      return input.Add({Kind::Resume});
    case SDL_QUIT:
      return input.Add({Kind::Quit});
    case SDL_WINDOWEVENT:
      switch (event.window.event) {
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN:
          return input.Add({Kind::Pause});
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN:
          return input.Add({Kind::Resume});
        case SDL_WINDOWEVENT_FOCUS_GAINED:
        case SDL_WINDOWEVENT_FOCUS_LOST:
          return input.Add({.kind = Kind::Focus, .on = event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED});
      }
  }
}

}  // namespace

WindowInput::WindowInput(Input& input) : input(input) {
  // Without these two hints SDL may make mouse events out of touches and the reverse, and one
  // press would arrive twice, under two ids.
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");   // the click that brings the focus back counts
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // a long composition comes whole
}

void WindowInput::Feed(float waitAtMost) {
  // Taking the request clears it, so the input method is reset once. If Input is still typing, the
  // next two lines stop and start text input within this call.
  const bool resets = std::exchange(input.resetsInputMethod, false);
  if (typing && (resets || !input.Typing())) typing = false, SDL_StopTextInput();
  if (!typing && input.Typing()) typing = true, SDL_StartTextInput();
  SDL_Event event;
  // Seconds become milliseconds: 0.25 waits up to 250. The event that ends the wait is already off
  // the queue, so it must be taken here.
  if (waitAtMost > 0 && SDL_WaitEventTimeout(&event, static_cast<int>(waitAtMost * 1000))) Take(event);
  while (SDL_PollEvent(&event)) Take(event);
  // Without the focus SDL may still believe the button is down. The global state tells whether it
  // was let go elsewhere.
  if (!SDL_GetKeyboardFocus() && (SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK))
    pressIsLost = !IsButtonDown();
}

// A button that is held while the window loses the focus may be released over another window. SDL never hears
// of that, and drops the next press as a second one.
void WindowInput::Take(const SDL_Event& event) {
  // Two signs of a press SDL dropped: the mouse moves with the button really down, or a release
  // comes without its press.
  const bool drags = event.type == SDL_MOUSEMOTION && pressIsLost && IsButtonDown();
  const bool lifts = event.type == SDL_MOUSEBUTTONUP && event.button.button == SDL_BUTTON_LEFT;
  // The exchange runs only on such a sign and clears the flag, so one lost press is made up for at
  // most once.
  if ((drags || lifts) && std::exchange(pressIsLost, false) && SDL_GetKeyboardFocus()) {
    const Vec2 place = drags ? MousePlace(event.motion.windowID, event.motion.x, event.motion.y)
                             : MousePlace(event.button.windowID, event.button.x, event.button.y);
    input.Add({Kind::Down, kMouse, place});
  }
  // Comes after the added Down, so that Input sees the press before its move or release.
  Hand(input, event);
}

}  // namespace engine
