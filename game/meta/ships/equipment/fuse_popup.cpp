/*
 * Moves tapped items from the grid into three cells and back, and plays the merge once they are
 * full. A grid element and its cell point at each other through cellConnect and elementConnect:
 * OnClickHandle makes both links, and HideCell breaks both. A cell counts as empty while its
 * elementConnect is null, and the fuse button and the locks in the grid follow from that.
 * FuseEvent copies the items' data before it empties the cells, so the timed show runs on copies.
 * Hiding the show also empties the grid, so items have to be added after that.
 */
#include "game/meta/ships/equipment/fuse_popup.h"

#include <list>

#include "game/core/game_event_manager.h"
#include "game/core/pools/pool_by_id.h"
#include "game/core/ui/ui_extension.h"
#include "game/meta/ships/equipment/item_words.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/kt_formulas.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/popup_arguments.h"

namespace game::ships {

DESCRIBE(FuseElementInventoryUI, itemType, iconItem, rarityItem, tierItem, tierBadge, shipIcon, levelText,
         shipEquipGO, selectedGO, lockGO, shipHolding, tickBG, tickIcon, OnClick);
DESCRIBE(FuseCellUI, emptyGO, element, HideCell);
DESCRIBE(FuseInventoryUI, element, contentInventory);
DESCRIBE(FuseEffectUI, cells, effects, mainCG, mainElementCG, lines, outlineEff, Hide);

namespace {
FusePopup& FusePopupAbove(const engine::Component& part) { return *part.object->GetAbove<FusePopup>(); }
}  // namespace

// --- An item to choose ---

void FuseElementInventoryUI::Setup(Item* item, bool, bool) {
  ElementInventoryUI::Setup(item, false, true);
  shipHolding->SetActive(item && item->data.shipEquipt != kNoShip);
}

void FuseElementInventoryUI::OnClickHandle() {
  // A second tap takes the item out again. HideCell comes back to this element's HideTick, which
  // clears cellConnect.
  if (cellConnect) return cellConnect->HideCell();
  const FusePopup& popup = FusePopupAbove(*this);
  FuseCellUI* cell = popup.GetCellUI();
  if (!cell) return engine::LogInfo("Full cell: no place is left for " + itemCurrent->data.id);
  // Must run before ShowCell, while the cells still count as empty: the first item placed decides
  // which others stay open, and later ones change nothing.
  if (popup.IsAllCellEmpty()) popup.inventory->DisableOtherElements(*itemCurrent);
  cell->ShowCell(*this);
  cellConnect = cell;
  ShowTick();
}

void FuseElementInventoryUI::ShowTick() { tickBG->SetActive(true), tickIcon->SetActive(true); }

void FuseElementInventoryUI::HideTick() {
  tickBG->SetActive(false), tickIcon->SetActive(false);
  cellConnect = nullptr;
}

void FuseElementInventoryUI::EnableElement() {
  Get<engine::Button>()->SetInteractable(true);
  tickBG->SetActive(false);
}

void FuseElementInventoryUI::DisableElement() {
  Get<engine::Button>()->SetInteractable(false);
  tickBG->SetActive(true), tickIcon->SetActive(false);
}

std::vector<FuseElementInventoryUI*> FuseInventoryUI::ElementList() const {
  return contentInventory->AllBelow<FuseElementInventoryUI>();
}

// An instance from the pool may still have the tick or the disabled button of its last use, so
// both are reset here.
void FuseInventoryUI::AddItemToInventory(Item& item) {
  SceneObject& made = PoolByID::Instance()->GetInstance(*element, contentInventory.Get());
  FuseElementInventoryUI& added = *made.Get<FuseElementInventoryUI>();
  added.Setup(&item);
  added.HideTick();
  added.EnableElement();
}

void FuseInventoryUI::Clear() {
  for (FuseElementInventoryUI* one : ElementList()) one->object->SetActive(false);
}

void FuseInventoryUI::EnableOtherElements() {
  for (FuseElementInventoryUI* one : ElementList()) one->EnableElement();
}

// The item matches itself, so its element stays open to the tap that takes it out. With a Rare
// item placed, an Epic one of the same name is closed; level and tier play no part.
void FuseInventoryUI::DisableOtherElements(const Item& item) {
  for (FuseElementInventoryUI* one : ElementList()) {
    const ItemData& other = one->itemCurrent->data;
    if (other.rarity != item.data.rarity || other.name != item.data.name) one->DisableElement();
  }
}

// --- The three cells ---

void FuseCellUI::ShowCell(FuseElementInventoryUI& placed) {
  elementConnect = &placed;
  emptyGO->SetActive(false);
  element->Setup(placed.itemCurrent.Get());
  element->object->SetScale(0.75f);
  engine::Tween(element->object).ScaleTo(1, 0.25f);
  FusePopupAbove(*this).SetFuseBtn();
}

void FuseCellUI::HideCell() {
  if (!elementConnect) return;
  emptyGO->SetActive(true);
  element->Setup(nullptr);
  // The link has to be gone before the popup is asked below, since the button and the grid's locks
  // are worked out from it.
  std::exchange(elementConnect, nullptr)->HideTick();
  FusePopup& popup = FusePopupAbove(*this);
  popup.SetFuseBtn();
  // With one of two items taken out, the other still decides what fits, so the grid stays closed
  // to the rest.
  if (popup.IsAllCellEmpty()) popup.inventory->EnableOtherElements();
}

FuseCellUI* FusePopup::GetCellUI() const {
  const auto empty = std::ranges::find_if(cells, [](const auto& cell) { return !cell->elementConnect; });
  return empty == cells.end() ? nullptr : empty->Get();
}

bool FusePopup::IsAllCellEmpty() const {
  return std::ranges::all_of(cells, [](const auto& cell) { return !cell->elementConnect; });
}

// The back key may have closed it with filled cells, or in the middle of its show.
void FusePopup::Opened() {
  for (const auto& cell : cells) cell->HideCell();
  effectUI->Hide();
  // HideCell returns early for a cell that was empty already and leaves the button alone, so it is
  // set here in any case.
  SetFuseBtn();
}

void FusePopup::FuseEvent() {
  FuseEffectUI::Items items;
  // Needs three filled cells, since elementConnect is not checked here; SetFuseBtn keeps the
  // button off until then.
  for (size_t i = 0; i < cells.size(); ++i) items[i] = cells[i]->elementConnect->itemCurrent->data;
  effectUI->Show(items);
  for (const auto& cell : cells) cell->HideCell();
  NeedRefreshInventory = true;
}

void FusePopup::ClosePopup() {
  BasePopupUI::ClosePopup();
  // The flag is spent here, so the inventory is listed anew once after a fusion and not at a plain
  // closing. The 0 reaches InventoryUI::InitInventory, which then doesn't let the cells appear one
  // by one.
  if (std::exchange(NeedRefreshInventory, false))
    GameEventManager::TriggerIntEvent(KtCommonDatas::RefreshInventoryUI, 0);
}

struct FuseChoice {
  std::vector<ItemData> items;
};
DESCRIBE(FuseChoice, items);

// A popup table can name the items that it opens with.
class StockedFusePopup : public FusePopup, public Takes<FuseChoice> {
 public:
  void SetUp(const FuseChoice& choice) override {
    stock.clear();
    for (const ItemData& item : choice.items) stock.emplace_back(item);
  }
  void Opened() override {
    // Must come first, since it empties the grid.
    FusePopup::Opened();
    for (Item& item : stock) inventory->AddItemToInventory(item);
  }

 private:
  // The grid is handed references to these items, and a list doesn't move them as it grows.
  std::list<Item> stock;
};
DESCRIBE(StockedFusePopup, cells, inventory, effectUI, fuseBtn, FuseEvent);

// --- The show ---

void FuseEffectUI::Created() {
  for (size_t i = 0; i < cells.size(); ++i) origins[i] = cells[i]->Get<Frame>()->AnchoredPosition();
}

// Takes the items by value, because the caller's array is gone long before the routine ends.
engine::Routine FuseEffectUI::Play(Items items) {
  using EquipmentDataSOProvider::GetColorByRarity;
  for (size_t i = 0; i < cells.size(); ++i) {
    cells[i]->Get<Frame>()->SetAnchoredPosition(origins[i]);
    cells[i]->SetActive(true);
    const kit::View cell(cells[i].Get());
    cell.Get<ElementInventoryUI>().PreviewSetup(items[i]);
    cell.Get<ElementInventoryUI>().SetShowShipEquip(true);
    cell.Get<engine::Image>("Glow").color = GetColorByRarity(items[i].rarity);
  }
  UIExtension::ShowCanvas(mainCG.Get());
  co_await engine::Seconds(0.5f);

  for (const Ref<SceneObject>& side : {cells[0], cells[2]})
    engine::Tween(side->Get<Frame>()).To(engine::kAnchoredX, origins[1].x, 0.5f).OnEnd(this, [side] {
      side->SetActive(false);
    });
  effects[0]->SetActive(true);
  co_await engine::Seconds(1.5f);

  effects[0]->SetActive(false);
  effects[1]->SetActive(true);
  cells[1]->SetActive(false);
  co_await engine::Seconds(0.2f);

  // The first of equal levels wins: with levels 12, 30 and 30 it is the middle item.
  const ItemData result = *std::ranges::max_element(items, {}, &ItemData::level);
  SetInfos(result);
  UIExtension::ShowCanvas(mainElementCG.Get());
  mainElementCG->object->SetScale(0.85f);
  engine::Tween(mainElementCG->object).ScaleTo(1, 0.25f).OnEnd(this, [this, rarity = result.rarity] {
    outlineEff->object->SetActive(true);
    outlineEff->SetColor(GetColorByRarity(rarity));
  });
  // The result comes after about 2.2 s of waiting, so the four lines follow at about 2.65, 3.1,
  // 3.55 and 4 s.
  for (const auto& line : lines) {
    co_await engine::Seconds(0.45f);
    UIExtension::ShowCanvas(line.Get());
  }
}

void FuseEffectUI::SetInfos(const ItemData& result) {
  const kit::View parts(object);
  const int rarity = static_cast<int>(result.rarity), level = rarity * 10;
  parts.Get<ElementInventoryUI>("Result").PreviewSetup(result);
  parts.SetText("ItemName", NameWord(result.name));
  parts.SetText("MaxLevel/From", std::to_string(level));
  parts.SetText("MaxLevel/To", std::to_string(level + 10));
  const ItemSO* so = EquipmentDataSOProvider::GetItemSOByName(result.name);
  const auto property = [&](int at) {
    return engine::Format("{0:N0}",
                          KtFormulas::GetPropertyValueItem(so, result.level, static_cast<ItemRarity>(at)));
  };
  parts.SetText("Property/From", property(rarity - 1));
  parts.SetText("Property/To", property(rarity));
}

void FuseEffectUI::Hide() {
  outlineEff->object->SetActive(false);
  UIExtension::HideImmedialyCanvas(mainElementCG.Get());
  for (const auto& line : lines) UIExtension::HideImmedialyCanvas(line.Get());
  UIExtension::HideCanvas(mainCG.Get());
  FusePopupAbove(*this).inventory->Clear();
}

}  // namespace game::ships
