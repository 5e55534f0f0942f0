/*
 * Turns a text such as "Arm.angle" into two functions that read and write one value as a Vec4.
 * FindNumberField splits the text, finds the object and, if there is a colon, the component, then
 * binds get and set to it. SetAll and AddToAll work through these two and change only the selected
 * parts.
 */
#include "engine/tween/number_field.h"

#include <stdexcept>

namespace engine {
namespace {

[[noreturn]] void Refuse(const std::string& text, const char* why) {
  throw std::runtime_error("'" + text + "' " + why);
}

template <class T>
bool Bind(NumberField& to, const Field& field, char* at) {
  // Types are compared by the address of their description, so the casts below are made only for a
  // field of exactly type T.
  if (field.type != &TypeOf<T>()) return false;
  to.get = [at] { return ToNumbers(*reinterpret_cast<T*>(at)); };
  to.set = [at](const Vec4& value) { *reinterpret_cast<T*>(at) = FromNumbers<T>(value); };
  return true;
}

bool BindPlace(NumberField& to, SceneObject& object) {
  SceneObject* at = &object;
  if (to.name == "position") {
    to.get = [at] { return ToNumbers(at->Position()); };
    to.set = [at](const Vec4& value) { at->SetPosition(FromNumbers<Vec3>(value)); };
  } else if (to.name == "scale") {
    to.get = [at] { return ToNumbers(at->Scale()); };
    to.set = [at](const Vec4& value) { at->SetScale(FromNumbers<Vec3>(value)); };
  } else if (to.name == "angle") {
    to.name = "rotation";  // as tweens call it
    to.get = [at] { return ToNumbers(at->Angle()); };
    to.set = [at](const Vec4& value) { at->SetAngle(value.x); };
  } else if (to.name == "active") {
    to.get = [at] { return ToNumbers(at->IsActive() ? 1 : 0); };
    to.set = [at](const Vec4& value) { at->SetActive(value.x > 0.5f); };
  } else {
    return false;
  }
  return true;
}

// Cuts ".a" from "color.a".
unsigned TakePart(std::string& field) {
  if (field.size() < 3 || field[field.size() - 2] != '.') return axes::kAll;
  constexpr std::string_view kParts = "xyzwrgba";
  const size_t part = kParts.find(field.back());
  if (part == kParts.npos) return axes::kAll;
  field.resize(field.size() - 2);
  // % binds before <<: "a" is at 7, 7 % 4 = 3, and 1 << 3 = 8 is axes::kW.
  return 1u << part % 4;
}

}  // namespace

void NumberField::SetAll(float number) const {
  // With all parts selected each number is overwritten, so the old value need not be read.
  Vec4 value = parts == axes::kAll ? Vec4{} : get();
  if (parts & axes::kX) value.x = number;
  if (parts & axes::kY) value.y = number;
  if (parts & axes::kZ) value.z = number;
  if (parts & axes::kW) value.w = number;
  set(value);
}

void NumberField::AddToAll(float number) const {
  Vec4 value = get();
  if (parts & axes::kX) value.x += number;
  if (parts & axes::kY) value.y += number;
  if (parts & axes::kZ) value.z += number;
  if (parts & axes::kW) value.w += number;
  set(value);
}

NumberField FindNumberField(SceneObject& from, const std::string& text) {
  const size_t colon = text.find(':');
  // With a colon the search starts there, so a dot in the object's path doesn't cut it.
  const size_t dot = text.find('.', colon == text.npos ? 0 : colon);
  if (dot == text.npos) Refuse(text, "names no field");
  std::string field = text.substr(dot + 1);
  NumberField found;
  found.parts = TakePart(field);
  found.name = field;
  // npos is the largest size_t, so without a colon the dot ends the path. ".scale" gives an empty
  // path, which means the starting object.
  const std::string path = text.substr(0, std::min(colon, dot));
  SceneObject* object = path.empty() || path == "." ? &from : from.Find(path);
  if (!object) object = from.FindBelow(path);
  if (!object) Refuse(text, "leads to no object");
  if (colon == text.npos) {
    found.owner = object;
    if (!BindPlace(found, *object)) Refuse(text, "is no value of an object");
    return found;
  }
  const std::string key = text.substr(colon + 1, dot - colon - 1);
  for (Component* component : object->Components()) {
    const std::string& name = component->Class().name;
    // The key is the class name alone, or followed by a space and the label. The first match
    // decides, even if a later component has the field.
    if (name != key && name + " " + component->label.Text() != key) continue;
    found.owner = component;
    const Field* described = component->Class().FindField(field);
    if (!described) Refuse(text, "leads to no field");
    // get and set keep this raw address, so they must not be called once the component is gone.
    char* at = reinterpret_cast<char*>(component) + described->offset;
    const bool numbers = Bind<float>(found, *described, at) || Bind<Color>(found, *described, at) ||
                         Bind<Vec2>(found, *described, at) || Bind<Vec3>(found, *described, at) ||
                         Bind<int>(found, *described, at) || Bind<Vec4>(found, *described, at);
    if (!numbers) {
      if (described->type != &TypeOf<bool>()) Refuse(text, "is not made of numbers");
      found.get = [at] { return ToNumbers(*reinterpret_cast<bool*>(at) ? 1 : 0); };
      found.set = [at](const Vec4& value) { *reinterpret_cast<bool*>(at) = value.x > 0.5f; };
    }
    if (const Operation* changed = component->Class().FindOperation("Changed")) {
      // The capture holds a copy of the plain setter, made before found.set is replaced. The write
      // comes first, so Changed sees the new value.
      found.set = [set = found.set, component, changed](const Vec4& value) {
        set(value);
        changed->call(*component, {});
      };
    }
    return found;
  }
  Refuse(text, "leads to no component");
}

}  // namespace engine
