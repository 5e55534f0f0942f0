/*
 * Drives single widgets by touch on small screens built from JSON, and pins down what they show
 * and whom they tell. A test writes only the content; Screen wraps it, lets a clone run briefly
 * and returns the view from which the widget is fetched. Handlers mostly note what they hear in
 * local variables, which are then compared with the taps made. The last test provokes the driver's
 * own failures.
 */
#include "game/ui/kit/widgets.h"

#include <gtest/gtest-spi.h>

#include "game/data/currency/currency_data.h"
#include "tests/engine/ui/interface_fixture.h"
#include "tests/game/online.h"
#include "tests/game/screen_faults.h"

using namespace game;
using engine::TimeSpan;

namespace {

struct Widgets : engine::InterfaceTest {
  Driver ui{game};

  // As the content of a screen.
  kit::View Screen(const std::string& content) {
    // The content is pasted in as text, so it must be one whole JSON value. The built object is
    // kept in made, and the test works on a clone that has already run for 0.6 seconds.
    const std::string json = R"({"extends": "kit/screen#scene", "content": )" + content + "}";
    made.push_back(game.templates.Build("Screen", game.templates.Resolve(engine::Json::Parse(json))));
    engine::SceneObject& shown = Clone(*made.back());
    ui.Seconds(0.6f);
    return &shown;
  }
};

TEST_F(Widgets, AListMakesFewRowsAndEachActsForItsOwnEntry) {
  kit::List& list =
      Screen(R"({"Mails": {"extends": "kit/list", "row": {"extends": "kit/task"}}})").Get<kit::List>();
  std::vector<int> claimed;
  const auto fill = [&](kit::View row, int index) {
    row.SetText("Name", "Mail " + std::to_string(index));
    // Few rows serve 1000 entries, so a row may be filled again for another one. A handler left
    // from before would push a second index. The index is captured by value because the parameter
    // ends with this call.
    row.OnClick("Claim", {&list, [&, index] { claimed.push_back(index); }});
  };
  list.Show(1000, {&list, fill});
  ui.Tap("Row1/Claim");
  ui.ScrollTo("Mails/Row24");
  ui.Tap("Row24/Claim");
  EXPECT_EQ(claimed, (std::vector{1, 24}));
  EXPECT_LT(list.object->AllBelow<kit::ClaimButton>(true).size(), 14u);

  list.Refresh();
  EXPECT_EQ(ui.TextOf("Row24/Name"), "Mail 24") << "it stays where it was";
  list.Refresh(3);
  EXPECT_TRUE(ui.WaitFor("Row0")) << "a list that shrinks comes back into view";
  list.ShowWaiting();
  EXPECT_TRUE(ui.Find("Offline/LogIn") && !ui.Find("Row0"));
  list.Refresh(0);
  EXPECT_TRUE(ui.Find("Empty") && !ui.Find("Offline"));
}

TEST_F(Widgets, TabsShowTheirPagesUnlessLocked) {
  kit::Tabs& tabs = Screen(R"({
    "Tabs": {"extends": "kit/tabs", "tabs": [{"name": "A", "page": "First"}, {"name": "B", "page": "Second"}]},
    "First": {"Frame": {}}, "Second": {"Frame": {}}})")
                        .Get<kit::Tabs>();
  std::vector<int> told;
  tabs.onChange.Add(&tabs, [&](int index) { told.push_back(index); });
  const engine::LogCapture toasts;
  tabs.SetLock(1, "Reach level 5");
  ui.Tap("B");
  EXPECT_TRUE(toasts.Has("Reach level 5"));
  EXPECT_TRUE(ui.Find("First") && !ui.Find("Second"));
  tabs.SetLock(1, {});
  ui.Tap("B");
  ui.Tap("B");
  // Two taps on B tell once, since choosing the page already shown is no change. The refused tap
  // on the locked tab told nothing either.
  EXPECT_EQ(told, std::vector{1});
  EXPECT_TRUE(ui.Find("Second") && !ui.Find("First"));
}

TEST_F(Widgets, APriceFollowsTheBalanceAndGetsItsColourBack) {
  const kit::View screen = Screen(R"({"Buy": {"extends": "kit/price_button"}})");
  kit::PriceButton& button = screen.Get<kit::PriceButton>();
  const auto look = [&] {
    ui.Seconds(0.1f);
    return std::pair(screen.Get<engine::Image>("Buy").picture.name,
                     ToJson(screen.Get<engine::Label>("Buy").color));
  };
  std::string heard;
  const auto usable = look();
  for (const auto& [item, owned] : {std::pair(RewardItem::Gem, CurrencyDataSystem::Gem()),
                                    {RewardItem::Energy, CurrencyDataSystem::Energy()}}) {
    // With 20 owned the price is 21, so the first tap lacks one. After the change by 1 the balance
    // equals the price, which is enough. The handler spends nothing, so the second tap can buy.
    button.SetPrice(item, owned + 1);  // filled anew, as a list's row is
    screen.OnBuy("Buy", {&button, [&] { heard += "buy "; }}, {&button, [&] { heard += "lacking "; }});
    EXPECT_NE(look(), usable);
    ui.Tap("Buy");
    CurrencyDataSystem::ChangeCurrency(item, 1);
    EXPECT_EQ(look(), usable);
    ui.Tap("Buy");
    // Emptying the record lets the second item start afresh. Handlers left over from the first
    // would add words here.
    EXPECT_EQ(std::exchange(heard, {}), "lacking buy ");
  }
}

TEST_F(Widgets, APlayButtonNamesItsPriceAndSaysWhatForbidsIt) {
  const kit::View screen = Screen(R"({"Play": {"extends": "kit/play_button", "price": 5}})");
  kit::PriceButton& button = screen.Get<kit::PriceButton>();
  int plays = 0;
  button.onBuy.Add(&button, [&] { ++plays; });
  CurrencyDataSystem::ChangeCurrency(RewardItem::Energy, 5);
  EXPECT_EQ(ui.TextOf("Play") + ui.TextOf("Play/Price"), "Play5");
  const engine::LogCapture toasts;
  button.Forbid("Reach level 5");
  ui.Tap("Play");
  EXPECT_TRUE(toasts.Has("Reach level 5") && plays == 0);
  button.Forbid({});
  ui.Tap("Play");
  EXPECT_EQ(plays, 1);
}

TEST_F(Widgets, APriceThatIsTakenOnlyIfOwnedIsZeroForWhoeverOwnsLess) {
  const kit::View screen = Screen(R"({"Play": {"extends": "kit/play_button"}})");
  kit::PriceButton& button = screen.Get<kit::PriceButton>();
  int plays = 0;
  button.onBuy.Add(&button, [&] { ++plays; });
  // With 20 energy this asks for 30, so the price shows as 0 and the tap still buys. After 10 more
  // the full 30 is asked, which is the whole balance.
  button.SetPriceIfOwned(RewardItem::Energy, static_cast<int>(CurrencyDataSystem::Energy()) + 10);
  ui.Tap("Play");
  EXPECT_EQ(ui.TextOf("Play/Price"), "0");
  CurrencyDataSystem::ChangeCurrency(RewardItem::Energy, 10);
  ui.Tap("Play");
  EXPECT_EQ(ui.TextOf("Play/Price"), std::to_string(CurrencyDataSystem::Energy()));
  EXPECT_EQ(plays, 2);
}

TEST_F(Widgets, APriceFollowsWhatTheServerTells) {
  TestServer server;
  server.Join();
  ASSERT_TRUE(GoOnline());
  Driver online(game, Driver::Pace::WithServer);
  kit::PriceButton& button =
      Screen(R"({"Buy": {"extends": "kit/price_button", "price": 700000}})").Get<kit::PriceButton>();
  button.onBuy.Add(&button, [&] { CurrencyDataSystem::ChangeGold(-button.price); });
  // 700001 less one price leaves 1, so the server's count gets there only if exactly one of the
  // two taps buys. The 1 that is left cannot pay again.
  server.Give("gold", 700001);
  online.Tap("Buy");
  online.Tap("Buy");
  EXPECT_TRUE(online.Until([&] { return server.Number("gold") == 1; }, 30));
  EXPECT_FALSE(button.IsUsable());
}

TEST_F(Widgets, AVideoNeedsAnAd) {
  kit::VideoButton& button = Screen(R"({"Watch": {"extends": "kit/video_button"}})").Get<kit::VideoButton>();
  int watched = 0;
  button.onWatch.Add(&button, [&] { ++watched; });
  for (const bool hasVideo : {false, true}) {
    button.hasVideo = [=] { return hasVideo; };
    ui.Tap("Watch");
    EXPECT_EQ(watched, hasVideo);
  }
}

TEST_F(Widgets, ACountdownReadsTheClockAndEndsOnce) {
  kit::Countdown& countdown =
      Screen(R"({"Left": {"extends": "kit/countdown", "caption": {"key": "kit-ends-in"}}})")
          .Get<kit::Countdown>();
  int ends = 0;
  countdown.onEnd.Add(&countdown, [&] { ++ends; });
  // Game time stands still while this token lives, so only the clock can move the countdown.
  const engine::Token pause = engine::Time().scale.Ask(0);
  countdown.For(TimeSpan::Hours(50));
  // The sleeps add up: of 50 hours, 1.5 are left after 48.5, then one minute after 89 more. Three
  // days overshoot the end, and the text stops at zero.
  const std::pair<TimeSpan, const char*> steps[] = {{{}, "Ends in 2d 02h"},
                                                    {TimeSpan::Hours(48.5), "Ends in 01:30:00"},
                                                    {TimeSpan::Minutes(89), "Ends in 01:00"},
                                                    {TimeSpan::Days(3), "Ends in 00:00"}};
  for (const auto& [sleep, text] : steps) {
    EXPECT_EQ(ends, 0);
    ui.PassTime(sleep);
    EXPECT_EQ(ui.TextOf("Left"), text);
  }
  EXPECT_EQ(ends, 1);
}

TEST_F(Widgets, OnlyAChestThatIsReachedAndFullIsClaimed) {
  kit::ChestRow& row = Screen(R"({"Chests": {"extends": "kit/chest_row"}})").Get<kit::ChestRow>();
  std::string heard;
  row.onClaim.Add(&row, [&](int index) { heard += "claim" + std::to_string(index); });
  row.onPeek.Add(&row, [&](int index) { heard += "peek" + std::to_string(index); });
  // The value 20 just meets the second chest's mark, which counts as reached. The first is reached
  // too but flagged true, so it only peeks, like the third, whose mark is still ahead.
  row.Set(20, {{10, true}, {20}, {100}, {200}});
  for (const char* chest : {"Chest0", "Chest1", "Chest2"}) ui.Tap(chest);
  EXPECT_EQ(heard, "peek0claim1peek2");
  row.Set(60, {{10, true}, {20, true}, {100}, {200}});
  ui.Seconds(1);
  // The bar gives each chest an equal stretch whatever its mark: the second lies at 2/4, the third
  // at 3/4. The value 60 is (60 - 20) / (100 - 20) = 0.5 of the way between, hence 0.5 + 0.5 / 4,
  // and not 60 / 200.
  EXPECT_FLOAT_EQ(row.bar->Share(), 0.625f) << "half way between the second chest and the third";
}

// The tools that all screens are tested with must themselves see what is wrong.
TEST_F(Widgets, TheDriverNamesWhatIsInTheWay) {
  const kit::View screen = Screen(R"({
    "Card": {"extends": "ui/card", "content": {"Buy": {"extends": "ui/button"}, "Lock": {"extends": "kit/lock"}}},
    "Box": {"Frame": {}, "Mask": {}, "children": {"Cut": {"extends": "ui/button", "Frame": {"position": [0, -200]}}}},
    "Far": {"Frame": {}, "children": {"Gone": {"extends": "ui/button", "Frame": {"position": [900, 0]}}}},
    "Long": {"Frame": {}, "Label": {"text": "Far too many words for one single line of this screen", "size": 60, "wrap": false}}})");
  EXPECT_TRUE(ui.Sees("Buy"));
  screen.Get<kit::Lock>("Lock").Close("Not yet");
  ui.Seconds(0.1f);
  // The macro passes only if the tap raises exactly one non-fatal failure containing these words,
  // so failing for another reason does not count.
  EXPECT_NONFATAL_FAILURE(ui.Tap("Buy"), "Card/Lock");
  EXPECT_NONFATAL_FAILURE(ui.Tap("Cut"), "clipped by");
  EXPECT_NONFATAL_FAILURE(ui.Tap("Gone"), "off the screen");
  EXPECT_NONFATAL_FAILURE(ui.Tap("Sell"), "not there");
  EXPECT_EQ(ScreenFaults::Of(screen.Find({})).size(), 3u) << "Cut, Gone and Long";
}

}  // namespace
