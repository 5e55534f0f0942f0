// Profiles, renaming, avatars and the leaderboard by touch, against the stand-in.
#include "engine/ui/input_field.h"
#include "game/data/account/account_information.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/social/avatars.h"
#include "game/state/social/boards/leader_board.h"
#include "game/state/social/profile/player_profile.h"
#include "game/ui/kit/profile/open_profile.h"
#include "game/ui/popups/canvas_popup.h"
#include "game/ui/popups/popup_loading.h"
#include "protocol/messages/passes.h"
#include "protocol/messages/pvp_season.h"
#include "standin/server/messages/arena_season.h"
#include "standin/server/messages/equipment.h"
#include "tests/game/driver.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"
#include "tests/game/toasts.h"
#include "tests/game/whole_app.h"

using namespace game;

namespace {

// The driver and the log capture are members, so they exist before SetUp runs, and the log is
// heard from the start of the app. A test body begins with the player already online; tests of the
// offline case have to go offline first.
struct Profiles : OnlineTest {
  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
  }
  // Sends the same request that opens another player's profile, only with the own ID. The head
  // shows that the popup is built, and the further 1.1 seconds let it settle before a test reads
  // or taps.
  void OpenOwn() {
    social::CreateRequestReadProfile(AccountInfomation::CurrentID());
    ui.WaitFor("Head/Avatar");
    ui.Seconds(1.1f);
  }
  // Puts the text straight into the field and taps Rename. It stops before the confirming dialog,
  // since a refused name must not bring that up; the caller taps Yes itself.
  void EnterName(const std::string& name) {
    ui.WaitFor("changeNamePopUp/Field");
    Driver::Find("changeNamePopUp/Field")->Get<engine::InputField>()->SetText(name);
    ui.Tap("changeNamePopUp/Rename");
  }
  // Polls until the object exists and its text holds the part. Find comes first because the popup
  // may still be under construction. A part is enough, so labels and markup around the value do
  // not matter.
  bool Reads(const std::string& path, const std::string& part) {
    return ui.Until(
        [&] { return Driver::Find(path) && Driver::TextOf(path).find(part) != std::string::npos; });
  }

  Driver ui{*game, Driver::Pace::WithServer};
  engine::LogCapture log;
};

TEST_F(Profiles, ANameIsChangedOnceAndOthersSeeIt) {
  OpenOwn();
  Driver::Picture("profile_own");
  EXPECT_FALSE(Driver::Find("AddFriend"));
  EXPECT_EQ(Driver::TextOf("Head/Name"), "Pilot" + AccountInfomation::CurrentID());
  // A power of zero would make the next check weak, as a bare "0" is found in many numbers.
  EXPECT_GT(social::CombatPowerOf(ShipIndex(0)), 0);
  EXPECT_TRUE(Reads("CP", engine::Format("{0:N0}", social::CombatPowerOf(ShipIndex(0)))));
  ui.Tap("Pen");
  // The first name is made of ideographic and zero-width spaces, so it looks blank though it is
  // twelve bytes long. The last one differs from a good name just by the space at its end.
  for (const char* refused : {"\u3000\u3000\u200b\u200b", "星の海", "Ada "}) {
    EnterName(refused);
    // The dialog gets time to appear; a check for its absence right after the tap would pass too
    // early.
    ui.Seconds(0.3f);
    EXPECT_FALSE(Driver::Sees("dialogconfirm/Yes")) << refused;
  }
  Driver::Picture("profile_rename");
  // The name looks like an opening markup tag. It must be shown and sent back as the four
  // characters typed.
  EnterName("<b>A");
  ui.Tap("dialogconfirm/Yes");
  EXPECT_TRUE(Reads("Head/Name", "<b>A"));
  // Renaming is spent: the button is gone, and a direct call that goes round the button is refused
  // too.
  EXPECT_FALSE(Driver::Find("Pen"));
  EXPECT_FALSE(social::Rename("Again"));

  // The server must have booked the rename before the connection is cut, or the second login could
  // bring back the old name.
  ASSERT_TRUE(ui.Until([&] { return server.Number("RNT") == 1; }));
  GoOffline();
  // Overwrites the local name, so that the right one can come from nowhere but the server after
  // the next login.
  AccountInfomation::SetUsername("login");
  ASSERT_TRUE(GoOnline());
  EXPECT_EQ(AccountInfomation::Username(), "<b>A");
  const auto seen = Ask(protocol::ReadProfileReq{AccountInfomation::CurrentID()});
  ASSERT_TRUE(ui.Until([&] { return seen.Ended(); }));
  EXPECT_EQ(seen->n, "<b>A");
}

TEST_F(Profiles, TheSeasonsMatchesAreShownToWhoFlewThem) {
  // Two wins in three matches are 66.7 percent, which the page rounds to 67%.
  for (const bool won : {true, false, true})
    server.AsPlayer([won](standin::Context& c) { standin::RecordArenaResult(c, c.account.id, won, c.now); });
  // The first question for the season goes unanswered while the profile opens. Answers are allowed
  // again before the tab is tapped, so the numbers can come only from a repeated question.
  server.Ignore(protocol::GetSeasonData::kCode);
  OpenOwn();
  server.Ignore(protocol::GetSeasonData::kCode, false);
  ui.Tap("Tabs/Arena");
  ui.Seconds(14);  // it is asked again
  // The bracket is the end of a markup tag before the number, so a 13 would not pass for a 3.
  EXPECT_TRUE(Reads("Matches", ">3") && Reads("WinRate", "67%"));
  Driver::Picture("profile_own_arena");
  ui.Back();
  social::CreateRequestReadProfile("90003");
  ui.Tap("Tabs/Arena");
  // Elo is awaited first, so that the absence of the other two is checked on a page that is really
  // there.
  EXPECT_TRUE(ui.WaitFor("Elo"));
  EXPECT_FALSE(ui.Find("Matches") || ui.Find("WinRate"));
}

TEST_F(Profiles, OnlyAnUnlockedAvatarCanBeChosen) {
  server.Give("knfuna", 1);
  OpenOwn();
  ui.Tap("Head/Avatar");
  EXPECT_FALSE(social::AvatarManager::HasUnlockNotice());
  ui.Tap("Avatar13");
  social::AvatarManager::changed().Raise();  // the own picture comes before it lights up
  ui.Seconds(1);
  // The chosen avatar is told by the colour of its frame, so two equal colours would mean that the
  // choice is not visible.
  const auto frame = [](const char* name) { return Driver::Find(name)->Get<engine::Image>()->color; };
  EXPECT_NE(frame("Avatar13"), frame("Avatar30"));
  Driver::Picture("profile_avatars");
  // The touch goes to the place of a locked avatar, and the earlier choice of 13 has to stand.
  ui.TapAt(Driver::PlaceOf(*Driver::Find("Avatar30")));
  EXPECT_EQ(social::AvatarManager::avaID(), 13);
}

TEST_F(Profiles, ABoardOpenedBeforeTheLoginComesWithIt) {
  GoOffline();
  CanvasPopup::instance()->Show("ShowDialogLeaderBoard");
  ui.Seconds(1);
  Driver::Picture("board_offline");
  EXPECT_FALSE(Driver::Find("Row0/Name"));
  // The board is not shown a second time: the popup that is already open has to fill itself after
  // the login.
  ASSERT_TRUE(GoOnline());
  EXPECT_TRUE(Reads("Row0/Name", "NovaHawk"));
}

TEST_F(Profiles, ABoardWhoseAnswerIsLostCanBeClosed) {
  server.Ignore(protocol::LeaderBoardReq::kCode);
  CanvasPopup::instance()->Show("ShowDialogLeaderBoard");
  ui.Seconds(5);  // the waiting overlay has given up
  ui.Tap("leaderboard/Close");
  EXPECT_TRUE(ui.Until([] { return !Driver::Sees("leaderboard/Close"); }, 2));
}

TEST_F(Profiles, AnOfflineBoardLogsInByItsButton) {
  GoOffline();
  CanvasPopup::instance()->Show("ShowDialogLeaderBoard");
  // The device now has a network, so the game begins to log in by itself. The test breaks those
  // tries one by one.
  static_cast<engine::DesktopDevice&>(engine::Device::Get()).SetReach(engine::Reach::Carrier);
  for (int failure = 0; failure < 4; ++failure) {  // each doubles the pause before the next try by itself
    ASSERT_TRUE(ui.Until([] { return Login::Get().Busy(); }, 30));
    Login::Get().BreakTryLoginAction();
  }
  ui.Seconds(5);
  // After four failures the pause is sixteen times the first one, so no try of its own falls into
  // these five seconds. Otherwise the rows could come without the button.
  ASSERT_FALSE(Login::Get().IsOnline() || Login::Get().Busy());
  ui.Tap("Offline/LogIn");
  EXPECT_TRUE(Reads("Row0/Name", "NovaHawk"));
}

TEST_F(Profiles, TheBoardShowsTheLastRequestAndItsRowsOpenProfiles) {
  // This progress puts the player first, which leaves Row1 to the best of the others.
  for (int stage = 1; stage <= 80; ++stage) server.Give("pL" + std::to_string(stage), stage < 70 ? 3 : 1);
  CanvasPopup::instance()->Show("ShowDialogLeaderBoard");
  EXPECT_TRUE(Reads("Row1/Name", "NovaHawk"));
  ui.Seconds(0.6f);
  Driver::Picture("board");
  EXPECT_TRUE(Driver::Find("Row0/IsMe"));
  EXPECT_EQ(Driver::TextOf("Own/Rank"), "1");
  // Row1 is scrolled out of sight, so the change of tabs starts from a list that has been moved.
  ui.Drag({360, 300}, {360, 900});
  ASSERT_FALSE(Driver::Sees("Row1"));
  // Both clicks are raised without a tick between them, so two requests overlap. The board must
  // end on Country, the later one; its Row1 is IronRider, where the first board had NovaHawk.
  for (const char* tab : {"Tabs/World", "Tabs/Country"})
    Driver::Find(tab)->Get<engine::Button>()->onClick.Raise();
  EXPECT_TRUE(Reads("Row1/Name", "IronRider"));

  ui.Tap("Row1");
  EXPECT_TRUE(Reads("Head/Name", "IronRider"));
  EXPECT_TRUE(Reads("Ranks/InWorld", "3"));
  EXPECT_FALSE(Driver::Find("Pen"));
  ui.Seconds(0.6f);
  Driver::Picture("profile_other");
  const std::string power = Driver::TextOf("ShipPower");
  ui.Tap("Ship7");
  EXPECT_EQ(Driver::TextOf("ShipPower"), power) << "a locked ship";
  // An open ship changes the number, which proves that the equality above is not due to a list
  // that ignores taps.
  ui.Tap("Ship0");
  EXPECT_NE(Driver::TextOf("ShipPower"), power);
  ui.Tap("Tabs/Arena");
  ui.Seconds(0.2f);
  EXPECT_TRUE(Driver::TextOf("Elo").ends_with("12,375")) << "counted while its page was hidden";
  Driver::Picture("profile_arena");
  ui.Tap("Tabs/Hunter");
  ui.WaitFor("CP");
  GoOffline();
  ui.Tap("AddFriend");
  ASSERT_TRUE(GoOnline());
  ui.Tap("AddFriend");  // still there, since nothing was sent
  EXPECT_FALSE(Driver::Find("AddFriend"));
}

TEST_F(Profiles, AHeroicRowOpensItsPlayer) {
  ASSERT_TRUE(Await(Ask(protocol::GetRankingGlobal{})));
  CanvasPopup::instance()->Show("ShowHeroicRankingPopUp");
  ui.Tap("Row1");
  ASSERT_TRUE(ui.WaitFor("Head/Name"));
  // The row holds name and level in one text. Comparing it with the profile's head avoids naming
  // the player who happens to be second.
  EXPECT_TRUE(Driver::TextOf("Row1/Name").starts_with(Driver::TextOf("Head/Name") + " Lv."));
}

TEST_F(Profiles, AFaceInTheChatMayBeOfAPilotWhoHasLeftTheGame) {
  // While this object lives, error lines with this beginning are expected; the unknown ID causes
  // one.
  const ExpectedErrors unknown(
      [](std::string_view line) { return line.starts_with("Error get from Server"); });
  social::CreateRequestReadProfile("7");
  EXPECT_TRUE(ui.Until([] { return ToastSays("No pilot has this ID"); })) << "his own line is not to blame";
}

TEST_F(Profiles, WornItemsAreShownAndThoseOfOthersWhenTheyArrive) {
  using namespace ships;
  // Measured before anything is put on, as the base for the comparison after equipping.
  const int bare = social::CombatPowerOf(ShipIndex(0));
  const auto gun = Await(EquipmentWSExtension::ClaimItemByCustomData({ItemType::Weapon, ItemRarity::Epic}));
  ASSERT_TRUE(
      ItemEquippedDataManager::EquipItem(*InventoryRuntimeManager::GetItemByID(gun->id), ShipNumber(1)));
  EXPECT_GT(social::CombatPowerOf(ShipIndex(0)), bare);
  // Two popups lie on top of each other by the end, the item's and the profile's, hence two steps
  // back. The pause lets one close before the next step.
  const auto expectTheGun = [&] {
    ui.Tap("Slots/Weapon");
    ui.WaitFor("itemDetailPopup/Panel");
    ui.Seconds(0.4f);
    Driver::Picture("profile_item");
    for (int popups = 2; popups > 0; --popups) ui.Back(), ui.Seconds(0.3f);
  };
  OpenOwn();
  expectTheGun();

  // The whole inventory is copied to a new account, so another player wears the same gun and the
  // same steps can check that profile.
  auto items = server.Kept<standin::Inventory>();
  items.items.back().eS = 1;
  std::string other;
  server.With([&](standin::Accounts& all) { other = all.Make("guest other").id; });
  server.As(other, [&](standin::Context& c) { c.Kept<standin::Inventory>() = items; });
  social::CreateRequestReadProfile(other);
  ui.WaitFor("AddFriend");
  ui.Seconds(0.6f);
  expectTheGun();
}

TEST_F(Profiles, TheLoginWaitsAMomentForTheCountryButNotForEver) {
  // Asks the server what it has been told. The string is returned right after the call, so
  // AsPlayer must have run the function by then.
  const auto country = [&] {
    std::string heard;
    server.AsPlayer([&](standin::Context& c) { heard = c.account.country; });
    return heard;
  };
  const NetworkTrouble expected;
  // Nothing answers at this port, so the login has to go through with an empty country.
  TheSettings().country = "http://127.0.0.1:1/";
  GoOffline();
  ASSERT_TRUE(GoOnline());
  EXPECT_EQ(country(), "");

  GoOffline();
  // Port 0 lets the system pick a free one, which Port() then reports. The reply is in capitals,
  // but the server must receive small letters.
  standin::Line service(0, {.posted = [](const std::string&, const std::string&) {
                          return std::string(R"({"country":"DE"})");
                        }});
  TheSettings().country = "http://127.0.0.1:" + std::to_string(service.Port());
  ASSERT_TRUE(GoOnline());
  EXPECT_EQ(country(), "de");
}

TEST_F(Profiles, AnAbsurdProfileIsShownHarmlessly) {
  protocol::ReadProfileResp reply;
  // The name joins a huge size tag, a line break, a byte that is invalid in UTF-8 and 100,000
  // letters.
  reply.id = "7", reply.n = "<size=900>\n\xff" + std::string(100000, 'x');
  reply.lv = "-3", reply.w = "2147483647", reply.cp = "99999999999999", reply.str = "many", reply.fS = 9;
  reply.sp.assign(40, -7), reply.dr.assign(40, 1 << 30), reply.drE.assign(8, 20777);
  const social::PlayerProfile profile = social::ProfileFrom(reply);
  // Numbers out of range are brought within limits: the favourite ship ends at 7, the stages at
  // 10000, and an impossible drone becomes none.
  EXPECT_EQ(profile.favouriteShip, 7);
  EXPECT_EQ(profile.stagesPassed, 10000);
  EXPECT_EQ(profile.DronesOn(7).droneIndexRight, drones::kNoDrone);
  // The second profile comes from an empty reply, so missing fields are shown as well as absurd
  // ones.
  for (const auto& shown : {profile, social::ProfileFrom({})}) {
    CanvasPopup::instance()->Show("ShowProfile", shown);
    ui.WaitFor("Ship7/Lock");
    EXPECT_LT(Driver::TextOf("Head/Name").size(), 40u);
    ui.Back();
    ui.Seconds(0.3f);
  }
}

TEST_F(Profiles, ABoardDropsBadRowsCutsNamesAndKnowsTheOwnRowByItsWholeId) {
  std::string wide;
  for (int i = 0; i < 25; ++i) wide += "星";
  // The first row has no name and gets "user" with five digits of its ID. The second has no ID and
  // is dropped. The third has the own ID with one more digit, so comparing beginnings would
  // wrongly take it for the own row.
  const social::LeaderBoard board = social::BoardFrom(
      Json::Map{{"rank", 140},
                {"arr", Json::List{Json::Map{{"id", "123456789"}, {"w", 12}}, Json::Map{{"sc", "much"}},
                                   Json::Map{{"id", AccountInfomation::CurrentID() + "0"}, {"n", wide}}}}});
  ASSERT_EQ(board.rows.size(), 2u);
  EXPECT_EQ(board.rows[0].name, "user12345");
  EXPECT_EQ(board.rows[0].stage, 11);
  // Each of the 25 characters takes three bytes. The cut at 60 bytes keeps 20 whole ones and
  // splits none.
  EXPECT_EQ(board.rows[1].name, wide.substr(0, 60) + "...");
  // Ranks follow the places in the reply, so the dropped row leaves a gap: 1, then 3.
  EXPECT_EQ(board.rows[1].rank, 3);
  EXPECT_EQ(board.own.rank, 140);
}

TEST_F(Profiles, APopupLoadsByReferenceForItsComponent) {
  // Empty means that nobody has called back yet, false that the call came without a popup. Only
  // true passes.
  std::optional<bool> found;
  PopupAddressableAsset::LoadPopupAsync<BasePopupUI>(
      engine::TemplateRef{"popups/leaderboard"}, {&server, [&](const BasePopupUI* popup) { found = popup; }});
  EXPECT_TRUE(ui.Until([&] { return found == true; }));
}

TEST_F(Profiles, TheLoadingRoutineCallsBackOnlyWithATemplate) {
  int calls = 0;
  for (const std::string key : {"nothing", "leaderboard"}) {
    CanvasPopup::instance()->Run(
        PopupAddressableAsset::LoadPopup(key, {&server, [&](const engine::SceneObject*) { ++calls; }}));
  }
  ui.Until([&] { return calls > 0; });
  // Once the good key has called back, a moment more would reveal a wrong call for "nothing".
  ui.Seconds(0.1f);
  EXPECT_EQ(calls, 1);
}

}  // namespace
