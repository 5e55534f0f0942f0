#include "game/app/new_day.h"

#include "game/core/time/network_clock.h"
#include "game/net/session/ask.h"
#include "protocol/messages/daily_gift.h"
#include "standin/server/messages/home.h"
#include "tests/game/online.h"

namespace {

struct Days : OnlineTest, engine::Referable {
  void Watch() {
    engine::MakeObject("days").Add<game::UpdateDailyData>();
    game::NewDay().Add(this, [this] {
      ++began;
      // The question goes out within the callback, so the server must count the new day before it
      // answers.
      gift.emplace(game::Ask(protocol::ReadDailyGift{}));
    });
  }
  void Live() {
    game->Run(70);
    ASSERT_TRUE(!game::Login::Get().IsOnline() || Settle());
  }
  int OnServer() { return server.Kept<standin::LoginDays>().count; }

  int began = 0;
  std::optional<game::Asked<protocol::ReadDailyGift>> gift;
};

TEST_F(Days, EachBeginsOnceAtALoginOrAtMidnight) {
  Watch();
  Live();
  EXPECT_EQ(began, 0) << "there is no account yet";
  ASSERT_TRUE(GoOnline());
  Live();
  EXPECT_EQ(began, 1);

  // These 13 hours cross one midnight, so one more day begins.
  PassTime(engine::TimeSpan::Hours(13));
  Live();
  EXPECT_EQ(began, 2);
  EXPECT_EQ(OnServer(), 2);
  EXPECT_EQ((*gift)->c, 2) << "what is read for the new day counts it";

  // The count lives in the fixture and outlasts the restart; beginning the same day twice would
  // make it 3.
  Restart();
  Watch();
  ASSERT_TRUE(GoOnline());
  Live();
  EXPECT_EQ(began, 2) << "the same day";

  GoOffline();
  PassTime(engine::TimeSpan::Days(31));  // the same day of another month
  Live();
  EXPECT_EQ(began, 3);
  ASSERT_TRUE(GoOnline());
  Live();
  EXPECT_EQ(began, 3);
  EXPECT_EQ(OnServer(), 3) << "told when it could be reached again";
}

TEST_F(Days, BeginAlsoOnAServerWhoseClockIsBehind) {
  Watch();
  ASSERT_TRUE(GoOnline());
  Live();
  int days = 1;
  for (const double behind : {0., 1.9}) {
    SetAhead(engine::TimeSpan::Seconds(behind));
    PassMidnight();
    game->Run(60 * 4);
    // The expected count goes up before it is compared: 2 after the first midnight, 3 after the
    // second.
    EXPECT_EQ(OnServer(), ++days) << behind << " seconds behind";
  }
}

// The server knows a player's zone in whole hours.
TEST_F(Days, TurnForTheGameWhenTheyDoForTheServer) {
  for (const double zone : {5.5, -3.5, 5.75, 7.}) {
    Restart();
    game->clock.manual->zone = engine::TimeSpan::Hours(zone);
    ASSERT_TRUE(GoOnline());
    // 96 steps of 15 minutes make a whole day, so each zone passes its midnight within the loop.
    for (int quarter = 0; quarter < 24 * 4; ++quarter) {
      PassTime(engine::TimeSpan::Minutes(15));
      server.AsPlayer([&](standin::Context& c) {
        EXPECT_EQ(game::TimeFromToGoogle::Instance()->Today(), c.LocalNow().Date()) << zone << " " << quarter;
      });
    }
  }
}

}  // namespace
