// The pages of texts.
#include "engine/object/game.h"
#include "engine/text/fonts.h"
#include "engine/tween/tween.h"
#include "engine/ui/label.h"
#include "engine/ui/touch.h"

namespace game {

using namespace engine;

// A row for each language there is. A touch makes it the language of all texts; the page's end brings back
// the one before.
class LanguageSheet : public Component {
 public:
  TemplateRef row;

  void Start() override {
    before = engine::Texts::Get().Language();
    for (const std::string& code : engine::Texts::Get().Languages()) AddRow(code);
    Run(Through());
  }
  void Disabled() override {
    if (!before.empty()) engine::Texts::Get().SetLanguage(before);
  }

 private:
  void AddRow(const std::string& code) {
    SceneObject& made = Clone(*row, {.parent = object});
    made.FindBelow("Code")->Get<Label>()->SetText(code);
    engine::Texts::Get().SetLanguage(code);
    made.FindBelow("Words")->Get<Label>()->SetText(engine::Texts::Of("language") + "  ·  " +
                                                   engine::Texts::Of("choose-ship"));
    made.Get<TouchEvents>()->onClick.Add(this, [this, code] {
      StopRoutines();
      engine::Texts::Get().SetLanguage(code);
    });
    engine::Texts::Get().SetLanguage(before);
  }
  // Until somebody chooses one.
  Routine Through() {
    while (true) {
      for (const std::string& code : engine::Texts::Get().Languages()) {
        engine::Texts::Get().SetLanguage(code);
        co_await Seconds(1.2f);
      }
    }
  }
  std::string before;
};
DESCRIBE(LanguageSheet, row);

// Types its label's text, rests, and begins anew.
class TypedText : public Component {
 public:
  float seconds = 2.5f, rest = 1.2f;

  void Start() override { Run(Type()); }

 private:
  Routine Type() {
    while (true) {
      co_await Tween(Get<Label>()).To(&Label::shown, 1, seconds).From(0.f).Ease(Ease::Linear);
      co_await Seconds(rest);
    }
  }
};
DESCRIBE(TypedText, seconds, rest);

}  // namespace game
