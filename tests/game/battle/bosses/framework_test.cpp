/*
 * Checks the shared boss framework with a small boss built from JSON, whose attacks only write
 * down their names. Bring makes the boss, its two phases and its children A to D, clears the
 * record and calls Setup; tests then wait with Hears until enough attacks have begun, deal damage
 * and compare the record, the health or the counted events. The record is one string shared by all
 * attack objects, so the order and number of letters show what the phase loop or an attack manager
 * did. Tests that drive a manager or a step sequence by hand first disable the entity, or its own
 * attacks would add letters too.
 */
#include <set>

#include "game/battle/bosses/framework/boss_parts.h"
#include "game/battle/bosses/framework/enemy_move.h"
#include "game/battle/bosses/framework/world_boss.h"
#include "game/battle/drones/fleet/drone_pickups.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "tests/game/battle/fight/fight_fixture.h"
#include "tests/game/expected_errors.h"

namespace game::bosses {
namespace {

std::string told;  // the attacks that began, by name

// Adds the name at the start, so an attack that is cancelled halfway still shows in the record,
// while one cancelled before its start does not.
struct TellingAttack : EnemyAttackBase {
  float seconds = 0.5f;
  Routine StartAttack() override {
    told += object->name.Text();
    // With zero seconds nothing is awaited and the attack is over within its own start, the case
    // AttacksThatEndAtOnceComeOneATick needs.
    if (seconds > 0) co_await Seconds(seconds);
  }
};
DESCRIBE(TellingAttack, seconds);

struct BossFramework : FightTest {
  Ref<BossMainEntity> entity;

  // Two phases of 500 and 1000 hit points with the same mini-phases, and the attacks A to D. `more` is merged
  // into its children.
  void Bring(const std::string& miniPhases, const std::string& more = R"("Nothing": {})") {
    told.clear();
    // The mini-phases are pasted in as the value of miniPhaseConfigs, and the two closing braces
    // after them end the loop state and the phase object. The same text serves for P and Q.
    const std::string phase = R"({"BossStateStartPhase": {}, "BossStateEndPhase": {},
        "EnemyStateLoopShuffleActions": {"miniPhaseConfigs": )" +
                              miniPhases + "}}";
    // Setup is given 1000 health and 10 damage. The first phase halves the health to 500 and the
    // second keeps 1000. A is listed twice in the manager, and its first entry counts: its damage
    // is 10 * 3 = 30, and the second phase's damageScale of 2 makes that 60.
    entity = Make(R"({"EnemyHealth": {}, "MiniBossColliderControl": {}, "BossDropBoosterOnFighting": {},
        "BossMainEntity": {"enabled": false, "enemyAttackManager": ".", "colliderControl": ".",
          "bossDropBoosterOnFighting": ".", "stateAppear": "Appear", "stateDead": "Dead", "phaseConfigs": [
          {"stateStartPhase": "P", "stateInsidePhase": "P:EnemyStateLoopShuffleActions", "stateEndPhase": "P", "healthScale": 0.5},
          {"stateStartPhase": "Q", "stateInsidePhase": "Q:EnemyStateLoopShuffleActions", "stateEndPhase": "Q", "damageScale": 2}]},
        "EnemyAttackManager": {"attackMetricModifies": [{"attack": "A", "damageScale": 3}, {"attack": "A"}]},
        "children": {"Model": {"Skeleton": {"skeleton": "bosses/death_blader"}, "SkeletalAnimManager": {}},
          "Wait": {"BossActionThreaten": {"delayBeforeThreaten": 0}},
          "Appear": {"BossStateAppearActionsSequence": {"actionsSequence": {"actions": ["Wait"]}}},
          "Dead": {"BossStateDieGeneral": {"animManager": "Model", "bossDieFX": "."},
                   "BossDieFX": {"parent": "Model", "timeMiniExp": 1}},
          "A": {"TellingAttack": {}}, "B": {"TellingAttack": {}}, "C": {"TellingAttack": {}}, "D": {"TellingAttack": {}},
          "P": )" +
                  phase + R"(, "Q": )" + phase + ", " + more + "}}")
                 .Get<BossMainEntity>();
    entity->Setup(1000, 10, 0);
  }
  // Counts letters, which equals attacks only as long as each attack's name is one letter. On a
  // timeout it returns false and does not fail the test, so a caller that ignores the result
  // relies on its later checks.
  bool Hears(size_t attacks) {
    return Until([=] { return told.size() >= attacks; }, 20);
  }
  // Looks below the boss's own object and dereferences without a check, so the path and the
  // component must exist.
  template <class T>
  T& Child(const char* path) {
    return *entity->object->Find(path)->Get<T>();
  }
};
constexpr char kOnlyA[] = R"([{"singleAttacksCanUse": ["A"]}])";

TEST_F(BossFramework, EachPhaseHasItsOwnHealthAndOnlyTheLastOneIsAKill) {
  int kills = 0;
  EnemyKilled().Add(ship, [&](IEnemy*, Vec3) { ++kills; });
  Bring(kOnlyA);
  // The boss is still making its entrance. Thirty hits of 50 would be 1500, three times the first
  // phase's health, yet each must return 0 and take nothing.
  for (int tick = 0; tick < 30; ++tick, game.Tick()) EXPECT_EQ(entity->TakedDamageOnEntity(50), 0);
  for (const int phase : {1, 2}) {
    // One more attack than before means that the new phase is really fighting; a hit during the
    // change between phases might not count.
    ASSERT_TRUE(Hears(told.size() + 1));
    EXPECT_EQ(entity->Health()->hpCurrent, 500 * phase);
    EXPECT_EQ(Child<TellingAttack>("A").damage, 30 * phase);
    EXPECT_EQ(kills, 0);
    // Far more than either phase has. The surplus must not carry over, which the next round sees
    // as a full 1000, and kills is still 0 there, so the end of the first phase was no kill.
    entity->TakedDamageOnEntity(5000);
  }
  EXPECT_EQ(kills, 1);
  EXPECT_EQ(explosions, 0);
  // The kill is reported at once but the explosion belongs to the death show. The Ref turns null
  // when the boss is gone, and this is how the tests here see the end of the show.
  ASSERT_TRUE(Until([&] { return !entity; }, 10));
  EXPECT_EQ(explosions, 1);
}

TEST_F(BossFramework, ADeadOneExplodesOnceAlsoIfItMustDoSoBeforeItsShow) {
  Bring(kOnlyA);
  // The comma makes each round wait for an attack and then deal the fatal hit, once for each
  // phase.
  for (int phase = 0; phase < 2; ++phase) Hears(told.size() + 1), entity->TakedDamageOnEntity(5000);
  // Raised while the death show is still to come. The count is 1 right after the event and must
  // still be 1 once the boss is gone, so the show may not explode it again.
  GameEventManager::TriggerEvent(KtCommonDatas::ExplodeAtOnce);
  EXPECT_EQ(explosions, 1);
  EXPECT_TRUE(Until([&] { return !entity; }, 10));
  EXPECT_EQ(explosions, 1);
}

TEST_F(BossFramework, OneThatFliesAwayStillEndsItsFight) {
  const OutsideKill expected;
  int kills = 0;
  EnemyKilled().Add(ship, [&](IEnemy*, Vec3) { ++kills; });
  Bring(kOnlyA);
  Child<BossDieFX>("Dead").isFlyAway = true;
  for (int phase = 0; phase < 2; ++phase) Hears(told.size() + 1), entity->Die();
  EXPECT_TRUE(Until([&] { return !entity; }, 12));
  EXPECT_EQ(kills, 1) << "its second death counts for nothing";
  EXPECT_EQ(explosions, 1);
}

TEST_F(BossFramework, APartPassesItsHitsOnOnlyThroughItsParentLink) {
  // Both parts have 40 health of their own, but only Linked names the boss as its parentEntity.
  // Trial has no part: its state event is wired to InflictDamage on the same object.
  Bring(kOnlyA, R"("Loose": {"EnemyHealth": {}, "BossPartEntity": {"maxHealth": 40}},
      "Linked": {"EnemyHealth": {}, "BossPartEntity": {"maxHealth": 40, "parentEntity": "^BossMainEntity"}},
      "Trial": {"TempEnemySetup": {"bossMain": "^BossMainEntity", "enemyHealth": "^EnemyHealth"},
                "BossStateEndPhase": {"onEnterState": ".:TempEnemySetup.InflictDamage"}})");
  Hears(1);
  for (const char* name : {"Loose", "Linked"}) {
    Child<BossPartEntity>(name).SetUp(*entity);
    Child<BossPartEntity>(name).TakedDamageOnEntity(30);
    EXPECT_EQ(Child<EnemyHealth>(name).hpCurrent, 10);
  }
  // Each part went from 40 to 10, but only Linked's 30 reached the boss: 500 - 30 = 470. If Loose
  // passed its hit on as well, 440 would be left.
  EXPECT_EQ(entity->Health()->hpCurrent, 470);
  // Raising the event by hand stands for entering the state. The index moves to 1 only if the
  // damage uses up what the first phase has left.
  Child<BossStateEndPhase>("Trial").onEnterState.Raise();
  EXPECT_TRUE(Until([&] { return entity->CurrentPhaseIndex() == 1; }, 1));
}

TEST_F(BossFramework, HoldersFindTheirSlotsAndTheirBody) {
  Bring(kOnlyA, R"("Holders": {"SkeletalSlotColorControl": {"skeletonAnimation": "Model"},
      "EnemyMovementControl": {"mainTransform": "Model"},
      "BossPartNotifyTaskedHit": {"skeletonAnimation": "Model", "skeletalSlotNames": ["glow", "no such"]}})");
  Skeleton& skeleton = Child<Skeleton>("Model");
  auto& flash = Child<BossPartNotifyTaskedHit>("Holders");
  // A second SetUp must build the slot list anew; if it appended, four entries would be found
  // below instead of two.
  for (int life = 0; life < 2; ++life) flash.SetUp();
  // Without this check a skeleton that lacks the slot would give null on both sides of the
  // comparison, and the test would pass for nothing. The unknown name keeps its place as a null
  // entry, so positions in the list still match the names.
  ASSERT_TRUE(skeleton.FindSlot("glow"));
  EXPECT_EQ(flash.skeletalSlots, (std::vector<Slot*>{skeleton.FindSlot("glow"), nullptr}));
  EXPECT_EQ(Child<SkeletalSlotColorControl>("Holders").skeletonAnimation.Get(), &skeleton);
  EXPECT_EQ(Child<EnemyMovementControl>("Holders").mainTransform.Get(), entity->object->Find("Model"));
}

TEST_F(BossFramework, ATreeActionThatWasLeftReportsNoEnd) {
  auto& action = *Make(R"({"EnemyActionBehaviorBase": {}})").Get<EnemyActionBehaviorBase>();
  int ends = 0;
  // The first round finishes normally and brings the count to 1. The second leaves before it
  // finishes, so the count must stay at 1, which is why both rounds expect the same number.
  for (const bool leaves : {false, true}) {
    action.StartAction({&action, [&] { ++ends; }});
    if (leaves) action.ExitAction();
    action.FinishAction();
    EXPECT_EQ(ends, 1);
  }
}

TEST_F(BossFramework, MiniPhasesFollowTheHealthBetweenChains) {
  Bring(R"([{"singleAttacksCanUse": ["A", "B"], "singleAttackDupplicationTimes": [2, 0],
             "comboAttacksCanUse": [{"attacks": ["C", "D"]}], "ratioHPBreak": 0.7},
            {"isEnablePhase": false, "singleAttacksCanUse": ["C"]},
            {"introduceAttack": "A", "singleAttacksCanUse": ["B"], "ratioHPBreak": 0.9}])");
  // Three letters are "AAC": A twice, B not at all because its repeat count is 0, then the first
  // half of the combo. The hit below therefore lands inside a chain.
  Hears(3);
  // Takes the health from 500 to 300, a ratio of 0.6 and so below the first break at 0.7. The
  // running chain still plays its D before the change.
  entity->TakedDamageOnEntity(200);
  Hears(8);
  // After "AACD" the disabled mini-phase is skipped, so no lone C appears. The third one opens
  // with its introduction A and then repeats B. Its own break at 0.9 is already passed, but as the
  // last mini-phase it goes on.
  EXPECT_EQ(told, "AACDABBB");
}

TEST_F(BossFramework, AttacksThatEndAtOnceComeOneATick) {
  Bring(R"([{"singleAttacksCanUse": ["E"]}])", R"("E": {"TellingAttack": {"seconds": 0}})");
  Hears(1);
  // One E is heard before the loop and five ticks add five more. A loop that began the next attack
  // as soon as the last one ended would never leave its tick with attacks of no length.
  for (int tick = 0; tick < 5; ++tick) game.Tick();
  EXPECT_EQ(told, "EEEEEE");
}

TEST_F(BossFramework, ACancelledAttackNeverStartsAndItsWaitNeverEndsTheNextRun) {
  Bring(kOnlyA, R"("E": {"TellingAttack": {"seconds": 1, "preActions": {"actions": ["B"]}}})");
  auto& attack = Child<TellingAttack>("E");
  attack.StartAction();
  // B, the pre-action of E, takes 0.5 seconds and is still running here. At 0.7 seconds it is
  // over, and E must not begin then.
  attack.CancelAction();
  Seconds(0.7f);
  EXPECT_EQ(told, "B");

  attack.preActions.actions.clear();
  int ends = 0;
  // E now lasts 1 second. The second start comes at 0.7, so the first run's wait would end at 1.0,
  // only 0.3 into the second run. At 1.4 nothing may have ended; the last 0.4 seconds take the
  // second run to 1.1 and give its single end.
  for (int run = 0; run < 2; ++run) attack.StartAction({ship, [&] { ++ends; }}), Seconds(0.7f);
  EXPECT_EQ(ends, 0);
  Seconds(0.4f);
  EXPECT_EQ(ends, 1);
}

TEST_F(BossFramework, ChainsAndQueuesGoOnPastACancelledAttack) {
  Bring(kOnlyA, R"("Chain": {"EnemyAttackManager": {}}, "Queue": {"EnemyQueueAttackManager": {}})");
  entity->SetEnabled(false);
  const auto attack = [&](const char* name) { return Ref<EnemyAttackBase>(&Child<EnemyAttackBase>(name)); };
  auto& chain = Child<EnemyAttackManager>("Chain");
  const engine::Callback<> finished(ship, [] { told += "."; }), canceled(ship, [] { told += "!"; });
  chain.StartAttacks({attack("A"), attack("B"), attack("D")}, finished, canceled);
  // Cancelling A moves the chain on to B. The next StartAttacks then replaces that chain before D,
  // which reports "!" and no ".", while the chain with C runs out and reports ".".
  chain.CancelCurrentAttack();
  chain.StartAttacks({attack("C")}, finished, canceled);
  Seconds(2);
  EXPECT_EQ(std::exchange(told, ""), "AB!C.");

  auto& queue = Child<EnemyQueueAttackManager>("Queue");
  queue.onEndAllAttacks.Add(finished);
  queue.StartChainAttack({attack("A"), attack("B")});
  // C joins a queue that is already running. Cancelling A skips only A, and the end is reported
  // once, after C and not after B. Two seconds are enough for all three attacks of 0.5.
  queue.AppendAttack(*attack("C"));
  queue.CancelCurrentAttack();
  Seconds(2);
  EXPECT_EQ(told, "ABC.");
}

TEST_F(BossFramework, AnimationStepsJumpBackAnewAtEachStart) {
  // The disabled step keeps D out of the record. Two jumps back from the last step to index 0 give
  // three passes of B and C, six steps of 0.1 seconds. The second start must give the same, so the
  // number of jumps made is counted afresh each time.
  Bring(kOnlyA, R"("Steps": {"EnemyPlayAnimation": {"animationSequence": [
      {"duration": 0.1, "wholeLoops": 0, "startAnim": "B:TellingAttack.Perform"},
      {"isEnabled": false, "startAnim": "D:TellingAttack.Perform"},
      {"duration": 0.1, "startAnim": "C:TellingAttack.Perform", "loopbackIndex": 0, "loopbackTimes": 2}]}})");
  entity->SetEnabled(false);
  for (int start = 0; start < 2; ++start) {
    Child<EnemyActionBase>("Steps").Perform();
    Seconds(1);
    EXPECT_EQ(std::exchange(told, ""), "BCBCBC");
  }
}

TEST_F(BossFramework, TheGeneralMoverStaysInItsAreaAndAStopReportsNoArrival) {
  SceneObject& body =
      Make(R"({"BossMiniGeneralMoveControl": {"mainTransform": ".", "moveableArea": [-0.5, 0, 1, 0.5]}})");
  auto& mover = *body.Get<BossMiniGeneralMoveControl>();
  // The area starts at (-0.5, 0) and is 1 wide and 0.5 high, so it ends at x = 0.5. A target far
  // to the lower right is held to the nearest corner, (0.5, 0).
  const Outcome arrival = mover.MoveTo({9, -9});
  ASSERT_TRUE(Until([&] { return arrival.Ok(); }, 10));
  EXPECT_LT(Length(body.Position().XY() - ScreenPlace({0.5f, 0})), 0.55f);

  const Outcome stopped = mover.MoveTo({-1, 1});
  mover.StopMove();
  // Waits out its whole limit, since a stopped move must never turn into an arrival, not even a
  // late one.
  EXPECT_FALSE(Until([&] { return stopped.Ok(); }, 5));
  ship->object->SetPosition({1, 2});
  mover.StartAutoMoveAvoidTarget(*ship->object, {0, 1});
  game.Tick();
  // The ship stands right of the middle, so the mover makes for the left edge of its area. The
  // height is the ship's 2 plus the offset's 1, which is 3.
  EXPECT_EQ(mover.Destination(), Vec2(ScreenPlace({-0.5f, 0}).x, 3));
}

TEST_F(BossFramework, EachKindOfBossLeavesItsDronePartInTheCampaign) {
  GameManager::Instance()->modePlay = GamePlayMode::Campaign;
  for (const char* key : {"bosses/death_blader", "bosses/red_falcon", "bosses/lycarus", "bosses/death_eye"}) {
    explosions = 0;
    SceneObject& made = Clone(*TemplateRef(key));
    made.Get<IBossSetup>()->Setup(100, 1, 0);
    game.Tick();
    // Hits again at each check until something explodes, because a boss may ignore hits during its
    // entrance or have further phases or forms.
    ASSERT_TRUE(
        Until([&] { return made.Get<EnemyEntity>()->TakedDamageOnEntity(1e6f), explosions > 0; }, 40));
    const auto parts = Objects().FindAll<drones::DronePartObject>();
    ASSERT_EQ(parts.size(), 1u) << key;
    EXPECT_TRUE(UIPosToWorld::IsInsideScreen(parts[0]->object->WorldPosition(), 0)) << key;
    // Hidden so that the next boss's search finds its own part alone and the count of one holds.
    parts[0]->object->SetActive(false);
    Destroy(made);
  }
}

TEST_F(BossFramework, TheWorldBossRefillsAndNeverRepeatsAPhase) {
  SceneObject& made = Clone(*TemplateRef("bosses/world_boss"));
  auto& world = *made.Get<WorldBossMainEntity>();
  std::vector<int> phases;
  world.onEnteredPhase.Add(ship, [&](int phase) { phases.push_back(phase); });
  made.Get<WorldBossGameplayControl>()->StartBossFighting();
  for (size_t round = 0; round < 10; ++round) {
    // The size is tested first, so the probing hit of 1 is tried only once this round's phase has
    // been entered. A result above 0 shows that the boss can be hurt again.
    ASSERT_TRUE(Until([&] { return phases.size() > round && world.TakedDamageOnEntity(1) > 0; }, 15));
    EXPECT_GE(world.Health()->hpCurrent, 99990);
    world.TakedDamageOnEntity(2e6f);
  }
  // No two neighbours in the list are equal, and ten rounds must have shown three different
  // phases. A phase may come back later, but not straight after itself.
  EXPECT_EQ(std::ranges::adjacent_find(phases), phases.end());
  EXPECT_EQ(std::set(phases.begin(), phases.end()).size(), 3u);
  EXPECT_NE(world.state, game::EnemyState::Die);
}

}  // namespace
}  // namespace game::bosses
