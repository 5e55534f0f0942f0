#include "bench/bench.h"
#include "engine/object/pool.h"
#include "game/app/game_manager.h"
#include "game/battle/bullets/shots/zedo_bullet.h"
#include "game/battle/enemies/attack/enemy_attack.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "tests/game/battle/test_ship.h"

using namespace game;

// A whole tick of a crowded battle, without drawing: all twelve kinds of enemies on their paths, each
// shooting, and what they shot. The measure is a quarter of a tick's time.
namespace {
constexpr int kEnemies = 400, kBullets = 2'000;

// Where a tick's time goes: between two phases.
struct Split : engine::Component {
  using Clock = std::chrono::steady_clock;
  struct Part {
    const char* name;
    engine::Phase until;
    double seconds = 0;
  };
  std::vector<Part> parts{{"", engine::Phase::HandOver},
                          {"steps and contacts", engine::Phase::Collisions},
                          {"updates: flight, attacks", engine::Phase::Routines},
                          {"routines", engine::Phase::Tweens},
                          {"tweens, particles", engine::Phase::Animation},
                          {"late updates: looks", engine::Phase::Jobs},
                          {"the rest", engine::Phase::AfterPicture}};
  Clock::time_point last;
  int ticks = 0;

  void Listen() {
    for (Part& part : parts) {
      engine::App().On(part.until, {this, [this, &part] {
                                      const Clock::time_point now = Clock::now();
                                      part.seconds += std::chrono::duration<double>(now - last).count();
                                      last = now;
                                    }});
    }
  }
  void Print() const {
    for (const Part& part : parts) {
      if (*part.name) std::printf("  %-25s %4.0f us\n", part.name, part.seconds / ticks * 1e6);
    }
  }
};

void Send(int i) {
  static constexpr const char* kKinds[] = {"stinger", "wasp",  "mantis", "moth",    "crab",  "hammer",
                                           "drill",   "anvil", "prism",  "orbiter", "jelly", "shard"};
  const engine::TemplateRef source(std::string("enemies/") + kKinds[i % 12]);
  auto& enemy = *engine::Spawn(*source).Get<EnemyEntity>();
  enemy.Health()->Setup(100);
  const float x = static_cast<float>(i % 20) * 0.34f - 3.3f, y = static_cast<float>(i / 20) * 0.25f + 1;
  auto way = std::make_shared<MilionEnemyMovementData>();
  for (int k = 0; k < 8; ++k) {
    const engine::Vec2 around = engine::Direction(static_cast<float>(k) * 45) * 0.8f;
    way->points.push_back({x + around.x, y + around.y});
  }
  way->behaviour = MilionBehaviourType::Looping;
  way->duration = 4;
  enemy.Movement()->MilionSetup(way);
  KtEnemyAttackCommon::EnemyAttackData attack{
      {.damage = 1, .speed = 1.6f}, 1, static_cast<float>(i % 60) / 60};
  attack.attackType = i % 3;
  KtEnemyAttackCommon::Instance()->AddEnemyAttack(*enemy.object, attack);
}
}  // namespace

BENCH(CrowdedBattle, 1) {
  engine::Game game;
  game.Add<engine::Collisions>();
  GameManager::Instance()->modePlay = GamePlayMode::PVP;  // brings its own enemies
  MakePlayArea();
  MakeShip({0, -5}).health = 1e9f;
  engine::Clone(engine::Templates::Get().Read("battle/enemies"));
  game.Run(2);
  for (int i = 0; i < kEnemies; ++i) Send(i);
  const auto flying = [] { return static_cast<int>(engine::Objects().FindAll<ZedoBullet>().size()); };
  for (int i = 0; i < 1200 && flying() < kBullets; ++i) game.Tick();
  const int bullets = flying();

  Split& split = engine::MakeObject("split").Add<Split>();
  split.Listen();
  double best = 1e9;
  for (int round = 0; round < 8; ++round) {
    for (Split::Part& part : split.parts) part.seconds = 0;
    const auto start = Split::Clock::now();
    for (split.ticks = 0; split.ticks < 30; ++split.ticks) game.Tick();
    best = std::min(best, std::chrono::duration<double>(Split::Clock::now() - start).count() / split.ticks);
  }
  const int enemies = static_cast<int>(engine::Objects().FindAll<EnemyEntity>().size());
  std::printf("  a tick: %.2f ms of %.2f; %d enemies, %d bullets\n", best * 1e3, engine::Clock::kTick * 1e3,
              enemies, bullets);
  split.Print();
  return enemies == kEnemies && bullets >= kBullets ? best / (engine::Clock::kTick / 4) : NAN;
}
