#include "game/meta/ships/equipment/inventory_ui.h"

#include "engine/file/preferences.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/account/event_configs.h"
#include "game/meta/ships/scene/kt_upgrade_scene.h"
#include "game/meta/ships/scene/upgrade_ui_controller.h"
#include "game/net/login/login.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/item_choice.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

DESCRIBE(InventoryUI, contentInventory, contentCraftInventory, mainInventoryHeaderCG, mainShipCG, craftMainCG,
         sortByText, notiCraftBtn, sortBtn, unFilterBtn, ChangeSortEvent, UnFilterByItemType,
         OpenCraftUIEvent, CloseCraftUIEvent);

namespace {
constexpr char kSortPreference[] = "inventorySort";

SortBy ChosenSort() { return engine::Prefs().Int(kSortPreference) == 1 ? SortBy::Type : SortBy::Rarity; }
}  // namespace

void InventoryUI::Created() {
  OSingeton::Created();
  GameEventManager::StartListeningIntEvent(KtCommonDatas::RefreshInventoryUI, this,
                                           &InventoryUI::InitInventory);
  EquipmentEvents().inventoryChanged.Add(this, &InventoryUI::ListItems);
  if (const auto scene = KtUpgradeScene::Instance())
    scene->onShowTutInventory.Add(this, [this] { Run(ShowTutInventory()); });
}

// The saved items are shown while the server's list is on its way, since that may never come.
void InventoryUI::Enabled() {
  if (LightweightLoginProcess::IsOnlineType() && !EquipmentWSExtension::IsFetchedItems())
    EquipmentWSExtension::CreateFetchItemReq(Overlay::Shown);
  if (!std::exchange(isInit, true)) InitInventory(1);
}

// --- Contents ---

kit::List& InventoryUI::Grid() const {
  return inventoryType == InventoryType::Craft && contentCraftInventory ? *contentCraftInventory
                                                                        : *contentInventory;
}

// While crafting, what is chosen stays marked: the items may be read again at any time.
void InventoryUI::InitInventory(int haveAnim) {
  if (inventoryType == InventoryType::Craft)
    return InitInventoryAllItem(false, true, ItemType::None, haveAnim == 1);
  RefreshInventory();
  Show(haveAnim == 1);
}

void InventoryUI::RefreshInventory() {
  Rebuild({.withWorn = filterItemType.has_value(), .type = filterItemType.value_or(ItemType::None)}, true);
  if (const auto hangar = UpgradeUIController::Instance()) hangar->RebuildSize();
}

void InventoryUI::InitInventoryAllItem(bool isClearSubData, bool filterImmortal, ItemType filter,
                                       bool isHaveAnim) {
  Rebuild({.withWorn = true, .withImmortal = !filterImmortal, .type = filter}, isClearSubData);
  Show(isHaveAnim);
}

// The server's list may still be on its way. It comes with the same filter.
void InventoryUI::FilterByItemType(ItemType type) {
  InitInventoryAllItem(true, false, type, true);
  if (LightweightLoginProcess::IsOnlineType() && !EquipmentWSExtension::IsFetchedItems())
    filterItemType = type;
}

void InventoryUI::UnFilterByItemType() {
  filterItemType.reset();
  InitInventory(1);
}

void InventoryUI::Rebuild(Contents to, bool isClearSubData) {
  contents = to;
  sortedBy = ChosenSort();
  filterItemType.reset();
  leftOut.clear();
  if (isClearSubData) selected.clear(), locked.clear();
  CleanInventory();
  sortBtn->SetActive(to.type == ItemType::None);
  unFilterBtn->SetActive(to.type != ItemType::None);
  ListItems();
}

void InventoryUI::CleanInventory() {
  itemsInInventory.clear();
  Grid().Show(0, {this, &InventoryUI::Fill});
  sortBtn->SetActive(true);
  unFilterBtn->SetActive(false);
}

void InventoryUI::ListItems() {
  itemsInInventory.clear();
  for (Item* item : InventoryRuntimeManager::GetItemListSortedInInventory(sortedBy)) {
    const ItemData& data = item->data;
    const bool isFree = data.shipEquipt == kNoShip;  // also one that a login has taken off
    if ((isFree || (contents.withWorn && !leftOut.contains(data.id))) &&
        (contents.withImmortal || data.rarity != ItemRarity::Immortal) &&
        (contents.type == ItemType::None || data.type == contents.type))
      itemsInInventory.push_back(item);
  }
  sortByText->SetText(engine::Wording::Key(sortedBy == SortBy::Type ? "items-by-type" : "items-by-rarity"));
  notiCraftBtn->Show(InventoryRuntimeManager::CanCraft());
  Redraw();
}

void InventoryUI::Fill(kit::View row, int index) {
  ElementInventoryUI& cell = row.Get<ElementInventoryUI>();
  Item* item = itemsInInventory.at(index).Get();
  cell.Setup(item, contents.withWorn, false);
  if (!item) return;
  cell.SetSelected(IsSelected(*item));
  cell.SetLock(locked.contains(item->data.id));
  areCellsHidden ? cell.Hide() : cell.Show(false);
}

void InventoryUI::ChangeSortEvent() {
  engine::Prefs().Set(kSortPreference, ChosenSort() == SortBy::Rarity ? 1 : 0);
  SortElements(ChosenSort());
}

void InventoryUI::SortElements(SortBy sortBy) {
  if (sortBy == SortBy::Rarity || sortBy == SortBy::Type) sortedBy = sortBy;
  ListItems();
  Show(true);
}

void InventoryUI::SetActiveElement(const std::string& id, bool isShow) {
  isShow ? void(leftOut.erase(id)) : void(leftOut.insert(id));
  ListItems();
}

void InventoryUI::UpdateElementItem(const Item& item) {
  locked.erase(item.data.id);
  SetSelected(item, false);
}

std::vector<ElementInventoryUI*> InventoryUI::CellsInSight() const {
  std::vector<ElementInventoryUI*> cells;
  for (int index = 0; index < Grid().Count(); ++index) {
    if (SceneObject* row = Grid().cells->CellOf(index))
      cells.push_back(&kit::View(row).Get<ElementInventoryUI>());
  }
  return cells;
}

ElementInventoryUI* InventoryUI::GetElementByItemId(const std::string& id) const {
  for (ElementInventoryUI* cell : CellsInSight()) {
    if (cell->itemCurrent && cell->itemCurrent->data.id == id) return cell;
  }
  return nullptr;
}

void InventoryUI::Show(bool haveAnim) {
  constexpr float kCellAfterCell = 0.01f;
  constexpr int kMostWaits = 31;
  if (haveAnim) Grid().ScrollTo(0, true), HideAllItems();
  areCellsHidden = false;
  UIExtension::ShowCanvas(Grid().Get<FadeGroup>());
  int place = 0;
  for (ElementInventoryUI* cell : CellsInSight())
    cell->Show(haveAnim, kCellAfterCell * static_cast<float>(std::min(place++, kMostWaits)));
}

void InventoryUI::Hide() {
  UIExtension::HideCanvas(Grid().Get<FadeGroup>());
  Grid().ScrollTo(0, true);
  HideAllItems();
}

void InventoryUI::HideAllItems() {
  areCellsHidden = true;
  for (ElementInventoryUI* cell : CellsInSight()) cell->Hide();
}

// --- Crafting ---

CraftScreen* InventoryUI::CraftUI() const {
  if (!craftMainCG) return nullptr;
  for (engine::Component* part : craftMainCG->object->AllBelow<engine::Component>(true)) {
    if (auto* screen = dynamic_cast<CraftScreen*>(part)) return screen;
  }
  return nullptr;
}

void InventoryUI::OpenCraftUIEvent() {
  if (!LightweightLoginProcess::IsOnlineType()) return LightweightLoginProcess::ClickBtnRequireLoginHandle();
  CraftScreen* craftUI = CraftUI();
  if (!craftUI) return;
  inventoryType = InventoryType::Craft;
  UpgradeUIController::Instance()->bottomTab->SetShowBottom(
      static_cast<BottomFor>(static_cast<int>(craftUI->CurrentTab()) + 1));
  ShowShipArea(false);
  UIExtension::ShowCanvas(craftMainCG.Get());
  craftUI->SetShow(true);
  InitInventory(1);
}

void InventoryUI::CloseCraftUIEvent() {
  inventoryType = InventoryType::Standard;
  UpgradeUIController::Instance()->bottomTab->SetShowBottom(BottomFor::Main);
  ShowShipArea(true);
  if (CraftScreen* craftUI = CraftUI()) craftUI->SetShow(false);
  UIExtension::HideImmedialyCanvas(craftMainCG.Get());
  InitInventory(1);
  GameEventManager::TriggerEvent(KtCommonDatas::RefreshSlotsUI);
  Run(RebuildLayoutAfterFrame());
}

// The ship's model fades with its area.
void InventoryUI::ShowShipArea(bool show) {
  for (const auto& group : {mainInventoryHeaderCG, mainShipCG})
    show ? UIExtension::ShowCanvas(group.Get()) : UIExtension::HideCanvas(group.Get());
}

engine::Routine InventoryUI::RebuildLayoutAfterFrame() {
  co_await engine::EndOfFrame();
  UpgradeUIController::Instance()->RebuildSize();
}

void InventoryUI::SetSelected(const Item& item, bool on) {
  on ? void(selected.insert(item.data.id)) : void(selected.erase(item.data.id));
  Redraw();
}

void InventoryUI::UnSelectAllItem() {
  selected.clear();
  Redraw();
}

void InventoryUI::SelectAll(ItemRarity rarity, bool on) {
  std::vector<Item*> items;
  for (const auto& item : itemsInInventory) {
    if (item->data.rarity != rarity || item->data.shipEquipt != kNoShip) continue;
    items.push_back(item.Get());
    on ? void(selected.insert(item->data.id)) : void(selected.erase(item->data.id));
  }
  Redraw();
  on ? CraftUI()->AddCellsToList(items) : CraftUI()->RemoveCellsInList(items);
}

void InventoryUI::Filter(FilterType filter, const ItemData& itemDefault) {
  if (filter != FilterType::Same && filter != FilterType::SameRarity) return;
  for (const auto& item : itemsInInventory) {
    const ItemData& data = item->data;
    if (data.type != itemDefault.type || data.rarity != itemDefault.rarity ||
        (filter == FilterType::Same && data.name != itemDefault.name))
      locked.insert(data.id);
  }
  Redraw();
}

void InventoryUI::UnFilter() {
  locked.clear();
  Redraw();
}

void InventoryUI::OnItemClick(Item& item) {
  if (inventoryType == InventoryType::Standard)
    return KtUpgradeScene::Instance()->ShowItemDetail({item.data, ShowType::CELL});
  CraftScreen& craftUI = *CraftUI();
  const bool wasSelected = IsSelected(item);
  switch (craftUI.CurrentTab()) {
    case CraftTab::Fusion:
      if (wasSelected) return craftUI.EmptySlotOf(item);
      craftUI.AddToSlot(item);
      return Filter(FilterType::Same, item.data);
    case CraftTab::Recycling:
      if (wasSelected || item.data.shipEquipt == kNoShip) return ChooseToRecycle(item, !wasSelected);
      return CanvasPopup::instance()->ShowDialogConfirm(engine::Wording::Key("craft-recycle"),
                                                        engine::Wording::Key("craft-recycle-worn"),
                                                        {this, [this, worn = engine::Ref<Item>(&item)] {
                                                           if (worn) ChooseToRecycle(*worn, true);
                                                         }});
    case CraftTab::Renew:
      return craftUI.AddToRenewEquipment(item);
    case CraftTab::MergeStone:
      return;
  }
}

void InventoryUI::ChooseToRecycle(Item& item, bool on) {
  SetSelected(item, on);
  on ? CraftUI()->AddCellsToList({&item}) : CraftUI()->RemoveCellsInList({&item});
}

engine::Routine InventoryUI::ShowTutInventory() {
  co_await engine::Seconds(0.2f);
  const std::vector<ElementInventoryUI*> cells = CellsInSight();
  if (cells.empty()) co_return;
  const auto completeStep = [] {
    ++KtEventConfigs::Instance()->tutStep;
    KtUpgradeScene::Instance()->GetTutCanvas().Hide();
  };
  ElementInventoryUI& first = *cells.front();
  first.Show(false);  // else the copy would keep the size of this moment
  SceneObject& copy =
      KtUpgradeScene::Instance()->GetTutCanvas().Setup(*first.Get<engine::Button>(), {this, completeStep});
  copy.Get<ElementInventoryUI>()->Setup(first.itemCurrent.Get());
}

}  // namespace game::ships
