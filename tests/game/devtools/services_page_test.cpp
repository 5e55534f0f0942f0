// The platform services under the real popups, played on their gallery page.
#include "engine/collision/collisions.h"
#include "game/app/kept.h"
#include "game/devtools/gallery/gallery.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/ui/kit/downloads/download_manager.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"

using namespace game;

namespace {

struct ServicesPage : OnlineTest {
  Driver ui{*game, Driver::Pace::WithServer};

  void Open(const std::string& title) {
    game->Add<engine::Screen>();
    game->Add<engine::Collisions>();
    game->Add<engine::Touches>();
    PrepareApp(*game);
    game->Load("Gallery");
    ui.Seconds(1.5f);
    Gallery& gallery = *engine::Objects().FindFirst<Gallery>();
    for (int page = 0; page < 100 && gallery.title->Words() != title; ++page) {
      gallery.Previous();
      ui.Seconds(0.2f);
    }
  }
};

TEST_F(ServicesPage, EachWaySignsInToItsOwnAccountAndAFailedDownloadIsTriedAgain) {
  Open("Sign-in and downloads");
  ASSERT_TRUE(GoOnline());
  std::set<std::string> accounts;
  for (const auto& [button, way] :
       {std::pair{"Facebook", "Facebook"}, {"Google", "Google"}, {"PlayGames", "GPS"}, {"Guest", "Guest"}}) {
    ui.Tap(std::string("Page/") + button);
    EXPECT_TRUE(TickUntil([&] { return ui.TextOf("Page/State") == std::string("Online: ") + way; })) << way;
    accounts.insert(AccountData::Now().id);
  }
  EXPECT_EQ(accounts.size(), 4u);
  ui.Picture("sign_in_page");

  const engine::LogCapture log;
  ui.Tap("Page/FailDownload");
  ui.Seconds(1.2f);
  ui.Picture("sign_in_download");
  ASSERT_TRUE(ui.WaitFor("Retry"));
  ui.Picture("sign_in_download_failed");
  ui.Tap("Retry");
  EXPECT_TRUE(
      ui.Until([] { return kit::DownloadAssetDependencyManager::CheckDownloadAllAssets().Size() == 0; }));
  ui.Seconds(0.6f);
  ui.Tap("Page/Maker");
  ui.Seconds(0.6f);
  ui.Picture("sign_in_maker");
}

TEST_F(ServicesPage, AVideoBringsEnergyAndTheDialogChangesTheLanguage) {
  Open("Ads, store and reports");
  ASSERT_TRUE(GoOnline());
  const auto energy = [] { return chapter::ChapterCurrency::Get(chapter::CurrencyType::Energy); };
  const int before = energy();

  ui.Tap("Page/Energy");
  ui.Seconds(1);
  ui.Picture("services_ad");
  EXPECT_EQ(energy(), before);
  ui.Seconds(2.5f);
  EXPECT_EQ(energy(), before + 5);

  ui.Tap("Page/Buy");
  ui.Seconds(0.3f);
  ui.Picture("services_purchase");
  ui.Tap("Purchase/Yes");

  ui.Tap("Page/Language");
  ui.Tap("Japanese");
  ui.Picture("services_language");
  EXPECT_TRUE(ui.Find("Japanese/Chosen") && !ui.Find("English/Chosen"));
  ui.Back();
  ui.Seconds(0.3f);
  ui.Tap("Page/Away");
  ui.Picture("services_page");
  EXPECT_EQ(ui.TextOf("Page/Language"), "日本語");
  EXPECT_EQ(engine::Prefs().Int("language"), 8);
}

}  // namespace
