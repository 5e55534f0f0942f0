// Two players duel in a private room, a process each: the first is the host, the second the guest.
#include "tests/game/two_games.h"

#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/traps/trap_base.h"
#include "game/battle/versus/cards/card_manager.h"
#include "game/battle/versus/match_ships.h"
#include "game/data/account/account_information.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/devtools/arena_battle.h"

namespace game::pvp {
namespace {

// Both processes run this same script and part ways only by isHost. Meet waits for the other side
// and returns what it has handed over, so both must come to the same meetings in the same order,
// even in steps where one of them has nothing to do.
class Duelist : public ArenaPlayer {
 public:
  explicit Duelist(OneOfTwo& one) : ArenaPlayer(one.game, Driver::Pace::Alone), one(one) {}

  void Play() {
    // The rematch goes through three of the steps again, so these must not rely on a fresh object:
    // StartClean takes new tokens and FlyTheSameWaves remembers the last draw.
    for (const auto step :
         {&Duelist::PickLineup, &Duelist::InviteThroughChat, &Duelist::FaceEachOther, &Duelist::StartClean,
          &Duelist::FlyTheSameWaves, &Duelist::SendTrap, &Duelist::GuestIsAwayForAWhile, &Duelist::GuestFalls,
          &Duelist::CompareResults, &Duelist::AskForRematch, &Duelist::FaceEachOther, &Duelist::StartClean,
          &Duelist::FlyTheSameWaves, &Duelist::GuestNeverComesBack}) {
      // A failed ASSERT only leaves its own step, so the loop looks for failures itself, after the
      // meeting and again after the step.
      one.Meet();
      if (!testing::Test::HasFailure()) (this->*step)();
      if (testing::Test::HasFailure()) return Picture("failure");
    }
  }

 private:
  // --- Before the battle ---

  static Lineup LineupOf(bool host) {
    // The lineups differ in order and share ship 1, so a mix-up of the sides or of the slots
    // shows.
    return host ? Lineup{ShipNumber(2), ShipNumber(3), ShipNumber(1)}
                : Lineup{ShipNumber(4), ShipNumber(1), ShipNumber(5)};
  }

  void PickLineup() {
    StartWholeApp(one.game);
    ASSERT_TRUE(GoOnline());
    SkipDownloads();
    for (const ShipNumber ship : LineupOf(isHost)) {
      // Ship 1 needs no unlocking here, but gets its level like the rest.
      if (ship.value > 1) ShipDataManager::UnlockShip(ship.Index());
      ShipDataManager::SetShipLv(ship.Index(), isHost ? 30 : 25);
    }
    LoadScenePvPRoom();
    ASSERT_TRUE(ReachesLobby());
    ui.Tap("Mode1v1");
    ui.Tap("Public");
    // The letter follows from the slot: 1 gives "SlotB". The order of picking is the order that
    // FaceEachOther expects later in the private match.
    for (int slot = 0; slot < kLineupSize; ++slot) {
      const std::string ship = "Ship" + std::to_string(LineupOf(isHost)[slot].value);
      ui.Seconds(1);
      ui.Tap(std::string("Slot") + "ABC"[slot]);
      ui.Tap("ShipList/" + ship);
      ui.Tap(ship + "/Confirm");
    }
    ASSERT_TRUE(ui.WaitFor("pvpArena/Play"));
    ui.Back();
    ASSERT_TRUE(ReachesLobby());
  }

  void InviteThroughChat() {
    if (isHost) {
      ui.Tap("Mode1v1");
      ui.Tap("Create");
      ui.Tap("Room/Invite");
    } else {
      WaitScene::Instance()->LoadScene(SceneName::Home);
      ASSERT_TRUE(Reaches(SceneName::Home));
    }
    ASSERT_TRUE(Settle());
    // The guest opens the chat only after this meeting, when the host's invitation has been sent
    // and settled.
    one.Meet();
    if (isHost) return;
    CanvasPopup::instance()->Show("ShowChatPopup");
    ASSERT_TRUE(ui.WaitFor("Messages/Join", 20));
    ui.Tap("Messages/Join");
  }

  void FaceEachOther() {
    // Each hands over its own name and gets the one that its versus screen has to show.
    const std::string otherName = one.Meet(AccountInfomation::Username());
    ASSERT_TRUE(Shows("pvpDetailWaiting/Enemy/Name", otherName));
    EXPECT_EQ(Match().pvpShipUsings, LineupOf(isHost));
    EXPECT_EQ(*Match().GetFirstListShipOtherUser(), LineupOf(!isHost));
    ui.Seconds(1);
    Picture("versus");
  }

  // --- The battle ---

  static Player& Ship() { return *Player::Instance(); }
  // The sign stays in the scene and is only faded, so its alpha tells. Call it only while the
  // battle's top panel exists.
  static bool IsOtherShownAway() {
    return Driver::Find("Top/Disconnected")->Get<engine::Image>()->color.a > 0;
  }
  // False if the game has not followed.
  static bool SetOnline(bool on) {
    // Changing the reach is not enough: the login notices it some ticks later, and the steps build
    // on its new state.
    static_cast<engine::DesktopDevice&>(engine::Device::Get())
        .SetReach(on ? engine::Reach::Carrier : engine::Reach::None);
    return TickUntil([on] { return Login::Get().IsOnline() == on; });
  }

  // Ships neither fire nor are hurt unless a step wants it.
  void StartClean() {
    ASSERT_TRUE(Reaches(SceneName::NEW_Gameplay_PvP) && ui.WaitFor("Top/Own", 30));
    ASSERT_TRUE(ui.Until([] { return !Driver::Find("pvpDetailWaiting"); }, 20));
    safe = Ship().untouchable.Ask();
    // FliesToWave gives this token back for the time of its flight and then takes a new one.
    holdsFire = Ship().AttackComp->Block();
    EXPECT_EQ(Ship().AttackComp->typeShip, LineupOf(isHost)[0].Index());
    // Three ships stand on each side, an "o" for each; a fallen one turns to "x".
    EXPECT_EQ(Strip("Own") + Strip("Opponent"), "oooooo");
    // Comparing text works since the minutes have two digits: "04:57" is greater than "04:50".
    EXPECT_GT(ui.TextOf("Clock/Text"), "04:50");
    ExpectPanelsAgree();
  }

  // Both sides must call this together, as it holds two meetings. Each compares what it shows of
  // the opponent with what the opponent says of itself.
  void ExpectPanelsAgree() {
    const int slot = Player::Instance()->Get<versus::MatchShips>()->ShipPvPCurrent();
    const std::string health =
        engine::Format("{0}/{1}", Match().GetHpCurrents()[slot], Match().shipHPMaxs[slot]);
    EXPECT_TRUE(Shows("Opponent/Health", one.Meet(health))) << ui.TextOf("Opponent/Health");
    EXPECT_EQ(Strip("Opponent"), one.Meet(Strip("Own")));
  }

  // The fire is held again even if the wave was not reached in 90 seconds, so a failed flight
  // leaves the battle as quiet as it was.
  bool FliesToWave(int wave) {
    Ship().AttackComp->Unblock(holdsFire);
    const engine::Ref<SceneObject> pilot = MakePilot();
    const bool isThere =
        ui.Until([&] { return ui.TextOf("Own/Wave") == "WAVE " + std::to_string(wave); }, 90);
    Destroy(*pilot);
    holdsFire = Ship().AttackComp->Block();
    return isThere;
  }

  // Who comes in that wave, and where.
  std::string EnemiesOfWave(int wave) {
    const auto turn = [] { return EnemyManager::Instance()->GetTurnDataCurrent(); };
    // The index counts from zero: wave 1 is index 0. An empty text means that the wave didn't come
    // in time; a wave without enemies would still give a hash.
    if (!ui.Until([&] { return turn() && turn()->index == wave - 1; }, 20)) return {};
    std::string all;
    for (const auto* kind : {&turn()->baseEnemy, &turn()->specialEnemy, &turn()->captainEnemy}) {
      for (const EnemyData& enemy : *kind) {
        const Vec3Custom at = enemy.movementData.value_or(EnemyMovementData()).originPos;
        all += engine::Format("{0} at {1} {2}, ", enemy.baseData.hp, at.x, at.y);
      }
    }
    return std::to_string(std::hash<std::string>()(all));
  }

  void FlyTheSameWaves() {
    const std::string drawn = Match().pvpLevelRuntimeDatas->ToString();
    // In the first duel the remembered draw is still empty, so the comparison bites in the
    // rematch.
    EXPECT_NE(std::exchange(lastDrawn, drawn), drawn) << "a rematch draws anew";
    const std::string level = std::to_string(std::hash<std::string>()(drawn));
    EXPECT_EQ(one.Meet(level), level);
    // Read before the flight, since the current turn has moved on once wave 2 is there.
    const std::string first = EnemiesOfWave(1);
    ASSERT_TRUE(FliesToWave(2));
    const std::string second = EnemiesOfWave(2);
    ASSERT_FALSE(first.empty() || second.empty());
    EXPECT_EQ(one.Meet(first + " " + second), first + " " + second);
    EXPECT_TRUE(ui.Until([] { return Match().GetFirstOtherUserData()->wave >= 2; }));
  }

  static versus::PvpItemCardDrop* DroppedTrapCard() {
    for (auto* drop : engine::Objects().FindAll<versus::PvpItemCardDrop>()) {
      if (drop->Card()->cardType == versus::CardType::SEND_TRAP) return drop;
    }
    return nullptr;
  }

  void SendTrap() {
    versus::PvpCardManager& cards = *versus::PvpCardManager::Instance();
    // Zero stands for no card yet. The host listens to its sending, the guest to its receiving.
    int card = 0;
    engine::Referable listener;
    (isHost ? cards.onSendCardToOther : cards.onReceivedCardFromOther)
        .Add(&listener, [&](versus::CardRef which) { card = which->id; });
    if (isHost) {
      ASSERT_TRUE(FliesToWave(3));
      ASSERT_FALSE(engine::Objects().FindAll<versus::PvpItemCardDrop>().empty());
      while (!DroppedTrapCard()) cards.DropCards();  // not every drop has one
      // The reference turns false when the drop is gone. Until then the ship is set onto it each
      // time, so a moving drop is caught too.
      const engine::Ref<versus::PvpItemCardDrop> drop = DroppedTrapCard();
      ASSERT_TRUE(ui.Until([&] {
        if (drop) Ship().object->SetPosition(drop->object->WorldPosition());
        return card != 0;
      }));
    }
    // Only the host's number matters here. The guest may still hand over 0, and compares its own
    // after the trap has appeared.
    const std::string sent = one.Meet(std::to_string(card));
    if (isHost) return;
    const auto traps = [] { return engine::Objects().FindAll<traps::TrapBase>(); };
    // A trap that came by card has no trapData, which tells it from the others.
    const auto isOfCard = [](const traps::TrapBase* trap) { return !trap->trapData; };
    EXPECT_TRUE(ui.Until([&] { return std::ranges::any_of(traps(), isOfCard); }, 15));
    EXPECT_EQ(std::to_string(card), sent);
    ui.Seconds(1.5f);
    Picture("trap");
  }

  void LoseShip() {
    // Must be read before the health is set: "xxo" means that no ship is left to take over, and
    // waiting for one would fail.
    const bool isLast = Strip("Own") == "xxo";
    Ship().Health->SetHealthCurrent(0);
    if (!isLast) EXPECT_TRUE(ui.Until([] { return !Ship().IsDead(); }));
  }

  // What happened meanwhile, on either side, is known afterwards.
  void GuestIsAwayForAWhile() {
    if (isHost) {
      EXPECT_TRUE(ui.Until(&IsOtherShownAway));
      ui.Seconds(1);
      Picture("away");
      // Both sides change while the line is down: the host goes to 33, the guest loses a ship and
      // goes to 17. Afterwards the host must show the guest's 17, and the guest the host's 33.
      Ship().Health->SetHealthCurrent(33);
    } else {
      ASSERT_TRUE(SetOnline(false));
      LoseShip();
      Ship().Health->SetHealthCurrent(17);
      ui.Seconds(8);
      ASSERT_TRUE(SetOnline(true));
    }
    ExpectPanelsAgree();
    // Both look at the guest's ships: the host as its opponent's, the guest as its own.
    EXPECT_EQ(Strip(isHost ? "Opponent" : "Own"), "xoo");
    EXPECT_FALSE(IsOtherShownAway());
    EXPECT_FALSE(PvPWSExtension::State().isEndedGame);
  }

  // The last ship falls where the room can't hear of it.
  void GuestFalls() {
    if (isHost) return;
    LoseShip();
    // The loss of the second ship has to reach the room before the line is cut, so that only the
    // last one falls unheard.
    ASSERT_TRUE(Settle());
    ASSERT_TRUE(SetOnline(false));
    LoseShip();
    ui.Seconds(4);
    ASSERT_TRUE(SetOnline(true));
  }

  // --- After the battle ---

  static std::string Column(const std::string& side) {
    std::string all;
    for (const char* part : {"/Name", "/Wave/Value", "/HpLoss/Value"})
      all += Driver::TextOf("Result/" + side + part) + " ";
    return all;
  }

  // What one screen shows under "Enemy" must equal what the other shows under "Me", so both have
  // to agree on name, wave and lost health.
  void CompareResults() {
    ASSERT_TRUE(ui.WaitFor("Result/Prompt/Replay", 20));
    EXPECT_TRUE(Driver::Find(isHost ? "Result/Won" : "Result/Lost"));
    EXPECT_EQ(Column("Enemy"), one.Meet(Column("Me")));
    ui.Seconds(0.5f);
    Picture("result");
  }

  void AskForRematch() {
    if (isHost) ui.Seconds(7);  // the guest's wish outlasts a read of the room's state
    ui.Tap("Prompt/Replay");
  }

  void GuestNeverComesBack() {
    // The guest's script ends here, in the middle of the rematch, which leaves the host alone in
    // the room.
    if (!isHost) return;
    ASSERT_TRUE(ui.Until(&IsOtherShownAway, 60));
    // Five seconds before the longest absence is over the match must still run; the result then
    // has 20 seconds to appear.
    ui.Seconds(standin::arena::kLongestAbsence - 5);
    EXPECT_FALSE(PvPWSExtension::State().isEndedGame);
    ASSERT_TRUE(ui.WaitFor("Result/Next", 20));
    EXPECT_TRUE(Driver::Find("Result/Won"));
    ui.Tap("Result/Next");
    ASSERT_TRUE(ReachesLobby());
    // The first duel and the rematch.
    EXPECT_EQ(PvPManager::Get().totalWin, 2);
  }

  // The prefix keeps the two processes from writing to the same picture.
  void Picture(const std::string& name) const { ui.Picture((isHost ? "host_" : "guest_") + name); }

  OneOfTwo& one;
  // Initialized from the reference above, so it has to stay declared after it.
  const bool isHost = one.isFirst;
  engine::Token safe, holdsFire;
  std::string lastDrawn;
};

TEST(TwoGames, DuelByInvitationThroughALostLineAndARematch) {
  PlayTwoGames([](OneOfTwo& one) { Duelist(one).Play(); });
}

}  // namespace
}  // namespace game::pvp
