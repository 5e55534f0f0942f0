/*
 * Checks how changes of currency reach the stored balances, the listeners and the list of changes
 * for the server. A change is applied locally at once and also recorded as unsent. Values from the
 * server form the base, and unsent changes are laid over them until an answer confirms them. The
 * listener test and the joining test guard the order of that list, because a set followed by a
 * change gives another result than the reverse.
 */
#include <gtest/gtest.h>

#include "engine/object/game.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_helpers.h"
#include "game/data/account/data_manager.h"
#include "game/data/account/server_data.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/data/deeds.h"

using namespace game;
using engine::Json;

namespace {

// Writes each notification into one text, so a single comparison checks which events came, with
// what values and in what order.
struct Listener : engine::Referable {
  std::string story;
  void Gold(int value) { story += "gold " + std::to_string(value) + ";"; }
  void Stone(int number, int value) {
    story += "stone " + std::to_string(number) + " " + std::to_string(value) + ";";
  }
  void Any() { story += "any;"; }
  void Ticket() { story += "ticket;"; }
  void Spent(const deeds::GemsSpent& deed) {
    const auto [gems, pos] = deed;
    story += "spent " + std::to_string(gems) + " for " + std::to_string(static_cast<int>(pos)) + ";";
  }
  Listener() {
    CurrencyDataSystem::goldChangeListner().Add(this, &Listener::Gold);
    CurrencyDataSystem::stoneChangeListner().Add(this, &Listener::Stone);
    CurrencyDataSystem::OnCurrencyChange().Add(this, &Listener::Any);
    deeds::On<deeds::GemsSpent>().Add(this, &Listener::Spent);
    BoosterDataSystem::OnChangeShipTicketNumber().Add(this, &Listener::Ticket);
  }
};

int granted = 0;
// Registered before any test runs. It stands in for code that handles a reward the currency system
// doesn't store itself.
const RewardHandler spins(RewardItem::SpinTicket, [](int value) { granted += value; });

TEST(Currency, EachRewardGoesItsWay) {
  engine::Game game;
  // Balances carry over from row to row: the first row leaves 10 gold, because spending 11 is
  // refused without a notification, and the second row spends them. Gems differ: spending 5 of 3
  // goes through, stops at 0 and reports the full 5.
  const struct {
    RewardItem item;
    int first, then;  // two changes
    const char* key;  // where they are found
    double left;
    const char* told;  // of the second
  } cases[] = {
      {RewardItem::Gold, 10, -11, "gold", 10, ""},
      {RewardItem::Gold, 0, -10, "gold", 0, "gold -10;any;"},
      {RewardItem::Gem, 3, -5, "crystal", 0, "spent 5 for 16;any;"},
      {RewardItem::Stone10, 3, -3, "Stone10", 0, "stone 10 -3;any;"},
      {RewardItem::Stone2, 0, -1, "Stone2", 0, ""},
      {RewardItem::Ticket10, 1, 1, "ship10TK", 2, "ticket;"},
      {RewardItem::Ticket1, 1, 1, "ship1TK", 0, "ticket;"},
      {RewardItem::ShipDamage, 2, -1, "shipdamageB", 1, ""},
      {RewardItem::RecipeEnergy, 2, 2, "recipeCE", 4, ""},
      {RewardItem::ReviveItem, 2, -1, "RVI", 1, ""},
      {RewardItem::KeyMyth, 2, -1, "CM", 1, ""},
      {RewardItem::HandOfMidas, 2, -1, "HandOfMidas", 0, ""},
  };
  Listener listener;
  for (const auto& c : cases) {
    const std::string name = engine::NameOf(c.item);
    CurrencyDataSystem::ChangeCurrency(c.item, c.first);
    // Drops what the first change told, so the story covers the second one alone.
    listener.story.clear();
    CurrencyDataSystem::ChangeCurrency(c.item, c.then, ConsumeGemPos::OPEN_CHEST_RARE);
    EXPECT_EQ(DataManager::GetDataNumber(c.key), c.left) << name;
    EXPECT_EQ(listener.story, c.told) << name;
  }
  CurrencyDataSystem::ChangeCurrency(RewardItem::SpinTicket, 2);
  EXPECT_EQ(granted, 2) << "a higher room's";
  // The amount is passed as a signed change, so -1 asks whether one can be spent. The table above
  // left exactly one.
  EXPECT_TRUE(CurrencyDataSystem::CheckEnoughCurrency(RewardItem::ReviveItem, -1));
  EXPECT_FALSE(CurrencyDataSystem::CheckEnoughCurrency(RewardItem::ReviveItem, -2));
  CurrencyDataSystem::SetEnergy(5);
  CurrencyDataSystem::ChangeEnergy(-3);
  EXPECT_EQ(CurrencyDataSystem::LastEnergyConsume(), 3);
  // Changing the energy also stores the time under "tlce", so the full 90 seconds are still to go.
  // A key that was never stored means no wait.
  EXPECT_EQ(TimeExtension::GetCdInSeconds("tlce", 90), 90) << "the energy changed just now";
  EXPECT_EQ(TimeExtension::GetCdInSeconds("never", 90), 0);
  DataManager::SetData("odd", "00010101000000");
  EXPECT_LE(TimeExtension::GetCdInSeconds("odd", 90), 0);
  EXPECT_EQ(TimeFromToGoogle::Instance()->PauseLeft(90, DataManager::GetDataDateTime("odd")), 0);
}

TEST(AccountData, BalancesAreExactAndServersValuesComeBelowWhatItDoesNotKnow) {
  engine::Game game;
  // 16777216 is 2^24, where a float can no longer tell neighbouring whole numbers apart. Adding 1
  // would be lost if a balance passed through one.
  ServerData::SetNumbers(Json::Parse(R"({"gold": 16777216, "tId": 639000000000000001})"));
  CurrencyDataSystem::ChangeGold(1);
  EXPECT_EQ(CurrencyDataSystem::Gold(), 16777217);
  EXPECT_FALSE(AccountData::Now().numbers.Has("tId"));
  DataManager::SendSetDataAsync("Level", 7);
  ServerData::SetNumbers(Json::Parse(R"({"gold": 100, "Level": 3})"));
  // The unsent +1 goes on top of the server's 100, while the unsent Level of 7 hides the server's
  // 3.
  EXPECT_EQ(CurrencyDataSystem::Gold(), 101);
  EXPECT_EQ(DataManager::GetDataInt("Level"), 7);
  const int64_t gold = AccountData::Now().changes.All()[0].tId;
  // The confirmed value already contains the change, so the entry must leave the list together
  // with the new balance. Otherwise the 1 would be counted twice and give 151.
  ServerData::Confirm(gold, Json(Json::Map{{"gold", 150}, {"tId", gold}}));
  EXPECT_EQ(CurrencyDataSystem::Gold(), 150);
  EXPECT_FALSE(ServerData::Confirm(gold, Json(Json::Map{{"gold", 1}, {"tId", gold}})))
      << "an answer that came twice";
  EXPECT_EQ(CurrencyDataSystem::Gold(), 150);
  // The "w" part is valid and the "z" part is not. Everything has to be read before anything is
  // stored, or gold would now be 9.
  EXPECT_THROW(ServerData::SetAll(Json::Parse(R"({"w": {"gold": 9}, "z": 5})")), engine::JsonError);
  EXPECT_EQ(CurrencyDataSystem::Gold(), 150) << "all or nothing";
  ServerData::SetAll(Json::Parse(R"({"w": {"gold": 1e300, "energy": "much"}, "z": {"tlce": 5}})"));
  // Amounts beyond the limit are held at 100'000'000 instead of overflowing.
  EXPECT_EQ(CurrencyDataSystem::Gold(), 100'000'000);
  EXPECT_EQ(CurrencyDataSystem::Energy(), 0) << "an odd value is passed over";
  ServerData::SetAll(Json::Parse(R"({"y": {"d": [{"aN": "a", "x": 1, "y": 2}, {"aN": "b", "x": 3}]}})"));
  // A named group is replaced whole, not merged: the later entry for "a" wins, and the old y and
  // the z in between are gone. Group "b" isn't mentioned and stays.
  ServerData::SetDataGroup(Json::Parse(R"([{"aN": "a", "z": 5}, {"aN": "a", "x": 4}])"));
  EXPECT_EQ(engine::ToJson(AccountData::Now().groups).Write(), R"({"a":{"x":4},"b":{"x":3}})");
}

TEST(AccountData, AListenerMaySpendWhatItIsTold) {
  engine::Game game;
  // Spending raises the same event again from inside the listener. The flag is set before the
  // nested change, so that the second call ends the recursion.
  CurrencyDataSystem::energyChangeListner().Add(&game, [spent = false](int) mutable {
    if (!std::exchange(spent, true)) DataManager::SendChangeDataAsync("energy", -5);
  });
  DataManager::SendSetDataAsync(Numbers{{"energy", 30}, {"Level", 2}});
  EXPECT_EQ(DataManager::GetDataInt("energy"), 25);
  // The set of 30 must be in the list before listeners hear of it. If the -5 came first, the
  // server would apply the set last and end at 30.
  EXPECT_EQ(AccountData::Now().changes.Sum("energy"), 25) << "the server comes to the same";
}

// The list must not grow with play, and must not change what was sent or swap what depends on its order.
TEST(AccountData, UnsentChangesJoin) {
  engine::Game game;
  LocalBehaviourCaching changes;
  // Returns the id of the entry that now holds the change, which is the earlier one's id if the
  // two were joined.
  const auto add = [&](const char* c, const char* key, int value) {
    return changes.Add({.c = c, .des = "x", .d = Json::Map{{key, value}}});
  };
  const int64_t first = add("s", "energy", -5);
  add("v", "tlce", 1);
  EXPECT_EQ(add("s", "energy", -5), first) << "texts between don't matter";
  // This sets the value instead of changing it, so it acts as a barrier: a later -1 can't join the
  // -10 in front of it. The result is 100 - 1 = 99.
  add("u", "energy", 100);
  EXPECT_NE(add("s", "energy", -1), first) << "the order matters";
  EXPECT_EQ(changes.Sum("energy"), 99);
  EXPECT_EQ(changes.All().size(), 4u);
  // A sent entry may already have been applied by the server under its id. Growing it afterwards
  // would lose the difference, so the next change starts a new entry.
  changes.All().back().sent = true;
  add("s", "energy", -1);
  EXPECT_EQ(changes.All().size(), 5u) << "what may have been sent stays as it is";
  EXPECT_EQ(changes.All()[0].Message(),
            "{\"c\":\"s\",\"tId\":" + std::to_string(first) + R"(,"des":"x","d":{"energy":-10}})");
}

}  // namespace
