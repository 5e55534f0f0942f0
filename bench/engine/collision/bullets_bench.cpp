/*
 * Flies one field of bullets through standing circles twice, as plain arrays and as objects with
 * circle colliders, and returns how many times longer a tick takes with objects. Both sides start
 * from Bullets(), whose random numbers have a fixed seed, so their contacts can be compared. They
 * first run 100 ticks in step; if the sums of meetings and partings disagree, the result is NAN
 * and nothing is timed.
 */
#include "bench/bench.h"
#include "engine/collision/collisions.h"
#include "engine/object/game.h"

using namespace engine;

// Small circles fly across the screen, through larger ones that stand there; all come and go on both sides is
// counted. The reference does the same with nothing but arrays.
namespace {
constexpr int kBullets = 10'000, kTargets = 80;
constexpr float kWidth = 7.2f, kHeight = 12.8f, kBulletRadius = 0.1f, kTargetRadius = 0.35f;

struct Flying {
  Vec2 place, speed;  // each tick
  void Move() {
    place += speed;
    // One correction an axis is enough while a step is shorter than the screen. The lower edge
    // comes first: a tiny negative place plus kWidth can round to kWidth itself, and the next line
    // then brings it to 0. Bare::Tick needs places below the upper edge to find its cell.
    if (place.x < 0) place.x += kWidth;
    if (place.x >= kWidth) place.x -= kWidth;
    if (place.y < 0) place.y += kHeight;
    if (place.y >= kHeight) place.y -= kHeight;
  }
};
std::vector<Flying> Bullets() {
  Random random(5);
  std::vector<Flying> bullets;
  for (int i = 0; i < kBullets; ++i) {
    bullets.push_back({{random.Unit() * kWidth, random.Unit() * kHeight}, random.OnCircle(0.1f)});
  }
  return bullets;
}
// Eight columns and ten rows: 0 stands at (0.45, 0.64), 79 at (6.75, 12.16). Neighbours in a row
// are 0.9 apart, twice the reach of 0.45, so kRoom is ample.
Vec2 Target(int i) { return {i % 8 * 0.9f + 0.45f, i / 8 * 1.28f + 0.64f}; }

// --- With arrays alone ---

struct Bare {
  static constexpr int kRoom = 4;
  struct Bullet : Flying {
    // Targets touched at the last tick, in rising order; -1 marks a free slot.
    std::array<int16_t, kRoom> inside{-1, -1, -1, -1};
  };
  std::vector<Bullet> bullets;
  std::vector<Vec2> targets;
  std::vector<std::vector<int16_t>> cells;
  int met = 0, left = 0;

  // Cells are one unit wide and high, so 8 by 13 cover 7.2 by 12.8.
  Bare() : cells(8 * 13) {
    for (const Flying& bullet : Bullets()) bullets.push_back({bullet});
    for (int i = 0; i < kTargets; ++i) targets.push_back(Target(i));
  }
  void Tick() {
    constexpr float kReach = kBulletRadius + kTargetRadius;
    for (std::vector<int16_t>& cell : cells) cell.clear();
    for (int i = 0; i < kTargets; ++i) {
      // A target goes into each cell that its square of reach overlaps, so a bullet need look only
      // into its own. Target 0 spans y from 0.19 to 1.09 and lands in cells 0 and 8.
      const Vec2 low = targets[i] - Vec2{kReach, kReach}, high = targets[i] + Vec2{kReach, kReach};
      for (int y = std::max(0, int(low.y)); y <= std::min(12, int(high.y)); ++y) {
        for (int x = std::max(0, int(low.x)); x <= std::min(7, int(high.x)); ++x)
          cells[y * 8 + x].push_back(i);
      }
    }
    for (Bullet& bullet : bullets) {
      bullet.Move();
      std::array<int16_t, kRoom> inside{-1, -1, -1, -1};
      int count = 0;
      for (const int16_t target : cells[int(bullet.place.y) * 8 + int(bullet.place.x)]) {
        if (LengthSquared(targets[target] - bullet.place) > kReach * kReach || count == kRoom) continue;
        inside[count++] = target;
      }
      // Comparing whole arrays works because cells are filled in rising order of targets, so the
      // same set gives the same array.
      if (inside == bullet.inside) continue;
      const auto has = [](const auto& list, int16_t one) {
        return std::find(list.begin(), list.end(), one) != list.end();
      };
      // From {5} to {3} adds one to met here and one to left below.
      for (const int16_t one : inside) met += one >= 0 && !has(bullet.inside, one);
      for (const int16_t one : bullet.inside) left += one >= 0 && !has(inside, one);
      bullet.inside = inside;
    }
  }
};

// --- With objects, colliders and contacts ---

struct Counter : Component {
  // Shared by all counters. Bullet and target each carry one, so a single contact adds two.
  static inline int met = 0, left = 0;
  void Touched(const Contact&) override { ++met; }
  void Parted(const Contact&) override { ++left; }
};
struct Flight : Component {  // one loop moves them all
  std::vector<Flying> bullets = Bullets();
  // objects[i] shows bullets[i]; the list must be filled in that order before the first tick.
  std::vector<SceneObject*> objects;
  void Step() override {
    for (size_t i = 0; i < bullets.size(); ++i) {
      bullets[i].Move();
      objects[i]->SetPosition(bullets[i].place);
    }
  }
};
}  // namespace

BENCH(BulletsInFlight, 5) {
  Bare bare;

  Game game({.assets = "tests/engine/collision/assets"});
  Collisions& collisions = game.Add<Collisions>();
  const auto make = [](const char* layer, Vec2 at, float radius) -> SceneObject& {
    SceneObject& object = MakeObject(layer, {.position = at, .active = false});
    object.layer.number = static_cast<uint8_t>(Layers::Get().Find(layer));
    object.Add<CircleCollider>().radius = radius;
    object.Add<Counter>();
    object.SetActive(true);
    return object;
  };
  for (int i = 0; i < kTargets; ++i) make("Enemy", Target(i), kTargetRadius);
  Flight& flight = MakeObject("flight").Add<Flight>();
  for (const Flying& bullet : flight.bullets) {
    flight.objects.push_back(&make("Bullet", bullet.place, kBulletRadius));
  }

  // Both must see the same before they are timed.
  game.Run(100);
  for (int i = 0; i < 100; ++i) bare.Tick();
  if (Counter::met != 2 * bare.met || Counter::left != 2 * bare.left) {
    std::printf("  contacts differ: %d %d, expected %d %d\n", Counter::met, Counter::left, 2 * bare.met,
                2 * bare.left);
    return NAN;
  }
  // Taken before the timing, which calls bare.Tick() many more times and raises the sum.
  const int metATick = bare.met / 100;
  const bench::Times times = bench::Compare([&] { game.Tick(); }, [&] { bare.Tick(); });
  std::printf("  a tick: %.0f us, with arrays alone %.0f us, %d touching, %d new ones a tick\n",
              times.measured * 1e6, times.reference * 1e6, collisions.Touching(), metATick);
  return times.Ratio();
}
