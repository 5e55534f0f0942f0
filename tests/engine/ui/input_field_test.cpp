/*
 * Feeds keys, text and touches into a text field and checks its text, what its label shows and
 * what its listeners hear. Put makes a field, Touch gives it the focus or, when aimed elsewhere,
 * takes it away, and Type and Press send one event and let a tick pass. The field's text holds
 * what has been entered; while an input method composes, the label runs ahead of it.
 */
#include "engine/ui/input_field.h"

#include "interface_fixture.h"

using namespace engine;

namespace {

struct InputFields : InterfaceTest {
  Input& input = game.Add<Input>();
  std::vector<std::string> heard;

  InputField& Put(KeyboardKind kind = KeyboardKind::Text, int limit = 0, const char* text = "") {
    heard.clear();
    // Cloned inactive, so that kind, limit, text and listeners are in place before the field is
    // switched on.
    SceneObject& object =
        Clone(Templates::Get().Read("ui/input_field"), {.parent = &Make("{}"), .active = false});
    InputField& field = *object.Get<InputField>();
    field.kind = kind;
    field.limit = limit;
    field.text = text;
    field.changed.Add(&field, [this, &field](const std::string& now) {
      heard.push_back(now);
      if (now == "write back") field.SetText("written");
    });
    field.ended.Add(&field, [this](const std::string& now) { heard.push_back("ended " + now); });
    object.SetActive(true);
    game.Tick();
    return field;
  }
  void Type(std::string text) {
    input.Add({.kind = InputEvent::Kind::Type, .typed = {.text = std::move(text)}});
    game.Tick();
  }
  void Press(EditKey key, bool selects = false) {
    input.Add({.kind = InputEvent::Kind::Type, .typed = {.text = "", .key = key, .selects = selects}});
    game.Tick();
  }
  void Touch(Vec2 at) {
    // The input counts places from a corner of the view, and (360, 640) is the middle from which
    // the tests count.
    input.Add({.kind = InputEvent::Kind::Down, .place = at + Vec2{360, 640}});
    Tap(at);
    input.Add({.kind = InputEvent::Kind::Up, .place = at + Vec2{360, 640}});
    game.Tick();
  }
};

using Lines = std::vector<std::string>;

TEST_F(InputFields, TakesWhatItsKindAllows) {
  // The newline goes, while the tag stays as plain letters. The limit counts characters, not
  // bytes: four of the seven remain. A number keeps its digits, and a password keeps its text
  // while the label shows dots.
  const struct {
    KeyboardKind kind;
    int limit;
    const char *typed, *text, *seen;
  } cases[] = {
      {KeyboardKind::Text, 0, "Zoë\n <b>7", "Zoë <b>7", "Zoë <b>7"},
      {KeyboardKind::Text, 4, "艦隊へようこそ", "艦隊へよ", "艦隊へよ"},
      {KeyboardKind::Number, 0, "-12a.5", "125", "125"},
      {KeyboardKind::Password, 0, "pass", "pass", "••••"},
  };
  for (const auto& c : cases) {
    InputField& field = Put(c.kind, c.limit);
    EXPECT_TRUE(field.object->Find("Hint")->IsActive());
    // The field has no focus yet, so this must not reach it.
    Type("nobody listens");
    Touch({0, 0});
    Type(c.typed);
    EXPECT_EQ(field.text, c.text);
    EXPECT_EQ(field.label->Words(), c.seen);
    EXPECT_FALSE(field.object->Find("Hint")->IsActive());
    Touch({0, 300});
    EXPECT_FALSE(input.Typing());
    EXPECT_EQ(heard, (Lines{c.text, std::string("ended ") + c.text}));
    Destroy(field.object->Root());
  }
}

TEST_F(InputFields, IsEditedByKeysAndFingers) {
  InputField& field = Put(KeyboardKind::Text, 0, "one two");
  Touch({-235, 0});  // before its first letter
  Type(">");
  EXPECT_EQ(field.text, ">one two");
  Press(EditKey::End);
  // Selects the three letters of "two", which the 2 then replaces.
  for (int i = 0; i < 3; ++i) Press(EditKey::Left, true);
  Type("2");
  EXPECT_EQ(field.text, ">one 2");
  Press(EditKey::Backspace);
  Press(EditKey::Home);
  Press(EditKey::Delete);
  EXPECT_EQ(field.text, "one ");
  // Sweeps over the whole text, so what is typed replaces it; the listener then writes its own
  // word instead, and the next letter goes behind that.
  Drag({-230, 0}, {200, 0});
  Type("write back");
  Type("!");
  EXPECT_EQ(field.text, "written!");
  Press(EditKey::SelectAll);
  Press(EditKey::Cut);
  EXPECT_EQ(field.text, "");
  Press(EditKey::Paste);
  EXPECT_EQ(field.text, "written!");
  Press(EditKey::Enter);
  EXPECT_EQ(heard.back(), "ended written!");
  Type("x");
  EXPECT_EQ(field.text, "written!");
}

TEST_F(InputFields, WhatIsComposedIsTypedHoweverTheFieldIsLeft) {
  const auto compose = [&](const char* text) {
    input.Add({.kind = InputEvent::Kind::Compose, .text = text});
    game.Tick();
  };
  const struct {
    const char* way;
    std::function<void(InputField&)> leave;
  } cases[] = {
      {"a fast tap elsewhere",
       [&](InputField& field) {
         std::string read;
         // Reads the text at the moment the tap ends. Down and up come in one tick, so the
         // composed part has to be entered before this is called.
         input.up.Add(&field, [&](const Finger&) { read = field.text; });
         input.Add({.kind = InputEvent::Kind::Down, .place = {360, 940}});
         input.Add({.kind = InputEvent::Kind::Up, .place = {360, 940}});
         game.Tick();
         // The listener refers to the local string and must not outlive it.
         input.up.RemoveOwner(&field);
         EXPECT_EQ(read, "안녕하") << "what the tap does needs the whole text";
       }},
      {"Enter", [&](InputField&) { Press(EditKey::Enter); }},
      {"another window",
       [&](InputField&) {
         input.Add({.kind = InputEvent::Kind::Focus, .on = false});
         game.Tick();
       }},
      {"a dialog that closes",
       [&](InputField& field) {
         field.object->SetActive(false);
         field.object->SetActive(true);
         game.Tick();
       }},
      {"an operation", [&](InputField& field) { field.End(); }},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.way);
    InputField& field = Put();
    Touch({0, 0});
    Type("안");
    compose("녕하");
    EXPECT_EQ(field.text, "안");
    EXPECT_EQ(field.label->Words(), "안녕하");
    c.leave(field);
    EXPECT_EQ(field.text, "안녕하");
    Touch({0, 0});
    // The text was already entered when the field was left, so this repeat of it has to be
    // dropped, even when it comes in pieces.
    Type("녕");  // the input method's late answer, in parts
    Type("하");
    EXPECT_EQ(field.text, "안녕하");
    EXPECT_EQ(field.label->Words(), "안녕하");
    compose("녕");
    Type("녕");
    EXPECT_EQ(field.text, "안녕하녕") << "composed anew";
    Destroy(field.object->Root());
  }
}

TEST_F(InputFields, ALongTextKeepsItsCaretInSight) {
  InputField& field = Put();
  Touch({0, 0});
  Type("A long text that is wider than its field by far, and then some more");
  // Words() is what the label shows, here the end of the text by the caret. It has to fit the room
  // and still fill over 0.9 of it, so that no more is hidden than needed.
  const float room = field.label->Get<Frame>()->Width();
  EXPECT_TRUE(field.label->Words().ends_with("some more"));
  EXPECT_LE(field.label->PreferredWidth(), room);
  EXPECT_GT(field.label->PreferredWidth(), room * 0.9f);
  Press(EditKey::Home);
  EXPECT_TRUE(field.label->Words().starts_with("A long"));
  EXPECT_LE(field.label->PreferredWidth(), room);
}

}  // namespace
