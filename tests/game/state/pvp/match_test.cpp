// Whole matches between the game and the stand-in, without screens.
#include "game/app/game_manager.h"
#include "game/core/game_event_manager.h"
#include "tests/game/pvp_match.h"

namespace {

using namespace game;
using namespace game::pvp;
using namespace game::pvp::PvPWSExtension;
using engine::TimeSpan;
using protocol::PvPCode;

struct Match : OnlineTest, engine::Referable {
  void SetUp() override {
    ASSERT_TRUE(GoOnline());
    MatchNews().ended.Add(this, [this](bool won) { results.push_back(won); });
    MatchNews().told.Add(this, [this](const MatchNotice& notice) { told.push_back(notice.text); });
    MatchNews().attacked.Add(this, [this](const std::string& card) { cards.push_back(card); });
  }
  bool AwaitResult() {
    return TickUntil([this] { return !results.empty(); });
  }
  const OtherUserPvPRuntimeData& Opponent() { return *Config().GetFirstOtherUserData(); }
  KtPvPConfig& Config() { return *KtPvPConfig::Instance(); }

  Rival rival{server};
  TestBattle battle;
  std::vector<bool> results;
  std::vector<std::string> told, cards;
};

TEST_F(Match, ShowsWhatTheOpponentDoesUntilItsLastShipIsLost) {
  std::string raised;
  for (const char* name : {"LevelWin", "SEGUW", "SEGUL"})
    GameEventManager::StartListening(name, this, [&raised, name] { raised += std::string(name) + " "; });
  ASSERT_TRUE(rival.StartMatch());
  EXPECT_TRUE(State().isReadyPlayPvP && State().isPrivateMode);
  EXPECT_EQ(Config().TimeRemainPvP(), 303);
  EXPECT_EQ(Config().GetOtherUserData()->n, "Rival");
  EXPECT_EQ((*Config().GetFirstListShipOtherUser())[2], ShipNumber(7));

  int superSeconds = 0;
  MatchNews().opponentSuper.Add(this, [&](const std::string&, int seconds) { superSeconds = seconds; });
  rival.Say({.c = "w", .w = 4});
  rival.Say({.c = "s", .sU = 1});
  rival.Say({.c = "ss", .hp = PerSlot{0, 100, 500}, .sU = 1, .po = 6});
  rival.Say({.c = "sp", .du = 7});
  rival.Say({.c = "a", .t = 1, .d = "{PvPCId:2}"});
  ASSERT_TRUE(Settle());
  EXPECT_EQ(Opponent().wave, 4);
  EXPECT_EQ(Opponent().power, 6);
  EXPECT_FLOAT_EQ(Opponent().FillAmountHP(), 0.25f);
  EXPECT_EQ(superSeconds, 7);
  EXPECT_EQ(cards, std::vector<std::string>{"{PvPCId:2}"});

  rival.Say({.c = "d"});
  ASSERT_TRUE(TickUntil([&] { return raised == "LevelWin SEGUW "; }));
  SetPowerPvP(3);
  UserAttack(1, "{PvPCId:3}");
  ReconnectPvP();  // brings the result again
  ASSERT_TRUE(Settle());
  EXPECT_EQ(results, std::vector{true});
  EXPECT_TRUE(HeardCommands(server, "p").empty() && HeardCommands(server, "a").empty());
}

}  // namespace
