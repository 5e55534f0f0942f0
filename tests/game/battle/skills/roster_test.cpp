// Takes every skill of the catalog through what a run does to it. A new one joins by lying in
// assets/config/SkillSO; to try it alone: --gtest_filter='*MiniRocket*'
#include <filesystem>

#include "game/battle/skills/drones/survivor_drone_control.h"
#include "tests/game/battle/at_work.h"
#include "tests/game/battle/skills/skills_fixture.h"

namespace game {
namespace {

// The stem of each file name serves both as the test's parameter and as the name by which Named
// looks the skill up. The directory comes in no set order, so sorting keeps the order of the tests
// the same on all machines. The path is relative, so the tests must start in the folder that holds
// assets.
std::vector<std::string> SkillsThatAttack() {
  std::vector<std::string> names;
  for (const auto& file : std::filesystem::directory_iterator("assets/config/SkillSO")) {
    if (engine::ReadFile(file.path())->find("SOSurvivorPlayerPassiveSkill") == std::string::npos)
      names.push_back(file.path().stem());
  }
  std::ranges::sort(names);
  return names;
}

// The crowd pairs each enemy with its home, so that DamageIn can put it back after a push. The set
// before is what was at work with no skill added, and the tests compare against it once a skill is
// gone.
struct SkillRoster : SkillsTest, testing::WithParamInterface<std::string> {
  std::vector<std::pair<LifeRef<BaseEnemy>, Vec3>> crowd;
  std::set<std::string> before;

  void SetUp() override {
    SkillsTest::SetUp();
    // An enemy that is pulled into the character would die of the collision.
    for (auto* body : ship->object->GetAll<engine::Collider>()) body->SetEnabled(false);
    // Five rows by five columns make 25 enemies, from one unit in front of the character at (0,
    // -5) up to seven.
    for (const float y : {-4.f, -3.f, -1.5f, 0.f, 2.f}) {
      for (const float x : {-2.4f, -1.2f, 0.f, 1.2f, 2.4f}) crowd.emplace_back(&Dummy({x, y}), Vec3(x, y));
    }
    Seconds(1);
    before = AtWorkBesideEnemies();
  }

  const ActiveSkill& TheSkill() const { return Named(GetParam()); }
  // Dereferences what ControlOf finds, so it may be called only between AddActiveSkill and
  // RemoveActiveSkill.
  SurvivorSkillControlAbstract& Control() const { return *build->ControlOf(TheSkill()); }

  // What the crowd loses in so many seconds. Who is pushed away comes back.
  float DamageIn(int seconds) {
    const auto lost = [this] {
      float sum = 0;
      for (const auto& [enemy, place] : crowd) sum += Lost(*enemy);
      return sum;
    };
    // The enemies keep their losses from earlier calls, so only the difference belongs to these
    // seconds.
    const float lostBefore = lost();
    for (int i = 0; i < seconds; ++i) {
      for (const auto& [enemy, place] : crowd) enemy->object->SetWorldPosition(place);
      // Renewed each second, so that harm to the character can't add up over a long measurement
      // and end the attacks.
      ship->health = 200;
      Seconds(1);
    }
    return lost() - lostBefore;
  }

  // The predicate is true for a component with an IEnemy above it, which tells the crowd's own
  // parts from those a skill has brought.
  static std::set<std::string> AtWorkBesideEnemies() {
    return AtWork([](Component& one) { return one.object->GetAbove<IEnemy>() != nullptr; });
  }
};

TEST_P(SkillRoster, HurtsMoreAsItGrowsAndCountsWhatItDeals) {
  float weaker = 0, total = 0;
  for (const int level : {1, 5, 6}) {
    SCOPED_TRACE(level);
    build->AddActiveSkill(TheSkill(), level);
    const float damage = DamageIn(30);
    // With weaker at 0 in the first pass, this also demands that level 1 does any damage at all.
    EXPECT_GT(damage, weaker);
    weaker = damage;
    total += damage;
    build->RemoveActiveSkill(TheSkill());
    // Burns are not counted, nor are a drone's last attacks.
    const float uncounted = TheSkill().IsDroneSkill() ? 0.6f : 0.25f;
    // The statistic runs on over the three levels, so it is held against the sum so far. For a
    // total of 1000 it may lie between 750 and 1250, or between 400 and 1600 for a drone.
    EXPECT_NEAR(SurvivorGameplayStatistic::Instance()->TotalDamageAllSkill(), total, total * uncounted);
    // Gives shots and burns of the removed skill time to run out, or they would count for the next
    // level.
    DamageIn(6);
  }
}

TEST_P(SkillRoster, GoesOnAfterEveryInterruptionAndLeavesNothingBehind) {
  build->AddActiveSkill(TheSkill(), 1);
  const std::function<void()> interruptions[] = {
      [&] { Control().LevelUp(); },
      [&] { Control().EnterSuperMode(); },
      [&] { Control().ExitSuperMode(); },
      [&] {
        build->StopAutoTriggerAllSkill();
        DamageIn(6);
        // The six seconds before let what was already under way finish. From then on not even a
        // single hit is allowed.
        EXPECT_EQ(DamageIn(3), 0) << "it hurts while the character is dead";
        build->StartAutoTriggerAllSkill();
      },
  };
  // Brings the skill to the start of an attack, so that the delay that follows counts from there.
  // It gives up after 1200 ticks, 20 seconds, without failing. A control of another kind gives
  // null here and isn't waited for.
  const auto untilItAttacks = [&] {
    const auto* triggered = Control().As<SurvivorTriggeredControl>();
    for (int tick = 0; tick < 1200 && triggered && !triggered->IsPerformingSkill(); ++tick) game.Tick();
  };
  for (const float into : {0.05f, 0.5f}) {
    for (const auto& interrupt : interruptions) {
      // The loop variable refers into the array, so the difference of the addresses is the index,
      // 0 to 3.
      SCOPED_TRACE(engine::Format("interruption {0} after {1} s", &interrupt - interruptions, into));
      untilItAttacks();
      Seconds(into);
      interrupt();
      EXPECT_GT(DamageIn(12), 0);
    }
  }
  untilItAttacks();
  Seconds(0.3f);
  build->RemoveActiveSkill(TheSkill());
  Seconds(6);
  EXPECT_EQ(AtWorkBesideEnemies(), before);
}

TEST_P(SkillRoster, HasItsTextsAndCanEvolve) {
  EXPECT_TRUE(TheSkill().name.IsKey());
  EXPECT_EQ(TheSkill().levelDescription.size(), 6u);
  EXPECT_TRUE(TheSkill().IconAt(1) && TheSkill().IconAt(6));
  EXPECT_TRUE(TheSkill().IsDroneSkill() || TheSkill().passiveSkillRequired);
}

INSTANTIATE_TEST_SUITE_P(Catalogue, SkillRoster, testing::ValuesIn(SkillsThatAttack()),
                         [](const auto& info) { return info.param; });

// Every template of a run's drone, and its variant "first" with the other forms of its attacks.
std::vector<std::string> DroneTemplates() {
  std::vector<std::string> names;
  for (const auto& file : std::filesystem::directory_iterator("assets/templates/skills/drones")) {
    const std::string text = engine::ReadFile(file.path()).value_or(""), name = file.path().stem();
    if (text.find("skills/drones/base") != std::string::npos) names.push_back(name);
    if (text.find("\"first\"") != std::string::npos) names.push_back(name + "#first");
  }
  std::ranges::sort(names);
  return names;
}

// Here the parameter is a template's name and not a skill's, so TheSkill and Control can't be
// used. The inherited SetUp and DamageIn don't read it. The test fills in skill and drone itself.
struct DroneRoster : SkillRoster {
  DroneSkill skill;
  skills::SurvivorDroneControl* drone = nullptr;

  void Begin(bool special) {
    if (special) drone->ForceAttackSpecial();
    const auto& attack = special ? drone->attackSpecial : drone->attackNormal;
    for (int tick = 0; tick < 600 && !attack->IsAttacking(); ++tick) game.Tick();
    // A failed ASSERT leaves only this method, and the test that called it goes on.
    ASSERT_TRUE(attack->IsAttacking());
  }
  int TicksToEnd() {
    int ticks = 0;
    for (; ticks < 1800 && drone->IsPerformingAnyAttack(); ++ticks) game.Tick();
    EXPECT_FALSE(drone->IsPerformingAnyAttack());
    return ticks;
  }
  void Regroup() {
    for (const auto& [enemy, place] : crowd) enemy->object->SetWorldPosition(place);
  }
};

TEST_P(DroneRoster, AttacksAgainAfterACancelInAnyPhaseAndLeavesNothingBehind) {
  constexpr int kPhases = 8;
  skill.prefabDroneControl = TemplateRef("skills/drones/" + GetParam());
  build->AddActiveSkill(skill, 6);
  drone = build->ControlOf(skill)->As<skills::SurvivorDroneControl>();
  // Normal attacks come round quickly, while a special one practically comes only when Begin
  // forces it.
  drone->cooldownNormalPerLevel = 0.6f, drone->cooldownSpecialPerLevel = 1000;
  drone->StartAutoTriggerSkill();
  const float lerpRatio = drone->moveControl->moveLerpRatio;
  for (const bool special : {false, true}) {
    Begin(special);
    const int whole = TicksToEnd();
    for (int phase = 0; phase < kPhases; ++phase) {
      SCOPED_TRACE(engine::Format("{0} attack, phase {1}", special ? "special" : "normal", phase));
      Regroup();
      Begin(special);
      // Cancels in the middle of each eighth. If the whole attack takes 160 ticks, that is after
      // 10, 30 and so on up to 150, so neither the very start nor the end is hit.
      game.Run(whole * (2 * phase + 1) / (2 * kPhases));
      drone->CancelSkill();
      // Shorter than the 0.6 s set as the normal cooldown, so that the next attack doesn't disturb
      // the checks below.
      Seconds(0.5f);
      EXPECT_FALSE(drone->IsPerformingAnyAttack());
      EXPECT_TRUE(drone->moveControl->canRotate);
      EXPECT_EQ(drone->moveControl->moveLerpRatio, lerpRatio);
      EXPECT_LT(Distance(drone->Position(), drone->moveControl->moveAnchor->WorldPosition().XY()), 0.5f);
      if (engine::Time().scale.Now() < 1) Seconds(0.6f);  // slow motion takes a second to ease out
      EXPECT_EQ(engine::Time().scale.Now(), 1);
    }
    Regroup();
    Begin(special);
    // Something left over from a cancelled attack, such as a timer, could cut the next one short.
    // Of 160 ticks, more than 80 must remain.
    EXPECT_GT(TicksToEnd(), whole / 2) << "a cancelled attack has ended this one";
    EXPECT_GT(DamageIn(4), 0);
  }
  Begin(true);
  Seconds(1.5f);
  build->RemoveActiveSkill(skill);
  Seconds(6);
  EXPECT_EQ(engine::Time().scale.Now(), 1);
  EXPECT_EQ(AtWorkBesideEnemies(), before);
}

// GoogleTest doesn't allow '#' in a test's name, so "x#first" is shown as "x_first". GetParam
// still gives the form with '#', which TemplateRef needs.
INSTANTIATE_TEST_SUITE_P(Templates, DroneRoster, testing::ValuesIn(DroneTemplates()), [](const auto& info) {
  std::string name = info.param;
  std::ranges::replace(name, '#', '_');
  return name;
});

}  // namespace
}  // namespace game
