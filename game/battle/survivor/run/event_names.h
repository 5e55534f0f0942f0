// Names of the run's events. Without a number they mean "redraw", with one "add so many".
#pragma once

#include "game/battle/field/event_names.h"

namespace game {

namespace EventString {
inline constexpr const char Kill[] = "KE";
inline constexpr const char Experience[] = "IE";
inline constexpr const char Gold[] = "IG";
inline constexpr const char LevelUp[] = "LU";
inline constexpr const char LuckyTrain[] = "SLT";
inline constexpr const char BossBoxTaken[] = "BossBoxTaken";  // right after the LuckyTrain of a boss's box
inline constexpr const char ShowSkills[] = "SSK";
inline constexpr const char HideSkills[] = "HSK";
inline constexpr const char SkillPicked[] = "HSP";
inline constexpr const char GoldCounted[] = "CUI";
inline constexpr const char LevelUpFinished[] = "HLT";
inline constexpr const char TestLevelUp[] = "TLU";
}  // namespace EventString

}  // namespace game
