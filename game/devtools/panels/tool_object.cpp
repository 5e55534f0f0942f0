// The main developer panel: a group of buttons for the home, the hangar, the campaign map and a battle.
#include "game/app/scene_names.h"
#include "game/battle/drops/clear_object_gameplay_manager.h"
#include "game/battle/field/event_names.h"
#include "game/battle/player/player.h"
#include "game/core/game_event_manager.h"
#include "game/core/play_area.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/account/account_data.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/devtools/panels/data_server_tools.h"
#include "game/devtools/panels/panel.h"
#include "game/meta/ships/drones/drone_tab.h"
#include "game/net/session/ask.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/progress/boss_mode/boss_mode_manager.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/social/public_profile.h"
#include "protocol/messages/passes.h"
#include "protocol/messages/talents.h"

namespace game::devtools {

using namespace engine;

// EnterScene picks the group of buttons that suits the scene and hides them all; SetToolPanel then
// opens or closes the picked one. Most buttons act through the data systems or send a request, and
// several close the panel when they are done. Those for a battle do nothing if there is no ship to
// act on, where they need one.
class ToolObject : public Panel {
 public:
  Ref<FadeGroup> homeCG, upgradeCG, selectlevelCG, gameplayCG;
  Ref<InputField> unlockInputText, unlockInputHeroic, modifierInput, tierInput, sTInput, profileLvInput;
  Ref<SceneObject> pilot;  // active while the ship is handed to it

  // A scene that is not named here keeps the group picked before, but the panel is closed all the
  // same.
  void EnterScene(const std::string& scene) override {
    if (scene == "NEW_Gameplay_PvP") return ShowToolInPvPGameplay();
    if (scene == "Home" || scene == "UICreator") cgCurrent = homeCG;
    if (scene == "Upgrade") cgCurrent = upgradeCG;
    if (scene == "NEW_SelectLevel") cgCurrent = selectlevelCG;
    if (scene == "NEW_Gameplay" || scene == "LevelTool_NEW") cgCurrent = gameplayCG;
    HideAll();
  }
  void ShowToolInPvPGameplay() {
    HideAll();
    cgCurrent = gameplayCG;
  }
  // This is a switch, not a close: the actions below call it last because their buttons are
  // pressed while the panel is open.
  void SetToolPanel() {
    showToolPanel = !showToolPanel;
    showToolPanel ? UIExtension::ShowCanvas(cgCurrent.Get()) : UIExtension::HideCanvas(cgCurrent.Get());
  }

  // --- Progress ---
  void UnlockAllLevelEvent() {
    OpenBosses(progress::BossModeManager::TotalBoss);
    DataServerTools::UnlockAllLevel();
    SetToolPanel();
  }
  void UnlockToLevel() {
    const std::optional<int> level = IntegerIn(*unlockInputText);
    // IntegerIn has already logged the bad text; the panel stays open, so it can be typed again.
    if (!level) return;
    // One boss opens for every five full levels: level 23 gives 23 / 5 = 4, so bosses 0 to 3, and
    // level 4 opens none.
    OpenBosses(*level / 5);
    DataServerTools::UnlockToLevel(*level);
    SetToolPanel();
  }
  void UnlockCurrentLevelEvent() {
    DataServerTools::UnlockCurrentLevel();
    SetToolPanel();
  }
  // Only sends the stage, marked as a cheat; it changes no local progress here and leaves the
  // panel open.
  void UnlockStageHeroic() {
    if (const auto stage = IntegerIn(*unlockInputHeroic))
      Report(protocol::SaveHeroicStage{{.cheat = true, .s = *stage}});
  }
  void PushProfile() {
    const std::optional<int> level = IntegerIn(*profileLvInput);
    if (!level) return;
    social::CreatePushProfilerLevel(*level);
    SetToolPanel();
  }
  void ClearDataEvent() {
    // Must come first: the steps below clear local data at once, without waiting for the server's
    // answer to the removal.
    if (!DataServerTools::CanAskForRemoval()) return;
    BurnAll();
    AccountData::ClearAllDatas();
    DataServerTools::ClearLevelData();
    Prefs().DeleteAll();
    drones::PlayerDroneDataManager::Instance()->ClearData();
    SetToolPanel();
  }
  void ClearaDataEvent() { DataServerTools::ClearLevelData(); }  // the campaign map's: only the removal

  // --- Goods ---
  void Increase1000G() { CurrencyDataSystem::ChangeGold(1000); }
  void Increase10000G() { CurrencyDataSystem::ChangeGold(100'000); }
  void Increase1000C() { CurrencyDataSystem::ChangeCurrency(RewardItem::Gem, 1000); }
  void Increase10000C() { CurrencyDataSystem::ChangeCurrency(RewardItem::Gem, 10'000); }
  void Increase100E() { CurrencyDataSystem::ChangeEnergy(100); }
  void IncreaseStone() {
    // Ten of each of the stones numbered 1 to 10.
    for (int stone = 1; stone <= 10; ++stone) CurrencyDataSystem::ChangeStone(stone, 10);
  }
  void AddShipTK() {
    // Covers ships 2 to 7, with ten tickets each; ship 1 gets none.
    for (int ship = 2; ship <= 7; ++ship) BoosterDataSystem::ChangeShipTicket(ShipNumber(ship), 10);
  }
  void AddRecipe() {
    for (int type = 1; type <= 5; ++type) CurrencyDataSystem::ChangeRepice(static_cast<ItemType>(type), 100);
  }
  void IncreaseBpPoint() { liveops::BattlePassManager::IncreaseBpPoint(150, true); }
  void AddTalentCore() { Report(protocol::BuyTalentCore{1}); }

  // --- The hangar ---
  void UpgradeShip(int index) {
    // Takes the permission and clears it in one step, so a second click within half a second is
    // dropped. AllowClick gives it back.
    if (!std::exchange(allowClick, false)) return;
    ShipDataManager::IncreaseShipStatsByTool(ShipIndex(index));
    After(0.5f, &ToolObject::AllowClick);
  }
  void AddDroneFood10() { AddForDrones(RewardItem::Zarn_Food, 10); }
  void AddDroneGear100() { AddForDrones(RewardItem::D_Gear, 100); }
  void GetDronePartsOfSelectedDrone() {
    const auto* tab = Objects().FindFirst<ships::UIDroneInteractionHandle>();
    // Needs the drone tab open with a drone selected; a negative index means that none is.
    if (!tab || tab->SelectedDroneIndex() < 0) return;
    drones::PlayerDroneDataManager::Instance()->CollectAllDroneParts(tab->SelectedDroneIndex());
    RefreshDroneTab();
  }
  void GachaEvent() { ships::EquipmentWSExtension::CreateGachaReq(ships::ChestKind::Mythical, 10); }
  // The tier and subtype may be left empty: the tier is then 0 and the subtype a random number
  // below 2. The modifier's id is required. Text that is not a whole number in any of the three
  // fields is logged, and nothing is claimed.
  void GetModifier() {
    const std::optional<int> tier = tierInput->text.empty() ? 0 : IntegerIn(*tierInput);
    if (!tier) return;
    const std::optional<int> subType = sTInput->text.empty() ? App().random.Below(2) : IntegerIn(*sTInput);
    if (!subType) return;
    if (const std::optional<int> id = IntegerIn(*modifierInput))
      ships::EquipmentWSExtension::ClaimItemByModifier(static_cast<ItemTier>(*tier), *subType, {*id});
  }
  void BurnAll() { BurnInventory(); }

  // --- A battle ---
  void ClearEnemies() { ClearObjectGameplayManager::Instance()->KillAllEnemy(true); }
  // Raises the final event directly, without the entering event and the pause that CanvasTool's
  // Win goes through.
  void Win() { GameEventManager::TriggerEvent(KtCommonDatas::LevelWin); }
  void DropPower() { Drop(DropBoosterType::Power, UIPosToWorld::RandomInTop()); }
  void DropSuper() { Drop(DropBoosterType::Super, UIPosToWorld::RandomInTop()); }
  void DropShip() { Drop(DropBoosterType::Ship, UIPosToWorld::RandomInTop()); }
  void KillShip() {
    // Goes through the ship's ordinary way of taking a hit, with 10,000 damage.
    if (Player::Exists()) Player::Instance()->TakeHit(10'000);
  }
  void Invincible() { ToggleCanTakeDamage(); }
  void AIShipHandleEvent() { Flip(&PlayerController::IsAIHandle); }
  void ChangeMoveType() { Flip(&PlayerController::IsOldMoveType); }

  // Worked out anew at each update, so AIShipHandleEvent need only flip the flag. The pilot gets
  // the ship once its intro is done, and loses it whenever the ship cannot move or is gone.
  void Update() override {
    const PlayerController* ship = Controller();
    pilot->SetActive(ship && ship->IsAIHandle && ship->isDoneIntroShip && ship->CanMove());
  }

 private:
  // Hides all four groups, not just cgCurrent, because EnterScene may already have replaced it
  // while the old group was still open. Clearing the flag with them makes the next SetToolPanel
  // open the panel.
  void HideAll() {
    showToolPanel = false;
    for (const Ref<FadeGroup>& group : {homeCG, upgradeCG, selectlevelCG, gameplayCG})
      UIExtension::HideImmedialyCanvas(group.Get());
  }
  void AllowClick() { allowClick = true; }
  // Bosses count from zero. The count is capped at TotalBoss, so a high level typed in stays in
  // range, and zero or less opens none.
  static void OpenBosses(int count) {
    using namespace progress::BossModeManager;
    for (int boss = 0; boss < std::min(count, TotalBoss); ++boss) SetBossModePlayable(boss, 0);
  }
  // The stock changes before the refresh, so an open drone tab shows the new amount.
  static void AddForDrones(RewardItem item, int count) {
    CurrencyDataSystem::ChangeCurrency(item, count);
    RefreshDroneTab();
  }
  static void RefreshDroneTab() {
    // The tab runs the refresh itself, so it is the tab's routine and not this panel's. Without an
    // open tab nothing needs redrawing.
    if (auto* tab = Objects().FindFirst<ships::UIDroneInteractionHandle>()) tab->Run(tab->Refresh());
  }
  // Null when there is no player, so callers must test it before use.
  static PlayerController* Controller() {
    return Player::Exists() ? Player::Instance()->playerController.Get() : nullptr;
  }
  // Takes a pointer to a member, so one helper can flip any bool of the controller; without a ship
  // it does nothing.
  static void Flip(bool PlayerController::*flag) {
    if (PlayerController* ship = Controller()) ship->*flag = !(ship->*flag);
  }

  // Empty until EnterScene meets a scene that it knows.
  Ref<FadeGroup> cgCurrent;
  // showToolPanel must agree with what is on the screen, since SetToolPanel goes by it alone.
  // allowClick is false only during the half second after a ship's upgrade.
  bool showToolPanel = false, allowClick = true;
};
DESCRIBE(ToolObject, homeCG, upgradeCG, selectlevelCG, gameplayCG, unlockInputText, unlockInputHeroic,
         modifierInput, tierInput, sTInput, profileLvInput, pilot, SetToolPanel, UnlockAllLevelEvent,
         UnlockToLevel, UnlockCurrentLevelEvent, UnlockStageHeroic, PushProfile, ClearDataEvent,
         ClearaDataEvent, Increase1000G, Increase10000G, Increase1000C, Increase10000C, Increase100E,
         IncreaseStone, AddShipTK, AddRecipe, IncreaseBpPoint, AddTalentCore, UpgradeShip, AddDroneFood10,
         AddDroneGear100, GetDronePartsOfSelectedDrone, GachaEvent, GetModifier, BurnAll, ClearEnemies, Win,
         DropPower, DropSuper, DropShip, KillShip, Invincible, AIShipHandleEvent, ChangeMoveType);

}  // namespace game::devtools
