// Opens every dialog and screen that the popup tables name, so a new one joins by its row.
#include "engine/collision/collisions.h"
#include "engine/ui/canvas.h"
#include "game/app/kept.h"
#include "game/devtools/rich/rich_account.h"
#include "game/ui/kit/widgets/tabs.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/screen_faults.h"

using namespace game;

namespace {

// Whether the account is rich, whether the phone is tall with a notch, and the language.
using Phone = std::tuple<bool, bool, std::string>;

std::string NameOfPhone(const Phone& phone) {
  const auto& [isRich, isTall, language] = phone;
  return std::string(isRich ? "rich" : "new") + (isTall ? "_tall_" : "_short_") + language;
}

struct EveryScreen : testing::TestWithParam<Phone> {
  engine::Game game{{.offline = true}};
  Driver ui{game};

  EveryScreen() {
    const auto& [isRich, isTall, language] = GetParam();
    engine::Screen& screen = game.Add<engine::Screen>(engine::ScreenOptions{.height = isTall ? 1600 : 1280});
    if (isTall) screen.safeTop = 88, screen.safeBottom = 40;
    game.Add<engine::Collisions>();
    game.Add<engine::Touches>();
    PrepareApp(game);
    game.Load("Home");
    engine::Texts::Get().SetLanguage(language);
    if (isRich) RichShare::GiveAll();
    ui.Seconds(1);
  }

  void Inspect(const engine::SceneObject& screen, const std::string& name) {
    for (const std::string& fault : ScreenFaults::Of(screen)) ADD_FAILURE() << fault;
    ui.Picture(name + "_" + NameOfPhone(GetParam()));
  }
  // As it opens, and then behind each of its other tabs.
  void InspectWithTabs(engine::SceneObject& screen, const std::string& name) {
    Inspect(screen, name);
    kit::Tabs* tabs = screen.GetBelow<kit::Tabs>();
    if (!tabs) return;
    for (int index = 0, first = tabs->Chosen(); index < std::ssize(tabs->tabs); ++index) {
      if (index == first) continue;
      tabs->Choose(index);
      ui.Seconds(0.6f);
      if (tabs->Chosen() == index) Inspect(screen, name + "_" + tabs->tabs[index].name);
    }
  }
  // The plain panel is the same for every key.
  static bool HasOwnLook(const PopupFacts& facts) {
    return engine::Templates::Get().Exists("popups/" + facts.key);
  }

  void Visit(const PopupFacts& facts) {
    BackSystem& back = *BackSystem::Instance();
    const engine::Outcome shown = CanvasPopup::instance()->ShowSample(facts.name);
    ASSERT_TRUE(ui.Until([&] { return shown.Ended(); }) && shown.Ok()) << "it did not open";
    if (HasOwnLook(facts)) {
      ui.Seconds(1);
      ASSERT_TRUE(ui.Until([&] { return !back.isLock(); }, 15)) << "its entrance never ends";
      if (const auto* popup = dynamic_cast<const BasePopupUI*>(back.Top()))
        InspectWithTabs(*popup->object, facts.name);
    }
    for (int press = 0; press < 10 && !back.isBackSystemFree(); ++press) {
      ui.Back();
      ui.Until([&] { return back.isBackSystemFree(); }, 1);
    }
    ASSERT_TRUE(back.isBackSystemFree()) << "the back key does not close it";
    ExpectFree();
  }
  void ExpectFree() {
    const CanvasPopup& popups = *CanvasPopup::instance();
    EXPECT_TRUE(ui.Until([] { return !BackSystem::Instance()->isLock(); }, 1)) << "the back key stays locked";
    EXPECT_FALSE(engine::Touches::Get().block.On()) << "touches stay blocked";
    for (const auto& dark : {popups.rawBackgroundFront, popups.rawBackgroundBehind})
      EXPECT_FALSE(dark->On() && dark->catchesTouches) << "a dark layer stays";
  }
};

TEST_P(EveryScreen, CanBeReadReachedAndLeft) {
  const char* only = std::getenv("STARVEIL_POPUP");  // a key or scene, for whoever works on one
  for (const PopupFacts& facts : PopupTable::All()) {
    if (facts.key.empty() || (only && facts.key != only)) continue;
    SCOPED_TRACE(facts.name);
    const int errors = engine::LoggedErrors();
    ASSERT_NO_FATAL_FAILURE(Visit(facts));
    EXPECT_EQ(engine::LoggedErrors(), errors) << "it logged an error";
  }
  for (const std::string& scene : PopupTable::Whole().screens) {
    if (only && scene != only) continue;
    SCOPED_TRACE(scene);
    game.Load(scene);
    ui.Seconds(2);
    for (const engine::Canvas* canvas : engine::Objects().FindAll<engine::Canvas>()) {
      const bool isOfScene = !std::ranges::count(game.scenes.KeptRoots(), canvas->object);
      if (!canvas->object->Parent() && isOfScene) InspectWithTabs(*canvas->object, scene);
    }
    ExpectFree();
  }
}

INSTANTIATE_TEST_SUITE_P(On, EveryScreen,
                         testing::Combine(testing::Bool(), testing::Bool(),
                                          testing::Values<std::string>("en", "de", "ar")),
                         [](const auto& info) { return NameOfPhone(info.param); });

}  // namespace
