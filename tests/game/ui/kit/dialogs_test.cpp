/*
 * Plays the dialogs the way a player does: it opens them, taps, presses back and reads the texts
 * that stand on the screen. Rewards go through ClaimFlow, which shows them at once or one after
 * the other, and Arrivals keeps those not yet seen for the next menu. Other dialogs are opened by
 * name through CanvasPopup, and single widgets are built from a piece of JSON. While a dialog
 * opens, the back system is locked, so a test must wait for the lock to go before it closes
 * anything. Many checks therefore depend on the seconds that pass between two steps.
 */
#include "engine/asset/config.h"
#include "game/app/game_manager.h"
#include "game/app/kept.h"
#include "game/app/loading.h"
#include "game/app/progress.h"
#include "game/data/currency/currency_data.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/rewards/reward_looks.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/ui/kit/arrivals_shown.h"
#include "game/ui/kit/cells/gift_cell.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/top_bar/top_bar.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/kit/widgets/spin_bar.h"
#include "game/ui/notices/waiting.h"
#include "game/ui/popups/canvas_popup.h"
#include "standin/server/messages/equipment.h"
#include "tests/game/online.h"
#include "tests/game/screen_faults.h"

using namespace game;
using kit::ClaimFlow;
using enum RewardItem;

namespace {

// The members are made in this order and destroyed in reverse: the game must exist before the
// driver takes it, and the built template goes before the game does.
struct Dialogs : testing::Test {
  TestServer server;
  engine::Game game;
  Driver ui{game};
  std::unique_ptr<engine::SceneObject> source;

  // Puts the game together by hand: the screen and touches come first, then the server and the
  // kept services, and a short wait lets them start before a test looks for a popup.
  Dialogs() {
    game.Add<engine::Screen>(engine::ScreenOptions{});
    game.Add<engine::Touches>();
    server.Join();
    MakeKeptServices();
    ui.Seconds(0.2f);
  }
  static CanvasPopup& Popups() { return *CanvasPopup::instance(); }
  static BackSystem& Back() { return *BackSystem::Instance(); }
  // Both halves are needed. Not free means that a dialog is open, and no lock means that it has
  // finished opening and will take a press.
  bool Revealed() {
    return ui.Until([] { return !Back().isBackSystemFree() && !Back().isLock(); });
  }
  // Waits first, because a press on a dialog that is still opening is ignored. The 1.5 seconds
  // also leave time for a dialog that waits behind this one to come up. A failed ASSERT here
  // leaves only this method, and the test goes on.
  void Dismiss() {
    ASSERT_TRUE(Revealed());
    ui.Back();
    ui.Seconds(1.5f);
  }
  // Wraps the given children in a canvas, builds a template from it and shows a clone. The
  // template is kept in a member so that it outlives the call; a second call replaces it.
  engine::SceneObject& OnScreen(const std::string& json) {
    const std::string canvas =
        R"({"Canvas": {"sortingLayer": "interface"}, "Frame": {}, "children": )" + json + "}";
    source = game.templates.Build("Screen", game.templates.Resolve(engine::Json::Parse(canvas)));
    engine::SceneObject& shown = Clone(*source);
    ui.Seconds(0.1f);
    return shown;
  }
  // Gives 0 for a row that is not there, so a test can poll it before the dialog has opened.
  static size_t CellsIn(const std::string& row) {
    return Driver::Find(row) ? Driver::Find(row)->Children().size() : 0;
  }
};

TEST_F(Dialogs, RewardsAreAddedUpAndDealtIntoTwoRows) {
  const RewardItem kinds[] = {Gold, Gem, Energy, Bomb, Shield, Super, Power, Stone1, Stone2, KeyRare};
  // Each pair is the number of kinds and how many of them the top row gets: 5 are dealt 3 and 2, 7
  // are dealt 4 and 3, and 10 are dealt 4 and 6. The 999 gems and the one from the loop share a
  // cell as "1,000", and the key with a count of 0 gets no cell, so the number of cells equals
  // count.
  for (const auto& [count, inTop] : {std::pair(4u, 4u), {5, 3}, {6, 3}, {7, 4}, {10, 4}}) {
    rewards::Rewards list{{Gem, 999}, {KeyMyth, 0}};
    for (size_t i = 0; i < count; ++i) list.push_back({kinds[i], 1});
    ClaimFlow::Show({.rewards = list});
    ASSERT_TRUE(Revealed());
    EXPECT_EQ(CellsIn("Rows/Top"), inTop);
    EXPECT_EQ(CellsIn("Rows/Bottom"), count - inTop);
    EXPECT_EQ(ui.TextOf("Rows/Gem") + " " + ui.TextOf("Rows/Gold") + " " + ui.TextOf("Rows/Energy"),
              "1,000 1 x1");
    ui.Picture("reward_" + std::to_string(count));
    Dismiss();
  }
}

TEST_F(Dialogs, ASecondShowWaitsAndAnEarlyCloseChangesNothing) {
  // Game time stands still for the whole test, so opening and closing must not depend on it. The
  // pause lasts as long as this token.
  const engine::Token pause = engine::Time().scale.Ask(0);
  int closed = 0;
  ClaimFlow::Show({.rewards = {{Gold, 500}}}, ClaimFlow::Dialog::Usual, {&Popups(), [&] { ++closed; }});
  ClaimFlow::Show({.items = std::vector(13, ships::ItemData::Random())});
  ui.Seconds(0.3f);
  // Both ways of closing are tried after 0.3 seconds, while the first dialog is still opening.
  // Neither may close it or let the second one through.
  ui.Back();
  Popups().GetPopupCached<BasePopupUI>("dialogreward")->ClosePopup();
  ASSERT_TRUE(Revealed());
  EXPECT_EQ(ui.TextOf("Rows/Gold"), "500");

  ui.TapAt({360, 100});
  ui.Seconds(1.5f);
  ASSERT_TRUE(Revealed());
  EXPECT_FALSE(ui.Find("Rows/Gold"));
  ASSERT_EQ(CellsIn("Grid/Content"), 13u);
  ui.Picture("reward_items");
  // The last cell gets a name of its own so that the driver can scroll to it.
  ui.Find("Grid/Content")->Children().back()->name = "Last";
  ui.ScrollTo("Last");
  // The first dialog is gone, but its callback waits until the second is closed too.
  EXPECT_EQ(closed, 0);
  Dismiss();
  EXPECT_EQ(closed, 1);
  EXPECT_TRUE(Back().isBackSystemFree() && !Back().isLock() && !ui.Find("dialogreward"));
}

TEST_F(Dialogs, AClaimOfEquipmentNeedsTheServerAndIsPaidOnce) {
  ASSERT_TRUE(GoOnline());
  int taken = 0;
  const int gold = CurrencyDataSystem::Gold();
  const size_t items = ships::InventoryRuntimeManager::GetAllItems().size();
  const ClaimFlow::Order order{.rewards = {{Gold, 300}, {EpicItemRandom, 2}},
                               .taken = {&Popups(), [&] { ++taken; }}};
  // Offline, both claims are refused: one because it holds equipment, the other because it insists
  // on the server although it is only gold.
  GoOffline();
  EXPECT_FALSE(ClaimFlow::Claim(order));
  EXPECT_FALSE(ClaimFlow::Claim({.rewards = {{Gold, 1}}, .server = ClaimFlow::Server::MustHear}));

  ASSERT_TRUE(GoOnline());
  EXPECT_TRUE(ClaimFlow::Claim(order));
  // The first claim is still waiting for its answer, so the same order must not be paid a second
  // time.
  EXPECT_FALSE(ClaimFlow::Claim(order)) << "a double tap";
  EXPECT_TRUE(ServerProcessUI::Instance()->waitingUIState);
  // Three cells are the gold and the two items. Then the waiting sign is gone, taken has run once,
  // and gold and items have grown by exactly one order.
  ASSERT_TRUE(TickUntil([] { return CellsIn("Grid/Content") == 3; }));
  EXPECT_FALSE(ServerProcessUI::Instance()->waitingUIState);
  EXPECT_EQ(taken, 1);
  EXPECT_EQ(CurrencyDataSystem::Gold(), gold + 300);
  EXPECT_EQ(ships::InventoryRuntimeManager::GetAllItems().size(), items + 2);
  // A finished claim must let go of its hold, or every later one would be refused like the double
  // tap.
  EXPECT_TRUE(ClaimFlow::Begin(ClaimFlow::Server::MustHear)) << "the next claim may begin";
}

TEST_F(Dialogs, ARewardThatComesInABattleOrAsItBeginsOrUnderADialogWaitsForTheNextMenu) {
  ASSERT_TRUE(GoOnline());
  for (const std::string meanwhile : {"battle", "loading", "dialog"}) {
    SCOPED_TRACE(meanwhile);
    // The equipment needs the server, so the answer comes during Settle, when the battle, the
    // loading or the other dialog is already there.
    EXPECT_TRUE(ClaimFlow::Claim({.rewards = {{Gold, 300}, {EpicItemRandom, 2}}}));
    if (meanwhile == "battle") GameManager::GameStateCurrent() = GameState::InGameplay;
    if (meanwhile == "loading") WaitScene::Instance()->loading->Show();
    if (meanwhile == "dialog") Popups().Show("ShowTestFresh");
    ASSERT_TRUE(Settle());
    ui.Seconds(1);
    // The comparison gives 1 only for the case with its own dialog and 0 for the other two, so the
    // reward has not opened in any of them.
    EXPECT_EQ(Back().getPopupAliveCount(), meanwhile == "dialog");

    // Undoes all three hindrances whatever the turn was, then runs what shows the kept rewards
    // once the back system is free.
    GameManager::GameStateCurrent() = GameState::InUI;
    WaitScene::Instance()->loading->Hide();
    Back().CloseAllPopup();
    const auto isFree = [] { return Back().isBackSystemFree(); };
    Popups().Run(kit::ShowArrivals(isFree));
    EXPECT_TRUE(TickUntil([] { return CellsIn("Grid/Content") == 3; }));
    ui.Tap("Backdrop");  // was meant for the menu
    ui.Seconds(0.5f);
    EXPECT_TRUE(ui.Find("dialogRewardBigger")) << "he has not seen it yet";
    Dismiss();
  }
}

// What is still kept for the next menu. A reward leaves this list when its dialog can be read, not
// when it is claimed.
rewards::Rewards Unseen() { return rewards::Arrivals::All().counted; }

TEST_F(Dialogs, AChangeOfSceneLeavesWhatCouldNotBeReadToTheNextMenu) {
  // After 0.2 seconds neither dialog could be read, so both rewards stay. After 1.5 the gold has
  // been seen and only the gems behind it are left.
  for (const float seconds : {0.2f, 1.5f}) {
    SCOPED_TRACE(seconds);
    ClaimFlow::Claim({.rewards = {{Gold, 300}}});
    ClaimFlow::Claim({.rewards = {{Gem, 20}}});
    ui.Seconds(seconds);
    game.scenes.Load("Empty");
    ui.Seconds(1);
    EXPECT_TRUE(Back().isBackSystemFree() && !Back().isLock() && !ui.Find("dialogreward"));
    EXPECT_EQ(Unseen().size(), seconds < 1 ? 2u : 1u);
    // Empties the list, or the next turn would count this turn's rewards as well.
    rewards::Arrivals::TakeAll();
  }
}

TEST_F(Dialogs, ARewardIsForTheNextMenuUntilItCanBeRead) {
  for (const ClaimFlow::Dialog dialog : {ClaimFlow::Dialog::Usual, ClaimFlow::Dialog::Bigger}) {
    rewards::Arrivals::Add({.counted = {{Gem, 5}}});  // came late, and has nothing to do with it
    ClaimFlow::Claim({.rewards = {{Gold, 300}}, .dialog = dialog});
    ClaimFlow::Claim({.rewards = {{Gold, 20}}, .dialog = dialog});
    ui.Seconds(0.4f);
    // Both claims are kept from the start and added up, 300 and 20 to 320. Once the first dialog
    // can be read its 300 go, and the 20 stay until the second has been shown. The 5 gems belong
    // to neither claim and must not be touched.
    EXPECT_EQ(Unseen(), (rewards::Rewards{{Gem, 5}, {Gold, 320}}))
        << "a game killed now shows it after its start";
    ASSERT_TRUE(Revealed());
    EXPECT_EQ(Unseen(), (rewards::Rewards{{Gem, 5}, {Gold, 20}}));
    Dismiss();
    Dismiss();
    EXPECT_EQ(Unseen(), (rewards::Rewards{{Gem, 5}}));
    rewards::Arrivals::TakeAll();
  }
}

TEST_F(Dialogs, TheChaptersDialogsAddUpEqualKinds) {
  // Two gifts of 40 become one cell with 80, and two keys become one with x2. That no third cell
  // exists shows that they were added up and not just listed.
  const rewards::GiftData gold{.giftType = rewards::GiftType::Currency, .currencyNum = 40}, key{};
  const struct {
    std::string dialog, cell, texts;
  } cases[] = {{"ShowChapterDialogReward", "Line", "x80x2"}, {"ShowDialogRewardBrin", "Gift", "80x2"}};
  for (const auto& c : cases) {
    Popups().Show(c.dialog, kit::GiftsShown{{gold, key, gold, key}});
    ASSERT_TRUE(ui.WaitFor(c.cell + "0"));
    EXPECT_EQ(ui.TextOf(c.cell + "0") + ui.TextOf(c.cell + "1"), c.texts);
    EXPECT_FALSE(ui.Find(c.cell + "2"));
  }
}

TEST_F(Dialogs, TwoQuickPressesOfTheBackKeyCloseOnlyTheReward) {
  Popups().Show("ShowChapterDialogBuyEnergy");
  ASSERT_TRUE(ui.WaitFor("DialogBuyEnergy/Close"));
  Popups().Show("ShowChapterDialogReward", kit::GiftsShown{{{}}});
  ASSERT_TRUE(Revealed());
  // No time passes between the presses, so the second falls while the reward is closing. It must
  // not go through to the dialog beneath, which closes only with the later press.
  for (int press = 0; press < 2; ++press) ui.Back();
  ui.Seconds(0.5f);
  EXPECT_TRUE(ui.Find("DialogBuyEnergy") && !ui.Find("Line0"));
  ui.Back();
  ui.Seconds(0.5f);
  EXPECT_FALSE(ui.Find("DialogBuyEnergy"));
}

TEST_F(Dialogs, EveryKindOfRewardHasANameAndADescription) {
  for (const auto& entry : engine::Config<rewards::SO_RewardItemBag>("RewardItemBag").rewardItemCategories) {
    if (entry.rewardItem == none || entry.rewardItem == WingBase) continue;  // both stand for nothing
    SCOPED_TRACE(engine::NameOf(entry.rewardItem));
    Popups().Show("ShowDialogItemInfo", kit::ItemInfoChoice{entry.rewardItem});
    ASSERT_TRUE(ui.WaitFor("dialogiteminfo/Close"));
    // A title of just "Reward" names no kind, so it counts as missing here.
    EXPECT_NE(ui.TextOf("dialogiteminfo/Title"), "Reward");
    EXPECT_NE(ui.TextOf("dialogiteminfo/About"), "");
    EXPECT_EQ(ScreenFaults::Of(*ui.Find("dialogiteminfo")), std::vector<std::string>());
  }
}

TEST_F(Dialogs, ADronePartsInfoShowsThePartThatWasTouched) {
  // Parts are counted from 0, so part 1 is the second one: letter B in the title and parts[1] for
  // the picture.
  OnScreen(R"({"Cell": {"extends": "kit/drone_part_cell"}})")
      .GetBelow<kit::UIItemRewardDrone>()
      ->SetIcon(2, 1);
  ui.Tap("Cell");
  ASSERT_TRUE(ui.WaitFor("dialogiteminfo/Close"));
  const drones::SOPlayerDrone& drone = *drones::PlayerDroneDataManager::Instance()->GetDroneProfile(2);
  EXPECT_EQ(ui.TextOf("dialogiteminfo/Title"), "Broken part B - " + drone.droneName);
  EXPECT_EQ(ui.TextOf("Available"), "Available: 0/3");
  EXPECT_EQ(ui.Find("dialogiteminfo/Part")->Get<engine::Image>()->picture.name, drone.parts[1].name);
}

TEST_F(Dialogs, OneBubbleIsOpenAtATimeAndStaysOnTheScreen) {
  // A stands far to the left, where a bubble centred on it could leave the screen. The check on
  // the left side of its body shows that it was moved inwards.
  const kit::View screen = &OnScreen(R"({"A": {"extends": "kit/gift_cell", "Frame": {"position": [-290, 0]}},
                                         "B": {"extends": "kit/gift_cell"}})");
  screen.Get<kit::ItemInfoBase>("A").SetupForKey(rewards::ChestRarity::MythKey, 2);
  screen.Get<kit::ItemInfoBase>("B").Setup({.giftType = rewards::GiftType::Currency, .currencyNum = 500});
  EXPECT_EQ(ui.TextOf("A") + " " + ui.TextOf("B"), "x2 500");
  ui.Tap("A");
  ui.Seconds(0.3f);
  ui.Picture("bubble");
  EXPECT_GT(ui.Find("A/Body")->Get<engine::Frame>()->WorldArea().x, -3.6f);
  ui.Tap("B");
  EXPECT_TRUE(ui.Find("B/Bubble") && !ui.Find("A/Bubble"));
  ui.TapAt({360, 100});
  EXPECT_FALSE(ui.Find("Bubble"));
}

TEST_F(Dialogs, EnergyIsSoldForExactlyItsPrice) {
  using namespace chapter::ChapterCurrency;
  using Wallet = rewards::CurrencyType;
  // The price is 100. With 99 crystals the tap changes nothing and the energy stays at 30; one
  // more crystal buys 15 energy, which gives 45 and leaves 0.
  chapter::ChapterCurrency::Change(Wallet::Crystal, 99);
  Popups().Show("ShowChapterDialogBuyEnergy");
  ui.Tap("Buy");
  EXPECT_EQ(Get(Wallet::Energy), 30);
  chapter::ChapterCurrency::Change(Wallet::Crystal, 1);
  ui.Tap("Buy");
  ui.Seconds(0.5f);
  EXPECT_EQ(std::pair(Get(Wallet::Energy), Get(Wallet::Crystal)), std::pair(45, 0));
  EXPECT_EQ(ui.TextOf("Line0"), "x15");
  // One popup is alive, the reward, so the offer closed itself with the purchase.
  EXPECT_EQ(Back().getPopupAliveCount(), 1);
}

TEST_F(Dialogs, AVideoPaysItsEnergyAndLeavesTheOfferOpen) {
  Popups().Show("ShowChapterDialogBuyEnergy");
  ui.Seconds(3);
  ui.Tap("Watch");
  ASSERT_TRUE(ui.WaitFor("Line0", 10));
  EXPECT_EQ(ui.TextOf("Line0"), "x5");
  Dismiss();
  // The 5 energy of the video go on top of a full 30, so the limit does not cut a reward. The
  // wallet can be read because the offer is still open.
  EXPECT_EQ(ui.TextOf("Wallet/Energy"), "35/30");
}

TEST_F(Dialogs, TheLastChoiceOfStarsCounts) {
  TheSettings().storePage = "https://store.example.org/starveil";
  // Both stars are tapped before the dialog acts, and the second decides. The case without the
  // store has to come first, since the list of opened pages is not emptied between the turns.
  for (const auto& [first, last, toStore] : {std::tuple("Star5", "Star2", false), {"Star3", "Star4", true}}) {
    Popups().Show("ShowRate");
    ui.Tap(first);
    ui.Tap(last);
    ui.Seconds(1.5f);
    EXPECT_EQ(static_cast<engine::DesktopDevice&>(engine::Device::Get()).opened.size(), toStore ? 1u : 0u);
    EXPECT_TRUE(Back().isBackSystemFree());
  }
  EXPECT_EQ(engine::Prefs().Int("israte"), 1);
}

TEST_F(Dialogs, TipsComeInOrderAndAtMostEveryFiveMinutes) {
  ASSERT_TRUE(GoOnline());
  ASSERT_EQ(kit::TopBarTipManager::GetData().size(), 39u);
  for (int index = 0; index < 39; ++index) {
    const auto tip = kit::TopBarTipManager::GetTipString();
    EXPECT_TRUE(tip->index == index && tip->text.IsKey()) << index;
    EXPECT_EQ(kit::TopBarTipManager::GetNoticeString().go, kit::TipGoType::DailyVideo) << "no other is ready";
  }
  auto& bar = *OnScreen(R"({"Top": {"extends": "kit/top_bar"}})").GetBelow<kit::TopBarControl>();
  // Measures the tip after one second, while it is open, then waits three more so that it has
  // closed before the next try.
  const auto opens = [&] {
    bar.ShowTopBarTipAndNotice();
    ui.Seconds(1);
    const bool isOpen = bar.tipRect->Height() > 30;
    if (isOpen) ui.Picture("tip");
    ui.Seconds(3);
    return isOpen;
  };
  // With 4 levels passed no tip comes, with 5 the first one does. The try after it fails because
  // only a few seconds have gone by.
  CampaignProgress::Get().passed = 4;
  EXPECT_FALSE(opens());
  CampaignProgress::Get().passed = 5;
  EXPECT_TRUE(opens());
  EXPECT_FALSE(opens());

  bar.ShowBigTip();
  ui.Seconds(2.2f);
  ui.Picture("all_tips");
  EXPECT_TRUE(Back().isLock());
  // While this is held, the close button of the big list must not be seen. It has to end before
  // the tap, or the list would stay open.
  engine::Token prevented = kit::PreventClickTopBar().Ask();
  ui.Seconds(0.1f);
  EXPECT_FALSE(ui.Sees("All/Close"));
  prevented.End();
  ui.Tap("All/Close");
  EXPECT_FALSE(Back().isLock());

  // The open list locks the back key. A dialog that opens over it must still be closed by that
  // key.
  bar.ShowBigTip();
  CanvasPopup::instance()->ShowSample("dialogconfirm");
  ui.Seconds(1);
  ui.Back();
  EXPECT_TRUE(Back().isBackSystemFree()) << "a dialog over the tips can be closed";
}

TEST_F(Dialogs, AReachedMilestoneFillsTheSpinBarUpToIt) {
  using enum kit::ProgressBarSpin::Status;
  auto& bar = *OnScreen(R"({"Bar": {"extends": "kit/spin_bar"}})").GetBelow<kit::ProgressBarSpin>();
  const auto filled = [&] {
    return std::array{bar.sliders[0]->filled, bar.sliders[1]->filled, bar.sliders[2]->filled};
  };
  bar.Set(4, {NotReached, NotReached, NotReached});
  EXPECT_EQ(filled(), (std::array{1.f, 1 / 3.f, 0.f}));
  // The count is 4 as before, when it filled the second bar only by a third. Now the last
  // milestone is marked as reached, and all three bars are full, so the status outweighs the
  // count.
  bar.Set(4, {Claimed, Claimed, Reached});
  EXPECT_EQ(filled(), (std::array{1.f, 1.f, 1.f}));
}

}  // namespace
