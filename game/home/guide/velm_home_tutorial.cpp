#include "game/home/guide/velm_home_tutorial.h"

#include "engine/draw/properties.h"
#include "engine/ui/image.h"
#include "game/app/hub.h"

namespace game::home {

void VelmHomeTutorial::Play(engine::Routine step) {
  playing.Stop();
  playing = Run(std::move(step));
}

engine::Routine VelmHomeTutorial::Darken(engine::Vec2 inWorld) {
  VelmManager::Instance()->tutorial.isTutorial = true;
  gobParticle->SetWorldPosition(engine::Vec3(inWorld));
  cvas->object->SetActive(true);
  co_await Fade(1, 0.65f);
  gobParticle->SetActive(true);
}

engine::Routine VelmHomeTutorial::Lighten(bool isLastStep) {
  gobParticle->SetActive(false);
  co_await Fade(0, 0);
  cvas->object->SetActive(false);
  if (isLastStep) VelmManager::Instance()->tutorial.isTutorial = false;
}

engine::Routine VelmHomeTutorial::Fade(float groupAlpha, float imageAlpha) {
  constexpr float kSeconds = 0.1f;
  engine::Tween(cvas).To(&engine::FadeGroup::alpha, groupAlpha, kSeconds).InRealTime();
  engine::Tween(cvas->Get<engine::Image>()).To(engine::kSpriteAlpha, imageAlpha, kSeconds).InRealTime();
  co_await engine::RealSeconds(kSeconds);
}

// A tutorial that the player has walked away from must not hold back the next visit's dialogs.
void VelmHomeTutorial::Destroyed() {
  if (VelmManager::Exists()) {
    Tutorial& tutorial = VelmManager::Instance()->tutorial;
    if (std::exchange(tutorial.isTutorialTalentRunning, false) || tutorial.isTutorialShopRunning)
      tutorial.EndTutorialShop();
  }
  Singleton::Destroyed();
}

DESCRIBE(VelmHomeTutorial, cvas, gobParticle);

// A canvas above all scenes for tutorials to draw on. There is one, and it starts switched off.
class CanvasTutorial : public OSingeton<CanvasTutorial> {
 public:
  void Created() override {
    OSingeton::Created();
    object->SetActive(false);
  }
};
DESCRIBE(CanvasTutorial);

}  // namespace game::home
