/*
 * Checks which objects are told of a meeting or parting, in what order and at which moment. Ears
 * on the colliding objects append lines to one shared story; a test changes the world, ticks, then
 * takes the lines out and compares them in order. Lines already there before a tick were told by
 * the change itself, which is how the tests tell an immediate report from one that waits for the
 * step.
 */
#include <gtest/gtest.h>

#include "engine/collision/body.h"
#include "engine/collision/collisions.h"
#include "engine/collision/contact_forwarder.h"
#include "engine/object/game.h"

using namespace engine;

namespace {

std::vector<std::string> story;

struct Ear : Component {
  // Runs after the line is written, so a test can end an object in the middle of the report.
  std::function<void()> onTouch;
  void Tell(const char* what, const Contact& contact) {
    story.push_back(object->name.Text() + what + contact.object.name.Text());
  }
  void Touched(const Contact& contact) override {
    Tell(" met ", contact);
    if (onTouch) onTouch();
  }
  void Parted(const Contact& contact) override { Tell(" left ", contact); }
};
struct PatientEar : Ear {
  void Touching(const Contact& contact) override { Tell(" feels ", contact); }
};

struct Contacts : testing::Test {
  Game game{{.assets = "tests/engine/collision/assets"}};
  Collisions& collisions = game.Add<Collisions>();

  SceneObject& Make(const char* name, Vec2 at, const char* layer, float radius = 0.5f) {
    // Stays inactive until layer, radius and Ear are set, so the collider becomes active with its
    // final values.
    SceneObject& object = MakeObject(name, {.position = at, .active = false});
    object.layer.number = static_cast<uint8_t>(Layers::Get().Find(layer));
    object.Add<CircleCollider>().radius = radius;
    object.Add<Ear>();
    object.SetActive(true);
    return object;
  }
  std::vector<std::string> Tick() {
    game.Tick();
    return Story();
  }
  // Hands over the lines and leaves the story empty, so each line is compared once.
  std::vector<std::string> Story() { return std::exchange(story, {}); }
  void SetUp() override { story.clear(); }
};
using Lines = std::vector<std::string>;
const Lines kMet{"E met b", "b met E"}, kLeft{"E left b", "b left E"};

TEST_F(Contacts, BothSidesHearOfEachMeetingAndPartingHoweverItEnds) {
  SceneObject& bullet = Make("b", {3, 0}, "Bullet", 0.1f);
  SceneObject& enemy = Make("E", {0, 0}, "Enemy");
  Make("other enemy", {0, 0}, "Enemy");
  Make("far", {32, 64}, "Enemy", 1);  // the same cell of the repeating grid
  Destroy(*Objects().FindByName("other enemy"));
  EXPECT_EQ(Tick(), Lines{});
  const struct {
    const char* how;
    std::function<void()> part, back;
  } ways[] = {
      {"moved",
       [&] {
         bullet.SetPosition({0, 3});
       },
       [&] { bullet.SetPosition({}); }},
      {"deactivated", [&] { bullet.SetActive(false); }, [&] { bullet.SetActive(true); }},
      {"collider off", [&] { enemy.Get<Collider>()->SetEnabled(false); },
       [&] { enemy.Get<Collider>()->SetEnabled(true); }},
      {"shrunk",
       [&] {
         // The radii now add up to 0.11 at a distance of 0.4. With 0.5 restored they add up to
         // 0.6, so the way back needs no move.
         enemy.Get<CircleCollider>()->radius = 0.01f, bullet.SetPosition({0.4f, 0});
       },
       [&] { enemy.Get<CircleCollider>()->radius = 0.5f; }},
      {"layer", [&] { bullet.layer.number = 0; }, [&] { bullet.layer.number = 1; }},
      {"parent moved",
       [&] {
         bullet.SetParent(&MakeObject("mount")), bullet.Parent()->SetPosition({9, 0});
       },
       [&] { bullet.Parent()->SetPosition({}); }},
  };
  bullet.SetPosition({});
  EXPECT_EQ(Tick(), kMet);
  for (const auto& way : ways) {
    way.part();
    // Takes what part() told by itself; the tick after it must add the parting only if nothing was
    // told yet.
    Lines told = Story();
    const bool atOnce = !told.empty();
    const Lines later = Tick();
    EXPECT_EQ(atOnce ? told : later, kLeft) << way.how;
    // Switching an object or collider off tells at once. Moves, sizes and layers are noticed by
    // the next tick.
    EXPECT_EQ(atOnce, way.how == std::string("deactivated") || way.how == std::string("collider off"));
    way.back();
    EXPECT_EQ(Story(), Lines{}) << "an enter waits for the next step";
    EXPECT_EQ(Tick(), kMet) << way.how;
    EXPECT_EQ(Tick(), Lines{}) << way.how;
  }
  Destroy(enemy);
  EXPECT_EQ(Story(), kLeft) << "at once, not at the tick's end";
  EXPECT_EQ(Tick(), Lines{});
  // The bullet and the far enemy are left.
  EXPECT_EQ(collisions.Count(), 2);
  EXPECT_EQ(collisions.Touching(), 0);
}

TEST_F(Contacts, APlainBulletHitsOneOfTwoEnemiesAndBothSidesAreTold) {
  SceneObject& bullet = Make("b", {}, "Bullet", 0.1f);
  Make("E", {0.2f, 0}, "Enemy");
  Make("F", {-0.2f, 0}, "Enemy");
  bullet.Get<Ear>()->onTouch = [&] { bullet.SetActive(false); };
  // The bullet overlaps E and F, but switches itself off when told of E. That ends the step for
  // it: F hears nothing, and both sides of the first pair still get their parting.
  EXPECT_EQ(Tick(), (Lines{"E met b", "b met E", "E left b", "b left E"}));
  EXPECT_EQ(Tick(), Lines{});

  // The first one told ends the other one, which still hears of it.
  bullet.Get<Ear>()->onTouch = nullptr;
  Objects().FindByName("F")->SetActive(false);
  Objects().FindByName("E")->Get<Ear>()->onTouch = [&] { Destroy(bullet); };
  bullet.SetActive(true);
  EXPECT_EQ(Tick(), (Lines{"E met b", "b met E", "E left b", "b left E"}));
}

TEST_F(Contacts, OnlyLayersThatMeetAndOnlyEnabledComponentsHear) {
  Make("E", {}, "Enemy");
  SceneObject& trap = Make("T", {}, "Trap");
  SceneObject& second = Make("U", {0.1f, 0}, "Trap");
  second.Get<Ear>()->SetEnabled(false);
  trap.Add<PatientEar>();
  // T has two listeners and writes twice, while U's only Ear is disabled. In the next tick just
  // PatientEar answers Touching.
  EXPECT_EQ(Tick(), (Lines{"T met U", "T met U"})) << "Enemy and Trap do not meet";
  EXPECT_EQ(Tick(), (Lines{"T feels U"}));
}

TEST_F(Contacts, AChildsContactsAreForwarded) {
  SceneObject& enemy = MakeObject("E");
  enemy.Add<Ear>();
  SceneObject& shield = Make("shield", {5, 0}, "Enemy");
  shield.SetParent(&enemy);
  shield.Add<ContactForwarder>();
  Make("b", {5, 0}, "Bullet");
  // E has no collider of its own and hears through the forwarder on its child. The bullet is told
  // of the shield, not of E.
  EXPECT_EQ(Tick(), (Lines{"shield met b", "E met b", "b met shield"}));
}

TEST_F(Contacts, BodiesFlyBeforePairsAreFound) {
  SceneObject& bullet = Make("b", {0, 1.05f}, "Bullet", 0.1f);
  Make("E", {}, "Enemy");
  Body& body = bullet.Add<Body>();
  body.mass = 2;
  body.Push({0, -12});  // 6 units a second: a tenth each tick
  body.AddForce({120, 0});
  body.PushSpin(180);
  EXPECT_EQ(Tick(), Lines{});
  // 120 / mass 2 is 60 a second squared, which gives 1 after a tick of 1/60 second.
  EXPECT_NEAR(body.velocity.x, 1, 1e-5f);
  EXPECT_NEAR(bullet.Angle(), 1.5f, 1e-3f);
  // The height falls from 1.05 to 0.65 in four ticks, still beyond the radii's 0.6. The fifth
  // brings 0.55 and the meeting; if pairs were found before the move, it would come a tick later.
  for (int i = 0; i < 3; ++i) EXPECT_EQ(Tick(), Lines{});
  EXPECT_EQ(Tick(), kMet);
  body.velocity = {};
  body.gravity = 2;
  game.Tick();
  // Gravity is a factor on 9.81, and the mass of 2 does not enter.
  EXPECT_NEAR(body.velocity.y, -2 * 9.81f / 60, 1e-5f);
  // With the time scale at 0 a tick must not move the body, though it has speed and gravity.
  const Token pause = Time().scale.Ask(0);
  const Vec3 before = bullet.Position();
  game.Tick();
  EXPECT_EQ(bullet.Position(), before);
}

}  // namespace
