// Small components with which screens adapt to the device and to their neighbors, and with which buttons and
// tabs look chosen: for templates outside this repository. Those of the game use none of them.
#pragma once

#include "engine/ui/arrangers.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/touch.h"

namespace game {

using engine::Component;
using engine::Frame;
using engine::Ref;
using engine::Vec2;

// Grows a little under a finger; mirrored ones stay mirrored. For what is neither button nor toggle: those
// show a press by themselves.
class KtDynamicBtn : public Component, public engine::Touchable {
 public:
  float saleRate = 1.08f;
  void Start() override { originScale = object->Scale(); }
  void Entered(const engine::Touch&) override;
  void Left(const engine::Touch&) override { object->SetScale(originScale); }
  void Disabled() override {
    if (Started()) object->SetScale(originScale);  // no finger leaves what is gone
  }

 private:
  engine::Vec3 originScale{1, 1, 1};
};

// Base of components that poll other frames every tenth frame.
class LooksAround : public Component {
 public:
  void Update() override;

 protected:
  virtual void Look() = 0;
};

// A grid with few children begins at the left, a full one is centered.
class KtGridLayerUIExtension : public LooksAround {
 public:
  int minNumber = 5;

 protected:
  void Look() override;
};

// Sets the other frame's height to this one's plus `yOffset`, while this one is lower than the other's
// initial height.
class KtHeightOtherRectByMainRect : public Component {
 public:
  Ref<Frame> otherHeight;
  float yOffset = 0;
  void Start() override;

 private:
  void Fit();
  float maxHeightOtherRect = 0;
};

// Cells of a grid that grow with the screen.
class KtSetGridUIByScreen : public Component {
 public:
  Vec2 cellSizeDefault{100, 100}, screenSizeDefault{720, 1280};
  Ref<engine::Grid> layout;
  void Start() override;
};

// Square cells: one size for 9:16, one for 1:2, one for all others.
class KtSetGridUIByScreenRatio : public Component {
 public:
  float sizeDefault1 = 100, sizeDefault2 = 100, sizeDefaultOther = 100;
  void Created() override;
};

class KtSetHeightByOtherUI : public LooksAround {
 public:
  Ref<Frame> otherRect;
  float heightDefault = 0, mutiply = 1;

 protected:
  void Look() override;
};

// Hangs below its anchor by half its height and a bit.
class KtSetOffsetRectByParentAndHeight : public LooksAround {
 public:
  Vec2 offset;

 protected:
  void Look() override;
};

class KtSetScaleByScreenSize : public Component {
 public:
  float scale = 1;
  void Start() override;
};

class KtShowOnAppleDevice : public Component {
 public:
  void Start() override { object->SetActive(false); }
};

class KtTabUI : public Component {
 public:
  engine::Event<> OnActiveEvent, OnDeactiveEvent;
  bool IsActive = false;
  void SetActive(bool isActive);
};

// A row of tab buttons: the chosen one is wide, its text large.
class KtBtnGroupDynamicSize : public Component {
 public:
  std::vector<Ref<Frame>> btnRects;
  std::vector<Ref<engine::Label>> texts;
  std::vector<Ref<engine::Image>> btnImgs;
  std::vector<engine::PictureRef> btnSprites;  // chosen, others
  std::vector<engine::Color> btnColors;        // chosen, others
  float maxWidthBtn = 275, minWidthBtn = 100, height = 64.1f, maxTextSize = 40, minTextSize = 24;
  void ActionABtn(int tabIndex);

 private:
  int tabCurrent = 0;  // the template must show this tab as chosen
};

}  // namespace game
