// The cells of single things: a piece of ship equipment and a drone's part. A touch opens its description.
//
//   row.Get<EquipmentUiInfo>("Item").Setup(item->data);        "kit/item_cell"
//   row.Get<UIItemRewardDrone>("Part").SetIcon(drone, part);   "kit/drone_part_cell"
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "game/ui/kit/dialogs/rewards_shown.h"

namespace game::kit {

class EquipmentUiInfo : public engine::Component {
 public:
  engine::Ref<engine::Image> outlineBG;  // the glow behind it, in the rarity's color
  engine::Ref<engine::Image> bg, mainImg, frame, tier, icon;

  static EquipmentUiInfo& Make(engine::SceneObject& parent, const ships::ItemData& item);

  void Setup(const ships::ItemData& item);
  void HideAlpha();  // only its shadow is seen
  void ShowAlpha(float time);
  void SetScale(float scale) { object->SetScale(scale); }
  engine::FadeGroup& GetCG() const { return *Get<engine::FadeGroup>(); }

  void OpenPreview();

 private:
  std::optional<ships::ItemData> data;
};

class UIItemRewardDrone : public engine::Component {
 public:
  engine::Ref<engine::Image> imageGlow, imageIcon;
  RewardItem rewardItemType = RewardItem::DronePart;

  static UIItemRewardDrone& Make(engine::SceneObject& parent, DronePartChoice part);

  void SetIcon(int droneIndex, int partIndex);  // empty for a part that does not exist
  void OpenPopupItemDescription();

 private:
  DronePartChoice part;
};

}  // namespace game::kit
