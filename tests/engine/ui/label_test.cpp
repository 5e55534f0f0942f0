/*
 * Checks when labels repeat the costly steps of text, how typing uncovers letters, and how a
 * change of language reaches labels that are awake, asleep or switched off for a while. Each test
 * clones labels from templates into the fixture's game, lets the game tick, and then reads the
 * running counts of the fonts and the screen or the labels themselves.
 */
#include <gtest/gtest.h>

#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "engine/ui/fitter.h"
#include "engine/ui/label.h"
#include "engine/value/log.h"

using namespace engine;

namespace {

struct Labels : testing::Test {
  Game game;
  Screen& screen = game.Add<Screen>();
  std::vector<std::unique_ptr<SceneObject>> made;

  Label& Make(const std::string& json, Placement where = {}) {
    made.push_back(Templates::Get().Build("label", Json::Parse(json)));
    return *Clone(*made.back(), where).GetBelow<Label>(true);
  }
  // How often texts were shaped, laid out and built since the last call.
  std::vector<int> Cost() {
    // The counts are running totals, so a call reports the difference to the last one and
    // remembers where it stopped.
    const Fonts::Counts now = Fonts::Get().counts;
    const std::vector<int> cost{now.shaped - seen.shaped, now.laidOut - seen.laidOut, now.built - seen.built};
    seen = now;
    return cost;
  }
  Fonts::Counts seen;
};

TEST_F(Labels, OnlyWhatChangedIsMadeAnew) {
  const std::string json = R"({"Frame": {"size": [200, 40]}, "Label": {"text": "Wave <b>12</b>"}})";
  Label& label = Make(json);
  for (int i = 0; i < 9; ++i) Make(json);
  game.Tick();
  EXPECT_EQ(Cost(), (std::vector{10, 10, 10}));
  EXPECT_EQ(screen.counts.calls, 1) << "they share a call";
  // None of these touch the shaped text, and setting the same words again counts as no change.
  label.color.a = 0.5f;
  label.fade = 0.5f;
  label.shown = 0.5f;
  label.object->SetPosition({1, 1, 0});
  label.SetText("Wave <b>12</b>");
  game.Run(5);
  EXPECT_EQ(Cost(), (std::vector{0, 0, 0})) << "neither colour, place nor typing lay it out";
  label.Get<Frame>()->SetSize({100, 40});
  game.Tick();
  // A narrower frame can only move line breaks, so the shaped letters are used again.
  EXPECT_EQ(Cost(), (std::vector{0, 1, 1}));
  label.SetText("13");
  game.Tick();
  EXPECT_EQ(Cost(), (std::vector{1, 1, 1}));
}

TEST_F(Labels, TypingShowsWholeLettersFromTheFirstToTheLast) {
  Label& label = Make(R"({"Label": {"text": "<color=red>ab</color>cd"}})");
  // Tags are not letters: four remain, each drawn with 4 vertices, so shown = 0.5 gives 2 letters
  // and 8 vertices.
  for (const int letters : {0, 1, 2, 3, 4}) {
    label.shown = letters / 4.f;
    game.Tick();
    EXPECT_EQ(screen.counts.vertices, letters * 4);
  }
}

TEST_F(Labels, ALanguageIsTakenOverByAllAlsoByThoseThatWakeLater) {
  const std::string json = R"({
    "Frame": {"size": [10, 10]}, "SizeFitter": {"width": true}, "Label": {"text": {"key": "level", "with": [7]}}})";
  Label &awake = Make(json), &asleep = Make(json, {.active = false}), &pooled = Make(json);
  game.Tick();
  EXPECT_EQ(awake.Words(), "Level 7");
  const float width = awake.Get<Frame>()->Width();
  // This one has laid out its English words already and then sleeps through the change.
  pooled.object->SetActive(false);
  Texts::Get().SetLanguage("ru");
  game.Tick();
  asleep.object->SetActive(true);
  pooled.object->SetActive(true);
  // No tick has run since the two woke, so words and fitted width must be right as soon as they
  // are asked for.
  for (Label* label : {&awake, &asleep, &pooled}) {
    EXPECT_EQ(label->Words(), "Уровень 7");
    EXPECT_GT(label->Get<Frame>()->Width(), width);
    EXPECT_NEAR(label->Get<Frame>()->Width(), label->PreferredWidth(), 0.1f);
  }
}

}  // namespace
