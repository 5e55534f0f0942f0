// Names of the events that all of a battle share.
#pragma once

#include "game/core/event_names.h"

namespace game {

namespace KtCommonDatas {
inline constexpr const char StartPlayLevel[] = "StartPlayLevel";  // the battle of a level starts
inline constexpr const char EnterLevel[] = "EnterLevel";
inline constexpr const char ExitTurn[] = "ExitTurn";  // a wave ends
inline constexpr const char EnemyDie[] = "EnemyDie";
inline constexpr const char LevelWin[] = "LevelWin";    // the stage is won
inline constexpr const char LevelLose[] = "LevelLose";  // the chapter run is lost
// The level's last boss is dead. Until it has exploded and the win begins, nobody can lose or leave any more.
inline constexpr const char LastBossDied[] = "LastBossDied";
inline constexpr const char ExplodeAtOnce[] = "ExplodeAtOnce";    // a dying boss shall not wait any longer
inline constexpr const char LevelEnterWin[] = "LevelEnterWin";    // the win sequence begins
inline constexpr const char LevelEnterLose[] = "LevelEnterLose";  // the lose sequence begins
inline constexpr const char ShipFinishAnim[] = "SFA";             // the ship has flown in
inline constexpr const char ShowWin[] = "SEGUW";
inline constexpr const char ShowLose[] = "SEGUL";  // the stage is lost
inline constexpr const char ShowSaveMeUI[] = "SSM";
inline constexpr const char HideSaveMeUI[] = "HSM";
inline constexpr const char ShowHurtImg[] = "SHI";
inline constexpr const char ShowGameplayUI[] = "SGPUI";
inline constexpr const char UpdateShipHealthUI[] = "update_ship_health";
}  // namespace KtCommonDatas

namespace EventString {
inline constexpr const char ShowNormalWarning[] = "SNW";
inline constexpr const char ShowBossWarning[] = "SBW";
inline constexpr const char ShowSaveMeUI[] = "SSM";
inline constexpr const char BossExplDead[] = "BossExplDead";  // a boss has exploded
inline constexpr const char StartTurn[] = "StartTurnl";       // start the run's clock
inline constexpr const char OnRevive[] = "OnRevive";
inline constexpr const char HideUI[] = "HideUI";
inline constexpr const char ShowUI[] = "ShowUI";
inline constexpr const char TakenExpBooster[] = "TakenExpBooster";
inline constexpr const char ShowSuperUi[] = "ShowSuperUi";  // with a number: 1 on, 0 off
}  // namespace EventString

}  // namespace game
