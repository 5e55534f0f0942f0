// Describes one kind of reward, or one part of a drone.
#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "game/core/ui/ui_extension.h"
#include "game/core/util/boss_names.h"
#include "game/data/currency/currency_data.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/rewards/reward_kinds.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/wings.h"
#include "game/ui/kit/cells/item_cell.h"
#include "game/ui/kit/cells/reward_cell.h"
#include "game/ui/kit/dialogs/rewards_shown.h"
#include "game/ui/kit/key_or_text.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::kit {

using engine::Wording;

// assets/config/RewardTexts.json: the keys of the texts for kinds that have no catalog of their own.
struct RewardTexts {
  struct Kind {
    RewardItem item = RewardItem::none;
    std::string name, about;
  };
  // Searched from the front, so if a kind is listed twice, the first entry counts.
  std::vector<Kind> kinds;
};
DESCRIBE_AS("RewardKindTexts", RewardTexts::Kind, item, name, about);
DESCRIBE(RewardTexts, kinds);

namespace {
// The title and the description of a kind.
std::pair<Wording, Wording> TextsAbout(RewardItem kind) {
  using enum RewardItem;
  // The distance from the first kind of a run, which must have no gaps. Ticket1 gives 0, and the 1
  // added below makes it the number in the title.
  const auto after = [kind](RewardItem first) { return static_cast<int>(kind) - static_cast<int>(first); };
  if (rewards::CheckIsStone(kind))
    return {Wording::Key("info-stone", after(Stone1) + 1), Wording::Key("info-stone-about")};
  if (kind >= Ticket1 && kind <= Ticket10)
    return {Wording::Key("info-ticket", after(Ticket1) + 1), Wording::Key("info-ticket-about")};
  if (rewards::CheckIsEquipment(kind)) {
    // The key is built from the enumerator's name, so a new or renamed rarity needs a text to
    // match.
    const std::string rarity =
        engine::Texts::Of("gear-rarity-" + engine::NameOf(rewards::ConvertRewardItemData(kind).rarity));
    return {Wording::Key("info-equipment"), Wording::Key("info-equipment-about", rarity)};
  }
  if (const std::optional<ShipIndex> ship = rewards::ShipOf(kind)) {
    const SOShipStat& about = ShipDataManager::GetSO(*ship);
    return {about.ShipName, about.ShipDescription};
  }
  if (rewards::CheckIsWing(kind)) {
    // The offset from WingBase is used as the WingType, so both enums must list the wings in the
    // same order.
    const ships::WingSO& wing = *ships::WingManager::GetWingSO(static_cast<ships::WingType>(after(WingBase)));
    return {KeyOrText(wing.wingName), wing.GetDescriptionString(1)};
  }
  if (kind >= Drone_0 && kind <= Drone_7) {
    // Drone_0 asks for profile 0, and so on; the text key then uses the index that the profile
    // itself holds.
    const drones::SOPlayerDrone& drone =
        *drones::PlayerDroneDataManager::Instance()->GetDroneProfile(after(Drone_0));
    return {drone.droneName, Wording::Key(engine::Format("drone-{0}-normal", drone.index))};
  }
  // Reached only by kinds that no check above has claimed, so an entry for a stone or a ticket
  // would have no effect.
  for (const RewardTexts::Kind& listed : engine::Config<RewardTexts>().kinds) {
    if (listed.item == kind) return {Wording::Key(listed.name), Wording::Key(listed.about)};
  }
  // A kind found nowhere still gets a general title. Its empty description makes Present hide that
  // label.
  return {Wording::Key("info-reward"), {}};
}
}  // namespace

// SetUp chooses between a kind of reward and one part of a drone. Both ways make a cell under
// trIcon and end in Present, which keeps that cell until the next one or until the popup is taken
// down.
class DialogItemInfo : public BasePopupUI, public Takes<ItemInfoChoice> {
 public:
  Ref<Label> labelTitle, labelAvail, labelDes;
  Ref<SceneObject> trIcon;

  void SetUp(const ItemInfoChoice& choice) override {
    const DronePartChoice part = choice.dronePart;
    // A drone part with no drone given is described like any other kind, since there is no certain
    // part to name.
    if (choice.rewardItem != RewardItem::DronePart || part.droneIndex < 0) return Show(choice.rewardItem);
    const drones::SOPlayerDrone* drone =
        drones::PlayerDroneDataManager::Instance()->GetDroneProfile(part.droneIndex);
    // ShowDronePartInfo takes a reference, so an unknown index has to be stopped here.
    if (!drone) throw std::out_of_range("there is no drone " + std::to_string(part.droneIndex));
    ShowDronePartInfo(*drone, part);
  }
  void DisablePopup() override {
    if (gobItemCopy) Destroy(*gobItemCopy);
    BasePopupUI::DisablePopup();
  }

 private:
  void Show(RewardItem kind) {
    const int owned = CurrencyDataSystem::GetCurrency(kind);
    const auto [title, description] = TextsAbout(kind);
    // With none owned the line is an empty Wording, which Present hides.
    Present(*ItemInfoIcon::Make(*trIcon, kind).object, title,
            owned > 0 ? Wording::Key("info-owned", engine::Format("{0:N0}", owned)) : Wording(), description);
  }

  void ShowDronePartInfo(const drones::SOPlayerDrone& drone, DronePartChoice part) {
    // Both tables are read by the part's index, so they need an entry for each of the drone's
    // NUM_PARTS parts. Part 1 gives "B" and "info-hard".
    constexpr const char* kLetters[] = {"A", "B", "C"};
    constexpr const char* kDifficulties[] = {"info-normal", "info-hard", "info-crazy"};
    // An index out of range leaves letter and difficulty empty, and the dialog still tells about
    // the drone.
    const bool exists = part.partIndex >= 0 && part.partIndex < drone.NUM_PARTS;
    const std::string letter = exists ? kLetters[part.partIndex] : "";
    const std::string difficulty = exists ? engine::Texts::Of(kDifficulties[part.partIndex]) : "";
    // Asked for the whole drone, whichever of its parts is shown.
    const int collected = drones::PlayerDroneDataManager::Instance()->CountCollectedParts(part.droneIndex);
    Present(*UIItemRewardDrone::Make(*trIcon, part).object,
            Wording::Key("info-part-title", letter, drone.droneName),
            Wording::Key("info-available", collected, drone.NUM_PARTS),
            Wording::Key("info-part-about", NameOfBoss(drone.bossName), difficulty, drone.droneName));
  }

  void Present(SceneObject& cell, const Wording& title, const Wording& available,
               const Wording& description) {
    // SetUp may come again while the cell of the last choice is still there.
    if (gobItemCopy) Destroy(*gobItemCopy);
    gobItemCopy = &cell;
    cell.Get<FadeGroup>()->alpha = 0;
    UIExtension::Appear(*cell.Get<FadeGroup>());
    // Each call sets all three labels and turns off the empty ones, so nothing remains of the
    // choice before.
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
