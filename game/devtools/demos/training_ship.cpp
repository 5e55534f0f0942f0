// The ship of the level tool's training scene. Space shows its wing, A takes its guns in and out again.
#include "engine/collision/collider.h"
#include "engine/collision/contact.h"
#include "engine/input/input.h"
#include "engine/skeleton/skeleton.h"
#include "engine/tween/tween.h"
#include "game/battle/bullets/patterns/stream_shots.h"
#include "game/battle/enemies/basic/basic_enemy.h"
#include "game/core/pools/pool_by_id.h"

namespace game::devtools {

using namespace engine;

// Shares two flags with TrainingShipAttack. isDoneIntroShip holds back drags, keys and shots until
// the ship is in place. isbooster goes false on A, and the attack's routine sets it true again
// when the guns are back.
class TrainingShipMovement : public Component {
 public:
  Ref<Skeleton> skeleton;
  Ref<SceneObject> wing;
  bool isDoneIntroShip = false, isbooster = true;

  void Start() override {
    LogInfo(std::to_string(DateTime::Of(2022, 1, 8, 7).ticks));
    Run(Intro());
  }

  void Update() override {
    // A drag during the intro would pull against the tween that moves the ship.
    if (!isDoneIntroShip) return;
    Drag();
    if (Input::Get().KeyWentDown("Space")) ShowWing();
    if (Input::Get().KeyWentDown("A")) isbooster = false;
  }

 private:
  Routine Intro() {
    co_await Seconds(0.1f);
    skeleton->Play("start-ingame");
    co_await Tween(object).MoveTo(Vec3{0, -3.5f, 0}, 1.133f);
    Loop("idle");
    isDoneIntroShip = true;
  }

  // Moves the ship by the finger's step and not to the finger, so a press anywhere leaves it where
  // it is. A finger going from x 1 to 1.5 takes the ship 0.5 to the right.
  void Drag() {
    const Finger& finger = Input::Get().pointer;
    if (finger.cameUp) Loop("idle");
    if (!finger.held) return;
    // On the first tick of a press lastFinger still belongs to the drag before, so the step counts
    // as zero.
    const Vec2 at = finger.InWorld(), step = finger.wentDown ? Vec2() : at - lastFinger;
    lastFinger = at;
    const Vec2 to = object->Position().XY() + step;
    // lastFinger follows the finger even while the ship is stopped at an edge, so the ship leaves
    // the edge as soon as the finger turns back.
    object->SetPosition({std::clamp(to.x, -3.6f, 3.6f), std::clamp(to.y, -6.4f, 6.4f), 0});
    if (step.x != 0) {
      Loop(step.x > 0 ? "Rside-move" : "Lside-move");
      lastSideways = Time().time;
    } else if (Time().time - lastSideways >= 0.2) {
      Loop("idle");
    }
  }

  // Drag asks for a loop tick after tick, and the test keeps the one that is playing from being
  // started again.
  void Loop(Name animation) {
    if (skeleton->Playing() != animation) skeleton->Play(animation, {.loop = true});
  }
  void ShowWing() {
    wing->SetActive(true);
    // A second press starts the eight seconds anew: pressed at 0 and at 5, the wing goes at 13 and
    // not at 8.
    Cancel(&TrainingShipMovement::HideWing);
    After(8, &TrainingShipMovement::HideWing);
  }
  void HideWing() { wing->SetActive(false); }

  Vec2 lastFinger;
  double lastSideways = 0;
};
DESCRIBE(TrainingShipMovement, skeleton, wing);

// Shoots at intervals of fireRate while isbooster holds. When it drops, CollectBooster stops the
// gun animations, plays the change and raises the flag again, and the next shot brings the
// animations back.
class TrainingShipAttack : public Component {
 public:
  Ref<ZedoLinearShot> shot;
  float damage = 1, fireRate = 0.2f;

  void Start() override {
    ship = Get<TrainingShipMovement>();
    shot->bulletNum = 1, shot->bulletSpeed = 10, shot->damage = damage;
    shot->useAutoRelease = true, shot->autoReleaseTime = 3;
  }

  void Update() override {
    if (!ship->isbooster) {
      // isbooster stays false for the whole routine, so without this test a new one would start
      // each tick.
      if (!collecting.Running()) collecting = Run(CollectBooster());
    } else if (cooldown <= 0 && ship->isDoneIntroShip) {
      shot->Shot();
      cooldown = fireRate;
      // The gun loops start with the first shot after the start or after a change of guns; later
      // shots leave them running.
      if (std::exchange(showsAttack, true)) return;
      ship->skeleton->Play("action-shoot1", {.track = 1, .loop = true});
      ship->skeleton->Play("action-shoot2", {.track = 2, .loop = true});
    }
  }
  // Counts on while the guns are changed, so firing can resume at once if fireRate has passed.
  void LateUpdate() override { cooldown -= Time().delta; }

  void Touched(const Contact& contact) override {
    auto* enemy = contact.object.Get<BasicEnemy>();
    if (enemy && contact.object.tag == "enemy") enemy->Die();
  }

 private:
  Routine CollectBooster() {
    showsAttack = false;
    for (const int track : {1, 2}) ship->skeleton->Fade(track, 0);
    co_await ship->skeleton->Play("booster", {.track = 3}).Done();  // above what a drag plays
    ship->skeleton->Clear(3);
    // Comes last, since it lets Update shoot again.
    ship->isbooster = true;
  }

  Ref<TrainingShipMovement> ship;
  float cooldown = 0;
  bool showsAttack = false;
  RunningRoutine collecting;
};
DESCRIBE(TrainingShipAttack, shot, damage, fireRate);

// An enemy costs the bullet and leaves hitEff at the nearest point of its collider; a shield costs
// the bullet without an effect. Other tags let it pass.
class TrainingBulletShip : public Component {
 public:
  TemplateRef hitEff;

  void Touched(const Contact& contact) override {
    const bool isEnemy = contact.object.tag == "enemy";
    if (isEnemy)
      PoolByID::Instance()->GetInstance(*hitEff, contact.other.ClosestPoint(object->WorldPosition().XY()),
                                        Quat());
    if (isEnemy || contact.object.tag == "shield") object->SetActive(false);
  }
};
DESCRIBE(TrainingBulletShip, hitEff);

}  // namespace game::devtools
