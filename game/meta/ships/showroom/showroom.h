// The hangar's carousel of ships.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "engine/ui/button.h"
#include "game/state/ships/ship_upgrade.h"
#include "game/ui/kit/showroom.h"

namespace game::ships {

class EachShipInShowroomAnimation : public engine::Component {
 public:
  engine::Name animStart = "start", animIdle = "idle", animUpgrade = "booster";

  void PlayShipEntryAnim();
  void UpgradeAnim();

  void Enabled() override;
  void Disabled() override;

 private:
  engine::Routine Enter();

  engine::RunningRoutine entry;
};

// One ship's slide.
class EachShipInShowroom : public kit::EachItemInShowroom {
 public:
  engine::Ref<EachShipInShowroomAnimation> animation;
  ShipIndex shipIndex;

  bool unlocked() const { return ShipDataManager::GetShipUnlock(shipIndex); }
  const SOShipStat& GetShipSOStats() const { return ShipDataManager::GetSO(shipIndex); }
  const SOShipUpgrade& GetShipSOUpgrade() const { return ShipUpgrades::GetSO(shipIndex); }
  std::array<int, 6> GetShipStats() const { return ShipDataManager::GetShipData(shipIndex); }

  void Subscribe(bool isSub);  // on: the upgrade button upgrades this ship
  // Whether the upgrade, or for a new ship the unlock, can be paid. The first shortage may offer the shop.
  bool CheckEnoughResourcesForAction(bool showMessages) const;
  void CheckNeedStoneForAction() const;       // raises the scene's StoneRequired
  bool CheckShipMaxLevel(bool raises) const;  // with `raises` it also raises CurrentShipMaxLevel
  bool UnlockShip();                          // for its price; false if it is owned or too dear
  void AnnounceUnlock() const;

  void Created() override;

 private:
  void AnnounceNextStep() const;
  void Upgrade();
  void Upgraded();
};

class SpaceshipShowroom : public kit::Showroom {
 public:
  engine::Ref<engine::Button> spaceShipBottomBtn;  // opens the ships' tab, as a touch of the ship does

  EachShipInShowroom& GetCurrentShip() const;
  void Select(ShipIndex ship);                  // follows the scene's OnSelectedShipClick
  void GoTo(ShipIndex ship);                    // raises that event, unless the ship is shown already
  void TwoSubscribeController(ShipIndex ship);  // the upgrade button is for this ship alone
  void OnShipBtnClick() { spaceShipBottomBtn->onClick.Raise(); }
  void Entry() override;
};

}  // namespace game::ships
