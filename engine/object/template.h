// Templates: objects written as data, in assets/templates/KEY.json.
//
//   { "extends": "enemies/regular",
//     "tag": "enemy", "layer": "Enemy", "position": [0, 1], "angle": 90, "scale": 1.5, "active": false,
//     "Sprite": { "picture": "enemies/stinger" },
//     "children": { "Muzzle": { "NWayShot left": { "ways": 3 }, "NWayShot right": { "enabled": false } } },
//     "variants": { "hard": { "EnemyHealth": { "hpMax": 80 } } } }
//
// `extends` merges by key, inherited members first: a list replaces the inherited one, "phases[1]" changes
// one entry of it, null removes. Children may extend templates too. "enemies/stinger#hard" names a variant.
//
// Parameters are short names for places inside a template. What stands there is the default.
//
//   "parameters": { "caption": "Text:Label.text",                         a field of a child
//                   "onClick": ":Button.onClick",                         of the object itself
//                   "title": "Heading:caption",                           a child's parameter
//                   "content": "Panel/Body:children",                     a slot for children
//                   "icon": ["Icon:Image.picture", "Icon:active=true"] }  several; one with a fixed value
//
//   { "extends": "ui/button", "caption": { "key": "app-ok" }, "onClick": "^Shop.Buy" }
//
// Everything is strict: an unknown name, a wrong type, a missing reference is an error with file and line.
#pragma once

#include "engine/object/component.h"

namespace engine {

// A loaded template: an object tree that is never activated. Its values may be read, and it can be cloned.
class Template {
 public:
  const SceneObject& Root() const { return *root; }
  operator const SceneObject&() const { return *root; }
  const std::string& Key() const { return key; }

 private:
  friend class Templates;
  std::string key;
  std::unique_ptr<SceneObject> root;
};

class Templates : public Service<Templates> {
 public:
  explicit Templates(std::string assets) : assets(std::move(assets)) {}

  // Read once and kept. Throws JsonError, or std::runtime_error where there is no such file.
  const Template& Read(const std::string& key);
  bool Exists(const std::string& key) const;
  // The JSON of a template, or of a scene, merged with everything it extends.
  const Json& Resolved(const std::string& key);
  Json ResolvedScene(const std::string& name);
  Json Resolve(Json object);  // the same for JSON that stands in no file
  // Builds inactive objects from JSON, outside any scene. References among them are resolved.
  std::unique_ptr<SceneObject> Build(Name name, const Json& json);

  const std::string& Assets() const { return assets; }
  void Forget() { made.clear(), resolved.clear(); }  // clears the cache

 private:
  void Merge(Json& base, const Json& over);
  void SetParameter(Json& object, const std::string& name, const Json& value);
  Json ReadJson(const std::string& path);

  std::string assets;
  std::unordered_map<std::string, std::unique_ptr<Template>> made;
  std::unordered_map<std::string, Json> resolved;
  std::vector<std::string> open;  // being resolved now, to detect cycles
};

// A field that names a template: "bullets/ember". Read when first used.
class TemplateRef {
 public:
  TemplateRef() = default;
  explicit TemplateRef(std::string key) : key(std::move(key)) {}

  explicit operator bool() const { return !key.empty(); }
  const std::string& Key() const { return key; }
  const SceneObject& operator*() const { return Templates::Get().Read(key).Root(); }
  const SceneObject* operator->() const { return &**this; }
  friend bool operator==(const TemplateRef&, const TemplateRef&) = default;

 private:
  std::string key;
};
template <>
struct Value<TemplateRef> : PlainValue<TemplateRef> {
  static void Read(TemplateRef& to, const Json& from, Reading&);
  static Json Write(const TemplateRef& from) { return from.Key(); }
};

}  // namespace engine
