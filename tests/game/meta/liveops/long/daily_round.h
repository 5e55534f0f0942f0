// What a keen player does on one day, through the operations that the screens and a battle's end call.
// Prices and rewards go into the ledger.
#pragma once

#include "game/services/ads/ads_manager.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/chapter/profile_rewards.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/liveops/seasonal/halloween_event_manager.h"
#include "game/state/liveops/spin/lucky_spin.h"
#include "game/state/progress/campaign/sweep.h"
#include "game/state/progress/clear_enemy_mission.h"
#include "game/state/progress/stages/stage_deeds.h"
#include "game/state/progress/stages/stage_result.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/ship_upgrade.h"
#include "game/state/shop/daily_store/daily_shop_manager.h"
#include "game/state/shop/energy/energy_refill.h"
#include "game/state/shop/free/daily_video_manager.h"
#include "game/state/shop/store/in_app_manager.h"
#include "protocol/messages/reports.h"
#include "standin/server/messages/equipment.h"
#include "tests/game/meta/liveops/long/ledger.h"
#include "tests/game/online.h"

namespace game::liveops {

// Drives the game's own operations for one day and notes beside each one what it should have cost
// or brought. Battles, upgrades, shops and wheels are separate steps that a derived test calls in
// its own order; they share the ledger, the day number and the tally of socks. The day number
// picks levels, a drone, a rarity and a product, so successive days cover different cases. Prices
// are read before the operation that charges them, and rewards are booked from what the operation
// returns or shows. Nothing here compares balances: the caller does that after a step.
struct DailyRound : OnlineTest {
  using enum RewardItem;
  // Has no lines until Open is called, so whatever is booked earlier is dropped.
  Ledger ledger;
  int day = 0;    // from 0
  int socks = 0;  // the season's points, which are known only while it runs

  static HalloweenEventManager& Season() { return HalloweenEventManager::Get(); }

  // Books the rewards and then really claims them, for operations that mark a reward as taken but
  // leave handing it out to the caller. Where the operation pays by itself, call ledger.Gain
  // alone, or the player gets the reward twice.
  void Take(const rewards::Rewards& shown) {
    ledger.Gain(shown);
    EXPECT_TRUE(rewards::Claim(shown, ConsumeGemPos::NONE));
    // Socks have no line in the ledger, so they are tallied here. Several entries of the same kind
    // add up.
    for (const auto& [kind, amount] : shown) socks += kind == NoelSock ? amount : 0;
  }
  // The shops tell what they have handed over. Once for each launch.
  void ListenToShops() {
    // Goods of purchases and watched videos are booked through this event, which is why the places
    // that buy or watch mostly book no gain of their own.
    shop::InAppManager::Events().showGoods.Add(&server, [this](const auto& goods) { ledger.Gain(goods); });
  }

  // --- Battles ---

  void Fight() {
    using enum GamePlayMode;
    using enum TrialModePlay;
    // Two new levels a day: day 0 wins 1 and 2, day 34 wins 69 and 70.
    for (const int level : {2 * day + 1, 2 * day + 2}) WinStage(Campaign, level, NORMAL);
    // The harder difficulties lag behind the normal one: on day 3 they are won at level 4, when
    // normal wins have already reached level 8.
    for (const TrialModePlay difficulty : {HARD, CRAZY}) WinStage(Campaign, day + 1, difficulty);
    // The level stays at 5 while the difficulty goes round the values 0, 1 and 2.
    WinStage(BossMode, 5, static_cast<TrialModePlay>(day % 3));
    WinStage(Heroic, day + 1, NORMAL);
    WinStage(DailyChallenge, 1, NORMAL);
    // Carries a mode and nothing else, and is delivered without being saved or given an end bonus,
    // so there is nothing to book.
    progress::Deliver({.mode = PVP});
    ledger.Gain(progress::Sweep::Make(1, NORMAL));
  }

  // Stands in for a whole won battle: it sets up the battle, raises the deeds that fighting would
  // raise, then settles a finished result as a battle's end does. The rewards are booked last,
  // because settling adds some of them to the result.
  void WinStage(GamePlayMode mode, int level, TrialModePlay difficulty) {
    constexpr int kEnemies = 350, kSocks = 5;
    GameManager& battle = *GameManager::Instance();
    // The same three values go into the result below, so the running battle and its result
    // describe one stage.
    battle.modePlay = mode, battle.LevelPlay = level, battle.trialModePlay = difficulty;
    // The price of entering. It is not booked, as the ledger keeps no line for energy.
    CurrencyDataSystem::ChangeEnergy(-10);
    // Starts at 1 and stops before 350, which makes 349 plain kills. The captain and the boss are
    // raised on their own with their flags set.
    for (int kill = 1; kill < kEnemies; ++kill) deeds::Raise(deeds::EnemyKilled{});
    deeds::Raise(deeds::EnemyKilled{.isCaptain = true});
    deeds::Raise(deeds::EnemyKilled{.isBoss = true});
    deeds::Raise(deeds::BoosterUsed{});
    progress::StageResult result{.mode = mode,
                                 .difficulty = difficulty,
                                 .level = level,
                                 .won = true,
                                 .exp = 10,
                                 .killEnemyCount = kEnemies,
                                 .killBossCount = 1,
                                 .killCaptainCount = 1,
                                 .clearedPercent = 100,
                                 .timeCount = 90,
                                 .allResourcesEarned = {{Gold, 300}}};
    if (mode == GamePlayMode::Campaign) {
      deeds::Raise(deeds::CampaignWaveEntered{});
      // The reward is booked when Settle answers true, so a repeated clear that pays nothing
      // leaves the ledger alone. It is not part of the result's lists and has to be booked here.
      if (progress::ClearEnemyMission::Settle(level, difficulty, result.clearedPercent))
        ledger.Gain({{Gem, progress::ClearEnemyMission::Reward(difficulty)}});
    }
    // The drop is counted with the season, in the tally and in the result. The ledger ignores the
    // entry in the result, so the tally is what later checks the season's points.
    if (Season().MayDrop()) {
      Season().CountDrop(kSocks), socks += kSocks;
      result.allResourcesEarned.push_back({NoelSock, kSocks});
    }
    // The bonus must be in the result before it is saved and delivered. The lists are read after
    // all three calls, when the end bonus and a possible level reward have been filled in.
    progress::AddEndBonus(result), progress::Save(result), progress::Deliver(result);
    ledger.Gain(result.allResourcesEarned), ledger.Gain(result.rewardEndBonus);
    if (result.levelUpReward) ledger.Gain({*result.levelUpReward});
  }

  // --- The hangar ---

  void Upgrade() {
    // Asked before the upgrade, since the price belongs to the step about to be taken.
    ledger.Pay(ships::ShipUpgrades::GetNeededUpgradeResource(ShipIndex(0)));
    ships::ShipUpgrades::Upgrade(ShipIndex(0));

    auto& drones = *drones::PlayerDroneDataManager::Instance();
    // Goes round the drones: with four of them, day 5 would take drone 1.
    const int drone = day % drones.NumDronesAvailable();
    if (drones.GetDroneLv(drone) == 0) drones.UnlockDroneWithoutCondition(std::array{drone});
    // The price below is looked up by the drone's level, so an unlock has to be through before it
    // is read.
    ASSERT_TRUE(Settle());
    for (const auto& [kind, amount] : drones.GetCurrencyToUpgradeDrone(drones.GetDroneLv(drone)).packs)
      ledger.Pay({{kind, amount}});
    drones.UpgradeDrone(drone);

    // Three equal items, of each rarity in turn, are fused, and what comes of them is upgraded.
    std::vector<std::string> ids;
    // The items are made on the server's side and not booked. The type fields are equal, and the
    // rarity runs from 0 to 5, so day 8 gives rarity 2.
    server.AsPlayer([&](standin::Context& c) {
      while (ids.size() < 3) ids.push_back(standin::GiveItem(c, {.t = 0, .sT = 0, .r = day % 6, .tr = 0}).id);
    });
    namespace Equipment = ships::EquipmentWSExtension;
    // Brings the new items into the game's inventory before they are fused there.
    ASSERT_TRUE(Await(Equipment::CreateFetchItemReq(Overlay::None)));
    const auto fused = Await(Equipment::FusionItemReq(ids[0], ids[1], ids[2]));
    ASSERT_TRUE(fused);
    // Three unbooked items came in, and fusion turns them into one, so the inventory grows by 3 -
    // 3 + 1 = 1.
    ledger.GainItems(1);
    // A copy, taken before the upgrade, so the cost is that of the level the item has now.
    const ships::ItemData item = ships::InventoryRuntimeManager::GetItemByID(fused->id)->data;
    const auto cost = ships::EquipmentDataSOProvider::GetUpgradeItemCostByLevel(item.level);
    // The random recipe is booked on the common recipe line, so it does not matter which kind is
    // charged.
    ledger.Pay({{Gold, cost.gold}, {RecipeRandom, cost.recipe}});
    EXPECT_EQ(Equipment::UpgradeItem(item).refusal, "");
  }

  // With what a chapter run has brought.
  void UnlockTalent() {
    chapter::TalentManager& talents = *chapter::TalentManager::Instance();
    // The number of talents already unlocked serves as the index of the next one: with none
    // unlocked it is 0.
    const int next = talents.GetTotalSubTalentUnlockLevel();
    const chapter::SubTalentConfig& talent = talents.Config().GetSubTalentConfig(next);
    // Enough experience to gain levels, whose gifts are claimed and booked on the next line.
    chapter::PlayerDataManager::Instance()->AddExp(10'000);
    for (const rewards::GiftData& gift : chapter::ClaimLevelReward()) ledger.GainInChapter(gift);
    // Gives exactly the gold that the unlock spends. The two cancel out, so neither is booked.
    chapter::ChapterCurrency::Change(rewards::CurrencyType::Gold, talent.cost);
    EXPECT_TRUE(talents.CreateRequestUnlockTalent(talent.talentType, next));
  }

  // --- The home screen ---

  void Shop() {
    ships::ChestManager& chests = ships::ChestManager::Get();
    for (int opened = 0; opened < 3; ++opened) {
      // Asked again for each chest, since the one before may have used the last key. With one key
      // left, the first chest costs the key and the other two cost 80 gems each.
      const bool hasKey = chests.ChestRareCount() > 0;
      ledger.Pay({hasKey ? rewards::RewardBonus{KeyRare, 1} : rewards::RewardBonus{Gem, 80}});
      engine::App().Keep(
          chests.Open({.pay = hasKey ? ships::ChestPay::Key : ships::ChestPay::Gem, .gems = 80}));
      // Opening runs on over later ticks, and its result must be in the queue before it is taken.
      ASSERT_TRUE(TickUntil([&] { return chests.ChestOpenInQueue() > 0; }));
      // The secondary rewards are booked by kind, and the chest's main item as one more in the
      // inventory.
      ledger.Gain(chests.TakeNextShow().secondaryRewards), ledger.GainItems(1);
    }
    rewards::Arrivals::TakeAll();
    for (const int slot : {2, 3}) {
      const shop::DailyShopReward& offer = shop::DailyShopManager::GetSlotConfig(slot);
      ledger.Pay({{offer.Currency(), offer.cost}});
      rewards::Arrivals::TakeAll();  // those of earlier claims are counted already
      EXPECT_TRUE(shop::DailyShopManager::RequestBuySlot(slot));
      ASSERT_TRUE(Settle());
      // Holds what this slot brought and nothing else, as the arrivals were emptied just before
      // buying. Items are booked by number, the rest by kind.
      const rewards::Claimed bought = rewards::Arrivals::TakeAll();
      ledger.Gain(bought.counted), ledger.GainItems(std::ssize(bought.items));
    }
    // What the gems buy is energy, which the ledger does not follow, so the price alone is booked.
    ledger.Pay({{Gem, 50}});
    EXPECT_TRUE(shop::EnergyRefill::BuyWithGems(50));
    for (int slot = 0; slot < 3; ++slot) shop::DailyVideoManager::Instance()->AddVideoWatched(slot);

    using enum shop::ShopID;
    constexpr std::array kFirstDays{signinevent999, battlepass, mainstage499, reachlv999};
    // Days 0 to 3 buy one product each from the list; from day 4 on it is the gem pack.
    const shop::ShopID product = day < std::ssize(kFirstDays) ? kFirstDays[day] : gem099;
    // The gems that come with the pass are booked by hand, apart from the goods the shops tell of.
    if (product == battlepass) ledger.Gain({{Gem, BattlePassManager::kGemsWithPass}});
    // Lets the store go through with the purchase without a player to confirm it.
    static_cast<engine::DesktopStore&>(engine::Store::Get()).asksPlayer = false;
    ASSERT_TRUE(TickUntil(&shop::Purchases::IsInitialized));
    shop::InAppManager::PurchaseProduct(product);
    // The purchase ends on a later tick; going on earlier would compare balances while it is still
    // open.
    ASSERT_TRUE(TickUntil([] { return !shop::Purchases::Instance()->IsBuying(); }));
  }

  void SpinWheels() {
    using enum LuckySpin::Payment;
    for (const SpinType wheel : {SpinType::SpinNormal, SpinType::SpinMyth}) {
      const bool isNormal = wheel == SpinType::SpinNormal;
      // The myth wheel comes last, so returning here skips nothing else.
      if (!isNormal && LuckySpin::IsMythLocked()) return;
      // Up to six spins on the normal wheel and five on the myth one, which has no free spin.
      // Three tries with tickets use up some of those won before.
      for (const auto payment : {Free, Video, Gems, Ticket, Ticket, Ticket}) {
        if (payment == Free && !isNormal) continue;
        const auto result = LuckySpin::Spin(wheel, payment);
        // Running out of tickets is the one accepted refusal; the other payments must work every
        // day.
        EXPECT_TRUE(result || payment == Ticket) << "payment " << static_cast<int>(payment);
        if (!result) continue;
        Report(protocol::Spin{});  // as the turning wheel does
        if (payment == Gems)
          ledger.Pay({{Gem, isNormal ? LuckySpin::kSpinCostGem : LuckySpin::kSpinMythCostGem}});
        if (payment == Ticket) ledger.Pay({{isNormal ? SpinTicket : MythSpinTicket, 1}});
        ledger.Gain(result->prizes);
      }
      // Comes after the spins, because they are what fills the progress. A reward already claimed,
      // or not yet reached, is passed over.
      for (int index = 0; index < std::ssize(SpinManager::kProgressSpins); ++index) {
        if (SpinManager::GetRewardProgressStatus(wheel, index) != SpinManager::ProgressStatus::Claimable)
          continue;
        EXPECT_GE(SpinManager::SpinTimesInOneDay(wheel), SpinManager::kProgressSpins[index]);
        SpinManager::MarkProgressClaimed(wheel, index);
        Take({SpinManager::ProgressReward(wheel, index)});
      }
    }
  }
};

}  // namespace game::liveops
