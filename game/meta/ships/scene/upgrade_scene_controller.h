// The hangar's hub: which ship is shown, and the events that its tabs share.
//
//   UpgradeSceneController::Instance()->OnSelectedShipClick.Add(this, &Slots::Show);     void Show(ShipIndex)
//   if (UpgradeSceneController::Instance()->CheckResources(RewardItem::Gem, 50, true)) ...
//
// It stands on the scene's root, so it is there when anything below it is created.
#pragma once

#include "game/core/singletons.h"
#include "game/data/currency/reward_item.h"
#include "game/data/ship_id.h"

namespace game::ships {

class SpaceshipShowroom;

class UpgradeSceneController : public OSingeton<UpgradeSceneController> {
 public:
  engine::Ref<SpaceshipShowroom> showroom;

  engine::Event<ShipIndex> OnSelectedShipClick;  // CurrentShip is that ship by then
  engine::Event<> OnUpgradeBtnClick;
  engine::Event<> OnUpgradeSuccess;  // a ship's upgrade or a change of equipment was applied
  engine::Event<> OnUnlockShipSuccess;
  engine::Event<> OnChangeMaterialSuccess;  // stones, recipes or gems were spent or merged
  engine::Event<> CurrentShipMaxLevel;
  engine::Event<int> StoneRequired;  // for the shown ship's next step
  engine::Event<> UpdateNoti;        // badges must be worked out again

  int CampaignLevel = 1;         // the next to play
  std::array<int, 10> stones{};  // the counts of stones 1 to 10

  ShipIndex CurrentShip() const;
  static ShipIndex playerSavedShipIndex();

  // Whether there is that much of a stone, of gems or of gold. With messages, a shortage offers the shop.
  bool CheckResources(RewardItem type, int amount, bool showMessages);
  void ApplyLocalResourceToCurrencyManager();

  // Until the server's equipment is there, the game is offline or six seconds have passed.
  static engine::Routine AwaitEquipment();

  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Start() override { Run(StartUp()); }

 private:
  engine::Routine StartUp();
  void OfferShop(RewardItem lacking);
};

// Base of what shows something about the ship on the stage. It is redrawn when it appears and whenever the
// ship, its level or its equipment changes.
class FollowsShownShip : public engine::Component {
 public:
  void Created() override;
  void Enabled() override { Refresh(); }

 protected:
  virtual void Show(ShipIndex ship) = 0;
  void Refresh();
};

}  // namespace game::ships
