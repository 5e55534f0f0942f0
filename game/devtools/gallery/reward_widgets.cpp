// Fills the gallery's pages of reward widgets with samples, and opens the dialogs that nothing else opens.
#include "game/app/progress.h"
#include "game/ui/kit/cells/gift_cell.h"
#include "game/ui/kit/cells/reward_item_group.h"
#include "game/ui/kit/top_bar/top_bar.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/kit/widgets/spin_bar.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

// RewardCellsPage fills the named widgets of its template once, in Start, with fixed amounts and
// random equipment. RewardDialogsPage does nothing by itself: its methods are described so that
// the template can call them, and they pass the request on to the popup canvas or the top bar. The
// two share no state, but ShowTip changes the campaign's progress for the length of one call.
class RewardCellsPage : public engine::Component {
 public:
  void Start() override {
    using enum RewardItem;
    using enum kit::ProgressBarSpin::Status;
    const kit::View page(object);
    page.Get<kit::RewardRow>("Row").Show(rewards::Rewards{{Gold, 125000},
                                                          {Gem, 50},
                                                          {Energy, 5},
                                                          {Stone7, 2},
                                                          {LegendaryItemRandom, 1},
                                                          {WingHeal, 1},
                                                          {Shield, 3}});
    page.Get<kit::EquipmentUiInfo>("Item").Setup(ships::ItemData::Random());
    page.Get<kit::UIItemRewardDrone>("DronePart").SetIcon(3, 0);
    // The first gift is a chest, told by its rarity, and the second is 500 of a currency. The
    // single gift cell takes the first, the chest cell both.
    const rewards::GiftData gifts[] = {{.chestRarity = rewards::ChestRarity::MythKey},
                                       {.giftType = rewards::GiftType::Currency, .currencyNum = 500}};
    page.Get<kit::ItemInfoBase>("Gift").Setup(gifts[0]);
    page.Get<kit::ChestInfoBase>("Chest").Setting(gifts);
    // The three statuses are given in order, so the bar shows a claimed, a reached and an
    // unreached step side by side.
    page.Get<kit::ProgressBarSpin>("Spins").Set(7, {Claimed, Reached, NotReached});
    // One stage with resources, an item and a drone part together, so the group has to lay out
    // three kinds of cell.
    page.Get<kit::RewardItemGroup>("Stage").Show({.resources = {{Gold, 840}, {Stone1, 3}, {RecipeChip, 2}},
                                                  .items = {ships::ItemData::Random()},
                                                  .dronePart = {1, 2}});
  }
};
DESCRIBE(RewardCellsPage);

class RewardDialogsPage : public engine::Component {
 public:
  void Open(std::string name) { CanvasPopup::instance()->ShowSample(name); }
  void ShowTip() {
    // The real number is kept here and put back right after the call. With 3 passed, the top bar
    // sees 10 while it decides, and the rest of the game finds 3 again.
    const int passed = std::exchange(CampaignProgress::Get().passed, 10);  // beginners get none
    kit::TopBarControl::Instance()->ShowTopBarTipAndNotice();
    CampaignProgress::Get().passed = passed;
  }
  void ShowAllTips() { kit::TopBarControl::Instance()->ShowBigTip(); }
};
DESCRIBE(RewardDialogsPage, Open, ShowTip, ShowAllTips);

}  // namespace game
