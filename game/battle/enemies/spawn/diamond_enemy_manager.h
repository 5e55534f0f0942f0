// Records in which levels the account has met a diamond enemy or a golden turn, and decides whether another
// may come.
#pragma once

#include "game/core/singletons.h"

namespace game {

class DiamondEnemyManager : public Singleton<DiamondEnemyManager> {
 public:
  struct ForceAppearData {
    int stage = 0, turn = 0;
  };
  std::vector<ForceAppearData> forceAppearList;           // where one must come
  bool isAppeared = false, isAppearedGoldenTurn = false;  // in this battle

  bool CanAppearDiamondEnemy() const;  // now; above level 20 by a small chance
  bool CanAppearCurrentLevel() const { return !Holds(levelAppearData); }
  bool CanAppearGoldenAtCurrentLevel() const { return !Holds(levelAppearGoldenTurn); }
  bool ForceAppear() const;
  void PushDataToServer() const;  // saves what appeared in this battle

  void Created() override;

 private:
  static bool Holds(const std::vector<int>& levels);
  std::vector<int> levelAppearData, levelAppearGoldenTurn;
};

}  // namespace game
