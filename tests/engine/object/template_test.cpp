/*
 * Writes small asset folders as JSON and reads them through the template, palette and scene
 * loaders. Folder owns the files on disk and the game is started on its path; a test writes a
 * template's file before it asks for its key. Gun gives the JSON several kinds of field to fill,
 * such as lists, values by difficulty and links to objects. Mistakes come back as exception texts
 * through Failure, so tests can look for place and cause in them.
 */
#include "engine/object/template.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/object/game.h"
#include "engine/value/log.h"

using namespace engine;

namespace {

struct Gun : Component {
  struct Phase {
    int shots = 0;
    float pause = 1;
  };
  std::vector<Phase> phases;
  ByDifficulty<int> damage;
  TemplateRef bullet;
  Ref<SceneObject> muzzle;
  int started = 0;
  void Start() override { ++started; }
};
DESCRIBE(Gun::Phase, shots, pause);
DESCRIBE(Gun, phases, damage, bullet, muzzle);
struct Cannon : Gun {};
DESCRIBE(Cannon);

// A folder of assets that a test writes.
struct Folder {
  // The process id keeps test programs that run side by side out of each other's files.
  std::string path =
      (std::filesystem::temp_directory_path() / ("assets" + std::to_string(getpid()))).string();
  Folder() {
    std::filesystem::create_directories(path + "/templates"),
        std::filesystem::create_directories(path + "/scenes");
  }
  ~Folder() { std::filesystem::remove_all(path); }
  void Write(const std::string& file, const char* json) {
    std::ofstream(path + "/" + file + ".json") << json;
  }
};

// The folder is declared before the game because the game is given its path, and members are
// destroyed in reverse order, so the files outlast the game.
struct TemplateFiles : testing::Test {
  Folder folder;
  Game game{{.assets = folder.path}};
  std::string Failure(const std::string& key) {
    try {
      Templates::Get().Read(key);
    } catch (const std::exception& e) {
      return e.what();
    }
    return "";
  }
};

TEST_F(TemplateFiles, ExtendingMergesByKey) {
  folder.Write("templates/bullet", "{}");
  folder.Write("templates/regular", R"({
    "tag": "enemy",
    "Gun": {"phases": [{"shots": 1}, {"shots": 2}], "damage": [1, 2, 3], "muzzle": "Muzzle"},
    "children": {"Muzzle": {"position": [0, -1]}, "Tail": {}},
    "variants": {"hard": {"Gun": {"damage": 9}}}})");
  // phases[1] changes one entry of the inherited list: shots stays 2 from regular while pause
  // becomes 0.5. A null child removes the inherited one, and a new child may extend a template
  // itself.
  folder.Write("templates/stinger", R"({
    "extends": "regular",
    "Gun": {"phases[1]": {"pause": 0.5}, "bullet": "bullet"},
    "children": {"Tail": null, "Wing": {"extends": "bullet", "angle": 90}}})");
  SceneObject& stinger = Clone(Templates::Get().Read("stinger"));
  const Gun& gun = *stinger.Get<Gun>();
  EXPECT_EQ(stinger.tag, "enemy");
  ASSERT_EQ(gun.phases.size(), 2u);
  EXPECT_EQ(gun.phases[1].shots, 2);
  EXPECT_EQ(gun.phases[1].pause, 0.5f);
  EXPECT_EQ(gun.damage[1], 2);
  EXPECT_EQ(gun.muzzle->Position(), (Vec3{0, -1}));
  EXPECT_EQ(stinger.Find("Tail"), nullptr);
  EXPECT_FLOAT_EQ(stinger.Find("Wing")->Angle(), 90);
  // The part after # picks a variant, whose single 9 takes the place of the inherited list 1, 2,
  // 3.
  EXPECT_EQ(Templates::Get().Read("regular#hard").Root().Get<Gun>()->damage[0], 9);
  EXPECT_EQ(gun.bullet->name, "bullet");
}

TEST_F(TemplateFiles, AComponentTakesOverTheValuesOfAnother) {
  folder.Write("templates/light", R"({
    "Gun": {"phases": [{"shots": 4}], "damage": [1, 2, 3]},
    "variants": {"heavy": {"Cannon": {"replaces": "Gun", "damage": 9}}}})");
  // heavy turns the Gun into a Cannon that keeps its phases, so phases[0] already exists here and
  // can be changed.
  folder.Write("templates/double", R"({"extends": "light#heavy", "Cannon": {"phases[0]": {"shots": 8}}})");
  const SceneObject& made = Templates::Get().Read("double").Root();
  // Cannon counts as a Gun, so a Gun left beside it would make this 2.
  ASSERT_EQ(made.GetAll<Gun>().size(), 1u);
  EXPECT_EQ(made.Get<Cannon>()->damage[0], 9);
  EXPECT_EQ(made.Get<Cannon>()->phases.at(0).shots, 8);
}

TEST_F(TemplateFiles, MistakesNameTheirFileAndLine) {
  folder.Write("templates/a", "{\n\"extends\": \"b\"}");
  folder.Write("templates/b", "{\n\n\"extends\": \"a\"}");
  folder.Write("templates/c", "{\"Gun\": {\n\"bullet\": \"nowhere\"}}");
  folder.Write("templates/base", "{\"Gun\": {}}");
  folder.Write("templates/d", "{\"extends\": \"base\",\n\"Gun\": {\n\"muzzle\": \"Nose\"}}");
  folder.Write("templates/e", "{\"extends\": \"base\",\n\"Gun\": {\n\"replaces\": \"Cannon\"}}");
  const struct {
    const char *key, *place, *what;
  } cases[] = {{"a", "templates/b.json:3", "circle"},
               {"c", "templates/c.json:2", "no template 'nowhere'"},
               {"d", "templates/d.json:3", "leads to no object"},
               {"e", "templates/e.json:3", "no inherited 'Cannon'"},
               {"absent", "templates/absent.json", "no such file"}};
  for (const auto& c : cases) {
    const std::string failure = Failure(c.key);
    EXPECT_NE(failure.find(c.place), std::string::npos) << failure;
    EXPECT_NE(failure.find(c.what), std::string::npos) << failure;
  }
}

TEST_F(TemplateFiles, ParametersReachIntoChildrenSlotsAndOtherParameters) {
  // A parameter names one target or several, each as an object path, a colon and a field. With
  // =true the target gets that fixed value whatever is given, so one flash both tags Flash and
  // switches it on.
  folder.Write("templates/gun", R"({
    "parameters": {"damage": ":Gun.damage", "flash": ["Flash:tag", "Flash:active=true"]},
    "Gun": {"damage": 1}, "children": {"Flash": {"active": false}}})");
  // power leads to gun's own damage parameter, which leads on to Gun.damage; extras leads to the
  // children of Arm, and lost to an object that isn't there, which is an error only once a value
  // is given for it.
  folder.Write("templates/turret", R"({
    "parameters": {"power": "Arm/Left:damage", "extras": "Arm:children", "lost": "Leg:tag"},
    "children": {"Arm": {"children": {"Left": {"extends": "gun"}}}},
    "variants": {"hard": {"power": 7}}})");
  folder.Write("templates/tower", R"({
    "extends": "turret#hard", "extras": {"Right": {"extends": "gun", "flash": "red"}}})");
  const SceneObject& tower = Templates::Get().Read("tower");
  EXPECT_EQ(tower.Find("Arm/Left")->Get<Gun>()->damage[0], 7);
  EXPECT_FALSE(tower.Find("Arm/Left/Flash")->IsActive());
  EXPECT_EQ(tower.Find("Arm/Right")->Get<Gun>()->damage[0], 1) << "the default stays";
  EXPECT_TRUE(tower.Find("Arm/Right/Flash")->IsActive());
  EXPECT_EQ(tower.Find("Arm/Right/Flash")->tag, "red");

  const std::pair<const char*, const char*> mistakes[] = {
      {R"({"extends": "turret", "powr": 1})", "no 'powr'"},
      {R"({"extends": "turret", "lost": "x"})", "leads to no object"},
      {R"({"extends": "turret", "power": "much"})", "templates/wrong.json:1"}};
  for (const auto& [json, what] : mistakes) {
    // The same key is written anew each round, so nothing read before may linger.
    Templates::Get().Forget();
    folder.Write("templates/wrong", json);
    EXPECT_NE(Failure("wrong").find(what), std::string::npos) << Failure("wrong");
  }
}

TEST_F(TemplateFiles, ACaretFindsTheNearestComponentAbove) {
  // Both the root and Wing carry a 'Gun hull', so the link from Tip shows which one wins: the
  // nearer, Wing.
  folder.Write("templates/ship", R"({"Gun hull": {}, "children": {"Wing": {"Gun hull": {}, "children": {
    "Tip": {"Gun": {"muzzle": "^Gun hull"}}}}}})");
  const SceneObject& ship = Clone(Templates::Get().Read("ship"));
  EXPECT_EQ(ship.Find("Wing/Tip")->Get<Gun>()->muzzle, ship.Find("Wing"));
  folder.Write("templates/wreck", R"({"Gun": {"muzzle": "^Gun hull"}})");
  EXPECT_NE(Failure("wreck").find("is not above"), std::string::npos);
}

TEST(Palette, NamesColoursForData) {
  Folder folder;
  folder.Write("palette", R"({"accent": "#00FF00"})");
  const Game game({.assets = folder.path});
  EXPECT_EQ(ToJson(ReadAs<Color>("accent")).Text(), "#00FF00FF");
  // 20% of 255 is 51, which is 0x33 in the last two digits.
  EXPECT_EQ(ToJson(ReadAs<Color>("accent 20%")).Text(), "#00FF0033");
  for (const char* wrong : {"accnt", "accent 20", "accent 120%", "accent ", "#12345", "#-12345", ""})
    EXPECT_THROW(ReadAs<Color>(wrong), JsonError) << wrong;
}

TEST_F(TemplateFiles, ScenesReplaceOneAnotherAndKeptObjectsStay) {
  folder.Write("scenes/First", R"({"children": {"Hub": {"Gun": {}}, "Field": {"Gun": {"muzzle": "Hub"}}}})");
  folder.Write("scenes/Second", R"({"children": {"Field": {}}})");
  folder.Write("scenes/Broken", R"({"children": {"Field": {"Gnu": {}}}})");
  game.Load("First");
  const Ref<SceneObject> hub = Objects().FindByName("Hub"), field = Objects().FindByName("Field");
  EXPECT_EQ(field->Get<Gun>()->muzzle, hub);
  game.scenes.Keep(*hub);

  // A held load waits at 0.9 with the old scene still alive; once it is released, the next tick
  // swaps the scenes.
  auto held = game.scenes.Load("Second", true);
  game.Run(20);
  EXPECT_FLOAT_EQ(held->progress, 0.9f);
  EXPECT_TRUE(field);
  held->held = false;
  game.Tick();
  EXPECT_TRUE(held->done.Ok());
  EXPECT_FALSE(field);
  ASSERT_TRUE(hub);
  EXPECT_EQ(game.scenes.KeptRoots().size(), 1u);
  game.Run(3);
  EXPECT_EQ(hub->Get<Gun>()->started, 1) << "it is started once in its life";

  LogCapture log;
  for (const char* bad : {"Broken", "Absent"}) EXPECT_THROW(game.Load(bad), std::runtime_error);
  EXPECT_EQ(game.scenes.ActiveName(), "Second") << "a scene that can't be loaded leaves the old one";
  EXPECT_TRUE(log.Has("no component class 'Gnu'"));
}

}  // namespace
