/*
 * Shows a press by zooming the frame and swapping the picture, and turns a click into a sound, a
 * flash and the derived class's Act. Release, cancel and disabling all end the press through
 * ShowPressed, which ignores repeats.
 */
#include "engine/ui/pressable.h"

#include "engine/ui/fade_group.h"
#include "engine/ui/properties.h"

namespace engine {

DESCRIBE(Pressable, interactable, sound, image, pressedPicture, pressedScale, greysOut, SetInteractable,
         Click);

void Pressable::Created() {
  // An interactable control gets no FadeGroup until it is first switched off.
  if (!interactable) ShowInteractable();
}

void Pressable::ShowInteractable() {
  if (!greysOut) return;
  FadeGroup& group = object->GetOrAdd<FadeGroup>();
  group.grey = interactable ? 0 : 1;
  group.alpha = interactable ? 1 : 0.5f;
}

void Pressable::Disabled() {
  if (!down) return;
  ShowPressed(false);
  // Jumps to the end of the way back, so the zoom is not left partway.
  TweensOf(*this).Complete();
}

void Pressable::SetInteractable(bool on) {
  if (interactable == on) return;
  interactable = on;
  ShowInteractable();
}

void Pressable::Click() {
  if (!On() || !Answers()) return;
  if (!sound.empty() && Touches::Exists()) Touches::Get().sound.Raise(sound);
  if (Image* shown = Shown()) {  // it lights up as it answers
    Tween(shown).From(0.35f).To(&Image::flash, 0, 0.25f).InRealTime().Group(*this);
  }
  Act();
}

void Pressable::Pressed(const Touch&) {
  if (Answers()) ShowPressed(true);
}

// Down fast, back with a little swing.
void Pressable::ShowPressed(bool on) {
  if (down == on) return;
  down = on;
  if (Frame* frame = Get<Frame>()) {
    Tween(frame)
        .To(kZoom, on ? pressedScale : 1, on ? 0.05f : 0.25f)
        .Ease(on ? Ease::OutQuad : Ease::OutBack)
        .InRealTime()
        .Group(*this);
  }
  Image* shown = Shown();
  if (!shown) return;
  // Taken at each press and before the swap, so a picture assigned since the last press is the one
  // restored.
  if (on) normal = shown->picture;
  const Name pressed = pressedPicture ? pressedPicture.name : Name(normal.name.Text() + "_pressed");
  if (on && normal && Pictures::Has(pressed)) shown->picture.Set(pressed);
  if (!on && shown->picture.name == pressed) shown->picture = normal;  // else somebody gave it a new one
}

}  // namespace engine
