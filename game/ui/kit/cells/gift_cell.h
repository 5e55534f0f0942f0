// The chapter mode's reward cells, which tell about themselves in a bubble. Any touch closes all bubbles.
//
//   row.Get<ItemInfoBase>("Gift").Setup(gift);       "kit/gift_cell"
//   row.Get<ChestInfoBase>("Chest").Setting(gifts);  "kit/gift_chest"
#pragma once

#include <span>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/state/rewards/reward_looks.h"

namespace game::kit {

// Shows its bubble above itself when it is touched.
class BubbleOwner : public engine::Component, public engine::Touchable {
 public:
  engine::Ref<engine::SceneObject> bubble;  // a "kit/parts/bubble"

  void OnPointerClick();
  void ClearBubble() { bubble->SetActive(false); }

  void Created() override;
  bool TakesPress() override { return true; }
  void Clicked(const engine::Touch&) override { OnPointerClick(); }
};

struct InfoBubble {
  engine::Ref<engine::Label> name, description;
  void Set(const engine::Wording& toName, const engine::Wording& toDescription) const;
};

class ItemInfoBase : public BubbleOwner {
 public:
  rewards::GiftType type = rewards::GiftType::Material;  // of the gift that was shown last
  engine::Ref<engine::Label> valueTxt;
  engine::Ref<engine::Image> icon, borderImg;
  InfoBubble info;

  static ItemInfoBase& Make(engine::SceneObject& parent, const rewards::GiftData& gift);

  void Setup(const rewards::GiftData& gift);  // a piece of gear leaves it empty, with an error line
  void SetupForRecipe(rewards::EItemType kind, int num);
  void SetupForKey(rewards::ChestRarity kind, int num);
  void SetupForOtherMaterial(rewards::OtherMaterial kind, int num);
  void SetupForCurrency(rewards::CurrencyType kind, int num);
  static std::string ConvertNumToString(int num, bool x) {
    return engine::Format(x ? "x{0:N0}" : "{0:N0}", num);
  }

  void SetScale(float scale) { object->SetScale(scale); }
  void Show();
  void Hide();

 private:
  void SetupCommon(const rewards::SO_ItemInfo& about, const engine::PictureRef& border, int num,
                   bool x = true);
};

// A chest whose bubble shows what is in it.
class ChestInfoBase : public BubbleOwner {
 public:
  engine::Ref<engine::SceneObject> bubbleRewardTransform;
  float childScale = 0.5f;

  // Shows these gifts in place of what it showed before.
  void Setting(std::span<const rewards::GiftData> gifts);
  void Setting(const rewards::GiftData& gift) { Setting({&gift, 1}); }
};

}  // namespace game::kit
