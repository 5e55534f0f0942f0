// Loot on its way to the ship: thrown out, it bounces off the sides and the bottom until the ship attracts
// it.
#pragma once

#include "game/battle/drops/bonus_item_object.h"
#include "game/battle/drops/loot/loot.h"
#include "game/battle/field/loot_collector.h"
#include "game/core/util/numbers.h"

namespace game {

class FallingPickup : public Component, public Hideable, public CountedLoot {
 public:
  float positionYDisappear = -10;
  bool enableBounceWithGravity = true;
  float gravity = 1;  // units a second, each second
  int maxBounceBottom = 1, maxBounceLeftRight = 1;
  float bounceLeftRightMultiplier = 0.8f, bounceBottomMultiplier = 0.8f;  // what a bounce leaves of the speed
  // Without bounces it drifts: its velocity is lerped towards a speed that begins upwards and falls.
  float speedLerpRatio = 0.3f, flyDownSpeed = 1, flyDownGravity = 1;
  Pull pull;

  void Hide(bool on) override;
  bool Hidden() const override { return hidden; }
  // Both end the pickup's flight. Once it has ended, they do nothing.
  void CollectItem();  // the ship has it, wherever it is
  virtual void VanishOnOutsideScreen() { object->SetActive(false); }
  void Step() override;
  void Touched(const engine::Contact& contact) override;

 protected:
  // A negative bounce count means the pickup's own maximum.
  void Launch(Vec3 position, Vec2 thrownWith, int bounceLeftRight = -1, int bounceBottom = -1);
  double Age() const;
  virtual bool IsDrawn(Vec3 at) { return pull.Draws(at); }
  virtual void ShowOn(ILootCollector& collector) = 0;

 private:
  void Bounce(Vec3 at);
  Vec2 velocity;
  float flyDownSpeedReal = 1;
  double timeStartSpawn = 0;
  bool hidden = false;
  int bounceLeftRightCount = 0, bounceBottomCount = 0;
};

// Coins and gems scatter for a moment before a ship beside them takes them.
class ScatteredPickup : public FallingPickup {
 public:
  float delayColliderAfterSpawn = 0.25f;

 protected:
  bool IsDrawn(Vec3 at) override { return Age() > delayColliderAfterSpawn && pull.Draws(at); }
};

enum class CoinDropItemType { SILVER = 1, GOLD = 3 };
ENUM_NAMES(CoinDropItemType, SILVER, GOLD);

class CoinDropItemObject : public ScatteredPickup {
 public:
  CoinDropItemType coinType = CoinDropItemType::SILVER;
  int coinValue = 1;

  void StartSpawn(Vec3 position, Vec2 velocity, float valueMultiplier = 1, bool useBounce = true,
                  int bounceLeftRight = -1, int bounceBottom = -1);
  int CoinValue() const { return CoinValue(valueMultiplier); }
  int CoinValue(float multiplier) const { return Rounded(multiplier * static_cast<float>(coinValue)); }

 private:
  void Gain() override { OnCollideResource().Raise(RewardItem::Gold, CoinValue()); }
  void ShowOn(ILootCollector& collector) override { collector.CollectCoin(static_cast<int>(coinType)); }
  float valueMultiplier = 1;
};

class GemDropItem : public ScatteredPickup {
 public:
  void StartSpawn(Vec3 position, Vec2 velocity) { Launch(position, velocity); }

 private:
  void Gain() override { OnCollideResource().Raise(RewardItem::Gem, 1); }
  void ShowOn(ILootCollector& collector) override { collector.CollectGem(); }
};

// Stones, equipment and recipes are heavier, and hop up by themselves.
class HoppingPickup : public FallingPickup {
 public:
  HoppingPickup() { gravity = 3; }
  engine::FloatRange initVelocityXRange{-1, 1}, initVelocityYRange{0, 1};
  engine::Color effectColor{1, 1, 1};  // of the glitter on the ship

 protected:
  void Hop(Vec3 position);
  void ShowOn(ILootCollector& collector) override { collector.CollectInfiniteStone(effectColor); }
};

class InfiniteStoneObject : public HoppingPickup {
 public:
  int stoneType = -1;
  RewardItem rewardItem = RewardItem::Stone1;

  // `collected` gets the stone's type.
  void StartSpawn(Vec3 position, engine::Callback<int> collected, engine::Callback<> vanished,
                  bool enableBouncing);
  void VanishOnOutsideScreen() override;

 private:
  void Gain() override;
  engine::Callback<int> onCollected;
  engine::Callback<> onVanishedOutsideScreen;
};

// Shows a piece of equipment or a recipe that is already the player's. No magnet draws it, but it follows a
// ship that it has fallen past.
class ItemDropGamePlay : public HoppingPickup {
 public:
  engine::Event<> onCollected;
  void VanishOnOutsideScreen() override {}
  void Enabled() override { Hop(object->WorldPosition()); }

 private:
  bool IsDrawn(Vec3 at) override;
  void Gain() override { onCollected.Raise(); }
};

// A token of a seasonal event, which sinks like a bonus.
class ItemGameplayCollide : public BonusItemObject, public CountedLoot {
 public:
  RewardItem rewardItem = RewardItem::PumpkinCoin;
  int amount = 1;
  void Enabled() override;

 protected:
  bool GiveBonus() override;
  void Gain() override { OnCollideResource().Raise(rewardItem, amount); }
};

}  // namespace game
