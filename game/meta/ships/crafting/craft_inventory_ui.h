// The inventory's craft mode, with its four tabs: fusion, recycling, renewal and stone merge. It selects,
// previews and asks; the replies change items and balances by themselves (changed_items.cpp).
#pragma once

#include "game/app/back_system.h"
#include "game/fx/looks/colors.h"
#include "game/meta/ships/crafting/craft_parts.h"
#include "game/meta/ships/equipment/fusion_success_text.h"
#include "game/meta/ships/equipment/inventory_ui.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/ui/kit/cells/reward_cell.h"
#include "game/ui/kit/widgets/buttons.h"

namespace game::ships {

class MergeStoneController;

enum class CraftTab { Fusion, Recycling, Renew, MergeStone };
ENUM_NAMES(CraftTab, Fusion, Recycling, Renew, MergeStone);

class CraftInventoryUI : public OSingeton<CraftInventoryUI>, public Closable {
 public:
  struct LightningTrailData {
    engine::Ref<engine::SceneObject> from, to;
  };

  CraftTab craftTab = CraftTab::Fusion;
  std::array<engine::Ref<CraftSlotUI>, 3> slots;         // the result's slot, then the two feeders
  engine::Ref<engine::FadeGroup> altar;                  // holds them
  std::vector<engine::Ref<engine::FadeGroup>> controls;  // all that is hidden while a fusion is shown
  engine::Ref<engine::SceneObject> background;           // behind that show
  engine::Ref<KtGrayscaleUI> fusionBtn, craftBtn;
  engine::Ref<kit::PriceButton> renewBtn, repairBtn;
  engine::Ref<KtDropdown> recycleDropdown;
  engine::Ref<engine::SceneObject> recycleRewards;  // holds the icons of the yield
  engine::Ref<engine::Label> guildText, chaosCoreText;
  engine::Ref<engine::FadeGroup> guildCG, chaosCoreCG;
  engine::Ref<MergeStoneController> mergeStone;

  engine::Ref<KtTriggerShaderParams> eff;
  float effTimeCD = 1;
  int lightningTrailNumber = 3;
  float lightningTrailMoveTime = 0.4f, lightningTrailSpawnTimeCD = 0.2f;
  std::vector<LightningTrailData> lightningTrailDatas;
  engine::TemplateRef lightningTrail;
  engine::Ref<engine::Effect> fusionEff;
  engine::Ref<FusionSuccessText> fusionSuccessText;

  // --- Tabs ---
  void SetShow(bool show);
  void OnTabClick(int index);
  void OnItemClick(Item& item);  // in the grid
  void SetGuild(bool show);      // the line that says what to choose
  void SetChaosCore(bool show);  // the count of chaos cores
  void Leave() { InventoryUI::Instance()->CloseCraftUIEvent(); }
  bool CanClose() const override { return !isInShow; }
  void Close(ClosedBy) override { Leave(); }  // the back key

  // --- Slots ---
  void AddToSlot(Item& item);
  void SetToSlot(Item& item);
  void EmptySlotOf(Item& item);
  int SlotFilledNumber() const;
  void EmptySlots();
  void SetActiveSlots(bool s1, bool s2, bool s3);

  // --- Fusion and renewal (craft_shows.cpp) ---
  bool CanFusion() const;
  void SetFusionBtnState();  // lit while the slots hold what can be fused
  void StartFusionEvent();
  void AddToRenewEquipment(Item& item);
  void StartRenewEvent();
  void StartRepairEvent();
  void CloseFusionSuccessPanel();

  // --- Recycling ---
  void AddCellsToList(const std::vector<Item*>& items);
  void RemoveCellsInList(const std::vector<Item*>& items);
  bool CanRecycle() const;
  void SetRecycleBtnState();  // lit while something is chosen
  void StartRecycleEvent();
  void ClearRecycleData();  // nothing is chosen

  void Created() override;
  void Disabled() override;
  void Start() override { idleGlow = Keep(GlowIdly(0)); }

 private:
  static bool ClickIsOnline();  // sounds the click; offline it says so
  static void Light(KtGrayscaleUI& button, bool isUsable, bool punches);
  void ShowTab();
  void SlotsChanged();
  void DropVanishedItems();
  void ChangeChaosCoreEff(int total);

  void ChooseToRecycle(Item& item, bool on);
  void SetRecycleReward();
  void ShowYield(const rewards::Rewards& yield);
  engine::Routine Recycle(std::vector<std::string> ids);

  engine::Routine GlowIdly(float delay);
  engine::Routine PlayFusion(Asked<protocol::FuseItems> asked, ItemData oldItemData);
  template <class Request>
  engine::Routine PlayRenewal(Asked<Request> asked, engine::Ref<Item> item);
  engine::Routine Flash();
  void BeginShow();
  void ResetFeeders();
  void LightResult();
  void PriceRenewal();
  bool CanRenew() const;  // if not, the player is told why

  std::vector<std::string> recycleIds;  // in the order chosen
  std::map<RewardItem, engine::Ref<kit::ItemInfoIcon>> yieldIcons;
  engine::Vec3 originPos1, originPos2;
  bool isInShow = false;
  engine::RunningRoutine idleGlow;
};

}  // namespace game::ships
