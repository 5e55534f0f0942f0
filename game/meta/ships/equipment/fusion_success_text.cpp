/*
 * Reveals the result in timed steps and refuses to close before the last one. ShowName sets
 * blockClose and enters the back stack, AllowClose lifts the block, and Dismiss hides everything,
 * leaves the back stack and raises onClosed.
 */
#include "game/meta/ships/equipment/fusion_success_text.h"

#include "game/core/ui/ui_extension.h"
#include "game/meta/ships/equipment/item_words.h"
#include "game/state/ships/equipment/catalog.h"

namespace game::ships {

DESCRIBE(FusionSuccessText, cg, maxLvCG, infoCG, modifierCG, fusionGO, closeText, itemNameText,
         itemRarityText, maxLvText, infoText, infoBaseText, modifierText, onClosed, Dismiss);

namespace {
void RevealLine(FadeGroup& line) {
  UIExtension::ShowCanvas(&line);
  engine::Tween(line.object).PunchScale(1.15f, 0.25f, 10, 1);
}
std::string RiseText(int from, int to) { return engine::Format("{0} <sprite=6> <color=green>{1}", from, to); }
}  // namespace

void FusionSuccessText::ShowName(const ItemData& item) {
  blockClose = true;
  BackSystem::Instance()->Push(*this);
  UIExtension::ShowCanvas(cg.Get());
  fusionGO->SetActive(true);
  itemNameText->SetText(NameWord(item.name));
  itemRarityText->SetText(RarityWord(item.rarity));
  itemNameText->color = itemRarityText->color = EquipmentDataSOProvider::GetColorByRarity(item.rarity);
}

void FusionSuccessText::AllowClose() {
  closeText->SetActive(true);
  blockClose = false;
}

// Both items are taken by value, since the routine outlives the call that passed them by
// reference.
engine::Routine FusionSuccessText::RevealFusion(ItemData newItem, ItemData oldItem) {
  using namespace EquipmentDataSOProvider;
  ShowName(newItem);
  co_await engine::Seconds(0.5f);
  maxLvText->SetText(RiseText(GetMaxLevelItem(oldItem.rarity), GetMaxLevelItem(newItem.rarity)));
  RevealLine(*maxLvCG);
  co_await engine::Seconds(0.4f);
  // Without a design the line of stats is left out, and the rest goes on.
  if (const ItemSO* so = GetItemSOByName(newItem.name)) {
    infoBaseText->SetText(so->GetInfoBaseStr());
    infoText->SetText(
        RiseText(so->GetBaseValueByData(oldItem, 0).value, so->GetBaseValueByData(newItem, 0).value));
    RevealLine(*infoCG);
  }
  // Only the last modifier is shown. An item without modifiers skips the line and its wait.
  if (!newItem.modifiers.empty()) {
    co_await engine::Seconds(0.4f);
    modifierText->SetText(SetDecsString(newItem.modifiers.back()));
    RevealLine(*modifierCG);
  }
  co_await engine::Seconds(0.5f);
  AllowClose();
}

engine::Routine FusionSuccessText::RevealRenewal(ItemData newItem) {
  co_await engine::NextTick();
  ShowName(newItem);
  co_await engine::Seconds(1);
  AllowClose();
}

void FusionSuccessText::Dismiss() {
  // A touch gets here without asking CanClose, so the block is tested here too.
  if (blockClose) return;
  BackSystem::Remove(*this);
  fusionGO->SetActive(false);
  for (const auto& group : {maxLvCG, infoCG, modifierCG, cg}) UIExtension::HideCanvas(group.Get());
  closeText->SetActive(false);
  // Raised last, so a listener finds the panel already reset.
  onClosed.Raise();
}

}  // namespace game::ships
