/*
 * Fills the cells for ship equipment and drone parts, and opens their descriptions. Make clones a
 * template under the parent and fills it through Setup or SetIcon. These also keep the item or the
 * part's indices, which the touch later hands to the popup.
 */
#include "game/ui/kit/cells/item_cell.h"

#include "engine/ui/properties.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/item_choice.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::kit {

using engine::Color;
using engine::SceneObject;

EquipmentUiInfo& EquipmentUiInfo::Make(SceneObject& parent, const ships::ItemData& item) {
  SceneObject& cell = Clone(*engine::TemplateRef("kit/item_cell"), {.parent = &parent});
  cell.name = engine::NameOf(item.name);
  cell.Get<EquipmentUiInfo>()->Setup(item);
  return *cell.Get<EquipmentUiInfo>();
}

void EquipmentUiInfo::Setup(const ships::ItemData& item) {
  using namespace ships::EquipmentDataSOProvider;
  bg->picture = GetRaritySprite(item.rarity);
  mainImg->picture = GetIconItemByName(item.name);
  frame->picture = GetFrameSprite(item.tier);
  tier->picture = GetTierSprite(item.tier);
  icon->picture = GetItemIconTypeSprite(item.type);
  outlineBG->color = GetColorByRarity(item.rarity);
  // The cell keeps a copy of its own, so OpenPreview does not depend on the caller's item.
  data = item;
}

// Black at half opacity leaves the item's outline as a shadow, while the type icon vanishes.
// ShowAlpha brings both back.
void EquipmentUiInfo::HideAlpha() {
  icon->color = {0, 0, 0, 0};
  mainImg->color = {0, 0, 0, 0.5f};
}

// White tints nothing, so the pictures return to their own colors. Real time keeps the fade
// running while the game is paused.
void EquipmentUiInfo::ShowAlpha(float time) {
  for (const engine::Ref<engine::Image>& image : {icon, mainImg})
    engine::Tween(image)
        .To(engine::kSpriteColor, Color{1, 1, 1}, time)
        .Ease(engine::Ease::Linear)
        .InRealTime();
  object->SetActive(true);
}

void EquipmentUiInfo::OpenPreview() {
  // Before the first Setup there is no item, and a touch does nothing.
  if (data) CanvasPopup::instance()->Show("ShowItemDetailPopup", ships::ItemChoice{*data});
}

DESCRIBE(EquipmentUiInfo, outlineBG, bg, mainImg, frame, tier, icon, OpenPreview);

// --- Drone part ---

UIItemRewardDrone& UIItemRewardDrone::Make(SceneObject& parent, DronePartChoice part) {
  SceneObject& cell = Clone(*engine::TemplateRef("kit/drone_part_cell"), {.parent = &parent});
  cell.name = "DronePart";
  cell.Get<UIItemRewardDrone>()->SetIcon(part.droneIndex, part.partIndex);
  return *cell.Get<UIItemRewardDrone>();
}

void UIItemRewardDrone::SetIcon(int droneIndex, int partIndex) {
  part = {droneIndex, partIndex};
  const drones::SOPlayerDrone* drone =
      drones::PlayerDroneDataManager::Instance()->GetDroneProfile(droneIndex);
  // The drone is tested first, as its part count can't be read through null. With 4 parts, indices
  // 0 to 3 exist.
  const bool exists = drone && partIndex >= 0 && partIndex < drone->NUM_PARTS;
  imageIcon->picture = exists ? drone->parts[partIndex] : engine::PictureRef();
  // An empty picture is made fully transparent, so that no blank square shows. The glow depends on
  // the drone alone: it keeps the theme's color even if the part does not exist.
  imageIcon->color = {1, 1, 1, exists ? 1.f : 0.f};
  imageGlow->color = drone ? drone->colorTheme : Color{1, 1, 1};
}

void UIItemRewardDrone::OpenPopupItemDescription() {
  CanvasPopup::instance()->Show("ShowDialogItemInfoDronePart", ItemInfoChoice{RewardItem::DronePart, part});
}

DESCRIBE(UIItemRewardDrone, imageGlow, imageIcon, rewardItemType, OpenPopupItemDescription);

}  // namespace game::kit
