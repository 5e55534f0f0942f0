// The battle pass, the achievements' list and the mailbox, by touch against the stand-in.
#include "game/data/currency/currency_data.h"
#include "game/state/liveops/achievements/achievement_manager.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/popups/canvas_popup.h"
#include "standin/server/messages/liveops/mail.h"
#include "tests/game/after_stage.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/rewards.h"
#include "tests/game/whole_app.h"

namespace game::liveops {
namespace {

struct PassScreens : OnlineTest {
  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    ASSERT_TRUE(Settle());
  }
  static int Gems() { return CurrencyDataSystem::Gem(); }
  // Nothing here waits for the server, only for the popup to move in. A test that depends on a
  // reply has to wait for it itself, with Settle or Until.
  void Open(const char* row) {
    CanvasPopup::instance()->Show(row);
    ui.Seconds(1.2f);
  }
  // Compares whole texts over the labels that exist, wherever they are, so a message with one more
  // word does not count. Messages come a little later than the tap, which is why callers poll this
  // through Until.
  static bool Says(const std::string& text) {
    return std::ranges::any_of(engine::Objects().FindAll<engine::Label>(),
                               [&](engine::Label* label) { return label->Words() == text; });
  }

  Driver ui{*game};
};

TEST_F(PassScreens, ThePassIsOfferedClimbedBoughtAndClaimed) {
  // Nothing below answers a question from the store: after Premium/Buy the test just waits for
  // isPaid.
  static_cast<engine::DesktopStore&>(engine::Store::Get()).asksPlayer = false;
  // 3000 + 3000 + 3000 + 1000 are 10,000 points, which the home shows as Lv.4 below. The next
  // level is therefore still to be bought.
  for (const int points : {3000, 3000, 3000, 1000}) BattlePassManager::IncreaseBpPoint(points, true);
  BeginAfterStage(server, 4);
  ASSERT_TRUE(Settle());
  game->Load("Home");
  ui.Tap("ToFleet");
  ASSERT_TRUE(Settle());
  ui.WaitFor("Safe/BattlePass");
  EXPECT_TRUE(home::HasBadge(home::Entry::BattlePass));
  EXPECT_EQ(ui.TextOf("BattlePass/Level"), "Lv.4");
  ui.Seconds(1);
  Driver::Picture("pass_home");
  ui.Tap("Safe/BattlePass");
  ui.Tap("Info");
  ui.Seconds(0.6f);
  ui.Tap("Help/Close");  // the offer waits for it
  ui.Seconds(1.2f);
  Driver::Picture("pass_offer");
  ui.Back();  // closes the offer, not the pass beneath it
  // The visit is noted although the offer was refused with Back; reading the season's name next
  // shows that the pass itself is still open.
  EXPECT_TRUE(BattlePassManager::Now().firstVisitSeason);
  EXPECT_EQ(ui.TextOf("Head/SeasonName"), "First Light");
  // Rows count from 0, so Row3 is level 4, already reached: only the missing premium pass stands
  // in the way. Row4 is level 5 and fails for want of gems.
  ui.Tap("Row3/Paid");
  EXPECT_TRUE(ui.Until([] { return Says("Get the Battle Pass to unlock the reward"); }));
  ui.Tap("Row4/BuyLevel");
  EXPECT_TRUE(ui.Until([] { return Says("Not enough Gems!!"); }));
  ui.Seconds(2);
  Driver::Picture("pass_free");

  // The level costs 200, so 250 leave 50. Row4/Free then pays 20, which makes 70, and the second
  // tap on it must add nothing.
  server.Give("crystal", 250);
  ui.Tap("Row4/BuyLevel");
  ui.Tap("Yes");
  ASSERT_TRUE(Settle());
  EXPECT_EQ(Gems(), 50);
  EXPECT_EQ(ui.TextOf("Head/Level"), "5");
  ui.Tap("Row4/Free");
  TakeReward(ui);
  ui.Tap("Row4/Free");
  EXPECT_EQ(Gems(), 70);

  // The purchase needs an initialized store, which is not covered by the settling of the server's
  // requests.
  ASSERT_TRUE(TickUntil(&shop::Purchases::IsInitialized));
  ui.Tap("Activate");
  ui.Tap("Premium/Buy");
  ASSERT_TRUE(TickUntil([] { return BattlePassManager::Now().isPaid; }));
  ASSERT_TRUE(Settle());
  // Buying the premium pass brings 300 gems at once: 70 + 300 = 370. The item of Row4/Paid still
  // has to be claimed by itself.
  EXPECT_EQ(Gems(), 370);
  const size_t items = ships::InventoryRuntimeManager::GetAllItems().size();
  ui.Tap("Row4/Paid");
  TakeReward(ui);
  EXPECT_EQ(ships::InventoryRuntimeManager::GetAllItems().size(), items + 1);

  ui.Tap("Info");
  ui.Seconds(0.6f);
  Driver::Picture("pass_info");
  ui.Tap("Help/Close");
  ui.ScrollTo("Row5/BuyLevel");
  ui.Tap("Row5/BuyLevel");
  // The question about level 6 stays open while the season turns. Yes then has to act on season 2,
  // so the level is expected to be 1 and not 6.
  PassTime(engine::TimeSpan::Days(30));
  ASSERT_TRUE(ui.Until([] { return BattlePassManager::Now().season == 2; }));
  ui.Tap("Yes");
  ASSERT_TRUE(Settle());
  EXPECT_EQ(BattlePassManager::Now().level, 1) << "bought instead of the old season's sixth";
  ui.Tap("No");

  // Each hint jumps to a distant row: Row9, Row19 and Row34 are levels 10, 20 and 35, as rows
  // count from 0.
  for (const auto& [hint, row] : {std::pair{"Hint0", "Row9"}, {"Hint1", "Row19"}, {"Hint2", "Row34"}}) {
    ui.Tap(hint);
    ui.Seconds(0.4f);
    ui.WaitFor(row + std::string("/Paid"));
  }
  Driver::Picture("pass_end");
}

TEST_F(PassScreens, APremiumPassThatBeganWithTheSeasonIsNotOfferedAgain) {
  // Has to come before the pass is first opened, since that visit is the one that would bring the
  // offer.
  BattlePassManager::ActiveBattlePass();
  Open("ShowBattlePass");
  // Without this wait the check below could pass simply because the visit had not been handled
  // yet.
  ASSERT_TRUE(ui.Until([] { return BattlePassManager::Now().firstVisitSeason; }));
  ui.Seconds(1);
  EXPECT_FALSE(Driver::Sees("Premium/Buy"));
}

// A run that is left has no end, which would store them.
TEST_F(PassScreens, KillsOfARunStillCountAfterTheHomeHasReadTheAchievements) {
  constexpr int kAliens = 6;
  GameManager::Instance()->modePlay = GamePlayMode::Chapter;
  // Raises the kills alone, with no report of a finished stage, so at this point only the client
  // can know of them.
  for (int kill = 0; kill < 5; ++kill) deeds::Raise(deeds::EnemyKilled{});
  BeginAfterStage(server, 4);
  game->Load("Home");
  ui.Tap("ToFleet");
  ui.Seconds(1);
  ASSERT_TRUE(Settle());
  // Proves that the home really asked for the achievements. Otherwise the 5 below could be a value
  // that no reply had ever touched.
  EXPECT_FALSE(server.Heard(protocol::ReadAchievement::kCode).empty());
  EXPECT_EQ(AchievementManager::GetAchievementPassValue(kAliens), 5);
}

TEST_F(PassScreens, AClaimableAchievementComesFirstAndPays) {
  // Sets achievement 17 to 7, enough for its first goal. Claiming does not use the progress up:
  // the bar goes on at 7/25, and the same row then refuses a second claim.
  AchievementManager::ChangeAchievementPassValue(17, 7, true);
  ASSERT_TRUE(Settle());
  Open("ShowDailyQuestPopUp");
  ui.Tap("Tabs/Achievements");
  ui.Seconds(0.8f);
  Driver::Picture("achievements");
  const int before = Gems();
  ui.Tap("Row0/Claim");
  TakeReward(ui);
  EXPECT_EQ(Gems() - before, 10);
  EXPECT_EQ(ui.TextOf("Row0/Bar"), "7/25");
  ui.Tap("Row0/NotYet");
  EXPECT_TRUE(ui.Until([] { return Says("Not claimable yet!"); }));
}

TEST_F(PassScreens, AchievementsThatAreReadLateComeByThemselves) {
  AchievementManager::ChangeAchievementPassValue(17, 7, true);
  ASSERT_TRUE(Settle());
  Restart();
  StartWholeApp(*game);
  // Holds back only the answer to ReadAchievement, for 4 seconds. The login is not slowed, so the
  // page can be opened while its values are still unknown.
  server.Guide([](const std::string& code) {
    return standin::Passage{.seconds = code == protocol::ReadAchievement::kCode ? 4.f : 0.f};
  });
  // The comma runs Again on each tick but hands back IsOnline, so the login is tried until it
  // succeeds.
  ASSERT_TRUE(TickUntil([] { return Login::Get().Again(), Login::Get().IsOnline(); }));
  Open("ShowDailyQuestPopUp");
  ui.Tap("Tabs/Achievements");
  ui.Seconds(0.8f);
  Driver::Picture("achievements_awaited");
  EXPECT_FALSE(Driver::Sees("Row0/NotYet")) << "nobody knows yet what he has reached";
  ASSERT_TRUE(TickUntil(&AchievementManager::ReadyToGetData));
  EXPECT_TRUE(ui.WaitFor("Row0/Claim"));
  ui.Seconds(1);
  Driver::Picture("achievements_late");
}

TEST_F(PassScreens, AnAchievementThatIsPaidAfterItsPageWasClosedIsLeftToTheNextMenu) {
  AchievementManager::ChangeAchievementPassValue(17, 7, true);
  ASSERT_TRUE(Settle());
  Open("ShowDailyQuestPopUp");
  ui.Tap("Tabs/Achievements");
  ui.Seconds(0.8f);
  // The reply takes 6 seconds and the page is closed after 3, so the payment finds no page to show
  // it. The delay has to be set before the claim is tapped.
  server.Behave({.seconds = 6});
  ui.Tap("Row0/Claim");
  ui.Seconds(3);  // the waiting overlay is gone
  ui.Back();
  ui.Seconds(1);
  server.Behave({});
  ASSERT_TRUE(Settle());
  ui.Seconds(1);
  EXPECT_TRUE(BackSystem::Instance()->isBackSystemFree()) << "a battle may have begun";
  // The reward was kept instead of shown: exactly one entry waits among the arrivals. TakeAll also
  // empties them, so it can be asked only once.
  EXPECT_EQ(rewards::Arrivals::TakeAll().counted.size(), 1u);
}

TEST_F(PassScreens, MailsAreReadClaimedAndDeletedButGiftsStay) {
  server.AsPlayer([](standin::Context& c) {
    standin::SendMail(c, {.t = "Trap", .m = "Open it", .l = "file:///etc/passwd"});
    standin::SendMail(c, {.t = "News\nFrom the front", .m = "Read on", .l = "https://example.org/news"});
    standin::SendMail(c, {.t = "Bonus", .m = "For you", .g = {{"Gem", 7}}});
  });
  ASSERT_TRUE(Await(Ask(protocol::Get100Mail{})));
  EXPECT_TRUE(home::HasBadge(home::Entry::Mail));
  const int before = Gems();
  Open("ShowMailPopUp");
  // The newest mail is on top: Row0 is Bonus, Row1 News, Row2 Trap and Row3 the welcome mail that
  // was there before. Both links are tapped, but only the web address may reach the device.
  for (const std::string row : {"Row1", "Row2"}) {
    ui.Tap(row);
    ui.Tap(row + "/Go");
    ui.Tap(row + "/Ok");
    ui.Seconds(0.4f);
  }
  Driver::Picture("mail_list");
  EXPECT_EQ(static_cast<engine::DesktopDevice&>(engine::Device::Get()).opened,
            std::vector<std::string>{"https://example.org/news"});

  ui.Tap("Row3");
  ui.Seconds(0.6f);
  Driver::Picture("mail_open");
  EXPECT_EQ(ui.TextOf("Row3/Subject"), "Welcome aboard, pilot!");
  ui.Tap("Row3/Claim");
  TakeReward(ui);
  ui.Tap("Row3/Ok");
  EXPECT_EQ(Gems() - before, 50);

  ui.Tap("DeleteAll");
  ASSERT_TRUE(Settle());
  // The three mails that were read or claimed are gone. Bonus still holds its gift, so it stays
  // and moves to Row0.
  ASSERT_EQ(server.Kept<standin::Mailbox>().mails.size(), 1u);
  EXPECT_EQ(ui.TextOf("Row0/Header"), "Bonus");
  ui.Tap("ClaimAll");
  // The welcome mail paid 50 and Bonus adds 7, hence 57. With its gift taken, the next DeleteAll
  // removes this mail too.
  EXPECT_EQ(Gems() - before, 57);
  EXPECT_FALSE(home::HasBadge(home::Entry::Mail));
  EXPECT_FALSE(ui.Sees("ClaimAll"));
  ui.Tap("DeleteAll");
  ui.WaitFor("Area/Empty");
}

TEST_F(PassScreens, AMailThatNewerOnesPushOutOfTheListIsNotDeletedWithTheOthers) {
  const auto giftsCome = [&](int count) {
    server.AsPlayer([&](standin::Context& c) {
      for (int i = 0; i < count; ++i) standin::SendMail(c, {.t = "Bonus", .m = "For you", .g = {{"Gem", 7}}});
    });
    // A failed ASSERT in a lambda leaves only the lambda; the test itself would go on.
    ASSERT_TRUE(Await(Ask(protocol::Get100Mail{})));
  };
  giftsCome(100);
  Open("ShowMailPopUp");
  // The 1 counts the mail sent on the next line. The open list does not match the mailbox any
  // more, and DeleteAll must not take a mail for deleted because it is no longer listed.
  const size_t mails = server.Kept<standin::Mailbox>().mails.size() + 1;
  giftsCome(1);
  ui.Tap("DeleteAll");
  ASSERT_TRUE(Settle());
  EXPECT_EQ(server.Kept<standin::Mailbox>().mails.size(), mails);
}

TEST_F(PassScreens, AMailWithAnUnknownGiftSaysThatTheGameNeedsAnUpdate) {
  server.AsPlayer([](standin::Context& c) {
    // Empties the mailbox first, so that the new mail is certain to be Row0 and ClaimAll has no
    // other gift to pay.
    c.Kept<standin::Mailbox>().mails.clear();
    standin::SendMail(c, {.t = "Moons\nFor you", .m = "Land well", .g = {{"Gem", 5}, {"Moon", 1}}});
  });
  ASSERT_TRUE(Await(Ask(protocol::Get100Mail{})));
  const int before = Gems();
  const auto isSaid = [] { return Says("Update the game to claim this gift"); };
  Open("ShowMailPopUp");
  ui.Tap("ClaimAll");
  EXPECT_TRUE(ui.Until(isSaid));
  // The first message has to vanish, or the check after Row0/Claim would be met by the old one.
  ui.Seconds(3);
  EXPECT_FALSE(isSaid());
  ui.Tap("Row0");
  ui.Seconds(0.6f);
  ui.Tap("Row0/Claim");
  EXPECT_TRUE(ui.Until(isSaid));
  Driver::Picture("mail_unknown_gift");
  EXPECT_TRUE(ui.Sees("ClaimAll"));
  // Even the 5 gems, a gift the game does know, are not paid: the mail is claimed whole or stays
  // claimable.
  EXPECT_EQ(Gems(), before);
}

}  // namespace
}  // namespace game::liveops
