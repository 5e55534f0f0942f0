// Six evolved skills against a crowd that does not die, with damage numbers: a whole tick without drawing.
// Every weapon is tried, with five of the active skills in turn, and the slowest build counts.
#include <numeric>

#include "bench/bench.h"
#include "bench/game/battle/enemies/crowd.h"
#include "game/battle/survivor/skills/skill_manager.h"

namespace game {
namespace {

using Build = std::vector<std::string>;

std::vector<Build> EvolvedBuilds() {
  const engine::Game game;
  Build weapons, actives;
  for (const Skill* skill : SurvivorSkillSOLibrary::Get().All()) {
    if (skill->IsActiveSkill()) (skill->IsWeaponSkill() ? weapons : actives).push_back(skill->assetName);
  }
  std::vector<Build> builds;
  size_t next = 0;
  for (const std::string& weapon : weapons) {
    Build& build = builds.emplace_back(Build{weapon});
    while (build.size() < ShipSurvivorSkillManager::MaxActiveSkill)
      build.push_back(actives[next++ % actives.size()]);
  }
  return builds;
}

void Arm(engine::Game& game, SceneObject& ship, const Build& build) {
  engine::Clone(*TemplateRef("battle/run"));
  auto& skills =
      *engine::Clone(*TemplateRef("survivor/character"), {.parent = &ship}).Get<ShipSurvivorSkillManager>();
  game.Tick();
  skills.RemoveActiveSkill(*skills.DictAllUsingActiveSkills().begin()->key);
  for (const std::string& name : build) {
    const auto& skill = dynamic_cast<const ActiveSkill&>(*SurvivorSkillSOLibrary::Get().Find(name));
    skills.AddActiveSkill(skill, ActiveSkill::MAX_LEVEL);
  }
}

// In place of those that the skills have cleared away.
void TopUpBullets() {
  const TemplateRef source("bullets/ember");
  for (int missing = kCrowdBullets - BulletsInFlight(); missing > 0; --missing) {
    const Vec2 at{engine::App().random.Range(-3.5f, 3.5f), engine::App().random.Range(0.f, 6.f)};
    ZedoObjectPool::Instance()
        ->GetObject(&*source, at, {})
        ->Get<ZedoBullet>()
        ->Shot({.speed = 1.6f, .angle = 180});
  }
}

constexpr int kTicks = 300;
using Ticks = std::array<double, kTicks>;  // seconds of each

void Play(const Build& build, Ticks& best) {
  engine::Game game({.seed = 1});
  SceneObject& ship = MakeCrowdedBattle(game, 1e9f);
  ship.SetPosition(Vec2{0, -1.5f});  // near enough for the skills of short reach
  engine::Clone(*TemplateRef("battle/damage_numbers"));
  Arm(game, ship, build);
  game.Run(90);
  for (double& seconds : best) {
    TopUpBullets();
    seconds = std::min(seconds, bench::TimeOf([&] { game.Tick(); }, 0));
  }
  if (!build.empty() && SurvivorGameplayStatistic::Instance()->TotalDamageAllSkill() <= 0) best.fill(NAN);
}

// A battle repeats exactly, so each tick counts with its best time, and it takes turns with the one without
// skills: a busy machine changes little.
bench::Times TimesOf(const Build& build) {
  Ticks with, without;
  with.fill(1e9), without.fill(1e9);
  for (int round = 0; round < 8; ++round) Play({}, without), Play(build, with);
  return {std::reduce(with.begin(), with.end()) / kTicks,
          std::reduce(without.begin(), without.end()) / kTicks};
}

const bench::Times& SlowestBuild() {
  static const bench::Times times = [] {
    bench::Times slowest{.measured = 0};
    for (const Build& build : EvolvedBuilds()) {
      const bench::Times one = TimesOf(build);
      std::printf("  %.2f ms without skills, %.2f ms with", one.reference * 1e3, one.measured * 1e3);
      for (const std::string& name : build) std::printf(" %s", name.c_str());
      std::printf("\n");
      if (!(one.Ratio() <= slowest.Ratio())) slowest = one;
    }
    return slowest;
  }();
  return times;
}

BENCH(EvolvedSkillsInQuarterTick, 1) { return SlowestBuild().measured / (engine::Clock::kTick / 4); }
BENCH(EvolvedSkillsAgainstNone, 3) { return SlowestBuild().Ratio(); }

}  // namespace
}  // namespace game
