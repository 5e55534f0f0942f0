// Small widgets that screens carry.
#pragma once

#include "engine/ui/arrangers.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "game/ui/popups/base_popup.h"

namespace game {

using engine::Ref;

// Insets the upper edge by all that notches and gesture bars cover, a tenth of a second after its start.
class NotchFix : public engine::Component {
 public:
  void Start() override { Run(Inset()); }

 private:
  engine::Routine Inset();
};

// Enlarges the focused page of a snapping list.
class HorizontalSnapFocus : public engine::Component {
 public:
  Ref<engine::SceneObject> targetScale;
  float speed = 0.1f;  // lerp factor per tick
  float scaleFocus = 2, scaleUnfocus = 0.5f;
  void Created() override;
  void Update() override;

 private:
  Ref<engine::ScrollView> list;
};

// Brings an entry of a list into view.
class AutoScrollAtStart : public engine::Component {
 public:
  Ref<engine::Frame> rect;  // the list's content
  float gapDistance = 100;  // distance between two entries
  void Created() override { startPosY = rect->AnchoredPosition().y; }
  void SetPosition(int multiplier, bool scrollUp);
  void TweenPosition(int multiplier, bool scrollUp, float time);

 private:
  float PlaceOf(int multiplier, bool scrollUp) const {
    return startPosY + (scrollUp ? 1 : -1) * multiplier * gapDistance;
  }
  float startPosY = 0;
};

class KtGrayScale : public engine::Component {
 public:
  std::vector<Ref<engine::Image>> targetUI;
  void SetGrayScale(bool on);
};

class CopyToClipBoardButton : public engine::Component {
 public:
  Ref<engine::Label> text;
  Ref<engine::InputField> inputField;  // takes priority over `text`
  void Created() override;

 private:
  void Copy();
};

// Slides that fill the screen, one after the other.
class SetSSPopUp : public BasePopupUI {
 public:
  Ref<engine::Grid> gridLayoutGroup;
  Ref<engine::Frame> targetTween;
  Ref<engine::Button> right, left;
  int slides = 4;
  void Start() override;

 private:
  void Turn(int by);
  void ShowButtons();
  float width = 0;
  int currentSlideIndex = 0;
};

}  // namespace game
