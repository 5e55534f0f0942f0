// The trainer holds the pieces of a mini-boss that no boss of the game uses.
#include "game/battle/backdrop/bg_fade_color.h"
#include "game/battle/fight/machine/mini_boss_state_attack.h"
#include "game/battle/fight/machine/mini_boss_states.h"
#include "game/battle/miniboss/shooting/lobbed_bullets.h"
#include "tests/game/devtools/piloted.h"

namespace game::fight {
namespace {

TEST(Trainer, IsSpawnedByDifficultyPlaysEveryPieceAndGivesTheSkyBack) {
  PilotedGame play;
  GameManager::Instance()->trialModePlay = TrialModePlay::HARD;
  play.game.Load("TestTrainer");
  ASSERT_TRUE(play.Until([] { return engine::Objects().FindFirst<MiniBossStateMachine>() != nullptr; }, 1));
  const Ref<MiniBossStateMachine> boss = engine::Objects().FindFirst<MiniBossStateMachine>();
  // Taken before the first Throws, as the reference both for the changed colour there and for the
  // restored one at the end.
  const engine::Color sky = BGFadeColor::Instance()->GetFillColor();
  const auto isIn = [&](const char* state) { return boss->CurrentState()->object->name == state; };
  const auto comesTo = [&](const char* state) { return play.Until([&] { return isIn(state); }, 60); };
  play.Seconds(0.1f);
  EXPECT_EQ(boss->BaseDamage(), 14);

  ASSERT_TRUE(comesTo("Throws"));
  boss->isBlockDamage = true;
  EXPECT_NE(BGFadeColor::Instance()->GetFillColor(), sky);
  play.Seconds(2);
  const auto glided = engine::Objects().FindAll<miniboss::MiniBossFixedPositionBullet>();
  ASSERT_FALSE(glided.empty());
  EXPECT_LT(glided[0]->object->WorldPosition().y, 0);

  ASSERT_TRUE(comesTo("Show"));
  // The place is compared 1.6 seconds later (0.3 + 1.3), when y must be 2 lower. At 2.5 seconds
  // Show must still be running.
  const Vec3 before = boss->object->Position();
  play.Seconds(0.3f);
  EXPECT_FALSE(boss->skeletonAnimation->materials.Empty()) << "it flashes";
  play.Seconds(1.3f);
  EXPECT_TRUE(boss->skeletonAnimation->materials.Empty());
  EXPECT_NEAR(boss->object->Position().y, before.y - 2, 0.05f) << "two steps of root motion";
  play.Seconds(0.9f);
  EXPECT_TRUE(isIn("Show")) << "the last step plays at half speed";

  // Passing Frozen and meeting Throws again shows that the states go round, and brings the boss
  // back to where the sky is changed.
  ASSERT_TRUE(comesTo("Frozen"));
  ASSERT_TRUE(comesTo("Throws"));
  // It dies in the middle of Throws, so the sky has to come back through the death and not through
  // the usual change of state.
  boss->Die();
  play.Seconds(1.5f);
  // The Ref tests false once the boss has been destroyed.
  EXPECT_FALSE(boss);
  EXPECT_EQ(BGFadeColor::Instance()->GetFillColor(), sky);
}

}  // namespace
}  // namespace game::fight
