// Rewards from the claim to the save. It stands in the highest room that the account's goods are kept in.
#include "game/data/account/data_manager.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/wings.h"
#include "standin/server/messages/equipment.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"

using namespace game;
using namespace game::rewards;
namespace inventory = ships::InventoryRuntimeManager;

namespace {

// Compares what a claim promised with what the player then has. Begin returns whether the claim
// was accepted, and the details come later through the callback into came, which must therefore
// outlive the wait.
struct Granting : OnlineTest, engine::Referable {
  // How many the player has, as the room that keeps them says.
  static int Owned(RewardItem item) {
    const std::string name = engine::NameOf(item);
    // Gives the number behind a prefix, so "Drone_4" with "Drone_" gives 4. A name that starts
    // otherwise, such as SpinTicket when asked for "Ticket", gives nothing and falls through to
    // the next room.
    const auto numberAfter = [&](std::string_view start) {
      return name.starts_with(start) ? engine::ParseInt(name.substr(start.size())) : std::nullopt;
    };
    if (const auto drone = numberAfter("Drone_"))
      return drones::PlayerDroneDataManager::Instance()->GetDroneLv(*drone);
    // Unlocked or not, read as 1 or 0, so a ship can show the expected gain of one only if it was
    // locked before.
    if (const auto ship = numberAfter("ship_"))
      return ShipDataManager::GetShipUnlock(ShipNumber(*ship).Index());
    if (const auto ship = numberAfter("Ticket")) return BoosterDataSystem::GetShipTicket(ShipNumber(*ship));
    if (const auto booster = engine::FromName<BoosterType>(name))
      return BoosterDataSystem::BoosterNumber(*booster);
    if (const auto wing = engine::FromName<ships::WingType>(name))
      return static_cast<int>(std::ranges::count(ships::WingManager::GetListWingOwned(), *wing));
    if (item == RewardItem::Energy) return CurrencyDataSystem::Energy();
    if (item == RewardItem::KeyRare) return DataManager::GetDataInt("CR");
    if (item == RewardItem::KeyMyth) return DataManager::GetDataInt("CM");
    // Whatever no earlier branch has recognised is looked up as a currency.
    return CurrencyDataSystem::GetCurrency(item);
  }
  bool Begin(const Rewards& rewards, std::optional<Claimed>& came) {
    return Claim(rewards, ConsumeGemPos::NONE, {this, [&came](const Claimed& claimed) { came = claimed; }});
  }
};

// Claims one of every reward in a single order and compares it with the counts from before. The
// list is built from the whole enum, so a new reward takes part by itself and fails here until it
// has a route or is named among the exceptions.
TEST_F(Granting, EveryKindWithARouteIsThereAfterARestart) {
  using enum RewardItem;
  // Placeholders, the ticket of the ship that needs none, and what higher rooms keep.
  const RewardItem others[] = {StoneRandom, RecipeRandom,  Ticket1,     SpinTicket, MythSpinTicket,
                               TalentCore,  ChallengeCoin, PumpkinCoin, NoelSock};
  Rewards all;
  for (const RewardItem item : engine::AllValues<RewardItem>()) {
    if (!CurrencyDataSystem::IsOnlyShown(item) && std::ranges::count(others, item) == 0)
      all.push_back({item, 1});
  }
  ASSERT_TRUE(GoOnline() && Settle());
  std::map<RewardItem, int> before;
  // The player has ship_1 from the start and can't gain it again. Counting it as 0 makes the
  // common check of before + 1 expect the 1 that is there.
  for (const RewardBonus& entry : all)
    before[entry.rewardItem] = entry.rewardItem == ship_1 ? 0 : Owned(entry.rewardItem);
  std::optional<Claimed> came;
  ASSERT_TRUE(Begin(all, came) && Settle() && came);

  // The ids in came->items belong to the equipment entries in the order of the claim, so the
  // iterator moves on only for those. Other rewards are compared by number.
  const auto expectAll = [&] {
    auto id = came->items.begin();
    for (const auto& [item, amount] : all) {
      SCOPED_TRACE(engine::NameOf(item));
      if (!CheckIsEquipment(item)) {
        EXPECT_EQ(Owned(item), before[item] + 1);
        continue;
      }
      ASSERT_NE(id, came->items.end());
      const ships::Item* made = inventory::GetItemByID(*id++);
      ASSERT_TRUE(made);
      const EquipmentOrder order = ConvertRewardItemData(item);
      // Rarity and tier must match in any case. The type is compared only if the reward names one;
      // with None, any type that was made is right.
      EXPECT_EQ((EquipmentOrder{made->data.rarity, made->data.tier,
                                order.type == ItemType::None ? order.type : made->data.type}),
                order);
    }
  };
  Restart();
  // Checked first from the device's own save, then again once the game is online, where the
  // server's data could overwrite it.
  expectAll();
  ASSERT_TRUE(GoOnline());
  expectAll();
}

// Two claims are open at the same time. Their sizes differ, 3 and 1, so replies given to the wrong
// claim would show.
TEST_F(Granting, EachReplyServesItsOwnClaim) {
  ASSERT_TRUE(GoOnline() && Settle());
  std::optional<Claimed> first, second;
  const int gold = CurrencyDataSystem::Gold();
  ASSERT_TRUE(Begin({{RewardItem::MythItemRandom, 3}, {RewardItem::Gold, 10}}, first));
  ASSERT_TRUE(Begin({{RewardItem::RareItemRandom, 1}}, second));
  // The gold is added at once, while the equipment has to wait for the server. The callback is
  // held back until both are known, which is why first is still empty.
  EXPECT_EQ(CurrencyDataSystem::Gold(), gold + 10);
  EXPECT_FALSE(first);
  ASSERT_TRUE(TickUntil([&] { return first && second; }));
  EXPECT_EQ(std::pair(first->items.size(), second->items.size()), std::pair(3ul, 1ul));
  EXPECT_TRUE(Arrivals::TakeAll().items.empty()) << "they were told already";
}

// Equipment is made by the server, so a claim can be cut short at several points. Wherever that
// happens, the item must be made once, reach the inventory and be shown after the next login. The
// four rounds share one account, hence the comparison with before.
TEST_F(Granting, WonEquipmentComesOnceAndIsShownLater) {
  const auto onServer = [this] { return server.Kept<standin::Inventory>().items.size(); };
  const auto isHeard = [this](const char* code) {
    return TickUntil([&] { return !server.Heard(code).empty(); });
  };
  ASSERT_TRUE(GoOnline() && Settle());
  for (const std::string mishap : {"won offline", "claim lost", "reply lost", "a drop's reply lost before"}) {
    SCOPED_TRACE(mishap);
    const size_t before = onServer();
    const bool isReplyLost = mishap == "reply lost", isDropLost = mishap == "a drop's reply lost before";
    if (mishap == "won offline") GoOffline();
    server.Ignore("a+", mishap == "claim lost");
    // Answers are held back for one code only, while the server still carries out the order. This
    // differs from Ignore, where the order has no effect. The function refers to variables of this
    // round, so Guide({}) must replace it before the round ends.
    server.Guide([&](const std::string& code) {
      return standin::Passage{.isAnswered = code != (isReplyLost ? "a+" : isDropLost ? "a*" : "")};
    });
    if (isDropLost) ships::EquipmentWSExtension::CreateGetItemdop(0, 12);
    std::optional<Claimed> came;
    ASSERT_TRUE(Begin({{RewardItem::Gold, 10}, {RewardItem::RareItemRandom, 1}}, came));
    if (mishap != "won offline") {
      ASSERT_TRUE(isHeard(isDropLost ? "a*" : "a+"));
      // Another item arrives while the claim is still open. It must not be taken for the claimed
      // one, or the claim would count as served and its item would be missing.
      server.AsPlayer([](standin::Context& c) {
        c.Push<protocol::ItemsGiven>(c.account.id, {standin::GiveItem(c, {.r = 1, .tr = 0})});
      });
      ASSERT_TRUE(TickUntil([&] { return inventory::GetAllItems().size() > before; }));
      Kill();
    }
    server.Ignore("a+", false), server.Guide({});
    ASSERT_TRUE(GoOnline() && Settle());
    // Items besides the claimed one: none offline, the gift in the rounds that end in a kill, and
    // the gift and the drop where the drop's reply was lost. In that last round the server must
    // hold before + 2 + 1.
    const size_t others = mishap == "won offline" ? 0 : isDropLost ? 2 : 1;
    EXPECT_EQ(onServer(), before + others + 1);
    EXPECT_EQ(inventory::GetAllItems().size(), onServer());
    const Claimed late = Arrivals::TakeAll();
    EXPECT_EQ(late.items.size(), others + 1);
    // Offline, the callback has told of the gold already. In the other rounds the kill came before
    // that, so it is still to be shown.
    EXPECT_EQ(late.counted.size(), mishap == "won offline" ? 0u : 1u) << "the gold, unless it was told then";
  }
}

// The logout cuts off a claim that waits for its reply. The gold and the item must not vanish with
// the old session: both are waiting in Arrivals after the next login.
TEST_F(Granting, WhatComesWhileThePlayerLogsOutIsShownAfterTheNextLogin) {
  ASSERT_TRUE(GoOnline() && Settle());
  std::optional<Claimed> came;
  ASSERT_TRUE(Begin({{RewardItem::Gold, 10}, {RewardItem::RareItemRandom, 1}}, came));
  Login::Get().CreateForceLogout();
  ASSERT_TRUE(TickUntil([] { return !Login::Get().IsOnline(); }));
  Login::Get().AsGuest();
  ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }));
  const Claimed late = Arrivals::TakeAll();
  EXPECT_EQ(std::pair(late.items.size(), late.counted.size()), std::pair(1ul, 1ul));
}

// Two ways to get an item without a claim. A drop raises droppedInBattle and is not shown again,
// while a gift pushed by the server raises nothing and waits in Arrivals. Comparing whole lists
// makes sure that neither shows up on the other side.
TEST_F(Granting, DroppedItemsAreAnnouncedAndGivenOnesAreShownInTheNextMenu) {
  const Refusals expected;
  ASSERT_TRUE(GoOnline());
  std::vector<std::string> heard;
  ships::EquipmentEvents().droppedInBattle.Add(
      this, [&](const ships::ItemData& item) { heard.push_back(item.id); });
  const auto drop = Await(ships::EquipmentWSExtension::CreateGetItemdop(0, 12));
  ASSERT_TRUE(drop);
  // A request that the server refuses gives no item, and heard below must hold nothing for it.
  EXPECT_FALSE(Await(ships::EquipmentWSExtension::CreateGetItemdop(3, 12)));

  protocol::ItemRawData gift;
  server.AsPlayer([&](standin::Context& c) {
    gift = standin::GiveItem(c, {});
    c.Push<protocol::ItemsGiven>(c.account.id, {gift});
  });
  ASSERT_TRUE(TickUntil([&] { return inventory::GetItemByID(gift.id); }) && Settle());
  EXPECT_EQ(heard, ItemIds{drop->id});
  EXPECT_EQ(Arrivals::TakeAll().items, ItemIds{gift.id});
  EXPECT_TRUE(inventory::GetItemByID(gift.id) && inventory::GetItemByID(drop->id)) << "also with no battle";
  EXPECT_TRUE(inventory::GetItemByID(drop->id)) << "the list is read again";
}

}  // namespace
