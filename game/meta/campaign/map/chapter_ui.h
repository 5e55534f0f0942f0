// The campaign map: one page of ten levels at a time. A swipe, an arrow or a dot turns the page.
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/label.h"
#include "engine/ui/touch.h"
#include "game/core/singletons.h"
#include "game/meta/campaign/map/map_parts.h"
#include "game/state/progress/campaign/map_data.h"

namespace game::campaign {

class ChapterUI : public Singleton<ChapterUI>, public engine::Touchable {
 public:
  std::vector<engine::PictureRef> BGs;  // by chapter
  engine::Ref<engine::Image> background;
  engine::Ref<engine::SceneObject> scenery;  // a child for each page
  engine::Ref<engine::Label> title;
  engine::Ref<PointChapterUI> pointChapter;
  engine::Ref<StarBossSelectLvUI> miniBossUI, bigBossUI;  // hidden until SetBossDataUI
  engine::Ref<engine::FadeGroup> canvasGroup;
  engine::TemplateRef normalPoint, miniBossPoint, bossPoint, line;
  engine::Ref<engine::SceneObject> pointContainer, lineContainer;
  engine::Ref<engine::Frame> blackHoleEff, activePointEff;

  int levelCurrent = 1;                          // the next to play, which the map opens on
  int levelMaxCurrent = 1;                       // the highest that may be opened
  engine::Event<int, int> OnChangeChapterIndex;  // chapter and part, once a page has been drawn
  engine::Event<int, int> onBossPlaced;          // likewise, for each boss's point as it comes
  engine::Event<> onPageCleared;                 // before the next is drawn

  int TotalChapter() const { return static_cast<int>(chapterDict.Size()); }  // pages
  progress::MapPage Page() const { return page; }
  const progress::ChapterData* lastChapterData = nullptr;  // the page on show
  int GetStarSlideCurrent() const { return page.Stars(); }
  static int GetStarSlideAt(int chapter, int part) { return progress::MapPage{chapter, part}.Stars(); }

  void SwitchLeft() { ClickPointEvent(page.Slide() - 1); }
  void SwitchRight() { ClickPointEvent(page.Slide() + 1); }
  void ClickPointEvent(int index);
#if STARVEIL_DEV
  void AddLevelProcessUserDataTest() { progress::SelectLevelDataProcess::SavingLevelProcessUserData({9}); }
#endif
  static void LoadPrepareUIAsync();  // ahead of LevelPointUI::PrepareUI
  void StopSuggestUserAction();
  void SetBossDataUI(int star);  // shows the badge of the page's last boss

  // --- The steps of a page change ---
  void SetChapterCurrent();  // the page of the current level
  void ShowNewChapterUI();   // draws the chosen page; a page change that still runs is broken off
  engine::Routine ClearChapterUI();
  void SetLineRenderer(const progress::ChapterData& data);
  void DrawBlackHoleLine(bool isPassed, engine::Vec2 startNode, engine::Vec2 endNode);
  void SetLines(bool isShow) { lineContainer->SetActive(isShow); }
  void ShowAnim();
  void HideAnim();

  void Created() override;
  void Enabled() override;
  void Destroyed() override;
  bool TakesDrag(engine::Vec2) override { return true; }
  void DragEnded(const engine::Touch& touch) override;

 private:
  engine::Routine SetUp();
  engine::Routine Suggest();
  engine::Routine DrawPage();
  void PlacePoints(const progress::ChapterData& data);

  progress::MapPage page;
  progress::SelectLevelDataProcess::Pages chapterDict;
  bool isSetUp = false, isDrawn = false;
  std::map<int, engine::Ref<LevelPointUI>> LevelPointUIDict;  // by level
  engine::RunningRoutine drawing, suggestion;
};

}  // namespace game::campaign
