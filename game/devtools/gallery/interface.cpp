// The pages of the interface.
#include "engine/object/game.h"
#include "engine/tween/tween.h"
#include "engine/ui/cell_list.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/raise.h"

namespace game {

using namespace engine;

// Lifts one button after another above a dark layer, as tutorials do, and greys out a branch.
class RaisePage : public Component {
 public:
  Ref<SceneObject> dark, branch;
  std::vector<Ref<SceneObject>> buttons;
  float pause = 2.5f;

  void Start() override { Every(pause, &RaisePage::Next, TimeKind::Game, 0.5f); }
  // A round begins and ends without a dark layer.
  void Next() {
    raised.End();
    shown = (shown + 1) % (static_cast<int>(buttons.size()) + 1);
    dark->SetActive(shown > 0);
    if (shown == 0) return;
    SceneObject& button = *buttons[shown - 1];
    raised = Raise(button);
    Tween(button).PunchScale(0.08f, 0.4f, 5);
  }
  void Grey() {
    grey = !grey;
    Tween(branch->GetOrAdd<FadeGroup>()).To(&FadeGroup::grey, grey ? 1.f : 0.f, 0.3f);
  }

 private:
  Token raised;
  int shown = 0;
  bool grey = false;
};
DESCRIBE(RaisePage, dark, branch, buttons, pause, Next, Grey);

// Says more and more, then begins anew.
class GrowingText : public Component {
 public:
  std::string text;

  void Start() override { Every(0.25f, &GrowingText::Grow, TimeKind::Game, 0); }
  void Grow() {
    end = end >= text.size() ? text.find(' ') : std::min(text.find(' ', end + 1), text.size());
    Get<Label>()->SetText(text.substr(0, end));
  }

 private:
  size_t end = 0;
};
DESCRIBE(GrowingText, text);

// A ranking of thousands, of which only the visible rows exist.
class RankList : public Component {
 public:
  int count = 5000;

  void Start() override {
    CellList& list = *Get<CellList>();
    list.onFill.Add(this, &RankList::Fill);
    list.SetCount(count);
    Run(Travel());
  }

 private:
  void Fill(SceneObject* row, int index) {
    static constexpr const char* kShips[] = {"azure", "nova", "titan", "comet", "aurora", "falcon"};
    row->Find("Rank")->Get<Label>()->SetText(Format("{0:N0}", index + 1));
    row->Find("Ship")->Get<Image>()->SetPicture(std::string("ships/") + kShips[index * 7 % 6]);
    row->Find("Name")->Get<Label>()->SetText(Format("Pilot {0:000}", index * 7919 % 1000));
    row->Find("Score")->Get<Label>()->SetText(Format("{0:N0}", 9900000 / (index + 3)));
  }
  Routine Travel() {
    co_await Seconds(1);
    Get<CellList>()->ScrollTo(40);
  }
};
DESCRIBE(RankList, count);

}  // namespace game
