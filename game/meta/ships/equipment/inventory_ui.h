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

enum class CraftTab { Fusion, Recycling, Renew, MergeStone };
ENUM_NAMES(CraftTab, Fusion, Recycling, Renew, MergeStone);

// What the grid asks of the crafting screen. For an item in a slot the screen sets the mark (SetSelected).
class CraftScreen {
 public:
  virtual CraftTab CurrentTab() const = 0;
  virtual void SetShow(bool show) = 0;
  virtual void AddToSlot(Item& item) = 0;
  virtual void EmptySlotOf(Item& item) = 0;
  virtual void AddCellsToList(const std::vector<Item*>& items) = 0;
  virtual void RemoveCellsInList(const std::vector<Item*>& items) = 0;
  virtual void AddToRenewEquipment(Item& item) = 0;

 protected:
  ~CraftScreen() = default;
};

enum class InventoryType { Standard, Craft };
enum class FilterType { NONE, SameType, SameRarity, Same };

class InventoryUI : public OSingeton<InventoryUI> {
 public:
  // Two "hangar/items/grid". Without one for crafting, the standard one serves both modes.
  engine::Ref<kit::List> contentInventory, contentCraftInventory;
  engine::Ref<engine::FadeGroup> mainInventoryHeaderCG, mainShipCG;
  engine::Ref<engine::FadeGroup> craftMainCG;  // the CraftScreen stands on its object or below it
  engine::Ref<engine::Label> sortByText;
  engine::Ref<kit::Badge> notiCraftBtn;
  engine::Ref<engine::SceneObject> sortBtn, unFilterBtn;

  InventoryType inventoryType = InventoryType::Standard;
  std::vector<engine::Ref<Item>> itemsInInventory;  // as they are shown

  // --- Contents ---
  void InitInventory(int haveAnim);
  void RefreshInventory();  // what no ship wears
  void CleanInventory();    // until the items change or are listed anew
  void InitInventoryAllItem(bool isClearSubData, bool filterImmortal, ItemType filter, bool isHaveAnim);
  void FilterByItemType(ItemType type);
  void UnFilterByItemType();
  void ChangeSortEvent();                                     // the order that it chooses is kept
  void SortElements(SortBy sortBy);                           // Rarity or Type, until the grid is rebuilt
  void SetActiveElement(const std::string& id, bool isShow);  // of a worn item
  void UpdateElementItem(const Item& item);
  ElementInventoryUI* GetElementByItemId(const std::string& id) const;  // nullptr while it is out of sight

  void Show(bool haveAnim);
  void Hide();
  void HideAllItems();

  // --- Crafting ---
  void OpenCraftUIEvent();
  void CloseCraftUIEvent();
  void SwitchElementsToCraft() { InitInventoryAllItem(false, true, ItemType::None, false); }
  void SwitchElementsToInventory() { InitInventory(0); }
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

  void Created() override;
  void Enabled() override;

 private:
  struct Contents {
    bool withWorn = false, withImmortal = true;
    ItemType type = ItemType::None;  // all
  };

  kit::List& Grid() const;
  CraftScreen* CraftUI() const;
  void Rebuild(Contents to, bool isClearSubData);
  void ListItems();
  void Fill(kit::View row, int index);
  void Redraw() { Grid().Refresh(itemsInInventory.size()); }
  std::vector<ElementInventoryUI*> CellsInSight() const;
  void SelectAll(ItemRarity rarity, bool on);  // but what ships wear
  void ChooseToRecycle(Item& item, bool on);
  void ShowShipArea(bool show);
  engine::Routine RebuildLayoutAfterFrame();

  Contents contents;
  SortBy sortedBy = SortBy::Rarity;
  std::optional<ItemType> filterItemType;           // for the next rebuild only
  std::set<std::string> selected, locked, leftOut;  // ids
  bool isInit = false, areCellsHidden = false;
};

}  // namespace game::ships
