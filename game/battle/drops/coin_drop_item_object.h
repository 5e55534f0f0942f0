// A coin's motion: thrown out, it bounces off the sides and the bottom, then a ship nearby attracts it.
#pragma once

#include "game/battle/drops/bonus_item_object.h"

namespace game {

enum class CoinDropItemType { SILVER = 1, GOLD = 3 };
ENUM_NAMES(CoinDropItemType, SILVER, GOLD);

class CoinDropItemObject : public Component, public Hideable {
 public:
  CoinDropItemType coinType = CoinDropItemType::GOLD;
  int coinValue = 1;
  float positionYDisappear = -10;
  float gravity = 1;  // units a second, each second
  int maxBounceBottom = 1, maxBounceLeftRight = 1;
  float bounceMultiplier = 0.8f;  // what a bounce leaves of the speed
  // Without bounces it drifts: its velocity is lerped towards a growing downward speed.
  float speedLerpRatio = 0.3f, flyDownSpeed = 1, flyDownGravity = 1;
  float delayColliderAfterSpawn = 0.25f;  // seconds before the ship can attract it
  Pull pull;
  engine::Event<> onCollected;  // by the ship

  // A negative bounce count means the coin's own maximum.
  void StartSpawn(Vec3 position, Vec2 velocity, float valueMultiplier = 1, bool useBounce = true,
                  int bounceLeftRight = -1, int bounceBottom = -1);
  int CoinValue() const {
    return static_cast<int>(std::lrint(valueMultiplier * static_cast<float>(coinValue)));
  }
  void Hide(bool on) override;

  void Step() override;
  void Touched(const engine::Contact& contact) override;

 private:
  void Bounce(Vec3 at);
  Vec2 velocity;
  float valueMultiplier = 1, driftSpeed = 1;
  double thrown = 0;
  bool bounces = true, hidden = false;
  int leftRight = 0, bottom = 0;
};

}  // namespace game
