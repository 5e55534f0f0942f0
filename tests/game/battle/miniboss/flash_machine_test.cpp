/*
 * Forces single attacks of one boss and checks two rules: a crystal bursts once, at the place
 * where the ship was when it was thrown, and the dashes have one unbroken span in which nothing
 * hurts the boss.
 */
#include "tests/game/battle/fight/fight_fixture.h"

namespace game::fight {
namespace {

using FlashMachine = FightTest;
constexpr int kCrystals = 2, kDashes = 3;

TEST_F(FlashMachine, ACrystalBurstsOnceAtTheShipsPlaceOfThen) {
  BeginAttack("miniboss/flash_machine", kCrystals);
  const LifeRef<IAffectedByBoosterBomb> crystal = boss->object->GetBelow<IAffectedByBoosterBomb>();
  SceneObject& object = *dynamic_cast<Component&>(*crystal).object;
  ASSERT_TRUE(Until([&] { return !object.Parent(); }, 2));
  ship->object->SetPosition({3, -6});
  ASSERT_TRUE(Until([] { return Bullets() > 0; }, 2));
  EXPECT_LT(Distance(object.WorldPosition().XY(), {0, -5}), 0.05f);

  Seconds(0.3f);
  const int fragments = Bullets();
  crystal->OnBoosterBombExplodeHit();
  EXPECT_EQ(Bullets(), fragments);
}

TEST_F(FlashMachine, NothingHurtsItFromTheLungeUntilItDropsIn) {
  BeginAttack("miniboss/flash_machine", kDashes);
  std::string hurts;
  Until(
      [&] {
        const char now = boss->TakedDamageOnEntity(0.01f) > 0 ? 'y' : 'n';
        // Only changes are noted: readings of y, y, n, n, y give "yny", so a second harmless span
        // would show as "ynyny".
        if (!hurts.ends_with(now)) hurts += now;
        return StateName() != "Dashes";
      },
      20);
  EXPECT_EQ(hurts, "yny");
  EXPECT_EQ(boss->object->Angle(), 0);
  EXPECT_LT(ship->health, 200) << "who stands still is run over";
}

}  // namespace
}  // namespace game::fight
