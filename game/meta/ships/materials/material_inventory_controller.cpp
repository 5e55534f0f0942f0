// The inventory tab's stones and other materials, with their counts.
#include "game/data/currency/currency_data.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/meta/ships/scene/upgrade_ui_controller.h"
#include "game/ui/kit/cells/reward_cell.h"

namespace game::ships {

// Makes one icon per material when created and afterwards only updates its count and visibility.
// Changes just set a flag, which LateUpdate turns into a single pass over the icons.
class MaterialInventoryController : public OSingeton<MaterialInventoryController> {
 public:
  engine::Ref<engine::SceneObject> contentStone, contentRecipe;
  engine::TemplateRef cell;

  void Created() override {
    using enum RewardItem;
    OSingeton::Created();
    for (const RewardItem stone : {Stone1, Stone2, Stone3, Stone4, Stone5, Stone6, Stone7, Stone8})
      AddIcon(*contentStone, stone);
    for (const RewardItem kind :
         {RecipeWeapon, RecipeArmor, RecipeChip, RecipeEnergy, RecipeWing, ReviveItem, D_Gear})
      AddIcon(*contentRecipe, kind);

    // Dereferenced unchecked, so the scene controller must exist before this object is created.
    UpgradeSceneController& scene = *UpgradeSceneController::Instance();
    for (engine::Event<>* change : {&CurrencyDataSystem::OnCurrencyChange(), &scene.OnUpgradeSuccess,
                                    &scene.OnUnlockShipSuccess, &scene.OnChangeMaterialSuccess})
      change->Add(this, &MaterialInventoryController::MarkStale);
    // This event carries arguments, unlike the four above, so a lambda drops them.
    CurrencyDataSystem::OnChangeRecipeListener().Add(this, [this](ItemType, int) { MarkStale(); });
  }
  // Brings the counts up to date at once, without waiting for a change to be reported.
  void Enabled() override { SortAll(); }

  // Once for all the changes of a tick.
  void LateUpdate() override {
    // Reads and clears the flag in one step: three changes in a tick cost one pass, and a tick
    // without changes costs none.
    if (!std::exchange(isStale, false)) return;
    SortAll();
    // Comes after SortAll, since showing or hiding icons changes the space they need.
    UpgradeUIController::Instance()->RebuildSize();
  }

 private:
  void MarkStale() { isStale = true; }

  void AddIcon(engine::SceneObject& parent, RewardItem kind) {
    engine::SceneObject& made = Clone(*cell, {.parent = &parent});
    made.name = engine::NameOf(kind);
    made.SetScale(0.9f);
    kit::ItemInfoIcon& icon = *made.Get<kit::ItemInfoIcon>();
    icon.SetKind(kind);
    icons.emplace_back(kind, &icon);
    icon.FadeIn();
  }

  void SortAll() {
    for (const auto& [kind, icon] : icons) {
      // A negative amount is shown as 0.
      const int count = std::max(0, CurrencyDataSystem::GetCurrency(kind));
      icon->ShowNum(kind, true, count);
      // A material with none left is hidden, except ReviveItem, which stays visible with a count
      // of 0.
      icon->object->SetActive(count > 0 || kind == RewardItem::ReviveItem);
    }
  }

  std::vector<std::pair<RewardItem, engine::Ref<kit::ItemInfoIcon>>> icons;
  bool isStale = false;
};
DESCRIBE(MaterialInventoryController, contentStone, contentRecipe, cell);

}  // namespace game::ships
