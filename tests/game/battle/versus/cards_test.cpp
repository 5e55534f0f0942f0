/*
 * Plays versus cards through a whole battle: an offer drops, the ship stands on an item until it
 * is picked, and the card's effect waits, acts and ends. The fixture applies picked cards to the
 * player who picked them, so one game shows both ends of the exchange. Texts from an opponent come
 * in through the match events or straight through ApplyCardEffect, and then take the same way as a
 * pick. Begin creates the fleet and the card manager, so nothing may use either before it. Time
 * passes only in simulated ticks, which is why the tests can check both sides of a delay.
 */
#include "game/app/game_manager.h"
#include "game/battle/drones/fleet/gameplay_manager.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/enemies/spawn/wave_event.h"
#include "game/battle/versus/cards/card_manager.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/pvp/match/match_events.h"
#include "game/state/ships/ship_data_manager.h"
#include "tests/game/battle/player/ship_fixture.h"
#include "tests/game/driver.h"

namespace game::versus {
namespace {

using drones::Side;
using traps::TrapSummonHostileDrone;

CardRef CardNamed(const std::string& name) { return CardRef(engine::Name("cards/" + name)); }

// The real ship, its drones and the traps. What it picks comes back to it, as if the opponent had sent it.
struct Cards : ShipBattle {
  Ref<drones::PlayerDroneGameplayManager> fleet;
  Ref<PvpCardManager> cards;

  static drones::PlayerDroneDataManager& Hangar() { return *drones::PlayerDroneDataManager::Instance(); }

  // The play mode, ship level and unlocked drones are set before the managers are cloned, so these
  // find them in place when they wake.
  void Begin(int shipLevel = 10, GamePlayMode mode = GamePlayMode::PVP) {
    game.Add<engine::Touches>();
    GameManager::Instance()->modePlay = mode;
    ShipDataManager::SetShipLv(ShipIndex(0), shipLevel, false);
    Hangar().UnlockDroneWithoutCondition(std::array{0, 2});
    // Cloned inactive so that the EnemyManager can be disabled before the object wakes. Otherwise
    // it could start waves of its own.
    SceneObject& enemies = Clone(*TemplateRef("battle/enemies"), {.active = false});
    enemies.Get<EnemyManager>()->SetEnabled(false);
    enemies.SetActive(true);
    Clone(*TemplateRef("battle/traps"));
    fleet = Clone(*TemplateRef("drones/fleet")).Get<drones::PlayerDroneGameplayManager>();
    cards = Clone(*TemplateRef("versus/cards")).Get<PvpCardManager>();
    cards->isTestApplyCardForSelf = true;
    cards->isEnableLog = false;
    ship().canDie = false;
    ship().object->SetPosition({1.7f, -2});  // between two lanes
    ship().playerController->isDoneIntroShip = true;
    Seconds(0.2f);
  }
  bool Within(float seconds, const std::function<bool()>& condition) {
    return Driver(game).Until(condition, seconds);
  }
  template <class T>
  static std::vector<T*> All() {
    return engine::Objects().FindAll<T>();
  }
  // Puts the ship on the item again before every tick, so that movement of either one can't break
  // the hold.
  void StayOn(const PvpItemCardDrop& item, float seconds) {
    for (int tick = 0; tick < seconds * 60; ++tick) {
      ship().object->SetPosition(item.object->WorldPosition());
      game.Tick();
    }
  }
  // The first 1.1 seconds let the card arrive, and the second 1.1 are just over the one second
  // that a pick takes. It ends when the card is picked, not when its effect begins.
  void Pick(const std::string& name) {
    cards->DropCards({CardNamed(name)});
    Seconds(1.1f);
    StayOn(*All<PvpItemCardDrop>().at(0), 1.1f);
  }
  // Pairs of drone index and level. As a set it ignores order, and two equal copies count as one.
  static std::set<std::pair<int, int>> Summoned() {
    std::set<std::pair<int, int>> found;
    for (const auto* summon : All<TrapSummonHostileDrone>())
      found.emplace(summon->droneIndex, summon->droneLevel);
    return found;
  }
  // Offers are random, so the ids of 40 draws, 120 cards, are put together to tell what can be
  // offered at all. On the way each offer is checked for three cards, of which at most one stays
  // with the player.
  std::set<int> OfferedIds() {
    std::set<int> ids;
    for (int drop = 0; drop < 40; ++drop) {
      const std::vector<CardRef> offer = cards->dropLogicControl->GetNextCardsToDrop(-1);
      EXPECT_EQ(offer.size(), 3u);
      EXPECT_LE(std::ranges::count_if(offer, [](CardRef card) { return !card->IsSendToOther(); }), 1);
      for (const CardRef card : offer) ids.insert(card->id);
    }
    return ids;
  }
};

TEST(CardText, IsReadUpToItsFirstFault) {
  // Reading stops at the first bad entry and keeps those before it: a key without a value, a
  // repeated key, or a value that is no finite number. The kind of bracket doesn't matter, 6.6 is
  // rounded to 7, and -1e30 is limited to -2000000000, while 1e300 counts as a fault.
  const std::pair<const char*, const char*> cases[] = {
      {"{PvPCId:7,PvPDrIdL:2,PvPDrIdR:-1}", "{PvPCId:7,PvPDrIdL:2,PvPDrIdR:-1}"},
      {"", "{}"},
      {"{}", "{}"},
      {"[PvPCId:6.6]", "{PvPCId:7}"},
      {"{PvPCId:7,PvPDrIdL,a:1}", "{PvPCId:7}"},
      {"{PvPCId:7,PvPCId:2,a:1}", "{PvPCId:7}"},
      {"{PvPCId:7,a:x}", "{PvPCId:7}"},
      {"{a:nan}", "{}"},
      {"{a:1e300}", "{}"},
      {"{a:-1e30}", "{a:-2000000000}"}};
  for (const auto& [text, read] : cases)
    EXPECT_EQ(DictionaryParamsToString(StringToDictionaryParams(text)), read) << text;
}

TEST_F(Cards, AnUnbrokenSecondOnACardPicksItAndRemovesTheOthers) {
  Begin();
  int ends = 0;
  // The empty card in the middle drops nothing but keeps its lane. Two items fall, and repair, the
  // third, is still a third of the width to the right.
  cards->DropCards({CardNamed("rockets"), {}, CardNamed("repair")}, {cards.Get(), [&] { ++ends; }});
  Seconds(1.1f);
  ASSERT_EQ(All<PvpItemCardDrop>().size(), 2u);
  const PvpItemCardDrop& repair = *std::ranges::max(
      All<PvpItemCardDrop>(), {}, [](const auto* item) { return item->object->WorldPosition().x; });
  EXPECT_NEAR(repair.object->WorldPosition().x, UIPosToWorld::Get().worldRect.width / 3, 0.01f);
  // A maximum that isn't round shows what happens to fractions: the gain of 301 fits 30 percent of
  // 1005, which is 301.5, cut down.
  ship().Health->ChangeHealthMax(1005);
  ship().Health->SetHealthCurrent(100);

  // Twice 0.9 seconds with a gap make 1.8 in all but no unbroken second, so nothing is picked yet.
  // The last 0.2 complete the second hold at 1.1.
  StayOn(repair, 0.9f);
  ship().object->SetPosition({0, -4});
  Seconds(0.1f);
  StayOn(repair, 0.9f);
  EXPECT_FALSE(cards->IsEndDropAndSelectCard());
  StayOn(repair, 0.2f);
  EXPECT_TRUE(cards->IsEndDropAndSelectCard());

  // A picked card doesn't act at once. The health is unchanged after 3.8 seconds and healed by
  // 5.3.
  Seconds(3.8f);
  EXPECT_EQ(ship().Health->HealthCurrent(), 100);
  Seconds(1.5f);
  EXPECT_EQ(ship().Health->HealthCurrent(), 401) << "once: the buff's copy for the opponent is only shown";
  EXPECT_EQ(ends, 1);
  EXPECT_TRUE(All<PvpItemCardDrop>().empty() && All<PvpCardEffectControl>().empty());
}

TEST_F(Cards, WithoutAHoldTimeATouchPicksAndAHealByAmountStopsAtTheMaximum) {
  Begin();
  ship().Health->ChangeHealthMax(100);
  ship().Health->SetHealthCurrent(85);
  // The health carries over between the rounds. The first adds 10 to 85, and the second would
  // reach 105 but stops at the maximum of 100.
  for (const float healed : {95, 100}) {
    cards->DropCards({CardNamed("repair")});
    Seconds(1.1f);
    PvpItemCardDrop& item = *All<PvpItemCardDrop>().at(0);
    item.durationHoldToConfirm = 0;
    StayOn(item, 0.1f);
    EXPECT_TRUE(cards->IsEndDropAndSelectCard());
    // The effect has to exist before its ratio can be switched off, and that must happen before it
    // heals. So the test stops as soon as the control appears.
    ASSERT_TRUE(Within(3.1f, [] { return !All<PvpCardEffectControlInstantHeal>().empty(); }));
    All<PvpCardEffectControlInstantHeal>()[0]->isUseRatio = false;
    Seconds(2.2f);
    EXPECT_EQ(ship().Health->HealthCurrent(), healed);
  }
}

TEST_F(Cards, ADropThatNobodyPicksEndsOnceAndAReplacedOneNever) {
  Begin();
  std::string ends;
  // Without drop logic and without given cards, a drop must still bring three items.
  cards->dropLogicControl = {};
  cards->DropCards({cards.Get(), [&] { ends += "first"; }});
  Seconds(0.8f);
  // This replaces the first drop while it is still running, so the first callback must never be
  // heard.
  cards->DropCards({cards.Get(), [&] { ends += "second"; }});
  // The items are still there 10.8 seconds after the second drop and gone a second later, when its
  // callback has run once.
  Seconds(10.8f);
  EXPECT_EQ(All<PvpItemCardDrop>().size(), 3u);
  Seconds(1);
  EXPECT_EQ(ends, "second");
  EXPECT_TRUE(All<PvpItemCardDrop>().empty());
}

TEST_F(Cards, DroneCardsAreOfferedOnlyWhileTheyAreOfUse) {
  constexpr int kStrike = 7, kWingman = 8;
  Begin(4);
  // Says whether the strike and the wingman can be offered at a ship level. The other six cards
  // have to be on offer at each level tried.
  const auto atLevel = [&](int level) {
    ShipDataManager::SetShipLv(ShipIndex(0), level, false);
    const std::set<int> ids = OfferedIds();
    EXPECT_TRUE(std::ranges::includes(ids, std::set{1, 2, 3, 4, 5, 6}));
    return std::pair(ids.contains(kStrike), ids.contains(kWingman));
  };
  // Without a drone in flight there is nothing to copy, so no strike, and the wingman starts at
  // level 5. With one drone flying, level 5 has no room for another, but level 10 has.
  EXPECT_EQ(atLevel(4), std::pair(false, false));
  EXPECT_EQ(atLevel(5), std::pair(false, true));
  fleet->CollectDroneBonusItem(0);
  EXPECT_EQ(atLevel(5), std::pair(true, false));
  EXPECT_EQ(atLevel(10), std::pair(true, true));
  // Leaves the left drone just 4.9 seconds of flight, too short for a strike to be offered.
  Seconds(fleet->CurrentState()->GetLifetimeRemained(Side::Left) - 4.9f);
  EXPECT_EQ(atLevel(10), std::pair(false, true));
}

TEST_F(Cards, ADrawEndsWhenTheGroupsCannotFillIt) {
  Begin(1);
  auto& logic = *cards->Get<CardDropLogicControlShuffleGroupSequence>();
  // Repair is the one card to be had: its group gives one per drop, the wingman is of no use at
  // ship level 1, lasers have no weight and the last group is empty. The draw must then return a
  // single card instead of searching on for three.
  logic.cardGroupConfigs = {{.cards = {CardNamed("repair")}, .maxCardsInOneDrop = 1},
                            {.cards = {CardNamed("wingman")}},
                            {.cards = {CardNamed("lasers")}, .weight = 0},
                            {}};
  // The groups were replaced after the logic had been set up, so it is set up again.
  logic.SetUp(-1);
  EXPECT_EQ(logic.GetNextCardsToDrop(-1), std::vector{CardNamed("repair")});
}

TEST_F(Cards, DronesAreGivenCopiedAndTakenAway) {
  Begin();
  // Begin unlocked drones 0 and 2. With 2 in the air, the wingman card can only bring 0.
  fleet->CollectDroneBonusItem(2);
  Pick("wingman");
  ASSERT_TRUE(Within(4.2f, [this] { return fleet->Flying().size() == 2; }));
  EXPECT_EQ(fleet->At(Side::Right).droneIndex, 0) << "the one that did not fly";

  Pick("drone_strike");
  Seconds(3.1f);
  EXPECT_EQ(Summoned(), (std::set<std::pair<int, int>>{{0, 1}, {2, 1}}));

  // This card takes the drones away after its delay: both still fly at 3.8 seconds and neither at
  // 4.1.
  cards->ApplyCardEffect("{PvPCId:6}");
  Seconds(3.8f);
  EXPECT_EQ(fleet->Flying().size(), 2u);
  Seconds(0.3f);
  EXPECT_TRUE(fleet->Flying().empty());
  EXPECT_TRUE(Within(40, [] { return All<PvpCardEffectControl>().empty(); }));
  EXPECT_TRUE(Summoned().empty());
}

TEST_F(Cards, WhatAnOpponentSendsIsChecked) {
  Begin();
  // Index -1 means no drone on that side, and the unknown index 99 is left out while the other
  // side still counts. A level of 1e30 is lowered to 30. At inf the reading stops, so no drone is
  // left, and an unknown or absent card id starts nothing.
  const std::pair<const char*, std::set<std::pair<int, int>>> cases[] = {
      {"{PvPCId:7,PvPDrIdL:-1,PvPDrIdR:3,PvPDrLvL:0,PvPDrLvR:12}", {{3, 12}}},
      {"{PvPCId:7,PvPDrIdL:99,PvPDrIdR:1,PvPDrLvL:5,PvPDrLvR:1e30}", {{1, 30}}},
      {"{PvPCId:7,PvPDrIdL:inf}", {}},
      {"{PvPCId:1e30,PvPDrIdL:1}", {}},
      {"{PvPDrIdL:1}", {}}};
  for (const auto& [text, summoned] : cases) {
    pvp::MatchNews().attacked.Raise(text);
    Seconds(3.1f);
    EXPECT_EQ(Summoned(), summoned) << text;
    // A text that summons nothing must not leave an effect that counts as applying, either.
    const auto isApplying = &PvpCardEffectControl::IsApplyingEffect;
    EXPECT_EQ(std::ranges::any_of(All<PvpCardEffectControl>(), isApplying), !summoned.empty()) << text;
    // Ends the effects of this case, so the next one counts only its own summons.
    cards->OnEndPlay();
  }
}

TEST_F(Cards, EveryTrapCardBringsTrapsAndEndsWithThem) {
  Begin();
  std::vector<CardRef> trapCards = cards->CardsOfType(CardType::SEND_TRAP);
  // Added by name, so that it runs whatever its type is.
  trapCards.push_back(CardNamed("mines"));
  for (const CardRef card : trapCards) {
    SCOPED_TRACE(card.Key());
    cards->ApplyCardEffect(card->id, {});
    EXPECT_TRUE(Within(7, [] { return !All<traps::TrapBase>().empty(); }));
    EXPECT_TRUE(Within(25, [] { return All<PvpCardEffectControl>().empty(); }));
    // Checked without a further tick: when the effect is gone, its traps must be gone already.
    EXPECT_TRUE(All<traps::TrapBase>().empty());
  }
}

TEST_F(Cards, TheyDropEveryThirdWaveAndAllEndsWithTheResult) {
  Begin();
  for (int wave = 0; wave < 6; ++wave) {
    // Clears the field first, so that each count belongs to its own wave. Waves count from 0, so 2
    // and 5 are the third and the sixth.
    cards->ClearAllItemCardDropped();
    Seconds(0.6f);
    OnNextWaveEvent().Raise(wave);
    EXPECT_EQ(All<PvpItemCardDrop>().size(), wave == 2 || wave == 5 ? 3u : 0u) << wave;
  }
  fleet->CollectDroneBonusItem(0);
  // The second text would take the drone away after about 4 seconds. The match ends at 3.5, so the
  // drone must still be flying at the end.
  for (const char* text : {"{PvPCId:7,PvPDrIdL:1,PvPDrLvL:1}", "{PvPCId:6}"})
    pvp::MatchNews().attacked.Raise(text);
  Seconds(3.5f);
  pvp::MatchNews().attacked.Raise("{PvPCId:3}");  // it still waits
  ASSERT_FALSE(Summoned().empty());

  pvp::MatchNews().ended.Raise(true);
  Seconds(5);
  EXPECT_EQ(fleet->Flying().size(), 1u);
  EXPECT_TRUE(All<traps::TrapBase>().empty());
  EXPECT_TRUE(All<PvpItemCardDrop>().empty() && All<PvpCardEffectControl>().empty());
}

TEST_F(Cards, TheTryNowButtonSendsCopiesOfTheTriedDrones) {
  // The tried drones and the button have to be there before Begin starts the battle in this mode.
  Hangar().SetTryDrone(4, 5);
  Clone(*TemplateRef("versus/try_hostile_drones"));
  Begin(1, GamePlayMode::TryNow);
  // Only the right drone is raised, so the copies show that each side sends its own level: 4 at
  // level 1 and 5 at level 7.
  fleet->At(Side::Right).drone->ChangeUpgradeLevel(7);
  Driver(game).Tap("TryDrone/Hostile");
  EXPECT_EQ(Summoned(), (std::set<std::pair<int, int>>{{4, 1}, {5, 7}}));
}

}  // namespace
}  // namespace game::versus
