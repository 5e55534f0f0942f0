// The platform services under the real popups, played on their gallery page.
#include "engine/collision/collisions.h"
#include "engine/object/template.h"
#include "game/app/back_system.h"
#include "game/app/kept.h"
#include "game/devtools/gallery/gallery.h"
#include "game/devtools/gallery/page.h"
#include "game/meta/ships/drones/drone_tab.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/ui/kit/downloads/download_manager.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"

using namespace game;

namespace {

struct ServicesPage : OnlineTest {
  Driver ui{*game, Driver::Pace::WithServer};

  // Prepares the app, loads the gallery and turns its pages until the one with this title is up.
  // The gallery itself isn't asked: the pages are listed here as it should order them, and the
  // title's place in the list tells how often to call Next. The third page takes two calls.
  void Open(const std::string& title) {
    game->Add<engine::Screen>();
    game->Add<engine::Collisions>();
    game->Add<engine::Touches>();
    PrepareApp(*game);
    std::vector<std::pair<int, std::string>> pages;
    for (const std::string& key : engine::AssetKeys<engine::Template>("gallery")) {
      // Templates without a GalleryPage are no pages and must not be counted, or the gallery would
      // be turned too far.
      if (!engine::Templates::Get().Resolved(key).Find("GalleryPage")) continue;
      const GalleryPage& page = *engine::Templates::Get().Read(key).Root().Get<GalleryPage>();
      pages.emplace_back(page.order, page.title);
    }
    // Sorts by order alone. Pages with the same order stay as their keys came, which the count
    // below depends on.
    std::ranges::stable_sort(pages, {}, &std::pair<int, std::string>::first);
    game->Load("Gallery");
    ui.Seconds(1.5f);
    // An unknown title ends in an exception from at() and not in an endless loop.
    for (size_t page = 0; pages.at(page).second != title; ++page)
      engine::Objects().FindFirst<Gallery>()->Next();
    ui.Seconds(0.6f);
  }
};

TEST_F(ServicesPage, EveryPageOfTheGalleryOpensWithoutAnError) {
  Open("Spare widgets");
  Gallery& gallery = *engine::Objects().FindFirst<Gallery>();
  // Turns the page before comparing, as the round begins on the very title that ends it. It relies
  // on Next going from the last page back to the first.
  do {
    gallery.Next();
    game->Run(3);
  } while (gallery.title->Words() != "Spare widgets");
}

TEST_F(ServicesPage, TheSpareWidgetsWorkWhereThePagePutsThem) {
  Open("Spare widgets");
  ASSERT_TRUE(GoOnline());
  ui.Tap("Ship/Require");
  EXPECT_EQ(ui.TextOf("Labels/Required"), "Pass Stage 12");
  ui.Picture("spare");
  ui.Tap("Ship/SetNewShip");
  EXPECT_FALSE(ui.Find("Labels/NewShip"));
  ui.Tap("TalentInfo");
  EXPECT_FALSE(ui.Find("TalentInfo"));
  ui.Tap("More/CheatDay");
  ui.Tap("NextDay");
  ui.Picture("spare_mystic");
  ui.Back();
  ui.Tap("More/Videos");
  ui.Seconds(1);
  ui.Tap("Complete");
  ui.Seconds(0.5f);
  EXPECT_EQ(BackSystem::Instance()->getPopupAliveCount(), 2) << "its notice";
  for (int dialog = 0; dialog < 2; ++dialog) ui.Back(), ui.Seconds(0.5f);

  server.PassStages(10);
  progress::LevelDataRuntime::RefreshMaxLevelAndStarTotal();
  ui.Tap("More/Hangar");
  ui.Tap("ShipTab");
  ui.Tap("Rest");
  // The tap blocks the button for a while; it must become usable again without further input.
  EXPECT_FALSE(ui.Find("Rest")->Get<engine::Button>()->interactable);
  EXPECT_TRUE(ui.Until([&] { return ui.Find("Rest")->Get<engine::Button>()->interactable; }));
  ui.Picture("spare_hangar");
  ui.Tap("DroneTab");
  ui.Tap("CraftDrone");
  ui.Tap("DeselectAll");
  EXPECT_EQ(engine::Objects().FindFirst<ships::UIDroneInteractionHandle>()->SelectedDroneIndex(), -1);
  EXPECT_EQ(ships::GetConditionCollectPart(1, 10).Now(), "Defeat the Hard boss of Stage 10");
}

TEST_F(ServicesPage, EachWaySignsInToItsOwnAccountAndAFailedDownloadIsTriedAgain) {
  Open("Sign-in and downloads");
  std::set<std::string> accounts;
  // The button's name and the word shown in the state differ for Play Games, so both are listed.
  for (const auto& [button, way] :
       {std::pair{"Facebook", "Facebook"}, {"Google", "Google"}, {"PlayGames", "GPS"}, {"Guest", "Guest"}}) {
    ui.Tap(std::string("Page/") + button);
    if (way == std::string("GPS")) {  // a guest's login, which tells him first that it leads elsewhere
      ui.Tap("Note/Ok");
      ui.Tap("Page/PlayGames");
    }
    EXPECT_TRUE(TickUntil([&] { return ui.TextOf("Page/State") == std::string("Online: ") + way; })) << way;
    // A set keeps equal ids once, so two ways that led to the same account would leave fewer than
    // four.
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
  // Nothing may be left to download after the retry.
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
  // One second in, the video is still running and nothing has been paid out. The 5 energy are
  // there only after 3.5 seconds in all.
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
  // The mark must have moved: the new language has it and English no longer does.
  EXPECT_TRUE(ui.Find("Japanese/Chosen") && !ui.Find("English/Chosen"));
  ui.Back();
  ui.Seconds(0.3f);
  ui.Tap("Page/Away");
  ui.Picture("services_page");
  // The page's button shows the language in its own script, and the choice is also written to the
  // preferences.
  EXPECT_EQ(ui.TextOf("Page/Language"), "日本語");
  EXPECT_EQ(engine::Prefs().Int("language"), 8);
}

}  // namespace
