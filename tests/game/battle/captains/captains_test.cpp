// Captains as the levels of assets/levels/captains bring them.
#include "engine/asset/assets.h"
#include "game/battle/bullets/plain/bullet_enemy.h"
#include "game/battle/bullets/plain/contact_damage.h"
#include "game/battle/captains/kinds/captain_23.h"
#include "game/battle/captains/older/attacks.h"
#include "game/battle/captains/shots/electric.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/special/beetle_container.h"
#include "tests/game/battle/enemies/enemies_fixture.h"

namespace game::captains {
namespace {

// The base of these tests: a campaign battle in which captains are brought either by a level's
// turns, by a container or straight from their template.
struct CaptainsTest : EnemiesTest {
  // Record writes this damage into each record it returns, whatever the level says, so a bullet's
  // damage can be compared with a known number.
  static constexpr int kDamage = 17;

  void SetUp() override {
    EnemiesTest::SetUp();
    GameManager::Instance()->modePlay = GamePlayMode::Campaign;
    // The fights run for minutes of game time, and a ship that died in one would change what the
    // captain does.
    ship->health = 1e6;
  }

  // Looks through the folder's chapters for a key ending in an underscore and the name, and takes
  // the first enemy of the first turn. The rank picks the duration, so it must be an index that
  // exists in that chapter. Captains come from captainEnemy; if that list is empty, as for the
  // scarab, specialEnemy is read instead, and at() throws if both are empty.
  static EnemyData Record(const std::string& name, int rank = 0, std::string folder = "captains") {
    for (const std::string& key : engine::AssetKeys<ChapterData>(folder)) {
      if (!key.ends_with("_" + name)) continue;
      const TurnData turn = engine::LoadNow<ChapterData>(key)->durations[rank].turns[0];
      EnemyData record = (turn.captainEnemy.empty() ? turn.specialEnemy : turn.captainEnemy).at(0);
      record.baseData.damage = kDamage;
      return record;
    }
    // A name without a level fails its test loudly here instead of handing on an empty record.
    throw std::runtime_error("no level brings " + name);
  }
  void AddPool(int id) { manager->poolInstance.AddPool(id, *manager->chapter->TemplateOf(id), 1); }
  // Spawns the captain without any level or turn. Setup gets a shared copy of the record, so a
  // test may change its own record afterwards and bring a second captain with other numbers.
  EnemyEntity& Bring(const EnemyData& record) {
    auto& enemy =
        *engine::Spawn(**manager->chapter->TemplateOf(EnemyUtils::GetEnemyID(record))).Get<EnemyEntity>();
    enemy.Setup(std::make_shared<const EnemyData>(record));
    return enemy;
  }
  template <class Condition>
  bool Within(float seconds, Condition condition) {
    // Ten steps of six ticks make one second. The condition is asked before each step and once
    // more for the result, so it runs twice in a row when it ends the wait and must bear that.
    for (int step = 0; step < seconds * 10 && !condition(); ++step) game.Run(6);
    return condition();
  }
  static std::vector<SceneObject*> Bullets() { return engine::Objects().FindAllByTag("Ebull"); }
  static size_t Lines() { return engine::Objects().FindAll<LineElectricCaptain23>().size(); }
};

struct CaptainRoster : CaptainsTest, testing::WithParamInterface<std::string> {};

TEST_P(CaptainRoster, PlaysTwoTurnsFromOnePoolEndsThemAndLeavesNothing) {
  const std::string name = GetParam();
  DurationChapterData duration(1000);
  duration.isSequenceSpawn = true;
  // Both turns lie in one duration and differ by rank: the first captain carries damage 17, the
  // second 17 + 2 = 19. A pooled captain that kept its first numbers would thus be caught by its
  // bullets.
  for (const int rank : {0, 2}) {
    TurnData& turn = duration.turns.emplace_back();
    // Far longer than the waits below, so that a turn ends through its captain and not through its
    // time.
    turn.timeOutNextTurn = 1000;
    turn.captainEnemy = {Record(name, rank)};
    turn.captainEnemy[0].baseData.damage += rank;
  }
  manager->StartShowEnemyLevel();
  manager->SpawnChapterMode(std::make_shared<const ChapterData>(ChapterData{"test", {duration}}),
                            "test.json");
  // The level holds after each turn, so that what is left of it can be seen.
  GameEventManager::StartListening(KtCommonDatas::ExitTurn, ship, [this] { manager->canSpawnEnemy = false; });
  const auto turnsEnded = [this] { return std::ranges::count(events, std::string(KtCommonDatas::ExitTurn)); };
  // Enemies of other types are left out, so that they do not upset the count of one captain.
  const auto captains = [this] {
    std::vector<EnemyEntity*> all = Alive();
    std::erase_if(all, [](EnemyEntity* one) { return one->enemyType != EnemyType::Captain; });
    return all;
  };

  const EnemyEntity* first = nullptr;
  for (const int rank : {0, 2}) {
    SCOPED_TRACE(rank);
    // The listener above closed the level when the last turn ended, so each round has to open it
    // again.
    manager->canSpawnEnemy = true;
    ASSERT_TRUE(Within(3, [&] { return captains().size() == 1; }));
    const LifeRef<EnemyEntity> captain = captains()[0];
    // Read now, because the captain may be gone while its bullets are still being compared.
    const int damage = captain->enemyData->baseData.damage;
    const auto endedBefore = turnsEnded();
    if (!first) first = captain.Get();
    // The second turn has to reuse the very object of the first, which shows that it came back to
    // its pool and was taken from there.
    EXPECT_EQ(captain.Get(), first);

    bool fired = false;
    // Runs at each step of the waits below. It is true once the captain is gone, and also after a
    // failure, so that a broken run stops early instead of repeating its message for the whole
    // wait.
    const auto watch = [&] {
      for (SceneObject* bullet : Bullets()) {
        fired = true;
        auto* hurts = bullet->Get<IGetDamage>();
        // Tagged objects without a damage or without a collider are counted as fire, but their
        // damage is not compared.
        if (hurts && bullet->Get<engine::Collider>())
          EXPECT_EQ(hurts->GetDamage(), damage) << bullet->Describe();
      }
      // While the captain lives and is not yet dying, its turn must not be reported as ended.
      if (captain && captain->state != EnemyState::Die) EXPECT_EQ(turnsEnded(), endedBefore);
      return !captain || HasFailure();
    };
    // The chrysalis has two forms and is still there after 26 seconds, so the test wounds it.
    // Sixty percent of its health brings on the new form, and a full HpMax on top of that is more
    // than it has left.
    if (name == "chrysalis") {
      EXPECT_FALSE(Within(26, watch));
      EXPECT_EQ(captain->object->GetBelow<engine::Skeleton>()->Playing(), "idle");
      captain->TakedDamageOnEntity(captain->HpMax() * 0.6f);
      // The result is not needed: this only lets time pass for the change while the bullets stay
      // under watch.
      Within(14, watch);
      dynamic_cast<CaptainBase&>(*captain).StartSkill(3);  // in its new form
      EXPECT_EQ(captain->object->GetBelow<engine::Skeleton>()->Playing(), "idle-transform");
      captain->TakedDamageOnEntity(captain->HpMax());
    }
    // The test itself wounds none but the chrysalis, so the other captains have to leave within
    // this time on their own.
    ASSERT_TRUE(Within(45, watch));
    EXPECT_EQ(fired, name != "galleon");
    // Exactly one more end of turn: a captain that reported its end twice would fail here.
    EXPECT_TRUE(Within(1, [&] { return turnsEnded() == endedBefore + 1; }));
    EXPECT_EQ(manager->EntityList().Count(), 0);
    Seconds(1);  // until it is back in its pool
    EXPECT_TRUE(Within(15, [] { return Bullets().empty(); }));
  }
}

TEST_P(CaptainRoster, ComesOutOfAContainerAndFights) {
  const EnemyBaseData kind = Record(GetParam()).baseData;
  // The kind gets its pool before the scarab is set up, since here no chapter with this captain
  // has been started.
  AddPool(EnemyUtils::GetEnemyID(kind));
  EnemyData record = Record("scarab", 0, "specials");
  // Two of these numbers return below: 100 as the health of the captain that comes out and 9 as
  // the damage of its bullets.
  record.baseData.otherDatas = {2, static_cast<float>(kind.skinIndex), 100, 9, 1, 1, 1, 0};
  record.baseData.extendDatas[0] = 2;
  auto& scarab = *engine::Spawn(*TemplateRef("enemies/special/scarab")).Get<BeetleContainerEnemy>();
  LifeRef<EnemyEntity> held;
  bool came = false;
  // The flag is kept apart from the reference, because a captain that leaves at once empties the
  // reference while the flag still tells that it came.
  scarab.Setup(std::make_shared<const EnemyData>(record), {},
               {ship, [&](EnemyEntity* one) { held = one, came = true; }});
  Seconds(1);
  scarab.Die();
  ASSERT_TRUE(Within(2, [&] { return came; }));
  EXPECT_EQ(held->HpMax(), 100);
  // A container gives no life time: the Ripsaw leaves at once, those that rest after one skill.
  const bool fires = GetParam() != "galleon" && GetParam() != "ripsaw";
  // A captain that fires ends the wait at its first bullet of damage 9; for the two that do not,
  // the full six seconds must pass without one.
  EXPECT_EQ(Within(6,
                   [] {
                     return std::ranges::any_of(Bullets(), [](SceneObject* one) {
                       return one->Get<BulletEnemy>() && one->Get<BulletEnemy>()->damage == 9;
                     });
                   }),
            fires);
  // The captain may have left by itself in the meantime; otherwise damage equal to its whole
  // health removes it.
  if (held) held->TakedDamageOnEntity(100);
  EXPECT_TRUE(Within(5, [&] { return !held; }));
}

// Ten names for two tests make twenty runs. The name itself becomes the suffix of the test, so it
// may hold letters, digits and underscores only.
INSTANTIATE_TEST_SUITE_P(All, CaptainRoster,
                         testing::Values("warden", "dynamo", "blight", "aegis", "reaper", "juggler", "ripsaw",
                                         "galleon", "chrysalis", "veteran"),
                         [](const auto& info) { return info.param; });

// Numbers that are huge, negative, out of range or absent must neither keep the captain in the
// battle nor flood the log.
TEST_F(CaptainsTest, BadNumbersCostOneLineAndTheTurnEnds) {
  const struct {
    const char* name;
    Floats otherDatas, extendDatas;
  } cases[] = {{"dynamo", {1e9f, 4}, {5}}, {"warden", {-1, 4}, {4}}, {"aegis", {}, {}},
               {"juggler", {0, 4}, {99}},  {"ripsaw", {0, 4}, {}},   {"veteran", {7}, {}}};
  for (const auto& bad : cases) {
    SCOPED_TRACE(bad.name);
    EnemyData record = Record(bad.name);
    record.baseData.otherDatas = bad.otherDatas, record.baseData.extendDatas = bad.extendDatas;
    // The capture begins before the captain is brought, so that a warning given during its setup
    // is counted too.
    const engine::LogCapture log;
    const LifeRef<EnemyEntity> captain = &Bring(record);
    EXPECT_TRUE(Within(30, [&] { return !captain; }));
    // One warning for the captain's whole life, not one for each tick or attack.
    EXPECT_EQ(log.Count(engine::LogLevel::Warning), 1);
    EXPECT_EQ(log.Count(engine::LogLevel::Error), 0);
  }
}

TEST_F(CaptainsTest, FiresOnlyLoadedSkillsAndLeavesWithoutAny) {
  for (const std::string name : {"warden", "chrysalis"}) {
    for (const bool keepsOne : {false, true}) {
      SCOPED_TRACE(name);
      const engine::LogCapture log;
      auto& captain = *engine::Clone(*TemplateRef("captains/" + name)).Get<CaptainBase>();
      // The flag serves as the first index: false starts at 0 and replaces all skills, true starts
      // at 1 and spares the first. This happens on the clone before Setup.
      for (size_t skill = keepsOne; skill < captain.captainSkills.size(); ++skill)
        captain.captainSkills[skill].assetReference = TemplateRef("captains/missing");
      EnemyData record = Record(name);
      record.baseData.otherDatas[1] = 5;
      captain.Setup(std::make_shared<const EnemyData>(record));
      EXPECT_EQ(Within(15, [] { return !Bullets().empty(); }), keepsOne);
      // Without a skill the captain has switched itself off within the 15 seconds. With one, the
      // wait ends at the first bullet, while the captain is still active.
      EXPECT_EQ(captain.object->IsActive(), keepsOne);
      captain.object->SetActive(false);
      // The next round looks for any bullet at all, so none of this round may remain.
      for (SceneObject* bullet : Bullets()) bullet->SetActive(false);
    }
  }
}

TEST_F(CaptainsTest, TheNetEndsWithItsOwnCaptain) {
  EnemyData record = Record("dynamo");
  // This value decides which attack the captain plays, as ShootIndex confirms below. The weaver
  // gets 2 and the other captain 1.
  record.baseData.extendDatas = {2};
  record.baseData.otherDatas[1] = 1000;
  record.baseData.otherDatas[0] = 2;
  ship->object->SetPosition({0, -20});  // the balls stop at the screen's edge, and miss it
  EnemyEntity& weaver = Bring(record);
  record.baseData.extendDatas = {1};
  EnemyEntity& other = Bring(record);
  EXPECT_EQ(weaver.As<Captain23>()->ShootIndex(), 2);
  ASSERT_TRUE(Within(90, [] { return Lines() == 1; }));
  other.Die();
  // The death of the other captain must not take the weaver's net along. The lines are counted
  // without a tick in between, so the weaver's own net has to vanish within its Die call.
  EXPECT_EQ(Lines(), 1u);
  weaver.Die();
  EXPECT_EQ(Lines(), 0u);
  // The record still holds the 1 of the other captain, so this one must spin no net, even if it
  // reuses an object that once did.
  Bring(record);
  EXPECT_FALSE(Within(6, [] { return Lines() > 0; }));
}

TEST_F(CaptainsTest, TheShieldClosesOnlyOnceAFifthOfTheHealthIsGone) {
  EnemyData record = Record("aegis");
  record.baseData.otherDatas[1] = 1000;
  EnemyEntity& aegis = Bring(record);
  // The two hits lie on both sides of the threshold: 19 percent leaves the shield open for a whole
  // minute, and 19 + 2 = 21 percent lets it close.
  aegis.TakedDamageOnEntity(aegis.HpMax() * 0.19f);
  EXPECT_FALSE(Within(60, [&] { return aegis.isBlockDamage; }));
  aegis.TakedDamageOnEntity(aegis.HpMax() * 0.02f);
  ASSERT_TRUE(Within(120, [&] { return aegis.isBlockDamage; }));
  // Together the two waits bound the shield's time: it still holds 1.1 seconds after it was seen,
  // and has opened again by 1.5.
  EXPECT_FALSE(Within(1.1f, [&] { return !aegis.isBlockDamage; }));
  EXPECT_TRUE(Within(0.4f, [&] { return !aegis.isBlockDamage; }));
}

TEST_F(CaptainsTest, TheChargeComesBackUpAndLeavesSawsOnlyAtTheHighestLevel) {
  ship->object->SetPosition({1, -3});
  for (const int rank : {1, 2}) {
    EnemyData record = Record("ripsaw", rank);
    record.baseData.otherDatas[1] = 1000;
    EnemyEntity& ripsaw = Bring(record);
    const auto plays = [&](const char* name) {
      return ripsaw.object->GetBelow<engine::Skeleton>()->Playing(2) == name;
    };
    ASSERT_TRUE(Within(200, [&] { return plays("charge"); }));
    // The end of the charge is awaited first, because only then must the captain be back in the
    // upper half, above the ship at -3, and the saws be lying there or not.
    ASSERT_TRUE(Within(30, [&] { return plays("shoot2-end"); }));
    EXPECT_GT(ripsaw.object->WorldPosition().y, 0);
    EXPECT_EQ(engine::Objects().FindAll<OnTriggerTickingDmg>().empty(), rank < 2);
    ripsaw.Die();
  }
}

TEST_F(CaptainsTest, AnOlderAttackCountsItsTimeFromItsBeginningOnlyAtItsFirstUse) {
  auto& veteran = *Bring(Record("veteran")).As<Captain>();
  veteran.noRushDown = true;
  ASSERT_TRUE(Within(1, [&] { return veteran.areStatsLoaded; }));
  for (auto* attack : veteran.object->AllBelow<OlderCaptainAttackBase>()) {
    // All attacks get the same times, so the gaps between their ends can be worked out whichever
    // attack comes next.
    attack->attackRotateToPlayer = true, attack->endAnim = {};
    attack->maxAttackTimeOri = 2, attack->extraTimeAtEndAttack = 0.2f;
  }
  std::vector<double> ends;
  veteran.captainAttackController->endOneAttack.Add(ship, [&] { ends.push_back(engine::Time().time); });
  ASSERT_TRUE(Within(30, [&] { return ends.size() == 3; }));
  // The second attack takes 2 + 0.25 + 0.5 = 2.75 seconds. The third takes 3.1, because its
  // opening 0.35 seconds are no longer part of the counted time. The ends are noted in the
  // callback, so the coarse steps of Within do not blur them.
  EXPECT_NEAR(ends[1] - ends[0], 2 + 0.25 + 0.5, 0.08);
  EXPECT_NEAR(ends[2] - ends[1], 0.35 + 2 + 0.25 + 0.5, 0.08);

  veteran.ChangeState(EnemyState::Freeze);
  // The freeze ends by itself between 2.8 and 3.2 seconds after it began.
  EXPECT_FALSE(Within(2.8f, [&] { return veteran.state == EnemyState::Idle; }));
  EXPECT_TRUE(Within(0.4f, [&] { return veteran.state == EnemyState::Idle; }));
}

TEST_F(CaptainsTest, AnOlderAttackThatIsStoppedFiresNoFurtherVolley) {
  for (const bool stopsAll : {false, true}) {
    SCOPED_TRACE(stopsAll);
    auto& veteran = *Bring(Record("veteran")).As<Captain>();
    veteran.noRushDown = true;
    ASSERT_TRUE(Within(1, [&] { return veteran.areStatsLoaded; }));
    const auto attacks = veteran.object->AllBelow<OlderCaptainAttackBase>();
    // One attack would go on for 30 seconds with a volley every 2, so the 3 quiet seconds asked
    // for below are long enough to catch one volley too many.
    for (auto* attack : attacks) attack->maxAttackTimeOri = 30, attack->delayLoopAttack = 2;
    ASSERT_TRUE(Within(15, [] { return !Bullets().empty(); }));
    if (stopsAll) {
      veteran.captainAttackController->SetEnabled(false);  // else it goes on to its next attack
      for (auto* attack : attacks) attack->StopAllCor();
    } else {
      veteran.captainAttackController->AttackStop();
    }
    // Bullets already in flight may finish their way; the quiet time is measured after the last of
    // them.
    EXPECT_TRUE(Within(15, [] { return Bullets().empty(); }));
    EXPECT_FALSE(Within(3, [] { return !Bullets().empty(); }));
    veteran.object->SetActive(false);
  }
}

TEST_F(CaptainsTest, OnlySomeBodiesHurtTheShip) {
  for (const auto& [name, hurts] : {std::pair("dynamo", true),
                                    {"blight", true},
                                    {"aegis", true},
                                    {"warden", false},
                                    {"reaper", false},
                                    {"juggler", false},
                                    {"ripsaw", false}}) {
    EnemyEntity& captain = Bring(Record(name));
    Seconds(1);
    const float before = ship->health;
    // The ship is put right onto the captain for a moment. Its health is compared with the value
    // just before, so earlier hits by bullets do not count.
    ship->object->SetPosition(captain.object->WorldPosition());
    Seconds(0.05f);
    EXPECT_EQ(ship->health < before, hurts) << name;
    captain.object->SetActive(false);
    ship->object->SetPosition({0, -5});
  }
}

TEST_F(CaptainsTest, TheBiggerSawShrinksAndEndsAfterSevenSeconds) {
  EnemyData record = Record("ripsaw");
  record.baseData.otherDatas[1] = 1000;
  auto& ripsaw = *Bring(record).As<CaptainBase>();
  ripsaw.fireIndex = 3;
  const auto saws = [] { return engine::Objects().FindAll<OnTriggerTickingDmg>(); };
  ASSERT_TRUE(Within(200, [&] { return !saws().empty(); }));
  // The captain goes as soon as its saw is out, so that it adds no second one and the saw has to
  // live out its time alone.
  ripsaw.Die();
  // Still there after 6.7 seconds and gone by 7.2, which encloses the seven.
  EXPECT_FALSE(Within(6.7f, [&] { return saws().empty(); }));
  EXPECT_TRUE(Within(0.5f, [&] { return saws().empty(); }));
}

TEST_F(CaptainsTest, AnAttackSetMayBindMovementsOfItselfAndItsGuns) {
  const auto source = engine::Templates::Get().Build("set", engine::Json::Parse(R"({"children": {"Gun": {
    "ZedoShotCtrl": {"startOnAwake": false, "startDelay": 1},
    "CaptainEachAttackMovement": {"thisAttackStartMoveType": "MoveSimple", "startX": 2,
                                  "timeToMove_DelayStartShotTime": 0.5, "attackMoving": true, "endX": -1,
                                  "time2": 0.5},
    "KtOnEnableInvoke later": {"afterTime": 2.5, "onEnable": ".:CaptainEachAttackMovement.AttackingMove"},
    "CaptainEachShotMovement": {"doSameTime": true, "endY": 3, "time1": 0.5, "rotateZ": 40, "time2": 1},
    "KtOnEnableInvoke": {"afterTime": 0.01, "onEnable": [".:CaptainEachAttackMovement.AttackStartMove",
                                                         ".:CaptainEachShotMovement.ThisShotMovement"]}}}})"));
  const SceneObject& gun = *engine::Clone(*source).Children().front();
  // The start move begins at 0.01 and takes 0.5 seconds, so at 0.9 it is over, while the shot's
  // own movement has not begun yet.
  Seconds(0.9f);
  EXPECT_EQ(gun.WorldPosition().XY(), Vec2(2, 0));
  // Now at 2.2 seconds, after the gun's own move and turn but before the call at 2.5 that moves
  // the whole set.
  Seconds(1.3f);
  EXPECT_NEAR(Distance(gun.WorldPosition().XY(), Vec2(0, 3)), 0, 0.01f);
  EXPECT_NEAR(gun.WorldAngle(), 40, 0.01f);
  Seconds(1);
  // The later move ends at 2.5 + 0.5 = 3 seconds and the clock shows 3.2. It is the gun's parent
  // that has gone from 2 to -1.
  EXPECT_EQ(gun.Parent()->WorldPosition().XY(), Vec2(-1, 0));
}

TEST_F(CaptainsTest, ATemplateMayStartASkillShowTheGlowAndTakeTheCaptainAway) {
  // The calls are bound by name in the template, one of them with an argument. Their delay of 0.2
  // seconds lets the Setup below come first.
  const auto source = engine::Templates::Get().Build("bound", engine::Json::Parse(R"json({
    "CircleCollider": {}, "EnemyHealth": {}, "EnemyMovement": {},
    "CaptainW32": {"rend": "Body:Skeleton", "coll": ".:CircleCollider", "superEff": "Super",
                   "captainSkills": [{}, {}, {"animationName": "charge"}]},
    "children": {"Body": {"Skeleton": {"skeleton": "captains/ripsaw"}}, "Super": {}},
    "KtOnEnableInvoke": {"afterTime": 0.2,
                         "onEnable": [".:CaptainW32.StartSkill(2)", ".:CaptainW32.ShowSuperEffect"]}})json"));
  auto& captain = *engine::Clone(*source).Get<CaptainBase>();
  captain.Setup(std::make_shared<const EnemyData>(Record("ripsaw")));
  Seconds(0.8f);
  EXPECT_EQ(captain.skeAnim->Playing(2), "shoot2");
  EXPECT_TRUE(captain.superEff->IsActive());
  captain.DieAction();
  Seconds(1);
  // Setup made the captain one of the manager's enemies, and DieAction has to take it off that
  // count again.
  EXPECT_EQ(manager->AllEnemyCount(), 0);
}

}  // namespace
}  // namespace game::captains
