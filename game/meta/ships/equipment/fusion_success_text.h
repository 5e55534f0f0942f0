// What a fusion or a renewal has made, line by line: "hangar/items/fusion_success". A touch or the back key
// closes it.
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/label.h"
#include "game/app/back_system.h"
#include "game/state/ships/equipment/item.h"

namespace game::ships {

class FusionSuccessText : public engine::Component, public Closable {
 public:
  engine::Ref<engine::FadeGroup> cg, maxLvCG, infoCG, modifierCG;
  engine::Ref<engine::SceneObject> fusionGO, closeText;
  engine::Ref<engine::Label> itemNameText, itemRarityText, maxLvText, infoText, infoBaseText, modifierText;
  bool blockClose = false;
  engine::Event<> onClosed;

  void FusionSuccessShow(const ItemData& newItem, const ItemData& oldItem) {
    Keep(RevealFusion(newItem, oldItem));
  }
  void RenewSuccessShow(const ItemData& newItem) { Keep(RevealRenewal(newItem)); }
  void Dismiss();

  bool CanClose() const override { return !blockClose; }
  void Close(ClosedBy) override { Dismiss(); }

 private:
  engine::Routine RevealFusion(ItemData newItem, ItemData oldItem);
  engine::Routine RevealRenewal(ItemData newItem);
  void ShowName(const ItemData& item);
  void AllowClose();
};

}  // namespace game::ships
