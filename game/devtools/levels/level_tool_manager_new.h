// The newer level tool, `./play --scene LevelTool_NEW --level N`: plays a campaign stage and draws the paths
// of one wave enemy after the other.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "game/core/singletons.h"
#include "game/state/pvp/match/pvp_config.h"

namespace game::devtools {

class LevelToolManagerNEW : public OSingeton<LevelToolManagerNEW> {
 public:
  int rankIndexPvP = 0;
  // Stored only.
  bool justShowLastPath = false, justShowThisEnemy = false;
  static inline bool isShowIconHierarchy = false;
  std::vector<engine::SkeletonRef> shipRefs, droneRefs;
  std::vector<std::string> shipDataSOs;  // names of configurations, like the next
  std::string droneDataSO;
  std::vector<engine::TemplateRef> bulletTemplates;
  engine::Ref<engine::SceneObject> elementInventory;

  // How an arena level that is built here draws its waves.
  const pvp::WaveConfig& GetWaveConfig() const {
    return pvp::KtPvPConfig::Instance()->GetWaveConfigEditorTool(rankIndexPvP);
  }

  void Created() override;  // an arena's HUD in its scene waits for no opponent
};

}  // namespace game::devtools
