// Lays out the pages of the campaign map: drag the points, and save. The draft is "chapter.txt" in the data
// folder, in the form of assets/maps/chapter.json, which tools/make_campaign.py writes.
#include "engine/draw/line.h"
#include "engine/file/files.h"
#include "engine/object/template.h"
#include "game/devtools/levels/select_tool_point.h"
#include "game/ui/kit/view.h"
#include "game/ui/notices/toasts.h"

namespace game::devtools {

using namespace engine;
using progress::DailyChallengeData;
using progress::MapPage;
namespace Maps = progress::SelectLevelDataProcess;

// Edits one page of the map as objects in the scene. LoadRealChapter takes the page from the draft
// and clones a point for each level, Update draws the line through them again each frame, and
// SavingChapter reads the objects back and puts the page into the draft. The scene holds just the
// page at chapter and part, and turning loads the next one from the draft, so changes that weren't
// saved are lost.
class SelectLevelMapTool : public Component {
 public:
  int chapter = 1, part = 1;  // the page that is edited
  TemplateRef point;          // a "devtools/map_point"
  Ref<SceneObject> pointContainer;
  Ref<SelectToolPoint> blackHole, dailyChallenge;
  Ref<Line> levelLineRenderer;  // through the level points

  void Start() override { LoadRealChapter(); }
  void Update() override { SetLineRenderer(); }

  void NextPage() { Turn(1); }
  void PreviousPage() { Turn(-1); }
  void NextChallenge() {
    // The type is kept as a number and goes back to 0 after the last value.
    dailyChallengeType = (dailyChallengeType + 1) % static_cast<int>(AllValues<DailyChallengeType>().size());
    ShowTexts();
  }
  void MoreStars() { ChangeStars(1); }
  void FewerStars() { ChangeStars(-1); }

  void SavingChapter() {
    progress::ChapterData page{.ChapterName = chapterName, .StartLevel = Page().StartLevel()};
    // The levels are saved in the order in which Levels finds them, which is also the order of the
    // line. The start level is worked out from the page and not taken from the loaded data.
    for (const SelectToolPoint* level : Levels()) page.Points.push_back(level->Data());
    page.BlackHolePoint = blackHole->Data();
    page.dailyChallenge = {dailyChallenge->Data(), dailyChallengeType, dailyChallengeStarReq};
    // Reads all pages again and replaces one entry, so the other pages are written back as they
    // were.
    Maps::Pages pages = Draft();
    pages[Key()] = page;
    Maps::SavingDataChapter(pages);
    ToastManager::Show("Saved as chapter.txt in the data folder");
  }

 private:
  static constexpr int kPages = 8;

  MapPage Page() const { return {chapter, part}; }
  std::string Key() const { return std::to_string(Page().Key()); }
  std::vector<SelectToolPoint*> Levels() const { return pointContainer->AllBelow<SelectToolPoint>(); }

  static Maps::Pages Draft() {
    const std::optional<std::string> draft = Files::Get().Read("chapter.txt");
    // Until something has been saved there is no draft, and the pages come from LoadingDataChapter
    // instead.
    return draft ? ReadAs<Maps::Pages>(Json::Parse(*draft)) : Maps::LoadingDataChapter();
  }

  void Turn(int way) {
    // Adding kPages keeps the sum from being negative: back from slide 0 is (0 - 1 + 8) % 8 = 7,
    // and on from 7 is 0.
    const MapPage next = MapPage::AtSlide((Page().Slide() + way + kPages) % kPages);
    // Both must be set before the load, which builds its key from them.
    chapter = next.chapter, part = next.part;
    LoadRealChapter();
  }

  void LoadRealChapter() {
    const Maps::Pages pages = Draft();
    const progress::ChapterData* page = pages.Find(Key());
    if (!page) return LogError("Can't found this chapter");
    chapterName = page->ChapterName;
    ClearChapterContainer();
    for (const progress::PointData& level : page->Points)
      Clone(*point, {.parent = pointContainer.Get()}).Get<SelectToolPoint>()->Setup(level);
    blackHole->Setup(page->BlackHolePoint);
    // The challenge point is one lasting object and isn't cloned for each page, so a page without
    // a challenge sets it up with an otherwise default record of the right type.
    constexpr progress::PointData kNoChallenge{.LevelType =
                                                   static_cast<int>(progress::LevelType::DailyChallenge)};
    dailyChallenge->Setup(page->dailyChallenge ? page->dailyChallenge->DailyChallengePoint : kNoChallenge);
    if (page->dailyChallenge) {
      dailyChallengeType = page->dailyChallenge->dailyChallengeType;
      dailyChallengeStarReq = page->dailyChallenge->starRequire;
    }
    ShowTexts();
  }

  void ClearChapterContainer() {
    // Levels returns a list of its own, so destroying the objects doesn't change what the loop
    // walks through.
    for (const SelectToolPoint* level : Levels()) Destroy(*level->object);
  }

  void SetLineRenderer() {
    // Built from nothing each frame, so the line follows a point while it is dragged.
    levelLineRenderer->points.clear();
    for (const SelectToolPoint* level : Levels())
      levelLineRenderer->points.push_back(level->object->WorldPosition());
  }

  void ChangeStars(int way) {
    // Stops at 0: one fewer than none stays none.
    dailyChallengeStarReq = std::max(0, dailyChallengeStarReq + way);
    ShowTexts();
  }

  // Update doesn't refresh these texts, so whatever changes the page, the challenge's type or the
  // stars has to call this afterwards.
  void ShowTexts() const {
    const kit::View parts(object);
    parts.SetText("Title", Format("{0}: levels from {1}", chapterName, Page().StartLevel()));
    parts.SetText("Challenge/Text", NameOf(static_cast<DailyChallengeType>(dailyChallengeType)));
    parts.SetText("Stars", Format("{0} stars", dailyChallengeStarReq));
  }

  std::string chapterName;
  int dailyChallengeType = 0, dailyChallengeStarReq = 0;
};
DESCRIBE(SelectLevelMapTool, chapter, part, point, pointContainer, blackHole, dailyChallenge,
         levelLineRenderer, NextPage, PreviousPage, NextChallenge, MoreStars, FewerStars, SavingChapter);

}  // namespace game::devtools
