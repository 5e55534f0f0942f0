// The pages of assets/templates/gallery/shots: guns fire again and again at a ship that follows the finger
// and loses health.
#include "engine/collision/contact.h"
#include "engine/draw/properties.h"
#include "engine/input/input.h"
#include "engine/object/pool.h"
#include "engine/ui/label.h"
#include "game/battle/bullets/jobs/shooters.h"
#include "game/battle/bullets/plain/steered_bullets.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"
#include "game/battle/field/ship_facts.h"
#include "game/battle/player/bullets/bullet_parts.h"
#include "game/fx/sound_manager.h"

namespace game {

using namespace engine;

// Fires all shots below it, waits until the last volley has ended, and rests.
class ShotRange : public Component {
 public:
  float rest = 1.5f;
  void Start() override { Run(Fire()); }
  void Disabled() override {  // the next page begins with an empty sky
    for (SceneObject* bullet : Objects().FindAllByTag("Ebull")) bullet->SetActive(false);
  }

 private:
  Routine Fire() {
    // The shots are gathered once, when the routine starts, so one that is added below later
    // doesn't fire.
    std::vector<Ref<ZedoBaseShot>> shots;
    for (ZedoBaseShot* shot : object->AllBelow<ZedoBaseShot>()) shots.push_back(shot);
    // True while at least one shot is busy. With no shots it is false at once, and the loop just
    // rests.
    const auto fires = [&] {
      return std::any_of(shots.begin(), shots.end(), [](const auto& shot) { return shot->Shooting(); });
    };
    co_await Seconds(0.5f);
    while (true) {
      for (const Ref<ZedoBaseShot>& shot : shots) shot->Shot();
      while (fires()) co_await NextTick();
      // The rest counts from the end of the longest volley: if that takes 4 seconds, a rest of 1.5
      // gives a new one about every 5.5.
      co_await Seconds(rest);
    }
  }
};
DESCRIBE(ShotRange, rest);

// Takes the place of the player's ship for whatever asks Ship(). It follows the finger, loses
// health through Touched and TakeHit, and comes back 1.5 seconds after it dies, so a page can go
// on without end.
class RangeShip : public Component, public IShip {
 public:
  float healthMax = 200;
  Ref<Drawer> hull;
  Ref<Sprite> bar;
  TemplateRef wreck;

  SceneObject& Object() override { return *object; }
  Vec2 Velocity() const override { return moved; }
  bool IsDead() const override { return health <= 0; }
  bool TakesDamage() const override { return health > 0; }
  // A dead ship ignores hits, so there is one wreck and one Revive for each death. Health stops at
  // 0: with 10 left, a hit of 25 leaves 0 and the bar runs empty.
  void TakeHit(float damage) override {
    if (IsDead()) return;
    health = std::max(0.f, health - damage);
    // The flash jumps to full and then fades within 0.2 seconds.
    hull->flash = 1;
    Tween(hull).To(&Drawer::flash, 0, 0.2f);
    Tween(bar).To(&Sprite::filled, health / healthMax, 0.15f);
    SoundManager::PlaySoundFx("hurt", 0.7f, 0.08f);
    if (!IsDead()) return;
    Spawn(*wreck, {.inWorld = object->WorldPosition()});
    SoundManager::PlaySoundFx("explosion_large");
    // Revive switches this same object on again. Until then TakesDamage is false, and Touched
    // passes over bullets.
    hull->object->SetActive(false);
    After(1.5f, &RangeShip::Revive);
  }
  void TakeHitInCollision(float damage) override { TakeHit(damage); }
  // IShip demands these three, but the range has no shield and no lasting effects. The callback
  // given with the poison isn't called.
  void EnableShield(float) override {}
  void SetIceAdverseEffect(float) override {}
  void SetPoisonAdverseEffect(float, float, engine::Callback<>) override {}

  void Created() override {
    // ShotRack::Send reads Ship() without a test to aim its missiles, so a page with such missiles
    // needs a ship as well.
    Ship() = this;
    health = healthMax;
  }
  void Update() override {
    const Finger& finger = Input::Get().pointer;
    const Vec2 from = object->WorldPosition().XY();
    // The ship aims 0.6 units above the finger, where it stays visible, and moves at most 0.3
    // units per Update. A target 1 unit away is reached in four: 0.3, 0.6, 0.9, 1.
    if (finger.held) object->SetWorldPosition(MoveTowards(from, finger.InWorld() + Vec2{0, 0.6f}, 0.3f));
    // Velocity gives this step, in units per Update and not per second; it is zero while the ship
    // rests.
    moved = object->WorldPosition().XY() - from;
  }
  void Touched(const Contact& contact) override {
    if (contact.object.tag != "Ebull" || !TakesDamage()) return;
    // The damage comes from whatever part of the bullet has an IGetDamage; a bullet without one
    // does no harm.
    if (auto* source = contact.object.GetBelow<IGetDamage>())
      TakeHit(static_cast<float>(source->GetDamage()));
  }
  void Revive() {
    health = healthMax;
    // The bar can be set directly, because the tween of the last hit took 0.15 seconds and ended
    // long ago.
    bar->filled = 1;
    hull->object->SetActive(true);
  }

 private:
  float health = 0;
  Vec2 moved;
};
DESCRIBE(RangeShip, healthMax, hull, bar, wreck);

// Sends things that no shot fires: some at once, side by side, again and again.
class ShotRack : public Component {
 public:
  TemplateRef what;
  float pause = 2;
  int count = 1;
  float apart = 1;    // units between them
  float between = 0;  // degrees
  float speed = 0;    // of what has to be shot off
  void Start() override { Every(pause, &ShotRack::Send, TimeKind::Game, 0.4f); }

 private:
  void Send() {
    for (int i = 0; i < count; ++i) {
      // Places are counted from the middle: a count of 3 gives -1, 0 and 1, a count of 2 gives
      // -0.5 and 0.5, and a single one stands at 0.
      const float side = static_cast<float>(i) - static_cast<float>(count - 1) / 2;
      const float angle = object->WorldAngle() + between * side;
      SceneObject& sent =
          Spawn(*what, {.angle = angle,
                        .active = false,
                        .inWorld = object->WorldPosition() + object->Right() * (apart * side)});
      sent.SetActive(true);
      // Missiles and straight bullets have to be shot off, and speed matters to them alone. The
      // target is set before Shoot. The 90 degrees make angle 0 fly up, so a rack turned by 180
      // shoots down.
      if (auto* missile = sent.Get<FollowMissile>()) {
        missile->followTarget = &Ship()->Object();
        missile->Shoot(sent.WorldPosition().XY(), Direction(angle + 90) * speed);
      }
      if (auto* straight = sent.Get<StraightBullet>())
        straight->Shoot(sent.WorldPosition().XY(), Direction(angle + 90) * speed);
    }
  }
};
DESCRIBE(ShotRack, what, pause, count, apart, between, speed);

// Fires the job bullets of the shooter beside it.
class SwarmRange : public Component {
 public:
  float pause = 2.5f;
  // Unlike ShotRange this doesn't wait for the last bullets to end; the pause alone sets the
  // rhythm.
  void Start() override { Every(pause, &SwarmRange::Fire, TimeKind::Game, 0.5f); }

 private:
  // The shooter must be on this same object.
  void Fire() { Get<bullet_hell::JobShooter>()->StartShoot(); }
};
DESCRIBE(SwarmRange, pause);

}  // namespace game
