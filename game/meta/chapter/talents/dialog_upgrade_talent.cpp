/*
 * Fills the popup from one talent node, keeps it placed above that node, and turns a press of its
 * button into an unlock request. Show remembers the node and whether it can be unlocked;
 * LateUpdate and Upgrade work from those two, so Upgrade needs an earlier Show. Progress itself
 * stays in TalentManager, where main and sub talents have separate checks and separate currencies.
 */
#include "game/meta/chapter/talents/dialog_upgrade_talent.h"

#include "engine/tween/tween.h"
#include "engine/ui/properties.h"
#include "game/core/constants.h"
#include "game/meta/chapter/planet_looks.h"
#include "game/ui/kit/view.h"
#include "game/ui/notices/toasts.h"

namespace game::chapter {

DESCRIBE(DialogUpgradeTalent, Upgrade);

void DialogUpgradeTalent::Show(const TalentButtonUINew& node) {
  shown = &node;
  const TalentManager& talents = *TalentManager::Instance();
  const TalentConfigAsset& tree = talents.Config();
  const int index = node.Index();
  const kit::View parts(object);
  parts.SetText("Title", tree.GetTalentName(node.Type()));
  parts.SetText("Effect", tree.GetEffect(node.Type(), index));
  parts.SetText("About", tree.GetDescripstion(node.Type()));

  const int cost =
      node.IsMain() ? tree.GetMainTalentConfigMainByIndex(index).cost : tree.GetSubTalentConfig(index).cost;
  const std::string price = RedIfLacking(engine::Format("{0:N0}", cost),
                                         node.IsMain() ? CurrencyType::TalentCore : CurrencyType::Gold, cost);
  parts.SetText("Unlock/Text",
                (node.IsMain() ? "<sprite name=talentcore>x" : "<sprite name=chapter_coin>x") + price);

  // Leaves the price out, while isButtonUnlockAvail below counts it. A talent whose turn has come
  // but which costs too much thus keeps its button, on the inset picture, and is not marked
  // Locked.
  const bool isOffered = node.IsMain() ? talents.isTalentMainUnlockAvailIgnoreTalentCore(index)
                                       : talents.isTalentSubUnlockAvailIgnoreGold(index);
  isButtonUnlockAvail =
      node.IsMain() ? talents.isTalentMainUnlockAvail(index) : talents.isTalentSubUnlockAvail(index);
  parts.SetPicture("Unlock", isButtonUnlockAvail ? "ui/button_yes" : "ui/panel_inset");
  parts.Show("Unlock", isOffered);
  parts.Show("Owned", node.IsUnlocked());
  parts.Show("Locked", !isOffered && !node.IsUnlocked());
  parts.Get<engine::Frame>("Bubble").SetSize({300, node.IsMain() && node.IsUnlocked() ? 240.f : 290.f});

  OpenPopupWithoutMove(0);
  engine::Tween(rectPopup).From(Const::uiScale90.x).To(engine::kZoom, 1, Const::timeUIScale).InRealTime();
}

// It follows its node, which the tree may still be scrolling into place.
void DialogUpgradeTalent::LateUpdate() {
  // Null until the first Show, when there is no node to follow.
  if (shown)
    rectPopup->object->SetWorldPosition(shown->object->WorldPosition() +
                                        engine::Vec3{0, shown->IsMain() ? 2 : 1.5f});
}

void DialogUpgradeTalent::Upgrade() {
  // With the flag off no request is made and the press just closes the dialog. The flag dates from
  // Show, so the request can still fail, and then the toast names the missing currency.
  if (isButtonUnlockAvail &&
      !TalentManager::Instance()->CreateRequestUnlockTalent(shown->Type(), shown->Index()))
    ToastManager::Refuse(shown->IsMain() ? engine::Texts::Of("talent-no-core")
                                         : engine::Texts::Of("talent-no-gold"));
  CloseByBackSystem();
}

}  // namespace game::chapter
