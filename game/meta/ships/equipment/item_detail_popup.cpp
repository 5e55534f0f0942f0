// An item's dialog: its stats, modifiers and set, and in the hangar the buttons that equip and upgrade it.
#include "engine/ui/arrangers.h"
#include "game/core/ui/ui_extension.h"
#include "game/core/util/numbers.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/ships/equipment/equip_cells.h"
#include "game/meta/ships/equipment/item_words.h"
#include "game/meta/ships/scene/kt_upgrade_scene.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/meta/ships/scene/upgrade_ui_controller.h"
#include "game/net/login/login.h"
#include "game/net/session/orders.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/equipment/item_choice.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/hangar_lesson.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

// SetUp copies the chosen item and fills each section from that copy. The copy changes afterwards
// only when the upgraded event brings new data for the same id, and RefreshWhenUpgrade then writes
// the sections that depend on the level. Equipping and taking off look up the owned item by its
// id, since the copy is not the one in the inventory and may be out of date.
class ItemDetailPopup : public BasePopupUI, public Takes<ItemChoice> {
 public:
  struct TierSkin {
    engine::PictureRef popup;
    engine::Color background, modifierBody, text;
  };
  struct Pattern {
    engine::PictureRef picture;
    engine::Vec2 offset;
  };
  struct WeaponInfo {
    engine::Wording decs;           // {0}: the list of values
    std::array<float, 4> values{};  // from Mythical to Immortal
  };

  engine::Ref<ElementInventoryUI> itemElementUI;
  engine::Ref<SkillSetItemUI> skillSetItem;
  std::array<TierSkin, protocol::kTiers> tierSkins;
  std::array<Pattern, protocol::kRarities> patterns;
  std::array<WeaponInfo, 4> weaponStatInfos;        // by EquipmentWeaponType
  std::array<engine::PictureRef, 4> recipeSprites;  // as kWornTypes
  float tallestModifiers = 400;                     // more of them scroll

  void SetUp(const ItemChoice& choice) override {
    // The Item is built just to find out whether there is a design for this data. Design relies on
    // this test and doesn't check again. A refused choice returns before anything of the dialog
    // has changed.
    if (!Item(choice.item).so)
      return engine::LogError("Error when show item detail popup, NULL! " + choice.item.id);
    item = choice.item;
    fromShip = choice.fromShip;
    // The block and the level effect may still be running for the item shown before.
    blockedUntil = 0;
    levelEffect.Stop();
    SetHeader();
    SetBaseInfos(false);
    SetWeaponRow();
    SetModifiers();
    SetCostUpgrade();
    SetSkin();
    SetBottom(choice.showType);
    Parts().Get<engine::ScrollView>("Modifiers").ScrollTo({}, true);
  }

  void Created() override {
    // These two stay subscribed while the dialog is closed, so their handlers ask IsOpen first.
    // The currency event is instead added and removed with each enabling and disabling.
    EquipmentEvents().upgraded.Add(this, &ItemDetailPopup::RefreshWhenUpgrade);
    EquipmentEvents().inventoryChanged.Add(this, &ItemDetailPopup::CloseWhenGone);
  }
  void Enabled() override {
    CurrencyDataSystem::OnCurrencyChange().Add(this, &ItemDetailPopup::SetCostUpgrade);
    // By then the dialog may be closed or show no Equip button; Highlight tests that when the time
    // comes.
    if (Login::Get().IsOnline()) After(0.8f, &ItemDetailPopup::ShowTutUpgrade);
  }
  void Disabled() override {
    CurrencyDataSystem::OnCurrencyChange().Remove(this, &ItemDetailPopup::SetCostUpgrade);
    EndTut();  // the back key closes the dialog in the middle of it
    BasePopupUI::Disabled();
  }

  void CloseByBackSystem() override {
    BasePopupUI::CloseByBackSystem();
    if (!IsOpen()) ClearPassiveSkills();  // a locked back stack keeps it open
  }
  void ClearPassiveSkills() {  // hides the modifiers and the set
    for (DecsItemSkillElementUI* row : ModifierRows()) row->object->SetActive(false);
    skillSetItem->object->SetActive(false);
  }

  void SetCostUpgrade() {
    const UpgradeItemCost cost = EquipmentDataSOProvider::GetUpgradeItemCostByLevel(item.level);
    const int recipes = CurrencyDataSystem::GetRecipe(item.type);
    // Type 1 takes picture 0. For 0 or for a type above 4, at() throws.
    Parts().Get<engine::Image>("Recipes/Icon").picture = recipeSprites.at(static_cast<int>(item.type) - 1);
    Parts().SetText("Recipes/Value", engine::Format("{0:N0}/{1:N0}", recipes, cost.recipe));
    // With 5 recipes of 20 needed the text is a red 5/20. Missing recipes show here only; the
    // button below is greyed by gold alone.
    Parts().Get<Label>("Recipes/Value").color =
        recipes < cost.recipe ? engine::Color{1, 0, 0} : engine::Color{};
    Parts().SetText("Upgrade/Price", engine::Format("{0:N0}<sprite=2>", cost.gold));
    engine::GreyOut(Parts().Find("Upgrade"), CurrencyDataSystem::Gold() < cost.gold ? 1 : 0);
  }

  void SetBottom(ShowType showType) {
    // What is visible here also serves as state: CloseWhenGone takes shown Controls to mean an
    // owned item, and Highlight teaches only while Equip is shown.
    Parts().Show("Controls", showType != ShowType::PREVIEW);
    Parts().Show("Equip", showType == ShowType::CELL);
    Parts().Show("Worn", showType == ShowType::SLOT);
  }

  void RefreshWhenUpgrade(const ItemData& upgraded) {
    if (!IsOpen() || upgraded.id != item.id) return;
    // Replaced before the sections are written, since they read it. The level text is not among
    // them: ShowNewLevel writes it a moment later, together with its effect.
    item = upgraded;
    blockedUntil = 0;
    itemElementUI->PreviewSetup(item);
    SetBaseInfos(true);
    SetModifiers();
    SetCostUpgrade();
    // Stopped first, so that two quick upgrades don't run the effect twice at once.
    levelEffect.Stop();
    levelEffect = Run(ShowNewLevel());
  }

  // A late reply may have recycled or fused the item. What is only previewed was never here.
  void CloseWhenGone() {
    const bool isOwned = Parts().Find("Controls").IsActive();
    if (IsOpen() && isOwned && !InventoryRuntimeManager::GetItemByID(item.id)) ClosePopup();
  }

  void UpgradeEvent() {
    constexpr float kBlockSeconds = 5;
    // A tap at second 10 blocks the next ones until second 15, unless the upgraded event or a new
    // SetUp sets the time back to 0.
    if (engine::Time().time < blockedUntil || !RequireOnline()) return;
    const UpgradeAttempt attempt = EquipmentWSExtension::UpgradeItem(item);
    if (!attempt.refusal.empty()) ToastManager::Refuse(attempt.refusal);
    blockedUntil = engine::Time().time + kBlockSeconds;
  }

  void EquipEvent() {
    if (!RequireOnline()) return;
    // The item goes on the ship that is on the stage now, not on fromShip, which is where the
    // dialog was opened from.
    const ShipIndex ship = UpgradeSceneController::Instance()->CurrentShip();
    if (!ShipDataManager::GetShipUnlock(ship))
      return ToastManager::Refuse(engine::Texts::Of("items-ship-locked"));
    Item* owned = InventoryRuntimeManager::GetItemByID(item.id);
    // An item that is no longer owned closes the dialog as well. While PutOnShip refuses because
    // of an open order, the dialog stays, and the player can tap again.
    if (!owned || PutOnShip(*owned, ship.Number())) CloseByBackSystem();
  }

  void UnEquipEvent() {
    if (!RequireOnline()) return;
    // The lookup may give nullptr, which TakeOffShip accepts.
    TakeOffShip(InventoryRuntimeManager::GetItemByID(item.id));
    CloseByBackSystem();
  }

  // Once the slot holds another item, this one's buttons no longer apply.
  void SwapEvent() {
    CanvasPopup::instance()->Show("ShowChangeItemPopup",
                                  SlotChoice{item.type, fromShip, {this, &ItemDetailPopup::ClosePopup}});
  }

  void ShowWeaponRequire() {
    // From Mythical on, SetWeaponRow shows the row as active, so there is no requirement to
    // explain.
    if (item.rarity >= ItemRarity::Mythical) return;
    const engine::Color color = EquipmentDataSOProvider::GetColorByRarity(ItemRarity::Mythical);
    ToastManager::Refuse(engine::Texts::Of(
        "items-weapon-requires", engine::Format("<color=#{0}>{1}</color>", MGExtensionMethods::ToHex(color),
                                                RarityWord(ItemRarity::Mythical).Now())));
  }

 private:
  kit::View Parts() const { return object; }
  // SetModifiers turns rows on again that an earlier item left hidden, so the list has to hold
  // hidden rows too.
  std::vector<DecsItemSkillElementUI*> ModifierRows() const {
    return object->AllBelow<DecsItemSkillElementUI>(true);
  }
  const ItemSO& Design() const { return *EquipmentDataSOProvider::GetItemSOByName(item.name); }

  // --- Sections ---

  void SetHeader() {
    Parts().SetText("Title", NameWord(item.name));
    itemElementUI->PreviewSetup(item);
    SetLevelText();
    Parts().SetText("Rarity", RarityWord(item.rarity));
    Parts().Get<Label>("Rarity").color = EquipmentDataSOProvider::GetColorByRarity(item.rarity);
  }

  void SetLevelText() {
    const int cap = EquipmentDataSOProvider::GetMaxLevelItem(item.rarity);
    Parts().SetText("LevelOfCap", engine::Wording::Key("drones-level-of", item.level, cap));
  }

  void SetBaseInfos(bool haveAnim) {
    const auto write = [&](const std::string& row, int value) {
      Label& text = Parts().Get<Label>(row + "/Value");
      // A row that has not been written before has no entry in the map and counts up from 0.
      const int old = haveAnim ? shownInfos[row] : value;
      shownInfos[row] = value;
      // A count that is still running would write over the new text.
      engine::TweensOf(text).End();
      text.SetText(engine::Format("{0:N0}", old));
      // The difference is in whole numbers, so the clamp leaves two lengths: from 120 to 150 the
      // 30 becomes 0.65 s, and any fall takes 0.25 s.
      if (old != value)
        UITextExtension::LinearIntN0(text, old, value,
                                     std::clamp(static_cast<float>(value - old), 0.25f, 0.65f));
      Parts().Show(row, true);
    };
    // Hides the rows of the item before; write then shows those that this one has. The rows in the
    // scene must be named like the enum's values.
    for (const BaseValueItem kind : engine::AllValues<BaseValueItem>())
      Parts().Show(engine::NameOf(kind), false);
    for (const ItemSO::Info& info : Design().GetInfoByRarity(item.rarity))
      write(std::string(engine::NameOf(info.baseValue)),
            ItemSO::GetBaseValueByData(info, item.level, item.tier).value);
    write("Points", EquipmentDataSOProvider::GetTotalCPItem(Item(item)));
  }

  void SetWeaponRow() {
    Parts().Show("Weapon", item.type == ItemType::Weapon);
    if (item.type != ItemType::Weapon) return;
    const WeaponInfo& weapon = weaponStatInfos[static_cast<int>(Design().GetWeaponType())];
    // Negative below Mythical, where it matches no value and the row turns grey. One step above
    // Mythical it is 1, so values of 10, 12.5, 15 and 20 read (10/12.5/15/20) with 12.5 in green.
    const int own = static_cast<int>(item.rarity) - static_cast<int>(ItemRarity::Mythical);
    std::string values;
    for (int i = 0; i < std::ssize(weapon.values); ++i)
      values += (i ? "/" : "(") +
                engine::Format(i == own ? "<color=green>{0:0.##}</color>" : "{0:0.##}", weapon.values[i]);
    const std::string text = engine::Format(weapon.decs.Now(), values + ")");
    Parts().SetText("Weapon", own >= 0 ? "<size=30><sprite=9></size>  " + text
                                       : "<color=grey><size=30><sprite=8></size> " + text + "</color>");
  }

  void SetModifiers() {
    const int wanted = EquipmentDataSOProvider::GetModifierNumberByRarity(item.rarity);
    // An item without modifiers gets a placeholder in each wanted row. Otherwise there are no more
    // rows than modifiers: with four wanted and three present, three are shown.
    const int count = item.modifiers.empty() ? wanted : std::min<int>(wanted, std::ssize(item.modifiers));
    Parts().Show("NoModifiers", item.rarity == ItemRarity::Common);
    int index = 0;
    for (DecsItemSkillElementUI* row : ModifierRows()) {
      row->object->SetActive(index < count);
      if (index < count) SetModifierRow(*row, index);
      ++index;
    }

    const EquipmentSetName set = InsideEquipmentSet(item.name);
    skillSetItem->object->SetActive(set != EquipmentSetName::None);
    const auto& loadout = ItemEquippedDataManager::GetItemEquippedDataByShip(fromShip);
    // Without a ship the item counts as the one piece of its set.
    skillSetItem->Setup(set, fromShip == kNoShip ? 1 : loadout.skillActiveBySet.GetSetNumber(set));

    constexpr float kRim = 16;
    Frame& body = Parts().Get<Frame>("Modifiers");
    // Measured after the rows and the set are shown or hidden, since the height depends on them.
    // With a limit of 400, rows of 300 give a body of 316, and rows of 500 give 400 and scroll.
    const float rows = Parts().Get<engine::Column>("Modifiers").PreferredHeight(body.Width() - kRim);
    body.SetHeight(std::min(rows + kRim, tallestModifiers));
  }

  void SetModifierRow(DecsItemSkillElementUI& row, int index) const {
    // The rows open at levels 0, 10, 20 and so on: at level 15 the first two are open and the
    // third is locked.
    const int unlockLevel = 10 * index;
    if (item.modifiers.empty())
      return row.SetLock(engine::Texts::Of("items-random-modifier", index + 1), unlockLevel,
                         ItemRarity::Common, false);
    const ModRawData& modifier = item.modifiers[index];
    const ModifierSkillDetailSO* entry = EquipmentDataSOProvider::GetModifierSOByID(modifier.id);
    // SetModifiers has just turned the row on, so an unknown id has to hide it again.
    if (!entry) return row.object->SetActive(false);
    const ItemRarity rarity = EquipmentDataSOProvider::GetRarityModifierByID(modifier.id);
    const bool isMax =
        entry->GetModifierValueType(modifier.v, item.tier) == ModifierSkillDetailSO::ModifierValueType::Max;
    item.level >= unlockLevel ? row.Setup(SetDecsString(modifier), rarity, isMax)
                              : row.SetLock(SetDecsString(modifier), unlockLevel, rarity, isMax);
  }

  void SetSkin() {
    // The tier and the rarity are used directly as indexes, so the entries must stand in the order
    // of the enums.
    const TierSkin& skin = tierSkins[static_cast<int>(item.tier)];
    const kit::View parts = Parts();
    parts.Get<engine::Image>("Panel").picture = skin.popup;
    parts.Get<engine::Image>("Glow").color = skin.background;
    parts.Get<engine::Image>("Modifiers").color = skin.modifierBody;
    for (const char* text : {"Heading/Text", "LevelOfCap"}) parts.Get<Label>(text).color = skin.text;
    parts.Get<engine::Image>("Light").color = EquipmentDataSOProvider::GetColorByTier(item.tier);
    const Pattern& pattern = patterns[static_cast<int>(item.rarity)];
    parts.Get<engine::Image>("Pattern").picture = pattern.picture;
    parts.Get<Frame>("Pattern").SetAnchoredPosition(pattern.offset);
  }

  // --- After an upgrade ---

  engine::Routine ShowNewLevel() {
    co_await engine::Seconds(0.25f);
    // A punch that is cut short could leave the text at a changed scale, and the next one would
    // start from there.
    engine::TweensOf(Parts().Find("LevelOfCap")).End();
    Parts().Find("LevelOfCap").SetScale(1);
    engine::Tween(Parts().Find("LevelOfCap")).PunchScale(1.05f, 0.45f, 4, 1);
    co_await engine::Seconds(0.2f);
    // The number changes 0.2 s into the punch, which lasts 0.45 s.
    SetLevelText();
  }

  // --- The equipment tutorial's last three steps ---

  void Highlight(const char* button, engine::Callback<> next) {
    const auto scene = KtUpgradeScene::Instance();
    // Asked anew at each step, because the call comes after a wait or a tap, when the dialog may
    // be closed or the tutorial over. isTeaching is set only past this line, so EndTut does
    // nothing when no button was lit.
    if (!scene || !IsOpen() || !KtUpgradeScene::IsTutorialOn() || !Parts().Find("Equip").IsActive()) return;
    isTeaching = true;
    scene->GetTutCanvas().Setup(Parts().Get<engine::Button>(button), std::move(next));
  }
  void ShowTutUpgrade() { Highlight("Upgrade", {this, &ItemDetailPopup::ShowTutEquip}); }
  void ShowTutEquip() { Highlight("Equip", {this, &ItemDetailPopup::EquipTapped}); }
  // While the upgrade's answer is on its way, the item can't be worn, and the button stays lit.
  void EquipTapped() {
    if (!IsOrdered(item.id) || !Login::Get().IsOnline()) EndTut();
  }
  // The last step outlasts this dialog, so the scene runs it.
  void EndTut() {
    const auto scene = KtUpgradeScene::Instance();
    // EquipTapped and Disabled can both get here, and the exchange lets only the first of them
    // start the last step. It stands before the test of the scene, so the flag is cleared even
    // without one.
    if (std::exchange(isTeaching, false) && scene) scene->Run(ShowTutLeave());
  }

  // Static, because it goes on when the dialog is closed and so must not use its members.
  static engine::Routine ShowTutLeave() {
    HangarLesson::SetGiven();
    KtUpgradeScene::Instance()->GetTutCanvas().Hide();
    co_await engine::Seconds(0.3f);
    if (!KtUpgradeScene::IsTutorialOn()) co_return;
    engine::Button& back = *UpgradeUIController::Instance()->bottomTab->GetBtns().front();
    KtUpgradeScene::Instance()->GetTutCanvas().Setup(back, {});
  }

  ItemData item;
  // The value last written to a row, from which the next count starts.
  std::map<std::string, int> shownInfos;  // by their row
  ShipNumber fromShip = kNoShip;
  double blockedUntil = 0;  // against a double tap on Upgrade; the reply lifts it
  bool isTeaching = false;  // one of its buttons is lit
  engine::RunningRoutine levelEffect;
};
DESCRIBE_AS("ItemTierSkin", ItemDetailPopup::TierSkin, popup, background, modifierBody, text);
DESCRIBE_AS("ItemRarityPattern", ItemDetailPopup::Pattern, picture, offset);
DESCRIBE_AS("WeaponParamData", ItemDetailPopup::WeaponInfo, decs, values);
DESCRIBE(ItemDetailPopup, itemElementUI, skillSetItem, tierSkins, patterns, weaponStatInfos, recipeSprites,
         tallestModifiers, UpgradeEvent, EquipEvent, UnEquipEvent, SwapEvent, ShowWeaponRequire);

}  // namespace game::ships
