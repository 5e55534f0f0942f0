// The crafting screen's tab on which three equal stones are put into the slots and merged.
#pragma once

#include "game/fx/looks/colors.h"
#include "game/meta/ships/crafting/craft_parts.h"
#include "game/state/rewards/reward_kinds.h"
#include "game/ui/kit/cells/reward_cell.h"

namespace game::ships {

class MergeStoneController;

// A stone to pick, or its copy in a slot.
class MergeStoneElement : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> lock;

  void Setup(MergeStoneController& owner, RewardItem stone);
  void SetSelected() { selected = true; }
  void UpdateStone();  // shown while the player has any
  void SetLock(bool on) { lock->SetActive(on); }
  void OnPointerClick();
  void ReturnToOriStats() { ShowCountLess(0); }
  void Destroyed() override;

 private:
  void ShowCountLess(int picked);

  engine::Ref<MergeStoneController> panel;
  RewardItem rewardItem = RewardItem::none;
  bool selected = false;
};

class MergeStoneController : public engine::Component {
 public:
  engine::TemplateRef element;
  engine::Ref<engine::SceneObject> mergeStoneContent;
  std::array<engine::Ref<CraftSlotUI>, 3> slots;
  engine::Ref<engine::Label> mergeRatioTxt;
  engine::Ref<KtGrayscaleUI> grayScale;  // the merge button
  RewardItem StoneCurrent = RewardItem::none;
  engine::Ref<MergeStoneElement> StoneElementCurrent;  // where the slots' stones were taken from

  void Pick(RewardItem stone);  // fills the three slots and locks all stones
  void AddStoneToSlot();        // a copy of the current one, into the next slot
  void PutBack();
  void EmptySlots();
  void ResetAll();                                                               // also reads all counts anew
  int CraftSlotCount() const { return static_cast<int>(stonesVariant.size()); }  // stones in the slots
  int StoneCurrentIndex() const { return rewards::ConvertStoneToIndex(StoneCurrent); }
  void TurnOnAllLock(const MergeStoneElement* invoker = nullptr);  // except on the invoker
  void TurnOffAllLock();
  void UpdateMergeBtn();  // lights the merge button, and shows the odds
  void OnMergeBtnClicked();
  void StartMergeStone();

 private:
  MergeStoneElement& MakeElement(RewardItem stone, engine::SceneObject& parent);

  std::vector<engine::Ref<MergeStoneElement>> elements, stonesVariant;  // to pick from, and in the slots
};

}  // namespace game::ships
