/*
 * Three separate parts for the crafting screen to drive. A slot ties an item to its selection in
 * the grid: filling selects it, emptying unselects it, and both raise onChanged last, so listeners
 * see the new state. The drop-down flips a tick and passes its new state to the action of the same
 * index. The glow animator sweeps one material number and returns the seconds it takes, for
 * routines to wait on.
 */
#include "game/meta/ships/crafting/craft_parts.h"

#include "engine/draw/properties.h"
#include "game/core/ui/ui_extension.h"
#include "game/meta/ships/equipment/inventory_ui.h"
#include "game/state/ships/equipment/catalog.h"

namespace game::ships {

DESCRIBE(CraftSlotUI, element, fillEff, lightSuccessEff, lightEffs, OnClick);
DESCRIBE(KtDropdown, selectionCG, selectedGOs, arrow, SetSelectionCG, SetSelected);
DESCRIBE(KtTriggerShaderParams::ShaderData, Name, Duration, Range, EaseTransfer);
DESCRIBE(KtTriggerShaderParams, target, datas);

// --- Slot ---

void CraftSlotUI::Fill(Item& item) {
  itemConnect = &item;
  InventoryUI::Instance()->SetSelected(item, true);
  element->Setup(&item);
  element->object->SetActive(true);
  Punch();
  onChanged.Raise();
}

void CraftSlotUI::Fill(SceneObject& stone, float scale) {
  // A stone leaves itemConnect and element alone and raises no event, so CanFill and the count of
  // filled slots don't notice it.
  stone.Get<Frame>()->SetSize({150, 150});
  stone.SetScale(scale);
  Punch();
}

void CraftSlotUI::Punch() {
  engine::Tween(object).PunchScale(0.25f, 0.2f, 7, 1).OnEnd(this, [this] { fillEff->Play(); });
}

void CraftSlotUI::SetEmpty() {
  // Must come before itemConnect is cleared. The Ref may already be empty if the item has
  // vanished.
  if (itemConnect) InventoryUI::Instance()->SetSelected(*itemConnect, false);
  itemConnect = {};
  element->Setup(nullptr);
  SetLightSuccessEffect(false);
  onChanged.Raise();
}

void CraftSlotUI::ShowEffectByLevel(int level) { lightEffs.at(level)->Play(); }

void CraftSlotUI::SetLightSuccessEffect(bool isShow, ItemRarity rarity) {
  if (!isShow) return lightSuccessEff->Clear();
  lightSuccessEff->SetColor(EquipmentDataSOProvider::GetColorByRarity(rarity));
  lightSuccessEff->Play();
}

void CraftSlotUI::TurnOffAllLightEffect() {
  for (const auto& light : lightEffs) light->Stop();
}
void CraftSlotUI::HideAllLightEffect() {
  for (const auto& light : lightEffs) light->Clear();
}

// --- Drop-down ---

void KtDropdown::ShowOptions(bool show) {
  isShowSelectionCG = show;
  show ? UIExtension::ShowCanvas(selectionCG.Get()) : UIExtension::HideCanvas(selectionCG.Get());
  arrow->SetScale(engine::Vec3{1, show ? 1.f : -1.f, 1});
}

void KtDropdown::Clear() {
  ShowOptions(false);
  for (const auto& tick : selectedGOs) tick->SetActive(false);
}

void KtDropdown::SetSelected(int index) {
  SceneObject& tick = *selectedGOs.at(index);
  tick.SetActive(!tick.IsActive());
  // There may be fewer actions than ticks; a tick without one just flips.
  if (index < std::ssize(SelectionActions)) SelectionActions[index](tick.IsActive());
}

// --- Glow ---

void KtTriggerShaderParams::SetValue(float value, float time) {
  if (target)
    engine::Tween(target).To(engine::MaterialFloat(datas.Name), value, time).Ease(datas.EaseTransfer);
}

float KtTriggerShaderParams::Sweep(float from, float to, float time) {
  if (target) {
    // An earlier tween would go on writing the same number against the new sweep. SetValue by
    // itself doesn't stop one.
    engine::TweensOf(*target).End();
    target->own.Set(datas.Name, from);
  }
  SetValue(to, time);
  // Returned even without a target, so a waiting routine keeps its pace.
  return time;
}

}  // namespace game::ships
