// What volleys take from a ship that is where they begin.
#include <filesystem>

#include "game/battle/bullets/shots/zedo_base_shot.h"
#include "game/battle/enemies/attack/kt_gun_common.h"
#include "tests/game/battle/player/ship_fixture.h"

using namespace game;

namespace {

struct Volleys : ShipBattle {
  // Of the ship's 200. It is whole again afterwards.
  float TakenIn(float seconds) {
    Seconds(seconds);
    const float left = ship().Health->HealthCurrent();
    ship().Health->SetHealthCurrent(200);
    return 200 - left;
  }

  // The shot alone, without the enemy that fires it.
  float TakenBy(const ZedoBaseShot& shot) {
    SceneObject& gun = Clone(*shot.object, {.active = false});
    for (engine::Component* part : gun.Components()) part->SetEnabled(part->As<ZedoBaseShot>() != nullptr);
    gun.SetWorldPosition(ship().object->WorldPosition());
    auto& fires = *gun.Get<ZedoBaseShot>();
    fires.shootOnEnable = false;
    fires.damage = 24;
    gun.SetActive(true);
    game.Tick();
    fires.Shot();
    const float taken = TakenIn(2);
    Destroy(gun);
    for (SceneObject* bullet : engine::Objects().FindAllByTag("Ebull")) bullet->SetActive(false);
    game.Tick();
    return taken;
  }
};

TEST_F(Volleys, OfWhateverFiresHurtAHealthyShipAndDoNotKillIt) {
  const std::filesystem::path templates = "assets/templates";
  int hurt = 0;
  for (const char* folder : {"bosses", "captains", "enemies", "miniboss", "traps"}) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(templates / folder)) {
      if (file.path().extension() != ".json") continue;
      const engine::TemplateRef source(
          file.path().lexically_relative(templates).replace_extension().string());
      for (const ZedoBaseShot* shot : source->AllBelow<ZedoBaseShot>(true)) {
        if (!shot->bulletTemplate) continue;
        const float taken = TakenBy(*shot);
        EXPECT_LE(taken, 200 / 3) << file.path() << " " << shot->Describe();
        hurt += taken > 0;
      }
    }
  }
  EXPECT_GT(hurt, 200);
}

TEST_F(Volleys, OfWrecksHurtOnceMoreForEachWreckAndAStrongBulletCountsInFull) {
  Make(R"({ "KtGunCommon": { "bullets": ["enemies/shots/wreck_star"] } })");
  const struct { float damage, taken; } cases[] = {{23, 46}, {23, 46}, {70, 70}};
  for (const auto& wreck : cases) {
    KtGunCommon::Instance()->Gun(0, 16, 2.4f, wreck.damage, ship().object->WorldPosition(), 0);
    EXPECT_EQ(TakenIn(1), wreck.taken);
  }
}

}  // namespace
