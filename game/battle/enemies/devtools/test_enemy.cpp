// What the scene "TestEnemy" needs beside the enemies: it plays the level that was asked for, tells what goes
// on, and stands in a boss.
#ifdef STARVEIL_DEV
#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "engine/ui/label.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/entity/enemy_look.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/boss_setup.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/fx/vfx_control.h"

namespace game {
namespace {

// Chooses the level before the enemies' manager looks for it.
class TestEnemyLevel : public Component {
 public:
  static constexpr int kOrder = -10;
  Ref<engine::Label> headline, banner;

  void Created() override {
    const Ref<GameManager> choice = GameManager::Instance();
    choice->modePlay = GamePlayMode::Chapter;
    // A level option of 0 or less plays level 1.
    choice->LevelPlay = std::max(engine::App().options.level, 1);
    GameEventManager::StartListening(KtCommonDatas::LevelWin, this, &TestEnemyLevel::Win);
  }
  void Update() override {
    const Ref<EnemyManager> enemies = EnemyManager::Instance();
    // Until the manager has a chapter there is nothing to tell, and the headline keeps its text.
    if (!headline || !enemies || !enemies->chapterDataCurrent) return;
    // The turn index counts from 0, so index 0 is shown as turn 1.
    headline->SetText(engine::Format("{0}   turn {1}   {2} alive", enemies->chapterDataCurrent->name,
                                     enemies->GetTurnCurrentIndex() + 1, enemies->AllEnemyCount()));
  }

 private:
  void Win() {
    // The banner fades in over 0.15 s while it shrinks from 1.6 to its normal size over 0.3 s;
    // OutBack takes it slightly past that size before it settles.
    engine::Tween(*banner).To(engine::kTextAlpha, 1, 0.15f).From(0.f);
    engine::Tween(*banner->object).ScaleTo(1, 0.3f).From(Vec3{1.6f, 1.6f, 1}).Ease(engine::Ease::OutBack);
  }
};
DESCRIBE(TestEnemyLevel, headline, banner);

// A boss that adds no attacks of its own. Setup gives it hit points and starts Come, which brings
// it in and sways it from side to side; its death runs Burst, which ends by destroying the object.
class TestEnemyBoss : public EnemyEntity, public IBossSetup {
 public:
  // Only the hit points are used; the other two numbers are ignored.
  void Setup(int hp, int, int) override {
    Health()->Setup(static_cast<float>(hp));
    Health()->SetBossName("STAND-IN");
    Health()->ShowHealthBar();
    Run(Come());
  }

 private:
  void FinishDeath() override { Run(Burst()); }
  Routine Come() {
    object->SetPosition(Vec3{0, 9});
    co_await engine::Tween(object).MoveYTo(3.6f, 1.6f).Ease(engine::Ease::OutBack);
    // Has no end of its own. The first leg covers 1.6 units from the middle, each later one 3.2
    // units in the same 2 s.
    while (true) {
      co_await engine::Tween(object).MoveXTo(1.6f, 2).Ease(engine::Ease::InOutSine);
      co_await engine::Tween(object).MoveXTo(-1.6f, 2).Ease(engine::Ease::InOutSine);
    }
  }
  // Eight small explosions, 0.14 s apart, take about 1.1 s before the large one. The boss has to
  // stay until then, since each of them reads its position.
  Routine Burst() {
    const engine::TemplateRef large("effects/explosion_boss");
    for (int i = 0; i < 8; ++i) {
      KtVfxRuntime::ShowMiniExpBoss(object->WorldPosition() + Vec3(engine::App().showRandom.InCircle(1.2f)),
                                    1);
      co_await engine::Seconds(0.14f);
    }
    // Spawned in the world and not below the boss, so it outlives the Destroy that follows.
    engine::Spawn(*large, {.inWorld = object->WorldPosition()});
    // Has to come before Destroy, because it passes the boss itself.
    AnnounceBossExplosion(*this, object->WorldPosition());
    engine::Destroy(*object);
  }
};
DESCRIBE(TestEnemyBoss);

}  // namespace
}  // namespace game
#endif
