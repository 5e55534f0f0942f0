// A carousel of slides side by side, one screen apart, and the hangar's carousel of ships.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "engine/tween/tween.h"
#include "engine/ui/frame.h"
#include "engine/ui/touch.h"
#include "game/state/ships/ship_upgrade.h"

namespace game::ships {

// Its children are the slides.
class Showroom : public engine::Component {
 public:
  float showroomSlideTime = 0.5f;
  int CurrentSlideIndex = 0;
  bool slideOneTime = false;  // a step has been made, so a jump only records its index

  int CaculateIndex(bool plus);  // one step, round the ends; gives the new index
  void JumpTo(int index);
  void ResetShowroomSlide() { slideOneTime = false; }
  void SetSlide(int index);  // at once

  void Start() override;

 protected:
  virtual void Entry() {}  // a slide has come to rest

 private:
  int Count() const { return static_cast<int>(object->Children().size()); }
  void SlideTo(int index, std::optional<int> from = {});

  float gapBetweenShips = 0;  // interface units
  engine::RunningTween move;
};

class EachItemInShowroom : public engine::Component {
 public:
  void DragBy(float units);
  void BounceBackOriPos();
  void PutBack();
  void Disabled() override { PutBack(); }

 private:
  std::optional<float> oriPosAtShowroom;  // while it is away from it
  engine::RunningTween bounce;
};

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
class EachShipInShowroom : public EachItemInShowroom {
 public:
  engine::Ref<EachShipInShowroomAnimation> animation;
  ShipIndex shipIndex;

  bool unlocked() const { return ShipDataManager::GetShipUnlock(shipIndex); }
  const SOShipStat& GetShipSOStats() const { return ShipDataManager::GetSO(shipIndex); }
  const SOShipUpgrade& GetShipSOUpgrade() const { return ShipUpgrades::GetSO(shipIndex); }

  void Subscribe(bool isSub);  // only the shown ship answers the upgrade button
  // For the upgrade, or the unlock of a ship not owned. The first shortage may offer the shop.
  bool CheckEnoughResourcesForAction(bool showMessages) const;
  bool UnlockShip();  // for its price; false if it is owned or too dear
  void AnnounceUnlock() const;

  void Created() override;

 private:
  void AnnounceNextStep() const;
  void Upgrade();
  void Upgraded();
};

class SpaceshipShowroom : public Showroom {
 public:
  EachShipInShowroom& GetCurrentShip() const;
  void Select(ShipIndex ship);  // follows the scene's OnSelectedShipClick
  // What the player does. Each raises that event.
  void GoTo(ShipIndex ship);
  void OnNextShipBtnClick() { Announce(CaculateIndex(true)); }
  void OnPreviousShipBtnClick() { Announce(CaculateIndex(false)); }

 protected:
  void Entry() override;

 private:
  static void Announce(int index);
};

// Lets a finger drag the shown slide sideways, and turns the carousel if it goes far enough.
class SwipeShowroomHandler : public engine::Component, public engine::Touchable {
 public:
  engine::Ref<Showroom> showroom;
  engine::Event<> next, back;

  bool TakesDrag(engine::Vec2 way) override { return std::abs(way.x) > std::abs(way.y); }
  void DragBegan(const engine::Touch& touch) override;
  void Dragged(const engine::Touch& touch) override;
  void DragEnded(const engine::Touch& touch) override;

 private:
  engine::Ref<EachItemInShowroom> item;
  float deltaValue = 0;  // interface units
};

}  // namespace game::ships
