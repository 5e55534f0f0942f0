// A phone whose date was wrong, and one that travels.
#include "engine/file/preferences.h"
#include "game/app/menu_hub.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/missions/mission_manager.h"
#include "game/state/chapter/shop/crates.h"
#include "game/state/liveops/daily/daily_gift_manager.h"
#include "game/state/liveops/daily/day_manager.h"
#include "game/state/liveops/quests/daily_quest_manager.h"
#include "game/state/liveops/spin/spin_manager.h"
#include "game/state/progress/campaign/preparation.h"
#include "game/state/progress/campaign/sweep.h"
#include "game/state/progress/energy/restore_energy.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/ships/durability.h"
#include "game/state/shop/daily_store/daily_shop_manager.h"
#include "game/state/shop/energy/energy_refill.h"
#include "game/state/shop/free/daily_video_manager.h"
#include "game/state/shop/free/offline_reward.h"
#include "game/state/shop/mystic/mystic_shop_manager.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game {
namespace {

using engine::TimeSpan;
using shop::ShopID;

struct Clocks : OnlineTest {
  void SetUp() override { Open(); }
  void Open() {
    StartWholeApp(*game);
    Login::Get().PlayOffline();
    game->Run(60);
  }
  // The phone is off meanwhile.
  void LaunchAfter(TimeSpan span, double zone = 0) {
    // Time and zone change before Restart(), so the next start already sees the new ones. `zone`
    // replaces the earlier offset and is not added to it: a call without it puts the phone back at
    // 0. A negative span sets the date back.
    game->Run(60);
    PassTime(span - TimeSpan::Minutes(1));
    game->clock.manual->zone = TimeSpan::Hours(zone);
    Restart();
    Open();
  }
};

TEST_F(Clocks, AWrongDateAtOneLaunchLocksNothing) {
  using namespace liveops;
  // Static, so that the lambdas of the table can use it without a capture; only those convert to
  // plain function pointers. It looks the shop up at each call, so no pointer is kept across the
  // relaunches.
  static const auto mystic = [] { return &shop::MysticShopManager::Instance()->mysticShop; };
  // `use` starts a wait and `waits` tells whether it is still on. `waits` is also checked right
  // after `use`, since a `use` without effect would let the later check pass for nothing.
  const struct {
    const char* name;
    void (*use)();
    bool (*waits)();
  } pauses[] = {
      {"rare crate",
       [] { chapter::ChapterShopManager::Instance()->chapterShopData.AddTimeForSuppleCrate(0); },
       [] { return chapter::Crates::SecondsToNextWatch(0) > 0; }},
      {"mythical crate",
       [] { chapter::ChapterShopManager::Instance()->chapterShopData.AddTimeForSuppleCrate(1); },
       [] { return chapter::Crates::SecondsToNextWatch(1) > 0; }},
      {"energy", [] { shop::EnergyRefill::GrantForVideo(); },
       [] { return shop::EnergyRefill::SecondsToVideo() > 0; }},
      {"spin", &SpinManager::StampFreeSpin, [] { return SpinManager::Cd() > 0; }},
      {"daily video", [] { shop::DailyVideoManager::Instance()->AddVideoWatched(0); },
       [] { return shop::DailyVideoManager::Instance()->GetSecondsRemain(0) > 0; }},
      {"weekly video", [] { mystic()->Buy(ShopID::nweeklysale0), mystic()->Save(); },
       [] { return !mystic()->IsVideoAvail(ShopID::nweeklysale0); }},
      {"weekly sale", [] { mystic()->Buy(ShopID::nweeklysale1), mystic()->Save(); },
       [] { return mystic()->IsObtained(ShopID::nweeklysale1); }},
      {"ship",
       [] {
         ships::ShipDamageManager::SetShipDamaged(ShipIndex(0), 10);
         ships::ShipDamageManager::SetLastStartDamagedDateTime(ShipIndex(0), true);
       },
       [] { return ships::ShipDamageManager::GetShipDamaged(ShipIndex(0)) > 0; }},
  };
  const int days = DayManager::DayCount();
  LaunchAfter(TimeSpan::Days(365));
  for (const auto& pause : pauses) {
    pause.use();
    EXPECT_TRUE(pause.waits()) << pause.name;
  }
  // 365 days ahead and 364 back leave the phone one day after its start. The stamps made above now
  // lie about a year in the future, and a wait reckoned from them as they stand would last that
  // long.
  LaunchAfter(TimeSpan::Days(-364));
  for (const auto& pause : pauses) EXPECT_FALSE(pause.waits()) << pause.name;
  LaunchAfter(TimeSpan::Days(1));
  EXPECT_EQ(DayManager::DayCount(), days + 2) << "the wrong day, and the one after the true date came back";
}

TEST_F(Clocks, AnAbsenceUnderAWrongDateHidesNoLaterOne) {
  using shop::OfflineReward;
  LaunchAfter(TimeSpan::Days(365));
  OfflineReward::SaveTime();
  LaunchAfter(TimeSpan::Hours(10));
  EXPECT_EQ(OfflineReward::MinutesOnOffer(), 600);
  LaunchAfter(TimeSpan::Days(-365));
  EXPECT_EQ(OfflineReward::MinutesOnOffer(), 0);
  // This has to move the stamp back to the true date. If the later one were kept, the next ten
  // hours would still end long before it and offer 0 instead of 600.
  VelmOther::Instance()->SaveTime();  // as the game does each minute
  LaunchAfter(TimeSpan::Hours(10));
  EXPECT_EQ(OfflineReward::MinutesOnOffer(), 600);
}

TEST_F(Clocks, EnergyComesBackDuringAFlight) {
  // Each launch lands in another zone, so a stamp taken as local time would be off by hours: from
  // 9 to -8 the local clock goes back 17. Both energies gain 12 in 62 minutes, one for each full
  // five: 50 becomes 62, and 0 becomes 12.
  for (const double zone : {9., -8., 5.5, 13., -3.5}) {
    CurrencyDataSystem::SetEnergy(50);
    chapter::ChapterCurrency::Change(chapter::CurrencyType::Energy,
                                     -chapter::ChapterCurrency::Get(chapter::CurrencyType::Energy));
    LaunchAfter(TimeSpan::Minutes(62), zone);
    progress::RestoreEnergy::Instance()->CatchUp();
    EXPECT_EQ(CurrencyDataSystem::Energy(), 62) << zone;
    EXPECT_EQ(chapter::ChapterCurrency::Get(chapter::CurrencyType::Energy), 12) << zone;
  }
}

TEST_F(Clocks, AWrongDateThatIsSetRightHasEndedNoDayOfTheAccount) {
  ASSERT_TRUE(GoOnline() && Settle());
  shop::MysticShopManager::Instance()->GrantPurchase(ShopID::neventpack1);
  ASSERT_TRUE(Settle());
  const auto reached = [] {
    return shop::MysticShopManager::Instance()->mysticShop.mysticShopLine.claimedAvail.size();
  };
  for (const int ahead : {180, -180, 1}) {
    // The app is closed before the date changes and opened after the line is cut, so it starts
    // with only the phone's own date to go by. A date before the grant hides the milestone just as
    // a later one does.
    Restart();
    SetAhead(TimeSpan::Days(ahead));
    GoOffline();
    Open();
    EXPECT_EQ(reached(), 0u) << ahead;
    SetAhead({});
    ASSERT_TRUE(GoOnline() && Settle());
    EXPECT_EQ(reached(), 1u) << ahead;
  }
}

TEST_F(Clocks, AClaimThatTheServerHasNotHeardCountsForItsDayAfterAFlight) {
  using namespace liveops;
  const auto logIn = [] { return GoOnline() && (DailyQuestManager::Read(), Settle()); };
  const auto claimed = [] {
    const bool isQuest =
        DailyQuestManager::Get().GetQuestStatus(DailyQuest::Daily)[0] == ClaimTrack::Status::Claimed;
    return std::pair(DailyGiftManager::Get().isReceived, isQuest);
  };
  // Both claims are made at 18:00, when the local date is a day behind the one met in the east. If
  // the server was told of the eastern day, that day is still the account's, and at 4:00 the
  // claims stand. If not, they belong to the day before, and 4:00 is in a new one. The three
  // flights take 4 + 10 + 10 = 24 hours, so the second round starts at the same hour.
  for (const bool isDayToldInTheEast : {false, true}) {
    SCOPED_TRACE(isDayToldInTheEast);
    LaunchAfter(TimeSpan::Hours(4), 9);  // 1:00
    if (isDayToldInTheEast) ASSERT_TRUE(logIn());
    LaunchAfter(TimeSpan::Hours(10), -8);  // 18:00 on the day before
    ASSERT_TRUE(logIn());
    EXPECT_EQ(claimed(), std::pair(false, false));
    DailyGiftManager::Get().MarkAsReceived();
    DailyQuestManager::Get().ClaimQuest(0, DailyQuest::Daily);
    // No Settle() comes between the claims and this, so they are still unheard when the line goes.
    GoOffline();
    LaunchAfter(TimeSpan::Hours(10), -8);  // 4:00
    ASSERT_TRUE(logIn());
    EXPECT_EQ(claimed(), std::pair(isDayToldInTheEast, isDayToldInTheEast));
  }
}

TEST_F(Clocks, CountdownsRunToTheEndOfALongDay) {
  LaunchAfter(TimeSpan::Hours(4), 9);  // 1:00
  ASSERT_TRUE(GoOnline() && Settle());
  LaunchAfter(TimeSpan::Hours(10), -8);  // 18:00 on the day before
  ASSERT_TRUE(GoOnline() && Settle());
  // The account's day is the one begun in the east. At 18:00 on the day before, 6 hours are left
  // to midnight and 24 more belong to that day: 30. Rounding takes up the little time that has run
  // meanwhile.
  const TimeSpan ofStore = shop::DailyShopManager::GetTargetTime() - TimeFromToGoogle::Instance()->Now();
  EXPECT_EQ(std::lround(ofStore.TotalHours()), 30);
  // Each dialog writes the time in its own way, so only a part of the text is looked for. "1d 05h"
  // is 29 full hours, which fits a countdown that has just gone below 30.
  const struct {
    std::string dialog, countdown, hours;
  } cases[] = {{"dailyvideo", "Refresh", "30:00:"},
               {"DialogMysticShop", "Refresh", "30:00:"},
               {"dcListPopup", "Reset", ">30<"},
               {"exampleQuests", "Left", "1d 05h"}};
  for (const auto& [dialog, countdown, hours] : cases) {
    CanvasPopup::instance()->Show(dialog);
    game->Run(120);
    const std::string left = Driver::TextOf(dialog + "/" + countdown);
    EXPECT_NE(left.find(hours), left.npos) << dialog << ": " << left;
  }
}

TEST_F(Clocks, AFlightBringsNoDayTwice) {
  using namespace chapter;
  using namespace shop;
  static const auto store = [] {
    return ChapterShopManager::Instance()->Open(), ChapterShopManager::Instance();
  };
  static const auto mission = [] {
    return ChapterMissionManager::Instance()->GetChapterMissions(MissionPeriod::Daily)[1];
  };
  const struct {
    const char* name;
    void (*use)();
    bool (*isUsed)();
  } things[] = {
      {"market's milestone", [] { MysticShopManager::Instance()->GrantPurchase(ShopID::neventpack1); },
       [] { return !MysticShopManager::Instance()->mysticShop.mysticShopLine.claimedAvail.empty(); }},
      {"daily video", [] { DailyVideoManager::Instance()->AddVideoWatched(0); },
       [] { return DailyVideoManager::Instance()->GetVideoWatchedByDay(0) > 0; }},
      {"sweep", [] { progress::Sweep::Make(1, TrialModePlay::NORMAL); },
       [] { return progress::Sweep::RemainingAutoPlay() < 5; }},
      {"booster's video", [] { progress::UseBoosterVideo(BoosterType::Power); },
       [] { return progress::IsBoosterVideoUsed(BoosterType::Power); }},
      {"chapter store's free gems", [] { store()->BuyDaily(0); },
       [] { return store()->DailyOffer(0).way != ShopOffer::Way::Free; }},
      {"mission", [] { ChapterMissionManager::Instance()->PushMission(mission().missionType, 1); },
       [] { return ChapterMissionManager::Instance()->GetMissionNumberData(mission()) > 0; }}};
  // The flights cross the turn of the year both ways, where December 31st is the earlier day but
  // has the higher month. The last one lands on the same day and month, which is new only if the
  // year is compared too.
  const struct {
    double hours, zone;
    bool isNewDay;
  } flights[] = {{360 * 24 + 4, 9, true},  // January 1st, 1:00
                 {10, -8, false},          // December 31st, 18:00
                 {10, -8, false},          // the 1st, 4:00
                 {10, 9, true},            // the 2nd, 7:00
                 {12, -8, false},          // the 2nd, 2:00
                 {24, -8, true},           // the 3rd
                 {365 * 24, -8, true}};    // a year later, to the day
  for (const auto& [hours, zone, isNewDay] : flights) {
    LaunchAfter(TimeSpan::Hours(hours), zone);
    SCOPED_TRACE(TimeFromToGoogle::Instance()->Now().Text());
    for (const auto& thing : things) {
      // On a new day a thing must be unused, on an old one still used. Each round ends with all of
      // them used, so the next flight starts from the same state whichever kind this one was.
      EXPECT_NE(thing.isUsed(), isNewDay) << thing.name;
      if (isNewDay) thing.use();
      EXPECT_TRUE(thing.isUsed()) << thing.name;
    }
  }
}

}  // namespace
}  // namespace game
