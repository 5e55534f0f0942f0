// The platform services under the real popups, played on their gallery page.
#include "engine/collision/collisions.h"
#include "game/app/kept.h"
#include "game/devtools/gallery/gallery.h"
#include "game/state/chapter/chapter_currency.h"
#include "tests/game/driver.h"

using namespace game;

TEST(ServicesPage, AVideoBringsEnergyAndTheDialogChangesTheLanguage) {
  engine::Game game;
  game.Add<engine::Screen>();
  game.Add<engine::Collisions>();
  game.Add<engine::Touches>();
  PrepareApp(game);
  game.Load("Gallery");
  Driver ui(game);
  ui.Seconds(1.5f);
  Gallery& gallery = *engine::Objects().FindFirst<Gallery>();
  for (int page = 0; page < 100 && gallery.title->Words() != "Ads, store and reports"; ++page) {
    gallery.Previous();
    ui.Seconds(0.2f);
  }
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
