/*
 * Keeps the list of items that the grid shows and draws it again when items, filter, mode or
 * selection change. InitInventory chooses the contents for the mode, ListItems filters the sorted
 * inventory into itemsInInventory, and the grid has Fill write a row from that list and from the
 * ids in selected and locked. A change of contents therefore needs ListItems, while a change of
 * selection or locks needs just Redraw. Both modes share this state, and inventoryType decides
 * which grid it goes to.
 */
#include "game/meta/ships/equipment/inventory_ui.h"

#include "engine/file/preferences.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/account/event_configs.h"
#include "game/meta/ships/crafting/craft_inventory_ui.h"
#include "game/meta/ships/scene/kt_upgrade_scene.h"
#include "game/meta/ships/scene/upgrade_ui_controller.h"
#include "game/net/login/login.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/item_choice.h"

namespace game::ships {

DESCRIBE(InventoryUI, contentInventory, contentCraftInventory, mainInventoryHeaderCG, mainShipCG, craftMainCG,
         craftUI, sortByText, notiCraftBtn, sortBtn, unFilterBtn, ChangeSortEvent, UnFilterByItemType,
         OpenCraftUIEvent, CloseCraftUIEvent);

void InventoryUI::Created() {
  OSingeton::Created();
  for (const auto& grid : {contentInventory, contentCraftInventory})
    grid->Show(0, {this, &InventoryUI::Fill});
  GameEventManager::StartListeningIntEvent(KtCommonDatas::RefreshInventoryUI, this,
                                           &InventoryUI::InitInventory);
  // Goes to ListItems and not to InitInventory, so a change of the inventory keeps the current
  // filter and the scroll position.
  EquipmentEvents().inventoryChanged.Add(this, &InventoryUI::ListItems);
  if (const auto scene = KtUpgradeScene::Instance())
    scene->onShowTutInventory.Add(this, [this] { Run(ShowTutInventory()); });
}

// The saved items are shown while the server's list is on its way, since that may never come.
void InventoryUI::Enabled() {
  if (Login::Get().IsOnline() && !EquipmentWSExtension::IsFetchedItems())
    EquipmentWSExtension::CreateFetchItemReq(Overlay::Shown);
  // The exchange gives the old value, so only the first enabling lists the items here. Later ones
  // leave the grid as it was.
  if (!std::exchange(isInit, true)) InitInventory(1);
}

// --- Contents ---

void InventoryUI::InitInventory(int haveAnim) {
  // Taken and reset in one step, so a filter serves one listing and the next one is without it.
  const ItemType type = std::exchange(filterItemType, ItemType::None);
  // Crafting ignores the filter. In the standard mode no filter means free items only, while a
  // filter for weapons also lists the worn ones. The new Contents reads the saved order again and
  // forgets the ids in leftOut.
  contents = inventoryType == InventoryType::Craft
                 ? Contents{.withWorn = true, .withImmortal = false}
                 : Contents{.withWorn = type != ItemType::None, .type = type};
  ListItems();
  Show(haveAnim == 1);
}

void InventoryUI::FilterByItemType(ItemType type) {
  filterItemType = type;
  InitInventory(1);
  // The server's list may still be on its way. It comes with the same filter.
  if (Login::Get().IsOnline() && !EquipmentWSExtension::IsFetchedItems()) filterItemType = type;
}

// Whatever changes in the grid ends here.
void InventoryUI::ListItems() {
  itemsInInventory.clear();
  for (Item* item : InventoryRuntimeManager::GetItemListSortedInInventory(contents.order)) {
    const ItemData& data = item->data;
    const bool isFree = data.shipEquipt == kNoShip;  // also one that a login has taken off
    // A free item skips the test of leftOut, so leaving out an id matters for worn items alone. A
    // free Immortal weapon passes in the standard mode but not in crafting, where withImmortal is
    // false.
    if ((isFree || (contents.withWorn && !contents.leftOut.contains(data.id))) &&
        (contents.withImmortal || data.rarity != ItemRarity::Immortal) &&
        (contents.type == ItemType::None || data.type == contents.type))
      itemsInInventory.push_back(item);
  }
  sortByText->SetText(
      engine::Wording::Key(contents.order == SortBy::Type ? "items-by-type" : "items-by-rarity"));
  notiCraftBtn->Show(InventoryRuntimeManager::CanCraft());
  Redraw();
}

void InventoryUI::Redraw() {
  sortBtn->SetActive(contents.type == ItemType::None);
  unFilterBtn->SetActive(contents.type != ItemType::None);
  Grid().Refresh(itemsInInventory.size());
}

void InventoryUI::Fill(kit::View row, int index) {
  ElementInventoryUI& cell = row.Get<ElementInventoryUI>();
  Item* item = itemsInInventory.at(index).Get();
  cell.Setup(item, contents.withWorn, false);
  if (!item) return;
  cell.SetSelected(IsSelected(*item));
  cell.SetLock(locked.contains(item->data.id));
  // A row that is filled while the grid is hidden, by a scroll for example, has to stay hidden
  // like the others.
  areCellsHidden ? cell.Hide() : cell.Show(false);
}

constexpr char kSortPreference[] = "inventorySort";

SortBy InventoryUI::ChosenSort() {
  return engine::Prefs().Int(kSortPreference) == 1 ? SortBy::Type : SortBy::Rarity;
}

void InventoryUI::ChangeSortEvent() {
  // Has to be saved before InitInventory, whose new Contents reads the preference. Any stored
  // value but 1 counts as by rarity.
  engine::Prefs().Set(kSortPreference, ChosenSort() == SortBy::Rarity ? 1 : 0);
  InitInventory(1);
}

void InventoryUI::SetActiveElement(const std::string& id, bool isShow) {
  isShow ? void(contents.leftOut.erase(id)) : void(contents.leftOut.insert(id));
  ListItems();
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
  // HideAllItems also sets areCellsHidden, so this must come before the flag is cleared, or rows
  // filled later would stay hidden.
  if (haveAnim) Grid().ScrollTo(0, true), HideAllItems();
  areCellsHidden = false;
  UIExtension::ShowCanvas(Grid().Get<FadeGroup>());
  int place = 0;
  // A cell waits 0.01 s for each one before it, up to 31 of them: the sixth waits 0.05 s, the
  // fortieth 0.31 s.
  for (ElementInventoryUI* cell : CellsInSight())
    cell->Show(haveAnim, kCellAfterCell * static_cast<float>(std::min(place++, kMostWaits)));
}

void InventoryUI::Hide() {
  UIExtension::HideCanvas(Grid().Get<FadeGroup>());
  Grid().ScrollTo(0, true);
  // Comes after the scroll, so that cells which the scroll brings into sight are hidden too.
  HideAllItems();
}

void InventoryUI::HideAllItems() {
  areCellsHidden = true;
  for (ElementInventoryUI* cell : CellsInSight()) cell->Hide();
}

// --- Crafting ---

void InventoryUI::OpenCraftUIEvent() {
  if (!RequireOnline()) return;
  // Set before anything is listed, since Grid and InitInventory go by the mode.
  inventoryType = InventoryType::Craft;
  // A craft tab's number plus one is its BottomFor, so tab 0 gives 1. The two enums have to stay
  // in step.
  UpgradeUIController::Instance()->bottomTab->SetShowBottom(
      static_cast<BottomFor>(static_cast<int>(craftUI->craftTab) + 1));
  ShowShipArea(false);
  UIExtension::ShowCanvas(craftMainCG.Get());
  craftUI->SetShow(true);
  InitInventory(1);
}

void InventoryUI::CloseCraftUIEvent() {
  inventoryType = InventoryType::Standard;
  selected.clear(), locked.clear();
  UpgradeUIController::Instance()->bottomTab->SetShowBottom(BottomFor::Main);
  ShowShipArea(true);
  craftUI->SetShow(false);
  UIExtension::HideImmedialyCanvas(craftMainCG.Get());
  InitInventory(1);
  GameEventManager::TriggerEvent(KtCommonDatas::RefreshSlotsUI);
}

// The ship's model fades with its area.
void InventoryUI::ShowShipArea(bool show) {
  for (const auto& group : {mainInventoryHeaderCG, mainShipCG})
    show ? UIExtension::ShowCanvas(group.Get()) : UIExtension::HideCanvas(group.Get());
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
    // Items that were selected already go into the batch too, so craftUI can be handed one that it
    // has.
    items.push_back(item.Get());
    on ? void(selected.insert(item->data.id)) : void(selected.erase(item->data.id));
  }
  Redraw();
  on ? craftUI->AddCellsToList(items) : craftUI->RemoveCellsInList(items);
}

void InventoryUI::Filter(FilterType filter, const ItemData& itemDefault) {
  // The other two filters lock nothing. For a Rare weapon, SameRarity locks an Epic weapon and a
  // Rare item of another type; Same also locks Rare weapons of another name. Locks add up until
  // UnFilter.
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
  if (inventoryType == InventoryType::Craft) return craftUI->OnItemClick(item);
  KtUpgradeScene::Instance()->ShowItemDetail({item.data, ShowType::CELL});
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

// --- For code outside this repository ---

void InventoryUI::InitInventoryAllItem(bool isClearSubData, bool filterImmortal, ItemType filter,
                                       bool isHaveAnim) {
  if (isClearSubData) selected.clear(), locked.clear();
  // Unlike InitInventory, this goes neither by the mode nor by a waiting filterItemType.
  contents = {.withWorn = true, .withImmortal = !filterImmortal, .type = filter};
  ListItems();
  Show(isHaveAnim);
}

void InventoryUI::CleanInventory() {
  contents = {};
  itemsInInventory.clear();
  // Redraw and not ListItems, which would fill the list again at once.
  Redraw();
}

void InventoryUI::SortElements(SortBy sortBy) {
  // Another order is ignored. The preference is not touched, so the next InitInventory goes back
  // to the saved order.
  if (sortBy == SortBy::Rarity || sortBy == SortBy::Type) contents.order = sortBy;
  ListItems();
  Show(true);
}

void InventoryUI::UpdateElementItem(const Item& item) {
  // Unlocked first, because SetSelected redraws the grid.
  locked.erase(item.data.id);
  SetSelected(item, false);
}

}  // namespace game::ships
