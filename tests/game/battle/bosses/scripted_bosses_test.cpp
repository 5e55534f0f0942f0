/*
 * Checks bosses that run on scripts of their own: Lycarus with its parts and forms, Red Falcon
 * with its laser fan, and big bosses with arms that can be shot off. Enter sets the difficulty,
 * clones and sets up a boss and returns once it can be hurt; the big bosses come through
 * BeginAttack instead. Tests break parts or deal huge hits and then watch colliders, positions,
 * state names and the number of explosions. A link that has turned null means that the boss has
 * left the field.
 */
#include <set>

#include "game/battle/bosses/red_assaulter/red_assaulter_boss.h"
#include "game/battle/bosses/scripted/enemy_part_boss.h"
#include "game/battle/field/tutorial_boss.h"
#include "tests/game/battle/fight/fight_fixture.h"

namespace game::bosses {
namespace {

struct ScriptedBosses : FightTest {
  template <class Boss>
  Ref<Boss> Enter(const char* key, int difficulty, int hp, int damage = 12) {
    // Set before the boss is cloned and set up, so that the choice is in place when the boss
    // builds its form or fan.
    GameManager::Instance()->trialModePlay = static_cast<TrialModePlay>(difficulty);
    Boss* made = Clone(*TemplateRef(key)).Get<Boss>();
    made->Setup(hp, damage, 0);
    game.Tick();
    // Waits for the end of the entrance. An ASSERT is not possible in a function that returns a
    // value, so a boss that stays blocked is reported and the test goes on.
    EXPECT_TRUE(Until([&] { return !made->isBlockDamage; }, 8));
    return made;
  }
  // Always left, right, main of the form that is current now. After a change of form it must be
  // called again, or the old form's parts are hit.
  static std::array<Ref<EnemyPartBoss>, 3> PartsOf(BigBoss1& wolf) {
    const BigBoss1::PartTransform& form = wolf.transformParts[wolf.transformIndex];
    return {form.left, form.right, form.main};
  }
};

// With 1007 hit points the truncated shares add up to less than the form's health.
TEST_F(ScriptedBosses, LycarusHasAFormForEachDifficultyAndLosesItWithItsLastPart) {
  for (const int difficulty : {0, 1, 2}) {
    explosions = 0;
    const Ref<BigBoss1> wolf = Enter<BigBoss1>("bosses/lycarus", difficulty, 1007);
    // Difficulty 0 has one form, 1 has two and 2 has three.
    for (int form = 0; form <= difficulty; ++form) {
      ASSERT_TRUE(Until([&] { return !wolf->isBlockDamage; }, 6));
      ASSERT_EQ(wolf->transformIndex, form);
      Seconds(4);
      // Each part takes exactly its own health. The last one ends the form, although the check
      // below finds some of the boss's health left, so the form cannot be waiting for that to
      // reach zero.
      for (const Ref<EnemyPartBoss>& part : PartsOf(*wolf)) part->TakedDamage(part->hp);
      EXPECT_GT(wolf->Health()->hpCurrent, 0);
      Seconds(4.5f);  // the next form's parts are there, but it does not fight yet
      // A hit that would break any part must return 0 as long as the change of form lasts.
      EXPECT_EQ(PartsOf(*wolf)[0]->TakedDamage(1e6f), 0);
    }
    EXPECT_TRUE(Until([&] { return !wolf; }, 10));
    EXPECT_EQ(explosions, 1);
  }
}

TEST_F(ScriptedBosses, ATwinOfLycarusDoesNotCoverIt) {
  const Ref<BigBoss1> first = Enter<BigBoss1>("bosses/lycarus", 2, 1000);
  // The first one is already busy with its laser when the twin comes in, so the two are not in
  // step.
  first->ShotLaser();
  const Ref<BigBoss1> second = Enter<BigBoss1>("bosses/lycarus", 2, 1000);
  Seconds(12);  // and after they have circled
  EXPECT_GT(second->object->Position().x - first->object->Position().x, 3);
}

TEST_F(ScriptedBosses, LycarusFleesFromTheTutorialAfterEveryAttackAndALostWingStaysSilent) {
  GameManager::Instance()->modePlay = GamePlayMode::Tutorial;
  int beaten = 0;
  TutorialBossBeaten().Add(ship, [&] { ++beaten; });
  const Ref<BigBoss1> wolf = Enter<BigBoss1>("bosses/lycarus", 0, 1000);
  const auto parts = PartsOf(*wolf);
  // The left part is broken before the attacks begin; index 1 of the lasers and flames below
  // belongs to it.
  parts[0]->TakedDamage(parts[0]->hp);

  std::set<std::string> used;
  // The condition is always false, so this is a sampler that runs for its whole limit and notes
  // each weapon seen active. The ship is healed at each look to outlive it.
  Until(
      [&] {
        ship->health = 200;
        for (const int i : {0, 1, 2}) {
          if (wolf->lasers[i]->On()) used.insert("laser " + std::to_string(i));
          if (wolf->flameColls[i]->On()) used.insert(i == 1 ? "left flame" : "flame");
        }
        return false;
      },
      30);
  EXPECT_EQ(used, (std::set<std::string>{"laser 0", "laser 2", "flame"}));

  // The surplus over the wing's health counts against the boss, which is thereby beaten. In the
  // tutorial it flies off: one beaten event and no explosion.
  parts[1]->TakedDamage(1e6f);  // more than the wing has counts in full
  EXPECT_TRUE(Until([&] { return !wolf; }, 15));
  EXPECT_EQ(beaten, 1);
  EXPECT_EQ(explosions, 0);
}

TEST_F(ScriptedBosses, RedFalconsFanGrowsWithTheDifficultyAndHurtsAtItsOwnPace) {
  for (const int difficulty : {0, 2}) {
    // Far below the field, so no beam reaches the ship and the only loss is the one raised by hand
    // below.
    ship->object->SetPosition({0, -30});
    const Ref<RedAssaulterBoss> falcon = Enter<RedAssaulterBoss>("bosses/red_falcon", difficulty, 1000);
    const auto lasers = [&] {
      return std::ranges::count_if(falcon->laserObjs, [](auto& one) { return one->On(); });
    };
    ASSERT_TRUE(Until([&] { return lasers() > 0; }, 30));
    // Between 3 and 5 beams at difficulty 0, between 5 and 7 at 2.
    EXPECT_GE(lasers(), 3 + difficulty);
    EXPECT_LE(lasers(), 5 + difficulty);

    ship->health = 200;
    // All beams report a hit in the same moment, at least three of them active, yet the ship loses
    // only 4 in total.
    for (const auto& laser : falcon->laserObjs) laser->onCastedAction.Raise();
    EXPECT_EQ(ship->health, 196);

    falcon->colls->Get<ITakeDamage>()->TakedDamage(1000);
    // The full 1000 health is gone, and the beams must be off at once and not only after the death
    // show.
    EXPECT_EQ(lasers(), 0);
    EXPECT_TRUE(Until([&] { return !falcon; }, 10));
  }
  EXPECT_EQ(explosions, 2);
}

TEST_F(ScriptedBosses, ABigBossThrowsItsArmsAwayAndFightsOnWithoutThem) {
  for (const char* key : {"bosses/death_eye", "bosses/cyber_fly", "bosses/metal_joker"}) {
    SCOPED_TRACE(key);
    BeginAttack(key, 0);
    Seconds(1);
    for (const char* arm : {"Left arm", "Right arm"}) {
      EXPECT_EQ(Below<MiniBossPart>(arm).hp, 120);
      Below<MiniBossPart>(arm).TakedDamage(120);
    }
    // Both arms have lost their 120, and these losses count against the boss too.
    EXPECT_EQ(boss->Health()->hpCurrent, 260);
    ASSERT_TRUE(Until([&] { return StateName() == "Move"; }, 15));
    // Once it is moving again, the boss must not choose its first attack for the whole wait, since
    // the arms are gone.
    EXPECT_FALSE(Until([&] { return boss->CurrentState() == boss->statesAttack[0].Get(); }, 30));
    // Removed so that the next key's boss is alone on the field.
    Destroy(*boss->object);
  }
}

TEST_F(ScriptedBosses, ThePartsOfADeadBigBossStopNoShots) {
  BeginAttack("bosses/death_eye", 0);
  // Hits at each check until the state is Dead, as hits during the entrance may do nothing. The
  // parts' colliders must then be off, or they would go on catching shots.
  ASSERT_TRUE(Until([&] { return boss->TakedDamageOnEntity(1e6f), StateName() == "Dead"; }, 15));
  for (const char* part : {"Left arm", "Right arm", "Left crest", "Right crest"})
    EXPECT_FALSE(Below<MiniBossPart>(part).coll->On()) << part;
}

TEST_F(ScriptedBosses, NothingOfAnUnseenBossCanBeHitOrShowsABar) {
  BeginAttack("bosses/metal_joker", 3);
  auto& arm = Below<MiniBossPart>("Left arm");
  const Skeleton& body = *boss->skeletonAnimation;
  // While the body is visible the arm gets a tiny hit at each check, which keeps its health bar in
  // use, and the comma's false keeps the wait going. It ends as soon as the body vanishes, when
  // both collider and bar must be off.
  ASSERT_TRUE(Until([&] { return !body.On() || (arm.TakedDamage(0.1f), false); }, 10));
  EXPECT_FALSE(arm.coll->On());
  EXPECT_FALSE(arm.healthBar->On());
  ASSERT_TRUE(Until([&] { return body.On(); }, 10));
  EXPECT_TRUE(arm.coll->On());
}

TEST_F(ScriptedBosses, RedFalconHopsFromSideToSideUntilItDies) {
  ship->object->SetPosition({0, -30});
  const Ref<RedAssaulterBoss> falcon = Enter<RedAssaulterBoss>("bosses/red_falcon", 0, 1000);
  const auto x = [&] { return falcon->object->Position().x; };
  ASSERT_TRUE(Until([&] { return std::abs(x()) > 0.1f; }, 5));
  // The first hop goes left and a later one right. After Die the place must not change, so a hop
  // that is under way stops too.
  EXPECT_LT(x(), 0);
  ASSERT_TRUE(Until([&] { return x() > 0.1f; }, 15));
  falcon->Die();
  const float diedAt = x();
  Seconds(0.1f);
  EXPECT_EQ(x(), diedAt);
}

TEST_F(ScriptedBosses, RedFalconStaysBelowTheTopOfAWindowThatChangesWhileItFliesIn) {
  Frame& screen = *Objects().FindFirst<UIPosToWorld>()->object->Get<Frame>();
  const float low = screen.Height();
  // Cloned directly and not through Enter, which would wait until the entrance is over; the window
  // has to change during it.
  const Ref<RedAssaulterBoss> falcon = Clone(*TemplateRef("bosses/red_falcon")).Get<RedAssaulterBoss>();
  falcon->Setup(1000, 12, 0);
  Seconds(3);
  screen.SetHeight(low + 400);
  Seconds(5);
  screen.SetHeight(low);
  Seconds(8);
  // Measured against the top of the final window: the boss must settle 4.5 below it and not where
  // the taller window had its top.
  EXPECT_NEAR(falcon->object->Position().y, UIPosToWorld::Get().yMax - 4.5f, 0.4f);
}

}  // namespace
}  // namespace game::bosses
