// The animations of ship and wing models, by what they are for.
#pragma once

#include "engine/particles/effect.h"
#include "game/fx/skeletal_animation_custom.h"

namespace game {

class ShipAnimation : public engine::Component {
 public:
  float timeCDRefreshFly = 0;  // minimum seconds between two starts of a sideways move
  bool haveSubFireAnim = true;
  engine::Ref<engine::Effect> muzzle;  // flashes with every volley

  void MoveRight() { Play("Rside-move"); }
  void MoveLeft() { Play("Lside-move"); }
  void Idle();
  void Attack(int fireIndex);
  void StartAttack();
  void StopAttack();
  void Intro(engine::Callback<> done = {});
  void CollectBooster(engine::Callback<> done = {}) { Play("booster", true, std::move(done)); }
  void Die(engine::Callback<> done = {}) { Play("die", false, std::move(done)); }
  void InitSpaceShip() { After(0.1f, &ShipAnimation::Open); }
  void SetSuperAnim(bool isShow);
  void SetEmptyTrack(int track) { Custom().SetEmptyTrack(track); }
  void SetAnimFlyByDirectMove(float xDirect);

  // Leans as far as asked, from -1 to the left to 1 to the right, over whatever else plays.
  void Bank(float to);
  void Recoil();  // of one volley

  void Start() override;
  void Update() override { untilRefresh -= engine::Time().delta; }

 private:
  SkeletalAnimationCustom& Custom() const { return *object->Get<SkeletalAnimationCustom>(); }
  void Play(Name name, bool toIdle = false, engine::Callback<> done = {});
  void Open() { Play("start", true); }

  float untilRefresh = 0;
  bool haveSuperState = false;
};

// A wing that comes, stays for its time and goes.
class WingAnimation : public engine::Component {
 public:
  void InitWing(float lifeTime);  // restarts it if it is showing
  void StartWing() { PlayAnim("start", true); }
  void EndWing();  // it hides once it has closed
  void PlayAnim(Name name, bool endToIdle = false, const engine::Callback<>& done = {});
  void IdleAnim() { Get<engine::Skeleton>()->Play("idle-low", {.loop = true}); }

 private:
  void Hide();
};

}  // namespace game
