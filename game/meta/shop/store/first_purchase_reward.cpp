// What the account's first purchase earns, whichever product it was.
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/data/keys.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/kit/cells/reward_cell.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::shop {

class DialogFirstIAPReward : public BasePopupUI {
 public:
  void Opened() override {
    const InAppManager::FirstPurchase state = InAppManager::FirstPurchaseState();
    const kit::View parts(object);
    parts.Show("Claim", state == InAppManager::FirstPurchase::Unclaimed);
    parts.Show("GoToShop", state == InAppManager::FirstPurchase::NotMade);
    parts.Get<kit::RewardRow>().Show(rewards::Rewards{{RewardItem::MythItemArmorRandom, 1}, kGold, kGems});
  }

  void GoToShop() {
    ClosePopup();
    CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{});
  }
  // The flow owns the claim, so that it is paid even if this dialog has gone by then.
  void Claim() { kit::ClaimFlow::Instance()->Run(ClaimFor(this)); }

 private:
  static constexpr rewards::RewardBonus kGold{RewardItem::Gold, 15000}, kGems{RewardItem::Gem, 100};

  static engine::Routine ClaimFor(Ref<DialogFirstIAPReward> dialog) {
    if (InAppManager::FirstPurchaseState() != InAppManager::FirstPurchase::Unclaimed) co_return;
    const engine::Token claim = kit::ClaimFlow::Begin(kit::ClaimFlow::Server::MustHear);
    if (!claim) co_return;
    const auto asked = ships::EquipmentWSExtension::ClaimItemReq(rewards::RandomItemType::Armor, 0,
                                                                 ItemRarity::Mythical, ItemTier::TierA);
    if (!co_await asked) co_return;
    const ships::Item* armor = ships::InventoryRuntimeManager::GetItemByID(asked->id);
    if (!armor) co_return;
    if (dialog) dialog->ClosePopup();
    DataManager::SendSetDataAsync(Const::keyFirstIAPReward,
                                  static_cast<int>(InAppManager::FirstPurchase::Claimed));
    if (const Ref<home::Hub>& hub = home::Hub::Now()) hub->ShowButton(home::Entry::FirstPurchase, false);
    CurrencyDataSystem::ChangeGem(kGems.amount, ConsumeGemPos::FIRST_IAP_REWARD);
    CurrencyDataSystem::ChangeGold(kGold.amount);
    kit::ClaimFlow::Show({engine::Wording::Key("shop-reward"), {kGold, kGems}, {armor->data}});
  }
};
DESCRIBE(DialogFirstIAPReward, GoToShop, Claim);

}  // namespace game::shop
