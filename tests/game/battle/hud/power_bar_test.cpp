/*
 * Turns the power bar into a string of fifteen letters and checks it for different levels, in
 * ordinary play and around super mode. Tests set the power on the bar directly or through the
 * ship, let time pass and compare the string from Cells.
 */
#include "game/battle/hud/ship_hp_and_bullet_level_ui.h"
#include "tests/game/battle/player/ship_fixture.h"

using namespace game;

namespace {

struct PowerBar : ShipBattle {
  // The bar is a member and so is cloned before this body runs, which gives it its first frame
  // here.
  PowerBar() { game.Run(1); }

  // A letter for each of the fifteen cells: on, off, Full, _ for one that is not there or not seen.
  std::string Cells() const {
    std::string cells;
    for (EachBulletLevel* cell : bar.object->AllBelow<EachBulletLevel>(true)) {
      const auto& image = *cell->Get<Image>();
      const bool isSeen = cell->object->IsActive() && image.color.a > 0;
      // Visibility comes first, since a hidden cell still has a picture. Pictures are told apart
      // by name, and one that is neither the cell's first nor its second sprite counts as full.
      cells += !isSeen                                          ? '_'
               : image.picture.name == cell->sprites.at(0).name ? 'o'
               : image.picture.name == cell->sprites.at(1).name ? '.'
                                                                : 'F';
    }
    return cells;
  }

  BulletLevelBar& bar = *Clone(*engine::TemplateRef("hud/power_bar")).Get<BulletLevelBar>();
};

TEST_F(PowerBar, LightsACellForEachLevel) {
  bar.SetPower(5, 10);
  EXPECT_EQ(Cells(), "_____ooooo.....") << "only ten are there";
  bar.SetPower(15, 15);
  EXPECT_EQ(Cells(), "FFFFFFFFFFFFFFF");
  // This way of setting the power fills from the left and shows no unlit cells, while SetPower
  // hides the unused cells at the front.
  bar.SetPowerPvP(7);
  EXPECT_EQ(Cells(), "ooooooo________");
}

TEST_F(PowerBar, ShowsThePowerThatCameDuringSuperModeAtItsEnd) {
  bar.SetPowerPvP(7);
  bar.Super(1);
  // Arrives while the bar shows super mode, so it must be remembered and appear only once the
  // second is over.
  bar.SetPowerPvP(3);
  EXPECT_EQ(Cells(), "FFFFFFFFFFFFFFF");
  Seconds(1.1f);
  EXPECT_EQ(Cells(), "ooo____________");

  ship().AttackComp->levelBullet = 2;
  ship().StartSuperMode();
  bar.SetMaxPower(ShipIndex(0));
  Seconds(0.5f);
  EXPECT_EQ(Cells(), "ooo____________");
  Seconds(ship().SuperTime());
  // Only lit cells are counted, because the number of unlit ones depends on the ship's maximum.
  EXPECT_EQ(std::ranges::count(Cells(), 'o'), 2);
}

}  // namespace
