// The heroic map: a column for each stage, along a strip that leads into the depth. Columns, ways and the
// floor's lines are interface pictures, which are placed and scaled in perspective at every tick.
#include "engine/object/game.h"
#include "game/core/ui/ui_extension.h"
#include "game/meta/campaign/heroic/scroll_3d.h"
#include "game/meta/campaign/map/map_parts.h"
#include "game/meta/campaign/play/battle_choices.h"
#include "game/state/liveops/heroic/heroic_manager.h"
#include "game/ui/kit/view.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {
using engine::SceneObject;
using engine::Vec2;
using liveops::HeroicManager;
using liveops::HeroicMap;

namespace {

// How a thing looks that lies so far ahead of the camera. The stage that was scrolled to has its natural
// size.
struct Perspective {
  static constexpr float kHorizon = 760, kColumnTops = 930, kFloor = 1400;  // interface units
  static constexpr float kNearest = -5, kHazeFrom = 16, kFarthest = 29;     // depth

  float ahead;

  // Size falls with distance: 1 at 2.6 ahead, one half at 18.6. The lower bound of -10 keeps the
  // divisor at 3.4 or more. Without it a stage 13.4 behind the camera would divide by zero, and
  // Project does ask for stages behind the camera when it draws the way to the next one.
  float Scale() const { return 16 / (std::max(ahead, 2 * kNearest) + 13.4f); }
  bool IsSeen() const { return ahead > kNearest && ahead < kFarthest; }
  // Solid up to 16 ahead, then fading evenly to nothing at 29, so columns don't pop in at the far
  // edge: 22.5 ahead gives 6.5 / 13 = 0.5.
  float Alpha() const { return std::clamp((kFarthest - ahead) / (kFarthest - kHazeFrom), 0.f, 1.f); }
  // Both offsets shrink with the scale, so everything draws together towards the middle of the
  // horizon. At scale 0.5 a column's top lies at 760 - 465 = 295 and the floor at 760 - 700 = 60.
  Vec2 Place(float across, float belowEye) const {
    return {across * 100 * Scale(), kHorizon - belowEye * Scale()};
  }
};

}  // namespace

class ColumnHeroic : public engine::Component {
 public:
  engine::TemplateRef decor;
  std::vector<Vec2> dirsPos;  // where smaller columns may stand beside it

  // Takes an index from 0 and keeps the stage's number from 1. Without a ship the column is mere
  // scenery: it gets a width and smaller columns, but its top is hidden and the rest isn't filled
  // in.
  void Setup(int levelIndex, std::optional<ShipIndex> ship, engine::Color circleColor) {
    level = levelIndex + 1;
    const kit::View parts(object);
    // Between 255 and 305 wide, drawn anew at each setup.
    parts.Get<engine::Frame>("Shaft").SetWidth(engine::App().showRandom.Range(1.5f, 2.5f) * 50 + 180);
    RandomShowSubColumns();
    parts.Show("Top", ship.has_value());
    if (!ship) return;
    ShowShipOn(parts.Get<engine::Skeleton>("Hull"), *ship);
    engine::GreyOut(parts.Find("Ship"), IsLocked() ? 1 : 0);
    parts.Get<engine::Image>("Circle").color = parts.Get<engine::Image>("Ring").color = circleColor;
    parts.SetText("Number", std::to_string(level));
  }

  void Tapped() {
    if (IsLocked()) return ToastManager::Refuse(engine::Texts::Of("heroic-pass-previous"));
    CanvasPopup::instance()->Show("ShowPrepareHeroic", liveops::HeroicChoice{level});
  }

  void RandomShowSubColumns() {
    // Walks a copy of the children, because destroying them may change the list that the loop
    // would otherwise run over.
    for (SceneObject* old : std::vector(kit::View(object).Find("Decor").Children())) engine::Destroy(*old);
    engine::Random& dice = engine::App().showRandom;
    // The chance drops by 20 only when a column is placed: 75, 55, 35, 15, then -5, which no roll
    // from 0 up can meet. So there are at most four, and an anchor that was passed over leaves the
    // chance as it was.
    for (int chance = 75; const Vec2 anchor : dirsPos) {
      if (chance < dice.Range(0, 100)) continue;
      chance -= 20;
      RandomAColumn(anchor);
    }
  }

  void RandomAColumn(Vec2 pos) {
    engine::Random& dice = engine::App().showRandom;
    SceneObject& column = engine::Clone(*decor, {.parent = &kit::View(object).Find("Decor")});
    column.SetScale(dice.Range(0.75f, 1.5f));
    // Up to 15 to either side and 60 to 150 lower than the anchor, so that the tops don't line up.
    column.Get<engine::Frame>()->SetAnchoredPosition(
        pos + Vec2{dice.Range(-15.f, 15.f), -30 * dice.Range(2.f, 5.f)});
  }

 private:
  // The stage after the last one passed is open too: with 5 passed, 6 can be played and 7 is
  // locked.
  bool IsLocked() const { return level > HeroicManager::Stage() + 1; }

  int level = 1;
};
DESCRIBE(ColumnHeroic, decor, dirsPos, Tapped);

// Progress is read whenever the tab is opened.
class ColumnHeroicManager : public engine::Component {
 public:
  Ref<KtScroll3D> scroll;
  Ref<SceneObject> container, ways;
  Ref<engine::FadeGroup> scrollCG;  // the button that leads back to the current stage
  engine::TemplateRef column, line;
  engine::Color successCircleColor, selectCircleColor, lockCircleColor;
  float distanceToShow = 5;
  float rangeX = 1.9f;  // how far from the middle RandomColumns places a stage

  // Keeps a long way from being scrolled in full. From depth 0 to a stage at 100 the target is
  // first set to 70, which leaves 30 to glide. Coming back from beyond, it is set short of the
  // stage in the same way.
  void ScrollToSelectPoint() {
    constexpr float kLongestGlide = 30;
    const float z = places.at(Selected()).y;
    if (std::abs(scroll->depth - z) > kLongestGlide) scroll->SetTargetPos(z - kLongestGlide);
    scroll->ScrollToPoint(z);
  }

  // Positive while the stage lies ahead of the camera, negative once the camera has gone past it.
  float ZDistanceFromPointSelectToCamera() const { return SightOf(Selected()).ahead; }

  // Another layout of the same stages, until the scene is left.
  void RandomColumns() {
    engine::Random& dice = engine::App().showRandom;
    // Depths start at 0 and only grow, by 4.5 to 6 a stage. Build relies on that order when it
    // takes the last place as the end of the scroll.
    for (float depth = 0; Vec2 & place : places) {
      place = {dice.Range(-rangeX, rangeX), depth};
      depth += dice.Range(4.5f, 6.f);
    }
    Build();
  }

  // A copy, so RandomColumns can overwrite the places without touching HeroicMap's own.
  void Created() override { places = HeroicMap::Get().columns; }
  void Enabled() override {
    // The index starts at -1, so the first enabling builds the columns. Later ones do so only
    // after the stage has changed. Build has to precede the scroll, as it renews the index that
    // Selected reads and the scroll's far end.
    if (heroicLevelCurrentIndex != HeroicManager::Stage()) Build();
    ScrollToSelectPoint();
  }

  void LateUpdate() override {
    for (size_t i = 0; i < columns.size(); ++i) Project(i);
    // The button is checked at every tenth tick only, while the columns have to follow the camera
    // at each one.
    if (++ticks % 10 == 0) UpdateScrollButton();
  }

 private:
  // The current index is the number of stages passed, which runs one past the end when all are
  // done: with 100 places, 100 becomes 99. There must be at least one place, or the bounds would
  // cross.
  int Selected() const { return std::clamp(heroicLevelCurrentIndex, 0, static_cast<int>(places.size()) - 1); }
  Perspective SightOf(size_t index) const { return {places[index].y - scroll->depth}; }
  Vec2 TopOf(size_t index) const { return SightOf(index).Place(places[index].x, Perspective::kColumnTops); }

  // From the far end, so that near columns hide far ones.
  void Build() {
    heroicLevelCurrentIndex = HeroicManager::Stage();
    scroll->to = places.back().y;
    for (const auto& [old, way] : columns) engine::Destroy(*old), engine::Destroy(*way);
    columns.resize(places.size());
    for (int i = static_cast<int>(columns.size()) - 1; i >= 0; --i) {
      SceneObject& made = engine::Clone(*column, {.parent = container.Get()});
      made.name = engine::Name("Stage" + std::to_string(i + 1));
      // Colours follow the number passed. With 5, indices 0 to 4 are done, 5 is the current one
      // and the rest are locked. After the last stage no column has the current colour, though
      // "Select" still marks the last one.
      made.Get<ColumnHeroic>()->Setup(i, HeroicMap::Get().ShipOf(i + 1),
                                      i < heroicLevelCurrentIndex    ? successCircleColor
                                      : i == heroicLevelCurrentIndex ? selectCircleColor
                                                                     : lockCircleColor);
      kit::View(&made).Show("Select", i == Selected());
      // Each stage gets a way, even the first, so that both share one index. Project keeps the
      // first one hidden, as nothing leads to it.
      columns[i] = {&made, &engine::Clone(*line, {.parent = ways.Get()})};
    }
  }

  // Places one column and the way that leads to it from the scroll's depth. What is out of sight
  // is switched off and skipped, so its old position doesn't matter until it is seen again.
  void Project(size_t index) {
    const auto& [body, way] = columns[index];
    const Perspective sight = SightOf(index);
    body->SetActive(sight.IsSeen());
    way->SetActive(sight.IsSeen() && index > 0);
    if (!sight.IsSeen()) return;
    body->Get<engine::Frame>()->SetAnchoredPosition(TopOf(index));
    body->SetScale(sight.Scale());
    body->Get<engine::FadeGroup>()->alpha = way->GetOrAdd<engine::FadeGroup>().alpha = sight.Alpha();
    // The way starts at the previous stage's top even if that column is already hidden behind the
    // camera. Ways up to and including the one to the current stage count as passed.
    if (index > 0)
      way->Get<LineSelectLevelUI>()->Setup(static_cast<int>(index) <= heroicLevelCurrentIndex,
                                           TopOf(index - 1), TopOf(index));
  }

  void UpdateScrollButton() {
    const float distance = ZDistanceFromPointSelectToCamera();
    const bool isFar = std::abs(distance) >= distanceToShow;
    // Goes on only when near turns to far or back. Otherwise the button would be shown or hidden
    // again at each check.
    if (std::exchange(isShowScrollBtn, isFar) == isFar) return;
    if (!isFar) return UIExtension::HideCanvas(scrollCG.Get());
    // Mirrored upside down when the stage lies behind the camera, so that the button points the
    // way the scroll will go.
    scrollCG->object->SetScale(engine::Vec3{1, distance > 0 ? 1.f : -1.f, 1});
    UIExtension::ShowCanvas(scrollCG.Get());
  }

  struct Stage {
    Ref<SceneObject> column, way;  // the way leads to it
  };
  std::vector<Vec2> places;  // each stage's: across, and in depth
  std::vector<Stage> columns;
  int heroicLevelCurrentIndex = -1, ticks = 0;
  bool isShowScrollBtn = false;
};
DESCRIBE(ColumnHeroicManager, scroll, container, ways, scrollCG, column, line, successCircleColor,
         selectCircleColor, lockCircleColor, distanceToShow, rangeX, ScrollToSelectPoint, RandomColumns);

// The floor's cross lines, which pass as the camera travels, and a light that runs over them into the
// distance.
class GridHeroic : public engine::Component {
 public:
  Ref<KtScroll3D> scroll;
  engine::TemplateRef line;
  float speedLightY = 1;

  void Created() override {
    for (int i = 0; i < kLines; ++i) engine::Clone(*line, {.parent = object});
  }
  void Enabled() override { LoopYLightPos(); }

  void ResetYLightPos() { yLightPos = kLightAtRest; }
  void LoopYLightPos() {
    // Enabled can come many times, and a second routine would fight the first over yLightPos.
    if (!light.Running()) light = Run(MoveLight());
  }

  void LateUpdate() override {
    // The distance to the next line ahead: at depth 3.5 it is 4 - 3.5 = 0.5, and the others follow
    // at 2.5, 4.5 and so on. When it reaches 0 it jumps back by one gap, so the same 15 pictures
    // serve an endless floor.
    const float first = std::ceil(scroll->depth / kGap) * kGap - scroll->depth;
    // Turns yLightPos into depth: -0.5 is 0, right at the camera, and 0 is 15 * 2 = 30, just past
    // the last line.
    const float light = (1 + 2 * yLightPos) * kLines * kGap;
    for (int i = 0; SceneObject * cross : object->Children()) {
      const Perspective sight{first + kGap * i++};
      cross->Get<engine::Frame>()->SetAnchoredPosition(sight.Place(0, Perspective::kFloor));
      const float lit = std::max(0.f, 1 - std::abs(sight.ahead - light) / (2 * kGap));
      cross->Get<engine::Image>()->color.a = sight.Alpha() * (0.25f + 0.75f * lit);
    }
  }

 private:
  static constexpr int kLines = 15;
  static constexpr float kGap = 2, kLightAtRest = -0.5f;

  // Rests at the camera, then runs to the far end, slowly at first, and starts over without end.
  // speedLightY stretches the times, so a larger value makes the light slower: 1 means half a
  // second of rest and 5 of travel.
  engine::Routine MoveLight() {
    while (true) {
      ResetYLightPos();
      co_await engine::Seconds(speedLightY * 0.5f);
      co_await engine::Tween(this).To(&GridHeroic::yLightPos, 0, speedLightY * 5).Ease(engine::Ease::InCubic);
    }
  }

  float yLightPos = kLightAtRest;  // 0 at the far end
  engine::RunningRoutine light;
};
DESCRIBE(GridHeroic, scroll, line, speedLightY);

}  // namespace game::campaign
