// Describes one kind of reward, or one part of a drone.
#include "engine/object/game.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/currency/currency_data.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/rewards/reward_kinds.h"
#include "game/state/rewards/reward_looks.h"
#include "game/ui/kit/cells/item_cell.h"
#include "game/ui/kit/cells/reward_cell.h"
#include "game/ui/kit/dialogs/rewards_shown.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::kit {

using engine::Wording;

class DialogItemInfo : public BasePopupUI, public Takes<ItemInfoChoice> {
 public:
  Ref<Label> labelTitle, labelAvail, labelDes;
  Ref<SceneObject> trIcon;

  void SetUp(const ItemInfoChoice& choice) override {
    const DronePartChoice part = choice.dronePart;
    if (choice.rewardItem != RewardItem::DronePart || part.droneIndex < 0) return Show(choice.rewardItem);
    const drones::SOPlayerDrone* drone =
        drones::PlayerDroneDataManager::Instance()->GetDroneProfile(part.droneIndex);
    if (!drone) throw std::out_of_range("there is no drone " + std::to_string(part.droneIndex));
    ShowDronePartInfo(*drone, part);
  }

 private:
  void Show(RewardItem kind) {
    const int owned = CurrencyDataSystem::GetCurrency(kind);
    Present(*ItemInfoIcon::Make(*trIcon, kind).object, TitleOf(kind),
            owned > 0 ? Wording::Key("info-owned", engine::Format("{0:N0}", owned)) : Wording(),
            DescriptionOf(kind));
  }
  static Wording TitleOf(RewardItem kind) {
    if (kind == RewardItem::KeyRare)
      return Wording::Key("material-RareKey");  // shops name keys by their chests
    if (kind == RewardItem::KeyMyth) return Wording::Key("material-MythKey");
    if (const std::string* name = engine::Texts::Get().Find("material-" + engine::NameOf(kind))) return *name;
    const std::string name = rewards::CheckIsStone(kind) ? "" : rewards::GetRewardName(kind);
    return name.empty() ? Wording::Key("claim-title") : name;
  }
  static Wording DescriptionOf(RewardItem kind) {
    if (kind == RewardItem::KeyRare || kind == RewardItem::KeyMyth) return Wording::Key("material-Key-about");
    if (rewards::CheckIsRecipe(kind)) return Wording::Key("material-Recipe-about");
    const std::string key =
        "material-" + (kind == RewardItem::Gem ? "Crystal" : engine::NameOf(kind)) + "-about";
    return engine::Texts::Get().Find(key) ? Wording::Key(key) : Wording();
  }

  void ShowDronePartInfo(const drones::SOPlayerDrone& drone, DronePartChoice part) {
    constexpr const char* kLetters[] = {"A", "B", "C"};
    constexpr const char* kDifficulties[] = {"info-normal", "info-hard", "info-crazy"};
    const bool exists = part.partIndex >= 0 && part.partIndex < drone.NUM_PARTS;
    const std::string letter = exists ? kLetters[part.partIndex] : "";
    const std::string difficulty = exists ? engine::Texts::Of(kDifficulties[part.partIndex]) : "";
    const int collected = drones::PlayerDroneDataManager::Instance()->CountCollectedParts(part.droneIndex);
    Present(*UIItemRewardDrone::Make(*trIcon, part).object,
            Wording::Key("info-part-title", letter, drone.droneName),
            Wording::Key("info-available", collected, drone.NUM_PARTS),
            Wording::Key("info-part-about", drone.bossName, difficulty, drone.droneName));
  }

  void Present(SceneObject& cell, const Wording& title, const Wording& available,
               const Wording& description) {
    if (gobItemCopy) Destroy(*gobItemCopy);
    gobItemCopy = &cell;
    cell.Get<FadeGroup>()->alpha = 0;
    UIExtension::Appear(*cell.Get<FadeGroup>());
    for (const auto& [label, text] :
         {std::pair(labelTitle, title), {labelAvail, available}, {labelDes, description}}) {
      label->SetText(text);
      label->object->SetActive(!text.Text().empty());
    }
  }

  Ref<SceneObject> gobItemCopy;
};
DESCRIBE(DialogItemInfo, labelTitle, labelAvail, labelDes, trIcon);

}  // namespace game::kit
