// The ship's gear among real enemies, put on by the buttons of TestShip.
#include "engine/object/pool.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/fight/machine/mini_boss_state_machine.h"
#include "game/battle/gear/wings.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/inventory.h"
#include "tests/game/devtools/piloted.h"

namespace game {
namespace {

// TestShip without its dummies; the main gun holds its fire.
struct GearAmongEnemies : testing::Test, PilotedGame {
  void SetUp() override {
    game.Load("TestShip");
    Seconds(5.5f);
    Destroy(*engine::Objects().FindByName("Dummies"));
    Clone(*engine::TemplateRef("battle/enemies"));
    // The block is kept as a member so that it lasts for the whole test; damage to an enemy then
    // comes from the gear.
    holdFire = Player::Instance()->AttackComp->Block();
    Seconds(1.5f);
  }
  // The health is set after spawning and replaces what the template brought.
  EnemyEntity& Enemy(const char* key, Vec3 at, float hp) {
    auto& enemy = *engine::Spawn(*engine::TemplateRef(key), {.position = at}).Get<EnemyEntity>();
    enemy.Health()->Setup(hp);
    return enemy;
  }
  engine::Token holdFire;
};

TEST_F(GearAmongEnemies, EveryWeaponAndTheOrbsHurtThem) {
  // Each tap puts on the next weapon, so the names have to follow the button's order.
  for (const std::string kind : {"cannon", "rocket", "gun", "bomb"}) {
    ui.Tap("Buttons/Weapon");
    // With 10000 health the moth outlives the shots, so a ratio below 1 is the sign of a hit.
    EnemyEntity& enemy = Enemy("enemies/moth", {0, 0}, 1e4);
    EXPECT_TRUE(Until([&] { return enemy.HealthRatio() < 1; }, 12)) << kind;
    Seconds(0.1f);
    ui.Picture("gear_" + kind);
    // Taken away so that the next weapon is judged by a fresh target at full health.
    enemy.object->SetActive(false);
    Seconds(1.5f);
  }
  ui.Tap("Buttons/Sky");
  ui.Tap("Buttons/Set");
  // One point of health makes any hurt deadly, and the reference turns false once the enemy is
  // gone.
  const engine::LifeRef<EnemyEntity> rammer = &Enemy("enemies/moth", ShipPosition() + Vec3{0, 1.2f}, 1);
  EXPECT_TRUE(Until([&] { return !rammer; }, 0.9f));
  Seconds(0.1f);
  ui.Picture("gear_orb");
}

TEST_F(GearAmongEnemies, EveryWingSpreadsInSuperModeAndFoldsAfterIt) {
  Enemy("enemies/moth", {2, 0}, 1e4);
  for (int wing = 1; wing <= 4; ++wing) {
    ui.Tap("Buttons/Wing");
    const SceneObject& worn = *Player::Instance()->playerController->wingAnim->object;
    // Measured for each wing, since spreading and folding are judged against its own size.
    const float folded = worn.Scale().x;
    ui.Tap("Buttons/Super");
    Seconds(0.4f);
    EXPECT_GT(worn.Scale().x, folded);
    ui.Picture("gear_wing" + std::to_string(wing));
    // With the waits around it, the wing has 7.75 seconds from the tap to be back at its folded
    // size.
    Seconds(6.85f);
    ui.Picture("gear_wing_end" + std::to_string(wing));
    Seconds(0.5f);
    EXPECT_FLOAT_EQ(worn.Scale().x, folded);
  }
}

TEST_F(GearAmongEnemies, AnInstantKillTakesOnlyOnePhaseOfABoss) {
  using namespace ships;
  const auto& all = EquipmentDataSOProvider::AllModifiers();
  const auto skill =
      std::ranges::find(all, ItemSkill::KillImmediatelyBossWhenHPLow, &ModifierSkillDetailSO::itemSkillType);
  InventoryRuntimeManager::AddItemToInventory(
      {.id = "chip",
       .name = ItemName::LifeChip,
       .type = EquipmentDataSOProvider::GetItemSOByName(ItemName::LifeChip)->itemType,
       .shipEquipt = ShipNumber(1),
       .modifiers = {{.id = skill->modifierID, .v = {20}}}});
  const Ref<fight::MiniBossStateMachine> boss =
      Clone(*engine::TemplateRef("miniboss/samurai_z")).Get<fight::MiniBossStateMachine>();
  // The ship has to survive the boss for as long as the test waits.
  Player::Instance()->canDie = false;
  Seconds(6);
  ASSERT_GT(boss->phaseConfigs.size(), 1u);
  // Damage dealt while the boss blocks it would be lost, so the test waits for the block to end.
  ASSERT_TRUE(Until([&] { return !boss->isBlockDamage; }, 10));
  // Leaves 15 percent, which is below the chip's 20, so the instant kill is due. With more than
  // one phase, the boss must then still exist and stand at full health again.
  boss->Health()->DecreaseHp(boss->HpMax() * 0.85f);
  Seconds(6);
  ASSERT_TRUE(boss);
  EXPECT_EQ(boss->HealthRatio(), 1);
}

}  // namespace
}  // namespace game
