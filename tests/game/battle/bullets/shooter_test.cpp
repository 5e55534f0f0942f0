/*
 * Runs the shooters that drive a boss's guns, each with two guns of one kind, A and B. MakeShooter
 * builds shooter and guns from data, lets them start, and from then on notes which gun fired in
 * which tick. Start begins a run whose callback counts in `finished`. The tests then compare the
 * number, order and timing of the bullets and the values the shooter wrote into its guns.
 */
#include "game/battle/bullets/shooter/mini_boss_shooter.h"
#include "tests/game/battle/bullets/battle.h"

namespace game {
namespace {

struct Shooters : Battle {
  struct Fired {
    int gun, tick;
  };
  std::vector<Fired> fired;
  std::vector<ZedoBaseShot*> guns;
  int began = 0, finished = 0;

  // With the guns A and B.
  MiniBossShooterBase& MakeShooter(const std::string& kind, const std::string& gun,
                                   const std::string& fields) {
    // Both guns are made from the same text, so they differ only in name and place.
    const std::string child = "{\"" + gun + R"(": {"bulletTemplate": "bullet"}})";
    SceneObject& object = Make("{\"MiniBossShooter" + kind + "\": {" + fields + R"(}, "children": {"A": )" +
                               child + R"(, "B": )" + child + "}}");
    // Lets the new objects start; time is counted from after this tick.
    game.Tick();
    fired.clear();
    began = Tick();
    // The index in this list is the gun number in `fired`: 0 is A, 1 is B.
    guns = object.AllBelow<ZedoBaseShot>();
    for (int i = 0; i < 2; ++i)
      guns[i]->onGetBullet.Add(guns[i], [this, i](ZedoBullet*) { fired.push_back({i, Tick() - began}); });
    return *object.Get<MiniBossShooterBase>();
  }
  // `finished` is not reset by MakeShooter; it counts over a whole test.
  void Start(MiniBossShooterBase& shooter) {
    shooter.StartShoot({&shooter, [this] { ++finished; }});
  }
};

TEST_F(Shooters, DifficultyAddsBulletsOnlyWhereItIsAskedFor) {
  const struct {
    const char *kind, *gun, *shot;
    // The bullets without and with a difficulty of 1.5: 4 become 6, and 2 x 3 x 2 = 12 become 18.
    size_t plain, harder;
  } cases[] = {
      {"HoleCircleShot", "ZedoHoleCircleShot", R"("numOfBullets": 4, "holeSize": 2, "holeCenterOffset": 15)",
       4, 6},
      {"HomingShot", "ZedoHomingShot", R"("bulletsAmount": 3)", 3, 4},  // 4.5 goes to the even number
      {"RandomShot", "ZedoRandomShot", R"("bulletsAmount": 8, "rangeSize": 90, "speedRange": [1, 2])", 8, 12},
      {"RandomSpiralMultiShot", "ZedoRandomSpiralMultiShot",
       R"("repeatTimes": 2, "numOfWays": 3, "numOfBulletEachWay": 2, "speedRange": [1, 2])", 12, 18},
      {"SpiralMultiNWayShot", "ZedoSpiralMultiNwayShot",
       R"("repeatTimes": 2, "spiralWayNum": 3, "wayNum": 2)", 12, 18},
      {"SpreadNwayShot", "ZedoSpreadNwayShot", R"("wayNum": 5, "numOfBulletsEachWay": 2)", 10, 15},
      {"WavingNwayShot", "ZedoWavingNwayShot", R"("bulletNum": 10, "wayNum": 2)", 10, 15}};
  for (const auto& [kind, gun, shot, plain, harder] : cases) {
    for (const bool scales : {false, true}) {
      MiniBossShooterBase& shooter = MakeShooter(kind, gun,
                                                 R"("gunGroupConfigs": [{"guns": ["A"], "damageScale": 0.5}],
             "shootPatternConfigs": [{"repeatTimes": 1, "shootPatternConfigs": [{)" +
                                                     std::string(shot) + "}]}]");
      // Set before SetUpMetric and Start, so that the metric and the volley both see it.
      shooter.isUseSpeedAndDifficultyScale = scales;
      // Damage 20, speed 2, difficulty 1.5. The group's damageScale of 0.5 makes 10 of the 20 in
      // either case, while the gun's speed goes from 5 to 10 only when scaling is on.
      shooter.SetUpMetric(20, 2, 1.5f);
      Start(shooter);
      game.Run(60);
      EXPECT_EQ(fired.size(), scales ? harder : plain) << kind;
      EXPECT_EQ(guns[0]->bulletSpeed, scales ? 10 : 5) << kind;
      EXPECT_EQ(guns[0]->damage, 10) << kind;
    }
  }
}

constexpr char kOne[] = R"({"wayNum": 1, "numOfBulletsEachWay": 1})";

TEST_F(Shooters, ShotsTakeTheGroupsInTurn) {
  const std::string one = kOne;
  Start(MakeShooter(
      "SpreadNwayShot", "ZedoSpreadNwayShot",
      R"("gunGroupConfigs": [{"guns": ["A"]}, {"guns": ["B"], "delayShoot": 0.095}], "delayAfterShoot": 1,
                       "shootPatternConfigs": [{"repeatTimes": 1, "delayBetweenGunGroupCycle": 0.495,
                       "shootPatternConfigs": [)" +
          one + "," + one + "," + one + "]}]"));
  game.Run(90);
  ASSERT_EQ(fired.size(), 3u);
  EXPECT_EQ((std::vector{fired[0].gun, fired[1].gun, fired[2].gun}), (std::vector{0, 1, 0}));
  // Gun B's delay of 0.095 is 5.7 ticks, so it fires at the 6th. The pause of 0.495 after the
  // round is 29.7 ticks, which puts the next shot of A at 36.
  EXPECT_EQ((std::vector{fired[0].tick, fired[1].tick, fired[2].tick}), (std::vector{0, 6, 36}));
  // The last shot is at 36 and delayAfterShoot adds 60 ticks, so the end comes at about 96: not
  // yet at 90, but by 100.
  EXPECT_EQ(finished, 0);
  game.Run(10);
  EXPECT_EQ(finished, 1);
}

TEST_F(Shooters, MirroredGunsConvergeAndOnlyBulletsThatBrakeComeBack) {
  // Speed 4 slowed by 2 a second stands still after 2 seconds and is back at the gun after 4, the
  // time it has to live. Bullets that don't brake never return and get 3.
  for (const auto& [acceleration, lives] : {std::pair{"-2", 4.f}, {"0", 3.f}, {"2", 3.f}}) {
    MiniBossShooterBase& shooter = MakeShooter(
        "RandomSpiralMultiShot", "ZedoRandomSpiralMultiShot",
        R"("gunGroupConfigs": [{"guns": ["A", "B"], "gunLayout": "MIRROR"}], "isShootAtTarget": true,
         "shootPatternConfigs": [{"repeatTimes": 1, "shootPatternConfigs": [{"repeatTimes": 1, "numOfWays": 1,
         "numOfBulletEachWay": 1, "speedRange": [4, 4], "accelerationTurn": 0, "shiftAngle": 7,
         "autoCalculateReleaseTime": true, "accelerateSpeed": )" +
            std::string(acceleration) + "}]}]");
    // From (-1, 0) and (1, 0) the target at (0, -1) lies 45 degrees inwards of straight down,
    // hence start angles of -135 and 135. Mirroring also turns the sign of the shift: 7 and -7.
    guns[0]->object->SetPosition({-1, 0});
    guns[1]->object->SetPosition({1, 0});
    // The target has to be known before the start, as the start angles are worked out from it.
    shooter.SetUp(nullptr, &engine::MakeObject("target", {.position = Vec3{0, -1}}));
    Start(shooter);
    const auto &left = *guns[0]->As<ZedoRandomSpiralShot>(), &right = *guns[1]->As<ZedoRandomSpiralShot>();
    EXPECT_EQ(left.autoReleaseTime, lives) << acceleration;
    EXPECT_EQ((Vec2{left.startAngle, right.startAngle}), (Vec2{-135, 135}));
    EXPECT_EQ((Vec2{left.shiftAngle, right.shiftAngle}), (Vec2{7, -7}));
  }
}

TEST_F(Shooters, StoppingEndsEveryRunWithoutACallAndTheOrderGoesOn) {
  const auto pattern = [](int times) {
    return R"({"delayBetweenShoot": 0.2, "repeatTimes": )" + std::to_string(times) +
           R"(, "shootPatternConfigs": [)" + kOne + "]}";
  };
  MiniBossShooterBase& shooter =
      MakeShooter("SpreadNwayShot", "ZedoSpreadNwayShot",
                  R"("gunGroupConfigs": [{"guns": ["A"]}], "shootPatternConfigs": [)" + pattern(9) + "," +
                      pattern(9) + "," + pattern(3) + "]");
  Start(shooter);
  // The two runs overlap and take the first and second pattern. Each fires one bullet at once, and
  // stopping then ends both.
  Start(shooter);
  shooter.StopShoot();
  game.Run(180);
  EXPECT_EQ(fired.size(), 2u);
  EXPECT_EQ(finished, 0);
  Start(shooter);
  game.Run(180);
  // The new run takes the third pattern, whose 3 shots make 2 + 3 = 5. Had the order begun again,
  // 9 would have come and made 11.
  EXPECT_EQ(fired.size(), 5u);
  EXPECT_EQ(finished, 1);
}

}  // namespace
}  // namespace game
