#include "game/core/util/objects.h"

namespace game {

using engine::Sprite;

namespace {

template <class Test>
void Gather(SceneObject& object, bool inactiveToo, const Test& test, std::vector<SceneObject*>& found) {
  if (!inactiveToo && !object.IsActive()) return;
  if (test(object)) found.push_back(&object);
  for (SceneObject* child : object.Children()) Gather(*child, inactiveToo, test, found);
}
template <class Test>
std::vector<SceneObject*> Where(SceneObject& object, bool inactiveToo, const Test& test) {
  std::vector<SceneObject*> found;
  Gather(object, inactiveToo, test, found);
  return found;
}

}  // namespace

// --- Extensions ---

std::vector<SceneObject*> MGExtensionMethods::FindDeepChildren(SceneObject& parent, std::string_view name) {
  return Where(parent, true, [&](const SceneObject& object) { return object.name == name; });
}

void MGExtensionMethods::ZeroToParent(SceneObject& object, bool position, bool rotation, bool scale) {
  if (position) object.SetPosition({});
  if (rotation) object.SetRotation({});
  if (scale) object.SetScale(1);
}

void MGExtensionMethods::SetTop(engine::Frame& frame, float value) {
  frame.SetOffsets(frame.LowerOffset(), {frame.UpperOffset().x, -value});
}
void MGExtensionMethods::SetBottom(engine::Frame& frame, float value) {
  frame.SetOffsets({frame.LowerOffset().x, value}, frame.UpperOffset());
}

void MGExtensionMethods::SetStartColor(engine::ParticleEmitter& emitter, engine::Color color,
                                       bool withChildren) {
  if (!withChildren) return void(emitter.color = engine::Gradient(color));
  for (engine::ParticleEmitter* below : emitter.object->AllBelow<engine::ParticleEmitter>()) {
    below->color = engine::Gradient(color);
  }
}

std::optional<std::vector<std::string>> MGExtensionMethods::ToArrayString(const engine::Json& json) {
  if (!json.IsList()) return {};
  std::vector<std::string> texts;
  for (const engine::Json& item : json.Items()) texts.push_back(item.IsText() ? item.Text() : item.Write());
  return texts;
}

// --- Searches ---

SceneObject* MGUtils::FindChildEndsWith(const SceneObject& object, std::string_view text) {
  for (SceneObject* child : object.Children()) {
    if (child->name.Text().ends_with(text)) return child;
    if (SceneObject* found = FindChildEndsWith(*child, text)) return found;
  }
  return nullptr;
}
std::vector<SceneObject*> MGUtils::FindChildrenEndWith(SceneObject& object, std::string_view text) {
  return Where(object, false, [&](const SceneObject& one) { return one.name.Text().ends_with(text); });
}
std::vector<SceneObject*> MGUtils::FindChildrenContain(SceneObject& object, std::string_view text) {
  return Where(object, false,
               [&](const SceneObject& one) { return one.name.Text().find(text) != std::string::npos; });
}
std::vector<SceneObject*> MGUtils::FindChildrenContainSpriteName(SceneObject& object, std::string_view text) {
  return Where(object, true, [&](const SceneObject& one) {
    const Sprite* sprite = one.Get<Sprite>();
    return sprite && sprite->picture && sprite->picture.name.Text().find(text) != std::string::npos;
  });
}

void MGUtils::ActivateOnlyOne(SceneObject* active, const std::vector<SceneObject*>& all) {
  for (SceneObject* one : all) one->SetActive(one == active);
}

void MGUtils::ReplaceTransformRef(engine::Ref<SceneObject>& current, SceneObject& by) {
  by.SetParent(current->Parent(), engine::KeepPlace::Local);
  by.SetScale(current->Scale());
  by.SetPosition(current->Position());
  current->SetActive(false);
  by.SetActive(true);
  current = &by;
}

Vec3 MGUtils::GetCenterOfObject(SceneObject& object) {
  const auto center = [](const Sprite& sprite) { return Vec3(sprite.Bounds().Center()); };
  if (const Sprite* own = object.Get<Sprite>()) return center(*own);
  const SceneObject* child = object.Find("Sprite");
  if (const Sprite* named = child ? child->Get<Sprite>() : nullptr) return center(*named);
  Vec3 middle;
  for (const Sprite* sprite : object.AllBelow<Sprite>())
    middle = middle == Vec3() ? center(*sprite) : engine::Lerp(middle, center(*sprite), 0.5f);
  return middle == Vec3() ? object.WorldPosition() : middle;
}

void MGUtils::SetVar(Component& component, const std::string& name, const engine::Json& value) {
  const engine::Field* field = component.Class().FindField(name);
  if (!field) return;
  engine::Reading reading;
  reading.from = component.object;
  field->type->read(reinterpret_cast<char*>(&component) + field->offset, value, reading);
}

// --- Places ---

float MGUtils::Get2DRotationToward(Vec3 target, Vec3 from) { return engine::AngleOf((target - from).XY()); }

float MGUtils::GetFrontAngle2D(const SceneObject& first, const SceneObject& second, Vec2 front) {
  if (engine::LengthSquared(front) < 1e-10f) front = -first.Up().XY();
  const Vec2 way = (second.WorldPosition() - first.WorldPosition()).XY();
  return 180 - std::abs(engine::AngleBetween(engine::AngleOf(front), engine::AngleOf(way)));
}

Vec3 MGUtils::PointOnArc(float radius, float angle) { return engine::Direction(90 - angle) * radius; }

std::array<Vec2, 2> MGUtils::CalcPerpendicularPoints2D(Vec2 start, Vec2 end, float width) {
  const Vec2 way = engine::Normalized(end - start), across = Vec2{way.y, -way.x} * width;
  return {start + across, start - across};
}

void MGUtils::ClampDistance(SceneObject& target, Vec3 center, float maxDistance) {
  const Vec3 offset = target.WorldPosition() - center;
  if (engine::Length(offset) > maxDistance) {
    target.SetWorldPosition(center + engine::Normalized(offset) * maxDistance);
  }
}

}  // namespace game
