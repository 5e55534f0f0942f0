#include "engine/ui/layout.h"

#include "engine/object/game.h"
#include "engine/ui/canvas.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/mask.h"

namespace engine {

Layout& Layouts() { return Layout::Exists() ? Layout::Get() : App().Add<Layout>(); }

Layout::Layout() {
  App().On(Phase::Layout, Callback<>(this, &Layout::Run));
  App().On(Phase::AfterPicture, Callback<>(this, [this] { atRest = false; }));
}

// As World::FindAll, but into a list that is used again: this runs in every tick.
template <class T>
static const std::vector<Component*>& OldestFirst(std::vector<Component*>& found) {
  found.clear();
  Objects().Each<T>([&](T& one, const Component&) { found.push_back(&one); });
  std::ranges::sort(found, {}, &Component::Id);
  return found;
}

void Layout::Run() {
  for (Component* area : OldestFirst<SafeArea>(found)) static_cast<SafeArea*>(area)->Apply();
  for (Component* canvas : OldestFirst<Canvas>(found)) static_cast<Canvas*>(canvas)->Follow();
  // Listeners may change sizes again. Two that never agree must not hold up the tick.
  constexpr int kRounds = 8;
  for (int round = 0; round < kRounds && !(changed.empty() && resized.empty()); ++round) {
    for (const Ref<Frame>& frame : Take(changed)) {
      if (frame && frame->object->Awake()) frame->Settle();
    }
    for (const Ref<Frame>& frame : Take(resized)) {
      if (frame) frame->resized.Raise();
    }
  }
  HandDown();
  atRest = true;
}

// Empties a list that may be added to while its entries are worked through. Both lists keep their memory.
const std::vector<Ref<Frame>>& Layout::Take(std::vector<Ref<Frame>>& list) {
  taken.clear();
  taken.swap(list);
  return taken;
}

// --- What groups and masks say to all drawers below them ---

namespace {

struct Look {
  float fade = 1, grey = 0;
  const MaskArea* clip = nullptr;
};

void HandTo(SceneObject& object, Look look, std::vector<Ref<Drawer>>& handed) {
  Mask* mask = nullptr;
  for (Component* component : object.Components()) {
    if (!component->On()) continue;
    if (const FadeGroup* group = component->As<FadeGroup>()) {
      look.fade *= Clamp01(group->alpha);
      look.grey = std::max(look.grey, Clamp01(group->grey));
    }
    if (Mask* found = component->As<Mask>()) mask = found;
  }
  if (look.fade != 1 || look.grey != 0 || look.clip) {
    for (Component* component : object.Components()) {
      Drawer* drawer = component->As<Drawer>();
      if (!drawer) continue;
      drawer->fade = look.fade;
      drawer->grey = look.grey;
      drawer->clip = look.clip;
      handed.push_back(drawer);
    }
  }
  if (mask) look.clip = &mask->Within(look.clip);
  for (SceneObject* child : object.Children()) {
    if (child->Awake()) HandTo(*child, look, handed);
  }
}

bool IsTopmost(const Component& component) {
  for (const SceneObject* at = component.object->Parent(); at; at = at->Parent()) {
    if (at->Get<FadeGroup>() || at->Get<Mask>()) return false;
  }
  return component.object->Get<FadeGroup>() == &component || !component.object->Get<FadeGroup>();
}

}  // namespace

void Layout::HandDown() {
  for (const Ref<Drawer>& drawer : handed) {
    if (drawer) drawer->fade = 1, drawer->grey = 0, drawer->clip = nullptr;
  }
  handed.clear();
  for (Component* group : OldestFirst<FadeGroup>(found)) {
    if (IsTopmost(*group)) HandTo(*group->object, {}, handed);
  }
  for (Component* mask : OldestFirst<Mask>(found)) {
    if (IsTopmost(*mask)) HandTo(*mask->object, {}, handed);
  }
}

}  // namespace engine
