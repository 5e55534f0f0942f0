// The skill manager's rules, and those of the controls' base.
#include <set>

#include "engine/file/files.h"
#include "engine/text/texts.h"
#include "tests/game/battle/skills/skills_fixture.h"
#include "tests/game/screen_faults.h"

namespace game {
namespace {

// Checks how picks, run levels, saves and super mode change the build, and how controls count hits
// and damage. Tests go through the skill manager: Pick raises a skill as a player's choice would,
// OfferAt sets the run level and draws an offer, and IsOffered and Weight then look into the pool.
// The later tests attack dummies or trigger events and read losses, callbacks or the written log.
// The pool follows the run level when an offer is drawn, so setting the level alone is not enough.
struct SkillBuild : SkillsTest {
  bool IsOffered(const char* name) const { return build->Pool().Has(&Named<Skill>(name)); }
  // The skill must be in the pool, since the result of Find is dereferenced. Assert IsOffered
  // first.
  float Weight(const char* name) const { return *build->Pool().Find(&Named<Skill>(name)); }
  void Pick(const char* name, int times = 1) {
    for (int i = 0; i < times; ++i) build->LevelUpSkill(Named<Skill>(name));
  }
  void OfferAt(int runLevel) {
    ChapterGameplayManager::Instance()->Level = runLevel;
    build->RandomThreeSkill();
  }
};

TEST_F(SkillBuild, ASkillWaitsAtLevelFiveForItsPassive) {
  OfferAt(3);
  Pick("MiniRocket", 5);
  EXPECT_FALSE(IsOffered("MiniRocket"));
  Pick("Overclock");
  EXPECT_FALSE(IsOffered("MiniRocket"));
  Pick("PowerCell");
  // Overclock is a passive too but not the one this skill waits for, so PowerCell alone brings it
  // back. The sixth pick then takes it to its last level and out of the pool for good.
  ASSERT_TRUE(IsOffered("MiniRocket"));
  const std::vector<int>& added = build->skillLibrary->activeAddPoint;
  // The expected weight is built from the library's own table, so it follows changes there. The
  // first entry counts twice.
  EXPECT_EQ(Weight("MiniRocket"), 10 + 2 * added[0] + added[1] + added[2] + added[3]);
  Pick("MiniRocket");
  EXPECT_FALSE(IsOffered("MiniRocket"));
}

TEST_F(SkillBuild, PassivesJoinEvenIfTheirLevelWasSkipped) {
  OfferAt(2);
  EXPECT_FALSE(IsOffered("Nanobots"));
  // No offer was drawn at levels 3 and 4, so joining must depend on having reached a level, not on
  // meeting it exactly.
  OfferAt(5);
  EXPECT_TRUE(IsOffered("Nanobots"));
}

TEST_F(SkillBuild, OffersNeverRepeatOrOvergrowAndEndWithAFullBuild) {
  Give("HitechGun");
  // These are 198 levels, 28 of them with a train and 170 with a pick. A full build takes at most
  // 6 * 6 + 6 * 5 = 66 steps, so the loop goes on well after nothing is left and also covers empty
  // offers.
  for (int level = 2; level < 200; ++level) {
    ChapterGameplayManager::Instance()->Level = level;
    const auto offer = build->RandomThreeSkill();
    // The set drops duplicates, so a repeated skill would make it smaller than the number
    // expected.
    ASSERT_EQ(std::ssize(std::set(offer.begin(), offer.end())), std::min(3, build->GetSkillLeftToPick()));
    if (level % 7 == 0) {
      build->RandomLuckyTrain(3);
    } else if (!offer.empty()) {
      build->LevelUpSkill(*offer.back());
    }
  }
  EXPECT_EQ(build->GetSkillLeftToPick(), 0);
  EXPECT_LE(build->DictAllUsingActiveSkills().Size(), 6);
  EXPECT_EQ(build->DictPassiveSkills().Size(), 6);
  for (const auto& [passive, level] : build->DictPassiveSkills()) EXPECT_EQ(level, 5);
  // An active skill whose passive did not make it into the build stays at 5.
  for (const auto& [skill, control] : build->DictAllUsingActiveSkills())
    EXPECT_TRUE(control->RealLevel() == 5 || control->RealLevel() == 6);
}

TEST_F(SkillBuild, APassiveReplacesWhatItGaveBefore) {
  const SurvivorTriggeredControl& rockets = Give("MiniRocket");
  const float plain = rockets.Damage();
  Pick("PowerCell", 2);
  // Two picks give 20 percent in total. Were the bonus of level one kept beside that of level two,
  // the damage would be higher.
  EXPECT_FLOAT_EQ(rockets.Damage(), plain * 1.2f);
  build->RemovePassiveSkill(Named<PassiveSkill>("PowerCell"));
  EXPECT_FLOAT_EQ(rockets.Damage(), plain);
  EXPECT_EQ(Named<Skill>("Nanobots").GetSkillLevelDescription(2), "Heals 2% every 5\u00a0s");
}

TEST_F(SkillBuild, EverySkillsCardCanBeReadInAllLanguages) {
  const engine::Ref<engine::SceneObject> card = &engine::Clone(*engine::TemplateRef("run/skill_card"));
  engine::Label& text = *card->Find("Details/Description")->Get<engine::Label>();
  for (const std::string& language : engine::Texts::Get().Languages()) {
    engine::Texts::Get().SetLanguage(language);
    for (const Skill* skill : SurvivorSkillSOLibrary::Get().All()) {
      for (int level = 1; level <= ActiveSkill::MAX_LEVEL; ++level) {
        text.SetText(skill->GetSkillLevelDescription(level));
        // Faults are added without ending the test, so one run lists them for every language and
        // the reset below is still reached. Texts is shared, and a language left set would carry
        // over.
        for (const std::string& fault : ScreenFaults::Of(*text.object))
          ADD_FAILURE() << language << ' ' << fault;
      }
    }
  }
  engine::Texts::Get().SetLanguage("en");
}

TEST_F(SkillBuild, SuperModeLendsLevelSixToThoseThatAreNotEvolved) {
  const SurvivorTriggeredControl &gun = Give("HitechGun", 2), &rockets = Give("MiniRocket", 6);
  build->ApplySuperAll();
  EXPECT_EQ(gun.Level(), 6);
  EXPECT_FALSE(rockets.IsInSuperMode());
  // A pick during super mode raises the real level from 2 to 3, which shows once the lent level is
  // taken back.
  Pick("HitechGun");
  build->RemoveySuperAll();
  EXPECT_EQ(gun.Level(), 3);
}

TEST_F(SkillBuild, ADamagedSaveGivesWhatItCan) {
  // Four kinds of damage: a skill that does not exist, a level beyond the last, a passive among
  // the actives and an active among the passives. The level is cut to 6 and the other three
  // entries are dropped.
  build->AddContinueSkill({.levelPlaying = 1,
                           .dictAllUsingActiveSkills = {{{"Gone", 2}, {"MiniRocket", 99}, {"PowerCell", 1}}},
                           .dictPassiveSkills = {{{"HitechGun", 1}}}});
  EXPECT_EQ(build->DictAllUsingActiveSkills().Size(), 1);
  EXPECT_EQ(build->GetSkillLevel(Named("MiniRocket")), 6);
  EXPECT_TRUE(build->DictPassiveSkills().Empty());
}

TEST_F(SkillBuild, TheGunsPerksAddUpByRarity) {
  using enum WeaponRarity;
  const BaseEnemy &front = Dummy({0, -2.5f}), &behind = Dummy({0, -1.8f});
  // The first entry names std::tuple so that the braces after it take its type. RARE adds 10
  // percent to 300, MYTHICAL brings the sum to 15, and UNIQUE keeps that and also hits the enemy
  // behind.
  for (const auto& [rarity, ofFront, ofBehind] :
       {std::tuple{COMMON, 300, 0}, {RARE, 330, 0}, {MYTHICAL, 345, 0}, {UNIQUE, 345, 345}}) {
    SCOPED_TRACE(engine::NameOf(rarity));
    const float frontBefore = Lost(front), behindBefore = Lost(behind);
    Attack(Give("HitechGun", 1, rarity), 1.5f);
    EXPECT_EQ(Lost(front) - frontBefore, ofFront);
    EXPECT_EQ(Lost(behind) - behindBefore, ofBehind);
    build->RemoveActiveSkill(Named("HitechGun"));
  }
}

TEST_F(SkillBuild, ARocketHurtsThreeAtMostAndACancelledOneNobody) {
  for (int i = 0; i < 5; ++i) Dummy({0, -3.5f});
  SurvivorTriggeredControl& rockets = Give("MiniRocket");
  Attack(rockets, 0.6f);
  rockets.CancelSkill();
  Seconds(1);
  EXPECT_EQ(rockets.countTotalHits, 0);
  Attack(rockets, 2);
  // Four rockets reach five dummies on one spot. Without the limit of three this would be 20 hits,
  // not 12.
  EXPECT_EQ(rockets.countTotalHits, 4 * 3);
}

TEST_F(SkillBuild, ASlashMakesItsThreeCallsInOrderEvenWhenCutShort) {
  PlayerModelControl& model = *build->playerModelControl;
  std::string calls;
  const auto slash = [&] {
    model.TriggerSwordSlash(true, {&model, [&] { calls += "a"; }}, {&model, [&] { calls += "b"; }},
                            {&model, [&] { calls += "c"; }}, 1);
  };
  slash();
  EXPECT_EQ(calls, "abc") << "without a sword, at once";
  model.AddWeapon(engine::MakeObject("sword").Add<WeaponModelSword>());
  slash();
  Seconds(0.1f);
  EXPECT_EQ(calls, "abca");
  // The second slash starts while the first still owes b and c. Those two are called before the
  // new a, so no caller waits in vain for its end.
  slash();
  Seconds(0.5f);
  EXPECT_EQ(calls, "abcabcabc");
}

TEST_F(SkillBuild, TheLevelUpBlastClearsOnlyNearBullets) {
  const auto bulletAt = [](float y) {
    return LifeRef<SceneObject>(&engine::Spawn(*TemplateRef("bullets/ember"), {.inWorld = Vec3(0, y)}));
  };
  // The ship is at y = -5, so the bullets are 2 and 3.5 units away.
  const LifeRef<SceneObject> near = bulletAt(-3), far = bulletAt(-1.5f);
  GameEventManager::TriggerEvent(EventString::LevelUp);
  Seconds(0.1f);
  EXPECT_FALSE(near);
  EXPECT_TRUE(far);
}

TEST_F(SkillBuild, TheLogGainsALineForEachRun) {
  Dummy({0, -2});
  SurvivorTriggeredControl& gun = Give("HitechGun");
  Attack(gun, 1);
  gun.CancelSkill();
  for (int i = 0; i < 2; ++i) SurvivorGameplayStatistic::Instance()->SaveData();
  const std::string log = *engine::Files::Get().Read("SurvivorStatistic.dat");
  EXPECT_EQ(std::ranges::count(log, '\n'), 2);
  // Each run is one line of JSON, so the text up to the first line break parses on its own. The
  // gun is the sole skill here, which makes its entry the first.
  const engine::Json entry =
      engine::Json::Parse(log.substr(0, log.find('\n'))).At("activeSkillStatisticDatas").Items().at(0);
  EXPECT_EQ(entry.At("totalDamage").Float(), 300);
  EXPECT_EQ(entry.At("maxCountHitPerShoot").Int(), 3);
}

}  // namespace
}  // namespace game
