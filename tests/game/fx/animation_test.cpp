/*
 * Clones a small ship, plays its animations and checks after counted steps what the skeleton shows
 * and what the listeners told. Callbacks write into one shared string, story, so its text proves
 * which events came, in which order, and that none came twice. Expected times follow from the
 * animation lengths given below, divided by the speed in force. Most tests go on using the same
 * ship and the same listener, so a later check starts from the state that the earlier steps left.
 */
#include <gtest/gtest.h>

#include "engine/object/template.h"
#include "game/fx/motion/skeleton_animation_manager.h"
#include "game/fx/skeletal_animation_custom.h"
#include "game/fx/skeletal_events.h"

using namespace game;
using engine::Game;
using engine::Skeleton;

namespace {

// A ship: "idle" loops, "action-shoot1" takes 0.2 s, "action-shoot2" 1 s with the event "shoot" at 0.5 and
// 0.65 s.
struct Animations : testing::Test {
  Game game;
  // Holds the built sources until the test ends. Declared after game, so they are destroyed before
  // it.
  std::vector<std::unique_ptr<engine::SceneObject>> sources;
  std::string story;

  // The text is spliced between two braces, so it must be one or more "Component": {...} members
  // without braces around them. The clone has already run two steps when it is returned.
  engine::SceneObject& Make(const std::string& more) {
    sources.push_back(engine::Templates::Get().Build(
        "ship", engine::Json::Parse(R"({ "Skeleton": { "skeleton": "ships/azure" }, )" + more + " }")));
    engine::SceneObject& made = Clone(*sources.back());
    game.Run(2);
    return made;
  }
  // Rounds to whole steps of a sixtieth of a second: 0.55 becomes 33 steps.
  void Seconds(float seconds) { game.Run(static_cast<int>(std::lround(seconds * 60))); }
  engine::Callback<int> Count() {
    return {&game, [this](int number) { story += std::to_string(number) + " "; }};
  }
  // The lambda keeps the pointer and not the text, so pass a literal or something that outlives
  // the callback.
  engine::Callback<> Tell(const char* what) {
    return {&game, [this, what] { story += what; }};
  }
};

// "idle" and "die" share the first track and the two shots the second, so one of each pair can
// play at a time.
constexpr const char kManager[] = R"("SkeletalAnimManager": {
  "trackAssetGroups": [
    { "animConfigs": [{ "animAsset": "idle", "isLoop": true }, { "animAsset": "die" }] },
    { "animConfigs": [{ "animAsset": "action-shoot2", "isLoop": true }, { "animAsset": "action-shoot1" }] }],
  "animIdle": { "animations": ["idle"], "timeScale": 0.5 } })";

TEST_F(Animations, AGroupTakesItsTracksAndFadesTheOthers) {
  Skeleton& skeleton = *Make(kManager).Get<Skeleton>();
  SkeletalAnimManager& manager = *skeleton.Get<SkeletalAnimManager>();
  manager.PlayAnimGroup({2, {"idle", "die", "action-shoot2", "unknown"}});
  EXPECT_EQ(skeleton.Playing(0), "idle") << "the first of a track wins";
  EXPECT_EQ(skeleton.Playing(1), "action-shoot2");
  EXPECT_EQ(skeleton.speed, 2);
  Seconds(0.1f);
  const double idleSince = skeleton.Current(0)->time;
  // An empty group must leave the speed alone, while DoIdle below brings in the 0.5 of animIdle.
  manager.PlayAnimGroup({});
  EXPECT_EQ(skeleton.speed, 2);
  manager.DoIdle();
  EXPECT_EQ(skeleton.Current(0)->time, idleSince) << "what plays goes on";
  EXPECT_EQ(skeleton.speed, 0.5f);
  Seconds(1);
  EXPECT_TRUE(skeleton.Playing(1).Empty());
  // DoIdle emptied the second track because its group has nothing there. ADDITIVE must spare the
  // first track in the same situation.
  manager.PlayAnimGroup({1, {"action-shoot1"}}, PlayAnimGroupMode::ADDITIVE);
  EXPECT_EQ(skeleton.Playing(0), "idle");
  Seconds(0.5f);
  EXPECT_TRUE(skeleton.Playing(1).Empty()) << "one that does not loop fades by itself";
}

TEST_F(Animations, KeyedEventsBecomeNumbersUpToALimit) {
  Skeleton& skeleton = *Make(kManager).Get<Skeleton>();
  SkeletalEventsSequenceListener shots;
  shots.skeletonAnimation = &skeleton;
  shots.anim.animations = {"action-shoot2"};
  shots.nameEventShots = {"shoot", "no such event"};
  // The animation loops every second, so three seconds hold six events: 0.5, 0.65, 1.5, 1.65, 2.5
  // and 2.65. The limit of 3 ends it at 1.5 s, and the later Stop must not tell "end" again.
  shots.Start(Count(), Tell("end"), 3);
  Seconds(3);
  shots.Stop();
  EXPECT_EQ(story, "0 1 2 end");
  // Without a limit it is Stop that tells the end. It comes at 0.6 s, between the two events, so
  // the one at 0.65 must stay uncounted.
  shots.Start(Count(), Tell("stopped"));
  Seconds(0.6f);
  shots.Stop();
  Seconds(1);
  EXPECT_EQ(story, "0 1 2 end0 stopped");

  story.clear();
  // The first event starts the same listener anew from inside its own callback. The old end,
  // "replaced", must then never be told although its limit of 1 was reached, and the numbers begin
  // again at 0.
  shots.Start({&skeleton, [&](int) { shots.Start(Count(), Tell("again"), 2); }}, Tell("replaced"), 1);
  Seconds(4);
  EXPECT_EQ(story, "0 1 again") << "a trigger may restart its listener";
}

TEST_F(Animations, TimedEventsFollowTheGroupsPace) {
  Skeleton& skeleton = *Make(kManager).Get<Skeleton>();
  SkeletalCustomEventsSequenceListener shots;
  shots.skeletonAnimation = &skeleton;
  shots.anim = {2, {"idle"}};
  shots.eventNormalizedTimePoints = {0.25f, 0.75f};
  // At speed 2 a cycle takes 0.5 s, so the events fall at 0.125, 0.375 and 0.625 s. The third one
  // reaches the limit, but "end" waits for that cycle to finish at 1 s.
  shots.isWaitEndCycleToStop = true;
  shots.Start(*skeleton.Get<SkeletalAnimManager>(), Count(), Tell("end"), 3);
  Seconds(0.3f);
  EXPECT_EQ(story, "0 ");
  Seconds(0.3f);
  EXPECT_EQ(story, "0 1 ");
  Seconds(0.1f);
  EXPECT_EQ(story, "0 1 2 ") << "the next cycle began after half a second";
  Seconds(0.4f);
  EXPECT_EQ(story, "0 1 2 end");

  story.clear();
  // A length given here takes the place of the animation's own and is still divided by the group's
  // speed: 0.2 / 2 is 0.1 s, which makes five cycle ends in 0.55 s.
  shots.animCycleDuration = 0.2f;
  shots.eventNormalizedTimePoints = {1};
  shots.Start(*skeleton.Get<SkeletalAnimManager>(), Count());
  Seconds(0.55f);
  EXPECT_EQ(story, "0 1 2 3 4 ") << "an event at the end of a cycle does not hold up the next";

  shots.animCycleDuration = 0;
  shots.Start(*skeleton.Get<SkeletalAnimManager>(), {}, {});
  Seconds(0.1f);  // and it does not hang
}

// "die" is left out of the rows, though the skeleton has it. The last lines of the next test need
// that.
constexpr const char kCustom[] = R"("SkeletalAnimationCustom": { "animDatas": {
  "columns": ["name", "isLoop"], "rows": [["idle", true], ["action-shoot1", false], ["booster", false]] } })";

TEST_F(Animations, ANamedAnimationReturnsToIdleAndTellsItsEnd) {
  SkeletalAnimationCustom& animation = *Make(kCustom).Get<SkeletalAnimationCustom>();
  // The result is the length at normal speed. At speed 2 the half second is over after 0.25 s,
  // which is why the end is told between the checks at 0.2 and 0.3 s.
  EXPECT_FLOAT_EQ(
      animation.PlayAnimation("booster", {.resetToIdle = true, .speed = 2, .onComplete = Tell("end")}), 0.5f);
  Seconds(0.2f);
  EXPECT_EQ(story, "");
  Seconds(0.1f);
  EXPECT_EQ(story, "end");
  EXPECT_TRUE(animation.IsIdleAnim());
  // The next call drops this callback although it plays on another track, so the story stays at
  // "end".
  animation.PlayAnimation("booster", {.onComplete = Tell("dropped")});
  animation.PlayAnimation("action-shoot1", {.track = 1, .setEmptyTrackWhenDone = true});
  Seconds(1);
  EXPECT_EQ(story, "end");
  EXPECT_TRUE(animation.Get<Skeleton>()->Playing(1).Empty());
  // Plays on the very track that is to be emptied when the shot is done, so emptying after the
  // callback would cut it. "booster" does not ask for an empty track itself and is therefore still
  // named there after its half second.
  const auto goOn = [&] { animation.PlayAnimation("booster", {.track = 1}); };
  animation.PlayAnimation("action-shoot1",
                          {.track = 1, .setEmptyTrackWhenDone = true, .onComplete = {&animation, goOn}});
  Seconds(1);
  EXPECT_EQ(animation.Get<Skeleton>()->Playing(1), "booster") << "what the callback plays is not cut";
  EXPECT_EQ(animation.PlayAnimation("die"), 0) << "not among its animations";
  EXPECT_GT(animation.PlayAnimation("die", {.isLoop = false}), 0) << "the caller says how it is played";
}

TEST_F(Animations, SeveralFollowEachOtherAndAPauseGoesOnWhereItStood) {
  SkeletalAnimationCustom& animation = *Make(kCustom).Get<SkeletalAnimationCustom>();
  // "last" is told while "booster" still plays: it cannot have begun before 0.4 s, lasts half a
  // second, and the story is checked at 0.6 s.
  animation.Run(animation.PlayMultiAnim(0, 0.1f, Tell("last"), {{"idle", 0.4f}, {"booster"}}));
  Seconds(0.4f);
  EXPECT_TRUE(animation.IsIdleAnim());
  Seconds(0.2f);
  EXPECT_EQ(animation.GetAnimCurrent(), "booster");
  EXPECT_EQ(story, "last");
  const double before = animation.Get<Skeleton>()->Current(0)->time;
  animation.PauseInDuration(0.2f);
  Seconds(0.1f);
  // Asked for again after 0.1 s, the pause reaches to 0.3 s. The check at 0.25 s would fail if the
  // first request still ended it at 0.2 s.
  animation.PauseInDuration(0.2f);
  Seconds(0.15f);
  EXPECT_EQ(animation.Get<Skeleton>()->Current(0)->time, before);
  Seconds(0.1f);
  EXPECT_GT(animation.Get<Skeleton>()->Current(0)->time, before);
  animation.PauseInDuration(5);
  animation.object->SetActive(false);
  animation.object->SetActive(true);
  Seconds(0.1f);
  EXPECT_GT(animation.Get<Skeleton>()->Current(0)->time, 0) << "a pause ends with the object's life";
}

TEST_F(Animations, ASkeletonThatSavesTimeMovesTwoTicksInThreeAloneOrByTheManager) {
  engine::SceneObject& ship = Make(
      R"("SkeletonAnimationOptimize": {"frameUpdate": 2}, "SkeletonAnimationManager": {"updateFrame": 2})");
  auto& saver = *ship.Get<SkeletonAnimationOptimize>();
  const auto movedInHalfASecond = [&] {
    // Playing anew puts the time back to 0 for each measurement. Half a second is 30 steps, of
    // which 20 move the skeleton: 20 / 60 is a third of a second.
    const engine::TrackEntry& entry = ship.Get<Skeleton>()->Play("idle", {.loop = true});
    Seconds(0.5f);
    return entry.time;
  };
  EXPECT_NEAR(movedInHalfASecond(), 1 / 3.0, 0.001);
  saver.SetEnabled(false);
  SkeletonAnimationManager::Instance()->AddEntity(saver);
  EXPECT_NEAR(movedInHalfASecond(), 1 / 3.0, 0.001);
  // With its own component off and no manager, nothing moves the skeleton, so this also shows that
  // the manager did the work before.
  SkeletonAnimationManager::Instance()->RemoveEntity(saver);
  EXPECT_EQ(movedInHalfASecond(), 0);
}

}  // namespace
