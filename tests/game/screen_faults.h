// What a player would find wrong with any screen: texts that are missing, leave their frames or can't be
// read, and controls that no scrolling brings within reach.
#pragma once

#include "engine/text/line_breaks.h"
#include "engine/text/rich_text.h"
#include "engine/text/text_style.h"
#include "engine/ui/pressable.h"
#include "tests/game/driver.h"

namespace game {

class ScreenFaults {
 public:
  // A line for each fault of what is active in and below the object.
  static std::vector<std::string> Of(const engine::SceneObject& screen) {
    std::vector<std::string> faults;
    const auto note = [&](const engine::Component& part, const std::string& fault) {
      if (!fault.empty()) faults.push_back(Driver::PathOf(*part.object) + " " + fault);
    };
    for (const engine::Label* label : screen.AllBelow<engine::Label>()) note(*label, OfText(*label));
    for (const engine::Pressable* control : screen.AllBelow<engine::Pressable>())
      note(*control, OfControl(*control));
    return faults;
  }

 private:
  using Rect = engine::Rect;

  static constexpr int kReadable = 20;  // units; a phone's screen has 720 of them in 65 mm

  static int SizeOnScreen(const engine::Label& label) {
    float smallest = INFINITY;
    for (const engine::PlacedGlyph& glyph : label.Laid().glyphs) smallest = std::min(smallest, glyph.size);
    const engine::Vec3 up = label.object->InWorld().y;
    return static_cast<int>(std::round(std::min(1000.f, smallest * std::hypot(up.x, up.y))));
  }

  static bool Holds(const Rect& outer, const Rect& inner, engine::Vec2 slack) {
    return inner.x >= outer.x - slack.x && inner.Max().x <= outer.Max().x + slack.x &&
           inner.y >= outer.y - slack.y && inner.Max().y <= outer.Max().y + slack.y;
  }

  // Whether a line ends inside a word, as that is longer than the line. Chat messages and an account's ID may
  // hold such words, and are shown at whatever length they have.
  static bool TearsWord(const engine::Label& label) {
    if (label.overflow == engine::Overflow::Show) return false;
    const engine::IconSheet& icons = engine::TextStyles::Find(label.style).icons;
    const std::u32string words = label.rich ? engine::ParseRichText(label.Words(), &icons).characters
                                            : engine::PlainText(label.Words()).characters;
    std::vector<engine::LineBreak> breaks;
    engine::FindLineBreaks(words, breaks);
    for (int i = 1; i < std::ssize(words); ++i) {
      if (breaks[i - 1] < engine::LineBreak::Allowed &&
          label.Laid().CaretAt(i).foot.y != label.Laid().CaretAt(i - 1).foot.y)
        return true;
    }
    return false;
  }

  static std::string OfText(const engine::Label& label) {
    if (!label.On()) return "";
    if (label.text.IsKey() && !engine::Texts::Get().Find(label.text.Text()))
      return "has no text for '" + label.text.Text() + "'";
    const std::string words = "\"" + label.Words() + "\"";
    for (const engine::PlacedGlyph& glyph : label.Laid().glyphs) {
      if (glyph.face && glyph.glyph == 0) return "has a character that no font has: " + words;
    }
    engine::Frame* frame = label.Get<engine::Frame>();
    if (!frame || label.Words().empty()) return "";
    // A line is higher than its letters, so it may stand out a little.
    if (!Holds(frame->Area(), label.Laid().covered, {2, label.Size() / 4}))
      return "leaves its frame: " + words;
    if (TearsWord(label)) return "tears a word: " + words;
    const int size = SizeOnScreen(label);  // 0 before an entrance
    return size == 0 || size >= kReadable ? "" : "is set in " + std::to_string(size) + " units: " + words;
  }

  // Scrolling can bring a control anywhere into its list's window, if it lies on the list's content.
  static std::string OfControl(const engine::Pressable& control) {
    engine::Frame* frame = control.Get<engine::Frame>();
    if (!frame || !control.Answers()) return "";
    engine::Vec2 middle = frame->WorldArea().Center();
    for (const engine::SceneObject* at = control.object->Parent(); at; at = at->Parent()) {
      if (const engine::ScrollView* list = at->Get<engine::ScrollView>(); list && list->scrolls) {
        if (!list->content->Contains(middle)) return "lies beyond what " + Driver::PathOf(*at) + " scrolls";
        const engine::Vec2 window = at->Get<engine::Frame>()->WorldArea().Center();
        middle = {list->horizontal ? window.x : middle.x, list->vertical ? window.y : middle.y};
      }
      engine::Mask* mask = at->Get<engine::Mask>();
      if (mask && !mask->Shows(middle)) return "is clipped by " + Driver::PathOf(*at);
    }
    const bool isOn = engine::Screen::Get().SafeArea().Contains(Driver::OnScreen(*control.object, middle));
    return isOn ? "" : "is off the screen or under its notch";
  }
};

}  // namespace game
