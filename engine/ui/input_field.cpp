/*
 * Edits one line of text as a string of code points and shows the part of it that fits the label.
 * Keys end in Replace or MoveCaret, which set the caret and the anchor, the two ends of the
 * selection, and call Show to choose the visible part. Edit takes the keyboard and End gives it
 * back, then raises ended. Text still being composed is put in at the caret for display only and
 * stays out of the stored text.
 */
#include "engine/ui/input_field.h"

#include "engine/object/class_info.h"
#include "engine/platform/device.h"
#include "engine/text/utf8.h"
#include "engine/time/clock.h"
#include "engine/ui/fade_group.h"

namespace engine {

DESCRIBE(InputField, text, limit, kind, interactable, label, placeholder, caretColor, selectionColor, changed,
         ended, SetText, Edit, End);

namespace {

constexpr float kFieldUnit = 0.01f;
constexpr char32_t kDot = 0x2022;  // for letters of a password

void DrawBar(Batch& batch, const SceneObject& on, const Rect& area, Color color,
             const MaterialUse& material) {
  const Vec2 corners[] = {{area.x, area.y},
                          {area.x + area.width, area.y},
                          {area.x + area.width, area.y + area.height},
                          {area.x, area.y + area.height}};
  Vertex* to = batch.Quads(1, nullptr, material);
  for (const Vec2 corner : corners) {
    const Vec3 at = on.ToWorld({corner.x * kFieldUnit, corner.y * kFieldUnit, 0});
    *to++ = {at.x, at.y, at.z, -1, 0, Packed(color), {0, 0, 0, 0}};
  }
}

// The text as its label shows it. In a rich label a tag is one step of the caret, and one character or none.
struct ShownText {
  std::u32string_view text;
  const Label& label;

  int Count(int from, int past) const {
    if (past <= from) return 0;
    if (!label.rich) return past - from;
    // The markup has to be parsed, since the length of a tag says nothing about what the label
    // shows for it.
    const std::string part = ToText(text.substr(from, past - from));
    return static_cast<int>(ParseRichText(part, &TextStyles::Find(label.style).icons).characters.size());
  }
  bool IsInsideTag(int place) const {
    if (!label.rich || place <= 0) return false;
    // With a bracket opening at 1 and closing at 3, places 2 and 3 are inside, 1 and 4 are not.
    // Without an opening bracket the second search starts at npos and fails as well.
    const size_t open = text.rfind('<', place - 1), close = text.find('>', open);
    if (close == text.npos || static_cast<int>(close) < place) return false;
    // Brackets that show as more than one character are ordinary text, and the caret may stand
    // among them.
    return Count(static_cast<int>(open), static_cast<int>(close) + 1) <= 1;
  }
  // Goes one character on and then out of any tag. Both ends of the text count as outside, so the
  // walk stops there at the latest.
  int Step(int from, int way) const {
    int to = from + way;
    while (IsInsideTag(to)) to += way;
    return to;
  }
};

}  // namespace

void InputField::Created() {
  const auto find = [this](const char* name) {
    const SceneObject* child = object->Find(name);
    return child ? child->Get<Label>() : nullptr;
  };
  if (!label) label = find("Text");
  if (!placeholder) placeholder = find("Hint");
  if (!label) throw std::logic_error("an input field needs a label to show its text");
  label->rich = false;
  label->wrap = false;
  // Puts the initial text through the same filter and limit as typed text. It needs the label
  // found above.
  SetText(text);
  Input& input = Input::Get();
  // The field listens all the time; Type returns at once unless this field is being edited.
  input.typed.Add(this, &InputField::Type);
  input.composingChanged.Add(this, [this] {
    if (Editing()) Show();
  });
  input.down.Add(this, &InputField::FingerWentDown);
}

void InputField::Disabled() {
  if (Editing()) Input::Get().FinishComposing();
  keyboard.End();
}

void InputField::Edit() {
  if (Editing() || !interactable || !IsInteractable(*object)) return;
  keyboard = Input::Get().Type(kind);
  anchor = caret = static_cast<int>(characters.size());
  touched = Time().realTime;
  Show();
}

void InputField::End() {
  if (!Editing()) return;
  // Must come while the keyboard is still held, because Type ignores whatever arrives after
  // editing has ended.
  Input::Get().FinishComposing();
  if (!std::exchange(keyboard, {})) return;  // a listener has ended it
  anchor = caret;
  // Shows the text from its beginning again.
  first = 0;
  Show();
  ended.Raise(text);
}

void InputField::SetText(std::string to) {
  // Taken before the text changes: a caret at the end of 3 letters goes to the end of 6, while one
  // at 1 stays at 1 in a plain label.
  const int behindCaret = static_cast<int>(characters.size()) - caret;
  // Allowed counts the room beside what is there, so the old text has to go first.
  characters.clear();
  characters = Allowed(ToCharacters(to));
  const int length = static_cast<int>(characters.size());
  text = ToText(characters);
  // In a rich text, what was just typed may have become a longer tag.
  caret = behindCaret == 0 || label->rich ? std::max(0, length - behindCaret) : std::min(caret, length);
  // One back and one step forward leaves the caret where it is, or takes it behind a tag it would
  // stand in. The changed event is not raised here, only by Replace.
  anchor = caret = ShownText{characters, *label}.Step(caret - 1, 1);
  Show();
}

// As much of it as may be added to what is there.
std::u32string InputField::Allowed(std::u32string_view typed) const {
  std::u32string allowed;
  // A limit of 10 with 8 characters there leaves room for 2; a limit of 0 or less means none.
  // Characters that do not fit the kind use up no room.
  const size_t room = limit > 0 ? std::max(0, limit - static_cast<int>(characters.size())) : typed.size();
  for (const char32_t c : typed) {
    if (allowed.size() == room) break;
    // Numbers take digits only, without sign or decimal point, and addresses take no spaces. Line
    // breaks are dropped in every kind.
    const bool fits = kind == KeyboardKind::Number  ? c >= '0' && c <= '9'
                      : kind == KeyboardKind::Email ? c > ' '
                                                    : c >= ' ' && c != 0x7F;
    if (fits) allowed += c;
  }
  return allowed;
}

void InputField::FingerWentDown(const Finger& finger) {
  if (Editing() && !Get<Frame>()->Contains(OnPlaneOf(*object, finger.Pixels()))) End();
}

void InputField::Type(const Typed& typed) {
  if (!Editing()) return;
  touched = Time().realTime;
  const int length = static_cast<int>(characters.size());
  const bool selected = caret != anchor;
  switch (typed.key) {
    case EditKey::None:
      return Replace(ToCharacters(typed.text));
    case EditKey::Left:
      // A selection from 2 to 5 collapses to 2 with Left and to 5 with Right, instead of moving
      // one step.
      return MoveCaret(selected && !typed.selects ? std::min(caret, anchor) : NextTo(caret, -1),
                       typed.selects);
    case EditKey::Right:
      return MoveCaret(selected && !typed.selects ? std::max(caret, anchor) : NextTo(caret, 1),
                       typed.selects);
    case EditKey::Home:
      return MoveCaret(0, typed.selects);
    case EditKey::End:
      return MoveCaret(length, typed.selects);
    case EditKey::SelectAll:
      anchor = 0;
      return MoveCaret(length, true);
    case EditKey::Backspace:
      // Selects the step before the caret, so that Replace erases it. At the start the selection
      // stays empty and nothing happens.
      if (!selected) anchor = NextTo(caret, -1);
      return Replace({});
    case EditKey::Delete:
      if (!selected) anchor = NextTo(caret, 1);
      return Replace({});
    case EditKey::Enter:
      return End();
    case EditKey::Copy:
    case EditKey::Cut:
      // A password is neither copied nor cut; this return also skips the removal below.
      if (!selected || kind == KeyboardKind::Password) return;
      Device::Get().SetClipboard(
          ToText(characters.substr(std::min(caret, anchor), std::abs(caret - anchor))));
      return typed.key == EditKey::Cut ? Replace({}) : void();
    case EditKey::Paste:
      return Replace(ToCharacters(Device::Get().Clipboard()));
  }
}

void InputField::Replace(std::u32string_view with) {
  const int from = std::min(caret, anchor), past = std::max(caret, anchor);
  const std::u32string before = characters;
  // Erased before Allowed counts the room: at the limit, pasting over 3 selected characters leaves
  // room for 3.
  characters.erase(from, past - from);
  const std::u32string added = Allowed(with);
  characters.insert(from, added);
  anchor = caret = from + static_cast<int>(added.size());
  // Raises no event if the text is the same, for instance when the filter has dropped all that was
  // typed.
  if (characters == before) return Show();
  text = ToText(characters);
  Show();
  // Comes last, so that a listener finds text, caret and label up to date.
  changed.Raise(text);
}

void InputField::MoveCaret(int to, bool selects) {
  caret = to;
  if (!selects) anchor = to;
  touched = Time().realTime;
  Show();
}

int InputField::NextTo(int from, int way) const {
  std::vector<LineBreak> breaks;
  FindLineBreaks(characters, breaks);
  const int length = static_cast<int>(characters.size());
  // The loop below goes on past places where a line may never break and past tags, and stops at
  // either end. The entry at to - 1 belongs to the place behind that character, hence the test for
  // to > 0.
  int to = std::clamp(from + way, 0, length);
  const ShownText shown{characters, *label};
  while (to > 0 && to < length && (breaks[to - 1] == LineBreak::Never || shown.IsInsideTag(to))) to += way;
  return to;
}

// --- What is seen ---

std::u32string InputField::Composing() const {
  return Editing() ? ToCharacters(Input::Get().Composing()) : std::u32string();
}

std::u32string InputField::Seen() const {
  // One dot for each character, so that the caret's index holds for the dots too.
  std::u32string seen = kind == KeyboardKind::Password ? std::u32string(characters.size(), kDot) : characters;
  return seen.insert(caret, Composing());
}

void InputField::Show() {
  const std::u32string all = Seen();
  if (placeholder) placeholder->object->SetActive(all.empty());
  // The caret is seen behind the composed text, so that is the place to keep in view.
  const int length = static_cast<int>(all.size()), at = caret + static_cast<int>(Composing().size());
  Frame* frame = label->Get<Frame>();
  const float room = frame ? frame->Width() : 0;
  const auto part = [&](int from, int past) {
    return ToText(std::u32string_view(all).substr(from, past - from));
  };
  const auto fits = [&](int from, int past) {
    // Measures with the label itself, which is left with whatever was tried last. A label without
    // width counts as having room for all.
    label->SetText(part(from, past));
    return room <= 0 || label->PreferredWidth() <= room;
  };
  const ShownText shown{all, *label};
  // The view must not start behind the caret or inside a tag; one forward and one step back finds
  // the tag's beginning.
  first = shown.Step(std::min(first, at) + 1, -1);
  int past = length;
  // The start moves right until the caret fits, then the end grows into the room left. With room
  // for 5 equal letters of 8 and the caret at 7, 2 to 7 is shown. If the end of the text is in
  // view, the last loop pulls the start back, so that deleting leaves no empty space.
  if (!fits(first, length)) {
    while (first < at && !fits(first, at)) first = shown.Step(first, 1);
    for (past = at; past < length && fits(first, shown.Step(past, 1));) past = shown.Step(past, 1);
  }
  while (past == length && first > 0 && fits(shown.Step(first, -1), length)) first = shown.Step(first, -1);
  label->SetText(part(first, past));
}

int InputField::CharacterUnder(Vec2 inWorld) const {
  const Vec3 local = label->object->ToLocal({inWorld.x, inWorld.y, label->object->WorldPosition().z});
  const int before = label->Laid().CharacterAt(Vec2{local.x, local.y} / kFieldUnit);
  const int length = static_cast<int>(characters.size());
  const ShownText shown{characters, *label};
  // The label counts from the first character it shows, and tags do not count for it. Stepping on
  // until as many are passed turns its count into an index of the text.
  int under = std::min(first, length);
  while (under < length && shown.Count(first, under) < before) under = shown.Step(under, 1);
  return under;
}

bool InputField::Catches(Vec2 inWorld) { return Get<Frame>()->Contains(inWorld); }

void InputField::Clicked(const Touch& touch) {
  Edit();
  // Edit may refuse, and it puts the caret at the end, so the caret goes under the finger only
  // afterwards.
  if (Editing()) MoveCaret(CharacterUnder(touch.inWorld), false);
}

// Sets the anchor where the touch began; Dragged then moves only the caret, which makes the
// selection.
void InputField::DragBegan(const Touch& touch) { MoveCaret(CharacterUnder(touch.from), false); }
void InputField::Dragged(const Touch& touch) { MoveCaret(CharacterUnder(touch.inWorld), true); }

Rect InputField::Bounds() const { return Get<Frame>()->WorldArea(); }

void InputField::Draw(Batch& batch) {
  if (!Editing() || !label) return;
  const TextLayout& laid = label->Laid();
  const int composed = static_cast<int>(Composing().size());
  const std::u32string seen = Seen();
  const auto place = [&](int character) {
    // Places before the visible part count as its start and those behind it as its end, so a
    // longer selection is cut off at the edges.
    return laid.CaretAt(std::min(ShownText{seen, *label}.Count(first, character), laid.Characters()));
  };
  const TextLayout::CaretPlace at = place(caret + composed);
  if (caret != anchor) {
    const float from = place(std::min(caret, anchor)).foot.x, to = place(std::max(caret, anchor)).foot.x;
    const Rect area{std::min(from, to), at.foot.y, std::abs(to - from), at.height};
    DrawBar(batch, *label->object, area, selectionColor.WithAlpha(selectionColor.a * fade), Use());
  }
  // Visible for 0.55 of every second since the last key or caret move, so it stays lit while
  // somebody types.
  if (std::fmod(Time().realTime - touched, 1.0) < 0.55) {
    const Rect area{at.foot.x - 1.5f, at.foot.y + at.height * 0.08f, 3, at.height * 0.84f};
    DrawBar(batch, *label->object, area, caretColor.WithAlpha(caretColor.a * fade), Use());
  }
}

}  // namespace engine
