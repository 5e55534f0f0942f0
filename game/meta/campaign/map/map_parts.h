// What a page of the campaign map is drawn with: level points, the ways between them, and the page dots.
#pragma once

#include "engine/ui/image.h"

namespace game::campaign {

enum class LevelState { Passed, Lock, Select };

class LevelPointUI : public engine::Component {
 public:
  engine::PictureRef passSprite, lockSprite;

  void Setup(int level, LevelState state, engine::Vec2 place, int star);
  void SetStar(int star);
  void Show();
  void Hide();
  void ClickLevel();
  void PrepareUI();  // opens the popup with the star gates in place of the play dialog

 private:
  void ShowBoss(bool isLocked);

  int level = 0;
};

// A boss's badge: its figure, name, stage and stars.
class StarBossSelectLvUI : public engine::Component {
 public:
  std::vector<engine::PictureRef> borderSprites;  // of a big boss, of a mini-boss

  void Setup(int level, int star, bool isBigBoss);
};

class LineSelectLevelUI : public engine::Component {
 public:
  engine::PictureRef passedLine, unlockLine;

  void Setup(bool isPassed, engine::Vec2 from, engine::Vec2 to);
  void SetView(bool isShow) { object->SetActive(isShow); }
};

// Slides count from 1 here.
class PointChapterUI : public engine::Component {
 public:
  engine::TemplateRef dot;
  engine::Ref<engine::Frame> leftArrow, rightArrow;
  engine::Event<int> onClickPoint;  // from 0

  void Setup(int pageCount, int activeSlide);
  void SetNewActivePoint(int activeSlide);
  void ShowBadge(int slide, bool on);

 private:
  std::vector<engine::Ref<engine::Image>> points;
};

}  // namespace game::campaign
