/*
 * Takes toasts from one pool per type, and moves each through fading in, staying and leaving.
 * Enabling a toast starts Pass, which runs Leave when its time is up; Leave deactivates the object
 * so that it can be used again. Setup therefore has to replace everything the previous message
 * left behind.
 */
#include "game/ui/notices/toasts.h"

#include "engine/text/texts.h"
#include "engine/tween/tween.h"
#include "game/core/ui/ui_extension.h"
#include "game/fx/sound_manager.h"

namespace game {

using engine::kAnchoredY;
using engine::Tween;

void ToastManager::Put(const std::string& content, engine::Color color, float time, ToastType toastType,
                       engine::Name sound) {
  if (!instanceExists()) return engine::LogInfo("toast: " + content);
  ToastManager& manager = *Instance();
  const engine::SceneObject& source =
      *(toastType == ToastType::Top ? manager.toastTopPrefab : manager.toastMidPrefab);
  // The enum's value is the index, so a further ToastType needs a further pool.
  std::unique_ptr<engine::Pool>& pool = manager.pools[static_cast<int>(toastType)];
  if (!pool) pool = std::make_unique<engine::Pool>(source);
  engine::SceneObject& toast = pool->Take({.parent = manager.object});
  toast.SetIndex(-1);  // over an older one
  toast.Get<ToastObj>()->Setup(content, time, color);
  SoundManager::PlaySound(sound);
}

void ToastManager::Say(std::string key) { Show(engine::Texts::Of(key)); }

DESCRIBE(ToastManager, toastMidPrefab, toastTopPrefab, Say, SayFailure);

void ToastObj::Setup(const std::string& content, float time, engine::Color color) {
  text->SetText(content);
  text->color = color;
  constexpr float kWidest = 600, kLowest = 44;  // a longer text wraps
  engine::Frame& frame = *text->Get<engine::Frame>();
  // The frame is widened first, so that the text is measured against the full 600 and not the
  // width of the toast's last message. It then shrinks to what the lines cover: 180.4 by 30
  // becomes 181 by 44.
  frame.SetSize({kWidest, kLowest});
  const engine::Rect& lines = text->Laid().covered;
  frame.SetSize({std::ceil(lines.width), std::max(lines.height, kLowest)});
  duration = time;
}

engine::Routine ToastObj::Pass() {
  if (!cg) cg = Get<FadeGroup>();
  // Keeps a reused toast unseen until its new text is in place.
  cg->alpha = 0;
  co_await engine::EndOfFrame();  // it is set up by then
  engine::Frame& frame = *Get<engine::Frame>();
  UIExtension::ShowCanvas(cg.Get(), 0.25f);
  if (toastType == ToastType::Mid) {
    frame.SetAnchoredPosition({0, -300});
    Tween(frame).To(kAnchoredY, 0, 0.35f).InRealTime();
  }
  co_await engine::RealSeconds(duration);
  Run(Leave());
}

void ToastObj::Hide() {
  // Ends Pass, which would otherwise start a second Leave when its time runs out.
  StopRoutines();
  Run(Leave());
}

engine::Routine ToastObj::Leave() {
  if (toastType == ToastType::Mid) Tween(Get<engine::Frame>()).To(kAnchoredY, 250, 0.25f).InRealTime();
  UIExtension::HideCanvas(cg.Get(), 0.25f);
  // As long as the fade above; deactivating sooner would cut it off. A toast with a duration of 1
  // is thus gone after about 1.25 seconds.
  co_await engine::RealSeconds(0.25f);
  object->SetActive(false);  // back to its pool
}
DESCRIBE(ToastObj, toastType, text, cg);

}  // namespace game
