// Which hints the player has seen, and whether the guided battle is done. All are preferences of the device.
#pragma once

#include "engine/value/enum_names.h"

namespace game::progress {

enum class TutMode { Move, Heal, Power, Super, Ship };
ENUM_NAMES(TutMode, Move, Heal, Power, Super, Ship);
// Hints of the screens before a battle, each given once. The levels in their names are not those where they
// come.
enum class PrepareTut { TutLv4Booster, TutLv7Booster, TutLv10Booster, TutLv12Ship, TutLv12Ship2 };

namespace TutorialManager {

inline constexpr const char Tut[] = "Tutorial";

bool IsFinished();
void SetTutFinish();  // all of the battle's hints count as seen, and the account is set up

// Whatever takes a hint throws std::out_of_range for an unknown one.
int GetTutStat(TutMode tut);   // as it is stored
int GetTutTemp(TutMode tut);   // in this run of the app
void SetTutTemp(TutMode tut);  // the hint has begun; that of moving is stored only by SetTutFinish

int GetTutStat(PrepareTut tut);  // 0 until it was given
void SetTut(PrepareTut tut);

int FirstLose();
void SetFirstLose();

}  // namespace TutorialManager
}  // namespace game::progress
