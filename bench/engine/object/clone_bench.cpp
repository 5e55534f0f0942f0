// What a battle does all the time: copies of templates, and instances from pools.
#include "bench/bench.h"
#include "engine/object/game.h"

using namespace engine;

namespace {

struct Hull : Component {
  float hpMax = 0, armor = 0;
  std::string family;
  Ref<SceneObject> muzzle;
  Event<> died;
};
struct Gun : Component {
  int ways = 1;
  float pause = 0, angle = 0;
  std::vector<float> volleys;
  Ref<Hull> hull;
};
struct Look : Component {
  Color color;
  Vec2 size;
  float glow = 0;
};
// These names are the keys that kShip uses for the fields.
DESCRIBE(Hull, hpMax, armor, family, muzzle, died);
DESCRIBE(Gun, ways, pause, angle, volleys, hull);
DESCRIBE(Look, color, size, glow);

// Must describe the same ship as BuildByHand(), or the ratio compares different work. The word
// after "Look" is the label there, and the names under "muzzle" and "hull" stand for the
// references set there by hand.
constexpr const char* kShip = R"({
  "Hull": {"hpMax": 40, "armor": 2, "family": "amber", "muzzle": "Left"},
  "Look": {"color": "#FF8A3C", "size": [88, 88], "glow": 0.5}, "Look shadow": {"glow": 0.1}, "Look light": {},
  "children": {
    "Left": {"position": [-0.3, 0], "Gun": {"ways": 3, "volleys": [1, 2, 3], "hull": "ship"}, "Look": {}, "Look rim": {}},
    "Right": {"position": [0.3, 0], "Gun": {"ways": 3, "volleys": [1, 2, 3], "hull": "ship"}, "Look": {}, "Look rim": {}}}})";

// The ship must have its Hull already, since the gun refers to it.
void BuildGun(SceneObject& ship, const char* name, float x) {
  SceneObject& object = World::AddAsleep(ship, name);
  object.SetPosition({x, 0});
  Gun& gun = object.Add<Gun>();
  gun.ways = 3;
  gun.volleys = {1, 2, 3};
  gun.hull = ship.Get<Hull>();
  object.Add<Look>();
  object.Add<Look>().label = "rim";
}

SceneObject& BuildByHand() {
  SceneObject& ship = MakeObject("ship", {.active = false});
  Hull& hull = ship.Add<Hull>();
  hull.hpMax = 40;
  hull.armor = 2;
  hull.family = "amber";
  Look& look = ship.Add<Look>();
  look.color = Color::Hex(0xFF8A3C);
  look.size = {88, 88};
  look.glow = 0.5f;
  Look& shadow = ship.Add<Look>();
  shadow.label = "shadow";
  shadow.glow = 0.1f;
  ship.Add<Look>().label = "light";
  BuildGun(ship, "Left", -0.3f);
  BuildGun(ship, "Right", 0.3f);
  // Only now is there a child to point to: the first BuildGun() call added "Left", so it is child
  // 0.
  hull.muzzle = ship.Children()[0];
  ship.SetActive(true);
  return ship;
}

constexpr int kMany = 400;

// Seconds for all kMany ships together, not for one; both sides of a ratio make the same number,
// so it cancels out.
template <class Make>
double TimeToMake(Make make) {
  const auto start = std::chrono::steady_clock::now();
  for (int i = 0; i < kMany; ++i) bench::Keep(make());
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}
void Clear(Game& game) {  // pooled instances stay
  // The walk goes over a local list, so destroying a root does not disturb it.
  const std::vector<SceneObject*> roots = game.scenes.Active().Roots();
  for (SceneObject* root : roots) {
    if (root->IsActive()) Destroy(*root);
  }
  game.Tick();
}

}  // namespace

// 3 objects and 10 components.
BENCH(CloningATemplate, 5) {
  Game game;
  const auto ship = Templates::Get().Build("ship", Json::Parse(kShip));
  double cloned = 1, built = 1;
  for (int round = 0; round < 20; ++round) {
    // The return type is spelled out because a lambda would otherwise return the object by value,
    // not the reference.
    cloned = std::min(cloned, TimeToMake([&]() -> SceneObject& { return Clone(*ship); }));
    Clear(game);
    built = std::min(built, TimeToMake(BuildByHand));
    Clear(game);
  }
  return cloned / built;
}

// A limit below 1: taking a ship must cost at most half of building one.
BENCH(TakingFromAPool, 0.5) {
  Game game;
  const auto ship = Templates::Get().Build("ship", Json::Parse(kShip));
  Pool pool(*ship);
  // As many as one round takes.
  pool.Fill(kMany);
  game.Tick();
  double taken = 1, built = 1;
  for (int round = 0; round < 40; ++round) {
    taken = std::min(taken, TimeToMake([&]() -> SceneObject& {
                       return pool.Take({.position = Vec3{1, 2}});
                     }));
    // Must come before Clear(), which destroys the active roots and would take these instances
    // too. It stands outside both timed stretches, so putting ships back is not part of the
    // measure.
    for (SceneObject* instance : pool.All()) instance->SetActive(false);
    built = std::min(built, TimeToMake(BuildByHand));
    Clear(game);
  }
  return taken / built;
}
