/*
 * Drives one boss into a chosen attack and measures what its mines, dive and sword cost the ship
 * and what the boss itself takes. Begin starts an attack and Leave cuts it off, which shows that
 * thrown mines run on without it and that the katana attack puts boss, time and sky back as they
 * were.
 */
#include "game/battle/backdrop/bg_fade_color.h"
#include "game/battle/field/enemy_bullets.h"
#include "tests/game/battle/fight/fight_fixture.h"

namespace game::miniboss {
namespace {

struct SamuraiZ : fight::FightTest {
  static constexpr int kMines = 0, kHeavenFall = 2, kKatana = 3;

  void Begin(int attack) { BeginAttack("miniboss/samurai_z", attack); }
  // canChangeState is cleared first so that the boss stays in Move and no new attack disturbs the
  // measuring. The tick lets the forced change take effect.
  void Leave() {
    boss->canChangeState = false;
    boss->ForceNextState(boss->stateMove.Get());
    game.Tick();
  }
  bool IsSeen() const { return boss->skeletonAnimation->On(); }
  Vec2 Place() const { return boss->object->WorldPosition().XY(); }
  engine::Collider& Sword() { return Below<engine::Collider>("Katana/Sword"); }
};

TEST_F(SamuraiZ, MinesGoOffAfterTheAttackWasLeftAndEachHurtsOnce) {
  Begin(kMines);
  ASSERT_TRUE(Until([] { return !engine::Objects().FindAll<engine::Line>().empty(); }, 5));
  Leave();
  ship->object->SetPosition({-1.5f, -5});  // on the first mine, where its four rays begin
  Seconds(1.6f);
  EXPECT_EQ(ship->health, 200) << "warning lines do not hurt";
  Seconds(1);
  EXPECT_EQ(ship->health, 188);
}

// The rays of both cross where the ship was.
TEST_F(SamuraiZ, TwoMinesThatAreThrownTogetherTakeAThirdAtMost) {
  // One mine takes 12. With 200 health both count, which makes 24; with 60 a third is 20, which 24
  // would exceed, so the loss stays at 12.
  for (const auto& [health, taken] : {std::pair{200.f, 24}, {60.f, 12}}) {
    ship->health = ship->healthMax = health;
    Begin(kMines);
    ASSERT_TRUE(Until([&] { return ship->health < health; }, 5));
    Leave();
    Seconds(0.3f);
    EXPECT_EQ(health - ship->health, taken);
  }
}

TEST_F(SamuraiZ, AMineMayBeSetOffWithoutAThrowInEveryLife) {
  SceneObject& mine = Make(
      R"({"layer": "EnemyBullet", "position": [-2, -5], "CircleCollider": {}, "Sprite": {"picture": "fx/glow"},
      "MiniBoss007Bomb": {"renderer": ".:Sprite", "explodeCollider": ".", "lineNotifyContainer": ".",
                          "prefabBombRay": "miniboss/samurai_z/mine_ray"},
      "KtOnEnableInvoke": {"afterTime": 0.4, "onEnable": [".:MiniBoss007Bomb.Explode", ".:MiniBoss007Bomb.Explode"]}})");
  // Explode is called twice in each life, yet only 1 health is lost. Switching the mine on again
  // must bring back its sprite and its fuse: 200 goes to 199, then 199 to 198.
  for (const float before : {200.f, 199.f}) {
    mine.SetActive(true);
    EXPECT_TRUE(mine.Get<engine::Sprite>()->IsEnabled());
    Seconds(0.9f);
    EXPECT_EQ(ship->health, before);
    Seconds(1);
    EXPECT_EQ(ship->health, before - 1);
    ASSERT_TRUE(Until([&] { return !mine.IsActive(); }, 5));
  }
}

TEST_F(SamuraiZ, DivesToTheBottomEdgeAndComesBackAboveTheShipUnhurt) {
  Begin(kHeavenFall);
  EXPECT_EQ(boss->TakedDamageOnEntity(10), 10);
  ship->object->SetPosition({-2.5f, -3});
  ASSERT_TRUE(Until([&] { return Bullets() > 0; }, 3));
  EXPECT_NEAR(engine::Objects().FindByTag("Ebull")->WorldPosition().y, -6.4f, 0.1f);
  EXPECT_FALSE(IsSeen());

  ASSERT_TRUE(Until([&] { return IsSeen(); }, 3));
  // The boss returns at the ship's x and 5.5 above its y: -3 + 5.5 = 2.5.
  EXPECT_LT(Distance(Place(), Vec2{-2.5f, 2.5f}), 0.01f);
  EXPECT_EQ(boss->TakedDamageOnEntity(10), 0);
}

TEST_F(SamuraiZ, MeditatesAtHalfDamageAndItsSwordHitsOnceACut) {
  Begin(kKatana);
  EXPECT_EQ(boss->TakedDamageOnEntity(10), 5);
  ASSERT_TRUE(Until([&] { return Sword().On(); }, 8));
  EXPECT_EQ(boss->TakedDamageOnEntity(10), 10);
  EXPECT_LT(engine::Objects().FindByTag("Ebull")->WorldPosition().y, 3) << "petals fall into the screen";

  ClearEnemyBullets();
  ship->health = 200;
  // The petals are cleared first so that only the sword counts. Two ticks at each place let the
  // contact end and begin again, and the second entry must add nothing to the 12 of the first.
  for (const float x : {0.f, 3.f, 0.f}) {  // in, out and in again
    ship->object->SetPosition({x, -5});
    game.Run(2);
  }
  EXPECT_EQ(ship->health, 188);
}

TEST_F(SamuraiZ, LeavingTheKatanaUndoesWhatItChanged) {
  engine::MakeObject("sky").Add<BGFadeColor>();
  // The conditions reach the boss through the fixture when they are asked, so they hold for the
  // new boss of each round.
  const std::pair<const char*, std::function<bool()>> moments[] = {
      {"unseen", [&] { return !IsSeen(); }},
      {"in slow motion", [] { return engine::Time().scale.Now() < 0.8f; }},
      {"in the cut", [&] { return Sword().On(); }}};
  for (const auto& [name, hasCome] : moments) {
    SCOPED_TRACE(name);
    Begin(kKatana);
    ASSERT_TRUE(Until(hasCome, 8));
    Leave();
    EXPECT_TRUE(IsSeen() && boss->coll->On() && boss->aimToPlayer->On());
    EXPECT_NEAR(Place().y, -2.7f, 0.1f);
    EXPECT_FALSE(Sword().On());
    Seconds(1.2f);
    EXPECT_EQ(engine::Time().scale.Now(), 1);
    EXPECT_EQ(BGFadeColor::Instance()->GetFillColor(), BGFadeColor::kFill);
    Destroy(*boss->object);
  }
}

}  // namespace
}  // namespace game::miniboss
