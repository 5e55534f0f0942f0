// Every skill that is offered is worth taking: in real runs, none deals much less than the others.
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/player/player.h"
#include "game/battle/survivor/offers/lucky_train_popup.h"
#include "game/battle/survivor/offers/select_skill_popup.h"
#include "tests/game/devtools/piloted.h"

namespace game {
namespace {

using Names = std::vector<std::string>;

// The cast is to a reference, so an entry that is not an active skill throws std::bad_cast here
// instead of giving a null to the callers.
const ActiveSkill& Named(const std::string& name) {
  return dynamic_cast<const ActiveSkill&>(*SurvivorSkillSOLibrary::Get().Find(name));
}

// Each call of Fly adds one share per skill of its build, and the verdict is drawn from the means
// after the last run. One poor run is thus evened out by the skill's others.
struct SkillWorth : testing::Test {
  std::map<std::string, std::vector<float>> shares;  // of each run's damage

  // Four minutes of a chapter with these skills at this level. Every offer is answered with the heal.
  void Fly(int chapter, const Names& skills, int level) {
    // The chapter is also the seed, so the builds flown in one chapter start from the same seed.
    PilotedGame play(chapter, chapter);
    GameManager::Instance()->modePlay = GamePlayMode::Chapter;
    GameManager::Instance()->LevelPlay = chapter;
    play.game.Load("NEW_Gameplay");
    play.Until([] { return EnemyManager::Instance() && EnemyManager::Instance()->isPlaying; }, 20);
    // With its picks off the pilot leaves the offers to the loop below, and the build keeps just
    // the given skills at the given level.
    const auto pilot =
        engine::Templates::Get().Build("pilot", engine::Json::Parse(R"({"Pilot": {"picks": false}})"));
    engine::Clone(*pilot);
    // Must be held until the run is over: a ship that died early would cut the damage short.
    const engine::Token safe = Player::Instance()->untouchable.Ask();
    auto& build = *ShipSurvivorSkillManager::Instance();
    for (const std::string& name : skills) build.AddActiveSkill(Named(name), level);
    // 14,400 ticks are four minutes at 60 ticks a second. Ticks spent paused in an offer count
    // too.
    for (int tick = 0; tick < 4 * 60 * 60; ++tick) {
      play.game.Tick();
      if (!engine::Time().Paused()) continue;
      if (auto* train = engine::Objects().FindFirst<LuckyTrainPopUp>()) train->OnContinueBtnClick();
      if (auto* offer = engine::Objects().FindFirst<SelectSkillPopUp>()) offer->TakeHeal();
    }
    // Read while the game still stands, as play takes it down at the end of this function.
    const float whole = SurvivorGameplayStatistic::Instance()->TotalDamageAllSkill();
    for (const std::string& name : skills)
      shares[name].push_back(build.ControlOf(Named(name))->StatisticData().totalDamage / whole);
  }

  // With nine skills the median is the fifth mean; with eight drones it is index 4, the upper of
  // the middle two. If it is 15 %, a mean of 5 % or less fails.
  void ExpectEachWorthAThirdOfTheMedian() const {
    std::vector<float> means;
    for (const auto& [name, own] : shares) {
      means.push_back(std::accumulate(own.begin(), own.end(), 0.f) / static_cast<float>(own.size()));
      std::printf("%s %.1f %%\n", name.c_str(), means.back() * 100);
    }
    std::vector<float> sorted = means;
    std::ranges::sort(sorted);
    // The means were pushed in the map's order, and only a copy was sorted, so counting along the
    // same map pairs each mean with its name.
    int i = 0;
    for (const auto& [name, own] : shares) EXPECT_GT(means[i++], sorted[sorted.size() / 2] / 3) << name;
  }
};

TEST_F(SkillWorth, OfTheActiveSkills) {
  const Names all{"BigBomb",   "ElectricLine", "HeavyCannon",     "Boomerang",  "ExtremeRay",
                  "ShockWave", "MiniRocket",   "MiniLaserDrones", "SpinMachine"};
  for (const int level : {1, 3, 5}) {
    // Every third name is dropped: 0 leaves out BigBomb, Boomerang and MiniRocket. So each skill
    // flies in two of the three builds at each level, six runs in all.
    for (size_t leftOut = 0; leftOut < 3; ++leftOut) {  // a build has room for six
      Names build;
      for (size_t i = 0; i < all.size(); ++i) {
        if (i % 3 != leftOut) build.push_back(all[i]);
      }
      Fly(static_cast<int>(leftOut) + 1, build, level);
    }
  }
  ExpectEachWorthAThirdOfTheMedian();
}

TEST_F(SkillWorth, OfTheDrones) {
  for (const int level : {3, 6}) {
    // The four pairs fly in chapters 1, 2, 3 and 1 again. The count restarts with each level, so a
    // pair meets the same chapter both times.
    int chapter = 0;
    for (const auto& [left, right] : std::array<std::pair<const char*, const char*>, 4>{
             {{"Halo", "Bulwark"}, {"Hornet", "Ripsaw"}, {"Knuckle", "Tempest"}, {"Lancet", "Ronin"}}})
      Fly(chapter++ % 3 + 1, {std::string("Drone") + left, std::string("Drone") + right}, level);
  }
  ExpectEachWorthAThirdOfTheMedian();
}

}  // namespace
}  // namespace game
