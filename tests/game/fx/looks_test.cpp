/*
 * Drives components that change how things look or move, and samples colours, places and alphas at
 * chosen moments. Sample times are set between the expected turning points, so a component that is
 * early or late by more than the margin fails. Several tests run the same object twice, because
 * what a first use leaves behind must not spoil the next. Groups and sequences of motions are
 * tested with members that end on command, which takes their own timing out of the result.
 */
#include <gtest/gtest.h>

#include "engine/object/game.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/fx/looks/colors.h"
#include "game/fx/looks/particle_settings.h"
#include "game/fx/motion/motion_graphics.h"
#include "game/fx/motion/ui_appear.h"

using namespace game;

namespace {

// Lasts until the test finishes it.
class HeldMotion : public UIMotionGraphicBase {
  void OnStartMotion() override {}
};
DESCRIBE(HeldMotion);

struct Looks : testing::Test {
  engine::Game game;
  // Make replaces it, so it holds the source of the latest object alone.
  std::unique_ptr<engine::SceneObject> source;

  engine::SceneObject& Make(const std::string& json) {
    source = game.templates.Build("Thing", game.templates.Resolve(engine::Json::Parse(json)));
    return Clone(*source);
  }
  void Seconds(float seconds) {
    for (long ticks = std::lround(seconds * 60); ticks > 0; --ticks) game.Tick();
  }
  // The name becomes the JSON key and the type finds the component, so both must mean the same
  // class. Member A has speed 0.5 and no delay, B starts 0.5 s late.
  template <class Composite>
  Composite& TwoMotions(const std::string& name) {
    return *Make(
                R"({")" + name +
                R"(": {"members": [{"motionGraphic": "A", "speed": 0.5}, {"motionGraphic": "B", "delay": 0.5}]},
                     "children": {"A": {"HeldMotion": {}}, "B": {"HeldMotion": {}}}})")
                .template Get<Composite>();
  }
};

TEST_F(Looks, WhatWasGreyedGetsItsOwnLookBack) {
  engine::SceneObject& card = Make(R"({"Frame": {}, "Image": {"material": "shine"},
    "KtGrayscaleUI": {"haveText": true, "excludeChilds": ["Lock"]},
    "children": {"Lock": {"Frame": {}, "Image": {}}, "Name": {"Label": {"color": "#FF0000"}}}})");
  const engine::Label& name = *card.GetBelow<engine::Label>();
  card.Get<KtGrayscaleUI>()->SetValue(1);
  // Greying twice must not store the grey look as the card's own, or the "shine" expected below
  // could not come back.
  card.Get<KtGrayscaleUI>()->SetValue(1);
  EXPECT_EQ(card.Get<engine::Image>()->material.GetName().Text(), "grey");
  // "Lock" is among the excluded children and keeps its empty material.
  EXPECT_FALSE(card.Find("Lock")->Get<engine::Image>()->material);
  EXPECT_FLOAT_EQ(name.color.r, 0.65f);
  card.Get<KtGrayscaleUI>()->SetValue(0);
  EXPECT_EQ(card.Get<engine::Image>()->material.GetName().Text(), "shine");
  EXPECT_FLOAT_EQ(name.color.r, 1);
}

TEST_F(Looks, AHueSweepsRestsAndSweepsBack) {
  const engine::Sprite& sprite =
      *Make(
           R"({"Sprite": {}, "KtHueEffect": {"delayTime": 1, "timelife": 2, "isLoop": true, "hueShiftTo": 180}})")
           .Get<engine::Sprite>();
  // Read after each second: 1 s of delay at 0, a sweep of 2 s to 180 degrees, which is half a
  // turn, a rest of 1 s, and the sweep back. The margin of 0.03 is about seven steps of the sweep.
  for (const float turns : {0.f, 0.25f, 0.5f, 0.5f, 0.25f, 0.f}) {
    Seconds(1);
    EXPECT_NEAR(sprite.own.Float("_HueShift"), turns, 0.03f);
  }
}

TEST_F(Looks, AWarningMarkFliesToTheShipFlashesAndCanBeUsedAgain) {
  engine::SceneObject& both = Make(R"({"children": {"Ship": {"tag": "Player", "position": [2, -3]},
    "Mark": {"active": false, "Sprite": {}, "NotiChangeColorRedWhite": {"loopTime": 0.3}}}})");
  engine::SceneObject& mark = *both.Find("Mark");
  // The second round repeats the same checks, so place, scale and colour must have been put back
  // when the first one ended.
  for (int use = 0; use < 2; ++use) {
    mark.SetWorldPosition(engine::Vec2{0, 4});
    mark.SetActive(true);
    Seconds(0.3f);
    EXPECT_NEAR(mark.WorldPosition().y, -3, 0.01f);
    EXPECT_LT(mark.Get<engine::Sprite>()->color.g, 0.1f);
    // Three flashes of 0.3 s end at 0.9 s. The mark is looked at just before, at 0.85 s, and just
    // after, at 0.95 s.
    Seconds(0.55f);
    EXPECT_TRUE(mark.IsActive());
    Seconds(0.1f);
    EXPECT_FALSE(mark.IsActive()) << "after three flashes";
    Seconds(0.2f);
    EXPECT_EQ(mark.Scale().x, 1);
    EXPECT_EQ(mark.Get<engine::Sprite>()->color.g, 1);
  }
}

TEST_F(Looks, ParticlesLastAsLongAsTheyAreToldAndTheirObjectALittleLonger) {
  engine::SceneObject& cloud = Make(R"({"active": false, "ParticleEmitter": {"rate": 20, "seconds": 0.1},
    "KtSetPSDuration": {"pss": ["."], "disableOffset": 0.5}})");
  // The object is built inactive and nothing else here switches it on, so this call has to. The 2
  // s replace the emitter's own 0.1 s, and with disableOffset the object goes at 2.5 s, between
  // the checks at 2.4 and 2.6 s.
  cloud.Get<KtSetPSDuration>()->SetDuration(2, true);
  Seconds(1.9f);
  EXPECT_TRUE(cloud.Get<engine::ParticleEmitter>()->Emitting());
  Seconds(0.5f);
  EXPECT_TRUE(cloud.IsActive() && !cloud.Get<engine::ParticleEmitter>()->Emitting());
  Seconds(0.2f);
  EXPECT_FALSE(cloud.IsActive());
}

TEST_F(Looks, AWandererStaysNearItsPointAndRestsWhileItIsOff) {
  engine::SceneObject& thing = Make(R"({"Frame": {}, "VelmRandomMoveUI": {"range": 10, "speed": 0.2}})");
  const auto place = [&] { return thing.Get<engine::Frame>()->AnchoredPosition(); };
  // The JSON gives no place, so the point (-86, 220) is the component's own. The third round shows
  // that it wanders on near the same point after the break.
  for (const bool isOn : {true, false, true}) {
    thing.SetActive(isOn);
    const engine::Vec2 before = place();
    Seconds(0.7f);
    EXPECT_EQ(place() != before, isOn);
    EXPECT_LT(Distance(place(), engine::Vec2{-86, 220}), 15);
  }
}

TEST_F(Looks, GroupsComeBackToTheirPlacesAfterAHideAlsoInAPause) {
  // Held for the whole test, so the time scale stays 0 and the fades have to run on unscaled time.
  const engine::Token pause = engine::Time().scale.Ask(0);
  UIAppear& appear = *Make(R"({"Frame": {}, "UIAppear": {"cvasComponent": ["A", "B"]}, "children": {
    "A": {"Frame": {}, "FadeGroup": {}}, "B": {"Frame": {"position": [0, -80]}, "FadeGroup": {}}}})")
                          .Get<UIAppear>();
  const engine::FadeGroup& last = *appear.cvasComponent[1];
  std::string told;
  appear.onOut(true, {&appear, [&] { told += "out "; }});
  Seconds(0.5f);
  EXPECT_EQ(last.alpha, 0);
  // Begins from the hidden state, where place and scale may have been changed. The checks below
  // want B back at its own -80 and at full size.
  appear.onIn({&appear, [&] { told += "half "; }}, {&appear, [&] { told += "all"; }});
  Seconds(0.5f);
  EXPECT_EQ(told, "out half all");
  EXPECT_EQ(last.alpha, 1);
  EXPECT_NEAR(last.Get<engine::Frame>()->AnchoredPosition().y, -80, 0.01f);
  EXPECT_EQ(last.object->Scale().x, 1);
}

TEST_F(Looks, AGroupThatIsStartedAgainFinishesOnceWithItsLastMember) {
  auto& group = TwoMotions<UIMotionGraphicGroup>("UIMotionGraphicGroup");
  UIMotionGraphicBase &a = *group.members[0].motionGraphic, &b = *group.members[1].motionGraphic;
  int finished = 0;
  group.SetRunSpeed(2);
  group.StartMotion();
  // The cancelled run must leave nothing behind: the group is started again at once, and its end
  // may be counted once.
  group.CancelMotion();
  group.StartMotion({&group, [&](UIMotionGraphicBase*) { ++finished; }});
  EXPECT_TRUE(a.IsRunning() && !b.IsRunning());
  // The group's speed of 2 times the member's 0.5.
  EXPECT_EQ(a.RunSpeed(), 1);
  a.FinishMotion();
  // Takes B past its delay. The group has to wait for it although A, the only one running until
  // now, is finished.
  Seconds(0.6f);
  EXPECT_EQ(finished, 0);
  b.FinishMotion();
  EXPECT_EQ(finished, 1);
}

TEST_F(Looks, ASequenceThatIsEndedStartsNoFurtherMember) {
  auto& sequence = TwoMotions<UIMotionGraphicSequence>("UIMotionGraphicSequence");
  UIMotionGraphicBase &a = *sequence.members[0].motionGraphic, &b = *sequence.members[1].motionGraphic;
  // The ended run comes first, so the second also shows that the sequence can be started again. In
  // the first, the end falls into B's delay of 0.5 s, and B must not begin when that is over.
  for (const bool isEnded : {true, false}) {
    sequence.StartMotion();
    a.FinishMotion();
    if (isEnded) sequence.FinishMotion();
    Seconds(0.6f);
    EXPECT_EQ(b.IsRunning(), !isEnded);
  }
  b.FinishMotion();
  EXPECT_FALSE(sequence.IsRunning());
}

}  // namespace
