/*
 * Plays the game through its own screens and through its claim call, and compares what is promised
 * with what arrives. One test taps through a quest's claim and holds the shown reward against the
 * gold gained. The other claims one of each reward kind online and reads the log for a kind that
 * nothing grants.
 */
#include "game/data/currency/currency_data.h"
#include "game/state/rewards/claim.h"
#include "game/state/rewards/gift_data.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/devtools/piloted.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

using namespace game;

namespace {

TEST(Claiming, TheTopBarSellsEnergyAndAQuestPaysWhatItsRowShows) {
  PilotedGame play;
  play.ui.Tap("TopBar/Energy");
  play.ui.Tap("DialogBuyEnergy/Close");

  CanvasPopup::instance()->Show("exampleQuests");
  // Read before the claim, so that the difference below is the gain alone.
  const int gold = CurrencyDataSystem::Gold();
  play.ui.Tap("Row0/Claim");
  play.ui.Tap("dialogreward/Close");
  ASSERT_TRUE(play.ui.WaitFor("Row0/Claimed"));
  EXPECT_EQ(play.ui.TextOf("Row0/Reward"), std::to_string(CurrencyDataSystem::Gold() - gold));
}

struct RewardRoutes : OnlineTest {};

// A kind without a route is an error line.
TEST_F(RewardRoutes, TheWholeGameHasOneForEveryKind) {
  StartWholeApp(*game);
  ASSERT_TRUE(GoOnline());
  engine::LogCapture log;
  for (const RewardItem item : engine::AllValues<RewardItem>()) {
    ASSERT_TRUE(rewards::Claim({{item, 1}}, ConsumeGemPos::NONE));
    EXPECT_FALSE(log.Has("no room grants")) << engine::NameOf(item);
  }
  EXPECT_TRUE(Settle());
  for (const rewards::MaterialType type : engine::AllValues<rewards::MaterialType>())
    EXPECT_TRUE(rewards::GiftRoute::Of(type)) << engine::NameOf(type);
}

}  // namespace
