/*
 * Lets the player pick a stone, fills the craft slots with copies of it and trades them for a
 * merge result. A click on a listed stone fills the slots and locks the list; a click on a copy
 * empties them and unlocks it. Nothing is spent until the merge button is pressed, so until then
 * only the labels pretend that stones are gone. The vector of copies is the shared state: its size
 * is the number of filled slots, the next free slot and the test for the button.
 */
#include "game/meta/ships/materials/merge_stone_controller.h"

#include "game/data/currency/currency_data.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/net/login/login.h"
#include "game/state/ships/stone_merge.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

DESCRIBE(MergeStoneElement, lock, OnPointerClick);
DESCRIBE(MergeStoneController, element, mergeStoneContent, slots, mergeRatioTxt, grayScale,
         OnMergeBtnClicked);

void MergeStoneElement::Setup(MergeStoneController& owner, RewardItem stone) {
  panel = &owner;
  rewardItem = stone;
  object->name = engine::NameOf(stone);
  Get<kit::ItemInfoIcon>()->SetKind(stone);
  Get<kit::ItemInfoIcon>()->labelNum->SetText("");
}

void MergeStoneElement::UpdateStone() {
  const int count = CurrencyDataSystem::GetCurrency(rewardItem);
  object->SetActive(count > 0);
  Get<kit::ItemInfoIcon>()->ShowNum(rewardItem, true, count);
}

void MergeStoneElement::OnPointerClick() {
  // Comes before the lock test, since a copy in a slot must answer even while the list is locked.
  if (selected) return panel->PutBack();
  if (lock->IsActive()) return;
  if (CurrencyDataSystem::GetCurrency(rewardItem) < kStonesToMerge)
    return ToastManager::Refuse(engine::Texts::Of("craft-few-stones"));
  ShowCountLess(kStonesToMerge);
  panel->StoneElementCurrent = this;
  panel->Pick(rewardItem);
}

// Changes the label alone. With 5 stones held, a pick of 3 shows 2, and a call with 0 shows 5
// again.
void MergeStoneElement::ShowCountLess(int picked) {
  const int left = CurrencyDataSystem::GetCurrency(rewardItem) - picked;
  Get<kit::ItemInfoIcon>()->labelNum->SetText(engine::Format("{0:N0}", left));
}

void MergeStoneElement::Destroyed() {
  engine::LogInfo("Destroy ME: " + Describe());
  if (const auto scene = UpgradeSceneController::Instance()) scene->OnChangeMaterialSuccess.Raise();
}

MergeStoneElement& MergeStoneController::MakeElement(RewardItem stone, engine::SceneObject& parent) {
  MergeStoneElement& made = *Clone(*element, {.parent = &parent}).Get<MergeStoneElement>();
  made.Setup(*this, stone);
  return made;
}

void MergeStoneController::Pick(RewardItem stone) {
  // Must be set before the loop, because each added copy is made from it.
  StoneCurrent = stone;
  while (CraftSlotCount() < kStonesToMerge) AddStoneToSlot();
  TurnOnAllLock();
}

void MergeStoneController::AddStoneToSlot() {
  CraftSlotUI& slot = *slots.at(CraftSlotCount());
  MergeStoneElement& copy = MakeElement(StoneCurrent, *slot.object);
  copy.SetSelected();
  // The copy is not yet in the vector, so the count is still this slot's index: 0 for the first,
  // which gets 1.2, then 1 and 2.
  slot.Fill(*copy.object, CraftSlotCount() == 0 ? 1.2f : 1);
  stonesVariant.push_back(&copy);
  UpdateMergeBtn();
}

void MergeStoneController::TurnOnAllLock(const MergeStoneElement* invoker) {
  for (const auto& one : elements) {
    if (one.Get() != invoker) one->SetLock(true);
  }
}
void MergeStoneController::TurnOffAllLock() {
  for (const auto& one : elements) one->SetLock(false);
}

void MergeStoneController::PutBack() {
  // Kept aside because EmptySlots clears the field, and the label is put right after that.
  const engine::Ref<MergeStoneElement> picked = StoneElementCurrent;
  EmptySlots();
  if (picked) picked->ReturnToOriStats();
}

void MergeStoneController::ResetAll() {
  if (elements.empty()) {
    for (int stone = static_cast<int>(RewardItem::Stone1); stone < static_cast<int>(RewardItem::Stone8);
         ++stone)
      elements.push_back(&MakeElement(static_cast<RewardItem>(stone), *mergeStoneContent));
  }
  EmptySlots();
  for (const auto& one : elements) one->UpdateStone();
}

void MergeStoneController::EmptySlots() {
  // The vector is emptied before the copies are destroyed, so the slot count is already 0 when the
  // button is updated below.
  for (const auto& copy : std::exchange(stonesVariant, {})) Destroy(*copy->object);
  StoneCurrent = RewardItem::none;
  StoneElementCurrent = {};
  TurnOffAllLock();
  UpdateMergeBtn();
}

void MergeStoneController::UpdateMergeBtn() {
  std::string odds;
  if (const MergeStoneRatio* ratio = MergeStoneRatio::Of(StoneCurrent)) {
    // Raised before each use, so the first percentage stands beside the sprite one above the
    // picked stone's number, the second beside the next.
    int sprite = static_cast<int>(StoneCurrent);
    for (const int percent : ratio->Ratio)
      odds += (odds.empty() ? "" : "\t") +
              engine::Format("<sprite={0}> {1}", ++sprite, engine::Texts::Of("percent", percent));
  }
  mergeRatioTxt->SetText(odds);
  grayScale->SetValue(CraftSlotCount() < kStonesToMerge ? 1 : 0);
}

void MergeStoneController::OnMergeBtnClicked() {
  if (!RequireOnline()) return;
  if (CraftSlotCount() >= kStonesToMerge) StartMergeStone();
}

void MergeStoneController::StartMergeStone() {
  // Read before ResetAll, which sets the current stone to none. Without a result the slots are
  // still emptied, but no claim is shown.
  const std::optional<RewardItem> result = MergeStones(StoneCurrent);
  UpgradeSceneController::Instance()->OnChangeMaterialSuccess.Raise();
  ResetAll();
  if (result) kit::ClaimFlow::Show({engine::Wording::Key("craft-merged"), {{*result, 1}}});
}

}  // namespace game::ships
