// A wing's cell, the slot beside the ship and the list of free wings.
#include "game/meta/ships/wings/item_wing.h"

#include "engine/object/world.h"
#include "engine/skeleton/skeleton.h"
#include "game/meta/ships/scene/kt_upgrade_scene.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/meta/ships/scene/upgrade_ui_controller.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

DESCRIBE(ItemWing, OnBtnClick);

// Stores the wing's state first and draws from it afterwards. GetSO looks the wing up by
// `wingType` and follows the pointer unchecked, so the type must be set before it and must have
// data.
void ItemWing::Setup(WingType type, bool anim) {
  using namespace EquipmentDataSOProvider;
  wingType = type;
  lv = WingManager::GetWingLevel(type);
  timeUseWing = WingManager::GetTimeUseWing(type);
  // Level 1 is Mythical and each level moves one rarity up, so level 3 lies two places after it.
  // This needs the rarities to be consecutive in the enum.
  rarity = static_cast<ItemRarity>(static_cast<int>(ItemRarity::Mythical) + lv - 1);

  const WingSO& so = GetSO();
  const kit::View parts(object);
  for (const auto& [name, picture] : {std::pair("Background", GetRaritySprite(rarity)),
                                      {"Icon", so.wingSpriteIcon},
                                      {"Frame", GetFrameSprite(so.itemTier)},
                                      {"Tier", GetTierSprite(so.itemTier)},
                                      {"Type", GetItemIconTypeSprite(ItemType::Wing)}})
    parts.Get<engine::Image>(name).picture = picture;
  parts.Show("Tier", so.itemTier != ItemTier::TierA);
  parts.SetText("Level", engine::Wording::Key("gear-cell-level", engine::Format("<size=24>{0}", lv)));
  parts.Show("Model", anim);
  // Without `anim` the hidden model keeps the skeleton it had.
  if (anim) parts.Get<engine::Skeleton>("Model").SetSkeleton(so.wingSkeleton);
}

void ItemWing::SetBgLevel(bool show) { kit::View(object).Show("LevelPlate", show); }

void ItemWing::OnBtnClick() {
  CanvasPopup::instance()->Show("ShowWingDetailPopUp", WingChoice{static_cast<int>(wingType)});
}

class WingCellUI : public FollowsShownShip {
 public:
  // Raises the inventory button's click first, as if the player had touched it, and then tells the
  // controller that a wing cell was the cause.
  void OnClick() {
    KtUpgradeScene::Instance()->inventoryBtn->onClick.Raise();
    UpgradeUIController::Instance()->OnWingCellClick();
  }

 protected:
  // Exactly one of Cover, Empty and Wing is shown: Cover for a ship not owned, otherwise one of
  // the other two. WingBase stands for no wing.
  void Show(ShipIndex ship) override {
    const kit::View parts(object);
    const WingType wing = WingManager::GetWingUsingOnShip(ship);
    const bool isOwned = ShipDataManager::GetShipUnlock(ship), isEmpty = wing == WingType::WingBase;
    parts.Show("Cover", !isOwned);
    parts.Show("Empty", isOwned && isEmpty);
    parts.Show("Wing", isOwned && !isEmpty);
    // The badge calls for attention only when the slot is empty and there is a free wing to fill
    // it.
    parts.Get<kit::Badge>("Badge").Show(isOwned && isEmpty && !WingManager::GetListWingNotUsing().empty());
    if (!isEmpty) parts.Get<ItemWing>("Wing").Setup(wing, false);
  }
};
DESCRIBE(WingCellUI, OnClick);

// Hidden while the player owns no wing.
class WingInventoryController : public FollowsShownShip {
 public:
  engine::Ref<engine::SceneObject> cells;
  engine::TemplateRef wingItem;

  void Start() override {
    if (!WingManager::GetListWingOwned().empty()) return;
    object->SetActive(false);
    // The size is rebuilt after the list is hidden, so that the layout can take its absence into
    // account.
    UpgradeUIController::Instance()->RebuildSize();
  }

 protected:
  // Cells are made once for each type and then reused. The map gives an empty reference for a type
  // seen for the first time, which is the sign to clone the template.
  void Show(ShipIndex) override {
    const WingManager::Wings free = WingManager::GetListWingNotUsing();
    for (const WingType type : engine::AllValues<WingType>()) {
      engine::Ref<ItemWing>& cell = wingTypes[type];
      if (!cell) {
        cell = engine::Clone(*wingItem, {.parent = cells.Get()}).Get<ItemWing>();
        cell->object->name = engine::NameOf(type);
      }
      cell->Setup(type, false);
      // A wing in use keeps its cell, only hidden, so taking the wing off needs no new one.
      cell->object->SetActive(std::ranges::count(free, type) > 0);
    }
  }

 private:
  std::map<WingType, engine::Ref<ItemWing>> wingTypes;
};
DESCRIBE(WingInventoryController, cells, wingItem);

}  // namespace game::ships
