/*
 * Shows and hides marks by switching their whole object on and off, and writes their text into
 * parts found by name.
 */
#include "game/ui/kit/widgets/marks.h"

#include "engine/tween/tween.h"
#include "engine/ui/label.h"
#include "game/ui/kit/view.h"
#include "game/ui/notices/toasts.h"

namespace game::kit {

void Badge::SetCount(int count) { Say(count > 0, count > 99 ? "99+" : std::to_string(count)); }

void Badge::Say(bool on, const std::string& text) {
  object->SetActive(on);
  View(object).SetText("Count", text);
  engine::Frame& frame = *Get<engine::Frame>();
  // One character gives a square, each further one adds 11: "99+" is 22 wider than high. The text
  // must not be empty, as its size less one would wrap around.
  frame.SetWidth(frame.Height() + 11.f * static_cast<float>(text.size() - 1));
}

DESCRIBE(Badge, SetCount, Show);

void Lock::Close(const engine::Wording& reason) {
  object->SetActive(true);
  View(object).SetText("Reason", reason);
}

void Lock::Rattle() {
  const View view(object);
  engine::Tween(view.Find("Padlock")).PunchAngle(18, 0.4f).InRealTime();
  // Takes the reason from the label, so the toast repeats what the card shows, even if Close was
  // never called.
  ToastManager::Refuse(view.Get<engine::Label>("Reason").Words());
}

DESCRIBE(Lock, Open, Rattle);

}  // namespace game::kit
