/*
 * Checks how scene objects and their components live: phase order, destruction, events, templates,
 * pools and searches. Witness writes each phase it passes through into a story shared by the file,
 * and the fixture empties that story before each test. Most scenes are built from JSON as a
 * template, then cloned into the running game. Waking and disabling act at once, while starting,
 * updating and the final destruction wait for a tick, so where a test calls Tick or Run is part of
 * what it checks.
 */
#include <gtest/gtest.h>

#include "engine/object/game.h"
#include "engine/value/log.h"

using namespace engine;

namespace {

std::vector<std::string> story;

struct Witness : Component {
  std::string called;
  int count = 0;
  Ref<Witness> friendOfMine;
  Event<> happened;

  void Tell(const char* what) { story.push_back(called + " " + what); }
  void Created() override { Tell("created"); }
  void Enabled() override { Tell("enabled"); }
  void Start() override { Tell("starts"); }
  void Update() override { ++count; }
  void Disabled() override { Tell("disabled"); }
  void Destroyed() override { Tell("destroyed"); }
  // Hundreds keep these calls apart from Update, which adds 1.
  void Ring(int times) { count += times * 100; }
};
struct EarlyWitness : Witness {
  // The lower order puts this class first in a phase, even before components higher up in the
  // tree.
  static constexpr int kOrder = -1;
};
DESCRIBE(Witness, called, friendOfMine, happened, Ring);
DESCRIBE(EarlyWitness);

struct Life : testing::Test {
  Game game;
  void SetUp() override { story.clear(); }
  // Hands out the story and leaves it empty, so each comparison covers just what happened since
  // the last one.
  std::vector<std::string> Story() { return std::exchange(story, {}); }
  SceneObject& Make(const char* json, Placement where = {}) {
    // The template is kept, since tests build their scene as a copy of it and the two must stay
    // separate.
    made.push_back(Templates::Get().Build("root", Json::Parse(json)));
    return Clone(*made.back(), where);
  }
  ~Life() override { made.clear(); }
  std::vector<std::unique_ptr<SceneObject>> made;
};

using Lines = std::vector<std::string>;

TEST_F(Life, EachPhaseRunsThroughTheWholeTreeBeforeTheNext) {
  SceneObject& root = Make(R"({
    "Witness": {"called": "a", "friendOfMine": "Child"},
    "children": {
      "Child": {"Witness": {"called": "b"}, "EarlyWitness": {"called": "early"}},
      "Off": {"active": false, "Witness": {"called": "off"}}}})");
  // "off" is missing because its object is inactive; it is not even created until it is first
  // switched on.
  EXPECT_EQ(Story(),
            (Lines{"early created", "a created", "b created", "early enabled", "a enabled", "b enabled"}));
  game.Tick();
  EXPECT_EQ(Story(), (Lines{"early starts", "a starts", "b starts"}));
  EXPECT_EQ(root.Get<Witness>()->count, 1);
  EXPECT_EQ(root.Get<Witness>()->friendOfMine->called, "b");
  EXPECT_EQ(root.Get<Witness>()->friendOfMine->object->Parent(), &root)
      << "the reference points into the copy";

  root.Find("Off")->SetActive(true);
  EXPECT_EQ(Story(), (Lines{"off created", "off enabled"}));
  const Ref<Witness> witness = root.Get<Witness>();
  Destroy(root);
  EXPECT_TRUE(witness) << "readable until the tick ends";
  EXPECT_EQ(Objects().FindFirst<Witness>(), nullptr) << "but no longer found";
  game.Tick();
  EXPECT_FALSE(witness);
  EXPECT_THROW(witness->Tell("x"), EmptyReference);
  // Disabling follows the class order, so "early" leads, but destruction goes through the tree,
  // where "b" stands before "early". "off" never started, as no tick passed between its waking and
  // its end.
  EXPECT_EQ(Story(), (Lines{"early disabled", "a disabled", "b disabled", "off disabled", "a destroyed",
                            "b destroyed", "early destroyed", "off destroyed"}));
}

TEST_F(Life, AnEventThatIsNeverRaisedLetsGoOfEndedListeners) {
  Event<> rare;
  // Serves two purposes: the use count tells how many listeners the event still holds, the number
  // tells which of them ran.
  const auto held = std::make_shared<int>();
  rare.Add(&game, [held] { ++*held; });
  for (int i = 0; i < 1000; ++i) {
    struct Owner : Referable {};
    Owner passing;
    rare.Add(&passing, [held] { *held += 100; });
  }
  // Nothing was raised yet, so the thousand ended listeners must have been dropped while others
  // were being added.
  EXPECT_LT(held.use_count(), 10);
  rare.Raise();
  // The living listener adds 1 and an ended one would add 100.
  EXPECT_EQ(*held, 1);
}

TEST_F(Life, DataBindsEventsToOperationsInsideTheCopy) {
  // The part before the dot names the target, an object or, after a colon, one of its components.
  // Ring(3) gives 3 * 100 = 300 with no tick to add to it, and the original must stay at 0.
  SceneObject& root = Make(R"json({
    "Witness": {"called": "a", "happened": ["Bell:Witness.Ring(3)", "Bell.SetActive(false)"]},
    "children": {"Bell": {"Witness": {"called": "bell"}}}})json");
  SceneObject& copy = Clone(root);
  copy.Get<Witness>()->happened.Raise();
  EXPECT_EQ(copy.Find("Bell")->Get<Witness>()->count, 300);
  EXPECT_FALSE(copy.Find("Bell")->IsActive());
  EXPECT_EQ(root.Find("Bell")->Get<Witness>()->count, 0);
  EXPECT_TRUE(root.Find("Bell")->IsActive());
}

// Ends its object or itself, or throws, in the phase that "at" names.
struct Suicide : Component {
  void Enabled() override {
    if (at == "enabled") object->SetActive(false);
  }
  void Disabled() override {
    if (at == "disabled") Destroy(*object);
  }
  void Update() override {
    if (at == "update") object->Remove(*this);
    if (at == "throws") throw std::runtime_error("no");
  }
  std::string at;
};
DESCRIBE(Suicide, at);

TEST_F(Life, ObjectsMayEndThemselvesAnywhere) {
  for (const char* at : {"enabled", "disabled", "update", "throws"}) {
    LogCapture log;
    // Made inactive so that "at" is set before Enabled can read it.
    SceneObject& object = MakeObject("victim", {.active = false});
    object.Add<Suicide>().at = at;
    object.SetActive(true);
    game.Run(3);
    object.SetActive(false);
    game.Run(2);
    // A component that throws is kept and called again: three ticks give three errors, and none
    // follow once the object is off.
    EXPECT_EQ(log.Count(LogLevel::Error), std::string(at) == "throws" ? 3 : 0) << at;
  }
}

struct Spark : Component {  // makes something that ends in the same tick
  void Update() override { Destroy(*MakeObject("short").Add<Witness>().object); }
};
DESCRIBE(Spark);

TEST_F(Life, WhatEndsInTheTickInWhichItWokeNeverStarts) {
  MakeObject("spark").Add<Spark>();
  game.Run(3);
  const Lines told = Story();
  // These witnesses have no name, so their lines begin with the space. Three ticks make three of
  // them.
  EXPECT_EQ(std::count(told.begin(), told.end(), " destroyed"), 3);
  EXPECT_EQ(std::count(told.begin(), told.end(), " starts"), 0);
}

TEST_F(Life, MistakesInTemplatesAreRefusedWithTheirPlace) {
  const struct {
    const char *json, *message;
  } cases[] = {
      {R"({"Witnes": {}})", "no component class 'Witnes'"},
      {R"({"Witness": {"cald": 1}})", "no field 'cald'"},
      {R"({"Witness": {"called": 1}})", "expected a text"},
      {R"({"Witness": {"friendOfMine": "Nobody"}})", "leads to no object"},
      {R"({"Witness": {"happened": ".:Witness.Rung"}})", "leads to no operation"},
      {R"x({"Witness": {"happened": "..SetActive(\"Yes\")"}})x", "takes no text"},
      {R"({"colour": 1})", "an object has no 'colour'"},
  };
  for (const auto& c : cases) {
    try {
      Templates::Get().Build("x", Json::Parse(c.json, "made.json"));
      ADD_FAILURE() << c.json;
    } catch (const JsonError& e) {
      EXPECT_NE(std::string(e.what()).find(c.message), std::string::npos) << e.what();
      // Position 0 means that the message begins with the file and line of the mistake.
      EXPECT_EQ(std::string(e.what()).find("made.json:1"), 0u) << e.what();
    }
  }
}

// "late" counts what still runs after the life that asked for it has ended.
struct Pooled : Component {
  Routine Wait() {
    co_await Seconds(0.1f);
    ++late;
  }
  void Lay() { ++late; }
  int late = 0;
};

TEST_F(Life, APooledLifeLeavesNothingToTheNext) {
  auto source = Templates::Get().Build("bullet", Json::Parse("{}"));
  source->Add<Pooled>();
  SceneObject& first = Spawn(*source);
  Pooled* pooled = first.Get<Pooled>();
  pooled->Keep(pooled->Wait());
  pooled->After(0.1f, &Pooled::Lay);
  // The two references differ once the object goes back to its pool: this one ends with the life,
  // while a plain Ref lasts as long as the component itself.
  const LifeRef<Pooled> life = pooled;
  const Ref<Pooled> ref = pooled;
  // Switching a pooled object off frees it, so the next Spawn hands out the same one.
  first.SetActive(false);
  SceneObject& second = Spawn(*source, {.position = Vec3{1, 2}});
  EXPECT_EQ(&first, &second);
  EXPECT_EQ(second.Position(), (Vec3{1, 2}));
  EXPECT_FALSE(life);
  EXPECT_TRUE(ref);
  game.Run(20);
  EXPECT_EQ(pooled->late, 0);
  EXPECT_EQ(PoolOf(*source).Count(), 1);
  Destroy(second);
  game.Tick();
  // Destroying, unlike switching off, takes the object out of its pool when the tick ends.
  EXPECT_EQ(PoolOf(*source).Count(), 0);
}

namespace left {
struct Twin : Component {
  int size = 0;
};
DESCRIBE(Twin, size);
}  // namespace left
namespace right {
struct Twin : Component {};
DESCRIBE(Twin);
}  // namespace right

TEST_F(Life, ClassesOfOneNameAreToldApartByTheirNamespace) {
  const auto both =
      Templates::Get().Build("both", Json::Parse(R"({"left::Twin": {"size": 3}, "right::Twin": {}})"));
  EXPECT_EQ(both->Get<left::Twin>()->size, 3);
  EXPECT_TRUE(both->Get<right::Twin>());
  // The bare name fits both classes, so it is refused rather than settled by a guess.
  EXPECT_ANY_THROW(Templates::Get().Build("which", Json::Parse(R"({"Twin": {}})")));
}

TEST_F(Life, APoolHandsOutOnlyWhatIsFree) {
  auto source = Templates::Get().Build("bullet", Json::Parse("{}"));
  Pool& pool = PoolOf(*source);
  for (const Pool::Reuse reuse : {Pool::Reuse::LastFreed, Pool::Reuse::FirstMade}) {
    // Both are freed, then one is switched on by hand and the other destroyed, so the pool may
    // offer neither of them again.
    SceneObject &woken = pool.Take(), &dying = pool.Take();
    woken.SetActive(false);
    dying.SetActive(false);
    woken.SetActive(true);
    Destroy(dying);
    // Taken but left inactive, it looks like a free object. The pool must hold it back until the
    // tick ends and may then hand it out again.
    SceneObject& unused = pool.Take({.active = false}, reuse);
    EXPECT_TRUE(&unused != &woken && &unused != &dying);
    EXPECT_NE(&pool.Take({}, reuse), &unused) << "it is its taker's for this tick";
    game.Tick();
    EXPECT_EQ(&pool.Take({}, reuse), &unused) << "it was never switched on";
  }
}

TEST_F(Life, SearchesPassOverWhatIsInactive) {
  auto source = Templates::Get().Build("root", Json::Parse(R"({"children": {
      "A": {"children": {"Ship": {"active": false, "tag": "Player"}}},
      "B": {"children": {"Ship": {"tag": "Player"}}}}})"));
  SceneObject& root = Clone(*source);
  SceneObject *first = root.Find("A/Ship"), *second = root.Find("B/Ship");
  // The ship under A comes first in the tree but is inactive, so both searches must go on to the
  // one under B.
  EXPECT_EQ(Objects().FindByName("Ship"), second);
  EXPECT_EQ(Objects().FindByTag("Player"), second);
  second->SetActive(false);
  EXPECT_EQ(Objects().FindByTag("Player"), nullptr);
  first->SetActive(true);
  EXPECT_EQ(Objects().FindByTag("Player"), first);
}

}  // namespace
