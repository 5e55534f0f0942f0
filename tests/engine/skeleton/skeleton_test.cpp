/*
 * Drives a small test skeleton tick by tick and compares events, bone places, log lines and drawn
 * pixels with values worked out by hand. The fixture makes one object with the skeleton and a
 * listener that writes down events and completed animations with the tick at which they came. A
 * test starts an animation, lets the game tick and then reads the bones. Sixty ticks are one
 * second, so a mix of 0.2 s takes 12 of them.
 */
#include "engine/skeleton/skeleton.h"

#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "engine/value/log.h"

using namespace engine;

namespace {

// Turns what the skeleton reports into one string that a test can compare whole: ticks since the
// last Take, then the name, with a "!" behind an animation that completed.
struct Diary : Component {
  std::string text;
  void Hear(const SkeletonEvent& event) { Write(event.name.Text()); }
  void Done(TrackEntry& entry) { Write(entry.animation->name.Text() + "!"); }
  void Write(const std::string& what) { text += std::to_string(Time().tick - began) + what + " "; }
  // Taking also restarts the count at the present tick, so the next story's numbers do not depend
  // on what ran before.
  std::string Take() {
    began = Time().tick;
    return std::exchange(text, {});
  }
  int64_t began = 0;
};

struct Skeletal : testing::Test {
  Game game{{.assets = "tests/engine/skeleton/assets"}};
  SceneObject& object = MakeObject("toy");
  Skeleton& toy = object.Add<Skeleton>();
  Diary& diary = object.Add<Diary>();

  void SetUp() override {
    toy.SetSkeleton({"toy"});
    toy.happened.Add(&diary, &Diary::Hear);
    toy.completed.Add(&diary, &Diary::Done);
    game.Tick();
    diary.Take();
  }
  std::string Story(int ticks) {
    game.Run(ticks);
    return diary.Take();
  }
  Vec2 Hand() { return toy.FindBone("hand")->Position(); }
};

// The stream stays open, so a caller can add a message with <<. A failure evaluates the first
// argument again to print it.
#define EXPECT_NEAR_POINT(a, b) EXPECT_NEAR(Distance(a, b), 0, 1e-3f) << (a).x << " " << (a).y

// Ticks are counted from the call: "6shoot" is 0.1 s later.
TEST_F(Skeletal, EventsAndEndsComeAtTheirTickHoweverItPlays) {
  // wave lasts 30 ticks, with begin at 0, shoot at 6 and end at 30. Speed 3 divides these, giving
  // 2 and 10; backwards, shoot comes at 30 - 6 = 24. Queued with a mix of 0.1 s, the second wave
  // starts 6 ticks before the first ends, at 24, so its shoot falls at 30 and its end at 54. What
  // lies at time 0 is written by the first tick, as 1.
  const struct {
    const char* how;
    std::function<void()> play;
    int ticks;
    const char* story;
  } cases[] = {
      {"once", [&] { toy.Play("wave"); }, 60, "1begin 6shoot 30end 30wave! "},
      {"looped", [&] { toy.Play("wave", {.loop = true}); }, 40,
       "1begin 6shoot 30end 30wave! 30begin 36shoot "},
      {"fast", [&] { toy.Play("wave", {.speed = 3}); }, 20, "1begin 2shoot 10end 10wave! "},
      {"all in one tick", [&] { toy.Play("wave", {.speed = 100}); }, 2, "1begin 1shoot 1end 1wave! "},
      {"backwards", [&] { toy.Play("wave", {.backwards = true}); }, 60, "1end 24shoot 30begin 30wave! "},
      {"backwards in a loop", [&] { toy.Play("wave", {.loop = true, .backwards = true}); }, 55,
       "1end 24shoot 30begin 30wave! 30end 54shoot "},
      {"replaced", [&] { toy.Play("wave"), game.Run(10), toy.Play("lift", {.mix = 0.1f}); }, 30,
       "1begin 6shoot "},
      {"queued", [&] { toy.Play("wave"), toy.Queue("wave", {.mix = 0.1f}); }, 60,
       "1begin 6shoot 24begin 30end 30wave! 30shoot 54end 54wave! "},
      {"queued after a cycle", [&] { toy.Play("wave", {.loop = true}), game.Run(10), toy.Queue("lift"); }, 60,
       "1begin 6shoot 30end 30wave! "},
      {"queued after a delay", [&] { toy.Play("lift"), toy.Queue("wave", {.delay = 0.25f}); }, 25,
       "15begin 21shoot "},
      {"set back", [&] { toy.Play("wave"), game.Run(10), toy.Current()->time = 0; }, 20,
       "1begin 6shoot 11begin 16shoot "},
      {"two tracks", [&] { toy.Play("wave", {.track = 200}), toy.Play("lift", {.track = 3}); }, 60,
       "1begin 6shoot 30end 30wave! 60lift! "},
      {"a pose without a name", [&] { toy.QueueFade(0, 0.1f); }, 10, ""},
  };
  for (const auto& c : cases) {
    toy.ClearAll();
    diary.Take();
    c.play();
    // Some cases run the game inside play. With 10 of 30 ticks already gone, Story runs only the
    // other 20.
    const int64_t run = Time().tick - diary.began;
    EXPECT_EQ(Story(c.ticks - static_cast<int>(run)), c.story) << c.how;
  }
  EXPECT_TRUE(toy.UsedTracks().empty()) << "a track that faded out is free";
}

TEST_F(Skeletal, AnimationsMixAndLieOverEachOther) {
  EXPECT_NEAR_POINT(Hand(), (Vec2{2, 0}));
  // The arm stands at (1, 0) with the hand 1 beyond it. lift raises the arm to (1, 1) and turns it
  // by 180 degrees, which puts the hand at (0, 1).
  toy.Play("lift");
  game.Tick();
  EXPECT_NEAR_POINT(Hand(), (Vec2{0, 1})) << "raised by 1 and turned back";
  toy.Play("stretch", {.track = 1});
  game.Tick();
  EXPECT_NEAR_POINT(Hand(), (Vec2{0, 1})) << "a higher track changes only what it moves";
  EXPECT_NEAR(Length(toy.FindBone("hand")->InSkeleton().x), 2, 1e-4f);

  toy.Fade(0, 0.2f);
  game.Run(6);
  EXPECT_NEAR_POINT(Hand(), (Vec2{1, 0.5f} + Direction(90))) << "half way to the set-up pose";
  game.Run(6);
  EXPECT_NEAR_POINT(Hand(), (Vec2{2, 0}));

  // Both turn the arm to 180 degrees: between them it must not sink.
  toy.Play("lift");
  game.Tick();
  // Six ticks into the 12 of this mix, two poses laid on at half weight each would reach only 0.75
  // of the turn, 135 degrees, and the hand would leave its place.
  toy.Play("lift", {.mix = 0.2f});
  game.Run(6);
  EXPECT_NEAR_POINT(Hand(), (Vec2{0, 1}));
  toy.Clear(0);
  game.Tick();
  EXPECT_NEAR_POINT(Hand(), (Vec2{2, 0})) << "at once";
  EXPECT_NEAR(Length(toy.FindBone("hand")->InSkeleton().x), 2, 1e-4f) << "the other track plays on";
}

// "lift" moves the hand from (2, 0) to (0, 1).
TEST_F(Skeletal, NoPoseBeginsOrEndsInOneTick) {
  SceneObject& born = MakeObject("born");
  Skeleton& fresh = born.Add<Skeleton>();
  fresh.SetSkeleton({"toy"});
  fresh.Play("lift", {.mix = 0.2f});
  toy.Play("lift", {.track = 1, .mix = 0.2f});
  Vec2 before = Hand();
  // Unmixed, lift would move the hand by about 2.24 in one tick, far over the limit of 0.5.
  // Fifteen ticks outlast the 12 of a mix. The last place is kept between calls, so the first tick
  // after a change is measured too.
  const auto glides = [&] {
    for (int tick = 0; tick < 15; ++tick) {
      game.Tick();
      EXPECT_LT(Distance(Hand(), std::exchange(before, Hand())), 0.5f) << "tick " << tick;
    }
  };
  glides();
  EXPECT_NEAR_POINT(Hand(), (Vec2{0, 1}));
  EXPECT_NEAR_POINT(fresh.FindBone("hand")->Position(), (Vec2{0, 1}));
  toy.ClearAll();
  glides();
  EXPECT_NEAR_POINT(Hand(), (Vec2{2, 0}));
  toy.Play("lift", {.mix = 0.2f});
  glides();
  toy.ClearAll();
  toy.Play("lift", {.mix = 0.2f});
  game.Run(5);
  EXPECT_NEAR_POINT(Hand(), (Vec2{0, 1})) << "what begins in the same tick mixes with what ends";
  toy.ClearAll(0);
  game.Tick();
  // wave turns the arm by 180 degrees a second, so 6 ticks give 18. Weighting it by its half
  // finished mix would show only 9.
  toy.Play("wave", {.mix = 0.2f});
  game.Run(6);
  EXPECT_NEAR_POINT(Hand(), (Vec2{1, 0} + Direction(18))) << "a quick recoil shows whole";
  toy.Play("lift");
  game.Tick();
  toy.Play("wave", {.mix = 0.2f});
  toy.Play("lift", {.track = 1, .mix = 0.2f});
  game.Run(6);
  EXPECT_NEAR_POINT(Hand(), (Vec2{0, 1})) << "a pose that moves to a higher track stands still";
  toy.ClearAll(0);
  game.Tick();
  // After a tick switched off there is no visible pose to glide from, so lift stands in full after
  // one tick in spite of its mix.
  toy.SetEnabled(false);
  game.Tick();
  toy.SetEnabled(true);
  toy.Play("lift", {.track = 1, .mix = 0.2f});
  game.Tick();
  EXPECT_NEAR_POINT(Hand(), (Vec2{0, 1})) << "what was hidden appears as its animation begins";
  toy.Play("wave", {.track = 1, .mix = 0.2f});
  game.Tick();
  toy.ClearAll(0);
  toy.speed = 0;
  game.Tick();
  EXPECT_NEAR_POINT(Hand(), (Vec2{2, 0})) << "no half mixed pose is left standing";
  toy.speed = 1;
  // Four ticks at speed 5 are a third of a second, or 60 degrees. The mix on track 0 must not hold
  // that back.
  toy.Play("wave", {.track = 1, .speed = 5});
  game.Run(3);
  toy.Play("stretch", {.mix = 0.2f});
  game.Tick();
  EXPECT_NEAR_POINT(Hand(), (Vec2{1, 0} + Direction(60))) << "a quick move goes on while another track mixes";
  toy.ClearAll(0);
  toy.Play("spin");
  // The expected -18 is half of -36, the short way back from 324 degrees. The long way would pass
  // 162.
  game.Run(54);
  toy.ClearAll(0.2f);
  game.Run(6);
  EXPECT_NEAR_POINT(Hand(), (Vec2{1, 0} + Direction(-18))) << "a spinning part ends its turn the shorter way";
}

TEST_F(Skeletal, BonesFollowCodeAndObjectsFollowBones) {
  object.SetPosition({10, 0});
  object.SetAngle(90);
  SceneObject& near = object.AddChild("muzzle");
  near.Add<BoneFollower>().bone = "hand";
  SceneObject& far = MakeObject("far");
  BoneFollower& follower = far.Add<BoneFollower>();
  follower.skeleton = &toy;
  follower.bone = "gun";
  toy.Play("wave", {.loop = true});
  // The hand lies 1 beyond the arm, so at 4 along the skeleton's x. The object's quarter turn
  // makes that 4 upward from (10, 0).
  toy.FindBone("arm")->SetPosition({3, 0});
  toy.FindBone("arm")->SetAngle(0);
  toy.FindBone("aim")->SetPosition({5, 0});
  game.Run(7);
  EXPECT_NEAR_POINT(near.WorldPosition().XY(), (Vec2{10, 4})) << "what code sets holds over the animation";
  EXPECT_NEAR_POINT(far.WorldPosition().XY(), (Vec2{10, 0}));
  EXPECT_NEAR(far.WorldAngle(), 0, 1e-2f)
      << "the gun looks along x, a quarter turn back from its upright rest";
  // Released, the arm follows wave again. At speed 0 its time stays at 0.25 s, which makes 45
  // degrees.
  toy.FindBone("arm")->Release();
  toy.FindBone("hand")->hidden = true;
  toy.FindBone("hand")->SetScale({3, 3});
  toy.Current()->speed = 0;
  toy.Current()->time = 0.25;
  game.Tick();
  EXPECT_NEAR_POINT(near.Position().XY(), (Vec2{1, 0} + Direction(45)));
  EXPECT_EQ(toy.FindBone("hand")->InSkeleton().x, Vec2());
}

struct Waiter : Component {
  std::string text;
  // The first wave runs to its end and yields true. The second outcome is taken before lift
  // replaces its wave and awaited only afterwards, so it must still tell that it was stopped.
  Routine Watch(Skeleton& skeleton) {
    const bool ended = co_await skeleton.Play("wave").Done();
    text += ended ? "ended " : "stopped ";
    const Outcome second = skeleton.Play("wave").Done();
    skeleton.Play("lift");
    const bool endedToo = co_await second;
    text += endedToo ? "ended" : "stopped";
  }
  int heard = 0;
  Ref<Skeleton> skeleton;
  void Once(TrackEntry&) {
    ++heard;
    skeleton->completed.Remove(this, &Waiter::Once);
    skeleton->Play("wave", {.speed = 100});
  }
};

TEST_F(Skeletal, ListenersMayChangeWhatTheyListenTo) {
  Waiter& waiter = object.Add<Waiter>();
  waiter.Run(waiter.Watch(toy));
  game.Run(40);
  EXPECT_EQ(waiter.text, "ended stopped");

  waiter.skeleton = &toy;
  toy.completed.Add(&waiter, &Waiter::Once);
  toy.Play("wave", {.speed = 100});
  game.Run(3);
  EXPECT_EQ(waiter.heard, 1);
  // The diary still counts from SetUp: after 40 ticks the first fast wave ends at 41, and the one
  // started inside Once at 42.
  EXPECT_NE(diary.text.find("42wave!"), std::string::npos) << diary.text;

  toy.manual = true;
  toy.Play("wave");
  diary.Take();
  game.Run(60);
  // In manual mode the 60 ticks moved nothing. Advance passes begin at 0 and shoot at 0.1 s, both
  // written with the game's tick.
  toy.Advance(0.2f);
  EXPECT_EQ(diary.Take(), "60begin 60shoot ");
  toy.SetSkeleton({"toy"});
  toy.Play("wave");
  toy.Advance(1);
  EXPECT_EQ(diary.Take(), "") << "new data, new listeners";
}

TEST_F(Skeletal, EachPooledLifeBeginsAnew) {
  SceneObject& source = MakeObject("source", {.active = false});
  source.Add<Skeleton>().skeleton = {"toy"};
  source.Get<Skeleton>()->animation = "wave";
  SceneObject& first = Spawn(source);
  first.Get<Skeleton>()->Play("lift");
  first.Get<Skeleton>()->Play("stretch", {.track = 4});
  game.Tick();
  first.SetActive(false);
  // The object that was switched off is handed out again, so lift and track 4 would show here if
  // its first life were kept.
  EXPECT_EQ(&Spawn(source), &first);
  EXPECT_EQ(first.Get<Skeleton>()->Playing(), "wave");
  EXPECT_EQ(first.Get<Skeleton>()->UsedTracks(), std::vector<int>{0});
}

TEST_F(Skeletal, MistakesGiveOneLineAndTheGameGoesOn) {
  {
    const LogCapture log;
    toy.Play("nonsense", {.loop = false}).completed.Add(&diary, [&] { diary.Write("over"); });
    game.Run(2);
    EXPECT_EQ(log.Count(LogLevel::Error), 1);
    EXPECT_NE(diary.Take().find("over"), std::string::npos) << "whoever waits for it goes on";
    toy.SetSkeleton({"lost"});
    toy.SetSkeleton({"lost"});
    game.Tick();
    EXPECT_EQ(log.Count(LogLevel::Error), 2);
    EXPECT_GT(toy.Bounds().width, 0.5f) << "a mark is seen";
  }
  const struct {
    const char *json, *message;
  } cases[] = {
      {R"({"bones": {"a": {"parent": "b"}}, "slots": {}})", "no bone 'b'"},
      {R"({"bones": {"a": {}}, "slots": {"s": {"bone": "a", "pictur": "x"}}})", "'pictur' means nothing"},
      {R"({"bones": {"a": {}}, "slots": {}, "animations": {"x": {"length": 1, "events": [[2, "e"]]}}})",
       "outside"},
      {R"({"bones": {"a": {}}, "slots": {}, "animations": {"x": {"length": 1, "bones": {"a": {"angle": [[0.5, 1], [0.5, 2]]}}}}})",
       "stand by time"},
      {R"({"bones": {"a": {}}, "slots": {}, "animations": {"x": {"length": 1, "bones": {"a": {"place": [[0, 1]]}}}}})",
       "x and y"},
  };
  for (const auto& c : cases) {
    try {
      SkeletonData::Read(Json::Parse(c.json, "made.json"));
      ADD_FAILURE() << c.json;
    } catch (const JsonError& e) {
      EXPECT_NE(std::string(e.what()).find(c.message), std::string::npos) << e.what();
    }
  }
}

TEST_F(Skeletal, LooksChangeInTheSamePicture) {
  Screen& screen = game.Add<Screen>(ScreenOptions{.width = 72, .height = 128});
  const auto add = [](const char* name, uint8_t light) {
    auto texture = std::make_unique<Texture>(100, 100);
    std::vector<uint8_t> pixels(100 * 100 * 4, light);
    // Each fourth byte is alpha. Left at 0, it would make the dark picture see-through instead of
    // black.
    for (size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
    texture->Write(0, 0, 100, 100, pixels.data());
    Pictures::Add(name, std::move(texture));
  };
  add("white", 255);
  add("dark", 0);
  // Draws a new frame and reads one point as 0xRRGGBB. Ten pixels are one unit and rows count down
  // from the top, so (0, 0) is column 36, row 64.
  const auto seen = [&](Vec2 place) {
    game.Tick();
    const std::vector<uint8_t> pixels = screen.Pixels();
    const int x = static_cast<int>((place.x + 3.6f) * 10), y = static_cast<int>((6.4f - place.y) * 10);
    const uint8_t* pixel = &pixels[(y * 72 + x) * 3];
    return pixel[0] << 16 | pixel[1] << 8 | pixel[2];
  };
  const Vec2 body{0, 0}, hand{2, 0};
  EXPECT_EQ(seen(body), 0xFFFFFF);
  EXPECT_EQ(seen(hand), 0x0000FF);
  toy.SetSkin("dark");
  EXPECT_EQ(seen(body), 0x000000);
  toy.black = Color::Hex(0xFF0000);
  toy.color = Color::Hex(0x00FFFF);
  EXPECT_EQ(seen(body), 0xFF0000) << "black becomes red";
  toy.pictures["dark"].Set(Name("white"));
  EXPECT_EQ(seen(body), 0x00FFFF);
  toy.pictures.Clear();
  toy.black = Color::Hex(0);
  // Magenta on the slot and the cyan still set on the whole skeleton have only blue in common.
  toy.FindSlot("hand")->color = Color::Hex(0xFF00FF);
  EXPECT_EQ(seen(hand), 0x0000FF) << "tinted";
  toy.FindSlot("hand")->hidden = true;
  EXPECT_EQ(seen(hand), 0x080818);
  // Shows the slot again; otherwise the check of fade would pass because of the hidden slot.
  toy.ResetSlots();
  toy.fade = 0;
  EXPECT_EQ(seen(hand), 0x080818);
}

}  // namespace
