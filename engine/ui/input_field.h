// A single-line text input.
//
//   { "Frame": { "size": [420, 72] }, "Image": { "picture": "ui/field" },
//     "InputField": { "limit": 20, "changed": "..:NamePopup.Check", "ended": "..:NamePopup.Save" },
//     "children": {
//       "Text": { "Frame": { "anchors": "all", "size": [-40, 0] }, "Label": { "align": "Left" } },
//       "Hint": { "Frame": { "anchors": "all", "size": [-40, 0] }, "Label": { "text": "Your name" } } } }
//
// It is edited from a touch until Enter, a touch elsewhere or End. Input::KeyboardHeight tells what the
// keyboard covers meanwhile.
#pragma once

#include "engine/input/input.h"
#include "engine/ui/label.h"
#include "engine/ui/touch.h"

namespace engine {

class InputField : public Drawer, public Touchable, public Catcher {
 public:
  using Requires = Frame;
  std::string text;
  int limit = 0;  // of characters; 0: none
  KeyboardKind kind = KeyboardKind::Text;
  bool interactable = true;
  Ref<Label> label;        // shows the text; default: the child "Text"
  Ref<Label> placeholder;  // shown while the text is empty; default: the child "Hint"
  Color caretColor = Color::Hex(0x6FF3FF), selectionColor = Color::Hex(0x4C6FD8, 0.6f);
  // Raised when the player changes the text. A listener may correct it with SetText.
  Event<std::string> changed;
  Event<std::string> ended;

  // Applies the field's limit and kind; raises no event.
  void SetText(std::string to);
  void Edit();
  void End();
  bool Editing() const { return static_cast<bool>(keyboard); }

  void Created() override;
  void Disabled() override;
  void Draw(Batch& batch) override;
  Rect Bounds() const override;

  bool Catches(Vec2 inWorld) override;
  bool TakesPress() override { return true; }
  void Clicked(const Touch& touch) override;
  bool TakesDrag(Vec2 way) override { return Editing() && std::abs(way.x) > std::abs(way.y); }
  void DragBegan(const Touch& touch) override;
  void Dragged(const Touch& touch) override;

 private:
  std::u32string Allowed(std::u32string_view typed) const;
  void Type(const Typed& typed);
  void FingerWentDown(const Finger& finger);
  void Replace(std::u32string_view with);  // replaces the selection
  void MoveCaret(int to, bool selects);
  int NextTo(int from, int way) const;  // the next caret position; skips combining marks
  int CharacterUnder(Vec2 inWorld) const;
  void Show();  // the part around the caret that fits
  std::u32string Composing() const;
  std::u32string Seen() const;

  std::u32string characters;
  int caret = 0, anchor = 0;  // the ends of the selection
  int first = 0;              // first visible character
  Token keyboard;
  double touched = 0;  // when the caret last moved, so that it does not blink then
};

}  // namespace engine
