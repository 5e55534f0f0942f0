// What volleys take from a ship that is where they begin.
#include <filesystem>

#include "engine/object/pool.h"
#include "game/battle/bosses/boss12/artillery.h"
#include "game/battle/bosses/framework/boss_main_entity.h"
#include "game/battle/bullets/patterns/fan_shots.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"
#include "game/battle/enemies/attack/kt_gun_common.h"
#include "game/battle/enemies/level/chapter_set.h"
#include "game/battle/fight/body/collider_control.h"
#include "game/battle/fight/machine/mini_boss_state_machine.h"
#include "tests/game/battle/player/ship_fixture.h"

using namespace game;

namespace {

// Measures what enemy fire takes from a ship, and holds it to a share of the ship's health. The
// first four tests fire shots or put bullets on the ship; the helpers fill its health up to 200
// after each measured tick, so the worst single tick and the sum over time can be told apart. The
// last two fire nothing: they multiply damage values from the level, chapter and boss data and
// compare them with a listed endurance.
struct Volleys : ShipBattle {
  Volleys() { ship().canDie = false; }

  struct Taken {
    float inAll = 0, atOnce = 0;
  };
  // Of the ship's 200. It is whole again in every tick.
  Taken TakenIn(float seconds) {
    // Health is read after the tick and then refilled, so each reading is the loss since the last
    // refill. Two hits of 24 in one tick and one in a later tick give atOnce 48 and inAll 72.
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
    // Cloned inactive, so that the other components are off and the values below are set before
    // anything of it runs.
    SceneObject& gun = Clone(*shot.object, {.active = false});
    for (engine::Component* part : gun.Components()) part->SetEnabled(part->As<ZedoBaseShot>() != nullptr);
    gun.SetWorldPosition(ship().object->WorldPosition());
    auto& fires = *gun.Get<ZedoBaseShot>();
    // Otherwise SetActive would fire a volley besides the one from Shot(), and both would be
    // measured.
    fires.shootOnEnable = false;
    fires.damage = 24;
    gun.SetActive(true);
    game.Tick();
    fires.Shot();
    const Taken taken = TakenIn(2);
    Destroy(gun);
    // Bullets still in flight would hit during the next shot's measurement and be counted as its
    // damage.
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
      // Turns a file into a template key: assets/templates/enemies/shots/straight.json becomes
      // enemies/shots/straight.
      const engine::TemplateRef source(
          file.path().lexically_relative(templates).replace_extension().string());
      for (const ZedoBaseShot* shot : source->AllBelow<ZedoBaseShot>(true)) {
        if (!shot->bulletTemplate) continue;
        const Taken taken = TakenBy(*shot);
        // Both numbers are integers, so the limit is 66. Two full hits of 24 in one tick make 48
        // and pass; a third makes 72 and fails.
        EXPECT_LE(taken.atOnce, 200 / 3) << file.path() << " " << shot->Describe();
        hurt += taken.inAll > 0;
        // Counts shots that would empty 200 health within the two seconds: nine full hits of 24
        // make 216, eight only 192.
        deadly += taken.inAll >= 200;
      }
    }
  }
  // Keeps the check above from passing for want of hits, should the shots miss the ship or few of
  // them be found.
  EXPECT_GT(hurt, 200);
  EXPECT_GT(deadly, 20) << "who stays at the muzzle of a stream is safe there";
}

TEST_F(Volleys, FromOnePointInOneTickAreOne) {
  Make(R"({ "KtGunCommon": { "bullets": ["enemies/shots/wreck_star"] } })");
  // One ring of 23 takes 46 by itself, which is two hits. Two rings that count separately
  // therefore take 92, and two that count as one take 46. In the last row armor brings 46 down to
  // 23, so two hits make 46 again.
  const struct {
    const char* what;
    float damage, apart;
    int ticksBetween;
    float taken, armor = 0;
  } cases[] = {
      {"two rings at one point", 23, 0, 0, 46},
      {"one after the other", 23, 0, 1, 92},
      {"from two places", 23, 0.36f, 0, 92},
      {"of bullets of a third and more", 70, 0, 0, 70},
      {"against armor that halves them", 46, 0, 0, 46, 100},
  };
  for (const auto& volleys : cases) {
    ship().Health->SetArmor(volleys.armor);
    // The sides put the rings half of apart to the left and right of the ship: 0.36 gives -0.18
    // and 0.18, while 0 puts both on the ship itself.
    for (const float side : {-0.5f, 0.5f}) {
      KtGunCommon::Instance()->Gun(0, 16, 0, volleys.damage,
                                   ship().object->WorldPosition() + Vec3{side * volleys.apart, 0}, 0);
      // Damage from these ticks is not lost. Nothing refills the health before TakenIn, so its
      // first reading includes it.
      for (int i = 0; i < volleys.ticksBetween; ++i) game.Tick();
    }
    EXPECT_EQ(TakenIn(0.5f).inAll, volleys.taken) << volleys.what;
  }
}

// An enemy flies on while it fires; its gun stays.
TEST_F(Volleys, BeginAtTheirMuzzleWhereverTheGunIs) {
  const engine::TemplateRef gun("enemies/shots/straight");
  const Vec3 muzzles[] = {{-1, -3}, {1, -3}};
  for (const Vec3 at : muzzles) {
    // Both guns are cloned without a place of their own, so only the muzzle object given to Shot()
    // tells the two volleys apart.
    auto& shot = *Clone(*gun).Get<ZedoNwayShot>();
    shot.bulletNum = shot.wayNum = 8;
    // Nearly standing still, the bullets are still at their muzzle when the ship gets there.
    shot.bulletSpeed = 0.01f, shot.damage = 23;
    shot.Shot(Make("{}", {.inWorld = at}));
  }
  for (const Vec3 at : muzzles) {
    ship().object->SetWorldPosition(at);
    // Two hits of 23 at each muzzle. Were the volleys taken for one, the two muzzles could not
    // both give the full 46.
    EXPECT_EQ(TakenIn(0.1f).inAll, 46);
  }
}

// One of two that begin together is spared only once.
TEST_F(Volleys, SpareNobodyFromBulletsThatComeBack) {
  const auto source = engine::Templates::Get().Build("blade", engine::Json::Parse(R"({
      "tag": "Ebull", "layer": "EnemyBullet", "CircleCollider": { "radius": 0.1 },
      "BulletEnemy": { "damage": 50, "disableOnHit": false } })"));
  const Vec3 home = ship().object->WorldPosition(), away = home + Vec3{2, 0};
  // The second round spawns the blades anew after they were switched off, and expects the same 50
  // and then 100: the sparing belongs to one life of a bullet and must start afresh with the next.
  for (int life = 0; life < 2; ++life) {
    SceneObject* const blades[] = {&engine::Spawn(*source, {.inWorld = away}),
                                   &engine::Spawn(*source, {.inWorld = away})};
    // On the first pass one of the two blades is spared, on the second both hit for 50.
    for (const float taken : {50, 100}) {
      for (SceneObject* blade : blades) blade->SetWorldPosition(home);
      EXPECT_EQ(TakenIn(0.1f).inAll, taken);
      for (SceneObject* blade : blades) blade->SetWorldPosition(away);
      // The blades have to leave the ship for some ticks, so that their return is a new contact.
      TakenIn(0.1f);
    }
    for (SceneObject* blade : blades) blade->SetActive(false);
  }
}

// How hard a boss rams is a product of values in three files: the level's, the phase's and the body's.
TEST_F(Volleys, AndRammingBossesOfAChapterTakeAThirdOfTheShipThatMeetsThem) {
  const auto& chapter = engine::Config<EnemyChapterRuntimeDataSO>("chapters/one");
  // What a good pilot's ship commonly endures when it meets each of the level's three bosses.
  const struct {
    const char* level;
    float endurance[3];
  } ships[] = {{"one/1", {100, 100, 100}}, {"one/2", {181, 205, 290}}, {"one/3", {414, 414, 414}}};
  for (const auto& [level, endurance] : ships) {
    int met = 0;
    for (const DurationChapterData& minute : engine::LoadNow<ChapterData>(level)->durations) {
      // met is the number of bosses already passed, so the enemies on the way to a boss are judged
      // by the endurance listed for that boss. Before the second boss of one/2 that is 205 / 3,
      // about 68.
      const float third = endurance[met] / 3;
      for (const TurnData& turn : minute.turns) {
        for (const EnemyData& enemy : turn.baseEnemy) {
          const auto damage = static_cast<float>(enemy.baseData.damage);
          EXPECT_LE(damage, third) << level;
          const auto& fire = enemy.movementData->startMovePath->fireAllPathVals;
          if (!fire.empty() && fire[0] == 2)  // a stream aimed at the ship, which may fly along it
            EXPECT_LT(fire[1] * damage, endurance[met]) << level;
        }
      }
      if (!minute.bossData) continue;
      const engine::TemplateRef& boss = chapter.bosses.at(minute.bossData->bossIndex);
      const auto* machine = boss->Get<fight::MiniBossStateMachine>();
      // The last phase's scale stands for the boss at its hardest. Bosses without a
      // MiniBossStateMachine keep their phases in BossMainEntity.
      const float rage = machine ? machine->phaseConfigs.back().damageScale
                                 : boss->Get<bosses::BossMainEntity>()->phaseConfigs.back().damageScale;
      for (const auto* body : boss->AllBelow<fight::MiniBossBodyInflictDamage>(true))
        EXPECT_LE(body->damageMultiplier * rage * minute.bossData->damage, third) << boss.Key();
      ++met;
    }
  }
}

// Three missiles, or bombs, may go off around the ship within a moment.
TEST_F(Volleys, AndThreeShellsOfTheLastStageTakeAThirdOfTheShipThatMeetsThem) {
  constexpr float kEndurance = 3230;  // as tools/levels/campaign.py has it for stage 80
  const auto& chapter = engine::Config<EnemyChapterRuntimeDataSO>("chapters/one");
  const BossData last = *engine::LoadNow<LevelData>("80")->turns.back().bossData;
  // The normal and the hard list are read at the same index, so both forms of the boss must keep
  // to the limit.
  for (const auto* bosses : {&chapter.bosses, &chapter.bossesHard}) {
    const engine::TemplateRef& boss = bosses->at(last.bossIndex);
    const float rage = boss->Get<bosses::BossMainEntity>()->phaseConfigs.back().damageScale;
    for (const auto& attack : boss->Get<bosses::EnemyAttackManager>()->attackMetricModifies) {
      if (attack.attack->Get<bosses::Boss12ArtilleryAttack>())
        EXPECT_LE(3 * std::trunc(attack.damageScale * rage * last.damage), kEndurance / 3) << boss.Key();
    }
  }
}

}  // namespace
