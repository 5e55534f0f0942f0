// The chat and its friends tab by touch, against the stand-in.
#include "engine/text/utf8.h"
#include "game/app/kept.h"
#include "game/core/time/time_texts.h"
#include "game/data/currency/currency_data.h"
#include "game/social/friends/chat_friend_content_ui.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/pvp/match/pvp_ws_extension.h"
#include "standin/server/messages/friends.h"
#include "tests/game/after_stage.h"
#include "tests/game/expected_errors.h"
#include "tests/game/online.h"
#include "tests/game/screen_faults.h"
#include "tests/game/toasts.h"
#include "tests/game/whole_app.h"

using namespace game;
using namespace game::social;

namespace {

// Each test begins with the chat open on the world channel and its history listed. The player has
// to be online before Home loads, and the wait for the badge makes sure that the friend requests
// have arrived.
struct ChatScreen : OnlineTest {
  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    BeginAfterStage(server, 10);
    game->Load("Home");
    ui.Tap("ToFleet");
    ASSERT_TRUE(ui.Until([] { return home::HasBadge(home::Entry::Chat); })) << "friend requests wait";
    ui.Tap("Right/Chat");
    ASSERT_TRUE(Lists("every day"));
  }
  // What the bubbles show, with '@' for an emoji.
  static std::string Listed() {
    // Each label ends with a line break, so a text that is looked for can't match across two
    // bubbles. The icons come from the label's own style, as the parser needs them to know which
    // tags are emoji.
    std::u32string all;
    for (const engine::Label* label : Driver::Find("Messages/Content")->AllBelow<engine::Label>())
      all += engine::ParseRichText(label->Words(), &engine::TextStyles::Find(label->style).icons).characters +
             U"\n";
    std::ranges::replace(all, engine::RichText::kIcon, U'@');
    return engine::ToText(all);
  }
  bool Lists(const std::string& text) {
    // The list is looked up first because Listed reads it without a check, and it may not exist
    // while a tab is changing.
    return ui.Until([&] { return Driver::Find("Messages/Content") && Listed().find(text) != text.npos; });
  }
  void Type(engine::Typed typed) {
    // The event only waits in the queue until the game runs, so the short time after it is needed
    // before the field can be read.
    engine::Input::Get().Add({.kind = engine::InputEvent::Kind::Type, .typed = std::move(typed)});
    ui.Seconds(0.05f);
  }
  // Sends a chat message as if the server passed it on: "&" goes to the world channel and ")" to a
  // private talk. A time of 0 becomes now; any other is kept, so a test can send an absurd one.
  void Push(const char* code, ChatUserData message) {
    message.t = message.t ? message.t : TimeExtension::GetUnixTimeCurrent();
    server.SayToPlayer(protocol::Write(protocol::ResBase{.c = code, .d = protocol::Write(message)}).Write());
  }
  // Waits for movements to end before it measures, then makes every fault of the popup a failure
  // of its own, so one look names them all.
  void Look(const std::string& name) {
    ui.Seconds(0.5f);
    for (const std::string& fault : ScreenFaults::Of(*Driver::Find("chatPopup"))) ADD_FAILURE() << fault;
    ui.Picture(name);
  }
  // The field's text with emoji as sprite tags, not as they were typed. It is a reference into the
  // live field, so the bar has to be on the screen.
  static std::string& Input() { return Driver::Find("Bar/Input")->Get<engine::InputField>()->text; }

  Driver ui{*game, Driver::Pace::WithServer};
};

TEST_F(ChatScreen, ABubbleIsNoWiderThanItsText) {
  ui.Seconds(0.2f);
  int seen = 0;
  for (const engine::Label* label : Driver::Find("Messages/Content")->AllBelow<engine::Label>()) {
    // Other labels, such as names, have frames that don't follow their text.
    if (label->object->name != "Message") continue;
    EXPECT_NEAR(label->Laid().covered.width, label->Get<engine::Frame>()->Width(), 5) << label->Words();
    ++seen;
  }
  // Without this the test would pass on an empty list.
  EXPECT_GT(seen, 4) << "some of them with several lines";
}

TEST_F(ChatScreen, PostsWithEmojiCoolsDownAndShowsOthersTextsHarmlessly) {
  ui.Tap("Bar/Input");
  Type({"Hello :) :D"});
  // One key press takes the whole emoji: ":D" goes and the smile and the blank stay.
  Type({.key = engine::EditKey::Backspace});
  EXPECT_EQ(Input(), "Hello <sprite name=smile> ");
  ui.Tap("Bar/Emoji");
  ui.Tap("Picker/Heart");
  Look("chat_picker");
  ui.Tap("Bar/Send");
  EXPECT_TRUE(Lists("Hello @ @") && Lists("Pilot" + AccountData::Now().id));
  // What is sent holds the short codes, not the field's sprite tags.
  EXPECT_EQ(Chat().chatGlobalDatas.back().m, "Hello :) (heart)");

  ui.Tap("Bar/Input");
  Type({"again"});
  Type({.key = engine::EditKey::Enter});
  // Enter during the cooldown posts nothing and must not lose the text, while the button counts
  // down the seconds left.
  EXPECT_EQ(Input(), "again");
  EXPECT_EQ(ui.TextOf("Send/Count"), "6");

  // Tags from another player must show as plain letters, not as a huge size or an icon. The line
  // break and the control character vanish, and only ":)" becomes an emoji, hence the single '@'
  // below.
  Push("&", {.u = "7", .n = "Eve", .m = "<size=900>big<sprite name=cry>\n\x01:)"});
  Push("&", {.i = protocol::kChatInvitation, .u = "8", .n = "ليلى", .m = "room"});
  EXPECT_TRUE(Lists("<size=900>big<sprite name=cry>@"));
  EXPECT_EQ(ui.TextOf("Join/Price"), "10") << "energy";
  ui.Tap("Join");
  Look("chat_world");
  // Extreme values in every field: a name and a text of 100,000 letters, a negative avatar and the
  // largest time. The screen must still be without faults.
  Push("&",
       {.u = "7", .n = std::string(100'000, 'W'), .a = -5, .m = std::string(100'000, 'W'), .t = INT64_MAX});
  EXPECT_TRUE(Lists("WWWW"));
  Look("chat_long");

  ui.Tap("Bar/Emoji");
  ui.WaitFor("Picker/Heart");
  ui.Tap("Tabs/Country");
  EXPECT_TRUE(Lists("from home"));
  EXPECT_TRUE(ui.Until([] { return !Driver::Sees("Picker/Heart"); }));
  Look("chat_country");
  // With the picker open, the back key and the close button take away only the picker. The chat
  // closes at the next press, as after this loop.
  for (const bool byKey : {true, false}) {
    ui.Tap("Bar/Emoji");
    ui.WaitFor("Picker/Heart");
    byKey ? ui.Back() : ui.Tap("chatPopup/Panel/Header/Close");
    EXPECT_TRUE(ui.Until([] { return !Driver::Sees("Picker/Heart"); }));
    EXPECT_TRUE(ui.WaitFor("Bar/Emoji")) << "the chat stays";
  }
  ui.Back();
  ui.WaitFor("Right/Chat");

  ui.Seconds(0.3f);
  server.Ignore(protocol::PvPCommand::kCode);  // there is no such room
  // Sets both flags, which together with the room's ID make a private room that the player can
  // invite others to.
  pvp::PvPWSExtension::State().isPrivateMode = pvp::KtPvPConfig::Instance()->usingPvPPing = true;
  pvp::KtPvPConfig::Instance()->roomID = "room7";
  ui.Tap("Right/Chat");
  ui.Tap("Bar/Challenge");
  EXPECT_TRUE(Lists("Duel me!") && !ui.Find("Join")) << "nobody joins their own room";
  // The chat opened on the country channel again, so the challenge went there. Its text is the
  // room's ID, and the bubble shows "Duel me!" instead.
  EXPECT_EQ(Chat().chatCountryDatas.back().m, "room7");
}

TEST_F(ChatScreen, FriendsAreMadeGiveEnergyOnceAndTalkInPrivate) {
  ui.Tap("Tabs/Friends");
  ui.Tap("SubTabs/Request");
  ui.WaitFor("Row2/Accept");
  Look("chat_requests");
  ui.Tap("Row0/Accept");
  // Three requests were waiting, so the third row goes when one is accepted.
  EXPECT_TRUE(ui.Until([] { return !Driver::Find("Row2/Accept"); }));
  ui.Tap("SubTabs/Invite");
  ui.Tap("Search/Field");
  {
    // The failed search logs an error, which is expected only within these braces; later ones
    // still fail the test.
    const ExpectedErrors unknown([](std::string_view line) { return line.ends_with("for ea"); });
    Type({"9000"});
    ui.Tap("Search/Find");
    EXPECT_TRUE(ui.Until([] { return ToastSays("No pilot has this ID"); }));
  }
  ui.Tap("Search/Field");
  Type({"3 "});  // a phone's keyboard adds the blank
  ui.Tap("Search/Find");
  ui.Tap("InviteButton");
  EXPECT_EQ(ui.TextOf("InviteButton"), "Sent");
  Look("chat_search");

  ui.Tap("SubTabs/Friend");
  ui.WaitFor("Row1/Receive");
  EXPECT_EQ(FriendInfomation::GetAllEnergy(), 4);
  Look("chat_friends");
  // Lets the server finish what is under way, so the energy read next is a sound starting point
  // for the sum.
  ASSERT_TRUE(Settle());
  const double energy = server.Number("energy");
  ui.Tap("Row0/Receive");
  ui.Seconds(2);
  ui.Picture("chat_gift");
  ui.Back();
  ui.WaitFor("Row0/Talk");
  // The button is used up, so the event is called directly to ask for the same gift twice. The
  // list is then fetched anew, so that the count comes from the server: one gift of 2 was paid,
  // and one of the 4 units' two gifts remains.
  engine::Objects().FindFirst<ChatFriendContentUI>()->ReceiveEnergyEvent(FriendInfomation::Friends()[0].u);
  Ask(protocol::GetFriendList{});
  ASSERT_TRUE(Settle());
  EXPECT_EQ(server.Number("energy"), energy + 2);
  EXPECT_EQ(FriendInfomation::GetAllEnergy(), 2);

  server.Ignore(protocol::GetFriendChatHistory::kCode);
  ui.Tap("Row0/Talk");
  EXPECT_TRUE(ui.Until([&] { return ui.Find("Messages/Offline/Waiting"); }, 1));
  // The request that was ignored gets no answer any more; the chat has to ask again by itself
  // within the 12 seconds.
  server.Ignore(protocol::GetFriendChatHistory::kCode, false);
  EXPECT_TRUE(ui.Until([&] { return ui.Find("Messages/Empty"); }, 12)) << "nothing was said yet";
  // From someone other than the friend in this talk. It must not be listed here, but marks its
  // sender's row as unread.
  Push(")", {.u = "90003", .n = "Other", .m = "elsewhere"});
  Push(")", {.u = "90014", .n = "AstroStorm", .m = "こんにちは ;)"});
  EXPECT_TRUE(Lists("こんにちは @"));
  EXPECT_EQ(Listed().find("elsewhere"), std::string::npos);
  Look("chat_private");
  ui.Tap("SubTabs/Friend");
  EXPECT_TRUE(ui.Find("Row1/Unread") && !ui.Find("Row0/Unread"));
  for (const bool byKey : {true, false}) {
    ui.Tap("Row0/Talk");
    ui.WaitFor("Bar/Input");
    byKey ? ui.Back() : ui.Tap("chatPopup/Panel/Header/Close");
    // The second tap lands where the button was, and must not close the whole chat after the talk.
    if (!byKey) ui.TapAt(Driver::PlaceOf(*ui.Find("chatPopup/Panel/Header/Close")));  // a double tap
    EXPECT_TRUE(ui.WaitFor("Row0/Talk")) << "both lead back to the list";
  }
  // With no history from the server, the player's own message has to be listed without waiting for
  // it.
  server.Ignore(protocol::GetFriendChatHistory::kCode);
  ui.Tap("Row1/Talk");
  ui.Tap("Bar/Input");
  Type({"early"});
  Type({.key = engine::EditKey::Enter});
  ui.Seconds(0.5f);
  EXPECT_TRUE(ui.Sees("own_message")) << "before the history has come";
  ui.Back();

  GoOffline();
  ui.Tap("Gifts/All");
  EXPECT_EQ(FriendInfomation::GetAllEnergy(), 2) << "the server can't hear it";
}

// In the field an emoji is a long tag, but keys, caret and taps must treat it as one character.
// Two steps to the left from the end of a, smile, b lead to the place after a, so the laugh and
// the c are put in there.
TEST_F(ChatScreen, TheCaretTakesAnEmojiForOneCharacter) {
  using engine::EditKey;
  ui.Tap("Bar/Input");
  Type({"a:)b"});
  for (const EditKey key : {EditKey::Left, EditKey::Left}) Type({.key = key});
  Type({":D"});
  Type({"c"});
  EXPECT_EQ(Input(), "a<sprite name=laugh>c<sprite name=smile>b");
  ui.Picture("chat_caret");
  Type({.key = EditKey::Delete});
  EXPECT_EQ(Input(), "a<sprite name=laugh>cb");

  const engine::Label& label = *Driver::Find("Bar/Input")->Get<engine::InputField>()->label;
  // Place 3 of a, laugh, c, b lies before the b. Its x is measured from the label's middle, which
  // is also where PlaceOf points, so the two can be added.
  const float fromMiddle = label.Laid().CaretAt(3).foot.x;
  ui.TapAt(Driver::PlaceOf(*label.object) + engine::Vec2{fromMiddle, 0});
  Type({"d"});
  EXPECT_EQ(Input(), "a<sprite name=laugh>cdb");

  for (int i = 0; i < 30; ++i) {
    Type({":)"});
    // However full the field is, its label must not begin or end inside a tag. Half a tag would
    // leave one bracket without its partner.
    EXPECT_EQ(std::ranges::count(label.Words(), '<'), std::ranges::count(label.Words(), '>'))
        << label.Words();
  }
}

TEST_F(ChatScreen, BeginsOnTheWorldAgainAtTheNextVisitHome) {
  ui.Tap("Tabs/Friends");
  // The app gets the focus while the friends are open, which must not bring that tab back at the
  // next visit.
  engine::Input::Get().focused.Raise(true);
  ui.Back();
  ui.Seconds(0.5f);
  game->Load("Home");
  ui.Seconds(1);
  ui.Tap("Right/Chat");
  EXPECT_TRUE(Lists("every day"));
  EXPECT_EQ(Chat().chatType, ChatType::GLOBAL);
}

TEST_F(ChatScreen, OffersNewGiftsOnTheNextDayWhetherItStaysOpenOrNot) {
  // Makes one friend, so a new day offers just one gift.
  ChatWSExtension::SendInvite("90001");
  ui.Tap("Tabs/Friends");
  for (const bool staysOpen : {true, false}) {
    ui.Tap("Gifts/All");
    ui.Seconds(2);
    // Closes the window with the gifts received. The chat below stays open, as the next round
    // needs it in one case and closes it itself in the other.
    ui.Back();
    EXPECT_EQ(FriendInfomation::GetAllEnergy(), 0);
    if (!staysOpen) ui.Tap("chatPopup/Panel/Header/Close");
    server.PassTime(engine::TimeSpan::Days(1));
    if (!staysOpen) ui.Tap("Right/Chat");
    EXPECT_TRUE(ui.Until([] { return FriendInfomation::GetAllEnergy() == kEnergyOfGift; })) << staysOpen;
  }
}

TEST_F(ChatScreen, ShowsThatItWaitsForAChannel) {
  server.Ignore(protocol::GetCountryChatHistory::kCode);
  ui.Tap("Tabs/Country");
  EXPECT_TRUE(ui.Until([&] { return ui.Find("Messages/Offline/Waiting"); }, 1));
  server.Ignore(protocol::GetCountryChatHistory::kCode, false);
  // The first request was lost, so these words can come only through a repeated one.
  EXPECT_TRUE(ui.Until([] { return Listed().find("pilots from home") != std::string::npos; }, 12));
  EXPECT_FALSE(ui.Find("Messages/Offline"));
  const engine::FadeGroup& flag = *Driver::Find("Corner/CountryIcon")->Get<engine::FadeGroup>();
  EXPECT_TRUE(ui.Until([&] { return flag.alpha == 1; }, 1));
  ui.Tap("Tabs/Friends");
  EXPECT_TRUE(ui.Until([&] { return flag.alpha == 0; }, 1)) << "it is the channel's";
}

TEST_F(ChatScreen, AsksAgainForFriendRequestsAndForAPilot) {
  // Loses the first request, checks that the list shows it is waiting, then lets answers through
  // again. The row can appear only if the screen repeats the request without another tap.
  const auto comesLate = [&](const char* code, const char* button, const char* row) {
    server.Ignore(code);
    ui.Tap(button);
    EXPECT_TRUE(ui.Until([&] { return ui.Find("Entries/Offline/Waiting"); }, 1)) << button;
    server.Ignore(code, false);
    EXPECT_TRUE(ui.Until([&] { return ui.Find(row); }, 15)) << row;
  };
  ui.Tap("Tabs/Friends");
  comesLate(protocol::GetFriendRequestList::kCode, "SubTabs/Request", "Row0/Accept");
  ui.Tap("SubTabs/Invite");
  Driver::Find("Search/Field")->Get<engine::InputField>()->SetText("90003");
  comesLate(protocol::GetProfileUserByID::kCode, "Search/Find", "Row0/InviteButton");
}

struct ChatWithoutFriendList : ChatScreen {
  void SetUp() override {
    // Has to come before the base's SetUp, as the login there already asks for the list.
    server.Ignore(protocol::GetFriendList::kCode);
    ChatScreen::SetUp();
  }
};

TEST_F(ChatWithoutFriendList, WaitsAndAsksAgain) {
  ChatWSExtension::SendInvite("90003");
  ui.Tap("Tabs/Friends");
  ui.Tap("SubTabs/Friend");
  EXPECT_TRUE(ui.Until([&] { return ui.Find("Entries/Offline/Waiting"); }, 1));
  server.Ignore(protocol::GetFriendList::kCode, false);
  EXPECT_TRUE(ui.Until([&] { return ui.Find("Row0/Talk"); }, 15));
}

TEST_F(ChatScreen, ShowsAFriendWhoIsAcceptedWhileListsAreLateOrLost) {
  // The first list comes 3 seconds late, the second not at all. The friend from the first round
  // stays, so the one accepted in the second is looked for in the next row.
  const std::pair<standin::Passage, const char*> cases[] = {{{.seconds = 3}, "Row0/Talk"},
                                                            {{.isAnswered = false}, "Row1/Talk"}};
  for (const auto& [list, row] : cases) {
    server.Guide([list](const std::string& code) {
      return code == protocol::GetFriendList::kCode ? list : standin::Passage();
    });
    ui.Tap("Tabs/Friends");
    ui.Tap("SubTabs/Request");
    ui.Tap("Row0/Accept");
    ui.Tap("SubTabs/Friend");
    ui.Seconds(1);
    // From here requests are answered again, so a repeated one can bring the list.
    server.Guide({});
    EXPECT_TRUE(ui.Until([&] { return ui.Find(row); }, 15)) << row;
  }
}

TEST_F(ChatScreen, ManyLooksOfflineLeaveOneQuestionForTheFriends) {
  GoOffline();
  for (int look = 0; look < 5; ++look) ui.Tap("Tabs/World"), ui.Tap("Tabs/Friends");
  int lists = 0;
  // Set before going online, so that the login's own request is counted. Five looks that each left
  // a request behind would make more than two.
  server.Guide([&](const std::string& code) {
    lists += code == protocol::GetFriendList::kCode;
    return standin::Passage();
  });
  ASSERT_TRUE(GoOnline());
  ui.Seconds(15);
  EXPECT_LE(lists, 2) << "theirs and the login's";
}

TEST_F(ChatScreen, ShowsAFriendsWholeLevelAfterALongName) {
  std::string id;
  server.With([&](standin::Accounts& accounts) {
    standin::Account& made = accounts.Make("user friend");
    id = made.id, made.texts["userName"] = "Maximilian_Alexander";
  });
  // Makes the friendship on the server alone, so the row shows a name that the client hasn't seen
  // before.
  server.AsPlayer([&](standin::Context& c) { c.Kept<standin::FriendCircle>().friends[id] = {}; });
  engine::Texts::Get().SetLanguage("ar");
  ui.Tap("Tabs/Friends");
  ui.WaitFor("Row0/Talk");
  const engine::TextLayout& name = Driver::Find("Row0/Name")->Get<engine::Label>()->Laid();
  // The level stands after the name, so a shortened text would lose it. The highest character
  // index is searched for, as in a right-to-left language the glyphs' order need not tell which
  // character is the last.
  EXPECT_EQ(std::ranges::max(name.glyphs, {}, &engine::PlacedGlyph::character).character,
            name.Characters() - 1);
}

TEST_F(ChatScreen, ShowsOnlyThePilotWhoWasLookedForLast) {
  ui.Tap("Tabs/Friends");
  ui.Tap("SubTabs/Invite");
  // Each answer takes a second and the searches are 0.3 seconds apart, so the first pilot's answer
  // arrives when the second ID is already being looked for. It must not fill the row.
  server.Behave({.seconds = 1});
  const ExpectedErrors unknown([](std::string_view line) { return line.ends_with("for ea"); });
  for (const char* id : {"90003", "nobody"}) {
    Driver::Find("Search/Field")->Get<engine::InputField>()->SetText(id);
    ui.Tap("Search/Find");
    ui.Seconds(0.3f);
  }
  EXPECT_TRUE(ui.Until([] { return ToastSays("No pilot has this ID"); }));
  EXPECT_FALSE(ui.Find("Row0/InviteButton"));
}

TEST_F(ChatScreen, RisesAboveTheKeyboardRefreshesItselfAndOpensProfiles) {
  const auto inputHeight = [] { return Driver::PlaceOf(*Driver::Find("Bar/Input")).y; };
  const auto keyboard = [&](float height) {
    engine::Input::Get().Add({.kind = engine::InputEvent::Kind::Keyboard, .place = {0, height}});
    ui.Seconds(0.2f);
  };
  ui.Tap("Bar/Input");
  ui.Seconds(0.3f);  // the screen has slid in
  const float low = inputHeight();
  keyboard(500);
  // The bar rises by the keyboard's height and comes down again with it, within 2 units.
  EXPECT_NEAR(inputHeight(), low + 500, 2);
  EXPECT_TRUE(Lists("always send back"));
  ui.Picture("chat_keyboard");
  // A wide blank and a plain one: the check for an empty message has to know both.
  Type({"\u3000 "});
  Type({.key = engine::EditKey::Enter});
  keyboard(0);
  EXPECT_NEAR(inputHeight(), low, 2);
  EXPECT_NE(Chat().chatGlobalDatas.back().u, AccountData::Now().id) << "spaces alone are not posted";

  // The message isn't added on the player's side, so it can be listed only once the chat asks the
  // server for news.
  ChatWSExtension::SendGlobalMsg("without an echo", protocol::kChatText, false);
  EXPECT_TRUE(ui.Until([] { return Listed().find("without an echo") != std::string::npos; }, 12));

  ui.Tap("Tabs/Friends");
  ui.Tap("SubTabs/Request");
  ui.WaitFor("Row0/Accept");
  const std::string listed = ui.TextOf("Row0/Name");
  ui.Tap("Row0/Face");
  ASSERT_TRUE(ui.WaitFor("Head/Avatar"));
  // The row adds the level to the name, so the profile's name is only its beginning.
  EXPECT_TRUE(listed.starts_with(ui.TextOf("Head/Name") + " (Lv.")) << listed;
  ui.Seconds(0.5f);
  ui.Picture("chat_profile");
  ui.Back();
  ui.WaitFor("Row0/Accept");
}

TEST_F(ChatScreen, RejectsShowsRelationsAndExchangesAllGifts) {
  // Settles first, so the copy holds what the server made of all requests sent so far.
  const auto circle = [&] { return Settle(), server.Kept<standin::FriendCircle>(); };
  const std::vector<std::string> asking = circle().requests;
  ui.Tap("Tabs/Friends");
  ui.Tap("SubTabs/Request");
  ui.WaitFor("Row0/Reject");
  const std::string rejected = ui.TextOf("Row0/Name");
  ui.Tap("Row0/Reject");
  // Only the first request may go, and the others keep their order.
  EXPECT_EQ(circle().requests, std::vector(asking.begin() + 1, asking.end()));
  EXPECT_TRUE(ui.Until([&] { return ui.TextOf("Row0/Name") != rejected; })) << "its row goes";

  std::string stranger;
  server.With([&](standin::Accounts& accounts) { stranger = accounts.Make("user stranger").id; });
  // The pilots 90001 and 90002 become friends at once, while the stranger's invitation stays open.
  // That gives the search one pilot of each relation; asking[1] is a request not yet answered, as
  // asking[0] was rejected above.
  for (const std::string& id : {stranger, std::string("90001"), std::string("90002")})
    ChatWSExtension::SendInvite(id);
  ui.Tap("SubTabs/Invite");
  for (const auto& [id, mark] :
       {std::pair{stranger, "Invited"}, {"90001", "IsFriend"}, {asking[1], "AcceptInvite"}}) {
    Driver::Find("Search/Field")->Get<engine::InputField>()->SetText(id);
    ui.Tap("Search/Find");
    ui.WaitFor(std::string("Row0/") + mark);
    EXPECT_FALSE(ui.Find("InviteButton"));
  }
  Look("chat_relation");

  GoOffline();
  // Emptied on the client only, so the friend can be back only through the list that the login
  // fetches.
  FriendInfomation::Friends().clear();
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_TRUE(FriendInfomation::IsFriend("90001")) << "a login asks for the list";

  ui.Tap("SubTabs/Friend");
  ui.Tap("Row0/Give");
  const auto gifted = [&](const char* id) {
    // A day that differs from a new friendship's means that the player has given a gift.
    return circle().friends[id].giftedOn != standin::Friendship().giftedOn;
  };
  EXPECT_TRUE(gifted("90001") && !gifted("90002"));
  const double energy = server.Number("energy");
  ui.Tap("Gifts/All");
  EXPECT_TRUE(gifted("90002"));
  // One tap gives to the friends still without a gift and receives from both: 2 units each make 4.
  EXPECT_EQ(server.Number("energy"), energy + 4);
  Ask(protocol::GetFriendList{});
  ASSERT_TRUE(Settle());
  EXPECT_EQ(FriendInfomation::GetAllEnergy(), 0);

  ui.Seconds(1);
  ui.Back();
  GoOffline();
  ui.Tap("Gifts/All");
  EXPECT_TRUE(ui.Until([] { return ToastSays("Please check your internet connection!"); }));
}

}  // namespace
