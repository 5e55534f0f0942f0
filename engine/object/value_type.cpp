/*
 * Converts JSON into field values, and binds text to objects, components and operations. Vectors,
 * dates, colours and enumerations are read at once. References and bound calls may name objects
 * that don't exist yet, so ReadReference and ReadBound put closures into `reading.later`, which
 * the tree's reader runs when all objects are made. Both end in FindTarget, which throws with the
 * place in the file if nothing fits. When a template is cloned, CopyBound points the calls to the
 * copies.
 */
#include "engine/object/value_type.h"

#include "engine/object/component.h"
#include "engine/object/palette.h"
#include "engine/time/clock.h"

namespace engine {
namespace {

// Reads "[x, y, ...]" into floats. One number stands for all of them.
void ReadFloats(float* to, int least, int most, const Json& from) {
  // Writes through a pointer to the first member, so the type must hold `most` floats in a row
  // from `x` on.
  if (from.IsNumber()) return std::fill_n(to, most, from.Float()), void();
  const int count = static_cast<int>(from.Items().size());
  if (count < least || count > most) throw JsonError(from, "expected " + std::to_string(most) + " numbers");
  for (int i = 0; i < count; ++i) to[i] = from.Items()[i].Float();
}

}  // namespace

void Value<Vec2>::Read(Vec2& to, const Json& from, Reading&) { ReadFloats(&to.x, 2, 2, from); }
// Two numbers are accepted and leave z as it was, so the caller's starting value counts.
void Value<Vec3>::Read(Vec3& to, const Json& from, Reading&) { ReadFloats(&to.x, 2, 3, from); }
void Value<Vec4>::Read(Vec4& to, const Json& from, Reading&) { ReadFloats(&to.x, 4, 4, from); }
void Value<Rect>::Read(Rect& to, const Json& from, Reading&) { ReadFloats(&to.x, 4, 4, from); }

void Value<DateTime>::Read(DateTime& to, const Json& from, Reading&) {
  const std::optional<DateTime> date = DateTime::Parse(from.Text());
  if (!date) throw JsonError(from, "'" + from.Text() + "' is no date like 2026-03-07T21:05:09");
  to = *date;
  // A date that Parse gives as UTC although the text has no closing Z is turned into local time:
  // with an offset of two hours, 19:05 becomes 21:05. With a Z it stays UTC.
  if (to.zone == DateTime::Zone::Utc && !from.Text().ends_with('Z')) {
    to = {(to + Time().UtcOffset()).ticks, DateTime::Zone::Local};
  }
}
Json Value<DateTime>::Write(DateTime from) {
  return from.Text(kIsoDate, from.zone == DateTime::Zone::Local ? Time().UtcOffset() : TimeSpan());
}

void Value<Color>::Read(Color& to, const Json& from, Reading&) {
  const std::optional<Color> color = Palette::Find(from.Text());
  if (!color)
    throw JsonError(from, "'" + from.Text() + "' is no colour like #6FF3FF and none of the palette");
  to = *color;
}

Json Value<Color>::Write(Color from) {
  // Clamped first, so that a part never needs more than two hex digits: 0.5 gives 128, written 80,
  // and 1.7 gives FF.
  const auto byte = [](float part) { return static_cast<unsigned>(std::lround(Clamp01(part) * 255)); };
  char text[12];
  std::snprintf(text, sizeof text, "#%02X%02X%02X%02X", byte(from.r), byte(from.g), byte(from.b),
                byte(from.a));
  return text;
}

int ReadEnum(const EnumTable& names, const Json& from) {
  if (from.IsNumber()) {
    const int value = from.Int();
    // A number must be one of the listed values too, so the result always has an entry in the
    // table.
    if (names.Find(value)) return value;
    throw JsonError(from, names.type + " has no value " + std::to_string(value));
  }
  if (const std::optional<int> value = names.Find(from.Text())) return *value;
  throw JsonError(from, names.type + " has no '" + from.Text() + "'");
}

// --- References ---

namespace {

SceneObject* FindObject(SceneObject& from, const std::string& path) {
  if (path.empty() || path == ".") return &from;
  const size_t slash = path.find('/');
  const std::string first = path.substr(0, slash);
  // Searches below the object, then below each parent in turn, so the nearest match wins. A parent
  // may also be the first part itself: from a child of "Ship", "Ship/Body" finds Body below that
  // Ship. Such a parent ends the search, even if the rest isn't found below it.
  for (SceneObject* at = &from; at; at = at->Parent()) {
    if (SceneObject* found = at->Find(path)) return found;
    if (at->name == first) return slash == path.npos ? at : at->Find(path.substr(slash + 1));
  }
  return nullptr;
}

Component* FindComponent(const SceneObject& object, const std::string& key) {
  const size_t blank = key.find(' ');
  const std::string name = key.substr(0, blank);
  const Name label = blank == key.npos ? Name() : Name(key.substr(blank + 1));
  // The name may also be that of a base class. Without a label the first match in component order
  // is taken; with one, as in "NWayShot left", the label has to match as well.
  for (Component* component : object.Components()) {
    const ClassInfo& info = component->Class();
    const bool named =
        info.IsCalled(name) || std::any_of(info.bases.begin(), info.bases.end(),
                                           [&](const ClassInfo* base) { return base->IsCalled(name); });
    if (named && (label.Empty() || component->label == label)) return component;
  }
  return nullptr;
}

struct Target {
  SceneObject* object = nullptr;
  Component* component = nullptr;  // if the text names one
};

Target FindTarget(const std::string& text, SceneObject& from, const Json& where) {
  const size_t colon = text.find(':');
  Target target;
  if (text.starts_with('^')) {
    // Starts at the object itself, so a component beside the caller is preferred to one further
    // up.
    for (target.object = &from; target.object; target.object = target.object->Parent()) {
      target.component = FindComponent(*target.object, text.substr(1));
      if (target.component) return target;
    }
    throw JsonError(where, "'" + text + "' is not above this object");
  }
  // For ":Button" the path is empty, which FindObject takes as the object itself.
  target.object = FindObject(from, text.substr(0, colon));
  if (!target.object) throw JsonError(where, "'" + text + "' leads to no object");
  if (colon == text.npos) return target;
  target.component = FindComponent(*target.object, text.substr(colon + 1));
  if (!target.component) throw JsonError(where, "'" + text + "' leads to no component");
  return target;
}

Argument ToArgument(const Json& value, const Operation& operation, SceneObject& from) {
  // Booleans and numbers are told apart by the JSON alone: 3 becomes an int, 2.5 a float. Only
  // text depends on what the operation takes, as it may be a path to an object.
  if (value.IsBool()) return value.Bool();
  if (value.IsWhole()) return value.Int();
  if (value.IsNumber()) return value.Float();
  if (operation.takes == Operation::Takes::Object) {
    const Target target = FindTarget(value.Text(), from, value);
    return target.component ? Ref<Referable>(target.component) : Ref<Referable>(target.object);
  }
  if (operation.takes != Operation::Takes::Text)
    throw JsonError(value, "'" + operation.name + "' takes no text; an enumeration is given by its number");
  return value.Text();
}

// What data may do to an object itself.
const Operation* FindObjectOperation(std::string_view name) {
  // Static, because a BoundCall keeps a pointer to its operation. The casts hold since FindCall
  // pairs these entries with an object as target, not with a component.
  static const Operation kAll[] = {
      {"SetActive", Operation::Takes::Bool,
       [](Referable& self, const Argument& a) {
         static_cast<SceneObject&>(self).SetActive(std::get<bool>(a));
       }},
      {"Destroy", Operation::Takes::Nothing,
       [](Referable& self, const Argument&) { Destroy(static_cast<SceneObject&>(self)); }},
  };
  for (const Operation& operation : kAll) {
    if (operation.name == name) return &operation;
  }
  return nullptr;
}

BoundCall FindCall(const Json& where, SceneObject& from) {
  std::string text = where.Text();
  std::optional<Json> argument;
  // The argument is cut off before the last dot is looked for, or the dot in "^Shop.Buy(2.5)"
  // would be taken for the one before the operation. Here "2.5" is parsed and "^Shop.Buy" remains.
  if (const size_t open = text.find('('); open != text.npos && text.back() == ')') {
    argument = Json::Parse(text.substr(open + 1, text.size() - open - 2));
    // The fragment was parsed on its own, so it gets the position of the whole call for error
    // messages.
    argument->line = where.line;
    argument->source = where.source;
    text.resize(open);
  }
  const size_t dot = text.rfind('.');
  if (dot == text.npos) throw JsonError(where, "'" + text + "' names no operation");
  const std::string name = text.substr(dot + 1);
  const Target target = FindTarget(text.substr(0, dot), from, where);
  BoundCall call;
  if (target.component) {
    call.target = target.component;
    call.operation = target.component->Class().FindOperation(name);
  } else {
    call.target = target.object;
    // Without a named component the object's own operations come first, then those of its
    // components in order. "Row.Destroy" therefore destroys the object, even if a component has a
    // Destroy too.
    call.operation = FindObjectOperation(name);
    for (Component* component : target.object->Components()) {
      if (call.operation) break;
      call.operation = component->Class().FindOperation(name);
      if (call.operation) call.target = component;
    }
  }
  if (!call.operation) throw JsonError(where, "'" + text + "' leads to no operation");
  // Read last, because the operation decides how text is understood. A path in it starts at the
  // object that holds the call, not at the target.
  if (argument) call.argument = ToArgument(*argument, *call.operation, from);
  return call;
}

}  // namespace

void ReadReference(const Json& from, Reading& reading, std::function<bool(SceneObject*, Component*)> take) {
  if (from.IsNull()) return;
  const std::string text = from.Text();
  if (!reading.later || !reading.from) throw JsonError(from, "references only stand in templates and scenes");
  // Text and JSON are copied, since the closure runs after the reading is over and `from` may be a
  // temporary by then. The object is kept as a plain pointer and must still exist.
  reading.later->push_back([text, where = Json(from), object = reading.from, take = std::move(take)] {
    const Target target = FindTarget(text, *object, where);
    // The component is null if the text names just an object; `take` decides whether that fits the
    // field.
    if (!take(target.object, target.component)) {
      throw JsonError(where, "'" + text + "' is not of the class that is needed here");
    }
  });
}

void ReadBound(std::vector<BoundCall>& to, const Json& from, Reading& reading) {
  to.clear();
  if (from.IsNull()) return;
  if (!reading.later || !reading.from)
    throw JsonError(from, "bound calls only stand in templates and scenes");
  const Json::List calls = from.IsList() ? from.Items() : Json::List{from};
  // Sized before the closures are made. They write by index through a reference to this vector, so
  // neither the vector nor its length may change until they have run.
  to.resize(calls.size());
  for (size_t i = 0; i < calls.size(); ++i) {
    reading.later->push_back(
        [&to, i, call = calls[i], object = reading.from] { to[i] = FindCall(call, *object); });
  }
}

void CopyBound(std::vector<BoundCall>& to, const std::vector<BoundCall>& from, const Copying& copying) {
  to = from;
  for (BoundCall& call : to) {
    // The plain copy still refers to the objects of the source. The target and an object given as
    // argument are both mapped, or a clone would act on the original.
    if (call.target) call.target = copying.Of(call.target.Get());
    if (auto* object = std::get_if<Ref<Referable>>(&call.argument); object && *object) {
      *object = copying.Of(object->Get());
    }
  }
}

}  // namespace engine
