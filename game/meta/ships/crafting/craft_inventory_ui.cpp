/*
 * Turns clicks in the inventory grid into a choice for the current craft tab. OnItemClick either
 * fills or empties slots, or edits recycleIds. Slots report back through onChanged, and
 * SlotsChanged then renews the fusion button and the renewal price; edits of the recycling list
 * end in SetRecycleReward, which redraws the yield and its button. ShowTab is the common reset,
 * run on opening, on changing tab and after a show. While isInShow is set, changes of the
 * inventory leave the slots alone.
 */
#include "game/meta/ships/crafting/craft_inventory_ui.h"

#include "engine/value/text.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/currency/currency_data.h"
#include "game/fx/sound_manager.h"
#include "game/meta/ships/materials/merge_stone_controller.h"
#include "game/meta/ships/scene/upgrade_ui_controller.h"
#include "game/net/login/login.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/equipment/recycling.h"
#include "game/ui/kit/arrivals_shown.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

DESCRIBE(CraftInventoryUI::LightningTrailData, from, to);
DESCRIBE(CraftInventoryUI, slots, altar, controls, background, fusionBtn, craftBtn, renewBtn, repairBtn,
         recycleDropdown, recycleRewards, guildText, chaosCoreText, guildCG, chaosCoreCG, mergeStone, eff,
         effTimeCD, lightningTrailNumber, lightningTrailMoveTime, lightningTrailSpawnTimeCD,
         lightningTrailDatas, lightningTrail, fusionEff, fusionSuccessText, OnTabClick, Leave,
         StartFusionEvent, StartRecycleEvent, StartRenewEvent, StartRepairEvent, CloseFusionSuccessPanel);

void CraftInventoryUI::Created() {
  OSingeton::Created();
  // The place in this list is the index that KtDropdown::SetSelected calls with, so it must follow
  // the order of the ticks. InventoryUI is looked up at the call, not here.
  for (const auto select :
       {&InventoryUI::SelectAllCommonItem, &InventoryUI::SelectAllRareItem, &InventoryUI::SelectAllEpicItem})
    recycleDropdown->SelectionActions.emplace_back(
        this, [select](bool on) { (*InventoryUI::Instance().*select)(on); });
  for (const auto& slot : slots) slot->onChanged.Add(this, &CraftInventoryUI::SlotsChanged);
  // Where the feeders rest, noted before a fusion moves them; ResetFeeders puts them back here.
  originPos1 = slots[1]->object->Position();
  originPos2 = slots[2]->object->Position();
  EquipmentEvents().inventoryChanged.Add(this, &CraftInventoryUI::DropVanishedItems);
  CurrencyDataSystem::chaosCoreChangeListner().Add(this, &CraftInventoryUI::ChangeChaosCoreEff);
  Login::Get().ended.Add(this, [this](bool) { ChangeChaosCoreEff(CurrencyDataSystem::ChaosCore()); });
}

// --- Tabs ---

void CraftInventoryUI::SetShow(bool show) {
  object->SetActive(show);
  if (!show) return BackSystem::Remove(*this);
  BackSystem::Instance()->Push(*this);
  Run(kit::KeepShowingArrivals([] { return kit::IsFree<CraftInventoryUI>() && !Instance()->isInShow; }));
  ShowTab();
}

void CraftInventoryUI::OnTabClick(int index) {
  if (std::exchange(craftTab, static_cast<CraftTab>(index)) == craftTab) return;
  // BottomFor runs one ahead of the tabs: Recycling, index 1, asks for value 2.
  UpgradeUIController::Instance()->bottomTab->SetShowBottom(static_cast<BottomFor>(index + 1));
  ShowTab();
}

void CraftInventoryUI::ShowTab() {
  using enum CraftTab;
  // What was chosen is dropped before the new layout is set. ClearRecycleData doesn't touch the
  // grid's selection, so UnSelectAllItem has to go with it.
  InventoryUI::Instance()->UnSelectAllItem();
  EmptySlots();
  ClearRecycleData();
  mergeStone->ResetAll();
  // Fusion and stone merge use all three slots, renewal only the first, recycling none. The count
  // of cores goes with the two tabs without feeders.
  const bool hasFeeders = craftTab == Fusion || craftTab == MergeStone;
  SetActiveSlots(craftTab != Recycling, hasFeeders, hasFeeders);
  kit::View(object).Show("Equipment", craftTab != MergeStone);
  SetGuild(craftTab != MergeStone);
  SetChaosCore(!hasFeeders);
}

void CraftInventoryUI::OnItemClick(Item& item) {
  // Read first, since filling or emptying a slot changes the selection.
  const bool wasSelected = InventoryUI::Instance()->IsSelected(item);
  switch (craftTab) {
    case CraftTab::Fusion:
      if (wasSelected) return EmptySlotOf(item);
      AddToSlot(item);
      // The filter stays until SlotsChanged finds no slot filled and lifts it.
      return InventoryUI::Instance()->Filter(FilterType::Same, item.data);
    case CraftTab::Recycling:
      // Unselecting, or choosing an item that no ship wears, needs no question.
      if (wasSelected || item.data.shipEquipt == kNoShip) return ChooseToRecycle(item, !wasSelected);
      // A worn item is added only once the player confirms. It may be gone by then, so the
      // callback holds a Ref and tests it.
      return CanvasPopup::instance()->ShowDialogConfirm(engine::Wording::Key("craft-recycle"),
                                                        engine::Wording::Key("craft-recycle-worn"),
                                                        {this, [this, worn = engine::Ref<Item>(&item)] {
                                                           if (worn) ChooseToRecycle(*worn, true);
                                                         }});
    case CraftTab::Renew:
      return AddToRenewEquipment(item);
    case CraftTab::MergeStone:
      return;
  }
}

void CraftInventoryUI::SetGuild(bool show) {
  if (!show) return UIExtension::HideCanvas(guildCG.Get());
  // The key ends in the tab's enum name, as in "craft-guide-Fusion", so renaming a CraftTab value
  // changes which text is looked up.
  guildText->SetText(craftTab == CraftTab::MergeStone
                         ? engine::Wording()
                         : engine::Wording::Key("craft-guide-" + std::string(engine::NameOf(craftTab))));
  UIExtension::ShowCanvas(guildCG.Get());
}

void CraftInventoryUI::SetChaosCore(bool show) {
  if (!show) return UIExtension::HideCanvas(chaosCoreCG.Get());
  chaosCoreText->SetText(std::to_string(CurrencyDataSystem::ChaosCore()));
  UIExtension::ShowCanvas(chaosCoreCG.Get());
}

void CraftInventoryUI::ChangeChaosCoreEff(int total) {
  // A hidden screen needs no animation: SetChaosCore writes the current balance when a tab shows
  // it again.
  if (!On()) return;
  const int from = engine::ParseInt(chaosCoreText->Words()).value_or(0);
  // The difference serves as seconds, held between 0.25 and 1. A gain of 5 counts for 1 second; a
  // loss of 30 gives -30 and so 0.25, as does any loss.
  UITextExtension::LinearInt(*chaosCoreText, from, total, std::clamp<float>(total - from, 0.25f, 1));
}

bool CraftInventoryUI::ClickIsOnline() {
  SoundManager::PlaySound("ClickButtonMachine");
  return RequireOnline();
}

void CraftInventoryUI::Light(KtGrayscaleUI& button, bool isUsable, bool punches) {
  button.SetValue(isUsable ? 0 : 1);
  if (!isUsable || !punches) return;
  // A punch cut short would leave the button at an odd size, and the next would start from there,
  // hence the scale of 1.
  engine::TweensOf(*button.object).End();
  button.object->SetScale(1);
  engine::Tween(button.object).PunchScale(0.1f, 0.25f, 5, 0.5f);
}

// --- Slots ---

void CraftInventoryUI::AddToSlot(Item& item) {
  // Takes the first free slot, the result's before the feeders. With all three filled the click
  // adds nothing.
  const auto free = std::ranges::find_if(slots, [](const auto& slot) { return slot->CanFill(); });
  if (free != slots.end()) (*free)->Fill(item);
}

void CraftInventoryUI::SetToSlot(Item& item) {
  // Fill alone would overwrite itemConnect and leave the former item selected in the grid;
  // SetEmpty unselects it first.
  slots[0]->SetEmpty();
  slots[0]->Fill(item);
}

void CraftInventoryUI::EmptySlotOf(Item& item) {
  for (const auto& slot : slots) {
    if (slot->itemConnect.Get() == &item) slot->SetEmpty();
  }
}

int CraftInventoryUI::SlotFilledNumber() const {
  return static_cast<int>(std::ranges::count_if(slots, [](const auto& slot) { return !slot->CanFill(); }));
}

void CraftInventoryUI::EmptySlots() {
  for (const auto& slot : slots) slot->SetEmpty();
}

void CraftInventoryUI::SetActiveSlots(bool s1, bool s2, bool s3) {
  for (size_t i = 0; i < slots.size(); ++i) slots[i]->object->SetActive(std::array{s1, s2, s3}[i]);
}

void CraftInventoryUI::SlotsChanged() {
  SetFusionBtnState();
  PriceRenewal();
  if (SlotFilledNumber() == 0) InventoryUI::Instance()->UnFilter();
}

// A reply that comes after its time-out may use up what has been chosen since.
void CraftInventoryUI::DropVanishedItems() {
  // During a show the fused feeders are expected to vanish, and the show deals with its slots
  // itself.
  if (isInShow || !On()) return;
  // A slot that still shows an item while its Ref has gone empty has lost that item. One such slot
  // empties all three.
  if (std::ranges::any_of(slots, [](const auto& slot) { return !slot->CanFill() && !slot->itemConnect; }))
    EmptySlots();
  SetRecycleReward();
}

void CraftInventoryUI::AddToRenewEquipment(Item& item) {
  // A second click on the same item takes it out; another item replaces it.
  slots[0]->itemConnect.Get() == &item ? slots[0]->SetEmpty() : SetToSlot(item);
}

// --- Recycling ---

void CraftInventoryUI::ChooseToRecycle(Item& item, bool on) {
  InventoryUI::Instance()->SetSelected(item, on);
  on ? AddCellsToList({&item}) : RemoveCellsInList({&item});
}

void CraftInventoryUI::AddCellsToList(const std::vector<Item*>& items) {
  for (const Item* item : items) {
    // Each id is kept once, so an item can't be counted twice in the yield.
    if (std::ranges::count(recycleIds, item->data.id) == 0) recycleIds.push_back(item->data.id);
  }
  SetRecycleReward();
}

void CraftInventoryUI::RemoveCellsInList(const std::vector<Item*>& items) {
  for (const Item* item : items) std::erase(recycleIds, item->data.id);
  SetRecycleReward();
}

bool CraftInventoryUI::CanRecycle() const {
  // Gold alone doesn't count: the button stays grey unless the yield holds some other kind.
  return std::ranges::any_of(RecycleYield(recycleIds),
                             [](const auto& yield) { return yield.rewardItem != RewardItem::Gold; });
}

void CraftInventoryUI::SetRecycleReward() {
  // Items that have left the inventory are dropped first, so that neither the preview nor a
  // request names them.
  std::erase_if(recycleIds, [](const std::string& id) { return !InventoryRuntimeManager::GetItemByID(id); });
  ShowYield(RecycleYield(recycleIds));
  SetRecycleBtnState();
}

// Punches only on turning from grey to lit, not with every further item. GetValue is read before
// Light changes it.
void CraftInventoryUI::SetRecycleBtnState() { Light(*craftBtn, CanRecycle(), craftBtn->GetValue() > 0); }

void CraftInventoryUI::ShowYield(const rewards::Rewards& yield) {
  kit::View(object).Show("Tray/Sign", yield.empty());
  for (const auto& [kind, icon] : yieldIcons) {
    // Icons are made once per kind and then reused, so a kind missing from the new yield is
    // hidden, not destroyed.
    if (std::ranges::count(yield, kind, &rewards::RewardBonus::rewardItem) == 0) icon->Hide(true);
  }
  for (const auto& [kind, amount] : yield) {
    engine::Ref<kit::ItemInfoIcon>& icon = yieldIcons[kind];
    if (!icon) {
      icon = &kit::ItemInfoIcon::Make(*recycleRewards, kind);
      // A new icon starts transparent, so that Show brings it in from nothing.
      icon->GetCG().alpha = 0;
    }
    icon->SetText(engine::Format("{0:N0}", amount));
    icon->Show();
  }
}

void CraftInventoryUI::ClearRecycleData() {
  recycleIds.clear();
  recycleDropdown->Clear();
  SetRecycleReward();
}

void CraftInventoryUI::StartRecycleEvent() {
  // Light only greys the button, so a click on it can still arrive and has to be checked here.
  if (!CanRecycle()) return ToastManager::Refuse(engine::Texts::Of("craft-nothing-to-recycle"));
  if (ClickIsOnline()) Run(Recycle(recycleIds));
}

// Takes its own copy of the ids, because recycleIds may change while the reply is awaited.
engine::Routine CraftInventoryUI::Recycle(std::vector<std::string> ids) {
  const auto recycled = EquipmentWSExtension::BurnItemReq(ids);
  co_await kit::ClaimFlow::ShowWhatComes(recycled, engine::Wording::Key("craft-recycled"));
  // After a failure the choice stays as it was, ready for another try.
  if (!recycled) co_return;
  ClearRecycleData();
  InventoryUI::Instance()->UnSelectAllItem();
  // The player may have changed tab and begun a fusion or renewal during the wait; its slots must
  // then stay filled.
  if (!isInShow) EmptySlots();
}

}  // namespace game::ships
