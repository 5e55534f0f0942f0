// What the scene "TestEnemy" needs beside the enemies: it plays the level that was asked for, tells what goes
// on, and stands in a ship that shoots and a boss.
#ifdef STARVEIL_DEV
#include "engine/collision/contact.h"
#include "engine/input/input.h"
#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "engine/ui/label.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/entity/enemy_look.h"
#include "game/battle/enemies/entity/shared_effects.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/boss_setup.h"
#include "game/battle/field/hit.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/event_names.h"
#include "game/core/game_event_manager.h"

namespace game {
namespace {

// Chooses the level before the enemies' manager looks for it.
class TestEnemyLevel : public Component, public IHitModifiers {
 public:
  static constexpr int kOrder = -10;
  Ref<engine::Label> headline, banner;
  bool callsShip = true;

  void Created() override {
    const Ref<GameManager> choice = GameManager::Instance();
    choice->modePlay = GamePlayMode::Chapter;
    choice->LevelPlay = std::max(engine::App().options.level, 1);
    HitModifiers() = this;
    GameEventManager::StartListening(KtCommonDatas::StartPlayLevel, this, &TestEnemyLevel::Begin);
    GameEventManager::StartListening(EventString::ShowNormalWarning, this, &TestEnemyLevel::Warn);
    GameEventManager::StartListening(EventString::ShowBossWarning, this, &TestEnemyLevel::WarnOfBoss);
    GameEventManager::StartListening(KtCommonDatas::LevelWin, this, &TestEnemyLevel::Win);
  }
  void Update() override {
    const Ref<EnemyManager> enemies = EnemyManager::Instance();
    if (!headline || !enemies || !enemies->chapterDataCurrent) return;
    headline->SetText(engine::Format("{0}   turn {1}   {2} alive", enemies->chapterDataCurrent->name,
                                     enemies->GetTurnCurrentIndex() + 1, enemies->AllEnemyCount()));
  }
  float CritRateModifier(float critRate) const override { return critRate; }
  float CritDamageModifier(float damage) const override { return damage * 1.5f; }

 private:
  void Begin() {
    if (callsShip) GameEventManager::TriggerEvent(KtCommonDatas::ShipFinishAnim);
  }
  void Warn() { Show("WARNING"); }
  void WarnOfBoss() { Show("BOSS"); }
  void Win() { Show("YOU WIN"); }
  void Show(const char* text) {
    banner->SetText(text);
    engine::Tween(*banner).To(engine::kTextAlpha, 1, 0.15f).From(0.f);
    engine::Tween(*banner->object).ScaleTo(1, 0.3f).From(Vec3{1.6f, 1.6f, 1}).Ease(engine::Ease::OutBack);
    engine::Tween(*banner).To(engine::kTextAlpha, 0, 0.4f).Delay(1.6f);
  }
};
DESCRIBE(TestEnemyLevel, headline, banner, callsShip);

class TestShooterBullet : public Component, public IBulletInfo {
 public:
  float damage = 4, speed = 16;
  void Update() override {
    object->SetPosition(object->Position() + Vec3{0, speed * engine::Time().delta});
    if (object->Position().y > 7) object->SetActive(false);
  }
  float GetDamage() const override { return damage; }
  float GetCritRatio() const override { return 0.1f; }
  void OnInteractive(Vec3) override { object->SetActive(false); }
};
DESCRIBE(TestShooterBullet, damage, speed);

// Follows the finger; without one it weaves.
class TestShooter : public Component, public IShip, public IDamageNumbers {
 public:
  engine::TemplateRef bullet;
  int hits = 0;

  void Created() override { game::Ship() = this; }
  void Start() override { Every(0.12f, &TestShooter::Shoot); }
  void Update() override {
    const engine::Finger& finger = engine::Input::Get().pointer;
    const auto t = static_cast<float>(engine::Time().time);
    const Vec3 target =
        finger.held ? finger.InWorld() : Vec3{2.6f * std::sin(t * 0.9f), -4.4f + 0.6f * std::sin(t * 0.5f)};
    object->SetPosition(engine::MoveTowards(object->Position(), target, 12 * engine::Time().delta));
  }
  void Shoot() {
    for (const float x : {-0.16f, 0.16f})
      engine::Spawn(*bullet, {.inWorld = object->WorldPosition() + Vec3{x, 0.5f}});
  }
  SceneObject& Object() override { return *object; }
  Vec2 Velocity() const override { return {}; }
  bool IsDead() const override { return false; }
  bool TakesDamage() const override { return true; }
  void TakeHit(float) override { ++hits; }
  void TakeHitInCollision(float) override { ++hits; }
  void EnableShield(float) override {}
  void SetIceAdverseEffect(float) override {}
  void SetPoisonAdverseEffect(float, float, engine::Callback<>) override {}
  void SetStunAdverseEffect(float) override {}
  void SpawnTextDamage(int, Vec3, bool) override {}
  void SpawnTextDamageShip(int, Vec3) override {}
  void SpawnCustomText(const std::string&, engine::Color, Vec3) override {}
};
DESCRIBE(TestShooter, bullet);

class TestEnemyBoss : public EnemyEntity, public IBossSetup {
 public:
  void Setup(int hp, int, int) override {
    Health()->Setup(static_cast<float>(hp));
    Health()->SetBossName("STAND-IN");
    Health()->ShowHealthBar();
    Run(Come());
  }
  void Die() override {
    EnemyEntity::Die();
    Run(Burst());
  }

 private:
  Routine Come() {
    object->SetPosition(Vec3{0, 9});
    co_await engine::Tween(object).MoveYTo(3.6f, 1.6f).Ease(engine::Ease::OutBack);
    while (true) {
      co_await engine::Tween(object).MoveXTo(1.6f, 2).Ease(engine::Ease::InOutSine);
      co_await engine::Tween(object).MoveXTo(-1.6f, 2).Ease(engine::Ease::InOutSine);
    }
  }
  Routine Burst() {
    const engine::TemplateRef small("effects/explosion_small"), large("effects/explosion_boss");
    for (int i = 0; i < 8; ++i) {
      ShowShared(small, object->WorldPosition() + Vec3(engine::App().showRandom.InCircle(1.2f)));
      co_await engine::Seconds(0.14f);
    }
    engine::Spawn(*large, {.inWorld = object->WorldPosition()});
    EnemyManager::Instance()->SetPlayingChapterState();
    engine::Destroy(*object);
  }
};
DESCRIBE(TestEnemyBoss);

}  // namespace
}  // namespace game
#endif
