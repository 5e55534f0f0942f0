/*
 * Plays named animations on a ship's or a wing's skeleton. Ship animations are layered: poses such
 * as idle and super run beneath shooting on tracks 1 and 2 and leaning on track 3, so the ship can
 * do all of them at once. A wing runs as a chain instead, in which the end of one animation starts
 * the idle loop or hides the wing.
 */
#include "game/battle/player/look/ship_animation.h"

#include "engine/value/log.h"
#include "game/battle/field/ship_facts.h"
#include "game/battle/player/player_attack.h"

namespace game {

DESCRIBE(ShipAnimation, timeCDRefreshFly, haveSubFireAnim, muzzle, MoveRight, MoveLeft, Idle, Attack,
         StartAttack, StopAttack, InitSpaceShip, SetSuperAnim);
DESCRIBE(WingAnimation, InitWing, StartWing, EndWing);

void ShipAnimation::Play(Name name, bool toIdle, engine::Callback<> done) {
  Custom().PlayAnimation(name, {.resetToIdle = toIdle, .onComplete = std::move(done)});
}

void ShipAnimation::Intro(engine::Callback<> done) {
  engine::LogInfo("intro " + object->Root().Describe());
  Play("start-ingame", true, std::move(done));
}

// Its own flash takes the place of the skeleton's.
void ShipAnimation::Start() {
  // Looked up once here; Idle and SetSuperAnim rely on it, so a model without this animation keeps
  // its plain idle in super mode.
  haveSuperState = Custom().HaveAnim("idle-wing");
  if (!muzzle) return;
  for (const Name slot : {"muzzle", "muzzle1"}) {
    if (engine::Slot* found = Get<engine::Skeleton>()->FindSlot(slot)) found->hidden = true;
  }
}

// Without a ship or a gun it counts as not super. An animation that is already current is left
// alone, so repeated calls don't restart it.
void ShipAnimation::Idle() {
  const PlayerAttack* gun = Ship() ? Ship()->Object().Get<PlayerAttack>() : nullptr;
  const Name wanted = haveSuperState && gun && gun->super ? "idle-wing" : "idle";
  if (Custom().GetAnimCurrent() != wanted) Play(wanted);
}

void ShipAnimation::SetSuperAnim(bool isShow) {
  if (haveSuperState) Play(isShow ? "idle-wing" : "idle");
}

void ShipAnimation::Attack(int fireIndex) {
  // The index picks both the name and the track: 2 plays "action-shoot2" on track 2, so it doesn't
  // displace the first shot.
  Custom().PlayAnimation("action-shoot" + std::to_string(fireIndex), {.track = fireIndex, .speed = 2});
}
void ShipAnimation::StartAttack() {
  Attack(1);
  if (haveSubFireAnim) Attack(2);
}
void ShipAnimation::StopAttack() {
  SetEmptyTrack(1);
  SetEmptyTrack(2);
}

void ShipAnimation::SetAnimFlyByDirectMove(float xDirect) {
  // Update counts this down. With a refresh time of 0.5, a call 0.2 seconds after an accepted one
  // is dropped.
  if (untilRefresh > 0) return;
  untilRefresh = timeCDRefreshFly;
  if (xDirect > 0) MoveRight();
  if (xDirect < 0) MoveLeft();
}

// Uses the animation as a range of poses: at speed 0 it stands still, and its time is set by hand.
// For -0.5 and a length of 1 second, "Lside-move" is held at 0.495. The factor 0.99 keeps a full
// lean just short of the end.
void ShipAnimation::Bank(float to) {
  constexpr int kTrack = 3;
  const Name side = to > 0 ? "Rside-move" : "Lside-move";
  engine::Skeleton& skeleton = *Get<engine::Skeleton>();
  if (skeleton.Playing(kTrack) != side) skeleton.Play(side, {.track = kTrack, .speed = 0, .mix = 0});
  skeleton.Current(kTrack)->time = skeleton.Length(side) * std::min(std::abs(to), 1.f) * 0.99f;
}

void ShipAnimation::Recoil() {
  engine::Skeleton& skeleton = *Get<engine::Skeleton>();
  // Shares track 1 with Attack(1), so either replaces the other. The queued fade then frees the
  // track for the pose beneath.
  skeleton.Play("action-shoot1", {.track = 1, .mix = 0});
  skeleton.QueueFade(1, 0.08f);
  if (muzzle) muzzle->Play();
}

void WingAnimation::InitWing(float lifeTime) {
  object->SetActive(true);
  StartWing();
  // Drops the end set by an earlier call. Called with 5 at second 0 and again at second 3, the
  // wing closes at 8, not at 5.
  Cancel(&WingAnimation::EndWing);
  After(lifeTime, &WingAnimation::EndWing);
}

void WingAnimation::EndWing() { PlayAnim("end", false, {this, &WingAnimation::Hide}); }

void WingAnimation::Hide() {
  engine::LogInfo("end wing disable oject " + object->Describe());
  object->SetActive(false);
}

void WingAnimation::PlayAnim(Name name, bool endToIdle, const engine::Callback<>& done) {
  engine::LogInfo("Play Anim name :" + name.Text() + " " + object->Describe());
  engine::Skeleton& skeleton = *Get<engine::Skeleton>();
  // Only one completion is awaited at a time: starting another animation drops the previous one's
  // callback uncalled. That also keeps a restarted wing from being hidden by its earlier end.
  skeleton.completed.RemoveOwner(this);
  skeleton.Play(name);
  skeleton.completed.Add(this, [this, endToIdle, done](engine::TrackEntry&) {
    // Has to come before done, which may start another animation whose listener must stay.
    Get<engine::Skeleton>()->completed.RemoveOwner(this);
    if (endToIdle) IdleAnim();
    done();
  });
}

}  // namespace game
