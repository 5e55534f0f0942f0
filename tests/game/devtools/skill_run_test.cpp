// The run's screens about skills, in the whole game and by real touches.
#include "engine/platform/ads.h"
#include "engine/ui/canvas.h"
#include "game/battle/drops/bonus_item_object.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/boss_setup.h"
#include "game/battle/field/event_names.h"
#include "game/battle/skills/drones/survivor_drone_control.h"
#include "game/battle/survivor/offers/lucky_train_popup.h"
#include "game/battle/survivor/offers/select_skill_popup.h"
#include "game/battle/survivor/run/item_drop_manager_base.h"
#include "game/battle/survivor/screens/chapter_gameplay_top_bar.h"
#include "game/core/game_event_manager.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/chapter_config.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/state/chapter/milestones.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "game/state/ships/materials.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/battle/slain.h"
#include "tests/game/devtools/piloted.h"

namespace game {
namespace {

namespace Saving = chapter::ChapterSavingManager;

// Takes a run through its offers, boxes, pauses, deaths and continuations, mostly by touches on
// the real screens. Enter loads the battle and waits for the first turn, with the ship untouchable
// and its skills silent, so that level-ups and damage come when a test asks for them. What the
// saving manager holds links one visit to the next: Enter goes on with a saved run if there is
// one, and some tests write such a run first to start near a boss. Touches go through ui, while
// levels, health and saved data are read from the game's managers.
struct SkillRun : testing::Test, PilotedGame {
  void Enter(GamePlayMode mode = GamePlayMode::Chapter) {
    // Mode and level are read as the scene loads, so they have to be set first.
    GameManager::Instance()->modePlay = mode;
    GameManager::Instance()->LevelPlay = 1;
    game.Load("NEW_Gameplay");
    AwaitFirstTurn();
  }
  void AwaitFirstTurn() {
    // The manager is asked only once the battle scene is in, as the load takes time. On failure
    // the ASSERT leaves just this helper, and the test goes on.
    ASSERT_TRUE(Until([this] { return IsIn("NEW_Gameplay") && EnemyManager::Instance()->isPlaying; }, 20));
    // The ship stays untouchable while the token is held. A test that wants a hit to count calls
    // safe.End() first.
    safe = Player::Instance()->untouchable.Ask();
    Build().StopAutoTriggerAllSkill();  // no kill brings a level-up of its own
  }
  static ShipSurvivorSkillManager& Build() { return *ShipSurvivorSkillManager::Instance(); }
  static const Skill& Named(const char* name) { return *SurvivorSkillSOLibrary::Get().Find(name); }
  // Adds up the levels of all skills in the library, so a pick or a box shows as a difference. A
  // level below zero counts as none.
  static int Levels() {
    int sum = 0;
    for (const Skill* skill : SurvivorSkillSOLibrary::Get().All())
      sum += std::max(Build().GetSkillLevel(*skill), 0);
    return sum;
  }
  template <class Popup>
  bool Awaits() {
    // The popup has to exist in the scene already, since the pointer is not checked; what is
    // awaited is that it takes an answer.
    return Until([] { return engine::Objects().FindFirst<Popup>()->WaitsForAnswer(); }, 12);
  }
  // Until it has exploded and left its box. The ship gets no heart that drops by chance meanwhile.
  bool KillBoss() {
    // The damage is repeated at each look until a box lies there. A box that is already in the
    // scene ends the wait at once, so callers have to take it or put it away first.
    return Until(
        [] {
          for (BonusItemObjectHeal* heart : engine::Objects().FindAll<BonusItemObjectHeal>())
            heart->object->SetActive(false);
          for (IBossSetup* boss : engine::Objects().FindAll<IBossSetup>())
            dynamic_cast<EnemyEntity*>(boss)->TakedDamage(1e6f);
          return engine::Objects().FindFirst<LuckyTrainBox>();
        },
        130);
  }
  // The old talents are dropped and the new file is written before Init, since Init is what reads
  // the file. Called before Enter, so the run starts with them.
  static void UnlockAllTalents() {
    chapter::TalentManager::Instance()->UserLogOutEvent();
    QFile::SaveLocal(chapter::TalentDynamicData{.dS = 30, .dM = 99});
    chapter::TalentManager::Instance()->Init();  // reads them
  }
  static float Amount(chapter::TalentType type) {
    return static_cast<float>(chapter::TalentManager::Instance()->GetTalentAmount(type));
  }
  static void LevelUp() { GameEventManager::TriggerEvent(EventString::TestLevelUp); }

  engine::Token safe;
};

TEST_F(SkillRun, EachLevelUpBringsOneOfferAndOnePick) {
  Enter();
  EXPECT_FALSE(ShipPowers()->HasGuns());
  // Two level-ups at once have to queue: the second offer comes after the first is answered.
  LevelUp(), LevelUp();
  for (int picked = 0; picked < 2; ++picked) {
    ASSERT_TRUE(Awaits<SelectSkillPopUp>());
    EXPECT_TRUE(game.clock.Paused());
    EXPECT_FALSE(ui.Sees("RerollVideo"));
    ui.Picture("skill_offer");
    ui.Tap("Card1");
    // The second touch falls on the same offer after its pick and must bring nothing. A fresh run
    // holds one level, that of the worn weapon, so the sums are 2 after the first offer and 3
    // after the second.
    ui.TapAt(ui.PlaceOf(*ui.Find("Card2")));
    EXPECT_EQ(Levels(), 2 + picked);
  }
  Seconds(2);
  EXPECT_FALSE(game.clock.Paused());

  ui.Tap("PauseButton");
  Seconds(0.5f);
  ui.Picture("skill_pause");
  ui.Tap("Statistic");
  Seconds(0.5f);
  ui.Picture("skill_share");
  EXPECT_EQ(ui.TextOf("Share/Row1/Name"), "Hi-Tech Gun");
  // Going back from the shares has to lead to the pause screen and not into the battle.
  ui.Back();
  Seconds(0.5f);
  EXPECT_TRUE(ui.Sees("Resume"));
}

TEST_F(SkillRun, WhoeverChoosesAndTurnsAwayFindsAPause) {
  Enter();
  LevelUp();
  ASSERT_TRUE(Awaits<SelectSkillPopUp>());
  ui.Tap("Card1");
  // The focus is lost right after the pick, while the offer is still closing. The game must end up
  // paused and not run on unseen.
  engine::Input::Get().Add({.kind = engine::InputEvent::Kind::Focus, .on = false});
  Seconds(3);
  EXPECT_TRUE(ui.Sees("Resume"));
}

TEST_F(SkillRun, AVideoRerollsOnceInAnOfferAndWithNothingLeftThereIsGold) {
  Enter();
  // The first offers of a run have no reroll by video, as the first test checks, so the level is
  // raised.
  ChapterGameplayManager::Instance()->Level = 9;
  LevelUp();
  ASSERT_TRUE(Awaits<SelectSkillPopUp>());
  ui.Tap("RerollVideo");
  Seconds(6);
  EXPECT_FALSE(ui.Sees("RerollVideo"));
  ui.Picture("skill_rerolled");
  ui.Tap("Card3");
  while (!Build().RandomLuckyTrain(3).empty()) continue;
  // By now the lucky train has been drawn until it gave nothing more, so the build has no skill
  // left to offer.
  Seconds(1);

  LevelUp();
  ASSERT_TRUE(Awaits<SelectSkillPopUp>());
  ui.Picture("skill_gold");
  const int gold = ChapterGameplayManager::Instance()->Gold;
  ui.Tap("GoldAndHeal/Gold");
  // At least, not exactly: other gold may come in on top of the 200.
  EXPECT_GE(ChapterGameplayManager::Instance()->Gold, gold + 200);
}

TEST_F(SkillRun, WithoutAVideoTheRerollStays) {
  auto& ads = dynamic_cast<engine::DesktopAds&>(engine::Ads::Get());
  Enter();
  // Twenty refusals in a row outlast the requests made during the test.
  ads.next.assign(20, engine::DesktopAds::Course::None);
  // Each kind is shown once before the offer, so that an ad already held ready cannot answer the
  // tap.
  for (const auto kind : {engine::AdKind::Rewarded, engine::AdKind::Interstitial}) ads.Show(kind, "");
  ChapterGameplayManager::Instance()->Level = 9;
  LevelUp();
  ASSERT_TRUE(Awaits<SelectSkillPopUp>());
  ui.Tap("RerollVideo");
  EXPECT_TRUE(ui.Sees("RerollVideo"));
}

TEST_F(SkillRun, OnlyTheBoxOfADeadBossEndsItsTurn) {
  // A saved run at this turn brings the boss soon after Enter. Its level matches the one that
  // Enter sets.
  Saving::SetPlayingData({.levelPlaying = 1, .playingTurnIndex = 4, .inGameLevel = 40, .hp = 100});
  Enter();
  const Ref<EnemyManager> level = EnemyManager::Instance();
  ASSERT_TRUE(Until([] { return engine::Objects().FindFirst<IBossSetup>(); }, 70));
  // The levels are counted before the popup grants them and compared before it is closed. The boss
  // state is checked while the popup is open, so it shows that taking a box does not by itself end
  // the turn.
  const auto takeTrain = [&](int levels) {
    const int before = Levels();
    ASSERT_TRUE(Until([this] { return game.clock.Paused(); }, 5));
    Seconds(2);
    ui.Picture("skill_train");
    ASSERT_TRUE(Awaits<LuckyTrainPopUp>());
    EXPECT_EQ(Levels(), before + levels);
    EXPECT_EQ(level->chapterState, EnemyManager::ChapterState::Boss);
    Seconds(0.4f);
    ui.Picture("skill_granted");
    ui.Tap("Granted/Continue");
    // The box may have brought new skills, so the automatic triggers are stopped again.
    Build().StopAutoTriggerAllSkill();
  };
  // Two boxes that no boss left, one from each manager, lie under the ship together. They have to
  // be opened one after the other, with one level and two levels, and the boss turn must go on.
  DropBonus()->DropLuckyTrainBox(ShipPosition(), 1);
  ItemDropManagerBase::Instance()->DropLuckyTrainBox(ShipPosition(), 2);
  takeTrain(1);
  takeTrain(2);

  ASSERT_TRUE(KillBoss());
  Ship()->Object().SetPosition({0, 0});
  Seconds(4);
  takeTrain(3);
  EXPECT_EQ(level->chapterState, EnemyManager::ChapterState::Playing);
}

TEST_F(SkillRun, TwinsEachLeaveABoxAndTheTurnWaitsForBoth) {
  Saving::SetPlayingData({.levelPlaying = 1, .playingTurnIndex = 4, .inGameLevel = 40, .hp = 100});
  Enter();
  const Ref<EnemyManager> level = EnemyManager::Instance();
  // Set before the boss appears, so that it comes as a pair.
  level->modeData.isTwinNightmare = true;
  // The list holds the state expected after each box: still the boss turn after the first, and
  // play again after the second. Each box is moved to the ship and taken, as KillBoss would
  // otherwise return for the old one.
  for (const auto after : {EnemyManager::ChapterState::Boss, EnemyManager::ChapterState::Playing}) {
    ASSERT_TRUE(KillBoss());
    engine::Objects().FindFirst<LuckyTrainBox>()->object->SetPosition(ShipPosition());
    ASSERT_TRUE(Awaits<LuckyTrainPopUp>());
    ui.Tap("Granted/Continue");
    Build().StopAutoTriggerAllSkill();
    EXPECT_EQ(level->chapterState, after);
  }
}

TEST_F(SkillRun, TalentsHealAtABossesDeathAndAddToAPickup) {
  using chapter::TalentType;
  UnlockAllTalents();
  // The run goes on with a single point of health, which leaves room for the heals to show in
  // full.
  Saving::SetPlayingData({.levelPlaying = 1, .playingTurnIndex = 4, .inGameLevel = 40, .hp = 1});
  Enter();
  // The talents put a box down at the start. Left there, it would end KillBoss before the boss is
  // dead.
  for (LuckyTrainBox* ofTheStart : engine::Objects().FindAll<LuckyTrainBox>())
    ofTheStart->object->SetActive(false);
  // Health for one percent of healing, raised by the talent. With a maximum of 120 and an amount
  // of 50 it would be 1.2 * 1.5 = 1.8, so a heart's 20 percent would give 36.
  const float percent = ShipPowers()->HealthMax() / 100 * (1 + Amount(TalentType::HealingTime) / 100);
  Clone(*TemplateRef("pickups/heart"), {.inWorld = ShipPosition()});
  Seconds(0.5f);
  const float picked = 1 + 20 * percent + Amount(TalentType::Restoration);
  EXPECT_NEAR(ShipPowers()->HealthCurrent(), picked, 1);  // heals are whole points
  ASSERT_TRUE(KillBoss());
  // The tolerance is wider than above, because two heals have been rounded by now.
  EXPECT_NEAR(ShipPowers()->HealthCurrent(), picked + Amount(TalentType::Worthy) * percent, 2);
}

TEST_F(SkillRun, TheWornWeaponKeepsItsRarityInAFreshRunAndInAContinuedOne) {
  chapter::EquipmentData& gear = chapter::EquipmentManager::Instance()->equipmentData;
  gear.AddItemToBag(rewards::EItemType::Weapon, rewards::EItemRarity::Unique1,
                    rewards::EItemName::LightBlade);
  gear.EquipedItem(rewards::EItemType::Weapon, gear.weapons.back().id);
  const WeaponSkill& blade = *SurvivorSkillSOLibrary::Get().GetWeaponSO(rewards::EItemName::LightBlade);
  // The first Enter starts a fresh run and the second goes on with it. One level both times shows
  // that restoring does not add the weapon's level again.
  for (const bool isRestored : {false, true}) {
    Enter();
    Seconds(1.5f);
    EXPECT_EQ(PilotedGame::Run().IsRestored(), isRestored);
    EXPECT_EQ(Levels(), 1);
    EXPECT_EQ(Build().GetWeaponRarity(blade), WeaponRarity::UNIQUE);
  }
}

TEST_F(SkillRun, EveryPointOfTheWornGearCounts) {
  using rewards::EItemType;
  chapter::EquipmentManager& gear = *chapter::EquipmentManager::Instance();
  // Enters the battle anew, so damage and health are worked out from the gear as it is worn at
  // that moment.
  const auto startsWith = [this](float damage, float health) {
    Enter();
    EXPECT_EQ(RunStats()->BaseDamage(), damage);
    EXPECT_EQ(ShipPowers()->HealthMax(), health);
  };
  startsWith(100, 100);
  gear.UpgradeLevel(EItemType::Weapon, "hitechdefault");
  gear.AddItemToBag({EItemType::Glover, rewards::EItemName::BiotechGlover, rewards::EItemRarity::Common});
  gear.equipmentData.EquipedItem(EItemType::Glover, gear.equipmentData.glovers[0].id);
  startsWith(106, 144);
  // Taking off the board costs 27 damage, from 106 to 79, and leaves the health alone.
  gear.equipmentData.UnEquipedItem(EItemType::Skateboard, "boarddefault");
  startsWith(79, 144);
}

TEST_F(SkillRun, AnUnfinishedRunGoesOnWithTheBuildOfItsTurn) {
  Enter();
  for (const char* name : {"MiniRocket", "MiniRocket", "VitalSuit", "HitechGun"})
    Build().LevelUpSkill(Named(name));
  Build().StopAutoTriggerAllSkill();
  ShipPowers()->ChangeHealthCurrent(-30);
  PilotedGame::Run().Exp = PilotedGame::Run().CurrentMaxExp() / 2;
  PilotedGame::Run().EnemyKilled = 700;
  // The run is saved as its second turn begins, about a minute in. Build, health, experience and
  // kills are changed before that, so they belong to the save.
  ASSERT_TRUE(Until([] { return Saving::GetPlayingData().playingTurnIndex == 1; }, 62));
  const std::string saved = engine::ToJson(Saving::GetPlayingData()).Write();
  const int wave = EnemyManager::Instance()->GetTurnCurrentIndex();
  EXPECT_EQ(ui.TextOf("Hud/Safe/Wave"), "Wave " + std::to_string(wave + 1));
  // This third level comes after the save, so the continued run must be without it and have two.
  Build().LevelUpSkill(Named("MiniRocket"));

  // Continues by the question on the home screen, as a player would, and makes the ship
  // untouchable again through AwaitFirstTurn.
  const auto goOn = [this] {
    game.Load("Home");
    ASSERT_TRUE(ui.WaitFor("ContinuePlayingPopUp/Confirm"));
    Seconds(0.5f);
    ui.Picture("skill_continue");
    ui.Tap("ContinuePlayingPopUp/Confirm");
    AwaitFirstTurn();
  };
  goOn();
  EXPECT_EQ(ChapterGameplayManager::Instance()->Time, 60);
  EXPECT_GE(ChapterGameplayManager::Instance()->EnemyKilled, 700) << "missions count them when the run ends";
  EXPECT_GE(EnemyManager::Instance()->GetTurnCurrentIndex(), wave) << "the pause shows it";
  EXPECT_NEAR(engine::Objects().FindFirst<ChapterGameplayTopBar>()->ExpSlider->filled, 0.5f, 0.1f);
  EXPECT_EQ(Build().GetSkillLevel(Named("MiniRocket")), 2);
  // The suit's 20 on top of the base of 100, so passive skills are applied again as well.
  EXPECT_FLOAT_EQ(ShipPowers()->HealthMax(), 120);
  // Going on must not change the save; otherwise several breaks in a row would drift away from the
  // turn's beginning.
  EXPECT_EQ(engine::ToJson(Saving::GetPlayingData()).Write(), saved);

  // One item pays for one revival. The ship comes back with its full 120, and the run has to stay
  // saved.
  ships::BrinMaterialData::ChangeMaterial(rewards::OtherMaterial::ReviveItem, 1);
  safe.End();
  Ship()->TakeHit(1e6f);
  Seconds(2);
  ui.Picture("skill_save_me");
  ui.Tap("SaveMe/Item");
  Seconds(0.5f);
  EXPECT_FLOAT_EQ(ShipPowers()->HealthCurrent(), 120);
  EXPECT_TRUE(Saving::GetPlayingData().HoldsRun());
  goOn();
  // The ship is untouchable again after goOn, so its health is taken directly and not by a hit. No
  // new offer may come, as the revival before the break still counts.
  ShipPowers()->ChangeHealthCurrent(-1e6f);
  Seconds(6);
  ui.Picture("skill_summary");
  EXPECT_EQ(Saving::GetPlayingData().levelPlaying, -1) << "a run revives once, also after a break";
}

TEST_F(SkillRun, TheCardAndTheBoxThatWereDueAsTheTurnBeganComeInTheContinuedRun) {
  Enter();
  // Stops just short of the turn's end, so that the box and the level-up are both open when the
  // run is saved within the next 0.9 seconds.
  ASSERT_TRUE(Until([this] { return PilotedGame::Run().Time == 59; }, 60));
  Seconds(0.5f);
  ItemDropManagerBase::Instance()->DropLuckyTrainBox(ShipPosition(), 2);
  LevelUp();
  ASSERT_TRUE(Until([] { return Saving::GetPlayingData().playingTurnIndex == 1; }, 0.9f));
  game.Load("Home");
  ui.WaitFor("ContinuePlayingPopUp/Confirm");
  ui.Tap("ContinuePlayingPopUp/Confirm");
  AwaitFirstTurn();
  Seconds(1);
  // A single point of experience is enough to bring the card, since the level-up itself was due
  // before the break.
  GameEventManager::TriggerIntEvent(EventString::Experience, 1);
  EXPECT_TRUE(Awaits<SelectSkillPopUp>());
  EXPECT_EQ(PilotedGame::Run().Level, 2);
  ui.Tap("Card1");

  const auto* box = engine::Objects().FindFirst<LuckyTrainBox>();
  ASSERT_TRUE(box);
  const int before = Levels();
  box->object->SetPosition(ShipPosition());
  ASSERT_TRUE(Awaits<LuckyTrainPopUp>());
  // The box still gives the two levels it was dropped with.
  EXPECT_EQ(Levels(), before + 2);
}

TEST_F(SkillRun, AReachedMilestoneIsClaimedOnce) {
  using namespace chapter::RewardChapterManager;
  for (const int milestone : {0, 1}) SetRewardStatus(0, milestone, chapter::MilestoneStatus::Claimable);
  // The first milestone is marked as claimed already, so the button has to find the second one.
  SetRewardStatus(0, 0, chapter::MilestoneStatus::Claimed);
  game.Load("Home");
  Seconds(2);
  ui.Picture("skill_home");
  ui.Tap("Milestones");
  Seconds(1);
  ui.Picture("skill_milestone");
  ui.Tap("ChapterRewardPopUp/Claim");
  Seconds(3);
  ui.Back();
  Seconds(1);
  EXPECT_EQ(GetStatus(0, 1), chapter::MilestoneStatus::Claimed);
  // The crystals are those of one claim. The popup has moved on to the third milestone, which
  // cannot be claimed yet.
  EXPECT_EQ(chapter::ChapterCurrency::Get(rewards::CurrencyType::Crystal), 100);
  EXPECT_EQ(ui.TextOf("ChapterRewardPopUp/Minutes"), "Survive 15\u00a0minutes");
  EXPECT_FALSE(ui.Sees("ChapterRewardPopUp/Claim"));

  for (const chapter::MilestoneStatus status :
       {chapter::MilestoneStatus::Claimable, chapter::MilestoneStatus::Claimed}) {
    // One counter runs over chapters and milestones: with three milestones to a chapter, 7 would
    // be chapter 2, milestone 1, both counted from zero.
    for (int i = 0; i < chapter::kPlayableChapters * chapter::kMilestones; ++i)
      SetRewardStatus(i / chapter::kMilestones, i % chapter::kMilestones, status);
  }
  ui.Back();
  Seconds(1);
  ui.Tap("Milestones");
  Seconds(1);
  EXPECT_EQ(ui.TextOf("ChapterRewardPopUp/Minutes"), "Coming soon...") << "no run leads there yet";
}

TEST_F(SkillRun, TheGalleryLeadsToEachSkill) {
  game.Load("Gallery");
  Seconds(0.5f);
  // A high order puts the cloned gallery above the scene's own canvas, so it gets the touches.
  Clone(*TemplateRef("gallery/skills")).Get<engine::Canvas>()->order = 100;
  Seconds(0.5f);
  ui.Picture("skill_gallery");
  ui.Tap("MiniRocket");
  ASSERT_TRUE(Until([this] { return IsIn("TestSkill"); }, 5));
  Seconds(1);
  EXPECT_EQ(Build().GetSkillLevel(Named("MiniRocket")), 1);
  // Leads from the first level straight to the fifth, without the ones between.
  ui.Tap("Next");
  Seconds(2);
  ui.Picture("skill_range");
  EXPECT_EQ(Build().GetSkillLevel(Named("MiniRocket")), 5);
}

TEST_F(SkillRun, TalentsBringABoxAFreeRerollAndBuffs) {
  using chapter::TalentType;
  UnlockAllTalents();
  Enter();
  EXPECT_TRUE(engine::Objects().FindFirst<LuckyTrainBox>());
  EXPECT_EQ(ShipPowers()->HealthMax(), 100 + Amount(TalentType::FullEnergy));
  EXPECT_GT(RunStats()->DamageToBoss(100), 100);
  EXPECT_GT(RunStats()->HealAmount(100), 100);
  safe.End();
  // The hit is larger by exactly what the armour takes off: with a protection of 8, a hit of 108
  // costs 100. The ship survives because the energy talent has raised its health above 100.
  Ship()->TakeHit(100 + Amount(TalentType::Protection));
  EXPECT_NEAR(ShipPowers()->HealthMax() - ShipPowers()->HealthCurrent(), 100, 0.01f) << "armour";

  // The worn gun has its first level, so four more make five. With the accelerator the next offer
  // can hold the gun's evolution.
  for (int i = 0; i < 4; ++i) Build().LevelUpSkill(Named("HitechGun"));
  Build().LevelUpSkill(Named("Accelerator"));
  LevelUp();
  ASSERT_TRUE(Awaits<SelectSkillPopUp>());
  ui.Picture("skill_evolution");
  // The free reroll brings a new offer, which must have no second one.
  ui.Tap("Reroll");
  ASSERT_TRUE(Awaits<SelectSkillPopUp>());
  EXPECT_FALSE(ui.Sees("Reroll"));
}

TEST_F(SkillRun, TheFreeBoxComesOnceInARunHoweverOftenItGoesOn) {
  UnlockAllTalents();
  const auto box = [] { return engine::Objects().FindFirst<LuckyTrainBox>(); };
  Enter();
  // Entering again without having taken the box must not lose it.
  Enter();
  ASSERT_TRUE(box()) << "it was not taken";
  box()->object->SetPosition(ShipPosition());
  ASSERT_TRUE(Awaits<LuckyTrainPopUp>());
  ui.Tap("Granted/Continue");
  Build().StopAutoTriggerAllSkill();
  // The taking is kept once the next turn has been saved. Both later visits go on from there and
  // must find no new box.
  ASSERT_TRUE(Until([] { return Saving::GetPlayingData().playingTurnIndex == 1; }, 70));
  for (int i = 0; i < 2; ++i) {
    Enter();
    EXPECT_TRUE(PilotedGame::Run().IsRestored());
    EXPECT_FALSE(box());
  }
}

TEST_F(SkillRun, WhoeverLeavesADeadShipHasLost) {
  using chapter::ChapterCurrency::Get;
  constexpr auto kGold = rewards::CurrencyType::Gold;
  const int before = Get(kGold);
  Enter();
  PilotedGame::Run().DictRewardCollected[NewCurrency::Gold] = 70;
  safe.End();
  Ship()->TakeHit(1e6f);
  // Checked directly after the hit, so the saved run is given up at the death and not when the
  // offer is declined.
  EXPECT_FALSE(Saving::GetPlayingData().HoldsRun()) << "before the offer comes";
  for (int visit = 0; visit < 2; ++visit) {
    game.Load("Home");
    Seconds(3);
    if (visit == 0) ui.Picture("left_dead");
    // The 70 collected in the run and 2500 for the run itself. The second visit finds the same
    // sum, so they are paid once.
    EXPECT_EQ(Get(kGold), before + 2570);
    EXPECT_FALSE(ui.Find("ContinuePlayingPopUp"));
  }
}

TEST_F(SkillRun, WhoeverLeavesWhileTheLastBossExplodesHasWon) {
  Enter();
  GameEventManager::TriggerEvent(KtCommonDatas::LastBossDied);
  // Pausing the app is what settles the run here: with the last boss dead it is a win, although
  // its explosion is not over.
  game.paused.Raise(true);
  EXPECT_EQ(PilotedGame::Run().State, GameplayState::Win);
  EXPECT_FALSE(Saving::GetPlayingData().HoldsRun());
}

TEST_F(SkillRun, ACrashWhileTheLastBossExplodesLosesNoWin) {
  using chapter::ChapterCurrency::Get;
  Slain boss;
  int runs = 0;
  // The second round has the ship die before the boss does and be revived afterwards, which must
  // not cost the win either.
  for (const bool isRevived : {false, true}) {
    SCOPED_TRACE(isRevived);
    const int gold = Get(rewards::CurrencyType::Gold);
    Enter();
    if (isRevived) safe.End(), Ship()->TakeHit(1e6f);
    AnnounceKill(boss, {});
    GameEventManager::TriggerEvent(KtCommonDatas::LastBossDied);
    if (isRevived) Player::Instance()->Revival(1);
    // The win is not yet declared when the battle is left, so what follows on the home screen has
    // to come from what was stored at the boss's death.
    EXPECT_EQ(PilotedGame::Run().State, GameplayState::Playing);
    game.Load("Home");
    Seconds(3);
    EXPECT_EQ(chapter::PlayerDataManager::Instance()->GetChapterPass(), 1);
    // The run is counted once per round, and its gold is measured from the sum at the start of
    // that round.
    EXPECT_EQ(Saving::GetChapterPlayerTurn(1), ++runs);
    EXPECT_EQ(Get(rewards::CurrencyType::Gold), gold + 5200) << "with what the boss drops";
  }
}

TEST_F(SkillRun, SkillsFollowTheCharactersSuperModeDeathAndRevival) {
  Enter();
  // Undoes the stop made on entering, as this test needs the skills to fire by themselves.
  Build().StartAutoTriggerAllSkill();
  const auto& gun = *Build().ControlOf(Named("HitechGun"))->As<SurvivorTriggeredControl>();
  ChapterGameplayManager::Instance()->Level = 50;  // no offer stops the clock
  ShipPowers()->StartSuperMode();
  EXPECT_TRUE(gun.IsEvolved());
  Seconds(1);
  ui.Picture("skill_super");
  // Together with the second above, this waits longer than the super mode lasts, and the gun has
  // to fall back to its plain form.
  Seconds(ShipPowers()->SuperTime());
  EXPECT_FALSE(gun.IsEvolved());
  Player::Instance()->Die();
  // A short watch that nothing fires while the ship is dead. The revival below has to bring the
  // skill back without being started by hand.
  EXPECT_FALSE(Until([&] { return gun.IsPerformingSkill(); }, 0.7f));
  ShipPowers()->Revival(1);
  EXPECT_TRUE(Until([&] { return gun.IsPerformingSkill(); }, 1.3f));
}

TEST_F(SkillRun, KnucklesShieldKeepsOffDamageUntilItsTimeIsOver) {
  Enter();
  ChapterGameplayManager::Instance()->Level = 50;  // no offer stops the clock
  for (int i = 0; i < ActiveSkill::MAX_LEVEL; ++i) Build().LevelUpSkill(Named("DroneKnuckle"));
  auto& drone = *Build().ControlOf(Named("DroneKnuckle"))->As<skills::SurvivorDroneControl>();
  drone.ForceAttackSpecial();
  ASSERT_TRUE(Until([&] { return drone.IsPerformingSpecialAttack(); }, 10));
  // The waits add up: the first hit comes after one second and costs nothing, the second about
  // five seconds in and costs its full 50.
  for (const auto& [seconds, lost] : {std::pair{1.f, 0.f}, {4.f, 50.f}}) {
    Seconds(seconds);
    safe.End();
    Ship()->TakeHit(50);
    EXPECT_EQ(ShipPowers()->HealthMax() - ShipPowers()->HealthCurrent(), lost);
    // The protection is taken up again between the two hits, so that no enemy adds to the loss.
    safe = Player::Instance()->untouchable.Ask();
  }
}

}  // namespace
}  // namespace game
