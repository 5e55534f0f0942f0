// Names of the events that GameEventManager carries. A name may stand for an event without an argument, one
// with a number and one with a text at once; these are three events.
#pragma once

namespace game {

namespace KtCommonDatas {
inline constexpr const char StartPlayLevel[] = "StartPlayLevel";  // the battle of a level starts
inline constexpr const char EnterLevel[] = "EnterLevel";
inline constexpr const char EnterTurn[] = "EnterTurn";  // a wave begins
inline constexpr const char ExitTurn[] = "ExitTurn";    // a wave ends
inline constexpr const char EnemyDie[] = "EnemyDie";
inline constexpr const char LevelWin[] = "LevelWin";              // the stage is won
inline constexpr const char LevelLose[] = "LevelLose";            // the chapter run is lost
inline constexpr const char LevelEnterWin[] = "LevelEnterWin";    // the win sequence begins
inline constexpr const char LevelEnterLose[] = "LevelEnterLose";  // the lose sequence begins
inline constexpr const char RefreshSlotsUI[] = "RefreshSlotsUI";  // redraw the equipped items
inline constexpr const char ShipFinishAnim[] = "SFA";             // the ship has flown in
inline constexpr const char ShowWin[] = "SEGUW";
inline constexpr const char ShowLose[] = "SEGUL";  // the stage is lost
inline constexpr const char ShowSaveMeUI[] = "SSM";
inline constexpr const char HideSaveMeUI[] = "HSM";
inline constexpr const char ShowHurtImg[] = "SHI";
inline constexpr const char ShowGameplayUI[] = "SGPUI";
inline constexpr const char UpdateShipHealthUI[] = "update_ship_health";
inline constexpr const char RefreshInventoryUI[] = "RefreshInventoryUI";  // with a number
}  // namespace KtCommonDatas

namespace EventString {
inline constexpr const char ShowNormalWarning[] = "SNW";
inline constexpr const char ShowBossWarning[] = "SBW";
inline constexpr const char ShowSaveMeUI[] = "SSM";
inline constexpr const char PausedGameplay[] = "PausedGameplay";
inline constexpr const char ResumedGameplay[] = "ResumedGameplay";
inline constexpr const char BossExplDead[] = "BossExplDead";  // a boss has exploded
inline constexpr const char StartTurn[] = "StartTurnl";       // start the run's clock
inline constexpr const char OnRevive[] = "OnRevive";
// The run: without a number "redraw", with one "add so many".
inline constexpr const char Kill[] = "KE";
inline constexpr const char Experience[] = "IE";
inline constexpr const char Gold[] = "IG";
inline constexpr const char LevelUp[] = "LU";
inline constexpr const char LuckyTrain[] = "SLT";
inline constexpr const char ShowSkills[] = "SSK";
inline constexpr const char HideSkills[] = "HSK";
inline constexpr const char SkillPicked[] = "HSP";
inline constexpr const char GoldCounted[] = "CUI";
inline constexpr const char HideUI[] = "HideUI";
inline constexpr const char ShowUI[] = "ShowUI";
inline constexpr const char LevelUpFinished[] = "HLT";
inline constexpr const char TestLevelUp[] = "TLU";
inline constexpr const char TakenExpBooster[] = "TakenExpBooster";
// With a number: 1 on, 0 off.
inline constexpr const char PreventClick[] = "PreventClick";
inline constexpr const char PreventClickTopBar[] = "PreventClickTopBar";
inline constexpr const char DisableMove[] = "DisableMove";
inline constexpr const char ControlTime[] = "ControlTime";
inline constexpr const char ShowSuperUi[] = "ShowSuperUi";
// With a text: the sender's id.
inline constexpr const char FriendChat[] = "chatFRNoti";
}  // namespace EventString

}  // namespace game
