/*
 * Runs ads, badges and a purchase on the desktop's bridges, where a test chooses how an ad goes
 * and moves time by hand. A video asked for through ChapterAdsManager ends in a reward callback, a
 * VideoWatched deed and reported events, which the tests compare. ads.next must be filled before
 * StartServices, as the first loads take their courses from it.
 */
#include "engine/platform/store.h"
#include "engine/sound/sounds.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/data_manager.h"
#include "game/data/deeds.h"
#include "game/services/ads/chapter_ads_manager.h"
#include "game/services/ads/video_notices.h"
#include "tests/game/services/services_fixture.h"

namespace game::services {
namespace {

using Course = engine::DesktopAds::Course;

// Counts the asker's callbacks and the game's deeds apart, so that payment and announcement can be
// checked against each other.
struct Videos : ServicesTest {
  int rewards = 0, watched = 0;
  Videos() {
    deeds::On<deeds::VideoWatched>().Add(&game, [this](const deeds::VideoWatched&) { ++watched; });
  }
  void Ask() {
    ChapterAdsManager::Instance()->ShowVideoAds(VideoPos::ShopGold, {&game, [this] { ++rewards; }});
  }
};

// Empty courses let the ad run to its end. freezes is the state 0.2 seconds after the request,
// rewards the count when all is over.
struct VideoCase {
  const char* name;
  std::deque<Course> courses;  // the rewarded ad's, then the interstitial's
  bool hasNoAds, freezes;
  int rewards;
  ServicesTest::Lines events;
};
struct VideoCourses : Videos, testing::WithParamInterface<VideoCase> {};

TEST_P(VideoCourses, PayOnceOrNotAtAllAndGiveTheGameBack) {
  const VideoCase& c = GetParam();
  ads.next = c.courses;
  StartServices();
  DataManager::SetData("NoAds", c.hasNoAds);
  // Another asker's slow motion has to survive the ad: once the pause ends the scale must be 0.3
  // again, not 1.
  const engine::Token slow = engine::Time().scale.Ask(0.3f);
  Ask();
  ui.Seconds(0.2f);
  EXPECT_EQ(game.clock.Paused(), c.freezes);
  EXPECT_EQ(AdsManager::Instance()->ShowingAd(), c.freezes);
  EXPECT_EQ(rewards, c.hasNoAds ? 1 : 0);
  // Outlasts the ad and also the 4 seconds before a failed load is tried again, so both kinds are
  // loaded at the end even in "none_loaded".
  ui.Seconds(6);
  ads.told.Raise(engine::AdKind::Rewarded, engine::AdNews::Closed);  // told twice
  EXPECT_EQ(rewards, c.rewards);
  EXPECT_EQ(watched, c.rewards);
  EXPECT_EQ(engine::Time().scale.Now(), 0.3f);
  EXPECT_FALSE(engine::Sounds::Made().paused.On());
  EXPECT_FALSE(AdsManager::Instance()->ShowingAd());
  EXPECT_TRUE(ads.IsLoaded(engine::AdKind::Rewarded) && ads.IsLoaded(engine::AdKind::Interstitial));
  Lines expected;
  for (const std::string& event : c.events) expected.push_back(event + " VideoPos=ShopGold");
  EXPECT_EQ(Reported(), expected);
}

// An interstitial takes over only if no rewarded ad was loaded, not if one failed to show. Closed
// early it still pays, while a rewarded ad closed early doesn't.
INSTANTIATE_TEST_SUITE_P(
    , VideoCourses,
    testing::Values(VideoCase{"watched", {}, false, true, 1, {"Video_Click", "Video_Show", "Video_Watched"}},
                    VideoCase{
                        "closed_early", {Course::ClosedEarly}, false, true, 0, {"Video_Click", "Video_Show"}},
                    VideoCase{"not_shown", {Course::Failed}, false, false, 0, {"Video_Click", "Video_Show"}},
                    VideoCase{"interstitial",
                              {Course::None, Course::ClosedEarly},
                              false,
                              true,
                              1,
                              {"Video_Click", "Inter_Show", "Inter_Watched"}},
                    VideoCase{"interstitial_not_shown",
                              {Course::None, Course::Failed},
                              false,
                              false,
                              0,
                              {"Video_Click", "Inter_Show"}},
                    VideoCase{"none_loaded", {Course::None, Course::None}, false, false, 0, {"Video_Click"}},
                    VideoCase{"ads_removed", {}, true, false, 1, {"Video_Click"}}),
    [](const auto& info) { return info.param.name; });

TEST_F(Videos, ASecondTapDoesNotDisturbTheAdOnTheScreen) {
  StartServices();
  Ask();
  AdsManager::Instance()->ShowVideoAds(VideoPosOls::Spin);
  ui.Seconds(1);
  EXPECT_TRUE(game.clock.Paused());
  ui.Seconds(3);
  EXPECT_EQ(rewards, 1);
}

// The second round brings no revenue, so the count stays at 1. A mark left over from the first ad
// would make it 2.
TEST_F(Videos, PaidRevenueEarnsTheRewardOfThatAdOnly) {
  StartServices();
  for (const bool isPaid : {true, false}) {
    Ask();
    ui.Seconds(0.2f);
    if (isPaid) ads.told.Raise(engine::AdKind::Rewarded, engine::AdNews::RevenuePaid);
    ads.BreakOff();
    ui.Seconds(1);
    EXPECT_EQ(rewards, 1);
  }
}

TEST_F(Videos, FailedLoadsWaitLongerAndLonger) {
  ads.loadSeconds = 0;
  // The second course goes to the interstitial, the others to the rewarded ad. That one fails at
  // 0, 4, 20 and 84 seconds and loads at 148, so the waits are 4, 16, 64 and 64: fourfold each
  // time, but no longer than 64.
  ads.next = {Course::None, Course::Watched, Course::None, Course::None, Course::None};
  std::vector<long> times;
  ads.told.Add(&game, [&](engine::AdKind kind, engine::AdNews) {
    if (kind == engine::AdKind::Rewarded) times.push_back(std::lround(engine::Time().realTime));
  });
  StartServices(150);
  EXPECT_EQ(times, (std::vector<long>{0, 4, 20, 84, 148}));
}

TEST_F(Videos, ThePanelBreaksOneOffAndTheNextRunsItsFullTime) {
  StartServices();
  Ask();
  ui.Seconds(1.5f);
  EXPECT_EQ(ui.TextOf("Ad/Count"), "2");
  ui.Tap("BreakOff");
  ui.Seconds(0.6f);
  EXPECT_FALSE(game.clock.Paused());
  Ask();
  // Unpaid after 2.8 seconds and paid after 3.2, so the 1.5 seconds of the ad broken off before
  // don't count for this one.
  ui.Seconds(2.8f);
  EXPECT_EQ(rewards, 0);
  ui.Seconds(0.4f);
  EXPECT_EQ(rewards, 1);
  EXPECT_FALSE(ui.Sees("BreakOff"));
}

TEST_F(Videos, BadgesNeedAVideoAndTheGoldShopsANewDay) {
  StartServices(0.1f);
  EXPECT_FALSE(isGetNotiInAppResource());
  ui.Seconds(1.1f);
  EXPECT_TRUE(isGetNotiGoldShop());
  // Today's number as the day of the last gold video hides the gold shop's badge; the other badge
  // needs only a loaded video.
  DataManager::SetData(kGoldVideoDay, TimeFromToGoogle::Instance()->Now().DayOfYear());
  EXPECT_FALSE(isGetNotiGoldShop());
  EXPECT_TRUE(isGetNotiInAppResource());
}

TEST_F(ServicesTest, APurchaseWaitsForThePlayersAnswer) {
  engine::Store::Get().Open({{.id = "gem099", .price = "$0.99"}});
  StartServices();
  for (const auto& [button, end] :
       {std::pair<std::string, engine::PurchaseEnd>{"No", engine::PurchaseEnd::Cancelled},
        {"the back key", engine::PurchaseEnd::Cancelled},
        {"Yes", engine::PurchaseEnd::Paid}}) {
    const engine::Answer<engine::Purchase> bought = engine::Store::Get().Buy("gem099");
    ui.Seconds(2);
    EXPECT_FALSE(bought.Came());
    EXPECT_EQ(ui.TextOf("Purchase/Price"), "$0.99");
    button == "the back key" ? ui.Back() : ui.Tap(button);
    // The next line reads the answer, so the test can't go on without one.
    ASSERT_TRUE(bought.Came()) << button;
    EXPECT_EQ(bought->end, end);
  }
}

}  // namespace
}  // namespace game::services
