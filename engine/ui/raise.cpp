/*
 * Gives a control's canvas another layer and order for as long as a token lives. The token owns
 * the request and Raised holds it weakly; when the request ends, its deleter calls Apply, which
 * sets the newest request still alive or, after the last, the canvas's own place. Raised then
 * removes itself, along with a canvas it made.
 */
#include "engine/ui/raise.h"

#include "engine/object/world.h"
#include "engine/ui/canvas.h"

namespace engine {

namespace {

struct Request {
  Name layer;
  int order;
};

// Holds the requests and the canvas's own place, and goes with the last of them.
class Raised : public Component {
 public:
  std::vector<std::weak_ptr<Request>> requests;
  Request own;
  bool madeCanvas = false;

  void Apply() {
    // A request counts as expired by the time its deleter runs, so the one just ending goes too.
    std::erase_if(requests, [](const std::weak_ptr<Request>& request) { return request.expired(); });
    Canvas& canvas = object->GetOrAdd<Canvas>();
    const Request now = requests.empty() ? own : *requests.back().lock();
    canvas.sortingLayer = now.layer;
    canvas.order = now.order;
    if (!requests.empty()) return;
    if (madeCanvas) object->Remove(canvas);
    object->Remove(*this);
  }
};
DESCRIBE(Raised);

}  // namespace

Token Raise(SceneObject& control, Name layer, int order) {
  Raised* raised = control.Get<Raised>();
  if (!raised) {
    raised = &control.Add<Raised>();
    const Canvas* canvas = control.Get<Canvas>();
    // Must be noted before Apply, which adds a canvas where there is none.
    raised->madeCanvas = canvas == nullptr;
    if (canvas) raised->own = {canvas->sortingLayer, canvas->order};
  }
  // Once it is gone, the others are looked at again.
  const Ref<Raised> on = raised;
  const auto ended = [on](Request* request) {
    delete request;
    if (!on || on->object->Dying() || Objects().Closing()) return;
    Guarded(on.Get(), "Apply", [&] { on->Apply(); });
  };
  const std::shared_ptr<Request> request(new Request{layer, order}, ended);
  raised->requests.push_back(request);
  raised->Apply();
  return Token(request);
}

}  // namespace engine
