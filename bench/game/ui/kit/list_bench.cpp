// A list costs what is seen of it, however long it is.
#include "bench/bench.h"
#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "game/ui/kit/widgets.h"

using namespace engine;
using namespace game;

// A tick of scrolling 1,000 rows against one of scrolling 20, at the speed of a fast flick.
BENCH(ScrollingALongList, 1.5) {
  Game game;
  game.Add<Screen>();
  const auto model = game.templates.Build("Screen", game.templates.Resolve(Json::Parse(R"({
    "extends": "kit/screen#scene", "content": {"List": {"extends": "kit/list", "row": {"extends": "kit/task"}}}})")));
  kit::List& list = kit::View(&Clone(*model)).Get<kit::List>();
  ScrollView& view = *list.cells->Get<ScrollView>();
  list.Show(20, {&list, [](kit::View row, int index) {
                   row.SetText("Name", "Destroy " + std::to_string(index) + " enemies");
                   row.Get<kit::ProgressBar>("Bar").Set(index % 10, 10);
                 }});
  game.Run(60);
  float step = 40;
  const auto scroll = [&](int rows) {
    if (list.Count() != rows) {
      list.Refresh(rows);
      view.ScrollTo(view.Furthest() / 2, true);
    }
    const float next = view.Scrolled().y + step;
    if (next < 0 || next > view.Furthest().y) step = -step;
    view.ScrollTo({0, next}, true);
    game.Tick();
  };
  return bench::Ratio([&] { scroll(1000); }, [&] { scroll(20); });
}
