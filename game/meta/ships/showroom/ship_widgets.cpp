// What shows the ship on the stage in words and numbers, and the row of icons that chooses it.
#include "engine/asset/config.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/ships/scene/upgrade_scene_controller.h"
#include "game/meta/ships/showroom/showroom.h"
#include "game/state/rewards/reward_looks.h"
#include "game/state/ships/durability.h"
#include "game/state/ships/sprite_album.h"
#include "game/state/shop/ship_products.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {
namespace {

// An owned ship gets the `level` wording with its level and the highest one, as in "3/" followed
// by kHighestLevel. Any other ship gets the `locked` wording, which takes no number.
engine::Wording ShipLevelText(ShipIndex ship, const char* level, const char* locked) {
  if (!ShipDataManager::GetShipUnlock(ship)) return engine::Wording::Key(locked);
  return engine::Wording::Key(
      level, engine::Format("{0}/{1}", ShipDataManager::GetShipLv(ship), ShipDataManager::kHighestLevel));
}

// Level, damage, HP, armor and power at level 1: what a ship shows until it is owned.
std::array<int, 6> FirstLevelData(ShipIndex ship) {
  using namespace ShipDataManager;
  // Five values fill six slots, so the last one is zero. The order has to match GetShipData and
  // GetFinalShipData, because the callers read either source by the same slot numbers: 1 damage, 2
  // HP, 3 armor, 4 power.
  return {1, GetShipDmg(ship, true), GetShipHp(ship, true), GetShipArmor(ship, true),
          GetShipPower(ship, true)};
}

void DescribeItem(RewardItem item) {
  CanvasPopup::instance()->Show("ShowDialogItemInfo", kit::ItemInfoChoice{item});
}

}  // namespace

// One icon of the row. `shipIndex` is the ship it stands for, while Show receives the ship on the
// stage; only the selection mark compares the two.
class EachIconShipInShowroom : public FollowsShownShip {
 public:
  ShipIndex shipIndex;

  void OnIconClick() { UpgradeSceneController::Instance()->showroom->GoTo(shipIndex); }
  // The lock tint and the level come 0.1 seconds later than the rest of the icon, through
  // DelayStart.
  void Start() override { After(0.1f, &EachIconShipInShowroom::DelayStart); }

 protected:
  void Show(ShipIndex shown) override {
    const kit::View parts(object);
    parts.Get<engine::Image>("Ship").picture =
        engine::Config<SpriteAlbumSO>("ships/album").GetByIndex(shipIndex.value);
    parts.Show("Selected", shown == shipIndex);
    parts.Get<kit::Badge>("Badge").Show(ShipUpgrades::QualifyToUnlock(shipIndex));
    // Until DelayStart has run, a redraw ends here with the picture, the selection mark and the
    // badge up to date.
    if (!showsLevel) return;
    engine::GreyOut(parts.Find("Ship"), ShipDataManager::GetShipUnlock(shipIndex) ? 0 : 1);
    parts.SetText("Level", ShipLevelText(shipIndex, "hangar-berth-level", "hangar-berth-locked"));
  }

 private:
  // The flag has to be set before Refresh, or the redraw would stop at the early return in Show
  // again.
  void DelayStart() {
    showsLevel = true;
    Refresh();
  }

  bool showsLevel = false;
};
DESCRIBE(EachIconShipInShowroom, shipIndex, OnIconClick);

class ShipNameUpgradeTxt : public FollowsShownShip {
 protected:
  void Show(ShipIndex ship) override {
    engine::Label& name = *Get<engine::Label>();
    name.SetText(ShipDataManager::GetShipNameTxt(ship));
    // The width is measured from the label, so the text must be set first. The extra 20 leaves
    // room around the name.
    Get<engine::Frame>()->SetWidth(name.PreferredWidth() + 20);
  }
};
DESCRIBE(ShipNameUpgradeTxt);

// Its children are the stars.
class ShipStarUI : public FollowsShownShip {
 public:
  std::array<engine::PictureRef, 2> starSprite;  // empty, full
  engine::Color color;                           // of the empty ones

 protected:
  void Show(ShipIndex ship) override {
    // Counts down across the images in child order. With shipStar at 3 and five images, the first
    // three see 3, 2 and 1 and are full; the last two see 0 and -1 and are empty.
    int left = ShipDataManager::GetSO(ship).shipStar;
    for (engine::Image* star : object->AllBelow<engine::Image>()) {
      const bool isFull = left-- > 0;
      // The bool is the index: false picks the empty picture, true the full one.
      star->picture = starSprite[isFull];
      star->color = isFull ? engine::Color{} : color;
    }
  }
};
DESCRIBE(ShipStarUI, starSprite, color);

// The stage's light takes the ship's own color.
class ShipStageLight : public FollowsShownShip {
 public:
  // Indexed by the ship's value, so the entries must stand in ship order.
  std::array<engine::Color, kShipCount> colors;

 protected:
  void Show(ShipIndex ship) override {
    for (engine::Image* light : object->AllBelow<engine::Image>()) {
      engine::Color to = colors[ship.value];
      // Each light keeps its own alpha, so only the hue changes and faint lights stay faint. The
      // change takes half a second.
      to.a = light->color.a;
      engine::Tween(light).To(&engine::Sprite::color, to, 0.5f);
    }
  }
};
DESCRIBE(ShipStageLight, colors);

// Damage, HP and armor with all that the ship wears. A gain rolls up.
class ShipTotals : public FollowsShownShip {
 protected:
  // Compares the new totals with those of the last call and rolls each one that differs, down as
  // well as up: from 120 to 150, or back to 120 for a weaker ship. On the first call the old
  // values are zeros, so the numbers roll up from 0.
  void Show(ShipIndex ship) override {
    const std::array<int, 6> now =
        ShipDataManager::GetShipUnlock(ship) ? ShipDataManager::GetFinalShipData(ship) : FirstLevelData(ship);
    // Slot 0 is the level, which has no label here, so the names start at slot 1.
    int stat = 1;
    for (const char* name : {"Attack/Value", "Health/Value", "Armor/Value"}) {
      if (now[stat] != shown[stat])
        UITextExtension::LinearIntN0(kit::View(object).Get<engine::Label>(name), shown[stat], now[stat],
                                     0.3f);
      ++stat;
    }
    // Stored after the loop, which still needs the old values. The next roll starts from these
    // numbers even if the present one has not finished.
    shown = now;
  }

 private:
  std::array<int, 6> shown{};
};
DESCRIBE(ShipTotals);

// The ship's own values, and the buttons for its next step.
class ShipSheet : public FollowsShownShip {
 protected:
  // Switches between two sets of parts: durability and the upgrade button for an owned ship, the
  // unlock button for one that is not. The values come from GetShipData here, while ShipTotals
  // uses GetFinalShipData.
  void Show(ShipIndex ship) override {
    const kit::View parts(object);
    const bool isOwned = ShipDataManager::GetShipUnlock(ship);
    parts.SetText("ShipLevel", ShipLevelText(ship, "gear-cell-level", "hangar-locked"));
    parts.SetText("About", ShipDataManager::GetSO(ship).ShipDescription);
    ShowStats(ship);
    parts.Show("Durability", isOwned);
    parts.SetText("Durability/Text",
                  engine::Wording::Key("percent", ShipDamageManager::GetShipDurability(ship)));

    parts.Show("UpgradeShip", isOwned);
    parts.Show("UnlockShip", !isOwned);
    // The unlock button stays in view but grey until the ship's stage is passed; the requirement
    // is shown for just that time.
    engine::GreyOut(parts.Find("UnlockShip"), ShipUpgrades::IsStagePassed(ship) ? 0 : 1);
    parts.Show("Requirement", !isOwned && !ShipUpgrades::IsStagePassed(ship));
    // The price goes to whichever of the two buttons is visible.
    parts.SetText(isOwned ? "UpgradeShip/Price" : "UnlockShip/Price", PriceText(ship));
    // A shop id is what marks a ship as sold for money. Without one the button is hidden and no
    // price is asked for.
    const bool isSold = !isOwned && !shop::ShipProducts::ProcessShipIapShopId(ship).empty();
    parts.Show("BuyShip", isSold);
    if (isSold) parts.SetText("BuyShip", shop::ShipProducts::GetPrice(ship));
  }

 private:
  // Each bar is the share of what the best ship reaches.
  void ShowStats(ShipIndex ship) const {
    // The rows must keep the order of slots 1 to 4, since the loop pairs them by counting. A
    // damage of 450 fills 450 / 900 = 0.5 of its bar, and a value above the best is held at 1.
    constexpr std::pair<const char*, float> kBars[] = {
        {"Damage", 900}, {"Hull", 1500}, {"Plating", 650}, {"Power", 15}};
    const std::array<int, 6> values =
        ShipDataManager::GetShipUnlock(ship) ? ShipDataManager::GetShipData(ship) : FirstLevelData(ship);
    int stat = 1;
    for (const auto& [name, best] : kBars) {
      const kit::View row(&kit::View(object).Find(name));
      row.SetText("Value", engine::Format("{0:N0}", values[stat]));
      // The slot moves on here, after both the number and the bar have used it.
      row.Get<kit::ProgressBar>("Bar").RollTo(std::min(1.f, values[stat++] / best));
    }
  }
  // Joins the costs of the next step with spaces, each as the item's sprite and its amount. Costs
  // of zero or less are left out, so a step that costs nothing gives an empty text.
  static std::string PriceText(ShipIndex ship) {
    std::string text;
    for (const auto& [item, amount] : ShipUpgrades::PriceOfNextStep(ship)) {
      if (amount <= 0) continue;
      const std::string number = engine::Format("{0:N0}", amount);
      // Each cost is checked by itself, so every item that falls short turns red and not just the
      // first one.
      const bool isLacking = ShipUpgrades::FirstLacking({{item, amount}}).has_value();
      text += engine::Format("{0}<sprite={1}>{2}", text.empty() ? "" : " ", static_cast<int>(item),
                             isLacking ? "<color=#FF6B7A>" + number + "</color>" : number);
    }
    return text;
  }
};
DESCRIBE(ShipSheet);

class DisplayStoneInUpgrade : public FollowsShownShip {
 public:
  // Asks the scene for the ship at the moment of the click, so no copy of the shown ship has to be
  // kept here.
  void OnClick() { DescribeItem(StoneOf(UpgradeSceneController::Instance()->CurrentShip())); }

 protected:
  // While On() holds, the text is written at the end of the frame, after the other work of that
  // frame; otherwise it is written at once.
  void Show(ShipIndex ship) override {
    if (On()) return void(Run(WriteAtEndOfFrame(ship)));
    Write(ship);
  }

 private:
  engine::Routine WriteAtEndOfFrame(ShipIndex ship) {
    co_await engine::EndOfFrame();
    Write(ship);
  }
  void Write(ShipIndex ship) {
    // The sprites for stones follow the ship's value with an offset of 2, so value 0 uses sprite 2
    // and value 3 uses sprite 5. The count is looked up by the ship's Number() instead.
    kit::View(object).SetText({}, engine::Format("<sprite={0}>  x{1}", ship.value + 2,
                                                 CurrencyDataSystem::GetStone(ship.Number().value)));
  }
};
DESCRIBE(DisplayStoneInUpgrade, OnClick);

// The first ship needs no tickets.
class ShipTicketUIInUpgrade : public FollowsShownShip {
 public:
  void OnClick() { DescribeItem(TicketOf(UpgradeSceneController::Instance()->CurrentShip())); }

 protected:
  void Show(ShipIndex ship) override {
    const kit::View parts(object);
    // Only the group's visibility depends on the ship; the icon and the count are written in
    // either case.
    Get<engine::FadeGroup>()->Show(ship.value > 0);
    parts.Get<engine::Image>("Icon").picture = rewards::IconOf(TicketOf(ship));
    parts.SetText("Text", "x" + std::to_string(BoosterDataSystem::GetShipTicket(ship.Number())));
  }
};
DESCRIBE(ShipTicketUIInUpgrade, OnClick);

class LockedShipRequireCampainTxt : public FollowsShownShip {
 protected:
  void Show(ShipIndex ship) override {
    Get<engine::Label>()->SetText(
        engine::Wording::Key("hangar-requires", ShipUpgrades::GetSO(ship).levelUnlock));
  }
};
DESCRIBE(LockedShipRequireCampainTxt);

// Unlike the labels above, it does not follow the shown ship: the text changes when a caller
// passes a level to SetTxt.
class RequiredUpgradeTxt : public engine::Component {
 public:
  void SetTxt(int level) { Get<engine::Label>()->SetText(engine::Wording::Key("hangar-pass-stage", level)); }
};
DESCRIBE(RequiredUpgradeTxt, SetTxt);

// Marks the label of a ship's combat power. It leaves the text as it is.
class CombatPowerUI : public engine::Component {
 public:
  engine::Ref<engine::Label> cpTxt;
};
DESCRIBE(CombatPowerUI, cpTxt);

// Marks where a price is shown.
class UICurrencyPack : public engine::Component {
 public:
  engine::Ref<engine::Frame> UICurrencyItem;
};
DESCRIBE(UICurrencyPack, UICurrencyItem);

}  // namespace game::ships
