// Opens every dialog and screen that the popup tables name, so a new one joins by its row.
#include "engine/asset/downloads.h"
#include "engine/collision/collisions.h"
#include "engine/ui/canvas.h"
#include "game/app/kept.h"
#include "game/battle/drops/loot/loot.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/ship_powers.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/battle/survivor/run/event_names.h"
#include "game/battle/survivor/run/item_drop_manager_base.h"
#include "game/battle/survivor/skills/skill_manager.h"
#include "game/core/game_event_manager.h"
#include "game/devtools/rich/rich_account.h"
#include "game/state/shop/offers/offer_packs.h"
#include "game/ui/kit/top_bar/top_bar.h"
#include "game/ui/kit/widgets/list.h"
#include "game/ui/kit/widgets/marks.h"
#include "game/ui/kit/widgets/tabs.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/online.h"
#include "tests/game/screen_faults.h"

using namespace game;
using engine::Frame;

namespace {

// Whether the account is rich, whether the phone is tall with a notch, and the language. The tall phone is
// online: it shows what only the server brings, and the short one what screens look like without it.
using Phone = std::tuple<bool, bool, std::string>;

// {true, false, "de"} becomes "rich_short_de". The result serves both as the suffix of the
// pictures and as the name of the test instance, where GoogleTest wants unique names without
// hyphens or spaces, so a language code has to keep to letters, digits and underscores.
std::string NameOfPhone(const Phone& phone) {
  const auto& [isRich, isTall, language] = phone;
  return std::string(isRich ? "rich" : "new") + (isTall ? "_tall_" : "_short_") + language;
}

struct EveryScreen : testing::TestWithParam<Phone> {
  engine::Game game{{.offline = true}};
  Driver ui{game};
  TestServer server;

  // GoogleTest's ASSERT macros return from the function and so cannot stand in a constructor,
  // which is why a failed connection is only an EXPECT here and the test body still runs.
  EveryScreen() {
    const auto& [isRich, isTall, language] = GetParam();
    engine::Screen& screen = game.Add<engine::Screen>(engine::ScreenOptions{.height = isTall ? 1600 : 1280});
    // The notch takes 88 above and the lower edge 40, which leaves 1472 of the 1600 for what must
    // be seen and touched.
    if (isTall) screen.safeTop = 88, screen.safeBottom = 40;
    game.Add<engine::Collisions>();
    game.Add<engine::Touches>();
    PrepareApp(game);
    game.Load("Home");
    engine::Texts::Get().SetLanguage(language);
    if (isTall) {
      // The server has to be joined before the game tries to go online, or there is nothing to
      // answer it.
      server.Join();
      EXPECT_TRUE(GoOnline());
    }
    if (isRich) RichShare::GiveAll();
    ui.Seconds(1);
  }

  // Every fault becomes a failure of its own that does not stop the test, so one run lists all
  // that is wrong on a screen.
  static void ExpectNoFaults(const engine::SceneObject& part) {
    for (const std::string& fault : ScreenFaults::Of(part)) ADD_FAILURE() << fault;
  }
  // The picture is taken before the lists are scrolled, so it shows the screen as the player first
  // meets it.
  void Inspect(const engine::SceneObject& screen, const std::string& name) {
    ExpectNoFaults(screen);
    ui.Picture(name + "_" + NameOfPhone(GetParam()));
    InspectLists(screen);
  }
  // A list makes only the rows that are seen, so it is looked at a window at a time.
  void InspectLists(const engine::SceneObject& screen) {
    // A list 30 windows long is looked at in 12 places spread evenly, the twelfth being its very
    // end.
    constexpr int kMostWindows = 12;  // of a longer list the others are skipped, but never the last
    for (const Ref<kit::List>& list : RefsBelow<kit::List>(screen)) {
      engine::ScrollView& window = *list->cells->Get<engine::ScrollView>();
      const engine::Vec2 start = window.Scrolled(), end = window.Furthest();
      // With 2500 left to scroll and a window 1000 high this gives 3 steps, at about 833, 1667 and
      // 2500. The maximum guards against a window without height. A list that cannot scroll gives
      // 0 steps, and Inspect has already seen all of it.
      const float windows = std::ceil(engine::Length(end) / std::max(1.f, window.Get<Frame>()->Height()));
      for (int step = 1, steps = std::min<int>(windows, kMostWindows); step <= steps; ++step) {
        // Without the cast, the division of two integers would be 0 until the last step, and the
        // list would stay at its start.
        window.ScrollTo(end * (static_cast<float>(step) / steps), true);
        ui.Seconds(0.03f);
        ExpectNoFaults(*list->object);
      }
      // Back to where it stood, so that whatever is inspected next on this screen does not begin
      // with a scrolled list.
      window.ScrollTo(start, true);
    }
  }
  // As it opens, and then behind each other tab, also of the rows of tabs that only come to light there.
  void InspectWithTabs(const engine::SceneObject& screen, const std::string& name,
                       std::vector<Ref<kit::Tabs>> known = {}) {
    Inspect(screen, name);
    std::vector<Ref<kit::Tabs>> rows = RefsBelow<kit::Tabs>(screen);
    // Rows of tabs that an outer call already walks through are dropped, as are those that cannot
    // be seen now. The latter get their turn when the tab that reveals them is chosen and this
    // function calls itself.
    std::erase_if(rows, [&](const Ref<kit::Tabs>& tabs) {
      return std::ranges::count(known, tabs) || IsFaded(*tabs->object);
    });
    // The rows are noted before the descent, or the inner call would walk through the same ones
    // without end. As the list is passed by value, siblings do not share what they find: a row
    // that comes to light behind two tabs is inspected behind both.
    known.insert(known.end(), rows.begin(), rows.end());
    for (const Ref<kit::Tabs>& tabs : rows) {
      // The tab that is open at first has been covered by the Inspect above, so the loop passes it
      // over.
      const int first = tabs->Chosen();
      for (int index = 0; index < std::ssize(tabs->tabs); ++index) {
        if (index != first && Choose(*tabs, index))
          InspectWithTabs(screen, name + "_" + tabs->tabs[index].name, known);
      }
      // The row is put back so that an outer loop goes on from the state it left. With tabs A and
      // B, and x and y inside B, the names are "name", "name_B" and "name_B_y".
      if (tabs->Chosen() != first) Choose(*tabs, first);
    }
  }
  // A part is faded if its own group or that of any ancestor has alpha 0, so the question climbs
  // until there is no parent left.
  static bool IsFaded(const engine::SceneObject& part) {
    const engine::FadeGroup* fade = part.Get<engine::FadeGroup>();
    return (fade && fade->alpha == 0) || (part.Parent() && IsFaded(*part.Parent()));
  }
  // Relies on the buttons being the children of the row in the same order as its tabs; at() throws
  // if there are fewer.
  bool Choose(kit::Tabs& tabs, int index) {  // by its button, as a screen may listen to that
    engine::Button& tab = kit::View(tabs.object->Children().at(index)).Get<engine::Button>();
    // A locked tab is not clicked, and then the comparison below reports that it was not chosen,
    // so the caller skips it.
    if (tab.interactable) tab.onClick.Raise();
    ui.Seconds(0.6f);
    return tabs.Chosen() == index;
  }
  template <class T>
  static std::vector<Ref<T>> RefsBelow(const engine::SceneObject& screen) {
    // The found pointers are turned into Refs, because the callers hold them while time runs and
    // tabs change.
    const std::vector<T*> found = screen.AllBelow<T>();
    return {found.begin(), found.end()};
  }

  // Opens one dialog with sample data, inspects it and leaves it again. A failed ASSERT returns
  // only from here, so the caller has to check for fatal failures itself.
  void Visit(const PopupFacts& facts) {
    BackSystem& back = *BackSystem::Instance();
    const engine::Outcome shown = CanvasPopup::instance()->ShowSample(facts.name);
    // Waiting for the end comes first, since opening takes several frames. An opening that ended
    // badly and one that never ended give the same message.
    ASSERT_TRUE(ui.Until([&] { return shown.Ended(); }) && shown.Ok()) << "it did not open";
    if (facts.key == "pvpDetailWaiting") {  // it takes no touch or key: only its match closes it
      // The cast to a reference throws if something else is on top, whereas the cast to a pointer
      // further down only skips the inspection.
      BasePopupUI& versus = dynamic_cast<BasePopupUI&>(*back.Top());
      ui.Seconds(1);
      Inspect(*versus.object, facts.name);
      versus.ClosePopup();
      ui.Seconds(2);
    } else {
      ui.Seconds(1);
      // While a dialog enters, the back system is locked; inspecting or pressing back earlier
      // would meet a half-opened dialog.
      ASSERT_TRUE(ui.Until([&] { return !back.isLock(); }, 15)) << "its entrance never ends";
      if (const auto* popup = dynamic_cast<const BasePopupUI*>(back.Top()))
        InspectWithTabs(*popup->object, facts.name);
    }
    // One press need not be enough, for instance when an inner panel closes first. Each press gets
    // up to a second to take effect, and ten are the limit, so a dialog that ignores the key ends
    // in the ASSERT below instead of an endless loop.
    for (int press = 0; press < 10 && !back.isBackSystemFree(); ++press) {
      ui.Back();
      ui.Until([&] { return back.isBackSystemFree(); }, 1);
    }
    ASSERT_TRUE(back.isBackSystemFree()) << "the back key does not close it";
    ExpectFree();
  }
  // What a closed dialog or a loaded scene must leave behind: an unlocked back key, no blocked
  // touches and no dark layer that catches them. A layer that is still fading passes once touches
  // go through it.
  void ExpectFree() {
    const CanvasPopup& popups = *CanvasPopup::instance();
    EXPECT_TRUE(ui.Until([] { return !BackSystem::Instance()->isLock(); }, 1)) << "the back key stays locked";
    EXPECT_FALSE(engine::Touches::Get().block.On()) << "touches stay blocked";
    for (const auto& dark : {popups.rawBackgroundFront, popups.rawBackgroundBehind})
      EXPECT_TRUE(ui.Until([&] { return !dark->On() || !dark->catchesTouches; }, 0.3f))
          << "a dark layer stays";
  }
};

TEST_P(EveryScreen, CanBeReadReachedAndLeft) {
  const char* only = std::getenv("STARVEIL_POPUP");  // a key or scene, for whoever works on one
  int visited = 0;
  for (const PopupFacts& facts : PopupTable::All()) {
    // With STARVEIL_POPUP set, one key or scene name is compared in both loops, so usually one of
    // them visits nothing.
    if (facts.key.empty() || (only && facts.key != only)) continue;
    SCOPED_TRACE(facts.name);
    ++visited;
    // The count is taken anew for each dialog, so an error is charged to the one that logged it.
    const int errors = engine::LoggedErrors();
    // Stops at a dialog that did not open or close, as the next would otherwise be opened on top
    // of it.
    ASSERT_NO_FATAL_FAILURE(Visit(facts));
    EXPECT_EQ(engine::LoggedErrors(), errors) << "it logged an error";
  }
  for (const char* world : {"Chapter2", "Chapter3", "Chapter4"})  // else the arena's lobby fetches them
    engine::Downloads::Made().Set(world, {.bytes = 0});
  for (const std::string& scene : PopupTable::Whole().screens) {
    if (only && scene != only) continue;
    SCOPED_TRACE(scene);
    ++visited;
    game.Load(scene);
    ui.Seconds(3);  // the fleet's hub counts up what the piggy bank holds
    for (const engine::Canvas* canvas : engine::Objects().FindAll<engine::Canvas>()) {
      // Canvases that outlive a scene change are not part of the scene. Nested ones are skipped
      // too, since they are reached through their root.
      const bool isOfScene = !std::ranges::count(game.scenes.KeptRoots(), canvas->object);
      if (!canvas->object->Parent() && isOfScene) InspectWithTabs(*canvas->object, scene);
    }
    ExpectFree();
  }
  // A misspelt STARVEIL_POPUP would match nothing, and without this the test would pass.
  EXPECT_GT(visited, 0) << "no popup table names " << only;
}

TEST_P(EveryScreen, HasItsButtonsBesideTheTip) {
  if (std::getenv("STARVEIL_POPUP") || !std::get<0>(GetParam())) return;  // beginners get no tips
  for (const char* welcomed : {"FVBM", "FVH"}) engine::Prefs().Set(welcomed, 1);
  const std::pair<std::string, std::string> places[] = {{"Upgrade", ""},
                                                        {"NEW_SelectLevel", "Campaign"},
                                                        {"NEW_SelectLevel", "Boss"},
                                                        {"NEW_SelectLevel", "Heroic"},
                                                        {"NEW_SelectLevel", "DailyChallenge"}};
  for (const auto& [scene, tab] : places) {
    const std::string name = tab.empty() ? scene : scene + "_" + tab;
    SCOPED_TRACE(name);
    game.Load(scene);
    ui.Seconds(1);
    if (!tab.empty()) ui.Tap("TabBar/" + tab);
    // The tip is asked for only once touches work again, so the scene's entrance is over.
    ASSERT_TRUE(ui.Until([] { return !engine::Touches::Get().block.On(); }, 15));
    ui.Seconds(1);
    kit::TopBarControl& bar = *kit::TopBarControl::Instance();
    bar.ShowTopBarTipAndNotice();
    ui.Seconds(1);
    ASSERT_TRUE(ui.Sees("Bubble/Tip"));
    // On the heroic map what is far away is small, and so are its texts.
    Inspect(tab == "Heroic" ? *bar.object : *bar.object->Parent(), name + "_Tip");
    // Everything below is compared in world coordinates, as the buttons and panels lie on other
    // frames than the tip.
    const engine::Rect tip = bar.tipCg->Get<Frame>()->WorldArea();
    for (engine::Button* button : engine::Objects().FindAll<engine::Button>()) {
      // Buttons that do not answer may be covered, and the tip's own button naturally lies inside
      // it.
      if (!button->Answers() || button->object == bar.tipCg->object) continue;
      // Only the centre counts: the tip may cover the rim of a button, but not its middle.
      EXPECT_FALSE(tip.Contains(button->Get<Frame>()->WorldArea().Center()))
          << Driver::PathOf(*button->object);
    }
    for (engine::Image* panel : engine::Objects().FindAll<engine::Image>()) {
      // Stretched backgrounds count as panels, apart from badges and the top bar's own parts.
      // Unlike a button, a panel may not be overlapped at all.
      const bool isPanel = panel->kind == engine::SpriteKind::Sliced && !panel->Get<kit::Badge>();
      if (!isPanel || panel->object->IsBelow(*bar.object)) continue;
      EXPECT_FALSE(tip.Overlaps(panel->Get<Frame>()->WorldArea())) << Driver::PathOf(*panel->object);
    }
  }
}

// Offline the map offers nothing.
TEST_P(EveryScreen, HasRoomForTheMapsOffers) {
  // The second field, isTall elsewhere, goes by isOnline here, because only the tall phone joins
  // the server.
  const auto& [isRich, isOnline, language] = GetParam();
  if (std::getenv("STARVEIL_POPUP") || !isRich || !isOnline) return;
  game.Load("NEW_SelectLevel");
  ui.Seconds(2);
  // Counts down because each tap goes one page to the left. With three packs the pages are 3, 2
  // and 1, and no tap follows the first.
  for (int page = std::size(shop::kZarnPacks); page > 0; --page) {
    ASSERT_TRUE(ui.WaitFor("BossPack/Pack")) << "on page " << page;
    Inspect(*ui.Find("CampaignGroup"), "Map" + std::to_string(page));
    // The edge is a share of the part's height: at y 300 with a height of 80, -0.5 gives 260 and
    // 0.5 gives 340. The comparison below forgives an overlap of less than 1.
    const auto heightOf = [&](const std::string& part, float edge) {
      engine::SceneObject& shown = *ui.Find("BossPack/" + part);
      return ui.PlaceOf(shown).y + edge * shown.Get<Frame>()->Height();
    };
    EXPECT_GT(heightOf("Boss", -0.5f), heightOf("Plate", 0.5f) - 1) << "the name hides it on page " << page;
    if (page > 1) ui.Tap("Dots/Left");
    ui.Seconds(1);
  }
}

// These lie in the battle's scene, and no table names them.
TEST_P(EveryScreen, OfARunCanBeReadAndReached) {
  if (std::getenv("STARVEIL_POPUP")) return;
  // The control shows that the screen has arrived; the name then finds its root. An ASSERT in here
  // leaves only the lambda, so the test goes on with its next tap.
  const auto inspect = [this](const std::string& control, const std::string& name) {
    ASSERT_TRUE(ui.WaitFor(control, 15));
    ui.Seconds(0.5f);
    const engine::SceneObject* screen = ui.Find(name);
    ASSERT_TRUE(screen) << name;
    InspectWithTabs(*screen, "Run" + name);
  };
  game.Load("NEW_Gameplay");
  ASSERT_TRUE(ui.WaitFor("PauseButton", 15));
  const Ref<ShipSurvivorSkillManager> build = ShipSurvivorSkillManager::Instance();
  // Dropped right on the ship, so it is collected without any steering.
  ItemDropManagerBase::Instance()->DropLuckyTrainBox(ShipPosition());
  inspect("Granted/Continue", "Train");
  ui.Tap("Granted/Continue");
  ChapterGameplayManager::Instance()->Level = 9;  // the next brings the video reroll
  GameEventManager::TriggerEvent(EventString::TestLevelUp);
  inspect("Card1", "Offer");
  ui.Tap("Card1");
  while (!build->RandomLuckyTrain(3).empty()) continue;
  build->StopAutoTriggerAllSkill();
  ui.Seconds(1);
  GameEventManager::TriggerIntEvent(EventString::Gold, 12345);  // to be lost
  ui.Tap("PauseButton");
  inspect("Resume", "Pause");
  ui.Tap("Statistic");
  inspect("Share/Row6", "Share");
  ui.Back();
  ui.Tap("Pause/Home");
  inspect("Stay", "Confirm");
  // Declining to leave returns to the pause, from where the run is resumed, as it still has to be
  // lost.
  ui.Tap("Stay");
  ui.Tap("Resume");
  // The comma first deals the hit and then answers whether the offer of a rescue is seen. Until
  // repeats both, so a hit that the ship survives is followed by another.
  const auto isShotDown = [] { return Ship()->TakeHit(1e6f), Driver::Sees("GiveUp"); };
  ASSERT_TRUE(ui.Until(isShotDown, 15));
  inspect("GiveUp", "SaveMe");
  ui.Tap("GiveUp");
  inspect("Next/Button", "Summary");
}

TEST_P(EveryScreen, OfAStageCanBeReadAndReached) {
  if (std::getenv("STARVEIL_POPUP")) return;
  for (const auto& [end, name] :
       {std::pair{KtCommonDatas::LevelWin, "Win"}, {KtCommonDatas::ShowLose, "Lose"}}) {
    // Mode and stage are set before the scene loads, so that the battle is built for them. Each
    // ending gets a freshly loaded battle.
    GameManager::Instance()->modePlay = GamePlayMode::Campaign;
    GameManager::Instance()->LevelPlay = 3;
    game.Load("NEW_Gameplay");
    ASSERT_TRUE(ui.WaitFor("PauseButton", 15));
    // Gives the result screen some loot to show: 120 of each kind.
    for (const RewardItem item : {RewardItem::Gold, RewardItem::Gem, RewardItem::Stone2})
      OnCollideResource().Raise(item, 120);
    // The pause looks the same whichever way the stage ends, so one of the two passes is enough
    // for it.
    if (end == KtCommonDatas::LevelWin) {
      ui.Tap("PauseButton");
      ui.Seconds(0.7f);
      Inspect(*ui.Find("Paused"), "StagePause");
      ui.Tap("Paused/Resume");
    }
    // Ends the stage by its event, without any fighting.
    GameEventManager::TriggerEvent(end);
    ASSERT_TRUE(ui.WaitFor(name + std::string("/Next"), 15));
    Inspect(*ui.Find(name), std::string("Stage") + name);
  }
}

// Short, long and right-to-left words stand for all. STARVEIL_LANGUAGES names others, such as "th zh".
std::vector<std::string> Languages() {
  const char* wanted = std::getenv("STARVEIL_LANGUAGES");
  return engine::Split(wanted ? wanted : "en de ar", " ");
}

// Two accounts, two phones and the three usual languages make 12 instances of each test, such as
// "new_tall_ar".
INSTANTIATE_TEST_SUITE_P(On, EveryScreen,
                         testing::Combine(testing::Bool(), testing::Bool(), testing::ValuesIn(Languages())),
                         [](const auto& info) { return NameOfPhone(info.param); });

}  // namespace
