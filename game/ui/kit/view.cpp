/*
 * Finds parts of a scene object by name and sets their text, picture or listeners. Each setter
 * goes through Get and so through Find, which means a wrong name throws at the call that uses it.
 */
#include "game/ui/kit/view.h"

#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/ui/kit/widgets/buttons.h"

namespace game::kit {

using engine::SceneObject;

namespace {
// Searches breadth first: `open` is a queue that grows while it is walked, hence the index instead
// of iterators. `from` itself is not a candidate, and among equals in depth the earlier one wins.
SceneObject* NearestNamed(const SceneObject& from, std::string_view name) {
  std::vector<SceneObject*> open = from.Children();
  for (size_t i = 0; i < open.size(); ++i) {
    const SceneObject& object = *open[i];
    if (object.name.Text() == name) return open[i];
    open.insert(open.end(), object.Children().begin(), object.Children().end());
  }
  return nullptr;
}

// An empty listener still clears the event, so a reused row can't keep an old action.
void SetOnlyListener(engine::Event<>& event, engine::Callback<> listener) {
  event.Clear();
  if (listener) event.Add(std::move(listener));
}
}  // namespace

SceneObject& View::Find(std::string_view path) const {
  if (path.empty()) return *root;
  const size_t slash = path.find('/');
  SceneObject* found = NearestNamed(*root, path.substr(0, slash));
  if (!found) throw std::out_of_range(root->Describe() + " has no part '" + std::string(path) + "'");
  // "Claim/Text" finds the nearest "Claim", then "Text" below it. There is no way back: if that
  // "Claim" has no "Text", this throws even when another one has.
  return slash == path.npos ? *found : View(found).Find(path.substr(slash + 1));
}

void View::SetText(std::string_view path, const engine::Wording& text) const {
  Get<engine::Label>(path).SetText(text);
}

void View::SetPicture(std::string_view path, const std::string& picture) const {
  Get<engine::Image>(path).SetPicture(picture);
}

void View::OnClick(std::string_view path, engine::Callback<> action) const {
  SetOnlyListener(Get<engine::Button>(path).onClick, std::move(action));
}

void View::OnBuy(std::string_view path, engine::Callback<> buy, engine::Callback<> lacking) const {
  SetOnlyListener(Get<PriceButton>(path).onBuy, std::move(buy));
  SetOnlyListener(Get<PriceButton>(path).onLacking, std::move(lacking));
}

void View::OnWatch(std::string_view path, engine::Callback<> watch) const {
  SetOnlyListener(Get<VideoButton>(path).onWatch, std::move(watch));
}

}  // namespace game::kit
