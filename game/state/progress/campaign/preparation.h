// The rules before a battle: its price, the stars that a difficulty asks for, and buying boosters.
#pragma once

#include "game/app/catalogs.h"
#include "game/app/game_manager.h"

namespace game::progress {

// What "ShowDialogPlayCampaign" is opened with.
struct LevelChoice {
  int level = 1;
};

// What "ShowDialogBuyBooster" and "ShowDialogBuySupperBooster" are opened with.
struct BoosterChoice {
  BoosterType boosterType = BoosterType::Power;
};

inline int EnergyToPlay(TrialModePlay mode) { return 5 + static_cast<int>(mode); }
int StarsRequired(int level, TrialModePlay mode);

const BoosterDataSO& BoosterData(BoosterType type);
bool BuyBooster(BoosterType type);  // one, for gems; false, and nothing changes, without enough

// Each booster is given once a day for a video.
bool IsBoosterVideoUsed(BoosterType type);
void UseBoosterVideo(BoosterType type);

}  // namespace game::progress
