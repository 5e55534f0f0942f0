// The gear tab: the six slots around the character, its attack and health, and the bag. Gear changes only in
// the item's dialog. Its template is chapter/gear_tab.
#include "game/meta/chapter/gear/gear_cell.h"
#include "game/meta/chapter/home/chapter_home_tab_ui.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::chapter {

// What the bag shows is held in listed, as pairs of type and id and not as pointers to the items.
// ShowBag builds that list anew, while Refresh only draws its rows again, so each row index stands
// for the same piece until the next ShowBag.
class ChapterInventoryUI : public engine::Component {
 public:
  Ref<engine::Label> labelAtk, labelHP;
  Ref<kit::List> bag;

  void Start() override { Keep(Open()); }

  // The type has to be the exact name of an EItemType, since value() is taken without a check. An
  // empty slot opens no dialog, but the bag is listed again in either case.
  void TapSlot(std::string type) {
    const EItemType slot = engine::FromName<EItemType>(type).value();
    if (const ItemOwner* worn = Gear().GetItemEquipedSlot(slot)) ShowItemDataDetailDialog({slot, worn->id});
    ShowBag();
  }
  static void ShowItemDataDetailDialog(const GearChoice& item) {
    CanvasPopup::instance()->Show("ShowChapterItemDetail", item);
  }

  // Lists the bag, worn items first.
  void ShowBag() {
    using enum EItemType;
    listed.clear();
    for (const EItemType type : {Weapon, Armor, PowerCore, Shoe, Skateboard, Glover}) {
      // Unworn pieces are appended, so they keep the order of types and, within a type, the order
      // of their owners' list. A worn piece goes to the very front, which puts the worn ones in
      // reverse: with a worn Weapon and a worn Armor, the Armor comes first.
      for (const ItemOwner& item : *Gear().equipmentData.GetItemOwners(type))
        listed.insert(Gear().equipmentData.isItemUsed(type, item.id) ? listed.begin() : listed.end(),
                      {type, item.id});
    }
    // The rows are filled by their index in listed, so the list must be complete before this call.
    bag->Show(listed.size(), {this, &ChapterInventoryUI::FillCell});
    ShowSlots();
    ShowRecipes();
  }

  void ShowRecipes() {
    const kit::View parts(object);
    bool hasAny = false;
    for (const EItemType type : kItemTypes) {
      const kit::View cell(&parts.Find(engine::NameOf(type) + "Recipe"));
      const int count = Gear().GetRecipeOwnCount(type);
      // The empty path means the cell itself, so a type without recipes disappears as a whole.
      cell.Show({}, count > 0);
      cell.Get<GearCell>().ShowRecipe(type);
      cell.SetText("Level", "x" + std::to_string(count));
      hasAny |= count > 0;
    }
    parts.Show("NoRecipes", !hasAny);
  }

 private:
  static EquipmentManager& Gear() { return *EquipmentManager::Instance(); }

  engine::Routine Open() {
    co_await engine::Seconds(0.3f);
    // The first drawing is made by hand, because the events below tell only of later changes.
    // Nothing is awaited between the two, so no change can slip in unseen.
    ShowTotals(Gear().propertiesEquipment);
    ShowBag();

    Gear().evtUpdateEquipedProperties.Add(this, &ChapterInventoryUI::ShowTotals);
    for (EquipmentManager::ItemEvent* changed : {&Gear().evtChangeEquipment, &Gear().evtUpgradeItem})
      changed->Add(this, [this](EItemType, const std::string&) { Refresh(); });
    Gear().evtChangeItemOwned.Add(this, [this](EItemType) { ShowSlots(); });
    ChapterCurrency::actChange(CurrencyType::Gold).Add(this, [this](int, int) { ShowSlots(); });
    // The slots are drawn for the other tabs too, because ShowSlots also sets the badge on the tab
    // bar, which is in view from everywhere.
    ChapterVelmOther::Hubs().evtChangeTabHome.Add(
        this, [this](int tab) { tab == kGearTab ? ShowBag() : ShowSlots(); });
  }

  void ShowTotals(const PropertiesEquipment& properties) {
    Write(*labelAtk, properties.GetTotalDamageForUIOnly());
    Write(*labelHP, properties.GetTotalHPForUIOnly());
  }
  static void Write(engine::Label& label, int total) {
    const std::string text = engine::Format("{0:N0}", total);
    // Equal text is left alone, so the number jumps only when it really changes. The comparison is
    // made on the formatted words, such as "1,234" for 1234.
    if (label.Words() == text) return;
    label.SetText(text);
    engine::Tween(label.object).PunchScale(0.3f, 0.4f, 5).InRealTime();
  }

  // The order of the bag is kept, so a piece that was just put on stays in its row and only its
  // mark changes.
  void Refresh() {
    bag->Refresh();
    ShowSlots();
    ShowRecipes();
  }

  void FillCell(kit::View row, int index) {
    const GearChoice choice = listed[index];
    // The result is used without a check, so every entry of listed must still be owned when its
    // row is drawn.
    const ItemOwner& item = *Gear().equipmentData.GetItemOwned(choice.eItemType, choice.itemID);
    GearCell& cell = row.Get<GearCell>();
    cell.object->name = engine::NameOf(item.eItemName);
    cell.ShowItem(item.eItemName, item.eItemRarity);
    row.SetText("Level", engine::Wording::Key("gear-cell-level", item.level));
    row.Show("Worn", Gear().equipmentData.isItemUsed(choice.eItemType, item.id));
    // The choice is captured by value, since listed may have been rebuilt by the time of the tap.
    row.OnClick({}, {this, [choice] { ShowItemDataDetailDialog(choice); }});
  }

  void ShowSlots() {
    bool somethingWaits = false;
    for (const EItemType type : kItemTypes) {
      const kit::View slot(&kit::View(object).Find(engine::NameOf(type) + "Slot"));
      const ItemOwner* worn = Gear().GetItemEquipedSlot(type);
      // The worn piece is null for an empty slot, and then CanUpgrade is not asked.
      const bool canFill = Gear().CanFillSlot(type), canUpgrade = worn && Gear().CanUpgrade(type, worn->id);
      worn ? slot.Get<GearCell>().ShowItem(worn->eItemName, worn->eItemRarity)
           : slot.Get<GearCell>().ShowEmpty(type);
      slot.SetText("Level", worn ? engine::Wording::Key("gear-slot-level", worn->level) : "");
      slot.Get<kit::Badge>("Notice").Show(canFill);
      slot.Show("Better", canUpgrade);
      somethingWaits |= canFill || canUpgrade;
    }
    // One slot that can be filled or improved is enough to light the badge. This component has to
    // lie below the ChapterHomeTabUI in the scene.
    object->GetAbove<ChapterHomeTabUI>()->SetBadge(kGearTab, somethingWaits);
  }

  std::vector<GearChoice> listed;
};
DESCRIBE(ChapterInventoryUI, labelAtk, labelHP, bag, TapSlot, ShowBag, ShowRecipes);

}  // namespace game::chapter
