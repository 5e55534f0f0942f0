/*
 * Turns template and scene files into object trees in two stages. First JSON is merged: Resolved
 * reads a file, Resolve settles `extends` from the children outwards, and Merge lays the newer
 * members over the inherited ones, sending parameters to their targets. Then TreeReader builds
 * inactive objects from the result. Resolved and Resolve call each other, with `open` holding the
 * keys in progress. Merged JSON is cached in `resolved` until the template is built, and the built
 * one stays in `made`.
 */
#include "engine/object/template.h"

#include "engine/file/files.h"
#include "engine/object/layers.h"
#include "engine/object/world.h"
#include "engine/value/text.h"

namespace engine {

// --- Merging ---

namespace {

// "position" is an object's own key, while "Sprite" and "game::sprite" name components.
bool IsObjectKey(const std::string& key) {  // everything else names a component
  return !key.empty() && !(key[0] >= 'A' && key[0] <= 'Z') && key.find("::") == key.npos;
}

// What a parameter's target stands for: "Row/Text:Label.text" and a value become
// {"children": {"Row": {"children": {"Text": {"Label": {"text": value}}}}}}.
Json SpellOut(const Json& object, const Json& target, Json value) {
  std::string text = target.Text();
  // Remembered here, because a fixed value parsed below would bring the line numbers of its own
  // short text.
  const int line = value.line, source = value.source;
  if (const size_t equals = text.find('='); equals != text.npos) {
    // With "Icon:active=true" the given value only decides whether the fixed one applies: null
    // changes nothing, anything else sets true.
    if (value.IsNull()) return Json::Map();
    value = Json::Parse(text.substr(equals + 1));
    text.resize(equals);
  }
  const size_t colon = text.find(':');
  if (colon == text.npos) throw JsonError(target, "'" + text + "' is no target like Text:Label.text");
  std::vector<std::string> keys;
  const Json* at = &object;
  // The path is followed through the existing children, so a misspelt name is an error here; Merge
  // would simply add a new child. Empty parts are skipped, which makes ":Button.onClick" mean the
  // object itself.
  for (const std::string& child : Split(text.substr(0, colon), "/")) {
    if (child.empty()) continue;
    at = at->Find("children") ? at->At("children").Find(child) : nullptr;
    if (!at) throw JsonError(target, "'" + text + "' leads to no object");
    keys.insert(keys.end(), {"children", child});
  }
  for (const std::string& key : Split(text.substr(colon + 1), ".")) keys.push_back(key);
  // Wraps from the last key outwards. Each new map gets the position of the given value, so that
  // errors point to where the parameter was set.
  for (auto key = keys.rbegin(); key != keys.rend(); ++key) {
    Json outer = Json::Map();
    outer.line = line, outer.source = source;
    outer[*key] = std::move(value);
    value = std::move(outer);
  }
  return value;
}

}  // namespace

void Templates::SetParameter(Json& object, const std::string& name, const Json& value) {
  // A copy, since the merging below changes the object that holds the list.
  const Json targets = object.At("parameters").At(name);
  for (const Json& target : targets.IsList() ? targets.Items() : Json::List{targets}) {
    // For "caption" the target ":caption" would spell out {"caption": value}, which Merge would
    // send straight back here without end.
    if (target.Text() == ":" + name) throw JsonError(target, "the parameter '" + name + "' names itself");
    // The value may bring objects with their own `extends`, for example into a ":children" slot,
    // so it is resolved before it is merged. If the target is a child's parameter, Merge comes
    // back here for that child.
    Merge(object, Resolve(SpellOut(object, target, value)));
  }
}

void Templates::Merge(Json& base, const Json& over) {
  for (const auto& [key, value] : over.Members()) {
    // Comes before the null check, so that null given to a parameter removes what stands at its
    // target instead of a member with the parameter's name.
    if (const Json* parameters = base.Find("parameters"); parameters && parameters->Find(key)) {
      SetParameter(base, key, value);
      continue;
    }
    if (value.IsNull()) {
      base.Members().Remove(key);
      continue;
    }
    // A component may take over the values of an inherited one of another class.
    if (const Json* replaced = IsObjectKey(key) || !value.IsMap() ? nullptr : value.Find("replaces")) {
      const std::string other = replaced->Text();
      if (!base.Find(other)) throw JsonError(*replaced, "there is no inherited '" + other + "'");
      // With {"hp": 5, "speed": 2} under "Enemy", the override "Boss": {"replaces": "Enemy", "hp":
      // 9} leaves "Boss": {"hp": 9, "speed": 2} and no "Enemy".
      Json component = std::move(base[other]);
      base.Members().Remove(other);
      Merge(component, value);
      component.Members().Remove("replaces");
      base[key] = std::move(component);
      continue;
    }
    // "phases[1]" looks up the list "phases" and then its second entry. The entry must exist: a
    // list of two takes [0] and [1], and [2] throws. A key without a bracket is looked up whole.
    const size_t bracket = key.find('[');
    Json* inherited = base.Members().Find(key.substr(0, bracket));
    if (bracket != key.npos) {
      const size_t index = std::strtoul(key.c_str() + bracket + 1, nullptr, 10);
      if (!inherited || !inherited->IsList() || index >= inherited->Items().size()) {
        throw JsonError(value, "there is no inherited '" + key + "'");
      }
      inherited = &inherited->Items()[index];
    }
    // Two maps are merged member by member, also when one is a list entry. Any other pair, two
    // lists included, is replaced as a whole.
    if (inherited && inherited->IsMap() && value.IsMap()) {
      Merge(*inherited, value);
    } else {
      (inherited ? *inherited : base[key]) = value;
    }
  }
}

Json Templates::ReadJson(const std::string& path) {
  const std::optional<std::string> text = ReadFile(assets + "/" + path);
  if (!text) throw std::runtime_error(assets + "/" + path + ": there is no such file");
  return Json::Parse(*text, assets + "/" + path);
}

// Settles `extends` in an object and all its children.
Json Templates::Resolve(Json object) {
  // Children are settled first, so that they are complete when they are merged over inherited
  // ones. A null child stays, as it tells Merge to remove the inherited one.
  if (Json* children = object.Members().Find("children")) {
    for (auto& [name, child] : children->Members()) {
      if (!child.IsNull()) child = Resolve(std::move(child));
    }
  }
  const Json* extends = object.Find("extends");
  if (!extends) return object;
  const std::string key = extends->Text();
  // If a extends b and b extends a, `open` holds a and b when a comes up again. A template that
  // stands among its own children is caught in the same way.
  if (std::find(open.begin(), open.end(), key) != open.end()) {
    throw JsonError(*extends, "'" + key + "' extends itself in a circle");
  }
  if (!Exists(key)) throw JsonError(*extends, "there is no template '" + key + "'");
  // A copy, so that the overrides of this object don't get into the cached template.
  Json merged = Resolved(key);
  // Must not be merged in, because TreeReader refuses it as an unknown key of an object.
  object.Members().Remove("extends");
  Merge(merged, object);
  merged.line = object.line;
  merged.source = object.source;
  return merged;
}

bool Templates::Exists(const std::string& key) const {
  return FileExists(assets + "/templates/" + key.substr(0, key.find('#')) + ".json");
}

const Json& Templates::Resolved(const std::string& key) {
  // The reference survives the adding of other keys, but not ResolvedScene, Forget or a Read of
  // the same key, which drop the entry.
  if (const auto found = resolved.find(key); found != resolved.end()) return found->second;
  open.push_back(key);
  struct Close {
    std::vector<std::string>& open;
    // Runs after an exception too; a key left behind would make the next attempt look like a
    // circle.
    ~Close() { open.pop_back(); }
  } close{open};
  const size_t hash = key.find('#');
  Json json = ReadJson("templates/" + key.substr(0, hash) + ".json");
  // Variants are taken out before `extends` is settled, so they are not inherited:
  // "enemies/stinger#hard" needs "hard" in the file of the stinger itself.
  Json variants = json.Find("variants") ? *json.Find("variants") : Json(Json::Map());
  json.Members().Remove("variants");
  json = Resolve(std::move(json));
  if (hash != key.npos) {
    const Json* variant = variants.Find(key.substr(hash + 1));
    if (!variant) throw JsonError(json, "there is no variant '" + key.substr(hash + 1) + "'");
    Merge(json, Resolve(*variant));
  }
  return resolved[key] = std::move(json);
}

// Merged templates are kept for one scene only: those of all scenes take 60 MB, and a scene needs some
// milliseconds to merge its own again.
Json Templates::ResolvedScene(const std::string& name) {
  resolved.clear();
  return Resolve(ReadJson("scenes/" + name + ".json"));
}

// --- Building ---

class TreeReader {
 public:
  // Works in three passes: Make creates all objects and components, Fill sets their fields, and
  // `later` settles references. By then every object of the tree exists, so a reference may point
  // forwards. `toFill` points into `json`, which must stay unchanged until the second pass is
  // over.
  std::unique_ptr<SceneObject> Read(Name name, const Json& json) {
    auto root = std::make_unique<SceneObject>(name);
    Make(*root, json);
    for (const auto& [component, fields] : toFill) {
      JsonMistakes::Gather([&, &component = component, &fields = fields] { Fill(*component, *fields); });
    }
    for (const auto& settle : later) JsonMistakes::Gather(settle);
    return root;
  }

 private:
  void Fill(Component& component, const Json& fields) {
    // Checked while filling and not in Take, so the order of the components in the JSON doesn't
    // matter.
    const ClassInfo* needed = component.Class().needs;
    if (needed && std::ranges::none_of(component.object->Components(),
                                       [&](const Component* other) { return needed->has(*other); }))
      throw JsonError(fields, component.Class().name + " needs a " + needed->name + " beside it");
    Reading reading{.from = component.object, .later = &later};
    const Json* enabled = fields.Find("enabled");
    if (enabled) component.SetEnabled(enabled->Bool());
    // Unless the class has a field of that name, "enabled" would be unknown to ReadFields and is
    // cut from a copy. The copy ends with this block, so steps put into `later` must not point
    // into it.
    if (enabled && !component.Class().FindField("enabled")) {
      Json rest = fields;
      rest.Members().Remove("enabled");
      ReadFields(component.Class(), &component, rest, reading);
    } else {
      ReadFields(component.Class(), &component, fields, reading);
    }
  }

  void Make(SceneObject& object, const Json& json) {
    for (const auto& entry : json.Members()) {
      JsonMistakes::Gather([&] { Take(object, entry.key, entry.value); });
    }
  }

  void Take(SceneObject& object, const std::string& key, const Json& value) {
    Reading plain;
    if (key == "position") {
      Vec3 position;
      Value<Vec3>::Read(position, value, plain);
      object.SetPosition(position);
    } else if (key == "angle") {
      object.SetAngle(value.Float());
    } else if (key == "rotation") {
      Vec3 degrees;
      Value<Vec3>::Read(degrees, value, plain);
      object.SetRotation(Quat::Euler(degrees));
    } else if (key == "scale") {
      // Starts at 1 because two numbers are enough: [2, 3] keeps a z of 1, and a plain 1.5 fills
      // all three.
      Vec3 scale{1, 1, 1};
      Value<Vec3>::Read(scale, value, plain);
      object.SetScale(scale);
    } else if (key == "active") {
      object.SetActive(value.Bool());
    } else if (key == "tag") {
      object.tag = value.Text();
    } else if (key == "layer") {
      Value<Layer>::Read(object.layer, value, plain);
    } else if (key == "children") {
      for (const auto& [name, child] : value.Members()) {
        if (child.IsNull()) continue;
        Make(World::AddAsleep(object, name), child);
      }
    } else if (key == "parameters") {
      value.Members();  // they were settled while merging
    } else if (IsObjectKey(key)) {
      throw JsonError(value, "an object has no '" + key + "'");
    } else if (!value.IsNull()) {
      // "NWayShot left" is the class NWayShot with the label "left", so one object can have
      // several components of a class under different keys.
      const size_t blank = key.find(' ');
      const ClassInfo* info = Classes::Find(key.substr(0, blank), value);
      if (!info || !info->make)
        throw JsonError(value, "there is no component class '" + key.substr(0, blank) + "'");
      Component& component = object.Add(const_cast<ClassInfo&>(*info));
      if (blank != key.npos) component.label = key.substr(blank + 1);
      toFill.emplace_back(&component, &value);
    }
  }

  std::vector<std::pair<Component*, const Json*>> toFill;
  std::vector<std::function<void()>> later;
};

std::unique_ptr<SceneObject> Templates::Build(Name name, const Json& json) {
  return TreeReader().Read(name, json);
}

const Template& Templates::Read(const std::string& key) {
  if (key.empty()) throw std::runtime_error("an empty template reference was used");
  // If building throws, the entry stays null and the next Read tries again.
  std::unique_ptr<Template>& found = made[key];
  if (!found) {
    const size_t slash = key.rfind('/');
    auto read = std::make_unique<Template>();
    read->key = key;
    // The object is named after the last part of the key: "enemies/stinger#hard" becomes
    // "stinger#hard".
    read->root = Build(key.substr(slash == key.npos ? 0 : slash + 1), Resolved(key));
    resolved.erase(key);  // it is cloned from now on
    made[key] = std::move(read);
    return *made[key];
  }
  return *found;
}

void Value<TemplateRef>::Read(TemplateRef& to, const Json& from, Reading&) {
  if (from.IsNull()) return void(to = {});
  // Checks the file but doesn't read it, so templates may name each other without loading in a
  // circle. Exists ignores what follows '#', so a missing variant shows up on first use.
  if (!Templates::Get().Exists(from.Text()))
    throw JsonError(from, "there is no template '" + from.Text() + "'");
  to = TemplateRef(from.Text());
}

}  // namespace engine
