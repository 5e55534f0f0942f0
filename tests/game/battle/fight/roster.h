// Takes bosses of the chapter's lists through whole fights. A new boss joins by standing in those lists; to
// try it alone: --gtest_filter='*flash_machine*'. One file of a test program includes this and instantiates
// Roster.
#pragma once

#include <fstream>
#include <sstream>

#include "engine/value/format.h"
#include "game/battle/backdrop/bg_fade_color.h"
#include "tests/game/battle/at_work.h"
#include "tests/game/battle/fight/fight_fixture.h"
#include "tests/game/expected_errors.h"

namespace game::fight {

constexpr int kHp = 20000, kDamage = 10;
// The place in this array is the difficulty: AllListed stores it, and SetUp turns it into the
// trial mode.
constexpr const char* kLists[] = {"bosses", "bossesHard", "bossesCrazy"};

// What the tests need to know of one kind of boss. Attacks and phases go by numbers of the kind's own.
struct Contender {
  virtual ~Contender() = default;
  virtual int Phases() const = 0;
  virtual int Phase() const = 0;
  virtual int Attacks() const = 0;
  virtual bool IsReady() const = 0;  // its phase has begun, and an attack may be forced
  virtual bool Performs(int attack) const = 0;
  virtual bool Uses(int attack) const = 0;  // in this phase
  // Wider than Uses: attacks that are allowed in a phase but not demanded from it.
  virtual bool MayUse(int attack) const { return Uses(attack); }
  // For kinds with attacks that can't be started from outside in the current phase; such a phase
  // is then ended without one.
  virtual bool MayBeForcedTo(int /*attack*/) const { return true; }
  virtual void Force(int attack) = 0;
  // Called again and again while the test waits, with the attacks seen so far in this phase.
  virtual void Provoke(const std::set<int>& /*used*/) {}  // so that it shows the phase's other attacks too
  virtual void ExpectFitToFight() const = 0;
  // How long a phase may take in a race from its beginning until the boss is ready.
  virtual float SecondsToOpenInARace() const { return 3; }
};

// Reads everything from the state machine. None of the calls checks whether the boss still exists,
// so they are meant for the time before it is destroyed.
struct MiniBossContender : Contender {
  Ref<MiniBossStateMachine> boss;

  explicit MiniBossContender(MiniBossStateMachine* boss) : boss(boss) {}
  int Phases() const override { return static_cast<int>(boss->phaseConfigs.size()); }
  int Phase() const override { return boss->CurrentPhaseIndex(); }
  int Attacks() const override { return static_cast<int>(boss->statesAttack.size()); }
  // The move state is where the boss rests between attacks and where a phase starts once its
  // opening is over.
  bool IsReady() const override { return boss->CurrentState() == boss->stateMove.Get(); }
  bool Performs(int attack) const override {
    return boss->CurrentState() == boss->statesAttack[attack].Get();
  }
  bool Uses(int attack) const override { return boss->CurrentPhase().Uses(attack); }
  // The forced first attack may appear even in a phase that gives it no weight.
  bool MayUse(int attack) const override { return Uses(attack) || attack == boss->forcedFirstAttack; }
  void Force(int attack) override { boss->ForceNextState(boss->statesAttack[attack].Get()); }
  void ExpectFitToFight() const override {
    EXPECT_TRUE(boss->skeletonAnimation->On()) << "it is invisible";
    EXPECT_TRUE(UIPosToWorld::IsInsideScreen(boss->shipTransform->WorldPosition(), -3)) << "it is far away";
    // With all colliders off no shot could ever hit it.
    EXPECT_TRUE(
        std::ranges::any_of(boss->miniBossColliderControl->colliders, [](auto& one) { return one->On(); }));
  }
};

// The including file defines it, for the kinds that its room has.
std::unique_ptr<Contender> ContenderFor(EnemyEntity& boss);

struct Listed {
  std::string key;
  // The index is the place in the list of that difficulty. The twins test passes it on as
  // bossIndex.
  int difficulty, index;
};
// Found by GoogleTest when it prints the parameter, so that a failure shows the key and not raw
// bytes.
inline void PrintTo(const Listed& boss, std::ostream* to) { *to << boss.key; }

inline std::string NameOfListed(const testing::TestParamInfo<Listed>& info) {
  // Takes what follows the last slash, so "miniboss/flash_machine" becomes "flash_machine".
  // Without a slash rfind gives npos, and adding one wraps to 0, which keeps the whole key. '#' is
  // replaced because test names may hold only letters, digits and underscores.
  std::string name = info.param.key.substr(info.param.key.rfind('/') + 1);
  std::ranges::replace(name, '#', '_');
  return name;
}

// Those whose templates lie in this folder.
inline std::vector<Listed> AllListed(const std::string& folder) {
  std::ostringstream text;
  // The path is relative, so the program has to be started from the folder that holds assets.
  text << std::ifstream("assets/config/chapters/one.json").rdbuf();
  const engine::Json chapter = engine::Json::Parse(text.str());
  std::vector<Listed> all;
  std::set<std::string> known;
  for (int difficulty = 0; difficulty < 3; ++difficulty) {
    int index = 0;
    for (const engine::Json& key : chapter.At(kLists[difficulty]).Items()) {
      // The folder is checked first, so foreign keys never enter the set. A boss that stands in
      // several lists is taken once, with the lowest difficulty.
      if (key.Text().starts_with(folder) && known.insert(key.Text()).second)
        all.push_back({key.Text(), difficulty, index});
      // Skipped keys count as well, or the index would no longer match the list.
      ++index;
    }
  }
  return all;
}

// FightTest already is a GoogleTest fixture, so only the parameter interface is added;
// TestWithParam would bring in a second Test base.
struct Roster : FightTest, testing::WithParamInterface<Listed> {
  Ref<EnemyEntity> entity;
  std::unique_ptr<Contender> kind;
  std::vector<Ref<SceneObject>> pieces;  // all that its template made
  std::set<std::string> before;

  void SetUp() override {
    FightTest::SetUp();
    GameManager::Instance()->trialModePlay = static_cast<TrialModePlay>(GetParam().difficulty);
    engine::MakeObject("sky").Add<BGFadeColor>();
    // Taken last, so that the sky and whatever the base fixture set up belong to the state that a
    // fight must return to.
    before = AtWork();
  }

  // The ship sways and never dies. Every second it kills whatever hostile thing is no boss.
  bool FightUntil(const std::function<bool()>& done, float limit) {
    // The condition is asked before each tick and once more at the end. Some callers do work in
    // it, such as a hit for each tick.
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
    // A hit may take other enemies with it. The raw pointers are therefore turned into references
    // first, and each is checked before its turn.
    for (const LifeRef<EnemyEntity>& one : std::vector<LifeRef<EnemyEntity>>(all.begin(), all.end())) {
      if (one && isMeant(*one)) one->TakedDamage(kHp * 10);
    }
  }

  void Enter() {
    // Enter may run several times in a test, and each fight counts its own explosions.
    explosions = bossKills = 0;
    // Made inactive, so that its pieces can be listed before any of them runs and moves or removes
    // another.
    SceneObject& made = engine::Clone(*TemplateRef(GetParam().key), {.active = false});
    pieces = {&made};
    // The list grows while it is walked, until the whole tree is in it. An index survives the
    // reallocation; an iterator would not.
    for (size_t i = 0; i < pieces.size(); ++i) {
      for (SceneObject* child : pieces[i]->Children()) pieces.emplace_back(child);
    }
    made.SetActive(true);
    entity = made.GetBelow<EnemyEntity>();
    entity->As<IBossSetup>()->Setup(kHp, kDamage, 0);
    kind = ContenderFor(*entity);
  }
  bool GetsReady(float limit = 90) {
    // Callers often have just ended a phase. The tick lets that take hold, so that the old resting
    // state isn't taken for the new one.
    game.Tick();
    return FightUntil([&] { return kind->IsReady(); }, limit);
  }
  bool Goes(float limit) {
    return FightUntil([&] { return !entity; }, limit);
  }

  void ExpectFitToFight() {
    kind->ExpectFitToFight();
    EXPECT_FALSE(entity->isBlockDamage);
    EXPECT_EQ(engine::Time().scale.Now(), 1);
  }
  void ExpectNothingLeft() {
    // Effects may take a while to fade, up to 30 seconds. The comparison is then repeated so that
    // a failure prints both sets.
    FightUntil([&] { return AtWork() == before; }, 30);
    EXPECT_EQ(AtWork(), before);
    Fight(3);
    // The message is built only if the check fails, so a piece that is gone is never asked for its
    // description.
    for (const Ref<SceneObject>& piece : pieces) EXPECT_FALSE(piece) << piece->Describe() << " outlives it";
    EXPECT_EQ(engine::Time().scale.Now(), 1);
    EXPECT_EQ(BGFadeColor::Instance()->GetFillColor(), BGFadeColor::kFill) << "the sky keeps its tint";
  }
};

TEST_P(Roster, UsesEveryAttackPassesEveryPhaseAndDies) {
  Enter();
  for (int phase = 0; phase < kind->Phases(); ++phase) {
    SCOPED_TRACE("phase " + std::to_string(phase));
    ASSERT_TRUE(GetsReady());
    ASSERT_EQ(kind->Phase(), phase);
    ExpectFitToFight();

    std::set<int> due, used;
    for (int attack = 0; attack < kind->Attacks(); ++attack) {
      // What has to be seen in this phase. The wait ends when all of it was seen and the boss
      // rests again, or after 400 seconds.
      if (kind->Uses(attack)) due.insert(attack);
    }
    FightUntil(
        [&] {
          for (int attack = 0; attack < kind->Attacks(); ++attack) {
            if (kind->Performs(attack)) used.insert(attack);
          }
          kind->Provoke(used);
          // Includes needs sorted ranges, which both sets are.
          return std::ranges::includes(used, due) && kind->IsReady();
        },
        400);
    // Drops allowed extras, like a forced first attack without weight. An attack that is neither
    // due nor allowed stays and fails the comparison.
    std::erase_if(used, [&](int attack) { return !due.contains(attack) && kind->MayUse(attack); });
    EXPECT_EQ(used, due);
    ASSERT_TRUE(kind->IsReady()) << "an attack never ends";

    EXPECT_EQ(explosions, 0);
    ASSERT_TRUE(FightUntil(
        [&] {
          // Repeated each tick, because the boss may be immune for a while. The blow is ten times
          // its health, yet it must not carry over into more than the next phase.
          entity->TakedDamage(kHp * 10);
          return kind->Phase() > phase || entity->state == EnemyState::Die;
        },
        60))
        << "nothing hurts it";
  }
  EXPECT_TRUE(Goes(20));
  EXPECT_EQ(explosions, 1);
  EXPECT_EQ(bossKills, 1);
  ExpectNothingLeft();
}

TEST_P(Roster, OpensEveryPhaseQuicklyInARace) {
  // Kept for the whole test, because the boss is killed by a direct call to Die below, not by
  // damage.
  const OutsideKill expected;
  GameManager::Instance()->modePlay = GamePlayMode::PVP;
  Enter();
  for (int phase = 0; phase < kind->Phases(); ++phase) {
    ASSERT_TRUE(FightUntil([&] { return kind->Phase() == phase; }, 20));
    ASSERT_TRUE(GetsReady(kind->SecondsToOpenInARace())) << "phase " << phase;
    ExpectFitToFight();
    entity->Die();
  }
  ASSERT_TRUE(Goes(20));
  ExpectNothingLeft();
}

// Cut short early, in the middle and late: by the next phase as long as there is one, at last by its death.
TEST_P(Roster, MayLoseAPhaseOrDieInTheMiddleOfEachAttack) {
  const OutsideKill expected;
  // The real number of attacks is known only once a boss has been made, so the loop starts with
  // one and is corrected after Enter.
  for (int attack = 0, attacks = 1; attack < attacks; ++attack) {
    // Measured once for each attack, in the first phase that lets it be forced, and then reused.
    // Zero means not measured yet. An attack of 4 seconds is cut after 0.4, 1.8 and 3.2.
    float length = 0;
    for (const float share : {0.1f, 0.45f, 0.8f}) {
      SCOPED_TRACE(engine::Format("attack {0}, {1} % of it", attack, Rounded(share * 100)));
      Enter();
      attacks = kind->Attacks();
      const auto begin = [&] {
        ExpectFitToFight();
        kind->Force(attack);
        game.Tick();
        FightUntil([&] { return kind->Performs(attack); }, 30);
      };
      for (int phase = 0; phase < kind->Phases(); ++phase) {
        ASSERT_TRUE(GetsReady());
        if (kind->MayBeForcedTo(attack)) {
          if (length == 0) {
            begin();
            const double began = engine::Time().time;
            ASSERT_TRUE(FightUntil([&] { return !kind->Performs(attack); }, 90)) << "it never ends";
            length = static_cast<float>(engine::Time().time - began);
            // The measured run was played to its end, so the boss must rest again before the
            // attack starts anew to be cut.
            ASSERT_TRUE(GetsReady());
          }
          begin();
          Fight(length * share);
        }
        // Also reached when the attack can't be forced here, so that the fight moves on to a phase
        // where it can.
        entity->Die();
      }
      ASSERT_TRUE(Goes(40));
      EXPECT_EQ(explosions, 1);
      ExpectNothingLeft();
    }
  }
}

TEST_P(Roster, TwinsHoldTheLevelUntilBothAreDead) {
  // The real lists are needed, as bossIndex points into them.
  manager->chapter = engine::ConfigRef<EnemyChapterRuntimeDataSO>("chapters/one");
  manager->modeData.isTwinNightmare = true;
  // Doubled braces stand for single ones in the format, so only {0} and {1} are filled in.
  Play(engine::Format(R"({{"Duration": 1, "BossData": {{"hp": {0}, "damage": 10, "bossIndex": {1}}}}})", kHp,
                      GetParam().index));
  const auto twins = [] {
    std::vector<EnemyEntity*> all = engine::Objects().FindAll<EnemyEntity>();
    // Keeps bosses only; their helpers have no bossData.
    std::erase_if(all, [](const EnemyEntity* one) { return !one->bossData; });
    return all;
  };
  ASSERT_TRUE(FightUntil([&] { return twins().size() == 2; }, 30));
  // Both fight side by side for a while, so that they can get in each other's way before one
  // falls.
  Fight(30);

  for (int dead = 0; dead < 2; ++dead) {
    EXPECT_EQ(manager->chapterState, EnemyManager::ChapterState::Boss);
    entity = twins().front();
    ASSERT_TRUE(FightUntil(
        [&] {
          // 400 points a tick wear down 20000 in 50 ticks, through all phases. The boss may vanish
          // between two ticks, hence the check.
          if (entity) entity->TakedDamage(kHp / 50);
          return !entity;
        },
        180));
    EXPECT_EQ(explosions, dead + 1);
  }
  // The list is checked first because back() on an empty one is undefined. The win must come only
  // after the second twin, as the state is still Boss when its turn begins.
  EXPECT_TRUE(FightUntil([&] { return !events.empty() && events.back() == KtCommonDatas::LevelWin; }, 20));
  ExpectNothingLeft();
}

}  // namespace game::fight
