// One owned piece of gear: what it gives, its effects, and the price of its next level. Here it is worn,
// taken off and upgraded.
#include "engine/tween/tween.h"
#include "game/core/constants.h"
#include "game/fx/sound_manager.h"
#include "game/meta/chapter/gear/gear_cell.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/chapter_hubs.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::chapter {

// Only the type and id of the piece are kept. Show looks the item up each time, so after an
// upgrade it draws the new level and value and not a stale copy.
class ChapterItemDetailPopup : public BasePopupUI, public Takes<GearChoice> {
 public:
  void SetUp(const GearChoice& choice) override {
    // A request that comes while the dialog is open does not change the piece: the one on show is
    // drawn again.
    if (!IsOpen()) shown = choice;
    Show();
  }

  void EquipItem() {
    Gear().equipmentData.EquipedItem(shown.eItemType, shown.itemID);
    CloseByBackSystem();
  }
  void UnEquipItem() {
    Gear().equipmentData.UnEquipedItem(shown.eItemType, shown.itemID);
    CloseByBackSystem();
  }
  void UpgradeItem() {
    // A refused purchase leaves the dialog as it is, without sound or movement. After a successful
    // one Show runs first, so that the parts that jump already carry the new numbers.
    if (!Gear().BuyUpgrade(shown.eItemType, shown.itemID)) return;
    Show();
    SoundManager::PlaySound(GAMESTATE::SOUND_UPGRADE);
    for (const char* grown : {"Cell", "Value", "LevelOf"})
      engine::Tween(Parts().Find(grown)).PunchScale(0.22f, 0.35f, 5).InRealTime();
  }

 private:
  using Wording = engine::Wording;
  static EquipmentManager& Gear() { return *EquipmentManager::Instance(); }
  kit::View Parts() const { return object; }

  void Show() {
    const ItemOwner* item = Gear().equipmentData.GetItemOwned(shown.eItemType, shown.itemID);
    // The dialog can show owned gear only, so an unknown id is an error of the caller and not an
    // empty state.
    if (!item) throw std::invalid_argument("no gear has the id " + shown.itemID);
    const ItemDataBasicSO& config = GetItemDataBasic(item->eItemName);
    const kit::View parts = Parts();

    parts.SetText("Title", config.sName);
    parts.SetText("About", config.sDesc);
    parts.Get<GearCell>().ShowItem(item->eItemName, item->eItemRarity);
    parts.SetText("Rarity", GetNameRarity(item->eItemRarity));
    engine::Label& rarity = parts.Get<engine::Label>("Rarity");
    rarity.color = GetColorRarity(item->eItemRarity);
    // The colors of the two highest grades are too dark for the panel.
    rarity.outlineColor = engine::Palette::Of(item->eItemRarity >= EItemRarity::Unique ? "coin" : "ink");
    parts.SetText("LevelOf", Wording::Key("gear-level-of", item->level, item->MaxLevel()));
    parts.SetPicture("Stat/Sign", config.GivesDamage() ? "icons/sword" : "icons/heart");
    parts.SetText("Stat/Name", Wording::Key(config.GivesDamage() ? "gear-atk" : "gear-hp"));
    parts.SetText("Stat/Value", engine::Format("{0:N0}", item->Value()));

    const bool isWorn = Gear().equipmentData.isItemUsed(shown.eItemType, shown.itemID);
    parts.Show("Equip", !isWorn);
    parts.Show("Unequip", isWorn);
    // The rarity becomes a grade that is compared with positions in kMainRarities.
    ShowEffects(config, ConvertRarityToInt(item->eItemRarity));
    ShowPrice(*item);
  }

  // Each main rarity has a row, "Effect0" and so on, which the template must contain. A row is
  // unlocked up to and including the grade of the item: with grade 2, rows 0 to 2 get the check
  // mark and row 3 the lock. A rarity without an effect hides its row.
  void ShowEffects(const ItemDataBasicSO& config, int itemGrade) const {
    for (int grade = 0; grade < std::ssize(kMainRarities); ++grade) {
      const kit::View row(&Parts().Find("Effect" + std::to_string(grade)));
      const ItemEffect& effect = config.Row(kMainRarities[grade]).effect;
      const bool exists = effect.eItemEffectType != EItemEffectType::None, isUnlocked = grade <= itemGrade;
      row.Show({}, exists);
      // The rest of a hidden row is not filled, as there is no effect to describe.
      if (!exists) continue;
      row.Get<engine::Image>("Grade").picture = GetBackgroundItemRarity(kMainRarities[grade]);
      row.SetPicture("Mark", isUnlocked ? "icons/check" : "icons/lock");
      row.SetText("Text", effect.Text());
      row.Get<engine::Label>("Text").color = engine::Palette::Of(isUnlocked ? "text" : "faint");
    }
  }

  // The level cap and the means to pay are shown separately. At the cap the button takes no taps
  // and its text says so. Below the cap it stays tappable even when it is grey, and then
  // BuyUpgrade decides in UpgradeItem.
  void ShowPrice(const ItemOwner& item) const {
    const kit::View parts = Parts();
    const bool isBelowCap = item.level < item.MaxLevel();
    parts.SetText("Upgrade/Text", Wording::Key(isBelowCap ? "gear-upgrade" : "gear-max"));
    parts.Get<engine::FadeGroup>("Upgrade").interactable = isBelowCap;
    parts.Get<engine::FadeGroup>("Upgrade").grey = Gear().CanUpgrade(shown.eItemType, item.id) ? 0 : 1;

    // The cost is looked up by the level to be reached: a piece of level 4 asks for the cost of
    // level 5.
    const UpgradeCost cost = GetCostToUpgrade(item.level + 1);
    const int gold = ChapterCurrency::Get(CurrencyType::Gold),
              recipes = Gear().GetRecipeOwnCount(shown.eItemType);
    using ChapterExtension::ToStringNumber;
    // Gold goes through ToStringNumber only when there is enough of it. If some is lacking, both
    // numbers are written in full with the owned one in red, so that the gap can be read exactly:
    // 950 of 1000 gives a red 950 and "/1000".
    parts.SetText("Price/Gold",
                  "<sprite name=chapter_coin>" +
                      (gold < cost.gold ? OwnedOf(gold, cost.gold)
                                        : ToStringNumber(gold) + "/" + ToStringNumber(cost.gold)));
    parts.SetText("Price/Recipes", "<sprite name=Recipe_" + engine::NameOf(shown.eItemType) + ">" +
                                       OwnedOf(recipes, cost.recipes));
  }
  // Owning exactly the price counts as enough: 5 of 5 stays plain, while 4 of 5 turns the 4 red.
  static std::string OwnedOf(int owned, int price) {
    return engine::Format(owned < price ? "<color=red>{0}</color>/{1}" : "{0}/{1}", owned, price);
  }

  GearChoice shown;
};
DESCRIBE(ChapterItemDetailPopup, EquipItem, UnEquipItem, UpgradeItem);

}  // namespace game::chapter
