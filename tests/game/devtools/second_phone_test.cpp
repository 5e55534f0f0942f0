// The account is opened on a second phone. The present scene goes on for some ticks, and the sanitizers tell
// whether it still may.
#include "game/app/back_system.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/pvp/match/match_scene.h"
#include "tests/game/devtools/arena_battle.h"

namespace game::pvp {
namespace {

struct SecondPhone : ArenaBattle, engine::Referable {
  void OpensTheAccount() {
    server.SayToPlayer(R"({"c":"e","s":0})");
    ASSERT_TRUE(Reaches(SceneName::NEW_Login));
    ui.Seconds(0.5f);
  }
};

TEST_F(SecondPhone, WhileAMatchCountsDown) {
  PvPWSExtension::CreatePrivateRoomPvP();
  ASSERT_TRUE(TickUntil([] { return !PvPWSExtension::PrivateRoom().empty(); }));
  Rival(server).JoinPrivate(Match().roomID);
  ASSERT_TRUE(Reaches(SceneName::NEW_Gameplay_PvP));
  ui.Seconds(0.5f);
  OpensTheAccount();
}

TEST_F(SecondPhone, WhileABattleAndItsVersusScreenWaitForTheRoom) {
  server.Ignore("a5");
  Match().usingPvPPing = true;
  Match().AddOtherUserBaseInfoData("rival", {.n = "Rival"});  // her ships are not known yet
  Match().ShowPvPDetail();
  LoadMatchScene();
  ASSERT_TRUE(Reaches(SceneName::NEW_Gameplay_PvP) &&
              ui.Until([] { return Driver::Find("pvpDetailWaiting"); }));
  ui.Seconds(0.5f);
  OpensTheAccount();
}

TEST_F(SecondPhone, WhileTheMapWaitsWithAnOffer) {
  progress::LevelDataRuntime::eventPassLevelFirstTime().Raise(15);
  engine::Token busy = BackSystem::Instance()->lock.Ask();
  KtSceneSystem::LoadScene(SceneName::NEW_SelectLevel);
  ASSERT_TRUE(Reaches(SceneName::NEW_SelectLevel));
  ui.Seconds(1);
  busy.End();
  game->Tick();  // late rewards come before the offer
  busy = BackSystem::Instance()->lock.Ask();
  Login::Get().restart.Add(this, [&](const std::string&) { busy.End(); });
  OpensTheAccount();
}

}  // namespace
}  // namespace game::pvp
