/*
 * Turns JSON lists into texts, collects objects of one name from a tree, and resets chosen parts
 * of an object's placement.
 */
#include "game/core/outside/mg_extension_methods.h"

namespace game {

using engine::SceneObject;

std::optional<std::vector<std::string>> MGExtensionMethods::ToArrayString(const engine::Json& json) {
  if (!json.IsList()) return {};
  std::vector<std::string> texts;
  // Texts go in without JSON quotes, other values in their written form: the number 5 becomes "5".
  for (const engine::Json& item : json.Items()) texts.push_back(item.IsText() ? item.Text() : item.Write());
  return texts;
}

std::vector<SceneObject*> MGExtensionMethods::FindDeepChildren(SceneObject& parent, std::string_view name) {
  std::vector<SceneObject*> found;
  if (parent.name == name) found.push_back(&parent);
  for (SceneObject* child : parent.Children()) {
    // The child tests its own name inside this call, so it is not tested here.
    const std::vector<SceneObject*> below = FindDeepChildren(*child, name);
    found.insert(found.end(), below.begin(), below.end());
  }
  return found;
}

void MGExtensionMethods::ZeroToParent(SceneObject& object, bool position, bool rotation, bool scale) {
  if (position) object.SetPosition({});
  if (rotation) object.SetRotation({});
  if (scale) object.SetScale(1);
}

}  // namespace game
