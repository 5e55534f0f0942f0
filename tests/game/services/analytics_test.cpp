/*
 * Checks what reaches analytics when the game raises deeds or calls TrackingManager, and which
 * notifications wait while the game is in the background. Reported empties the list of sent
 * events, so each comparison sees only what came since the one before.
 */
#include "engine/platform/notifications.h"
#include "game/app/menu_hub.h"
#include "game/app/progress.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/data_manager.h"
#include "game/net/login/login.h"
#include "game/services/analytics/tracking_manager.h"
#include "tests/game/services/services_fixture.h"

namespace game::services {
namespace {

TEST_F(ServicesTest, EventsAreDroppedUntilACheckSucceeds) {
  const engine::LogCapture log;
  analytics.works = false;
  StartServices();
  TrackingManager& tracking = *TrackingManager::Instance();
  tracking.CampaignWin(12);
  tracking.ClaimBattlePass(3);
  analytics.works = true;
  // Long enough for another check to succeed. The win from before it is lost, yet the battle pass
  // claim made at the same moment is still reported.
  ui.Seconds(0.7f);
  tracking.IntroEnd();
  EXPECT_EQ(Reported(), (Lines{"Battle_Pass_Claim LvBattlePass=3", "Intro_End"}));
}

TEST_F(ServicesTest, AStagesEndIsReportedByItsMode) {
  StartServices();
  CampaignProgress::Get().passed = 11;
  using enum GamePlayMode;
  // With 11 stages passed, winning level 11 again reports nothing, while 12 and 16 count as wins.
  // A lost Trial is reported under the Chapter's name. The 7 and the 2 in the events are the wave
  // and playedBefore of the deed raised below.
  const struct {
    GamePlayMode mode;
    int level;
    bool won;
    Lines events;
  } cases[] = {
      {Campaign, 12, true, {"Campaign_Win LevelCapaignWin=12", "+pass_level_12 quantity=1", "Pass_Level_12"}},
      {Campaign, 11, true, {}},
      {Campaign, 16, true, {"Campaign_Win LevelCapaignWin=16"}},
      {Heroic, 4, false, {"Heroic_Lose LevelHeroicLose=4", "Heroic_Wave_Lose4 WaveHeroic=7"}},
      {Chapter, 3, true, {"Chapter_Win3 PlayTurn=2", "Campaign_Play3"}},
      {Trial, 3, false, {"Chapter_Lose3 StageLose=7", "Campaign_Play3"}},
  };
  for (const auto& c : cases) {
    deeds::Raise(deeds::StageEnded{
        .mode = static_cast<int>(c.mode), .level = c.level, .won = c.won, .wave = 7, .playedBefore = 2});
    EXPECT_EQ(Reported(), c.events);
  }
}

TEST_F(ServicesTest, WhatLowerRoomsDoIsReported) {
  StartServices();
  deeds::Raise(deeds::GemsSpent{30, ConsumeGemPos::BUY_SPIN});
  // Has to come before Reported, which empties the list.
  EXPECT_TRUE(analytics.sent.back().values.Find("Value")->IsWhole());
  Login::Get().PlayOffline();
  VelmOther::Instance()->onHandleEventPlayGame.Raise({static_cast<int>(GamePlayMode::Heroic), 0, 5});
  EXPECT_EQ(Reported(), (Lines{"Spend_Gem SpendGemPos=BUY_SPIN Value=30", "ConnectType ConnectType=Offline",
                               "Play_Mode PlayMode=Heroic"}));
}

TEST_F(ServicesTest, WatchedVideosAreCountedAndTheirMilestonesReported) {
  StartServices();
  // The 5th and the 40th video send two events more than the 4th and the 16th, which send one.
  for (const auto& [before, events] : {std::pair{3, 1u}, {4, 3u}, {15, 1u}, {39, 3u}}) {
    DataManager::SetData("NewTotalVideo", before);
    TrackingManager::Instance()->VideoWatched(VideoPosOls::Spin);
    EXPECT_EQ(Reported().size(), events) << before;
    EXPECT_EQ(DataManager::GetDataInt("NewTotalVideo"), before + 1);
  }
}

TEST_F(ServicesTest, TwoNotificationsArePendingInTheBackgroundAndNoneInTheGame) {
  auto& phone = game.Add<engine::DesktopNotifications>();
  StartServices(0.1f);
  // It is 23:50 on the 5th for the player, so the first notice, 15 minutes later, falls on the
  // 6th.
  engine::Time().manual = {.utc = DateTime::Of(2026, 1, 5, 21, 50), .zone = TimeSpan::Hours(2)};
  game.paused.Raise(true);
  // Told twice, as the second pause must not schedule the notices again.
  game.paused.Raise(true);
  Lines pending;
  for (const auto& [number, notice] : phone.scheduled)
    pending.push_back(notice.when.Text("dd HH:mm") + (notice.every == TimeSpan::Days(1) ? " daily" : ""));
  EXPECT_EQ(pending, (Lines{"06 00:05", "06 00:00 daily"}));
  ui.PassTime(TimeSpan::Hours(1));
  game.paused.Raise(false);
  EXPECT_TRUE(phone.scheduled.Empty() && phone.shown.Empty());
}

}  // namespace
}  // namespace game::services
