// The developers' scenes in which special enemies fight.
#include "engine/collision/collisions.h"
#include "game/app/kept.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/devtools/gallery/gallery.h"
#include "tests/game/driver.h"

using namespace game;

// Drives two developer scenes: the gallery, where a tapped kind opens an arena that is turned page
// by page, and the enemy test scene, into which enemies are spawned by hand. SetUp adds screen,
// collisions and touches before PrepareApp; a test then loads its scene and lets ui pass the time
// and do the tapping.
struct SpecialScenes : testing::Test {
  engine::Game game;
  Driver ui{game};

  void SetUp() override {
    game.Add<engine::Screen>();
    game.Add<engine::Collisions>();
    game.Add<engine::Touches>();
    PrepareApp(game);
  }
};

TEST_F(SpecialScenes, GalleryOpensTheTappedKindAndTheArenaPlaysEveryExhibitAndLeadsBack) {
  game.Load("Gallery");
  ui.Seconds(1);
  Gallery& gallery = *engine::Objects().FindFirst<Gallery>();
  // The limit of 200 pages keeps a missing title from hanging the test.
  for (int page = 0; page < 200 && gallery.title->Words() != "Special enemies"; ++page) {
    gallery.Previous();
    ui.Seconds(0.2f);
  }
  ui.Seconds(0.5f);
  ui.Picture("special_roster");
  ui.ScrollTo("Window/Picket");
  ui.Tap("Window/Picket");
  ASSERT_TRUE(ui.WaitFor("Pages/Difficulty"));
  EXPECT_EQ(ui.TextOf("Pages/Title"), "Picket");

  const auto health = [] { return engine::Objects().FindFirst<EnemyEntity>()->HpMax(); };
  const float normal = health();
  ui.Tap("Pages/Difficulty");
  EXPECT_GT(health(), normal);

  // Skips the pages that have a difficulty, so that the count below begins with the first exhibit
  // and ends once the button is back.
  for (int page = 0; page < 100 && ui.Sees("Pages/Difficulty"); ++page) ui.Tap("Pages/Next");
  int exhibits = 0;
  for (; exhibits < 100 && !ui.Sees("Pages/Difficulty"); ++exhibits) {
    ui.Seconds(3.5f);
    ui.Picture("special_exhibit" + std::to_string(exhibits));
    ui.Tap("Pages/Next");
  }
  EXPECT_GT(exhibits, 0);

  ui.Tap("Pages/Gallery");
  EXPECT_TRUE(ui.WaitFor("Window/Hydra"));
}

TEST_F(SpecialScenes, OneWithoutARecordFliesInByItselfAndTakesItsTemplatesNumbers) {
  game.Load("TestEnemy");
  ui.Seconds(0.2f);
  const TemplateRef source("enemies/special/older/medic");
  auto& medic = *engine::Spawn(*source, {.position = Vec3{3, 9}}).Get<EnemyEntity>();
  medic.Health()->Setup(1e6);
  // Takes half of the 1e6, so the ratio starts at 0.5; the 0.7 expected four seconds later means
  // that 0.2 has been healed.
  medic.Health()->DecreaseHp(5e5);
  auto& veteran =
      *engine::Spawn(*TemplateRef("captains/veteran"), {.position = Vec3{-2, 9}}).Get<EnemyEntity>();
  veteran.Health()->Setup(1e6);
  ui.Seconds(1.5f);
  EXPECT_NEAR(veteran.object->WorldPosition().y, 4, 0.01f);
  EXPECT_EQ(veteran.state, EnemyState::Idle);
  ui.Seconds(2.5f);
  EXPECT_FALSE(engine::Objects().FindAllByTag("Ebull").empty());
  EXPECT_NEAR(medic.object->WorldPosition().y, 4, 0.01f);
  EXPECT_NEAR(medic.HealthRatio(), 0.7f, 0.01f);
}
