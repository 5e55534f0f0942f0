// What volleys take from a ship that is where they begin.
#include <filesystem>

#include "engine/object/pool.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"
#include "game/battle/enemies/attack/kt_gun_common.h"
#include "tests/game/battle/player/ship_fixture.h"

using namespace game;

namespace {

struct Volleys : ShipBattle {
  Volleys() { ship().canDie = false; }

  struct Taken {
    float inAll = 0, atOnce = 0;
  };
  // Of the ship's 200. It is whole again in every tick.
  Taken TakenIn(float seconds) {
    Taken taken;
    for (int tick = 0; tick < seconds * 60; ++tick) {
      game.Tick();
      const float now = 200 - ship().Health->HealthCurrent();
      taken.inAll += now;
      taken.atOnce = std::max(taken.atOnce, now);
      ship().Health->SetHealthCurrent(200);
    }
    return taken;
  }

  // The shot alone, without the enemy that fires it.
  Taken TakenBy(const ZedoBaseShot& shot) {
    SceneObject& gun = Clone(*shot.object, {.active = false});
    for (engine::Component* part : gun.Components()) part->SetEnabled(part->As<ZedoBaseShot>() != nullptr);
    gun.SetWorldPosition(ship().object->WorldPosition());
    auto& fires = *gun.Get<ZedoBaseShot>();
    fires.shootOnEnable = false;
    fires.damage = 24;
    gun.SetActive(true);
    game.Tick();
    fires.Shot();
    const Taken taken = TakenIn(2);
    Destroy(gun);
    for (SceneObject* bullet : engine::Objects().FindAllByTag("Ebull")) bullet->SetActive(false);
    game.Tick();
    return taken;
  }
};

TEST_F(Volleys, OfWhateverFiresHurtAHealthyShipButOnlyStreamsKillIt) {
  const std::filesystem::path templates = "assets/templates";
  int hurt = 0, deadly = 0;
  for (const char* folder : {"bosses", "captains", "enemies", "miniboss", "traps"}) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(templates / folder)) {
      if (file.path().extension() != ".json") continue;
      const engine::TemplateRef source(
          file.path().lexically_relative(templates).replace_extension().string());
      for (const ZedoBaseShot* shot : source->AllBelow<ZedoBaseShot>(true)) {
        if (!shot->bulletTemplate) continue;
        const Taken taken = TakenBy(*shot);
        EXPECT_LE(taken.atOnce, 200 / 3) << file.path() << " " << shot->Describe();
        hurt += taken.inAll > 0;
        deadly += taken.inAll >= 200;
      }
    }
  }
  EXPECT_GT(hurt, 200);
  EXPECT_GT(deadly, 20) << "who stays at the muzzle of a stream is safe there";
}

TEST_F(Volleys, OfWrecksHurtOnceMoreForEachWreckAndAStrongBulletCountsInFull) {
  Make(R"({ "KtGunCommon": { "bullets": ["enemies/shots/wreck_star"] } })");
  const struct { float damage, taken; } cases[] = {{23, 46}, {23, 46}, {70, 70}};
  for (const auto& wreck : cases) {
    KtGunCommon::Instance()->Gun(0, 16, 2.4f, wreck.damage, ship().object->WorldPosition(), 0);
    EXPECT_EQ(TakenIn(1).inAll, wreck.taken);
  }
}

TEST_F(Volleys, SpareNobodyFromABulletThatComesBackOrIsFiredAnew) {
  const auto source = engine::Templates::Get().Build("blade", engine::Json::Parse(R"({
      "tag": "Ebull", "layer": "EnemyBullet", "CircleCollider": { "radius": 0.1 },
      "BulletEnemy": { "damage": 50, "disableOnHit": false } })"));
  const Vec3 home = ship().object->WorldPosition(), away = home + Vec3{2, 0};
  const auto burst = std::make_shared<Burst>();
  for (int life = 0; life < 2; ++life) {
    SceneObject& blade = engine::Spawn(*source, {.inWorld = away});
    if (life == 0) blade.Get<IGetDamage>()->burst = burst;
    for (int pass = 0; pass < 2; ++pass) {
      blade.SetWorldPosition(home);
      EXPECT_EQ(TakenIn(0.1f).inAll, 50);
      blade.SetWorldPosition(away);
      TakenIn(0.1f);
    }
    blade.Get<IGetDamage>()->burst = burst;
    blade.SetActive(false);
  }
}

}  // namespace
