// Components that change the colors of what their object draws.
#pragma once

#include "engine/draw/sprite.h"
#include "engine/ui/label.h"

namespace game {

// Greys out part of the interface. For a whole branch without exceptions, engine::GreyOut does.
class KtGrayscaleUI : public engine::Component {
 public:
  float amount = 0;
  bool haveChild = true;  // also what lies below it
  bool haveText = false;  // texts turn a plain grey
  std::vector<engine::Ref<engine::SceneObject>> excludeChilds;

  void SetValue(float newVal);  // 0 gives everything its own look back
  float GetValue() const { return amount; }

  void Created() override { SetValue(amount); }

 private:
  void Restore();

  std::vector<std::pair<engine::Ref<engine::Drawer>, engine::MaterialRef>> ownMaterials;
  std::vector<std::pair<engine::Ref<engine::Label>, engine::Color>> ownColors;
};

// Sweeps the hue of the drawer beside it, whose material is "hue": once, or back and forth with a rest.
class KtHueEffect : public engine::Component {
 public:
  float delayTime = 0, timelife = 1;  // seconds of the rest and of a sweep
  bool isLoop = false, isHueShift = true;
  int hueShiftFrom = 0, hueShiftTo = 360;  // degrees

  void Enabled() override;
  void Update() override;

 private:
  engine::Routine TurnRound();

  float hue = 0;               // degrees
  bool isRightDirect = false;  // on its way up
};

// Takes a sprite round the color wheel, one channel at a time, at its own brightness and saturation.
class KtColorRotateSprite : public engine::Component {
 public:
  float speed = 1;  // of a channel, in a second

  void SetOriginVal(engine::Color color);
  void Start() override;
  void Update() override;

 private:
  float minVal = 0, maxVal = 1;
  int currentChangeIndex = 0;
  bool isUp = false;
};

class KtOutlineText : public engine::Component {
 public:
  engine::Color outlineColor{0, 0, 0};
  float outlineRange = 0.2f;  // ems; at most 0.15 are shown
  engine::Ref<engine::Label> mainText;
  bool isAuto = false;  // outlines it at its start

  void SetOutlineColor() { Apply(outlineColor, outlineRange); }
  void Setup(engine::Color color) { Apply(color, outlineRange); }
  void SetOutlineRange(float range) { Apply(outlineColor, range); }

  void Start() override;

 private:
  void Apply(engine::Color color, float range);
};

// A warning mark that flies to the ship, flashes red there and switches itself off.
class NotiChangeColorRedWhite : public engine::Component {
 public:
  float totalTime = 1, loopTime = 0.2f;

  void Enabled() override;
  void Disabled() override;
};

// Colors a drawer whose material is "emission".
class KtSetMainColor : public engine::Component {
 public:
  void Setup(engine::Color color);
};

// Moves the picture of a drawer whose material is "scroll".
class KtScrollMaterial : public engine::Component {
 public:
  engine::Ref<engine::Drawer> rend;
  engine::Vec2 speed;  // pictures a second

  void Update() override;
};

// Shifts the picture of a drawer whose material is "scroll", and keeps how often it repeats.
void SetPictureOffset(engine::Drawer& drawer, engine::Vec2 offset);

}  // namespace game
