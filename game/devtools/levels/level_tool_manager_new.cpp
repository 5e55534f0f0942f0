#include "game/devtools/levels/level_tool_manager_new.h"

#include "game/app/game_manager.h"
#include "game/battle/enemies/level/chapter_data.h"
#include "game/battle/versus/screens/match_hud.h"
#include "game/devtools/levels/draw_enemy_movement_runtime.h"

namespace game::devtools {

using namespace engine;

void LevelToolManagerNEW::Created() {
  OSingeton::Created();
  if (auto* hud = Objects().FindFirst<versus::PvPGameplayUI>()) hud->needsOpponent = false;
}
DESCRIBE(LevelToolManagerNEW, rankIndexPvP, justShowLastPath, justShowThisEnemy, shipRefs, droneRefs,
         shipDataSOs, droneDataSO, bulletTemplates, elementInventory);

// Puts a drawing on an enemy with a curved path, and on the next one when that is gone.
class WavePathViewer : public Component {
 public:
  static constexpr int kOrder = -10;  // chooses the stage before the spawner looks for it
  TemplateRef drawing;

  void Created() override {
    GameManager::Instance()->modePlay = GamePlayMode::Campaign;
    GameManager::Instance()->LevelPlay = std::max(App().options.level, 1);
  }

  void Update() override {
    if (watched) return;
    if (drawn) Destroy(*drawn);
    for (EnemyMovement* enemy : Objects().FindAll<EnemyMovement>()) {
      const EnemyMovementData* record = enemy->Record();
      if (!record || !record->startMovePath || record->startMovePath->paths.size() < 3) continue;
      watched = enemy->object;
      drawn = &Clone(*drawing, {.parent = enemy->object});
      return drawn->Get<DrawEnemyMovementRuntime>()->Setup();
    }
  }

 private:
  LifeRef<SceneObject> watched;
  Ref<SceneObject> drawn;
};
DESCRIBE(WavePathViewer, drawing);

// Holds a trap's record, to be edited as a part of a scene.
struct TrapTestTool : Component {
  TrapData trapData;
};
DESCRIBE(TrapTestTool, trapData);

}  // namespace game::devtools
