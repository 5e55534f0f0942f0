// A wing's dialog: what it does, and in the hangar the buttons that evolve it and put it on or take it off.
#include "engine/particles/effect.h"
#include "engine/skeleton/skeleton.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/meta/ships/wings/item_wing.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/upgrade_scene_manager.h"
#include "game/state/ships/wing_evolution.h"
#include "game/ui/kit/key_or_text.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

// The cell in `itemWing` holds the state that the dialog reads: type, level, rarity and uses.
// Whatever changes the wing must call its Setup again before the texts are redrawn.
class WingDetailPopUp : public PopUpBase, public Takes<WingChoice> {
 public:
  engine::Ref<ItemWing> itemWing;
  engine::Ref<engine::Effect> evolveEffect;
  // The ornament by rarity, from Mythical to Immortal.
  std::array<engine::PictureRef, WingSO::kLevels> beautifulSpr;
  // Offsets of the ornament, indexed by level - 1 like the pictures above.
  std::array<engine::Vec2, WingSO::kLevels> posBeautiful;

  void SetUp(const WingChoice& choice) override {
    const auto wing = static_cast<WingType>(choice.wingIndex);
    // Checked before Setup, because the cell follows the pointer to the wing's data without a
    // test.
    if (!WingManager::GetWingSO(wing)) throw std::invalid_argument("There is no such wing");
    itemWing->Setup(wing, true);
    UpdateUi();
    // The bar, the points and the next exp are set here and not in UpdateUi, because after an
    // evolution they roll from their old values and UpdateUi would cut that short.
    Parts().Get<kit::ProgressBar>("Exp/Bar").SetShare(ExpShare());
    Parts().SetText("Points/Value", engine::Format("{0:N0}", CombatPower()));
    ShowNextExp();

    const auto hangar = UpgradeSceneController::Instance();
    // The dialog also opens where there is no hangar scene. The buttons are hidden then, as their
    // handlers use the scene's controller without a test.
    Parts().Show("Controls", static_cast<bool>(hangar));
    if (!hangar) return;
    const bool isWorn = WingManager::GetWingUsingOnShip(hangar->CurrentShip()) == wing;
    Parts().Show("Equip", !isWorn);
    Parts().Show("Unequip", isWorn);
  }

  // When the wing cannot be put on, a notice appears and the dialog stays open; only success
  // closes it and redraws the slots.
  void OnEquipBtnClick() {
    if (!EquipFreeWing(itemWing->wingType, UpgradeSceneController::Instance()->CurrentShip()))
      return ToastManager::Refuse(engine::Texts::Of("hangar-locked"));
    CloseAndRedrawHangar();
  }
  void OnUnEquipBtnClick() {
    WingManager::UnEquipWing(UpgradeSceneController::Instance()->CurrentShip());
    CloseAndRedrawHangar();
  }
  void OnEvolveBtnClick() {
    // Read before the evolution, as the numbers from which ShowEvolved starts its rolls.
    const int power = CombatPower(), nextExp = NextExp();
    switch (EvolveWing(itemWing->wingType)) {
      case WingEvolveResult::AtLastLevel:
        // Needs no notice: UpdateUi has already disabled the button at the last level and written
        // so on it.
        return;
      case WingEvolveResult::LacksExp:
        return ToastManager::Refuse(engine::Texts::Of("hangar-wing-no-exp"));
      case WingEvolveResult::LacksRecipes:
        return ToastManager::Refuse(engine::Texts::Of("hangar-wing-no-recipe"));
      case WingEvolveResult::LacksGems:
        // A lack of gems offers a way to the shop, while the other shortages only bring a notice.
        return CanvasPopup::instance()->ShowDialogConfirm(engine::Wording::Key("hangar-notice"),
                                                          engine::Wording::Key("hangar-wing-no-gem"),
                                                          {this, &WingDetailPopUp::LeaveForShop});
      case WingEvolveResult::Evolved:
        return ShowEvolved(power, nextExp);
    }
  }

 private:
  kit::View Parts() const { return object; }
  bool IsLast() const { return itemWing->lv >= WingSO::kLevels; }
  // Levels start at 1 and the array at 0, so level 1 reads slot 0.
  int CombatPower() const { return itemWing->GetSO().cp[itemWing->lv - 1]; }
  // The cost is counted in uses and shown as exp: 12 uses at kExpPerUse = 10 make 120.
  int NextExp() const { return CostToEvolve(itemWing->wingType).uses * ItemWing::kExpPerUse; }
  // With 6 uses out of 12 the exp is 60 of 120 and the share 0.5; further uses are held at 1. The
  // last level returns 1 before any division, as there is no next step to measure against.
  float ExpShare() const {
    return IsLast() ? 1 : std::min(1.f, static_cast<float>(itemWing->Exp()) / NextExp());
  }
  void ShowNextExp() {
    Parts().SetText("Exp/Next",
                    IsLast() ? engine::Wording::Key("hangar-wing-max") : engine::Format("{0:N0}", NextExp()));
  }

  void UpdateUi() {
    using engine::Wording;
    // Ordered by level, so level 1 reads the first key. It has four entries, which must cover
    // every level up to WingSO::kLevels.
    constexpr const char* kRarities[] = {"gear-rarity-Mythical", "gear-rarity-Unique",
                                         "gear-rarity-Legendary", "gear-rarity-Immortal"};
    const kit::View parts = Parts();
    const int lv = itemWing->lv;
    const engine::Color color = EquipmentDataSOProvider::GetColorByRarity(itemWing->rarity);
    parts.SetText("Title", kit::KeyOrText(itemWing->GetSO().wingName));
    parts.SetText("Rarity", Wording::Key(kRarities[lv - 1]));
    parts.Get<engine::Label>("Rarity").color = color;
    parts.Get<engine::Image>("Diamond").color = color;
    parts.Get<engine::Image>("Ornament").picture = beautifulSpr[lv - 1];
    parts.Get<engine::Frame>("Ornament").SetAnchoredPosition(posBeautiful[lv - 1]);
    parts.SetText("Step", Wording::Key("hangar-wing-step", lv));
    parts.SetText("About", itemWing->GetSO().GetDescriptionString(lv));
    parts.SetText("Exp/Have", engine::Format("{0:N0}", itemWing->Exp()));

    const WingEvolveCost cost = CostToEvolve(itemWing->wingType);
    const int recipes = CurrencyDataSystem::GetRecipe(ItemType::Wing);
    // Shows what the player has and then what is needed, with the need in red when it is not met:
    // 3 recipes against a cost of 5 read 3/5 with a red 5.
    parts.SetText("Recipes/Text", engine::Format("{0}/<color={1}>{2}</color>", recipes,
                                                 recipes >= cost.recipes ? "white" : "red", cost.recipes));
    parts.SetText("Evolve/Text", IsLast() ? Wording::Key("hangar-wing-evolve")
                                          : Wording::Key("hangar-wing-evolve-to", lv + 1));
    parts.SetText("Evolve/Price", IsLast() ? Wording::Key("hangar-wing-max")
                                           : engine::Format("{0:N0} <sprite=3>", cost.gems));
    parts.Get<engine::Button>("Evolve").SetInteractable(!IsLast());
  }

  // Runs after the evolution has succeeded. The cell is set up again first, so that ExpShare,
  // CombatPower and the texts work from the new level.
  void ShowEvolved(int powerBefore, int nextExpBefore) {
    constexpr float kSeconds = 0.25f;
    UpgradeSceneController::Instance()->OnChangeMaterialSuccess.Raise();
    evolveEffect->object->SetActive(true);
    evolveEffect->Play();
    itemWing->Setup(itemWing->wingType, true);
    kit::ProgressBar& bar = Parts().Get<kit::ProgressBar>("Exp/Bar");
    engine::Tween(bar)
        .Roll(bar.Share(), ExpShare(), kSeconds, &kit::ProgressBar::SetShare)
        .Ease(engine::Ease::Linear);
    UITextExtension::LinearIntN0(Parts().Get<engine::Label>("Points/Value"), powerBefore, CombatPower(),
                                 kSeconds);
    // When the roll ends, ShowNextExp writes the final text, which at the last level replaces the
    // number with the wording for the maximum.
    UITextExtension::LinearIntN0(Parts().Get<engine::Label>("Exp/Next"), nextExpBefore, NextExp(), kSeconds,
                                 [this] { ShowNextExp(); });
    UpdateUi();
    // The hangar's slots are refreshed although the dialog stays open, as the wing's level and
    // rarity have changed.
    GameEventManager::TriggerEvent(KtCommonDatas::RefreshSlotsUI);
  }

  void CloseAndRedrawHangar() {
    CloseByBackSystem();
    GameEventManager::TriggerEvent(KtCommonDatas::RefreshSlotsUI);
  }
  // Closes this dialog before the shop opens, so the two do not lie on top of each other.
  void LeaveForShop() {
    ClosePopup();
    CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{});
  }
};
DESCRIBE(WingDetailPopUp, itemWing, evolveEffect, beautifulSpr, posBeautiful, OnEquipBtnClick,
         OnUnEquipBtnClick, OnEvolveBtnClick);

}  // namespace game::ships
