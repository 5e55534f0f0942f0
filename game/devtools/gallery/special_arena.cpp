// ./play --scene TestSpecial [--level N]: the gallery of special enemies. Each page is a file in
// assets/levels/specials, with one turn for each difficulty, which comes again and again at the piloted ship.
// N counts from 1; 100 more is hard, 200 more crazy.
#include "engine/asset/assets.h"
#include "engine/ui/label.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/enemy_bullets.h"
#include "game/battle/player/player_controller.h"

namespace game {

class SpecialArena : public Component {
 public:
  static constexpr int kOrder = -10;  // chooses a mode without a level before the enemies' manager looks
  Ref<engine::Label> title, hint, number, difficultyName;
  Ref<PlayerController> ship;

  void Next() { Open(shown + 1); }
  void Previous() { Open(shown - 1); }
  void NextDifficulty() {
    difficulty = (difficulty + 1) % kDifficulties;
    Open(shown);
  }

  void Created() override { GameManager::Instance()->modePlay = GamePlayMode::Campaign; }
  void Start() override {
    const int asked = std::max(engine::App().options.level, 1);
    pages = engine::AssetKeys<ChapterData>("specials");
    difficulty = asked / 100 % kDifficulties;
    ship->StartAttack();
    Open(asked % 100 - 1);
  }
  void Destroyed() override {
    if (GameManager::hasInstance()) GameManager::Instance()->trialModePlay = TrialModePlay::NORMAL;
  }

 private:
  static constexpr int kDifficulties = 3;

  void Open(int page) {
    const int count = static_cast<int>(pages.size());
    shown = (page + count) % count;
    StopRoutines();
    EnemyManager::Instance()->StopSpawnEnemies();
    for (EnemyEntity* enemy : engine::Objects().FindAll<EnemyEntity>()) enemy->object->SetActive(false);
    ClearEnemyBullets();

    level = engine::LoadNow<ChapterData>(pages[shown]);
    const auto mode = GameManager::Instance()->trialModePlay = static_cast<TrialModePlay>(difficulty);
    const size_t colon = level->name.find(": ");
    title->SetText(level->name.substr(0, colon));
    hint->SetText(level->name.substr(colon + 2));
    number->SetText(engine::Format("{0} / {1}", shown + 1, count));
    difficultyName->SetText(engine::NameOf(mode));
    Run(Fight(level->durations.at(difficulty).turns.at(0)));
  }

  static void AddPool(int id) {
    const Ref<EnemyManager> manager = EnemyManager::Instance();
    manager->poolInstance.AddPool(id, *manager->chapter->TemplateOf(id), 1);
  }

  Routine Fight(const TurnData& turn) {
    const Ref<EnemyManager> manager = EnemyManager::Instance();
    for (const auto* enemies : {&turn.baseEnemy, &turn.specialEnemy, &turn.captainEnemy}) {
      for (const EnemyData& enemy : *enemies) {
        AddPool(EnemyUtils::GetEnemyID(enemy));
        if (EnemyExtension::IsBeetleContainerEnemy(enemy.baseData))
          AddPool(EnemyExtension::BeetleHoldingEnemyID(enemy.baseData));
      }
    }
    while (true) {
      manager->SpawnTurnEnemy(turn);
      do {
        co_await engine::Seconds(1.5f);
      } while (!engine::Objects().FindAll<EnemyEntity>().empty());
    }
  }

  std::vector<std::string> pages;
  engine::Asset<ChapterData> level;
  int shown = 0, difficulty = 0;
};
DESCRIBE(SpecialArena, title, hint, number, difficultyName, ship, Next, Previous, NextDifficulty);

}  // namespace game
