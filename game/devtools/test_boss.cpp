// The scene "TestBoss": the pilot fights one place of the chapter's boss list, again and again.
//
//   ./play --scene TestBoss --level 3
//   BOSS_DIFFICULTY=2 BOSS_PHASE=1 BOSS_ATTACK=3 BOSS_HP=2000 ./play --scene TestBoss --level 3
//
// Difficulties, phases and attacks count from 0. With BOSS_ATTACK it uses that attack only. With BOSS_QUICK=1
// it makes the short entrance of a race, with BOSS_TWINS=1 a second one follows after ten seconds.
// BOSS_TUTORIAL=1 shows Lycarus as the tutorial does. The place after the list's last one is the world boss.
#include <cstdlib>

#include "engine/object/game.h"
#include "engine/value/format.h"
#include "game/app/game_manager.h"
#include "game/battle/bosses/framework/world_boss.h"
#include "game/battle/enemies/damage/boss_health_bar.h"
#include "game/battle/enemies/level/chapter_set.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/fight/machine/mini_boss_states.h"
#include "game/core/game_event_manager.h"

namespace game {
namespace {

class TestBoss : public engine::Component {
 public:
  engine::ConfigRef<EnemyChapterRuntimeDataSO> chapter;
  TemplateRef worldBoss{"bosses/world_boss"};

  void Start() override { Run(Fight()); }

 private:
  static int Asked(const char* variable, int otherwise) {
    const char* value = std::getenv(variable);
    return value ? std::atoi(value) : otherwise;
  }

  engine::Routine Fight() {
    const std::array lists{&chapter->bosses, &chapter->bossesHard, &chapter->bossesCrazy};
    const int difficulty = Asked("BOSS_DIFFICULTY", 0);
    const size_t place = std::max(engine::App().options.level, 1) - 1;
    const TemplateRef boss = place == lists.at(difficulty)->size() ? worldBoss : lists[difficulty]->at(place);
    GameManager::Instance()->trialModePlay = static_cast<TrialModePlay>(difficulty);
    GameEventManager::TriggerEvent(KtCommonDatas::StartPlayLevel);  // the ship flies in
    co_await engine::Seconds(1);
    ShipPowers()->LevelBullUp(4);  // as after some minutes of a run
    if (Asked("BOSS_QUICK", 0)) GameManager::Instance()->modePlay = GamePlayMode::PVP;
    if (Asked("BOSS_TUTORIAL", 0)) GameManager::Instance()->modePlay = GamePlayMode::Tutorial;
    const bool twins = Asked("BOSS_TWINS", 0) != 0;
    BossHealthBarManager::Instance()->isTwinNightmare = twins;
    while (true) {
      BossHealthBarManager::Instance()->ResetIndex();
      const double began = engine::Time().time;
      std::vector<Ref<SceneObject>> made{Place(boss)};
      if (twins) {
        co_await engine::Seconds(10);
        made.push_back(Place(boss));
      }
      for (const Ref<SceneObject>& one : made)
        co_await engine::Until([&one] { return !one || !one->IsActive(); });
      engine::LogInfo(engine::Format("{0} lasted {1} s; the ship has {2} health left", boss.Key(),
                                     static_cast<int>(engine::Time().time - began),
                                     static_cast<int>(ShipPowers()->HealthCurrent())));
      ShipPowers()->ChangeHealthCurrentByRatio(1);
      co_await engine::Seconds(2);
    }
  }

  Ref<SceneObject> Place(const TemplateRef& boss) {
    SceneObject& made = engine::Clone(*boss);
    if (auto* machine = made.GetBelow<fight::MiniBossStateMachine>()) Narrow(*machine);
    if (auto* phased = made.GetBelow<bosses::BossMainEntity>()) Run(Narrow(phased));
    if (auto* control = made.GetBelow<bosses::WorldBossGameplayControl>()) {
      control->StartBossFighting();
    } else {
      made.GetBelow<IBossSetup>()->Setup(Asked("BOSS_HP", 20000), 12, 0);
    }
    return &made;
  }

  // Earlier phases end as soon as they have begun, since they change its looks. Attacks go by their place in
  // its attack manager.
  static engine::Routine Narrow(Ref<bosses::BossMainEntity> boss) {
    const int attack = Asked("BOSS_ATTACK", -1);
    for (const bosses::BossMainEntity::PhaseConfig& phase : boss->phaseConfigs) {
      auto* loop = phase.stateInsidePhase->As<bosses::EnemyStateLoopShuffleActions>();
      if (!loop || attack < 0) continue;
      loop->miniPhaseConfigs.assign(1, {});
      loop->miniPhaseConfigs[0].singleAttacksCanUse = {
          boss->enemyAttackManager->attackMetricModifies.at(attack).attack};
    }
    for (int phase = 0; phase < Asked("BOSS_PHASE", 0); ++phase) {
      co_await engine::Until(
          [&] { return boss->CurrentState() == boss->phaseConfigs.at(phase).stateInsidePhase.Get(); });
      boss->Die();
    }
  }

  // Earlier phases are left out, but the boss keeps its entrance.
  static void Narrow(fight::MiniBossStateMachine& boss) {
    std::vector<fight::MiniBossPhaseConfig>& phases = boss.phaseConfigs;
    fight::MiniBossPhaseConfig& first = phases.at(Asked("BOSS_PHASE", 0));
    first.stateEnterPhase = phases.front().stateEnterPhase;
    phases.erase(phases.begin(), phases.begin() + (&first - phases.data()));

    const int attack = Asked("BOSS_ATTACK", -1);
    if (attack < 0) return;
    boss.forcedFirstAttack = attack;
    for (fight::MiniBossPhaseConfig& phase : phases) {
      phase.randomExcludePreviousAttack = false;
      phase.attackPatternWeights.assign(boss.statesAttack.size(), 0);
      phase.attackPatternWeights.at(attack) = 1;
    }
  }
};
DESCRIBE(TestBoss, chapter, worldBoss);

}  // namespace
}  // namespace game
