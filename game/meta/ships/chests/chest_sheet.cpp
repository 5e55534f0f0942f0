// The sheet that says what a chest holds: the odds of its item, and what comes with it.
#include "game/meta/ships/equipment/item_views.h"
#include "game/meta/ships/equipment/item_words.h"
#include "game/state/ships/chests/chest_rewards.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/ui/kit/widgets.h"
#include "protocol/chest_odds.h"

namespace game::ships {

// Fills the popup once, in Start: first a list of odds, one row cloned from oddsRow for each grade
// that can drop, then a row of icons for what the secondary slots may add. Both flags are read
// only while Start runs, so they must be set before it. One picks the table of odds and the
// contents, the other splits a set's share off the top grade.
class ChestSheet : public PopupItemEquipmentInfo {
 public:
  bool isNormalChest = false, isSetChest = false;
  engine::TemplateRef oddsRow;

  void Start() override {
    const protocol::ChestOdds& odds = isNormalChest ? protocol::kRareChestOdds : protocol::kMythicalChestOdds;
    // The share is taken out of the last entry and subtracted again from the Mythical row, so the
    // two rows add up to the table's figure: an entry of 10 with a share of 0.25 would show as 2.5
    // and 7.5.
    const float ofSet = isSetChest ? odds.back() * protocol::kSetShareOfMythical : 0;
    if (isSetChest)
      AddRow("MythItemRandomS", engine::Wording::Key("chest-set-piece"), ItemRarity::Mythical, ofSet);
    // Counts down so that the best grade stands on top. The index serves the table, the enum and
    // kIcons alike, so their orders must agree and the table can't outgrow the four icons.
    for (int grade = static_cast<int>(odds.size()) - 1; grade >= 0; --grade) {
      constexpr std::array kIcons{"CommonItemRandom", "RareItemRandom", "EpicItemRandom", "MythItemRandom"};
      const auto rarity = static_cast<ItemRarity>(grade);
      if (odds[grade] > 0)
        AddRow(kIcons[grade], RarityWord(rarity), rarity,
               odds[grade] - (rarity == ItemRarity::Mythical ? ofSet : 0));
    }
    ShowExtras();
  }

 private:
  void AddRow(const std::string& icon, const engine::Wording& name, ItemRarity rarity, float percent) {
    const kit::View row(&Clone(*oddsRow, {.parent = &kit::View(object).Find("Odds")}));
    row.SetPicture("Icon", "rewards/" + icon);
    row.SetText("Name", name);
    row.Get<engine::Label>("Name").color =
        Lerp(EquipmentDataSOProvider::GetColorByRarity(rarity), engine::Palette::Of("text"), 0.4f);
    row.SetText("Chance", engine::Wording::Key("percent", engine::Format("{0:0.#}", percent)));
  }

  void ShowExtras() {
    // Starts with the chaos core, so it is shown even if no secondary slot names it.
    rewards::Rewards kinds{{RewardItem::ChaosCore}};
    for (const rewards::SlotChest& slot : ChestContents(isNormalChest).secondarySlots) {
      for (const rewards::RewardChest& entry : slot.bag) rewards::AddUp(kinds, {entry.reward});
    }
    kit::RewardRow& row = kit::View(object).Get<kit::RewardRow>("Extras");
    row.Show(kinds);
    // Only the kinds are promised here, not the amounts. The cells must have been filled by Show
    // before their numbers can be blanked.
    for (kit::ItemInfoIcon* cell : row.object->AllBelow<kit::ItemInfoIcon>()) cell->labelNum->SetText("");
  }
};
DESCRIBE(ChestSheet, isNormalChest, isSetChest, oddsRow);

}  // namespace game::ships
