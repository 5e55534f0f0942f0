#include "engine/ui/layout.h"

#include "engine/object/game.h"
#include "engine/ui/canvas.h"

namespace engine {

Layout& Layouts() { return Layout::Exists() ? Layout::Get() : App().Add<Layout>(); }

Layout::Layout() { App().On(Phase::Layout, Callback<>(this, &Layout::Run)); }

void Layout::SetCovered(const Vec4& shares) {
  if (covered == shares) return;
  covered = shares;
  for (SafeArea* area : Objects().FindAll<SafeArea>()) area->Apply();
}

void Layout::Run() {
  for (Canvas* canvas : Objects().FindAll<Canvas>()) canvas->Follow();
  // Listeners may change sizes again. Two that never agree must not hold up the tick.
  constexpr int kRounds = 8;
  for (int round = 0; round < kRounds && !(changed.empty() && resized.empty()); ++round) {
    for (const Ref<Frame>& frame : std::exchange(changed, {})) {
      if (frame && frame->object->Awake()) frame->Settle();
    }
    for (const Ref<Frame>& frame : std::exchange(resized, {})) {
      if (frame) frame->resized.Raise();
    }
  }
}

}  // namespace engine
