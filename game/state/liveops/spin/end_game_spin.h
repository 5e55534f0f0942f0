// The bonus wheel after a stage: when it is offered, and what a spin of it brings.
#pragma once

#include "engine/object/component.h"
#include "game/state/progress/stages/stage_result.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::liveops {

enum class SpinEndGameType { Normal, Stone, Equipment };  // Equipment is never offered
ENUM_NAMES(SpinEndGameType, Normal, Stone, Equipment);

// What "ShowSpinEndGame" is opened with.
struct SpinEndGameChoice {
  SpinEndGameType type = SpinEndGameType::Normal;
};

namespace EndGameSpin {

// Ask once for each stage that ends online, with a roll of 0 to 99. No two stages in a row get a spin.
bool Offers(const progress::StageResult& result, int roll);

engine::Ref<engine::Component>& Instance();  // its popup, until that is destroyed

bool IsFirstTime();  // that spin is free, and on the normal wheel
// By slot. Throws std::invalid_argument for a number that is no type.
const rewards::Rewards& Gifts(SpinEndGameType type);
int SlotOfDraw(SpinEndGameType type, float draw);  // Equipment has no odds: always the last slot

struct Result {
  int slot = 0;
  rewards::Rewards granted;
};
// Draws and grants at once. It pays for the free spin; a video's is paid when the video is asked for.
Result Spin(SpinEndGameType type);

}  // namespace EndGameSpin
}  // namespace game::liveops
