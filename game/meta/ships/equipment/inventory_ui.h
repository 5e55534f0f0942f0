// The hangar's inventory tab: the grid of the player's items, which also feeds the crafting screen.
//
// Only the cells in sight exist, and they are used again while the grid scrolls. So selection and locks
// belong to items, not to cells. The grid follows the inventory by itself.
#pragma once

#include <set>

#include "engine/ui/fade_group.h"
#include "game/core/singletons.h"
#include "game/meta/ships/equipment/element_inventory_ui.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/ui/kit/widgets.h"

namespace game::ships {

class CraftInventoryUI;

enum class InventoryType { Standard, Craft };
enum class FilterType { NONE, SameType, SameRarity, Same };

class InventoryUI : public OSingeton<InventoryUI> {
 public:
  engine::Ref<kit::List> contentInventory, contentCraftInventory;  // a grid for each mode
  engine::Ref<engine::FadeGroup> mainInventoryHeaderCG, mainShipCG, craftMainCG;
  engine::Ref<CraftInventoryUI> craftUI;
  engine::Ref<engine::Label> sortByText;
  engine::Ref<kit::Badge> notiCraftBtn;
  engine::Ref<engine::SceneObject> sortBtn, unFilterBtn;

  InventoryType inventoryType = InventoryType::Standard;
  std::vector<engine::Ref<Item>> itemsInInventory;  // as they are shown

  // --- Contents ---
  // Lists what its mode shows: what no ship wears, or all that can be crafted with. 1 lets the cells appear
  // one by one.
  void InitInventory(int haveAnim);
  void FilterByItemType(ItemType type);  // all of one type, until the next InitInventory
  void UnFilterByItemType() { FilterByItemType(ItemType::None); }
  void ChangeSortEvent();                                               // the order that it chooses is kept
  void SetActiveElement(const std::string& id, bool isShow);            // of a worn item
  ElementInventoryUI* GetElementByItemId(const std::string& id) const;  // nullptr while it is out of sight

  void Show(bool haveAnim);
  void Hide();
  void HideAllItems();

  // --- Crafting ---
  void OpenCraftUIEvent();
  void CloseCraftUIEvent();
  bool IsSelected(const Item& item) const { return selected.contains(item.data.id); }
  void SetSelected(const Item& item, bool on);
  void UnSelectAllItem();
  void SelectAllCommonItem(bool on) { SelectAll(ItemRarity::Common, on); }
  void SelectAllRareItem(bool on) { SelectAll(ItemRarity::Rare, on); }
  void SelectAllEpicItem(bool on) { SelectAll(ItemRarity::Epic, on); }
  void Filter(FilterType filter, const ItemData& itemDefault);  // locks what does not match
  void UnFilter();

  void OnItemClick(Item& item);
  engine::Routine ShowTutInventory();  // the equipment tutorial's step on the first item

  // --- For code outside this repository: the game calls none of these ---
  void RefreshInventory() { InitInventory(0); }
  void InitInventoryAllItem(bool isClearSubData, bool filterImmortal, ItemType filter, bool isHaveAnim);
  void CleanInventory();             // until the items change or are listed anew
  void SortElements(SortBy sortBy);  // Rarity or Type, until others are listed
  void UpdateElementItem(const Item& item);
  void SwitchElementsToCraft() { InitInventoryAllItem(false, true, ItemType::None, false); }
  void SwitchElementsToInventory() { InitInventory(0); }

  void Created() override;
  void Enabled() override;

 private:
  static SortBy ChosenSort();
  struct Contents {
    bool withWorn = false, withImmortal = true;
    ItemType type = ItemType::None;  // all
    SortBy order = ChosenSort();
    std::set<std::string> leftOut;  // ids of worn items
  };

  kit::List& Grid() const {
    return inventoryType == InventoryType::Craft ? *contentCraftInventory : *contentInventory;
  }
  void ListItems();
  void Fill(kit::View row, int index);
  void Redraw();
  std::vector<ElementInventoryUI*> CellsInSight() const;
  void SelectAll(ItemRarity rarity, bool on);  // but what ships wear
  void ShowShipArea(bool show);

  Contents contents;
  ItemType filterItemType = ItemType::None;  // for the next InitInventory only
  std::set<std::string> selected, locked;    // ids
  bool isInit = false, areCellsHidden = false;
};

}  // namespace game::ships
