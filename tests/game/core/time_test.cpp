/*
 * Drives the event, delay, time-scale and job code with a game whose ticks and clock the tests
 * control, then checks the time texts built on that clock. Tests advance by ticks at about 60 per
 * second, so a wait of 0.1 s is 6 ticks. An engine::Game has to exist before the static helpers
 * are used, because they work on the current game's state. Pauses and slow motion go through the
 * shared time scale, which is why several tests check what still moves while it is changed.
 */
#include <gtest/gtest.h>

#include <thread>

#include "game/core/game_event_manager.h"
#include "game/core/outside/values.h"
#include "game/core/outside/waits.h"
#include "game/core/time/q_event.h"
#include "game/core/time/time_control.h"
#include "game/core/util/skill_description.h"

using namespace game;
using engine::DateTime;

namespace {

struct Idle : engine::Component {
  int calls = 0;
  void Call() { ++calls; }
  void Number(int value) { calls += value; }
  // Subscribes during a raise, to show that the list of listeners is fixed when the raise begins.
  void AddAnother() {
    ++calls;
    GameEventManager::StartListening("x", this, &Idle::Call);
  }
};
DESCRIBE(Idle);

// Gives a clock whose local time is the one passed in. The zone has to be set first, since UTC is
// derived from it: 20:00 local in zone 5 is stored as 15:00 UTC.
engine::GameOptions At(DateTime local, double zone = 5) {
  engine::GameOptions options;
  options.manualClock->zone = engine::TimeSpan::Hours(zone);
  options.manualClock->utc = local - options.manualClock->zone;
  return options;
}

TEST(Events, ReachThoseWhoListenedWhenTheRaiseBegan) {
  engine::Game game;
  Idle& idle = engine::MakeObject("idle").Add<Idle>();
  // A raise without listeners has to be harmless.
  GameEventManager::TriggerEvent("x");
  GameEventManager::StartListening("x", &idle, &Idle::AddAnother);
  GameEventManager::StartListeningIntEvent("x", &idle, &Idle::Number);
  GameEventManager::TriggerEvent("x");
  EXPECT_EQ(idle.calls, 1) << "neither the new listener nor the one for numbers";
  // Plain and integer listeners are kept apart even under one name: this adds 10 through Number,
  // while AddAnother and Call stay quiet.
  GameEventManager::TriggerIntEvent("x", 10);
  EXPECT_EQ(idle.calls, 11);
  GameEventManager::ClearEventListener("x");
  GameEventManager::StartListening("x", &idle, &Idle::Call);
  GameEventManager::StartListening("x", &idle, &Idle::Call);
  GameEventManager::TriggerEvent("x");
  EXPECT_EQ(idle.calls, 13) << "twice added, twice called";
  // One call removes both registrations of the same method, so the count stays at 13.
  GameEventManager::StopListening("x", &idle, &Idle::Call);
  GameEventManager::TriggerEvent("x");
  EXPECT_EQ(idle.calls, 13);
}

TEST(Delays, RunInTheirTimeAndOnlyOnActiveObjects) {
  engine::Game game;
  engine::SceneObject& object = engine::MakeObject("host");
  Idle& idle = object.Add<Idle>();
  const auto count = [&] { ++idle.calls; };
  ComponentExtension::WaitToDo(idle, count, 0);
  ComponentExtension::WaitFrames(idle, count, 0);
  ComponentExtension::WaitToDoUntil(idle, count, [] { return true; });
  EXPECT_EQ(idle.calls, 3) << "what needs no waiting is done at once";
  ComponentExtension::WaitFrames(idle, count, 3);
  game.Run(2);
  EXPECT_EQ(idle.calls, 3);
  game.Run(1);
  EXPECT_EQ(idle.calls, 4);
  ComponentExtension::QuickStopTime(idle, 0.1f);
  // This wait counts game time and so starts to run after the hit-stop: 6 frozen ticks plus 6 of
  // its own. After 8 ticks it is still pending, and after 13 it is done.
  ComponentExtension::WaitToDo(idle, count, 0.1f);
  game.Run(8);
  EXPECT_EQ(idle.calls, 4) << "the game stood still for 6 ticks";
  game.Run(5);
  EXPECT_EQ(idle.calls, 5);
  // This one has no owning component, so it survives the deactivation below. The 0.05 s wait on
  // idle would need just 3 ticks, but is dropped with its object.
  CoroutineUtils::PlayCoroutine(count, 0);
  ComponentExtension::WaitToDo(idle, count, 0.05f);
  ComponentExtension::QuickStopTime(idle, 10);
  object.SetActive(false);
  game.Run(10);
  EXPECT_EQ(idle.calls, 6) << "only what the program keeps";
  EXPECT_FALSE(engine::Time().Paused()) << "a hit-stop ends with its owner";
}

TEST(TimeControl, MovesToTheSlowestRequestAndLeavesPausesAlone) {
  engine::Game game;
  TimeControl& control = *TimeControl::Instance();
  const int slow = control.RegisterTimeScale(0.5f);
  engine::SceneObject& object = engine::MakeObject("slasher");
  control.RegisterTimeScale(&object.Add<Idle>(), 0.3f);
  game.Run(30);
  // The slowest request, 0.3, is the target. After 30 ticks the scale is at the midpoint between 1
  // and 0.3, so the move takes about a second rather than jumping.
  EXPECT_NEAR(engine::Time().scale.Now(), 0.65f, 0.03f);
  game.Run(40);
  EXPECT_FLOAT_EQ(engine::Time().scale.Now(), 0.3f);
  engine::Destroy(object);
  game.Run(70);
  EXPECT_FLOAT_EQ(engine::Time().scale.Now(), 0.5f) << "a request ends with its owner";
  GameEventManager::TriggerEvent(EventString::PausedGameplay);
  const int later = control.RegisterTimeScale(0.2f);
  game.Run(70);
  EXPECT_FLOAT_EQ(engine::Time().scale.Now(), 1) << "also behind an end screen, where time runs on";
  // Withdrawn while still paused, so 0.2 never takes effect. On resume the remaining 0.5 applies
  // at once, without another gradual move.
  control.UnregisterTimeScale(later);
  GameEventManager::TriggerEvent(EventString::ResumedGameplay);
  EXPECT_FLOAT_EQ(engine::Time().scale.Now(), 0.5f);
  control.UnregisterTimeScale(slow);
  game.Run(70);
  EXPECT_FLOAT_EQ(engine::Time().scale.Now(), 1);
}

TEST(QEvent, SecondsAreOfGameTimeAndJobsEndWithTheirFrame) {
  engine::Game game;
  Idle& idle = engine::MakeObject("idle").Add<Idle>();
  QJobs::Create();
  // A second Create must not double the beat. The 2 calls below come from the two registrations,
  // one call each in 62 ticks.
  QJobs::Create();
  QEvent::AddActionPerSecond(&idle, &Idle::Call);
  QEvent::AddActionPerSecond(&idle, &Idle::Call);
  game.Run(62);
  EXPECT_EQ(idle.calls, 2);
  // Takes away one of the two equal registrations, unlike StopListening, which takes them all. One
  // call per second remains.
  QEvent::RemoveActionPerSecond(&idle, &Idle::Call);
  {
    // The pause lasts as long as this token lives, hence the inner block: leaving it lets game
    // time run again.
    const engine::Token pause = engine::Time().scale.Ask(0);
    game.Run(100);
  }
  EXPECT_EQ(idle.calls, 2);
  game.Run(62);
  EXPECT_EQ(idle.calls, 3);
  std::string order;
  // The second function runs after the first, and a job pushed from within it is still handled in
  // the same tick.
  QJobs::PushJob([&] { order += 'a'; },
                 [&] {
                   order += 'b';
                   QJobs::PushJob([&] { order += 'c'; });
                 });
  game.Tick();
  EXPECT_EQ(order, "abc");
  // Joining first makes sure the callback is queued before the check. It then waits for the next
  // tick, which runs it on the game's thread.
  std::thread([&] { QJobs::AddCallBack([&] { order += 'd'; }); }).join();
  EXPECT_EQ(order, "abc") << "not on the other thread";
  game.Tick();
  EXPECT_EQ(order, "abcd");
}

TEST(TimeTexts, OfDurations) {
  const engine::Game game;
  using namespace TimeExtension;
  // Days appear from one second past 86'400 on. INT64_MAX milliseconds shows 1'157'407 days, about
  // 1e11 seconds, so huge input is capped. ConvertSecondToHMString takes milliseconds despite its
  // name: 18'420 s are 5 h 7 min. ConvertSecondToMS drops whole hours, so 3'725 s leaves 2 min 5
  // s.
  const struct {
    std::string made, wanted;
  } cases[] = {
      {ConvertSecondToDHMString(86'400), "00h 00m"},
      {ConvertSecondToDHMString(86'401), "1 day(s)"},
      {ConvertSecondToDHMString(3'660), "01h 01m"},
      {ConvertSecondToDHMString(59), "00h 00m"},
      {ConvertMilisecondToDHMString(90'000'000), "1 day(s)"},
      {ConvertMilisecondToDHMString(INT64_MAX), "1157407 day(s)"},
      {ConvertSecondToMS(3'725), "02 : 05"},
      {ConvertSecondToHMString(18'420'000), "05h : 07m"},
      {ConvertMilisecondToMSString(307'000), "05m : 07s"},
      {TimeFromToGoogle::GetAgoTimeMHD(engine::TimeSpan::Minutes(59)), "59 minute(s) ago"},
      {TimeFromToGoogle::GetAgoTimeMHD(engine::TimeSpan::Minutes(60)), "1 hour(s) ago"},
      {TimeFromToGoogle::GetAgoTimeMHD(engine::TimeSpan::Hours(77)), "3 day(s) ago"},
  };
  for (const auto& c : cases) EXPECT_EQ(c.made, c.wanted);
  EXPECT_EQ(VelmUtil::ConvertSecondToFullOption(90'061), (std::array{25, 1, 1}));
  EXPECT_EQ(VelmUtil::ConvertSecondToFullOptionWithDay(90'061), (std::array{1, 1, 1, 1}));
  // Division truncates towards zero, so a small negative input stays in the seconds and isn't
  // spread over the larger units.
  EXPECT_EQ(VelmUtil::ConvertSecondToFullOptionWithDay(-5), (std::array{0, 0, 0, -5}));
  EXPECT_EQ(VelmUtil::GetStringHMS({5, 10, 0}), (std::array<std::string, 3>{"05", "10", "00"}));
}

TEST(TimeTexts, OfMoments) {
  const struct {
    DateTime now;
    std::string toMonthEnd, toWeekEnd;
  } cases[] = {
      {DateTime::Of(2026, 1, 31, 20), "04h 00m", "1 day(s)"},   // a Saturday
      {DateTime::Of(2026, 2, 1, 12), "27 day(s)", "7 day(s)"},  // a Sunday
  };
  // Saturday 20:00 is 28 hours before Monday, hence 1 day. On Sunday noon the count runs to the
  // end of the following week, 7.5 days, shown as 7.
  for (const auto& c : cases) {
    engine::Game game(At(c.now));
    EXPECT_EQ(TimeExtension::GetDHMToEndMonth(), c.toMonthEnd);
    EXPECT_EQ(TimeExtension::GetDHMToEndWeek(), c.toWeekEnd);
    EXPECT_EQ(TimeExtension::GetTimezoneOffset(), 5);
    EXPECT_EQ(TimeExtension::GetDayString(c.now), "Today");
    // Calendar dates decide, not elapsed hours: 23:30 of the day before is "Yesterday" however
    // recent it is.
    EXPECT_EQ(TimeExtension::GetDayString(c.now.Date() - engine::TimeSpan::Minutes(30)), "Yesterday");
    EXPECT_EQ(TimeExtension::GetDayString(c.now.AddMonths(-1)),
              c.now.Month() == 1 ? "2025/12/31" : "2026/1/1");
  }
  engine::Game game(At(DateTime::Of(2026, 3, 7, 12)));
  EXPECT_EQ(VelmUtil::GetSecondsToEndDay(), 43'262);
  // The value is the local time in DateTime ticks, not Unix time. It must grow with every call,
  // even when the clock stands still or is set back, so that it can serve as a unique id.
  const int64_t id = TimeFromToGoogle::Instance()->NowToUnixTime();
  EXPECT_EQ(id, DateTime::Of(2026, 3, 7, 12).ticks + 1);
  EXPECT_EQ(TimeFromToGoogle::Instance()->NowToUnixTime(), id + 1);
  game.clock.manual->utc = game.clock.manual->utc - engine::TimeSpan::Days(1);
  EXPECT_GT(TimeFromToGoogle::Instance()->NowToUnixTime(), id + 1)
      << "also when the device's clock goes back";
}

TEST(SkillDescription, ShowsNumbersAndWhatTheNextLevelChanges) {
  SkillDescription skill;
  skill.formatStringDescription = "Deals {0} damage";
  skill.variables = {{"damage", true, engine::Curve{{0, 10}, {1, 12}}}};
  EXPECT_EQ(skill.GetDesciption(0), "Deals 10 damage");
  EXPECT_EQ(skill.GetDescriptionWithUpgradePreview(0, 1, false), "Deals 10(+2) damage");
  EXPECT_EQ(skill.GetDescriptionWithUpgradePreview(0, 1, true),
            "Deals 10<color=\"green\">(+2)</color> damage");
  EXPECT_EQ(skill.GetDescriptionWithUpgradePreview(1, 0, false), "Deals 12(-2) damage");
  EXPECT_EQ(skill.GetDescriptionWithUpgradePreview(1, 1, false), "Deals 12 damage");
  const struct {
    bool isInt;
    float value;
    const char* text;
  } cases[] = {{true, 2.5f, "2"}, {true, 3.5f, "4"}, {false, 0.125f, "0.12"}, {false, 0.375f, "0.38"}};
  for (const auto& c : cases) {
    EXPECT_EQ((SkillDescription::StringVariable{"", c.isInt, c.value}.GetStrValue(0)), c.text);
  }
  // An index without a variable or an unclosed brace gives a placeholder text instead of an
  // exception.
  for (const char* bad : {"", "{2}", "{0"}) {
    skill.formatStringDescription = bad;
    EXPECT_EQ(skill.GetDesciption(0), "???");
    EXPECT_EQ(skill.GetDescriptionWithUpgradePreview(0, 1, false), "???");
  }
}

}  // namespace
