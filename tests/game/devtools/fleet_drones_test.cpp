// The fleet's drones in the whole game.
#include "engine/ui/canvas.h"
#include "game/battle/drones/fleet/gameplay_manager.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "tests/game/devtools/piloted.h"

namespace game::drones {
namespace {

struct FleetDrones : testing::Test, PilotedGame {
  // Null while that side has no drone. It is asked anew each time, as a change of scene replaces
  // the drones.
  static PlayerDroneEntity* DroneAt(Side side) {
    return PlayerDroneGameplayManager::Instance()->At(side).drone.Get();
  }
};

TEST_F(FleetDrones, JoinAChapterFromShipLevelFiveWithTheirUsualDamage) {
  PlayerDroneDataManager& hangar = *PlayerDroneDataManager::Instance();
  ShipDataManager::SetShipLv(ShipIndex(0), 5, false);
  hangar.UnlockDroneWithoutCondition(std::array{0, 1});
  // Both sides are equipped, yet only the left drone is expected below: at ship level 5 the right
  // one must stay away.
  hangar.SetEquipDroneLeft(ShipIndex(0), 0, false);
  hangar.SetEquipDroneRight(ShipIndex(0), 1, false);
  StartBattle();
  ASSERT_TRUE(
      Until([] { return DroneAt(Side::Left) && DroneAt(Side::Left)->attackNormal->IsAttacking(); }, 20));
  EXPECT_FALSE(DroneAt(Side::Right));
  EXPECT_NEAR(DroneAt(Side::Left)->attackNormal->Damage(), 10, 0.5f);
  Seconds(0.6f);
  ui.Picture("fleet_in_chapter");
}

TEST_F(FleetDrones, TheGalleryShowsTheTappedOneAtBothLevels) {
  game.Load("Gallery");
  Seconds(0.5f);
  // A high order draws the cloned gallery above the scene's own canvases, so its buttons can be
  // tapped.
  Clone(*TemplateRef("gallery/drones")).Get<engine::Canvas>()->order = 100;
  Seconds(0.5f);
  ui.Picture("fleet_gallery");
  ui.Tap("Halo 30");
  // The tap leads to another scene, so both the scene and its drone are awaited.
  ASSERT_TRUE(Until([this] { return IsIn("TestDrone") && DroneAt(Side::Left); }, 5));
  EXPECT_EQ(DroneAt(Side::Left)->DroneLevel(), 30);
  Seconds(1);
  ui.Tap("Buttons/Top");
  Seconds(2);
  // The index stays 1 while the level falls from 30 to 1: the button changes the level, not the
  // drone.
  EXPECT_EQ(DroneAt(Side::Left)->droneIndex, 1);
  EXPECT_EQ(DroneAt(Side::Left)->DroneLevel(), 1);
}

}  // namespace
}  // namespace game::drones
