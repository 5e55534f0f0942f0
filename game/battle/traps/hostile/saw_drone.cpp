// The hostile Ripsaw: it stands still, and its blades run round rectangles of the screen. Its attack count is
// the seconds for which they run once all are out.
#include "engine/collision/contact.h"
#include "game/battle/drones/moves/hit_stop.h"
#include "game/battle/fight/motion/screen_places.h"
#include "game/battle/traps/hostile/hostile_drone.h"

namespace game::traps {

// One blade, which moves by itself from StartFly until Disappear. Fly takes it from corner to
// corner without end, and clears isHitOnCurrentWay at the start of each leg, so Touched can hurt
// the ship once a leg.
class HostileDrone003SawBlade : public Component {
 public:
  Ref<SceneObject> spriteTransform;
  float spriteRotateSpeed = 360;
  Ref<engine::Trail> trail;
  bool isFlyClockwise = true;
  engine::Rect movePath{-1, -1, 2, 2};  // in shares of the screen
  // 0.5 is the middle of the top edge, 1.5 the middle of the right one.
  float startPositionInPath = 0.5f;     // 0 to 4, clockwise from the top left corner
  float moveSpeed = 1, delayAtCorner = 0;
  engine::Ease easeMove = engine::Ease::InOutSine;
  float damage = 1;
  Ref<Effect> vfxOnCorner, vfxHit;
  SoundFxToPlay sfxHit;
  ShakingConfig shakeOnHit;
  float durationQuickStopTimeOnHit = 0.05f;  // real seconds
  TemplateRef prefabVfxDisappear;

  void StartFly() {
    object->SetWorldPosition({OnPath(startPositionInPath), object->WorldPosition().z});
    // Done after the move, or the trail could be drawn from the old place to the new.
    if (trail) trail->Clear();
    Run(Fly());
  }
  void Disappear() {
    // Blades that were not launched, or have already gone, play no effect.
    if (!object->IsActive()) return;
    PlayOnce(prefabVfxDisappear, object->WorldPosition(), object->Scale().x);
    object->SetActive(false);
  }

  void Update() override {
    spriteTransform->SetAngle(spriteTransform->Angle() + spriteRotateSpeed * engine::Time().delta);
  }
  void Touched(const engine::Contact& contact) override {
    // The order matters: other objects fail the tag test first, and so do not use up the leg's one
    // hit, which the exchange marks as spent.
    if (contact.object.tag != "Player" || std::exchange(isHitOnCurrentWay, true) || !Ship()) return;
    Ship()->TakeHitInCollision(Rounded(damage));
    ParticleSystemExtension::PlayIfExisted(vfxHit.Get());
    sfxHit.PlaySound();
    shakeOnHit.StartShake();
    Run(drones::HitStop(durationQuickStopTimeOnHit));
  }

 private:
  Vec2 OnPath(float position) const {
    const Vec2 low = movePath.Min(), high = movePath.Max();
    // Clockwise from the top left, so 0 to 4 goes round once. 3.5 is halfway up the left edge,
    // between corners 3 and 0, and -1 wraps to 3, the bottom left.
    const Vec2 corners[] = {{low.x, high.y}, high, {high.x, low.y}, low};
    const float along = engine::Repeat(position, 4);
    const int side = static_cast<int>(along);
    return fight::ScreenPlace(Lerp(corners[side % 4], corners[(side + 1) % 4], along - side));
  }
  // Wherever it starts, it heads for a top corner first.
  Routine Fly() {
    // A clockwise blade goes to 1, 2, 3 and on; the other way it goes to 0, -1, -2, which OnPath
    // wraps to corners 0, 3 and 2.
    for (float corner = isFlyClockwise ? 1 : 0;; corner += isFlyClockwise ? 1 : -1) {
      const Vec2 to = OnPath(corner);
      // The time follows from the distance, so long and short sides are flown at the same average
      // speed: 6 units at 2 a second take 3 s. moveSpeed must not be 0.
      const float seconds = Distance(object->WorldPosition().XY(), to) / moveSpeed;
      ParticleSystemExtension::PlayIfExisted(vfxOnCorner.Get());
      isHitOnCurrentWay = false;
      co_await fight::Owned(engine::Tween(object).MoveTo(to, seconds).Ease(easeMove).Delay(delayAtCorner));
    }
  }

  bool isHitOnCurrentWay = false;
};
DESCRIBE(HostileDrone003SawBlade, spriteTransform, spriteRotateSpeed, trail, isFlyClockwise, movePath,
         moveSpeed, delayAtCorner, easeMove, vfxOnCorner, startPositionInPath, damage, vfxHit, sfxHit,
         durationQuickStopTimeOnHit, shakeOnHit, prefabVfxDisappear);

// OnStartAttack launches the blades one after another, and both its normal end and a cancel take
// them away through EndBlades. An inactive blade is one not in flight, which is why EndBlades can
// go through the whole list.
class HostileDrone003 : public HostileDrone {
 public:
  float delayBeforeSpawnSawblade = 1, delayBetweenSawBlade = 1, delayDisappear = 1;
  AnimAssetGroupConfig animControllingSawblades;
  Ref<Effect> vfxlControllingSawblades;
  std::vector<Ref<HostileDrone003SawBlade>> sawBlades;  // they keep their own damage
  Curve numSawBladesOverLevel = OverLevel(1, 1.5f), speedSawBladeOverLevel = OverLevel(1, 1.5f);
  Curve delayAtCornerOverLevel = OverLevel(1, 1.5f), sizeSawBladeOverLevel = OverLevel(1, 1.5f);
  float speedAffectDelaySpawn = 0, speedAffectDelayCorner = 0, difficultyAffectSize = 0;

 private:
  Routine OnStartAttack() override {
    for (const auto& blade : sawBlades) {
      blade->object->SetActive(false);
      LeaveInWorld(*blade->object);
    }
    animManager->DoIdle();
    co_await engine::Seconds(delayBeforeSpawnSawblade);
    animManager->PlayAnimGroup(animControllingSawblades);
    ParticleSystemExtension::PlayIfExisted(vfxlControllingSawblades.Get());
    // A curve value of 4.6 asks for 5 blades, but a list of 3 gives 3. The wait comes before each
    // blade, so with the default delays and a speed factor of 1 the first is out after 2 s.
    for (int i = 0; i < Rounded(At(numSawBladesOverLevel)) && i < std::ssize(sawBlades); ++i) {
      co_await engine::Seconds(delayBetweenSawBlade / BySpeed(speedAffectDelaySpawn));
      Launch(*sawBlades[i]);
    }
    co_await engine::Seconds(static_cast<float>(numAttacks));
    EndBlades();
    animManager->DoIdle();
    co_await engine::Seconds(delayDisappear);
  }
  void OnCanceledAttack() override { EndBlades(); }

  void Launch(HostileDrone003SawBlade& blade) const {
    blade.object->SetActive(true);
    blade.object->SetScale(At(sizeSawBladeOverLevel) * ByDifficulty(difficultyAffectSize));
    blade.delayAtCorner = At(delayAtCornerOverLevel) * BySpeed(speedAffectDelayCorner);
    blade.moveSpeed = At(speedSawBladeOverLevel) * speed;
    // Last, because the first leg is timed from moveSpeed.
    blade.StartFly();
  }
  void EndBlades() {
    ParticleSystemExtension::StopIfExisted(vfxlControllingSawblades.Get());
    for (const auto& blade : sawBlades) blade->Disappear();
  }
};
DESCRIBE(HostileDrone003, delayBeforeSpawnSawblade, animControllingSawblades, vfxlControllingSawblades,
         delayDisappear, sawBlades, numSawBladesOverLevel, speedSawBladeOverLevel, delayAtCornerOverLevel,
         sizeSawBladeOverLevel, delayBetweenSawBlade, speedAffectDelaySpawn, speedAffectDelayCorner,
         difficultyAffectSize);

}  // namespace game::traps
