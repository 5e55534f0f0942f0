/*
 * Checks the state machine of a boss: the choice of attacks, the change of phases, parts,
 * children, freezing and death. Two small components take the place of real attacks and actions,
 * and their counters show what was begun and what was finished. MakeBoss combines the JSON pieces
 * below into a boss, and the tests then hurt it, force its states or move the ship, and read the
 * name of the current state. An attack or action lasts half a second, and most step lengths follow
 * from that.
 */
#include <set>

#include "game/battle/enemies/special/healing.h"
#include "game/battle/field/damage_numbers.h"
#include "game/battle/fight/machine/mini_boss_states.h"
#include "tests/game/battle/fight/fight_fixture.h"

namespace game::fight {
namespace {

// Both take half a second, and count.
class TestAttack : public MiniBossStateAttack {
 public:
  int begun = 0;
  Routine Attack() override {
    // Counted before the wait, so an attack that is cut short counts too.
    ++begun;
    co_await engine::Seconds(0.5f);
  }
};
class TestAction : public MiniBossActionSequence {
 public:
  int done = 0;
  Routine Act() override {
    // The tween moves the boss itself. It is owned by the routine, so that it should stop with it;
    // a test below leaves an attack halfway and checks that the boss stays where it is.
    co_await Owned(engine::Tween(ShipTransform()).MoveBy({1, 0}, 0.5f));
    // Counted after the wait, so an action that is cut short does not count.
    ++done;
  }
};
// The JSON in the tests names both classes as components.
DESCRIBE(TestAttack);
DESCRIBE(TestAction);

using Machine = FightTest;

// The second phase has 500 hit points and a damage of 20 for a boss of 1000 and 10, and it starts
// with the state Opening.
constexpr char kTwoPhases[] = R"("phaseConfigs": [
    {"attackPatternWeights": [1, 1], "attackIntervalMinMax": 0.2},
    {"attackPatternWeights": [1, 1], "attackIntervalMinMax": 0.2, "hpScale": 0.5, "damageScale": 2,
     "stateEnterPhase": "Opening"}], "statesAttack": ["A", "B"])";
// The same action stands twice in the normal opening and once in the quick one, so the count of
// finished Steps tells which list was played.
constexpr char kOpening[] = R"("Step": {"TestAction": {}},
    "Opening": {"MiniBossStateEnterPhase": {"actionSequences": ["Step", "Step"], "quickAppearActionSequence": ["Step"]}})";
const std::string kPlain = kOpening + std::string(R"(, "A": {"TestAttack": {}}, "B": {"TestAttack": {}})");

TEST_F(Machine, AttacksComeByWeightsChainsAndRounds) {
  const struct {
    const char* what;
    MiniBossPhaseConfig phase;
    AttackChoice::Chains chains;
    // Each pair is written as two digits, the attack before and the one after. With the chain from
    // 0 to 2 and equal weights, 0 is always followed by 2, 2 by 0 or 1, and 1 only by 0, which
    // gives 02, 20, 21 and 10.
    std::set<std::string> pairs;  // all that follow each other in a long fight
    // Attacks that can't be used any more. Losing 0 also takes away 2, its follow-up, so only 1
    // and 3 are left to alternate.
    std::vector<int> lost = {};
  } cases[] = {
      {"never twice, never without weight", {.attackPatternWeights = {1, 5, 0}}, {}, {"01", "10"}},
      {"by weights alone",
       {.randomExcludePreviousAttack = false, .attackPatternWeights = {1, 1, 0}},
       {},
       {"00", "01", "10", "11"}},
      {"a follow-up comes only through its chain",
       {.attackPatternWeights = {1, 1, 1}},
       {{0, 2}},
       {"02", "20", "21", "10"}},
      {"a chain whose head has no weight holds nothing",
       {.attackPatternWeights = {0, 1, 1}},
       {{0, 2}},
       {"12", "21"}},
      {"a follow-up without weight stays away", {.attackPatternWeights = {1, 1, 0}}, {{0, 2}}, {"01", "10"}},
      {"a follow-up goes with its head",
       {.attackPatternWeights = {1, 1, 1, 1}},
       {{0, 2}},
       {"13", "31"},
       {0}}};
  for (const auto& [what, phase, chains, pairs, lost] : cases) {
    AttackChoice choice;
    choice.lost = lost;
    std::set<std::string> seen;
    // Draws are random. 200 of them make it very unlikely that an allowed pair is never seen,
    // which would fail the test just like a forbidden one.
    for (int i = 0; i < 200; ++i) {
      const int before = choice.next;
      choice.Choose(phase, chains, static_cast<int>(phase.attackPatternWeights.size()));
      // The first choice has nothing before it and makes no pair.
      if (i > 0) seen.insert(std::to_string(before) + std::to_string(choice.next));
    }
    EXPECT_EQ(seen, pairs) << what;
  }

  // One choice object is kept for all rounds, as it remembers what was used. Even with a weight of
  // 100 against 1 and 1, each group of three draws must hold all three attacks.
  AttackChoice choice;
  for (int round = 0; round < 10; ++round) {
    std::set<int> seen;
    for (int i = 0; i < 3; ++i) {
      choice.Choose({.randomExcludeAllPrevAttacks = true, .attackPatternWeights = {100, 1, 1}}, {}, 3);
      seen.insert(choice.next);
    }
    EXPECT_EQ(seen.size(), 3u);
  }
}

TEST_F(Machine, APhaseOpensUnhurtAndOnlyTheLastOneKills) {
  for (const GamePlayMode mode : {GamePlayMode::Chapter, GamePlayMode::PVP}) {
    GameManager::Instance()->modePlay = mode;
    explosions = 0;
    MakeBoss(kTwoPhases, kPlain);
    boss->TakedDamage(5000);
    // One tick lets the machine enter the opening before the second blow, which must then cost
    // nothing: 500 is the full health of the second phase.
    game.Tick();
    boss->TakedDamage(5000);
    EXPECT_EQ(boss->Health()->hpCurrent, 500);
    EXPECT_EQ(explosions, 0);
    ASSERT_TRUE(Until([&] { return StateName() == "Move"; }, 2)) << "one action twice in a row";
    // The race plays the quick list with one action, the chapter plays the normal one with two.
    EXPECT_EQ(Below<TestAction>("Step").done, mode == GamePlayMode::PVP ? 1 : 2);

    boss->TakedDamage(500);
    // The boss is already dead from the 500 points. A second death must not explode again.
    boss->Die();
    EXPECT_EQ(explosions, 1);
    // The body stays for about 6 seconds and is then destroyed.
    Seconds(5.9f);
    EXPECT_TRUE(boss);
    Seconds(0.3f);
    EXPECT_FALSE(boss);
  }
}

TEST_F(Machine, AnActionThatIsFinishedFromOutsideLetsTheBossGoOn) {
  MakeBoss(kTwoPhases, kPlain);
  boss->TakedDamage(5000);
  for (int action = 0; action < 2; ++action) {
    // Each action is finished after 0.1 of its 0.5 seconds. As the sequence holds the same
    // component twice, the second call must end its second run and not be lost.
    Seconds(0.1f);
    EXPECT_EQ(StateName(), "Opening");
    Below<TestAction>("Step").FinishAction();
  }
  Seconds(0.1f);
  EXPECT_EQ(StateName(), "Move");
  EXPECT_EQ(Below<TestAction>("Step").done, 0);
}

TEST_F(Machine, AnAttackThatIsLeftStopsItsActionAndNeverBegins) {
  MakeBoss(
      R"("phaseConfigs": [{"attackPatternWeights": [1], "attackIntervalMinMax": 9}], "statesAttack": ["A"],
              "forcedFirstAttack": 0)",
      R"("A": {"TestAttack": {"miniBossPreStates": ["Step"]}}, "Step": {"TestAction": {}})");
  // Step is played before the attack begins and is still moving the boss at this moment. The
  // interval of 9 seconds keeps another attack from starting while the position is watched.
  Seconds(0.2f);
  ASSERT_EQ(StateName(), "A");
  boss->ForceNextState(boss->stateMove.Get());
  game.Tick();
  const Vec3 at = boss->object->Position();
  Seconds(2);
  EXPECT_EQ(boss->object->Position(), at);
  EXPECT_EQ(Below<TestAttack>("A").begun, 0);
}

TEST_F(Machine, AHealerHealsABossOnceHoweverManyOfItsPartsItReaches) {
  // Ends with the brace that closes the child, so each use only opens the child and gives its
  // position.
  const std::string part =
      R"("layer": "Enemy", "CircleCollider": {"radius": 0.3}, "MiniBossHealthPart": {}})";
  MakeBoss(kTwoPhases, kOpening + std::string(R"(, "A": {"TestAttack": {}}, "B": {"TestAttack": {}})") +
                           R"(, "Arm": {"position": [3, 0], )" + part +
                           R"(, "Claw": {"position": [3.5, 0], )" + part);
  // The boss stands at (0, 3), so its parts are at x 3 and 3.5. The small circle around 3.2
  // reaches two parts and the large one the body as well; either way the boss gains 100 once, 10
  // percent of its 1000.
  for (const float radius : {0.5f, 5.f}) {  // the parts alone; the body too
    boss->Health()->hpCurrent = 700;
    CastHealing({{3.2f, 3}, radius, 10, {}, {}});
    EXPECT_EQ(boss->Health()->hpCurrent, 800) << radius;
  }
}

TEST_F(Machine, APartHurtsItsBossAndItsAttackStaysGone) {
  MakeBoss(
      kTwoPhases +
          std::string(
              R"(, "bossParts": ["Arm"], "partInfos": [{"hpRatio": 0.25}], "chainedAttacks": {"0": 1})"),
      kOpening + std::string(R"(, "A": {"TestAttack": {}}, "B": {"TestAttack": {"requiredObjects": ["Arm"]}},
                                     "Arm": {"CircleCollider": {}, "MiniBossPart": {}})"));
  MiniBossPart& arm = Below<MiniBossPart>("Arm");
  // The part has a quarter of 1000 points, so it survives 249. The next 51 are more than it has
  // left, but the boss loses them in full: 1000 - 249 - 51 = 700.
  arm.TakedDamage(249);
  EXPECT_FALSE(arm.isDestroyed);
  arm.TakedDamage(51);
  EXPECT_TRUE(arm.isDestroyed);
  EXPECT_EQ(boss->Health()->hpCurrent, 700);
  Seconds(5);
  // Leads to the second phase, where the lost part must still count as lost.
  boss->Die();
  Seconds(5);
  // B is chained to A and needs the arm. Without it A has to repeat alone, about every 0.7
  // seconds, instead of waiting for a follow-up that can't come.
  EXPECT_GT(Below<TestAttack>("A").begun, 8);
  EXPECT_EQ(Below<TestAttack>("B").begun, 0);
}

TEST_F(Machine, APartShowsNoDamageNumbersOutsideARun) {
  struct Numbers : engine::Referable, IDamageNumbers {
    int shown = 0;
    void SpawnTextDamage(int, Vec3, bool) override { ++shown; }
    void SpawnTextDamageShip(int, Vec3) override { ++shown; }
    void SpawnCustomText(const std::string&, engine::Color, Vec3) override { ++shown; }
  } numbers;
  DamageNumbers() = &numbers;
  MakeBoss(
      kTwoPhases + std::string(R"(, "bossParts": ["Arm"], "partInfos": [{"hpRatio": 0.25}])"),
      kPlain +
          R"(, "Arm": {"position": [3, 0], "layer": "Enemy", "CircleCollider": {}, "MiniBossPart": {}})");
  // Shows that the shot really landed on the part; without a hit the zero below would prove
  // nothing.
  EXPECT_EQ(Shoot({3, 3}), "hit enemy ");
  EXPECT_EQ(numbers.shown, 0);
}

TEST_F(Machine, ItsDeathWaitsForItsChildren) {
  MakeBoss(R"("phaseConfigs": [{}], "childEntities": ["Dies", "Vanishes"], "canLiveWithoutChildren": true)",
           R"("Dies": {"EnemyEntity": {}}, "Vanishes": {"EnemyEntity": {}})");
  // More than enough to kill it in its only phase, but the explosion is held back while a child
  // remains.
  boss->TakedDamage(5000);
  Below<EnemyEntity>("Dies").Die();
  Seconds(1);
  EXPECT_EQ(explosions, 0);
  // A child that is merely switched off counts as gone, just like one that died.
  boss->object->Find("Vanishes")->SetActive(false);
  Seconds(0.1f);
  EXPECT_EQ(explosions, 1);
  EXPECT_EQ(StateName(), "Dead");
}

TEST_F(Machine, ADefenseRepeatsBesideTheOthersWhileTheShipFliesHigh) {
  MakeBoss(R"("phaseConfigs": [{}], "defenses": [{"triggerY": 0, "state": "Guard"}])",
           R"("Guard": {"TestAttack": {}})");
  Seconds(1);
  EXPECT_EQ(Below<TestAttack>("Guard").begun, 0);
  ship->object->SetPosition({3, 1});
  Seconds(1.3f);
  // The rounds of half a second begin at about 0, 0.5 and 1.0 seconds after the ship has risen
  // above triggerY.
  EXPECT_EQ(Below<TestAttack>("Guard").begun, 3);
  // The defense runs beside the main state and does not replace it, but it is switched off when
  // the boss dies.
  EXPECT_EQ(StateName(), "Move");
  boss->Die();
  EXPECT_FALSE(Below<TestAttack>("Guard").IsEnabled());
}

TEST_F(Machine, AFreezeWaitsForAStateThatForbidsIt) {
  MakeBoss(
      R"("phaseConfigs": [{"attackPatternWeights": [1], "attackIntervalMinMax": 9}], "statesAttack": ["A"],
              "forcedFirstAttack": 0, "stateFreeze": "Ice")",
      R"("A": {"TestAttack": {"preventStateTransition": true}}, "Ice": {"MiniBossStateFreeze": {}, "TestAction": {}})");
  Seconds(0.1f);
  boss->GetFrozen();
  // The attack forbids leaving it until its half second is over. The freeze must be remembered
  // until then, not dropped.
  Seconds(0.1f);
  EXPECT_EQ(StateName(), "A");
  EXPECT_TRUE(Until([&] { return StateName() == "Ice"; }, 1));
  EXPECT_TRUE(Until([&] { return StateName() == "Move"; }, 1));
  EXPECT_EQ(boss->state, EnemyState::Fly);
}

TEST_F(Machine, ItsBodyHurtsOnceASecondByItsPhase) {
  MakeBoss(kTwoPhases, kPlain);
  Seconds(1);
  ship->object->SetPosition({0, 3});
  // Contact hurts at once and again after a second, so 1.5 seconds cost two hits of 10.
  Seconds(1.5f);
  EXPECT_EQ(ship->health, 180);
  boss->Die();
  // Each Step of the opening would move the boss one to the right and take half a second. With no
  // actions the ship stays in contact, and one hit at double damage costs 20.
  Below<MiniBossStateEnterPhase>("Opening").actionSequences.clear();
  Seconds(1);
  EXPECT_EQ(ship->health, 160);
}

}  // namespace
}  // namespace game::fight
