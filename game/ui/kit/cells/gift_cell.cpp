/*
 * Fills the chapter mode's reward cells and opens their bubbles. The Setup methods look up a
 * description and a border for their kind of gift and pass them to SetupCommon, which writes both
 * the cell and its bubble's texts. ChestInfoBase fills its bubble with small ItemInfoBase cells
 * instead. All owners listen to one shared event, through which a touched cell closes the others'
 * bubbles.
 */
#include "game/ui/kit/cells/gift_cell.h"

#include "engine/asset/config.h"
#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "game/core/ui/ui_extension.h"
#include "game/state/rewards/reward_templates.h"
#include "game/state/ships/materials.h"
#include "game/ui/popups/global_ui.h"

namespace game::kit {

using rewards::EItemRarity;
using rewards::GetBorderRarity;
using ships::BrinCAMManager;

void BubbleOwner::Created() { PopUpInfoManager::ClearAllBubble().Add(this, &BubbleOwner::ClearBubble); }

void BubbleOwner::OnPointerClick() {
  // Closes this cell's own bubble too, so it has to come before the bubble is activated.
  PopUpInfoManager::ClearAllBubble().Raise();
  bubble->SetActive(true);
  // Full size is needed for measuring, as an earlier opening may have left the bubble in the
  // middle of its growth.
  bubble->SetScale(1);

  // Its tail stays on the cell; its body keeps off the screen's sides.
  constexpr float kMargin = 0.1f;
  Frame& body = *bubble->Find("Body")->Get<Frame>();
  // Takes back the shift of the last opening, so that the overhang is measured from the centered
  // place.
  body.SetAnchoredPosition({0, body.AnchoredPosition().y});
  const engine::Rect area = body.WorldArea();
  const float left = engine::OnPlaneOf(*object, {}).x + kMargin;
  const float right = engine::OnPlaneOf(*object, engine::Vec2(engine::Screen::Get().Width(), 0)).x - kMargin;
  // Positive moves right, negative left, and 0 means that the body fits. If its left side is at
  // -5.2 and the limit at -4.9, the shift is 0.3.
  const float shift = std::max(0.f, left - area.x) - std::max(0.f, area.Max().x - right);
  // The shift is in world units, the anchored position in the frame's own. A body 300 wide that
  // covers 3 world units turns 0.3 into 30.
  body.SetAnchoredPosition({shift * body.Width() / (area.Max().x - area.x), body.AnchoredPosition().y});

  // Only now made small, after measuring. Real time lets it grow even while game time stands
  // still.
  bubble->SetScale(0.6f);
  engine::Tween(bubble).ScaleTo(1, 0.15f).Ease(engine::Ease::OutBack).InRealTime();
}

DESCRIBE(BubbleOwner, bubble, OnPointerClick);

void InfoBubble::Set(const engine::Wording& toName, const engine::Wording& toDescription) const {
  name->SetText(toName);
  description->SetText(toDescription);
}

ItemInfoBase& ItemInfoBase::Make(SceneObject& parent, const rewards::GiftData& gift) {
  SceneObject& cell = Clone(*engine::Config<rewards::NewAddressable>().itemBase, {.parent = &parent});
  cell.name = "Gift" + std::to_string(cell.Index());
  cell.Get<ItemInfoBase>()->Setup(gift);
  return *cell.Get<ItemInfoBase>();
}

void ItemInfoBase::Setup(const rewards::GiftData& gift) {
  type = gift.giftType;
  const rewards::SO_ItemInfo* about = BrinCAMManager::GetItemInfo(gift);
  // A gift without a description, such as gear, hides the picture and clears the count. The border
  // and the bubble's texts are not touched.
  if (!about) {
    icon->object->SetActive(false);
    valueTxt->SetText("");
    return engine::LogError(Describe() + " can't show a piece of gear");
  }
  const bool isCurrency = type == rewards::GiftType::Currency;
  // The description's own background goes before the rarity's border. Gold is the one gift written
  // without an x.
  SetupCommon(*about, about->overrideBgSprite ? about->bgSprite : GetBorderRarity(about->rarity),
              isCurrency ? gift.currencyNum : gift.materialNum,
              !isCurrency || gift.currencyType != rewards::CurrencyType::Gold);
}

void ItemInfoBase::SetupForRecipe(rewards::EItemType kind, int num) {
  SetupCommon(BrinCAMManager::GetRecipeInfo(kind), GetBorderRarity(EItemRarity::Common), num);
}

void ItemInfoBase::SetupForKey(rewards::ChestRarity kind, int num) {
  const char* border = kind == rewards::ChestRarity::MythKey ? "tap-item-violet 1" : "tap-item-blue 2";
  SetupCommon(BrinCAMManager::GetChestKeyInfo(kind), rewards::GetBorder(border), num);
}

void ItemInfoBase::SetupForOtherMaterial(rewards::OtherMaterial kind, int num) {
  const rewards::SO_ItemInfo& about = BrinCAMManager::GetOtherMaterialInfo(kind);
  SetupCommon(about, GetBorderRarity(about.rarity), num);
}

void ItemInfoBase::SetupForCurrency(rewards::CurrencyType kind, int num) {
  SetupCommon(BrinCAMManager::GetCurrencyInfo(kind), GetBorderRarity(EItemRarity::Common), num,
              kind != rewards::CurrencyType::Gold);
}

void ItemInfoBase::SetupCommon(const rewards::SO_ItemInfo& about, const engine::PictureRef& border, int num,
                               bool x) {
  info.Set(about.name, about.description);
  icon->picture = about.icon;
  // A reused cell may have had its picture hidden by a gift without a description.
  icon->object->SetActive(true);
  borderImg->picture = border;
  valueTxt->SetText(ConvertNumToString(num, x));
}

void ItemInfoBase::Show() { UIExtension::ShowImmedialyCanvas(Get<FadeGroup>()); }
void ItemInfoBase::Hide() { UIExtension::HideImmedialyCanvas(Get<FadeGroup>()); }

DESCRIBE(InfoBubble, name, description);
DESCRIBE(ItemInfoBase, valueTxt, icon, borderImg, info);

void ChestInfoBase::Setting(std::span<const rewards::GiftData> gifts) {
  // Goes through a copy of the list, since destroying children may change the original during the
  // loop.
  for (SceneObject* old : std::vector(bubbleRewardTransform->Children())) Destroy(*old);
  for (const rewards::GiftData& gift : gifts)
    ItemInfoBase::Make(*bubbleRewardTransform, gift).SetScale(childScale);
}

DESCRIBE(ChestInfoBase, bubbleRewardTransform, childScale);

}  // namespace game::kit
