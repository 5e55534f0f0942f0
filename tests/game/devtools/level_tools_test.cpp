// The level tools, the damage recorder and the demonstrations, in their scenes.
#include "engine/collision/collisions.h"
#include "engine/draw/texture.h"
#include "engine/input/mouse.h"
#include "engine/platform/device.h"
#include "game/app/kept.h"
#include "game/battle/versus/screens/match_hud.h"
#include "game/data/files/encrypted_preferences.h"
#include "game/devtools/demos/dummy_manager.h"
#include "game/devtools/levels/draw_enemy_movement_runtime.h"
#include "game/devtools/levels/level_tool_manager.h"
#include "game/devtools/levels/level_tool_manager_new.h"
#include "game/devtools/mg_debug.h"
#include "game/state/progress/campaign/map_data.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game::devtools {
namespace {

using engine::Json;
using engine::Objects;

// Runs the level-making scenes, the damage recorder and the demonstration pages in a whole started
// app, and checks what they compute, draw, log and save. A test either loads a scene by name or
// clones a gallery page onto an empty scene, then acts through taps, drags and input events and
// looks at the objects it finds there. The members are built in their written order and need it:
// the game takes its data path from the folder, and the driver takes the game. Files that the
// tools save are read back from that same folder.
struct Tools : testing::Test {
  TestFolder folder{"tools"};
  engine::Game game{{.data = folder.path}};
  Driver ui{game};
  Tools() { StartWholeApp(game); }

  // Both events are queued before the single tick, so the whole press falls within one frame.
  void Press(const char* key) {
    engine::Input::Get().Add({.kind = engine::InputEvent::Kind::KeyDown, .text = key});
    engine::Input::Get().Add({.kind = engine::InputEvent::Kind::KeyUp, .text = key});
    game.Tick();
  }
  // The empty scene comes first so that a test can open several pages in turn and find its objects
  // by name on the latest one.
  void OpenPage(const std::string& page) {
    game.Load("Empty");
    Clone(*TemplateRef("gallery/" + page));
    ui.Seconds(1);
    ui.Picture("tools_" + page);
  }
};

TEST_F(Tools, ReadALegacyPathUpToItsFirstBadKey) {
  Json path = Json::Parse(*engine::ReadFile("tools/paths/figure_eight.json"));
  // Strings and numbers are mixed on purpose, as the reader has to take "1.5" and -2 alike. The
  // total of 3 fixes the length of the list: index 1 becomes (1.5, -2), and points 0 and 2 are
  // expected at the origin.
  path["totalPathsV2"] = 3, path["xV21"] = "1.5", path["yV21"] = -2, path["offsetLookAt"] = "2";
  path["totalPointSwapp"] = 2, path["ID0"] = 7, path["ID1"] = "9";
  auto& mover = engine::MakeObject("Flyer").Add<EnemyTool::PathMovement>();
  LevelToolManager::SetPathMovementData(path, mover);
  EXPECT_EQ(mover.pathsV2, (std::vector<Vec3>{{}, {1.5f, -2}, {}}));
  EXPECT_EQ(mover.idOpenemy, (std::vector{7, 9}));
  EXPECT_EQ(mover.pt, WaypointFollower::PathType::CatmullRom);
  EXPECT_EQ(mover.nextSwad, 1);

  // The second read goes into the same mover. The total of 0 has emptied its paths by the time 2.5
  // is refused for offsetLookAt, which keeps the 2 of the first read, and the 99 after it is not
  // taken, so durationMove stays 5. What was read before the bad key is therefore not rolled back.
  path["offsetLookAt"] = 2.5, path["totalPaths"] = 0, path["durationMove"] = 99;
  EXPECT_ANY_THROW(LevelToolManager::SetPathMovementData(path, mover));
  EXPECT_TRUE(mover.paths.empty());
  EXPECT_EQ(mover.offsetLookAt, 2);
  EXPECT_EQ(mover.durationMove, 5);
}

TEST_F(Tools, FlyALegacyPathOverTheTrainingShip) {
  game.Load("LevelTool");
  // The scene that was asked for leads on to another one, so the test waits for that name before
  // it touches anything.
  ASSERT_TRUE(ui.Until([&] { return game.scenes.ActiveName() == "TrainningScene"; }));
  ui.Tap("Fly");
  const SceneObject& flyer = *Objects().FindFirst<EnemyTool::PathMovement>()->object;
  EXPECT_TRUE(ui.Until([&] { return Distance(flyer.WorldPosition(), Vec3{-2.8f, 2}) < 0.2f; }));
  ui.Drag({360, 300}, {560, 300});
  Press("Space");
  ui.Seconds(1);
  ui.Picture("tools_training");
  Press("A");
  ui.Seconds(2);
  // After the drag only the size of this list may be used, because one of its enemies is gone by
  // then and its pointer must not be followed.
  const std::vector<EnemyEntity*> targets = Objects().FindAll<EnemyEntity>();
  ui.Drag({360, 300}, {360, 1050});
  EXPECT_EQ(Objects().FindAll<EnemyEntity>().size(), targets.size() - 1) << "the ship rams one";
}

TEST_F(Tools, DrawTheWayThatAWaveEnemyFlies) {
  game.Load("LevelTool_NEW");
  ASSERT_TRUE(ui.Until([] { return Objects().FindFirst<DrawEnemyMovementRuntime>() != nullptr; }, 30));
  const Ref<DrawEnemyMovementRuntime> drawing = Objects().FindFirst<DrawEnemyMovementRuntime>();
  ui.Seconds(1);
  ui.Picture("tools_wave_path");
  const auto away = [&](Vec3 point) { return Distance(point, drawing->object->WorldPosition()); };
  // The inner call gives the nearest point of the line and not its distance, so the distance is
  // measured again. The line must have at least one point here, since the minimum of an empty
  // range is undefined.
  EXPECT_LT(away(std::ranges::min(drawing->lineRenderer->points, {}, away)), 0.5f);
}

TEST_F(Tools, ADraftOfTheCampaignMapKeepsTheOtherPages) {
  OpenPage("map_tool");
  // Loaded before anything is dragged, as the yardstick for the draft: page 11 must differ from it
  // in two places, page 12 in none.
  const progress::SelectLevelDataProcess::Pages before =
      progress::SelectLevelDataProcess::LoadingDataChapter();
  const engine::Vec2 place = Driver::PlaceOf(*ui.Find("Points")->Children().front());
  ui.Drag(place, {place.x + 50, place.y});
  ui.Tap("More");
  ui.Tap("Save");
  ui.Tap("Next");
  ui.Tap("Save");  // of another page, onto the same draft
  // The draft is read straight from the disk below, so outstanding file work has to be finished
  // first.
  ASSERT_TRUE(game.files.Finish());
  const auto draft = engine::ReadAs<progress::SelectLevelDataProcess::Pages>(
      Json::Parse(*engine::ReadFile(folder.path + "/chapter.txt")));
  EXPECT_EQ(draft.Size(), before.Size());
  const progress::ChapterData &first = *draft.Find("11"), &wasFirst = *before.Find("11");
  // The drag went 50 to the right, so the saved x must have grown by 50, give or take 2. That the
  // change is still there also shows that saving the second page did not overwrite the first.
  EXPECT_NEAR(first.Points[0].xPos, wasFirst.Points[0].xPos + 50, 2);
  EXPECT_EQ(first.dailyChallenge->starRequire, wasFirst.dailyChallenge->starRequire + 1);
  EXPECT_EQ(engine::ToJson(*draft.Find("12")), engine::ToJson(*before.Find("12")));
}

TEST_F(Tools, AnArenaUnderTheLevelToolWaitsForNoOpponent) {
  // Hooked on before Load, so that the arena finds the tool's manager in its scene.
  game.scenes.loaded.Add(&game,
                         [](const std::string&) { engine::MakeObject("Tool").Add<LevelToolManagerNEW>(); });
  game.Load("NEW_Gameplay_PvP");
  // Held across the wait, so that the check below asks about this very HUD and not about one from
  // a scene loaded later.
  const Ref<versus::PvPGameplayUI> hud = Objects().FindFirst<versus::PvPGameplayUI>();
  ui.Seconds(27);  // longer than it waits for one
  EXPECT_TRUE(hud);
  const auto& configs = pvp::KtPvPConfig::Instance()->pvpDataConfig.WaveConfigs;
  // The addresses are compared, so the tool must hand out the first entry of the arena's own list
  // and not an equal copy.
  EXPECT_EQ(&LevelToolManagerNEW::Instance()->GetWaveConfig(), &configs.front());
}

TEST_F(Tools, TheMouseMovesTheEffectsCameraWithinItsLimits) {
  OpenPage("effects_viewer");
  const SceneObject &rig = *Objects().FindByName("Rig"), &eye = *Objects().FindByName("Eye");
  engine::Mouse& mouse = engine::Mouse::Get();
  // Seven notches the same way, one a tick, must bring the eye to the Near marker and leave it
  // there.
  for (int notch = 0; notch < 7; ++notch)
    engine::Input::Get().Add({.kind = engine::InputEvent::Kind::Wheel, .notches = 1}), game.Tick();
  ui.Seconds(1);
  EXPECT_LT(Distance(eye.WorldPosition(), Objects().FindByName("Near")->WorldPosition()), 0.01f);

  // Five ticks of 60 add up to a travel of 300. The button is let go before the angle is read, but
  // the pitch itself carries over from one call to the next.
  const auto pitchAfter = [&](bool held, float up) {
    mouse.rightHeld = held;
    for (int tick = 0; tick < 5; ++tick) mouse.travel.y += up, game.Tick();
    mouse.rightHeld = false;
    return rig.Rotation().ToEuler().x;
  };
  EXPECT_NEAR(pitchAfter(false, 60), 0, 0.1f);
  EXPECT_NEAR(pitchAfter(true, 60), 20, 0.1f);
  // Euler angles are given here from 0 to 360, so 340 means -20. Starting from the 20 of the call
  // before, the pitch ends at the opposite limit.
  EXPECT_NEAR(pitchAfter(true, -60), 340, 0.1f);
}

TEST_F(Tools, ADevelopersLineHasTheirColourUnlessTheySwitchedItOff) {
  MGEncryptedData::SetInt("LogEnabled_DEV2", 0);
  MGEncryptedData::SetString("LogColor_DEV1", "123456");
  const engine::LogCapture log;
  MGDebug::LogError("never", "FF0000");
  MGDebug::Log(DevId::DEV2, "off");
  // Covers both calls above: the error without a developer, and the line of DEV2, whose flag was
  // stored as 0.
  EXPECT_TRUE(log.Lines().empty());
  MGDebug::Log(DevId::DEV1, "own");
  EXPECT_TRUE(log.Has("<color=#123456>own</color>\n\n"));
  // After this the stored choices no longer count: DEV2, switched off above, logs again and in a
  // colour that the test never stored.
  MGDebug::LoadSettings(true);
  MGDebug::Log(DevId::DEV2, "reset");
  EXPECT_TRUE(log.Has("<color=#FFAE00>reset</color>"));
}

TEST_F(Tools, TheRecorderReportsAndResetsItsDummies) {
  game.Load("TestDamage");
  Dummy& dummy = *Objects().FindFirst<Dummy>();
  DummyManager& recorder = *DummyManager::Instance();
  dummy.TakedDamageOnEntity(1000);
  const engine::LogCapture log;
  recorder.SavingAnalystic();
  recorder.LogDummyData(dummy.GetData());
  EXPECT_TRUE(log.Has("\nDummy 1: 1000 \n") && log.Has("Dummy 1: Ship 1, 1000"));
  // The 1000 damage over a time of 5 gives the DPS of 200.
  EXPECT_EQ(recorder.GetAnalystic(3, 5),
            "\n\nPower 3\nTime total: 5 \nShip 1(Ship 1): 1000 ---------- DPS: 200\n");
  EXPECT_EQ(dummy.dmgTotal, 0);
  EXPECT_ANY_THROW(recorder.GetAnalystic(3, 5)) << "a ship's second at one power level";
}

TEST_F(Tools, RecordDamageASecondAtEveryPowerLevel) {
  std::filesystem::create_directories(folder.path);
  game.Load("TestDamage");
  // The recorder comes with the scene, so its folder can be set only after Load, and must be set
  // before the file is written.
  DummyManager::Instance()->folder = folder.path;
  ui.Seconds(30);
  ui.Picture("tools_damage");
  const std::string file = folder.path + "/DummyDamageJSON.txt";
  ui.Seconds(60);
  ASSERT_TRUE(ui.Until([&] { return engine::FileExists(file); }, 10));
  const Json powers = Json::Parse(*engine::ReadFile(file)).At("_analysticDict");
  const auto at = [&](const char* power) { return powers.At(power).At("Ship 1").Number(); };
  // The levels run from 0 to 16, which makes 17 entries.
  EXPECT_EQ(powers.Members().Size(), 17u);
  EXPECT_GT(at("0"), 0);
  EXPECT_GT(at("8"), at("0") * 1.3);
  EXPECT_GT(at("16"), at("15"));
}

TEST_F(Tools, DemonstrationsRunWithoutAnError) {
  game.Load("TestBattleParts");
  for (const char* button : {"Shoot", "Fall", "Tween", "Job"}) ui.Tap(button);
  EXPECT_TRUE(ui.Until([] { return Objects().FindFirst<Dummy>()->dmgTotal > 0; }));
  ui.Picture("tools_battle_parts");
  OpenPage("level_tools");
  OpenPage("level_markers");
  ui.Tap("CopyEnemy");
  // The button leaves the enemy as JSON on the clipboard, so reading it back checks the copy by
  // its content.
  const auto enemy = engine::ReadAs<EnemyBaseData>(Json::Parse(engine::Device::Get().Clipboard()));
  EXPECT_EQ(enemy.otherDatas, (Floats{1, 30, 2}));
  OpenPage("skeleton_tests");
  ui.Tap("Once/Caption");

  OpenPage("effects_viewer");
  Press("P");
  // The test's folder starts without screenshots, so the first one has the number 0.
  const auto saved = engine::ReadFile(folder.path + "/Games/TextureNew/PvPCards/screenshot0.png");
  ASSERT_TRUE(saved);
  EXPECT_EQ(engine::Texture::FromBytes(*saved)->Height(), 800);

  OpenPage("small_tests");
  for (const char* button : {"Remain", "Utc", "Unix", "Line", "Jobs", "Job"}) ui.Tap(button);
  EXPECT_TRUE(Objects().FindByName("Task result"));
  EXPECT_TRUE(Objects().FindByName("callback"));
  engine::Frame& first = *ui.Find("elem0")->Get<engine::Frame>();
  // The speed is set directly instead of dragging, so that the list runs far enough for its first
  // row to be used again at the end.
  ui.Find("Endless")->Get<engine::ScrollView>()->velocity = {0, 3000};
  EXPECT_TRUE(ui.Until([&] { return first.AnchoredPosition().y < -2000; })) << "it has gone to the end";
  // The first row must hang exactly one step of 225 below elem14. With elem0 at -3375, for
  // example, elem14 would be at -3150.
  EXPECT_NEAR(ui.Find("elem14")->Get<engine::Frame>()->AnchoredPosition().y - first.AnchoredPosition().y, 225,
              1);

  const engine::LogCapture log;  // the ticks are logged as errors
  ui.Tap("Ticks");
  ui.Tap("Choose");
  EXPECT_TRUE(ui.Until([] { return Driver::Find("DialogSelectShip") != nullptr; }));
}

}  // namespace
}  // namespace game::devtools
