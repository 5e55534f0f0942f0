// A monkey plays the whole game for an hour, on a bad network and a phone that is killed now and then.
//
// It plays in rounds: it roams, finds its way home, and the accounts of game and server are compared. Only
// battles are cut short by a back door.
//
//   MONKEY_SEED=7 MONKEY_MINUTES=20 build/dev/test_game_devtools_long --gtest_filter='*Monkey*rich'
//
// MONKEY_TELLS=1 prints every action, and STARVEIL_PICTURES=DIR keeps a picture of each failure.
#include "game/app/scene_names.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/damage.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/field/targets.h"
#include "game/devtools/rich/rich_account.h"
#include "tests/game/devtools/audit.h"
#include "tests/game/devtools/long/monkey/curiosity.h"
#include "tests/game/devtools/long/monkey/journal.h"
#include "tests/game/devtools/long/monkey/phone.h"
#include "tests/game/expected_errors.h"

namespace game::monkey {
namespace {

using engine::Format;
using engine::TimeSpan;
using engine::Vec2;
using Kind = engine::InputEvent::Kind;

// A variable that is unset gives the default, but one that is set to no number gives 0.
int MonkeySetting(const char* name, int otherwise) {
  const char* text = std::getenv(name);
  return text ? std::atoi(text) : otherwise;
}

// The last pause is longer than a day, so the date has always changed when the game wakes up.
constexpr std::array kSleeps{1, 20, 600, 4 * 3600, 26 * 3600};  // seconds

struct Network {
  const char* name;
  standin::Behaviour behaviour = {};
  engine::Reach reach = engine::Reach::Local;
};
// The good network must stay first: GoHome and CompareAccounts take it by its index.
const std::array<Network, 7> kNetworks{{
    {"good", {.seconds = 0.02f}},
    {"fair", {.seconds = 0.05f, .drop = 0.02f, .twice = 0.1f, .late = 0.1f}},
    {"doubling", {.seconds = 0.1f, .twice = 0.6f, .late = 0.4f}, engine::Reach::Carrier},
    {"dropping", {.seconds = 0.1f, .drop = 0.15f, .twice = 0.2f, .late = 0.2f}},
    {"slow", {.seconds = 0.8f, .drop = 0.02f, .twice = 0.1f, .late = 0.2f}},
    {"stalling", {.seconds = 3, .twice = 0.1f, .late = 0.2f}},
    {"gone", {}, engine::Reach::None},
}};

// A turn makes some trouble and then acts. All game time passes in Wait, which ticks the phone and
// reads the log after each tick, so an unexpected error is reported close to the action that led
// to it. Chance comes from one seeded generator, so an added or dropped draw changes the whole run
// that follows.
class Monkey : public testing::TestWithParam<bool> {
 protected:
  void PlayRound() {
    // Counted from 0, the rounds 1, 6, 11 and so on of the rich account look for a match. The new
    // account never does, and its rounds are not even counted.
    seeksMatch = isRich && rounds++ % 5 == 1;
    for (const double end = Now() + random.Range(90.f, 270.f); Now() < end;) {
      MakeTrouble();
      Act();
    }
    // Without a way home there is nothing to compare, as GoHome has then reported it and killed
    // the phone.
    if (GoHome()) CompareAccounts();
  }
  // Only ticks count, so a pause of 26 hours takes nothing from the hour.
  double Now() const { return phone.Seconds(); }

  const bool isRich = GetParam();
  const int seed = MonkeySetting("MONKEY_SEED", 1);
  Curiosity curiosity;
  // Members are made in this order: the title needs the two above, and the log must be capturing
  // before the phone starts its first game.
  Journal journal{Format("MONKEY_SEED={0} on the {1} account", seed, isRich ? "rich" : "new")};
  std::optional<engine::LogCapture> log{std::in_place};
  Phone phone{static_cast<uint64_t>(seed)};
  int kills = 0, comparisons = 0;

  void Note(const std::string& what) { journal.Note(Now(), what); }

 private:
  static constexpr double kLongestWayHome = 600, kLongestLogin = 120;  // seconds
  static constexpr std::string_view kWaysOut[] = {"Home", "Back", "Close", "GiveUp", "Quit", "Leave", "Yes"};

  // Too long a way to be found by chance.
  static constexpr std::string_view kWayToAMatch[] = {
      "ToFleet", "Safe/Arena", "BattleTab", "Mode1v1", "Public", "SlotA", "Confirm", "pvpArena/Panel/Play"};
  static constexpr std::string_view kWorthAWait[] = {"Watch", "Video", "pvpArena/Panel/Play"};

  void Fail(const std::string& why) {
    // The same fault is told once per test. The failure does not end the run, so other faults can
    // still be found.
    if (!faults.insert(why).second) return;
    Driver::Picture(Format("monkey_{0}_{1}_{2}", isRich ? "rich" : "new", seed, static_cast<int>(Now())));
    ADD_FAILURE() << why << "\nin " << Curiosity::Place() << ", " << journal.Text();
  }

  // --- Time ---

  void Wait(float seconds) {
    // At least one tick always passes, so Wait(0) is the shortest step. Wait(0.5) is 30 ticks.
    for (long ticks = std::max(1l, std::lround(seconds * 60)); ticks > 0; --ticks) {
      phone.Tick();
      ReadLog();
      // The back key may lead the game to quit, which is no fault. It is started again and the
      // play goes on.
      if (phone.game->Quits()) Note("it quits"), phone.Restart();
    }
  }
  bool WaitUntil(const std::function<bool()>& condition, double seconds) {
    // The condition is asked before each tick, so nothing passes if it already holds.
    for (const double end = Now() + seconds; !condition() && Now() < end;) Wait(0);
    return condition();
  }
  void ReadLog() {
    const std::vector<engine::LogCapture::Line> lines = log->Lines();
    if (lines.empty()) return;
    // The lines are copied before the capture is renewed, so each is read once.
    log.emplace();
    for (const auto& [level, text] : lines) {
      // Noted before it is judged, so that the journal in a failure also holds the line that
      // caused it.
      if (level != engine::LogLevel::Info) Note("  log: " + text);
      // A bad network, a refusal by the server and a kill bring errors of their own, which are no
      // faults.
      const bool isExpected = NetworkTrouble::Has(text) || Refusals::Has(text) || OutsideKill::Has(text);
      if (level == engine::LogLevel::Error && !isExpected) Fail("error: " + text);
    }
  }

  // --- Fingers and keys ---

  void Send(Kind kind, Vec2 place = {}, int finger = 0) {
    engine::Input::Get().Add({.kind = kind, .finger = finger, .place = place});
  }
  Vec2 Anywhere() { return {random.Range(0.f, 720.f), random.Range(0.f, engine::Screen::Get().Size().y)}; }
  void Press(const Control& control, float seconds = 0) {
    Note(Format("{0} {1}", seconds > 0 ? "hold" : "tap", control.path));
    Send(Kind::Down, control.at);
    // Even a plain tap keeps the finger down for a tick, so the game sees down and up apart.
    Wait(seconds);
    Send(Kind::Up, control.at);
  }
  void Drag(const Control& from) {
    // The difference of two random places reaches every direction, up to a screen's width to
    // either side, and favours shorter ways.
    const Vec2 way = Anywhere() - Anywhere();
    Note(Format("drag {0} by {1:0} {2:0}", from.path, way.x, way.y));
    Send(Kind::Down, from.at);
    for (int step = 1; step <= 6; ++step) Wait(0), Send(Kind::Move, from.at + way * (step / 6.f));
    // The finger either lets go in motion or rests first, which a list may take as a fling or as a
    // stop.
    Wait(random.Chance(0.5f) ? 0 : 0.2f);
    Send(Kind::Up, from.at + way);
  }
  // The track is lost first, else the place that Back leads to would be put down to the last
  // control.
  void Back() { Note("back"), curiosity.LoseTrack(), Send(Kind::Back); }
  void Type() {
    // Text that tends to break things: markup that does not match, a placeholder, scripts from
    // right to left and without spaces, a lone blank, quotes and a backslash.
    static constexpr std::array kWords{"Ada", "1234", "<color=red>{0}</b>", "مرحبا 你好", " ", "a\"b\\c%s"};
    const std::string words = random.Pick(kWords);
    Note("type " + words);
    engine::Input::Get().Add({.kind = Kind::Type, .typed = {.text = words}});
    if (random.Chance(0.5f))
      engine::Input::Get().Add({.kind = Kind::Type, .typed = {.key = engine::EditKey::Enter}});
  }
  // Twice in haste, or together with another control.
  void Fumble(const Control& control) {
    const std::optional<Control> other = random.Chance(0.5f) ? control : Choose(Curiosity::Touch::Press);
    // If the draw gives no other control, or the same one again, it becomes a double tap.
    if (other && other->path != control.path) {
      Note("with a second finger on " + other->path);
      // The second finger stays down during the whole press of the first.
      Send(Kind::Down, other->at, 1);
      Press(control);
      Send(Kind::Up, other->at, 1);
    } else {
      Press(control), Wait(random.Range(0.f, 0.1f)), Press(control);
    }
  }
  std::span<const std::string_view> Wanted() const {
    // The way home comes before the match, as GoHome may run in a round that sought one.
    if (isHomeward) return kWaysOut;
    if (seeksMatch) return kWayToAMatch;
    return {};
  }
  std::optional<Control> Choose(Curiosity::Touch touch) { return curiosity.Choose(touch, random, Wanted()); }

  // --- Playing ---

  void Act() {
    MakeRich();
    // A turn spent flying ends here. If Fly declines, the controls get the turn as anywhere else.
    if (IsFlying() && Fly()) return;
    // Else the back key would break off every countdown after a pause.
    if (IsInBattle() && !Curiosity::CanPress() && random.Chance(0.9f)) return Wait(0.5f);
    // One roll is shared by the branches below, so each bound includes those before it: 4% tap
    // anywhere, 10% drag, 8% fumble, 2% hold, and the rest is a plain tap. Typing and Back have
    // draws of their own and come first.
    const float roll = random.Unit();
    if (engine::Input::Get().Typing() && random.Chance(0.7f)) {
      Type();
    } else if (random.Chance(BackShare()) && !IsHome()) {
      Back();
    } else if (roll < 0.04f) {
      curiosity.LoseTrack();
      Press({"anywhere", Anywhere()});
    } else if (roll < 0.14f) {
      // Where nothing can be dragged, the finger still moves over the screen.
      Drag(Choose(Curiosity::Touch::Drag).value_or(Control{"anywhere", Anywhere()}));
    } else if (const std::optional<Control> control = Choose(Curiosity::Touch::Press); !control) {
      if (random.Chance(0.2f)) Press({"anywhere", Anywhere()});
    } else if (roll < 0.22f) {
      Fumble(*control);
    } else {
      Press(*control, roll < 0.24f ? 0.7f : 0);
      const auto isIt = [&](std::string_view word) { return control->path.ends_with(word); };
      if (std::ranges::any_of(kWorthAWait, isIt) && random.Chance(0.6f)) Wait(9);
    }
    // Most touches get time to take effect before Look judges where they led. One in five is
    // followed in haste.
    Wait(random.Chance(0.2f) ? random.Range(0.f, 0.2f) : random.Range(0.3f, 0.7f));
    curiosity.Look();
  }
  float BackShare() const {
    // On the way home Back is pressed often, but not in a battle, where it would mostly pause.
    if (isHomeward && !IsInBattle()) return 0.4f;
    return BackSystem::Instance()->isBackSystemFree() ? 0.005f : 0.04f;
  }
  void MakeRich() {
    if (!isRich || IsInBattle() || !Login::Get().IsOnline()) return;
    // Remembered by account id, so a restart gives nothing twice, while another account that logs
    // in later gets its share too.
    if (madeRich.insert(AccountData::Now().id).second) Note("it gets rich"), RichShare::GiveAll();
  }

  bool IsInBattle() const { return IsBattle(phone.game->scenes.ActiveName()); }
  bool IsFlying() const { return IsInBattle() && Ship() && !Ship()->IsDead() && !engine::Time().Paused(); }
  // Enemies fall at a glance until the battle's time is up. False leaves the turn to the controls.
  bool Fly() {
    // Another ship means another battle, so its length and outcome are drawn anew. About one in
    // eight lasts 100 seconds, the others 4 to 14.
    if (flight.ship != &Ship()->Object()) {
      const bool isLong = random.Chance(0.12f);
      flight = {.ship = &Ship()->Object(),
                .end = Now() + (isLong ? 100 : random.Range(4.f, 14.f)),
                .wins = KtSceneSystem::IsScene(SceneName::NEW_Gameplay) && random.Chance(0.6f),
                .fiddles = isLong ? 0.01f : 0.03f};
    }
    if (Now() > flight.end) EndFlight();
    // With an open dialog, or in a few of a hundred turns, the controls are touched instead, so
    // that pause and its menus are met too.
    if (random.Chance(flight.fiddles) || !BackSystem::Instance()->isBackSystemFree()) return false;
    if (random.Chance(0.2f)) Drag({"the ship", {360, 400}});
    // Each blow takes a tick, so a turn lasts up to a third of a second. The tick may end the
    // battle or the ship, so IsFlying is asked before each blow.
    for (int blow = 0; blow < 20 && IsFlying(); ++blow) {
      SceneObject* target = FindNearestTarget(Ship()->Object());
      if (auto* victim = target ? target->GetAbove<ITakeDamage>() : nullptr) victim->TakedDamage(1e6f);
      Wait(0);
    }
    curiosity.Look();
    // After its end the battle has 3 more seconds to close by itself, then the turns go to the
    // controls.
    return Now() < flight.end + 3 && !Driver::Find("Next");  // a battle that is won leaves the ship alive
  }
  void EndFlight() {
    if (!flight.wins) return void(Ship()->TakeHit(1e6f));
    const Ref<EnemyManager> enemies = EnemyManager::Instance();
    // While the enemies are not ready nothing is marked, and the next turn tries again. Once it
    // has won, further turns must not win again.
    if (enemies->IsReadyToPlay() && !std::exchange(flight.hasWon, true))
      Note("it wins"), enemies->Run(enemies->Win());
  }

  void Kill() {
    Note("KILLED"), ++kills;
    curiosity.LoseTrack();
    phone.Kill();
  }
  bool MayBeStuck() {
    // The clock starts anew whenever the place changes, and at home or in flight it never runs up,
    // since staying there is no dead end.
    if (const std::string here = Curiosity::Place(); here != stay.place || IsFlying() || IsHome())
      stay = {here, Now()};
    return Now() > stay.since + 10;
  }
  void MakeTrouble() {
    // Asked in every turn, not only when a kill is drawn, because the call also keeps the time of
    // the stay up to date.
    const bool mayBeStuck = MayBeStuck();
    // Of 1000 turns about 4 draw a kill, 8 a pause, 4 a cut and 20 another network.
    const int roll = random.Below(1000);
    if (roll < 4) {
      if (!mayBeStuck) Kill();  // a new start would hide a dead end
    } else if (roll < 12) {
      const TimeSpan span = TimeSpan::Seconds(random.Pick(kSleeps));
      Note(Format("PAUSED for {0} s", static_cast<int>(span.ticks / TimeSpan::Seconds(1).ticks)));
      phone.Sleep(span);
    } else if (roll < 16) {
      Note("CONNECTION CUT");
      phone.server.Cut();
    } else if (roll < 36) {
      ChangeNetwork(random.Pick(kNetworks));
    }
  }
  void ChangeNetwork(const Network& network) {
    Note(Format("NETWORK {0}", network.name));
    // Server and phone are set together, else the reach of the network before would stay, and
    // after "gone" the phone would remain without any.
    phone.server.Behave(network.behaviour);
    phone.SetReach(network.reach);
  }

  // --- What must hold ---

  static bool IsHome() { return Curiosity::Place() == "Home" && !BackSystem::Instance()->isLock(); }
  // On whatever network there is, but a player may have to find a better one in the end.
  bool GoHome() {
    Note("HOMEWARD");
    isHomeward = true;
    // Being at home is not enough: something may still cover it, and then the next round could
    // touch nothing.
    const auto hasArrived = [] { return IsHome() && Curiosity::CanPress(); };
    const double began = Now();
    bool isMended = false;
    while (!hasArrived() && Now() < began + kLongestWayHome) {
      // For 90 seconds the way must be found on the network there is. Then it is mended, once, and
      // 510 seconds remain.
      if (Now() > began + 90 && !std::exchange(isMended, true)) ChangeNetwork(kNetworks[0]);
      Act();
    }
    const bool arrived = hasArrived();
    isHomeward = false;
    // The kill brings the phone out of the dead end, so that the next round can play on.
    if (!arrived) Fail("there is no way out of " + Curiosity::Place()), Kill();
    return arrived;
  }

  // After a new start, or a new login of the running game.
  void CompareAccounts() {
    ChangeNetwork(kNetworks[0]);
    // Both ways force a login, so the accounts are compared after the game has taken over what the
    // server kept.
    if (random.Chance(0.3f)) {
      Kill();
    } else {
      Note("CUT for a new login");
      phone.server.Cut();
    }
    // The game needs a moment to notice the cut, or the old connection might still pass for being
    // online.
    Wait(1);
    // Whoever has logged out must choose an account first, or ask for one if he plays offline.
    for (int tries = 0; tries < 100 && !WaitUntil(&Phone::IsAllSaid, 1); ++tries) {
      if (KtSceneSystem::IsScene(SceneName::NEW_Login)) {
        Act();
      } else if (!AccountInfomation::HaveLoginData()) {
        Login::Get().Again();
      }
    }
    if (!WaitUntil(&Phone::IsAllSaid, kLongestLogin)) return Fail("it does not get online on a good network");
    // Some of the account is fetched only on demand, so it is asked for before the two sides are
    // compared.
    const engine::RunningRoutine reading = Audit::AskForTheRest();
    WaitUntil([&] { return !reading.Running() && Phone::IsAllSaid(); }, kLongestLogin);
    std::string differences;
    for (int look = 0; look < 5; ++look) {  // a report may just be on its way
      Wait(0.5f);
      // The first look without a difference ends the search. Only what still differs at the fifth,
      // after 2.5 seconds, is a fault.
      if (differences = Audit(phone.server).Disagreements(); differences.empty()) break;
    }
    ++comparisons;
    if (!differences.empty()) Fail(differences);
  }

  // Seed 7 gives 14 for the new account and 15 for the rich one, so no two runs share their draws.
  engine::Random random{static_cast<uint64_t>(seed) * 2 + isRich};
  std::set<std::string> faults, madeRich;
  struct Flight {
    Ref<SceneObject> ship;
    double end = 0;
    bool wins = false, hasWon = false;
    float fiddles = 0;  // the share of turns that go to the controls
  } flight;
  struct Stay {
    std::string place;
    double since = 0;
  } stay;
  int rounds = 0;
  bool isHomeward = false, seeksMatch = false;
};

TEST_P(Monkey, BreaksNothingInAnHour) {
  journal.tellsAll = MonkeySetting("MONKEY_TELLS", 0);
  const int minutes = MonkeySetting("MONKEY_MINUTES", 60);
  while (Now() < minutes * 60) PlayRound();
  std::printf("%d kills, %d comparisons, %s", kills, comparisons, curiosity.Report().c_str());
  // An hour must show more than 20 places, a run of 20 minutes more than 6.
  EXPECT_GT(curiosity.PlacesSeen(), minutes / 3) << "it hardly got about";
  // The capture ends before the phone is taken down, so what the game logs at its end is not
  // collected any more.
  log.reset();
}

INSTANTIATE_TEST_SUITE_P(On, Monkey, testing::Bool(),
                         [](const auto& info) { return info.param ? "rich" : "new"; });

}  // namespace
}  // namespace game::monkey
