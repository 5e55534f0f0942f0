/*
 * Checks that titles and labels of the battle screen fit their places in each language the game
 * offers, and that a chapter's title names its planet. The tests clone the interface from
 * templates, fill in its texts and then either look for layout faults or compare words and widths.
 */
#include "engine/ui/label.h"
#include "game/battle/hud/battle_texts.h"
#include "game/battle/hud/stage/clear_enemy_end_game_ui.h"
#include "tests/game/battle/player/ship_fixture.h"
#include "tests/game/screen_faults.h"

using namespace game;

namespace {

struct Title : ShipBattle {};

TEST_F(Title, StaysOnItsPlateInEveryLanguage) {
  const engine::SceneObject& hud = Clone(*engine::TemplateRef("battle/hud"));
  // The title inside the cloned interface serves as the pattern for the further clones below.
  const engine::SceneObject& title = *hud.GetBelow<GameplayStartLevelTextUI>()->object;
  std::vector<std::pair<GamePlayMode, int>> battles = {{GamePlayMode::Chapter, 1},
                                                       {GamePlayMode::Chapter, 2},
                                                       {GamePlayMode::Chapter, 3},
                                                       {GamePlayMode::Tutorial, 1},
                                                       {GamePlayMode::Heroic, 50}};
  // Boss levels 5, 10 and so on up to 80 give sixteen titles, so with the five above each language
  // shows 21.
  for (int level = 5; level <= 80; level += 5) battles.emplace_back(GamePlayMode::BossMode, level);
  for (const std::string& language : engine::Texts::Get().Languages()) {
    engine::Texts::Get().SetLanguage(language);
    // All titles of one language are up together, so the wait below is needed once per language
    // and not once per title.
    std::vector<Ref<engine::SceneObject>> shown;
    for (const auto& [mode, level] : battles) {
      shown.push_back(&Clone(title));
      shown.back()->Get<GameplayStartLevelTextUI>()->Show(level, TrialModePlay::NORMAL, mode);
    }
    Seconds(0.6f);
    for (const Ref<engine::SceneObject>& plate : shown) {
      // Each fault is reported without stopping the test, so a single run lists the faults of all
      // languages and titles.
      for (const std::string& fault : ScreenFaults::Of(*plate)) ADD_FAILURE() << language << " " << fault;
      // The plates have to go before the next language puts up its own.
      Destroy(*plate);
    }
  }
}

TEST_F(Title, OfAChapterIsItsPlanetAsTheMapCallsIt) {
  auto& title = *Clone(*engine::TemplateRef("battle/hud")).GetBelow<GameplayStartLevelTextUI>();
  // The expected names are the English ones.
  for (const auto& [chapter, planet] : {std::pair(1, "Moberth"), {2, "Frozen Reef"}}) {
    title.Show(chapter, TrialModePlay::NORMAL, GamePlayMode::Chapter);
    EXPECT_EQ(title.modeText->Words(), planet);
  }
}

TEST_F(Title, OfAClearedStagesGemStaysInItsCellInEveryLanguage) {
  for (const std::string& language : engine::Texts::Get().Languages()) {
    engine::Texts::Get().SetLanguage(language);
    auto& cell =
        *Clone(*engine::TemplateRef("stage/parts/clear_enemy_reward")).Get<RewardClearEnemyElement>();
    cell.SetNumber(2, 70);
    // Compares the width the words really take up once laid out with the width of the label's own
    // frame. Equal is still a fit.
    EXPECT_LE(cell.clearText->Laid().covered.width, cell.clearText->Get<engine::Frame>()->Size().x)
        << language;
  }
}

}  // namespace
