// The chat's list costs what is seen of it.
#include "bench/bench.h"
#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "game/social/chat/chat_list.h"

using namespace engine;
using namespace game;

// A tick of scrolling 300 messages against one of scrolling 20, at the speed of a fast flick.
BENCH(ScrollingALongChat, 1.5) {
  Game game;
  game.Add<Screen>();
  const auto model = game.templates.Build("Screen", game.templates.Resolve(Json::Parse(R"({
    "extends": "kit/screen#scene",
    "content": {"Chat": {"extends": "social/chat/panel", "LayoutItem": {"share": 1}}}})")));
  social::ChatList& list = kit::View(&Clone(*model)).Get<social::ChatList>();
  ScrollView& view = *list.Get<ScrollView>();
  game.Run(60);
  int shown = 0;
  float step = 40;
  const auto scroll = [&](int count) {
    if (std::exchange(shown, count) != count) {
      std::deque<social::ChatList::Line> lines;
      for (int i = 0; i < count; ++i)
        lines.push_back(
            {{.u = "7", .n = "Pilot", .a = 10, .m = "Cleared stage " + std::to_string(i) + " :D"}});
      list.Show(lines);
      view.ScrollTo(view.Furthest() / 2, true);
    }
    const float next = view.Scrolled().y + step;
    if (next < 0 || next > view.Furthest().y) step = -step;
    view.ScrollTo({0, next}, true);
    game.Tick();
  };
  return bench::Ratio([&] { scroll(300); }, [&] { scroll(20); });
}
