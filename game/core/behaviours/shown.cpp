/*
 * Registers the small visual behaviors for data and holds their longer methods. Some react to a
 * call or a finished tween lap, others move their object by themselves. Distances given in
 * interface units are divided by 100 before they reach the scene.
 */
#include "game/core/behaviours/shown.h"

#include "engine/tween/tween.h"

namespace game {

DESCRIBE(Physic2DTriggerForward, onTriggerEnter);
DESCRIBE(PauseTweenAnimation, delayStepTime, odd, OnStepComplete);
DESCRIBE(OnOffSpriteController, on, off, imgs, SetSprite);
DESCRIBE(TweenLoopX, tweenX, duration);
DESCRIBE(Planet2, speed, yDisable, minSize, maxSize);

void PauseTweenAnimation::Created() {
  Get<engine::TweenAnimation>()->lapped.Add(this, &PauseTweenAnimation::OnStepComplete);
}

void PauseTweenAnimation::OnStepComplete() {
  // With odd set, the count lets laps 1, 3 and 5 pass and pauses after laps 2, 4 and 6.
  if (odd && count++ % 2 == 0) return;
  Get<engine::TweenAnimation>()->Pause();
  After(delayStepTime, &PauseTweenAnimation::Delay);
}

void OnOffSpriteController::SetSprite(bool isOn) {
  for (size_t i = 0; i < imgs.size(); ++i) SetSpecificSprite(static_cast<int>(i), isOn);
}
void OnOffSpriteController::SetSpecificSprite(int index, bool isOn) {
  const std::vector<engine::PictureRef>& pictures = isOn ? on : off;
  // The lists may differ in length; an index without both an image and a picture is skipped.
  if (index < 0 || index >= static_cast<int>(std::min(pictures.size(), imgs.size()))) return;
  imgs[index]->picture = pictures[index];
}

void TweenLoopX::Start() {
  engine::Tween(object)
      .MoveBy({-tweenX / 100, 0}, duration)
      .Ease(engine::Ease::Linear)
      .BackAndForth(engine::Tween::kEndless);
}

void Planet2::SetSpeed(float to) {
  speed = to;
  object->SetScale(engine::App().showRandom.Range(minSize, maxSize));
}

void Planet2::Update() {
  const engine::Vec3 at = object->Position();
  // A speed of 200 moves the object 2 scene units a second, whatever the frame rate. With the
  // default yDisable of -2500 it is switched off below y = -25.
  object->SetPosition({at.x, at.y - speed / 100 * engine::Time().delta, 0});
  if (object->Position().y < yDisable / 100) object->SetActive(false);
}

}  // namespace game
