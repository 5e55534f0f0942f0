#include "game/data/currency/currency_data.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/devtools/piloted.h"

using namespace game;

namespace {

TEST(Claiming, TheTopBarSellsEnergyAndAQuestPaysWhatItsRowShows) {
  PilotedGame play;
  play.ui.Tap("TopBar/Energy");
  play.ui.Tap("DialogBuyEnergy/Close");

  CanvasPopup::instance()->Show("exampleQuests");
  const int gold = CurrencyDataSystem::Gold();
  play.ui.Tap("Row0/Claim");
  play.ui.Tap("dialogreward/Close");
  ASSERT_TRUE(play.ui.WaitFor("Row0/Claimed"));
  EXPECT_EQ(play.ui.TextOf("Row0/Reward"), std::to_string(CurrencyDataSystem::Gold() - gold));
}

}  // namespace
