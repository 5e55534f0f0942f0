/*
 * Tests what lies behind a battle: the maps of each mode, the speed of the scrolling and of single
 * ground groups, the tints, the camera that follows the ship and the clouds that open at the
 * start. Most tests build just the component they need in a fresh game, run it for a number of
 * ticks and compare the state it has reached. The tints end up in material globals, which outlive
 * the object that set them, so the tests also check that they are put back.
 */
#include <gtest/gtest.h>

#include "engine/draw/camera.h"
#include "engine/tween/tween.h"
#include "game/battle/backdrop/battle_field_layer.h"
#include "game/battle/backdrop/bg_fade_color.h"
#include "game/battle/backdrop/bg_manager.h"
#include "game/battle/backdrop/camera_movement.h"
#include "game/battle/backdrop/cloud_effect.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "tests/game/battle/test_ship.h"

using namespace game;

namespace {

TEST(Backdrop, EachModeHasItsMaps) {
  engine::Game game;
  GameManager::Instance()->modePlay = GamePlayMode::PVP;  // none to load
  BGManager& maps = engine::MakeObject("maps").Add<BGManager>();
  const auto named = [](const char* name) { return engine::TemplateRef(name); };
  maps.chapterMapRefs = {named("a"), named("b")};
  // An entry here serves 20 levels: level 20 still takes the first, 21 the second, and 41 would
  // need a third.
  maps.levelModeMapRefs = {{{named("first")}}, {{named("second")}}};
  maps.bossModeMapRefs = {named("x"), named("y"), named("z")};

  struct Case {
    GamePlayMode mode;
    int level;
    const char* map;  // the only one, or none
  };
  using enum GamePlayMode;
  // Chapter levels count from 1, so 2 gives b, while 0 and 3 fall outside the list and give no map
  // instead of an error.
  for (const auto& [mode, level, map] : {Case{Chapter, 2, "b"},
                                         {Chapter, 3, nullptr},
                                         {Chapter, 0, nullptr},
                                         {Campaign, 20, "first"},
                                         {Campaign, 21, "second"},
                                         {Campaign, 41, nullptr},
                                         {Tutorial, 1, "first"},
                                         {PVP, 1, nullptr},
                                         {RescuePilot, 1, nullptr}}) {
    const auto found = maps.MapsFor(mode, level);
    EXPECT_EQ(found.size(), map ? 1u : 0u) << engine::NameOf(mode) << level;
    if (map && !found.empty()) {
      EXPECT_EQ(found[0].Key(), map) << engine::NameOf(mode) << level;
    }
  }
  // If the two were drawn independently from three maps, one pair in three would be equal, and
  // twenty rounds would hardly miss that.
  for (int i = 0; i < 20; ++i) {
    const auto two = maps.MapsFor(Heroic, 1);
    ASSERT_EQ(two.size(), 2u);
    EXPECT_NE(two[0].Key(), two[1].Key());
  }
}

TEST(Backdrop, WarpsThatRunIntoEachOtherEndAtTheUsualSpeed) {
  engine::Game game;
  GameManager::Instance()->modePlay = GamePlayMode::PVP;
  BGManager& maps = engine::MakeObject("maps").Add<BGManager>();
  maps.MultSpeed(15, 0.2f, 0.5f);
  game.Run(30);
  EXPECT_FLOAT_EQ(BGManager::SpeedMultCommon(), 15);
  // The second warp begins while the first still holds 15. If it took that for the usual speed it
  // would end there, and not at 1.
  maps.MultSpeed(15, 0.2f, 0.5f);
  game.Run(90);
  EXPECT_FLOAT_EQ(BGManager::SpeedMultCommon(), 1);
}

TEST(Backdrop, OneGroundGroupIsSlowedAndSpedUpByItself) {
  engine::Game game;
  auto& layer = engine::MakeObject("ground").Add<BattleFieldLayer>();
  for (const char* name : {"slowed", "hurried"}) layer.groups.push_back(&engine::MakeObject(name));
  layer.spawnCD = 0;
  layer.yDisable = -1000;
  game.Run(5 * 60);  // both have entered
  // An effect picks its group by object id, so the two can run at once without touching each
  // other.
  layer.Run(layer.SlowBySpecial(layer.groups[0]->Id()));
  layer.Run(layer.BoosterSpeedSpecial(layer.groups[1]->Id()));
  game.Run(60);
  // The ground moves down, so the start minus the end is the way covered in 60 ticks, one second:
  // 0.75 for the slowed group and 1.65 for the hurried one.
  for (const auto& [group, speed] : {std::pair{0, 0.75f}, {1, 1.65f}}) {
    const float before = layer.groups[group]->WorldPosition().y;
    game.Run(60);
    EXPECT_NEAR(before - layer.groups[group]->WorldPosition().y, speed, 0.04f);
  }
}

TEST(Backdrop, FadesTintAllOfItAndEndWithTheBattle) {
  engine::Game game;
  engine::SceneObject& object = engine::MakeObject("tint");
  BGFadeColor& tint = object.Add<BGFadeColor>();
  // The target's alpha is 0 but 0.5 comes out: the fade takes over red, green and blue only.
  tint.FadeFillToColor({0.5f, 0, 0, 0}, 0.5f);
  game.Run(40);
  const auto global = [] { return engine::Materials::Globals().ColorOf("_GFillColor"); };
  EXPECT_EQ(global(), engine::Color(0.5f, 0, 0, 0.5f)) << "the contrast stays";
  // The color is global and would stay after its object, so destroying the object has to bring
  // kFill back.
  Destroy(object);
  game.Tick();
  EXPECT_EQ(global(), BGFadeColor::kFill);
}

TEST(Backdrop, TheNewestTintIsSeenAndTheScenesOwnColorsComeBack) {
  const engine::Color green(0.75f, 1, 0.875f), dark(0.25f, 0.25f, 0.5f), blue(0.5f, 0.5f, 1),
      glow(0, 0, 0.125f);
  engine::Game game;
  BGFadeColor& sky = engine::MakeObject("sky").Add<BGFadeColor>();
  engine::Component &boss = engine::MakeObject("boss").Add<engine::Frame>(),
                    &sword = engine::MakeObject("sword").Add<engine::Frame>();
  // Twenty ticks are a third of a second, longer than a fade of 0.1, so the final color is
  // compared. The alpha is put at 0.5 because fades leave it alone.
  const auto expect = [&](engine::Color fill, engine::Color additive) {
    game.Run(20);
    EXPECT_EQ(sky.GetFillColor(), fill.WithAlpha(0.5f));
    EXPECT_EQ(sky.GetAdditiveColor(), additive);
  };
  sky.FadeFillToColor(green, 0.1f);
  // The two holds end in both orders. Ending the older one first changes nothing in view, while
  // ending the newer one first uncovers the boss's dark. The scene's green shows again only when
  // both are gone.
  for (const bool bossEndsFirst : {true, false}) {
    SCOPED_TRACE(bossEndsFirst);
    BGFadeColor::Hold(&boss, {.fill = dark}, 0.1f);
    expect(dark, BGFadeColor::kAdditive);
    BGFadeColor::Hold(&sword, {blue, glow}, 0.1f);
    expect(blue, glow);
    BGFadeColor::LetGo(bossEndsFirst ? &boss : &sword, 0.1f);
    bossEndsFirst ? expect(blue, glow) : expect(dark, BGFadeColor::kAdditive);
    BGFadeColor::LetGo(bossEndsFirst ? &sword : &boss, 0.1f);
    expect(green, BGFadeColor::kAdditive);
  }
  BGFadeColor::Hold(&boss, {.fill = dark}, 0.1f);
  // The boss goes without LetGo, and its hold must end all the same.
  Destroy(*boss.object);
  expect(green, BGFadeColor::kAdditive);
  sky.FadeFillToColor(dark, 0.1f);
  // The last argument delays this fade by half a second. After 20 ticks, 0.33 seconds, the first
  // fade's dark is in view; after 40, 0.67 seconds, the blue has taken over.
  sky.FadeFillToColor(blue, 0.1f, 0.5f);
  expect(dark, BGFadeColor::kAdditive);
  game.Run(20);
  expect(blue, BGFadeColor::kAdditive);
  sky.FadeFillToColor(dark, 0.1f);
  // DARK_EFFECT_VALUE comes out as a full 1, and the color holds although a fade to dark was
  // started just before.
  sky.SetFillColorDark({BGFadeColor::DARK_EFFECT_VALUE, 0, 0});
  expect({1, 0, 0}, BGFadeColor::kAdditive);
}

TEST(Backdrop, ChapterLevelsHaveTheirOwnTint) {
  engine::Game game;
  GameManager::Instance()->modePlay = GamePlayMode::Chapter;
  GameManager::Instance()->LevelPlay = 3;
  Clone(*engine::TemplateRef("battle/backdrop"));
  game.Run(10);
  EXPECT_LT(engine::Materials::Globals().ColorOf("_GFillColor").b, 0.9f);
}

TEST(Backdrop, TheCameraGoesAShareOfTheShipsWayInTheSameTick) {
  engine::Game game;
  game.Add<engine::Collisions>();
  engine::SceneObject& camera = engine::MakeObject("camera");
  camera.Add<engine::Camera>();
  camera.Add<CameraMovement>();
  TestShip& ship = MakeShip({0, -4});
  engine::Tween(camera).ShakePosition(0.3f, 0.5f);
  // The camera takes 0.4 of the ship's x, so 4.5 gives 1.8 and -3 gives -1.2. The tolerance is too
  // narrow for a tick of delay or for the shake, which is still running.
  for (const float x : {0.1f, 4.5f, -3.f}) {
    ship.object->SetPosition({x, -4});
    game.Tick();
    EXPECT_NEAR(camera.WorldPosition().x, x * 0.4f, 1e-5f);
  }
  game.Run(60);
  EXPECT_EQ(camera.WorldPosition().y, 0) << "a shake on the way leaves nothing behind";
}

TEST(Backdrop, TheCloudsOpenAroundTheShipAndGoWhenItHasArrived) {
  engine::Game game;
  game.Add<engine::Collisions>();
  MakePlayArea();
  engine::MakeObject("camera").Add<engine::Camera>();
  TestShip& ship = MakeShip({0, -4});
  engine::SceneObject& clouds = engine::MakeObject("clouds");
  auto& effect = clouds.Add<CloudEffect>();
  effect.expEff = engine::TemplateRef("effects/shield_hit");
  effect.rends = {&clouds.Add<engine::Sprite>()};
  // The size of the opening is read from the z part of _HideRange on the sprite that the effect
  // drives.
  const auto opening = [&] { return effect.rends[0]->Value("_HideRange").z; };
  game.Tick();
  EXPECT_NEAR(opening(), 0.075f, 0.001f);
  // The event starts the opening and hangs the burst on the ship. In 66 ticks, 1.1 seconds, the
  // opening grows from 0.075 to about 2.5, and 33 ticks later the clouds have switched their
  // object off.
  GameEventManager::TriggerEvent(KtCommonDatas::ShowGameplayUI);
  EXPECT_EQ(ship.object->Children().size(), 1u) << "the burst flies along";
  game.Run(66);
  EXPECT_NEAR(opening(), 2.5f, 0.2f);
  game.Run(33);
  EXPECT_FALSE(clouds.IsActive());
}

}  // namespace
