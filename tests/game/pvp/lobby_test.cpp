// The arena's lobby by touch, against the stand-in.
#include "engine/asset/downloads.h"
#include "engine/ui/input_field.h"
#include "game/app/loading.h"
#include "game/data/currency/currency_data.h"
#include "game/pvp/lineup/pop_up_arena_1v1.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/social/chat/chat_messages.h"
#include "game/ui/notices/session_voice.h"
#include "game/ui/popups/canvas_popup.h"
#include "standin/server/arena/room.h"
#include "tests/engine/file/full_disk.h"
#include "tests/game/arena_results.h"
#include "tests/game/driver.h"
#include "tests/game/expected_errors.h"
#include "tests/game/pvp_match.h"
#include "tests/game/rewards.h"
#include "tests/game/toasts.h"
#include "tests/game/whole_app.h"

namespace game::pvp {
namespace {

struct ArenaLobby : OnlineTest {
  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    for (const char* world : {"Chapter2", "Chapter3", "Chapter4"})
      engine::Downloads::Made().Set(world, {.bytes = 0});
    // These indices count from zero while the widgets count from one, so 1, 2 and 4 are Ship2,
    // Ship3 and Ship5. Ship1 can be picked without being unlocked here; Ship8 stays locked.
    for (const int ship : {1, 2, 4}) ShipDataManager::UnlockShip(ShipIndex(ship));
  }
  // The battle is another room's, so the countdown leads nowhere here.
  void AwaitLobby() {
    // The lobby is ready once something is registered on countdownBegan. Clearing comes after that
    // wait, since an earlier one would leave in place what the lobby adds later.
    ASSERT_TRUE(ui.Until([] { return MatchNews().countdownBegan.Count() > 0; }, 20));
    MatchNews().countdownBegan.Clear();
    ASSERT_TRUE(Settle());
    ui.Seconds(1);
  }
  void Enter() {
    LoadScenePvPRoom();
    AwaitLobby();
  }
  static KtPvPConfig& Match() { return *KtPvPConfig::Instance(); }
  // Slots A, B and C get indices 4, 0 and 2, which are Ship5, Ship1 and Ship3.
  static void StoreLineup() {
    for (const auto& [slot, ship] : {std::pair{0, 4}, {1, 0}, {2, 2}}) Match().SetShipInSlot(slot, ship);
  }
  // Stops right after the tap on Create, while the answer is still a second away. The delay is set
  // last, so that entering the lobby is not slowed by it.
  void CreateOnASlowLine() {
    StoreLineup();
    Enter();
    ui.Tap("Mode1v1");
    ui.WaitFor("Create");
    server.Behave({.seconds = 1});
    ui.Tap("Create");
  }
  // The zero-based ships by place in the lineup. A join frame carries the same ships counted from
  // one.
  static std::array<int, 3> Stored() {
    return {Match().GetShipInSlot(0), Match().GetShipInSlot(1), Match().GetShipInSlot(2)};
  }
  static protocol::JoinPvPRoom Join(const std::string& frame) {
    return protocol::FromFrame<protocol::JoinPvPRoom>(engine::Json::Parse(frame));
  }
  bool Says(const std::string& text) {
    return ui.Until([&] { return ToastSays(text); });
  }
  // The first tap on a ship only selects it; its own Confirm button puts it into the slot.
  void Pick(const std::string& slot, const std::string& ship) {
    ui.Tap(slot);
    ui.Tap("ShipList/" + ship);
    ui.Tap(ship + "/Confirm");
  }

  Driver ui{*game, Driver::Pace::WithServer};
};

TEST_F(ArenaLobby, OpensWhenItsReadsTimeOutAndTheSeasonPassOnceItIsKnown) {
  PlayArena(server, 1, 0);
  PassTime(engine::TimeSpan::Days(14));
  server.Ignore(protocol::GetSeasonData::kCode);
  LoadScenePvPRoom();
  // Enter won't do here: the season's read gets no answer, so the wait must outlast its time-out.
  // Idle requests show that the read has ended.
  ASSERT_TRUE(
      ui.Until([] { return KtSceneSystem::IsScene(SceneName::PvP_Room) && Requests::Get().Idle(); }, 60));
  EXPECT_TRUE(ui.WaitFor("Mode1v1", 2));

  // The server answers again and the data is asked for anew. The season's rewards must then open
  // without a touch.
  server.Ignore(protocol::GetSeasonData::kCode, false);
  PvPManager::Get().Fetch();
  EXPECT_TRUE(ui.WaitFor("pvpSeason/ClaimAll"));
}

TEST_F(ArenaLobby, OpensAtOnceIfTheServerRefusesItsReadWhateverElseIsOnItsWay) {
  const Refusals expected;
  const std::string code = protocol::GetSeasonData::kCode;
  // The code may have been heard before the lobby opens, so the test waits for one more frame than
  // there was.
  const size_t heard = server.Heard(code).size();
  server.Ignore(code);
  server.Ignore(protocol::RequestGetTalent::kCode);
  // This request stays unanswered, so the requests are not idle. The lobby must open all the same,
  // which shows that it waits for its own read alone.
  Ask(protocol::RequestGetTalent{});
  LoadScenePvPRoom();
  ASSERT_TRUE(ui.Until([&] { return server.Heard(code).size() > heard; }));
  // The refusal is written by hand, because the server ignores this code. It is sent only after
  // the read was heard, when there is a request for it to end.
  server.SayToPlayer(R"({"c":")" + code + R"(","s":1})");
  EXPECT_TRUE(ui.WaitFor("Mode1v1", 2));
}

TEST_F(ArenaLobby, ALineupIsPickedDraggedAndSentWithTheSearch) {
  Enter();
  ui.Tap("Mode1v1");
  // With no lineup stored, a private room is refused.
  ui.Tap("Create");
  EXPECT_TRUE(Says("Please play 1 game in a public room first!!"));
  ui.Seconds(1.2f);
  ui.Picture("lobby_choice");
  ui.Tap("Public");
  ui.Seconds(1);
  ui.Picture("lobby_empty");
  Pick("SlotA", "Ship5");
  ui.Tap("SlotB");
  // Ship5 is in SlotA already, so in the list for SlotB it is marked as selected and a tap only
  // brings the toast.
  ui.Tap("ShipList/Ship5/Selected");
  EXPECT_TRUE(Says("This ship is already selected"));
  // The later tap wins: Ship1 is selected and Ship2 loses its Confirm button. The touch on the
  // locked Ship8 must not change that.
  for (const char* ship : {"Ship2", "Ship1"}) ui.Tap(ship);
  ui.TapAt(Driver::PlaceOf(*ui.Find("Ship8")));  // locked
  EXPECT_FALSE(ui.Find("Ship2/Confirm"));
  ui.Seconds(1.2f);
  ui.Picture("lobby_ships");
  ui.Tap("Ship1/Confirm");
  ui.Seconds(1);
  // Two of three slots are filled, and the button to play appears only with the third.
  EXPECT_FALSE(ui.Find("pvpArena/Play"));
  Pick("SlotC", "Ship3");
  ui.WaitFor("pvpArena/Play");
  EXPECT_EQ(Stored(), (std::array{4, 0, 2}));

  // The dragged slot is inserted, not swapped. Slots A, B, C hold Ship5, Ship1, Ship3; with C
  // moved to the front the order is C, A, B, so the ships are 3, 5, 1. The store keeps 4, 0, 2
  // until Play is tapped.
  ui.Drag(Driver::PlaceOf(*ui.Find("SlotC")), Driver::PlaceOf(*ui.Find("SlotA")));
  ui.Seconds(0.6f);
  ui.Picture("lobby_lineup");
  EXPECT_EQ(Stored(), (std::array{4, 0, 2})) << "until the next confirmation";
  ui.Tap("pvpArena/Play");
  ASSERT_TRUE(Settle() && ui.WaitFor("pvpFinding/Cancel"));
  EXPECT_EQ(Join(server.Heard("a4").at(0)).sp, (PerSlot{3, 5, 1}));
  // A public search shows no room. The id appears only when one is set, and going back takes it
  // away again.
  EXPECT_FALSE(ui.Find("pvpFinding/Room"));
  PopUpArena1v1::Instance()->SetRoomId("77");
  EXPECT_EQ(ui.TextOf("pvpArena/Room/Id"), "77");
  ui.Back();
  ASSERT_TRUE(Settle());
  EXPECT_FALSE(ui.Find("pvpArena/Room"));
  // Going back has told the server once, with an "l" command, that the player leaves.
  EXPECT_EQ(HeardCommands(server, "l").size(), 1u);
  EXPECT_EQ(Stored(), (std::array{2, 4, 0}));
  // SlotB kept its name when the drag moved it to the third place. So Ship2 replaces the last
  // ship, and 2, 4, 0 becomes 2, 4, 1.
  Pick("SlotB", "Ship2");
  EXPECT_EQ(Stored(), (std::array{2, 4, 1}));
}

TEST_F(ArenaLobby, APrivateRoomNeedsThreeOwnShipsShowsItsIdAndPostsIt) {
  StoreLineup();
  // The lineup is full, but index 7 is Ship8, which the player doesn't own. It is refused with the
  // same toast as an empty lineup.
  Match().SetShipInSlot(1, 7);  // locked
  Enter();
  ui.Tap("Mode1v1");
  ui.Tap("Create");
  EXPECT_TRUE(Says("Please play 1 game in a public room first!!"));
  StoreLineup();
  ui.Tap("Create");
  ASSERT_TRUE(Settle());
  ui.Tap("Room/Invite");
  EXPECT_TRUE(Says("Invitation sent"));
  ui.Picture("lobby_finding");
  EXPECT_EQ(ui.TextOf("pvpFinding/Id"), Match().roomID);
  ui.Tap("Room/Chat");
  ASSERT_TRUE(Settle());
  ui.Seconds(1);
  ui.Picture("lobby_chat");
  EXPECT_TRUE(ui.Find("chatPopup"));
  // Only the text of each message is compared, so it passes if the room's id was posted at least
  // once.
  EXPECT_TRUE(std::ranges::count(social::Chat().chatGlobalDatas, Match().roomID, &protocol::ChatUserData::m));
}

TEST_F(ArenaLobby, AFullPhoneEntersNoRoomUntilItCanSaveWhatTheMatchCosts) {
  StoreLineup();
  Enter();
  const engine::LogCapture log;
  // It is optional so that the disk can be given its room back in the middle of the test.
  std::optional<FullDisk> full(std::in_place);
  engine::Prefs().Set("music", 1);
  ui.Tap("Note/Ok");  // it is told once by itself
  ui.Tap("Mode1v1");
  ui.Tap("Create");
  EXPECT_TRUE(ui.Until([] { return ToastSays(engine::Texts::Of("notice-no-room")); }, 1));
  // The refusal must come before the request: a room made on the server would already be a match
  // whose cost can't be saved.
  EXPECT_TRUE(server.Heard(protocol::CreatePvPRoom::kCode).empty());
  full.reset();
  game->files.Finish();
  ASSERT_TRUE(ui.Until([] { return Login::Get().IsOnline(); }, 4));
  ui.Tap("Create");
  EXPECT_TRUE(ui.WaitFor("pvpFinding/Room/Id"));
}

TEST_F(ArenaLobby, AnInvitationJoinsOnceAndAGoneRoomLetsThePlayerOn) {
  StoreLineup();
  // The invitation loads the lobby by itself, so the test only waits for it.
  KtPvPConfig::Instance()->JumpToFindingPlayer("404");
  AwaitLobby();
  ASSERT_TRUE(Settle());
  // The lobby is ready and settled, and the join was sent exactly once. The room doesn't exist,
  // yet the player can go on to the taps below.
  ASSERT_EQ(server.Heard("a4").size(), 1u);
  EXPECT_EQ(Join(server.Heard("a4")[0]).r, "404");
  EXPECT_EQ(ui.TextOf("Profile/Count"), "0/50") << "a lobby that is entered directly asks for the season";

  ui.Tap("Mode1v1");
  ui.WaitFor("Typed/Join");
  // Eleven digits are typed and ten arrive: the last 1 is cut off.
  ui.Find("RoomId")->Get<engine::InputField>()->SetText("12345678901");
  ui.Tap("Typed/Join");
  ASSERT_TRUE(Settle());
  ASSERT_EQ(server.Heard("a4").size(), 2u);
  EXPECT_EQ(Join(server.Heard("a4")[1]).r, "1234567890");
}

TEST_F(ArenaLobby, AnInvitationWithoutAnAnswerLetsThePlayerOn) {
  StoreLineup();
  Enter();
  // Ignored only once the lobby is open, so that the join alone goes unanswered and must end by
  // its time-out.
  server.Ignore("a4");
  const NetworkTrouble expected;
  KtPvPConfig::Instance()->JumpToFindingPlayer("123456");
  ASSERT_TRUE(ui.WaitFor("pvpFinding/Looking"));
  EXPECT_TRUE(ui.Until([] { return ToastSays("Please check your internet connection!"); }, 12));
  ui.Seconds(1);
  EXPECT_FALSE(ui.Find("pvpFinding/Looking"));
}

TEST_F(ArenaLobby, ATypedIdJoinsThatRoom) {
  StoreLineup();
  Enter();
  Rival rival(server);
  std::string room;
  server.As(rival.id, [&](standin::Context& c) {
    standin::arena::CreatePrivate(c, rival.join);
    // Nobody else has made a room in this test, so the first one is the rival's.
    room = c.Live<standin::arena::Rooms>().byId.begin()->first;
  });
  ui.Tap("Mode1v1");
  ui.WaitFor("Typed/Join");
  ui.Find("RoomId")->Get<engine::InputField>()->SetText(room);
  ui.Tap("Typed/Join");
  ASSERT_TRUE(AwaitPhase(protocol::PvP5StateEnum::WaitingCountdown));
  // The phase can change before the opponent's data is here, so this is waited for as well.
  EXPECT_TRUE(TickUntil([] { return Match().GetOtherUserData(); }));
}

TEST_F(ArenaLobby, TheBackKeyEndsASearchThatHasNoAnswerYet) {
  CreateOnASlowLine();
  ui.Back();
  // Four seconds outlast the answer that is one second late. When it comes, it must neither bring
  // the search back nor start the ping.
  ui.Seconds(4);
  EXPECT_FALSE(ui.Find("pvpFinding") || Match().usingPvPPing);
  ui.Tap("Mode1v1");
  ui.Tap("Create");
  EXPECT_TRUE(ui.WaitFor("pvpFinding/Cancel"));
}

TEST_F(ArenaLobby, TheBackKeyThatClosesANoteLeavesTheSearchAlone) {
  CreateOnASlowLine();
  SessionVoice::Instance()->Note("Your device is full");
  // Well within the second that the answer takes, so Back finds both the note and the pending
  // search and may close only the note.
  ui.Seconds(0.2f);
  ui.Back();
  EXPECT_FALSE(ui.Find("Note/Ok"));
  EXPECT_TRUE(ui.WaitFor("pvpFinding/Cancel"));
}

TEST_F(ArenaLobby, QuittingDuringASearchLeavesTheRoom) {
  StoreLineup();
  Enter();
  ui.Tap("Mode1v1");
  ui.Tap("Create");
  ASSERT_TRUE(Settle() && ui.WaitFor("pvpFinding/Cancel"));
  game.reset();
  // The game is gone and nothing can be ticked, so the test sleeps in real time, up to 2000 times
  // 10 ms, or 20 seconds, until the server has heard the farewell.
  for (int wait = 0; wait < 2000 && HeardCommands(server, "l").empty(); ++wait)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  EXPECT_EQ(HeardCommands(server, "l").size(), 1u);
}

TEST_F(ArenaLobby, ADailyRewardIsPaidOnceAndNotWhileOffline) {
  PlayArena(server, 2, 0);
  Enter();
  ui.Picture("lobby");
  EXPECT_TRUE(ui.Find("DailyTab/Badge"));
  ui.Tap("DailyTab");
  EXPECT_EQ(ui.TextOf("DailyPoint"), "Daily Points: <color=white>75</color>");
  const int gold = CurrencyDataSystem::Gold();
  ui.Tap("Milestones/Row0");
  TakeReward(ui, "dialogRewardBigger");
  ui.Picture("lobby_daily");
  ui.Tap("Milestones/Row0");
  EXPECT_TRUE(Says("Reward already claimed!"));
  ui.Tap("Milestones/Row2");
  EXPECT_TRUE(Says("Please reach the required points to claim this reward!"));
  // Row0 was tapped twice and Row2 was refused, so exactly one reward of 1000 has been paid.
  EXPECT_EQ(CurrencyDataSystem::Gold() - gold, 1000);
  EXPECT_EQ(liveops::BattlePassManager::Now().point, 100);

  GoOffline();
  ui.Tap("Milestones/Row1");
  // The tap while offline must leave the milestone as it was, so that it can still be claimed once
  // the line is back.
  EXPECT_EQ(PvPManager::Get().ProcessStatus(1), DailyStatus::Claimable);
  ASSERT_TRUE(GoOnline());
  ui.Tap("Milestones/Row1");
  // Rows 0 and 1 are claimed and Row2 is out of reach at 75 points, so nothing is left for the
  // badge to announce.
  EXPECT_FALSE(ui.Find("DailyTab/Badge"));

  // The claims must be confirmed before the day changes, or the jump would overtake them.
  ASSERT_TRUE(Settle());
  PassTime(engine::TimeSpan::Days(1));
  EXPECT_TRUE(ui.Until([&] { return ui.TextOf("DailyPoint") == "Daily Points: <color=white>0</color>"; }));
  EXPECT_EQ(PvPManager::Get().ProcessStatus(0), DailyStatus::Locked);
}

TEST_F(ArenaLobby, YesterdaysDailyRewardIsGoneAtMidnightAndTodaysCanBeClaimed) {
  PlayArena(server, 2, 0);
  Enter();
  ui.Tap("DailyTab");
  // The phone runs 1.9 seconds ahead of the server and each passage takes 2.5 seconds, so around
  // midnight the two sides can disagree about the day.
  SetAhead(engine::TimeSpan::Seconds(1.9));
  server.Guide([](const std::string&) { return standin::Passage{.seconds = 2.5f}; });
  // The jump is whatever is left of the day: two hours if it is 22:00.
  PassMidnight();
  // Tapped before the server's word on the new day can arrive, so the game itself must know that
  // yesterday's points are void.
  ui.Tap("Milestones/Row0");
  EXPECT_TRUE(Says("Please reach the required points to claim this reward!"));
  // Long enough for three passages of 2.5 seconds, so what was on its way at midnight has arrived
  // before new points are earned.
  ui.Seconds(8);
  PlayArena(server, 2, 0);
  Await(Ask(protocol::GetPvPDailyReward{}));
  EXPECT_EQ(PvPManager::Get().ProcessStatus(0), DailyStatus::Claimable);
}

TEST_F(ArenaLobby, AnEndedSeasonIsClaimedBoughtLateAndReset) {
  PlayArena(server, 25, 0);
  PassTime(engine::TimeSpan::Days(14));
  AccountInfomation::SetCountryAndTimezone("br", 0);
  Enter();
  ASSERT_TRUE(ui.WaitFor("pvpSeason/ClaimAll"));
  ui.Back();
  ui.Tap("Mode1v1");
  EXPECT_TRUE(Says("Please claim the season reward and reset to play the new season"));
  EXPECT_EQ(ui.TextOf("Profile/Count"), "1,072/1,500");
  EXPECT_EQ(ui.Find("Profile/Flag")->Get<engine::Image>()->picture.name, "Flags/br");
  ui.Tap("Profile/Season");
  ui.Tap("ClaimAll");
  ASSERT_TRUE(Settle());
  TakeReward(ui, "dialogRewardBigger");
  // Claiming all stops at the rank that was reached: Row5 is paid, Row6 is not.
  EXPECT_TRUE(ui.Find("Ranks/Row5/Normal/Claimed") && !ui.Find("Ranks/Row6/Normal/Claimed"));

  ui.Tap("Tracks/Plus");
  ui.Seconds(0.6f);
  ui.Picture("lobby_packs");
  // After No the pack must still be for sale, or the second round would find no Buy button.
  for (const char* answer : {"No", "Yes"}) {
    ui.Tap("pvpSeasonPacks/Plus/Buy");
    ui.Tap(answer);  // the desktop's store asks
  }
  // A pass bought after the season's end claims its track for that season without another tap on
  // ClaimAll. Premium was not bought and stays locked below.
  ASSERT_TRUE(TickUntil([] { return PvPManager::Get().Of(Track::Plus).endSeasonClaimStatus; }));
  TakeReward(ui, "dialogRewardBigger");
  EXPECT_FALSE(ui.Find("pvpSeasonPacks/Plus/Buy"));
  ui.Back();
  ui.Seconds(0.3f);
  ui.Picture("lobby_season");
  EXPECT_TRUE(ui.Find("Ranks/Row5/Plus/Claimed") && ui.Find("Ranks/Row5/Premium/Locked"));

  ui.Tap("NewSeason");
  ui.Seconds(1.7f);
  ui.Picture("lobby_new_season");
  EXPECT_TRUE(ui.TextOf("Status").starts_with("Season ends in"));
  ui.Back();
  EXPECT_EQ(ui.TextOf("Profile/Count"), "0/50");
  ui.Tap("Mode1v1");
  ui.WaitFor("Public");
}

TEST_F(ArenaLobby, OnASlowLineAPassAndANewSeasonWaitForEachOther) {
  PlayArena(server, 25, 0);
  PassTime(engine::TimeSpan::Days(14));
  Enter();
  ui.Tap("ClaimAll");
  ASSERT_TRUE(Settle());
  TakeReward(ui, "dialogRewardBigger");

  const int season = PvPManager::Get().rewardSeason;
  server.Behave({.seconds = 2});
  ui.Tap("Tracks/Plus");
  ui.Tap("pvpSeasonPacks/Plus/Buy");
  ui.Tap("Purchase/Yes");
  // The purchase is confirmed but its answer takes two seconds, so NewSeason is tapped while the
  // server doesn't know of the pass. A reset now would lose the rewards just paid for.
  ui.Seconds(0.1f);
  ui.Back();
  ui.Tap("NewSeason");
  EXPECT_EQ(PvPManager::Get().rewardSeason, season) << "the server has yet to hear of the pass";
  ASSERT_TRUE(TickUntil([] { return PvPManager::Get().Of(Track::Plus).endSeasonClaimStatus; }));
  TakeReward(ui, "dialogRewardBigger");
  ASSERT_TRUE(Settle());

  // Now the other way round: the game moves on to the new season at once, though its request gets
  // no answer. Until it does, no pass may be sold.
  server.Ignore(protocol::ResetToNewSeason::kCode);
  ui.Tap("NewSeason");
  ui.Seconds(1.6f);
  EXPECT_GT(PvPManager::Get().rewardSeason, season);
  ui.Tap("Tracks/Plus");
  ui.Tap("pvpSeasonPacks/Premium/Buy");
  ui.Seconds(0.3f);
  EXPECT_FALSE(ui.Find("Purchase/Yes")) << "the new season would end the pass";
}

TEST_F(ArenaLobby, ADialogThatWasOpenAsTheSeasonEndedLeadsToItsRewards) {
  StoreLineup();
  Enter();
  ui.Tap("Mode1v1");
  ui.WaitFor("Create");
  // The season ends behind the open dialog, so its Create button is out of date. The tap must lead
  // to the rewards and not to a search.
  PassTime(engine::TimeSpan::Days(14));
  ui.Tap("Create");
  EXPECT_TRUE(ui.WaitFor("pvpSeason/ClaimAll", 20));
  EXPECT_TRUE(server.Heard("a6").empty());
}

TEST_F(ArenaLobby, ASeasonThatEndsWhileThePhoneSleepsInTheLobbyShowsItsRewards) {
  StoreLineup();
  Enter();
  ui.Tap("Mode1v1");
  ui.WaitFor("Create");
  GoOffline();
  // The season ends while no news can reach the game, so it has to find out after the line is
  // back.
  PassTime(engine::TimeSpan::Days(14));
  ASSERT_TRUE(GoOnline() && Settle());
  ui.Tap("Create");
  ui.Back();
  ASSERT_TRUE(ui.WaitFor("pvpSeason/ClaimAll"));
  ui.Back();
  ui.Seconds(3);
  EXPECT_FALSE(ui.Find("pvpSeason")) << "once is enough";
}

TEST_F(ArenaLobby, AnInvitationWaitsToHearThatTheSeasonIsOver) {
  StoreLineup();
  PlayArena(server, 2, 0);
  PassTime(engine::TimeSpan::Days(14));
  server.Ignore(protocol::GetSeasonData::kCode);
  Match().JumpToFindingPlayer("404");
  // This also settles, so the unanswered read has ended by now. The invitation must still be
  // waiting, since no answer doesn't mean that the season goes on.
  AwaitLobby();
  EXPECT_TRUE(ui.WaitFor("pvpFinding/Looking"));
  server.Ignore(protocol::GetSeasonData::kCode, false);
  PvPManager::Get().Fetch();
  EXPECT_TRUE(Says("Please claim the season reward and reset to play the new season"));
  EXPECT_TRUE(ui.WaitFor("pvpSeason/ClaimAll"));
  // The join was held back until the season was known, and then dropped instead of sent.
  EXPECT_TRUE(server.Heard("a4").empty() && !ui.Find("pvpFinding/Looking"));
}

TEST_F(ArenaLobby, ACanceledInvitationTakesNobodyOutOfAnotherRoom) {
  StoreLineup();
  server.Ignore(protocol::GetSeasonData::kCode);
  Match().JumpToFindingPlayer("404");
  AwaitLobby();
  // The invitation is canceled while it still waits for the season's data, and the player makes a
  // room of their own.
  ui.Tap("pvpFinding/Cancel");
  ui.Tap("Mode1v1");
  ui.Tap("Create");
  ui.WaitFor("pvpFinding/Room");
  server.Ignore(protocol::GetSeasonData::kCode, false);
  PvPManager::Get().Fetch();
  ASSERT_TRUE(ui.Until([] { return PvPManager::Get().GetRankingDataSuccess(); }, 60));
  // Time for a forgotten join to go out. If the arriving data still set it off, an "a4" frame
  // would take the player out of the new room.
  ui.Seconds(0.2f);
  EXPECT_TRUE(server.Heard("a4").empty());
}

TEST_F(ArenaLobby, SaysThatTheLineIsGoneInsteadOfWaitingWithoutEnd) {
  StoreLineup();
  for (const char* read : {protocol::GetSeasonData::kCode, protocol::GetPvPDailyReward::kCode})
    server.Ignore(read);
  Match().JumpToFindingPlayer("404");
  AwaitLobby();
  ui.WaitFor("pvpFinding/Looking");
  // With both reads unanswered only the loss of the line can end the waiting. The search says so,
  // and the daily tab offers to log in instead of loading on.
  GoOffline();
  EXPECT_TRUE(Says("Please check your internet connection!"));
  ui.Tap("DailyTab");
  EXPECT_TRUE(ui.WaitFor("Milestones/Offline/LogIn"));
}

TEST_F(ArenaLobby, TheAnnouncementLeadsThere) {
  CanvasPopup::instance()->Show("ShowPvpNewPopUp");
  ui.Seconds(1);
  ui.Picture("lobby_new");
  ui.Tap("pvpNew/Enter");
  // The button loads the lobby itself, so there is no call of Enter.
  AwaitLobby();
  ui.WaitFor("Mode1v1");
}

}  // namespace
}  // namespace game::pvp
