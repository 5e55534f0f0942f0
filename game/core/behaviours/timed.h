// Small behaviors that data puts on objects: something happens after a while, or when the object is switched
// off or leaves the screen.
#pragma once

#include "engine/draw/drawer.h"
#include "engine/particles/effect.h"

namespace game {

using engine::Component;
using engine::Event;

class KtOnEnableInvoke : public Component {
 public:
  float afterTime = 0;  // 0: at once, inside Enabled
  Event<> onEnable;
  void Enabled() override {
    if (afterTime > 0) {
      Run(Wait());
    } else {
      onEnable.Raise();
    }
  }

 private:
  engine::Routine Wait();
};

class KtCallEventAfter : public Component {
 public:
  float afterTime = 0;
  Event<> actions;
  void Enabled() override { Run(Wait()); }

 private:
  engine::Routine Wait();
};

class KtDisableDelay : public Component {
 public:
  float delay = 0;
  std::vector<engine::Ref<engine::SceneObject>> gos;
  void Enabled() override { Run(Wait()); }

 private:
  engine::Routine Wait();
};

// Raises its event and deactivates itself in the first frame after the delay has run out.
class KtDisableAndEvent : public Component {
 public:
  float delay = 0;
  Event<> events;
  void Enabled() override { time = delay; }
  void Update() override;

 private:
  float time = 0;
};

class KtDisableEvent : public Component {
 public:
  Event<> disableEvent;
  void Disabled() override { disableEvent.Raise(); }
};

class KtDisableOutScreen : public Component {
 public:
  engine::Ref<engine::SceneObject> obj;
  void Created() override;

 private:
  void Seen(bool seen);
};

class KtParticleEvent : public Component {
 public:
  Event<> events;
  void Created() override;

 private:
  void Ended() { events.Raise(); }
};

}  // namespace game
