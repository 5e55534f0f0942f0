// Takes every boss of the chapter's lists through whole fights. A new boss joins by standing in those lists;
// to try it alone: --gtest_filter='*flash_machine*'
#include <fstream>
#include <set>
#include <sstream>

#include "engine/value/format.h"
#include "game/battle/backdrop/bg_fade_color.h"
#include "tests/game/battle/fight/fight_fixture.h"

namespace game::fight {
namespace {

constexpr int kHp = 20000, kDamage = 10;
constexpr const char* kLists[] = {"bosses", "bossesHard", "bossesCrazy"};

struct Listed {
  std::string key;
  int difficulty, index;
};
void PrintTo(const Listed& boss, std::ostream* to) { *to << boss.key; }

std::vector<Listed> AllListed() {
  std::ostringstream text;
  text << std::ifstream("assets/config/chapters/one.json").rdbuf();
  const engine::Json chapter = engine::Json::Parse(text.str());
  std::vector<Listed> all;
  std::set<std::string> known;
  for (int difficulty = 0; difficulty < 3; ++difficulty) {
    int index = 0;
    for (const engine::Json& key : chapter.At(kLists[difficulty]).Items()) {
      if (key.Text().starts_with("miniboss/") && known.insert(key.Text()).second)
        all.push_back({key.Text(), difficulty, index});
      ++index;
    }
  }
  return all;
}

struct Roster : FightTest, testing::WithParamInterface<Listed> {
  std::vector<Ref<SceneObject>> pieces;  // all that its template made
  std::set<std::string> before;

  void SetUp() override {
    FightTest::SetUp();
    engine::MakeObject("sky").Add<BGFadeColor>();
    before = AtWork();
  }

  // The ship sways and never dies. Every second it kills whatever hostile thing is no boss.
  bool FightUntil(const std::function<bool()>& done, float limit) {
    for (int tick = 0; tick < limit * 60; ++tick) {
      if (done()) return true;
      ship->health = 200;
      ship->object->SetPosition({2.5f * static_cast<float>(std::sin(engine::Time().time)), -4});
      if (engine::Time().tick % 60 == 0) HitAll([](EnemyEntity& one) { return !one.As<IBossSetup>(); });
      game.Tick();
    }
    return done();
  }
  void Fight(float seconds) {
    FightUntil([] { return false; }, seconds);
  }
  static void HitAll(bool (*isMeant)(EnemyEntity&)) {
    const std::vector<EnemyEntity*> all = engine::Objects().FindAll<EnemyEntity>();
    for (const LifeRef<EnemyEntity>& one : std::vector<LifeRef<EnemyEntity>>(all.begin(), all.end())) {
      if (one && isMeant(*one)) one->TakedDamage(kHp * 10);
    }
  }

  void Enter() {
    explosions = 0;
    SceneObject& made = engine::Clone(*TemplateRef(GetParam().key), {.active = false});
    pieces = {&made};
    for (size_t i = 0; i < pieces.size(); ++i) {
      for (SceneObject* child : pieces[i]->Children()) pieces.emplace_back(child);
    }
    made.SetActive(true);
    boss = made.GetBelow<MiniBossStateMachine>();
    boss->Setup(kHp, kDamage, 0);
  }
  bool Moves() const { return boss->CurrentState() == boss->stateMove.Get(); }
  bool Attacks(size_t attack) const { return boss->CurrentState() == boss->statesAttack[attack].Get(); }
  bool ComesToMove() {
    game.Tick();
    return FightUntil([&] { return Moves(); }, 90);
  }

  void ExpectFitToFight() {
    EXPECT_TRUE(boss->skeletonAnimation->On()) << "it is invisible";
    EXPECT_TRUE(UIPosToWorld::IsInsideScreen(boss->shipTransform->WorldPosition(), -3)) << "it is far away";
    EXPECT_TRUE(
        std::ranges::any_of(boss->miniBossColliderControl->colliders, [](auto& one) { return one->On(); }));
    EXPECT_FALSE(boss->isBlockDamage);
    EXPECT_EQ(engine::Time().scale.Now(), 1);
  }

  // What collides, is drawn or gives off particles.
  static std::set<std::string> AtWork() {
    std::set<std::string> found;
    for (Component* one : engine::Objects().FindAll<Component>()) {
      const auto* emitter = one->As<engine::ParticleEmitter>();
      const bool works =
          emitter ? emitter->Emitting() : one->As<engine::Drawer>() || one->As<engine::Collider>();
      if (works && one->On()) found.insert(one->Describe());
    }
    return found;
  }
  void ExpectNothingLeft() {
    FightUntil([&] { return AtWork() == before; }, 30);
    EXPECT_EQ(AtWork(), before);
    Fight(3);
    for (const Ref<SceneObject>& piece : pieces) EXPECT_FALSE(piece) << piece->Describe() << " outlives it";
    EXPECT_EQ(engine::Time().scale.Now(), 1);
    EXPECT_EQ(BGFadeColor::Instance()->GetFillColor(), BGFadeColor::kFill) << "the sky keeps its tint";
  }
};

TEST_P(Roster, UsesEveryAttackPassesEveryPhaseAndDies) {
  Enter();
  for (int phase = 0; phase < std::ssize(boss->phaseConfigs); ++phase) {
    SCOPED_TRACE("phase " + std::to_string(phase));
    ASSERT_TRUE(ComesToMove());
    ASSERT_EQ(boss->CurrentPhaseIndex(), phase);
    ExpectFitToFight();

    std::set<int> due, used;
    for (int attack = 0; attack < std::ssize(boss->statesAttack); ++attack) {
      if (boss->CurrentPhase().Uses(attack)) due.insert(attack);
    }
    FightUntil(
        [&] {
          for (int attack = 0; attack < std::ssize(boss->statesAttack); ++attack) {
            if (Attacks(attack)) used.insert(attack);
          }
          return std::ranges::includes(used, due) && Moves();
        },
        400);
    used.erase(due.contains(boss->forcedFirstAttack) ? -1 : boss->forcedFirstAttack);
    EXPECT_EQ(used, due);
    ASSERT_TRUE(Moves()) << "an attack never ends";

    EXPECT_EQ(explosions, 0);
    ASSERT_TRUE(FightUntil(
        [&] {
          boss->TakedDamage(kHp * 10);
          return boss->CurrentPhaseIndex() > phase || boss->state == EnemyState::Die;
        },
        60))
        << "nothing hurts it";
  }
  EXPECT_TRUE(FightUntil([&] { return !boss; }, 20));
  EXPECT_EQ(explosions, 1);
  ExpectNothingLeft();
}

TEST_P(Roster, OpensEveryPhaseQuicklyInARace) {
  GameManager::Instance()->modePlay = GamePlayMode::PVP;
  Enter();
  for (size_t phase = 0; phase < boss->phaseConfigs.size(); ++phase) {
    game.Tick();
    ASSERT_TRUE(FightUntil([&] { return Moves(); }, 3)) << "phase " << phase;
    ExpectFitToFight();
    boss->Die();
  }
  ASSERT_TRUE(FightUntil([&] { return !boss; }, 20));
  ExpectNothingLeft();
}

// Cut short early, in the middle and late: by the next phase as long as there is one, at last by its death.
TEST_P(Roster, MayLoseAPhaseOrDieInTheMiddleOfEachAttack) {
  const size_t attacks =
      TemplateRef(GetParam().key)->GetBelow<MiniBossStateMachine>(true)->statesAttack.size();
  for (size_t attack = 0; attack < attacks; ++attack) {
    float length = 0;
    for (const float share : {0.1f, 0.45f, 0.8f}) {
      SCOPED_TRACE(engine::Format("attack {0}, {1} % of it", static_cast<int>(attack), Rounded(share * 100)));
      Enter();
      const auto begin = [&] {
        ASSERT_TRUE(ComesToMove());
        ExpectFitToFight();
        boss->ForceNextState(boss->statesAttack[attack].Get());
        game.Tick();
      };
      if (length == 0) {
        begin();
        const double began = engine::Time().time;
        ASSERT_TRUE(FightUntil([&] { return !Attacks(attack); }, 90)) << "it never ends";
        length = static_cast<float>(engine::Time().time - began);
      }
      for (size_t phase = 0; phase < boss->phaseConfigs.size(); ++phase) {
        ASSERT_NO_FATAL_FAILURE(begin());
        Fight(length * share);
        boss->Die();
      }
      ASSERT_TRUE(FightUntil([&] { return !boss; }, 40));
      EXPECT_EQ(explosions, 1);
      ExpectNothingLeft();
    }
  }
}

TEST_P(Roster, TwinsHoldTheLevelUntilBothAreDead) {
  GameManager::Instance()->trialModePlay = static_cast<TrialModePlay>(GetParam().difficulty);
  manager->chapter = engine::ConfigRef<EnemyChapterRuntimeDataSO>("chapters/one");
  manager->modeData.isTwinNightmare = true;
  Play(engine::Format(R"({{"Duration": 1, "BossData": {{"hp": {0}, "damage": 10, "bossIndex": {1}}}}})", kHp,
                      GetParam().index));
  const auto twins = [] { return engine::Objects().FindAll<MiniBossStateMachine>(); };
  ASSERT_TRUE(FightUntil([&] { return twins().size() == 2; }, 30));
  Fight(30);

  for (int dead = 0; dead < 2; ++dead) {
    EXPECT_EQ(manager->chapterState, EnemyManager::ChapterState::Boss);
    boss = twins().front();
    ASSERT_TRUE(FightUntil(
        [&] {
          if (boss) boss->TakedDamage(kHp / 50);
          return !boss;
        },
        180));
    EXPECT_EQ(explosions, dead + 1);
  }
  EXPECT_TRUE(FightUntil([&] { return !events.empty() && events.back() == KtCommonDatas::LevelWin; }, 20));
  ExpectNothingLeft();
}

INSTANTIATE_TEST_SUITE_P(Chapter, Roster, testing::ValuesIn(AllListed()), [](const auto& info) {
  std::string name = info.param.key.substr(info.param.key.rfind('/') + 1);
  std::ranges::replace(name, '#', '_');
  return name;
});

}  // namespace
}  // namespace game::fight
