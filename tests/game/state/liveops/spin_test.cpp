// The wheels' rules: draws, payments, cooldowns, the day's rewards and the offer after a stage.
#include "engine/object/template.h"
#include "game/app/home_setup.h"
#include "game/app/new_day.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/state/liveops/spin/end_game_spin.h"
#include "game/state/liveops/spin/lucky_spin.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/arrivals.h"
#include "standin/server/messages/home.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"

namespace game::liveops {
namespace {

// The tests spin the wheels in the game and then look at three places: the spin managers, the
// numbers the server keeps and the prizes waiting in Arrivals. SetUp also creates the object that
// handles a new day, and it does so before the login. A test that restarts the game and still
// needs this handling calls SetUp again.
struct Spins : OnlineTest {
  using enum SpinType;
  using Payment = LuckySpin::Payment;
  using Refusal = LuckySpin::Refusal;

  void SetUp() override {
    engine::MakeObject("days").Add<UpdateDailyData>();
    Clone(*engine::TemplateRef("app/features/passes"));
    ASSERT_TRUE(GoOnline() && Settle());
  }
  void Pass(int seconds) { PassTime(engine::TimeSpan::Seconds(seconds)); }
};

// Draws run from 0 to 100 with both ends valid, and slots do not follow the draw's order: 0 falls
// to slot 13. On the normal wheel 89.67 still belongs to slot 4 and 89.68 to slot 3.
TEST_F(Spins, ADrawOnABorderBelongsToTheRightSlot) {
  for (const auto& [draw, slot] : {std::pair{0.f, 13}, {2.41f, 0}, {89.67f, 4}, {89.68f, 3}, {100.f, 3}})
    EXPECT_EQ(LuckySpin::SlotOfDraw(SpinNormal, draw), slot) << draw;
  EXPECT_EQ(LuckySpin::SlotOfDraw(SpinMyth, 2.18f), 12);
  for (const auto& [draw, slot] : {std::pair{0.f, 13}, {9.4f, 0}, {9.41f, 1}, {92.4f, 12}, {100.f, 13}})
    EXPECT_EQ(EndGameSpin::SlotOfDraw(SpinEndGameType::Normal, draw), slot) << draw;
  // The same draw of 9.5 lands in different slots, as the kinds of wheel have borders of their
  // own.
  EXPECT_EQ(EndGameSpin::SlotOfDraw(SpinEndGameType::Stone, 9.5f), 0);
  EXPECT_EQ(EndGameSpin::SlotOfDraw(SpinEndGameType::Equipment, 9.5f), 13);
  EXPECT_THROW(EndGameSpin::Gifts(static_cast<SpinEndGameType>(3)), std::invalid_argument);
}

TEST_F(Spins, TicketsSpinUpToTheDaysReward) {
  using enum SpinManager::ProgressStatus;
  EXPECT_EQ(LuckySpin::WhyNot(SpinNormal, Payment::Ticket), Refusal::NoTicket);
  CurrencyDataSystem::ChangeCurrency(RewardItem::SpinTicket, 3);
  EXPECT_EQ(LuckySpin::Spin(SpinNormal, Payment::Ticket)->slots, std::vector{4});
  EXPECT_EQ(LuckySpin::Spin(SpinNormal, Payment::Ticket)->slots, std::vector{0});
  // The first spin, on slot 4, paid no gems, so the balance is the gift of slot 0 alone.
  EXPECT_EQ(CurrencyDataSystem::Gem(), LuckySpin::Gifts(SpinNormal)[0].amount);
  EXPECT_EQ(SpinManager::GetRewardProgressStatus(SpinNormal, 0), NotReached);
  LuckySpin::Spin(SpinNormal, Payment::Ticket);
  // The first reward opens at the third spin.
  EXPECT_EQ(SpinManager::GetRewardProgressStatus(SpinNormal, 0), Claimable);
  // Marking the reward a second time must leave the same state as marking it once.
  for (int twice = 0; twice < 2; ++twice) SpinManager::MarkProgressClaimed(SpinNormal, 0);
  SpinManager::ChangeSpinEndGameRemain(-1);
  ASSERT_TRUE(Settle());
  for (const auto& [key, value] : {std::pair{"SpinTicket", 0}, {"SPON", 3}, {"NSRS1", 2}, {"SEGC", 9}})
    EXPECT_EQ(server.Number(key), value) << key;
  SpinManager::ResetSpin();
  // After the reset the first spin lands on slot 4 again, like the first one above.
  EXPECT_EQ(LuckySpin::Spin(SpinNormal, Payment::None)->slots, std::vector{4});
}

// The day turns in three situations, and in all of them the counts start anew and the reached
// reward is paid out. From the second pass on, the spin made at the end of the pass before is
// still counted, so four are made and not three.
TEST_F(Spins, ADayBeginsItsCountsAnewAndPaysWhatWasReached) {
  const std::pair<const char*, std::function<void()>> midnights[] = {
      {"while the last spin is still being told", [] {}},
      {"offline", &GoOffline},
      {"while the game is closed", [this] { ASSERT_TRUE(Settle()), Restart(), SetUp(); }}};
  for (const auto& [midnight, live] : midnights) {
    SCOPED_TRACE(midnight);
    for (int spin = 0; spin < 3; ++spin) LuckySpin::Spin(SpinNormal, Payment::None);
    SpinManager::ChangeSpinEndGameRemain(-1);
    // Clears the spins' own prizes, so that what arrives later can only be the unopened chest.
    rewards::Arrivals::TakeAll();
    PassTime(engine::TimeSpan::Days(1));
    live();
    ASSERT_TRUE(TickUntil([] { return SpinManager::SpinTimesInOneDay(SpinNormal) == 0; }));
    EXPECT_EQ(rewards::Arrivals::TakeAll().counted,
              rewards::Rewards{SpinManager::ProgressReward(SpinNormal, 0)})
        << "the chest that was reached and not opened";
    // This spin belongs to the new day. After the restart it must be the only one counted, with
    // none of yesterday's returning.
    LuckySpin::Spin(SpinNormal, Payment::None);
    ASSERT_TRUE(GoOnline() && Settle());
    Restart();
    SetUp();
    for (const auto& [key, value] : {std::pair{"SPON", 1}, {"NSRS1", 0}, {"SEGC", 10}})
      EXPECT_EQ(DataManager::GetDataInt(key), value) << key;
  }
}

TEST_F(Spins, MidnightDoesNotWaitForALineThatLogsInAgain) {
  LuckySpin::Spin(SpinNormal, Payment::None);
  ASSERT_TRUE(Settle());
  // Slow answers keep the login busy while midnight passes.
  server.Behave({.seconds = 3});
  const NetworkTrouble expected;
  server.Cut();
  ASSERT_TRUE(TickUntil([] { return Login::Get().Busy(); }));
  PassTime(engine::TimeSpan::Days(1));
  // Gives the new day time to begin while the login is still busy, which the next line makes sure
  // of.
  for (int tick = 0; tick < 70; ++tick) engine::App().Tick();
  ASSERT_TRUE(Login::Get().Busy());
  LuckySpin::Spin(SpinNormal, Payment::None);
  server.Behave({});
  ASSERT_TRUE(GoOnline() && Settle());
  // Had the day waited for the login, yesterday's spin would be counted too and the number would
  // be 2.
  EXPECT_EQ(server.Number("SPON"), 1);
}

TEST_F(Spins, CooldownsHoldTheFreeSpinAndTheBadge) {
  // Empty until the first notice, so comparing with false proves that one was sent.
  std::optional<bool> notice;
  SpinManager::SetNotiAllSpin().Add(&server, [&](bool on) { notice = on; });
  ASSERT_TRUE(LuckySpin::Spin(SpinNormal, Payment::Free));
  EXPECT_FALSE(LuckySpin::Spin(SpinNormal, Payment::Free));
  EXPECT_EQ(notice, false);
  for (const SpinType wheel : {SpinNormal, SpinMyth}) SpinManager::StampVideoSpin(wheel);
  // Works out the notice anew before the badge is read, since passing time alone need not have
  // updated it.
  const auto hasBadge = [] { return SpinManager::SetNotiSpin(), home::HasBadge(home::Entry::Spin); };
  Pass(890);
  EXPECT_FALSE(hasBadge());
  // At 890 seconds both video spins and the free one are still held; at 900 the normal wheel's
  // video spin is back and brings the badge.
  Pass(10);
  EXPECT_TRUE(hasBadge());
  EXPECT_NEAR(SpinManager::CdAdMysticBtn(), 900, 1);
  // 900 of 3600 seconds have passed.
  EXPECT_NEAR(SpinManager::Cd(), 2700, 1);
  Pass(2700);
  EXPECT_TRUE(TickUntil([&] { return notice == true; }));
  EXPECT_EQ(LuckySpin::WhyNot(SpinNormal, Payment::Free), std::nullopt);
  GoOffline();
  // The cooldown is over, so the missing connection is the only reason left.
  EXPECT_EQ(LuckySpin::WhyNot(SpinNormal, Payment::Free), Refusal::Offline);
}

TEST_F(Spins, TheFreeSpinReturnsSoonerFromVipTwo) {
  for (const auto& [vip, cooldown] : {std::pair{1, 3600}, {2, 2700}}) {
    server.AsPlayer([vip](standin::Context& c) { c.Kept<standin::Vip>().data.vip = vip; });
    // The game learns the changed VIP level from the server at the login.
    Restart();
    ASSERT_TRUE(GoOnline());
    SpinManager::StampFreeSpin();
    EXPECT_NEAR(SpinManager::Cd(), cooldown, 1);
  }
}

TEST_F(Spins, TheTutorialsEndSetsUpTheDaysCounts) {
  server.Give("SPOM", 4);
  server.Give("SEGC", 2);
  BrinHomeSetup::SetupByTut();
  ASSERT_TRUE(Settle());
  EXPECT_EQ(server.Number("SPOM"), 0);
  EXPECT_EQ(server.Number("SEGC"), 10);
}

TEST_F(Spins, TenMythicSpinsAreGrantedAtOnceAndEndTheDay) {
  // One gem short of the price: 1000 gems leave 720 after the purchase, so ten spins cost 280.
  server.Give("crystal", 279);
  EXPECT_EQ(LuckySpin::WhyNot(SpinMyth, Payment::TenForGems), Refusal::NoGems);
  server.Give("crystal", 1000);
  // Ten more spins after these 5 would exceed the day's limit, so the whole bundle is refused.
  server.Give("SPOM", 5);
  EXPECT_EQ(LuckySpin::WhyNot(SpinMyth, Payment::TenForGems), Refusal::NoSpinsLeft);
  server.Give("SPOM", 0);
  const auto result = LuckySpin::Spin(SpinMyth, Payment::TenForGems);
  ASSERT_TRUE(Settle());
  // Starts from what remains after paying; gems won are added to it.
  int gems = 720, gold = 0, pieces = 0;
  for (const auto& [kind, amount] : result->prizes) {
    if (kind == RewardItem::Gem) gems += amount;
    if (kind == RewardItem::Gold) gold += amount;
    pieces += rewards::CheckIsEquipment(kind);
  }
  EXPECT_EQ(server.Number("crystal"), gems);
  EXPECT_EQ(server.Number("gold"), gold);
  EXPECT_EQ(std::ssize(rewards::Arrivals::TakeAll().items), pieces);
  EXPECT_EQ(SpinManager::GetRewardProgressStatus(SpinMyth, 2), SpinManager::ProgressStatus::Claimable);
  EXPECT_EQ(LuckySpin::WhyNot(SpinMyth, Payment::Gems), Refusal::NoSpinsLeft);
}

TEST_F(Spins, APrizeWhoseWheelIsStillTurningWhenTheGameIsKilledIsShownLater) {
  // Enough tickets for the loop below, which spins until a prize is still on its way when the spin
  // returns.
  server.Give("MST", 100);
  while (LuckySpin::Spin(SpinMyth, Payment::Ticket)->came.Ended()) continue;
  ASSERT_TRUE(Settle());
  Kill();
  ASSERT_TRUE(GoOnline() && Settle());
  // That one prize was kept, and the earlier ones do not appear again.
  EXPECT_EQ(rewards::Arrivals::TakeAll().items.size(), 1u);
}

// The second argument is the draw, and a win accepts higher ones than a loss: 30 fails after a
// lost stage while 55 passes after a won one.
TEST_F(Spins, NoTwoStagesInARowGetASpin) {
  const progress::StageResult lost{.level = 10};
  EXPECT_FALSE(EndGameSpin::Offers(lost, 30));
  EXPECT_TRUE(EndGameSpin::Offers(lost, 10));
  EXPECT_FALSE(EndGameSpin::Offers({.level = 4}, 10));  // nor does it end the rest
  // A draw that passed before is refused, because the last stage that counted had a spin.
  EXPECT_FALSE(EndGameSpin::Offers(lost, 10));
  EXPECT_TRUE(EndGameSpin::Offers({.level = 10, .won = true}, 55));
  server.Give("SEGC", 0);
  // The first refusal could still be the rest after the spin above; the second can only come from
  // the used-up count.
  for (int twice = 0; twice < 2; ++twice) EXPECT_FALSE(EndGameSpin::Offers(lost, 10));
}

}  // namespace
}  // namespace game::liveops
