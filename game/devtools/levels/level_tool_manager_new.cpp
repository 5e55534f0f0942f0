// The newer level tool, `./play --scene LevelTool_NEW --level N`: plays a campaign stage and draws the paths
// of one wave enemy after the other.
#include "engine/skeleton/skeleton.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/level/chapter_data.h"
#include "game/battle/versus/screens/match_hud.h"
#include "game/devtools/levels/draw_enemy_movement_runtime.h"
#include "game/state/pvp/match/pvp_config.h"

namespace game::devtools {

using namespace engine;

class LevelToolManagerNEW : public OSingeton<LevelToolManagerNEW> {
 public:
  int rankIndexPvP = 0;
  // Stored only.
  bool justShowLastPath = false, justShowThisEnemy = false;
  static inline bool isShowIconHierarchy = false;
  std::vector<SkeletonRef> shipRefs, droneRefs;
  std::vector<std::string> shipDataSOs;  // names of configurations, like the next
  std::string droneDataSO;
  std::vector<TemplateRef> bulletTemplates;
  Ref<SceneObject> elementInventory;

  void Created() override {
    OSingeton::Created();
    if (auto* hud = Objects().FindFirst<versus::PvPGameplayUI>())
      hud->needsOpponent = false;  // none will come
  }

  // How an arena level that is built here draws its waves.
  const pvp::WaveConfig& GetWaveConfig() const {
    return pvp::KtPvPConfig::Instance()->GetWaveConfigEditorTool(rankIndexPvP);
  }
};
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
