// Base of buttons and toggles: press handling, the pressed look, a click sound and a disabled state.
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"

namespace engine {

class Pressable : public Component, public Touchable {
 public:
  bool interactable = true;      // its own flag; FadeGroups above have theirs
  std::string sound = "button";  // none if empty
  Ref<Image> image;              // shows the states; default: the Image on its object
  PictureRef pressedPicture;     // default: its picture's name with "_pressed", if there is one
  float pressedScale = 0.94f;
  bool greysOut = true;  // while it is not interactable

  void SetInteractable(bool on);
  bool Answers() const { return interactable && IsInteractable(*object); }
  bool IsDown() const { return down; }
  // Simulates a click; ignored unless it is interactable.
  void Click();

  void Created() override;
  void Disabled() override;
  bool TakesPress() override { return true; }
  void Pressed(const Touch&) override;
  void Released(const Touch&) override { ShowPressed(false); }
  void Cancelled(const Touch&) override { ShowPressed(false); }
  void Clicked(const Touch&) override { Click(); }

 protected:
  virtual void Act() = 0;
  Image* Shown() const { return image ? image.Get() : Get<Image>(); }

 private:
  void ShowPressed(bool on);
  void ShowInteractable();
  PictureRef normal;
  bool down = false;
};

}  // namespace engine
