/*
 * Fills small item views with the values callers pass in: modifier rows, set skills, set icons,
 * previews and renewal rows. Both set views colour their skills through ShowSetSkill.
 * EquipmentSetIconUI::Setup stores the piece count, which a later click turns into the detail
 * panel's two flags.
 */
#include "game/meta/ships/equipment/item_views.h"

#include "game/core/ui/ui_extension.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/item_choice.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

DESCRIBE(DecsItemSkillElementUI, decsText, gem, outline);
DESCRIBE_AS("EquipmentSetData", SkillSetItemUI::EquipmentSetData, equipmentSetName, set, icon, skill1,
            skill2);
DESCRIBE(SkillSetItemUI, headerText, skill1Text, skill2Text, icons, setDatas);
DESCRIBE(EquipmentSetIconDetailPanel, cg, skill1, skill2, iconSkill1, iconSkill2, Hide);
DESCRIBE(EquipmentSetIconUI, cg, detailPanel, typeIcons, roundIcons, showColor, hideColor, OnClick);
DESCRIBE(PreviewItemDetailUI);
DESCRIBE(EquipmentPreview, iconSprite, raritySprite, tierSprite, levelText);
DESCRIBE(RenewElementUI, fromText, toText);
DESCRIBE(RenewSuccessTextUI, elements);
DESCRIBE(PopupItemEquipmentInfo);

void DecsItemSkillElementUI::Setup(const std::string& decs, ItemRarity rarity, bool isMaxValue) {
  decsText->SetText(decs);
  // Set on each call, because SetLock may have left this row grey.
  decsText->color = {1, 1, 1};
  gem->color = EquipmentDataSOProvider::GetColorByRarity(rarity);
  outline->SetOutlineRange(isMaxValue ? 0.1f : 0);
}

void DecsItemSkillElementUI::SetLock(const std::string& decs, int lv, ItemRarity rarity, bool isMaxValue) {
  Setup(decs + " (<sprite=8>" + engine::Texts::Of("items-unlock-at", lv) + ")", rarity, isMaxValue);
  // Has to come after Setup, which turns the text white.
  decsText->color = kInactiveText;
}

// --- Sets ---

namespace {
void ShowSetSkill(Label& text, engine::Image& icon, bool isActive) {
  text.color = isActive ? kActiveText : kInactiveText;
  engine::GreyOut(*icon.object, isActive ? 0 : 1);
}
}  // namespace

void SkillSetItemUI::Setup(EquipmentSetName set, int number) {
  const auto data = std::ranges::find(setDatas, set, &EquipmentSetData::set);
  // A set without an entry in setDatas leaves the view as it was.
  if (data == setDatas.end()) return;
  headerText->SetText(engine::Format(data->equipmentSetName.Now(), number));
  const auto show = [&](Label& text, engine::Image& icon, const engine::Wording& skill, int pieces) {
    // The first skill takes two pieces, the second four. With number 3 the first is green, while
    // the second is grey and its text also names the 4 pieces it requires.
    const bool isActive = number >= pieces;
    text.SetText(skill.Now() +
                 (isActive ? "" : " (<sprite=8>" + engine::Texts::Of("items-set-requires", pieces) + ")"));
    icon.picture = data->icon;
    ShowSetSkill(text, icon, isActive);
  };
  show(*skill1Text, *icons[0], data->skill1, 2);
  show(*skill2Text, *icons[1], data->skill2, 4);
}

void EquipmentSetIconDetailPanel::Setup(bool skill1Active, bool skill2Active) {
  ShowSetSkill(*skill1, *iconSkill1, skill1Active);
  ShowSetSkill(*skill2, *iconSkill2, skill2Active);
  UIExtension::ShowCanvas(cg.Get());
}

void EquipmentSetIconDetailPanel::Hide() { UIExtension::HideCanvas(cg.Get(), 0.2f, 0, true); }

void EquipmentSetIconUI::Setup(const std::vector<ItemType>& types) {
  setNumber = static_cast<int>(types.size());
  for (int i = 0; i < std::ssize(typeIcons); ++i) {
    // Type icons light by which types are worn, round icons by how many: two worn types light
    // their own two type icons, but the first two round ones.
    typeIcons[i]->color = std::ranges::count(types, kWornTypes[i]) ? showColor : hideColor;
    roundIcons[i]->color = i < setNumber ? showColor : hideColor;
  }
  types.empty() ? UIExtension::HideCanvas(cg.Get()) : UIExtension::ShowCanvas(cg.Get());
}

// --- Previews and results ---

void PreviewItemDetailUI::Created() {
  // The item is read at the click, not here, so SetInfo may run before or after Created.
  Get<engine::Button>()->onClick.Add(
      this, [this] { CanvasPopup::instance()->Show("ShowItemDetailPopup", ItemChoice{item}); });
}

void EquipmentPreview::Setup(const engine::PictureRef& icon, ItemRarity rarity, ItemTier tier, int level) {
  iconSprite->picture = icon;
  raritySprite->picture = EquipmentDataSOProvider::GetRaritySprite(rarity);
  tierSprite->picture = EquipmentDataSOProvider::GetFrameSprite(tier);
  levelText->SetText(engine::Wording::Key("gear-cell-level", level));
}

void RenewSuccessTextUI::Setup(size_t renewedModifiers) {
  // Rows are only switched off, so they must be active beforehand. With five rows and three
  // renewed modifiers, indexes 3 and 4 go; a count at or above the number of rows hides none.
  for (size_t i = renewedModifiers; i < elements.size(); ++i) elements[i]->object->SetActive(false);
}

}  // namespace game::ships
