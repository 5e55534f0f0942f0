// Toggles, alone or in groups in which one at most is on.
#pragma once

#include "engine/ui/pressable.h"

namespace engine {

class ToggleGroup;

class Toggle : public Pressable {
 public:
  bool isOn = false;
  Ref<ToggleGroup> group;    // default: the nearest above
  Ref<SceneObject> mark;     // shown while it is on
  Ref<SceneObject> offMark;  // shown while it is off
  PictureRef onPicture;      // replaces its image's picture while it is on
  Event<bool> onChange;

  void Set(bool on);   // in a group the old one goes off first, then this one on
  void Show(bool on);  // the same without raising onChange

  void Created() override;
  void Destroyed() override;

 protected:
  void Act() override;

 private:
  friend class ToggleGroup;
  void Change(bool on, bool tell);
  void ShowState();
  PictureRef offPicture;
};

class ToggleGroup : public Component {
 public:
  bool allowsNone = false;

  Toggle* Chosen() const;
  const std::vector<Ref<Toggle>>& Toggles() const { return toggles; }
  void SetAllOff();

  void Start() override;  // without allowsNone the first is on if no other is

 private:
  friend class Toggle;
  std::vector<Ref<Toggle>> toggles;
};

}  // namespace engine
