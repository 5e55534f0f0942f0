// The ships and drones of a profile: their icons, and the selected ship on its stage.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "engine/tween/tween.h"
#include "game/ui/kit/view.h"

namespace game::social {

// What both kinds of icon share: a figure that bobs, and its level or a lock.
class IconInProfile : public engine::Component {
 public:
  engine::Color lockedColor;

  void Start() override { After(1, &IconInProfile::Bob); }

 protected:
  kit::View Parts() const { return object; }
  void ShowLevel(engine::Skeleton& figure, int level, bool isLocked);

 private:
  void Bob();
};

class EachShipIconInProfile : public IconInProfile {
 public:
  int shipIndex = 0;
  engine::Event<int> onSelect;

  void SetLv(int level);  // -1 locks it
  void SetSelected(bool on);
  void OnClick();

 private:
  bool isLocked = true;
  engine::RunningTween pulse;
};

class EachDroneIconInProfile : public IconInProfile {
 public:
  void Setup(int droneIndex, int level);  // below 1 locks it
};

class AnimShipProfileController : public engine::Component {
 public:
  engine::Ref<engine::Skeleton> ship, wing;

  void ShowShip(int index, bool isMe);

 private:
  engine::Routine SpreadWing();

  engine::RunningRoutine spreading;
};

}  // namespace game::social
