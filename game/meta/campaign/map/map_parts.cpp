/*
 * Fills and animates the pieces of which the map is made: the level points, the boss badges, the
 * lines and the row of page dots. ChapterUI sets each piece up with its data; presses go back the
 * other way, a level point calling ChapterUI and opening a dialog, a dot raising onClickPoint with
 * its index. Level points grow in with Show and shrink away with Hide.
 */
#include "game/meta/campaign/map/map_parts.h"

#include "engine/skeleton/skeleton.h"
#include "engine/tween/tween.h"
#include "game/app/menu_hub.h"
#include "game/core/constants.h"
#include "game/core/util/boss_names.h"
#include "game/fx/sound_manager.h"
#include "game/meta/campaign/map/chapter_ui.h"
#include "game/meta/campaign/play/battle_choices.h"
#include "game/meta/campaign/scene/select_scene.h"
#include "game/state/progress/campaign/preparation.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {
using engine::Frame;
using engine::Tween;
using engine::Vec2;

DESCRIBE(LevelPointUI, passSprite, lockSprite, ClickLevel, PrepareUI);
DESCRIBE(StarBossSelectLvUI, borderSprites);
DESCRIBE(LineSelectLevelUI, passedLine, unlockLine);
DESCRIBE(PointChapterUI, dot, leftArrow, rightArrow, onClickPoint);

void LevelPointUI::Setup(int number, LevelState state, Vec2 place, int star) {
  level = number;
  object->name = engine::Format("Level{0}", level);
  const kit::View parts(object);
  const bool isLocked = state == LevelState::Lock;
  parts.SetText("Number", std::to_string(level));
  parts.Get<engine::Image>("Pad").picture = isLocked ? lockSprite : passSprite;
  SetStar(star);
  ShowBoss(isLocked);
  Get<Frame>()->SetAnchoredPosition(place);
  // Has to come last, because ShowBoss sets the scale to 1 on a boss's point and Show starts the
  // growth from 0.
  Show();
}

void LevelPointUI::SetStar(int star) {
  engine::SceneObject& stars = kit::View(object).Find("Stars");
  stars.SetActive(star > 0);
  for (int index = 0; engine::SceneObject * one : stars.Children())
    one->Get<engine::Image>()->SetPicture(index++ < star ? "icons/star" : "icons/star_empty");
}

void LevelPointUI::ShowBoss(bool isLocked) {
  constexpr int kBossEvery = 5;
  constexpr float kRoom = 2.6f;  // bosses of any size are fitted into it
  auto* boss = object->GetBelow<engine::Skeleton>(true);
  if (!boss) return;
  boss->object->SetActive(level % kBossEvery == 0);
  if (level % kBossEvery != 0) return;

  object->SetScale(1);
  // Whole-number division by 5 picks the boss: level 15 shows boss 3.
  ShowBossOn(*boss, static_cast<BossName>(level / kBossEvery), kRoom);
  boss->color = isLocked ? engine::Color{0.72f, 0.72f, 0.85f} : engine::Color{1, 1, 1};
}

void StarBossSelectLvUI::Setup(int level, int star, bool isBigBoss) {
  object->SetActive(true);
  const kit::View parts(object);
  const auto boss = static_cast<BossName>(level / 5);
  parts.SetText("Name", NameOfBoss(VelmOther::GetBossName(boss)));
  parts.SetText("Level", engine::Wording::Key("txt-stagex", level));
  ShowBossOn(parts.Get<engine::Skeleton>("Model"), boss, 0.8f);
  // Counts down as it goes, so with 2 stars the first two children show and the others are hidden.
  for (engine::SceneObject* one : parts.Find("Stars").Children()) one->SetActive(star-- > 0);
  Get<engine::Image>()->picture = borderSprites.at(isBigBoss ? 0 : 1);
}

void LevelPointUI::Show() {
  object->SetScale(0);
  Tween(object).ScaleTo(0.8f, 0.25f).Ease(engine::Ease::OutBack);
}

void LevelPointUI::Hide() {
  // Switched off only when the shrinking ends, or it would not be seen.
  Tween(object).ScaleTo(0, 0.2f).Ease(engine::Ease::InBack).OnEnd(this, [this] { object->SetActive(false); });
}

void LevelPointUI::ClickLevel() {
  ChapterUI& map = *ChapterUI::Instance();
  // Comes before the check for a locked level, so that any press on a point ends the waiting
  // suggestion.
  map.StopSuggestUserAction();
  SoundManager::PlaySoundUI(GAMESTATE::SOUND_CLICK);
  if (level > map.levelMaxCurrent) return;
  engine::LogInfo(
      engine::Format("{0}: stage {1} is chosen", BottomSelectUI::Instance()->currentGroup, level));
  CanvasPopup::instance()->Show("ShowDialogPlayCampaign", progress::LevelChoice{level});
}

void LevelPointUI::PrepareUI() {
  CanvasPopup::instance()->Show("ShowPrepareToPlayLevel", progress::LevelChoice{level});
}

// From (0, 0) to (30, 40) the line sits at (15, 20), is 50 wide and is turned by about 53 degrees.
void LineSelectLevelUI::Setup(bool isPassed, Vec2 from, Vec2 to) {
  Get<engine::Image>()->picture = isPassed ? passedLine : unlockLine;
  Get<Frame>()->SetAnchoredPosition((from + to) / 2);
  Get<Frame>()->SetWidth(Distance(from, to));
  object->SetAngle(std::atan2(to.y - from.y, to.x - from.x) * 180 / std::numbers::pi_v<float>);
}

void PointChapterUI::Setup(int pageCount, int activeSlide) {
  constexpr float kStep = 30, kArrowGap = 42;
  // Half the row's width, which centres it on 0: five pages give 60, dots from -60 to 60 and
  // arrows at -102 and 102.
  const float last = kStep * static_cast<float>(pageCount - 1) / 2;
  // Starts after the dots that exist already, so another call with the same count adds none.
  for (int index = static_cast<int>(points.size()); index < pageCount; ++index) {
    engine::SceneObject& made = Clone(*dot, {.parent = object});
    made.name = engine::Format("Dot{0}", index);
    made.Get<Frame>()->SetAnchoredPosition({kStep * static_cast<float>(index) - last, 0});
    // The index counts from 0, as ClickPointEvent expects, while SetNewActivePoint and ShowBadge
    // count from 1.
    kit::View(&made).OnClick({}, {this, [this, index] { onClickPoint.Raise(index); }});
    points.push_back(&kit::View(&made).Get<engine::Image>("Light"));
  }
  leftArrow->SetAnchoredPosition({-last - kArrowGap, 0});
  rightArrow->SetAnchoredPosition({last + kArrowGap, 0});
  SetNewActivePoint(activeSlide);
}

void PointChapterUI::SetNewActivePoint(int activeSlide) {
  for (int slide = 1; const auto& point : points) point->color.a = slide++ == activeSlide ? 1 : 0.25f;
  leftArrow->object->SetActive(activeSlide > 1);
  rightArrow->object->SetActive(activeSlide < std::ssize(points));
}

void PointChapterUI::ShowBadge(int slide, bool on) {
  // The list holds each dot's Light picture, so the badge is looked up on its parent, the dot
  // itself.
  kit::View(points.at(slide - 1)->object->Parent()).Get<kit::Badge>().Show(on);
}

}  // namespace game::campaign
