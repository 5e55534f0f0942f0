// Pages that are opened before the server has told anything: each logs in by its button and then fills
// itself.
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game::liveops {
namespace {

struct OfflinePages : OnlineTest, testing::WithParamInterface<std::pair<const char*, const char*>> {};

TEST_P(OfflinePages, LogInByTheirButtonAndFillThemselves) {
  const auto [popup, filled] = GetParam();
  StartWholeApp(*game);
  Driver ui{*game, Driver::Pace::WithServer};
  GoOffline();
  CanvasPopup::instance()->Show(popup);
  ASSERT_TRUE(ui.WaitFor("Offline/LogIn"));
  static_cast<engine::DesktopDevice&>(engine::Device::Get()).SetReach(engine::Reach::Carrier);
  ui.Tap("Offline/LogIn");  // as a guest, whose account replaces the one that was open
  EXPECT_TRUE(ui.WaitFor(filled, 15));
  EXPECT_FALSE(ui.Find("Offline/Waiting"));
}

INSTANTIATE_TEST_SUITE_P(All, OfflinePages,
                         testing::Values(std::pair("ShowDailyGiftPopUp", "dailyGift/Claim"),
                                         std::pair("ShowDailyQuestPopUp", "Quests/Row0/Claim"),
                                         std::pair("ShowNewbieEventPopUp", "Quests/Row0/Claim"),
                                         std::pair("ShowEventSpendGem", "Milestones/Empty"),
                                         std::pair("ShowChristmasPopUp", "Days/Row0/Free")));

}  // namespace
}  // namespace game::liveops
