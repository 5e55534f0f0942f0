/*
 * Runs the campaign map from its opening to its page turns. SetUp reads the player's progress and
 * the page data, picks the page of the current level and starts the first drawing; later the
 * arrows, dots and swipes come together in ClickPointEvent. ShowNewChapterUI then runs DrawPage,
 * which clears the old page, places the points, lays the lines between them and fades the page in.
 * The flags isSetUp and isDrawn let Enabled take up work that was cut short, and LevelPointUIDict
 * holds the placed points for Suggest and for the next clearing.
 */
#include "game/meta/campaign/map/chapter_ui.h"

#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/app/hub.h"
#include "game/core/constants.h"
#include "game/data/account/event_configs.h"
#include "game/meta/campaign/scene/select_scene.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/map_suggestion.h"
#include "game/state/ships/hangar_lesson.h"
#include "game/ui/kit/arrivals_shown.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {
using engine::Routine;
using engine::Seconds;
using engine::Tween;
using progress::ChapterData;
using progress::LevelType;
namespace Results = progress::LevelDataRuntime;

DESCRIBE(ChapterUI, miniBossUI, bigBossUI, BGs, background, scenery, title, pointChapter, canvasGroup,
         normalPoint, miniBossPoint, bossPoint, line, pointContainer, lineContainer, blackHoleEff,
         activePointEff, SwitchLeft, SwitchRight, ClickPointEvent);

void ChapterUI::Created() {
  Singleton::Created();
  GameManager::Instance()->ResetBoosterUsing();
}

void ChapterUI::Enabled() {
  // Another tab may have cut the drawing short.
  if (!isSetUp) {
    Run(SetUp());
  } else if (!isDrawn) {
    ShowNewChapterUI();
  }
}

void ChapterUI::Destroyed() {
  // The suggestion is kept outside this object, so it would outlast the map if it were not cleared
  // here.
  progress::ClearSuggestion();
  Singleton::Destroyed();
}

Routine ChapterUI::SetUp() {
  Results::RefreshMaxLevelAndStarTotal();
  levelCurrent = levelMaxCurrent = std::clamp(Results::MaxLevelNormal(), 1, KtCommonDatas::MAX_LEVEL_CLAIM);
  background->picture = BGs.at((levelCurrent - 1) / Results::kLevelsInWorld);
  chapterDict = progress::SelectLevelDataProcess::LoadingDataChapter();
  SetChapterCurrent();
  co_await Seconds(0.15f);

  // Set only after the wait: until then ClickPointEvent refuses page turns, and Enabled runs SetUp
  // from the start if it was cut short.
  isSetUp = true;
  ShowNewChapterUI();

  using TutorialType = KtEventConfigs::TutorialType;
  if (KtEventConfigs::Exists() && KtEventConfigs::Instance()->tutorialType == TutorialType::Equipment) {
    ships::HangarLesson::SetGiven();  // also to whoever left without equipping anything
    progress::IsSuggestSelectLevel() = true;
    KtEventConfigs::Instance()->tutorialType = TutorialType::None;
    VelmManager::Instance()->tutorial.isTutorial = false;
  }
  suggestion = Run(Suggest());
}

void ChapterUI::SetChapterCurrent() {
  // The subtraction keeps a page's last level on it: with ten levels a page, level 20 gives 19 /
  // 10, slide 1, and level 21 gives slide 2.
  page = progress::MapPage::AtSlide((levelCurrent - 1) / progress::kLevelsOnPage);
  if (const ChapterData* data = chapterDict.Find(std::to_string(page.Key()))) {
    title->SetText(engine::Wording::Key(data->ChapterName));
    pointChapter->Setup(TotalChapter(), page.Slide() + 1);
  } else {
    engine::LogError("Error when get chapter data " + std::to_string(page.Key()));
  }
}

// Opens the next level's dialog after a win, unless the rating prompt or an offer comes after that level.
Routine ChapterUI::Suggest() {
  static constexpr int kLevelsWithPrompts[] = {5, 10, 15, 20, 30, 40, 50, 60};
  const int passed = Results::LastPastData().level;
  // The first drawing takes 0.4 seconds, so its points are in LevelPointUIDict by the time this
  // wait is over.
  co_await Seconds(1);

  // A win at level 7 goes on to 8, while one at 5 does not, nor does any while something is open.
  // A player whose highest level is 1 gets the suggestion without these checks.
  const bool goesOn = GameManager::Instance()->trialModePlay == TrialModePlay::NORMAL && passed > 0 &&
                      passed < KtCommonDatas::MAX_LEVEL_CLAIM &&
                      std::ranges::count(kLevelsWithPrompts, passed) == 0 && kit::IsNothingOpen();
  const bool isShown = BottomSelectUI::Instance()->currentGroup == BottomSelectUI::Group::Campaign;
  if (!progress::IsSuggestSelectLevel() || !isShown || !(goesOn || Results::MaxLevelNormal() == 1)) co_return;
  progress::ClearSuggestion();
  if (const auto next = LevelPointUIDict.find(passed + 1); next != LevelPointUIDict.end())
    next->second->ClickLevel();
}

void ChapterUI::LoadPrepareUIAsync() {
  CanvasPopup::instance()->LoadPopupBehind(true, "PrepareToPlayLevel", false, {});
}

void ChapterUI::StopSuggestUserAction() {
  progress::ClearSuggestion();
  suggestion.Stop();
}

void ChapterUI::DragEnded(const engine::Touch& touch) {
  constexpr float kSwipe = 0.2f;
  const float way = touch.inWorld.x - touch.from.x;
  if (way > kSwipe) SwitchLeft();
  if (way < -kSwipe) SwitchRight();
}

void ChapterUI::ClickPointEvent(int index) {
  // SwitchLeft and SwitchRight rely on this check at both ends: on slide 0 the left arrow asks for
  // -1, which is dropped.
  if (!isSetUp || index == page.Slide() || index < 0 || index >= TotalChapter()) return;
  page = progress::MapPage::AtSlide(index);
  ShowNewChapterUI();
  StopSuggestUserAction();
}

void ChapterUI::ShowNewChapterUI() {
  // Two drawings at once would both place points and fill the same dictionary, so the running one
  // ends first.
  drawing.Stop();
  drawing = Run(DrawPage());
}

Routine ChapterUI::DrawPage() {
  // Stays false if the routine is cut short, which makes Enabled draw the page again.
  isDrawn = false;
  pointChapter->SetNewActivePoint(page.Slide() + 1);
  if (lastChapterData) {
    co_await ClearChapterUI();
    onPageCleared.Raise();
    co_await Seconds(0.25f);
  }

  // Null for a page without data, in which case the next drawing has nothing to clear and goes
  // straight on.
  lastChapterData = chapterDict.Find(std::to_string(page.Key()));
  if (lastChapterData) {
    title->SetText(engine::Wording::Key(lastChapterData->ChapterName));
    background->picture = BGs.at(page.chapter - 1);
    for (int slide = 0; engine::SceneObject * view : scenery->Children())
      view->SetActive(slide++ == page.Slide());
    PlacePoints(*lastChapterData);
    co_await Seconds(0.25f);
    SetLineRenderer(*lastChapterData);
    co_await Seconds(0.15f);
  } else {
    engine::LogError("Can't found this chapter: " + std::to_string(page.Key()));
  }
  isDrawn = true;
  ShowAnim();
  OnChangeChapterIndex.Raise(page.chapter, page.part);
}

Routine ChapterUI::ClearChapterUI() {
  // The dictionary is emptied before the wait, so a page change broken off here leaves no
  // departing point behind in it.
  for (const auto& [level, point] : std::exchange(LevelPointUIDict, {})) point->Hide();
  Tween(blackHoleEff->object).ScaleTo(0, 0.2f);
  co_await Seconds(0.2f);
  HideAnim();
}

void ChapterUI::PlacePoints(const ChapterData& data) {
  constexpr engine::Vec2 kMarkerOffset{0, -25};
  activePointEff->object->SetActive(false);
  for (int level = data.StartLevel; const progress::PointData& at : data.Points) {
    const engine::TemplateRef& look = at.Type() == LevelType::Normal     ? normalPoint
                                      : at.Type() == LevelType::MiniBoss ? miniBossPoint
                                                                         : bossPoint;
    LevelPointUI& point = *Spawn(*look, {.parent = pointContainer.Get()}).Get<LevelPointUI>();
    point.object->SetIndex(level - data.StartLevel);
    const int star = Results::GetPassedLevel(level);
    // The current level is tested first, or with no stars yet it would look locked.
    const LevelState state = level == levelCurrent ? LevelState::Select
                             : star == 0           ? LevelState::Lock
                                                   : LevelState::Passed;
    point.Setup(level, state, at.Place(), star);
    if (state == LevelState::Select) {
      activePointEff->SetAnchoredPosition(at.Place() + kMarkerOffset);
      activePointEff->object->SetActive(true);
    }
    if (at.Type() != LevelType::Normal) onBossPlaced.Raise(page.chapter, page.part);
    LevelPointUIDict[level++] = &point;
  }
}

void ChapterUI::SetBossDataUI(int star) {
  if (!lastChapterData) return;
  // A page that starts at level 11 shows level 20 on the big badge if it has a Boss point,
  // otherwise level 15 on the small one.
  const bool isBig =
      std::ranges::count(lastChapterData->Points, LevelType::Boss, &progress::PointData::Type) > 0;
  (isBig ? miniBossUI : bigBossUI)->object->SetActive(false);
  (isBig ? bigBossUI : miniBossUI)->Setup(lastChapterData->StartLevel + (isBig ? 9 : 4), star, isBig);
}

// A way counts as passed once the level that it leads to can be played.
void ChapterUI::SetLineRenderer(const ChapterData& data) {
  const std::vector<progress::PointData>& points = data.Points;
  const int count = static_cast<int>(points.size());
  const engine::Vec2 hole = data.BlackHolePoint.Place();
  blackHoleEff->SetAnchoredPosition(hole);
  if (count == 0) return;

  while (std::ssize(lineContainer->Children()) < count) Clone(*line, {.parent = lineContainer.Get()});
  const auto lineAt = [this](int i) { return lineContainer->Children()[i]->Get<LineSelectLevelUI>(); };
  // With a start at 11 and 13 as the current level, the ways 11 to 12 and 12 to 13 are passed and
  // 13 to 14 is not. This loop uses one line fewer than there are points, which leaves one for the
  // black hole.
  for (int i = 0; i + 1 < count; ++i)
    lineAt(i)->Setup(data.StartLevel + i < levelCurrent, points[i].Place(), points[i + 1].Place());

  // On part 2 the way runs from the hole to the first point, on other parts from the last point to
  // the hole.
  if (page.part == 2) return DrawBlackHoleLine(levelCurrent >= data.StartLevel, hole, points[0].Place());
  const bool hasJustArrived = levelCurrent == data.StartLevel && levelCurrent != 1;
  DrawBlackHoleLine(hasJustArrived || levelCurrent >= data.StartLevel + count, points.back().Place(), hole);
}

void ChapterUI::DrawBlackHoleLine(bool isPassed, engine::Vec2 startNode, engine::Vec2 endNode) {
  if (lineContainer->Children().empty()) return;  // no page has been drawn yet
  lineContainer->Children().back()->Get<LineSelectLevelUI>()->Setup(isPassed, startNode, endNode);
}

void ChapterUI::ShowAnim() {
  SetLines(true);
  Tween(canvasGroup).To(&engine::FadeGroup::alpha, 1, 0.2f);
  Tween(blackHoleEff->object).ScaleTo(1, 0.2f);
}

void ChapterUI::HideAnim() {
  SetLines(false);
  activePointEff->object->SetActive(false);
  Tween(canvasGroup).To(&engine::FadeGroup::alpha, 0, 0.1f);
}

}  // namespace game::campaign
