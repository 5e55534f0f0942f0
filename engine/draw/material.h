// Materials: a shader, a way to blend, and named properties, in assets/materials/NAME.json:
//
//   { "shader": "dissolve", "blend": "Add", "properties": { "_Level": 0.3, "_EdgeColor": "#FF8A3C" } }
//
// A property is set for all that use the material, for one copy, or for one drawer:
//
//   Materials::Find("burn").properties.Set("_Level", 0.5f);    everybody's
//   drawer->material.Own().properties.Set("_Level", 0.5f);     this drawer has its own copy from now on
//   drawer->own.Set("_Level", 0.5f);                           replaces the material's value for this drawer
//
// A global one reaches every shader that knows it, and outlives scenes:
//
//   Materials::Globals().Set("_GFillColor", red);
#pragma once

#include "engine/event/service.h"
#include "engine/math/vec.h"
#include "engine/object/value_type.h"

namespace engine {

class Texture;
struct Picture;

enum class Blend { Normal, Add, Multiply, Opaque };
ENUM_NAMES(Blend, Normal, Add, Multiply, Opaque);

// Shader properties by name. The getters return `other` for one that is not set.
class MaterialProperties {
 public:
  struct Entry {
    Name name;
    Vec4 value;
    const Texture* texture = nullptr;
    friend bool operator==(const Entry&, const Entry&) = default;
  };

  void Set(Name name, float value) { Place(name).value = {value, 0, 0, 0}; }
  void Set(Name name, Vec2 value) { Place(name).value = {value.x, value.y, 0, 0}; }
  void Set(Name name, Vec4 value) { Place(name).value = value; }
  void Set(Name name, Color value) { Place(name).value = {value.r, value.g, value.b, value.a}; }
  void Set(Name name, const Texture* texture) { Place(name).texture = texture; }
  void Set(const Entry& entry) { Place(entry.name) = entry; }
  void Clear(Name name);
  void Clear() { all.clear(); }

  bool Has(Name name) const { return Find(name) != nullptr; }
  float Float(Name name, float other = 0) const;
  Vec4 Vector(Name name, Vec4 other = {}) const;
  Color ColorOf(Name name, Color other = {}) const;

  const Entry* Find(Name name) const;
  const std::vector<Entry>& All() const { return all; }
  bool Empty() const { return all.empty(); }
  void Forget(const Texture& texture);  // call before the texture is freed
  friend bool operator==(const MaterialProperties&, const MaterialProperties&) = default;

 private:
  Entry& Place(Name name);
  std::vector<Entry> all;
};
template <>
struct Value<MaterialProperties>
    : PlainValue<MaterialProperties> {  // numbers, lists of up to four, "#RRGGBB"
  static void Read(MaterialProperties& to, const Json& from, Reading&);
  static Json Write(const MaterialProperties& from);
};

class Material : public Referable {
 public:
  Material() = default;
  Material(const Material& other)
      : name(other.name),
        shader(other.shader),
        blend(other.blend),
        depth(other.depth),
        anyPicture(other.anyPicture),
        properties(other.properties) {}

  Name name;
  Name shader;  // empty: the standard one
  Blend blend = Blend::Normal;
  bool depth = false;  // depth test: nearer things hide farther ones; for solid 3D meshes
  // The shader does not need the picture's atlas region, so different pictures can share a draw call.
  bool anyPicture = false;
  MaterialProperties properties;
  Vec4 Value(Name property) const;  // the effective value, shader defaults included
};

struct ShaderSource {
  std::string code;
  MaterialProperties defaults;
};

class Materials : public Service<Materials> {
 public:
  static Materials& Get();  // made at its first use
  // Valid until the game ends. If there is no such file, logs once and returns the standard material.
  static Material& Find(Name name);
  static MaterialProperties& Globals();
  // Registers a custom shader; call it before the first draw. The source is GLSL ES 3 that defines
  //   vec4 Shade(vec2 uv, vec4 color, vec4 effects)
  // and returns a color that is not premultiplied; Picture(uv) reads the texture. See shaders.cpp.
  static void DefineShader(Name name, std::string source, MaterialProperties defaults = {});

 private:
  friend class Programs;
  friend class Material;
  static const ShaderSource* Shader(const std::string& name);
  OrderedMap<std::string, std::unique_ptr<Material>> materials;
  std::unordered_map<std::string, ShaderSource> shaders;
  MaterialProperties globals;
};

// A field that names a material; empty is the standard one. A drawer's own copy is copied along with the
// drawer.
class MaterialRef {
 public:
  MaterialRef() = default;
  MaterialRef(Name name) : name(name) {}
  explicit MaterialRef(Material& shared) : found(&shared) {}  // a run-time material; must outlive this
  MaterialRef(const MaterialRef& other) { *this = other; }
  MaterialRef& operator=(const MaterialRef& other);

  explicit operator bool() const { return found || own || !name.Empty(); }
  // nullptr for the standard one
  Material* Get() const { return own ? own.get() : found || name.Empty() ? found : Look(); }
  Material* operator->() const { return Get(); }
  Material& Own();  // this field's own copy, made at the first call
  Name GetName() const { return name; }

 private:
  Material* Look() const { return found = &Materials::Find(name); }

  Name name;
  mutable Material* found = nullptr;
  std::unique_ptr<Material> own;
};
template <>
struct Value<MaterialRef> : PlainValue<MaterialRef> {
  static void Read(MaterialRef& to, const Json& from, Reading&) { to = Name(from.Text()); }
  static Json Write(const MaterialRef& from) { return from.GetName().Text(); }
};

struct MaskArea {  // what masks leave visible: a rectangle in the world with soft edges
  Rect area;
  Vec2 softness = {};  // how far inside the edges it fades
  float corner = 0;    // corner radius; half the size makes a circle
  friend bool operator==(const MaskArea&, const MaskArea&) = default;
};

// A drawer's material, overrides and clip. Drawers with equal ones share a draw call. The batch keeps no
// reference to it.
struct MaterialUse {
  const Material* material = nullptr;  // none: the standard one
  const MaterialProperties* own = nullptr;
  const MaskArea* clip = nullptr;
  const Picture* picture = nullptr;  // gives its atlas region to shaders that sample around or scroll
};

}  // namespace engine
