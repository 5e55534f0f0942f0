// Texts on the screen and in the world.
//
//   { "Frame": { "size": [300, 60] },
//     "Label": { "text": { "key": "level", "with": [12] }, "style": "title" } }
//
//   label->SetText("12,500");                       a fixed text
//   label->SetText(Wording::Key("level", 13));      follows the language
//   Tween(label).To(&Label::shown, 1, 2).From(0);   appears as if typed
//
// With a Frame on its object a label fills it; without one it is placed around its object, as damage numbers
// are. For rich text tags see rich_text.h.
#pragma once

#include "engine/draw/drawer.h"
#include "engine/text/text_mesh.h"
#include "engine/text/text_style.h"
#include "engine/text/texts.h"
#include "engine/tween/property.h"
#include "engine/ui/layout.h"

namespace engine {

class Label : public Drawer, public Measured {
 public:
  Wording text;
  Name style;      // text_style.h
  float size = 0;  // of an em in interface units; 0 is the style's
  Color color = Color::Hex(0xE8F1FF);
  std::optional<float> outline;  // width in ems, up to 0.15; by default the style's, as is the color
  std::optional<Color> outlineColor;
  TextAlign align = TextAlign::Center;
  TextLevel level = TextLevel::Middle;
  bool rich = true, wrap = true;
  Overflow overflow = Overflow::Show;
  float smallest = TextLook{}.smallest;  // Shrink stops here
  float shown = 1;                       // share of its characters, for texts that appear as if typed

  void SetText(const Wording& to);
  void SetSize(float to);
  float Size() const { return size > 0 ? size : TextStyles::Find(style).size; }
  // The current text, localized, with its rich text tags.
  const std::string& Words() const { return Settle(), words; }

  // The preferred size in interface units, measured without drawing.
  Vec2 PreferredSize(float width = 0);
  float PreferredWidth() override { return PreferredSize().x; }
  float PreferredHeight(float width) override { return PreferredSize(width).y; }
  // Marks dependent layouts dirty. Call it after writing a field that changes the text's size.
  void Changed();

  void Created() override;
  void Enabled() override;
  void Draw(Batch& batch) override;
  Rect Bounds() const override;

  // The up-to-date text layout, in interface units around its object.
  const TextLayout& Laid() const { return Settle(), layout; }

 private:
  TextLook Look() const;
  void Read() const;  // refreshes `words` if the text or language changed
  void Settle() const;
  Rect Area() const;

  // What the layout was made from.
  mutable Wording readText;
  mutable int readRound = 0;
  mutable std::string words;
  mutable TextLook shaped;
  mutable Rect placedIn;
  mutable TextLayout layout;
  mutable TextMesh mesh;
  struct Liked {  // cached preferred sizes, for the most recent widths
    float width;
    Vec2 size;
  };
  mutable std::vector<Liked> liked;
  mutable bool isShaped = false, isPlaced = false, isBuilt = false;
};

inline const Property<Label, Color> kTextColor{"color", [](Label& label) { return label.color; },
                                               [](Label& label, Color to) { label.color = to; }};
inline const Property<Label, float> kTextAlpha{"color", [](Label& label) { return label.color.a; },
                                               [](Label& label, float to) { label.color.a = to; },
                                               axes::kAlpha};
inline const Property<Label, float> kTextSize{"size", [](Label& label) { return label.Size(); },
                                              [](Label& label, float to) { label.SetSize(to); }};

}  // namespace engine
