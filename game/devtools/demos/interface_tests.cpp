// An endless list, the frame rate, the clocks and the choice of a ship. The gallery's page "Small tests" has
// them.
#include <chrono>

#include "engine/draw/screen.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "game/devtools/mg_debug.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::devtools {

using namespace engine;

// Fifteen rows stand for a list without end: the one that leaves at one end comes back at the other.
class ScrollInfTest : public Component {
 public:
  Ref<ScrollView> scroll;
  Ref<SceneObject> gobRectExample;
  int count = 15;
  int headIndex = 0, lastIndex = 14;

  static inline Ref<ScrollInfTest> first;  // of those that exist

  void Created() override {
    if (!first) first = this;
  }
  void Start() override { Run(MakeRows()); }
  void Update() override {
    const float speed = scroll->velocity.y;
    for (const Ref<Frame>& row : rows) Shift(*row, speed * Time().delta);
    if (std::ssize(rows) < count) return;
    if (speed > 0 && rows.front()->AnchoredPosition().y > 300) {
      Shift(*rows.front(), -Span());
      std::ranges::rotate(rows, rows.begin() + 1);
      ++headIndex, ++lastIndex;
    } else if (speed < 0 && rows.back()->AnchoredPosition().y < -2600 && headIndex > 0) {
      Shift(*rows.back(), Span());
      std::ranges::rotate(rows, rows.end() - 1);
      --headIndex, --lastIndex;
    }
  }

 private:
  static constexpr float kPitch = 225;
  float Span() const { return kPitch * static_cast<float>(count); }  // from a row to where it comes back

  Routine MakeRows() {
    for (int i = 0; i < count; ++i) {
      SceneObject& row = Clone(*gobRectExample, {.parent = gobRectExample->Parent(), .active = true});
      row.name = Name("elem" + std::to_string(i));
      rows.emplace_back(row.Get<Frame>())->SetAnchoredPosition({0, -kPitch * static_cast<float>(i)});
      row.GetBelow<Label>()->SetText(row.name.Text());
      co_await Seconds(0.05f);
    }
  }
  static void Shift(Frame& row, float up) { row.SetAnchoredPosition(row.AnchoredPosition() + Vec2{0, up}); }

  std::vector<Ref<Frame>> rows;  // from the top
};
DESCRIBE(ScrollInfTest, scroll, gobRectExample, count, headIndex, lastIndex);

// On a label across the top of the screen. Ticks are all of one length, so it asks the machine's clock.
class FpsShow : public Component {
 public:
  void Enabled() override { last = Wall::now(); }
  void Update() override {
    if (Screen::Get().late) return;  // a tick that catches up draws no frame
    const Wall::time_point now = Wall::now();
    deltaTime += (std::chrono::duration<float>(now - std::exchange(last, now)).count() - deltaTime) * 0.1f;
    const int height = static_cast<int>(Screen::Get().Size().y);
    Get<Frame>()->SetHeight(static_cast<float>(height * 2 / 100));
    Get<Label>()->size = static_cast<float>(height * 2 / 150);
    if (deltaTime > 0)
      Get<Label>()->SetText(Format("{0:0.0} ms ({1:0} fps)", deltaTime * 1000, 1 / deltaTime));
  }

 private:
  using Wall = std::chrono::steady_clock;
  Wall::time_point last;
  float deltaTime = 0;
};
DESCRIBE(FpsShow);

class TimeCalculateTest : public Component {
 public:
  void Created() override { resetTime = Time().Local().Date() + TimeSpan::Hours(23); }

  void TimeRemain() {
    const DateTime now = Time().Local();
    const std::string remain = (resetTime < now ? "-" : "") + (resetTime - now).Text("hh:mm:ss");
    LogInfo(Format("ResetTime: {0}\nNowTime: {1}\nRemain: {2}", resetTime.Text(), now.Text(), remain));
  }
  void UtcTimeNow() { LogInfo(Time().Utc().Text()); }
  void UnixTimeNow() { LogInfo(std::to_string(Time().Utc().ToUnix())); }

 private:
  DateTime resetTime;
};
DESCRIBE(TimeCalculateTest, TimeRemain, UtcTimeNow, UnixTimeNow);

struct DeveloperLogTest : Component {
  DevId developer = DevId::DEV1;
  void Write() { MGDebug::Log(developer, "A line of " + NameOf(developer)); }
};
DESCRIBE(DeveloperLogTest, developer, Write);

struct VelmTest : Component {
  void btnSelectShip() { CanvasPopup::instance()->Show("ShowDialogSelectShip"); }
};
DESCRIBE(VelmTest, btnSelectShip);

}  // namespace game::devtools
