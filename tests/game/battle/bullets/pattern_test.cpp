/*
 * Fires each kind of shot from data and compares the bullets' angles, ticks and speeds with lists
 * worked out beforehand. Battle's Fire starts a volley and notes its bullets over the given ticks;
 * with 0 ticks it sees only what comes at once, and the rest of the volley stays pending. Several
 * tests rely on that to catch a volley between two lines. The last test goes through the
 * registered classes instead, so a new kind of shot is covered without being listed.
 */
#include "game/battle/bullets/patterns/lock_on.h"
#include "game/battle/bullets/patterns/spiral_shots.h"
#include "tests/game/battle/bullets/battle.h"

using namespace game;

namespace {

using Patterns = Battle;

// A fan goes from its middle outwards: four ways at 10 degrees around 180 give 175, 185, 165, 195.
// Some patterns don't fire exactly `bulletNum` bullets: the interleaved one makes 11 of 12, three
// spirals make 9 of 10 as they fire in threes, and the four-leaf one makes 16 for 8.
TEST_F(Patterns, LayOutTheirBullets) {
  const struct {
    // `fields` is the inside of a JSON object. What it leaves out has its default, such as five
    // ways for ZedoNwayShot, which is why 12 bullets come as lines of 5, 5 and 2.
    const char *shot, *fields;
    // Must reach the last expected tick, or the volley is cut short. The lines of a fan are 6
    // ticks apart by default, and a betweenDelayMult of 2 makes that 12.
    int ticks;
    // In firing order. Seven bullets in a circle go in whole steps of 51 degrees, not 51.43. Of
    // eight at 45 degrees, a hole of 90 around 0 takes out 0 and 45 but leaves 315. The heart
    // swings wider each time: 0, +5, -10, +15, -20 around 180.
    std::vector<float> angles;
    // In the painted shot the remark costs no time: the row after it comes at tick 6, not 12.
    std::vector<int> fired = {};  // in which tick each; none: all at once
  } cases[] = {
      {"ZedoNwayShot",
       R"("bulletNum": 12, "betweenAngle": 0)",
       13,
       std::vector<float>(12, 180),
       {0, 0, 0, 0, 0, 6, 6, 6, 6, 6, 12, 12}},
      {"ZedoNwayShot", R"("bulletNum": 2, "wayNum": 1, "betweenDelayMult": 2)", 13, {180, 180}, {0, 12}},
      {"ZedoNwayShot", R"("bulletNum": 4, "wayNum": 4)", 1, {175, 185, 165, 195}},
      {"ZedoOverTakeNwayShot",
       R"("bulletNum": 4, "wayNum": 2, "shiftAngle": 7)",
       7,
       {175, 185, 182, 192},
       {0, 0, 6, 6}},
      {"ZedoSpiralMultiNwayShot",
       R"("bulletNum": 5, "wayNum": 2, "spiralWayNum": 2, "nextLineDelay": 0)",
       0,
       {177.5f, 182.5f, 2.5f, 7.5f, 187.5f}},
      {"ZedoSpiralMultiShot", R"("bulletNum": 5, "betweenDelay": 0)", 0, {180, 270, 0, 90, 185}},
      {"ZedoCircleShot", R"("bulletNum": 4)", 0, {0, 90, 180, 270}},
      {"ZedoHoleCircleShot",
       R"("bulletNum": 8, "holeCenterAngle": 0, "holeSize": 90)",
       0,
       {90, 135, 180, 225, 270, 315}},
      {"ZedoRandomShot", R"("bulletNum": 3, "randomDelayMax": 0)", 0, {0, 0, 0}},
      {"ZedoPaintShot",
       R"("betweenAngle": 10, "paintDataText": ["**", "# a remark", "*.*"])",
       7,
       {170, 190, 170, 180},
       {0, 0, 6, 6}},
      {"BrinBhCircleLinear", R"("bulletNum": 7, "betweenDelay": 0)", 0, {51, 102, 153, 204, 255, 306, 357}},
      {"BrinBhNWayShowInterLeaved",
       R"("bulletNum": 12, "betweenAngle": 2, "nextLineDelay": 0)",
       0,
       {180, 182, 178, 184, 176, 179, 181, 177, 183, 175, 185}},
      {"BrinBhCosWave", R"("bulletNum": 1, "numRandomOffset": [-2, -2], "waveRangeSize": 0)", 0, {175}},
      {"BrinBhFourLeef",
       R"("bulletNum": 8)",
       45,
       {180, 270, 0, 90, 185, 275, 5, 95, 225, 315, 45, 135, 230, 320, 50, 140},
       {0, 0, 0, 0, 12, 12, 12, 12, 30, 30, 30, 30, 42, 42, 42, 42}},
      {"BrinBhSpiralDelayBreak",
       R"("num": 2, "betweenDelay": 0, "loop": 1)",
       0,
       {180, 202.5f, 270, 292.5f, 0, 22.5f, 90, 112.5f}},
      {"BrinBhSpiralHeartLoopYoyo", R"("bulletNum": 5, "betweenDelay": 0)", 0, {180, 185, 170, 195, 160}},
      {"BrinBhSpiralHeartLoopYoyo",
       R"("bulletNum": 3, "betweenDelay": 0, "angleOffset": 0.5)",
       0,
       {180.5f, 185.5f, 190.5f}},
      {"BrinBhSpiralQuaterLoopYoyo",
       R"("bulletNum": 9, "betweenDelay": 0, "degreeToChangeLoop": 200)",
       0,
       {185, 190, 195, 200, 195, 190, 185, 180, 185}},
      {"BrinBhThreeSpiral", R"("bulletNum": 10, "betweenDelay": 0)", 0, {0, 0, 0, 5, 5, 5, 10, 10, 10}},
  };
  for (const auto& c : cases) {
    const std::vector<Flown> flown = Fire(MakeShot(c.shot, c.fields), c.ticks);
    // ASSERT, because the loop below indexes the expected angles by the bullets that came.
    ASSERT_EQ(flown.size(), c.angles.size()) << c.shot;
    for (size_t i = 0; i < flown.size(); ++i) {
      EXPECT_NEAR(engine::AngleBetween(c.angles[i], flown[i].angle), 0, 0.01f) << c.shot << " " << i;
      EXPECT_EQ(flown[i].tick, c.fired.empty() ? 0 : c.fired[i]) << c.shot << " " << i;
    }
  }
}

// Later volleys rely on what an earlier one left.
TEST_F(Patterns, KeepWhatAVolleyChanged) {
  ZedoBaseShot& linear =
      MakeShot("ZedoLinearShot", R"("bulletNum": 2, "bulletSpeed": 10, "betweenDelay": 0)");
  // Each volley draws one speed for all its bullets, here from 6 up to 10, and writes it back to
  // `bulletSpeed`, where the next volley finds it.
  const std::vector<Flown> drawn = Fire(linear, 0);
  EXPECT_LT(drawn[0].speed, 10);
  EXPECT_GE(drawn[0].speed, 6);
  EXPECT_EQ(drawn[1].speed, drawn[0].speed);
  EXPECT_EQ(linear.bulletSpeed, drawn[0].speed);

  // Three bullets are an odd number, so the second bullet's 5 degrees go to the other side in the
  // next volley: 180 + 5, then 180 - 5.
  ZedoBaseShot& heart = MakeShot("BrinBhSpiralHeartLoopYoyo", R"("bulletNum": 3, "betweenDelay": 0)");
  EXPECT_FLOAT_EQ(Fire(heart, 0)[1].angle, 185);
  EXPECT_FLOAT_EQ(Fire(heart, 0)[1].angle, 175) << "an odd number mirrors the next volley";

  ZedoBaseShot& spread = MakeShot("ZedoSpreadNwayShot", R"("bulletNum": 4, "wayNum": 1, "bulletSpeed": 1,
                                  "diffSpeed": 0.4)");
  // Each line is 0.4 slower than the one before: 1, 0.6, 0.2. The next would be -0.2, so it stays
  // at 0.2.
  const std::vector<Flown> lines = Fire(spread, 0);
  EXPECT_NEAR(lines[1].speed, 0.6f, 1e-5f);
  EXPECT_NEAR(lines[2].speed, 0.2f, 1e-5f);
  EXPECT_NEAR(lines[3].speed, 0.2f, 1e-5f) << "never still or backwards";

  // A chance of 1 makes the flip certain, and the changed sign stays in the field after the
  // volley.
  ZedoBaseShot& fan = MakeShot("ZedoNwayShot", R"("acceTurnFlipChance": 1, "accelerationTurn": 3)");
  fan.Shot();
  EXPECT_EQ(fan.accelerationTurn, -3);
  fan.SetSpeedMult(2);
  // Both multiply the original speed of 5: first 10, then 15, not 30.
  fan.SetSpeedMult(3);
  EXPECT_EQ(fan.bulletSpeed, 15) << "multipliers don't add up";
}

TEST_F(Patterns, FireOneVolleyAtATime) {
  ZedoBaseShot& shot = MakeShot("ZedoNwayShot", R"("bulletNum": 10)");
  shot.Shot();
  EXPECT_TRUE(shot.Shooting());
  // Fire forgets the first five bullets, and its own Shot is ignored while the volley runs. What
  // comes is the line still pending.
  EXPECT_EQ(Fire(shot, 20).size(), 5u) << "the first one's second line";
  EXPECT_FALSE(shot.Shooting());
  shot.Shot();
  // Cancelling drops the pending line, so the next volley is whole again: two lines of five.
  shot.CancelShot();
  EXPECT_EQ(Fire(shot, 20).size(), 10u);
  shot.object->SetActive(false);
  shot.Shot();
  shot.object->SetActive(true);
  EXPECT_EQ(Fire(shot, 20).size(), 10u) << "a shot while it was off has not jammed it";
  // The callback runs in the middle of a line, and the other four bullets of that line must not
  // follow.
  shot.onGetBullet.Add(&shot, [&](ZedoBullet*) { shot.CancelShot(); });
  EXPECT_EQ(Fire(shot, 20).size(), 1u) << "also by who hears of a bullet";
}

TEST_F(Patterns, AimAtTheShip) {
  ZedoBaseShot& fan = MakeShot("ZedoNwayLockOnShot", R"("bulletNum": 10, "wayNum": 5, "aiming": true)");
  EXPECT_TRUE(Fire(fan, 10).empty()) << "there is nobody";
  SceneObject& ship = Make(R"({"tag": "Player"})", {.position = engine::Vec3{3, 0}});
  // With 0 ticks only the first line comes, aimed to the right, and the second is still pending.
  EXPECT_NEAR(Fire(fan, 0)[0].angle, 270, 0.01f);
  ship.SetPosition({0, -5});
  game.Run(6);
  // Fire has emptied `bullets`, so entry 0 is the first bullet of the second line, aimed at the
  // ship's new place below.
  EXPECT_NEAR(bullets.at(0).second->object->WorldAngle(), 180, 0.01f) << "the second line follows it";

  ZedoBaseShot& lines = MakeShot("ZedoOverTakeNwayLockOnShot", R"("bulletNum": 2, "wayNum": 1)");
  Fire(lines, 0);
  ship.SetPosition({-5, 0});
  EXPECT_NEAR(Fire(lines, 6).at(0).angle, 90, 0.01f) << "a second shot aims the first one's last line anew";

  const std::vector<Flown> spiral = Fire(MakeShot("BrinBhSpiralLockOn", R"("bulletNum": 2)"), 13);
  // The ship is to the left, at 90 degrees; the second bullet is one spiral step of 5 further on.
  EXPECT_NEAR(spiral.at(1).angle, 95, 0.01f);
}

// Whatever data says, bullets stay in the world.
TEST_F(Patterns, StayFinite) {
  // With no distance to the target there is no direction to aim in, which is where a division by
  // zero could come from.
  Make(R"({"tag": "Player"})");  // at the place of the shots
  for (const engine::ClassInfo* info : engine::Classes::All()) {
    if (!info->make || (!info->name.starts_with("Zedo") && !info->name.starts_with("BrinBh"))) continue;
    // Built once without fields, only to ask whether the class is a shot; bullets and other
    // helpers share the name prefixes.
    const auto example =
        engine::Templates::Get().Build("example", engine::Json::Parse("{\"" + info->name + "\": {}}"));
    if (!example->Get<ZedoBaseShot>()) continue;
    for (const int count : {0, 1, 3, 7}) {  // of bullets, at a speed; everything else is 0
      std::string fields = R"("initialPooling": false)";
      info->EachField([&](const engine::Field& field) {
        // Types are compared by the address of their descriptions; fields of other types keep
        // their defaults.
        const bool number = field.type == &engine::TypeOf<int>() || field.type == &engine::TypeOf<float>();
        if (!number || field.name == "autoReleaseTime") return;
        // With a count of 7 the speed is 4, and with a count of 0 it is 0 too. Zeros in the
        // delays, angles and numbers of ways are what could divide by zero or loop without end.
        const int value = field.name == "bulletNum"     ? count
                          : field.name == "bulletSpeed" ? std::min(count, 4)
                                                        : 0;
        fields += ", \"" + field.name + "\": " + std::to_string(value);
      });
      for (const Flown& bullet : Fire(MakeShot(info->name, fields), 3)) {
        EXPECT_TRUE(std::isfinite(bullet.from.x + bullet.from.y + bullet.angle)) << info->name << fields;
      }
    }
  }
}

}  // namespace
