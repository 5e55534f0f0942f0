// "DialogSelectShip": the eight ships with their values; a worn one is repaired here.
#include "engine/tween/tween.h"
#include "game/app/menu_hub.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/campaign/play/battle_choices.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "game/state/rewards/runtime_data.h"
#include "game/state/ships/durability.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/highlight.h"
#include "game/ui/popups/popup_arguments.h"

namespace game::campaign {
namespace Wear = ships::ShipDamageManager;

// A ship's values, which roll from those of the ship that was shown before.
class ShipInfoUI : public engine::Component {
 public:
  // Most values add talent, equipment and the ship's own figure, with the fraction of the
  // equipment cut off: talent 10, equipment 5.9 and ship 100 give 115.
  void ShowInfo(ShipIndex ship) {
    using namespace ShipDataManager;
    using chapter::TalentType;
    const auto gear = ships::ItemEquippedDataManager::GetAllItemBaseStaticValueOnAShip(ship.Number());
    const auto with = [](TalentType talent, float equipment) {
      return chapter::TalentManager::Instance()->GetTalentValue(talent) + static_cast<int>(equipment);
    };
    const auto health = static_cast<float>(with(TalentType::FullEnergy, gear.hp) + GetShipHp(ship));

    kit::View(object).SetText("ShipName", GetShipNameTxt(ship));
    if (GetShipUnlock(ship) == 1) {
      Roll("Level", GetShipLv(ship), "{0}/50");
    } else {
      // A roll still running from the ship before would write its number over this text, so it is
      // ended first.
      values["Level"].rolling.End();
      kit::View(object).SetText("Level/Value", "_/50");
    }
    Roll("Attack", with(TalentType::PowerUp, gear.dmg) + GetShipDmg(ship));
    // Wear lowers the sum of all health: 1200 at a factor of 0.75 shows as 900.
    Roll("Health", static_cast<int>(Wear::GetShipMaxHpPercentage(ship) * health));
    Roll("Defend", with(TalentType::Protection, gear.armor) + GetShipArmor(ship));
    Roll("Bullet", GetShipPowerByLevel(GetShipLv(ship)));
    Roll("Energy", 0);
    Roll("Durability", Wear::GetShipDurability(ship), engine::Texts::Of("percent"));
  }

 private:
  struct Shown {
    // The number last written, where the next roll starts. A new entry holds 0, so the first roll
    // counts up from there.
    int value = 0;
    engine::RunningTween rolling;
  };

  void Roll(const std::string& name, int to, const std::string& pattern = "{0:N0}") {
    // Stores every step, so a roll that is cut short goes on from what is on screen: 100 to 200
    // stopped at 150, then sent to 80, runs from 150 down. Name and pattern are copied because the
    // tween outlives this call.
    const auto write = [this, name, pattern](int value) {
      values[name].value = value;
      kit::View(object).SetText(name + "/Value", engine::Format(pattern, value));
      if (name == "Durability") ShowDurability(static_cast<float>(value) / 100);
    };
    // Ended before the next one starts, so two rolls never write to the same label.
    values[name].rolling.End();
    values[name].rolling = engine::Tween(this).Roll(values[name].value, to, 0.2f, write);
  }

  void ShowDurability(float share) const {
    using engine::Palette;
    const kit::View parts(object);
    parts.Get<kit::ProgressBar>("Durability/Bar").SetShare(share);
    // Blends in two stretches that meet at 60%. At 30% the color is halfway from "no" to "coin",
    // at 80% halfway from "coin" to "yes".
    parts.Get<engine::Label>("Durability/Value").color =
        share < 0.6f ? Lerp(Palette::Of("no"), Palette::Of("coin"), share / 0.6f)
                     : Lerp(Palette::Of("coin"), Palette::Of("yes"), (share - 0.6f) / 0.4f);
  }

  std::map<std::string, Shown> values;  // by their part's name
};
DESCRIBE(ShipInfoUI);

// Toggling only changes the ship being looked at, kept in shown. Select() alone makes it the
// player's choice; closing in another way leaves the earlier one.
class DialogSelectShip : public BasePopupUI, public Takes<ShipChoice> {
 public:
  // The children must stand in the order of the ship indexes, because ToggleOf() finds them by
  // position.
  Ref<engine::SceneObject> togShips;  // a toggle for each ship

  void SetUp(const ShipChoice& choice) override { energyReq = choice.energy; }

  void Opened() override {
    for (int index = 0; index < kShipCount; ++index) {
      engine::Image& icon = kit::View(ToggleOf(index).object).Get<engine::Image>("Icon");
      icon.picture = rewards::KtRuntimeManager::GetShipData(ShipIndex(index)).icon;
      // A ship not owned is only greyed: its toggle still works, so its values can be seen.
      engine::GreyOut(*icon.object, ShipDataManager::GetShipUnlock(ShipIndex(index)) == 1 ? 0 : 1);
    }
    ToggleOf(GameManager::Instance()->ShipUsingIndex().value).Set(true);
    // Fills in the dialog even if the toggle was already on and reported nothing.
    ShipToggled();
    if (VelmManager::Instance()->tutorial.isShopTutorialSelectShip()) lesson = Run(PointAtSecondShip());
  }

  void ClosePopup() override {
    // The lesson waits for a toggle and would otherwise go on to point into a closed dialog.
    lesson.Stop();
    if (Tutorial& tutorial = VelmManager::Instance()->tutorial;
        std::exchange(tutorial.isTutorialSelectShip, false))
      TutorialHighlight::Instance()->EndTutorialWithLastStep();
    BasePopupUI::ClosePopup();
  }

  void ShipToggled() {
    for (int index = 0; index < kShipCount; ++index) {
      // The ship is set first, as both calls after it read it.
      if (ToggleOf(index).isOn) shown = ShipIndex(index), ShowShipDemo(), ShowButtons();
    }
  }

  void ShowShipDemo() {
    const kit::View parts(object);
    parts.Get<ShipInfoUI>("Info").ShowInfo(shown);
    ShowShipOn(parts.Get<engine::Skeleton>("Hull"), shown);
    // A cost of 0 means that the opener has none to show. Otherwise the number turns red when the
    // player's energy is below it.
    parts.Show("Cost", energyReq > 0);
    const char* energyColor = CurrencyDataSystem::SpendableEnergy() < energyReq ? "#FF001D" : "#FFFFFF";
    parts.SetText("Cost/Value", engine::Format("<color={0}>{1}</color>", energyColor, energyReq));
  }

  void Select() {
    // Must precede closing, since the opener reads the ship in use again when this dialog has
    // closed.
    ShipDataManager::SetFavShip(shown);
    ClosePopup();
  }

  void Repair() {
    // Keeps the ship that was on show at the touch. The player may look at another while a video
    // runs: the first is repaired, and the refresh shows the one in view by then.
    const auto mend = [this, ship = shown] {
      Wear::SetShipDamaged(ship, 0);
      ShowButtons();
      kit::View(object).Get<ShipInfoUI>("Info").ShowInfo(shown);
    };
    // Without a tool the repair waits for a video and costs nothing; with one, the tool is taken
    // and the repair follows at once.
    if (CurrencyDataSystem::RepairTool() < 1)
      return services::AdsManager::Instance()->ShowVideoAds(services::VideoPosOls::RepairShip, {this, mend});
    CurrencyDataSystem::ChangeCurrency(RewardItem::RepairTool, -1);
    mend();
  }

 private:
  engine::Toggle& ToggleOf(int index) const { return *togShips->Children().at(index)->Get<engine::Toggle>(); }

  void ShowButtons() {
    const kit::View parts(object);
    const bool isOwned = ShipDataManager::GetShipUnlock(shown) == 1;
    const int tools = CurrencyDataSystem::RepairTool();
    parts.Show("NotOwned", !isOwned);
    parts.Show("Select", isOwned && Wear::CanSelectShip(shown));
    // Separate from the test for Select, so a ship at 80 or less that is still fit to fly offers
    // both buttons.
    parts.Show("Repair", isOwned && Wear::GetShipDurability(shown) <= 80);
    parts.SetText("Repair/Text",
                  engine::Format("<color={0}>{1}</color>/1", tools < 1 ? "#FF534A" : "#FFFFFF", tools));
    parts.Show("Repair/Video", tools < 1);
  }

  engine::Routine PointAtSecondShip() {
    co_await engine::Seconds(0.5f);
    // Index 1 is the second ship. If it is already on show, the lesson goes straight on to the
    // Select button.
    if (shown.value != 1) TutorialHighlight::Instance()->ShowTutorialWithToggle(*ToggleOf(1).object);
    co_await engine::Until([this] { return shown.value == 1; });
    co_await engine::Seconds(0.5f);
    TutorialHighlight::Instance()->ShowTutorialWithBTNLastStep(kit::View(object).Find("Select"));
  }

  int energyReq = 0;
  ShipIndex shown{0};
  engine::RunningRoutine lesson;
};
DESCRIBE(DialogSelectShip, togShips, ShipToggled, ShowShipDemo, Select, Repair);

}  // namespace game::campaign
