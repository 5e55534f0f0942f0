#include "game/app/hub.h"

#include <gtest/gtest.h>

#include <numeric>

#include "engine/text/texts.h"
#include "game/app/catalogs.h"
#include "game/app/kept.h"
#include "game/app/menu_hub.h"
#include "game/core/time/network_clock.h"
#include "game/core/util/boss_names.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/data/keys.h"
#include "game/net/login/login.h"
#include "tests/game/net/player.h"

using namespace game;

namespace {

// Neither feature resets this, so a test has to clear it before use.
std::string story;

struct Bank : engine::Component, AccountFeature {
  void Init() override { story += " bank"; }
  void UserLogOutEvent() override { story += " -bank"; }
};
struct Shop : engine::Component, AccountFeature {
  // The entry is written before the throw, so the story shows the call even though it failed.
  void Init() override { story += " shop", throw std::runtime_error("closed today"); }
  void UserLogOutEvent() override { story += " -shop"; }
};
DESCRIBE(Bank);
DESCRIBE(Shop);

TEST(Hub, SetsFeaturesUpOnceForEachLogin) {
  engine::Game game;
  engine::SceneObject& object = engine::MakeObject("hub");
  object.AddChild("1").Add<Shop>();
  object.AddChild("2").Add<Bank>();
  VelmManager& hub = object.Add<VelmManager>();
  story.clear();
  game.Run(3);
  EXPECT_EQ(story, "") << "there is no account yet";
  const engine::LogCapture log;
  Login::Get().PlayOffline();
  // A second login with no logout between must not call Init again.
  Login::Get().PlayOffline();
  EXPECT_EQ(story, " shop bank") << "one that fails does not keep the others from it";
  // Bank is named here and so logs out first, although Shop is the earlier child. The next login
  // sets both up again in child order.
  hub.logOutOrder = {"Bank"};
  hub.UserLogOutEvent();
  Login::Get().PlayOffline();
  EXPECT_EQ(story, " shop bank -bank -shop shop bank");
}

TEST(FirstLogin, AfterANewInstallationItTakesNoEnergyFromAnOldPlayer) {
  standin::StandIn server({});
  std::string phone;
  {
    Player player("", server.Gate());
    phone = engine::Device::Get().id;
    ASSERT_TRUE(player.GoOnline());
    DataManager::SendChangeDataAsync("energy", 40);
    ASSERT_TRUE(player.Settled());
  }
  Player player("", "", 1);
  // Taking over the first player's device id lets the server find the old account for this new
  // installation.
  engine::Device::Get().id = phone;
  FirstTimeLogin::SetFirstTimeLogin();
  CurrencyDataSystem::ChangeEnergy(-10);
  // The gate is set after the energy has changed, so that change is already there when this
  // installation first goes online.
  TheSettings().gate = server.Gate();
  ASSERT_TRUE(player.GoOnline() && player.Settled());
  EXPECT_EQ(CurrencyDataSystem::Energy(), 130);
}

TEST(MenuHub, DrawsAndAnswers) {
  engine::Game game;
  EXPECT_EQ(VelmOther::GetAsset("gs"), "0") << "before the server has told anything";
  VelmOther::ReadAsset(engine::Json::Parse(R"({"e1": 3, "gs": {"a": 1}})"));
  // This message holds e1 alone, so gs must survive from the one before. Here e1 comes as text and
  // still reads as an int.
  VelmOther::ReadAsset(engine::Json::Parse(R"({"e1": "4"})"));
  EXPECT_EQ(VelmOther::GetAssetInt("e1", 0), 4);
  EXPECT_EQ(VelmOther::GetAssetInt("dD", 1), 1);
  EXPECT_EQ(VelmOther::GetAsset("gs"), R"({"a":1})");
  // The a inside gs is not lifted out: a is a key of its own and still has its 0, while an unknown
  // key throws.
  EXPECT_EQ(VelmOther::GetAsset("a"), "0");
  EXPECT_THROW(VelmOther::GetAsset("none"), std::out_of_range);

  const auto [stones, counts] = VelmOther::GetStoneRandom(1000);
  EXPECT_EQ(stones.size(), 8u);
  EXPECT_EQ(std::accumulate(counts.begin(), counts.end(), 0), 1000);
  int recipes = 0;
  for (const auto& [kind, count] : VelmOther::GetRecipeRandom(50)) recipes += count;
  EXPECT_EQ(recipes, 50);
}

TEST(MenuHub, EveryBossHasANameInThePlayersLanguage) {
  engine::Game game;
  engine::Texts::Get().SetLanguage("ko");
  // A name that comes back unchanged counts as one without a translation.
  for (const BossAsset& boss : engine::Config<MenuFigures>().bosses)
    EXPECT_NE(NameOfBoss(boss.name), boss.name);
}

TEST(MenuHub, TheLastPlayTimeOutlivesALongLogin) {
  engine::Game game;
  const engine::DateTime yesterday = TimeFromToGoogle::Instance()->Now() - engine::TimeSpan::Days(1);
  DataManager::SendSetDataDateTimeAsync(Const::keyLastTimePlayToRewardOffline, yesterday);
  const auto stored = [] { return DataManager::GetDataDateTime(Const::keyLastTimePlayToRewardOffline); };
  const engine::DateTime before = stored();
  VelmOther::Instance();
  // At 60 ticks a second this is one minute; the 120 ticks added below give two seconds to spare.
  constexpr int kTicksOfAMinute = 3600;
  game.Run(kTicksOfAMinute + 120);
  // Nobody has logged in yet, so the stored time must stay. After PlayOffline the same wait
  // replaces it.
  EXPECT_TRUE(stored() == before);
  Login::Get().PlayOffline();
  game.Run(kTicksOfAMinute + 120);
  EXPECT_FALSE(stored() == before);
}

TEST(BattleScope, EndsWithTheBattleOrWhenAnotherSceneComesInstead) {
  engine::Game game;
  PrepareApp(game);
  engine::Scoped<int> booster(engine::Scope::Battle);
  // The value is set to 1 again for each scene, so both must reset it on their own.
  for (const char* left : {"NEW_Gameplay", "Home"}) {
    *booster = 1;
    game.scenes.left.Raise(left);
    EXPECT_EQ(*booster, 0) << left;
  }
}

}  // namespace
