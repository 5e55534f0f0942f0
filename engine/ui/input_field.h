// A line that the player types into.
//
//   { "Frame": { "size": [420, 72] }, "Image": { "picture": "ui/field" },
//     "InputField": { "limit": 20, "changed": "..:NamePopup.Check", "ended": "..:NamePopup.Save" },
//     "children": { "Text": { "Frame": { "anchors": "all", "size": [-40, 0] }, "Label": { "align": "Left" }
//     },
//                   "Hint": { "Frame": { "anchors": "all", "size": [-40, 0] }, "Label": { "text": "Your name"
//                   } } } }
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
  std::string text;
  int limit = 0;  // of characters; 0: none
  KeyboardKind kind = KeyboardKind::Text;
  bool interactable = true;
  Ref<Label> label;        // shows the text; none: the child "Text"
  Ref<Label> placeholder;  // shown while there is none; none: the child "Hint"
  Color caretColor = Color::Hex(0x6FF3FF), selectionColor = Color::Hex(0x4C6FD8, 0.6f);
  // The player changed the text: it may be written back with SetText.
  Event<std::string> changed;
  Event<std::string> ended;

  // Kept to the field's limit and kind, and told to nobody.
  void SetText(std::string to);
  void Edit();
  void End();
  bool Editing() const { return static_cast<bool>(keyboard); }

  void Created() override;
  void Disabled() override;
  void Update() override;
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
  void Replace(std::u32string_view with);  // what is selected
  void MoveCaret(int to, bool selects);
  int NextTo(int from, int way) const;  // past a whole letter, marks included
  int CharacterUnder(Vec2 inWorld) const;
  void Show();  // the part around the caret that fits
  std::u32string Seen() const;

  std::u32string characters;
  int caret = 0, anchor = 0;  // between them lies what is selected
  int first = 0;              // character that is shown
  std::u32string composing;
  Token keyboard;
  double touched = 0;  // when the caret last moved, so that it does not blink then
};

}  // namespace engine
