// Plays screens as a player does: by touches that go the whole way from the input to the control.
//
//   Driver ui(game);                          the game needs a Screen and Touches
//   ui.Tap("Tabs/Weekly");
//   ui.ScrollTo("Quests/Row17");
//   ui.Tap("Row17/Claim");
//   EXPECT_EQ(ui.TextOf("Chests/Total"), "60");
//
// A path names active objects, each anywhere below the one before. Of several that fit, the one drawn on top
// is meant. What can't be done fails the test at the caller's line, and says what is in the way.
// rewards.h, videos.h and toasts.h are for what many screens bring up, after_stage.h for a player who is no
// beginner.
#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <source_location>
#include <thread>

#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/object/game.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/mask.h"
#include "engine/ui/scroll_view.h"
#include "engine/value/log.h"
#include "engine/value/text.h"

namespace game {

class Driver {
 public:
  using Where = std::source_location;
  using SceneObject = engine::SceneObject;
  using Vec2 = engine::Vec2;

  // With a stand-in server every tick waits a little, since sockets take real time.
  enum class Pace { Alone, WithServer };
  explicit Driver(engine::Game& game, Pace pace = Pace::Alone) : game(game), pace(pace) {
    engine::Input::Get();
  }

  // --- Time ---
  void Seconds(float seconds) {
    for (long ticks = std::lround(seconds * 60); ticks > 0; --ticks) Tick();
  }
  // Moves the calendar on, as if the phone had slept, and lets screens notice. A joined server follows.
  void PassTime(engine::TimeSpan span) {
    engine::Time().manual->utc = engine::Time().manual->utc + span;
    Seconds(0.1f);
  }
  // False if it did not come true within these seconds.
  bool Until(const std::function<bool()>& condition, float seconds = 5) {
    for (long ticks = std::lround(seconds * 60); ticks > 0 && !condition(); --ticks) Tick();
    return condition();
  }
  // Until it is on the screen with nothing over it.
  bool WaitFor(const std::string& path, float seconds = 5, Where where = Where::current()) {
    return Until([&] { return Obstacle(path).empty(); }, seconds) || Fail(path + " " + Obstacle(path), where);
  }

  // --- What is there ---
  static SceneObject* Find(const std::string& path) {
    const std::vector<std::string> names = engine::Split(path, "/");
    SceneObject* top = nullptr;
    for (const engine::Frame* frame : engine::Objects().FindAll<engine::Frame>()) {
      if (Fits(*frame->object, names) && (!top || OrderOf(*frame->object) > OrderOf(*top)))
        top = frame->object;
    }
    return top;
  }
  static std::string PathOf(const SceneObject& object) {
    return (object.Parent() ? PathOf(*object.Parent()) + "/" : "") + object.name.Text();
  }
  static bool Sees(const std::string& path) { return Obstacle(path).empty(); }
  // Of its label or the first one below it, as the player reads it.
  static std::string TextOf(const std::string& path, Where where = Where::current()) {
    const SceneObject* found = Find(path);
    const engine::Label* label = found ? found->GetBelow<engine::Label>() : nullptr;
    if (!label) Fail(path + " shows no text", where);
    return label ? label->Words() : "";
  }
  // Why a finger can't reach it; empty if it can.
  static std::string Obstacle(const std::string& path) {
    SceneObject* target = Find(path);
    if (!target) return "is not there";
    const Vec2 place = PlaceOf(*target);
    if (!engine::Rect{0, 0, 720, engine::Screen::Get().Size().y}.Contains(place)) return "is off the screen";
    if (const SceneObject* mask = Clipper(*target)) return "is clipped by " + PathOf(*mask);
    if (OrderOf(*target) < 0 && !target->Get<engine::TouchArea>()) return "is invisible";
    if (engine::Touches::Get().block.On()) return "can't be touched: all touches are blocked";
    const float pixels = engine::Screen::Get().Width() / 720.f;
    const std::vector<SceneObject*> under = engine::Touches::Get().Under(place * pixels);
    const bool isControl = target->Get<engine::Touchable>();
    if (under.empty()) return isControl ? "takes no touches" : "";
    const SceneObject& top = *under.front();
    if (top.IsBelow(*target)) return "";
    if (isControl || OrderOf(top, false) > OrderOf(*target)) return "is covered by " + PathOf(top);
    return "";
  }
  // Its middle, in interface units from the screen's lower left corner.
  static Vec2 PlaceOf(SceneObject& object) { return OnScreen(object, AreaOf(object).Center()); }
  static Vec2 OnScreen(const SceneObject& object, Vec2 inWorld) {
    const engine::Screen& screen = engine::Screen::Get();
    const Vec2 low = engine::OnPlaneOf(object, {});
    const Vec2 high = engine::OnPlaneOf(object, Vec2(screen.Width(), screen.Height()));
    const Vec2 way = inWorld - low, across = high - low;
    return Vec2{way.x / across.x, way.y / across.y} * screen.Size();
  }

  // --- What a player does ---
  // Waits a moment for the control to arrive and come to rest.
  void Tap(const std::string& path, Where where = Where::current()) {
    if (!WaitFor(path, 2, where)) return;
    const engine::Ref<SceneObject> target = Find(path);
    Vec2 place = PlaceOf(*target);
    for (int ticks = 0; ticks < 60; ++ticks) {
      Tick();
      if (!target) break;
      const Vec2 before = std::exchange(place, PlaceOf(*target));
      if (Distance(before, place) < 2) break;
    }
    if (WaitFor(path, 1, where)) TapAt(place);  // so soon it would be the second half of a double tap
  }
  void TapAt(Vec2 place) {
    Finger(Kind::Down, place);
    Finger(Kind::Up, place);
  }
  // The finger rests before it lifts, so nothing coasts on.
  void Drag(Vec2 from, Vec2 to) {
    Finger(Kind::Down, from);
    for (int step = 1; step <= 6; ++step) Finger(Kind::Move, Lerp(from, to, step / 6.f));
    Seconds(0.3f);
    Finger(Kind::Up, to);
  }
  // Drags its list until it can be reached. A row that is not made yet needs its list in the path.
  void ScrollTo(const std::string& path, Where where = Where::current()) {
    const engine::Ref<engine::ScrollView> list = ListOf(path);
    if (!list) return void(Fail(path + " lies in nothing that scrolls", where));
    const Vec2 middle = PlaceOf(*list->object), size = list->Get<engine::Frame>()->Size();
    const Vec2 onwards = list->vertical ? Vec2{0, size.y / 4} : Vec2{-size.x / 4, 0};
    for (const float way : {1.f, -1.f}) {
      for (Vec2 before{-1e6f, 0}; !Sees(path) && Distance(before, list->Scrolled()) > 1;) {
        before = list->Scrolled();
        Drag(middle - onwards * way, middle + onwards * way);
        Seconds(0.7f);  // beyond an end it springs back
      }
    }
    WaitFor(path, 0, where);
  }
  void Back() {
    engine::Input::Get().Add({.kind = Kind::Back});
    Tick();
  }

  // Writes NAME.png, if STARVEIL_PICTURES names a folder for it.
  static void Picture(const std::string& name) {
    const char* folder = std::getenv("STARVEIL_PICTURES");
    if (!folder || !*folder) return;
    std::filesystem::create_directories(folder);
    engine::Screen::Get().SavePicture(std::string(folder) + "/" + name + ".png");
  }

 private:
  using Kind = engine::InputEvent::Kind;
  static constexpr int kFinger = 1;  // a pilot flies with finger 0

  static bool Fail(const std::string& why, Where where) {
    ADD_FAILURE_AT(where.file_name(), static_cast<int>(where.line())) << why;
    return false;
  }
  static engine::Rect AreaOf(SceneObject& object) { return object.Get<engine::Frame>()->WorldArea(); }
  static bool Fits(const SceneObject& object, const std::vector<std::string>& names) {
    if (object.name.Text() != names.back()) return false;
    size_t open = names.size() - 1;
    for (const SceneObject* at = object.Parent(); at && open > 0; at = at->Parent())
      open -= at->name.Text() == names[open - 1];
    return open == 0;
  }
  // The highest place in the last picture of what it shows; -1 if nothing of it was seen.
  static int OrderOf(const SceneObject& object, bool withChildren = true) {
    int order = -1;
    for (const auto* drawer :
         withChildren ? object.AllBelow<engine::Drawer>() : object.GetAll<engine::Drawer>()) {
      if (drawer->On() && drawer->fade > 0) order = std::max(order, drawer->PictureOrder());
    }
    return order;
  }
  static const SceneObject* Clipper(SceneObject& object) {
    for (const SceneObject* at = object.Parent(); at; at = at->Parent()) {
      engine::Mask* mask = at->Get<engine::Mask>();
      if (mask && !mask->Shows(AreaOf(object).Center())) return at;
    }
    return nullptr;
  }
  static engine::ScrollView* ListOf(const std::string& path) {
    if (const SceneObject* found = Find(path)) return found->GetAbove<engine::ScrollView>();
    for (std::string start = path; start.find('/') != start.npos;) {
      start.resize(start.rfind('/'));
      if (const SceneObject* found = Find(start)) return found->GetBelow<engine::ScrollView>();
    }
    return nullptr;
  }
  void Finger(Kind kind, Vec2 place) {
    engine::Input::Get().Add({.kind = kind, .finger = kFinger, .place = place});
    Tick();
  }

  void Tick() {
    game.Tick();
    if (pace == Pace::WithServer) std::this_thread::sleep_for(std::chrono::milliseconds(3));
  }

  engine::Game& game;
  Pace pace;
};

}  // namespace game
