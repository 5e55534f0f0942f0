// A fusion as a show: three like items go into three cells and merge into one. It asks the server nothing and
// changes no item; the crafting screen does the real fusion. Whoever opens it adds the items to choose from.
#pragma once

#include "engine/particles/effect.h"
#include "game/core/singletons.h"
#include "game/meta/ships/equipment/element_inventory_ui.h"
#include "game/ui/popups/base_popup.h"

namespace game::ships {

class FuseCellUI;

class FuseElementInventoryUI : public ElementInventoryUI {
 public:
  Ref<engine::SceneObject> shipHolding, tickBG, tickIcon;
  Ref<FuseCellUI> cellConnect;  // the cell that it is placed in

  void Setup(Item* item, bool isShowShipEquip = false, bool clearSubData = true) override;
  void OnClickHandle() override;
  void ShowTick();
  void HideTick();
  void EnableElement();
  void DisableElement();
};

class FuseCellUI : public engine::Component {
 public:
  Ref<engine::SceneObject> emptyGO;
  Ref<FuseElementInventoryUI> element, elementConnect;  // its display, and the element placed in it

  void ShowCell(FuseElementInventoryUI& placed);
  void HideCell();
};

class FuseInventoryUI : public engine::Component {
 public:
  engine::TemplateRef element;
  Ref<engine::SceneObject> contentInventory;

  void AddItemToInventory(Item& item);
  void Clear();
  void Refresh() { Clear(); }
  void EnableOtherElements();
  void DisableOtherElements(const Item& item);  // all that differ in name or rarity

 private:
  std::vector<FuseElementInventoryUI*> ElementList() const;
};

class FuseEffectUI : public engine::Component {
 public:
  using Items = std::array<ItemData, 3>;

  std::array<Ref<engine::SceneObject>, 3> cells;  // left, middle, right
  std::array<Ref<engine::SceneObject>, 2> effects;
  Ref<engine::FadeGroup> mainCG, mainElementCG;
  std::array<Ref<engine::FadeGroup>, 4> lines;  // success, level, property, claim button
  Ref<engine::Effect> outlineEff;

  void Show(const Items& items) { Run(Play(items)); }
  void Hide();
  void Created() override;

 private:
  engine::Routine Play(Items items);
  void SetInfos(const ItemData& result);

  std::array<engine::Vec2, 3> origins;
};

class FusePopup : public BasePopupUI {
 public:
  std::array<Ref<FuseCellUI>, 3> cells;
  Ref<FuseInventoryUI> inventory;
  Ref<FuseEffectUI> effectUI;
  Ref<engine::Button> fuseBtn;
  bool NeedRefreshInventory = false;

  FuseCellUI* GetCellUI() const;  // the first empty one
  bool IsAllCellEmpty() const;
  void SetFuseBtn() { fuseBtn->SetInteractable(!GetCellUI()); }
  void FuseEvent();

  void Opened() override;
  void ClosePopup() override;
};

}  // namespace game::ships
