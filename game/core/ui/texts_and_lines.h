// Texts by their key, pictures out of textures, and lines drawn with an image.
#pragma once

#include "engine/draw/texture.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace game {

namespace KtGlobalExtendsionMethod {
// Sets a localized text; the label follows later language changes.
template <class... With>
void TextLocalize(engine::Label& label, const std::string& key, const With&... with) {
  label.SetText(engine::Wording::Key(key, with...));
}
// A picture of the whole texture, its pivot in the middle. nullptr for a null texture.
inline const engine::Picture* ToSprite(engine::Name name, std::unique_ptr<engine::Texture> texture) {
  return texture ? &engine::Pictures::Add(name, std::move(texture)) : nullptr;
}
}  // namespace KtGlobalExtendsionMethod

namespace MGUtils {
// Makes an image a line from a to b, both in the world. The width is in interface units. Without `repos` it
// begins where it is.
inline void UIDrawLine(engine::Vec2 a, engine::Vec2 b, engine::Frame& image, float lineWidth,
                       bool repos = true) {
  image.SetPivot({0, 0.5f});
  image.SetSize({engine::Distance(a, b) * 100 / image.object->WorldScale().y, lineWidth});
  if (repos) image.object->SetWorldPosition({a, image.object->WorldPosition().z});
  image.object->SetWorldAngle(engine::AngleOf(b - a));
}
}  // namespace MGUtils

}  // namespace game
