/*
 * Drives the desktop forms of store, ads, notifications, device and sign-in through a Game, with
 * outcomes scripted by fields such as next and answers. Purchases, ads and sign-ins return at once
 * and their outcome comes during later ticks, so tests call, run the game and then compare.
 * Listeners and routines write lines into the fixture's story; Story hands them over and empties
 * it, which lets a check see only what is new.
 */
#include <gtest/gtest.h>

#include "engine/object/game.h"
#include "engine/platform/ads.h"
#include "engine/platform/device.h"
#include "engine/platform/notifications.h"
#include "engine/platform/sign_in.h"
#include "engine/platform/store.h"

using namespace engine;

namespace {

using Lines = std::vector<std::string>;

struct Phone : testing::Test {
  Game game;
  Lines story;
  Lines Story() { return std::exchange(story, {}); }

  // The product is taken by value because the routine goes on after the caller's text is gone.
  Routine Shop(std::string product) {
    const Answer<Purchase> bought = Store::Get().Buy(product);
    const bool answered = co_await bought;
    story.push_back(answered ? "answer " + NameOf(bought->end) + " " + bought->reason : "no answer");
  }
};

TEST_F(Phone, PurchasesEndInALaterTickEachInItsWay) {
  DesktopStore& store = game.Add<DesktopStore>();
  store.ended.Add(&store, [&](const Purchase& purchase) {
    story.push_back(purchase.product + (purchase.restored ? " restored" : " " + NameOf(purchase.end)));
  });
  game.Keep(Shop("gems"));
  game.Run(40);
  EXPECT_EQ(Story(), (Lines{"gems Failed", "answer Failed the store is closed"}));

  store.Open({{.id = "gems", .price = "$0.99"}, {.id = "no ads", .kept = true}, {.id = "old"}});
  store.unknown = {"old"};
  game.Run(40);
  ASSERT_TRUE(store.IsOpen());
  EXPECT_EQ(store.Find("gems")->price, "$0.99");
  EXPECT_EQ(store.Find("old"), nullptr);
  // The two ends are used up by the first two purchases; the third, with none left, is Paid and
  // has an empty reason.
  store.next = {PurchaseEnd::Cancelled, PurchaseEnd::Failed};
  const struct {
    const char* product;
    Lines told;
  } purchases[] = {
      {"gems", {"gems Cancelled", "answer Cancelled Cancelled"}},
      {"gems", {"gems Failed", "answer Failed Failed"}},
      {"no ads", {"no ads Paid", "answer Paid "}},
      {"old", {"old Failed", "answer Failed not sold here"}},
  };
  for (const auto& purchase : purchases) {
    game.Keep(Shop(purchase.product));
    EXPECT_EQ(Story(), Lines{}) << "never inside the call";
    game.Run(40);
    EXPECT_EQ(Story(), purchase.told);
  }
  const Answer<int> restored = store.Restore();
  game.Run(40);
  EXPECT_EQ(Story(), Lines{"no ads restored"});
  // Only 'no ads' was paid for, and it is marked kept.
  EXPECT_EQ(*restored, 1);
}

TEST_F(Phone, AnswersAreLostWithWhoAwaitsThem) {
  struct Buyer : Component {
    Routine Buy(Phone* phone) {
      const Answer<Purchase> bought = Store::Get().Buy("gems");
      co_await bought;
      phone->story.push_back("told the dead");
    }
  };
  SceneObject& object = MakeObject("buyer");
  Buyer& buyer = object.Add<Buyer>();
  // The component keeps the routine, so destroying it ends the routine at its co_await before the
  // answer comes.
  buyer.Keep(buyer.Buy(this));
  Destroy(object);
  game.Run(40);
  EXPECT_EQ(Story(), Lines{});
  // The fixture's story is destroyed before its game, so a routine resumed by the game's end would
  // write to a list that is gone.
  game.Keep(Shop("gems"));  // still open when the game ends
}

TEST_F(Phone, AdsTellTheirWholeCourse) {
  using Course = DesktopAds::Course;
  DesktopAds& ads = game.Add<DesktopAds>();
  ads.told.Add(&ads, [&](AdKind kind, AdNews news) {
    story.push_back((kind == AdKind::Rewarded ? "" : "between: ") + NameOf(news));
  });
  ads.Open({.userId = "player"});
  game.Run(40);
  const Token pause = Time().scale.Ask(0);  // ads go on while the game stands
  const struct {
    AdKind kind;
    Course course;
    Lines told;
  } cases[] = {
      {AdKind::Rewarded, Course::Watched, {"Loaded", "Shown", "Rewarded", "Closed"}},
      {AdKind::Rewarded, Course::ClosedEarly, {"Loaded", "Shown", "Closed"}},
      {AdKind::Rewarded, Course::Failed, {"Loaded", "ShowFailed"}},
      {AdKind::Rewarded, Course::None, {"LoadFailed", "ShowFailed"}},
      {AdKind::Interstitial, Course::Watched, {"between: Loaded", "between: Shown", "between: Closed"}},
  };
  for (const auto& c : cases) {
    // One course is set for each load. An ad is good for one show: after it was watched, closed
    // early or failed, nothing is loaded, and Show without an ad tells ShowFailed.
    ads.next = {c.course};
    ads.Load(c.kind);
    game.Run(40);
    ads.Show(c.kind, "spin");
    game.Run(150);
    EXPECT_EQ(Story(), c.told);
    EXPECT_FALSE(ads.IsLoaded(c.kind));
  }
}

TEST_F(Phone, NoticesComeWhenDueAndRepeat) {
  DesktopNotifications& notices = game.Add<DesktopNotifications>();
  // A notice on a channel that was not added gets id 0.
  EXPECT_EQ(notices.Schedule({.channel = "none"}), 0);
  notices.AddChannel({.id = "news"});
  const DateTime now = Time().Local();
  const int once = notices.Schedule({.channel = "news", .when = now + TimeSpan::Minutes(15)});
  const int daily = notices.Schedule(
      {.channel = "news", .when = now.Date() + TimeSpan::Days(1), .every = TimeSpan::Days(1)});
  using State = Notifications::State;
  EXPECT_EQ(notices.StateOf(once), State::Scheduled);
  // Only the clock moves here and no tick runs, so StateOf itself has to notice what has come due.
  // Two midnights pass, yet the daily notice adds one entry to shown, which makes 2 with the
  // one-time notice.
  Time().manual->utc = Time().manual->utc + TimeSpan::Days(2);
  EXPECT_EQ(notices.StateOf(once), State::Shown);
  EXPECT_EQ(notices.StateOf(daily), State::Scheduled) << "again tomorrow";
  EXPECT_EQ(notices.shown.Size(), 2);
  notices.CancelShown();
  notices.CancelScheduled();
  EXPECT_EQ(notices.StateOf(daily), State::Unknown);
}

TEST_F(Phone, TheDeviceKeepsItsIdAndTellsOfTheNetwork) {
  DesktopDevice& device = game.Add<DesktopDevice>();
  EXPECT_EQ(device.id.size(), 32u);
  EXPECT_EQ(Prefs().Text("device id"), device.id);
  device.reachChanged.Add(&device, [&](Reach reach) { story.push_back(NameOf(reach)); });
  device.SetReach(Reach::Carrier);
  device.SetReach(Reach::Carrier);
  EXPECT_EQ(Story(), Lines{});
  game.Run(2);
  EXPECT_EQ(Story(), Lines{"Carrier"});
  device.SetClipboard("code");
  EXPECT_EQ(device.Clipboard(), "code");
  EXPECT_TRUE(device.Open("mailto:help@example.com"));
  EXPECT_FALSE(device.Open("file:///etc/passwd"));
}

TEST_F(Phone, SigningInIsRememberedUntilThePlayerLeaves) {
  DesktopSignIn& accounts = game.Add<DesktopSignIn>();
  // Checks that the answer doesn't come inside the call, then runs the game until it has and gives
  // whether the player is signed in.
  const auto after = [&](const Answer<SignedIn>& answer) {
    EXPECT_FALSE(answer.Came());
    game.Run(40);
    return answer->in;
  };
  EXPECT_FALSE(after(accounts.Check("play")));
  EXPECT_TRUE(after(accounts.Ask("play")));
  EXPECT_FALSE(accounts.State("play").token.empty());
  EXPECT_TRUE(after(accounts.Check("play")));
  // Leaving takes effect at once, unlike Ask and Check.
  accounts.Leave("play");
  EXPECT_FALSE(accounts.State("play").in);
  EXPECT_FALSE(after(accounts.Check("play")));
  accounts.answers["play"] = {.reason = "cancelled"};
  EXPECT_FALSE(after(accounts.Ask("play")));
  EXPECT_EQ(accounts.State("play").reason, "cancelled");
}

}  // namespace
