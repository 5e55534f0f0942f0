// Small views around an item: a modifier's row, what a set gives, and previews.
#pragma once

#include "engine/draw/sprite.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/fx/looks/colors.h"
#include "game/state/ships/equipment/item.h"
#include "game/ui/popups/base_popup.h"

namespace game::ships {

inline constexpr engine::Color kInactiveText{0.5f, 0.5f, 0.5f}, kActiveText{0, 1, 0};

// One modifier in the item's details. The best possible roll is outlined.
class DecsItemSkillElementUI : public engine::Component {
 public:
  engine::Ref<engine::Label> decsText;
  engine::Ref<engine::Image> gem;
  engine::Ref<KtOutlineText> outline;

  void Setup(const std::string& decs, ItemRarity rarity, bool isMaxValue);
  void SetLock(const std::string& decs, int lv, ItemRarity rarity, bool isMaxValue);
};

// A set's two skills, and whether the worn pieces give them.
class SkillSetItemUI : public engine::Component {
 public:
  struct EquipmentSetData {
    engine::Wording equipmentSetName;  // {0}: the pieces worn
    EquipmentSetName set = EquipmentSetName::None;
    engine::PictureRef icon;
    engine::Wording skill1, skill2;
  };
  engine::Ref<engine::Label> headerText, skill1Text, skill2Text;
  std::array<engine::Ref<engine::Image>, 2> icons;  // by skill
  std::vector<EquipmentSetData> setDatas;

  void Setup(EquipmentSetName set, int number);
};

class EquipmentSetIconDetailPanel : public engine::Component {
 public:
  engine::Ref<engine::FadeGroup> cg;
  engine::Ref<engine::Label> skill1, skill2;
  engine::Ref<engine::Image> iconSkill1, iconSkill2;

  void Setup(bool skill1Active, bool skill2Active);
  void Hide();
};

// Beside the slots: which pieces of the set the ship wears. Unseen while it wears none.
class EquipmentSetIconUI : public engine::Component {
 public:
  engine::Ref<engine::FadeGroup> cg;
  engine::Ref<EquipmentSetIconDetailPanel> detailPanel;
  std::array<engine::Ref<engine::Image>, 4> typeIcons, roundIcons;  // the former as kWornTypes
  engine::Color showColor, hideColor;
  int setNumber = 0;

  void Setup(const std::vector<ItemType>& types);
  void OnClick() { detailPanel->Setup(setNumber > 1, setNumber == 4); }
};

// On an offer's button: a touch shows the item that is for sale.
class PreviewItemDetailUI : public engine::Component {
 public:
  void SetInfo(ItemType type, ItemName name, ItemRarity rarity, ItemTier tier, std::vector<ModRawData> mods) {
    item = {.name = name, .type = type, .rarity = rarity, .tier = tier, .modifiers = std::move(mods)};
  }
  void Created() override;

 private:
  ItemData item;
};

// An item's picture in the world, outside any canvas.
class EquipmentPreview : public engine::Component {
 public:
  engine::Ref<engine::Sprite> iconSprite, raritySprite, tierSprite;
  engine::Ref<engine::Label> levelText;

  void Setup(const engine::PictureRef& icon, ItemRarity rarity, ItemTier tier, int level);
};

class RenewElementUI : public engine::Component {
 public:
  engine::Ref<engine::Label> fromText, toText;

  void Setup(const std::string& from, const std::string& to) { fromText->SetText(from), toText->SetText(to); }
};

class RenewSuccessTextUI : public engine::Component {
 public:
  std::vector<engine::Ref<RenewElementUI>> elements;

  void Setup(size_t renewedModifiers);  // hides the rows beyond them
};

// An information sheet.
class PopupItemEquipmentInfo : public BasePopupUI {};

}  // namespace game::ships
